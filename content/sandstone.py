"""A town in the sun: two bomb sites, three ways to each, and a market street in the middle.

South (-z) is where the attackers begin, north (+z) the defenders."""
import math

import grounds
import plants
import skyline
from ornaments import part_of
from freight import container_marks
from fronts import glazed, house, roof, run
from suns import SANDSTONE as SUN
from town import CONCRETE, GROUND, PAINT, PAVING, PLINTH, ROOF, TRIM, Town

NAME = 'Sandstone'
MODES = ['DeathMatch', 'Defuse', 'ArmsRace', 'RankedGame', 'CaptureTheFlag', 'SniperDuel', 'Rampage', 'SantaClaus']
# Half the side of the map picture.
EXTENT = 42
# Where players can be, from x to x and from z to z; nobody gets out.
AREA = (-25.6, 25.6, -41, 38.2)
SKY = {'hillColour': '#B5A184', 'hills': 0.16, 'sea': '#3D7F94'}
# What is seen before the player has a place: position and angles.
VIEW = (-22.6, 2.6, 4.8), (3, 58, 0)

# From x to x and from z to z, and the floor.
# The attackers begin in the lane behind the last houses, the defenders by the sea.
SPAWNS = {'Tr': (-12, 5, -40.2, -34.2, 0), 'Ct': (-7.2, 7.2, 31.0, 37.0, 0)}
SHOPS = {'Tr': (-25, 25, -41, -32, 0), 'Ct': (-21, 21, 29.6, 38, 0)}
SITES = {'A': (12.2, 24.2, 5.5, 13.5, 1), 'B': (-23, -10, 4.5, 12.5, 0)}
# Where the flags stand, and which way they face.
FLAGS = {'Tr': ((17.4, 0, -24.0), 0), 'Ct': ((-14.6, 0, 18.4), 180)}

WATER = '#4F8FA0'
# Washes of lime: pale enough that people in sand and orange stand out from them, and warm enough for those in blue and grey.
CREAM, SAND, ROSE, CLAY, SAGE, CHALK = '#EDDDBB', '#E8CB97', '#E2AC96', '#DDA580', '#D3D3BC', '#F2EEE2'

# The boards at the sites: what they say, the side of the wall, where they hang, and how large they are; then those that tell which way
# it is, all at one height, with an arrow.
SIGNS = (('A', 'W', 24.98, 4.0, 9.0, 1.35), ('A', 'E', 10.02, 3.6, 4.6, 1.0),
         ('B', 'E', -24.98, 4.2, 9.0, 1.35), ('B', 'N', -10.6, 3.9, -2.48, 1.0))
WAYS = (('A', 'S', 7.0, 0.48, '>'), ('B', 'S', -6.4, 1.48, '<'), ('A', 'N', 6.2, 20.02, '<'), ('B', 'N', -6.2, 20.02, '>'),
        ('A', 'S', 9.4, -21.52, '>'), ('B', 'S', -9.4, -21.52, '<'), ('A', 'S', 1.4, -32.02, '>'), ('B', 'S', -8.4, -32.02, '<'),
        ('A', 'N', 11.2, 31.02, '<'), ('B', 'N', -11.2, 31.02, '>'))

AMBIENT = 'LevelSandstone'
# What is heard where: kind, place, size.
AMBIENCE = [('Birds', (11, 3, 16), (10, 6, 8)), ('Pigeon', (-17, 3, 9), (9, 6, 9)),
            ('RoomRadio', (3.6, 2, -8), (7, 4, 7)), ('GarbageFlies', (-12.6, 1.5, -23.8), (5, 3, 7)),
            ('Clock', (0, 3, 14), (8, 6, 5)), ('Building', (-21, 1.6, -8.2), (9, 3, 10))]


def promenade(t):
    """Where the defenders begin the town is open to the sea. A bath house stands between them and the street."""
    t.box('Paving', -21, 21, 0, 0.03, 26, 38.3, PAVING)
    t.box('Stone', -21, 21, 0, 0.22, 38.1, 38.55, TRIM)
    for i in range(70):
        x = -20.7 + 0.6 * i
        t.box('Plaster', x - 0.08, x + 0.08, 0.22, 0.84, 38.24, 38.42, CREAM, False)
    t.box('Plaster', -21, 21, 0.84, 1.0, 38.14, 38.52, TRIM, False)
    house(t, -17.6, -8, 26.5, 31, 7.0, CHALK, dict.fromkeys('NSEW', 'sea'))
    house(t, 8, 17.6, 26.5, 31, 6.2, CREAM, dict.fromkeys('NSEW', 'sea'), True)
    bath_house(t, -3.9, 1.7, 26.6, 29.8, 4.3)
    mosaic(t, -1.1, 34.4, 0.03, 2.9)


