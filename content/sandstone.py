"""A town in the sun: two bomb sites, three ways to each, and a market street in the middle.

South (-z) is where the attackers begin, north (+z) the defenders."""
from freight import container_marks
from town import BLUE, CLAY, CONCRETE, CREAM, GROUND, PAINT, PAVING, PLINTH, ROOF, ROSE, SAND, TRIM, Town

NAME = 'Sandstone'
MODES = ['DeathMatch', 'Defuse', 'ArmsRace', 'RankedGame', 'CaptureTheFlag', 'SniperDuel', 'Rampage', 'SantaClaus']
# Half the side of the map picture.
EXTENT = 42
# Where players can be, from x to x and from z to z; nobody gets out.
AREA = (-25.6, 25.6, -41, 38.2)
SUN = {'angles': (46, 38, 0), 'colour': '#FFE3B4', 'intensity': 2.3}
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

TEAL, WATER = '#3E8584', '#4F8FA0'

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
    t.house(-17.6, -8, 26.5, 31, 7.0, CREAM, 'NSEW'), t.house(8, 17.6, 26.5, 31, 6.2, SAND, 'NSEW', ROOF)
    bath_house(t, -3.9, 1.7, 26.6, 29.8, 4.3)
    mosaic(t, -1.1, 34.4, 0.03, 2.9)


def bath_house(t, x0, x1, z0, z1, height):
    """With glazed tiles as high as one reaches, below a dome."""
    t.house(x0, x1, z0, z1, height, CREAM, '', CREAM), t.prop('Dome', (x0 + x1) / 2, (z0 + z1) / 2, height + 0.6)
    for side in 'NSEW':
        length, put = t.face(side, x0, x1, z0, z1)
        put(0, length, 0, 0.35, 0, 0.08, PLINTH, 'Stone'), put(0, length, 0.35, 1.66, PAINT, PAINT, TEAL, 'Brick')
        put(0, length, 1.66, 1.80, 0, 0.06, TRIM), put(0, length, height - 0.30, height + 0.1, 0, 0.20, TRIM)
        count = round(length / 0.56)
        for i in range(count):
            at = length * (i + 0.5) / count
            put(at - 0.14, at + 0.14, 1.09, 1.37, PAINT * 2, PAINT * 2, ('#E8D8B4', '#D29A3E')[i % 2], turn=45)
        for i in range(int(length / 1.7)):
            t.tall_window(put, length * (i + 0.5) / int(length / 1.7), 2.02, TEAL if length > 4 and i % 2 else None)


def mosaic(t, x, z, floor, radius):
    """A star of small stones in the paving."""
    t.shape('Mosaic', x - radius, x + radius, floor + PAINT, floor + PAINT, z - radius, z + radius, '#FFFFFF')


def sails(t):
    """Site A: cloth against the sun, from wall to wall."""
    for a, b, colour in (((10.0, 5.3, 6.0), (25.0, 5.8, 6.8), '#C4543E'), ((10.0, 5.3, 8.4), (25.0, 5.8, 9.4), '#EFE6D2'),
                         ((10.0, 5.3, 10.8), (25.0, 5.8, 12.0), '#D29A3E')):
        t.hang('Cloth', a, b, 0.45, (1.2, 0.02), colour)
        for way in (-0.58, 0.58):
            t.hang('Plaster', (a[0], a[1], a[2] + way), (b[0], b[1], b[2] + way), 0.42, (0.03, 0.03), '#5A4A3A')


