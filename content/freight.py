"""What stands on quays: containers and bollards."""
import math

import town
from colours import darker
from gear import picture
from letters import rust, stencil, wall, width
from shapes import tube
from props import PAINTED, PROPS
from town import PAINT

town.SURFACES.update({'Container': ('Container', 1, True, 'Metal'), 'Harbour': ('Harbour', 1, True, 'Plaster')})

# Who owns containers of which colour; the first letters of the name begin their numbers. Those in the second row are paler: they stand
# where people run, who are seen before them.
OWNERS = {
    '#A65B4B': 'VARRIK', '#3C7F86': 'OSTRELL', '#B99A5C': 'SOLVANE', '#3E5878': 'NORDAVEN', '#5F7F58': 'FERNHOLM', '#7E8C97': 'KESTWICK',
    '#A08880': 'VARRIK', '#6F948C': 'OSTRELL', '#BFA478': 'SOLVANE', '#74808A': 'NORDAVEN', '#86987A': 'FERNHOLM', '#BDB7A6': 'KESTWICK'
}
WHITE, ROD, HOLE = '#E9E4D8', '#AEB3B1', '#1D2022'


def plate(t, put, a, b, low, high, near, far, tint, **more):
    """A piece of plain steel, which shows as much of its picture as it is large."""
    put(a, b, low, high, near, far, tint, 'Container', **more,
        part=(t.chance.random(), 0.51, max(abs(b - a), 0.05) / 2, min(max(high - low, 0.05) / 2.7, 0.48)))


def container(t, x, z, colour, along='z', count=1, seen='NSEW', **looks):
    """As ships carry them, one on the other. Some sides may stand so close to others that nobody sees them. Looks say what a side of the
    lowest one shows: see LOOKS."""
    dx, dz = (1.22, 3.05) if along == 'z' else (3.05, 1.22)
    sides = x - dx, x + dx, z - dz, z + dz
    for level in range(count):
        low, tint = 2.6 * level, colour if isinstance(colour, str) else colour[level]
        t.box('Container', *sides[:2], low, low + 2.58, *sides[2:], tint)
        t.blocks['Container'][-1].update({'partAt': (0, 0.01), 'partSize': (3, 0.48)})
        ends, flanks = ('NS', 'EW') if along == 'z' else ('EW', 'NS')
        container_marks(t, sides, low, tint, [side for side in ends if side in seen], [side for side in flanks if side in seen],
                        {} if level else looks)


def container_marks(t, sides, low, tint, ends, flanks, looks=None):
    """All but its walls: doors at one end, folds and the owner's name along it."""
    name = OWNERS.get(tint, 'KESTWICK')
    number = '%sU %06d' % (name[:3], t.chance.randrange(10**6))
    # From hardly used to one that has been around the world for twenty years.
    worn = t.chance.random()
    for side in [*ends, *flanks]:
        length, put = wall(t, side, *sides)
        steel_frame(t, put, length, low, darker(tint, 0.80))
        look = (looks or {}).get(side) or ('name' if side in flanks else 'doors' if side == ends[0] else 'end')
        LOOKS[look](t, side, sides, low, tint, number, worn)
    castings(t, sides, low, darker(tint, 0.62), [*ends, *flanks])


def steel_frame(t, put, length, low, tint):
    """Posts and rails around a side. Nobody sees how thick they are high up."""
    near, far = (PAINT * 3, PAINT * 3) if low > 2 else (-0.1, 0.036)
    for a, b in ((0, 0.11), (length - 0.11, length)):
        plate(t, put, a, b, low + 0.12, low + 2.46, near, far, tint)
    # Rails, corners and what covers them end above the roof, each a little higher: in one plane they would flicker.
    plate(t, put, 0, length, low + 2.44, low + 2.58 + PAINT, -0.1, 0.04, tint), plate(t, put, 0, length, low, low + 0.14, near, far, tint)


def castings(t, sides, low, tint, seen):
    """The corners by which cranes hold it, each with a slot on every side. High up there are none to be seen. They stick out where
    nothing else stands."""
    if low > 2:
        return
    x0, x1, z0, z1 = sides
    out = {side: 0.048 if side in seen else 0 for side in 'NSEW'}
    for y in (low - 0.005, low + 2.455 + PAINT):
        for x, side_x, way_x in ((x0, 'W', 1), (x1, 'E', -1)):
            for z, side_z, way_z in ((z0, 'S', 1), (z1, 'N', -1)):
                if side_x in seen or side_z in seen:
                    t.shape('Container', *sorted((x - way_x * out[side_x], x + way_x * 0.16)), y, y + 0.13,
                            *sorted((z - way_z * out[side_z], z + way_z * 0.16)), tint, part=(0.2, 0.6, 0.08, 0.06))
        for side in seen:
            length, put = wall(t, side, *sides)
            for at in (0.055, length - 0.055):
                plate(t, put, at - 0.045, at + 0.045, y + 0.035, y + 0.095, 0.048 + PAINT, 0.048 + PAINT, HOLE)


