"""What levels are built of. All that stands is made of boxes, in metres; surfaces say what they look and sound like."""
import math
import random

import files
from shapes import block, tube

SAND, CREAM, CLAY, BLUE, ROSE = '#DDBF92', '#EAD9B6', '#CB8F66', '#9FBDBB', '#D9A58C'
TRIM, PLINTH, SHUTTER, GLASS, PLANK, ROOF = '#F3E8D0', '#B09470', '#3E8F8E', '#35434F', '#9C7047', '#C4694A'
GROUND, PAVING, CONCRETE, STEEL = '#D2BC95', '#C2AE8C', '#BDB6A8', '#7D8A90'

# Surface: texture, its repeats in a metre, whether it fits each side, and the tag that steps and bullets go by.
SURFACES = {
    'Ground': ('Ground', 0.25, False, 'Ground'),
    'Paving': ('Paving', 0.4, False, 'Tile'),
    'Plaster': ('Plaster', 0.25, False, 'Plaster'),
    'Stone': ('Stone', 0.5, False, 'Brick'),
    'Brick': ('Brick', 0.5, False, 'Brick'),
    'Rock': ('Ground', 0.14, False, 'Concrete'),
    'Concrete': ('Concrete', 0.35, False, 'Concrete'),
    'Wood': ('Wood', 0.8, False, 'Wood'),
    'Tile': ('Tile', 0.5, False, 'Tile'),
    'Metal': ('Metal', 0.5, False, 'Metal'),
    'Crate': ('Crate', 1, True, 'Wood'),
}


class Town:

    def __init__(self, shutter=SHUTTER):
        self.shutter = shutter
        self.blocks = {name: [] for name in SURFACES}
        self.solids = []
        self.slopes = []
        self.props = []
        self.chance = random.Random(4)

    def box(self, surface, x0, x1, y0, y1, z0, z1, colour, solid=True, angles=(0, 0, 0)):
        at, size = ((x0 + x1) / 2, (y0 + y1) / 2, (z0 + z1) / 2), (x1 - x0, y1 - y0, z1 - z0)
        self.blocks[surface].append(
            {'position': at, 'size': size, 'angles': angles if any(angles) else None, 'colour': colour})
        if solid:
            self.solids.append((surface, at, size, angles))

    def house(self, x0, x1, z0, z1, height, colour, open_sides='', roof=None, walls='Plaster'):
        """A block of walls with a foot, a rim and, on the sides that people see, windows."""
        self.box(walls, x0, x1, 0, height, z0, z1, colour)
        for side in open_sides:
            # Along the side: a point on it, how long it is, and the ways along and out.
            start, length, along, out = {
                'S': ((x0, z0), x1 - x0, (1, 0), (0, -1)), 'N': ((x0, z1), x1 - x0, (1, 0), (0, 1)),
                'W': ((x0, z0), z1 - z0, (0, 1), (-1, 0)), 'E': ((x1, z0), z1 - z0, (0, 1), (1, 0))
            }[side]

            def band(a, b, y0, y1, depth, tint, surface='Plaster'):
                p = [start[i] + along[i] * a for i in (0, 1)]
                q = [start[i] + along[i] * b + out[i] * depth for i in (0, 1)]
                self.box(surface, min(p[0], q[0]), max(p[0], q[0]), y0, y1, min(p[1], q[1]), max(p[1], q[1]), tint,
                         False)

            band(0, length, 0, 0.55, 0.07, PLINTH, 'Stone')
            band(0, length, height - 0.35, height + 0.12, 0.14, TRIM)
            count = int((length - 1.2) / 3.1)
            for floor in range(max(int((height - 1.5) / 2.7), 0)):
                for i in range(count):
                    middle = length * (i + 0.5) / count
                    if self.chance.random() < 0.18:
                        continue
                    bottom = 1.75 + 2.75 * floor
                    if bottom + 1.7 > height - 0.4:
                        continue
                    band(middle - 0.52, middle + 0.52, bottom, bottom + 1.35, 0.03, GLASS, 'Wood')
                    band(middle - 0.62, middle + 0.62, bottom + 1.35, bottom + 1.50, 0.10, TRIM)
                    band(middle - 0.68, middle + 0.68, bottom - 0.12, bottom, 0.16, TRIM)
                    band(middle - 0.03, middle + 0.03, bottom, bottom + 1.35, 0.05, TRIM)
                    tint = self.shutter if colour != BLUE else PLANK
                    band(middle - 1.08, middle - 0.58, bottom - 0.02, bottom + 1.38, 0.07, tint, 'Wood')
                    band(middle + 0.58, middle + 1.08, bottom - 0.02, bottom + 1.38, 0.07, tint, 'Wood')
        if roof:
            self.box('Tile', x0 - 0.35, x1 + 0.35, height + 0.10, height + 0.34, z0 - 0.35, z1 + 0.35, roof)
            self.box('Tile', x0 + 0.9, x1 - 0.9, height + 0.34, height + 0.62, z0 + 0.9, z1 - 0.9, roof)

    def arch(self, x0, x1, z0, z1, height, top, colour):
        """What a way leads through: a wall over it."""
        self.box('Stone', x0, x1, height, top, z0, z1, colour)
        self.box('Plaster', x0 - 0.05, x1 + 0.05, top, top + 0.22, z0 - 0.12, z1 + 0.12, TRIM, False)

    def crate(self, x, z, size=1.2, y=0.0, turn=0.0, colour='#C08B55'):
        half = size / 2
        self.box('Crate', x - half, x + half, y, y + size, z - half, z + half, colour, True, (0, turn, 0))

    def container(self, x, z, colour, along='z', y=0.0, count=1):
        """As ships carry them, one on the other."""
        for level in range(count):
            low, half, long_ = y + 2.6 * level, 1.22, 3.05
            dx, dz = (half, long_) if along == 'z' else (long_, half)
            tint = colour if isinstance(colour, str) else colour[level]
            self.box('Metal', x - dx, x + dx, low, low + 2.58, z - dz, z + dz, tint)
            # Its frame stands out at both ends.
            for end in (-1, 1):
                ex, ez = (0, end * (long_ - 0.08)) if along == 'z' else (end * (long_ - 0.08), 0)
                wx, wz = (half + 0.03, 0.11) if along == 'z' else (0.11, half + 0.03)
                self.box('Metal', x + ex - wx, x + ex + wx, low, low + 2.6, z + ez - wz, z + ez + wz, STEEL, False)

    def cliff(self, x0, x1, z0, z1, height, colour, cover):
        """Rocks, each of its own height and depth, with snow or grass on them. The side towards the middle is uneven."""
        along = x1 - x0 > z1 - z0
        start, end = (x0, x1) if along else (z0, z1)
        while start < end - 0.1:
            stop = min(start + 2.5 + 3.5 * self.chance.random(), end)
            if end - stop < 2:
                stop = end
            top, out = height * (0.7 + 0.6 * self.chance.random()), 0.9 * self.chance.random()
            a, b = (z0, z1) if along else (x0, x1)
            a, b = (a, b + out) if b <= 0 else (a - out, b)
            for low, high, back in ((0, top * 0.45, 0), (top * 0.45, top, 0.5 + out)):
                near, far = (a, b - back) if b <= 0 else (a + back, b)
                sides = (start, stop, near, far) if along else (near, far, start, stop)
                self.box('Rock', sides[0], sides[1], low, high, sides[2], sides[3], colour)
                self.box('Ground', sides[0], sides[1], high, high + 0.22, sides[2], sides[3], cover, False)
            start = stop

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

    def prop(self, mesh, x, z, y=0.0, turn=0.0, scale=1.0, solid=None):
        self.props.append((mesh, (x, y, z), turn, scale, solid))

    def awning(self, x0, x1, z0, z1, y, colours):
        """Striped cloth on poles."""
        count = max(int((x1 - x0) / 0.5), 1)
        for i in range(count):
            a, b = x0 + (x1 - x0) * i / count, x0 + (x1 - x0) * (i + 1) / count
            self.box('Plaster', a, b, y, y + 0.05, z0, z1, colours[i % 2], False, (-9, 0, 0))