def bowls(t, x, z):
    """Site B: water falls from bowl to bowl."""
    sides = x - 1.6, x + 1.6, z - 1.6, z + 1.6
    t.box('Stone', *sides[:2], 0, 0.6, *sides[2:], TRIM)
    for side in 'NSEW':
        length, put = t.face(side, *sides)
        put(0.12, length - 0.12, 0.10, 0.46, PAINT, PAINT, TEAL, 'Brick')
    t.shape('Glass', x - 1.35, x + 1.35, 0.6 + PAINT, 0.6 + PAINT, z - 1.35, z + 1.35, WATER)
    t.solids += [('Stone', (x, 1.25, z), (0.6, 1.3, 0.6), (0, 0, 0)), ('Stone', (x, 2.0, z), (1.4, 0.2, 1.4), (0, 0, 0))]
    # Two squares are as good as eight sides.
    for yaw in (0, 45):
        for half, low, high, top, tint in ((0.42, 0.6, 0.8, 0.75, TRIM), (0.24, 0.8, 1.55, 0.8, CREAM), (0.24, 1.5, 2.05, 3.0, TRIM), (0.72, 2.05, 2.12, 1, TRIM),
                                           (0.15, 2.12, 2.6, 0.7, CREAM), (0.12, 2.55, 2.8, 2.9, TRIM), (0.11, 2.8, 3.1, 0.2, CREAM)):
            t.shape('Stone', x - half, x + half, low, high, z - half, z + half, tint, top=(top, top), angles=(0, yaw, 0))
    for dx, dz in ((1, 0), (-1, 0), (0, 1), (0, -1)):
        for away, low, high, wide in ((0.94, 0.6, 2.1, 0.06), (0.50, 2.12, 2.78, 0.03)):
            at, along = (x + dx * away, z + dz * away), (wide * abs(dz) + 0.01, wide * abs(dx) + 0.01)
            t.shape('Glass', at[0] - along[0], at[0] + along[0], low, high, at[1] - along[1], at[1] + along[1], '#A9CFDCE8', top=(0.7, 0.7),
                    lean=(-dx * away * 0.25, -dz * away * 0.25))


def lane(t):
    """Where the attackers begin. Three ways lead into the town, none of them along its street."""
    t.house(-25, -16.2, -32, -27, 6.2, SAND, 'NSE'), t.house(-13, -5.6, -32, -27, 5.4, ROSE, 'NSEW', ROOF)
    t.house(-2.4, 7.4, -32, -27, 7.4, BLUE, 'NSW'), t.house(7.4, 16.8, -32, -27, 5.8, CLAY, 'NSE', ROOF)
    t.house(20, 25, -32, -27, 6.6, CREAM, 'NSW')
    for x0, x1 in ((-16.2, -13), (-5.6, -2.4), (16.8, 20)):
        t.arch(x0, x1, -30.6, -28.4, 3.0, 4.2, CREAM)
    t.house(-25, -9, -46, -41, 5.8, CREAM, 'N', ROOF), t.house(-9, 8, -46, -41, 6.8, CLAY, 'N'), t.house(8, 25, -46, -41, 6.0, SAND, 'N')
    t.stall(23.2, 24.9, -38.4, -35.6, 'E', ('#E9E2D2', '#CFA04A')), t.crate(13.4, -36.6, 1.3, turn=8), t.crate(14.7, -36.9, 1.0)
    t.crate(-18.4, -38.8, 1.4, turn=-7), t.crate(-18.6, -38.7, 0.9, 1.4, 12), t.crate(10.6, -33.2, 1.2)


