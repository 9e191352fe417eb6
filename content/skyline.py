"""What looks over the roofs in the south. Nobody comes there, so all of it is only to be looked at."""
import math
import random

import plants
from colours import darker
from fronts import FRAME, TIMBER, glazed, run, show
from ornaments import part_of
from town import GLASS, PAINT, ROOF, TRIM

WASHES = ('#EDDDBB', '#E2AC96', '#F2EEE2', '#E8CB97', '#DCA27C', '#D3D6C0')


def storey(t, x0, x1, z0, z1, low, high, colour, sides, tiled):
    """A house that stands higher, farther off: windows in one row, and a roof or a rim."""
    t.shape('Plaster', x0, x1, low, high, z0, z1, colour)
    for side in sides:
        length, put = t.face(side, x0, x1, z0, z1)
        count = max(int(length / 2.1), 1)
        for i in range(count):
            if high - low > 2.6:
                glazed(put, length * (i + 0.5) / count, high - 2.35, 0.52, 1.5)
        if not tiled:
            put(0, length, high - 0.22, high + 0.14, 0, 0.12, FRAME), run(put, 0, length, high - 0.50, high - 0.22, 0.01, 'Arches')
    if tiled:
        sides = x0 - 0.3, x1 + 0.3, z0 - 0.3, z1 + 0.3
        t.shape('Tile', *sides[:2], high + 0.2, high + 0.95, *sides[2:], ROOF, top=(0.35, 0.35))
        for side in 'NSEW':
            length, put = t.face(side, *sides)
            run(put, 0, length, high - 0.06, high + 0.22, 0, 'Eaves')


def tower(t, x, z, base, high, colours):
    """With bands of two colours, twin windows and a dome on columns, so that one knows where one is."""
    top, rows = base + high, round(high / 0.9)
    for i in range(rows):
        t.shape('Stone', x - 1.3, x + 1.3, base + high * i / rows, base + high * (i + 1) / rows, z - 1.3, z + 1.3, colours[i % 2])
    sides = x - 1.3, x + 1.3, z - 1.3, z + 1.3
    for side in 'NSEW':
        length, put = t.face(side, *sides)
        glazed(put, length / 2, top - 3.0, 0.72, 2.1), run(put, 0, length, top - 0.62, top - 0.14, 0.02, 'Stars')
        run(put, -0.3, length + 0.3, top - 0.14, top + 0.16, 0.31, 'Arches')
        if high > 6:
            put(length / 2 - 0.22, length / 2 + 0.22, top - 5.2, top - 3.9, 0.012, 0.012, '#2B221C')
            put(length / 2 - 0.34, length / 2 + 0.34, top - 5.34, top - 5.2, 0, 0.12, FRAME)
    t.shape('Plaster', x - 1.6, x + 1.6, top, top + 0.3, z - 1.6, z + 1.6, TRIM)
    for dx in (-1.1, 1.1):
        for dz in (-1.1, 1.1):
            t.shape('Plaster', x + dx - 0.15, x + dx + 0.15, top + 0.3, top + 2.2, z + dz - 0.15, z + dz + 0.15, TRIM)
            t.shape('Plaster', x + dx * 1.3 - 0.12, x + dx * 1.3 + 0.12, top + 0.3, top + 0.9, z + dz * 1.3 - 0.12, z + dz * 1.3 + 0.12,
                    TRIM, top=(0.3, 0.3))
    t.shape('Plaster', x - 1.45, x + 1.45, top + 2.2, top + 2.45, z - 1.45, z + 1.45, TRIM)
    t.prop('Dome', x, z, top + 2.45)