def bath_house(t, x0, x1, z0, z1, height):
    """With glazed tiles as high as one reaches, below a dome."""
    t.box('Plaster', x0, x1, 0, height, z0, z1, CREAM), roof(t, x0, x1, z0, z1, height, '#D8C7A8')
    t.prop('Dome', (x0 + x1) / 2, (z0 + z1) / 2, height + 0.6)
    for side in 'NSEW':
        length, put = t.face(side, x0, x1, z0, z1)
        put(0, length, 0, 0.22, 0, 0.08, PLINTH, 'Stone'), run(put, 0, length, 0.22, 1.55, PAINT, 'Dado')
        put(0, length, 1.55, 1.62, 0, 0.05, TRIM), run(put, 0, length, 1.62, 1.94, PAINT, 'Stars')
        put(0, length, 1.94, 2.02, 0, 0.08, TRIM)
        put(0, length, height - 0.30, height + 0.1, 0, 0.20, TRIM), run(put, 0, length, height - 0.62, height - 0.30, 0.03, 'Arches')
        for i in range(int(length / 1.5)):
            glazed(put, length * (i + 0.5) / int(length / 1.5), 2.06, 0.56, 1.60)


def aside(side, way):
    """From a sign to its arrow, along the wall."""
    return (1.06 if way == '>' else -1.06) * (1 if side == 'S' else -1)


def mosaic(t, x, z, floor, radius):
    """A star of small stones in the paving."""
    t.shape('Mosaic', x - radius, x + radius, floor + PAINT * 3.6, floor + PAINT * 3.6, z - radius, z + radius, '#FFFFFF')


def tent(t):
    """Over site A: striped cloth that hangs from a mast, which hangs from ropes between the houses. It is seen over the roofs, and tells
    where A is."""
    x, z, top = 18.4, 9.4, 10.2
    # Its edge from corner to corner, seen from above against the clock; it is drawn in between them.
    corners = (24.95, 5.75, 13.9), (10.05, 5.15, 11.4), (10.05, 5.15, 6.7), (24.95, 5.75, 4.6)
    edge = []
    for (a, b), count, drawn_in in zip(zip(corners, corners[1:] + corners[:1]), (6, 2, 6, 4), (0.22, 0.04, 0.22, 0.04)):
        for i in range(count):
            share = i / count
            inward = drawn_in * 4 * share * (1 - share)
            place = [p + (q - p) * share for p, q in zip(a, b)]
            edge.append((place[0] + (x - place[0]) * inward, place[1] + 2.2 * inward, place[2] + (z - place[2]) * inward))
    # Steep at the mast, flat at the edge.
    steps = [(0, 0), (0.34, 0.10), (0.62, 0.29), (0.84, 0.60), (0.97, 1)]
    for i, (a, b) in enumerate(zip(edge, edge[1:] + edge[:1])):
        rows = [[(p[0] + (x - p[0]) * near, p[1] + (top - p[1]) * up, p[2] + (z - p[2]) * near) for p in (a, b)] for near, up in steps]
        t.sheet('Cloth', rows, ('#C4543E', '#F0E6D0')[i % 2], 0.8)
        t.sheet('Cloth', [[(p[0], p[1] - 0.30, p[2]) for p in (a, b)], rows[0]], ('#E0A63C', '#C4543E')[i % 2])
    t.shape('Wood', x - 0.07, x + 0.07, 7.0, 11.4, z - 0.07, z + 0.07, '#8A6445')
    for size, low, high, narrow in ((0.16, 10.15, 10.45, 0.4), (0.10, 11.35, 11.6, 0.1)):
        t.shape('Metal', x - size, x + size, low, high, z - size, z + size, '#D9A63E', top=(narrow, narrow))
    t.shape('Cloth', x + 0.07, x + 1.5, 10.65, 11.3, z, z, '#C4543E', angles=(0, 25, 0))
    for corner in corners:
        t.line(corner, (x, 7.1, z), 0.12, parts=2)
    # A lantern as large as a man.
    for yaw in (0, 45):
        for half, low, high, narrow, tint, surface in ((0.30, 5.95, 6.55, 1.35, '#FFC56A30', 'Glass'),
                                                       (0.42, 6.55, 6.95, 0.25, '#C9963E', 'Metal'),
                                                       (0.16, 5.75, 5.95, 1.9, '#C9963E', 'Metal')):
            t.shape(surface, x - half, x + half, low, high, z - half, z + half, tint, top=(narrow, narrow), angles=(0, yaw, 0))


def jet(t, x, z, yaw, near, far, high, low, wide):
    """Water leaves a rim or a spout, that far from there, bends over and falls, in strands that part and get thinner."""
    sin, cos = math.sin(math.radians(yaw)), math.cos(math.radians(yaw))
    for strand, (aside, broad, turn) in enumerate(((0, 0.5, 0), (-0.40, 0.36, 35), (0.40, 0.36, -35))):
        across = math.cos(math.radians(yaw + turn)), -math.sin(math.radians(yaw + turn))
        rows, tints = [], []
        for i in range(5):
            share = 1 - i / 4
            out, y = near + (far - near) * share, high - (high - low) * share * share
            middle = x + out * sin + wide * aside * (0.7 + 0.5 * share) * cos, z + out * cos - wide * aside * (0.7 + 0.5 * share) * sin
            half = wide * broad * (0.5 - 0.28 * share * (1 + 0.3 * (strand > 0)))
            rows.append([(middle[0] + side * half * across[0], y, middle[1] + side * half * across[1]) for side in (-1, 1)])
            tints.append([('#E4F3F8', '#B4DAE8', '#F2FAFC', '#9CCCDF', '#D5ECF4')[(i + 2 * strand) % 5]] * 2)
        t.sheet('Cloth', rows, tints)


