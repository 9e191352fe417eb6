"""Small repeating pictures of surfaces. They are grey around white: the colour comes from what they lie on."""
import functools
import heapq
import math
import operator
import random
import struct
import zlib
from array import array
from itertools import chain, repeat

import files
import letters

SIZE = 128


def level(value):
    """0 to 1 as a byte."""
    return max(0, min(255, round(value * 255)))


def png(pixels):
    """A picture from values 0 to 1, rows from the top; with alpha if pixels have four."""
    return png_of_bytes(len(pixels[0]), len(pixels[0][0]), [bytes(map(level, chain.from_iterable(row))) for row in pixels])


def write(path, pixels):
    files.save(path + '.png', png(pixels))


def png_of_bytes(width, channels, rows):

    def chunk(kind, data):
        return struct.pack('>I', len(data)) + kind + data + struct.pack('>I', zlib.crc32(kind + data))

    kind = 6 if channels == 4 else 2
    return (b'\x89PNG\r\n\x1a\n' + chunk(b'IHDR', struct.pack('>IIBBBBB', width, len(rows), 8, kind, 0, 0, 0)) +
            chunk(b'IDAT', zlib.compress(b''.join(b'\0' + row for row in rows), 9)) + chunk(b'IEND', b''))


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

        row, under = self.values[j % self.cells], self.values[(j + 1) % self.cells]
        i, k = i % self.cells, (i + 1) % self.cells
        return (row[i] * (1 - u) + row[k] * u) * (1 - v) + (under[i] * (1 - u) + under[k] * u) * v


