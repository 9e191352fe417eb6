"""A town in the sun: two bomb sites, three ways to each, and a market street in the middle.

South (-z) is where the attackers begin, north (+z) the defenders. The plan is in metres; all that stands is made of boxes."""
import math
import random

import files
import textures
from shapes import block, tube

SAND, CREAM, CLAY, BLUE, ROSE = '#DDBF92', '#EAD9B6', '#CB8F66', '#9FBDBB', '#D9A58C'
TRIM, PLINTH, SHUTTER, GLASS, PLANK, ROOF = '#F3E8D0', '#B09470', '#3E8F8E', '#35434F', '#9C7047', '#C4694A'
GROUND, PAVING, CONCRETE, STEEL = '#D2BC95', '#C2AE8C', '#BDB6A8', '#7D8A90'

# Surface: texture, its repeats in a metre, whether it fits each side, and the tag that steps and bullets go by.
SURFACES = {
    'Ground': ('Ground', 0.25, False, 'Ground'),
    'Paving': ('Concrete', 0.5, False, 'Tile'),
    'Plaster': ('Plaster', 0.25, False, 'Plaster'),
    'Stone': ('Stone', 0.5, False, 'Brick'),
    'Concrete': ('Concrete', 0.35, False, 'Concrete'),
    'Wood': ('Wood', 0.8, False, 'Wood'),
    'Tile': ('Tile', 0.5, False, 'Tile'),
    'Metal': ('Metal', 0.5, False, 'Metal'),
    'Crate': ('Crate', 1, True, 'Wood'),
}


class Town:

    def __init__(self):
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

    def house(self, x0, x1, z0, z1, height, colour, open_sides='', roof=None):
        """A block of walls with a foot, a rim and, on the sides that people see, windows."""
        self.box('Plaster', x0, x1, 0, height, z0, z1, colour)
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
                    tint = SHUTTER if colour != BLUE else PLANK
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


