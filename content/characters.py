"""The people of the two teams."""
import draped
import files
import hands
import heads
import rig
from figure import at, ball, box, dome, flesh
from maths import Turn, add, lerp, scale, sub
from rig import SIDES, name, places
from sewing import sewn
from shapes import block, limb, plate, tube


def torso(look):
    """The shirt from the belt to the neck."""
    pelvis, spine1, spine2 = (name(b) for b in ('Pelvis', 'Spine1', 'Spine2'))
    return flesh([((0, 1.02, 0.0), 0.148, 0.105, {pelvis: 1}), ((0, 1.10, 0.002), 0.150, 0.112, {spine1: 1}),
                  ((0, 1.20, 0.004), 0.163, 0.118, {spine1: 1}), ((0, 1.31, 0.004), 0.192, 0.128, {spine2: 1}),
                  ((0, 1.40, 0.0), 0.202, 0.120, {spine2: 1}), ((0, 1.454, -0.006), 0.186, 0.098, {spine2: 1}),
                  ((0, 1.492, -0.010), 0.146, 0.088, {spine2: 1}), ((0, 1.522, -0.010), 0.106, 0.080, {spine2: 1}),
                  ((0, 1.548, -0.008), 0.074, 0.070, {spine2: 1})], look['shirt'], sides=16, square=0.20, step=0.1)


def shoulder_top(side, s, look):
    """Between neck and arm. The right one is so high that no end of a gun sticks out of it."""
    spine2, clavicle = name('Spine2'), name('Clavicle', side)
    end = add(at(name('UpperArm', side)), (0, -0.006, 0))
    return flesh([((0.060 * s, 1.450, -0.006), 0.066, 0.050, {spine2: 1}),
                  ((0.130 * s, 1.440, -0.004), 0.072, 0.062, {spine2: 0.5, clavicle: 0.5}),
                  (end, 0.042, 0.062 if s > 0 else 0.042, {clavicle: 1})], look['shirt'], up=(0, 1, 0), sides=10, step=0.1, capped=False)


def body(look):
    pelvis, spine2, neck = (name(b) for b in ('Pelvis', 'Spine2', 'Neck1'))
    trousers = look['trousers']
    # The last number of each key says how much cloth gathers there.
    parts = [
        flesh([((0, 0.835, -0.004), 0.070, 0.080, {pelvis: 1}, 0.7), ((0, 0.880, -0.012), 0.150, 0.120, {pelvis: 1}, 0.55),
               ((0, 0.95, -0.014), 0.163, 0.126, {pelvis: 1}, 0.2), ((0, 1.04, 0.0), 0.144, 0.102, {pelvis: 1}, 0.35)],
              trousers, sides=16, square=0.20, pattern=1),
        sewn(torso(look), 'Shirt', start=1, end=0),
        flesh([((0, 1.48, -0.006), 0.070, 0.070, {spine2: 1}), ((0, 1.545, 0.000), 0.0625, 0.066, {spine2: 0.5, neck: 0.5}),
               ((0, 1.61, 0.008), 0.0610, 0.064, {neck: 1})], look.get('neck', look.get('scarf')), sides=12, step=0.1, capped=False),
    ]
    if 'scarf' not in look:
        # The collar.
        parts.append(sewn(flesh([((0, 1.486, -0.006), 0.112, 0.076, {spine2: 1}), ((0, 1.528, -0.008), 0.096, 0.088, {spine2: 1}),
                                 ((0, 1.572, -0.008), 0.080, 0.080, {spine2: 0.5, neck: 0.5}), ((0, 1.564, -0.008), 0.071, 0.072, {neck: 1}),
                                 ((0, 1.545, -0.002), 0.061, 0.065, {neck: 1})],
                                look['collar'], sides=16, square=0.2, step=0.1, last=2, capped=False), 'Hemmed', start=1, end=0))
    for side, s in SIDES:
        parts += arm(side, s, look) + leg(side, s, look)
    return parts