def bowls(t, x, z):
    """Site B: water falls from bowl to bowl."""
    sides = x - 1.6, x + 1.6, z - 1.6, z + 1.6
    t.box('Stone', *sides[:2], 0, 0.6, *sides[2:], TRIM)
    for side in 'NSEW':
        length, put = t.face(side, *sides)
        run(put, 0.12, length - 0.12, 0.08, 0.48, PAINT, 'Stars')
    t.shape('Glass', x - 1.35, x + 1.35, 0.6 + PAINT, 0.6 + PAINT, z - 1.35, z + 1.35, WATER)
    t.solids += [('Stone', (x, 1.25, z), (0.6, 1.3, 0.6), (0, 0, 0)), ('Stone', (x, 2.0, z), (1.4, 0.2, 1.4), (0, 0, 0))]
    # Two squares are as good as eight sides.
    for yaw in (0, 45):
        for half, low, high, top, tint in ((0.42, 0.6, 0.8, 0.75, TRIM), (0.24, 0.8, 1.55, 0.8, CREAM), (0.24, 1.5, 2.05, 3.0, TRIM),
                                           (0.72, 2.05, 2.12, 1, TRIM),
                                           (0.15, 2.12, 2.6, 0.7, CREAM), (0.12, 2.55, 2.8, 2.9, TRIM), (0.11, 2.8, 3.1, 0.2, CREAM)):
            t.shape('Stone', x - half, x + half, low, high - PAINT * yaw / 45, z - half, z + half, tint, top=(top, top), angles=(0, yaw, 0))
    t.shape('Painting', x - 1.35, x + 1.35, 0.6 + PAINT * 2, 0.6 + PAINT * 2, z - 1.35, z + 1.35, '#FFFFFF', part=part_of('Pool'))
    for yaw in range(0, 360, 45):
        jet(t, x, z, yaw, 0.70, 1.03, 2.12, 0.6, 0.16)
        if yaw % 90 == 0:
            jet(t, x, z, yaw, 0.33, 0.54, 2.80, 2.12, 0.09)


def lane(t):
    """Where the attackers begin. Three ways lead into the town, none of them along its street."""
    for x0, x1, high, colour, sides, tiled in ((-25, -16.2, 6.2, SAND, 'E', False), (-13, -5.6, 5.4, ROSE, 'EW', True),
                                               (-2.4, 7.4, 7.4, CREAM, 'W', False),
                                               (7.4, 16.8, 5.8, CLAY, 'E', True), (20, 25, 6.6, SAND, 'W', False)):
        house(t, x0, x1, -32, -27, high, colour, {'S': 'carpets', 'N': 'dyers', **dict.fromkeys(sides, 'plain')}, tiled)
    for x0, x1 in ((-16.2, -13), (-5.6, -2.4), (16.8, 20)):
        t.arch(x0, x1, -30.6, -28.4, 3.0, 4.2, CREAM)
    house(t, -25, -9, -46, -41, 5.8, CREAM, {'N': 'carpets'}, True), house(t, -9, 8, -46, -41, 6.8, CLAY, {'N': 'carpets'})
    house(t, 8, 25, -46, -41, 6.0, SAND, {'N': 'carpets'})
    t.stall(23.2, 24.9, -38.4, -35.6, 'E', ('#E9E2D2', '#CFA04A')), t.crate(13.4, -36.6, 1.3, turn=8), t.crate(14.7, -36.9, 1.0)
    t.crate(-18.4, -38.8, 1.4, turn=-7), t.crate(-18.6, -38.7, 0.9, 1.4, 12), t.crate(10.6, -33.2, 1.2)


def bazaar(t):
    """Rugs lie before the carpet sellers' walls, and glazed tiles end the view along their lane."""
    for x, z, kind, turn in ((-3.6, -39.0, 'RugTeal', 4), (2.2, -39.1, 'RugRed', -3), (10.9, -38.9, 'RugRed', 5),
                             (-12.6, -39.0, 'RugTeal', -6)):
        t.shape('Ornament', x - 0.72, x + 0.72, PAINT * 4, PAINT * 4, z - 1.75, z + 1.75, '#FFFFFF', angles=(0, turn % 360, 0),
                part=part_of(kind))
    for side, sides, middle, low in (('W', (25, 34, -46, -12), 9.0, 3.05), ('E', (-34, -25, -46, -14), 9.4, 1.0)):
        _, put = t.face(side, *sides)
        put(middle - 1.85, middle + 1.85, low, low + 3.3, 0, 0.20, TRIM)
        run(put, middle - 1.65, middle + 1.65, low + 0.2, low + 3.1, 0.20 + PAINT, 'Dado')
        put(middle - 1.4, middle + 1.4, low + 0.25, low + 3.05, 0.20 + PAINT * 3, 0.20 + PAINT * 3, '#FFFFFF', 'Mosaic')