def lighthouse(t, x, z):
    """Stands in the sea where the market street leads, and is seen over its gate: of clay, with glazed tiles, and a lamp below its dome."""
    clay, cream, low, gallery, lamp = '#D08560', '#F0E2C6', 1.7, 20.6, 26.6
    for yaw, half, up, narrow in ((12, 5.3, 0.2, 0.82), (42, 5.0, 0.9, 0.80), (70, 5.5, -0.3, 0.86)):
        t.shape('Ground', x - half, x + half, -1.4, up, z - half, z + half, '#A88F70', top=(narrow, narrow), angles=(0, yaw, 0))
    # Waves break at its foot.
    for i in range(12):
        way = math.tau * i / 12
        u, v, half = x + 6.7 * math.sin(way), z + 6.7 * math.cos(way), 2.0 + 0.4 * (i % 3)
        t.shape('Painting', u - half, u + half, -1.39, -1.39, v - half, v + half, '#FFFFFF', angles=(0, 47 * i % 360, 0), part=part_of('Splash'))
    t.shape('Stone', x - 4.2, x + 4.2, -0.4, low, z - 4.2, z + 4.2, cream, top=(0.93, 0.93))
    # A tower on a tower: half as wide as that, from there to there, with windows, bands of tiles and mouldings that high.
    for half, start, end, windows, tiles in ((3.4, low, gallery, ((4.8, 2.2), (10.4, 2.8)), ((8.0, 1.1), (14.2, 1.1))),
                                             (2.25, gallery, lamp, ((gallery + 1.2, 2.3),), ((gallery + 4.2, 0.8),))):
        t.shape('Plaster', x - half, x + half, start, end, z - half, z + half, clay)
        # Nobody comes behind it. From as far as the street, what lies on its walls has to stand out from them, or it would flicker;
        # but pictures with cut corners stay within a centimetre, or one would see their shade around them.
        for side in 'SEW':
            length, put = t.face(side, x - half, x + half, z - half, z + half)
            count = round((end - start) / 1.1)
            step = (end - start) / count
            for i in range(count):
                wide = (0.8, 0.5)[i % 2]
                for a in (0, length - wide):
                    put(a, a + wide, start + step * i, start + step * (i + 0.95), 0.03, 0.03, cream, 'Stone')
            for y, high in windows:
                for a in (length / 2 - high * 0.36, length / 2 + high * 0.36):
                    put(a - high * 0.21, a + high * 0.21, y, y + high * 0.84, PAINT * 1.8, PAINT * 1.8, GLASS, 'Glass')
                    show(put, a - high * 0.32, a + high * 0.32, y, y + high, PAINT * 3.8, 'Window')
            for y, high in tiles:
                run(put, 0, length, y, y + high, 0.05, 'Stars')
                put(-0.1, length + 0.1, y - 0.2, y, 0, 0.14, cream), put(-0.1, length + 0.1, y + high, y + high + 0.2, 0, 0.14, cream)
            run(put, -0.35, length + 0.35, end - 1.2, end, 0.36, 'Arches')
            for i in range(5):
                a = -0.3 + (length + 0.6) * i / 4
                put(a - length * 0.07, a + length * 0.07, end + 0.3, end + 1.2, -0.1, 0.4, cream, top=0.35)
        t.shape('Plaster', x - half - 0.45, x + half + 0.45, end, end + 0.3, z - half - 0.45, z + half + 0.45, cream)
    for side in 'SEW':
        length, put = t.face(side, x - 3.4, x + 3.4, z - 3.4, z + 3.4)
        show(put, length / 2 - 0.75, length / 2 + 0.75, low, low + 2.7, 0.03, 'Gate')
        put(length / 2 - 1.3, length / 2 + 1.3, 16.2, 18.8, PAINT * 3.8, PAINT * 3.8, '#FFFFFF', 'Mosaic')
    for dx in (-1.5, 1.5):
        for dz in (-1.5, 1.5):
            t.shape('Plaster', x + dx - 0.25, x + dx + 0.25, lamp + 0.3, lamp + 3.2, z + dz - 0.25, z + dz + 0.25, cream)
    for yaw in (0, 45):
        t.shape('Glass', x - 0.9, x + 0.9, lamp + 0.3, lamp + 3.2, z - 0.9, z + 0.9, '#FFC56A30', angles=(0, yaw, 0))
    t.shape('Plaster', x - 2.1, x + 2.1, lamp + 3.2, lamp + 3.55, z - 2.1, z + 2.1, cream)
    t.prop('Dome', x, z, lamp + 3.5, scale=1.6)


def pergola(t, x0, x1, z0, z1, low, kind='Spray'):
    """Vines grow over the beams, and hang down at the front."""
    for x in (x0, x1):
        for z in (z0, z1):
            t.shape('Wood', x - 0.07, x + 0.07, low, low + 2.1, z - 0.07, z + 0.07, TIMBER)
    for x in (x0, x1):
        t.shape('Wood', x - 0.06, x + 0.06, low + 2.1, low + 2.24, z0 - 0.3, z1 + 0.3, TIMBER)
    count = round((z1 - z0) / 0.9)
    for i in range(count + 1):
        z = z0 + (z1 - z0) * i / count
        t.shape('Wood', x0 - 0.35, x1 + 0.35, low + 2.24, low + 2.32, z - 0.04, z + 0.04, TIMBER)
    # Twigs lie on its rim, so that no strand begins with an edge.
    chance = random.Random(round(x0 * 10 + z0))
    for side in 'NSEW':
        length, put = t.face(side, x0 - 0.2, x1 + 0.2, z0 - 0.2, z1 + 0.2)
        count = round(length / 0.72)
        for i in range(count):
            at, long_ = length * (i + 0.5) / count, chance.uniform(0.5, 1.4)
            if i % 3 != 2:
                put(at - 0.36, at + 0.36, low + 2.36 - long_, low + 2.36, 0.03, 0.03, plants.SHADES[i % 4], 'Plants', lean=0.05,
                    part=part_of(kind if i % 2 else 'Vine'))
            size = chance.uniform(0.46, 0.60)
            put(at - size, at + size, low + 2.34 - size * 0.7, low + 2.34 + size * 0.7, 0.06, 0.06, plants.SHADES[(i + 1) % 4], 'Plants',
                turn=chance.uniform(-25, 25), part=part_of('Bush'))