def arm(side, s, look):
    clavicle, upper, fore = (name(b, side) for b in ('Clavicle', 'UpperArm', 'Forearm'))
    shoulder, elbow, wrist = at(upper), at(fore), at(name('Hand', side))
    shirt = look['shirt']
    along = scale(sub(wrist, shoulder), 1 / (rig.UPPER + rig.FORE))

    def ring(far, across, deep, gather=0.0, start=shoulder, end=elbow, bone=upper):
        """So far along the upper arm."""
        return lerp(start, end, far), across, deep, {bone: 1}, gather

    def lower(far, across, deep, gather=0.0):
        return ring(far, across, deep, gather, elbow, wrist, fore)

    def sleeve(keys, colour, last=None, sides=14, pattern=0.4):
        return flesh(keys, colour, up=(0, 0, 1), sides=sides, step=0.1, capped=False, last=last, pattern=pattern)

    parts = [
        sewn(shoulder_top(side, s, look), 'Shirt', end=0.2),
        # It begins within the shoulder and bends with it, so that the shoulder is round wherever the arm points.
        sewn(sleeve([(add(shoulder, (-0.060 * s, 0, 0)), 0.0380, 0.0480, {clavicle: 1}),
                     (add(shoulder, (-0.030 * s, 0.004, 0)), 0.0570, 0.0640, {clavicle: 0.85, upper: 0.15}),
                     (add(shoulder, (-0.002 * s, 0, 0)), 0.0670, 0.0710, {clavicle: 0.5, upper: 0.5}),
                     (lerp(shoulder, elbow, 0.10), 0.0700, 0.0730, {clavicle: 0.15, upper: 0.85}), ring(0.18, 0.0690, 0.0722),
                     ring(0.34, 0.0665, 0.0705), ring(0.58, 0.0570, 0.0620), ring(0.80, 0.0560, 0.0590), ring(1, 0.0530, 0.0545)],
                    shirt), 'Sleeve', end=0.52),
        # Both halves of the sleeve end in it, so that the elbow is round however far it bends.
        sewn(ball(elbow, 0.0545, shirt, fore, 1, 14, along), 'Sleeve', start=0.45, end=0.6),
    ]
    if look.get('forearm'):
        # Rolled up, with muscles below.
        parts += [
            sleeve([lower(0.06, 0.046, 0.049), lower(0.26, 0.0475, 0.0505), lower(0.55, 0.0410, 0.0440), lower(0.85, 0.0320, 0.0360)],
                   look['forearm'], pattern=None),
            sleeve([lower(0.00, 0.0540, 0.0550, 0.8), lower(0.10, 0.0575, 0.0595, 0.6), lower(0.13, 0.0605, 0.0625),
                    lower(0.25, 0.0590, 0.0610), lower(0.27, 0.0500, 0.0530)], look['collar'], 2)
        ]
    else:
        # A pad on the tip of the elbow as it is when arms hold something, and its strap.
        out = sub((0, 0, -0.74), scale(along, 0.67))
        parts += [
            sewn(sleeve([lower(0, 0.0530, 0.0545), lower(0.16, 0.0555, 0.0575), lower(0.40, 0.0520, 0.0545),
                         lower(0.66, 0.0450, 0.0475), lower(0.80, 0.0420, 0.0450), lower(0.88, 0.0350, 0.0380)], shirt), 'Sleeve', start=0.52),
            # Its rim stands out of both halves of the sleeve, also when the arm is straight.
            dome(add(elbow, scale(out, 0.052)), out, along, (0.037, 0.048), 0.017, look['pouches'], fore, 2, 10),
            sewn(sleeve([lower(0.17, 0.0625, 0.0650), lower(0.25, 0.0610, 0.0635)], look['pouches'], 0), 'Armband')
        ]
    # The team's colour around both arms.
    parts.append(sewn(sleeve([ring(0.30, 0.0660, 0.0700), ring(0.31, 0.0710, 0.0752), ring(0.48, 0.0655, 0.0700), ring(0.49, 0.0600, 0.0640)],
                             look['badge'], 3), 'Armband'))
    return parts + glove(side, look)


