"""A harbour between two warehouses, where one never sees far: narrow ways among containers, and a hall in the middle.

South (-z) is where the attackers begin, north (+z) the defenders. Both sites are a few steps from the hall."""
import math

import gear
import moving
from freight import container, tank
from landmarks import crane, ship, tower_crane
from letters import FACING, rust, shape, stencil, wall
from pavement import ground, road
from suns import HARBOUR as SUN
from town import CONCRETE, LIT, PAINT, PLANK, Town
from waterfront import chandler, east, office, pilots, pump_house, repair_hall, transit_shed, warehouse, west

NAME = 'Harbour'
MODES = ['DeathMatch', 'Defuse', 'ArmsRace', 'RankedGame', 'CaptureTheFlag', 'Rampage', 'SantaClaus']
EXTENT = 38
AREA = (-18, 18, -37, 36.3)
SKY = {'sky': '#A4BCD6', 'ground': '#A2988C', 'haze': '#E2CDB6', 'density': 0.5, 'hillColour': '#8D9AA3', 'hills': 0.09, 'sea': '#3F6478'}
VIEW = (14.5, 3.4, 29.5), (-6, 305, 0)

SPAWNS = {'Tr': (-13, 5, -36.4, -29.2, 0), 'Ct': (-5, 13, 29.2, 35.2, 0)}
SHOPS = {'Tr': (-18, 18, -37, -28, 0), 'Ct': (-18, 18, 28, 36.3, 0)}
SITES = {'A': (-17.5, -8.4, -2.2, 7.8, 0), 'B': (8.4, 17.5, -2.2, 7.8, 0)}
# One is opposite the other: a team whose flag stood 3 m nearer to its enemies lost nearly every match.
FLAGS = {'Tr': ((15.4, 0, -18.6), 0), 'Ct': ((-15.4, 0, 18.6), 180)}

AMBIENT = 'LevelDefault'
AMBIENCE = [('Building', (0, 2, -3), (10, 4, 16)), ('Pigeon', (-13, 3, 3), (9, 6, 9)),
            ('RoomRadio', (13, 2, 14), (7, 4, 6)), ('GarbageFlies', (14, 1.5, -19), (6, 3, 5))]

RED, TEAL, OCHRE, NAVY, GREEN = '#A65B4B', '#3C7F86', '#B99A5C', '#3E5878', '#5F7F58'
# Where people run, colours are paler than people.
ROSE, SEA, SAND, LEAD, SAGE, BONE = '#A08880', '#6F948C', '#BFA478', '#74808A', '#86987A', '#BDB7A6'
SLATE, PALE, DARK, YELLOW = '#7E8C97', '#EEDDBC', '#2E3236', '#E0B03A'
# A part of the picture of containers that has no folds.
SMOOTH = 0.1, 0.55, 0.8, 0.06
# How walls of the hall are painted up to a man's height, with a stripe: from where to where, and how far off the wall.
DADO = (0, 1.35, '#3F7A78', 0.012), (1.35, 1.47, YELLOW, 0.016)
# Where lamps hang in the hall.
HALL_LAMPS = (-2.9, -8.4), (2.9, -8.4), (-2.9, -4.5), (2.9, -4.5), (-2.9, -0.6), (2.9, -0.6), (-2.9, 3.0), (2.9, 3.0)


def lit_floor(t):
    """Warm below each lamp of the hall, and bright where the sky looks in through the roof."""

    def tint(x, z):
        lamp = max(max(1 - math.hypot(x - u, z - v) / 2.1, 0) for u, v in HALL_LAMPS)
        sky = max(1 - abs(x) / 1.6, 0)
        share = min(lamp * 1.0 + sky * 0.6, 1)
        bright = (255, 208, 138) if lamp > sky * 0.6 else (250, 236, 210)
        return '#' + ''.join('%02X' % round(a + (b - a) * share) for a, b in zip((158, 146, 130), bright))

    columns = -4.6, -3.9, -2.9, -1.9, -1.1, 0, 1.1, 1.9, 2.9, 3.9, 4.6
    rows = -10.6, -9.4, -8.4, -7.4, -6.4, -5.5, -4.5, -3.5, -2.5, -1.6, -0.6, 0.4, 1.2, 2.0, 3.0, 4.0, 4.6
    t.sheet('Concrete', [[(x, PAINT, z) for x in columns] for z in rows], [[tint(x, z) for x in columns] for z in rows])


