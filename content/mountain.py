"""What only mountains have: rock, firs, roofs under snow, and the banks that ploughs leave."""
import math
import random

from maths import Turn, add
from shapes import tube
from town import PROPS, WOVEN, Town, bags

# Of banks.
SNOWED, SNOWY = '#C6D1DB', 'Levels/Materials/Snow'
# Props have their texture twice a metre, which is too small for snow: banks are made smaller by as much, and scaled.
BANK_SCALE = 6


class Village(Town):

    def prop(self, mesh, x, z, y=0.0, turn=0.0, scale=1.0, solid=None):
        super().prop(mesh, x, z, y, turn, scale, solid)
        if mesh == 'Pine':
            self.boughs(x, z, y, turn, scale)

    def gable(self, x0, x1, z0, z1, height, rise, wall, cover):
        """A roof of two slopes with snow on it. The longer way is that of its ridge."""
        along = x1 - x0 > z1 - z0
        half = (z1 - z0 if along else x1 - x0) / 2
        self.shape('Wood', x0, x1, height, height + rise, z0, z1, wall, top=(1, 0) if along else (0, 1))
        lean, over = math.atan2(rise, half), 0.55
        length = math.hypot(rise, half) + over
        for way in (-1, 1):
            for lift, thick, tint, kind, more in ((0.16, 0.16, '#6B5140', 'Wood', 0), (0.33, 0.20, cover, 'Ground',
                                                                                       -0.08)):
                size = length + more
                # From the ridge down and out, past the wall.
                out, up = math.cos(lean) * size / 2, rise - math.sin(lean) * size / 2 + lift / math.cos(lean)
                wide = (x1 - x0 if along else z1 - z0) + 0.9 + more
                middle = ((x0 + x1) / 2, height + up,
                          (z0 + z1) / 2 + way * out) if along else ((x0 + x1) / 2 + way * out, height + up,
                                                                    (z0 + z1) / 2)
                angles = (math.degrees(lean) * way, 0, 0) if along else (0, 0, -math.degrees(lean) * way)
                self.blocks[kind].append({
                    'position': middle,
                    'size': (wide, thick, size) if along else (size, thick, wide),
                    'angles': angles,
                    'colour': tint
                })

    def cliff(self, x0, x1, z0, z1, height, colours, cover, mouth=(0, 0)):
        """Rock in layers that lean back, each of pieces that grow narrower towards their tops, with snow or grass on them. Its foot is
        even along a mouth, for what is built there."""
        along = x1 - x0 > z1 - z0
        start, end = (x0, x1) if along else (z0, z1)
        # The side towards the middle of the level, and which way is into the rock.
        near, far = (z1, z0) if along and z1 <= 0 else (z0, z1) if along else (x1, x0) if x1 <= 0 else (x0, x1)
        way = 1 if far > near else -1

        def put(surface, a, b, low, high, front, back, tint, top=(1, 1), lean=(0, 0), yaw=0, tilt=0):
            """a to b along it; front and back are metres into it. Top and lean are along it and into it as well."""
            p, q = sorted((near + way * front, near + way * back))
            lean = lean[0], way * lean[1]
            if along:
                self.shape(surface, a, b, low, high, p, q, tint, top, lean, (0, yaw, tilt))
            else:
                self.shape(surface, p, q, low, high, a, b, tint, top[::-1], lean[::-1], (-tilt, yaw, 0))

        rough = random.Random(round(x0 + 100 * z0))
        while start < end - 0.1:
            stop = min(start + 3.2 + 3.2 * self.chance.random(), end)
            if end - stop < 2.4:
                stop = end
            top, out_most = height * (0.75 + 0.5 * self.chance.random()), 0.7 * self.chance.random()
            p, q = sorted((near - way * out_most, far))
            x, z, wide, deep = ((start + stop) / 2, (p + q) / 2, stop - start, q - p)
            x, z, wide, deep = (x, z, wide, deep) if along else (z, x, deep, wide)
            self.solids.append(('Rock', (x, top * 0.35, z), (wide, top * 0.7, deep), (0, 0, 0)))
            put('Rock', start - 0.1, stop + 0.1, 0, top * 0.8, 2.7, abs(far - near), colours[0])
            y, front, layer = -0.4, -out_most, 0
            while y < top:
                high = min(y + (1.5 + 1.3 * self.chance.random()), top + 0.8)
                deep = min(front + 4.0, abs(far - near))
                # Leaning back as a whole, and each turned a little of its own.
                turn, dip, lean = 9 * self.chance.random() - 4.5, 3 + 5 * self.chance.random(), 0.10 * (high - y)
                more, back = 0.35 + 0.3 * self.chance.random(), 0.12 + 0.75 * self.chance.random()**1.5
                # Frost has split it. Each piece shows an edge rather than a face, and some reach up past the layer above.
                split = start + (stop - start) * (0.28 + 0.44 * rough.random())
                pieces = ((start - more, split + 0.3, 1), (split - 0.3, stop + more, -1)) if y < 6 else ((start - more, stop + more, 1), )
                for a, b, way_round in pieces:
                    yaw, tilt, narrow = turn + way_round * (10 + 14 * rough.random()), dip + 7 * rough.random() - 3.5, 0.52 + 0.34 * rough.random()
                    out, up = 0.35 * rough.random(), (0.2 + 0.5 * rough.random() if rough.random() < 0.55 else 1.0 + 1.3 * rough.random()) * (high > 1.2)
                    aside = (b - a) * (1 - narrow) * (0.5 * rough.random() - 0.25)
                    # It begins below what stands before it, so that nothing hangs in the air.
                    low = -0.4 if layer < 2 else y - 1.5
                    if a < mouth[1] and b > mouth[0] and y < 4.5:
                        low = y
                        if y < 2.6:
                            yaw, tilt, narrow, out, up, aside = 0, dip, 0.95, 0.05 * way_round - 0.05, 0.3, 0
                    put('Rock', a, b, low, high + up, front - out, deep, colours[(layer + (rough.random() < 0.25)) % len(colours)],
                        (narrow, 0.85), (aside, lean + 0.12 * up), yaw, tilt)
                    if high > 1.2 and rough.random() < 0.65:
                        self.cover('Rock', 'Ground', 0.18 + 0.30 * rough.random(), cover)
                y, front, layer = high - 0.15, front + lean + 0.3 + (back if high > 1.9 else 0.06), layer + 1
            # Its highest point, and snow that has slid down to its foot.
            middle, wide = (start + stop) / 2, stop - start
            put('Rock', middle - wide * 0.45, middle + wide * 0.45, top, top + 1.4 + 2.2 * self.chance.random(), front + 0.4, front + 4.4,
                colours[layer % len(colours)], top=(0.35, 0.3), lean=(0.6 * self.chance.random() - 0.3, 0.4))
            if self.chance.random() < 0.8:
                wide = 1.4 + 2.2 * self.chance.random()
                at = start + (stop - start) * self.chance.random()
                put('Ground', at - wide, at + wide, -0.05, 0.30 + 0.45 * self.chance.random(), -out_most - 0.75, 0.6, cover, top=(0.45, 0.3),
                    lean=(0, 0.45))
            start = stop

    def cover(self, below, surface, thick, colour):
        """Lies on top of the last shape of the surface below. It hangs over by a centimetre: more would count as what hides that."""
        it = self.blocks[below][-1]
        (wide, high, deep), top, lean, angles = it['size'], it['top'] or (1, 1), it['lean'] or (0, 0), it['angles'] or (0, 0, 0)
        x, y, z = add(it['position'], Turn.euler(*angles) * (lean[0], (high + thick) / 2 - 0.005, lean[1]))
        wide, deep = wide * top[0] / 2 + 0.01, deep * top[1] / 2 + 0.01
        self.shape(surface, x - wide, x + wide, y - thick / 2, y + thick / 2, z - deep, z + deep, colour,
                   top=(max(1 - thick / wide, 0.1), max(1 - thick / deep, 0.1)), angles=angles)

    def drift(self, x0, x1, z0, z1, high, cover):
        """Snow that the wind has piled up, round above; feet sink into it."""
        x, z, wide, deep = (x0 + x1) / 2, (z0 + z1) / 2, (x1 - x0) / 2, (z1 - z0) / 2
        # How high, and how far it reaches there towards its shorter sides.
        rings = ((-0.05 / high, 1.0), (0.42, 0.80), (0.76, 0.55), (0.94, 0.30), (1.0, 0.12))
        for (low, a), (up, b) in zip(rings, rings[1:]):
            # Its longer sides keep the same slope.
            less = [min(wide, deep) * (1 - share) for share in (a, b)]
            (w0, w1), (d0, d1) = [wide - v for v in less], [deep - v for v in less]
            self.shape('Ground', x - w0, x + w0, low * high, up * high, z - d0, z + d0, cover, top=(w1 / w0, d1 / d0))

    def boughs(self, x, z, y, turn, scale):
        """Those of a fir hang under their snow, in rings that grow shorter towards the top."""
        for yaw in (0, 45):
            self.thickets.append(((x, y + 1.6 * scale, z), (1.6 * scale, 3.2 * scale, 1.6 * scale), (0, yaw, 0)))
        grown = random.Random(round(x * 10 + z * 100))
        for ring in range(8):
            low, wide = 0.48 + 0.55 * ring, 1.62 - 0.185 * ring
            for i in range(8):
                # No two are as long, or hang as low.
                yaw, long_, hang = turn + 45 * i + 21 * ring + grown.uniform(-11, 11), wide * grown.uniform(0.80, 1.14), grown.uniform(0.72, 1.22)
                self.bough(x, z, y, yaw, scale, low + 0.95 - hang, long_, hang, grown.choice(('#4F7F62', '#3F6B58', '#64906A', '#557A58')))
                if (i * 5 + ring) % 3:
                    self.bough(x, z, y, yaw + 6, scale, low + 1.22 - hang * 0.75, long_ * grown.uniform(0.66, 0.90), hang * 0.75, '#F1F6FA')

    def bough(self, x, z, y, yaw, scale, low, wide, high, tint):
        """One side of a ring of twigs: from the trunk out and down."""
        foot, round_ = 0.10 * wide, math.radians(yaw)
        lean, middle = math.atan2(wide - foot, high), (wide + foot) / 2 * scale
        long_, half = math.hypot(wide - foot, high) * scale / 2, wide * 0.52 * scale
        at = x + middle * math.sin(round_), y + (low + high / 2) * scale, z + middle * math.cos(round_)
        self.shape('Fir', at[0] - half, at[0] + half, at[1] - long_, at[1] + long_, at[2], at[2], tint, top=(0.30, 1), angles=(-math.degrees(lean), yaw % 360, 0))