def leg(side, s, look):
    pelvis, thigh, calf = name('Pelvis'), name('Thigh', side), name('Calf', side)
    hip, knee, ankle = at(thigh), at(calf), at(name('Foot', side))
    trousers = look['trousers']

    def shank(far, aside=0.0, back=0.0):
        return add(lerp(knee, ankle, far), (aside * s, 0, back))

    parts = [
        flesh([(add(hip, (-0.012 * s, 0.045, -0.008)), 0.080, 0.106, {pelvis: 0.7, thigh: 0.3}, 0.7),
               (add(hip, (-0.006 * s, -0.03, -0.006)), 0.086, 0.106, {pelvis: 0.2, thigh: 0.8}, 0.75),
               (lerp(hip, knee, 0.26), 0.086, 0.102, {thigh: 1}, 0.2), (lerp(hip, knee, 0.55), 0.078, 0.090, {thigh: 1}, 0.12),
               (lerp(hip, knee, 0.78), 0.0690, 0.0775, {thigh: 1}, 0.75),
               (lerp(hip, knee, 0.91), 0.0645, 0.0710, {thigh: 0.9, calf: 0.1}, 1),
               (knee, 0.0630, 0.0690, {thigh: 0.5, calf: 0.5}, 1), (shank(0.12, 0, -0.004), 0.0620, 0.0690, {thigh: 0.1, calf: 0.9}, 0.95),
               (shank(0.30, 0.004, -0.015), 0.0660, 0.0755, {calf: 1}, 0.35), (shank(0.50, 0.002, -0.010), 0.0640, 0.0710, {calf: 1}, 0.5),
               # Cloth hangs over the boot.
               (shank(0.63), 0.0700, 0.0760, {calf: 1}, 1),
               (shank(0.69), 0.0680, 0.0740, {calf: 1}, 1), (shank(0.71), 0.0590, 0.0640, {calf: 1}, 0)],
              trousers, up=(0, 0, 1), sides=14, square=0.06, step=0.1, pattern=1),
        # A pocket on the thigh, with its flap and button.
        sewn(box((0.030, 0.150, 0.120), add(lerp(hip, knee, 0.50), (0.078 * s, 0, -0.006)), trousers, thigh, (0, 0, -3 * s), 0.010, 1), 'Pocket'),
        box((0.034, 0.042, 0.126), add(lerp(hip, knee, 0.36), (0.082 * s, 0, -0.006)), look['trim'], thigh, (0, 0, -3 * s), 0.008, 1, 0.5),
        box((0.004, 0.010, 0.010), add(lerp(hip, knee, 0.37), (0.100 * s, 0, -0.006)), look['pads'], thigh, (0, 0, -3 * s), last=0),
        # A pad on the knee: a shell, a ridge on it and its straps.
        dome(add(knee, (0, 0.004, 0.054)), (0, 0.05, 1), (0, 1, 0), (0.050, 0.070), 0.028, look['pads'], calf, 2, 12),
        dome(add(knee, (0, 0.010, 0.078)), (0, 0.05, 1), (0, 1, 0), (0.032, 0.042), 0.010, look['trim'], calf, 1, 10),
    ]
    for low, high, across in ((-0.054, -0.078, 0.0690), (0.072, 0.052, 0.0745)):
        parts.append(flesh([(add(knee, (0, low, -0.002)), across, across + 0.007, {calf if low < 0 else thigh: 1}),
                            (add(knee, (0, high, -0.002)), across, across + 0.007, {calf if low < 0 else thigh: 1})], look['pads'],
                           up=(0, 0, 1), sides=12, step=0.1, last=0))
    return parts + boot(side, s, look)


