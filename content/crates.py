"""The sides of wooden crates, four kinds in one picture: with a brace, of slats, bound with rope, and with iron corners."""
import math

import files
import textures
from maths import ramp
from textures import Map

# Of one kind, in pixels; two lie beside each other.
SIZE = 512
KINDS = ('Brace', 'Slats', 'Rope', 'Iron')


def part_of(kind):
    """The lower left corner of a kind, and its size, from 0 to 1. Its outermost pixels are left out."""
    column, row = KINDS.index(kind) % 2, 1 - KINDS.index(kind) // 2
    return column / 2 + 0.001, row / 2 + 0.001, 0.498, 0.498


class Wood:
    """Boards, each with a grain of its own."""

    def __init__(self):
        self.fibre = (Map.noise(256, 5, 110, 61) * 0.6 + Map.noise(256, 11, 230, 62) * 0.4).values
        self.stain = Map.cloud(256, 4, 4, 63, 4).values

    def board(self, along, across, wide, number):
        """Brightness and height; across from 0 to 1 over a board that is so wide."""
        i, j = int(along * 256 + number * 57) % 256, int((across * wide + number * 0.37) * 256) % 256
        grain, edge = self.fibre[j * 256 + i], min(across, 1 - across) * wide
        tone = 0.80 + 0.14 * (number * 0.618 % 1) + 0.26 * (grain - 0.5) + 0.16 * (self.stain[(j * 3 % 256) * 256 + i] - 0.5)
        return tone * (0.62 + 0.38 * ramp(edge, 0.001, 0.007)), ramp(edge, 0, 0.010) * 0.8 + grain * 0.22

    def boards(self, along, across, count, seed, gap=0.0):
        number, place = divmod(across * count, 1)
        if gap and min(place, 1 - place) < gap:
            # One sees the dark inside.
            return 0.20, -0.9
        return self.board(along, (place - gap) / (1 - 2 * gap), 1 / count, number + seed)


def nail(x, y, places, size=0.0085):
    """A round head that has been driven in: bright above, with a dent around it and rust below."""
    for a, b in places:
        away = math.hypot(x - a, y - b)
        if away < size:
            return 0.74 + 0.30 * (y - b) / size, 1.5 * math.sqrt(1 - (away / size)**2) + 0.6
        if away < size * 1.5:
            return 0.55, 0.2
        if abs(x - a) < size * 0.7 and 0 < b - y < size * 5:
            return -0.16 * (1 - (b - y) / (size * 5)), None
    return None


def lifted(found, by):
    return found[0], found[1] + by


def nailed(found, x, y, places, lift=0.0):
    hit = nail(x, y, places)
    if not hit:
        return found
    return (found[0] + hit[0], found[1]) if hit[1] is None else (hit[0], hit[1] + lift)


def cast(found, away, reach=0.022):
    """The shade of what stands out beside it."""
    return found[0] * (0.55 + 0.45 * ramp(away, 0, reach)), found[1]


def brace(wood, x, y):
    """Boards in a frame, with a brace from the upper left to the lower right."""
    rim, wide = min(x, 1 - x, y, 1 - y), 0.115
    if rim < wide:
        upright = min(x, 1 - x) < wide and wide < y < 1 - wide
        side = min(x, 1 - x) if upright else min(y, 1 - y)
        found = wood.board(y if upright else x, side / wide, wide, (3 + 2 * (x > 0.5)) if upright else 8 + 3 * (y > 0.5))
        if not upright and abs(min(x, 1 - x) - wide) < 0.002:
            found = found[0] * 0.97, found[1]
        corners = [(a, b) for a in (0.035, 0.082, 0.5, 0.918, 0.965) for b in (0.058, 0.942)]
        return nailed(lifted(found, 1.6), x, y, corners + [(a, b) for a in (0.058, 0.942) for b in (0.36, 0.64)], 1.4)
    off, half = (x + y - 1) / math.sqrt(2), 0.062
    if abs(off) < half:
        found = wood.board((x - y) * 0.7, (off + half) / (2 * half), 2 * half, 11)
        return nailed(cast(lifted(found, 1.1), rim - wide), x, y, [(0.19, 0.81), (0.5, 0.5), (0.81, 0.19)], 1.0)
    found = wood.boards(x, (y - wide) / (1 - 2 * wide), 5, 20)
    return cast(cast(found, rim - wide), (abs(off) - half) * (1 if off < 0 else 1.6))