def pine():
    """Boughs that hang under their snow, in rings that grow shorter towards the top."""
    parts = [tube([(0, 0.17, 0.17), (3.6, 0.06, 0.06)], (0, 0, 0), '#6B4E38', (-90, 0, 0), 6)]
    parts.append(tube([(0, 0.22, 0.22), (0.85, 0.01, 0.01)], (0, 4.35, 0), '#3F6C50', (-90, 0, 0), 6))
    parts.append(tube([(0.25, 0.17, 0.17), (0.88, 0.01, 0.01)], (0, 4.37, 0), '#EAF1F6', (-90, 0, 0), 6))
    return parts


def bank(wide, deep, high):
    """Snow that a plough has piled up: a ridge with bulges, and clods that have rolled off it."""

    chance = random.Random(round(wide * 10))

    def heap(wide, deep, high, at, yaw=0.0, sides=18, rings=None, last=None):
        made = []
        for up, share in rings or ((-0.06, 1.30), (0.03, 1.16), (0.16, 1.02), (0.40, 0.90), (0.60, 0.84), (0.66, 0.90), (0.84, 0.84), (0.97, 0.62), (1.04, 0.02)):
            made.append((up * high, max(wide - deep * (1 - share), 0.02), deep * share, 0.10 * (chance.random() - 0.5) * deep, 0.16 * (chance.random() - 0.5) * deep))
        return tube([tuple(v / BANK_SCALE for v in ring) for ring in made], tuple(v / BANK_SCALE for v in at), SNOWED, (-90, yaw, 0), sides, 0.12, 0.5, last)

    # The wind has dried its crust, which breaks off where it hangs over.
    parts, low = [heap(wide, deep, high, (0, 0, 0))], ((-0.06, 1.3), (0.25, 1.05), (0.75, 0.72), (1.0, 0.10))
    for i in range(round(wide * 1.3)):
        x, way, size = wide * (1.7 * (i + 0.5) / round(wide * 1.3) - 0.85), 1 if i % 2 else -1, 0.55 + 0.45 * chance.random()
        parts.append(heap(size * 1.7, size, high * (0.22 + 0.26 * chance.random()), (x, 0, way * deep * 0.70), 40 * chance.random() - 20, 8, low, 1))
    for i in range(round(wide * 2)):
        x, z, size = wide * (2.2 * chance.random() - 1.1), (1 if i % 2 else -1) * deep * (1.15 + 0.5 * chance.random()), 0.06 + 0.12 * chance.random()**2
        parts.append(tube([tuple(v * size / BANK_SCALE for v in ring) for ring in ((-0.3, 1, 0.9), (0.6, 0.9, 1), (1.1, 0.4, 0.5))],
                          (x / BANK_SCALE, 0, z / BANK_SCALE), SNOWED, (-90, 90 * chance.random(), 0), 5, last=0))
    return parts


PROPS.update({
    'Pine': (pine, 'Wood', WOVEN),
    'SnowBags': (lambda: bags('#E9F0F4', '#D5E0E8'), 'Ground', WOVEN),
    'BankLong': (lambda: bank(4.6, 1.55, 1.70), 'Ground', SNOWY),
    'BankShort': (lambda: bank(2.8, 1.55, 2.04), 'Ground', SNOWY)
})
