"""Painted lettering: signs, names and numbers, put together of strokes with round corners."""
import math

from maths import Turn, add

# Each letter: its width for each metre of its height, and its lines. A place is two digits, from 0 to a (10): right and up. Corners
# after a ~ are round.
LETTERS = {
    'A': (0.62, '00 4a 6a a0|13 93'), 'B': (0.55, '00 05 ~a5 ~a0 00|05 0a ~9a ~95'), 'C': (0.54, 'a8 ~aa ~0a ~00 ~a0 a2'), 'D': (0.56, '00 0a ~aa ~a0 00'),
    'E': (0.50, 'a0 00 0a aa|05 85'), 'F': (0.48, '00 0a aa|05 85'), 'G': (0.56, 'a8 ~aa ~0a ~00 ~a0 a5 55'), 'H': (0.56, '00 0a|a0 aa|05 a5'), 'I': (0.17, '00 0a'),
    'J': (0.46, '02 ~00 ~a0 aa'), 'K': (0.56, '00 0a|aa 04|36 a0'), 'L': (0.48, '0a 00 a0'), 'M': (0.70, '00 0a|0a 53 aa|aa a0'), 'N': (0.58, '00 0a|0a a0|a0 aa'),
    'O': (0.56, '~00 ~0a ~aa ~a0 ~00'), 'P': (0.53, '00 0a ~aa ~a4 04'), 'Q': (0.56, '~00 ~0a ~aa ~a0 ~00|63 b0'), 'R': (0.55, '00 0a ~aa ~a5 05|55 a0'),
    'S': (0.53, 'a8 ~aa ~0a ~05 ~a5 ~a0 ~00 02'), 'T': (0.52, '0a aa|50 5a'), 'U': (0.56, '0a ~00 ~a0 aa'), 'V': (0.60, '0a 40 60 aa'), 'W': (0.84, '0a 20 30 57 70 80 aa'),
    'X': (0.58, '0a a0|00 aa'), 'Y': (0.58, '0a 55 aa|50 55'), 'Z': (0.52, '0a aa 00 a0'), '0': (0.54, '~00 ~0a ~aa ~a0 ~00'), '1': (0.32, '17 8a 80'),
    '2': (0.52, '08 ~0a ~aa ~a5 ~05 00 a0'), '3': (0.52, '08 ~0a ~aa ~a5 35|35 ~a5 ~a0 ~00 02'), '4': (0.54, '3a 03 a3|76 70'), '5': (0.52, 'aa 0a 05 ~a5 ~a0 ~00 02'),
    '6': (0.53, 'a8 ~aa ~0a ~00 ~a0 ~a5 05'), '7': (0.50, '0a aa a8 40'), '8': (0.54, '~00 ~0a ~aa ~a0 ~00|05 a5'), '9': (0.53, '02 ~00 ~a0 ~aa ~0a ~05 a5'),
    '-': (0.36, '05 a5'), '.': (0.17, '00 01'), '&': (0.60, 'a0 38 ~3a ~7a ~77 ~04 ~00 ~70 a4'), ' ': (0.22, '')
}
# Its strokes' width, the gap between letters and the reach of round corners, for each metre of height.
THICK, GAP, ROUND = 0.17, 0.14, 0.17
# How far paint is off a wall, which is the second layer there.
OFF = 0.005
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
        for u, v, _ in (ring[i - 1], ring[(i + 1) % len(ring)]):
            length = math.hypot(u - x, v - y)
            share = min(reach, length / 2) / length
            ends.append((x + (u - x) * share, y + (v - y) * share))
        for k in range(steps + 1):
            # A quarter of a circle, or nearly.
            a, b = 1 - math.sin(k / steps * math.pi / 2), 1 - math.cos(k / steps * math.pi / 2)
            found.append(tuple(p + (q - p) * a + (r - p) * b for p, q, r in zip((x, y), *ends)))
    found = [p for p, before in zip(found, found[-1:] + found[:-1]) if math.dist(p, before) > 1e-4]
    return found, closed


def strokes(line, thick):
    """For each piece of a line: its start and its direction, and where its lower and its upper edge begin and end along it. They meet
    the edges of their neighbours."""
    points, closed = line
    count = len(points) if closed else len(points) - 1
    ways = [math.atan2(points[(i + 1) % len(points)][1] - points[i][1], points[(i + 1) % len(points)][0] - points[i][0]) for i in range(count)]

    def corner(i):
        """How much further the edges reach at the start of that piece."""
        turn = (ways[i % count] - ways[i - 1] + math.pi) % (2 * math.pi) - math.pi
        return max(min(math.tan(turn / 2), 1.3), -1.3) * thick / 2

    for i, way in enumerate(ways):
        length = math.dist(points[i], points[(i + 1) % len(points)])
        # Free ends reach the rim of the letter.
        free = thick / 2 if abs(math.sin(2 * way)) < 0.1 else thick / 5
        first = (corner(i), -corner(i)) if i or closed else (-free, -free)
        last = (corner(i + 1), -corner(i + 1)) if i < count - 1 or closed else (-free, -free)
        yield points[i], way, (first[1], length - last[1]), (first[0], length - last[0])


def width(text, high):
    return sum(LETTERS[sign][0] + GAP for sign in text) * high - GAP * high


def write(t, text, at, yaw, high, colour, pitch=0, surface='Plaster'):
    """The place is that of the middle of the line on which it stands. Somebody who reads it looks that way; with a pitch of 90 it lies
    on the ground."""
    look, thick = Turn.euler(pitch, yaw, 0), THICK * high
    start = -width(text, high) / 2
    for sign in text:
        wide, lines = LETTERS[sign]
        for line in filter(None, lines.split('|')):
            points = []
            for word in line.split():
                x, y = (int(digit, 16) / 10 for digit in word[-2:])
                points.append((start + thick / 2 + x * (wide * high - thick), thick / 2 + y * (high - thick), word[0] == '~'))
            for (x, y), way, (a, b), (c, d) in strokes(rounded(points, ROUND * high, 2 if high > 0.4 else 1), thick):
                middle = (a + b) / 2
                place = add(at, look * (x + middle * math.cos(way), y + middle * math.sin(way), 0))
                size, angles = (b - a, thick, 0), (pitch, yaw, math.degrees(way))
                t.shape(surface, *(v + s * half for v, half in zip(place, size) for s in (-0.5, 0.5)), colour, top=((d - c) / (b - a), 1),
                        lean=((c + d) / 2 - middle, 0), angles=angles)
        start += (wide + GAP) * high


def stencil(t, side, sides, at, low, high, text, colour='#E9E4D8', off=OFF):
    """Around a place along a side of a block, which is from x to x and from z to z."""
    x0, x1, z0, z1 = sides
    place = {'S': (x0 + at, low, z0 - off), 'N': (x0 + at, low, z1 + off), 'W': (x0 - off, low, z0 + at), 'E': (x1 + off, low, z0 + at)}[side]
    write(t, text, place, FACING[side], high, colour)