def boot(side, s, look):
    """A shaft with a soft collar, foot, toe cap, sole and laces."""
    calf, foot, boots = name('Calf', side), name('Foot', side), look['boots']

    def place(local):
        return add(at(foot), (local[0] * s, *local[1:]))

    parts = [
        flesh([(place((0, 0.176, 0.004)), 0.0530, 0.0600, {calf: 1}), (place((0, 0.168, 0.004)), 0.0590, 0.0660, {calf: 1}),
               (place((0, 0.146, 0.004)), 0.0580, 0.0650, {calf: 1}), (place((0, 0.140, 0.005)), 0.0530, 0.0600, {calf: 1}),
               (place((0, 0.060, 0.006)), 0.0490, 0.0580, {calf: 0.8, foot: 0.2}, 0.3),
               (place((0, 0.010, 0.010)), 0.0460, 0.0620, {foot: 1}, 0.8),
               (place((0, -0.05, 0.012)), 0.0470, 0.0740, {foot: 1})], boots, up=(0, 0, 1), sides=12, square=0.12, step=0.1),
        flesh([(place((0, -0.046, -0.078)), 0.030, 0.028, {foot: 1}), (place((0, -0.036, -0.054)), 0.043, 0.040, {foot: 1}),
               (place((0, -0.022, 0.010)), 0.046, 0.050, {foot: 1}), (place((0.001, -0.034, 0.062)), 0.047, 0.038, {foot: 1}, 0.8),
               (place((0.003, -0.042, 0.112)), 0.050, 0.030, {foot: 1}), (place((0.003, -0.045, 0.150)), 0.0455, 0.0275, {foot: 1}),
               (place((0.001, -0.052, 0.178)), 0.030, 0.018, {foot: 1})],
              boots, up=(0, 1, 0), sides=12, square=0.16, step=0.1, capped=True),
        # The cap over the toes is worn.
        flesh([(place((0.003, -0.043, 0.132)), 0.0500, 0.0305, {foot: 1}), (place((0.003, -0.0455, 0.154)), 0.0465, 0.0285, {foot: 1}),
               (place((0.001, -0.050, 0.180)), 0.0360, 0.0220, {foot: 1}), (place((0.001, -0.054, 0.191)), 0.0200, 0.0130, {foot: 1}),
               (place((0.001, -0.056, 0.194)), 0.0050, 0.0040, {foot: 1})], look['toes'], up=(0, 1, 0),
               sides=12, square=0.16, step=0.1, last=1),
        flesh([(place((0.002, -0.089, 0.054)), 0.0530, 0.1370, {foot: 1}), (place((0.002, -0.060, 0.054)), 0.0555, 0.1410, {foot: 1})],
              look['soles'], up=(0, 0, 1), sides=14, square=0.22, step=0.1),
        # The tongue below the laces.
        box((0.044, 0.170, 0.010), place((0, 0.070, 0.0640)), look['soles'], calf, (3, 0, 0), last=0),
    ]
    for i in range(5):
        parts.append(box((0.052, 0.007, 0.010), place((0, 0.120 - 0.030 * i, 0.0665 + 0.0022 * i)),
                         look['badge'] if look.get('laces') else look['trim'], foot if i > 3 else calf, (6, 0, 0), last=0))
    return parts


