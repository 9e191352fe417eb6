"""Small repeating pictures of surfaces. They are grey around white: the colour comes from what they lie on."""
import functools
import math
import random
import struct
import zlib

import files

SIZE = 128


def write(path, pixels):
    """A picture from values 0 to 1, rows from the top; with alpha if pixels have four."""
    rows = b''.join(b'\0' + bytes(max(0, min(255, round(v * 255))) for pixel in row for v in pixel) for row in pixels)

    def chunk(kind, data):
        return struct.pack('>I', len(data)) + kind + data + struct.pack('>I', zlib.crc32(kind + data))

    kind = 6 if len(pixels[0][0]) == 4 else 2
    files.save(
        path + '.png',
        b'\x89PNG\r\n\x1a\n' + chunk(b'IHDR', struct.pack('>IIBBBBB', len(pixels[0]), len(pixels), 8, kind, 0, 0, 0)) +
        chunk(b'IDAT', zlib.compress(rows, 9)) + chunk(b'IEND', b''))


@functools.cache
class Noise:
    """Soft spots that repeat with the picture. Made once: patterns ask for the same at every pixel."""

    def __init__(self, seed, cells):
        chance = random.Random(seed)
        self.cells = cells
        self.values = [[chance.random() for _ in range(cells)] for _ in range(cells)]

    def __call__(self, x, y):
        x, y = x / SIZE * self.cells, y / SIZE * self.cells
        i, j = int(x), int(y)
        u, v = x - i, y - j
        u, v = u * u * (3 - 2 * u), v * v * (3 - 2 * v)

        def at(a, b):
            return self.values[(j + b) % self.cells][(i + a) % self.cells]

        return (at(0, 0) * (1 - u) + at(1, 0) * u) * (1 - v) + (at(0, 1) * (1 - u) + at(1, 1) * u) * v


def picture(shade):
    return [[(shade(x, y), ) * 3 for x in range(SIZE)] for y in range(SIZE)]


def rough(seed, coarse, fine, depth=0.10):
    big, small, dots = Noise(seed, coarse), Noise(seed + 1, fine), Noise(seed + 2, 64)
    return lambda x, y: 1 - depth * (big(x, y) * 0.5 + small(x, y) * 0.3 + dots(x, y) * 0.35)


def tiles(columns, rows, seed, shift, gap, depth, spread):
    """Bricks, slabs and planks: fields with dark joints, each a little different."""
    chance = random.Random(seed)
    tones = [[chance.random() for _ in range(columns)] for _ in range(rows)]
    grain = rough(seed + 7, 8, 24, 0.07)

    def shade(x, y):
        row = int(y * rows / SIZE)
        moved = (x + (row % 2) * shift * SIZE / columns) % SIZE
        column = int(moved * columns / SIZE)
        across, up = moved % (SIZE / columns), y % (SIZE / rows)
        edge = min(across, SIZE / columns - across, up, SIZE / rows - up)
        joint = 1 - min(edge / gap, 1)
        # Light catches the upper edge.
        lit = 0.05 if gap < up < gap * 2.2 else 0
        return grain(x, y) - spread * tones[row][column] - depth * joint + lit * (1 - joint)

    return shade


def ridges(count, depth=0.14):
    grain = rough(50, 6, 20, 0.06)
    return lambda x, y: grain(x, y) - depth * (0.5 + 0.5 * math.sin(x / SIZE * count * 2 * math.pi))**3


def crate(x, y):
    """Planks in a frame with a brace across."""
    u, v = x / SIZE, y / SIZE
    value = tiles(1, 6, 31, 0, 1.4, 0.18, 0.12)(x, y)
    rim = min(u, 1 - u, v, 1 - v)
    if rim < 0.11:
        return 1.02 - (0.22 if 0.095 < rim else 0) - 0.05 * Noise(3, 16)(x, y) - (0.12 if rim < 0.012 else 0)
    across = abs(u - v)
    if across < 0.075:
        return 0.98 - 0.05 * Noise(4, 16)(x, y)
    return value - 0.08 - (0.12 if across < 0.09 else 0)


