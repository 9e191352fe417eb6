"""Small pictures for effects: smoke, flames and chips on one sheet, bullet holes on another.

Sheets are square grids. A shape is a function of a place in its cell, from -1 to 1, y down; it gives red, green, blue
and how much of them covers."""
import math
import random

import files
from textures import SIZE, Noise, png

CELL = 128


def clamp(value, low=0.0, high=1.0):
    return low if value < low else high if value > high else value


def fade(value, start, end):
    """0 before the start, 1 behind the end, smooth between."""
    t = clamp((value - start) / (end - start))
    return t * t * (3 - 2 * t)


def cloudiness(seed):
    layers = [(Noise(seed, 3), 0.5), (Noise(seed + 1, 7), 0.3), (Noise(seed + 2, 15), 0.2)]

    def at(u, v):
        x, y = (u + 1) / 2 * SIZE % SIZE, (v + 1) / 2 * SIZE % SIZE
        return sum(noise(x, y) * share for noise, share in layers)

    return at


def smoke(seed):
    """Billows that swell out of each other, lit from above."""
    chance = random.Random(seed)
    cloud = cloudiness(seed)
    billows = [(0, 0, 0.58)]
    for i in range(13):
        turn, away = i * 2.4 + chance.uniform(-0.4, 0.4), chance.uniform(0.20, 0.56)
        billows.append((away * math.cos(turn), away * math.sin(turn), chance.uniform(0.26, 0.44)))

    def height(u, v):
        """How far the cloud comes towards the eye. Where billows meet there are soft valleys."""
        swell = (cloud(u, v) - 0.5) * 0.12
        return sum(max((r + swell)**2 - (u - x)**2 - (v - y)**2, 0)**2 for x, y, r in billows)**0.25

    def shade(u, v):
        thick = height(u, v)
        across, down = (height(u + 0.03, v) - thick) / 0.03, (height(u, v + 0.03) - thick) / 0.03
        steep = math.sqrt(1 + across * across + down * down)
        tone = clamp(0.74 + 0.36 * (0.25 * across + 0.80 * down + 0.30) / steep, 0.48, 1)
        return tone, tone, tone, fade(thick, 0.04, 0.50) * fade(1 - math.hypot(u, v), 0, 0.30)

    return shade


def dust(seed):
    """A thin puff, which may be turned any way."""
    cloud = cloudiness(seed)

    def density(u, v):
        return clamp(1.05 - math.hypot(u, v) * 1.15 + (cloud(u, v) - 0.5) * 0.9)

    def shade(u, v):
        thick = density(u, v)
        tone = clamp(0.84 + (thick - density(u - 0.05, v - 0.12)) * 1.1, 0.55, 1)
        return tone, tone, tone, thick**1.5 * fade(1 - math.hypot(u, v), 0, 0.25)

    return shade


def glow(u, v):
    away = math.hypot(u, v)
    return 1, 1, 1, math.exp(-away * away * 5) * fade(1 - away, 0, 0.3)


def spark(u, v):
    """A streak along y, hot in front."""
    core = math.exp(-(u * 4.5)**2) * fade(1 - abs(v), 0, 0.5)
    return 1, clamp(0.6 + core * 0.5), clamp(0.2 + core), core


def hot(heat):
    """White where it is hottest, then yellow, then red."""
    return clamp(0.55 + heat * 1.6), clamp(heat * 1.35), clamp(heat * heat * 1.3 - 0.1), clamp(heat * 1.25)


def burst(seed, rays):
    """A flash as one looks into the muzzle: uneven tongues around a core."""
    chance = random.Random(seed)
    tongues = [((i + chance.uniform(-0.3, 0.3)) / rays * 2 * math.pi, chance.uniform(0.55, 0.98),
                chance.uniform(0.09, 0.16)) for i in range(rays)]
    cloud = cloudiness(seed + 40)

    def shade(u, v):
        heat = math.exp(-(math.hypot(u, v) * 3.2)**2)
        for angle, length, width in tongues:
            along = u * math.cos(angle) + v * math.sin(angle)
            across = v * math.cos(angle) - u * math.sin(angle)
            if 0 < along < length:
                thin = width * (1 - along / length)**0.7 + 0.004
                heat += math.exp(-(across / thin)**2) * (1 - along / length) * 0.85
        return hot(clamp(heat * (0.7 + 0.6 * cloud(u, v))))

    return shade


def jet(u, v):
    """A flame seen from the side, along y, its root below."""
    up = (1 - v) / 2
    width = 0.34 * math.sin(clamp(up) * math.pi)**0.6 * (1.15 - up * 0.75) + 0.01
    ragged = cloudiness(5)(u * 0.8, v * 0.7)
    return hot(clamp(math.exp(-(u / width)**2) * (1.25 - up) * (0.55 + ragged)) * fade(up, 0, 0.08) * fade(1 - up, 0, 0.3))


