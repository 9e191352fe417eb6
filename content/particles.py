"""Small pictures for effects: smoke, flames and chips on one sheet, bullet holes on another.

Sheets are rows of square cells, each row with cells of its own size. A shape is a function of a place in its cell, from -1
to 1, y down; it gives red, green, blue and how much of them covers."""
import functools
import math
import operator
import random
from array import array

import files
from maths import ramp
from textures import SIZE, Map, Noise, png


def clamp(value, low=0.0, high=1.0):
    return low if value < low else high if value > high else value


def cloudiness(seed):
    layers = [(Noise(seed, 3), 0.5), (Noise(seed + 1, 7), 0.3), (Noise(seed + 2, 15), 0.2)]

    def at(u, v):
        x, y = (u + 1) / 2 * SIZE % SIZE, (v + 1) / 2 * SIZE % SIZE
        return sum(noise(x, y) * share for noise, share in layers)

    return at


def billows(seed):
    """Balls that swell out of each other, large ones with small ones on them: how far they come towards the eye at a place, and
    how steep they are there, to the right and down."""
    chance = random.Random(seed)
    cloud = cloudiness(seed)
    balls = [(0, 0, 0.50)]
    for i in range(11):
        turn, away = i * 2.4 + chance.uniform(-0.4, 0.4), chance.uniform(0.22, 0.52)
        balls.append((away * math.cos(turn), away * math.sin(turn), chance.uniform(0.22, 0.36)))
    for i in range(26):
        turn, away = i * 2.4 + chance.uniform(-0.5, 0.5), 0.70 * math.sqrt((i + 0.5) / 26)
        balls.append((away * math.cos(turn), away * math.sin(turn), chance.uniform(0.10, 0.19) + 0.16 * (1 - away)))

    def height(u, v):
        u, v = 0.84 * u + (cloud(u, v) - 0.5) * 0.16, 0.84 * v + (cloud(v, u) - 0.5) * 0.16
        return sum(max(r * r - (u - x)**2 - (v - y)**2, 0)**2.5 for x, y, r in balls)**0.2

    def at(u, v):
        thick = height(u, v)
        return thick, (height(u + 0.02, v) - thick) / 0.02, (height(u, v + 0.02) - thick) / 0.02

    return at


# From where light falls on smoke in red, green and blue, besides from the eye: to the right and down. The shader Effect knows it as well.
SIDES = ((0, -1), (-0.87, 0.5), (0.87, 0.5))
# How many lumps of each size smoke has side by side, and how much they shape it.
LUMPS = ((3, 0.36), (6, 0.36), (12, 0.20), (24, 0.08))


def shifted(light, right, down):
    """Moved by so many texels. What comes in from outside is bright."""
    size, values = light.size, array('d')
    for y in range(-down, size - down):
        row = light.values[y * size:(y + 1) * size] if 0 <= y < size else array('d', [1]) * size
        values += array('d', [1]) * right + row[:size - right] if right >= 0 else row[-right:] + array('d', [1]) * -right
    return Map(size, values)


def farther(light, right, down):
    """In the next slice. Light spreads on its way: without that, the slices would be seen as stripes, and each lump would draw a
    long thread of shadow."""
    ways = [(on, aside) for on, aside in ((0.3, 0.35), (0.7, 0.6), (1.1, 0.35)) for aside in (-aside, aside)]
    return functools.reduce(operator.add, (shifted(light, round(right * on - down * aside), round(down * on + right * aside))
                                           for on, aside in ways)) * (1 / len(ways))


def smoke_ball(seed, size, slices=40):
    """Looks through a ball of smoke, slice by slice from the eye on, while light from each side gets lost in it. Gives how much of each
    light is seen, and how much the ball covers."""
    reach = 0.85
    thick = 2 * reach / slices
    layer = functools.cache(lambda count, number: Map.noise(size, count, count, seed * 1000 + count * 40 + number))

    def lumps(count, depth):
        number, part = divmod(depth * count, 1)
        part = part * part * (3 - 2 * part)
        return layer(count, int(number)) * (1 - part) + layer(count, int(number) + 1) * part

    across = [((i + 0.5) / size * 2 - 1)**2 for i in range(size)]
    away = [x + y for y in across for x in across]
    everywhere = Map(size, [1] * len(away))
    seen, lights, tones = everywhere, [everywhere] * 3, [everywhere * 0] * 3
    for i in range(slices):
        z = (i + 0.5) * thick - reach
        rough = functools.reduce(operator.add, (lumps(count, (z + 1) / 2) * share for count, share in LUMPS))
        density = Map(size, (clamp((0.80 - math.sqrt(a + z * z * 1.2) + (b - 0.5) * 1.4) / 0.38) * clamp((1 - a) * 4)
                             for a, b in zip(away, rough.values)))
        left = density.each(lambda a: math.exp(-16 * thick * a))
        tones = [tone + light * seen * (left * -1 + 1) for tone, light in zip(tones, lights)]
        seen = seen * left
        shade = density.each(lambda a: math.exp(-24 * thick * a))
        lights = [farther(light * shade, -x * thick * size, -y * thick * size) for light, (x, y) in zip(lights, SIDES)]
    return *tones, seen * -1 + 1


