"""Painted lettering: signs, names and numbers. Its letters are strokes with round corners, drawn once into a texture with all of them."""
import math

from maths import Turn, add

# Each letter: its width for each metre of its height, and its lines. A place is two digits, from 0 to a (10): right and up. Corners
# after a ~ are round.
LETTERS = {
    'A': (0.62, '00 3a 7a a0|13 93'), 'B': (0.55, '00 05 ~a5 ~a0 00|05 0a ~9a ~95'), 'C': (0.54, 'a8 ~aa ~0a ~00 ~a0 a2'),
    'D': (0.56, '00 0a ~aa ~a0 00'),
    'E': (0.50, 'a0 00 0a aa|05 85'), 'F': (0.48, '00 0a aa|05 85'), 'G': (0.56, 'a8 ~aa ~0a ~00 ~a0 a5 55'),
    'H': (0.56, '00 0a|a0 aa|05 a5'), 'I': (0.17, '00 0a'),
    'J': (0.46, '02 ~00 ~a0 aa'), 'K': (0.56, '00 0a|aa 04|36 a0'), 'L': (0.48, '0a 00 a0'), 'M': (0.70, '00 0a|0a 53 aa|aa a0'),
    'N': (0.60, '00 0a|0a a0|a0 aa'),
    'O': (0.56, '~00 ~0a ~aa ~a0 ~00'), 'P': (0.53, '00 0a ~aa ~a4 04'), 'Q': (0.56, '~00 ~0a ~aa ~a0 ~00|63 b0'),
    'R': (0.55, '00 0a ~aa ~a5 05|55 a0'),
    'S': (0.53, 'a8 ~aa ~0a ~05 ~a5 ~a0 ~00 02'), 'T': (0.52, '0a aa|50 5a'), 'U': (0.56, '0a ~00 ~a0 aa'), 'V': (0.60, '0a 30 70 aa'),
    'W': (0.84, '0a 20 5a 80 aa'),
    'X': (0.58, '0a a0|00 aa'), 'Y': (0.58, '0a 55 aa|50 55'), 'Z': (0.52, '0a aa 00 a0'), '0': (0.54, '~00 ~0a ~aa ~a0 ~00'),
    '1': (0.34, 'aa a0|07 8a'),
    '2': (0.52, '08 ~0a ~aa ~a5 ~05 00 a0'), '3': (0.52, '08 ~0a ~aa ~a5 35|35 ~a5 ~a0 ~00 02'), '4': (0.54, '3a 03 a3|76 70'),
    '5': (0.52, 'aa 0a 05 ~a5 ~a0 ~00 02'),
    '6': (0.53, 'a8 ~aa ~0a ~00 ~a0 ~a5 05'), '7': (0.50, '0a aa a8 40'), '8': (0.54, '~00 ~0a ~aa ~a0 ~00|05 a5'),
    '9': (0.53, '02 ~00 ~a0 ~aa ~0a ~05 a5'),
    '-': (0.36, '05 a5'), '.': (0.17, '00 01'), '&': (0.62, 'a0 27 ~1a ~7a ~77 ~04 ~00 ~70 a4'), ' ': (0.22, '')
}


# Other shapes that are painted. Each says how far a place is within it, from -1 to 1 both ways.
SHAPES = {'disc': lambda x, y: 1 - math.hypot(x, y)}
# Its strokes' width, the gap between letters and the reach of round corners, for each metre of height.
THICK, GAP, ROUND = 0.17, 0.14, 0.17
# The texture has places for so many letters in a row. Around each of them there is room for its soft edge, a share of its height.
COLUMNS, PLACE, EDGE = 8, 64, 0.1
# The way from clear to solid, which is sharp, and still wider than a pixel of the texture.
SOFT = 0.07
# How far paint is off a wall, which is the second layer there.
OFF = 0.005
# The lower left corner of rust in the texture, and its size.
RUST, RUSTY = (0.75, 0.0), 0.25
# Which way somebody looks who reads it, in degrees.
FACING = {'S': 0, 'W': 90, 'N': 180, 'E': 270}