def chip(seed, corners=6, length=1.0):
    """A broken piece with facets; longer than wide for splinters."""
    chance = random.Random(seed)
    reach = [chance.uniform(0.5, 0.92) for _ in range(corners)]
    tones = [chance.uniform(0.55, 1.0) for _ in range(corners)]

    def shade(u, v):
        u = u * length
        turn = math.atan2(v, u) / (2 * math.pi) % 1 * corners
        i, part = int(turn) % corners, turn % 1
        edge = reach[i] * (1 - part) + reach[(i + 1) % corners] * part
        return tones[i], tones[i], tones[i], fade(edge - math.hypot(u, v), 0, 0.06)

    return shade


def shell(u, v):
    """An empty case, seen from its side: round, with a rim at its lower end and dark within the upper one."""
    across = u / (0.34 if v > 0.80 else 0.28 if v > 0.70 else 0.32)
    light = 0.45 + 0.75 * math.exp(-((across + 0.35) * 2.6)**2) - 0.25 * across * across
    tone = light * (0.35 if v < -0.84 else 1)
    return (clamp(tone), clamp(tone * 0.78), clamp(tone * 0.36), fade(1 - abs(across), 0, 0.12) * fade(0.92 - abs(v), 0, 0.04))


def drops(seed):
    chance = random.Random(seed)
    balls = [(0, 0, 0.42)] + [(chance.uniform(-0.6, 0.6), chance.uniform(-0.6, 0.6), chance.uniform(0.06, 0.22))
                              for _ in range(9)]

    def shade(u, v):
        field = sum(r * r / ((u - x)**2 + (v - y)**2 + 1e-4) for x, y, r in balls)
        tone = 0.7 + 0.3 * fade(field, 1.2, 3)
        return tone, tone, tone, fade(field, 0.8, 1.3) * fade(1 - math.hypot(u, v), 0, 0.12)

    return shade


# By their place on the sheet, row by row. Effects name the first one and how many there are.
COLUMNS = 4
SHEET = [
    smoke(101), smoke(111), dust(121), dust(131),
    burst(7, 6), burst(8, 5), burst(9, 7), jet,
    chip(3, 5), chip(4, 6), shell, chip(6, 6, 4.5),
    glow, spark, drops(1), drops(2),
]
SMOKE, DUST, BURST, JET, CHIP, SHELL, SPLINTER, GLOW, SPARK, DROPS = 0, 2, 4, 7, 8, 10, 11, 12, 13, 14


def crater(seed, bowl, tone, cracks=0, rim=0.0):
    """Where a bullet went in: a dark hole in a ragged bowl of fresh stone, with cracks around."""
    chance = random.Random(seed)
    ragged = cloudiness(seed)
    lines = [(chance.uniform(0, 2 * math.pi), chance.uniform(0.5, 1.0)) for _ in range(cracks)]

    def shade(u, v):
        away = math.hypot(u, v) * (1 + (ragged(u, v) - 0.5) * 1.1)
        around = math.atan2(v, u)
        inside = fade(bowl - away, 0, 0.07)
        # The bowl's upper side lies in its own shadow.
        light = tone + 0.30 * v / max(bowl, 0.1) * fade(away, 0.1, bowl)
        hole = fade(0.24 - away, -0.03, 0.05)
        line, bend = 0, (ragged(u * 0.7, v * 0.7) - 0.5) * 0.9
        for angle, length in lines:
            off = abs(math.remainder(around - angle - bend, 2 * math.pi)) * away
            line = max(line, fade(0.022 - off, 0, 0.015) * fade(length - away, 0, 0.3))
        bright = rim * math.exp(-((away - 0.30) / 0.05)**2)
        cover = max(inside, line * 0.8, fade(0.36 - away, 0, 0.08), bright)
        shown = clamp((light * inside + 0.12 * (1 - inside)) * (1 - hole) + 0.03 * hole + bright)
        return shown * 0.92, shown * 0.85, shown * 0.75, cover * fade(1 - math.hypot(u, v), 0, 0.1)

    return shade


