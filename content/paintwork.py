"""Two pictures that harbours show: the steel of containers, and one with many parts, which blocks show a part of: what hangs on walls,
what is in open containers, a mural, and what grows in joints. Parts keep their own colours."""
import functools
import math
import random

import files
import textures
from ornaments import cloud, drawn, lit, one_of, spot
from textures import Map, rgb

SIZE = 1024
WHITE, ROPE, WOOD, DARK, IRON = map(rgb, ('#F2EEE2', '#C9B07C', '#A47C50', '#1E1C1C', '#3A4044'))
SEA, MIST, MAROON, LEAF = map(rgb, ('#5F8F90', '#A9BDB8', '#8E4038', '#6F8A48'))

# Folds of a container's walls on two metres of it.
FOLDS = 8


def steel(size=512):
    """Below, the wall of a container from its foot to its upper rail, in folds; above, plain steel, as scratched and dented."""
    rough, streaks = Map.cloud(size, 6, 6, 401, 4, 0.6), Map.cloud(size, 60, 2, 405, 2, 0.5)
    dents, grain = Map.cloud(size, 4, 6, 409, 2, 0.4), Map.noise(size, 170, 170, 411)
    scratch = Map.cloud(size, 3, 11, 415, 2, 0.3).lines(0.006) * Map.cloud(size, 5, 5, 417, 2).step(0.54, 0.62)

    def fold(u, v):
        """0 in a hollow, 1 on a ridge, with round bends."""
        if v < 0.5:
            return 0.5
        x = abs((u * FOLDS % 1) * 2 - 1)
        x = min(max((x - 0.30) / 0.38, 0), 1)
        return x * x * (3 - 2 * x)

    def dirt(u, v):
        """Thrown up from the ground, and washed down below the rail."""
        if v < 0.5:
            return 0.0
        up = (1 - v) * 2
        return max(0, 1 - up / 0.22) * 0.8 + max(0, 1 - (1 - up) / 0.10) * 0.5

    def seam(u, v):
        """Where two sheets are welded."""
        return max(0, 1 - abs(u - 0.5 / FOLDS) / 0.006) if v >= 0.5 else 0.0

    height, soiled, weld = Map.of(size, fold), Map.of(size, dirt), Map.of(size, seam)
    paint = height * 0.10 + rough * 0.08 + grain * 0.03 + streaks * 0.08 + 0.64
    shade = paint - soiled * (rough * 0.9 + 0.05) * 0.30 + scratch * 0.10 + weld * 0.05
    return shade, height * 8.0 + dents * 2.2 + rough * 0.30 + grain * 0.03 - scratch * 0.25 + weld * 0.5, 0.5


def belt(u, v):
    """A life belt on its white board, which it shades."""
    x, y = (u - 0.5) * 2, (v - 0.54) * 2.28
    away, turn = math.hypot(x, y), math.atan2(y, x)
    if min(u, 1 - u, v * 1.14, (1 - v) * 1.14) < 0.022:
        return lit(WHITE, 0.62)
    if v < 0.12:
        return MAROON if abs(v - 0.065) > 0.018 or not 0.2 < u < 0.8 else WHITE
    ring = (away - 0.60) / 0.25
    # A line runs around it, held by four bands.
    if abs(away - 0.865 + 0.035 * abs(math.sin(2 * turn))) < 0.018:
        return lit(ROPE, 0.9 + 0.2 * (int(turn * 40) % 2))
    if abs(ring) < 1:
        band = abs((turn / math.pi * 2 + 0.5) % 1 - 0.5) < 0.17
        light = 1.02 - 0.42 * ring * ring + 0.26 * ring * math.sin(turn + 0.5)
        return lit(rgb('#B5513F') if band else WHITE, light)
    shaded = math.hypot(x - 0.05, y + 0.10)
    return lit(WHITE, 0.64 if abs(shaded - 0.60) < 0.25 else 0.93)