def bags(light='#C9B184', dark='#BDA478'):
    parts = []
    for row, (count, y) in enumerate(((4, 0.11), (4, 0.31), (3, 0.51))):
        for i in range(count):
            x = (i - (count - 1) / 2) * 0.42
            parts.append(
                tube([(-0.22, 0.06, 0.05), (-0.16, 0.16, 0.105), (0.16, 0.16, 0.105), (0.22, 0.06, 0.05)], (x, y, 0),
                     light if (i + row) % 2 else dark, (0, 90 + (i * 7 + row * 5) % 9 - 4, 0), 8, 0.35))
    return parts


def palm():
    trunk = [(0.42 * i, 0.17 - 0.008 * i - (0.02 if i % 2 else 0), 0.17 - 0.008 * i - (0.02 if i % 2 else 0),
              0.010 * i * i, 0) for i in range(10)]
    parts = [tube(trunk, (0, 0, 0), '#9A7650', (-90, 0, 0), 7)]
    top = (0.010 * 81, 3.78, 0)
    for i in range(9):
        turn = i * 40 + (i % 2) * 9
        rise = -26 if i % 3 else -46
        leaf = [(0, 0.05, 0.02), (0.45, 0.24, 0.025, 0, 0.04), (1.0, 0.25, 0.02, 0, -0.08),
                (1.6, 0.14, 0.015, 0, -0.42), (2.0, 0.02, 0.01, 0, -0.80)]
        parts.append(tube(leaf, top, '#6F9A4A' if i % 2 else '#5C8842', (rise, turn, 0), 4))
    return parts


