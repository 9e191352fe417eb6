"""What only mountains have: rock in layers, snow that lies on everything, glaciers, firs, and the peaks behind them."""
import math
import random

from colours import blend
from maths import ramp
from shapes import block, tube
from props import PAINTED, PROPS, WOVEN
from town import SURFACES, Town

SURFACES.update({
    'Snow': ('Snow', 0.3, False, 'Ground'),
    'Drift': ('Snow', 0.3, False, 'Ground'),
    'PeaksWest': ('PeaksWest', 1, True, 'Concrete'),
    'PeaksEast': ('PeaksEast', 1, True, 'Concrete'),
    'Log': ('Log', 0.8, False, 'Wood'),
    'Rock': ('Rock', 0.30, False, 'Concrete'),
    'Stack': ('Stack', 1, False, 'Wood')
})

# How far away the pictures of the mountains stand, and how high they are.
HORIZON, PEAKS_HIGH = 150, 90
# Little of a texture shows on ice below snow.
SNOW, ICE = '#DCE2EB', '#B9DCEA'


def spot(i, j):
    """Any number from 0 to 1 for each pair of whole numbers."""
    mixed = (i * 374761393 + j * 668265263) & 0xFFFFFFFF
    mixed = ((mixed ^ mixed >> 13) * 1274126177) & 0xFFFFFFFF
    return ((mixed ^ mixed >> 16) & 0xFFFF) / 65535


def soft(x, y=0.0):
    """Hills and hollows from -1 to 1, about one in a metre."""
    i, j = math.floor(x), math.floor(y)
    u, v = x - i, y - j
    u, v = u * u * (3 - 2 * u), v * v * (3 - 2 * v)
    low, high = (spot(i, k) + (spot(i + 1, k) - spot(i, k)) * u for k in (j, j + 1))
    return (low + (high - low) * v) * 2 - 1


def rough(x, y=0.0):
    """The same with smaller ones on them."""
    return sum(soft(x * 2**i + 17 * i, y * 2**i) * 0.5**i for i in range(4)) * 0.6


# Each side of the level: where a place along it lies, so high and so far behind its edge; and where it looks.
def side_of(name, edge):
    return {
        'W': (lambda s, y, d: (-edge - d, y, s), (1, 0, 0)),
        'E': (lambda s, y, d: (edge + d, y, s), (-1, 0, 0)),
        'S': (lambda s, y, d: (s, y, -edge - d), (0, 0, 1)),
        'N': (lambda s, y, d: (s, y, edge + d), (0, 0, -1))
    }[name]