def smoke(seed):
    """Has a channel for the light from each side, so that the sun may stand anywhere."""
    ball = functools.cache(lambda: smoke_ball(seed, LARGE))

    def shade(u, v):
        x, y = int((u + 1) / 2 * LARGE), int((v + 1) / 2 * LARGE)
        *tones, cover = (layer.values[y * LARGE + x] for layer in ball())
        # Light that is scattered within reaches its valleys.
        return *(math.sqrt(0.12 + 0.88 * tone / max(cover, 0.001)) for tone in tones), cover

    return shade


# How burning gas looks from its cool crust to its core.
HEAT = [(0.0, (0.16, 0.05, 0.03)), (0.30, (0.62, 0.14, 0.04)), (0.55, (1.0, 0.42, 0.08)), (0.78, (1.0, 0.76, 0.30)),
        (1.0, (1.0, 0.96, 0.80))]


def burning(heat):
    heat = clamp(heat)
    for (start, cool), (end, warm) in zip(HEAT, HEAT[1:]):
        if heat <= end:
            t = (heat - start) / (end - start)
            return tuple(a + (b - a) * t for a, b in zip(cool, warm))
    return HEAT[-1][1]


def fire(seed):
    """Billows that glow where they bulge, with soot between them."""
    relief = billows(seed)
    cloud = cloudiness(seed + 5)

    def shade(u, v):
        thick, across, down = relief(u, v)
        steep = math.sqrt(1 + across * across + down * down)
        heat = (0.10 + 0.95 * thick**0.5) * (0.35 + 0.75 / steep) + (cloud(u, v) - 0.5) * 0.7
        cover = ramp(thick + (cloud(v, u) - 0.5) * 0.3, 0.05, 0.34) * ramp(1 - math.hypot(u, v), 0, 0.28)
        return *burning(heat), cover

    return shade


def dust(seed):
    """A thin puff, which may be turned any way."""
    cloud = cloudiness(seed)

    def density(u, v):
        return clamp(1.05 - math.hypot(u, v) * 1.15 + (cloud(u, v) - 0.5) * 0.9)

    def shade(u, v):
        thick = density(u, v)
        tone = clamp(0.84 + (thick - density(u - 0.05, v - 0.12)) * 1.1, 0.55, 1)
        return tone, tone, tone, thick**1.5 * ramp(1 - math.hypot(u, v), 0, 0.25)

    return shade


def glow(u, v):
    away = math.hypot(u, v)
    return 1, 1, 1, math.exp(-away * away * 5) * ramp(1 - away, 0, 0.3)


def spark(u, v):
    """A streak along y, hot in front."""
    core = math.exp(-(u * 4.5)**2) * ramp(1 - abs(v), 0, 0.5)
    return 1, clamp(0.6 + core * 0.5), clamp(0.2 + core), core


def flame(depth, cool):
    """Burning gas so far within its outline: white at once, in an orange rim that is also seen before a white wall."""
    return *burning(0.42 + 0.75 * ramp(depth, 0, 0.15) * (1 - cool)), ramp(depth, 0, 0.035)


def tongue(along, across, wide, plump):
    """How far a place is within a tongue of flame: pointed from its root on, or plump as a petal."""
    return wide * (1 - along)**(1.1 - 0.4 * plump) * (1 + plump * 2.2 * along) - abs(across) if 0 < along < 1 else 0


def star(seed, rays, longest, wide, plump):
    """A flash as one looks into the muzzle: a white core with uneven tongues, which cool towards their ends. Those above are short:
    the gun's sight is there."""
    chance = random.Random(seed)
    tongues = []
    for i in range(rays):
        angle = (i + chance.uniform(-0.24, 0.24)) / rays * 2 * math.pi
        length = longest * (1 if i % 2 else 0.62) * chance.uniform(0.80, 1) * (1 - 0.62 * ramp(-math.sin(angle), 0.35, 0.95))
        tongues.append((angle, length, wide * chance.uniform(0.8, 1.2)))
    cloud = cloudiness(seed + 40)

    def shade(u, v):
        away = math.hypot(u, v)
        ragged = cloud(u * 0.9, v * 0.9) - 0.5
        depth = 0.20 + 0.3 * ragged - away
        for angle, length, wide in tongues:
            bend = angle + ragged * 0.35
            depth = max(depth, tongue((u * math.cos(bend) + v * math.sin(bend)) / length, v * math.cos(bend) - u * math.sin(bend), wide, plump))
        return flame(depth, ramp(away + ragged * 0.3, longest * 0.30, longest * 0.95) * 0.85)

    return shade