def pine():
    trunk = tube([(0, 0.16, 0.16), (1.2, 0.12, 0.12)], (0, 0, 0), '#7A5A40', (-90, 0, 0), 7)
    parts = [trunk]
    for i in range(4):
        low, wide = 0.8 + 0.95 * i, 1.25 - 0.26 * i
        # Snow lies on the upper side of each layer.
        parts.append(tube([(0, wide, wide), (1.35, 0.08, 0.08)], (0, low, 0), '#3F6650', (-90, 20 * i, 0), 8))
        parts.append(tube([(0.32, wide * 0.72, wide * 0.72), (1.4, 0.09, 0.09)], (0, low + 0.03, 0), '#E8F0F4', (-90, 20 * i, 0),
                          8))
    return parts


def bollard():
    return [tube([(0, 0.20, 0.20), (0.42, 0.15, 0.15), (0.46, 0.24, 0.24), (0.60, 0.22, 0.22)], (0, 0, 0), '#2F3439',
                 (-90, 0, 0), 10)]


def barrel(colour):
    return [
        tube([(0, 0.285, 0.285), (0.03, 0.30, 0.30), (0.30, 0.29, 0.29), (0.32, 0.305, 0.305), (0.34, 0.29, 0.29),
              (0.60, 0.29, 0.29), (0.62, 0.305, 0.305), (0.64, 0.29, 0.29), (0.91, 0.30, 0.30), (0.94, 0.285, 0.285)],
             (0, 0, 0), colour, (-90, 0, 0), 12),
        block((0.08, 0.02, 0.08), (0.15, 0.945, 0), '#3A3F45', 0.005)
    ]


def lamp():
    return [
        tube([(0, 0.10, 0.10), (0.25, 0.08, 0.08), (0.3, 0.045, 0.045), (3.2, 0.035, 0.035)], (0, 0, 0), '#3C4248',
             (-90, 0, 0), 8),
        block((0.5, 0.05, 0.05), (0.2, 3.2, 0), '#3C4248', 0.01),
        tube([(0, 0.16, 0.16), (0.16, 0.09, 0.09)], (0.4, 3.0, 0), '#3C4248', (-90, 0, 0), 8),
        tube([(0, 0.08, 0.08), (0.06, 0.11, 0.11)], (0.4, 2.94, 0), '#FFF0C0', (-90, 0, 0), 8)
    ]


# What stands around, and what bullets find it made of.
PROPS = {
    'Palm': (palm, 'Wood'), 'Pine': (pine, 'Wood'), 'BarrelRed': (lambda: barrel('#C4503A'), 'Metal'),
    'BarrelBlue': (lambda: barrel('#3F7F94'), 'Metal'), 'Sandbags': (bags, 'Ground'),
    'SnowBags': (lambda: bags('#E9F0F4', '#D5E0E8'), 'Ground'), 'Lamp': (lamp, 'Metal'), 'Bollard': (bollard, 'Metal')
}

# Layers of the client.
BULLETS, OCCLUDERS, AMBIENT_ZONES, DECALS = 14, 16, 20, 23

MATERIAL = 'Levels/Materials/%s'


def meshes(t, folder):
    """Writes the blocks, by surface, and gives the objects that show them."""
    shown = []
    # Things that have a mesh of their own shade the ground as well.
    shades = [{'position': (x, y + solid[1] / 2, z), 'size': (solid[0] * 1.5, solid[1], (0.3 if 'bags' in mesh.lower() else solid[0]) * 1.5),
               'angles': (0, turn % 360, 0) if turn % 360 else None}
              for mesh, (x, y, z), turn, _, solid in t.props if solid]
    for surface, blocks in t.blocks.items():
        if not blocks:
            continue
        _, density, fits, _ = SURFACES[surface]
        files.write(folder + surface, {'LevelMesh': {'density': density, 'fits': fits or None, 'blocks': blocks, 'standing': shades or None}})
        shades = None
        shown.append({
            'name': surface, 'MeshFilter': {'_mesh': folder + surface},
            'MeshRenderer': {'_materials': [MATERIAL % surface], '_castsShadows': False}
        })
    return shown


def standing(t, solids=True):
    """What stands around in it."""
    props = []
    for mesh, at, turn, scale, solid in t.props:
        item = {
            'name': mesh, 'position': at, 'angles': (0, turn % 360, 0), 'scale': scale if scale != 1 else None,
            'MeshFilter': {'_mesh': 'Props/' + mesh}, 'MeshRenderer': {'_materials': ['Characters/Material']}
        }
        if solid and solids:
            radius, height = solid
            collider = {'BoxCollider': {
                '_centre': (0, height / 2, 0), '_size': (radius * 2, height, radius * 2 if 'bags' not in mesh.lower() else 0.45)
            }}
            item.update(collider)
            item['children'] = [{'name': 'Hit', 'layer': BULLETS, 'tag': 'SurfaceType/' + PROPS[mesh][1], **collider}]
        props.append(item)
    return props