def folds(t, put, a, b, low, tint, off=PAINT):
    """Its wall from the lower to the upper rail."""
    put(a, b, low + 0.08, low + 2.50, off, off, tint, 'Container', part=(t.chance.randrange(8) / 8, 0.01, (b - a) / 2, 0.48))


def name_on(t, side, sides, at, low, high, text, colour=WHITE, off=PAINT * 3):
    """Paint on folds. Its alpha says where the ridges are, four in a metre: see FOLDED in Standard.glsl."""
    x0, x1, z0, z1 = sides
    start, length = (x0, x1 - x0) if side in 'NS' else (z0, z1 - z0)
    ridge = start + length - 0.05 if side in 'NW' else start + 0.05
    stencil(t, side, sides, at, low, high, text, '%s%02X' % (colour, round(ridge * 4 % 1 * 0.98 * 255)), off)


def end(t, side, sides, low, tint, number, worn):
    """Without doors: folds, and its number."""
    length, put = wall(t, side, *sides)
    folds(t, put, 0.05, length - 0.05, low, tint)
    if low < 2:
        name_on(t, side, sides, length / 2, low + 2.1, 0.17, number, off=PAINT * 2)
        name_on(t, side, sides, length / 2, low + 0.66, 0.98, number[0] + number[-2:], darker(tint, 1.22), off=PAINT * 2)
    if worn > 0.4:
        rust(t, side, sides, 0.2, length - 0.2, low + 2.44 - 0.6 * worn, low + 2.45, PAINT * 3)


def ladder(t, side, sides, low, tint, number, worn):
    """Up to its roof, where somebody has to unhook it."""
    length, put = wall(t, side, *sides)
    end(t, side, sides, low, tint, number, worn)
    at = length / 2 + 0.62
    for a in (at - 0.24, at + 0.24):
        plate(t, put, a - 0.022, a + 0.022, low + 0.2, low + 2.5, 0.06, 0.10, ROD)
    for i in range(7):
        plate(t, put, at - 0.24, at + 0.24, low + 0.34 + 0.31 * i, low + 0.375 + 0.31 * i, 0.08, 0.08, ROD)


def doors(t, side, sides, low, tint, number, worn):
    """Two doors with their hinges, and the rods that lock them."""
    length, put = wall(t, side, *sides)
    middle, right = length / 2, -1 if side in 'NW' else 1
    plate(t, put, 0.05, length - 0.05, low + 0.08, low + 2.5, PAINT, PAINT, tint)
    # Rubber around the doors.
    for a, b in ((0.11, 0.14), (middle - 0.016, middle + 0.016), (length - 0.14, length - 0.11)):
        plate(t, put, a, b, low + 0.13, low + 2.44, PAINT * 2, PAINT * 2, HOLE)
    for y in (0.86, 1.64):
        plate(t, put, 0.14, length - 0.14, low + y, low + y + 0.03, PAINT * 2, PAINT * 2, darker(tint, 0.74))
    for a in (-0.82, -0.30, 0.30, 0.82):
        off = (0.012, 0.055) if low < 2 else (PAINT * 4, PAINT * 4)
        plate(t, put, middle + a - 0.019, middle + a + 0.019, low + 0.07, low + 2.50, *off, ROD)
    if low > 2:
        return
    for a in (-0.82, 0.36):
        plate(t, put, middle + a, middle + a + 0.46, low + 1.02, low + 1.055, 0.055, 0.078, ROD)
    for y in (0.45, 1.25, 2.05):
        for at in (0.125, length - 0.125):
            plate(t, put, at - 0.05, at + 0.05, low + y, low + y + 0.10, 0.03, 0.05, darker(tint, 0.7))
    # Its number between two rods, and what it may weigh below that.
    at = middle + right * 0.56
    for i, part in enumerate((number[:4], number[5:8], number[8:])):
        stencil(t, side, sides, at, low + 2.16 - 0.17 * i, 0.125, part)
    for i, long in enumerate((0.17, 0.12, 0.15, 0.09)):
        plate(t, put, *sorted((at - right * 0.17, at - right * 0.17 + right * 2 * long)), low + 1.52 - 0.055 * i, low + 1.545 - 0.055 * i,
              PAINT * 2, PAINT * 2, WHITE)
    at = middle - right * 0.56
    plate(t, put, at - 0.12, at + 0.12, low + 1.82, low + 2.06, PAINT * 2, PAINT * 2, '#D9B45C', turn=45)
    if worn > 0.3:
        rust(t, side, sides, 0.1, length - 0.1, low + 2.42 - 0.75 * worn, low + 2.43, PAINT * 2.5)