def bazaar(t):
    """Rugs hang in the attackers' lane and lie before the walls, and glazed tiles end the view along it."""
    red, blue, teal, ochre = ('#A23B34', '#2F4A63', '#E9D3A2'), ('#34597A', '#C9913A', '#EDE2C8'), ('#2F7473', '#7A2F33', '#E6C98C'), ('#C98B3A', '#7A2F33', '#F0E2C0')
    for sides, places in (((-9, 8, -46, -41), ((3.4, red), (6.8, blue), (10.2, ochre), (13.6, teal))), ((8, 25, -46, -41), ((3.4, teal), (6.8, red))),
                          ((-25, -9, -46, -41), ((12.0, blue), (8.0, red)))):
        _, put = t.face('N', *sides)
        for at, colours in places:
            t.rug(put, at - 0.58, at + 0.58, 0.75, 2.85, colours)
            put(at - 0.70, at + 0.70, 2.84, 2.90, 0, 0.06, '#7A5A3C', 'Wood')
    lane = t.floor()
    for x, z, colours in ((-3.6, -39.6, teal), (2.2, -39.8, red), (9.6, -39.4, blue), (-12.6, -39.7, ochre)):
        t.rug(lane, x - 0.75, x + 0.75, z - 1.1, z + 1.1, colours)
    for side, sides, middle, low in (('W', (25, 34, -46, -12), 9.0, 3.05), ('E', (-34, -25, -46, -14), 9.4, 1.0)):
        _, put = t.face(side, *sides)
        put(middle - 1.85, middle + 1.85, low, low + 3.3, 0, 0.20, TRIM), put(middle - 1.65, middle + 1.65, low + 0.2, low + 3.1, 0.20 + PAINT, 0.20 + PAINT, TEAL, 'Brick')
        put(middle - 1.4, middle + 1.4, low + 0.25, low + 3.05, 0.20 + PAINT * 3, 0.20 + PAINT * 3, '#FFFFFF', 'Mosaic')


def gutter(t, x0, x1, z0, z1):
    """Stones in the middle of a way, and worn ones here and there."""
    along = x1 - x0 > z1 - z0
    length, middle = (x1 - x0, (z0 + z1) / 2) if along else (z1 - z0, (x0 + x1) / 2)
    for tint, half, layer in (('#C6AF88', 0.42, 1), ('#B39C76', 0.13, 2)):
        t.patch('Stone', *((x0, x1, middle - half, middle + half) if along else (middle - half, middle + half, z0, z1)), tint, layer)
    for i in range(round(length / 5)):
        a, b, wide = (x0 if along else z0) + 5 * i + 2.5 * t.chance.random(), middle + (0.45 if i % 2 else -1.75), 1.3
        t.patch('Paving', *((a, a + 2.4, b, b + wide) if along else (b, b + wide, a, a + 2.4)), '#C9B48E')


def containers(t):
    """What has come from the harbour."""
    for sides, floor, high, tint, ends, flanks in (((-24.6, -22.2, 8.0, 13.6), 0, 2.4, '#B5563C', 'NS', 'E'),
                                                   ((-13.8, -11.4, -24.6, -21.5), 0, 2.4, '#4F7F92', 'NS', 'EW'),
                                                   ((12.2, 14.4, 11.6, 13.5), 1.0, 2.3, '#5E8C86', 'S', '')):
        t.box('Metal', *sides[:2], floor, floor + high, *sides[2:], tint), container_marks(t, sides, floor + high - 2.58, tint, ends, flanks)


def fountain(t, x0, x1, z):
    """A wall with a basin on both sides, where the ways cross. It ends the view along the street."""
    t.box('Stone', x0, x1, 0, 2.5, z - 0.35, z + 0.35, CREAM), t.box('Plaster', x0 - 0.12, x1 + 0.12, 2.5, 2.68, z - 0.48, z + 0.48, TRIM)
    middle = (x0 + x1) / 2
    t.shape('Plaster', middle - 1.1, middle + 1.1, 2.68, 3.2, z - 0.3, z + 0.3, TRIM, top=(0.2, 0.8))
    for way in (-1, 1):
        near, far = z + way * 0.35, z + way * 1.15
        t.box('Stone', middle - 1.3, middle + 1.3, 0, 0.55, *sorted((near, far)), TRIM)
        t.box('Glass', middle - 1.15, middle + 1.15, 0.55, 0.56, *sorted((near, far - way * 0.15)), WATER, False)
        t.box('Brick', middle - 1.3, middle + 1.3, 0.75, 2.1, *sorted((near, near + way * 0.02)), TEAL, False)
        t.box('Plaster', middle - 0.3, middle + 0.3, 1.15, 1.65, *sorted((near, near + way * 0.12)), TRIM, False)
        t.box('Metal', middle - 0.04, middle + 0.04, 1.3, 1.38, *sorted((near, near + way * 0.42)), '#8A6A3C', False)


