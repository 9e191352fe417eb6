"""The arms that players see of themselves: one skin over the bones of each hand, in a glove, and a sleeve."""
import math

import hands
import rig
from characters import at
from maths import Turn, add, cross, dot, lerp, normal, scale, sub
from rig import SIDES, name, places
from shapes import block

# What each team wears. Some gloves leave the fingers free.
LOOKS = {
    'Ct': dict(sleeve='#7189AB', hem='#4E6079', glove='#6C717A', palm='#363A42', seam='#24272C', guard='#24272C',
               mark='#E8B23C', strap='#24282F', free=False),
    'Tr': dict(sleeve='#AE9276', hem='#78604B', glove='#6C5745', palm='#3E3126', tip='#B88664', seam='#3A2C20', guard='#42342A',
               mark='#B5402C', strap='#33271D', free=True, nail='#C4947A', crease='#9A6A4C'),
}
# So much of the cloth's threads shows, and so polished each is.
CLOTH, LEATHER, SKIN, HARD = (0.55, 0.0), (0.16, 0.30), (0.05, 0.25), (0.0, 0.40)
# How softly muscles run into each other.
SOFT = 0.0026
# From where on leather covers a thumb, along its first link.
PATCH = 0.62
# Where a glove without fingertips ends, along the second link.
HEM = 0.10


def skeleton():
    """The bones from the chest on, with those of fingers."""
    bones = [bone for bone in rig.asset(name('Spine2'))['Rig']['bones']
             if not any(word in bone['name'] for word in ('Neck', 'Head', 'Finger', 'Thumb'))]
    return {'Rig': {'bones': bones + [bone for side, _ in SIDES for bone in hands.bones(side)]}}


def objects():
    """The same bones as objects of a template."""
    roots = rig.objects(name('Spine2'))
    found = {}

    def list_all(bones):
        for bone in bones:
            found[bone['name']] = bone
            list_all(bone.get('children', []))

    list_all(roots)
    for side, _ in SIDES:
        for bone in hands.bones(side):
            made = found[bone['name']] = {'name': bone['name'], 'position': bone['position'], 'angles': bone['angles']}
            found[bone['parent']].setdefault('children', []).append(made)
    return roots


def arms(look):
    return [part for side, _ in SIDES for part in sleeve(side, look) + Hand(side, look).parts]


def beyond(rod, place):
    """How far a place is outside of what fills out flesh."""
    start, way = rod['from'], sub(rod['to'], rod['from'])
    t = max(0, min(1, dot(sub(place, start), way) / max(dot(way, way), 1e-12)))
    return math.dist(place, add(start, scale(way, t))) - (rod['radius'][0] + (rod['radius'][1] - rod['radius'][0]) * t)


def finished(part, finish):
    part['pattern'], part['polish'] = finish
    return part