def glove(side, look):
    """A hand that holds, as others see it: palm, closed fingers and a thumb, with few corners. arms.py has one's own."""
    s = 1 if side == 'R' else -1
    hand, fore = name('Hand', side), name('Forearm', side)
    _, wrist, turn = places[hand]

    def put(local):
        return add(wrist, turn * local)

    def piece(size, local, angles=(0, 0, 0), bevel=0.0, colour='gloves', last=None):
        return block(size, put(local), look[colour], bevel, (turn * Turn.euler(*angles)).angles(), hand, last=last)

    def finger(path, radius, bone=hand):
        """In one piece through places from the knuckle to the tip; across the hand they are those of a right one."""
        path = [(x * s, y, z) for x, y, z in path]
        rings = []
        for i, place in enumerate(path):
            way = sub(path[min(i + 1, len(path) - 1)], path[max(i - 1, 0)])
            wide = radius * (1.0, 1.04, 1.02, 0.97, 0.90, 0.42)[i]
            rings.append({'centre': put(place), 'half': (wide, wide), 'angles': (turn * Turn.look(way, (0, 1, 0))).angles()})
        return {'form': 'Tube', 'rings': rings, 'colour': look['gloves'], 'sides': 7, 'bone': bone}

    # Wide enough for the sleeve that ends in it. It doesn't follow the hand, whose turning would wring it.
    wide = 1.0 if look.get('forearm') else 1.12
    cuff = [(put((0, 0, -0.062)), 0.0430 * wide, 0.0465 * wide, fore), (put((0, 0, -0.056)), 0.0450 * wide, 0.0485 * wide, fore),
            (put((0, 0, -0.016)), 0.0400 * wide, 0.0430 * wide, fore), (put((0, 0, 0.014)), 0.0280, 0.0320, fore)]
    # The palm looks inward: to the left on the right hand. A guard lies over the knuckles.
    parts = [
        sewn(limb(cuff, look['cuffs'], up=turn * (0, 1, 0), sides=12), 'Hemmed'),
        tube([(-0.008, 0.018, 0.030), (0.020, 0.020, 0.038), (0.060, 0.0195, 0.0455), (0.086, 0.0150, 0.0430)], put((0.003 * s, 0, 0)),
             look['gloves'], turn.angles(), 10, 0.25, bone=hand),
        piece((0.012, 0.078, 0.030), (0.021 * s, 0.0, 0.070), (0, -12 * s, 0), 0.004, 'pads', 1)
    ]
    if side == 'L':
        for digit, bent in hands.HOLDING.items():
            start, joint, other, tip = hands.stops(digit, bent)
            path = [start, lerp(start, joint, 0.5), joint, other, lerp(other, tip, 0.75), tip]
            parts.append(finger(path, *((0.0128, hand) if digit else (0.0142, name('Thumb0', side)))))
        return parts
    # The right forefinger lies along the gun and reaches into the guard, on the trigger.
    parts.append(finger([(0.0065, 0.0300, 0.076), (0.0045, 0.0300, 0.104), (0.0005, 0.0300, 0.126), (-0.0120, 0.0290, 0.1370),
                         (-0.0270, 0.0285, 0.1415), (-0.0325, 0.0285, 0.1425)], 0.0122))
    for i in range(1, 4):
        y = 0.032 - 0.0215 * i
        reach = (0.0, 0.004, 0.001, -0.006)[i]
        parts.append(finger([(0.0120, y, 0.078), (-0.0010, y, 0.105 + reach), (-0.0160, y, 0.1215 + reach), (-0.0350, y, 0.1205 + reach),
                             (-0.0490, y, 0.1130 + reach), (-0.0530, y, 0.1080 + reach)], 0.0128))
    return parts + [finger([(-0.0050, 0.0400, 0.020), (-0.0200, 0.0450, 0.043), (-0.0340, 0.0500, 0.061), (-0.0460, 0.0520, 0.074),
                            (-0.0590, 0.0520, 0.085), (-0.0640, 0.0520, 0.089)], 0.0142, name('Thumb0', side))]


def harness(look):
    """Straps over both shoulders: to the plates, or down to the pouches with cartridges across the chest."""
    spine2 = name('Spine2')
    worn = draped.Body(broadened([torso(look), *(shoulder_top(side, s, look) for side, s in SIDES)], look['wide']))
    # Degrees from the top of a shoulder, from the front to the back. The plates lie on the ends.
    steps = -76, -56, -40, -24, -8, 8, 24, 40, 56, 76
    steps = (-105, *steps, 105) if look['gear'] is carrier else (-148, -108, *steps, 108, 148)
    # Beside a scarf, and wherever a gun rests on them.
    aside, half, thick = (0.122, 0.030, 0.0105) if 'scarf' in look else (0.104, 0.026, 0.0075)
    parts = []
    for s in (-1, 1):
        course = [((aside * s, 1.36, 0), Turn.euler(-angle, 0, 0) * (0, 1, 0)) for angle in steps]
        buckle = worn.at((aside * s, 1.36, 0), Turn.euler(56, 0, 0) * (0, 1, 0), thick + 0.0015)
        parts += [sewn(worn.strap(course, (1, 0, 0), half, thick, look['vest'], spine2), 'Strap'),
                  box((half * 2.2, 0.028, 0.012), buckle, look['trim'], spine2, (-34, 0, 0), 0.004, 0)]
    if look['gear'] is rigging:

        def across(x):
            return (x, 1.335 + 0.65 * x, 0), (0, 0, 1)

        parts.append(worn.strap([across(x) for x in (-0.110, -0.055, 0, 0.055, 0.110)], (0.545, -0.839, 0), 0.015, 0.005, look['pouches'],
                                spine2))
        parts += [box((0.016, 0.050, 0.016), worn.at(*across(0.022 * i), 0.010), '#B98A3C', spine2, (-12, 0, 33), 0.005, 1)
                  for i in range(-3, 4)]
    return parts


