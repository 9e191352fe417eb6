"""What is seen over the roofs of a harbour, and tells where one is: a freighter, cranes, a lighthouse and silos."""
import math

from colours import darker
from freight import container_marks
from gear import picture
from letters import on_wall, rust, shape, stencil, wall, write
from town import CONCRETE, GLASS, LIT, PAINT, STEEL

HULL, RED, WHITE, DARK, BELOW = '#2F4F72', '#A65B4B', '#E9E6DC', '#2E3236', '#A8432F'
# What a painted plate shows of the folds that other steel has.
EVEN = '04'


def round_tower(t, x, z, low, high, wide, tint, top=1.0, surface='Plaster'):
    """Eight sides: four blocks that lie across each other."""
    for turn in (0, 45, 90, 135):
        t.shape(surface, x - wide / 2, x + wide / 2, low, high, z - wide * 0.207, z + wide * 0.207, tint, top=(top, top),
                angles=(0, turn, 0))


def lighthouse(t, x, z):
    """White with red bands, on its own rock."""
    t.shape('Concrete', x - 7, x + 7, -3, 2.2, z - 6, z + 6, '#8C8A84', top=(0.6, 0.6))
    wide, low = 6.4, 2.0
    for i in range(5):
        high = low + 4.4
        round_tower(t, x, z, low, high, wide, (WHITE, RED)[i % 2], 0.91)
        wide, low = wide * 0.91, high
    round_tower(t, x, z, low, low + 0.4, wide * 1.5, DARK)
    round_tower(t, x, z, low + 0.4, low + 2.6, wide * 0.72, '#FFE7A840', surface='Glass')
    round_tower(t, x, z, low + 2.6, low + 4.0, wide * 0.95, RED, 0.1)
    for i in range(8):
        way = math.radians(45 * i + 22.5)
        u, v = x + math.sin(way) * wide * 0.70, z + math.cos(way) * wide * 0.70
        t.shape('Plaster', u - 0.05, u + 0.05, low + 0.4, low + 1.5, v - 0.05, v + 0.05, WHITE)


def silos(t, x, z):
    """Four for grain in a row, with a house for the elevator on top."""
    tint = '#C9C4B6'
    for i in range(4):
        round_tower(t, x, z + 5.4 * i, -1, 17, 5.6, tint, surface='Concrete')
        round_tower(t, x, z + 5.4 * i, 17, 17.5, 5.9, darker(tint, 0.8), surface='Concrete')
        if i < 3:
            t.shape('Plaster', x - 1.9, x - 1.8, 0, 17, z + 5.4 * i + 2.6, z + 5.4 * i + 2.8, darker(tint, 0.7))
    t.shape('Metal', x - 1.8, x + 1.8, 17.5, 20.3, z - 2, z + 18.2, '#8FA3A6')
    t.shape('Metal', x - 2.1, x + 2.1, 20.3, 21.0, z - 2.4, z + 18.6, RED, top=(0.2, 1))
    t.shape('Metal', x - 2.2, x + 2.2, -1, 25.5, z - 6.6, z - 2.4, '#8FA3A6')
    t.shape('Metal', x - 2.5, x + 2.5, 25.5, 26.4, z - 6.9, z - 2.1, RED, top=(1, 0.1))
    for i in range(8):
        t.shape('Glass', x - 1.82, x - 1.82, 18.4, 19.5, z - 1 + 2.3 * i, z + 0.4 + 2.3 * i, GLASS)
    # One letter on each.
    for i, sign in enumerate('KORN'):
        write(t, sign, (x - 2.85, 10.5, z + 16.2 - 5.4 * i), 90, 3.0, '#4A6A72')