def town():
    t = Town()
    t.box('Ground', -34, 34, -1, 0, -34, 34, GROUND)
    # Paving along the ways.
    for x0, x1, z0, z1 in ((-4, 4, -17, 16), (-12, 12, 16.5, 26), (10, 24.5, 2, 14), (-24.5, -9, 1, 14)):
        t.box('Paving', x0, x1, 0, 0.03, z0, z1, PAVING, False)

    # Around the town.
    t.house(-34, -25, -34, -14, 7.2, CLAY, 'E')
    t.house(-34, -25.5, -14, 2, 5.6, SAND, 'E', ROOF)
    t.house(-34, -25, 2, 16, 8.0, CREAM, 'E')
    t.house(-34, -21, 16, 34, 6.4, ROSE, 'ES')
    t.house(25, 34, -34, -12, 6.8, CREAM, 'W')
    t.house(25.5, 34, -12, 3, 8.2, ROSE, 'W', ROOF)
    t.house(25, 34, 3, 15, 6.0, SAND, 'W')
    t.house(21, 34, 15, 34, 7.4, BLUE, 'WS')
    t.house(-25, -6, -34, -27, 6.2, SAND, 'N')
    t.house(-6, 8, -34, -26.5, 7.8, BLUE, 'N')
    t.house(8, 25, -34, -27, 5.8, CLAY, 'N', ROOF)
    t.house(-21, -5, 26.5, 34, 7.0, CREAM, 'S')
    t.house(-5, 9, 27, 34, 8.4, CLAY, 'S')
    t.house(9, 21, 26.5, 34, 6.2, SAND, 'S', ROOF)

    # Between the long way to A and the street; the short way to A cuts through.
    t.house(4, 17.5, -16, -3.5, 6.6, SAND, 'NSEW')
    t.house(4, 10, 0.5, 11.5, 5.4, CLAY, 'NSEW', ROOF)
    t.house(8, 17.5, -21.5, -16, 4.6, CREAM, 'SWE')
    # Between the street and B, with a covered way behind it.
    t.house(-16.5, -4, -16, -2.5, 7.0, ROSE, 'NSEW')
    t.house(-9, -4, 1.5, 11.5, 5.8, CREAM, 'NSEW')
    t.house(-16.5, -8, -21.5, -16, 5.0, BLUE, 'SWE', ROOF)
    # Between the sites and the defenders.
    t.house(4, 9, 14.5, 20, 4.8, BLUE, 'NSEW')
    t.house(-9, -4, 14.5, 20, 5.2, SAND, 'NSEW', ROOF)

    # The street: gates at both ends and a market.
    t.arch(-4, 4, -16.6, -15.6, 3.0, 4.6, CREAM)
    t.arch(-4, 4, 11.6, 12.6, 3.0, 4.4, CREAM)
    t.box('Wood', -4, -1.6, 0, 3.0, -16.2, -16.0, PLANK)
    t.awning(1.4, 3.95, -9.6, -7.0, 2.3, ('#E9E2D2', '#C4543F'))
    t.awning(-3.95, -1.5, -2.2, 0.6, 2.4, ('#E9E2D2', '#3E8F8E'))
    t.box('Wood', 1.9, 3.7, 0, 0.9, -9.2, -7.6, PLANK)
    t.box('Wood', -3.7, -2.0, 0, 0.9, -1.7, 0.2, PLANK)
    t.crate(2.4, -3.9, 1.15, turn=8), t.crate(3.3, -2.9, 0.8), t.crate(-2.9, 5.8, 1.25,
                                                                       turn=-6), t.crate(-2.7, 5.8, 0.85, 1.25, 20)

    # Site A: a raised square with steps from the long way and from the short one.
    t.box('Stone', 12, 24.5, 0, 1.0, 5.5, 13.5, CREAM)
    t.box('Paving', 12, 24.5, 1.0, 1.03, 5.5, 13.5, PAVING, False)
    t.steps(19, 24, 3.0, 5.5, 1.0, 'N')
    t.steps(10.0, 12, 6.5, 10.0, 1.0, 'E')
    t.box('Stone', 12, 18.6, 1.0, 1.75, 5.5, 5.85, TRIM)
    t.crate(15.2, 9.3, 1.5, 1.0), t.crate(16.7, 9.6, 1.5, 1.0), t.crate(15.9, 9.4, 1.2, 2.5,
                                                                        15), t.crate(22.6, 11.8, 1.4, 1.0, 9)
    t.box('Metal', 12.2, 14.4, 1.0, 3.3, 11.6, 13.5, '#5E8C86')
    t.crate(19.5, -6.5, 1.3), t.crate(20.7, -6.2, 1.3, turn=5), t.crate(23.7, -13.4, 1.5)

    # The long way has a low wall and a gate.
    t.arch(17.5, 25, -16.5, -15.5, 3.3, 4.8, SAND)
    t.box('Stone', 22.2, 25, 0, 1.05, -1.2, -0.8, TRIM)

    # Site B: a yard with columns, a fountain and a container.
    for x, z in ((-23.4, 3.2), (-19.0, 3.2), (-14.6, 3.2), (-10.4, 3.2)):
        t.box('Stone', x - 0.3, x + 0.3, 0, 3.2, z - 0.3, z + 0.3, TRIM)
    t.box('Tile', -25, -9, 3.2, 3.42, 1.0, 4.0, ROOF)
    t.box('Stone', -18.6, -15.4, 0, 0.6, 7.4, 10.6, TRIM)
    t.box('Stone', -17.3, -16.7, 0.6, 1.9, 8.7, 9.3, CREAM)
    t.box('Stone', -17.7, -16.3, 1.9, 2.1, 8.3, 9.7, TRIM)
    t.box('Metal', -24.6, -22.2, 0, 2.4, 8.0, 13.6, '#B5563C')
    t.crate(-21.2, 12.7, 1.4), t.crate(-11.2, 12.4, 1.4, turn=12), t.crate(-11.0, 11.0, 1.1, turn=-5), t.crate(-13.0,
                                                                                                               6.4,
                                                                                                               1.2,
                                                                                                               turn=40)
    # The covered way to B.
    t.box('Concrete', -25.5, -16.5, 3.1, 3.5, -13, -3.5, CONCRETE)
    t.box('Concrete', -25.5, -23.6, 0, 3.1, -13.3, -12.7, SAND), t.box('Concrete', -18.4, -16.5, 0, 3.1, -13.3, -12.7,
                                                                       SAND)
    t.crate(-17.6, -8.4, 1.2), t.crate(-24.6, -5.2, 1.3)

    # The defenders' square and the attackers' yard.
    t.box('Concrete', -2.2, 2.2, 0, 1.1, 20.6, 21.2, TRIM)
    t.crate(8.0, 22.6, 1.3), t.crate(-8.6, 23.4, 1.3, turn=9), t.crate(5.2, -24.8, 1.4), t.crate(-5.6,
                                                                                                 -24.2,
                                                                                                 1.2,
                                                                                                 turn=14)
    t.box('Metal', -13.8, -11.4, 0, 2.4, -26.4, -21.2, '#4F7F92')

    for x, z, turn, size in ((10.8, 3.6, 0, 1.0), (-12.2, 9.0, 80, 1.15), (11.4, 17.6, 30, 1.1),
                             (-11.0, 18.2, 200, 0.95), (20.2, -24.6, 10, 1.2), (-20.8, -24.0, 140, 1.1),
                             (-6.4, 24.8, 60, 1.0), (23.6, 1.4, 250, 0.9)):
        t.prop('Palm', x, z, turn=turn, scale=size, solid=(0.3, 4.0))
    for x, z, kind in ((9.3, -22.6, 'Red'), (9.9, -23.1, 'Blue'), (18.2, -2.4, 'Blue'), (-15.9, -1.6, 'Red'),
                       (-10.0, 0.6, 'Blue'), (3.4, 10.6, 'Red'), (24.0, 6.2, 'Red'), (-3.3, -13.4, 'Blue')):
        t.prop('Barrel' + kind, x, z, 1.0 if (x, z) == (24.0, 6.2) else 0.0, turn=x * 40, solid=(0.3, 0.95))
    for x, z, y, turn in ((13.4, 6.6, 1.0, 0), (21.4, 13.0, 1.0, 90), (-13.4, 12.6, 0, 20), (1.0, 13.9, 0, 90),
                          (0.2, 20.2, 0, 0), (21.0, -11.2, 0, 90)):
        t.prop('Sandbags', x, z, y, turn, solid=(0.8, 0.7))
    for x, z in ((-3.6, 8.9), (3.6, -12.2), (17.2, 15.2), (-17.0, 15.2)):
        t.prop('Lamp', x, z, solid=(0.1, 3.4))
    return t


