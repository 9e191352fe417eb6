"""What one walks on in the south: runs of paving with borders, gutters, inlaid bands, and sand in the corners.

All of it is painted on the floor: feet stay where they are."""
from ornaments import ORNAMENTS, part_of
from town import PAINT

# Around the colour of the ground, so that people stand out from it.
SETTS, BORDER, WORN, GUTTER, RED = '#B8A27E', '#BFA981', '#CDBA94', '#A08C6A', '#C4967A'

# Of a street: how far from its edges each course lies, from and to; how far from its middle; and what is between them. Each with
# what it is of, and its colour.
PAVED = ((0, 0.58, 'Brick', SETTS), (0.58, 0.84, 'Stone', BORDER)), ((0.92, 'Brick', GUTTER), (0.78, 'Stone', WORN)), None
TRODDEN = ((0, 0.72, 'Brick', '#B59F7A'), (0.72, 0.94, 'Stone', '#C9B48C')), ((0.46, 'Stone', '#C2AB84'),
                                                                              (0.15, 'Stone', '#AB9570')), ('Stone', '#CDB991')
COBBLED = ((0, 0.40, 'Stone', '#CDB78E'),), ((0.42, 'Stone', '#C9B38A'), (0.14, 'Stone', '#A8926E')), ('Brick', '#C9B28A')
FLAGGED = ((0, 0.62, 'Brick', SETTS), (0.62, 0.84, 'Stone', BORDER)), ((0.40, 'Brick', '#AD9774'),), ('Paving', '#CFBB93')


# One tile of a band: from its joint to the next one.
STAR = (lambda x, y, wide, high: (x + wide / 16, y + 0.14 * high, wide / 16, 0.72 * high))(*part_of('Stars'))


def street(t, x0, x1, z0, z1, floor=0.0, kind=PAVED, bands=0.0):
    """Along its longer way; with bands across it, if any, as far apart as that."""
    along = x1 - x0 > z1 - z0
    low, high, start, end = (z0, z1, x0, x1) if along else (x0, x1, z0, z1)

    def lay(a, b, p, q, surface, tint, layer):
        y = floor + PAINT * layer
        t.shape(surface, *((a, b, y, y, p, q) if along else (p, q, y, y, a, b)), tint)

    edges, middles, field = kind
    inner = edges[-1][1]
    if field:
        lay(start, end, low + inner, high - inner, *field, 1)
    for i in range(1, round((end - start) / bands) if bands else 0):
        at = start + (end - start) * i / round((end - start) / bands)
        lay(at - 0.14, at + 0.14, low + inner, high - inner, 'Stone', BORDER, 2)
    for near, far, surface, tint in edges:
        lay(start, end, low + near, low + far, surface, tint, 1), lay(start, end, high - far, high - near, surface, tint, 1)
    for i, (half, surface, tint) in enumerate(middles):
        lay(start, end, (low + high) / 2 - half, (low + high) / 2 + half, surface, tint, 3 + 0.5 * i)


def frame(t, x0, x1, z0, z1, floor, wide, surface, tint, layer=1):
    """Around a square."""
    y = floor + PAINT * layer
    for sides in ((x0, x1, z0, z0 + wide), (x0, x1, z1 - wide, z1), (x0, x0 + wide, z0 + wide, z1 - wide),
                  (x1 - wide, x1, z0 + wide, z1 - wide)):
        t.shape(surface, sides[0], sides[1], y, y, sides[2], sides[3], tint)


def strip(t, name, x0, x1, z0, z1, y, yaw, tint='#FFFFFF'):
    """An ornament that runs on, with its upper edge to the north at first: a turn of 90 brings it to the east."""
    left, low, _, tall = part_of(name)
    (_, _, wide, pixels), _ = ORNAMENTS[name]
    long_, deep = (x1 - x0, z1 - z0) if yaw % 180 == 0 else (z1 - z0, x1 - x0)
    x, z = (x0 + x1) / 2, (z0 + z1) / 2
    t.shape('Ornament', x - long_ / 2, x + long_ / 2, y, y, z - deep / 2, z + deep / 2, tint, angles=(0, yaw, 0),
            part=(left, low, long_ / (deep * wide / pixels), tall))


def tiles(t, x0, x1, z0, z1, floor):
    """A frame of glazed tiles in the floor."""
    y, wide = floor + PAINT * 3.3, 0.34
    strip(t, 'Stars', x0, x1, z0, z0 + wide, y, 0), strip(t, 'Stars', x0, x1, z1 - wide, z1, y, 0)
    strip(t, 'Stars', x0, x0 + wide, z0 + wide, z1 - wide, y, 90), strip(t, 'Stars', x1 - wide, x1, z0 + wide, z1 - wide, y, 90)


def floor_at(t, x, z):
    """How high the paving is there."""
    return max((b['position'][1] + b['size'][1] / 2 for b in t.blocks['Paving'] if not b['angles'] and b['size'][1] and
                all(abs(p - b['position'][i]) < b['size'][i] / 2 for i, p in ((0, x), (2, z)))), default=0.0)


def blown(t, side, x0, x1, z0, z1):
    """Sand that the wind has left along a wall."""
    deep = 0.7
    yaw, sides = {
        'N': (180, (x0, x1, z1, z1 + deep)), 'S': (0, (x0, x1, z0 - deep, z0)),
        'E': (270, (x1, x1 + deep, z0, z1)), 'W': (90, (x0 - deep, x0, z0, z1))
    }[side]
    # In pieces, each on one floor: beside the paving it would lie in the air. Those that don't touch the wall are left out.
    paved = [[(b['position'][i] - b['size'][i] / 2, b['position'][i] + b['size'][i] / 2) for i in (0, 2)]
             for b in t.blocks['Paving'] if b['size'][1] and not b['angles']]
    spans = sides[:2], sides[2:]
    paved = [ends for ends in paved if all(a < high and b > low for (a, b), (low, high) in zip(ends, spans))]
    xs, zs = ([low, *sorted({edge for ends in paved for edge in ends[i] if low < edge < high}), high] for i, (low, high) in enumerate(spans))
    xs, zs = xs[:2] if side == 'E' else xs[-2:] if side == 'W' else xs, zs[:2] if side == 'N' else zs[-2:] if side == 'S' else zs
    for a, b in zip(xs, xs[1:]):
        for c, d in zip(zs, zs[1:]):
            if min(b - a, d - c) > 0.1:
                strip(t, 'Sand', a, b, c, d, floor_at(t, (a + b) / 2, (c + d) / 2) + PAINT * 3.8, yaw)


def square(t, x0, x1, z0, z1, floor, step, tint='#AD9672'):
    """Bands both ways, so that it is a grid of large fields; a glazed tile is let in where they cross."""
    columns, rows, y = max(round((x1 - x0) / step), 1), max(round((z1 - z0) / step), 1), floor + PAINT
    for i in range(1, columns):
        x = x0 + (x1 - x0) * i / columns
        t.shape('Stone', x - 0.13, x + 0.13, y, y, z0, z1, tint)
    for j in range(1, rows):
        z = z0 + (z1 - z0) * j / rows
        t.shape('Stone', x0, x1, y + PAINT, y + PAINT, z - 0.13, z + 0.13, tint)
        for i in range(1, columns):
            x = x0 + (x1 - x0) * i / columns
            t.shape('Ornament', x - 0.13, x + 0.13, y + 2 * PAINT, y + 2 * PAINT, z - 0.13, z + 0.13, '#FFFFFF', part=STAR)
    frame(t, x0, x1, z0, z1, floor, 0.30, 'Stone', tint, 3)