def pouch(x, y, z, look, bone, turn=0, size=(0.062, 0.125, 0.046), magazine=True):
    """With a flap, and the end of a magazine that looks out."""
    width, high, deep = size
    out = Turn.euler(0, turn, 0)
    parts = [
        sewn(box(size, (x, y, z), look['pouches'], bone, (0, turn, 0), 0.011, 2), 'Pouch'),
        box((width + 0.004, high * 0.34, 0.010), add((x, y, z), out * (0, high * 0.24, deep / 2)), look['trim'], bone,
            (0, turn, 0), 0.004, 1),
    ]
    if magazine:
        parts.append(box((width * 0.72, 0.040, deep * 0.55), (x, y + high / 2 + 0.008, z), '#1E2126', bone,
                         (0, turn, 0), 0.005, 0))
    return parts


def carrier(look):
    """Plates in front and behind, a wide belt that joins them, pouches, a radio and what is on the back."""
    spine1, spine2 = name('Spine1'), name('Spine2')
    main, trim = look['vest'], look['trim']
    chest = [(-0.135, -0.16), (0.135, -0.16), (0.145, 0.05), (0.088, 0.135), (-0.088, 0.135), (-0.145, 0.05)]
    parts = [
        sewn(flesh([((0, 1.085, 0.002), 0.172, 0.130, {spine1: 1}),
                    ((0, 1.21, 0.004), 0.182, 0.136, {spine1: 0.5, spine2: 0.5}),
                    ((0, 1.285, 0.004), 0.194, 0.138, {spine2: 1})], main, sides=14, square=0.32, step=0.07), 'Carrier'),
        sewn(plate(0.050, chest, (0, 1.295, 0.138), main, 0.016, (0, 90, 0), spine2), 'Carrier'),
        sewn(plate(0.046, chest, (0, 1.295, -0.138), main, 0.016, (0, 90, 0), spine2), 'Carrier'),
        # A name and the colour of the team on the chest.
        box((0.105, 0.036, 0.006), (-0.010, 1.382, 0.166), look['badge'], spine2, (0, 0, 0), 0.002, 2),
        # The radio, with its aerial.
        box((0.050, 0.105, 0.036), (-0.112, 1.335, 0.172), '#23262C', spine2, (0, -10, 0), 0.008, 2),
        # So short that it ends below the arm that holds a gun.
        box((0.012, 0.040, 0.012), (-0.126, 1.400, 0.168), '#1B1D21', spine2, (0, 0, 4), 0.002, 1),
    ]
    if look.get('slim'):
        # Water in a flat bag, and a wireless set with a long aerial.
        parts += [
            sewn(box((0.150, 0.250, 0.050), (0.020, 1.30, -0.180), look['pouches'], spine2, (-2, 0, 0), 0.020, 3), 'Pack'),
            box((0.150, 0.030, 0.054), (0.020, 1.375, -0.182), trim, spine2, (-2, 0, 0), 0.008, 1),
            box((0.062, 0.130, 0.050), (-0.100, 1.290, -0.178), '#23262C', spine2, (-2, 0, 0), 0.010, 2),
            box((0.009, 0.300, 0.009), (-0.118, 1.490, -0.180), '#1B1D21', spine2, (-6, 0, 3), 0, 2),
        ]
    else:
        # A pack, with a pocket and its rolled top.
        parts += [
            sewn(box((0.215, 0.235, 0.085), (0, 1.30, -0.196), look['pouches'], spine2, (-2, 0, 0), 0.028, 3), 'Pack'),
            sewn(box((0.165, 0.105, 0.040), (0, 1.255, -0.248), trim, spine2, (-2, 0, 0), 0.014, 1), 'Pocket'),
            box((0.200, 0.045, 0.070), (0, 1.425, -0.186), trim, spine2, (0, 0, 0), 0.018, 2),
        ]
    for x in (-0.074, 0.0, 0.074):
        parts += pouch(x, 1.180, 0.168 - abs(x) * 0.10, look, spine1, x * 130)
    for s in (-1, 1):
        parts += pouch(0.176 * s, 1.165, 0.055, look, spine1, 68 * s, (0.075, 0.105, 0.040), False)
    return parts