class Village(Town):

    def lay(self, surface, rows, colours, toward=(0, 1, 0), smooth=1.0, runs_on=False):
        """A sheet that is looked at from there, whichever way its rows run."""
        faced = 0
        for low, high in zip(rows, rows[1:]):
            for a, b, c, d in zip(low, low[1:], high, high[1:]):
                p, q = [v - u for u, v in zip(b, c)], [v - u for u, v in zip(a, d)]
                normal = p[1] * q[2] - p[2] * q[1], p[2] * q[0] - p[0] * q[2], p[0] * q[1] - p[1] * q[0]
                faced += sum(u * v for u, v in zip(normal, toward))
        if faced < 0:
            rows = [row[::-1] for row in rows]
            colours = colours if isinstance(colours, str) else [row[::-1] for row in colours]
        self.sheet(surface, rows, colours, smooth, runs_on or surface in ('Rock', 'Ice', 'Drift'))

    def core(self, x0, x1, y0, y1, z0, z1):
        """What is solid below a sheet, and throws its shadow."""
        self.shape('Snow', x0, x1, y0, y1, z0, z1, SNOW)
        self.cores.append(self.blocks['Snow'].pop())

    def snow_foot(self, line, reach=0.8, high=0.34, profile=((1, 0), (0.40, 0.30), (-0.06, 1))):
        """Snow heaped along a wall, through places at its foot: x, z, and the way off the wall. Feet sink into it. Its profile has shares
        of how far it reaches and how high it is."""
        rows, is_ring = [[] for _ in profile], line[0][:2] == line[-1][:2]
        for i, (x, z, dx, dz) in enumerate(line):
            # It runs out at both ends.
            share = 1 if is_ring or 0 < i < len(line) - 1 else 0.15
            wide, up = reach * (1 + 0.35 * rough(x * 0.45, z * 0.45)) * (0.3 + 0.7 * share), high * (1 + 0.75 * rough(x * 0.6 + 5, z * 0.6)) * share
            for row, (away, share) in zip(rows, profile):
                row.append((x + dx * wide * away, max(up * share, 0.003), z + dz * wide * away))
        # Nobody sees where it begins.
        self.lay('Snow', rows, SNOW, runs_on=True)

    def snow_around(self, x0, x1, z0, z1, reach=0.75, high=0.32, gaps=(), plain=''):
        """Heaped along the walls of a house, but for plain sides, and places where doors are: x, z and half their width."""
        line = []
        for side, (ax, az), (bx, bz), (dx, dz) in (('S', (x0, z0), (x1, z0), (0, -1)), ('E', (x1, z0), (x1, z1), (1, 0)), ('N', (x1, z1), (x0, z1), (0, 1)),
                                                   ('W', (x0, z1), (x0, z0), (-1, 0))):
            if side in plain:
                line.append(None)
                continue
            count = max(round(math.hypot(bx - ax, bz - az) / 1.8), 1)
            line += [(ax + (bx - ax) * i / count, az + (bz - az) * i / count, dx, dz) for i in range(count + 1)]
            turn = (dx - dz) * 0.7071, (dz + dx) * 0.7071
            line.append((bx, bz, *turn))
        line.append(line[0])
        parts, part = [], []
        for point in line:
            if not point or any(math.hypot(point[0] - x, point[1] - z) < half for x, z, half in gaps):
                parts, part = parts + [part], []
            else:
                part.append(point)
        for part in parts + [part]:
            if len(part) > 1:
                self.snow_foot(part, reach, high)

    def pillow(self, x0, x1, z0, z1, y, thick=0.12, turn=0.0, over=0.03):
        """Snow that lies on something flat, round at its rim."""
        sin, cos = math.sin(math.radians(turn)), math.cos(math.radians(turn))
        x, z, wide, deep = (x0 + x1) / 2, (z0 + z1) / 2, (x1 - x0) / 2 + over, (z1 - z0) / 2 + over
        rim = min(0.06, wide * 0.4, deep * 0.4)

        def line(half):
            """Places across it, and how much of its height it has there."""
            inner = half - rim
            return (-half, 0), (-inner, 0.85), *(((0, 1.15), ) if half > 0.4 else ()), (inner, 0.85), (half, 0)

        rows = []
        for b, up in line(deep):
            row = []
            for a, share in line(wide):
                # Its rim hides the edge of what it lies on.
                lift = min(up, share) * thick * (1 + 0.35 * soft((x + a) * 2.1, (z + b) * 2.1)) or -0.035
                row.append((x + a * cos + b * sin, y + lift, z + b * cos - a * sin))
            rows.append(row)
        self.lay('Snow', rows, SNOW)

    def bank(self, x, z, half, high):
        """Snow across the way, solid in its middle: some of it lies as a plough has left it, some as the wind has, and some has been
        dug into. Poles show where it is when all is white."""
        self.solids.append(('Ground', (x, high / 2, z), (half * 2, high, 1.3), (0, 0, 0)))
        self.core(x - half + 0.2, x + half - 0.2, -0.1, high - 0.45, z - 0.35, z + 0.35)
        chance = random.Random(round(x * 10 + z))
        shape, way = chance.choice(('Heap', 'Drift', 'Dug')), chance.choice((-1, 1))
        # From its foot on one side to that on the other: how far from the middle, and how high there.
        profile = ((-2.0, 0), (-1.34, 0.13), (-1.06, 0.36), (-0.88, 0.62), (-0.64, 0.92), (0, 1.04), (0.64, 0.92), (0.88, 0.62), (1.06, 0.36), (1.34, 0.13), (2.0, 0))
        if shape == 'Drift':
            profile = ((-2.5, 0), (-1.75, 0.17), (-1.30, 0.38), (-1.00, 0.62), (-0.66, 0.90), (0.25, 1.05), (0.86, 0.96), (0.74, 0.62), (0.80, 0.36), (1.14, 0.12), (1.8, 0))
        elif shape == 'Dug':
            profile = ((-2.1, 0), (-1.40, 0.14), (-0.98, 0.50), (-0.66, 0.92), (0, 1.04), (0.70, 0.94), (0.79, 0.50), (0.84, 0.08), (1.5, 0))
        ends = [half + out for out in (1.25, 0.78, 0.36, -0.05, -0.50)]
        count = max(round((half - 0.5) * 2 / 0.85), 2)
        along = [-a for a in ends] + [(half - 0.5) * (2 * i / count - 1) for i in range(1, count)] + ends[::-1]
        rows, tints = [], []
        for b, up in profile:
            row, tint = [], []
            for i, a in enumerate(along):
                # Its ends fall off outside of what is solid, and are round as seen from above.
                end = 1 - ramp(abs(a), half - 0.25, half + 1.15)
                lumps = rough((x + a) * 0.9, (z + b) * 1.1)
                lift = high * up * end * (1 + 0.09 * soft((x + a) * 0.75, z)) + (0.10 if shape == 'Drift' else 0.17) * lumps * ramp(up, 0.0, 0.5) * end
                # Whoever looks over what is solid looks over its snow.
                is_rim = up == 0 or i in (0, len(along) - 1)
                lift = 0.035 if is_rim else min(lift, high * 1.12)
                # The wind carves steps.
                carved = 0.10 * math.sin(9 * up + 2 * soft((x + a) * 0.5, z)) * ramp(up, 0.05, 0.3) * ramp(up, 1.0, 0.8) * (shape != 'Dug')
                # A shovel leaves one hollow beside the other.
                dug = 0.11 * (i % 2) * (shape == 'Dug' and b > 0.6 and 0 < up < 0.97)
                row.append((x + a + 0.08 * soft(b * 3, a * 4), lift, z + way * (b - dug - carved * (1 if b > 0 else -1)) * (0.42 + 0.58 * end**0.5)))
                tint.append(blend(SNOW, '#C3D3EA', 0.45 * ramp(lumps, 0.05, -0.5) * (not is_rim) + 3.5 * dug))
            rows.append(row), tints.append(tint)
        self.lay('Snow', rows, tints)
        self.left_at_bank(x, z, half, high, shape, way, chance)

    def left_at_bank(self, x, z, half, high, shape, way, chance):
        """Clods that have rolled off it, a shovel, skis, and its poles."""
        for _ in range(4 if shape == 'Heap' else 2):
            a, b, size = x + half * chance.uniform(-1.0, 1.0), z + chance.choice((-1, 1)) * chance.uniform(1.25, 1.75), chance.uniform(0.07, 0.17)
            self.shape('Snow', a - size, a + size, -0.05, size * 1.3, b - size * 0.8, b + size * 0.8, SNOW, (0.55, 0.6), angles=(0, 90 * chance.random(), 0))
        if shape == 'Dug':
            # The shovel is still there.
            at, out = x + half * 0.35, z + way * 0.92
            self.shape('Wood', at - 0.02, at + 0.02, 0.30, 1.42, out - 0.02, out + 0.02, '#B98652', angles=(-way * 9, 0, 5))
            self.shape('Wood', at - 0.12, at + 0.02, 1.40, 1.45, out - way * 0.09 - 0.02, out - way * 0.09 + 0.02, '#B5402F')
        for i, tint in enumerate(('#B5402F', '#2F6F8F', '#E0A93C')[:3 if half > 2.5 else chance.randrange(2)]):
            # Somebody has left skis in it.
            for k in (0, 1):
                at, lean = x + half * (0.15 + 0.22 * i) + 0.12 * k, (-6, 5, 9)[i] + 3 * k
                self.shape('Plaster', at - 0.032, at + 0.032, high - 0.3, high + 0.66, z - 0.008, z + 0.008, tint, (0.55, 1), angles=(0, 0, lean))
        for at in (x - half + 0.1, x + half - 0.1):
            self.shape('Wood', at - 0.035, at + 0.035, high * 0.7, high + 0.62, z - 0.035, z + 0.035, '#C9503F')

    def firewood(self, x, z, half, high):
        """As large as a bank of snow, and as solid: split wood for the winter between posts."""
        self.solids.append(('Ground', (x, high / 2, z), (half * 2, high, 1.3), (0, 0, 0)))
        self.shape('Stack', x - half + 0.06, x + half - 0.06, 0, high - 0.04, z - 0.62, z + 0.62, '#DDB183')
        for a in (-half + 0.07, half - 0.07):
            for b in (-0.58, 0.58):
                self.shape('Wood', x + a - 0.07, x + a + 0.07, 0, high + 0.22, z + b - 0.07, z + b + 0.07, '#6B5140')
            self.shape('Wood', x + a - 0.05, x + a + 0.05, high * 0.55, high * 0.55 + 0.12, z - 0.55, z + 0.55, '#7A5A40')
        self.pillow(x - half, x + half, z - 0.65, z + 0.65, high - 0.05, 0.26, 0, 0.06)
        self.snow_around(x - half, x + half, z - 0.65, z + 0.65, 0.6, 0.22)

    def ice_fall(self, side, edge, s, wide, top, out):
        """A stream that has frozen on its way down a cliff."""
        place, toward = side_of(side, edge)
        rows, tints, count = [], [], max(round(wide / 0.42), 5)
        for j in range(9):
            y = top * (j / 8)**0.9 - 0.05
            row, tint = [], []
            for i in range(count + 1):
                u = i / count * 2 - 1
                pipe = abs(math.sin(i * 1.9 + 0.5 * soft(i * 0.8, j * 0.35) + j * 0.12))
                round_ = math.sqrt(max(1 - u * u, 0))
                spread = 1 + 0.35 * (1 - j / 8)**3 + 0.12 * soft(j * 0.9, s)
                row.append(place(s + u * wide / 2 * spread, y, -out - 0.02 + 0.35 * (1 - round_) - 0.16 * pipe * round_ + max(y - 2.6, 0) * 0.20))
                tint.append(blend(blend('#5DB2DA', '#D5ECF5', pipe), SNOW, 0.8 * ramp(j, 6, 8)))
            rows.append(row), tints.append(tint)
        self.lay('Ice', rows, tints, toward, 0.45)

    def crate(self, x, z, size=1.2, y=0.0, turn=0.0):
        super().crate(x, z, size, y, turn)
        self.pillow(x - size / 2, x + size / 2, z - size / 2, z + size / 2, y + size - 0.01, 0.09, turn, 0.03)

    def steps(self, x0, x1, z0, z1, height, along, colour='#8A8279'):
        """Up to a height, with snow on each but where feet have worn it away."""
        super().steps(x0, x1, z0, z1, height, along, colour)
        count = round(height / 0.2)
        for i in range(count - 1):
            a, b = (i / count, (i + 1) / count) if along in 'NE' else (1 - (i + 1) / count, 1 - i / count)
            sides = (x0, x1, z0 + (z1 - z0) * a, z0 + (z1 - z0) * b) if along in 'NS' else (x0 + (x1 - x0) * a, x0 + (x1 - x0) * b, z0, z1)
            # It begins below the next one, and ends before the edge.
            sides = [v + 0.06 * way * (side == along) for v, side, way in zip(sides, 'WESN', (-1, 1, -1, 1))]
            self.pillow(*sides, 0.2 * (i + 1) - 0.005, 0.06, 0, -0.015)

    def wall(self, x0, x1, z0, z1, height, colour):
        """Of stone, low, under snow."""
        self.box('Stone', x0, x1, 0, height, z0, z1, colour)
        self.pillow(x0, x1, z0, z1, height, 0.11, 0, 0.03)
        self.snow_around(x0, x1, z0, z1, 0.5, 0.18)

    def prop(self, mesh, x, z, y=0.0, turn=0.0, scale=1.0, solid=None):
        super().prop(mesh, x, z, y, turn, scale, solid)
        if mesh == 'Pine':
            self.fir(x, z, y, turn, scale)
        if mesh == 'Drum':
            self.pillow(x - 0.205, x + 0.205, z - 0.205, z + 0.205, y + 0.92, 0.14, turn, 0)
        if mesh == 'SnowBags':
            self.pillow(x - 0.36, x + 0.36, z - 0.14, z + 0.14, y + 0.74, 0.10, turn, 0)
        if mesh == 'StreetLamp':
            # Its light, and snow on the lantern.
            x, z = x + 0.5 * math.cos(math.radians(turn)), z - 0.5 * math.sin(math.radians(turn))
            self.shape('Glass', x - 0.085, x + 0.085, 2.68, 3.02, z - 0.085, z + 0.085, '#FFB45018', (1.3, 1.3), angles=(0, 45, 0))

    def fir(self, x, z, y, turn, scale, far=False):
        """Boughs bend under their snow, in rings that grow shorter towards the top, dark where they begin. One to which nobody comes stops
        nobody, and has fewer and straight ones."""
        for yaw in () if far else (0, 45):
            self.thickets.append(((x, y + 1.6 * scale, z), (1.6 * scale, 3.2 * scale, 1.6 * scale), (0, yaw, 0)))
        grown = random.Random(round(x * 10 + z * 100))
        slim, rings = grown.uniform(0.92, 1.12), 6 if far else 7
        for ring in range(rings):
            share = ring / (rings - 1)
            count = 7 - round(3 * share)
            for i in range(count):
                yaw = turn + 360 * (i + 0.5 * (ring % 2)) / count + grown.uniform(-14, 14)
                long_ = (1.62 * (1 - share)**0.85 + (0.36 if far else 0.16)) * grown.uniform(0.82, 1.15) * slim
                self.bough(x, z, y, yaw, scale, 0.95 + 3.75 * share + grown.uniform(-0.12, 0.12), long_, grown, far)

    def bough(self, x, z, y, yaw, scale, high, long_, grown, far):
        """It rises a little from the trunk, then hangs; needles stand off to both sides, and snow lies along it."""
        sin, cos = math.sin(math.radians(yaw)), math.cos(math.radians(yaw))
        droop, wide = grown.uniform(0.55, 0.85) * (0.45 + 0.35 * long_), 0.50 * long_ + 0.12
        tint = grown.choice(('#3F6B4C', '#4A7A58', '#35604A', '#557F55'))
        rows, tints, snow = [], [], []
        # From its tip to the trunk: how far out, how low, how wide, and how dark. Short ones are straight.
        for away, down, half, dark in ((1.0, 1.0, 0.72, 1.0), (0.62, 0.40, 1.0, 0.90), (0.05, -0.06, 0.60, 0.30))[::1 if long_ > 0.75 and not far else 2]:
            row, lying = [], []
            for side in (-1, 0, 1):
                across, out = side * wide * half * scale, away * long_ * scale
                up = y + (high - down * droop - 0.30 * abs(side) * half * wide) * scale
                row.append((x + out * sin + across * cos, up, z + out * cos - across * sin))
                # Snow lies round along its middle, and thins out at both ends.
                share = 0.80 if 0.3 < away < 1 else 0.55
                lying.append((x + out * sin * 0.94 + across * share * cos, up + (0.30 * abs(side) * half * wide * (1 - share) + (0.02 if side or far else 0.11)) * scale,
                              z + out * cos * 0.94 - across * share * sin))
            rows.append(row), snow.append(lying)
            tints.append([blend('#0E1F1A', tint, dark)] * 3)
        self.lay('Fir', rows, tints)
        # Far ones stand high up: only boughs that hang towards the level show what lies on them.
        if grown.random() < 0.5 and not (far and x * sin > -abs(x) / 2):
            # Twigs are seen in it, little of their shade.
            self.lay('Fir', snow, '#D9E4F660')

    def peaks(self):
        """A ring around the level, with the pictures that `peaks.py` makes."""
        for half, first in (('PeaksWest', math.pi), ('PeaksEast', 0)):
            turns = [first + math.pi * i / 16 for i in range(17)]
            self.sheet(half, [[(HORIZON * math.sin(turn), y, HORIZON * math.cos(turn)) for turn in turns] for y in (0, PEAKS_HIGH)], '#FFFFFF')