def sleeve(side, look):
    """Cloth that gathers towards the wrist and lies in slanting folds."""
    upper, fore = name('UpperArm', side), name('Forearm', side)
    shoulder, elbow, wrist = at(upper), at(fore), at(name('Hand', side))
    turn = places[fore][2]

    def ring(along, across, deep, tilt=(0, 0), off=(0, 0), other=None, share=None):
        """`along` the forearm, in shares; below 0 it is the upper arm."""
        centre = lerp(elbow, wrist, along) if along >= 0 else lerp(elbow, shoulder, -along)
        return {
            'centre': add(centre, turn * (*off, 0)), 'half': (across, deep), 'angles': (turn * Turn.euler(*tilt, 0)).angles(),
            'bone': fore if along >= 0 else upper, 'other': other, 'share': share
        }

    start = -hands.SLEEVES[side]
    rings = [ring(start, 0.054, 0.057), ring(start * 0.7, 0.053, 0.056), ring(start * 0.4, 0.052, 0.054, other=fore, share=0.3),
             ring(0.08, 0.052, 0.054, other=upper, share=0.3)]
    count = 16
    for i in range(count):
        t = i / (count - 1)
        # Each fold is a ridge and the dip behind it; they slant to one side, then to the other.
        ridge = (0.0044, 0.0008, -0.0036)[i % 3] * (0.6 + 0.4 * math.sin(i * 2.1))
        lean = 13 * math.sin(i * 0.9 + 0.5)
        wide = 0.0505 - 0.0125 * t**1.2 + ridge
        rings.append(ring(0.17 + 0.56 * t, wide, wide + 0.0025, (lean, 9 * math.cos(i * 1.3)),
                          (0.0012 * math.sin(i * 1.7), 0.0012 * math.cos(i * 2.3))))
    cloth = {'form': 'Tube', 'rings': rings, 'colour': look['sleeve'], 'sides': 16, 'bone': fore, 'capped': False}
    # Its hem, turned over, with the tab that closes it.
    hem = [(0.700, 0.0345), (0.706, 0.0405), (0.716, 0.0418), (0.760, 0.0405), (0.775, 0.0398), (0.782, 0.0345)]
    tab = lerp(elbow, wrist, 0.742)
    s = 1 if side == 'R' else -1
    return [
        finished(cloth, CLOTH),
        finished({'form': 'Tube', 'rings': [ring(a, w, w + 0.0025) for a, w in hem], 'colour': look['hem'], 'sides': 16,
                  'bone': fore, 'capped': False}, CLOTH),
        finished(block((0.030, 0.0045, 0.013), add(tab, turn * (-0.002 * s, 0.0420, 0)), look['strap'], 0.0015, turn.angles(), fore),
                 LEATHER),
    ]