def hall(t):
    """Doors on all sides; light falls through the gap of its roof."""
    for z, gap in ((-11, 1.4), (4.6, 1.4)):
        t.box('Plaster', -5, -gap, 0, 4.2, z, z + 0.4, PALE), t.box('Plaster', gap, 5, 0, 4.2, z, z + 0.4, PALE)
        t.box('Plaster', -gap, gap, 2.7, 4.2, z, z + 0.4, PALE)
    for x, low, high in ((-5, -4.6, -2.2), (4.6, -1.2, 1.2)):
        t.box('Plaster', x, x + 0.4, 0, 4.2, -11, low, PALE), t.box('Plaster', x, x + 0.4, 0, 4.2, high, 5, PALE)
        t.box('Plaster', x, x + 0.4, 2.7, 4.2, low, high, PALE)
    t.box('Metal', -5.3, -1, 4.2, 4.45, -11.3, 5.3, SLATE), t.box('Metal', 1, 5.3, 4.2, 4.45, -11.3, 5.3, SLATE)
    for side in 'NSEW':
        length, put = wall(t, side, -5.3, 5.3, -11.3, 5.3)
        put(0, length, 4.2, 4.45, PAINT, PAINT, SLATE, 'Container', part=SMOOTH)
    for z in (-8, -3, 2):
        t.shape('Container', -1, 1, 4.25, 4.4, z - 0.1, z + 0.1, '#8C989C', part=SMOOTH)
    hall_walls(t)
    lit_floor(t)
    transit_shed(t, (-5, 5, -11, 5))
    hall_fittings(t)
    hall_goods(t)


def hall_walls(t):
    """What they show inside: paint and high windows."""
    for x, way in ((-4.6, 1), (4.6, -1)):
        for low, high in (((-10.6, -4.6), (-2.2, 4.6)) if x < 0 else ((-10.6, -1.2), (1.2, 4.6))):
            for y0, y1, tint, out in DADO:
                t.box('Plaster', *sorted((x, x + way * out)), y0, y1, low, high, tint, False)
            t.box('Plaster', *sorted((x, x + way * 0.05)), 0, 0.14, low, high, DARK, False)
            for i in range(int((high - low) / 2.4)):
                z = low + 1.3 + 2.4 * i
                t.box('Glass', *sorted((x, x + way * 0.02)), 2.55, 3.55, z - 0.75, z + 0.75, '#9DB8C4A0', False)
                for a, b, c, d in ((2.47, 2.55, -0.83, 0.83), (3.55, 3.63, -0.83, 0.83), (2.5, 3.6, -0.83, -0.75), (2.5, 3.6, 0.75, 0.83),
                                   (2.5, 3.6, -0.03, 0.03),
                                   (3.03, 3.08, -0.8, 0.8)):
                    t.box('Plaster', *sorted((x, x + way * 0.06)), a, b, z + c, z + d, '#4A5258', False)
    for z, way in ((-10.6, 1), (4.6, -1)):
        for a, b in ((-4.6, -1.4), (1.4, 4.6)):
            for y0, y1, tint, out in DADO:
                t.box('Plaster', a, b, y0, y1, *sorted((z, z + way * out)), tint, False)


