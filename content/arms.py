"""The arms that players see of themselves, with hands that close around what they hold."""
from characters import at, flesh
from maths import Turn, add, lerp, normal, scale, sub
from rig import SIDES, name, places
from shapes import block, limb, tube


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
            'leather': darker(look['trim'], 0.66)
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

    def link(self, start, end, radius, tip, colour, bone):
        """One joint of a finger, round at both ends, so that the next one goes on without a neck."""
        start, end = self.put(start), self.put(end)
        way = Turn.look(sub(end, start), self.turn * (0, 1, 0))
        along = sum(a * a for a in sub(end, start))**0.5
        ends = ((0.80, 0.50), (0.42, 0.87), (0, 1))
        rings = [(-radius * out, radius * wide, radius * wide) for out, wide in ends] + [
            (along + tip * out, tip * wide, tip * wide) for out, wide in reversed(ends)]
        return tube(rings, start, self.look[colour], way.angles(), 12, 0.10, bone=bone)

    def finger(self, stops, radius, bone=None):
        """Through its joints: the first link is gloved up to a hem, the others are bare, and the last one has a nail."""
        bone = bone or self.bone
        found = []
        for i, (start, end) in enumerate(zip(stops, stops[1:])):
            found.append(
                self.link(start, end, radius * (1 - 0.07 * i), radius * (0.93 - 0.08 * i), 'gloves' if i == 0 else 'skin',
                          bone))
        hem = lerp(stops[0], stops[1], 0.93), lerp(stops[1], stops[2], 0.16)
        way = sub(hem[1], hem[0])
        found.append(
            self.round([(hem[0], radius * 1.02, radius * 1.02), (add(hem[0], scale(way, 0.1)), radius * 1.10, radius * 1.10),
                        (hem[1], radius * 1.07, radius * 1.07)], 'cuffs', bone, 12))
        # A seam across the glove.
        found.append(
            self.round([(lerp(stops[0], stops[1], along), radius * wide, radius * wide)
                        for along, wide in ((0.36, 0.98), (0.38, 1.05), (0.44, 1.05), (0.46, 0.98))], 'cuffs', bone, 10))
        # The nail is on the outer side of the last link.
        before, last = sub(stops[2], stops[1]), sub(stops[3], stops[2])
        out = normal(sub(normal(before), scale(normal(last), 0.6)))
        turn = self.turn * Turn.look(*[(a * self.s, b, c) for a, b, c in (last, out)])
        found.append(
            block((radius * 1.05, 0.0030, radius * 1.15),
                  self.put(add(lerp(stops[2], stops[3], 0.92), scale(out, radius * 0.72))), self.look['nail'], 0.0014,
                  turn.angles(), bone))
        return found

    def thumb_parts(self, stops, radius):
        """A hard plate lies on its glove."""
        along = normal(sub(stops[1], stops[0]))
        out = normal(sub((0, 1, 0), scale(along, along[1])))
        turn = self.turn * Turn.look(*[(a * self.s, b, c) for a, b, c in (along, out)])
        plate = block((radius * 1.4, 0.007, radius * 2), self.put(add(lerp(stops[0], stops[1], 0.66), scale(out, radius))),
                      self.look['pads'], 0.003, turn.angles(), self.thumb)
        return self.finger(stops, radius, self.thumb) + [plate]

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
            found += self.finger([(0.0060, 0.0305, 0.079), (0.0045, 0.0300, 0.124), (-0.0210, 0.0285, 0.1410),
                                  (-0.0430, 0.0275, 0.1400)], 0.0120)
            # The others close around the grip, which leans back.
            for y, front in ((0.0100, 0.1130), (-0.0120, 0.1065), (-0.0330, 0.0970)):
                found += self.finger([(0.004, y, front - 0.042), (0.000, y, front), (-0.0335, y, front + 0.0030),
                                      (-0.0520, y, front - 0.0140)], 0.0118)
            # The thumb lies along its other side.
            return found + self.thumb_parts([(-0.012, 0.031, 0.018), (-0.033, 0.0470, 0.062), (-0.0525, 0.0470, 0.084),
                                        (-0.0555, 0.0430, 0.110)], 0.0136)
        # The left hand is open as far as the front of a gun is thick; the tips of its fingers come up on the far side.
        for y, reach in ((0.0320, 0), (0.0105, 0.003), (-0.0110, 0), (-0.0320, -0.006)):
            found += self.finger([(0.002, y, 0.076), (-0.0290, y, 0.108 + reach), (-0.0590, y, 0.0980 + reach * 0.7),
                                  (-0.0770, y, 0.0790 + reach * 0.4)], 0.0118)
        return found + self.thumb_parts([(-0.006, 0.034, 0.012), (-0.022, 0.0500, 0.046), (-0.0440, 0.0580, 0.0610),
                                    (-0.0600, 0.0600, 0.0790)], 0.0132)

    def watch(self):
        face = (self.turn * Turn.euler(0, 0, 0)).angles()
        return [
            self.round([((0, 0, -0.066), 0.0352, 0.0382), ((0, 0, -0.048), 0.0340, 0.0370)], 'pouches', self.fore, 16),
            block((0.014, 0.030, 0.030), self.put((0.0355, 0, -0.057)), '#17191D', 0.005, face, self.fore),
            block((0.004, 0.021, 0.021), self.put((0.0425, 0, -0.057)), self.look['badge'], 0.002, face, self.fore)
        ]