def reel(u, v):
    """A hose rolled up on its plate."""
    x, y = (u - 0.5) * 2, (v - 0.46) * 2.28
    away, turn = math.hypot(x, y), math.atan2(y, x)
    if min(u, 1 - u, v * 1.14, (1 - v) * 1.14) < 0.025:
        return lit(MAROON, 0.62)
    if v > 0.90:
        return WHITE if abs(v - 0.945) < 0.016 and 0.16 < u < 0.84 else MAROON
    if away < 0.12:
        return lit(IRON, 1.5 if away < 0.05 else 1.0 + 0.5 * math.sin(turn + 0.6))
    if away < 0.24:
        return lit(MAROON, 1.2 + 0.25 * math.sin(turn + 0.6))
    if away < 0.80:
        # Each turn of the hose is round, and lies a little aside.
        place = (away - 0.24 + 0.047 * turn / math.pi) / 0.094
        across = place % 1 * 2 - 1
        return lit(rgb('#D3C6A4'), 1.04 - 0.50 * across * across + 0.20 * across * math.sin(turn + 0.6) - 0.05 * one_of(place))
    if away < 0.86:
        return lit(MAROON, 1.25 + 0.2 * math.sin(turn + 0.6))
    if abs(x - 0.80) < 0.05 and y < 0:
        return lit(IRON, 2.0 - 12 * abs(x - 0.79))
    return lit(MAROON, 0.66 if math.hypot(x - 0.05, y + 0.10) < 0.86 else 0.95)


def coil(u, v):
    """Rope in long turns, bound in the middle, from a hook."""
    x, y = (u - 0.5) * 2, (v - 0.47) * 2
    if abs(x) < 0.46 and abs(y - 0.16) < 0.085:
        return lit(ROPE, 0.80 + 0.25 * (int(y * 40 + x * 3) % 2))
    if abs(x) < 0.07 and v > 0.86:
        return IRON
    away = math.hypot(x / 0.92, y / (0.94 + 0.05 * math.sin(x * 9)))
    if not 0.50 < away < 1:
        return None
    across = (away - 0.50) / 0.50 * 4 % 1 * 2 - 1
    twist = (math.atan2(y, x) * 26 + across * 1.3) % 1
    return lit(ROPE, (1.05 - 0.45 * across * across) * (0.82 + 0.24 * (twist > 0.35)))


def net(u, v):
    """Hangs from a rail in folds, with its floats above."""
    for i in range(7):
        x, y = (u - (i + 0.5) / 7) * 1.7, v - 0.93 + 0.018 * (i % 2)
        if math.hypot(x, y) < 0.052:
            return lit((rgb('#D9B45C'), WHITE)[i % 2], 1.08 - 6 * max(-y, 0) - 3 * max(x, 0))
    if v > 0.95 or v < 0.10 + 0.09 * abs(math.sin(u * 9.4)) + 0.03 * math.sin(u * 31):
        return None
    fold = math.sin(u * 44 + 2.0 * math.sin(v * 3 + u * 7))
    x = u * 1.7 + 0.014 * fold
    a, b = (x + v) * 17 % 1, (x - v) * 17 % 1
    thread = min(a, 1 - a, b, 1 - b) < 0.13
    return lit(rgb('#6F9A98') if thread else rgb('#2C4A4C'), 0.92 + 0.22 * fold)


def boat(u, v):
    """A rowing boat as one sees into it, hung up by its side."""
    x, y = u * 2 - 1, (v - 0.5) * 2
    half = 0.90 * (1 - max(x, -0.35 * x)**2.3) if x > 0 else 0.90 - 0.24 * x * x
    if abs(y) > half or x < -0.975:
        return None
    rim = half - abs(y)
    if rim < 0.10 or x < -0.935:
        return lit(rgb('#E9E2CE'), 1.04 if y > 0 else 0.82)
    if rim < 0.15 or x < -0.915:
        return lit(rgb('#3F6468'), 0.75)
    for at, wide in ((-0.84, 0.085), (-0.30, 0.060), (0.24, 0.060), (0.66, 0.075)):
        if abs(x - at) < wide:
            return lit(WOOD, 1.18 - 1.2 * abs(x - at) / wide * 0.2 + 0.06 * math.sin(y * 30))
        if 0 < at + wide + 0.03 - x < 0.03:
            return lit(rgb('#3F6468'), 0.45)
    # Oars lie along it.
    for low, way in ((0.16, 1), (-0.14, -1)):
        off = abs(y - low - 0.03 * way * x)
        if -0.62 < x < 0.56 and off < (0.085 if x > 0.34 else 0.026):
            return lit(rgb('#D8C49A'), 1.05 - 4 * off)
    board = (y / max(half, 0.2) + 1) * 4.5
    rib = abs((x * 9) % 1 - 0.5) < 0.07
    hollow = 0.62 + 0.30 * (0.5 - 0.5 * y / max(half, 0.2)) + 0.1 * abs(y)
    return lit(rgb('#7FA6A4'), hollow * (0.72 if board % 1 < 0.09 else 1.15 if rib else 1))