def jet(u, v):
    """Flames that shoot out along y, seen from the side: their root is below."""
    up = (1 - v) / 2
    ragged = cloudiness(5)(u * 0.8, v * 0.7) - 0.5
    depth = max(tongue(up / length, u + ragged * 0.5 * up - lean * up, wide, 1)
                for lean, length, wide in ((0, 0.98, 0.17), (-0.75, 0.60, 0.11), (0.60, 0.48, 0.11)))
    return flame(depth * ramp(up, 0, 0.08), ramp(up + ragged * 0.3, 0.25, 1) * 0.85)


def spray(u, v):
    """Earth that is thrown up along y: dense at its root below, in clods and threads above."""
    up = (1 - v) / 2
    cloud = cloudiness(77)
    clods = cloud(u * 0.9, v * 0.5)
    width = 0.05 + 0.62 * up**0.8
    cover = clamp((1.5 - abs(u) / width) * (1.25 - up * 0.65) + (clods - 0.5) * (1.0 + 2.0 * up))
    tone = clamp(0.80 + (clods - cloud(u * 0.9 + 0.05, v * 0.5 + 0.05)) * 2.2, 0.5, 1)
    return tone, tone, tone, ramp(cover, 0.25, 0.8) * ramp(up, 0, 0.45) * ramp(1 - up, 0, 0.25) * ramp(1 - abs(u), 0, 0.2)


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
        return tones[i], tones[i], tones[i], ramp(edge - math.hypot(u, v), 0, 0.06)

    return shade


def shell(u, v):
    """An empty case, seen from its side: round, with a rim at its lower end and dark within the upper one."""
    across = u / (0.34 if v > 0.80 else 0.28 if v > 0.70 else 0.32)
    light = 0.45 + 0.75 * math.exp(-((across + 0.35) * 2.6)**2) - 0.25 * across * across
    tone = light * (0.35 if v < -0.84 else 1)
    return (clamp(tone), clamp(tone * 0.78), clamp(tone * 0.36), ramp(1 - abs(across), 0, 0.12) * ramp(0.92 - abs(v), 0, 0.04))


def drops(seed):
    chance = random.Random(seed)
    balls = [(0, 0, 0.42)] + [(chance.uniform(-0.6, 0.6), chance.uniform(-0.6, 0.6), chance.uniform(0.06, 0.22))
                              for _ in range(9)]

    def shade(u, v):
        field = sum(r * r / ((u - x)**2 + (v - y)**2 + 1e-4) for x, y, r in balls)
        tone = 0.7 + 0.3 * ramp(field, 1.2, 3)
        return tone, tone, tone, ramp(field, 0.8, 1.3) * ramp(1 - math.hypot(u, v), 0, 0.12)

    return shade


def spatter(seed):
    """Fine drops that fly up along y from one place: many and close together there, few and long drawn out above."""
    chance = random.Random(seed)
    flying = []
    for _ in range(170):
        far, lean = chance.random()**1.3, chance.gauss(0, 0.27)
        size = chance.uniform(0.008, 0.024) * (1.5 - far)
        flying.append((far * 1.75 * math.sin(lean), 0.92 - far * 1.75 * math.cos(lean), lean, size, size * (1.3 + 3.5 * far)))
    cloud = cloudiness(seed)

    def shade(u, v):
        cover = 0
        for x, y, lean, wide, long in flying:
            if abs(u - x) < 0.2 and abs(v - y) < 0.2:
                along = (u - x) * math.sin(lean) - (v - y) * math.cos(lean)
                across = (u - x) * math.cos(lean) + (v - y) * math.sin(lean)
                cover = max(cover, ramp(1.25 - math.hypot(across / wide, along / long), 0, 0.5))
        # Between them a mist, thin at once.
        up = (0.92 - v) / 1.75
        mist = math.exp(-(u / (0.08 + 0.42 * max(up, 0)))**2) * ramp(up, 0, 0.12) * clamp(1 - 1.15 * up) * (0.2 + cloud(u, v))
        return 0.75 + 0.25 * cover, 0.75 + 0.25 * cover, 0.75 + 0.25 * cover, clamp(max(cover, 0.9 * mist)) * ramp(1 - abs(u), 0, 0.1)

    return shade