def floors(t):
    """What lies on the ground, from the attackers' lane to the sea."""
    for kind, places in ((grounds.COBBLED, ((-25, 25, -41, -32), (-25, -16.5, -27, -13.3), (4, 17.5, -3.5, 0.5), (-16.5, -4, -2.5, 1),
                                            (9, 17.6, 13.5, 15.5))),
                         (grounds.TRODDEN, ((-16.5, 17.5, -27, -21.5),)),
                         (grounds.FLAGGED, ((-8, 8, -21.5, -16.6), (17.5, 25, -27, -16.6), (17.5, 25, -15.5, 2), (-25, -16.5, -12.7, -3.8),
                                            (12, 21, 15.5, 26), (-21, -12, 14, 26)))):
        for sides in places:
            grounds.street(t, *sides, kind=kind, bands=5.0)
    # Where these streets meet the square, its border runs on between the houses, and setts lead up to it.
    for x0, x1, edge, z in ((9, 12, 11.7, 15.5), (-12, -9, -12, 14)):
        t.patch('Brick', x0, x1, z, 16.5, grounds.SETTS)
        for sides in ((edge, edge + 0.3, 16.5, 20), (x0, x1, 16.5, 16.8)):
            t.shape('Stone', *sides[:2], 0.03 + PAINT * 3, 0.03 + PAINT * 3, *sides[2:], '#AD9672')
    # The square lies higher by a finger: its edge slopes down to them.
    for way in (-1, 1):
        t.shape('Stone', way * 12.025 - 0.075, way * 12.025 + 0.075, 0, 0.03 + PAINT * 3.4, 16.5, 26, '#AD9672', top=(0.34, 1), lean=(-way * 0.05, 0))
    # The market, with a run of worn slabs between two gutters.
    grounds.street(t, -4, 4, -15.6, 11.6, 0.03, bands=3.4), grounds.street(t, -4, 4, 12.6, 20, 0.03)
    grounds.square(t, -12, 12, 20, 26, 0.03, 3.0), grounds.square(t, -21, 21, 31, 38.1, 0.03, 3.6)
    # Red fields in a frame of tiles are what one remembers of A, glazed tiles of B.
    t.shape('Paving', 12.7, 24.3, 1.03 + PAINT, 1.03 + PAINT, 6.1, 12.9, grounds.RED), grounds.tiles(t, 12.3, 24.7, 5.9, 13.2, 1.03)
    grounds.square(t, 10, 24.5, 2, 5.5, 0.03, 3.5)
    for side in 'SWN':
        length, put = t.face(side, 12, 25, 5.5, 13.5)
        run(put, 0, length, 0.72, 0.97, PAINT, 'Stars')
    grounds.frame(t, -24.5, -9, 4.2, 14, 0.03, 0.5, 'Brick', grounds.SETTS), grounds.tiles(t, -21.6, -12.4, 4.6, 13.4, 0.03)


def walk(t, x0, x1, z0, z1):
    """Columns before B carry a roof of tiles on beams."""
    for x in (-23.4, -19.0, -14.6, -10.4):
        t.box('Stone', x - 0.3, x + 0.3, 0, 3.2, 2.9, 3.5, TRIM)
        for half, low, high in ((0.38, 0, 0.30), (0.35, 0.30, 0.40), (0.35, 2.72, 2.80)):
            t.shape('Stone', x - half, x + half, low, high, 3.2 - half, 3.2 + half, CREAM)
        t.shape('Stone', x - 0.31, x + 0.31, 2.80, 3.12, 2.89, 3.51, TRIM, top=(1.4, 1.4))
    t.solids.append(('Tile', ((x0 + x1) / 2, 3.31, (z0 + z1) / 2), (x1 - x0, 0.22, z1 - z0), (0, 0, 0)))
    t.shape('Wood', x0, x1, 3.20, 3.26, z0, z1, '#A9855F'), t.shape('Tile', x0, x1, 3.40, 3.60, z0, z1, ROOF, top=(1, 0.05))
    for i in range(round((x1 - x0) / 0.8)):
        t.shape('Wood', x0 + 0.35 + 0.8 * i, x0 + 0.47 + 0.8 * i, 3.08, 3.20, z0 + 0.02, z1 - 0.02, '#7A5A3C')
    for side in 'NS':
        _, put = t.face(side, x0, x1, z0 - 0.02, z1 + 0.02)
        run(put, 0, x1 - x0, 3.18, 3.46, 0, 'Eaves')