def rounded(points, reach, steps):
    """The corners of a line, with round ones cut into as many steps. Each point is (right, up, whether it is round)."""
    closed, found = points[0][:2] == points[-1][:2], []
    ring = points[:-1] if closed else points
    for i, (x, y, is_round) in enumerate(ring):
        if not is_round:
            found.append((x, y))
            continue
        ends = []
        for u, v, is_other_round in (ring[i - 1], ring[(i + 1) % len(ring)]):
            length = math.hypot(u - x, v - y)
            share = min(reach, length / 2 if is_other_round else length) / length
            ends.append((x + (u - x) * share, y + (v - y) * share))
        for k in range(steps + 1):
            # A quarter of a circle, or nearly.
            a, b = 1 - math.sin(k / steps * math.pi / 2), 1 - math.cos(k / steps * math.pi / 2)
            found.append(tuple(p + (q - p) * a + (r - p) * b for p, q, r in zip((x, y), *ends)))
    found = [p for p, before in zip(found, found[-1:] + found[:-1]) if math.dist(p, before) > 1e-4]
    return found, closed


def strokes(line, thick):
    """The corners of a four-sided piece for each part of a line, which meet those of their neighbours."""
    points, closed = line
    count = len(points) if closed else len(points) - 1
    ways = [math.atan2(points[(i + 1) % len(points)][1] - points[i][1],
                       points[(i + 1) % len(points)][0] - points[i][0]) for i in range(count)]

    def corner(i):
        """How much further the edges reach at the start of that piece."""
        turn = (ways[i % count] - ways[i - 1] + math.pi) % (2 * math.pi) - math.pi
        return max(min(math.tan(turn / 2), 1.3), -1.3) * thick / 2

    for i, way in enumerate(ways):
        length = math.dist(points[i], points[(i + 1) % len(points)])
        # Free ends reach the rim of the letter.
        free = thick / 2 if abs(math.sin(2 * way)) < 0.1 else thick / 5
        low, high = (-corner(i), corner(i)) if i or closed else (-free, -free)
        far_low, far_high = (corner(i + 1), -corner(i + 1)) if i < count - 1 or closed else (free, free)
        yield [(points[i][0] + a * math.cos(way) - b * math.sin(way), points[i][1] + a * math.sin(way) + b * math.cos(way))
               for a, b in ((low, -thick / 2), (length + far_low, -thick / 2), (length + far_high, thick / 2), (high, thick / 2))]


def drawn(sign):
    """A function that says how far a place is within a letter that is 1 high; below 0 outside."""
    wide, lines = LETTERS[sign]
    sides = []
    for line in filter(None, lines.split('|')):
        points = []
        for word in line.split():
            x, y = (int(digit, 16) / 10 for digit in word[-2:])
            points.append((THICK / 2 + x * (wide - THICK), THICK / 2 + y * (1 - THICK), word[0] == '~'))
        line = rounded(points, ROUND, 7)
        pieces = list(strokes(line, THICK))
        for i, corners in enumerate(pieces):
            # They overlap by a hair where they meet, so that there is no gap.
            more = 0, 0.007 * (line[1] or i < len(pieces) - 1), 0, 0.007 * (line[1] or i > 0)
            piece = []
            for (x, y), (u, v), over in zip(corners, corners[1:] + corners[:1], more):
                length = math.hypot(u - x, v - y) or 1
                piece.append(((y - v) / length, (u - x) / length, (x * (v - y) - y * (u - x)) / length + over))
            sides.append(piece)
    # Slanted strokes are cut off where the letter ends.
    return lambda x, y: min(max((min(a * x + b * y + c for a, b, c in piece) for piece in sides), default=-1), x, wide - x, y, 1 - y)