def tower(t, x, z, base, high, colour):
    """Looks over the roofs, so that one knows where one is."""
    top = base + high
    t.box('Stone', x - 1.3, x + 1.3, base, top, z - 1.3, z + 1.3, colour, False)
    t.box('Plaster', x - 1.6, x + 1.6, top, top + 0.3, z - 1.6, z + 1.6, TRIM, False)
    for dx in (-1.1, 1.1):
        for dz in (-1.1, 1.1):
            t.box('Plaster', x + dx - 0.15, x + dx + 0.15, top + 0.3, top + 2.2, z + dz - 0.15, z + dz + 0.15, TRIM, False)
    t.box('Plaster', x - 1.4, x + 1.4, top + 2.2, top + 2.45, z - 1.4, z + 1.4, TRIM, False)
    t.prop('Dome', x, z, top + 2.45)


def dress(t):
    """Marks on the walls, wires, washing, and what lies about."""
    # Which way it is to the sites, and where they are.
    red, blue = '#A8432F', '#2F5F7F'
    t.sign('A', 'W', 24.98, 4.0, 9.0, 1.35, board=red), t.sign('A', 'E', 10.02, 3.6, 4.6, 1.0, board=red)
    t.sign('B', 'E', -24.98, 4.2, 9.0, 1.35, board=blue), t.sign('B', 'N', -10.6, 3.9, -2.48, 1.0, board=blue)
    for text, side, x, z, way, tint in (('A', 'S', 7.0, 0.48, '>', red), ('B', 'S', -6.4, 1.48, '<', blue), ('A', 'N', 6.2, 20.02, '<', red), ('B', 'N', -6.2, 20.02, '>', blue),
                                        ('A', 'S', 9.4, -21.52, '>', red), ('B', 'S', -9.4, -21.52, '<', blue),
                                        ('A', 'S', 1.4, -32.02, '>', red), ('B', 'S', -8.4, -32.02, '<', blue), ('A', 'N', 11.2, 31.02, '<', red), ('B', 'N', -11.2, 31.02, '>', blue)):
        t.sign(text, side, x, 3.84, z, 0.72, board=tint)
        t.sign(way, side, x + (1.06 if way == '>' else -1.06) * (1 if side == 'S' else -1), 3.84, z, 0.72, board=tint)
    white, red, blue, ochre = '#EDE7DA', '#B4503F', '#4F7F9C', '#CFA04A'
    t.line((-4, 5.2, -12.4), (4, 5.6, -11.6), 0.35, cloths=(white, blue, white, red, ochre))
    t.line((-4, 4.9, 3.6), (4, 4.7, 4.4), 0.30, cloths=(red, white, white, blue))
    t.line((17.5, 4.9, -9.0), (25.4, 5.3, -8.0), 0.4, cloths=(white, ochre, blue, white))
    for a, b in (((-4, 6.1, -4.6), (4, 6.0, -5.6)), ((-4, 5.6, 9.6), (4, 5.2, 8.4)), ((-16.5, 6.2, -7.0), (-25.4, 5.2, -2.2)), ((9, 4.5, 18), (21, 6.3, 21)),
                 ((17.5, 6.2, -5.0), (25.5, 7.2, -2.0))):
        t.line(a, b, 0.55)
    for x0, x1, z0, z1, count in ((-3.6, 3.6, -15, 11, 46), (-11, 11, 17.6, 26, 22), (18, 24.6, -15, 2, 20), (-24, -10, 4.5, 13.5, 22), (-6, 8, -26, -17, 22),
                 (-25, -17, -13, 0, 16), (-24, 24, -41, -32, 44), (-20, 20, 31, 38, 20)):
        t.litter(x0, x1, z0, z1, count)
    for x, z in ((-3.7, -6.2), (3.75, 1.2), (3.7, 8.2), (-3.7, 10.9), (-7.3, 37.6), (7.3, 37.6), (12.4, 3.4), (-9.4, 13.9), (-14.4, 37.6), (14.4, 37.6), (-20.4, 31.6), (7.0, -32.5), (-5.2, -40.6), (-16.6, -32.4)):
        t.prop('Pot', x, z, scale=1.5, turn=x * 70)
    pink, orange = '#C4577F', '#D98A50'
    t.climber('W', (25, 34, 3, 15), 9.6, 5.6, 3.4, pink), t.climber('S', (4, 9, 14.5, 20), 2.4, 4.5, 2.6, orange)
    t.climber('E', (-9, -4, 1.5, 11.5), 7.6, 5.4, 3.0, pink), t.climber('N', (-2.4, 7.4, -32, -27), 7.4, 5.8, 3.0, orange)
    t.climber('E', (-34, -25, 2, 16), 3.2, 6.4, 3.2, pink), t.climber('W', (4, 17.5, -16, -3.5), 9.8, 6.2, 2.6, pink)
    for x, z in ((24.3, -18.4), (-17.4, -14.2), (-9.9, -24.9)):
        t.prop('Tyres', x, z, solid=(0.34, 0.6))