def ship(t):
    """Lies at the quay, loaded, with its bow to the west."""
    x0, x1, z0, z1 = sides = -4, 25, 38.8, 46
    t.box('Metal', x0, x1, -2, 3.3, z0, z1, HULL + EVEN, False)
    length, put = wall(t, 'S', *sides)
    put(0, length, -1, 0.75, PAINT, PAINT, BELOW + EVEN, 'Metal')
    put(0, length, 0.75, 0.87, PAINT * 2, PAINT * 2, WHITE)
    put(0, length, 3.3, 3.52, -0.2, 0.10, WHITE)
    # Plates, a rail against quays, and rust below the scuppers.
    for y in (1.72, 2.58):
        put(0, length, y, y + 0.025, PAINT, PAINT, darker(HULL, 0.72))
    for i in range(1, 9):
        put(3.2 * i, 3.2 * i + 0.025, 0.87, 3.3, PAINT, PAINT, darker(HULL, 0.72))
    put(0, length, 1.02, 1.20, 0, 0.14, DARK)
    for i in range(8):
        rust(t, 'S', sides, 0.4 + 3.6 * i, 1.3 + 3.6 * i, 2.3 - 0.35 * (i % 2), 3.28)
        put(0.65 + 3.6 * i, 1.05 + 3.6 * i, 3.16, 3.26, PAINT * 4, PAINT * 4, DARK)
    stencil(t, 'S', sides, 5.0, 1.86, 0.96, 'VARRIK LINE', WHITE), stencil(t, 'S', sides, 24.2, 2.02, 0.42, 'PORT ALMERA', WHITE)
    for i in range(9):
        # Brass around dark glass.
        for size, tint, off in ((0.38, '#C9B98F', 4), (0.27, '#1C2B38', 5)):
            shape(t, 'disc', on_wall('S', sides, 10.4 + 1.15 * i, 2.35, PAINT * off), size, size, 0, tint)
    # How deep she lies.
    for i in range(5):
        stencil(t, 'S', sides, 0.7, -0.35 + 0.34 * i, 0.17, str(2 * i + 2), WHITE, off=PAINT * 3)
    bow(t)
    for i in range(18):
        put(0.2 + 1.0 * i, 0.25 + 1.0 * i, 3.5, 4.4, -0.05, -0.05, WHITE)
    for y in (3.95, 4.38):
        put(0.2, 17.3, y, y + 0.05, -0.05, -0.05, WHITE)
    load(t), bridge(t), gangway(t)
    # Ropes from the hawseholes to the bollards on the edge.
    for x, end in ((-3.2, -5.8), (-2.6, -5.8), (11.6, 8.2), (17.2, 15.0), (17.8, 15.0)):
        put(x - x0 - 0.14, x - x0 + 0.14, 2.92, 3.14, 0, 0.13, '#8E9694'), t.line((x, 3.03, 38.7), (end, 0.62, 36.72), 0.22, '#C9B98F', 5)
    for x in (-5.8, 8.2, 15.0):
        t.shape('Plaster', x - 0.15, x + 0.15, 0.3, 0.62, 36.57, 36.87, DARK)
        t.shape('Plaster', x - 0.23, x + 0.23, 0.62, 0.78, 36.49, 36.95, DARK, top=(0.7, 0.7))


def bow(t):
    """Two plates that meet and lean out, with the anchor."""
    for yaw, z in ((29, 40.6), (-29, 44.2)):
        for low, high, thick, tint in ((-2, 4.3, 0.3, HULL), (-1, 0.75, 0.34, BELOW), (0.75, 0.87, 0.35, WHITE), (4.3, 4.52, 0.46, WHITE)):
            half = 3.6 + thick / 2
            t.shape('Metal', -7.25 - half, -7.25 + half, low, high, z - thick / 2, z + thick / 2, tint + EVEN, angles=(0, yaw, 0))
    t.shape('Metal', -8.6, -4, 3.0, 3.3, 41.5, 43.3, darker(HULL, 0.8) + EVEN)
    write(t, 'PAULA', (-7.326, 3.22, 40.463), 29, 0.72, WHITE)
    # The anchor hangs below her name.
    x, z = -6.9, 40.14
    for y0, y1, half in ((1.7, 2.9, 0.07), (1.6, 1.76, 0.50), (2.50, 2.62, 0.30), (2.8, 3.0, 0.16)):
        t.shape('Plaster', x - half, x + half, y0, y1, z - 0.10, z + 0.14, DARK, angles=(0, 29, 0))
    for way in (-0.44, 0.44):
        u, v = x + way * math.cos(math.radians(29)), z - way * math.sin(math.radians(29))
        t.shape('Plaster', u - 0.07, u + 0.07, 1.6, 2.06, v - 0.10, v + 0.14, DARK, top=(0.3, 1), angles=(0, 29, 0))
    t.hang('Metal', (-9.8, 4.2, 42.4), (-8.2, 8.6, 42.4), 0, (0.14, 0.14), WHITE, 1), t.line((-8.2, 8.5, 42.4), (14, 13.2, 42.4), 1.0)