def cargo(kind):
    """What stands behind the open doors of a container: cartons, or sacks and drums. It is darker towards its roof and its walls."""

    def at(u, v):
        wall, row = min(u, 1 - u), int(v * 5)
        # People take cover right before it: nothing is smooth.
        grain = (0.88 + 0.12 * one_of(int(u * 320), int(v * 320), 5)) * (0.84 + 0.32 * spot(u * 2, v * 2, 9, 14, 341))
        dim = min(1, 0.34 + 4.5 * wall) * (1.04 - 0.62 * v) * grain
        if v > 0.86 or v > 0.66 and (u > 0.62) == (kind == 'Cartons'):
            # Over the load it gets darker further in.
            return lit(IRON, 0.26 + 0.7 * max(v - 0.72, 0))
        if wall < 0.03:
            return lit(IRON, 0.45)
        if kind == 'Cartons':
            column, x = divmod(u * (3 if row % 2 else 4), 1)
            y, tint = v * 5 % 1, (rgb('#C2A275'), rgb('#AE8D62'), rgb('#D0C3A6'), rgb('#8FA39A'))[int(one_of(column, row, 3) * 4)]
            if min(x, 1 - x) < 0.025 or y < 0.04 or y > 0.975:
                return lit(tint, dim * 0.45)
            if abs(x - 0.5) < 0.05:
                return lit(tint, dim * 1.18)
            if 0.62 < x < 0.86 and 0.2 < y < 0.5:
                return lit(WHITE, dim * (0.6 if int(y * 24) % 2 else 0.95))
            return lit(tint, dim * (0.92 + 0.10 * y))
        if row < 2:
            x = u * 3 % 1 * 2 - 1
            y, tint = v * 2.5, (rgb('#7C8E6C'), rgb('#B59A58'), rgb('#8C9698'))[int(u * 3)]
            return lit(tint, dim * (1.1 - 0.55 * x * x - 0.15 * x) * (0.72 if y % 0.34 < 0.035 else 1)) if abs(x) < 0.94 else lit(DARK, dim)
        x, y = (u * 3 + 0.5 * (row % 2)) % 1 * 2 - 1, v * 5 % 1 * 2 - 1
        out = abs(x)**3.2 + abs(y)**2.6
        if out > 0.96:
            return lit(DARK, dim * 1.4)
        # Two stripes are woven into the cloth, and a thread closes its end.
        marks = 0.74 if 0.26 < abs(x) < 0.32 or 0.38 < abs(x) < 0.41 else 0.62 if abs(abs(x) - 0.82) < 0.015 and y * 9 % 1 < 0.6 else 1
        return lit(rgb('#C9B48A'), dim * (1.16 - 0.5 * out + 0.12 * y) * marks)

    return at


@functools.cache
def arms():
    """Of an octopus: places along each, with how thick it is there, in a picture twice as wide as high."""
    found = []
    for i in range(8):
        side, step = (1 if i % 2 else -1), i // 2
        x, y, turn = 1.0 + side * (0.05 + 0.045 * step), 0.50 - 0.015 * step, side * (2.5 - 0.42 * step)
        for k in range(64):
            share = k / 64
            found.append((x, y, 0.046 * (1 - share)**0.8 + 0.007, k, side))
            # Up from the ground, out, and into a curl at last.
            turn += side * (-0.030 - 0.018 * step if share < 0.45 else 0.040 + 0.30 * (share - 0.45)) * (1 if step % 2 else -1) * 0.9
            x, y = x + math.sin(turn) * 0.0165, y + math.cos(turn) * 0.0165
            y = max(y, 0.09)
    cells = {}
    for place in found:
        for i in range(int((place[0] - 0.06) * 16), int((place[0] + 0.06) * 16) + 1):
            for j in range(int((place[1] - 0.06) * 16), int((place[1] + 0.06) * 16) + 1):
                cells.setdefault((i, j), []).append(place)
    return cells