def pine():
    """A trunk: its boughs are the level's."""
    return [tube([(0, 0.19, 0.19), (1.2, 0.14, 0.14), (4.75, 0.02, 0.02)], (0, 0, 0), '#4A3A30', (-90, 0, 0), 6)]


def sacks():
    """Of sand for the roads, half under snow."""
    parts = []
    for i, (x, y) in enumerate(((-0.42, 0.15), (0.42, 0.14), (-0.36, 0.41), (0.40, 0.40), (0.02, 0.64))):
        parts.append(tube([(-0.41, 0.12, 0.08), (-0.24, 0.23, 0.155), (0.24, 0.23, 0.155), (0.41, 0.12, 0.08)], (x, y, 0), ('#B9A98E', '#A6967C', '#C2B397')[i % 3],
                          (0, 90 + (i * 7) % 11 - 5, 0), 7, 0.4, pattern=0.15))
    return parts


def drum():
    """Of steel, with a band; snow hides its lid."""
    return [tube([(0, 0.30, 0.30), (0.94, 0.30, 0.30)], (0, 0, 0), '#B84A36', (-90, 0, 0), 11), tube([(0.40, 0.304, 0.304), (0.54, 0.304, 0.304)], (0, 0, 0), '#E9E2D2', (-90, 0, 0), 11)]


def street_lamp():
    """Of iron: its lantern hangs from an arm."""
    return [
        tube([(0, 0.11, 0.11), (0.35, 0.07, 0.07), (3.3, 0.045, 0.045)], (0, 0, 0), '#2F363D', (-90, 0, 0), 6),
        block((0.62, 0.05, 0.05), (0.27, 3.22, 0), '#2F363D'), block((0.34, 0.04, 0.04), (0.16, 3.05, 0), '#2F363D', angles=(0, 0, 45)),
        tube([(0, 0.19, 0.19), (0.14, 0.04, 0.04)], (0.5, 3.02, 0), '#2F363D', (-90, 0, 0), 4), block((0.2, 0.03, 0.2), (0.5, 2.66, 0), '#2F363D', angles=(0, 45, 0))
    ]


PROPS.update({
    'Pine': (pine, 'Wood', WOVEN),
    'SnowBags': (sacks, 'Ground', WOVEN),
    'Drum': (drum, 'Metal', PAINTED),
    'StreetLamp': (street_lamp, 'Metal', PAINTED)
})