def open_doors(goods):
    """They have been turned back against its flanks, and one sees its load."""

    def show(t, side, sides, low, tint, number, worn):
        length, put = wall(t, side, *sides)
        picture(put, goods, 0.11, length - 0.11, low + 0.13, low + 2.45)
        for flank in 'EW' if side in 'NS' else 'NS':
            long_, put = wall(t, flank, *sides)
            # Where that end is along the flank.
            a, b = (long_ - 1.18, long_ - 0.02) if side in 'NE' else (0.02, 1.18)
            plate(t, put, a, b, low + 0.12, low + 2.46, 0.04, 0.09, tint)
            for at in (a + 0.38, b - 0.38):
                plate(t, put, at - 0.019, at + 0.019, low + 0.07, low + 2.5, 0.09, 0.13, ROD)

    return show


def flank(t, side, sides, low, tint, number, worn):
    """Folds with the owner's name and its number on them. Rust runs from the rail."""
    length, put = wall(t, side, *sides)
    right, name = -1 if side in 'NW' else 1, OWNERS.get(tint, 'KESTWICK')
    folds(t, put, 0.05, length - 0.05, low, tint)
    if length < 5:
        return
    high, at = 0.60, length / 2 - right * 0.25
    half = width(name, high) / 2
    name_on(t, side, sides, at, low + 1.16, high, name)
    plate(t, put, at - half, at + half, low + 1.03, low + 1.08, PAINT * 3, PAINT * 3, WHITE)
    if low < 2:
        name_on(t, side, sides, length / 2 + right * (length / 2 - 1.05), low + 2.13, 0.15, number)
    for i in range(round(1 + 4 * worn)):
        a, long = 0.3 + (length - 1.2) * t.chance.random(), 0.25 + 0.7 * worn * t.chance.random()
        if i % 3:
            rust(t, side, sides, a, a + 0.25 + 0.4 * worn, low + 2.45 - long, low + 2.45, PAINT * 4)
        else:
            rust(t, side, sides, a, a + 0.4, low + 0.13, low + 0.13 + long * 0.6, PAINT * 4, rises=True)


def canvas(t, side, sides, low, tint, number, worn):
    """Open above, with a cloth laid over its load."""
    length, put = wall(t, side, *sides)
    folds(t, put, 0.05, length - 0.05, low, tint)
    count = 2 if length > 5 else 1
    for i in range(count):
        picture(put, 'Canvas', length * i / count - 0.02 * (i == 0), length * (i + 1) / count + 0.02 * (i == count - 1), low + 1.80, low + 2.64,
                0.055, '#9FAA94')
    name_on(t, side, sides, length / 2, low + 0.80, 0.60 if count == 2 else 0.34, OWNERS.get(tint, 'KESTWICK'))


def halves(t, side, sides, low, tint, number, worn):
    """Two short ones, end to end, of two owners."""
    length, put = wall(t, side, *sides)
    middle, other = length / 2, '#BDB7A6' if tint != '#BDB7A6' else '#86987A'
    for a, b, colour in ((0.05, middle, tint), (middle, length - 0.05, other)):
        folds(t, put, a, b, low, colour)
        name_on(t, side, sides, (a + b) / 2, low + 1.3, 0.36, OWNERS[colour])
        plate(t, put, a, b, low + 2.43, low + 2.58 + PAINT * 2, 0.02, 0.045, darker(colour, 0.80))
        plate(t, put, a, b, low, low + 0.145, 0.02, 0.045, darker(colour, 0.80))
    plate(t, put, middle - 0.15, middle + 0.15, low + 0.02, low + 2.56, 0, 0.03, darker(tint, 0.7))
    plate(t, put, middle - 0.035, middle + 0.035, low, low + 2.6, 0.046, 0.046, HOLE)


# What a side of a container may show.
LOOKS = {
    'name': flank, 'canvas': canvas, 'halves': halves, 'doors': doors, 'end': end, 'ladder': ladder, 'cartons': open_doors('Cartons'),
    'sacks': open_doors('Sacks')
}