def covered_way(t):
    """To B, between two walls with a picture on their outer sides. Inside it is whitewashed, with beams, lamps and tiles."""
    lime = '#F4EAD4'
    t.box('Concrete', -25.5, -16.5, 3.1, 3.5, -13, -3.5, CONCRETE)
    t.box('Concrete', -22.2, -16.5, 0, 3.1, -13.3, -12.7, SAND), t.box('Concrete', -25.5, -19.4, 0, 3.1, -3.8, -3.4, SAND)
    t.shape('Plaster', -25.5, -16.5, 3.1 - PAINT * 2, 3.1 - PAINT * 2, -12.98, -3.52, lime)
    for i in range(9):
        z = -12.3 + 1.05 * i
        t.shape('Wood', -25.5, -16.5, 2.97, 3.1, z - 0.08, z + 0.08, '#A9825A')
    for side, sides, at, inner in (('S', (-22.2, -16.5, -13.3, -12.7), 0.5, 'N'), ('N', (-25.5, -19.4, -3.8, -3.4), 0.9, 'S')):
        length, put = t.face(side, *sides)
        put(at, at + 4.6, 0.5, 2.8, PAINT, PAINT, '#FFFFFF', 'Painting', part=part_of('Garden'))
        _, put = t.face(inner, *sides)
        put(0, length, 0, 3.1, PAINT, PAINT, lime), put(0, length, 0, 0.22, 0, 0.06, PLINTH, 'Stone')
        run(put, 0, length, 0.22, 1.32, PAINT * 2, 'Dado'), run(put, 0, length, 1.32, 1.60, PAINT * 2, 'Stars')
        for a, kind in ((length * 0.27, 'RugRed'), (length * 0.73, 'RugTeal')):
            # Sideways: there is no room for their length.
            put(a - 0.45, a + 0.45, 2.28 - 1.24, 2.28 + 1.24, PAINT * 3, PAINT * 3, '#FFFFFF', 'Ornament', turn=90, part=part_of(kind))
    for side, sides in (('E', (-34, -25.5, -12.7, -3.8)), ('W', (-16.5, -4, -12.7, -3.8))):
        length, put = t.face(side, *sides)
        # Over what the houses have there.
        put(0, length, 0.55, 3.1, PAINT * 2.7, PAINT * 2.7, lime), run(put, 0, length, 1.24, 1.50, PAINT * 3.6, 'Stars')
        for i in range(3):
            at = length * (i + 0.5) / 3
            put(at - 0.09, at + 0.09, 2.30, 2.58, 0.02, 0.14, '#FFD58A30', 'Glass', top=0.75)
            put(at - 0.11, at + 0.11, 2.58, 2.68, 0, 0.145, '#3C4044', top=0.4)


def above(block, floor):
    """What of an upright block stands over the floor."""
    (x, y, z), (wide, high, deep) = block['position'], block['size']
    top, low = y + high / 2, max(y - high / 2, floor)
    return block if block['angles'] else {**block, 'position': (x, (low + top) / 2, z), 'size': (wide, top - low, deep)}


def containers(t):
    """What has come from the harbour."""
    for sides, floor, high, tint, ends, flanks in (((-24.6, -22.2, 8.0, 13.6), 0, 2.4, '#B5563C', 'NS', 'E'),
                                                   ((-13.8, -11.4, -24.6, -21.5), 0, 2.4, '#4F7F92', 'NS', 'EW'),
                                                   ((12.2, 14.4, 11.6, 13.5), 1.0, 2.3, '#5E8C86', 'NS', 'EW')):
        t.box('Metal', *sides[:2], floor, floor + high, *sides[2:], tint)
        before = {surface: len(blocks) for surface, blocks in t.blocks.items()}
        container_marks(t, sides, floor + high - 2.58, tint, ends, flanks)
        # Of a low one, what would be below the floor is cut off.
        for surface, blocks in t.blocks.items():
            blocks[before[surface]:] = [above(b, floor) for b in blocks[before[surface]:] if b['position'][1] > floor]


def fountain(t, x0, x1, z):
    """A wall with a basin on both sides, where the ways cross. It ends the view along the street."""
    t.box('Stone', x0, x1, 0, 2.5, z - 0.35, z + 0.35, CREAM), t.box('Plaster', x0 - 0.12, x1 + 0.12, 2.5, 2.68, z - 0.48, z + 0.48, TRIM)
    middle = (x0 + x1) / 2
    t.shape('Plaster', middle - 1.1, middle + 1.1, 2.68, 3.2, z - 0.3, z + 0.3, TRIM, top=(0.2, 0.8))
    for way in (-1, 1):
        near, far = z + way * 0.35, z + way * 1.15
        t.box('Stone', middle - 1.3, middle + 1.3, 0, 0.55, *sorted((near, far)), TRIM)
        t.box('Glass', middle - 1.15, middle + 1.15, 0.55, 0.56, *sorted((near, far - way * 0.15)), WATER, False)
        length, put = t.face('N' if way > 0 else 'S', x0, x1, z - 0.35, z + 0.35)
        run(put, length / 2 - 1.3, length / 2 + 1.3, 0.60, 1.92, 0.02, 'Dado')
        run(put, length / 2 - 1.3, length / 2 + 1.3, 1.92, 2.24, 0.02, 'Stars')
        for a in (-1.42, 1.30):
            put(length / 2 + a, length / 2 + a + 0.12, 0.55, 2.24, 0, 0.06, TRIM)
        put(length / 2 - 1.48, length / 2 + 1.48, 2.24, 2.34, 0, 0.09, TRIM)
        for turn in (0, 45):
            put(length / 2 - 0.22, length / 2 + 0.22, 1.14, 1.58, 0, 0.07 + 0.01 * turn / 45, TRIM, turn=turn)
        put(length / 2 - 0.19, length / 2 + 0.19, 1.17, 1.55, 0.08 + PAINT, 0.08 + PAINT, '#FFFFFF', 'Ornament', part=grounds.STAR)
        put(length / 2 - 0.045, length / 2 + 0.045, 1.32, 1.40, 0.07, 0.27, '#C9963E', 'Metal')
        yaw = 0 if way > 0 else 180
        jet(t, middle, near, yaw, 0.25, 0.35, 1.35, 0.56, 0.10)
        t.shape('Painting', middle - 0.29, middle + 0.29, 0.56 + PAINT, 0.56 + PAINT, *sorted((near + way * 0.06, near + way * 0.64)),
                '#FFFFFF', part=part_of('Splash'))