def hall_fittings(t):
    """Lines on the floor, beams, lamps, a crane, and what hangs on the walls."""
    for x0, x1, z0, z1 in ((-1.5, -1.36, -10.6, 4.6), (1.36, 1.5, -10.6, 4.6), (-4.4, -1.5, -4.7, -4.58), (-4.4, -1.5, -2.2, -2.08),
                           (1.5, 4.4, -1.3, -1.18),
                           (1.5, 4.4, 1.18, 1.3)):
        t.box('Ground', x0, x1, 0, 0.012, z0, z1, YELLOW, False)
    for x in (-4.3, -2.2, 2.2, 4.3):
        t.box('Plaster', x - 0.09, x + 0.09, 3.96, 4.2, -11, 5, '#5C666C', False)
    for x, z in HALL_LAMPS:
        t.box('Plaster', x - 0.012, x + 0.012, 3.3, 4.2, z - 0.012, z + 0.012, DARK, False)
        t.shape('Plaster', x - 0.34, x + 0.34, 3.08, 3.34, z - 0.34, z + 0.34, '#3F7A78', top=(0.3, 0.3))
        t.box('Glass', x - 0.2, x + 0.2, 3.04, 3.10, z - 0.2, z + 0.2, LIT, False)
    # A fan over each gate: see `moving`.
    for side, z in (('N', -10.6), ('S', 4.6)):
        _, put = wall(t, side, -1.4, 1.4, z, z)
        shape(t, 'disc', (0, 3.45, z + (0.01 if side == 'N' else -0.01)), 1.14, 1.14, FACING[side], '#23282B')
        gear.ring(put, 1.4, 3.45, 1.32, 1.32, 0.09, 0, 0.22, ('#8C989C',), 12)
    # A crane runs along the gap of the roof; a bundle of pipes hangs from it.
    t.shape('Container', -4.4, 4.4, 3.70, 3.96, -5.9, -5.6, OCHRE, part=SMOOTH)
    t.shape('Container', -0.4, 0.4, 3.45, 3.75, -6.1, -5.4, '#4A5258', part=SMOOTH)
    for x in (-0.7, 0.7):
        t.line((0, 3.45, -5.75), (x, 2.75, -5.75), 0, DARK, 1)
    for i, (x, y) in enumerate(((-0.16, 2.5), (0.0, 2.5), (0.16, 2.5), (-0.08, 2.64), (0.08, 2.64))):
        t.shape('Container', -1.3 + 0.1 * i, 1.3 - 0.06 * i, y, y + 0.13, -5.82 + x, -5.69 + x, ('#A9B4B4', '#98A4A6')[i % 2], part=SMOOTH)
    west_wall, east_wall = wall(t, 'E', -5, -4.6, -10.6, 4.6)[1], wall(t, 'W', 4.6, 5, -10.6, 4.6)[1]
    gear.hose(west_wall, 9.6, 1.6)
    gear.notice_board(west_wall, 5.2, 1.75, 1.2)
    gear.life_belt(east_wall, 8.9, 1.75)
    gear.tools(east_wall, 12.9, 2.1)


def hall_goods(t):
    """Behind these one takes cover."""
    t.crate(-2.6, -7.2, 1.4), t.crate(-2.7, -7.1, 1.0, 1.4, 12), t.crate(3.2, -7.8, 1.3, turn=5)
    t.crate(0.2, -3.4, 1.4, turn=8), t.crate(0.3, -2.0, 1.1), t.crate(-3.95, 1.4, 1.3), t.crate(2.6, 2.4, 1.5, turn=-7)
    t.box('Wood', 3.2, 4.4, 0, 1.05, -5.2, -2.6, PLANK)
    # Sacks of coffee on their pallet.
    for side in 'NSW':
        length, put = wall(t, side, 3.2, 4.4, -5.2, -2.6)
        count = round(length / 0.65)
        for row in range(3):
            for i in range(count):
                a, b = (length * (i + k) / count for k in (0, 1))
                put(a + 0.01, b - 0.01, 0.17 + 0.30 * row, 0.46 + 0.30 * row, 0, 0.05 + 0.015 * ((i + row) % 2),
                    ('#C4A878', '#B79A6A', '#CDB387')[(i + row) % 3], top=0.93)
        stencil(t, side, (3.2, 4.4, -5.2, -2.6), length / 2, 0.53, 0.17, 'CAFE', '#6B4A34', 0.07)
    for i in range(4):
        t.shape('Plaster', 3.16, 4.4, 1.05, 1.10, -5.22 + 0.66 * i, -4.58 + 0.66 * i, ('#C4A878', '#CDB387')[i % 2], top=(0.92, 0.9))


