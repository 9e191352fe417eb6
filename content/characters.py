"""The people of the two teams."""
import math

import files
import rig
from maths import Turn, add, length, lerp, scale, sub
from rig import SIDES, name, places
from shapes import block, limb, plate, tube


def at(bone):
    return places[bone][1]


def flesh(keys, colour, up=(0, 0, -1), sides=10, square=0.0, folds=0.0, step=0.066, pattern=None, last=None,
          capped=None):
    """A tube through keys (centre, half width, half depth, shares of bones), with rings between them so that it bends
    softly, and with cloth that lies in folds."""
    rings = []
    for i, (a, b) in enumerate(zip(keys, keys[1:])):
        count = max(1, round(length(sub(b[0], a[0])) / step))
        for k in range(count + (i + 2 == len(keys))):
            t = k / count
            n = len(rings)
            # Folds never show at the ends, where one part meets the next.
            fold = folds * math.sin(n * 2.3) if 0 < n and not (i + 2 == len(keys) and k == count) else 0
            centre = add(lerp(a[0], b[0], t), scale(up, fold * 0.5 * math.cos(n * 1.7)))
            shares = {bone: a[3].get(bone, 0) * (1 - t) + b[3].get(bone, 0) * t for bone in {**a[3], **b[3]}}
            (first, one), *other = sorted(shares.items(), key=lambda item: -item[1])[:2]
            rest = ((other[0][0], other[0][1] / (one + other[0][1])), ) if other and other[0][1] > 0.01 else ((), )
            rings.append((centre, a[1] + (b[1] - a[1]) * t + fold, a[2] + (b[2] - a[2]) * t + fold, first, *rest[0]))
    # The ends of long parts lie within others.
    return {**limb(rings, colour, up, sides, square, last), 'pattern': pattern,
            'capped': False if capped is None and len(rings) > 5 else capped}


def stack(rings, colour, up=(0, 0, -1), sides=12, square=0.0, last=None):
    """Level rings above each other, wherever their centres are."""
    turn = Turn.look((0, 1, 0), up)
    made = [{'centre': turn.inverse() * centre, 'half': (across, deep), 'bone': bone} for centre, across, deep,
            bone in rings]
    return {'form': 'Tube', 'rings': made, 'position': (0, 0, 0), 'angles': turn.angles(), 'colour': colour,
            'sides': sides, 'square': square or None, 'lastLevel': last}


def ball(centre, radius, colour, bone, last=None, sides=8, along=(0, 1, 0)):
    """What fills a joint, however it bends."""
    rings = [(add(centre, scale(along, radius * math.sin(a))), radius * math.cos(a), radius * math.cos(a), bone)
             for a in (-1.4, -0.75, 0, 0.75, 1.4)]
    return limb(rings, colour, (0, 0, -1), sides, last=last)


def dome(centre, out, along, half, high, colour, bone, last=None, sides=8, square=0.35):
    """A shell that bulges outward, such as a pad on a joint; `along` is the direction of its second half."""
    way = Turn.look(out, along)
    rings = [(-high, 1.0), (high * 0.3, 1.0), (high * 0.75, 0.80), (high, 0.46)]
    if sides < 8:
        rings = [rings[0], rings[1], (high, 0.60)]
    return tube([(z, half[0] * share, half[1] * share) for z, share in rings], centre, colour, way.angles(), sides,
                square,
                last=last, bone=bone)


def ridge(places, colour, bone, sides=6, square=0.0, last=None, mirrored=False):
    """Across a face: places from one side to the other, each with how deep and how high it is there."""
    if mirrored:
        places = [((-x, y, z), deep, high) for (x, y, z), deep, high in reversed(places[1:])] + places
    # Its ends are too small to see, or lie within other parts.
    return {**limb([(*place, bone) for place in places], colour, (0, 1, 0), sides, square, last), 'capped': False}


def box(size, at, colour, bone, angles=(0, 0, 0), bevel=0.008, last=1, pattern=None):
    """What is thin or short is seen from near only, and needs no round edges."""
    thinnest, middle, _ = sorted(size)
    if middle < 0.045:
        last = min(last, 0)
    if thinnest < 0.027 or middle < 0.050:
        bevel = 0
    return block(size, at, colour, bevel, angles, bone, pattern, last)


def body(look):
    pelvis, spine1, spine2, neck = (name(b) for b in ('Pelvis', 'Spine1', 'Spine2', 'Neck1'))
    shirt, trousers = look['shirt'], look['trousers']
    parts = [
        flesh([((0, 0.845, -0.004), 0.070, 0.080, {pelvis: 1}), ((0, 0.885, -0.010), 0.152, 0.118, {pelvis: 1}),
               ((0, 0.95, -0.012), 0.165, 0.124, {pelvis: 1}), ((0, 1.04, 0.0), 0.146, 0.102, {pelvis: 1})],
              trousers, sides=12, square=0.22, pattern=1),
        flesh([((0, 1.02, 0.0), 0.150, 0.105, {pelvis: 1}), ((0, 1.10, 0.002), 0.156, 0.114, {spine1: 1}),
               ((0, 1.20, 0.004), 0.164, 0.118, {spine1: 1}), ((0, 1.31, 0.004), 0.188, 0.128, {spine2: 1}),
               ((0, 1.40, 0.0), 0.196, 0.118, {spine2: 1}), ((0, 1.455, -0.006), 0.172, 0.092, {spine2: 1}),
               ((0, 1.492, -0.010), 0.132, 0.082, {spine2: 1}), ((0, 1.518, -0.010), 0.094, 0.076, {spine2: 1}),
               ((0, 1.540, -0.006), 0.068, 0.066, {spine2: 1})],
              shirt, sides=12, square=0.22, folds=0.003, step=0.1, pattern=0.4),
        flesh([((0, 1.48, -0.004), 0.060, 0.062, {spine2: 1}), ((0, 1.59, 0.010), 0.056, 0.058, {neck: 1})],
              look['neck'], sides=10, step=0.06, capped=False),
        # The collar.
        flesh([((0, 1.500, -0.006), 0.100, 0.086, {spine2: 1}), ((0, 1.520, -0.004), 0.087, 0.083, {spine2: 1}),
               ((0, 1.553, 0.004), 0.074, 0.077, {spine2: 0.5, neck: 0.5})],
              trousers, sides=12, step=0.1, last=1),
    ]
    for side, s in SIDES:
        parts += arm(side, s, look) + leg(side, s, look)
    return parts


