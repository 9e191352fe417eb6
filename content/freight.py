"""What stands on quays: containers and bollards."""
import math

from letters import FACING, on_wall, rust, stencil, wall, width
from shapes import tube
from props import PAINTED, PROPS
from town import PAINT, darker

# Who owns containers of which colour; the first letters of the name begin their numbers.
OWNERS = {
    '#B4513C': 'VARRIK', '#3C7F86': 'OSTRELL', '#CB9440': 'SOLVANE', '#3E5878': 'NORDAVEN', '#5F7F58': 'FERNHOLM', '#7E8C97': 'KESTWICK'
}
# Added to a colour: the surface's own pattern is hardly seen.
EVEN = '10'
WHITE, ROD, HOLE = '#E9E4D8', '#AEB3B1' + EVEN, '#1D2022' + EVEN
# Steel is folded four times a metre, as the texture shows it; and so far.
FOLD, DEPTH = 0.25, 0.028
# How thick plates are, which cover the folds where something is written.
PLATE = DEPTH + 0.004


def container(t, x, z, colour, along='z', count=1, seen='NSEW'):
    """As ships carry them, one on the other. Some sides may stand so close to others that nobody sees them."""
    dx, dz = (1.22, 3.05) if along == 'z' else (3.05, 1.22)
    sides = x - dx, x + dx, z - dz, z + dz
    for level in range(count):
        low, tint = 2.6 * level, colour if isinstance(colour, str) else colour[level]
        t.box('Metal', *sides[:2], low, low + 2.58, *sides[2:], tint)
        ends, flanks = ('NS', 'EW') if along == 'z' else ('EW', 'NS')
        container_marks(t, sides, low, tint, [side for side in ends if side in seen], [side for side in flanks if side in seen])


def container_marks(t, sides, low, tint, ends, flanks):
    """All but its walls: doors at its ends, folds and the owner's name along it."""
    name = OWNERS.get(tint, 'KESTWICK')
    number = '%sU %06d' % (name[:3], t.chance.randrange(10**6))
    # From hardly used to one that has been around the world for twenty years.
    worn = t.chance.random()
    for side in ends:
        container_doors(t, side, sides, low, tint, number, worn)
    for side in flanks:
        container_flank(t, side, sides, low, tint, name, number, worn)
    castings(t, sides, low, darker(tint, 0.62), [*ends, *flanks])


def castings(t, sides, low, tint, seen):
    """The corners by which cranes hold it, each with a slot on every side. High up there are none to be seen below."""
    x0, x1, z0, z1 = sides
    for y in (low - 0.005, low + 2.455)[low > 2:]:
        for x, way_x in ((x0, 1), (x1, -1)):
            for z, way_z in ((z0, 1), (z1, -1)):
                t.shape('Metal', *sorted((x - way_x * 0.048, x + way_x * 0.16)), y, y + 0.13,
                        *sorted((z - way_z * 0.048, z + way_z * 0.16)), tint + EVEN)
        for side in seen:
            length, put = wall(t, side, *sides)
            for at in (0.055, length - 0.055):
                put(at - 0.045, at + 0.045, y + 0.035, y + 0.095, 0.048 + PAINT, 0.048 + PAINT, HOLE, 'Metal')


def container_doors(t, side, sides, low, tint, number, worn):
    """Two doors with their hinges, and the rods that lock them."""
    length, put = wall(t, side, *sides)
    frame, middle = darker(tint, 0.76), length / 2
    for a, b in ((0, 0.11), (length - 0.11, length)):
        put(a, b, low + 0.12, low + 2.46, -0.1, 0.04, frame, 'Metal')
    put(0.11, length - 0.11, low + 2.42, low + 2.58, -0.1, 0.04, frame, 'Metal')
    put(0.11, length - 0.11, low, low + 0.13, -0.1, 0.04, frame, 'Metal')
    # Rubber around the doors.
    for a, b in ((0.11, 0.135), (middle - 0.016, middle + 0.016), (length - 0.135, length - 0.11)):
        put(a, b, low + 0.13, low + 2.42, PAINT, PAINT, HOLE, 'Metal')
    for a in (-0.82, -0.30, 0.30, 0.82):
        put(middle + a - 0.019, middle + a + 0.019, low + 0.07, low + 2.50, 0.012, 0.055, ROD, 'Metal')
    if low > 2:
        return
    for a in (-0.82, -0.30, 0.30, 0.82):
        put(middle + a - 0.05, middle + a + 0.05, low + 2.44, low + 2.53, 0.04, 0.07, darker(ROD, 0.8) + EVEN, 'Metal')
        put(middle + a - 0.04, middle + a + 0.04, low + 1.62, low + 1.67, 0, 0.062, frame, 'Metal')
    for a in (-0.82, 0.36):
        put(middle + a, middle + a + 0.46, low + 1.02, low + 1.055, 0.055, 0.078, ROD, 'Metal')
    for y in (0.45, 1.25, 2.05):
        for at in (0.125, length - 0.125):
            put(at - 0.05, at + 0.05, low + y, low + y + 0.10, 0, 0.05, frame, 'Metal')
    right = -1 if side in 'NW' else 1
    # Its number between two rods, and what it may weigh below that.
    at = middle + right * 0.56
    for i, part in enumerate((number[:4], number[5:8], number[8:])):
        stencil(t, side, sides, at, low + 2.16 - 0.17 * i, 0.125, part)
    for i, long in enumerate((0.17, 0.12, 0.15, 0.09)):
        put(*sorted((at - right * 0.17, at - right * 0.17 + right * 2 * long)), low + 1.52 - 0.055 * i, low + 1.545 - 0.055 * i, PAINT,
            PAINT, WHITE, 'Metal')
    at = middle - right * 0.56
    put(at - 0.12, at + 0.12, low + 1.82, low + 2.06, PAINT, PAINT, '#E0B03A' + EVEN, 'Metal', turn=45)
    put(at - 0.13, at + 0.13, low + 1.2, low + 1.5, PAINT, PAINT, '#C9CBC6' + EVEN, 'Metal')
    if worn > 0.3:
        rust(t, side, sides, 0.1, length - 0.1, low + 2.42 - 0.75 * worn, low + 2.43, PAINT * 1.5)