def tank(t, x, z, tint, band):
    """Carries oil within the frame of a container, from south to north."""
    sides = x0, x1, z0, z1 = x - 1.22, x + 1.22, z - 3.05, z + 3.05
    t.solids.append(('Metal', (x, 1.29, z), (2.44, 2.58, 6.1), (0, 0, 0)))
    t.cores.append({'position': (x, 1.27, z), 'size': (2.2, 2.2, 5.9), 'angles': None, 'colour': tint})
    # It fills its frame as well as something round can, and lies on a saddle as long as it.
    t.shape('Container', x - 0.55, x + 0.55, 0, 2.54, z0 + 0.2, z1 - 0.2, '#7F8A86', part=(0.1, 0.55, 0.8, 0.3))
    rim = []
    for i in range(21):
        around = math.pi * (i / 20 * 2 + 0.5)
        out, up = (math.copysign(abs(f(around))**0.62, f(around)) for f in (math.cos, math.sin))
        rim.append((x + 1.13 * out, 1.28 + 1.10 * up))
    # A band around its middle is painted, and a ring on each end.
    for far, near, colour in ((z1 - 0.10, z + 1.0, tint), (z + 1.0, z - 1.0, band), (z - 1.0, z0 + 0.10, tint)):
        t.sheet('Metal', [[(u, v, far) for u, v in rim], [(u, v, near) for u, v in rim]], colour + '06')
    for end_, way in ((z0 + 0.10, -1), (z1 - 0.10, 1)):
        # Its ends bulge, and are darker towards their rims. Two rings at one place part the colours. A lid closes each end in its middle.
        bulge = ((1, 0, 0.50, tint), (0.93, 0.03, 0.72, tint), (0.78, 0.053, 0.86, tint), (0.78, 0.053, 0.86, band),
                 (0.60, 0.067, 0.94, band), (0.60, 0.067, 0.94, tint), (0.4, 0.08, 1.0, tint), (0.02, 0.09, 1.0, tint))
        rings = [[(x + (u - x) * share, 1.28 + (v - 1.28) * share, end_ + way * out) for u, v in rim[::-way]] for share, out, *_ in bulge]
        t.sheet('Metal', rings, [[darker(colour, bright) + '06'] * len(rim) for *_, bright, colour in bulge])
        t.shape('Container', x - 0.17, x + 0.17, 1.11, 1.45, *sorted((end_ + way * 0.06, end_ + way * 0.098)), '#7F8A86',
                part=(0.2, 0.6, 0.1, 0.08))
    frame = '#5C6A68'
    for side in 'NSEW':
        length, put = wall(t, side, *sides)
        posts = ((0, 0.12, 0, 2.58), (length - 0.12, length, 0, 2.58)) if side in 'NS' else ()
        for a, b, low, high in (*posts, (0.12, length - 0.12, 2.46, 2.58), (0.12, length - 0.12, 0, 0.16)):
            plate(t, put, a, b, low, high, -0.12, 0, frame)
        if side in 'EW':
            for at in (2.0, 4.1):
                plate(t, put, at - 0.05, at + 0.05, 0.1, 2.5, -0.085, 0, darker(tint, 0.72))
            # On the tank, which is narrower than its frame.
            stencil(t, side, sides, length / 2, 1.12, 0.52, 'OIL 07', '#EFE8D6', -0.085)
            plate(t, put, 0.5, 1.0, 1.1, 1.6, -0.085, -0.085, '#D9B45C', turn=45)


def bollard():
    """A waist for the rope under a head that leans landwards, on a plate with bolts."""
    parts = [tube([(0, 0.20, 0.20), (0.04, 0.20, 0.20), (0.05, 0.155, 0.155), (0.34, 0.125, 0.125), (0.43, 0.15, 0.15),
                   (0.49, 0.235, 0.235), (0.56, 0.23, 0.23), (0.60, 0.14, 0.14)], (0, 0, 0),
                  '#2F3439', (-90, 0, 0), 12)]
    # A rope has been laid around it.
    parts += [tube([(0, 0.135, 0.135), (0.03, 0.18, 0.18), (0.06, 0.135, 0.135)], (0, 0.18 + 0.055 * i, 0),
                   ('#C9B07C', '#BBA26E')[i % 2], (-90, 0, 0), 10, last=1) for i in range(3)]
    return parts


PROPS['Bollard'] = (bollard, 'Metal', PAINTED)