def overhead(t):
    """Dyed cloth dries over the yard, carpets hang over the lane of those who sell them, and lamps over the market."""
    indigo, madder, weld, rose, green = '#46648F', '#B4533F', '#E0A63C', '#C86A8C', '#5E8F7A'
    # Not before the signs that tell the way: who comes through an arch looks at these from below the cloth.
    for x, tints in ((-12.8, (indigo, weld, rose)), (-2.4, (madder, indigo, weld)), (4.4, (green, rose, indigo)),
                     (14.8, (weld, madder, green))):
        t.line((x - 0.01, 5.0, -27), (x - 0.01, 4.9, -21.5), 0.12)
        for i, tint in enumerate(tints):
            z = -25.9 + 1.6 * i
            t.shape('Cloth', x, x, 3.1 + 0.2 * (i % 2), 4.86, z - 0.66, z + 0.66, tint, top=(1, 0.94),
                    lean=(0, 0.05 * (i - 1)))
    for x, kinds in ((-16.0, 'TR'), (-6.6, 'RT'), (7.6, 'TR'), (17.0, 'RT')):
        t.line((x - 0.01, 5.2, -41), (x - 0.01, 5.0, -32), 0.25)
        for i, kind in enumerate(kinds):
            z = -39.4 + 1.7 * i
            t.shape('Ornament', x, x, 3.05, 4.86, z - 0.52, z + 0.52, '#FFFFFF', part=part_of('RugRed' if kind == 'R' else 'RugTeal'))
    # Between the bays.
    for west, east in ((-13.6, -12.8), (-9.25, -6.6), (5.0, 5.8)):
        ends = (-4, 4.5, west), (4, 4.4, east)
        t.line(*ends, 0.5, lamps=6, parts=5), t.hooks(*ends)


def dress(t):
    """Marks on the walls, wires, washing, and what lies about."""
    for text, side, x, y, z, size in SIGNS:
        t.sign(text, side, x, y, z, size, board='#A8432F' if text == 'A' else '#2F5F7F')
    for text, side, x, z, way in WAYS:
        for sign, at in ((text, x), (way, x + aside(side, way))):
            t.sign(sign, side, at, 3.84, z, 0.72, board='#A8432F' if text == 'A' else '#2F5F7F')
    white, red, blue, ochre = '#EDE7DA', '#B4503F', '#4F7F9C', '#CFA04A'
    t.line((-4, 5.2, -12.4), (4, 5.6, -11.6), 0.35, cloths=(white, blue, white, red, ochre))
    t.line((-4, 4.9, 3.6), (4, 4.7, 4.4), 0.30, cloths=(red, white, white, blue))
    t.line((17.5, 4.9, -9.0), (25.4, 5.3, -8.0), 0.4, cloths=(white, ochre, blue, white))
    for a, b in (((-4, 6.1, -4.6), (4, 6.0, -5.6)), ((-4, 5.6, 9.6), (4, 5.2, 8.4)), ((-16.5, 6.2, -7.0), (-25.4, 5.2, -2.2)),
                 ((9, 4.5, 18), (21, 6.3, 21)),
                 ((17.5, 6.2, -5.0), (25.5, 7.2, -2.0))):
        t.line(a, b, 0.55), t.hooks(a, b)
    for x0, x1, z0, z1, count in ((-3.6, 3.6, -15, 11, 46), (-11, 11, 17.6, 26, 22), (18, 24.6, -15, 2, 20), (-24, -10, 4.5, 13.5, 22),
                                  (-6, 8, -26, -17, 22), (-25, -17, -13, 0, 16), (-24, 24, -41, -32, 44), (-20, 20, 31, 38, 20)):
        t.litter(x0, x1, z0, z1, count)
    for x, z in ((-3.7, -6.2), (3.75, 1.2), (3.7, 8.2), (-3.7, 10.9), (-7.3, 37.6), (7.3, 37.6), (12.4, 3.4), (-9.4, 13.9), (-14.4, 37.6),
                 (14.4, 37.6), (-20.4, 31.6), (7.0, -32.5), (-5.2, -40.6), (-16.6, -32.4)):
        t.prop('Pot', x, z, scale=1.5, turn=x * 70)
    for side, sides, at, high, wide, kind in (
        ('W', (25, 34, 3, 15), 9.9, 5.7, 3.4, 'Spray'), ('S', (4, 9, 14.5, 20), 2.5, 4.6, 2.8, 'Jasmine'),
        ('E', (-9, -4, 1.5, 11.5), 8.2, 5.6, 3.2, 'Spray'), ('N', (-2.4, 7.4, -32, -27), 8.6, 6.6, 3.2, 'Jasmine'),
        ('E', (-34, -25, 2, 16), 2.6, 7.4, 4.2, 'Spray'), ('W', (4, 17.5, -16, -3.5), 10.6, 6.4, 2.8, 'Spray'),
        ('S', (8, 17.5, -21.5, -16), 5.6, 4.4, 2.6, 'Spray'), ('S', (-16.5, -8, -21.5, -16), 2.2, 4.8, 2.6, 'Jasmine'),
        ('W', (21, 34, 15, 38.6), 13.0, 6.8, 3.6, 'Spray'), ('E', (-34, -21, 16, 38.6), 9.0, 6.0, 3.4, 'Spray')):
        plants.climber(t, side, sides, at, high, wide, kind)
    for x, z in ((24.3, -18.4), (-17.4, -14.2), (-9.9, -24.9)):
        t.prop('Tyres', x, z, solid=(0.34, 0.6))