def chipped(seed, corners, size, cracks):
    """In stone and plaster: the paint has come off in flakes around a small deep hole, and the wall has cracked."""
    chance = random.Random(seed)
    ragged = cloudiness(seed)
    flake = [size * chance.uniform(0.62, 1.25) for _ in range(corners)]
    pit = [size * chance.uniform(0.42, 0.62) for _ in range(corners + 2)]
    lines = [(2 * math.pi * (i + chance.uniform(0.1, 0.9)) / max(cracks, 1), chance.uniform(0.70, 0.98), chance.uniform(-0.5, 0.5))
             for i in range(cracks)]

    def reach(edge, around):
        """How far an outline with straight edges is from the middle."""
        i, part = divmod(around / (2 * math.pi) % 1 * len(edge), 1)
        return edge[int(i) % len(edge)] * (1 - part) + edge[(int(i) + 1) % len(edge)] * part

    def shade(u, v):
        away, around = math.hypot(u, v), math.atan2(v, u)
        rough = (ragged(u * 2, v * 2) - 0.5) * 0.10
        bare = fade(reach(flake, around) + rough - away, 0, 0.035)
        deep = fade(reach(pit, around) + rough * 0.6 - away, 0, 0.05)
        hole = fade(size * 0.30 - away + rough * 0.3, -0.02, 0.05)
        # The paint's edge throws a thin shadow from above; the pit is dark above and bright below.
        shadow = bare * (1 - fade(reach(flake, around) + rough - away, 0.03, 0.08)) * clamp(-v / max(away, 0.01))
        light = (0.93 + rough) * (1 - 0.45 * shadow) * (1 - deep) + (0.60 + 0.32 * v / size + rough) * deep
        crack = 0
        for angle, length, bend in lines:
            off = abs(math.remainder(around - angle - bend * away + (ragged(u * 3, v * 3) - 0.5) * 0.30, 2 * math.pi)) * away
            crack = max(crack, fade(0.030 * (1.15 - away / length) - off, 0, 0.014) * fade(away, size * 0.5, size * 0.8))
        shown = clamp(light * (1 - hole) + 0.03 * hole) * (1 - 0.7 * crack) + 0.02 * crack
        cover = max(bare, crack * 0.85) * fade(1 - away, 0, 0.06)
        return shown, shown * 0.95, shown * 0.87, cover

    return shade


def splintered(seed):
    """In wood: a small dark hole, from which fresh splinters have been torn along the grain."""
    chance = random.Random(seed)
    ragged = cloudiness(seed)
    # How far each fibre has come off to the left and to the right, from the top down.
    fibres = [[chance.uniform(0.25, 0.95) * math.sin(math.pi * (i + 0.7) / 7.4) for i in range(7)] for _ in range(2)]

    def shade(u, v):
        across = (v / 0.30 + 1) / 2 * 7
        if not 0 <= across < 7:
            return 0, 0, 0, 0
        fibre, within = divmod(across, 1)
        length = fibres[u > 0][int(fibre)]
        # Each ends in a point, and has a dark gap above it.
        torn = fade(length * (1 - 1.1 * abs(within - 0.5)) - abs(u), 0, 0.05)
        gap = fade(0.20 - within, 0, 0.12) * fade(length * 0.9 - abs(u), 0, 0.2)
        hole = fade(0.115 - math.hypot(u, v) * (0.85 + 0.3 * ragged(u, v)), -0.015, 0.03)
        tone = (1.0 + 0.4 * (ragged(u * 0.5, v * 3) - 0.5)) * (1 - 0.65 * gap) * (1 - 0.25 * fade(0.20 - math.hypot(u, v), 0, 0.08))
        shown = clamp(tone * (1 - hole) + 0.03 * hole)
        return shown, shown * 0.92, shown * 0.78, max(hole, torn)

    return shade


HOLES = {
    'Stone': [chipped(21, 9, 0.40, 4), chipped(22, 7, 0.34, 3), chipped(23, 11, 0.46, 5), chipped(25, 8, 0.30, 2)],
    'Wood': [splintered(31), splintered(32)],
    'Metal': [crater(41, 0.34, 0.30, 0, 0.75), crater(42, 0.31, 0.34, 0, 0.65)],
    'Soft': [crater(51, 0.34, 0.16), crater(52, 0.30, 0.20)],
    'Glass': [crater(61, 0.40, 0.92, 11, 0.5), crater(62, 0.36, 0.95, 13, 0.5)],
}


def sheet(path, shapes, columns):
    rows = -(-len(shapes) // columns)
    cells = [[[shape((x + 0.5) / CELL * 2 - 1, (y + 0.5) / CELL * 2 - 1) for x in range(CELL)] for y in range(CELL)]
             for shape in shapes]
    empty = [[(0, 0, 0, 0)] * CELL] * CELL
    cells += [empty] * (rows * columns - len(cells))
    pixels = [[pixel for cell in cells[row * columns:(row + 1) * columns] for pixel in cell[y]] for row in range(rows)
              for y in range(CELL)]
    files.save_packed(path, png(pixels), 'clear')


def build():
    sheet('Textures/Effects/Particles', SHEET, COLUMNS)
    sheet('Textures/Effects/Holes', [hole for kind in HOLES.values() for hole in kind], COLUMNS)


if __name__ == '__main__':
    build()