def picture(rust):
    """All letters and shapes in white, and rust in the lower right corner, from rows of pixels. How solid a place is follows from how far
    it is within one, so that edges are sharp from near."""
    rows = [[(1.0, 1.0, 1.0, 0.0)] * (COLUMNS * PLACE) for _ in range(COLUMNS * PLACE)]
    scale = (1 + 2 * EDGE) / PLACE
    kinds = [(drawn(sign), wide) for sign, (wide, _) in LETTERS.items()] + [(lambda x, y, shape=shape: shape(2 * x - 1, 2 * y - 1) / 2,
                                                                             1.0) for shape in SHAPES.values()]
    for i, (within, wide) in enumerate(kinds):
        for y in range(PLACE):
            for x in range(min(PLACE, round((wide + 2 * EDGE) / scale))):
                solid = 0.5 + within((x + 0.5) * scale - EDGE, (y + 0.5) * scale - EDGE) / SOFT
                rows[(i // COLUMNS + 1) * PLACE - 1 - y][i % COLUMNS * PLACE + x] = 1.0, 1.0, 1.0, min(max(solid, 0), 1)
    for row, colours in zip(rows[-len(rust):], rust):
        row[-len(rust):] = colours
    return rows


def width(text, high):
    return sum(LETTERS[sign][0] + GAP for sign in text) * high - GAP * high


def paint(t, number, wide, high, at, angles, colour):
    """A letter or shape around a place, by its number in the texture."""
    (x, y, z), (u, v) = at, (number % COLUMNS / COLUMNS, 1 - (number // COLUMNS + 1) / COLUMNS)
    # Shapes take all of their place, and may be drawn out.
    is_letter, tall = number < len(LETTERS), high * (0.5 + EDGE)
    half = wide / 2 + EDGE * high if is_letter else wide * (0.5 + EDGE)
    share = half / tall / COLUMNS if is_letter else 1 / COLUMNS
    t.shape('Letters', x - half, x + half, y - tall, y + tall, z, z, colour, angles=angles)
    t.blocks['Letters'][-1].update({'partAt': (u, v), 'partSize': (share, 1 / COLUMNS)})


def write(t, text, at, yaw, high, colour, pitch=0):
    """The place is that of the middle of the line on which it stands. Somebody who reads it looks that way; with a pitch of 90 it lies
    on the ground."""
    look, start = Turn.euler(pitch, yaw, 0), -width(text, high) / 2
    for sign in text:
        wide = LETTERS[sign][0] * high
        if sign != ' ':
            paint(t, list(LETTERS).index(sign), wide, high, add(at, look * (start + wide / 2, high / 2, 0)), (pitch, yaw, 0), colour)
        start += wide + GAP * high


def stencil(t, side, sides, at, low, high, text, colour='#E9E4D8', off=OFF):
    """Around a place along a side of a block, which is from x to x and from z to z."""
    write(t, text, on_wall(side, sides, at, low, off), FACING[side], high, colour)


def wall(t, side, *sides):
    """As `Town.face` gives it, but on all four sides a turn is one from along the wall towards up."""
    length, put = t.face(side, *sides)
    return length, put if side in 'NS' else lambda *place, turn=0, **more: put(*place, turn=-turn, **more)


def on_wall(side, sides, at, y, off):
    x0, x1, z0, z1 = sides
    return {'S': (x0 + at, y, z0 - off), 'N': (x0 + at, y, z1 + off), 'W': (x0 - off, y, z0 + at), 'E': (x1 + off, y, z0 + at)}[side]


def shape(t, name, at, wide, high, yaw, colour, pitch=0):
    """One of the other shapes, around a place."""
    paint(t, len(LETTERS) + list(SHAPES).index(name), wide, high, at, (pitch, yaw, 0), colour)


def rust(t, side, sides, a, b, low, high, off=OFF * 1.5, rises=False):
    """From a to b along a side of a block: runs down from an edge, or rises from where water stands."""
    # Short pieces show as much of the picture as they need.
    share = min(b - a, 1.2) / 1.2 * RUSTY
    start = RUST[0] + (RUSTY - share) * t.chance.random()
    x, _, z = on_wall(side, sides, (a + b) / 2, 0, off)
    t.shape('Letters', x - (b - a) / 2, x + (b - a) / 2, low, high, z, z, '#FFFFFF', angles=(0, FACING[side], 180 if rises else 0))
    t.blocks['Letters'][-1].update({'partAt': (start, RUST[1]), 'partSize': (share, RUSTY)})