# Rows of the sheet: how large their cells are, and what is in them. What comes close to the eye has large ones.
LARGE, SMALL = 256, 128
SHEET = [
    (LARGE, [smoke(1), smoke(10), fire(151)]),
    (LARGE, [fire(161), star(7, 7, 0.98, 0.10, 1), star(8, 9, 0.98, 0.16, 0)]),
    (SMALL, [dust(121), dust(131), chip(3, 5), chip(4, 6), shell, chip(6, 6, 4.5)]),
    (SMALL, [glow, spark, drops(1), spatter(2), jet, spray]),
]
# Which part of the sheet effects show: how many cells of that size are in a row, and the number of the first one of a kind.
SMOKE, FIRE, PETALS, SPIKES = (3, 0), (3, 2), (3, 4), (3, 5)
DUST, CHIP, SHELL, SPLINTER, GLOW, SPARK, DROPS, SPATTER, JET, SPRAY = ((6, 24 + i) for i in (0, 2, 4, 5, 6, 7, 8, 9, 10, 11))


def mark(dark, light, warm=1.0):
    """Darkens and lightens what is behind it, so that it fits a wall of any colour."""
    cover = 1 - (1 - clamp(dark)) * (1 - clamp(light))
    tone = clamp(light) / cover if cover > 0.001 else 0
    return tone, tone * (1 - 0.06 * warm), tone * (1 - 0.16 * warm), cover


def shattered(seed, bowl, cracks):
    """Glass: a dark hole in a ragged white bowl, with cracks around."""
    chance = random.Random(seed)
    ragged = cloudiness(seed)
    lines = [(chance.uniform(0, 2 * math.pi), chance.uniform(0.5, 1.0)) for _ in range(cracks)]

    def shade(u, v):
        away = math.hypot(u, v) * (1 + (ragged(u, v) - 0.5) * 1.1)
        around = math.atan2(v, u)
        inside = ramp(bowl - away, 0, 0.07)
        # The bowl's upper side lies in its own shadow.
        light = 0.93 + 0.30 * v / max(bowl, 0.1) * ramp(away, 0.1, bowl)
        hole = ramp(0.24 - away, -0.03, 0.05)
        line, bend = 0, (ragged(u * 0.7, v * 0.7) - 0.5) * 0.9
        for angle, length in lines:
            off = abs(math.remainder(around - angle - bend, 2 * math.pi)) * away
            line = max(line, ramp(0.022 - off, 0, 0.015) * ramp(length - away, 0, 0.3))
        bright = 0.5 * math.exp(-((away - 0.30) / 0.05)**2)
        cover = max(inside, line * 0.8, ramp(0.36 - away, 0, 0.08), bright)
        shown = clamp((light * inside + 0.12 * (1 - inside)) * (1 - hole) + 0.03 * hole + bright)
        return shown * 0.98, shown * 0.96, shown * 0.92, cover * ramp(1 - math.hypot(u, v), 0, 0.1)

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
        bare = ramp(reach(flake, around) + rough - away, 0, 0.035)
        deep = ramp(reach(pit, around) + rough * 0.6 - away, 0, 0.05)
        hole = ramp(size * 0.30 - away + rough * 0.3, -0.02, 0.05)
        # The paint's edge throws a thin shadow from above; the pit is dark above and bright below.
        shadow = bare * (1 - ramp(reach(flake, around) + rough - away, 0.03, 0.08)) * clamp(-v / max(away, 0.01))
        crack = 0
        for angle, length, bend in lines:
            off = abs(math.remainder(around - angle - bend * away + (ragged(u * 3, v * 3) - 0.5) * 0.30, 2 * math.pi)) * away
            crack = max(crack, ramp(0.030 * (1.15 - away / length) - off, 0, 0.014) * ramp(away, size * 0.5, size * 0.8))
        edge = ramp(1 - away, 0, 0.06)
        # Bare stone is paler than paint; the pit's upper side is dark, and its lower one catches the light.
        side = v / max(away, 0.05)
        dark = max(0.50 * shadow * (1 - deep), deep * (0.42 - 0.30 * side), crack * 0.62, hole * 0.96)
        pale = bare * (0.44 + rough * 1.6) * (1 - 0.6 * deep) + 0.22 * deep * clamp(side)
        return mark(dark * edge, pale * (1 - hole) * (1 - 0.8 * shadow) * edge)

    return shade


