"""The arms that players see of themselves, with hands that close around what they hold."""
from characters import at, flesh
from maths import Turn, add, dot, lerp, normal, scale, sub
from rig import SIDES, name, places
from shapes import block, limb


def arms(look):
    parts = []
    for side, _ in SIDES:
        upper, fore = name('UpperArm', side), name('Forearm', side)
        shoulder, elbow, wrist = at(upper), at(fore), at(name('Hand', side))
        # More of the left upper arm would come into view beside the hand that holds a weapon's front.
        start = (0.45, 0.054, 0.056) if side == 'L' else (0.02, 0.060, 0.064)
        parts.append(
            flesh([(lerp(shoulder, elbow, start[0]), *start[1:], {upper: 1}),
                   (lerp(shoulder, elbow, 0.88), 0.051, 0.053, {upper: 0.7, fore: 0.3}),
                   (lerp(elbow, wrist, 0.12), 0.050, 0.052, {upper: 0.3, fore: 0.7}),
                   (lerp(elbow, wrist, 0.40), 0.045, 0.048, {fore: 1}),
                   (lerp(elbow, wrist, 0.70), 0.0365, 0.0395, {fore: 1})], look['shirt'], up=(0, 0, 1), sides=16,
                  square=0.1, folds=0.0016, step=0.024))
        # The hem of the sleeve.
        parts.append(
            limb([(lerp(elbow, wrist, along), across, across + 0.003, fore)
                  for along, across in ((0.655, 0.0380), (0.665, 0.0398), (0.715, 0.0388), (0.725, 0.0365))],
                 look['trousers'], sides=16, square=0.1))
        parts += Hand(side, look).parts
    return parts


def darker(colour, share):
    return '#' + ''.join('%02X' % round(int(colour[i:i + 2], 16) * share) for i in (1, 3, 5))