def cabinet(t, x0, x1, z):
    """Electricity for the cranes, as high as a wall."""
    t.box('Concrete', x0, x1, 0, 2.7, z - 0.9, z + 0.9, SLATE)
    for side in 'NSEW':
        length, put = wall(t, side, x0, x1, z - 0.9, z + 0.9)
        put(0, length, 0, 0.16, 0, 0.03, DARK), put(0, length, 2.58, 2.7, 0, 0.04, DARK)
        for i in (0, 1):
            a, b = 0.08 + length / 2 * i, length / 2 * (i + 1) - 0.06
            put(a, b, 0.24, 2.5, 0, 0.02, '#5F7F86', 'Plaster')
            for k in range(6):
                put(a + 0.12, b - 0.12, 0.45 + 0.09 * k, 0.49 + 0.09 * k, 0.02 + PAINT, 0.02 + PAINT, DARK)
            for size, tint, off in ((0.15, '#E8B93C', 1), (0.05, DARK, 2)):
                middle = (a + b) / 2
                put(middle - size, middle + size, 1.8 - size, 1.8 + size, 0.02 + PAINT * off, 0.02 + PAINT * off, tint, turn=45)
        rust(t, side, (x0, x1, z - 0.9, z + 0.9), 0.05, length - 0.05, 1.9, 2.56, 0.02 + PAINT * 3)


def site(t, side, colours, **looks):
    """Open ground beside the quay: `side` is -1 in the west and 1 in the east."""

    def box(surface, a, b, y0, y1, z0, z1, colour):
        t.box(surface, min(a * side, b * side), max(a * side, b * side), y0, y1, z0, z1, colour)

    # Walls towards the alley, with one way through.
    first, second = ((-2.6, 0.6), (3.4, 8.0)) if side < 0 else ((-2.6, 2.2), (5.2, 8.0))
    for z0, z1 in (first, second):
        box('Concrete', 7.9, 8.3, 0, 2.5, z0, z1, CONCRETE)
        sides = *sorted((7.9 * side, 8.3 * side)), z0, z1
        for face in 'EW':
            length, put = wall(t, face, *sides)
            if side > 0 and face == 'E' and length > 4:
                gear.net(put, 1.25, 2.0, 0.45, 2.0), gear.net(put, 3.55, 2.0, 0.50, 2.0)
            else:
                stencil(t, face, sides, length / 2, 1.42, 0.62, 'PIER ' + 'AB'[side > 0], '#6C7478')
            gear.moss(put, 0.02, length - 0.02, 0.20)
    crane(t, side, 2.6 if side < 0 else 0.6, RED if side < 0 else '#4E7FA8')
    container(t, 11.2 * side, 9.4, colours, 'x', count=2, **looks)


def quay(t):
    """Where the defenders begin: a ship lies there, and the sea behind it. Three ways lead to the sites."""
    t.box('Concrete', -18, 18, 0, 0.3, 36.4, 37.0, OCHRE)
    for i in range(18):
        t.box('Plaster', -17.6 + 2 * i, -16.6 + 2 * i, 0.3, 0.31, 36.4, 37.0, DARK, False)
    ship(t), tower_crane(t)
    pilots(t, -18, -13.6, 22.5, 28, 5.4), office(t, 4.9, 14.8, 22.5, 28, 5.0)
    container(t, -10.6, 34.6, LEAD, 'x', S='canvas')
    t.crate(-15.0, 31.8, 1.4, turn=5), t.crate(-13.7, 31.6, 1.0), t.crate(16.2, 33.6, 1.3, turn=-9)
    for x, z, colours, seen in ((-7.42, 23.8, (LEAD, OCHRE), 'SW'), (-1.3, 23.8, (SAGE, RED), 'SE'), (-7.42, 26.3, (ROSE, TEAL), 'NW'),
                                (-1.3, 26.3, (SAND, NAVY), 'NE')):
        container(t, x, z, colours, 'x', 2, seen, W='ladder', E='cartons', **({'N': 'halves'} if x < -5 else {'S': 'canvas'}))


def depot(t):
    """Where the attackers begin: a road between a warehouse and three houses."""
    chandler(t, -14.8, -4.9, -28, -22.5, 5.6), repair_hall(t, -1.8, 9.2, -28, -22.5, 6.2), pump_house(t, 12.4, 18, -28, -22.5, 5.0)
    warehouse(t), road(t, -18, 18, -34.6, -29.2)
    container(t, 10.4, -35.4, SEA, 'x'), t.crate(14.8, -32.0, 1.4), t.crate(14.9, -31.9, 1.0, 1.4, 10), t.crate(-16.4, -35.4, 1.3, turn=8)
    t.crate(6.2, -31.2, 1.1, turn=-6)