class Map:
    """Values over a square that repeats: how high a surface is, or how bright."""

    def __init__(self, size, values):
        self.size, self.values = size, array('d', values)

    @staticmethod
    def noise(size, across, up, seed):
        """Soft spots from 0 to 1, so many from side to side and from top to bottom."""
        chance = random.Random(seed)
        places = []
        for x in range(size):
            i, u = divmod(x * across / size, 1)
            places.append((int(i), (int(i) + 1) % across, u * u * (3 - 2 * u)))
        rows = []
        for _ in range(up):
            spots = [chance.random() for _ in range(across)]
            rows.append([spots[i] + (spots[j] - spots[i]) * u for i, j, u in places])
        values = array('d')
        for y in range(size):
            i, v = divmod(y * up / size, 1)
            v = v * v * (3 - 2 * v)
            values.extend([a + (b - a) * v for a, b in zip(rows[int(i)], rows[(int(i) + 1) % up])])
        return Map(size, values)

    @staticmethod
    def cloud(size, across, up, seed, octaves=4, fade=0.55):
        """Spots with smaller ones on them, around 0.5."""
        found, share, total = Map(size, repeat(0, size * size)), 1, 0
        for i in range(octaves):
            if max(across, up) << i > size // 2:
                break
            found = found + Map.noise(size, across << i, up << i, seed + i) * share
            total, share = total + share, share * fade
        return found * (1 / total)

    @staticmethod
    def of(size, function):
        """From a function of places, both 0 to 1."""
        return Map(size, (function(x / size, y / size) for y in range(size) for x in range(size)))

    def bent(self, across, up, by):
        """The same, moved by two other maps, so many texels at most."""
        size, v = self.size, self.values
        return Map(size, (v[int(i // size + b * by) % size * size + int(i % size + a * by) % size]
                          for i, (a, b) in enumerate(zip(across.values, up.values))))

    def __add__(self, other):
        return Map(self.size, map(operator.add, self.values, other.values if isinstance(other, Map) else repeat(other)))

    def __sub__(self, other):
        return self + other * -1

    def __mul__(self, other):
        return Map(self.size, map(operator.mul, self.values, other.values if isinstance(other, Map) else repeat(other)))

    def each(self, function):
        return Map(self.size, map(function, self.values))

    def step(self, low, high):
        """0 below, 1 above, soft in between."""
        return self.each(lambda a: 0 if a <= low else 1 if a >= high else ((a - low) / (high - low))**2 *
                         (3 - 2 * (a - low) / (high - low)))

    def lines(self, width):
        """1 where the value passes the middle, as thin as that."""
        return self.each(lambda a: max(0.0, 1 - abs(a - 0.5) / width))


def relief_rows(shade, height, depth, inside=None):
    """Red: how bright the surface is, 0.8 as bright as its colour. Green and blue: how it slopes to the right and upwards,
    0.5 where it is even. Alpha, if any: where there is something."""
    size, h = height.size, height.values
    # Coarser steps than a file could hold: nobody sees them, and it is half as large.
    steps = 48

    def slope(low, high):
        return level(0.5 + round((low - high) * depth * steps) / steps)

    rows = []
    for y in range(size):
        row, over, under = (h[(y + i) % size * size:((y + i) % size + 1) * size] for i in (0, -1, 1))
        channels = 4 if inside else 3
        pixels = bytearray(size * channels)
        pixels[0::channels] = bytes(level(round(light * 80) / 100) for light in shade.values[y * size:(y + 1) * size])
        pixels[1::channels] = bytes(map(slope, row[-1:] + row[:-1], row[1:] + row[:1]))
        pixels[2::channels] = bytes(map(slope, under, over))
        if inside:
            pixels[3::channels] = bytes(map(level, inside.values[y * size:(y + 1) * size]))
        rows.append(pixels)
    return rows


def relief(path, shade, height, depth, inside=None):
    rows = relief_rows(shade, height, depth, inside)
    if inside:
        files.save(path + '.png', png_of_bytes(height.size, 4, rows))
    else:
        files.save_packed(path, png_of_bytes(height.size, 3, rows), 'relief')


def fields(size, columns, rows, seed, shift, gap, loose=0.0):
    """Bricks, slabs and planks: a number for each, and how far from its rim a place is, 1 from `gap` on. Loose ones differ in length."""
    chance = random.Random(seed)
    tone, rim, lines = [], [], []
    for row in range(rows):
        joints = sorted((i + shift * (row % 2) + loose * chance.uniform(-0.5, 0.5)) / columns % 1 for i in range(columns))
        tones, line = [chance.random() for _ in joints], []
        for x in range(size):
            u = x / size
            i = sum(joint <= u for joint in joints) - 1
            before, after = (u - joints[i]) % 1, (joints[(i + 1) % columns] - u) % 1 if columns > 1 else 1 - (u - joints[0]) % 1
            line.append((tones[i], min(before, after)))
        lines.append(line)
    for y in range(size):
        row, up = divmod(y * rows / size, 1)
        up = min(up, 1 - up) / rows
        for shade, across in lines[int(row)]:
            tone.append(shade)
            rim.append(min(up, across, gap) / gap)
    return Map(size, tone), Map(size, rim)


def plaster(size=512):
    """Laid on by hand: bent strokes of the trowel, flats that meet in soft edges, stains, and a few cracks."""
    strokes = Map.cloud(size, 6, 17, 1, 4).bent(Map.cloud(size, 4, 4, 15, 3), Map.cloud(size, 5, 4, 25, 3), 150)
    # Here and there they have been rubbed smooth.
    strokes = (strokes - 0.5) * Map.cloud(size, 5, 4, 41, 3).step(0.40, 0.62) + 0.5
    flats, stains = chipped(size, 6, 7, 17, 1.2), Map.cloud(size, 3, 2, 33, 5, 0.6)
    grain = Map.noise(size, 170, 170, 8)
    crack = Map.cloud(size, 3, 4, 21, 5).lines(0.010) * Map.cloud(size, 3, 3, 31, 2).step(0.58, 0.70)
    shade = strokes * 0.12 + stains * 0.34 + flats * 0.06 + grain * 0.05 + 0.58 - crack * 0.30
    return shade, strokes * 0.6 + flats * 0.8 + grain * 0.16 - crack * 0.5, 0.55


def ground(size=512):
    """Trodden earth with small stones."""
    chance = random.Random(12)
    soft = Map.cloud(size, 5, 5, 11, 6, 0.62)
    height, tone = [v * 1.1 for v in soft.values], [0.0] * size * size
    for _ in range(900):
        x, y, r, light = chance.random() * size, chance.random() * size, 1.4 + 3.4 * chance.random()**4, chance.random()
        for j in range(int(-r) - 1, int(r) + 2):
            for i in range(int(-r) - 1, int(r) + 2):
                inside = 1 - (i * i + j * j) / (r * r)
                if inside > 0:
                    k = int(y + j) % size * size + int(x + i) % size
                    height[k] += 0.20 * math.sqrt(inside)
                    tone[k] = 0.12 * (light - 0.45)
    # Fine grit, and hollows that have been trodden smooth.
    grit, hollows = Map.noise(size, 190, 190, 13), Map.cloud(size, 2, 3, 14, 5, 0.6)
    shade = soft * 0.16 + hollows.step(0.30, 0.72) * 0.18 + grit * 0.09 + 0.66 + Map(size, tone)
    return shade, Map(size, height) + grit * 0.14, 0.6


def slabs(size, columns, rows, seed, shift, gap, spread, worn=0.5, loose=0.0):
    """Cut stones with worn rims and joints between them."""
    tone, rim = fields(size, columns, rows, seed, shift, gap, loose)
    rough = Map.cloud(size, 8, 8, seed + 40, 5, 0.6)
    chipped = (rim + (rough - 0.5) * worn).step(0.15, 0.85)
    grain = Map.noise(size, 144, 144, seed + 50)
    shade = (tone - 0.5) * spread + rough * 0.20 + grain * 0.05 + 0.60 + chipped * 0.26
    return shade, chipped * 0.9 + rough * 0.5 + grain * 0.08 + tone * 0.1, 0.6


def concrete(size=256):
    """Poured in plates, with stains, hairline cracks and a worn rim."""
    shade, height, depth = slabs(size, 1, 1, 21, 0.0, 0.008, 0.0, 0.5)
    crack = Map.cloud(size, 2, 2, 23, 5).lines(0.007) * Map.cloud(size, 2, 2, 28, 2).step(0.45, 0.60)
    stains = Map.cloud(size, 3, 3, 29, 5, 0.65)
    return shade + stains.step(0.30, 0.75) * 0.20 - 0.10 - crack * 0.30, height - crack * 0.7, depth


def planks(size=512, rows=6, seed=9):
    """Sawn boards with their grain, a few knots, and nails near the ends."""
    tone, rim = fields(size, 1, rows, seed, 0, 0.012, 2)
    bend = Map.cloud(size, 3, 10, seed + 3, 3)
    fibre = Map.noise(size, 5, 150, seed + 5) * 0.6 + Map.noise(size, 12, 250, seed + 6) * 0.4
    rings = (bend * 9 + tone * 5).each(lambda a: 0.5 + 0.5 * math.sin(a * 6.2832))
    shade = (tone - 0.5) * 0.20 + fibre * 0.20 + rings * 0.08 + 0.53 + rim.step(0, 0.8) * 0.26
    return shade, rim.step(0, 1) * 0.9 + fibre * 0.35 + rings * 0.12, 0.5


def broken(size, columns, rows, seed, tilt):
    """Faces as a hammer leaves them, each sloping its own way, which meet in edges: how high they are, from 0 to about 1; a number for
    each; and how far a place is from the next one, where the picture is 1 wide."""
    chance = random.Random(seed)
    faces = [[(i + chance.random(), j + chance.random(), chance.random() * 0.5, tilt * (chance.random() - 0.5), tilt * (chance.random() - 0.5)) for i in range(columns)]
             for j in range(rows)]
    near = {}
    for i in range(columns):
        for j in range(rows):
            # A steep face reaches far: with fewer of them, lines would run along the cells.
            near[i, j] = [(x + (i + di) // columns * columns, y + (j + dj) // rows * rows, *face) for di in range(-2, 3) for dj in range(-2, 3)
                          for x, y, *face in [faces[(j + dj) % rows][(i + di) % columns]]]
    heights, tones, gaps = [], [], []
    for k in range(size * size):
        u, v = k % size * columns / size, k // size * rows / size
        (least, h, a, b), (next_, _, c, d) = heapq.nsmallest(2, ((h + a * (u - x) + b * (v - y) + 0.95 * ((u - x)**2 + (v - y)**2), h, a - 1.9 * x, b - 1.9 * y)
                                                                 for x, y, h, a, b in near[int(u), int(v)]))
        heights.append(least), tones.append(h * 2), gaps.append((next_ - least) / math.hypot((a - c) * columns, (b - d) * rows))
    return Map(size, heights), Map(size, tones), Map(size, gaps)


def chipped(size, columns, rows, seed, tilt):
    return broken(size, columns, rows, seed, tilt)[0]


def rock(size=512):
    """Broken by frost into blocks, with cracks between them, along the layers that it was laid down in."""
    bend, rough, grain = Map.cloud(size, 3, 3, 107, 3), Map.cloud(size, 12, 16, 110, 5, 0.66), Map.noise(size, 230, 230, 119)
    aside, up = Map.cloud(size, 7, 7, 113, 4), Map.cloud(size, 7, 7, 117, 4)
    (large, block, gap), (small, piece, rim) = ([part.bent(aside, up, 46) for part in broken(size, *faces)] for faces in ((3, 5, 101, 2.6), (8, 12, 105, 3.2)))
    layers = Map.cloud(size, 2, 22, 121, 3, 0.6).bent(bend, rough, 26)
    # Some are open, others only just seen.
    open_ = Map.cloud(size, 4, 4, 127, 3)
    crack = ((gap + (rough - 0.5) * 0.020).step(0.0005, 0.0060) * -1 + 1) * open_.step(0.36, 0.56)
    split = ((rim + (rough - 0.5) * 0.016).step(0.0005, 0.0045) * -1 + 1) * (open_.step(0.46, 0.62) * -1 + 1)
    shade = block * 0.12 + piece * 0.10 + layers * 0.20 + rough * 0.24 + grain * 0.07 + 0.49 - crack * 0.22 - split * 0.12
    return shade, large * 8 + block * 1.2 + small * 3.4 + piece * 0.7 + layers.step(0.42, 0.58) * 1.2 + rough * 2.4 + grain * 0.16 - crack * 1.4 - split * 0.7, 0.5


def ice(size=512):
    """Melted and frozen again: faces that mirror different parts of the sky, clouds of air below them, and white cracks."""
    faces, small, air = chipped(size, 4, 4, 131, 1.6), chipped(size, 10, 9, 135, 1.8), Map.cloud(size, 4, 4, 141, 5)
    cracks = Map.cloud(size, 3, 4, 145, 4, 0.45).lines(0.006) + Map.cloud(size, 5, 4, 149, 3, 0.4).lines(0.004) * 0.6
    return air * 0.34 + faces * 0.12 + small * 0.07 + cracks * 0.22 + 0.46, faces * 3.6 + small * 1.2 + air * 1.0, 0.5


def roof(size=256):
    """Rounded tiles that lie over each other."""
    rough = Map.cloud(size, 6, 6, 14, 4)
    tone, _ = fields(size, 8, 6, 14, 0.5, 0.01)
    wave = Map.of(size, lambda u, v: math.sqrt(abs(math.sin(u * math.pi * 8))) * 0.9 + (v * 6 % 1) * 0.7)
    edge = Map.of(size, lambda u, v: 0.7 if v * 6 % 1 > 0.93 else 1.0)
    return (tone * 0.22 + rough * 0.22 + 0.58) * edge + wave * 0.06, wave + rough * 0.3, 0.55


def sheet(size=256):
    """Painted steel in flat folds, with a few dents and scratches."""
    dents, rough = Map.cloud(size, 3, 3, 50, 3), Map.cloud(size, 14, 14, 55, 3)
    wave = Map.of(size, lambda u, v: min(1, max(0, 0.5 + 2.4 * math.sin(u * math.pi * 16))))
    scratch = Map.cloud(size, 4, 9, 57, 2).lines(0.005) * Map.cloud(size, 5, 5, 59, 2).step(0.56, 0.66)
    return wave * 0.07 + rough * 0.05 + dents * 0.06 + 0.78 + scratch * 0.14, wave * 1.5 + dents * 2.4 - scratch * 0.2, 0.55


def cloth(size=512):
    """Blots in three tones that lie across the cloth, with creases and the threads of a twill."""
    blot, other = Map.cloud(size, 5, 9, 31, 3, 0.45), Map.cloud(size, 4, 8, 35, 3, 0.45)
    tones = Map(size, [0.68 if a > 0.57 else 0.82 if b > 0.53 else 0.96 for a, b in zip(blot.values, other.values)])
    # Folds lie around limbs, gather in some places and run out in others.
    bend, other = Map.cloud(size, 3, 4, 41, 3, 0.4), Map.cloud(size, 4, 3, 52, 2)
    gathered = Map.cloud(size, 3, 4, 46, 2).step(0.36, 0.62)
    fold = Map(size, [
        (1 - abs(math.sin(math.pi * (y * 7 / size + x / size + a * 3.4))))**1.4 * 0.7 +
        (1 - abs(math.sin(math.pi * (y * 4 / size - x * 2 / size + b * 3.0))))**1.8 * 0.5
        for (y, x), a, b in zip(((y, x) for y in range(size) for x in range(size)), bend.values, other.values)]) * gathered
    threads = Map.of(size, lambda u, v: 0.5 + 0.5 * math.sin((u + v) * 2 * math.pi * 128))
    grain = Map.noise(size, 250, 250, 47)
    shade = tones + fold * 0.26 - 0.12 + grain * 0.07 - threads * 0.05
    return shade, fold * 4.2 + threads * 0.08 + grain * 0.12, 0.5


def tracks(size=256):
    """What boots and a sledge leave in two metres of snow; it goes on above and below."""
    chance = random.Random(5)
    prints = [(x + 0.05 * (i % 2 * 2 - 1), (i * 0.25 + away) % 1, chance.uniform(-0.25, 0.25))
              for x, away in ((0.13, 0.0), (0.31, 0.13), (0.88, 0.06)) for i in range(4)]

    def deep(u, v):
        runner = max(0, 1 - min(abs(u - 0.47), abs(u - 0.73)) / 0.022)
        most = min(1, runner * 1.6)
        for x, y, turn in prints:
            across, along = u - x, (v - y + 0.5) % 1 - 0.5
            across, along = across + along * turn, along - across * turn
            # A boot: widest at the ball, narrow before the heel, where its sole hardly touches the ground. Its profile stays in the snow.
            wide = 0.031 - 0.9 * max(along - 0.030, 0)**1.3 if along > -0.012 else 0.024
            end = min(0.074 - along, along + 0.070) / 0.020
            inside = min((wide - abs(across)) / 0.007, end * 1.6, 1.0)
            if -0.030 < along < -0.010:
                inside -= 0.55
            if inside > 0:
                most = max(most, inside * (0.80 + 0.20 * math.sin(along * 430)))
        return max(most, 0)

    depth = Map.of(size, deep)
    rough = Map.cloud(size, 8, 8, 163, 4)
    return depth * -0.09 + rough * 0.08 + 0.79, depth * -1.9 + rough * 0.5, 0.5, (depth + (rough - 0.5) * 0.4).each(lambda a: a > 0.20)


def snow(size=512):
    """The wind has left ripples on it, and a crust that breaks where it is thin."""
    bend = Map.cloud(size, 3, 3, 215, 3)
    # Long crests, sharp above and hollow between.
    crests = Map.cloud(size, 2, 6, 211, 4, 0.5).bent(bend, bend, 60).each(lambda a: max(1 - abs(a - 0.5) * 5, 0)**1.5)
    ripples = Map.of(size, lambda u, v: math.sin(6.2832 * (v * 9 + 3.2 * bend.values[int(v * size) * size + int(u * size)])))
    crust = Map.cloud(size, 5, 7, 221, 4, 0.6).step(0.46, 0.56)
    grain = Map.noise(size, 200, 200, 225)
    return crests * 0.05 + crust * 0.03 + grain * 0.05 + 0.74, crests * 2.2 + ripples * Map.cloud(size, 4, 4, 229, 2) * 0.26 + crust * 0.60 + grain * 0.10, 0.6


def logs(size=512, rows=4):
    """Whole trunks on each other, with moss between them, cracked where they have dried."""
    tone, _ = fields(size, 1, rows, 231, 0, 0.012)
    fibre, bend = Map.noise(size, 5, 190, 235), Map.cloud(size, 2, 12, 237, 3)
    crack = Map.cloud(size, 3, 16, 239, 2, 0.4).lines(0.035) * Map.cloud(size, 4, 8, 241, 2).step(0.50, 0.62)
    round_ = Map.of(size, lambda u, v: math.sqrt(max(1 - (2 * (v * rows % 1) - 1)**2, 0)))
    return (tone - 0.5) * 0.16 + fibre * 0.14 + bend * 0.16 + round_.step(0.0, 0.62) * 0.42 + 0.20 - crack * 0.26, round_ * 5.5 + fibre * 0.25 - crack * 0.5, 0.5


def stack(size=256, count=5):
    """The ends of split wood: pale, with their rings, and dark between them."""
    chance, away, tone = random.Random(251), [], []
    logs_ = [((i + 0.5 * (j % 2) + chance.uniform(0.4, 0.6)) / count, (j + chance.uniform(0.42, 0.58)) / count, chance.uniform(0.44, 0.54) / count, chance.random())
             for j in range(count) for i in range(count)]
    for k in range(size * size):
        u, v = k % size / size, k // size / size
        near = min((math.hypot((u - x + 0.5) % 1 - 0.5, (v - y + 0.5) % 1 - 0.5) / wide, light) for x, y, wide, light in logs_)
        away.append(near[0]), tone.append(near[1])
    away, tone = Map(size, away), Map(size, tone)
    rings, wood, bark = away.each(lambda a: 0.5 + 0.5 * math.sin(a * 26)), away.step(0.84, 0.96) * -1 + 1, away.step(1.0, 1.14) * -1 + 1
    return wood * (tone * 0.24 + rings * 0.10 + 0.40) + bark * 0.22 + 0.04, bark * 3.0 + wood * 0.8, 0.5


# How bright each is, how high, how much of that is seen, and where there is something.
SURFACES = {
    'Plaster': plaster,
    'Ground': ground,
    'Paving': lambda: slabs(512, 4, 4, 61, 0.5, 0.007, 0.24, 0.6, 0.7),
    'Concrete': concrete,
    'Stone': lambda: slabs(512, 3, 5, 8, 0.5, 0.012, 0.28, 0.8, 0.5),
    'Brick': lambda: slabs(512, 6, 16, 71, 0.5, 0.007, 0.36, 0.9, 0.1),
    'Rock': rock,
    'Ice': ice,
    'Wood': planks,
    'Tile': roof,
    'Metal': sheet,
    'Cloth': cloth,
    'Tracks': tracks,
    'Snow': snow,
    'Log': logs,
    'Stack': stack,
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
        soot = max(0, 1 - away / 0.66)**0.5
        blown = max(0, 1 - away / (0.72 + 0.30 * streaks))**0.8
        return (0.05, 0.045, 0.04, min(0.95, (0.85 * soot + 0.75 * blown) * (0.55 + 0.6 * cloud)))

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


def shade(u, v):
    """Dark below what stands there."""
    return (0, 0, 0, 0.62 * max(1 - math.hypot(u, v), 0)**1.3)


EFFECTS = {'Glow': glow, 'Shade': shade}
SCREENS = {'Flash': blank, 'Smoke': inside_smoke, 'Blast': shock}


def square(shade, size=64):
    return [[shade((x + 0.5) / size * 2 - 1, (y + 0.5) / size * 2 - 1) for x in range(size)] for y in range(size)]


def fir(size=512):
    """A bough from its tip, below, to the trunk: twigs to both sides, and needles on each, dark where they begin."""
    chance = random.Random(17)
    light, depth = [[None] * size for _ in range(size)], [[-1.0] * size for _ in range(size)]

    def stroke(x, y, way, long_, wide, near, far, layer):
        """From a place, in a direction, brighter towards its end."""
        steps = max(int(long_ * size * 1.5), 1)
        for k in range(steps):
            share = k / steps
            half = max(wide * (1 - 0.7 * share) * size, 0.6)
            px, py = (x + way[0] * long_ * share) * size, (1 - y - way[1] * long_ * share) * size
            for line in range(int(py - half), int(py + half) + 1):
                for column in range(int(px - half), int(px + half) + 1):
                    if 2 < line < size - 2 and 2 < column < size - 2 and layer > depth[line][column]:
                        depth[line][column], light[line][column] = layer, near + (far - near) * share

    for i in range(30):
        # The lower twigs lie below the upper ones, and the middle ones reach farthest.
        y, side = 0.97 - 0.030 * i, i % 2 * 2 - 1
        long_ = (0.20 + 0.34 * math.sin(math.pi * min((i + 4) / 33, 1))**0.8) * chance.uniform(0.88, 1.08)
        turn = side * (0.98 - 0.020 * i + chance.uniform(-0.08, 0.08))
        way = math.sin(turn), -math.cos(turn)
        # It is dark between them.
        stroke(0.5, y, way, long_ * 0.86, 0.034, 0.24, 0.38, i * 0.01)
        stroke(0.5, y, way, long_, 0.006, 0.42, 0.62, 10 + i)
        for k in range(int(long_ * 130)):
            along, tone = (k + 0.5) / int(long_ * 130), chance.uniform(0.88, 1.12)
            for lean in (-1, 1):
                a = turn + lean * chance.uniform(0.62, 0.92)
                stroke(0.5 + way[0] * long_ * along, y + way[1] * long_ * along, (math.sin(a), -math.cos(a)), 0.050 * (1 - 0.45 * along), 0.0024,
                       0.46 * tone, (0.78 + 0.30 * along) * tone, 10 + i + 0.3 * along)
    # Soft rims, so that needles have no steps where one stands before them.
    return [[(value or 0.35, value or 0.37, (value or 0.35) * 0.97, sum(near is not None for row in light[max(y - 1, 0):y + 2] for near in row[max(x - 1, 0):x + 2]) / 9)
             for x, value in enumerate(line)] for y, line in enumerate(light)]


def painted(wide, high, colour_at, seed, peeled=0.30):
    """Paint on a wall, from a function of places, both 0 to 1 from the lower left corner, to a colour or None. Some has peeled off."""
    size = max(wide, high)
    rough, grain = Map.cloud(size, 7, 7, seed, 5, 0.62).values, Map.noise(size, 90, 90, seed + 9).values
    picture = []
    for row in range(high):
        line = []
        for column in range(wide):
            # Several places for each texel: colours meet in smooth lines.
            tints = [colour_at((column + x) / wide, 1 - (row + y) / high) for x, y in ((0.1, 0.4), (0.4, 0.9), (0.6, 0.1), (0.9, 0.6))]
            tints, i = [tint for tint in tints if tint], row * size + column
            light = 0.80 + 0.26 * rough[i] + 0.08 * grain[i]
            line.append((*(sum(c) / len(tints) * light for c in zip(*tints)), 1.0) if len(tints) > 1 and rough[i] > peeled else (0.6, 0.55, 0.5, 0.0))
        picture.append(line)
    # Its rim is soft, so that it has no steps where one stands before it.
    inside = [[0.0] * (wide + 2), *([0.0, *(pixel[3] for pixel in line), 0.0] for line in picture), [0.0] * (wide + 2)]
    return [[(*pixel[:3], sum(sum(inside[y + i][x:x + 3]) for i in range(3)) / 9) for x, pixel in enumerate(line)] for y, line in enumerate(picture)]


def rgb(colour):
    return tuple(int(colour[i:i + 2], 16) / 255 for i in (1, 3, 5))


def whale():
    """It comes up below a lighthouse at night."""
    night, deep, white, body, red, beam = map(rgb, ('#27506F', '#1E3C58', '#F4EDDC', '#4FA3A0', '#C9503A', '#E2A63C'))

    def at(u, v):
        if min(u * 2, 2 - u * 2, v, 1 - v) < 0.035:
            return white
        x, y = u * 2, v
        # The lighthouse on its rock, and its light.
        if abs(x - 1.66) < 0.075 - 0.03 * (y - 0.3) and 0.30 < y < 0.72:
            return red if int((y - 0.30) * 12) % 2 else white
        if abs(x - 1.66) < 0.085 and 0.72 <= y < 0.82:
            return beam if abs(x - 1.66) < 0.05 else white
        if abs(x - 1.66) + (y - 0.82) * 0.9 < 0.10 and y >= 0.82:
            return red
        if y > 0.5 and x < 1.62 and abs(y - 0.77 + (1.62 - x) * 0.10) < 0.02 + (1.62 - x) * 0.07:
            sky = beam
        else:
            # Stars.
            sky = white if math.hypot(x * 7 % 1 - 0.5, (y * 7 + 0.5 * (int(x * 7) % 2)) % 1 - 0.5) < 0.07 and y > 0.5 else night
        crest = 0.24 + 0.035 * abs(math.sin(x * 5 * math.pi / 2))
        # Its back, its tail, and what it blows.
        back = 0.62 * math.sqrt(max(0, 1 - ((x - 0.82) / 0.56)**2)) * (1 - 0.25 * (x - 0.82))
        if 0.30 < x < 1.38 and crest - 0.03 < y < 0.16 + back * 0.75:
            if math.hypot(x - 1.12, y - 0.36) < 0.025:
                return deep
            return white if y < 0.16 + back * 0.36 and int(x * 22) % 2 else body
        for side in (-1, 1):
            dx, dy = (x - 0.235) * side - 0.10, y - 0.55
            if math.hypot((dx * 0.90 + dy * 0.44) / 0.13, (dy * 0.90 - dx * 0.44) / 0.045) < 1:
                return body
        if 0.20 < x - (y - 0.3) * 0.06 < 0.27 and crest < y < 0.53:
            return body
        for side in (-1, 1):
            if abs(math.hypot(x - 0.98 - side * 0.09, (y - 0.74)) - 0.09) < 0.018 and y > 0.70 or abs(x - 0.98) < 0.016 and 0.62 < y < 0.76:
                return white
        if y < crest:
            return white if y > crest - 0.022 else body if y > crest - 0.10 and int(x * 9 + y * 20) % 3 == 0 else deep
        return sky

    return painted(512, 256, at, 211, 0.24)


def rust(size):
    """Runs down from an edge in thin streaks, dark above and orange below, and ends in specks."""
    old, fresh = rgb('#5A3423'), rgb('#B9713C')
    run, blots, grain = Map.cloud(size, 26, 2, 191, 2, 0.6).values, Map.cloud(size, 6, 6, 195, 4).values, Map.noise(size, 100, 60, 197).values

    def at(u, v):
        i = min(int((1 - v) * size), size - 1) * size + min(int(u * size), size - 1)
        side = min(1, u * 5, (1 - u) * 5)
        if run[i] * 0.85 + blots[i] * 0.30 + side * 0.2 + (grain[i] - 0.5) * 0.28 < 1.24 - v * 0.52:
            return None
        share = min(1, max(0, 1.15 - v + (blots[i] - 0.5) * 0.8))
        return tuple(a + (b - a) * share for a, b in zip(old, fresh))

    return painted(size, size, at, 199, 0.0)


PAINTED = {'Fir': fir, 'Whale': whale}


def build():
    for name, picture in PAINTED.items():
        write('Textures/Surfaces/' + name, picture())
    write('Textures/Surfaces/Letters', letters.picture(rust(128)))
    files.side_by_side(lambda name: relief('Textures/Surfaces/' + name, *SURFACES[name]()), SURFACES)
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