class Hand:
    """In a glove that leaves the fingertips free. Places are those of a right hand: from the wrist, x to its back, y to the thumb
    and z along the fingers."""

    def __init__(self, side, look):
        self.s = 1 if side == 'R' else -1
        # Skin in the sun, so near to the eye, would outshine the gun.
        self.look = {
            **look,
            'skin': darker(look['skin'], 0.76),
            'nail': darker(look['skin'], 0.92),
            'leather': darker(look['gloves'], 0.84)
        }
        self.bone, self.fore, self.thumb = name('Hand', side), name('Forearm', side), name('Thumb0', side)
        _, self.wrist, self.turn = places[self.bone]
        self.parts = self.wrist_parts() + self.palm() + self.fingers()
        if side == 'L':
            self.parts += self.watch()

    def put(self, local):
        return add(self.wrist, self.turn * (local[0] * self.s, *local[1:]))

    def round(self, rings, colour, bone=None, sides=14, square=0.0):
        """A tube through rings (place, half width, half height)."""
        return limb([(self.put(at), across, up, bone or self.bone) for at, across, up in rings], self.look[colour],
                    up=self.turn * (0, 1, 0), sides=sides, square=square)

    def piece(self, size, local, colour, angle=0, bevel=0.003, bone=None):
        return block(size, self.put(local), self.look[colour], bevel,
                     (self.turn * Turn.euler(0, angle * self.s, 0)).angles(), bone or self.bone)

    def bent(self, rings, colour, bone, sides=12, up=(0, 1, 0), capped=True):
        """A tube whose rings (place, way, half width, half height) stand across its way, however it bends."""
        made = [{
            'centre': self.put(at), 'half': (across, deep),
            'angles': (self.turn * Turn.look((way[0] * self.s, *way[1:]), (up[0] * self.s, *up[1:]))).angles()
        } for at, way, across, deep in rings]
        return {
            'form': 'Tube', 'rings': made, 'colour': self.look[colour], 'sides': sides, 'bone': bone,
            'capped': None if capped else False
        }

    def finger(self, stops, radius, bone=None, back=None):
        """Through its joints, in one skin. A glove covers half of the first link, and the last one has a nail on its back: the
        outer side of the bend, if nothing else is said."""
        bone = bone or self.bone
        first, middle, last = (normal(sub(end, start)) for start, end in zip(stops, stops[1:]))

        def ring(along, wide):
            return lerp(stops[0], stops[1], along), first, radius * wide, radius * wide

        def joint(i, before, after, wide):
            """Bends round, and is a little thicker than the links beside it."""
            reach = radius * 0.95
            start, end = sub(stops[i], scale(before, reach)), add(stops[i], scale(after, reach))
            return [(lerp(lerp(start, stops[i], t), lerp(stops[i], end, t), t), normal(lerp(before, after, t)),
                     radius * (wide + 0.05 * bulge), radius * (wide + 0.03 * bulge))
                    for t, bulge in ((0, 0), (0.25, 0.8), (0.5, 1), (0.75, 0.7), (1, 0))]

        # The pad of the tip is round, and its end closes.
        end = stops[3]
        tip = [(add(end, scale(last, radius * out)), last, radius * wide, radius * wide * 1.06)
               for out, wide in ((-0.35, 0.77), (0.15, 0.73), (0.48, 0.59), (0.70, 0.34), (0.77, 0))]
        hem = 0.60
        skin = [ring(hem - 0.05, 0.93)] + joint(1, first, middle, 0.91) + joint(2, middle, last, 0.80) + tip
        glove = [(add(stops[0], scale(first, -radius * out)), first, radius * wide, radius * wide)
                 for out, wide in ((0.85, 0.45), (0.50, 0.86), (0, 1.04))] + [ring(hem, 1.0)]
        seam = [ring(hem + along, wide)
                for along, wide in ((-0.045, 0.99), (-0.03, 1.06), (0.02, 1.06), (0.035, 0.92))]
        back = back or middle
        back = normal(sub(back, scale(last, dot(back, last))))
        nail = [(add(end, add(scale(last, radius * along), scale(back, radius * high))), last, radius * wide, radius * 0.22)
                for along, high, wide in ((-0.75, 0.50, 0.36), (-0.60, 0.64, 0.46), (0.05, 0.62, 0.47), (0.45, 0.50, 0.36))]
        return [
            self.bent(skin, 'skin', bone, capped=False),
            self.bent(glove, 'gloves', bone),
            self.bent(seam, 'cuffs', bone, capped=False),
            self.bent(nail, 'nail', bone, 8, back)
        ]

    def thumb_parts(self, stops, radius):
        """A hard plate lies on its glove."""
        along = normal(sub(stops[1], stops[0]))
        out = normal(sub((0, 1, 0), scale(along, along[1])))
        turn = self.turn * Turn.look(*[(a * self.s, b, c) for a, b, c in (along, out)])
        plate = block((radius * 1.3, 0.005, radius * 1.6), self.put(add(lerp(stops[0], stops[1], 0.34), scale(out, radius))),
                      self.look['pads'], 0.003, turn.angles(), self.thumb)
        return self.finger(stops, radius, self.thumb, (-1, 0.5, 0) if self.s > 0 else (0, 1, 0)) + [plate]

    def wrist_parts(self):
        cuff = [((0, 0, -0.090), 0.0340, 0.0370, self.fore), ((0, 0, -0.058), 0.0325, 0.0355, self.fore),
                ((0, 0, -0.026), 0.0285, 0.0320, self.fore), ((0.001, 0, -0.004), 0.0250, 0.0305, self.bone),
                ((0.003, 0, 0.014), 0.0212, 0.0325, self.bone)]
        return [
            limb([(self.put(at), *half) for at, *half in cuff], self.look['gloves'], up=self.turn * (0, 1, 0), sides=16),
            # Its strap, and the end that one pulls.
            self.round([((0, 0, -0.043), 0.0300, 0.0335), ((0, 0, -0.042), 0.0328, 0.0362), ((0, 0, -0.022), 0.0306, 0.0340),
                        ((0, 0, -0.021), 0.0280, 0.0315)], 'cuffs', self.fore),
            self.piece((0.007, 0.030, 0.026), (0.0305, 0.004, -0.032), 'pads', bone=self.fore),
            # A label on it.
            self.piece((0.013, 0.004, 0.009), (0.006, 0.0348, -0.032), 'badge', bevel=0.0015, bone=self.fore)
        ]

    def palm(self):
        return [
            self.round([((0.002, 0.000, 0.000), 0.0215, 0.0295), ((0.004, 0.000, 0.022), 0.0195, 0.0365),
                        ((0.004, -0.001, 0.048), 0.0180, 0.0425), ((0.003, 0.001, 0.068), 0.0150, 0.0420),
                        ((0.002, 0.006, 0.082), 0.0115, 0.0340)],
                       'gloves',
                       square=0.25),
            # The ball of the thumb and the heel of the hand close around the back of a grip, with a crease between them.
            self.round([((0.000, 0.010, -0.002), 0.0120, 0.0150), ((-0.010, 0.010, 0.014), 0.0170, 0.0220),
                        ((-0.022, 0.009, 0.032), 0.0215, 0.0260), ((-0.031, 0.009, 0.046), 0.0200, 0.0250),
                        ((-0.035, 0.010, 0.057), 0.0130, 0.0180)], 'gloves'),
            self.round([((0.000, -0.012, 0.002), 0.0120, 0.0140), ((-0.010, -0.014, 0.016), 0.0160, 0.0195),
                        ((-0.021, -0.015, 0.034), 0.0185, 0.0215), ((-0.028, -0.015, 0.048), 0.0150, 0.0185),
                        ((-0.031, -0.015, 0.056), 0.0090, 0.0120)], 'leather'),
            # Their leather is sewn on.
            self.round([((-0.0065, 0.010, 0.008), 0.0150, 0.0190), ((-0.0075, 0.010, 0.010), 0.0172, 0.0212),
                        ((-0.0165, 0.0094, 0.024), 0.0213, 0.0255), ((-0.0180, 0.0094, 0.026), 0.0190, 0.0230)], 'leather'),
            # A band around the wrist.
            self.round([((0.001, 0, -0.011), 0.0250, 0.0300), ((0.001, 0, -0.010), 0.0266, 0.0322),
                        ((0.001, 0, 0.003), 0.0250, 0.0325), ((0.001, 0, 0.004), 0.0225, 0.0300)], 'cuffs'),
            # A hard shell over the knuckles, in two steps, and seams on the back of the hand.
            self.piece((0.012, 0.078, 0.030), (0.0165, 0.001, 0.064), 'pads', -8, 0.005),
            self.piece((0.008, 0.066, 0.014), (0.0215, 0.001, 0.064), 'pads', -8, 0.003),
            *[self.piece((0.003, 0.004, 0.034), (0.0225, y, 0.030), 'cuffs', bevel=0) for y in (0.014, -0.014)]
        ]

    def fingers(self):
        found = []
        if self.s > 0:
            # The forefinger lies along the gun and reaches into the guard, on the trigger.
            found += self.finger([(0.0040, 0.0288, 0.074), (0.0020, 0.0290, 0.122), (-0.0210, 0.0285, 0.1385),
                                  (-0.0420, 0.0275, 0.1380)], 0.0094)
            # The others close around the grip, which leans back.
            for y, front in ((0.0112, 0.1085), (-0.0075, 0.1030), (-0.0252, 0.0950)):
                found += self.finger([(0.002, y, front - 0.044), (-0.003, y, front), (-0.0370, y, front - 0.0005),
                                      (-0.0475, y, front - 0.0205)], 0.0094)
            # The thumb lies along its other side.
            return found + self.thumb_parts([(-0.012, 0.031, 0.018), (-0.033, 0.0460, 0.062), (-0.0505, 0.0460, 0.084),
                                             (-0.0530, 0.0430, 0.108)], 0.0095)
        # The left hand is open as far as the front of a gun is thick; the tips of its fingers come up on the far side.
        for y, reach in ((0.0280, 0), (0.0100, 0.003), (-0.0080, 0), (-0.0258, -0.006)):
            found += self.finger([(0.000, y, 0.074), (-0.0290, y, 0.1055 + reach), (-0.0580, y, 0.0960 + reach * 0.7),
                                  (-0.0750, y, 0.0775 + reach * 0.4)], 0.0094)
        return found + self.thumb_parts([(-0.006, 0.034, 0.012), (-0.022, 0.0490, 0.046), (-0.0440, 0.0565, 0.0610),
                                         (-0.0600, 0.0585, 0.0790)], 0.0095)

    def watch(self):
        face = (self.turn * Turn.euler(0, 0, 0)).angles()
        return [
            self.round([((0, 0, -0.066), 0.0352, 0.0382), ((0, 0, -0.048), 0.0340, 0.0370)], 'pouches', self.fore, 16),
            block((0.014, 0.030, 0.030), self.put((0.0355, 0, -0.057)), '#17191D', 0.005, face, self.fore),
            block((0.004, 0.021, 0.021), self.put((0.0425, 0, -0.057)), self.look['badge'], 0.002, face, self.fore)
        ]