def arm(side, s, look):
    spine2 = name('Spine2')
    clavicle, upper, fore = (name(b, side) for b in ('Clavicle', 'UpperArm', 'Forearm'))
    shoulder, elbow, wrist = at(upper), at(fore), at(name('Hand', side))
    shirt = look['shirt']
    along = scale(sub(wrist, shoulder), 1 / (rig.UPPER + rig.FORE))
    # Some have their sleeves rolled up.
    bare = look.get('forearm')
    parts = [
        ball(add(shoulder, (-0.010 * s, -0.012, 0)), 0.070, shirt, upper, sides=10),
        # Between neck and arm.
        flesh([((0.060 * s, 1.448, -0.006), 0.066, 0.048, {spine2: 1}),
               ((0.130 * s, 1.438, -0.004), 0.072, 0.060, {spine2: 0.5, clavicle: 0.5}),
               (add(shoulder, (-0.004 * s, -0.010, 0)), 0.062, 0.058, {clavicle: 1})], shirt, up=(0, 1, 0), sides=8,
              step=0.1, capped=False),
        flesh([(shoulder, 0.058, 0.062, {upper: 1}), (add(shoulder, scale(along, 0.05)), 0.067, 0.071, {upper: 1}),
               (lerp(shoulder, elbow, 0.5), 0.060, 0.065, {upper: 1}),
               # Cloth gathers above the elbow.
               (lerp(shoulder, elbow, 0.70), 0.0545, 0.0580, {upper: 1}),
               (lerp(shoulder, elbow, 0.82), 0.0580, 0.0610, {upper: 1}),
               (lerp(shoulder, elbow, 0.92), 0.0530, 0.0545, {upper: 1}), (elbow, 0.0530, 0.0540, {upper: 1})],
              shirt, up=(0, 0, 1), sides=10, step=0.1, capped=False),
        # Both halves of the sleeve end in it, so that the elbow is round however far it bends.
        ball(elbow, 0.0545, shirt, fore, 1, 10, along),
        flesh([(lerp(elbow, wrist, 0.06), 0.046, 0.049, {fore: 1}), (lerp(elbow, wrist, 0.34), 0.047, 0.049, {fore: 1}),
               (lerp(elbow, wrist, 0.85), 0.034, 0.038, {fore: 1})], bare, up=(0, 0, 1), sides=10, step=0.1,
              capped=False) if bare else
        flesh([(elbow, 0.0530, 0.0540, {fore: 1}), (lerp(elbow, wrist, 0.16), 0.0550, 0.0570, {fore: 1}),
               (lerp(elbow, wrist, 0.34), 0.0540, 0.0565, {fore: 1}),
               (lerp(elbow, wrist, 0.50), 0.0480, 0.0500, {fore: 1}),
               (lerp(elbow, wrist, 0.62), 0.0475, 0.0500, {fore: 1}),
               (lerp(elbow, wrist, 0.85), 0.0370, 0.0400, {fore: 1})], shirt, up=(0, 0, 1), sides=10, step=0.1,
              capped=False),
    ]
    if bare:
        parts.append(flesh([(lerp(elbow, wrist, 0.12), 0.058, 0.060, {fore: 1}),
                            (lerp(elbow, wrist, 0.24), 0.057, 0.059, {fore: 1})], look['trim'], up=(0, 0, 1),
                            sides=10,
                           step=0.1, last=2))
    else:
        # A pad on the tip of the elbow as it is when arms hold something, and its strap.
        out = sub((0, 0, -0.74), scale(along, 0.67))
        parts += [
            dome(add(elbow, scale(out, 0.035)), out, along, (0.032, 0.041), 0.023, look['pads'], fore, 2),
            flesh([(lerp(elbow, wrist, 0.17), 0.0630, 0.0650, {fore: 1}),
                   (lerp(elbow, wrist, 0.25), 0.0620, 0.0640, {fore: 1})], look['pads'], up=(0, 0, 1), sides=8,
                   step=0.1, last=0)
        ]
    parts.append(flesh([(lerp(shoulder, elbow, 0.30), 0.0695, 0.0745, {upper: 1}),
                        (lerp(shoulder, elbow, 0.46), 0.0655, 0.0700, {upper: 1})], look['badge'], up=(0, 0, 1),
                       sides=10, step=0.1, last=3))
    return parts + glove(side, look)