def load(t):
    for column, x in enumerate((-2.6, 3.7, 10.0)):
        for row in range((2, 3, 2)[column]):
            box, tint = (x - 3.05, x + 3.05, 40.0, 42.4), ('#3C7F86', '#A65B4B', '#B99A5C', '#3E5878', '#5F7F58',
                                                           '#7E8C97')[(column * 2 + row * 3) % 6]
            t.shape('Metal', *box[:2], 3.3 + 2.6 * row, 5.88 + 2.6 * row, *box[2:], tint)
            container_marks(t, box, 3.3 + 2.6 * row, tint, '', 'S')


def bridge(t):
    """With its wings, a funnel and a mast."""
    for x0, x1, z0, low, high in ((14.2, 22, 39.6, 3.3, 6.2), (14.6, 21.4, 40.0, 6.2, 8.9), (15.0, 20.6, 40.4, 8.9, 11.4)):
        t.shape('Plaster', x0, x1, low, high, z0, 45, WHITE)
        t.shape('Plaster', x0 - 0.3, x1 + 0.3, high - 0.08, high + 0.12, z0 - 0.5, 45.2, '#D9D5CA')
        for side in 'SW':
            length, put = wall(t, side, x0, x1, z0, 45)
            count = int(length / 1.1)
            for i in range(count):
                a = 0.35 + (length - 0.7) * i / count
                put(a, a + (1.0 if low > 8 else 0.6), high - 1.5, high - 0.6, PAINT, PAINT, LIT if i == 2 else GLASS, 'Glass')
            put(0, length, low + 0.3, low + 0.45, PAINT, PAINT, RED)
            # Rails around each deck.
            for y in (0.55, 1.0):
                put(-0.2, length + 0.2, high + y, high + y + 0.04, 0.42, 0.46, WHITE)
            for i in range(int(length / 1.3) + 1):
                put(1.3 * i - 0.02, 1.3 * i + 0.02, high + 0.1, high + 1.0, 0.42, 0.46, WHITE)
    t.shape('Metal', 18.0, 20.8, 11.4, 15.2, 41.4, 44.2, RED + EVEN, top=(0.85, 0.85))
    t.shape('Metal', 17.95, 20.85, 13.0, 13.9, 41.35, 44.25, WHITE + EVEN, top=(0.97, 0.97))
    t.shape('Metal', 18.25, 20.55, 15.2, 15.6, 41.65, 43.95, DARK + EVEN)
    stencil(t, 'S', (18.1, 20.7, 41.42, 44), 1.3, 13.1, 0.65, 'P', RED)
    t.shape('Metal', 15.9, 16.1, 11.4, 16.4, 42.3, 42.5, WHITE)
    t.shape('Metal', 14.8, 17.2, 13.8, 13.9, 42.35, 42.45, WHITE)


def gangway(t):
    """From the rail down to the edge of the quay, with a net below it."""
    high, low = (9.6, 3.35, 38.35), (5.0, 0.42, 36.95)
    t.hang('Wood', high, low, 0, (0.8, 0.07), '#A9845A', 1)
    for way in (-0.4, 0.4):
        a, b = ((x, y, z + way) for x, y, z in (high, low))
        for up in (0.5, 1.0):
            t.hang('Plaster', (a[0], a[1] + up, a[2]), (b[0], b[1] + up, b[2]), 0, (0.03, 0.03), WHITE, 1)
        for i in range(6):
            x, y, z = (p + (q - p) * i / 5 for p, q in zip(a, b))
            t.shape('Plaster', x - 0.02, x + 0.02, y, y + 1.0, z - 0.02, z + 0.02, WHITE)
    t.shape('Metal', 9.2, 10.4, 3.32, 3.42, 38.0, 38.9, STEEL)