def dress(t):
    """Signs, lines on the ground and wires."""
    for text, side, x, z, tint in (('A', 'E', -17.98, 2.6, RED), ('B', 'W', 17.98, 2.6, NAVY)):
        t.sign(text, side, x, 4.1, z + 3.2, 1.35, board=tint)
    for text, side, x, z, way, tint, *above in (('A', 'S', -3.0, -11.02, '<', RED), ('B', 'S', 3.0, -11.02, '>', NAVY),
                                                ('A', 'N', -3.0, 5.02, '>', RED), ('B', 'N', 3.0, 5.02, '<', NAVY),
                                        ('A', 'S', -7.7, -28.02, '<', RED, 0.95), ('B', 'S', 4.0, -28.02, '>', NAVY),
                                        ('A', 'N', -15.6, 28.02, '>', RED, -0.08), ('B', 'N', 11.38, 28.02, '<', NAVY, -0.52)):
        y = 3.42 + sum(above)
        t.sign(text, side, x, y, z, 0.62, board=tint)
        t.sign(way, side, x + (0.92 if way == '>' else -0.92) * (1 if side == 'S' else -1), y, z, 0.62, board=tint)
    # Doors of the hall are striped.
    for z in (-11.0, 5.0):
        for i in range(8):
            out = -0.03 if z < 0 else 0.03
            for x in (-1.52, 1.40):
                t.box('Plaster', x, x + 0.12, 0.34 * i, 0.34 * i + 0.34, min(z, z + out), max(z, z + out),
                      DARK if i % 2 else YELLOW, False)
    t.box('Ground', -12.6, -12.45, 0, 0.012, -1, 7, '#E6E2D6', False)
    for a, b in (((-5.2, 4.4, -8), (-18, 7.0, -9)), ((5.2, 4.4, -6), (18, 5.8, -7)), ((-5.2, 4.4, 3), (-18, 6.2, 4))):
        t.line(a, b, 0.6), t.hooks(b)
    # Bulbs over site B, which lies in the shade.
    for a, b in (((5.2, 4.4, 3), (18, 6.2, 3.6)), ((8.4, 5.15, 8.3), (18, 6.2, 6.9))):
        t.line(a, b, 0.6, lamps=8), t.hooks(b)
    # Stripes and numbers on what one runs along.
    for x, z0, z1, side in ((-8.32, -2.6, 0.6, -1), (-8.32, 3.4, 8.0, -1), (8.32, -2.6, 2.2, 1), (8.32, 5.2, 8.0, 1),
                            (-7.88, -2.6, 0.6, 1), (7.88, -2.6, 2.2, -1)):
        t.box('Plaster', min(x, x + 0.02 * side), max(x, x + 0.02 * side), 0.9, 1.12, z0, z1, '#D9A93A', False)
    for x0, x1, y, z in ((14.4, 18, 2.6, -0.72), (-18, -14.4, 2.6, 1.28)):
        for i in range(9):
            a = x0 + (x1 - x0) * i / 9
            t.box('Plaster', a, a + (x1 - x0) / 9, y - 0.3, y, z - 0.02, z + 0.02, YELLOW if i % 2 else DARK, False)
    for x0, x1, z0, z1, count in ((-17, 17, -22, -15, 26), (-17, 17, 14, 23, 24), (-17, -8, -2, 8, 14), (8, 17, -2, 8, 14),
                                  (-4.6, 4.6, -10, 4, 14), (-17, 17, -36, -29, 24), (-17, 17, 29, 36, 20)):
        t.litter(x0, x1, z0, z1, count, 0.0)
    for x, z in ((-16.9, -17.6), (16.8, 8.6), (-4.0, -9.9)):
        t.prop('Tyres', x, z, solid=(0.34, 0.6))