def leg(side, s, look):
    pelvis = name('Pelvis')
    thigh, calf, foot = (name(b, side) for b in ('Thigh', 'Calf', 'Foot'))
    hip, knee, ankle = at(thigh), at(calf), at(foot)
    trousers, boots, dark = look['trousers'], look['boots'], look['soles']

    def place(local):
        return add(ankle, (local[0] * s, *local[1:]))

    parts = [
        flesh([(add(hip, (-0.012 * s, 0.045, -0.008)), 0.080, 0.104, {pelvis: 0.7, thigh: 0.3}),
               (add(hip, (-0.006 * s, -0.03, -0.006)), 0.086, 0.104, {pelvis: 0.2, thigh: 0.8}),
               (lerp(hip, knee, 0.28), 0.086, 0.099, {thigh: 1}), (lerp(hip, knee, 0.62), 0.078, 0.088, {thigh: 1}),
               # Cloth gathers above the knee and below it.
               (lerp(hip, knee, 0.74), 0.0695, 0.0775, {thigh: 1}), (lerp(hip, knee, 0.83), 0.0715, 0.0800, {thigh: 1}),
               (lerp(hip, knee, 0.91), 0.0640, 0.0700, {thigh: 0.9, calf: 0.1}),
               (knee, 0.063, 0.069, {thigh: 0.5, calf: 0.5}),
               (add(lerp(knee, ankle, 0.12), (0, 0, -0.004)), 0.062, 0.068, {thigh: 0.1, calf: 0.9}),
               (add(lerp(knee, ankle, 0.34), (0.003 * s, 0, -0.014)), 0.067, 0.075, {calf: 1}),
               (add(lerp(knee, ankle, 0.56), (0, 0, -0.006)), 0.065, 0.071, {calf: 1}),
               (lerp(knee, ankle, 0.66), 0.068, 0.072, {calf: 1}),
               (lerp(knee, ankle, 0.72), 0.052, 0.056, {calf: 1})],
              trousers, up=(0, 0, 1), square=0.06, step=0.1, pattern=1),
        # A pocket on the thigh, with its flap.
        box((0.030, 0.150, 0.120), add(lerp(hip, knee, 0.50), (0.078 * s, 0, -0.006)), trousers, thigh,
            (0, 0, -3 * s),
            0.010, 1, 1),
        box((0.034, 0.040, 0.126), add(lerp(hip, knee, 0.36), (0.082 * s, 0, -0.006)), look['trim'], thigh,
            (0, 0, -3 * s), 0.008, 1),
        # A pad on the knee: a shell, a ridge on it and its strap.
        dome(add(knee, (0, 0.004, 0.056)), (0, 0.05, 1), (0, 1, 0), (0.052, 0.070), 0.030, look['pads'], calf, 2),
        dome(add(knee, (0, 0.012, 0.082)), (0, 0.05, 1), (0, 1, 0), (0.030, 0.036), 0.010, look['trim'], calf, 1, 6),
        flesh([(add(knee, (0, -0.052, 0)), 0.0675, 0.0735, {calf: 1}),
               (add(knee, (0, -0.076, -0.002)), 0.0675, 0.0745, {calf: 1})], look['pads'], up=(0, 0, 1), step=0.1,
              last=1),
        # Boots: shaft, collar, foot, toe cap, laces, sole and heel.
        flesh([(place((0, 0.165, 0.006)), 0.056, 0.062, {calf: 1}),
               (place((0, 0.145, 0.006)), 0.059, 0.065, {calf: 1}),
               (place((0, 0.060, 0.006)), 0.051, 0.059, {calf: 0.8, foot: 0.2}),
               (place((0, 0.0, 0.010)), 0.049, 0.064, {foot: 1}),
               (place((0, -0.05, 0.016)), 0.050, 0.074, {foot: 1})],
              boots, up=(0, 0, 1), sides=8, square=0.15, step=0.1),
        flesh([(place((0, -0.046, -0.072)), 0.032, 0.030, {foot: 1}),
               (place((0, -0.040, -0.050)), 0.045, 0.038, {foot: 1}),
               (place((0, -0.028, 0.010)), 0.049, 0.046, {foot: 1}),
               (place((0.002, -0.036, 0.070)), 0.051, 0.038, {foot: 1}),
               (place((0.003, -0.046, 0.125)), 0.052, 0.029, {foot: 1}),
               (place((0.002, -0.050, 0.160)), 0.043, 0.023, {foot: 1}),
               (place((0, -0.054, 0.180)), 0.024, 0.014, {foot: 1})],
              boots, up=(0, 1, 0), sides=8, square=0.2, step=0.1, capped=True),
        flesh([(place((0.002, -0.089, 0.052)), 0.053, 0.132, {foot: 1}),
               (place((0.002, -0.068, 0.052)), 0.055, 0.134, {foot: 1})],
              dark, up=(0, 0, 1), square=0.30, step=0.1),
    ]
    for i in range(3):
        parts.append(box((0.046, 0.008, 0.010), place((0, 0.085 - 0.034 * i, 0.066 + 0.005 * i)), look['trim'],
                         foot if i else calf,
                         (10, 0, 0), 0.003, 0))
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

    def finger(length, radius, middle, angles, bone=hand):
        """One joint."""
        way = turn * Turn.euler(*angles)
        return tube([(-length / 2, radius, radius), (length / 2, radius * 0.90, radius * 0.94)], put(middle),
                    look['gloves'],
                    way.angles(), 5, bone=bone)

    # Wide enough for the sleeve that ends in it. It doesn't follow the hand, whose turning would wring it.
    wide = 1.0 if look.get('forearm') else 1.12
    cuff = [(put((0, 0, -0.060)), 0.0445 * wide, 0.0480 * wide, fore),
            (put((0, 0, -0.012)), 0.0400 * wide, 0.0430 * wide, fore), (put((0, 0, 0.014)), 0.0280, 0.0320, fore)]
    # The palm looks inward: to the left on the right hand. A guard lies over the knuckles.
    parts = [
        limb(cuff, look['cuffs'], up=turn * (0, 1, 0), sides=8),
        piece((0.034, 0.088, 0.094), (0.004 * s, 0.0, 0.042), bevel=0.013),
        piece((0.012, 0.078, 0.030), (0.021 * s, 0.0, 0.072), (0, -12 * s, 0), colour='pads', last=1)
    ]
    first = 1 if side == 'R' else 0
    if first:
        # The right forefinger lies along the gun and reaches into the guard, on the trigger.
        parts += [finger(0.054, 0.0128, (0.0045, 0.0300, 0.103), (0, -4, 0)),
                  finger(0.042, 0.0118, (-0.0130, 0.0285, 0.134), (0, -70, 0))]
    for i in range(first, 4):
        y = 0.032 - 0.0215 * i
        reach = (0.0, 0.004, 0.001, -0.006)[i]
        parts += [finger(0.052 + reach, 0.0130, (-0.001 * s, y, 0.102 + reach / 2), (0, -34 * s, 0)),
                  finger(0.046, 0.0126, (-0.028 * s, y, 0.117 + reach), (0, -98 * s, 0))]
    thumb = name('Thumb0', side)
    return parts + [finger(0.060, 0.0150, (-0.022 * s, 0.046, 0.045), (-10, -35 * s, 0), thumb),
                    finger(0.044, 0.0132, (-0.046 * s, 0.052, 0.075), (0, -50 * s, 0), thumb)]


def straps(look):
    """Over both shoulders, from the chest to the back."""
    spine2 = name('Spine2')
    parts = []
    for s in (-1, 1):
        way = [(1.345, 0.146), (1.440, 0.122), (1.492, 0.074), (1.513, 0.008), (1.494, -0.068), (1.360, -0.146)]
        parts += [
            {**limb([((0.104 * s, y, z), 0.027, 0.0115, spine2) for y, z in way], look['vest'], (0, 1, 0), 6, 0.5, 2),
             'capped': False},
            # Its buckle.
            box((0.044, 0.030, 0.014), (0.104 * s, 1.428, 0.138), look['trim'], spine2, (-38, 0, 0), 0.004, 0),
        ]
    return parts