def cloth(x, y):
    """Blots in three tones that lie across the cloth, with soft creases."""
    blot = Noise(31, 5)(x, y * 2 % SIZE) * 0.72 + Noise(32, 9)(x, y * 3 % SIZE) * 0.28
    other = Noise(35, 4)((x + 40) % SIZE, y * 2 % SIZE) * 0.72 + Noise(36, 9)(x, y * 3 % SIZE) * 0.28
    tone = 0.70 if blot > 0.59 else 0.83 if other > 0.53 else 0.97
    return tone - 0.08 * abs(Noise(33, 4)(x, y * 3 % SIZE) * 2 - 1) + 0.03


SURFACES = {
    'Plaster': rough(1, 5, 20, 0.13),
    'Ground': rough(11, 6, 32, 0.18),
    'Concrete': tiles(2, 2, 21, 0, 1.2, 0.12, 0.05),
    'Stone': tiles(3, 4, 8, 0.5, 2.0, 0.16, 0.12),
    'Wood': tiles(1, 6, 9, 0, 1.3, 0.18, 0.10),
    'Tile': tiles(6, 6, 14, 0, 1.4, 0.16, 0.08),
    'Metal': ridges(8),
    'Crate': crate,
    'Cloth': cloth,
}


def glow(u, v):
    """Bright in the middle, nothing at the rim."""
    away = min(math.hypot(u, v), 1)
    return (1, 1, 1, (1 - away)**2)


def burn(seed):
    """What an explosion leaves on the ground."""

    def shade(u, v):
        away, around = math.hypot(u, v), math.atan2(v, u)
        # Soot in the middle, and thin streaks of many lengths that were blown outwards.
        streaks = sum(math.sin(around * turns + seed * turns) for turns in (7, 12, 19, 31)) / 4
        cloud = Noise(90 + seed, 8)((u + 1) * SIZE / 2 % SIZE, (v + 1) * SIZE / 2 % SIZE)
        soot = max(0, 1 - away / 0.62)**0.7
        blown = max(0, 1 - away / (0.82 + 0.17 * streaks))**1.3
        return (0.07, 0.06, 0.05, min(1, (0.75 * soot + 0.7 * blown) * (0.6 + 0.5 * cloud)))

    return shade


# What explosions leave on the ground. They share a picture, side by side.
MARKS = {'Burns': {'Burn0': burn(0), 'Burn1': burn(1)}}


def blank(u, v):
    """A flash that leaves nothing to be seen."""
    return (1, 1, 1, 1)


def inside_smoke(u, v):
    cloud = Noise(61, 5)((u + 1) * SIZE / 2 % SIZE, (v + 1) * SIZE / 2 % SIZE)
    return (0.74 + 0.1 * cloud, 0.75 + 0.1 * cloud, 0.76 + 0.1 * cloud, 1)


def shock(u, v):
    """Dust and blood at the rim of the view."""
    away = min(math.hypot(u, v) / 1.25, 1)
    return (0.42, 0.10, 0.06, away**3)


EFFECTS = {'Glow': glow}
SCREENS = {'Flash': blank, 'Smoke': inside_smoke, 'Blast': shock}


def square(shade, size=64):
    return [[shade((x + 0.5) / size * 2 - 1, (y + 0.5) / size * 2 - 1) for x in range(size)] for y in range(size)]


def build():
    for name, shade in SURFACES.items():
        write('Textures/Surfaces/' + name, picture(shade))
    for name, shade in EFFECTS.items():
        write('Textures/Effects/' + name, square(shade))
    for name, shade in SCREENS.items():
        write('Textures/Effects/%sScreen' % name, square(shade))
    for name, marks in MARKS.items():
        pictures = [square(shade) for shade in marks.values()]
        write('Textures/Effects/' + name, [sum(rows, []) for rows in zip(*pictures)])
        for i, mark in enumerate(marks):
            files.write('Effects/Marks/' + mark, {
                'Sprite': {'texture': 'Textures/Effects/' + name, 'x': 64 * i, 'y': 0, 'width': 64, 'height': 64}
            })


if __name__ == '__main__':
    build()