def plan():
    t = Town()
    t.crates = 'Iron', 'Brace', 'Slats', 'Iron'
    t.box('Concrete', -26, 26, -1, 0, -45, 37.0, '#A7A39B')
    west(t), east(t)
    depot(t), quay(t)
    hall(t)
    site(t, -1, (SEA, OCHRE), S='canvas', E='cartons'), site(t, 1, (BONE, TEAL), S='halves', W='ladder')

    # Between the yard and the sites: two high, with a way through each block.
    for x, z, colours, seen, looks in ((-11.2, -13.7, (BONE, NAVY), 'SEW', {'S': 'canvas', 'W': 'ladder', 'E': 'doors'}),
                                       (-11.2, -11.2, (SEA, GREEN), 'NEW', {'W': 'cartons', 'E': 'end'}),
                                       (-11.2, -6.3, (SAND, RED), 'SEW', {'S': 'halves', 'W': 'end', 'E': 'sacks'}),
                                       (-11.2, -3.85, (SAGE, TEAL), 'NEW', {'W': 'doors', 'E': 'ladder'}),
                                       (11.2, -13.7, (SAGE, OCHRE), 'NSEW', {'N': 'canvas', 'W': 'cartons', 'E': 'end'}),
                                       (11.2, -8.8, (ROSE, TEAL), 'SEW', {'W': 'doors', 'E': 'ladder'}),
                                       (11.2, -6.3, (BONE, NAVY), 'EW', {'W': 'end', 'E': 'sacks'}),
                                       (11.2, -3.85, (SAND, GREEN), 'NEW', {'N': 'halves', 'W': 'ladder', 'E': 'doors'})):
        container(t, x, z, colours, 'x', 2, seen, **looks)
    # Nobody looks along an alley from end to end.
    for x0, x1, z in ((-6.5, -5.0, -9.2), (-8.0, -6.5, -0.5), (6.4, 8.1, -4.7), (5.0, 6.5, 3.8)):
        cabinet(t, x0, x1, z)
    container(t, 0, 9.6, SAGE, 'x', N='canvas'), t.crate(-4.2, 9.4, 1.3, turn=9), t.crate(-7.2, 10.2, 1.2), t.crate(-7.2, 10.2, 1.0, 1.2, 9)

    ground(t)
    dress(t)
    t.moving = list(moving.harbour())

    # The sites.
    t.crate(-11.2, 0.6, 1.5), t.crate(-12.5, 0.9, 1.1, turn=14), t.crate(-11.3, 0.6, 1.0, 1.5, 8), t.crate(-10.2, 6.2, 1.4)
    tank(t, 12.4, 4.8, '#D6CFB8', '#3F8C84'), t.crate(10.0, -0.8, 1.4, turn=7), t.crate(14.6, -0.9, 1.2), t.crate(16.9, 5.4, 1.4)

    # The yards.
    container(t, -13.6, -18.6, SAND, 'z', E='halves'), t.crate(-4.6, -15.4, 1.4), t.crate(4.9, -15.6, 1.2, turn=8)
    t.crate(3.7, -15.3, 0.9), container(t, 12.6, 17.6, ROSE, 'z', W='canvas'), t.crate(-13.2, 15.2, 1.5), t.crate(-12.0, 14.6, 1.1, turn=20)
    t.crate(5.2, 14.2, 1.3), container(t, -3.4, 17.6, OCHRE, 'x'), container(t, 2.6, -18.9, GREEN, 'x')
    for x, z, kind in ((-17.3, -9.0, 'Green'), (-16.7, -9.5, 'Steel'), (17.3, -12.4, 'Steel'), (7.4, -13.9, 'Green'),
                       (-8.62, -2.25, 'Steel'), (9.3, 7.2, 'Green'), (-4.2, 4.0, 'Steel'), (16.4, 13.0, 'Steel'), (17.2, 13.4, 'Green'),
                       (-1.2, -28.6, 'Green'), (-0.5, -28.5, 'Steel'), (4.2, 28.5, 'Steel')):
        t.prop('Barrel' + kind, x, z, turn=x * 40, solid=(0.3, 0.95))
    for x, z, turn in ((-15.8, 11.4, 0), (15.9, -4.4, 0), (1.6, 13.6, 0), (-9.6, 3.0, 90)):
        t.prop('Sandbags', x, z, 0, turn, solid=(0.8, 0.7))
    for z in (-32, -20, -14, -8, 8, 14, 20, 32):
        t.prop('Bollard', -17.6, z, solid=(0.2, 0.6)), t.prop('Bollard', 17.6, z, solid=(0.2, 0.6))
    for x, z in ((-8.6, -15.6), (8.6, -15.6), (-8.6, 13.2), (8.6, 13.2), (-10.2, -28.6), (8.4, 28.6)):
        t.prop('Lamp', x, z, solid=(0.1, 3.4))
    return t