def pouch(x, y, z, look, bone, turn=0, size=(0.062, 0.125, 0.046), magazine=True):
    """With a flap, and the end of a magazine that looks out."""
    width, high, deep = size
    out = Turn.euler(0, turn, 0)
    parts = [
        box(size, (x, y, z), look['pouches'], bone, (0, turn, 0), 0.011, 2),
        box((width + 0.004, high * 0.34, 0.010), add((x, y, z), out * (0, high * 0.24, deep / 2)), look['trim'], bone,
            (0, turn, 0), 0.004, 1),
    ]
    if magazine:
        parts.append(box((width * 0.72, 0.040, deep * 0.55), (x, y + high / 2 + 0.008, z), '#1E2126', bone,
                         (0, turn, 0), 0.005, 0))
    return parts


def carrier(look):
    """Plates in front and behind, a wide belt that joins them, pouches, a radio and a pack."""
    spine1, spine2 = name('Spine1'), name('Spine2')
    main, trim = look['vest'], look['trim']
    chest = [(-0.135, -0.16), (0.135, -0.16), (0.145, 0.05), (0.088, 0.135), (-0.088, 0.135), (-0.145, 0.05)]
    parts = straps(look) + [
        flesh([((0, 1.085, 0.002), 0.172, 0.130, {spine1: 1}),
               ((0, 1.21, 0.004), 0.182, 0.136, {spine1: 0.5, spine2: 0.5}),
               ((0, 1.285, 0.004), 0.194, 0.138, {spine2: 1})], main, sides=14, square=0.32, step=0.07),
        plate(0.050, chest, (0, 1.295, 0.138), main, 0.016, (0, 90, 0), spine2),
        plate(0.046, chest, (0, 1.295, -0.138), main, 0.016, (0, 90, 0), spine2),
        # A pack on the back, with a pocket and its rolled top.
        box((0.215, 0.235, 0.085), (0, 1.30, -0.196), look['pouches'], spine2, (-2, 0, 0), 0.028, 3),
        box((0.165, 0.105, 0.040), (0, 1.255, -0.248), trim, spine2, (-2, 0, 0), 0.014, 1),
        box((0.200, 0.045, 0.070), (0, 1.425, -0.186), trim, spine2, (0, 0, 0), 0.018, 2),
        # A name and the colour of the team on the chest.
        box((0.105, 0.036, 0.006), (-0.010, 1.382, 0.166), look['badge'], spine2, (0, 0, 0), 0.002, 2),
        # The radio, with its aerial.
        box((0.050, 0.105, 0.036), (-0.112, 1.335, 0.172), '#23262C', spine2, (0, -10, 0), 0.008, 2),
        box((0.008, 0.150, 0.008), (-0.126, 1.455, 0.168), '#1B1D21', spine2, (0, 0, 4), 0.002, 1),
    ]
    for y in (1.345, 1.318, 1.291):
        parts.append(box((0.190, 0.013, 0.004), (0.030, y, 0.1645), look['pouches'], spine2, (0, 0, 0), 0, 0))
        parts += [box((0.006, 0.013, 0.003), (x, y, 0.1670), trim, spine2, (0, 0, 0), 0, 0)
                  for x in (-0.030, 0.010, 0.050, 0.090)]
    for x in (-0.074, 0.0, 0.074):
        parts += pouch(x, 1.180, 0.168 - abs(x) * 0.10, look, spine1, x * 130)
    for s in (-1, 1):
        parts += pouch(0.176 * s, 1.165, 0.055, look, spine1, 68 * s, (0.075, 0.105, 0.040), False)
    return parts


def rigging(look):
    """A row of long pouches on a harness over the shirt, and cartridges across the chest."""
    spine1, spine2 = name('Spine1'), name('Spine2')
    parts = straps(look) + [
        flesh([((0, 1.105, 0.002), 0.168, 0.126, {spine1: 1}),
               ((0, 1.225, 0.004), 0.180, 0.134, {spine1: 0.5, spine2: 0.5})],
              look['vest'], sides=14, square=0.25, step=0.07),
        box((0.040, 0.170, 0.018), (0, 1.325, -0.138), look['vest'], spine2, (0, 0, 0), 0.006, 2),
        box((0.205, 0.120, 0.070), (0, 1.185, -0.160), look['pouches'], spine1, (0, 0, 0), 0.024, 3),
        box((0.210, 0.036, 0.074), (0, 1.235, -0.162), look['trim'], spine1, (0, 0, 0), 0.012, 1),
        # A rolled blanket.
        box((0.300, 0.082, 0.082), (0, 1.300, -0.172), look['roll'], spine2, (0, 0, 0), 0.034, 2, 1),
    ]
    for s in (-1, 1):
        parts.append(box((0.024, 0.090, 0.090), (0.085 * s, 1.300, -0.172), look['pouches'], spine2, (0, 0, 0),
                         0.008, 1))
        parts += pouch(0.176 * s, 1.165, 0.050, look, spine1, 68 * s, (0.070, 0.100, 0.040), False)
        # The harness goes on down to the pouches.
        parts.append(box((0.046, 0.150, 0.014), (0.100 * s, 1.318, 0.127), look['vest'], spine2, (2, 0, 2 * s),
                         0.004, 2))
        parts.append(box((0.046, 0.190, 0.014), (0.090 * s, 1.320, -0.127), look['vest'], spine2, (0, 0, 3 * s),
                         0.004, 2))
    for x in (-0.105, -0.036, 0.036, 0.105):
        parts += pouch(x, 1.172, 0.158 - abs(x) * 0.22, look, spine1, x * 170, (0.060, 0.160, 0.044))
    for i in range(8):
        t = i / 7 - 0.5
        parts.append(box((0.016, 0.050, 0.016), (0.20 * t, 1.335 + 0.13 * t, 0.141 - 0.35 * t * t * 0.3), '#B98A3C',
                         spine2,
                         (-12, 0, 36), 0.005, 1))
    parts.append(box((0.250, 0.030, 0.014), (0, 1.335, 0.130), look['pouches'], spine2, (-6, 0, 33), 0.005, 2))
    return parts