def slats(wood, x, y):
    """One looks between them; two posts hold them."""
    for middle in (0.10, 0.90):
        if abs(x - middle) < 0.065:
            found = wood.board(y, (x - middle) / 0.13 + 0.5, 0.13, 4 + 9 * (x > 0.5))
            return nailed(lifted(found, 1.6), x, y, [(middle + (0.022 if i % 2 else -0.022), (i + 0.5) / 6) for i in range(6)], 1.4)
    found = wood.boards(x, y, 6, 31, 0.085)
    return cast(found, min(abs(x - 0.10), abs(x - 0.90)) - 0.065)


def rope(wood, x, y):
    """Upright boards between two rails, with a rope around it."""
    for middle in (0.36, 0.64):
        away = abs(y - middle)
        if away < 0.020:
            twist = ((x * 26 + (y - middle) * 22) % 1 - 0.5) * 2
            round_ = math.sqrt(1 - (away / 0.020)**2)
            return (0.98 - 0.42 * abs(twist)**3) * (0.72 + 0.28 * round_), 1.8 + 0.7 * round_ - 0.5 * twist**2
    rim = min(y, 1 - y)
    if rim < 0.10:
        found = wood.board(x, rim / 0.10, 0.10, 6 + 5 * (y > 0.5))
        return nailed(lifted(found, 1.6), x, y, [((i + 0.5) / 6, b) for i in range(6) for b in (0.05, 0.95)], 1.4)
    found = cast(wood.boards(y, x, 6, 41), rim - 0.10)
    return cast(found, min(abs(y - 0.36 + 0.006), abs(y - 0.64 + 0.006)) - 0.020, 0.014)


def iron(wood, x, y):
    """Smooth boards with corners and a band of iron."""
    a, b = min(x, 1 - x), min(y, 1 - y)
    corner = a + b < 0.19
    if corner or abs(y - 0.5) < 0.030 or min(a, b) < 0.022:
        edge = 0.19 - a - b if corner else 0.02
        found = 0.36 + 0.10 * wood.stain[int(y * 255) * 256 + int(x * 255)] + 0.10 * (1 - ramp(edge, 0, 0.006)), 2.0
        rivets = [(p, q) for p in (0.035, 0.965) for q in (0.035, 0.14, 0.86, 0.965)]
        rivets += [(p, q) for p in (0.14, 0.86) for q in (0.035, 0.965)]
        hit = nail(x, y, rivets + [((i + 0.5) / 5, 0.5) for i in range(5)], 0.011)
        return (hit[0] * 0.62, hit[1] + 2) if hit and hit[1] is not None else found
    found = wood.boards(x, y, 4, 51)
    return cast(found, min(abs(y - 0.5) - 0.030, (a + b - 0.19) * 0.7, min(a, b) - 0.022), 0.014)


LOOKS = {'Brace': brace, 'Slats': slats, 'Rope': rope, 'Iron': iron}


def drawn(kind):
    """Rows from above: brightness and height of each pixel."""
    wood, look = Wood(), LOOKS[kind]
    return [[look(wood, (i + 0.5) / SIZE, 1 - (j + 0.5) / SIZE) for i in range(SIZE)] for j in range(SIZE)]


def build():
    with files.PROCESSES.Pool(4) as pool:
        found = pool.map(drawn, KINDS, 1)
    rows = [a + b for a, b in zip(found[0], found[1])] + [a + b for a, b in zip(found[2], found[3])]
    pixels = [pixel for row in rows for pixel in row]
    textures.relief('Textures/Surfaces/Crate', Map(2 * SIZE, [p[0] for p in pixels]), Map(2 * SIZE, [p[1] for p in pixels]), 0.42)


if __name__ == '__main__':
    build()