def octopus(u, v):
    """Holds the harbour together. Pale, so that people stand out before it."""
    x, y = u * 2, v
    worn = cloud(7, 7, 421)[int(v * 255) * 256 + int(u * 255)]
    if worn < 0.22:
        return None
    light, ground = 0.88 + 0.2 * worn, rgb('#D8D3C0')
    if min(x, 2 - x, y, 1 - y) < 0.030:
        return lit(SEA, light)
    if min(x, 2 - x, y, 1 - y) < 0.045:
        return lit(WHITE, light)
    body, ink = rgb('#87A8A2'), rgb('#4F7274')
    head = math.hypot((x - 1.0) / (0.20 + 0.05 * (y - 0.5)), (y - 0.68) / 0.23)
    for side in (-1, 1):
        eye = math.hypot(x - 1.0 - side * 0.085, y - 0.555)
        if eye < 0.020:
            return ink
        if eye < 0.040:
            return lit(WHITE, light)
    if head < 1:
        if math.hypot((x - 0.92) * 1.4, y - 0.80) < 0.035 or math.hypot(x - 1.07, (y - 0.77) * 1.3) < 0.022:
            return lit(MIST, light)
        return lit(ink if head > 0.94 else body, light)
    best = None
    for px, py, wide, k, side in arms().get((int(x * 16), int(y * 16)), ()):
        away = math.hypot(x - px, y - py)
        if away < wide and (best is None or away / wide < best[0]):
            best = away / wide, k, px, py, wide
    if best:
        near, k, px, py, wide = best
        if near > 0.78:
            return lit(ink, light)
        return lit(WHITE if k % 5 == 2 and near < 0.36 and wide > 0.018 else body, light)
    # Waves behind it.
    crest = 0.17 + 0.022 * abs(math.sin(x * 9.4))
    if y < crest:
        return lit(WHITE if y > crest - 0.016 else MIST, light)
    return lit(ground, light)


def canvas(u, v):
    """Laid over a load and tied down: its lower edge hangs in bows between the ropes."""
    bay = u * 8 % 1
    edge = 0.07 + 0.10 * math.sin(math.pi * bay)
    rope = min(bay, 1 - bay)
    if v < edge:
        return lit(ROPE, 0.95) if rope < 0.035 else None
    if rope < 0.04 and v < edge + 0.05:
        return IRON
    fold = math.sin(bay * math.pi)**0.5 * 0.30 + 0.10 * math.sin(u * 90 + 9 * v) * (1 - v) + 0.07 * math.sin(u * 37 - 14 * v)
    return lit(WHITE, (0.66 + fold - (0.14 if v < edge + 0.03 else 0)) * (0.88 + 0.12 * v))


def puddle(u, v):
    """Mirrors a cloudy sky in its middle, and lets the wet ground show through towards its rim."""
    x, y = u * 2 - 1, v * 2 - 1
    turn = math.atan2(y, x)
    depth = 0.80 + 0.10 * math.sin(3 * turn + 0.6) + 0.06 * math.sin(5 * turn) + 0.03 * math.sin(11 * turn) - math.hypot(x, y)
    if depth < 0:
        return None
    sky = min(max((depth - 0.06) / 0.30, 0), 1)
    cloudy = min(max((spot(u * 0.8, v * 0.5, 5, 7, 441) - 0.46) * 5, 0), 1)
    wet, air = rgb('#71787A'), [a + (b - a) * cloudy * 0.45 for a, b in zip(rgb('#7F919C'), rgb('#AAB4BA'))]
    return tuple(a + (b - a) * sky * sky * (3 - 2 * sky) for a, b in zip(wet, air))


@functools.cache
def blades(count, seed):
    chance, found = random.Random(seed), []
    for _ in range(count):
        x = chance.gauss(0.5, 0.17)
        high = chance.uniform(0.35, 0.95) * (1 - 1.2 * abs(x - 0.5))
        found.append((x, chance.uniform(-0.22, 0.22) + (x - 0.5) * 0.8, max(high, 0.15), chance.uniform(0.014, 0.026),
                      chance.uniform(0.7, 1.15)))
    return found