def belt(look):
    pelvis, thigh = name('Pelvis'), name('Thigh', 'R')
    return [
        flesh([((0, 1.000, -0.002), 0.169, 0.124, {pelvis: 1}), ((0, 1.050, 0.0), 0.164, 0.119, {pelvis: 1})],
              look['pouches'], sides=14, square=0.25, step=0.1),
        box((0.060, 0.040, 0.014), (0, 1.025, 0.122), look['trim'], pelvis, (0, 0, 0), 0.005, 1),
        # A pistol in its holster on the thigh.
        box((0.036, 0.165, 0.078), (0.192, 0.865, 0.006), look['pads'], thigh, (-6, 0, 3), 0.012, 2),
        box((0.030, 0.080, 0.046), (0.196, 0.968, -0.016), '#1B1D21', thigh, (-20, 0, 3), 0.008, 1),
        box((0.014, 0.120, 0.036), (0.178, 0.985, 0.010), look['pouches'], pelvis, (0, 0, 5), 0.004, 1),
        flesh([((0.098, 0.835, -0.004), 0.100, 0.111, {thigh: 1}),
               ((0.098, 0.810, -0.004), 0.100, 0.110, {thigh: 1})],
              look['pouches'], up=(0, 0, 1), step=0.1, last=1),
    ] + pouch(-0.165, 0.985, -0.060, look, pelvis, -110, (0.085, 0.100, 0.050), False)


# Height, half width, half depth and the centre's z, from the chin to where hats and helmets begin. Cheekbones and brow
# stand out before the hollow in which the eyes lie.
SKULL = ((1.556, 0.026, 0.028, 0.066), (1.568, 0.043, 0.047, 0.058), (1.595, 0.058, 0.068, 0.040),
         (1.628, 0.0655, 0.079, 0.029), (1.654, 0.0755, 0.091, 0.022), (1.667, 0.0770, 0.093, 0.020),
         (1.679, 0.0745, 0.090, 0.015), (1.692, 0.0735, 0.090, 0.013), (1.702, 0.0765, 0.097, 0.016),
         (1.712, 0.0775, 0.099, 0.015), (1.745, 0.078, 0.101, 0.006))


def skull(colour, masked=False):
    """Its chin may lie behind a mask."""
    head = name('Head')
    rings = [((0, y, z), across, deep, head) for y, across, deep, z in SKULL[3 if masked else 0:]]
    return {**stack(rings, colour, (0, 0, -1), 14, 0.06),
            'capped': False}


def front(x, y, before=0.0):
    """The place on the front of the skull, or so far before it."""
    low, high = next((a, b) for a, b in zip(SKULL, SKULL[1:]) if y <= b[0])
    share = (y - low[0]) / (high[0] - low[0])
    _, across, deep, z = (a + (b - a) * share for a, b in zip(low, high))
    return x, y, z + deep * math.sqrt(max(0.0, 1 - (x / across)**2)) + before


def nose(colour, last=2, over=0.0):
    """From between the eyes to its tip; cloth lies so far over it, up to its middle."""
    head = name('Head')
    rings = [(1.6515, 0.0090, 0.0060, 0.004), (1.6560, 0.0160, 0.0120, 0.007), (1.6640, 0.0140, 0.0135, 0.009),
             (1.6800, 0.0098, 0.0110, 0.005), (1.6960, 0.0105, 0.0100, 0.001), (1.7120, 0.0130, 0.0050, -0.008)]
    if over:
        rings = [(1.6300, 0.0060, 0.0030, -0.010)] + rings[:2] + [(1.6660, 0.0125, 0.0125, 0.009),
                                                                  (1.6720, 0.0060, 0.0080, 0.004)]
    return stack([(front(0, y, before), across + over, deep + over, head) for y, across, deep, before in rings], colour,
                 sides=6,
                 last=last)


def face(look, bare=True):
    """Eyes under a brow, a nose, and what is below it if it isn't covered."""
    head, tone, hair, shade = name('Head'), look['skin'], look['hair'], look['shade']
    parts = [nose(tone, 1)]
    for s in (-1, 1):

        def across(places, colour, last, sides=6):
            return ridge([((x * s, y, z), deep, high) for (x, y, z), deep, high in places], colour, head, sides,
                         last=last)

        parts += [
            # What lies in the shadow of the brow, the eye, its iris, the lid with its lashes and the eyebrow.
            across([(front(0.013, 1.688, -0.001), 0.002, 0.005), (front(0.024, 1.687), 0.002, 0.011),
                    (front(0.042, 1.687), 0.002, 0.011), (front(0.055, 1.687, -0.001), 0.002, 0.005)], shade, 2, 4),
            across([(front(0.0165, 1.6845), 0.002, 0.0010), (front(0.025, 1.6855), 0.0045, 0.0050),
                    (front(0.033, 1.6856), 0.0055, 0.0056), (front(0.042, 1.6855), 0.0045, 0.0044),
                    (front(0.050, 1.6855), 0.002, 0.0010)], '#DDD5CA', 0),
            tube([(0, 0.0060, 0.0056), (0.003, 0.0052, 0.0048)], front(0.0325 * s, 1.6862, 0.0035), '#2E1E15',
                 (0, 14 * s, 0), 8, last=0, bone=head),
            across([(front(0.0145, 1.6870, 0.001), 0.002, 0.0012), (front(0.024, 1.6908, 0.003), 0.0045, 0.0020),
                    (front(0.034, 1.6917, 0.004), 0.0050, 0.0022), (front(0.044, 1.6900, 0.003), 0.0045, 0.0020),
                    (front(0.0535, 1.6860, 0.001), 0.002, 0.0012)], hair, 0, 4),
            across([(front(0.0150, 1.6900, 0.000), 0.002, 0.0020), (front(0.024, 1.6945, 0.002), 0.0045, 0.0034),
                    (front(0.034, 1.6955, 0.003), 0.0050, 0.0036), (front(0.044, 1.6940, 0.002), 0.0045, 0.0034),
                    (front(0.0545, 1.6890, 0.000), 0.002, 0.0020)], tone, 0, 4),
            across([(front(0.0120, 1.7010, 0.005), 0.004, 0.0030), (front(0.028, 1.7060, 0.006), 0.005, 0.0042),
                    (front(0.044, 1.7070, 0.004), 0.005, 0.0034), (front(0.058, 1.7010, 0.002), 0.003, 0.0014)], hair,
                    2),
            # An ear.
            stack([((0.0765 * s, 1.660, 0.006), 0.004, 0.007, head), ((0.0790 * s, 1.672, 0.004), 0.006, 0.012, head),
                   ((0.0810 * s, 1.692, 0.001), 0.007, 0.017, head), ((0.0800 * s, 1.703, 0.000), 0.005, 0.012, head)],
                  tone, sides=6, last=1),
        ]
    if bare:
        parts += [
            ridge([(front(0, 1.6275), 0.0045, 0.0030), (front(0.010, 1.6285), 0.0045, 0.0034),
                   (front(0.024, 1.6250, -0.001), 0.002, 0.0012)], shade, head, last=0, mirrored=True),
            ridge([(front(0, 1.6205), 0.0055, 0.0042), (front(0.012, 1.6212), 0.0045, 0.0036),
                   (front(0.023, 1.6240, -0.001), 0.002, 0.0010)], look['lips'], head, last=0, mirrored=True),
        ]
    return parts