def fold(side, sides, at):
    """The middle of the next ridge from there on, where the texture has it."""
    start, way = {'S': (sides[0], 1), 'N': (sides[0], -1), 'W': (sides[2], -1), 'E': (sides[2], 1)}[side]
    return (math.ceil((start + at) / FOLD - 0.25 * way) + 0.25 * way) * FOLD - start


def folds(t, side, sides, a, b, low, high, tint):
    """Ridges from one place to another along a side: upright bars that are narrower in front."""
    length, at = wall(t, side, *sides)[0], fold(side, sides, a + 0.08)
    while at < b - 0.08:
        # Two plates meet in the middle, where it is flat: a wall with ridges all along would count as hidden.
        if abs(at - length / 2) > 0.08:
            x, _, z = on_wall(side, sides, at, 0, DEPTH / 2)
            y, half = (low + high) / 2, (high - low) / 2
            t.shape('Metal', x - 0.078, x + 0.078, y - DEPTH / 2, y + DEPTH / 2, z - half, z + half, tint + EVEN, top=(0.6, 1),
                    angles=(-90, FACING[side], 0))
        at += FOLD


def container_flank(t, side, sides, low, tint, name, number, worn):
    """Folded steel between rails, with flat plates for the owner's name and its number. Rust runs from the rail down the folds."""
    length, put = wall(t, side, *sides)
    rail, right, before = darker(tint, 0.84), -1 if side in 'NW' else 1, len(t.panels)
    for a, b in ((0, 0.12), (length - 0.12, length)):
        put(a, b, low + 0.12, low + 2.46, -0.1, 0.036, rail, 'Metal')
    put(0.12, length - 0.12, low + 2.44, low + 2.58, -0.1, 0.036, rail, 'Metal')
    put(0.12, length - 0.12, low, low + 0.15, -0.1, 0.036, rail, 'Metal')
    if low < 3:
        folds(t, side, sides, 0.12, length - 0.12, low + 0.15, low + 2.44, tint)
    if length < 5:
        return
    high, at = 0.60, length / 2 - right * 0.25
    half = width(name, high) / 2 + 0.16
    put(at - half, at + half, low + 0.98, low + 1.88, 0, PLATE, darker(tint, 0.94) + EVEN, 'Metal')
    stencil(t, side, sides, at, low + 1.16, high, name, off=PLATE + PAINT)
    put(at - half + 0.16, at + half - 0.16, low + 1.05, low + 1.10, PLATE + PAINT, PLATE + PAINT, WHITE + EVEN, 'Metal')
    if low < 2:
        at = length / 2 + right * (length / 2 - 1.05)
        put(at - 0.82, at + 0.82, low + 2.08, low + 2.34, 0, PLATE, darker(tint, 0.94) + EVEN, 'Metal')
        stencil(t, side, sides, at, low + 2.13, 0.15, number, off=PLATE + PAINT)
    # Bullets and grenades find folds and plates to be one sheet.
    (x, y, z), deep = on_wall(side, sides, length / 2, low + 1.29, DEPTH / 2), (length, DEPTH)[:: 1 if side in 'NS' else -1]
    t.panels[before:] = [('Metal', (x, y, z), (deep[0], 2.58, deep[1]), (0, 0, 0))]
    # It stays between the folds.
    for i in range(round(3 + 8 * worn)):
        a = fold(side, sides, 0.3 + (length - 0.6) * t.chance.random()) + FOLD / 2
        long = (0.3 + 1.1 * worn * t.chance.random()) * (1 if i % 3 else 0.5)
        if i % 3:
            rust(t, side, sides, a - 0.055, a + 0.055, low + 2.44 - long, low + 2.44)
        else:
            rust(t, side, sides, a - 0.055, a + 0.055, low + 0.15, low + 0.15 + long, rises=True)
    for y in (low + 2.44, low + 0.01)[:round(2 * worn)]:
        a = 0.2 + (length - 2.4) * t.chance.random()
        rust(t, side, sides, a, a + 1.2 + worn, y, y + 0.13, off=0.036 + PAINT)


def bollard():
    """A waist for the rope under a head that leans landwards, on a plate with bolts."""
    parts = [tube([(0, 0.20, 0.20), (0.04, 0.20, 0.20), (0.05, 0.155, 0.155), (0.34, 0.125, 0.125), (0.43, 0.15, 0.15),
                   (0.49, 0.235, 0.235), (0.56, 0.23, 0.23), (0.60, 0.14, 0.14)], (0, 0, 0),
                  '#2F3439', (-90, 0, 0), 12)]
    # A rope has been laid around it.
    parts += [tube([(0, 0.135, 0.135), (0.02, 0.175, 0.175), (0.04, 0.175, 0.175), (0.06, 0.135, 0.135)], (0, 0.18 + 0.055 * i, 0),
                   ('#C9B07C', '#BBA26E')[i % 2], (-90, 0, 0), 10, last=1) for i in range(3)]
    return parts


PROPS['Bollard'] = (bollard, 'Metal', PAINTED)
