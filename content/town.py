"""What levels are built of. All that stands is made of boxes, in metres; surfaces say what they look and sound like."""
import math
import random

import files
import plants
from shapes import block, tube
from letters import stencil

SAND, CREAM, CLAY, BLUE, ROSE = '#DDBF92', '#EAD9B6', '#CB8F66', '#9FBDBB', '#D9A58C'
TRIM, PLINTH, GLASS, PLANK, ROOF = '#F3E8D0', '#B09470', '#35434F', '#9C7047', '#C4694A'
SHUTTERS = ('#3E8F8E', '#8C4A3C', '#5B7F57')
GROUND, PAVING, CONCRETE, STEEL = '#D2BC95', '#C2AE8C', '#BDB6A8', '#7D8A90'

# Panes shine by themselves as far as they aren't opaque.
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
    'Bare': ('Bare', 1, True, 'Brick'),
    'Rust': ('Rust', 1, True, 'Metal'),
    'Mural': ('Mural', 1, True, 'Plaster'),
    'Whale': ('Whale', 1, True, 'Plaster'),
    'Mosaic': ('Mosaic', 1, True, 'Tile'),
    'Tracks': ('Tracks', 0.5, False, 'Ground'),
    'Cloth': (None, 1, False, 'Ground'),
    'Letters': ('Letters', 1, True, 'Plaster'),
}
# Light comes through these, and they are seen from both sides.
THIN = ('Plants', 'Fir', 'Cloth')
# How far off a wall is what is painted on it: so near that nobody looks behind it, which saves triangles.
PAINT = 0.0025


def darker(colour, share=0.68):
    return '#' + ''.join('%02X' % min(round(int(colour[i:i + 2], 16) * share), 255) for i in (1, 3, 5))