def plan():
    t = Town()
    t.box('Ground', -34, 34, -1, 0, -46, 38.6, GROUND)
    # Paving along the ways.
    for x0, x1, z0, z1 in ((-4, 4, -17, 16), (-12, 12, 16.5, 26), (10, 24.5, 2, 14), (-24.5, -9, 1, 14)):
        t.box('Paving', x0, x1, 0, 0.03, z0, z1, PAVING)

    # Around the town.
    t.house(-34, -25, -46, -14, 7.2, CLAY, 'E')
    t.house(-34, -25.5, -14, 2, 5.6, SAND, 'E', ROOF)
    t.house(-34, -25, 2, 16, 8.0, CREAM, 'E')
    t.house(-34, -21, 16, 38.6, 6.4, ROSE, 'ES')
    t.house(25, 34, -46, -12, 6.8, CREAM, 'W')
    t.house(25.5, 34, -12, 3, 8.2, ROSE, 'W', ROOF)
    t.house(25, 34, 3, 15, 6.0, SAND, 'W')
    t.house(21, 34, 15, 38.6, 7.4, BLUE, 'WS')
    lane(t), bazaar(t), promenade(t)
    gutter(t, -25, 25, -37.4, -35.6), gutter(t, 20.4, 22.2, -32, 2.5), gutter(t, -21.8, -20.0, -27, 0.5), gutter(t, -16, 17, -26.2, -24.4)
    tower(t, -29.5, -20.5, 7.2, 7.5, CREAM), tower(t, 29.5, 24.5, 7.4, 5.5, SAND)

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
    t.crate(19.6, 10.8, 1.5, 1.0), t.crate(19.7, 10.8, 1.2, 2.5, 10), t.crate(15.2, 9.3, 1.5, 1.0), t.crate(16.7, 9.6, 1.5, 1.0), t.crate(15.9, 9.4, 1.2, 2.5,
                                                                        15), t.crate(22.6, 11.8, 1.4, 1.0, 9)
    containers(t)
    t.crate(19.5, -6.5, 1.3), t.crate(20.7, -6.2, 1.3, turn=5), t.crate(23.7, -13.4, 1.5)

    sails(t), mosaic(t, 21.9, 8.1, 1.03, 1.9)

    # The long way has a low wall and a gate.
    t.arch(17.5, 25, -16.5, -15.5, 3.3, 4.8, SAND), t.leaf(17.5, 21, 3.3, -16.0)
    t.box('Stone', 22.2, 25, 0, 1.05, -1.2, -0.8, TRIM)

    # Site B: a yard with columns, a fountain and a container.
    for x, z in ((-23.4, 3.2), (-19.0, 3.2), (-14.6, 3.2), (-10.4, 3.2)):
        t.box('Stone', x - 0.3, x + 0.3, 0, 3.2, z - 0.3, z + 0.3, TRIM)
    t.box('Tile', -25, -9, 3.2, 3.42, 1.0, 4.0, ROOF)
    bowls(t, -17, 9), mosaic(t, -17, 9, 0.03, 3.9)
    t.crate(-21.2, 12.7, 1.4), t.crate(-11.2, 12.4, 1.4, turn=12), t.crate(-11.0, 11.0, 1.1, turn=-5), t.crate(-13.0,
                                                                                                               6.4,
                                                                                                               1.2,
                                                                                                               turn=40)
    # The covered way to B.
    t.box('Concrete', -25.5, -16.5, 3.1, 3.5, -13, -3.5, CONCRETE)
    t.box('Concrete', -22.2, -16.5, 0, 3.1, -13.3, -12.7, SAND), t.box('Concrete', -25.5, -19.4, 0, 3.1, -3.8, -3.4, SAND)
    for side, sides, at in (('S', (-22.2, -16.5, -13.3, -12.7), 0.5), ('N', (-25.5, -19.4, -3.8, -3.4), 0.9)):
        _, put = t.face(side, *sides)
        put(at, at + 4.6, 0.5, 2.8, PAINT, PAINT, '#FFFFFF', 'Mural')
    t.crate(-17.6, -9.4, 1.2), t.crate(-24.6, -5.2, 1.3)

    # The defenders' square and the attackers' yard.
    # A bed with a hedge to hide behind, low enough to look over.
    t.box('Stone', -2.2, 2.2, 0, 0.62, 20.5, 21.3, CREAM), t.box('Plaster', -2.3, 2.3, 0.62, 0.70, 20.4, 21.4, TRIM)
    t.hedge(-2.1, 2.1, 20.55, 21.25, 0.70, 1.0)
    t.crate(8.0, 22.6, 1.3), t.crate(-8.6, 23.4, 1.3, turn=9), t.crate(5.2, -24.8, 1.4), t.crate(-5.6,
                                                                                                 -24.2,
                                                                                                 1.2,
                                                                                                 turn=14)

    dress(t)
    for x, z, turn, size in ((10.8, 3.6, 0, 1.0), (-12.2, 9.0, 80, 1.15), (11.4, 17.6, 30, 1.1),
                             (-11.0, 18.2, 200, 0.95), (20.2, -24.6, 10, 1.2), (-20.8, -24.0, 140, 1.1),
                             (-6.4, 24.8, 60, 1.0), (23.6, 1.4, 250, 0.9), (-22.6, -33.8, 20, 1.1), (9.2, -39.6, 130, 1.0),
                             (-12.4, 36.6, 40, 1.1), (12.4, 36.6, 220, 1.0)):
        t.prop('Palm', x, z, turn=turn, scale=size, solid=(0.3, 4.0))
    for x, z, kind in ((9.3, -22.6, 'Red'), (9.9, -23.1, 'Blue'), (18.2, -2.4, 'Blue'), (-15.9, -1.6, 'Red'),
                       (-10.0, 0.6, 'Blue'), (3.4, 10.6, 'Red'), (24.0, 6.2, 'Red'), (-3.3, -13.4, 'Blue')):
        t.prop('Barrel' + kind, x, z, 1.0 if (x, z) == (24.0, 6.2) else 0.0, turn=x * 40, solid=(0.3, 0.95))
    for x, z, y, turn in ((13.4, 6.6, 1.0, 0), (21.4, 13.0, 1.0, 90), (-13.4, 12.6, 0, 20), (1.0, 13.9, 0, 90),
                          (0.2, 20.2, 0, 0), (21.0, -11.2, 0, 90), (-17.0, 33.6, 0, 90), (16.4, 34.2, 0, 90)):
        t.prop('Sandbags', x, z, y, turn, solid=(0.8, 0.7))
    for x, z in ((-3.6, 8.9), (3.6, -12.2), (17.2, 15.2), (-17.0, 15.2)):
        t.prop('Lamp', x, z, solid=(0.1, 3.4))
    return t