def engine_room(put, length, colour):
    """The side of a crane's engine room at which its driver goes in."""
    put(0, length, 0, 0.28, 0, 0.05, '#8C8880', 'Concrete'), put(0, length, 2.42, 2.6, 0, 0.05, colour)
    put(0.32, 1.30, 0.1, 2.12, 0, 0.06, DARK)
    put(0.40, 1.22, 0.1, 2.04, 0.06, 0.07, '#58707A')
    put(0.56, 1.06, 1.36, 1.80, 0.07 + PAINT, 0.07 + PAINT, GLASS, 'Glass')
    put(1.08, 1.16, 1.02, 1.10, 0.07, 0.12, '#C9CBC6')
    put(1.55, 2.30, 1.05, 1.95, 0, 0.12, '#8E9694', 'Metal')
    put(1.62, 2.23, 1.12, 1.88, 0.12 + PAINT, 0.12 + PAINT, '#7C8684')
    put(1.78, 2.06, 1.42, 1.70, 0.12 + PAINT * 2, 0.12 + PAINT * 2, '#E0B03A', turn=45)
    for a in (1.68, 1.90, 2.12):
        put(a - 0.03, a + 0.03, 1.95, 2.42, 0.02, 0.08, '#5C666C'), put(a - 0.03, a + 0.03, 0.28, 1.05, 0.02, 0.08, '#5C666C')


def crane(t, side, z, colour):
    """Over each site, in its colour. Its engine room ends the view along the wall."""

    def across(a, b):
        return sorted((a * side, b * side))

    room = *across(14.4, 18), z - 1.3, z + 1.3
    t.box('Concrete', *room[:2], 0, 2.6, *room[2:], CONCRETE + '70')
    for x in (15.9, 17.5):
        for dz in (-0.7, 0.7):
            t.box('Metal', *across(x - 0.2, x + 0.2), 2.6, 7.5, z + dz - 0.2, z + dz + 0.2, colour + EVEN)
    t.box('Metal', *across(10, 18), 7.5, 8.1, z - 1.0, z + 1.0, colour + EVEN)
    for low, high in ((2.7, 5.0), (5.0, 7.4)):
        for dz in (-0.7, 0.7):
            for a, b in ((15.9, 17.5), (17.5, 15.9)):
                t.hang('Plaster', (a * side, low, z + dz), (b * side, high, z + dz), 0, (0.09, 0.09), darker(colour, 0.8), 1)
    # The driver's cab. The trolley beside it moves: see `moving`.
    x0, x1 = across(13.0, 14.6)
    t.shape('Plaster', x0, x1, 5.6, 7.5, z - 0.8, z + 0.8, WHITE)
    t.shape('Plaster', x0 - 0.05, x1 + 0.05, 5.5, 5.75, z - 0.85, z + 0.85, colour)
    for face in 'NSEW':
        length, put = wall(t, face, x0, x1, z - 0.8, z + 0.8)
        put(0.12, length - 0.12, 6.15, 7.1, PAINT, PAINT, GLASS, 'Glass')
    length, put = wall(t, 'E' if side < 0 else 'W', *room)
    engine_room(put, length, colour)
    for face in 'NS':
        length, put = wall(t, face, *across(10, 18), z - 1.0, z + 1.0)
        for i in range(10):
            put(length * i / 10, length * (i + 0.5) / 10, 7.5, 7.72, PAINT, PAINT, '#E0B03A' if i % 2 else DARK)
        stencil(t, face, (*across(10, 18), z - 1.0, z + 1.0), length / 2, 7.77, 0.28, 'MAX 30 T', WHITE)
        # A picture on one side of the harbour, a band with its number on the other.
        _, put = wall(t, face, *room)
        if side > 0:
            picture(put, 'Octopus', 0.2, 3.4, 0.45, 2.05)
            continue
        put(0, 3.6, 0.75, 1.65, PAINT, PAINT, '#9C8A78')
        put(0, 3.6, 0.62, 0.70, PAINT, PAINT, WHITE)
        put(0, 3.6, 1.70, 1.78, PAINT, PAINT, WHITE)
        stencil(t, face, room, 1.8, 0.95, 0.5, 'CRANE 1', WHITE)