def shell(look, pattern):
    """A helmet that is higher over the ears, its rim, rails, and the mount in front."""
    head = name('Head')
    rings = [(1.717, 0.101, 0.124, 0.006), (1.729, 0.105, 0.128, 0.003), (1.755, 0.104, 0.126, -0.003),
             (1.790, 0.093, 0.112, -0.009), (1.818, 0.072, 0.087, -0.014), (1.836, 0.044, 0.053, -0.018),
             (1.843, 0.016, 0.020, -0.020)]
    parts = [
        {**stack([((0, y, z), x, deep, head) for y, x, deep, z in rings], look['helmet'], (0, 0, -1), 14, 0.10),
         'pattern': pattern},
        stack([((0, 1.711, 0.007), 0.103, 0.126, head), ((0, 1.722, 0.005), 0.106, 0.129, head)], look['pads'],
              (0, 0, -1), 14,
             0.10, 1),
        {**dome((0, 1.690, -0.082), (0, -0.15, -1), (0, 1, 0), (0.072, 0.044), 0.030, look['helmet'], head, 2),
         'pattern': pattern},
        dome((0, 1.766, 0.116), (0, 0.28, 1), (0, 1, 0), (0.019, 0.025), 0.012, look['pads'], head, 2, square=0.6),
        box((0.014, 0.022, 0.012), (0, 1.764, 0.126), look['trim'], head, (-16, 0, 0), 0.003, 0),
        box((0.070, 0.040, 0.024), (0, 1.765, -0.128), look['trim'], head, (14, 0, 0), 0.008, 1),
    ]
    for s in (-1, 1):
        parts += [
            box((0.012, 0.022, 0.130), (0.105 * s, 1.738, -0.004), look['pads'], head, (0, 0, 0), 0.004, 1),
            # Ear cups, and the strap to the chin unless a mask hides it.
            box((0.036, 0.080, 0.066), (0.090 * s, 1.672, 0.000), look['cups'], head, (0, 0, 0), 0.016, 2),
            box((0.018, 0.050, 0.040), (0.108 * s, 1.672, 0.000), look['pads'], head, (0, 0, 0), 0.008, 1),
        ]
        if 'mask' not in look:
            parts.append(box((0.008, 0.105, 0.014), (0.070 * s, 1.622, 0.040), look['pads'], head, (-32, 0, -14 * s),
                             0.002, 1))
    return parts


def goggles(look):
    """Over the mouth a mask with two pale chevrons; the eyes are free, and the goggles wait on the helmet."""
    head = name('Head')
    return [skull(look['skin'], True)] + face(look, False) + shell(look, 1) + [
        nose(look['mask'], 1, 0.0045),
        # It shows chin, mouth and cheekbones.
        stack([((0, 1.548, 0.029), 0.056, 0.072, head), ((0, 1.568, 0.028), 0.065, 0.086, head),
               ((0, 1.590, 0.026), 0.070, 0.091, head), ((0, 1.612, 0.023), 0.0735, 0.0915, head),
               ((0, 1.642, 0.021), 0.0805, 0.0985, head), ((0, 1.659, 0.020), 0.0810, 0.0995, head),
               ((0, 1.667, 0.020), 0.0780, 0.0950, head)], look['mask'], (0, 0, -1), 14, 0.04),
        *(ridge([(front(0, y, 0.0105), 0.004, 0.0070), (front(0.026, y + 0.013, 0.0110), 0.004, 0.0065),
                 (front(0.052, y + 0.026, 0.0150), 0.004, 0.0055), (front(0.058, y + 0.029, 0.0170), 0.002, 0.0010)],
                look['print'], head, 4, 0.5, 2, True) for y in (1.590, 1.612)),
        # A strap around the helmet, a frame, one wide glass, and the sky in it.
        stack([((0, 1.750, -0.002), 0.1065, 0.1285, head), ((0, 1.772, -0.006), 0.1010, 0.1225, head)], look['pads'],
              (0, 0, -1), 14, 0.1, 1),
        ridge([((0, 1.764, 0.121), 0.017, 0.026), ((0.032, 1.761, 0.115), 0.018, 0.029),
               ((0.060, 1.762, 0.098), 0.019, 0.027), ((0.084, 1.765, 0.069), 0.018, 0.018)], look['pads'], head, 8, 0.45,
              3, True),
        ridge([((0, 1.7660, 0.1350), 0.0070, 0.0170), ((0.030, 1.7620, 0.1305), 0.0070, 0.0205),
               ((0.052, 1.7625, 0.1185), 0.0070, 0.0185), ((0.067, 1.7645, 0.1030), 0.0055, 0.0100)], look['glass'],
              head, 8, 0.45, mirrored=True),
        ridge([((-0.050, 1.7680, 0.1255), 0.002, 0.0012), ((-0.036, 1.7730, 0.1335), 0.002, 0.0038),
               ((-0.014, 1.7750, 0.1395), 0.002, 0.0028), ((-0.004, 1.7755, 0.1405), 0.002, 0.0010)], '#FFE9C4', head,
              4, last=0),
    ]