def weeds(u, v):
    """Grass and two dandelions, out of a joint."""
    for x, y in ((0.36, 0.80), (0.63, 0.62)):
        if math.hypot((u - x) * 2, v - y) < 0.065:
            return lit(rgb('#DDB840'), 1.1 if math.hypot((u - x) * 2, v - y) < 0.03 else 0.92)
        if abs(u - x - 0.05 * (v - y)) < 0.008 and v < y:
            return lit(LEAF, 0.85)
    for x, lean, high, wide, light in blades(38, 5):
        share = v / high
        if share < 1 and abs(u - x - lean * share * share) < wide * (1 - share) + 0.004:
            return lit(LEAF, light * (0.55 + 0.55 * share))
    return lit(LEAF, 0.4) if v < 0.10 * (1 - (2 * u - 1)**2) else None


def moss(u, v):
    """Along the foot of a wall, or in a joint: thick below, in cushions above. It runs on."""
    high = 0.30 + 0.9 * (cloud(12, 12, 431)[int(u % 1 * 255) + 256 * 20] - 0.34) + 0.10 * abs(math.sin(u * 6.2832 * 21))
    if v > high:
        return None
    return lit(rgb('#71824A'), 0.55 + 0.55 * spot(u, v * 0.24, 40, 40, 433) + 0.25 * v)


def bush(u, v):
    """Clipped, with small flowers."""
    x, y = u * 2 - 1, v * 2 - 0.9
    edge = 0.86 + 0.10 * math.sin(math.atan2(y, x) * 11) + 0.05 * math.sin(math.atan2(y, x) * 23)
    if math.hypot(x, y * 0.95) > edge:
        return None
    i, j = int(u * 13 + 0.5 * (int(v * 13) % 2)), int(v * 13)
    a, b = (u * 13 + 0.5 * (j % 2)) % 1 * 2 - 1, v * 13 % 1 * 2 - 1
    pick = one_of(i, j, 9)
    if pick > 0.80 and math.hypot(a, b) < 0.75:
        return lit(rgb('#E8C9C4') if pick > 0.9 else WHITE, 1.05 - 0.3 * math.hypot(a, b))
    return lit(LEAF, (0.45 + 0.5 * pick + 0.25 * y) * (1.15 if a + b > 0 else 0.8))


# Each with its place in pixels from the upper left corner, and its size.
PARTS = {
    'Octopus': ((0, 0, 512, 256), octopus), 'Canvas': ((512, 0, 512, 192), canvas), 'Moss': ((0, 960, 1024, 64), moss),
    'Cartons': ((0, 256, 320, 320), cargo('Cartons')), 'Sacks': ((0, 576, 320, 320), cargo('Sacks')),
    'Boat': ((320, 256, 640, 224), boat), 'Belt': ((320, 480, 224, 256), belt), 'Reel': ((544, 480, 224, 256), reel),
    'Coil': ((768, 480, 128, 256), coil), 'Net': ((320, 736, 352, 208), net), 'Weeds': ((672, 736, 256, 128), weeds),
    'Puddle': ((672, 864, 256, 96), puddle), 'Bush': ((896, 480, 128, 128), bush),
}


def part_of(name):
    """The lower left corner of a part, and its size, from 0 to 1. Half a pixel of its rim is left out, but where it runs on."""
    (x, y, wide, high), _ = PARTS[name]
    rim = 0 if wide == SIZE else 0.75
    return (x + rim) / SIZE, 1 - (y + high - 0.75) / SIZE, (wide - 2 * rim) / SIZE, (high - 1.5) / SIZE


def drawn_by_name(name):
    return drawn(PARTS[name])


def picture():
    """All parts side by side. Coarse steps of brightness keep the file small."""
    rows = [[(0.6, 0.55, 0.45, 0.0)] * SIZE for _ in range(SIZE)]
    with files.PROCESSES.Pool(4) as pool:
        for ((x, y, wide, _), _), part in zip(PARTS.values(), pool.map(drawn_by_name, PARTS, 1)):
            for j, line in enumerate(part):
                rows[y + j][x:x + wide] = [(*(round(c * 48) / 48 for c in pixel[:3]), pixel[3]) for pixel in line]
    return rows


def build():
    textures.relief('Textures/Surfaces/Container', *steel())
    textures.write('Textures/Surfaces/Harbour', picture())


if __name__ == '__main__':
    build()