def rigging(look):
    """A row of long pouches around the shirt, a bag and a blanket."""
    spine1, spine2 = name('Spine1'), name('Spine2')
    parts = [
        sewn(flesh([((0, 1.105, 0.002), 0.168, 0.126, {spine1: 1}), ((0, 1.225, 0.004), 0.180, 0.134, {spine1: 0.5, spine2: 0.5})],
                   look['vest'], sides=14, square=0.25, step=0.07), 'Hemmed'),
        sewn(box((0.205, 0.120, 0.070), (0, 1.185, -0.160), look['pouches'], spine1, (0, 0, 0), 0.024, 3), 'Pack', end=0.7),
        box((0.210, 0.036, 0.074), (0, 1.235, -0.162), look['trim'], spine1, (0, 0, 0), 0.012, 1),
        # A rolled blanket.
        box((0.300, 0.082, 0.082), (0, 1.300, -0.172), look['roll'], spine2, (0, 0, 0), 0.034, 2, 1),
    ]
    for s in (-1, 1):
        parts.append(box((0.024, 0.090, 0.090), (0.085 * s, 1.300, -0.172), look['pouches'], spine2, (0, 0, 0),
                         0.008, 1))
        parts += pouch(0.176 * s, 1.165, 0.050, look, spine1, 68 * s, (0.070, 0.100, 0.040), False)
    for x in (-0.105, -0.036, 0.036, 0.105):
        parts += pouch(x, 1.172, 0.158 - abs(x) * 0.22, look, spine1, x * 170, (0.060, 0.160, 0.044))
    return parts


def belt(look):
    pelvis, thigh = name('Pelvis'), name('Thigh', 'R')
    return [
        sewn(flesh([((0, 1.000, -0.002), 0.169, 0.124, {pelvis: 1}), ((0, 1.050, 0.0), 0.164, 0.119, {pelvis: 1})],
                   look['pouches'], sides=14, square=0.25, step=0.1), 'Hemmed'),
        box((0.060, 0.040, 0.014), (0, 1.025, 0.122), look['trim'], pelvis, (0, 0, 0), 0.005, 1),
        # A pistol in its holster on the thigh.
        box((0.036, 0.135, 0.078), (0.192, 0.850, 0.006), look['pads'], thigh, (-6, 0, 3), 0.012, 2),
        box((0.030, 0.060, 0.046), (0.196, 0.934, -0.014), '#1B1D21', thigh, (-20, 0, 3), 0.008, 1),
        box((0.014, 0.150, 0.036), (0.178, 0.970, 0.010), look['pouches'], pelvis, (0, 0, 5), 0.004, 1),
        flesh([((0.098, 0.835, -0.004), 0.102, 0.115, {thigh: 1}), ((0.098, 0.808, -0.004), 0.102, 0.114, {thigh: 1})],
              look['pouches'], up=(0, 0, 1), sides=14, step=0.1, last=1),
    ] + pouch(-0.165, 0.985, -0.060, look, pelvis, -110, (0.085, 0.100, 0.050), False)