class Hand:
    """Places are those of a right hand, as in hands.py."""

    def __init__(self, side, look):
        self.side, self.s, self.look = side, 1 if side == 'R' else -1, look
        self.bone, self.fore = name('Hand', side), name('Forearm', side)
        _, self.wrist, self.straight = places[self.bone]
        self.turn = self.straight * hands.mirrored(hands.LEANS[side], side)
        self.rods = []
        self.palm()
        self.parts, self.creases = [], []
        for digit in hands.DIGITS:
            self.finger(digit)
        self.parts += self.cuff() + self.seams()
        self.parts.append({'form': 'Flesh', 'rods': self.rods, 'size': (0.0066, 0.0054, 0.0080), 'bevel': SOFT})

    def put(self, local):
        """Behind the wrist is the forearm, which doesn't lean."""
        x, y, z = local
        return add(self.wrist, self.straight * (hands.placed(self.side, local) if z > -0.01 else (x * self.s, y, z)))

    def angles(self, way, out):
        """With z along a way and x outward."""
        up = cross(way, out)
        turned = Turn.look(way, up)
        return (self.turn * hands.mirrored(turned, self.side)).angles()

    def rod(self, start, end, radius, bone, group=0, colour='glove', finish=CLOTH):
        self.rods.append({
            'from': self.put(start), 'to': self.put(end), 'radius': radius, 'bone': bone, 'group': group or None,
            'colour': self.look[colour], 'pattern': finish[0], 'polish': finish[1]
        })

    def palm(self):
        # Below the cloth of the back lie the bones from the wrist to each knuckle.
        for digit in hands.FINGERS:
            knuckle = hands.DIGITS[digit][0]
            self.rod((-0.001, knuckle[1] * 0.50, 0.010), sub(knuckle, (0.0015, 0, 0)), (0.0140, hands.THICK[digit][0] + 0.0010), self.bone)
        # The ball of the thumb, the heel of the hand, and the pad below the fingers.
        thumb = hands.stops(0, hands.REST[0])
        self.rod((-0.0110, 0.0130, 0.0140), lerp(thumb[0], thumb[1], 0.60), (0.0145, 0.0137), hands.bone(self.side, 0, 0))
        self.rod((-0.0100, -0.0140, 0.0140), (-0.0100, -0.0255, 0.0580), (0.0135, 0.0110), self.bone, 0, 'palm', LEATHER)
        self.rod((-0.0080, 0.0200, 0.0760), (-0.0090, -0.0200, 0.0700), (0.0092, 0.0092), self.bone, 0, 'palm', LEATHER)
        # The skin between thumb and forefinger.
        self.rod((-0.0070, 0.0260, 0.0620), lerp(thumb[0], thumb[1], 0.80), (0.0075, 0.0075), self.bone)
        for y in (0.0095, -0.0095):
            self.rod((-0.001, y, -0.008), (-0.001, y, 0.012), (0.0185, 0.0165), self.bone)
            aside = -0.006 if self.side == 'R' else 0
            self.rod((0, y, -0.046), (aside, y, -0.006), (0.0225, 0.0185), self.fore)

    def finger(self, digit):
        joints = hands.stops(digit, hands.REST[digit])
        turns = hands.links(digit, hands.REST[digit])
        thick = hands.THICK[digit]
        free = self.look['free']
        for link, (start, end) in enumerate(zip(joints, joints[1:])):
            bone = hands.bone(self.side, digit, link)
            wide = thick[link], thick[link + 1]
            if digit == 0 and link == 0:
                self.rod(lerp(start, end, 0.35), end, wide, bone, 1)
                # Where thumbs rub on a gun, leather covers them.
                self.rod(lerp(start, end, PATCH), end, (0.0146, wide[1] * 1.03), bone, 1, 'palm', LEATHER)
            elif digit == 0 and link == 1 and not free:
                self.rod(start, end, wide, bone, 1, 'palm', LEATHER)
            elif free and link == 1:
                # The glove is thicker than what comes out of it.
                edge = lerp(start, end, HEM)
                self.rod(start, edge, (wide[0], wide[0]), bone, digit + 1)
                # Between two joints it is slimmer than at them.
                waist = lerp(edge, end, 0.45)
                self.rod(edge, waist, (wide[0] - 0.0010, wide[1] - 0.0012), bone, digit + 1, 'tip', SKIN)
                self.rod(waist, end, (wide[1] - 0.0012, wide[1] + 0.0002), bone, digit + 1, 'tip', SKIN)
            elif free and link == 2:
                waist = lerp(start, end, 0.45)
                self.rod(start, waist, (wide[0] + 0.0002, wide[1] - 0.0006), bone, digit + 1, 'tip', SKIN)
                self.rod(waist, end, (wide[1] - 0.0006, wide[1]), bone, digit + 1, 'tip', SKIN)
            else:
                self.rod(start, end, wide, bone, digit + 1, *(('palm', LEATHER) if link == 2 else ('glove', CLOTH)))
        self.dress(digit, joints, turns, thick)

    def ring(self, start, end, turn, along, wide):
        return {
            'centre': self.put(lerp(start, end, along)), 'half': (wide, wide),
            'angles': (self.turn * hands.mirrored(turn, self.side)).angles()
        }

    def band(self, start, end, turn, wide, along, colour, bone):
        """Leather around a finger, from one part of a link to another."""
        edge = 0.05
        rings = [self.ring(start, end, turn, at, wide * share)
                 for at, share in ((along[0] - edge, 0.92), (along[0], 1.09), (along[1], 1.07), (along[1] + edge, 0.90))]
        self.parts.append(finished({'form': 'Tube', 'rings': rings, 'colour': self.look[colour], 'sides': 12, 'bone': bone,
                                    'capped': False}, LEATHER))

    def dress(self, digit, joints, turns, thick):
        """What is sewn on a finger: a hard pad on its first link, a seam or a hem, and a nail."""
        look, s = self.look, self.side
        first = 1 if digit == 0 else 0
        out = turns[first] * (1, 0, 0)
        middle = lerp(joints[first], joints[first + 1], 0.56)
        long = math.dist(joints[first], joints[first + 1])
        bone = hands.bone(s, digit, first)
        wide = lerp((thick[first],), (thick[first + 1],), 0.56)[0]
        way = turns[first] * (0, 0, 1)
        if digit:
            self.parts.append(finished(
                block((0.0052, wide * 1.25, long * 0.50), self.put(add(middle, scale(out, wide * 0.93))), look['guard'], 0.0022,
                      self.angles(way, out), bone), HARD))
        bone = hands.bone(s, digit, 1)
        if look['free']:
            self.band(joints[1], joints[2], turns[1], thick[1], (HEM - 0.07, HEM + 0.07), 'seam', bone)
            self.nail(digit, joints[3], turns[2], thick[3])
            # Skin lies in folds over both joints.
            self.crease(joints[2], turns[1], 0.0020 if digit else 0)
            if digit:
                self.crease(joints[2], turns[1], -0.0024)
        else:
            # The leather of its tip is sewn on.
            self.band(joints[2], joints[3], turns[2], thick[2], (-0.02, 0.12), 'seam', hands.bone(s, digit, 2))
            # A patch on the second link.
            out = turns[1] * (1, 0, 0)
            if digit:
                wide = (thick[1] + thick[2]) / 2
                middle = lerp(joints[1], joints[2], 0.58)
                self.parts.append(finished(
                    block((0.0040, wide * 1.15, math.dist(joints[1], joints[2]) * 0.42), self.put(add(middle, scale(out, wide * 0.93))),
                          look['guard'], 0.0018, self.angles(turns[1] * (0, 0, 1), out), bone), HARD))

    def nail(self, digit, tip, turn, thick):
        """Curved like the finger, a little out of its skin, and round at both ends."""
        rings = []
        for along, wide, high in ((-1.00, 0.50, 0.96), (-0.80, 0.70, 1.05), (0.10, 0.72, 1.05), (0.48, 0.60, 0.94), (0.72, 0.36, 0.74)):
            deep = 0.58 * wide
            place = add(tip, scale(turn * (high - deep, 0, along), thick))
            rings.append({'centre': self.put(place), 'half': (deep * thick, wide * thick),
                          'angles': (self.turn * hands.mirrored(turn, self.side)).angles()})
        self.parts.append(finished({'form': 'Tube', 'rings': rings, 'colour': self.look['nail'], 'sides': 12,
                                    'bone': hands.bone(self.side, digit, 2)}, (0, 0.45)))

    def crease(self, joint, turn, off):
        """A fold of the skin over the back of a joint."""
        middle = add(joint, turn * (0, 0, off))
        self.creases.append([(add(middle, scale(turn * (math.cos(a), math.sin(a), 0), 0.03)), middle) for a in (-0.9, -0.35, 0.35, 0.9)])

    def away(self, place):
        """How far a place is from the skin, as the client makes it."""
        sums = {}
        for rod in self.rods:
            sums[rod['group']] = sums.get(rod['group'], 0) + math.exp(-beyond(rod, place) / SOFT)
        palm = sums.pop(None, 0)
        return -SOFT * math.log(max(palm + max(sums.values()), 1e-30))

    def lands(self, place, way):
        """Where one comes to the skin from outside, going that way."""
        for _ in range(40):
            gap = self.away(place)
            if gap < 0.0001:
                break
            place = add(place, scale(way, gap * 0.9))
        return place

    def thread(self, places, colour='seam', thick=0.00095):
        """A seam through places on the skin, which moves with it."""
        rings = []
        for i, place in enumerate(places):
            way = normal(sub(places[min(i + 1, len(places) - 1)], places[max(i - 1, 0)]))
            carried = {}
            for rod in self.rods:
                carried[rod['bone']] = max(carried.get(rod['bone'], 0), math.exp(-beyond(rod, place) / 0.0022))
            (bone, most), (other, less) = sorted(carried.items(), key=lambda item: -item[1])[:2]
            rings.append({'centre': place, 'half': (thick, thick), 'angles': Turn.look(way, (0.3, 0.5, 0.8)).angles(), 'bone': bone,
                          'other': other, 'share': less / (most + less)})
        return finished({'form': 'Tube', 'rings': rings, 'colour': self.look[colour], 'sides': 5, 'capped': False}, LEATHER)

    def seams(self):
        """Around the leather of the thumb, and along it."""
        thumb = hands.stops(0, hands.REST[0])
        turn = hands.links(0, hands.REST[0])[0]
        middle = lerp(thumb[0], thumb[1], PATCH)

        def inward(start, end):
            start, end = self.put(start), self.put(end)
            return self.lands(start, normal(sub(end, start)))

        around = [turn * (math.cos(a), math.sin(a), 0) for a in (i * math.pi / 8 for i in range(17))]
        loop = [inward(add(middle, scale(out, 0.035)), middle) for out in around]
        back = []
        for link, t in ((0, 0.55), (0, 0.70), (0, 0.85), (1, 0.1), (1, 0.35), (1, 0.6), (1, 0.85)):
            place = lerp(thumb[link], thumb[link + 1], t)
            back.append(inward(add(place, scale(turn * (0.80, 0.60, 0), 0.04)), place))
        folds = [self.thread([inward(*way) for way in fold], 'crease', 0.0007) for fold in self.creases]
        return [self.thread(loop), self.thread(back), *folds, *self.badge()]

    def badge(self):
        """A padded patch with the team's colour, on the side of the hand that the holder sees."""
        joints, links = hands.stops(0, hands.REST[0]), hands.links(0, hands.REST[0])
        inner = lerp(joints[0], joints[1], 0.22)
        start, middle = self.put(add(inner, scale(links[0] * (0.80, 0.60, 0), 0.05))), self.put(inner)
        out = normal(sub(start, middle))
        place = self.lands(start, scale(out, -1))
        step = 0.0005
        slope = normal([self.away(add(place, way)) - self.away(sub(place, way)) for way in ((step, 0, 0), (0, step, 0), (0, 0, step))])
        turn = Turn.look(sub(self.put(joints[1]), middle), slope)
        thumb = hands.bone(self.side, 0, 0)
        return [finished(block(size, add(place, scale(slope, high)), self.look[colour], bevel, turn.angles(), thumb), HARD)
                for size, high, colour, bevel in (((0.0170, 0.0050, 0.0230), 0.0002, 'guard', 0.0022),
                                                  ((0.0110, 0.0030, 0.0045), 0.0021, 'mark', 0.0010))]

    def cuff(self):
        """A strap around the wrist with its end, and the shell over the knuckles."""
        look, s = self.look, self.s

        def ring(z, across, high):
            # As the wrist goes over into the palm.
            aside = -0.006 * (z + 0.062) / 0.056 if self.side == 'R' else 0
            return {'centre': self.put((aside, 0, z)), 'half': (across, high), 'angles': self.turn.angles()}

        def piece(size, local, colour, angle, finish, bone=None, bevel=0.002):
            return finished(block(size, self.put(local), look[colour], bevel, (self.turn * Turn.euler(0, angle * s, 0)).angles(),
                                  bone or self.bone), finish)

        strap = [ring(*at) for at in ((-0.037, 0.0215, 0.0305), (-0.0365, 0.0262, 0.0350), (-0.0345, 0.0268, 0.0356),
                                      (-0.0175, 0.0252, 0.0338), (-0.0155, 0.0246, 0.0332), (-0.015, 0.0200, 0.0285))]
        end = [ring(-0.066, 0.0235, 0.0325), ring(-0.064, 0.0262, 0.0352), ring(-0.058, 0.0262, 0.0352), ring(-0.056, 0.0235, 0.0325)]
        shell = [(hands.DIGITS[d][0], hands.THICK[d][0]) for d in hands.FINGERS]
        pads = []
        for digit, ((x, y, z), wide) in zip(hands.FINGERS, shell):
            pads.append(piece((0.0070, wide * 1.72, 0.0250), (x + wide * 0.82, y, z - 0.0040), 'guard', -4, HARD, bevel=0.0032))
        return [
            *(finished({'form': 'Tube', 'rings': rings, 'colour': look[colour], 'sides': 16, 'bone': self.fore, 'capped': False}, LEATHER)
              for rings, colour in ((strap, 'strap'), (end, 'seam'))),
            # Its end, on the side that the holder sees.
            piece((0.0190, 0.0040, 0.0125), (-0.002, 0.0350, -0.0255), 'guard', 0, HARD, self.fore),
            piece((0.0060, 0.0030, 0.0085), (0.004, 0.0368, -0.0255), 'mark', 0, HARD, self.fore, 0.001), *pads,
            # Seams on the back of the hand.
            *(piece((0.0022, 0.0028, 0.036), (0.0150, y, 0.040), 'seam', -3, LEATHER, bevel=0) for y in (0.011, -0.009))
        ]