def respirator(look):
    """A mask of rubber with two round glasses and filters beside the mouth."""
    head = name('Head')
    parts = [skull(look['skin'])] + shell(look, 0.6) + [
        stack([((0, 1.585, 0.060), 0.040, 0.054, head), ((0, 1.625, 0.052), 0.058, 0.070, head),
              ((0, 1.665, 0.044), 0.070, 0.078, head), ((0, 1.708, 0.034), 0.076, 0.084, head)], look['trim'],
              (0, 0, -1), 12,
             0.2),
        tube([(0, 0.032, 0.030), (0.020, 0.030, 0.028), (0.034, 0.022, 0.020)], (0, 1.618, 0.112), look['pads'],
             (12, 0, 0), 10,
             last=2, bone=head),
        box((0.026, 0.024, 0.006), (0, 1.612, 0.146), look['trim'], head, (12, 0, 0), 0.004, 0),
    ]
    for s in (-1, 1):
        parts += [
            tube([(0, 0.031, 0.028), (0.016, 0.030, 0.027)], (0.034 * s, 1.680, 0.104), look['pads'], (0, 16 * s, 0),
                 12, last=3,
                 bone=head),
            tube([(0, 0.025, 0.022), (0.003, 0.021, 0.018), (0.005, 0.011, 0.009)], (0.0385 * s, 1.680, 0.118),
                 look['glass'], (0, 16 * s, 0), 12, last=3, bone=head),
            ridge([((0.0385 * s - 0.013, 1.6835, 0.1215 + 0.003 * s), 0.002, 0.001),
                   ((0.0385 * s - 0.004, 1.6895, 0.1235 + 0.001 * s), 0.002, 0.0030),
                   ((0.0385 * s + 0.006, 1.6915, 0.1225 - 0.001 * s), 0.002, 0.001)], '#E4F6FA', head, 4, last=0),
            tube([(0, 0.020, 0.020), (0.012, 0.033, 0.033), (0.040, 0.033, 0.033), (0.046, 0.026, 0.026)],
                 (0.046 * s, 1.610, 0.092), look['pads'], (14, 54 * s, 0), 12, last=2, bone=head),
        ]
    return parts


def scarf(look, full):
    """Cloth around the neck, in rolls; the end hangs over the chest."""
    neck, spine2 = name('Neck1'), name('Spine2')
    colour = look['scarf']
    return [
        flesh([((0, 1.462, 0.010), 0.112, 0.102, {spine2: 1}), ((0, 1.492, 0.014), 0.116, 0.108, {spine2: 1}),
               ((0, 1.516, 0.014), 0.092, 0.090, {neck: 1}), ((0, 1.540, 0.018), 0.098, 0.098, {neck: 1}),
               ((0, 1.566, 0.018), 0.076, 0.082, {neck: 1})], colour, sides=12, folds=0.003, step=0.04, pattern=1),
        box((0.130, 0.110, 0.026), (0.012, 1.425, 0.128), colour, spine2, (-14, 0, 6), 0.012, 2, 1),
        box((0.070, 0.100, 0.022), (0.030, 1.355, 0.150), colour, spine2, (-4, 0, 14), 0.010, 2, 1),
    ] if full else [
        flesh([((0, 1.462, 0.006), 0.100, 0.086, {spine2: 1}), ((0, 1.500, 0.008), 0.107, 0.100, {spine2: 1}),
               ((0, 1.530, 0.010), 0.091, 0.093, {neck: 1}), ((0, 1.554, 0.012), 0.074, 0.078, {neck: 1})], colour,
              sides=12, folds=0.003, step=0.04, pattern=1),
    ]


def wrapped(look):
    """Cloth around the whole head, that leaves the eyes free."""
    head = name('Head')
    cloth = look['scarf']
    return [skull(look['skin'], True)] + face(look, False) + scarf(look, True) + [
        nose(cloth, 1, 0.0045),
        # Below the eyes, around the jaw.
        flesh([((0, 1.548, 0.028), 0.060, 0.080, {head: 1}), ((0, 1.585, 0.026), 0.072, 0.092, {head: 1}),
               ((0, 1.625, 0.023), 0.080, 0.099, {head: 1}), ((0, 1.660, 0.020), 0.083, 0.103, {head: 1}),
               ((0, 1.669, 0.020), 0.079, 0.097, {head: 1})], cloth,
               sides=14,
              square=0.1, folds=0.003, step=0.036, pattern=1),
        # Above them, in turns that lie over each other.
        {**stack([((0, 1.712, 0.010), 0.087, 0.108, head), ((0, 1.722, 0.008), 0.097, 0.119, head),
                 ((0, 1.742, 0.004), 0.099, 0.121, head), ((0, 1.752, 0.002), 0.093, 0.115, head),
                 ((0, 1.764, 0.000), 0.098, 0.119, head), ((0, 1.786, -0.004), 0.092, 0.111, head),
                 ((0, 1.796, -0.006), 0.082, 0.100, head), ((0, 1.814, -0.008), 0.070, 0.085, head),
                 ((0, 1.830, -0.010), 0.040, 0.048, head), ((0, 1.835, -0.010), 0.012, 0.015, head)], cloth,
                 (0, 0, -1), 12, 0.06),
         'pattern': 1},
        {**dome((0, 1.660, -0.080), (0, -0.1, -1), (0, 1, 0), (0.070, 0.064), 0.026, cloth, head, 2), 'pattern': 1},
        box((0.095, 0.150, 0.022), (0.020, 1.560, -0.108), cloth, head, (12, 0, 8), 0.010, 2, 1),
        box((0.052, 0.018, 0.012), (0.050, 1.738, 0.114), look['trim'], head, (0, 22, -14), 0.005, 1),
    ]