def splintered(seed):
    """In wood: a dark hole, from which a few thin splinters have been torn along the grain."""
    chance = random.Random(seed)
    ragged = cloudiness(seed)
    # How far each fibre has come off to the left and to the right, from the top down.
    fibres = [[chance.uniform(0.45, 0.95) * math.sin(math.pi * (i + 0.7) / 5.4) for i in range(5)] for _ in range(2)]

    def shade(u, v):
        away = math.hypot(u, v) * (0.85 + 0.3 * ragged(u, v))
        hole, edge = ramp(0.17 - away, -0.03, 0.05), ramp(0.28 - away, 0, 0.10)
        across = (v / 0.34 + 1) / 2 * 5
        torn = gap = 0
        if 0 <= across < 5:
            fibre, within = divmod(across, 1)
            length = fibres[u > 0][int(fibre)]
            # Each ends in a point, and has a dark gap above it.
            torn = ramp(length * (1 - 1.3 * abs(within - 0.5)) - abs(u), 0, 0.12)
            gap = ramp(0.30 - within, 0, 0.16)
        dark = max(hole * 0.96, torn * gap * 0.5, edge * 0.42)
        return mark(dark, torn * 0.26 * (1 - hole) * (1 - gap), 2.4)

    return shade


def dented(seed):
    """In sheet metal: a small hole in a dent that is dark above and bright below, with paint scraped off around."""
    chance = random.Random(seed)
    ragged = cloudiness(seed)
    lean = chance.uniform(-0.5, 0.5)

    def shade(u, v):
        away = math.hypot(u, v)
        rough = (ragged(u * 1.6, v * 1.6) - 0.5) * 0.5
        side = (v + lean * u) / max(away, 0.05)
        hole = ramp(0.20 - away, -0.02, 0.05)
        rim = math.exp(-((away - 0.27) / 0.055)**2)
        bare = ramp(0.46 + rough - away, 0, 0.05)
        bowl = ramp(0.78 - away, 0, 0.45) * ramp(away, 0.2, 0.4)
        dark = max(hole * 0.97, bowl * 0.42 * clamp(0.2 - side), bare * 0.16)
        pale = max(rim * (0.55 + 0.35 * side), bare * 0.34, bowl * 0.22 * clamp(side))
        return mark(dark, pale * (1 - hole), 0.0)

    return shade


def dent(seed, size):
    """In earth, snow and cardboard: a soft pit with a rim that was pushed up around it."""
    ragged = cloudiness(seed)

    def shade(u, v):
        away = math.hypot(u, v) * (1 + (ragged(u, v) - 0.5) * 0.9)
        side = v / max(math.hypot(u, v), 0.05)
        pit = ramp(size - away, -0.05, 0.22)
        rim = math.exp(-((away - size * 1.25) / (size * 0.28))**2) * ramp(1 - math.hypot(u, v), 0, 0.2)
        return mark(pit * (0.62 - 0.16 * side) + rim * 0.20 * clamp(side), rim * 0.34 * clamp(0.4 - side), 0.5)

    return shade


HOLE_COLUMNS = 4
HOLES = {
    'Stone': [
        chipped(seed, corners, size, cracks)
        for seed, corners, size, cracks in ((21, 9, 0.40, 4), (22, 7, 0.34, 3), (23, 11, 0.46, 5), (25, 8, 0.30, 2), (26, 10, 0.43, 3),
                                            (27, 6, 0.36, 5), (28, 9, 0.32, 4), (29, 7, 0.48, 2))
    ],
    'Wood': [splintered(seed) for seed in (31, 32, 33, 34)],
    'Metal': [dented(seed) for seed in (41, 42, 43, 44)],
    'Soft': [dent(seed, size) for seed, size in ((51, 0.40), (52, 0.34), (53, 0.44), (54, 0.30))],
    'Glass': [shattered(seed, size, cracks) for seed, size, cracks in ((61, 0.40, 11), (62, 0.36, 13), (63, 0.42, 9), (64, 0.33, 12))],
}


def sheet(path, rows):
    pixels = []
    for size, shapes in rows:
        for y in range(size):
            pixels.append([shape((x + 0.5) / size * 2 - 1, (y + 0.5) / size * 2 - 1) for shape in shapes for x in range(size)])
    files.save_packed(path, png(pixels), 'clear')


def build():
    sheet('Textures/Effects/Particles', SHEET)
    shapes = [hole for kind in HOLES.values() for hole in kind]
    sheet('Textures/Effects/Holes', [(SMALL, shapes[i:i + HOLE_COLUMNS]) for i in range(0, len(shapes), HOLE_COLUMNS)])


if __name__ == '__main__':
    build()