class Town:

    def __init__(self, shutters=SHUTTERS, cold=False):
        # Each house has those of the next colour, and windows of the next kind.
        self.shutters, self.houses = shutters, 0
        # Nobody has flowers outside, or cools a room.
        self.cold = cold
        # Where walls have something else above people's heads than windows: x and z.
        self.taken = []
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

    def sheet(self, surface, rows, colours, smooth=1.0):
        """A surface through rows of points, all as long, to be looked at from one side: there each row runs to the right, and the
        next lies above it. The colour is one for all, or one for each point, row after row. Smooth is 0 for facets, 1 for snow."""
        self.sheets[surface].append({
            'points': [tuple(round(v, 3) for v in point) for row in rows for point in row],
            'columns': len(rows[0]),
            'colours': [colours] if isinstance(colours, str) else [tint for row in colours for tint in row],
            'smooth': smooth if smooth != 1 else None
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

    def house(self, x0, x1, z0, z1, height, colour, open_sides='', roof=None, walls='Plaster', bare=(0, 0)):
        """A block of walls with a foot, a rim and, on the sides that people see, windows, doors and what hangs on walls; but for a
        bare part, from one place to another along them."""
        self.box(walls, x0, x1, 0, height, z0, z1, colour)
        self.houses += 1
        for side in open_sides:
            length, put = self.face(side, x0, x1, z0, z1)
            put(0, length, 0, 0.55, 0, 0.07, PLINTH, 'Stone')
            put(0, length, height - 0.35, height + 0.12, 0, 0.14, TRIM)
            put(0, length, height - 0.50, height - 0.40, 0, 0.06, TRIM)
            if walls == 'Plaster' and self.houses % 2:
                # Painted darker as high as hands and shoulders reach.
                put(0, length, 0.55, 1.42, PAINT, PAINT, darker(colour, 0.84)), put(0, length, 1.42, 1.47, PAINT, PAINT, TRIM)
            count = int((length - 1.2) / 3.1)
            floors = max(int((height - 1.5) / 2.7), 0)
            for i in range(count):
                middle = length * (i + 0.5) / count
                if bare[0] < middle < bare[1]:
                    continue
                kind = self.chance.random()
                if kind < 0.24 and floors:
                    self.door(put, middle, floors > 1)
                    ground = 1
                else:
                    ground = 0
                for floor in range(ground, floors):
                    bottom = 1.75 + 2.75 * floor
                    if bottom + 1.7 < height - 0.4 and self.chance.random() > 0.12:
                        self.window(put, middle, bottom, colour, floor)
            for i in range(1, count):
                if walls == 'Plaster' and self.chance.random() < 0.32 and not bare[0] < length * i / count < bare[1]:
                    self.poster(put, length * i / count)
            if count and self.chance.random() < 0.75:
                # Rain runs down a pipe at the corner.
                at = 0.35 if self.chance.random() < 0.5 else length - 0.35
                put(at - 0.05, at + 0.05, 0.1, height - 0.4, 0.04, 0.14, '#8D8A80', 'Plaster')
                for y in (0.9, height * 0.55):
                    put(at - 0.08, at + 0.08, y, y + 0.06, 0, 0.15, '#6E6B63', 'Plaster')
            if walls == 'Plaster' and count and self.chance.random() < 0.55:
                # Here the plaster has fallen off the bricks.
                at, wide, high = 0.4 + (length - 2.6) * self.chance.random(), 1.3 + 0.9 * self.chance.random(), 0.9 + 0.7 * self.chance.random()
                put(at, at + wide, 0.30, 0.30 + high, PAINT * 1.8, PAINT * 1.8, '#B0694A', 'Bare')
        if roof:
            self.box('Tile', x0 - 0.35, x1 + 0.35, height + 0.10, height + 0.34, z0 - 0.35, z1 + 0.35, roof)
            self.box('Tile', x0 + 0.9, x1 - 0.9, height + 0.34, height + 0.62, z0 + 0.9, z1 - 0.9, roof)
        elif walls == 'Plaster' and open_sides:
            # Flat roofs are used as well: one more storey, a hut over the stairs, or a tank.
            x, z = x0 + (x1 - x0) * (0.3 + 0.4 * self.chance.random()), z0 + (z1 - z0) * (0.3 +
                                                                                          0.4 * self.chance.random())
            kind = self.chance.random()
            if kind < 0.28:
                self.upper_storey(x0, x1, z0, z1, height, colour, open_sides)
            elif kind < 0.5:
                self.box('Plaster', x - 1.3, x + 1.3, height, height + 1.9, z - 1.1, z + 1.1, colour, False)
                self.box('Plaster', x - 1.45, x + 1.45, height + 1.9, height + 2.05, z - 1.25, z + 1.25, TRIM, False)
            else:
                for dx, dz in ((-0.5, -0.5), (-0.5, 0.5), (0.5, -0.5), (0.5, 0.5)):
                    self.box('Wood', x + dx - 0.06, x + dx + 0.06, height, height + 0.8, z + dz - 0.06, z + dz + 0.06,
                             PLANK, False)
                self.box('Metal', x - 0.7, x + 0.7, height + 0.8, height + 1.9, z - 0.7, z + 0.7, '#9AA7A8', False)

    def upper_storey(self, x0, x1, z0, z1, low, colour, open_sides):
        """On a part of a roof, so that not all houses end at one height; the rest of it is a terrace."""
        half, other = (x1 - x0) / 2, (z1 - z0) / 2
        sides = (x0 + 0.5, x0 + 0.5 + half, z0 + 0.5, z1 - 0.5) if half > other else (x0 + 0.5, x1 - 0.5, z0 + 0.5, z0 + 0.5 + other)
        self.shape('Plaster', *sides[:2], low, low + 2.5, *sides[2:], darker(colour, 0.93))
        self.shape('Tile', sides[0] - 0.3, sides[1] + 0.3, low + 2.5, low + 2.95, sides[2] - 0.3, sides[3] + 0.3, ROOF, top=(0.86, 0.86))
        for side in open_sides:
            length, put = self.face(side, *sides)
            for i in range(int(length / 2.2)):
                a = length * (i + 0.5) / int(length / 2.2)
                put(a - 0.56, a + 0.56, low + 0.55, low + 1.85, PAINT, PAINT, TRIM), put(a - 0.44, a + 0.44, low + 0.65, low + 1.75, PAINT * 2, PAINT * 2, GLASS, 'Glass')
                put(a - 0.03, a + 0.03, low + 0.65, low + 1.75, PAINT * 3, PAINT * 3, TRIM)
        # A parasol stands on the terrace.
        x, z = (x1 - 1.6, (z0 + z1) / 2) if half > other else ((x0 + x1) / 2, z1 - 1.6)
        self.shape('Wood', x - 0.03, x + 0.03, low, low + 2.3, z - 0.03, z + 0.03, PLANK)
        for turn in (0, 45):
            self.shape('Cloth', x - 1.1, x + 1.1, low + 1.95, low + 2.4, z - 1.1, z + 1.1, ('#D9694A', '#EFE6D2')[turn // 45], top=(0.05, 0.05), angles=(0, turn, 0))

    def leaf(self, x0, x1, height, z, colour=PLANK):
        """One of a gate that is half closed: boards in a frame, with iron bands."""
        self.box('Wood', x0, x1, 0, height, z - 0.1, z + 0.1, colour)
        frame, iron, rise = darker(colour, 0.78), '#3C4044', height - 1.5
        for side in 'NS':
            length, put = self.face(side, x0, x1, z - 0.1, z + 0.1)
            for a, b, low, high in ((0, length, 0, 0.24), (0, length, height - 0.22, height), (0, 0.2, 0.24, height - 0.22), (length - 0.2, length, 0.24, height - 0.22)):
                put(a, b, low, high, 0, 0.05, frame, 'Wood')
            brace = math.hypot(length - 0.3, rise)
            put((length - brace) / 2, (length + brace) / 2, height / 2 - 0.09, height / 2 + 0.09, 0, 0.035, frame, 'Wood',
                turn=math.degrees(math.atan2(rise, length - 0.3)))
            for y in (0.46, height - 0.60):
                put(0.02, length - 0.02, y, y + 0.12, 0, 0.065, iron)
                for i in range(round(length / 0.45)):
                    at = 0.2 + (length - 0.4) * i / (round(length / 0.45) - 1)
                    put(at - 0.03, at + 0.03, y + 0.03, y + 0.09, 0.065 + PAINT, 0.065 + PAINT, '#8A9096', turn=45)


    def poster(self, put, middle):
        """Paper on the wall; some of it has been torn off."""
        count = 1 if self.chance.random() < 0.5 else 2
        middle -= 0.31 * (count - 1)
        for _ in range(count):
            low, ground, drawn = 1.05 + 0.25 * self.chance.random(), *self.chance.choice(
                (('#D8CDB4', '#A8432F'), ('#2F6F73', '#E9D9A8'), ('#C9913A', '#3A3028'), ('#E4DFD2', '#2F5F7F')))
            put(middle - 0.27, middle + 0.27, low, low + 0.78, PAINT * 2, PAINT * 2, ground)
            wide = 0.05 + 0.15 * self.chance.random(), 0.15 * self.chance.random()
            for end, y0, y1 in ((0.20, 0.30, 0.68), (wide[0], 0.16, 0.22), (wide[1], 0.07, 0.12)):
                put(middle - 0.20, middle + end, low + y0, low + y1, PAINT * 3, PAINT * 3, drawn)
            middle += 0.62

    def door(self, put, middle, is_shop):
        """A door in its frame, or the shutter of a shop with a sign over it. None of them opens."""
        tint = self.chance.choice((self.shutter(), PLANK, '#7A4B3A', '#5C6F7C'))
        if is_shop and self.chance.random() < 0.5:
            put(middle - 1.15, middle + 1.15, 0.08, 2.25, 0, 0.05, self.chance.choice(
                ('#8A9AA0', '#A89B86', '#6F8C86')), 'Metal')
            put(middle - 1.30, middle - 1.15, 0, 2.40, 0, 0.12, TRIM), put(middle + 1.15, middle + 1.30, 0, 2.40, 0,
                                                                           0.12, TRIM)
            put(middle - 1.30, middle + 1.30, 2.25, 2.42, 0, 0.16, TRIM)
            if self.houses % 2 and not self.cold:
                self.canopy(put, middle, 1.45, 2.52, self.chance.choice(('#B94B38', '#3E8584', '#CFA04A', '#4F6F94')))
                return
            board = self.chance.choice(('#2F6F73', '#A8432F', '#D9A441', '#3E5878'))
            put(middle - 1.2, middle + 1.2, 2.50, 3.02, 0.02, 0.10, board, 'Wood')
            # The mark of its owner.
            for size, shade, off in ((0.15, '#F2EAD8', 1), (0.09, board, 2)):
                put(middle - size, middle + size, 2.76 - size, 2.76 + size, 0.1 + PAINT * off, 0.1 + PAINT * off, shade, turn=45)
            for way in (-1, 1):
                for y, end in ((2.68, 0.95), (2.80, 0.75)):
                    put(*sorted((middle + way * 0.32, middle + way * end)), y, y + 0.045, 0.1 + PAINT, 0.1 + PAINT, '#F2EAD8')
            return
        put(middle - 0.50, middle + 0.50, 0.10, 2.12, 0, 0.05, tint, 'Wood')
        put(middle - 0.64, middle - 0.50, 0, 2.26, 0, 0.11, TRIM), put(middle + 0.50, middle + 0.64, 0, 2.26, 0, 0.11,
                                                                       TRIM)
        put(middle - 0.70, middle + 0.70, 2.12, 2.30, 0, 0.14, TRIM)
        put(middle - 0.70, middle + 0.70, 0, 0.10, 0, 0.30, PAVING, 'Stone')
        put(middle + 0.34, middle + 0.40, 1.0, 1.14, 0.05, 0.10, '#3A3A3A')
        for y in (0.35, 1.25):
            put(middle - 0.36, middle + 0.28, y, y + 0.70, 0.05, 0.065, tint, 'Wood')
        put(middle - 0.09, middle + 0.09, 2.44, 2.66, 0, 0.16, '#FFF0C8')

    def canopy(self, put, middle, half, low, colour):
        """Striped cloth on a frame over a shop; its edge hangs down."""
        count = max(round(half * 4.4), 3)
        for i in range(count):
            a, b = (middle - half + half * 2 * (i + k) / count for k in (0, 1))
            tint = colour if i % 2 else '#EFE6D2'
            put(a, b, low, low + 0.50, 0.95, 0.975, tint, 'Cloth', lean=-0.94), put(a, b, low - 0.20 - 0.03 * (i % 2), low, 0.965, 0.965, tint, 'Cloth')

    def window(self, put, middle, bottom, colour, floor):
        tint = self.shutter() if colour != BLUE else PLANK
        kind = self.chance.random()
        if self.houses % 3 == 0 and not self.cold:
            return self.tall_window(put, middle, bottom - 0.25, tint if kind < 0.5 else None)
        put(middle - 0.68, middle + 0.68, bottom - 0.12, bottom, 0, 0.16, TRIM)
        put(middle - 0.62, middle + 0.62, bottom + 1.35, bottom + 1.50, 0, 0.10, TRIM)
        if kind < 0.16:
            # Closed against the heat.
            put(middle - 0.52, middle - 0.01, bottom, bottom + 1.35, 0, 0.05, tint, 'Wood')
            put(middle + 0.01, middle + 0.52, bottom, bottom + 1.35, 0, 0.05, tint, 'Wood')
            return
        lit = self.cold and self.chance.random() < 0.6
        put(middle - 0.52, middle + 0.52, bottom, bottom + 1.35, 0, 0.02, LIT if lit else GLASS, 'Glass')
        if not lit and (place := int(middle * 7 + bottom * 3 + self.houses) % 5) < 3:
            # Curtains, drawn back or half closed.
            wide, cloth = (0.16, 0.30, 0.22)[place], ('#E9E2D2', '#D9B98C', '#C9D3CF', '#D8A79A')[self.houses % 4]
            for a in (-0.52, 0.52 - wide):
                put(middle + a, middle + a + wide, bottom + 0.04, bottom + 1.35, 0.02 + PAINT, 0.02 + PAINT, cloth)
        put(middle - 0.03, middle + 0.03, bottom, bottom + 1.35, 0.02, 0.05, TRIM)
        put(middle - 0.52, middle + 0.52, bottom + 0.88, bottom + 0.93, 0.02, 0.045, TRIM)
        if kind < 0.36 and floor == 0:
            # Bars.
            for k in (-0.39, -0.20, 0.20, 0.39):
                put(middle + k - 0.015, middle + k + 0.015, bottom, bottom + 1.35, 0.06, 0.09, '#3C4044')
            put(middle - 0.5, middle + 0.5, bottom + 0.45, bottom + 0.48, 0.055, 0.095, '#3C4044')
        elif kind < 0.52 and floor and not self.cold:
            # A balcony with something green.
            put(middle - 0.95, middle + 0.95, bottom - 0.30, bottom - 0.16, 0, 0.75, TRIM)
            for k in range(9):
                at = middle - 0.90 + 0.225 * k
                put(at - 0.015, at + 0.015, bottom - 0.16, bottom + 0.62, 0.68, 0.71, '#3C4044')
            put(middle - 0.95, middle + 0.95, bottom + 0.60, bottom + 0.66, 0.66, 0.73, '#3C4044')
            plants.box_of_flowers(self, put, middle - 0.7, middle + 0.4, bottom - 0.16, 0.42, 0.64)
        else:
            put(middle - 1.06, middle - 0.56, bottom - 0.02, bottom + 1.38, 0, 0.07, tint, 'Wood')
            put(middle + 0.56, middle + 1.06, bottom - 0.02, bottom + 1.38, 0, 0.07, tint, 'Wood')
            if self.cold:
                # Snow lies on the sill.
                put(middle - 0.66, middle + 0.66, bottom, bottom + 0.07, 0, 0.15, '#F2F6F8', 'Ground')
            elif kind > 0.86:
                # What cools the room behind it.
                put(middle - 0.38, middle + 0.38, bottom - 0.72, bottom - 0.20, 0.04, 0.36, '#D8D5CB')
                put(middle - 0.30, middle + 0.10, bottom - 0.66, bottom - 0.26, 0.36, 0.375, '#5A5F62', 'Metal')
            elif kind > 0.74:
                plants.box_of_flowers(self, put, middle - 0.50, middle + 0.50, bottom - 0.06, 0.16, 0.36)

    def shutter(self):
        return self.shutters[self.houses % len(self.shutters)]

    def tall_window(self, put, middle, bottom, shutter):
        """With a stone frame that is round above."""
        top = bottom + 1.45
        put(middle - 0.62, middle + 0.62, bottom - 0.14, bottom, 0, 0.18, TRIM, top=1.06)
        for way in (-1, 1):
            put(*sorted((middle + way * 0.42, middle + way * 0.56)), bottom, top, 0, 0.09, TRIM)
            if shutter:
                put(*sorted((middle + way * 0.58, middle + way * 0.98)), bottom, top + 0.1, 0, 0.06, shutter, 'Wood')
        put(middle - 0.58, middle + 0.58, top, top + 0.22, 0, 0.085, TRIM, top=0.80)
        put(middle - 0.46, middle + 0.46, top + 0.22, top + 0.42, 0, 0.08, TRIM, top=0.45)
        put(middle - 0.09, middle + 0.09, top + 0.14, top + 0.48, 0, 0.13, TRIM, top=1.5)
        put(middle - 0.42, middle + 0.42, bottom, top, 0, 0.02, GLASS, 'Glass')
        if int(middle * 7 + bottom * 3) % 2:
            put(middle - 0.42, middle + 0.42, bottom + 0.75, top, 0.02 + PAINT, 0.02 + PAINT, '#E9E2D2')
        put(middle - 0.42, middle + 0.42, top, top + 0.20, 0.085, 0.095, GLASS, 'Glass', top=0.72)
        put(middle - 0.025, middle + 0.025, bottom, top + 0.2, 0.02, 0.105, TRIM)
        for y in (0.5, 1.0):
            put(middle - 0.42, middle + 0.42, bottom + y, bottom + y + 0.04, 0.02, 0.045, TRIM)

    def arch(self, x0, x1, z0, z1, height, top, colour, other=None):
        """What a way leads through: a wall on a bow of stones in two colours, which runs out of two pillars."""
        self.box('Stone', x0, x1, height, top, z0, z1, colour)
        along, other = x1 - x0 > z1 - z0, other or darker(colour, 0.84)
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
            aside = min((p[0] + q[0]) / 2 - start, end - (p[0] + q[0]) / 2)
            thick = 0.50 if key else min(0.40, max(aside / max(abs(math.sin(lean)), 0.01), 0.13))
            # Joints stand between the directions of both stones, so that they meet.
            open_ = [((leans[k] - lean) / 2 if 0 <= k < count else 0) for k in (i - 1, i + 1)]
            left, right = thick * math.tan(open_[0]), -thick * math.tan(open_[1])
            u, v = (p[0] + q[0]) / 2 - thick / 2 * math.sin(lean), (p[1] + q[1]) / 2 + thick / 2 * math.cos(lean)
            put(u - size / 2, u + size / 2, v - thick / 2, v + thick / 2, 0.10 if key else 0.035, TRIM if key else (colour, other)[i % 2], 1 + (left + right) / size, math.degrees(lean), (right - left) / 2)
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
        for u0, v0, u1, v1 in STROKES[text]:
            du, dv = (u1 - u0) * size, (v1 - v0) * size
            length, middle = math.hypot(du, dv) + 0.10 * size, ((u0 + u1) / 2 * size, (v0 + v1) / 2 * size)
            turn = math.degrees(math.atan2(dv, du))
            # Which way right is for who reads it.
            if side in 'SN':
                right = 1 if side == 'S' else -1
                at, shape, angles = (x + middle[0] * right, y + middle[1], z), (length, 0.13 * size,
                                                                                0.012), (0, 0, turn * right)
            else:
                right = -1 if side == 'W' else 1
                at, shape, angles = (x, y + middle[1], z + middle[0] * right), (0.012, 0.13 * size,
                                                                                length), (-turn * right, 0, 0)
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
        yaw = self.hang('Plaster', a, b, sag, (0.035, 0.035), colour, parts)
        if cloths:
            for x, y, z in (a, b):
                self.shape('Metal', x - 0.09, x + 0.09, y - 0.10, y + 0.10, z - 0.06, z + 0.06, '#5A5F62')
        for i in range(lamps):
            t = (i + 0.5) / lamps
            x, y, z = (a[k] + (b[k] - a[k]) * t for k in range(3))
            y -= sag * 4 * t * (1 - t) + 0.03
            self.shape('Glass', x - 0.05, x + 0.05, y - 0.13, y, z - 0.05, z + 0.05, ('#FFC56A10', '#FF9A5A10', '#FFE0A010')[i % 3], top=(0.5, 0.5))
        for i, tint in enumerate(cloths):
            t = (i + 1) / (len(cloths) + 1)
            x, y, z = (a[k] + (b[k] - a[k]) * t for k in range(3))
            self.laundry(x, y - sag * 4 * t * (1 - t), z, yaw, tint, i % 3)

    def laundry(self, x, y, z, yaw, tint, kind):
        """A sheet, a shirt or trousers hang down from there."""
        sin, cos = math.sin(math.radians(yaw)), math.cos(math.radians(yaw))

        def hang(start, end, low, high, top=1.0, lean=0.0):
            """Metres along the line and below it."""
            middle = (start + end) / 2
            self.shape('Cloth', x + middle * sin - 0.012, x + middle * sin + 0.012, y - high, y - low, z + middle * cos - (end - start) / 2,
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

    def manhole(self, x, z, layer=2):
        for i in range(3):
            self.patch('Plaster', x - 0.40, x + 0.40, z - 0.107, z + 0.107, '#4A4F52', layer, 60 * i), self.patch('Plaster', x - 0.34, x + 0.34, z - 0.20, z + 0.20, '#63696B', layer + 1, 60 * i)
        for i in (-1, 0, 1):
            self.patch('Plaster', x - 0.22, x + 0.22, z - 0.03 + 0.12 * i, z + 0.03 + 0.12 * i, '#3A3F42', layer + 2)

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
        half, kind = size / 2, round(abs(x * 5.3 + z * 7.7 + y * 3)) % 7
        colour = ('#C08B55', '#B07C4C', '#CB9A62', '#8D9270', '#C08B55', '#83979E', '#B98652')[kind]
        if not turn and size > 1.1:
            # This side up, and a number.
            for side in 'SE' if kind % 2 else 'NW':
                sides = x - half, x + half, z - half, z + half
                length, put = self.face(side, *sides)
                for at in (0.74, 0.84):
                    put(length * at - 0.014, length * at + 0.014, y + size * 0.64, y + size * 0.76, PAINT, PAINT, '#2E3236')
                    put(length * at - 0.045, length * at + 0.045, y + size * 0.76, y + size * 0.81, PAINT, PAINT, '#2E3236', top=0.05)
                stencil(self, side, sides, length * 0.30, y + size * 0.20, size * 0.09, '%03d' % (abs(round(x * 37 + z * 11)) % 1000), '#2E3236')
        self.box('Crate', x - half, x + half, y, y + size, z - half, z + half, colour, True, (0, turn, 0))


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
                'size': (reach / math.cos(lean), 0.035, b - a),
                'angles': (0, 0, math.degrees(lean) * way),
                'colour': colours[i % 2]
            })
            # The edge hangs down.
            self.box('Cloth', far - 0.015, far + 0.015, y - 0.24 + 0.04 * (i % 2), y + 0.01, a, b, colours[i % 2],
                     False)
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


def bags(light='#C9B184', dark='#BDA478'):
    parts = []
    for row, (count, y) in enumerate(((4, 0.11), (4, 0.31), (3, 0.51))):
        for i in range(count):
            x = (i - (count - 1) / 2) * 0.42
            parts.append(
                tube([(-0.22, 0.06, 0.05), (-0.16, 0.16, 0.105), (0.16, 0.16, 0.105), (0.22, 0.06, 0.05)], (x, y, 0),
                     light if (i + row) % 2 else dark, (0, 90 + (i * 7 + row * 5) % 9 - 4, 0),
                     10,
                     0.35,
                     pattern=0.45))
    return parts


def palm():
    """Its trunk is rough with the feet of old leaves, ring over ring; those that fell last are left below the crown."""
    trunk = []
    for i in range(10):
        low, high, wide = 0.38 * i - 0.03, 0.38 * (i + 1), 0.172 - 0.0077 * i
        # It bends to one side, further up more, and stands on a thick foot.
        foot = 0.09 if i == 0 else 0
        trunk.append({**tube([(low, wide + foot, wide + foot, 0.0578 * low * low, 0), (high, wide + 0.022, wide + 0.022, 0.0578 * high * high, 0)], (0, 0, 0),
                             ('#A47F56', '#98744D', '#AD8960')[i % 3], (-90, 0, 0), 6, pattern=0.3), 'capped': False})
    top = (0.0129 * 64, 3.80, 0)
    feet = [tube([(0, 0.055, 0.03), (0.34, 0.035, 0.02)], (top[0] + 0.13 * math.cos(a), 3.46 + 0.07 * (k % 2), 0.13 * math.sin(a)), '#A5824F', (-72, 90 - math.degrees(a), 0), 3, pattern=0.5, last=0)
            for k, a in enumerate(2 * math.pi * k / 7 for k in range(7))]
    return [
        *trunk,
        tube([(-0.30, 0.13, 0.13), (0, 0.21, 0.21), (0.22, 0.10, 0.10)], top, '#8A7444', (-90, 0, 0), 6, pattern=0.5), *feet
    ]


def pot():
    """Of clay, filled with earth."""
    return [
        tube([(0, 0.11, 0.11), (0.22, 0.17, 0.17), (0.26, 0.19, 0.19), (0.31, 0.19, 0.19), (0.31, 0.155, 0.155), (0.27, 0.15, 0.15)], (0, 0, 0),
             '#B5694A', (-90, 0, 0), 8, pattern=0.5)
    ]


def fruit(colour, other):
    """In a flat box."""
    parts = [block((0.52, 0.03, 0.38), (0, 0.02, 0), '#A67C4E', pattern=0.6)]
    parts += [block((0.52, 0.13, 0.02), (0, 0.07, z), '#B98D5C', pattern=0.6) for z in (-0.18, 0.18)]
    parts += [block((0.02, 0.13, 0.38), (x, 0.07, 0), '#B98D5C', pattern=0.6) for x in (-0.25, 0.25)]
    for i in range(12):
        x, z = -0.18 + 0.12 * (i % 4), -0.11 + 0.11 * (i // 4)
        parts.append(
            tube([(-0.05, 0.026, 0.026), (0.004, 0.060, 0.060),
                  (0.052, 0.022, 0.022)], (x + 0.03 * (i // 4 % 2) - 0.015, 0.105 + 0.018 * ((i * 7) % 3), z),
                 colour if i % 5 else other, (-90, 0, 0), 5))
    return parts


def tyres():
    return [{
        **tube([(0, 0.22, 0.22), (0.02, 0.32, 0.32), (0.10, 0.345, 0.345), (0.18, 0.32, 0.32), (0.20, 0.22, 0.22),
                (0.16, 0.19, 0.19), (0.04, 0.19, 0.19)], (0.03 * (i % 2), 0.20 * i, 0.02 * i),
               '#2C2D2E', (-90, 0, 0),
               14,
               pattern=0.5), 'capped':
            False
    } for i in range(3)]


def dome():
    """On a tower: glazed, on a ring of stone, with gilded balls on its top."""
    return [
        tube([(0, 1.28, 1.28), (0.22, 1.34, 1.34), (0.26, 1.24, 1.24)], (0, 0, 0), '#EADFC8', (-90, 0, 0), 12, pattern=0.3),
        tube([(0.24, 1.16, 1.16), (0.55, 1.25, 1.25), (0.90, 1.20, 1.20), (1.25, 0.98, 0.98), (1.55, 0.62, 0.62), (1.86, 0.16, 0.16)], (0, 0, 0),
             '#4F9C96', (-90, 0, 0), 12, pattern=0.12),
        *(tube([(0, 0.03, 0.03), (size, size, size), (2 * size, 0.03, 0.03)], (0, y, 0), '#D9A63E', (-90, 0, 0), 5) for y, size in ((1.82, 0.14), (2.08, 0.08)))
    ]




def barrel(colour):
    return [
        tube([(0, 0.285, 0.285), (0.03, 0.30, 0.30), (0.30, 0.29, 0.29), (0.32, 0.305, 0.305), (0.34, 0.29, 0.29),
              (0.60, 0.29, 0.29), (0.62, 0.305, 0.305), (0.64, 0.29, 0.29), (0.91, 0.30, 0.30), (0.94, 0.285, 0.285)],
             (0, 0, 0), colour, (-90, 0, 0), 16),
        # Its lid lies deeper than the rim.
        tube([(0.935, 0.262, 0.262), (0.946, 0.262, 0.262)], (0, 0, 0), '#2E3234', (-90, 0, 0), 16, last=1),
        tube([(0.945, 0.045, 0.045), (0.962, 0.040, 0.040)], (0.15, 0, 0), '#8D8F8C', (-90, 0, 0), 8, last=0),
        tube([(0.40, 0.292, 0.292), (0.54, 0.292, 0.292)], (0, 0, 0), '#D8D2C2', (-90, 0, 0), 16, last=1)
    ]


def lamp():
    return [
        tube([(0, 0.10, 0.10), (0.25, 0.08, 0.08), (0.3, 0.045, 0.045), (3.2, 0.035, 0.035)], (0, 0, 0), '#3C4248',
             (-90, 0, 0), 8),
        block((0.5, 0.05, 0.05), (0.2, 3.2, 0), '#3C4248', 0.01),
        tube([(0, 0.16, 0.16), (0.16, 0.09, 0.09)], (0.4, 3.0, 0), '#3C4248', (-90, 0, 0), 8),
        tube([(0, 0.08, 0.08), (0.06, 0.11, 0.11)], (0.4, 2.94, 0), '#FFF0C0', (-90, 0, 0), 8)
    ]


# What stands around, what bullets find it made of, and what it looks like.
PAINTED, WOVEN = 'Weapons/Material', 'Characters/Cloth'
PROPS = {
    'Palm': (palm, 'Wood', WOVEN),
    'BarrelRed': (lambda: barrel('#B84A36'), 'Metal', PAINTED),
    'BarrelBlue': (lambda: barrel('#3B7488'), 'Metal', PAINTED),
    'Sandbags': (bags, 'Ground', WOVEN),
    'Lamp': (lamp, 'Metal', PAINTED),
    'Pot': (pot, 'Tile', WOVEN),
    'FruitRed': (lambda: fruit('#B9402F', '#D98A3A'), 'Wood', WOVEN),
    'FruitGreen': (lambda: fruit('#7E9E3C', '#A9B84A'), 'Wood', WOVEN),
    'FruitYellow': (lambda: fruit('#DDA035', '#C9752E'), 'Wood', WOVEN),
    'Tyres': (tyres, 'Ground', WOVEN),
    'Dome': (dome, 'Metal', WOVEN)
}

# Layers of the client.
BULLETS, OCCLUDERS, AMBIENT_ZONES, DECALS, OUT_OF_REACH = 14, 16, 20, 23, 26

MATERIAL = 'Levels/Materials/%s'


def meshes(t, folder, sun, parts=None):
    """Writes the blocks, by surface and part, and gives the objects that show them. Each block has the number of its part; without
    them each surface is one. The angles of the sun are what their light depends on."""
    shown, numbers = [], iter(parts or ())
    # Things that have a mesh of their own shade the ground as well.
    shades = [{
        'position': (x, y + solid[1] / 2, z),
        'size': (solid[0] * 1.5, solid[1], (0.3 if 'bags' in mesh.lower() else solid[0]) * 1.5),
        'angles': (0, turn % 360, 0) if turn % 360 else None
    } for mesh, (x, y, z), turn, _, solid in t.props if solid]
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
            radius, height = solid
            collider = {
                'BoxCollider': {
                    '_centre': (0, height / 2, 0),
                    '_size': (radius * 2, height, radius * 2 if 'bags' not in mesh.lower() else 0.45)
                }
            }
            item.update(collider)
            item['children'] = [{'name': 'Hit', 'layer': BULLETS, 'tag': 'SurfaceType/' + PROPS[mesh][1], **collider}]
        props.append(item)
    return props
