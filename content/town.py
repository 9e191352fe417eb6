"""What levels are built of. All that stands is made of boxes, in metres; surfaces say what they look and sound like."""
import math
import random

import crates
import files
import plants
from colours import darker
from letters import stencil
from props import PROPS

TRIM, PLINTH, GLASS, PLANK, ROOF = '#F3E8D0', '#B09470', '#35434F', '#9C7047', '#C4694A'
GROUND, PAVING, CONCRETE, STEEL = '#D2BC95', '#C2AE8C', '#BDB6A8', '#7D8A90'

# The last two of eight digits say how much of its texture a block shows. Panes have none: they shine, the more the less is there.
LIT = '#FFC56A40'
# Nobody gets as high.
SKY = 30

# Surface: texture, its repeats in a metre, whether it fits each side, and the tag that steps and bullets go by.
SURFACES = {
    'Ground': ('Ground', 0.25, False, 'Ground'),
    'Paving': ('Paving', 0.4, False, 'Tile'),
    'Plaster': ('Plaster', 0.25, False, 'Plaster'),
    'Stone': ('Stone', 0.5, False, 'Brick'),
    'Brick': ('Brick', 0.5, False, 'Brick'),
    'Rock': ('Rock', 0.28, False, 'Concrete'),
    'Ice': ('Ice', 0.2, False, 'Tile'),
    'Concrete': ('Concrete', 0.35, False, 'Concrete'),
    'Wood': ('Wood', 0.8, False, 'Wood'),
    'Tile': ('Tile', 0.5, False, 'Tile'),
    'Metal': ('Metal', 0.5, False, 'Metal'),
    'Crate': ('Crate', 1, True, 'Wood'),
    'Glass': (None, 1, False, 'Tile'),
    'Plants': ('Plants', 1, True, 'Ground'),
    'Fir': ('Fir', 1, True, 'Ground'),
    # These lie on others.
    'Ornament': ('Ornaments', 1, True, 'Tile'),
    'Whale': ('Whale', 1, True, 'Plaster'),
    'Mosaic': ('Mosaic', 1, True, 'Tile'),
    'Painting': ('Paintings', 1, True, 'Tile'),
    'Tracks': ('Tracks', 0.5, False, 'Ground'),
    'Cloth': (None, 1, False, 'Ground'),
    'Letters': ('Letters', 1, True, 'Plaster'),
}
# Light comes through these, and they are seen from both sides.
THIN = ('Plants', 'Fir', 'Cloth')
# How far off a wall is what is painted on it: so near that nobody looks behind it, which saves triangles.
PAINT = 0.0025