def bags():
    parts = []
    for row, (count, y) in enumerate(((4, 0.11), (4, 0.31), (3, 0.51))):
        for i in range(count):
            x = (i - (count - 1) / 2) * 0.42
            parts.append(
                tube([(-0.22, 0.06, 0.05), (-0.16, 0.16, 0.105), (0.16, 0.16, 0.105), (0.22, 0.06, 0.05)], (x, y, 0),
                     '#C9B184' if (i + row) % 2 else '#BDA478', (0, 90 + (i * 7 + row * 5) % 9 - 4, 0), 8, 0.35))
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


PROPS = {
    'Palm': palm, 'BarrelRed': lambda: barrel('#C4503A'), 'BarrelBlue': lambda: barrel('#3F7F94'), 'Sandbags': bags,
    'Lamp': lamp
}

ZONES = [
    ('SpawnZone', {'_team': 'Tr'}, 'TrSpawn', (0, 1, -22.5), (14, 2, 6)),
    ('SpawnZone', {'_team': 'Ct'}, 'CtSpawn', (0, 1, 23.5), (12, 2, 4)),
    ('WeaponBuyZone', {'_team': 'Tr'}, 'TrBuyZone', (0, 1.5, -22), (24, 3, 9)),
    ('WeaponBuyZone', {'_team': 'Ct'}, 'CtBuyZone', (0, 1.5, 22), (22, 3, 9)),
    ('BombSite', {}, 'SiteA', (18.2, 2.5, 9.5), (12, 3, 8)),
    ('BombSite', {'_type': 'B'}, 'SiteB', (-16.5, 1.5, 8.5), (13, 3, 8)),
]

MODES = ['DeathMatch', 'Defuse', 'ArmsRace', 'RankedGame', 'CaptureTheFlag', 'SniperDuel', 'Rampage']
# Half the side of the map picture, in metres.
EXTENT = 32
# What is heard where: kind, place, size.
AMBIENCE = [('Birds', (11, 3, 16), (10, 6, 8)), ('Pigeon', (-17, 3, 9), (9, 6, 9)),
            ('RoomRadio', (3.6, 2, -8), (7, 4, 7)), ('GarbageFlies', (-12.6, 1.5, -23.8), (5, 3, 7)),
            ('Clock', (0, 3, 14), (8, 6, 5)), ('Building', (-21, 1.6, -8.2), (9, 3, 10))]
# Layers of the client.
BULLETS, OCCLUDERS, AMBIENT_ZONES, DECALS = 14, 16, 20, 23


def radar(t, size=256):
    """The town from above: ways are bright, houses hardly there, low things in between."""
    pixels = [[(0.72, 0.76, 0.80, 0.62)] * size for _ in range(size)]
    flat = [(at, s) for _, at, s, _ in t.solids if at[1] + s[1] / 2 > 0.1 and at[1] - s[1] / 2 < 2]
    for at, s in sorted(flat, key=lambda item: item[0][1] + item[1][1] / 2):
        top = at[1] + s[1] / 2
        colour = (0.13, 0.16, 0.20, 0.38) if top > 3.9 else (0.42, 0.47, 0.53, 0.75) if top > 1.05 else (0.62, 0.67,
                                                                                                         0.72, 0.66)
        x0, x1, z0, z1 = (round((v + EXTENT) / (2 * EXTENT) * size)
                          for v in (at[0] - s[0] / 2, at[0] + s[0] / 2, at[2] - s[2] / 2, at[2] + s[2] / 2))
        for z in range(max(z0, 0), min(z1, size)):
            for x in range(max(x0, 0), min(x1, size)):
                edge = top > 3.9 and (x in (x0, x1 - 1) or z in (z0, z1 - 1))
                pixels[size - 1 - z][x] = (0.9, 0.94, 1.0, 0.85) if edge else colour
    return pixels