def tower_crane(t):
    """Stands in the water and holds a container over the quay: seen from everywhere."""
    x, z, yellow = -13.0, 39.6, '#E2A52E'
    t.shape('Concrete', x - 2.2, x + 2.2, -2, 0.5, z - 1.8, z + 1.8, CONCRETE)
    for dx in (-1.1, 1.1):
        for dz in (-1.1, 1.1):
            t.shape('Metal', x + dx - 0.16, x + dx + 0.16, 0.5, 11.0, z + dz - 0.16, z + dz + 0.16, yellow + EVEN)
    for i in range(5):
        for dz in (-1.1, 1.1):
            way = 1.1 if i % 2 else -1.1
            t.hang('Plaster', (x - way, 0.6 + 2.1 * i, z + dz), (x + way, 2.7 + 2.1 * i, z + dz), 0, (0.12, 0.12), yellow, 1)
    t.shape('Metal', x - 1.7, x + 1.7, 11.0, 11.4, z - 1.7, z + 1.7, DARK)
    t.shape('Plaster', x - 1.5, x + 1.5, 11.4, 13.6, z - 0.4, z + 2.8, WHITE)
    t.shape('Plaster', x - 1.6, x + 1.6, 13.6, 13.8, z - 0.6, z + 3.0, RED)
    t.shape('Glass', x - 1.3, x + 1.3, 12.2, 13.3, z - 0.42, z - 0.42, GLASS)
    # The jib, a mast that holds it, and a weight behind.
    tip, foot, top = (-3.0, 19.0, 31.6), (x, 12.0, z - 0.6), (x, 17.5, z + 1.2)
    side = 0.55 * math.cos(math.atan2(tip[0] - foot[0], tip[2] - foot[2])), -0.55 * math.sin(math.atan2(tip[0] - foot[0], tip[2] - foot[2]))
    rails = []
    for way, up in ((-1, 0), (1, 0), (0, 0.9)):
        a, b = [(p[0] + side[0] * way, p[1] + up * share, p[2] + side[1] * way) for p, share in ((foot, 1), (tip, 0.3))]
        t.hang('Metal', a, b, 0, (0.15, 0.15), yellow + EVEN, 1)
        rails.append([[a[k] + (b[k] - a[k]) * i / 9 for k in range(3)] for i in range(10)])
    for i in range(9):
        for first, second in ((0, 1), (0, 2), (1, 2)):
            t.hang('Plaster', rails[first][i], rails[second][i + 1], 0, (0.07, 0.07), yellow, 1)
    t.hang('Metal', (x, 13.6, z + 2.4), top, 0, (0.2, 0.2), yellow + EVEN, 1)
    t.hang('Metal', (x, 13.6, z - 0.2), top, 0, (0.2, 0.2), yellow + EVEN, 1)
    # The wheels over which its ropes run.
    t.shape('Metal', tip[0] - 0.65, tip[0] + 0.65, tip[1] - 0.12, tip[1] + 0.28, tip[2] - 0.34, tip[2] + 0.34, DARK + EVEN,
            angles=(0, math.degrees(math.atan2(tip[0] - foot[0], tip[2] - foot[2])), 0))
    t.line(top, tip, 0, DARK, 1), t.shape('Concrete', x - 1.2, x + 1.2, 11.5, 13.2, z + 2.9, z + 4.2, CONCRETE)