def plan():
    t = Town()
    # No windows behind signs, and no balconies where arches end.
    t.taken = [(x, z, size * 0.72) for _, _, x, _, z, size in SIGNS]
    t.taken += [(x + aside(side, way) * share, z, 0.52) for _, side, x, z, way in WAYS for share in (0, 1)]
    t.taken += [(x, z, 0.15) for z, ends in ((-16, (-4, 4, 17.5, 25)), (12, (-4, 4))) for x in ends]
    t.arches = [(x, -29.5) for x in (-16.2, -13, -5.6, -2.4, 16.8, 20)]
    t.box('Ground', -34, 34, -1, 0, -46, 38.6, GROUND)
    # Paving along the ways.
    for x0, x1, z0, z1 in ((-4, 4, -17, 16), (-12, 12, 16.5, 26), (10, 17.5, 0.5, 2), (10, 24.5, 2, 14), (-24.5, -9, 1, 14)):
        t.box('Paving', x0, x1, 0, 0.03, z0, z1, PAVING)

    # Around the town.
    house(t, -34, -25, -46, -14, 7.2, CLAY, {'E': 'dyers'})
    house(t, -34, -25.5, -14, 2, 5.6, SAND, {'E': 'plain'}, True)
    house(t, -34, -25, 2, 16, 8.0, CREAM, {'E': 'court'})
    house(t, -34, -21, 16, 38.6, 6.4, CHALK, {'E': 'sea', 'S': 'court'})
    house(t, 25, 34, -46, -12, 6.8, CREAM, {'W': 'long'})
    house(t, 25.5, 34, -12, 3, 8.2, ROSE, {'W': 'long'}, True)
    house(t, 25, 34, 3, 15, 6.0, SAGE, {'W': 'gallery'})
    house(t, 21, 34, 15, 38.6, 7.4, CHALK, {'W': 'sea', 'S': 'square'})
    lane(t), bazaar(t), promenade(t)
    floors(t)
    skyline.roofs(t), overhead(t)

    # Between the long way to A and the street; the short way to A cuts through.
    house(t, 4, 17.5, -16, -3.5, 6.6, CREAM, {'W': 'market', 'E': 'long', 'N': 'plain', 'S': 'dyers'})
    house(t, 4, 10, 0.5, 11.5, 5.4, SAND, {'W': 'market', 'E': 'square', 'N': 'plain', 'S': 'plain'}, True)
    house(t, 8, 17.5, -21.5, -16, 4.6, CHALK, {'S': 'dyers', 'W': 'dyers', 'E': 'long'})
    # Between the street and B, with a covered way behind it.
    house(t, -16.5, -4, -16, -2.5, 7.0, ROSE, {'E': 'market', 'N': 'court', 'W': 'plain', 'S': 'dyers'})
    house(t, -9, -4, 1.5, 11.5, 5.8, CREAM, {'E': 'market', 'W': 'court', 'N': 'plain', 'S': 'plain'})
    house(t, -16.5, -8, -21.5, -16, 5.0, SAGE, {'S': 'dyers', 'W': 'plain', 'E': 'dyers'}, True)
    # Between the sites and the defenders.
    house(t, 4, 9, 14.5, 20, 4.8, CREAM, {'W': 'market', 'N': 'sea', 'E': 'square', 'S': 'plain'})
    house(t, -9, -4, 14.5, 20, 5.2, SAND, {'E': 'market', 'N': 'sea', 'W': 'court', 'S': 'plain'}, True)

    # The street: gates at both ends and a market.
    t.arch(-4, 4, -16.6, -15.6, 3.0, 4.6, CREAM)
    t.arch(-4, 4, 11.6, 12.6, 3.0, 4.4, CREAM)
    # Leaves of these gates, so that nobody sees from one team's place to the other's.
    t.leaf(-4, -1.2, 3.0, -16.1), t.leaf(-1.4, 4.1, 3.0, 12.1)
    t.stall(2.0, 3.75, -9.4, -7.2, 'E', ('#E9E2D2', '#B94B38'))
    t.stall(-3.75, -2.0, -12.2, -10.0, 'W', ('#E9E2D2', '#3E8584'))
    fountain(t, -2.7, 1.5, -1.6)
    t.crate(2.4, -3.9, 1.15, turn=8), t.crate(3.3, -2.9, 0.8), t.crate(-2.9, 5.8, 1.25,
                                                                       turn=-6), t.crate(-2.7, 5.8, 0.85, 1.25, 20)

    # Site A: a raised square with steps from the long way and from the short one.
    t.box('Stone', 12, 25, 0, 1.0, 5.5, 13.5, CREAM)
    t.box('Paving', 12, 25, 1.0, 1.03, 5.5, 13.5, PAVING)
    t.steps(19, 24, 3.0, 5.5, 1.0, 'N')
    t.steps(10.0, 12, 6.5, 10.0, 1.0, 'E'), t.steps(17.6, 20.6, 13.5, 15.5, 1.0, 'S')
    t.box('Stone', 12, 18.6, 1.0, 1.75, 5.5, 5.85, TRIM)
    # A course of stones covers where it stands on the paving.
    t.shape('Stone', 11.97, 18.62, 0.97, 1.05, 5.465, 5.6, TRIM)
    t.crate(19.6, 10.8, 1.5, 1.0), t.crate(19.7, 10.8, 1.2, 2.5, 10), t.crate(15.2, 9.3, 1.5, 1.0), t.crate(16.7, 9.6, 1.5, 1.0)
    t.crate(15.9, 9.4, 1.2, 2.5, 15), t.crate(22.6, 11.8, 1.4, 1.0, 9)
    containers(t)
    t.crate(19.5, -6.5, 1.3), t.crate(20.7, -6.2, 1.3, turn=5), t.crate(23.7, -13.4, 1.5)

    tent(t), mosaic(t, 21.9, 8.1, 1.03, 1.9)

    # The long way has a low wall and a gate.
    t.arch(17.5, 25, -16.5, -15.5, 3.3, 4.8, SAND), t.leaf(17.5, 21, 3.3, -16.0)
    t.box('Stone', 22.2, 25, 0, 1.05, -1.2, -0.8, TRIM)

    # Site B: a yard with columns, a fountain and a container.
    walk(t, -25, -9, 1.0, 4.0)
    bowls(t, -17, 9), mosaic(t, -17, 9, 0.03, 3.9)
    t.crate(-21.2, 12.7, 1.4), t.crate(-11.2, 12.4, 1.4, turn=12), t.crate(-11.0, 11.0, 1.1, turn=-5)
    t.crate(-13.0, 6.4, 1.2, turn=40)
    covered_way(t)
    t.crate(-17.6, -9.4, 1.2), t.crate(-24.6, -5.2, 1.3)

    # The defenders' square and the attackers' yard.
    # A bed with a hedge to hide behind, low enough to look over.
    t.box('Stone', -2.2, 2.2, 0, 0.62, 20.5, 21.3, CREAM), t.box('Plaster', -2.3, 2.3, 0.62, 0.70, 20.4, 21.4, TRIM)
    plants.hedge(t, -2.1, 2.1, 20.55, 21.25, 0.70, 1.0)
    t.crate(8.0, 22.6, 1.3), t.crate(-8.6, 23.4, 1.3, turn=9), t.crate(5.2, -24.8, 1.4), t.crate(-5.6, -24.2, 1.2, turn=14)

    dress(t)
    for x, z, turn, size in ((10.8, 3.6, 0, 1.0), (-12.2, 9.0, 80, 1.15), (11.4, 17.6, 30, 1.1),
                             (-11.0, 18.2, 200, 0.95), (20.2, -24.6, 10, 1.2), (-20.8, -24.0, 140, 1.1),
                             (-10.6, 24.4, 60, 1.0), (23.6, 1.4, 250, 0.9), (-22.6, -33.8, 20, 1.1), (9.2, -39.6, 130, 1.0),
                             (-12.4, 37.5, 40, 1.1), (12.4, 37.5, 220, 1.0)):
        t.prop('Palm', x, z, turn=turn, scale=size, solid=(0.3, 4.0))
    for x, z, kind in ((9.3, -22.6, 'Green'), (9.9, -23.1, 'Steel'), (18.2, -2.4, 'Steel'), (-15.9, -1.6, 'Green'),
                       (-10.0, 0.6, 'Steel'), (3.4, 10.6, 'Green'), (24.0, 6.2, 'Green'), (-3.3, -13.4, 'Steel')):
        t.prop('Barrel' + kind, x, z, 1.0 if (x, z) == (24.0, 6.2) else 0.0, turn=x * 40, solid=(0.3, 0.95))
    for x, z, y, turn in ((13.4, 6.6, 1.0, 0), (21.4, 13.0, 1.0, 90), (-13.4, 12.6, 0, 20), (1.0, 13.9, 0, 90),
                          (0.2, 20.2, 0, 0), (21.0, -11.2, 0, 90), (-17.0, 33.6, 0, 90), (16.4, 34.2, 0, 90)):
        t.prop('Sandbags', x, z, y, turn, solid=(0.8, 0.7))
    for x, z in ((-3.6, 8.9), (3.6, -12.2), (17.2, 15.2), (-17.0, 15.2)):
        t.prop('Lamp', x, z, solid=(0.1, 3.4))
    return t