def tank(t, x, z, low):
    """Water for those below."""
    for dx, dz in ((-0.5, -0.5), (-0.5, 0.5), (0.5, -0.5), (0.5, 0.5)):
        t.shape('Wood', x + dx - 0.06, x + dx + 0.06, low, low + 0.9, z + dz - 0.06, z + dz + 0.06, TIMBER)
    for yaw in (0, 45):
        t.shape('Metal', x - 0.62, x + 0.62, low + 0.9, low + 2.1, z - 0.62, z + 0.62, '#A9A79A', angles=(0, yaw, 0))
    t.shape('Metal', x - 0.66, x + 0.66, low + 2.1, low + 2.4, z - 0.66, z + 0.66, '#8F8D82', top=(0.1, 0.1))


def hill(t, side, near, far, start, end, low, chance):
    """Houses behind the first ones, in two rows that climb: from one place to another along them."""
    at, number = start, 0
    while at < end - 2:
        stop = min(at + chance.uniform(4.0, 6.5), end)
        if end - stop < 3:
            stop = end
        for row in (0, 1):
            a, b = near + (far - near) * (0.42 if row == 0 else 0.72), far
            x0, x1 = sorted((a, b))
            high = low + (2.6 if row == 0 else 5.2) + chance.uniform(0, 1.5)
            if row and chance.random() < 0.35:
                continue
            first, last = (at, stop) if row == 0 else (at + 0.7, stop - 0.7)
            sides = (x0, x1, first, last) if side in 'EW' else (first, last, x0, x1)
            storey(t, *sides, low, high, darker(WASHES[(number * 2 + row + round(near)) % 6], 0.97), side, (number + row) % 3 == 1)
        if number % 2:
            across = near + (far - near) * 0.34
            plants.cypress(t, *((across, at) if side in 'EW' else (at, across)), low, chance.uniform(3.6, 5.4))
        at, number = stop, number + 1


def roofs(t):
    """Of Sandstone: a striped tower over A, domes and cypresses over B, and a town that climbs a hill on both sides."""
    chance = random.Random(21)
    tower(t, -29.5, -20.5, 7.2, 7.5, ('#EADFC8', '#DCCDAE')), tower(t, 29.0, 9.2, 6.0, 8.6, ('#EADFC8', '#C9785A'))
    lighthouse(t, 0, 52)
    for side, near, far, start, end, low in (
        ('E', -25, -34, -46, -23, 7.2), ('E', -25.5, -34, -13, 1.5, 5.9), ('E', -21, -34, 18, 38, 6.4), ('W', 25, 34, -46, -13, 6.8),
        ('W', 21, 34, 16, 38, 7.4), ('N', -41, -46, -25, -9, 6.1), ('N', -41, -46, -8.6, 7.6, 6.8), ('N', -41, -46, 8.4, 25, 6.0)):
        hill(t, side, near, far, start, end, low, chance)
    for z, size in ((4.6, 1.0), (8.6, 1.45), (12.6, 1.0)):
        t.shape('Plaster', -30.5 - 1.5 * size, -30.5 + 1.5 * size, 8, 9.6 + size, z - 1.5 * size, z + 1.5 * size, '#F2EEE2')
        t.prop('Dome', -30.5, z, 9.6 + size, scale=size)
    for z in (2.9, 6.5, 10.7, 14.6):
        plants.cypress(t, -27.0, z, 8, 4.6)
    for x0, x1, z0, z1, low, kind in ((12.8, 16.4, -14.6, -10.6, 6.6, 'Spray'), (-8.2, -5.0, -14.8, -11.4, 7.0, 'Jasmine'),
                                      (-8.2, -5.2, 7.6, 10.6, 5.8, 'Spray'), (-1.6, 2.4, -31.2, -28.6, 7.4, 'Spray'),
                                      (-16.8, -13.4, 27.4, 30.2, 7.0, 'Jasmine'), (5.0, 8.2, 15.4, 18.2, 4.8, 'Jasmine')):
        pergola(t, x0, x1, z0, z1, low, kind)
    for x, z, low in ((5.8, -5.2, 6.6), (-14.8, -4.4, 7.0), (10.2, -18.4, 4.6), (22.4, -29.4, 6.6), (-19.0, -29.0, 6.2), (-10.2, 28.2, 7.0),
                      (5.2, -29.2, 7.4)):
        tank(t, x, z, low)
    for x0, x1, z0, z1, low, high, colour in ((6.4, 11.4, -11.6, -6.8, 6.6, 9.3, 1), (-13.6, -9.4, -10.6, -5.8, 7.0, 9.7, 3),
                                              (11.2, 15.4, -20.8, -17.2, 4.6, 7.2, 4)):
        storey(t, x0, x1, z0, z1, low, high, WASHES[colour], 'NSEW', True)