LOOKS = {
    ('Ct', 'Blue'): dict(shirt='#3F6FB4', trousers='#4A618B', neck='#CC9670', skin='#DAA27A', hair='#4A3122', iris='#3F7FA8',
                         boots='#2A2C32', soles='#15161A', pads='#23272F', gloves='#3A414D', cuffs='#20252E', vest='#324463',
                         pouches='#2E3D57', trim='#4E6486', badge='#F0B63A', cups='#3E4654', helmet='#3E6CB0', glass='#F2A33C',
                         collar='#2C4C80', toes='#3C3F47', wide=1.03, gear=carrier,
                         head=heads.helmet),
    ('Ct', 'Grey'): dict(shirt='#7FA9DC', trousers='#587298', neck='#B0764F', skin='#BE8560', hair='#1E1814', iris='#4A3020',
                         forearm='#BE8560', boots='#343840', soles='#17181B', pads='#262A32', gloves='#373D49', cuffs='#1F2329',
                         vest='#2E4163', pouches='#2D4062', trim='#1F3F78', badge='#F4F7FA', cups='#4A5464', helmet='#2F62B4',
                         lenses='#152530', frame='#1A1D22', collar='#5E8AC2', toes='#444953', wide=0.97, slim=True,
                         gear=carrier, head=heads.cap),
    ('Tr', 'Sand'): dict(shirt='#C4472A', trousers='#9C7156', skin='#C98F66', hair='#241811', iris='#5A3A1E',
                         boots='#3E2B20', soles='#201812', pads='#3E3026', gloves='#4A382B', cuffs='#33271F', vest='#5A3020',
                         pouches='#85502F', trim='#3A251B', badge='#F4C44C', roll='#8A7650', scarf='#C22F26', collar='#8E3420',
                         toes='#4C3628', wide=1.05, gear=rigging, head=heads.wrapped),
    ('Tr', 'Olive'): dict(shirt='#DB6230', trousers='#A6845E', skin='#D19A70', lenses='#1D1510', frame='#B08D57', hair='#3A2418',
                          iris='#4A6A3A', neck='#B98462', forearm='#D19A70', boots='#3A281C', soles='#1E1712', pads='#453628',
                          gloves='#3A2C22', cuffs='#2A2019', vest='#663A24', pouches='#8C5C38', trim='#3F2A1C', badge='#F4C44C',
                          roll='#7C7054', scarf='#B42C22', helmet='#D2AC70', collar='#A84720', toes='#483324', wide=0.98,
                          laces=True, gear=rigging, head=heads.hatted),
}
LEVELS = 4


def woven(parts, look):
    """Cloth shows its threads and folds; what has a pattern shows more of it."""
    cloths = {look.get(of) for of in ('shirt', 'trousers', 'vest', 'pouches', 'gloves', 'cuffs', 'scarf', 'roll',
                                      'helmet', 'collar')}
    bare = {look['skin'], look.get('neck')}
    gleams = {look.get(of): share for of, share in (('neck', 0.25), ('skin', 0.25), ('cups', 0.45), ('pads', 0.42), ('boots', 0.34),
                                                    ('toes', 0.42), ('frame', 0.8), ('lenses', 1.0), ('glass', 1.0)) if look.get(of)}
    for part in parts:
        part['polish'] = gleams.get(part['colour'])
        if part['colour'] in bare:
            # To the shader this is skin: light goes some way through it.
            part['metal'] = 1
        if part['colour'] in cloths and not part.get('pattern'):
            # What carries plates and magazines is stiff.
            part['pattern'] = 0.14 if part['colour'] in (look['vest'], look['pouches']) else 0.3
    return parts


def broadened(parts, share, worn=False):
    """For a broader or a slimmer body. What is worn on it moves outward."""
    for part in parts:
        if worn:
            x, y, z = part['position']
            part['position'] = (x * share, y, z * share)
        for ring in part.get('rings', ()):
            across, deep = ring['half']
            ring['half'] = (across * share, deep * share)
    return parts


def build():
    files.write('Characters/Rig', rig.asset())
    for (team, skin), look in LOOKS.items():
        folder = 'Characters/%s/' % team
        parts = broadened(body(look), look['wide']) + broadened(look['gear'](look) + belt(look), look['wide'], True)
        parts = woven(parts + harness(look) + look['head'](look), look)
        files.write(folder + skin + '_Mesh', {'ShapedMesh': {'rig': 'Characters/Rig', 'parts': parts}})
        for level in range(1, LEVELS):
            files.write(folder + skin + '_Mesh%d' % level, {
                'ShapedMesh': {'rig': 'Characters/Rig', 'pieces': [{'mesh': folder + skin + '_Mesh'}], 'level': level}
            })


if __name__ == '__main__':
    build()