def hatted(look):
    """A bearded face under a hat with a brim."""
    head, hair = name('Head'), look['hair']
    cloth = look['helmet']
    return [skull(look['skin'])] + face(look) + scarf(look, False) + [
        # Beard, moustache and the hair below the hat.
        stack([((0, 1.548, 0.066), 0.030, 0.034, head), ((0, 1.565, 0.058), 0.049, 0.055, head),
              ((0, 1.592, 0.040), 0.062, 0.074, head), ((0, 1.616, 0.028), 0.068, 0.081, head),
              ((0, 1.634, 0.018), 0.0715, 0.078, head)], hair, (0, 0, -1), 14, 0.12),
        ridge([(front(0, 1.6385, 0.002), 0.006, 0.0045), (front(0.014, 1.6375, 0.002), 0.007, 0.0062),
               (front(0.030, 1.6310), 0.006, 0.0060), (front(0.040, 1.6200), 0.004, 0.0060)], hair, head, last=1,
               mirrored=True),
        stack([((0, 1.640, -0.026), 0.074, 0.076, head), ((0, 1.725, -0.008), 0.083, 0.098, head)], hair, (0, 0, -1),
              14, 0.1),
        # Dark glasses.
        *(ridge([(front(0.0090 * s, 1.6880, 0.0110), 0.002, 0.0080), (front(0.020 * s, 1.6850, 0.0110), 0.003, 0.0165),
                 (front(0.040 * s, 1.6840, 0.0110), 0.003, 0.0175), (front(0.054 * s, 1.6870, 0.0110), 0.003, 0.0120),
                 (front(0.060 * s, 1.6900, 0.0090), 0.002, 0.0060)], '#14161A', head, 6, 0.2, 2) for s in (-1, 1)),
        ridge([(front(0, 1.6955, 0.0130), 0.002, 0.0018), (front(0.030, 1.7005, 0.0125), 0.002, 0.0018),
               (front(0.060, 1.6950, 0.0110), 0.002, 0.0018), ((0.078, 1.693, 0.060), 0.002, 0.0022),
               ((0.083, 1.692, 0.010), 0.002, 0.0022)], look['frame'], head, 4, last=0, mirrored=True),
        # Brim, band and crown.
        {**stack([((0, 1.722, 0.006), 0.146, 0.166, head), ((0, 1.730, 0.006), 0.146, 0.166, head),
                 ((0, 1.738, 0.004), 0.092, 0.114, head)], cloth, (0, 0, -1), 16), 'pattern': 1},
        {**stack([((0, 1.730, 0.004), 0.093, 0.115, head), ((0, 1.790, 0.000), 0.088, 0.108, head),
                 ((0, 1.816, -0.002), 0.078, 0.096, head), ((0, 1.824, -0.002), 0.050, 0.062, head)], cloth,
                 (0, 0, -1), 14, 0.08),
         'pattern': 1},
        stack([((0, 1.738, 0.004), 0.095, 0.117, head), ((0, 1.760, 0.003), 0.093, 0.115, head)], look['trim'],
              (0, 0, -1), 14, 0.08, 2),
    ]


LOOKS = {
    ('Ct', 'Blue'): dict(shirt='#6B82A4', trousers='#4F5E76', neck='#2B303A', skin='#DDA67C', shade='#AD7554',
                         hair='#3B281C', mask='#2F3B50', print='#D2DCE6', boots='#2C2E33',
                         soles='#191A1D',
                         pads='#2A2E36', gloves='#33373F', cuffs='#252930', vest='#323C4C', pouches='#2A333F',
                         trim='#56697F',
                         badge='#E8B23C', cups='#3A424E', helmet='#4A74AC', glass='#F0A23A', gear=carrier,
                         head=goggles),
    ('Ct', 'Grey'): dict(shirt='#B4C4D6', trousers='#70849E', neck='#25282E', skin='#B57B55', boots='#26282C',
                         soles='#17181B',
                         pads='#262A30', gloves='#2B2F36', cuffs='#202329', vest='#2F3948', pouches='#272F3B',
                         trim='#4E627C',
                         badge='#3FA7D6', cups='#3C424B', helmet='#7FAEDF', glass='#2F7F93', gear=carrier,
                         head=respirator),
    ('Tr', 'Sand'): dict(shirt='#D39C5C', trousers='#94683E', skin='#C58E66', shade='#9A6648', hair='#2B1D15',
                         neck='#A9764F',
                         boots='#6A4A30', soles='#2A2019', pads='#4B3D2B', gloves='#5A4532', cuffs='#46362A',
                         vest='#6B3E26',
                         pouches='#7E4F2E', trim='#46381F', badge='#B5402C', roll='#7C7A55', scarf='#C2402C',
                         gear=rigging, head=wrapped),
    ('Tr', 'Olive'): dict(shirt='#C8703C', trousers='#A8824E', skin='#CB9870', shade='#A26B50', lips='#B4765C',
                          frame='#B08D57', hair='#33231A',
                          neck='#B98462',
                          forearm='#CB9870', boots='#4A3828', soles='#221B15', pads='#4A4030', gloves='#3A3026',
                          cuffs='#2E261E',
                          vest='#6B4A2C', pouches='#7C5A36', trim='#4B3620', badge='#A63E2B', roll='#6F6248',
                          scarf='#B43A2A', helmet='#D0A25C',
                          gear=rigging, head=hatted),
}
LEVELS = 4


def simpler(parts):
    """For further away: half of the rings of long tubes, and sharp edges on what is thin."""
    made = []
    for part in parts:
        rings = part.get('rings', ())
        if len(rings) > 6:
            part = {**part, 'rings': [ring for i, ring in enumerate(rings) if i % 2 == 0 or i + 1 == len(rings)]}
        elif part['form'] == 'Block' and min(part['size']) < 0.042:
            part = {**part, 'bevel': None}
        if part.get('lastLevel') != 0:
            made.append(part)
    return made


def woven(parts, look):
    """Cloth shows its threads and folds; what has a pattern shows more of it."""
    cloths = {look.get(of) for of in ('shirt', 'trousers', 'vest', 'pouches', 'gloves', 'cuffs', 'scarf', 'roll',
                                      'mask', 'helmet')}
    cloths.discard(look.get('skin'))
    gleams = {look.get(of): share for of, share in (('skin', 0.25), ('cups', 0.4), ('pads', 0.38), ('boots', 0.45),
                                                    ('glass', 1.0)) if look.get(of)}
    for part in parts:
        part['polish'] = gleams.get(part['colour'])
        if part['colour'] in cloths and not part.get('pattern'):
            # What carries plates and magazines is stiff.
            part['pattern'] = 0.14 if part['colour'] in (look['vest'], look['pouches']) else 0.3
    return parts


def build():
    files.write('Characters/Rig', rig.asset())
    for (team, skin), look in LOOKS.items():
        folder = 'Characters/%s/' % team
        parts = woven(body(look) + look['gear'](look) + belt(look) + look['head'](look), look)
        files.write(folder + skin + '_Mesh', {'ShapedMesh': {'rig': 'Characters/Rig', 'parts': parts}})
        files.write(folder + skin + '_Mesh1', {'ShapedMesh': {'rig': 'Characters/Rig', 'parts': simpler(parts),
                                                              'level': 1}})
        for level in range(2, LEVELS):
            files.write(folder + skin + '_Mesh%d' % level, {
                'ShapedMesh': {'rig': 'Characters/Rig', 'pieces': [{'mesh': folder + skin + '_Mesh1'}],
                               'level': level}
            })


if __name__ == '__main__':
    build()