class Town:

    def __init__(self):
        # How many there are so far: the next one has other flowers.
        self.houses = 0
        # Where walls have something else above people's heads than windows: x, z, and half its width.
        self.taken = []
        # Where arches end at walls: x and z.
        self.arches = []
        # The kinds of crates that stand around.
        self.crates = 'Brace', 'Rope', 'Slats', 'Brace'
        self.blocks = {name: [] for name in SURFACES}
        # Free forms: see `sheet`.
        self.sheets = {name: [] for name in SURFACES}
        # Blocks that only keep light and looks away, below sheets.
        self.cores = []
        self.solids = []
        # Doors, shutters and boards: they stop nobody, but are what bullets hit first.
        self.panels = []
        self.slopes = []
        # Boughs, which nobody walks or sees through, and bullets don't mind.
        self.thickets = []
        self.props = []
        # Objects that move by themselves and stop nothing; each with two corners of the space that it takes, seen from its place.
        self.moving = []
        self.chance = random.Random(4)

    def box(self, surface, x0, x1, y0, y1, z0, z1, colour, solid=True, angles=(0, 0, 0)):
        at, size = ((x0 + x1) / 2, (y0 + y1) / 2, (z0 + z1) / 2), (x1 - x0, y1 - y0, z1 - z0)
        self.blocks[surface].append({
            'position': at,
            'size': size,
            'angles': angles if any(angles) else None,
            'colour': colour
        })
        if solid:
            self.solids.append((surface, at, size, angles))
        elif sorted(size)[1] > 0.42 and surface != 'Ground' and y0 < 6:
            self.panels.append((surface, at, size, angles))

    def shape(self, surface, x0, x1, y0, y1, z0, z1, colour, top=(1, 1), lean=(0, 0), angles=(0, 0, 0), part=None):
        """Only to be looked at. Its top may be smaller than its bottom (the share of it along x and z), and stand beside it. Its
        sides may show a part of their texture: the left and lower edge, width and height."""
        self.blocks[surface].append({
            'position': ((x0 + x1) / 2, (y0 + y1) / 2, (z0 + z1) / 2),
            'size': (x1 - x0, y1 - y0, z1 - z0),
            'angles': angles if any(angles) else None,
            'colour': colour,
            'top': top if tuple(top) != (1, 1) else None,
            'lean': lean if any(lean) else None,
            'partAt': part and part[:2],
            'partSize': part and part[2:]
        })

    def sheet(self, surface, rows, colours, smooth=1.0, runs_on=False):
        """A surface through rows of points, all as long, to be looked at from one side: there each row runs to the right, and the
        next lies above it. The colour is one for all, or one for each point, row after row. Smooth is 0 for facets, 1 for snow.
        The texture may run on from sheet to sheet."""
        self.sheets[surface].append({
            'points': [tuple(round(v, 3) for v in point) for row in rows for point in row],
            'columns': len(rows[0]),
            'colours': [colours] if isinstance(colours, str) else [tint for row in colours for tint in row],
            'smooth': smooth if smooth != 1 else None,
            'runsOn': runs_on or None
        })

    def face(self, side, x0, x1, z0, z1):
        """How long a side of a block is, and what puts something on it: from a to b along it, low to high, from near to far
        off the wall."""
        start, length, along, out = {
            'S': ((x0, z0), x1 - x0, (1, 0), (0, -1)),
            'N': ((x0, z1), x1 - x0, (1, 0), (0, 1)),
            'W': ((x0, z0), z1 - z0, (0, 1), (-1, 0)),
            'E': ((x1, z0), z1 - z0, (0, 1), (1, 0))
        }[side]

        def put(a, b, low, high, near, far, tint, surface='Plaster', solid=False, top=1, angles=(0, 0, 0), lean=0, turn=0, part=None):
            """The top may be narrower, or wider, and lean off the wall by some metres. A turn is one along the wall, in degrees."""
            p = [start[i] + along[i] * a + out[i] * near for i in (0, 1)]
            q = [start[i] + along[i] * b + out[i] * far for i in (0, 1)]
            sides = min(p[0], q[0]), max(p[0], q[0]), low, high, min(p[1], q[1]), max(p[1], q[1])
            if top == 1 and near != far and not lean and not turn and not part:
                self.box(surface, *sides, tint, solid)
            else:
                self.shape(surface, *sides, tint, top=(top, 1) if along[0] else (1, top), lean=(out[0] * lean, out[1] * lean),
                           angles=((0, 0, turn) if along[0] else (turn, 0, 0)) if turn else angles, part=part)

        return length, put

    def leaf(self, x0, x1, height, z):
        """One of a gate that is half closed: boards in a frame, with iron bands."""
        self.box('Wood', x0, x1, 0, height, z - 0.1, z + 0.1, PLANK)
        frame, iron, rise = darker(PLANK, 0.78), '#3C4044', height - 1.5
        for side in 'NS':
            length, put = self.face(side, x0, x1, z - 0.1, z + 0.1)
            for a, b, low, high in ((0, length, 0, 0.24), (0, length, height - 0.22, height),
                                    (0, 0.2, 0.24, height - 0.22), (length - 0.2, length, 0.24, height - 0.22)):
                put(a, b, low, high, 0, 0.05, frame, 'Wood')
            brace = math.hypot(length - 0.3, rise)
            put((length - brace) / 2, (length + brace) / 2, height / 2 - 0.09, height / 2 + 0.09, 0, 0.035, frame, 'Wood',
                turn=math.degrees(math.atan2(rise, length - 0.3)))
            for y in (0.46, height - 0.60):
                put(0.02, length - 0.02, y, y + 0.12, 0, 0.065, iron)
                for i in range(round(length / 0.45)):
                    at = 0.2 + (length - 0.4) * i / (round(length / 0.45) - 1)
                    put(at - 0.03, at + 0.03, y + 0.03, y + 0.09, 0.065 + PAINT, 0.065 + PAINT, '#8A9096', turn=45)

    def canopy(self, put, middle, half, low, colour):
        """Striped cloth on a frame over a shop; its edge hangs down."""
        count = max(round(half * 4.4), 3)
        for i in range(count):
            a, b = (middle - half + half * 2 * (i + k) / count for k in (0, 1))
            tint = colour if i % 2 else '#EFE6D2'
            put(a, b, low, low + 0.50, 0.95, 0.975, tint, 'Cloth', lean=-0.94), put(a, b, low - 0.20 - 0.03 * (i % 2), low, 0.965, 0.965, tint, 'Cloth')

    def arch(self, x0, x1, z0, z1, height, top, colour):
        """What a way leads through: a wall on a bow of stones in two colours, which runs out of two pillars."""
        self.box('Stone', x0, x1, height, top, z0, z1, colour)
        along, other = x1 - x0 > z1 - z0, darker(colour, 0.84)
        start, end = (x0, x1) if along else (z0, z1)
        near, far = (z0, z1) if along else (x0, x1)

        def put(a, b, low, up, more, tint, narrow=1.0, turn=0.0, lean=0.0):
            """a to b from one pillar to the other; as deep as the wall, and more."""
            sides = (a, b, low, up, near - more, far + more) if along else (near - more, far + more, low, up, a, b)
            self.shape('Stone', *sides, tint, top=(narrow, 1) if along else (1, narrow), lean=(lean, 0) if along else (0, lean),
                       angles=(0, 0, turn) if along else (-turn, 0, 0))

        put(start - 0.05, end + 0.05, top, top + 0.22, 0.12, TRIM), put(start - 0.02, end + 0.02, top - 0.16, top, 0.05, TRIM)
        middle, half, drop = (start + end) / 2, (end - start) / 2 - 0.13, 0.95
        for a, b in ((start, start + 0.14), (end - 0.14, end)):
            put(a, b, 0, height - drop - 0.14, -0.02, colour), put(a - 0.05, b + 0.05, height - drop - 0.14, height - drop, 0.05, TRIM)
            put(a - 0.03, b + 0.03, 0, 0.40, 0.02, other)

        def bow(angle):
            """Flatter than a circle, so that one walks below it upright."""
            return tuple(math.copysign(abs(f(angle))**0.72, f(angle)) for f in (math.cos, math.sin))

        # An odd number, so that one is the keystone; each is as long as the others.
        fine = [bow(math.pi * i / 400) for i in range(401)]
        fine = [(middle - u * half, height - drop + v * drop) for u, v in fine]
        ways = [0.0]
        for p, q in zip(fine, fine[1:]):
            ways.append(ways[-1] + math.dist(p, q))
        count = max(round(ways[-1] / 0.52) // 2 * 2 + 1, 7)
        joints = [fine[min(range(401), key=lambda k: abs(ways[k] - ways[-1] * i / count))] for i in range(count + 1)]
        leans = [math.atan2(q[1] - p[1], q[0] - p[0]) for p, q in zip(joints, joints[1:])]
        for i, ((p, q), lean) in enumerate(zip(zip(joints, joints[1:]), leans)):
            key = i == count // 2
            size = math.dist(p, q)
            # Near the pillars they end where the wall does.
            aside = min(p[0] - start, end - q[0])
            thick = 0.50 if key else min(0.40, max(aside / max(abs(math.sin(lean)), 0.01), 0.10))
            # Joints stand between the directions of both stones, so that they meet.
            left, right = (way * thick * math.tan((leans[k] - lean) / 2) if 0 <= k < count else 0 for k, way in ((i - 1, 1), (i + 1, -1)))
            u, v = (p[0] + q[0]) / 2 - thick / 2 * math.sin(lean), (p[1] + q[1]) / 2 + thick / 2 * math.cos(lean)
            more, tint = (0.10, TRIM) if key else (0.035, (colour, other)[i % 2])
            put(u - size / 2, u + size / 2, v - thick / 2, v + thick / 2, more, tint,
                narrow=1 + (left + right) / size, turn=math.degrees(lean), lean=(right - left) / 2)
            # What is between the bow and the wall over it.
            low = max(p[1], q[1]) + 0.05
            if low < height:
                put(min(max(p[0], start), q[0]), min(q[0], end), low, height, -0.02, colour)

    def sign(self, text, side, x, y, z, size=1.2, colour='#EFE8D8', board=None):
        """Letters painted on a wall that faces that side: 'A', 'B' and arrows '<' and '>'."""
        if board:
            # On a board that hangs before windows and whatever else is there.
            half, thick = size * 0.72, 0.10
            if side in 'SN':
                z += -0.2 if side == 'S' else 0.2
                self.box('Wood', x - half, x + half, y - half, y + half, z - thick / 2, z + thick / 2, board, False)
                z += -thick / 2 if side == 'S' else thick / 2
            else:
                x += -0.2 if side == 'W' else 0.2
                self.box('Wood', x - thick / 2, x + thick / 2, y - half, y + half, z - half, z + half, board, False)
                x += -thick / 2 if side == 'W' else thick / 2
        for i, (u0, v0, u1, v1) in enumerate(STROKES[text]):
            # Strokes that cross would flicker in one plane.
            near = PAINT * (3 + i % 4)
            du, dv = (u1 - u0) * size, (v1 - v0) * size
            length, middle = math.hypot(du, dv) + 0.10 * size, ((u0 + u1) / 2 * size, (v0 + v1) / 2 * size)
            turn = math.degrees(math.atan2(dv, du))
            # Which way right is for who reads it.
            if side in 'SN':
                right = 1 if side == 'S' else -1
                at, shape, angles = (x + middle[0] * right, y + middle[1], z - near * right), (length, 0.13 * size, 0), (0, 0, turn * right)
            else:
                right = -1 if side == 'W' else 1
                at, shape, angles = (x + near * right, y + middle[1], z + middle[0] * right), (0, 0.13 * size, length), (-turn * right, 0, 0)
            self.blocks['Plaster'].append({'position': at, 'size': shape, 'angles': angles, 'colour': colour})

    def hang(self, surface, a, b, sag, size, colour, parts=6):
        """Something as wide and thick as that, from one place to another."""
        places = [(*(a[k] + (b[k] - a[k]) * i / parts for k in range(3)), sag * 4 * i / parts * (1 - i / parts)) for i in range(parts + 1)]
        places = [(x, y - down, z) for x, y, z, down in places]
        yaw = math.degrees(math.atan2(b[0] - a[0], b[2] - a[2]))
        for p, q in zip(places, places[1:]):
            away = math.hypot(q[0] - p[0], q[2] - p[2])
            self.blocks[surface].append({
                'position': tuple((u + v) / 2 for u, v in zip(p, q)),
                'size': (*size, math.hypot(away, q[1] - p[1]) + 0.01),
                'angles': (-math.degrees(math.atan2(q[1] - p[1], away)), yaw, 0),
                'colour': colour
            })
        return yaw

    def line(self, a, b, sag=0.5, colour='#2E2C2A', parts=6, cloths=(), lamps=0):
        """A wire from one place to another; clothes may hang on it, each a colour, or lamps."""
        if abs(a[1] - b[1]) < 0.5 * math.dist(a[::2], b[::2]):
            # A band on its edge: hardly anybody looks at it from right below.
            yaw = self.hang('Cloth', a, b, sag, (0, 0.045), colour, parts)
        else:
            yaw = self.hang('Plaster', a, b, sag, (0.035, 0.035), colour, parts)
        if cloths:
            self.hooks(a, b)
        for i in range(lamps):
            t = (i + 0.5) / lamps
            x, y, z = (a[k] + (b[k] - a[k]) * t for k in range(3))
            y -= sag * 4 * t * (1 - t) + 0.03
            self.shape('Glass', x - 0.05, x + 0.05, y - 0.13, y, z - 0.05, z + 0.05, ('#FFC56A10', '#FF9A5A10', '#FFE0A010')[i % 3], top=(0.5, 0.5))
        for i, tint in enumerate(cloths):
            t = (i + 1) / (len(cloths) + 1)
            x, y, z = (a[k] + (b[k] - a[k]) * t for k in range(3))
            self.laundry(x, y - sag * 4 * t * (1 - t), z, yaw, tint, i % 3)

    def hooks(self, *places):
        """What wires hang from at a wall."""
        for x, y, z in places:
            self.shape('Metal', x - 0.09, x + 0.09, y - 0.10, y + 0.10, z - 0.06, z + 0.06, '#5A5F62')

    def laundry(self, x, y, z, yaw, tint, kind):
        """A sheet, a shirt or trousers hang down from there."""
        sin, cos = math.sin(math.radians(yaw)), math.cos(math.radians(yaw))
        # Beside the line: in one plane they would flicker.
        x, z = x + 0.01 * cos, z - 0.01 * sin

        def hang(start, end, low, high, top=1.0, lean=0.0):
            """Metres along the line and below it."""
            middle = (start + end) / 2
            self.shape('Cloth', x + middle * sin, x + middle * sin, y - high, y - low, z + middle * cos - (end - start) / 2,
                       z + middle * cos + (end - start) / 2, tint, top=(1, top), lean=(0, lean), angles=(0, yaw, 0))

        if kind == 0:
            hang(-0.42, 0.42, 0, 1.0 + 0.2 * self.chance.random(), 0.94)
        elif kind == 1:
            hang(-0.23, 0.23, 0, 0.68, 0.92)
            for way in (-1, 1):
                hang(*sorted((way * 0.27, way * 0.42)), 0.03, 0.40, 1.1, -0.13 * way)
        else:
            hang(-0.20, 0.20, 0, 0.22)
            for way in (-1, 1):
                hang(*sorted((way * 0.03, way * 0.21)), 0.20, 0.88, 1.1, -0.02 * way)

    def patch(self, surface, x0, x1, z0, z1, colour, layer=1, turn=0):
        """Painted on the ground, or let into it. Higher layers hide lower ones."""
        y = PAINT * layer
        self.shape(surface, x0, x1, y, y, z0, z1, colour, angles=(0, turn, 0))

    def floor(self, height=0.0):
        """What `face` gives for a wall, from x to x and from z to z."""

        def put(a, b, low, high, near, _, tint, surface='Plaster', turn=0):
            self.shape(surface, a, b, height + near, height + near, low, high, tint, angles=(0, turn, 0))

        return put

    def drain(self, x0, x1, z, layer=2):
        """A channel with its grating."""
        self.patch('Plaster', x0, x1, z - 0.15, z + 0.15, '#3A3F42', layer)
        for i in range(round((x1 - x0) / 0.5)):
            self.patch('Plaster', x0 + 0.06 + 0.5 * i, x0 + 0.46 + 0.5 * i, z - 0.11, z + 0.11, '#6C7274', layer + 1)

    def litter(self, x0, x1, z0, z1, count, y=0.03):
        """Paper, shards and leaves that the wind has left."""
        for _ in range(count):
            x, z = x0 + (x1 - x0) * self.chance.random(), z0 + (z1 - z0) * self.chance.random()
            wide, tint = 0.05 + 0.09 * self.chance.random()**2, self.chance.choice(
                ('#E8E2D2', '#B9A98A', '#94815F', '#D8D2C4', '#C2B59A', '#A98B62'))
            self.blocks['Ground'].append({
                'position': (x, y + 0.008, z),
                'size': (wide, 0, wide * 0.7),
                'angles': (0, 360 * self.chance.random(), 0),
                'colour': tint
            })

    def stall(self, x0, x1, z0, z1, wall, colours):
        """A table with goods under striped cloth, at the wall to its 'W' or 'E'."""
        far = x0 if wall == 'E' else x1
        self.awning(x0 - (0.5 if wall == 'E' else 0), x1 + (0.5 if wall == 'W' else 0), z0 - 0.4, z1 + 0.4, 2.35,
                    colours, wall)
        self.box('Wood', x0, x1, 0, 0.86, z0, z1, PLANK)
        self.box('Wood', x0 - 0.05, x1 + 0.05, 0.86, 0.92, z0 - 0.05, z1 + 0.05, '#B08457')
        count = int((z1 - z0) / 0.62)
        for i in range(count):
            z = z0 + (z1 - z0) * (i + 0.5) / count
            self.prop(self.chance.choice(('FruitRed', 'FruitGreen', 'FruitYellow')),
                      far + (0.36 if wall == 'E' else -0.36),
                      z,
                      0.92,
                      turn=90 + 8 * (i % 3))
            if x1 - x0 > 1.3:
                self.prop(self.chance.choice(('FruitRed', 'FruitGreen', 'Pot')),
                          far + (0.98 if wall == 'E' else -0.98),
                          z,
                          0.92,
                          turn=90 - 6 * (i % 2))

    def crate(self, x, z, size=1.2, y=0.0, turn=0.0):
        half, number = size / 2, round(abs(x * 5.3 + z * 7.7 + y * 3))
        colour = ('#C08B55', '#B07C4C', '#CB9A62', '#8D9270', '#C08B55', '#83979E', '#B98652')[number % 7]
        kind = self.crates[number % len(self.crates)]
        if not turn and size > 1.1 and kind in ('Brace', 'Iron'):
            # This side up, and a number.
            for side in 'SE' if number % 7 % 2 else 'NW':
                sides = x - half, x + half, z - half, z + half
                length, put = self.face(side, *sides)
                for at in (0.74, 0.84):
                    put(length * at - 0.014, length * at + 0.014, y + size * 0.64, y + size * 0.76, PAINT, PAINT, '#2E3236')
                    put(length * at - 0.045, length * at + 0.045, y + size * 0.76, y + size * 0.81, PAINT, PAINT, '#2E3236', top=0.05)
                stencil(self, side, sides, length * 0.30, y + size * 0.20, size * 0.09, '%03d' % (abs(round(x * 37 + z * 11)) % 1000), '#2E3236')
        self.shape('Crate', x - half, x + half, y, y + size, z - half, z + half, colour, angles=(0, turn, 0), part=crates.part_of(kind))
        self.solids.append(('Crate', (x, y + size / 2, z), (size, size, size), (0, turn, 0)))

    def steps(self, x0, x1, z0, z1, height, along, colour=PAVING):
        """Up to a height: towards 'N', 'S', 'E' or 'W'."""
        count = round(height / 0.2)
        for i in range(count):
            top = height * (i + 1) / count
            a, b = i / count, 1
            if along in 'SW':
                a, b = 0, 1 - i / count
            if along in 'NS':
                self.box('Stone', x0, x1, 0, top, z0 + (z1 - z0) * a, z0 + (z1 - z0) * b, colour)
            else:
                self.box('Stone', x0 + (x1 - x0) * a, x0 + (x1 - x0) * b, 0, top, z0, z1, colour)
        self.slope(x0, x1, z0, z1, height, along, count)

    def slope(self, x0, x1, z0, z1, height, along, count):
        """Over the edges of steps, for feet alone: nobody's view shakes on the way up."""
        length, width = (z1 - z0, x1 - x0) if along in 'NS' else (x1 - x0, z1 - z0)
        yaw = 'NESW'.index(along) * 90
        # It begins one step before them, and ends at the edge of the last one.
        ahead = (math.sin(math.radians(yaw)), math.cos(math.radians(yaw)))
        back, rise = length / count, math.atan2(height, length)
        at = ((x0 + x1) / 2 - ahead[0] * (back - 0.05 * math.sin(rise)), height / 2 - 0.05 * math.cos(rise),
              (z0 + z1) / 2 - ahead[1] * (back - 0.05 * math.sin(rise)))
        self.slopes.append((at, (width, 0.1, math.hypot(length, height)), (-math.degrees(rise), yaw, 0)))

    def fence(self, x0, x1, z0, z1):
        """Holds back feet and what they drop, but no bullets: there is nothing to be seen of it."""
        self.slopes.append((((x0 + x1) / 2, SKY / 2 - 1, (z0 + z1) / 2), (x1 - x0, SKY + 2, z1 - z0), (0, 0, 0)))

    def enclose(self, x0, x1, z0, z1):
        """Fences all around: some modes let people leap over roofs."""
        self.fence(x0 - 1, x1 + 1, z0 - 1, z0), self.fence(x0 - 1, x1 + 1, z1, z1 + 1)
        self.fence(x0 - 1, x0, z0, z1), self.fence(x1, x1 + 1, z0, z1)

    def prop(self, mesh, x, z, y=0.0, turn=0.0, scale=1.0, solid=None):
        self.props.append((mesh, (x, y, z), turn, scale, solid))
        if mesh == 'Palm':
            plants.palm_crown(self, x, z, y, turn, scale)
        if mesh == 'Pot':
            plants.bush(self, x, z, y + 0.26 * scale, turn, scale)

    def awning(self, x0, x1, z0, z1, y, colours, wall='E'):
        """Striped cloth that slopes down from a wall to two posts."""
        way = 1 if wall == 'E' else -1
        lean, reach = math.radians(13), x1 - x0
        count = max(int((z1 - z0) / 0.42), 2)
        far = x0 if wall == 'E' else x1
        for i in range(count):
            a, b = z0 + (z1 - z0) * i / count, z0 + (z1 - z0) * (i + 1) / count
            middle = ((x0 + x1) / 2, y + reach * math.tan(lean) / 2, (a + b) / 2)
            self.blocks['Cloth'].append({
                'position': middle,
                'size': (reach / math.cos(lean), 0, b - a),
                'angles': (0, 0, math.degrees(lean) * way),
                'colour': colours[i % 2]
            })
            # The edge hangs down.
            edge = far - 0.012 * way
            self.shape('Cloth', edge, edge, y - 0.24 + 0.04 * (i % 2), y + 0.01, a, b, colours[i % 2])
        for z in (z0 + 0.06, z1 - 0.06):
            x = far + 0.07 * way
            self.box('Wood', x - 0.04, x + 0.04, 0, y, z - 0.04, z + 0.04, '#7A5A3C', False)
        self.box('Wood', far + 0.03 * way - 0.03, far + 0.03 * way + 0.03, y - 0.06, y, z0, z1, '#7A5A3C', False)


# Between -0.5 and 0.5: from one point to the other.
STROKES = {
    'A': ((-0.32, -0.5, 0, 0.5), (0, 0.5, 0.32, -0.5), (-0.18, -0.12, 0.18, -0.12)),
    'B': ((-0.28, -0.5, -0.28, 0.5), (-0.28, 0.5, 0.14, 0.5), (0.14, 0.5, 0.27, 0.36), (0.27, 0.36, 0.27, 0.16),
          (0.27, 0.16, 0.14, 0.02), (-0.28, 0.02, 0.14, 0.02), (0.14, 0.02, 0.31, -0.13), (0.31, -0.13, 0.31, -0.35),
          (0.31, -0.35, 0.14, -0.5), (-0.28, -0.5, 0.14, -0.5)),
    '>': ((-0.5, 0, 0.45, 0), (0.45, 0, 0.12, 0.30), (0.45, 0, 0.12, -0.30)),
    '<': ((0.5, 0, -0.45, 0), (-0.45, 0, -0.12, 0.30), (-0.45, 0, -0.12, -0.30)),
}


# Layers of the client.
BULLETS, OCCLUDERS, AMBIENT_ZONES, DECALS, OUT_OF_REACH = 14, 16, 20, 23, 26

MATERIAL = 'Levels/Materials/%s'


def meshes(t, folder, sun, parts=None):
    """Writes the blocks, by surface and part, and gives the objects that show them. Each block has the number of its part; without
    them each surface is one. The angles of the sun are what their light depends on."""
    shown, numbers = [], iter(parts or ())
    # Things that have a mesh of their own shade the ground as well. Most are round, and so narrower than their box.
    shades = [{
        'position': (x, y + high / 2, z),
        'size': (wide * 0.75, high, min(deep, wide * 0.75)),
        'angles': (0, turn % 360, 0) if turn % 360 else None
    } for mesh, (x, y, z), turn, _, solid in t.props if solid for wide, high, deep in [prop_size(mesh, solid)]]
    named, cores = {}, t.cores
    for kind, all_ in enumerate((t.blocks, t.sheets)):
        for surface, items in all_.items():
            for item in items:
                named.setdefault((surface, surface + str(next(numbers)) if parts else surface), ([], []))[kind].append(item)
    for (surface, name), (blocks, sheets) in named.items():
        _, density, fits, _ = SURFACES[surface]
        files.write(
            folder + name,
            {'LevelMesh': {
                'density': density,
                'fits': fits or None,
                'bothSides': surface in THIN or None,
                'shines': surface == 'Glass' or None,
                'blocks': blocks or None,
                'sheets': sheets or None,
                'standing': shades or None,
                'cores': cores or None,
                'light': folder + 'Light',
                'sun': sun
            }})
        shades = cores = None
        shown.append({
            'name': name,
            'MeshFilter': {
                '_mesh': folder + name
            },
            'MeshRenderer': {
                '_materials': [MATERIAL % surface],
                '_castsShadows': False
            }
        })
    files.remove_others(folder, [name for _, name in named], 'LevelMesh')
    return shown


def prop_size(mesh, solid):
    """The box that people run into, from a prop's radius and height. Only bags lie in a row."""
    radius, height = solid
    return radius * 2, height, 0.45 if 'bags' in mesh.lower() else radius * 2


def casts_shadow(mesh, solid):
    return bool(solid) and mesh not in ('Pine', 'SnowBags') or mesh in ('Palm', 'Lamp', 'Sandbags') or 'Barrel' in mesh


def standing(t, solids=True):
    """What stands around in it."""
    props, counts = [], {}
    for mesh, at, turn, scale, solid in t.props:
        counts[mesh] = counts.get(mesh, 0) + 1
        item = {
            'name': mesh + str(counts[mesh]),
            'position': at,
            'angles': (0, turn % 360, 0),
            'scale': scale if scale != 1 else None,
            'MeshFilter': {
                '_mesh': 'Props/' + mesh
            },
            'MeshRenderer': {
                '_materials': [PROPS[mesh][2]],
                '_castsShadows': None if casts_shadow(mesh, solid) else False
            }
        }
        if solid and solids:
            collider = {'BoxCollider': {'_centre': (0, solid[1] / 2, 0), '_size': prop_size(mesh, solid)}}
            item.update(collider)
            item['children'] = [{'name': 'Hit', 'layer': BULLETS, 'tag': 'SurfaceType/' + PROPS[mesh][1], **collider}]
        props.append(item)
    return props