def definition():

    def side(character, skins):
        return {'character': character, 'skins': skins}

    return {
        'LevelDefinition': {
            '_displayName': 'Sandstone', '_previewImage': 'Levels/Sandstone/Preview',
            '_fullScreenImage': 'Levels/Sandstone/FullScreen', '_sceneName': 'Sandstone',
            '_schema': {'_texture': 'Levels/Sandstone/Radar', '_cameraPosition': (0, 0, 0), '_cameraSize': EXTENT},
            '_gameModes': {'value': MODES}, '_ctArms': 'Ct', '_ctCharacters': side('Ct', ['Blue', 'Grey']),
            '_trArms': 'Tr', '_trCharacters': side('Tr', ['Sand', 'Olive']), '_soundBank': 'Ambience'
        }
    }


MATERIAL = 'Levels/Sandstone/%sMaterial'


def meshes(t, folder):
    """Writes the blocks, by surface, and gives the objects that show them."""
    shown = []
    for surface, blocks in t.blocks.items():
        if not blocks:
            continue
        _, density, fits, _ = SURFACES[surface]
        files.write(folder + surface, {'LevelMesh': {'density': density, 'fits': fits or None, 'blocks': blocks}})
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
            item['BoxCollider'] = {
                '_centre': (0, height / 2, 0), '_size': (radius * 2, height, radius * 2 if mesh != 'Sandbags' else 0.45)
            }
        props.append(item)
    return props


def build():
    t = town()
    files.write('Levels/Sandstone', definition())
    textures.write('Levels/Sandstone/Radar', radar(t))
    for surface, (texture, *_) in SURFACES.items():
        files.write(
            MATERIAL % surface,
            {'Material': {'shader': 'Shaders/Standard', 'texture': 'Textures/Surfaces/' + texture, 'repeats': True}})
    shown = meshes(t, 'Levels/Sandstone/')
    for name, make in PROPS.items():
        files.write('Props/' + name, {'ShapedMesh': {'parts': make()}})
    props = standing(t)
    # Walked on and run against; hit by bullets, which ask what they hit.
    # Large ones also hide what is behind them, and take the marks of grenades.
    ground, hit, hiding, marked = [], [], [], []
    for surface, at, size, angles in t.solids:
        collider = {'position': at, 'angles': angles if any(angles) else None, 'BoxCollider': {'_size': size}}
        ground.append({'name': surface, **collider})
        hit.append({'name': surface, 'layer': BULLETS, 'tag': 'SurfaceType/' + SURFACES[surface][3], **collider})
        if surface == 'Plaster' and size[1] > 3:
            hiding.append({
                'name': surface, 'layer': OCCLUDERS, 'position': at, 'scale': tuple(v - 0.4 for v in size),
                'BoxCollider': {}
            })
        if min(size[0], size[2]) > 3:
            marked.append({'name': surface, 'layer': DECALS, **collider})
    ground += [{
        'name': 'Slope', 'position': at, 'angles': angles, 'BoxCollider': {'_size': size}
    } for at, size, angles in t.slopes]
    heard = [{
        'name': kind, 'tag': 'AmbientType/' + kind, 'layer': AMBIENT_ZONES, 'position': at,
        'BoxCollider': {'_size': size, '_trigger': True}
    } for kind, at, size in AMBIENCE]
    zones = [{'name': name, 'position': at, 'scale': size, component: fields}
             for component, fields, name, at, size in ZONES]
    files.write(
        'Levels/Sandstone/Town', {
            'children': [{
                'name': 'Sun', 'angles': (46, 38, 0), 'Light': {'kind': 'Sun', 'colour': '#FFF0D2', 'intensity': 2.0}
            }, {'name': 'Sky', 'Sky': {}}, {'name': 'Shown', 'children': shown + props
                                            }, {'name': 'Solid', 'children': ground}, {'name': 'Hit', 'children': hit},
                         {'name': 'Hiding', 'children': hiding}, {'name': 'Marked', 'children': marked},
                         {'name': 'AmbientSound', 'tag': 'AmbientType/LevelSandstone', 'children': heard}]
        })
    files.write(
        'Scenes/Sandstone',
        [{'template': 'Levels/Sandstone/Town'}, {'name': 'Zones', 'children': zones},
         {'name': 'Main Camera', 'tag': 'MainCamera', 'position': (0, 12, -30), 'angles': (25, 0, 0), 'Camera': {}}])


if __name__ == '__main__':
    build()
