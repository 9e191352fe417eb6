"""Two pictures with many parts: what lies on walls and grounds in the south, and plants. Parts keep their own colours.

Ornaments that run along a wall take a whole row of the picture, and begin anew at its end."""
import functools
import math
import random

import files
import textures
from textures import Map, rgb

SIZE = 1024

TEAL, DEEP, CREAM, OCHRE, RED, WHITE, INDIGO = map(rgb, ('#3E8584', '#2B5F63', '#E8D8B4', '#D29A3E', '#A8482F', '#F4EDDC', '#37557A'))
STONE, WOOD, DARK, IRON = map(rgb, ('#E9DCC0', '#8A5C38', '#2B221C', '#3C4044'))


def lit(tint, share):
    return tuple(min(c * share, 1.0) for c in tint)


def one_of(*place):
    """A number from 0 to 1 that belongs to a place."""
    return random.Random(hash(tuple(int(v) for v in place))).random()


def star(x, y):
    """How far out a place is in a star with eight points; both from -1 to 1."""
    x, y = abs(x), abs(y)
    return min(max(x, y), (x + y) / math.sqrt(2))


def stars(u, v):
    """A band of glazed tiles, each with a star."""
    if v < 0.12 or v > 0.88:
        return lit(TEAL, 0.8 if 0.09 < v < 0.91 else 1.05)
    x, y = (u * 16 % 1) * 2 - 1, (v - 0.5) / 0.38
    out = star(x, y)
    if max(abs(x), abs(y)) > 0.96:
        return lit(CREAM, 0.62)
    inner = OCHRE if int(u * 16) % 2 else CREAM
    tint = CREAM if out > 0.74 else TEAL if out > 0.62 else inner if out > 0.38 else RED if out < 0.2 else TEAL
    return lit(tint, 0.92 + 0.14 * one_of(u * 16, out * 4))


def arches(u, v):
    """Stucco: small arches that hang below a moulding, with their shade."""
    x, y = (u * 32 % 1) * 2 - 1, v
    if y > 0.72:
        return lit(STONE, 1.05 if y > 0.92 else 0.80 if y < 0.78 else 0.96)
    inside = math.hypot(x / 0.72, max(y - 0.34, 0) / 0.34)
    if inside < 1 and y > 0.05:
        return lit(STONE, 0.56 + 0.14 * (x < 0) + 0.10 * (1 - y))
    return lit(STONE, 0.72 if y < 0.06 else 1.0 if inside > 1.14 else 1.1)


def eaves(u, v):
    """Ends of round tiles, as seen from below: their rims hang over the dark between them."""
    x, number = (u * 16 % 1) * 2 - 1, int(u * 16)
    clay = lit(rgb(('#C8714C', '#BB6443', '#D38259', '#B96A4B')[int(one_of(number, 3) * 4)]), 0.95 + 0.12 * one_of(number))
    away = math.hypot(x, (v - 0.18) * 1.25)
    if v >= 0.18 and 0.70 < away < 0.97:
        return lit(clay, 1.12 if away > 0.9 else 0.92)
    if v >= 0.18 and away <= 0.70:
        return lit(DARK, 0.8 + 0.5 * v)
    # The tiles between them lie the other way round.
    under = math.hypot(abs(x) - 1, (v - 0.62) * 1.1)
    if under < 0.62 and v > 0.10:
        return lit(clay, 0.78 if under > 0.46 else 0.60)
    return lit(clay, 0.66) if v > 0.45 else None


def dado(u, v):
    """Glazed tiles as high as hands reach: a cross between four leaves on each."""
    i, x = divmod(u * 32, 1)
    j, y = divmod(v * 4, 1)
    x, y = x * 2 - 1, y * 2 - 1
    if max(abs(x), abs(y)) > 0.93:
        return lit(CREAM, 0.66)
    light = 0.90 + 0.16 * one_of(i, j, 5)
    if v > 0.94:
        return lit(OCHRE, light)
    if abs(abs(x) - abs(y)) < 0.16 and max(abs(x), abs(y)) > 0.24:
        return lit(TEAL, light)
    if math.hypot(x, y) < 0.20:
        return lit(OCHRE, light)
    return lit(DEEP if abs(x) + abs(y) > 1.62 else CREAM, light)


@functools.cache
def cloud(across, up, seed):
    return Map.cloud(256, across, up, seed, 4, 0.6).values


def spot(u, v, across, up, seed):
    return cloud(across, up, seed)[int(v % 1 * 255.9) * 256 + int(u % 1 * 255.9)]


def sand(u, v):
    """Blown against a wall, which is above: thick there, then only in tongues and grains."""
    thick = v * 1.25 + (spot(u * 2, v * 0.3, 10, 3, 311) - 0.5) * 1.5 + (spot(u * 8, v, 40, 12, 317) - 0.5) * 0.5
    if thick < 0.62:
        return None
    return lit(rgb('#D2BD92'), 0.90 + 0.16 * spot(u * 4, v, 30, 12, 313) + (0.06 if thick < 0.72 else 0))


def stains(u, v):
    """What rain has washed down: streaks that end at many heights."""
    run = spot(u * 2, v * 0.06, 40, 2, 321) * 0.9 + spot(u * 8, v * 0.4, 20, 4, 323) * 0.35
    if run < 0.98 - v * 0.42:
        return None
    return (0.80, 0.76, 0.70) if run > 1.06 - v * 0.42 else (0.88, 0.86, 0.82)


def shelves(rows, columns, thing):
    """Goods in a shop, which is dark inside."""

    def at(u, v):
        row, y = divmod(v * rows, 1)
        column, x = divmod(u * columns + 0.3 * (row % 2), 1)
        dim = (0.62 + 0.38 * v) * min(1, 0.55 + 4 * min(u, 1 - u)) * (1 - 0.35 * max(0, v - 0.8) / 0.2)
        if y < 0.09:
            return lit(WOOD, dim * (1.25 if y > 0.06 else 0.85))
        tint = thing(one_of(row, column, rows), x * 2 - 1, (y - 0.09) / 0.91)
        if tint:
            return lit(tint, dim * 1.05)
        return lit(DARK, dim * (1.5 - 0.7 * y))

    return at


def turned(x, half, tint):
    """Round, with light from the left."""
    if abs(x) > half:
        return None
    side = x / half
    return lit(tint, 1.15 - 0.25 * (side + 0.35)**2 - 0.35 * max(side, 0)**2)


def jar(n, x, y):
    tint = (rgb('#C87A4E'), TEAL, WHITE, rgb('#B25B3A'), OCHRE, INDIGO)[int(n * 6)]
    high, kind = 0.62 + 0.26 * (n * 17 % 1), int(n * 29) % 3
    y /= high
    if y > 1:
        return None
    half = (0.30 + 0.42 * math.sin(math.pi * min(y * 1.12 + 0.08, 1)), 0.34 + 0.34 * (1 - (2 * y - 0.9)**2),
            0.30 + 0.30 * y + 0.1 * (y > 0.9))[kind]
    if 0.42 < y < 0.56 and kind != 2:
        tint = WHITE if int((x + 1) * 6) % 2 else OCHRE
    return turned(x, max(half, 0.2) + 0.1 * (y > 0.93), tint)


def spice(n, x, y):
    tint = (rgb('#D8912C'), rgb('#B5402A'), rgb('#8C8A3C'), rgb('#E0BE55'), rgb('#7A4A30'), rgb('#D8C7A0'))[int(n * 6)]
    if y < 0.34:
        return turned(x, 0.62 + 0.5 * y, rgb('#C9B184'))
    half = 0.80 * (1 - (y - 0.34) / 0.5)
    return lit(tint, 1.15 if x < 0 else 0.9) if abs(x) < half else None


def cloth(n, x, y):
    """Folded cloth lies in piles."""
    layer = int(y * 6.5)
    if layer > 4 + int(n * 2) or abs(x) > 0.92 - 0.05 * one_of(layer, n * 99):
        return None
    tint = (RED, OCHRE, TEAL, CREAM, INDIGO, rgb('#C4577F'), rgb('#7E9158'))[int(one_of(layer, n * 999, 7) * 7)]
    fold = y * 6.5 % 1
    return lit(tint, 0.62 if fold < 0.12 else 1.12 - 0.3 * abs(fold - 0.6) - 0.12 * (x > 0.5))


def brass(n, x, y):
    """Lamps and plates."""
    tint = (OCHRE, rgb('#C58A4A'), rgb('#E0B765'))[int(n * 3)]
    if n * 13 % 1 < 0.45:
        away = math.hypot(x, (y - 0.48) * 1.9)
        return None if away > 0.82 else lit(tint, 0.72 if 0.60 < away < 0.66 or 0.30 < away < 0.36 else 1.1 - 0.3 * x)
    if y > 0.80:
        return lit(IRON, 1.2) if abs(x) < 0.05 else None
    half = 0.16 + 0.48 * math.sin(math.pi * min(y / 0.8, 1))**0.8
    if abs(x) < half * 0.72 and 0.2 < y < 0.6 and int((x + 1) * 7) % 2:
        return rgb('#FFD98A')
    return turned(x, half, tint)


def bow(x, y, half, spring, rise):
    """Whether a place lies within a pointed arch over a way of that half width."""
    return abs(x) < half and (y < spring or (abs(x) / half)**1.7 + ((y - spring) / rise)**1.7 < 1)


def panelled(tint, rows):
    """Two leaves of a door with carved fields."""

    def at(x, y):
        """x from -1 to 1."""
        side = abs(x) * 2 - 1
        j, up = divmod(y * rows, 1)
        up = up * 2 - 1
        if abs(x) < 0.03:
            return lit(tint, 0.45)
        rim = max(abs(side) / 0.74, abs(up) / 0.80)
        if 0.92 < rim < 1.06:
            return lit(tint, 0.60 if up > 0 else 1.25)
        if rim >= 1.06:
            return lit(tint, 0.95)
        out = star(side / 0.62, up / 0.72)
        return lit(tint, 1.22 if out < 0.30 or 0.58 < out < 0.70 else 0.78 if 0.70 <= out < 0.78 or 0.30 <= out < 0.36
                   else 0.92 + 0.06 * (int(j) % 2))

    return at


def portal(tint, tiles):
    """A door below a pointed arch, in a frame of tiles."""
    leaf = panelled(tint, 4)

    def at(u, v):
        x = u * 2 - 1
        if bow(x, v, 0.66, 0.70, 0.19):
            if v > 0.70:
                # Rays of a window over the door.
                turn = math.atan2(v - 0.70, x * 0.5) / math.pi * 7
                return lit(tint, 1.1) if v < 0.725 or abs(turn % 1 - 0.5) > 0.36 else lit(rgb('#5B7684'), 0.8 + v * 0.3)
            return leaf(x / 0.66, v / 0.70)
        if bow(x, v, 0.73, 0.70, 0.225):
            return lit(STONE, 0.62 if x > 0 else 0.78)
        if bow(x, v, 0.84, 0.70, 0.26):
            # Stones that follow the bow.
            turn = math.atan2(max(v - 0.70, 0), x * 0.5) / math.pi * 11 if v > 0.70 else v * 16
            return lit(STONE, 0.74 if turn % 1 < 0.10 else 0.96 + 0.12 * (int(turn) % 2))
        if max(abs(x), v * 1.0) > 0.965:
            return lit(STONE, 0.98)
        if v > 0.66:
            i, j = int((x + 1) * 9), int(v * 32)
            return lit(tiles if (i + j) % 2 else CREAM, 0.94 + 0.1 * one_of(i, j))
        return lit(STONE, 0.90 if abs(x) > 0.93 else 1.04)

    return at


def double_window(u, v):
    """Two bows on a thin column; their panes are left out."""
    x = u * 2 - 1
    side = abs(x) - 0.37
    if bow(side, v - 0.06, 0.30, 0.62, 0.17):
        # Bars between the panes.
        is_bar = abs(side) < 0.035 or min(abs(v - 0.30), abs(v - 0.52), abs(v - 0.70)) < 0.011
        return lit(WOOD, 0.85) if is_bar or not bow(side, v - 0.075, 0.255, 0.61, 0.145) else None
    if bow(side, v - 0.045, 0.35, 0.635, 0.21):
        return lit(STONE, 0.70 if side > 0.1 else 0.86)
    if abs(x) < 0.075 and v < 0.72:
        return lit(STONE, 1.12 - 3 * abs(x + 0.02) if v < 0.64 else 1.05)
    if not bow(x, v, 0.93, 0.76, 0.22):
        # Its frame stands off the wall, which lies in its shade.
        return (0.42, 0.37, 0.33) if bow(x + 0.02, v, 0.985, 0.745, 0.238) else None
    if not bow(x, v, 0.83, 0.76, 0.17):
        turn = math.atan2(max(v - 0.76, 0), x * 0.5) / math.pi * 11 if v > 0.76 else v * 12
        return lit(STONE, 0.72 if turn % 1 < 0.09 else 0.98 + 0.12 * (int(turn) % 2))
    if star(x / 0.13, (v - 0.835) / 0.075) < 1:
        return lit(TEAL if star(x / 0.13, (v - 0.835) / 0.075) < 0.6 else OCHRE, 1)
    return lit(STONE, 0.90)


def lattice(u, v):
    """Turned wood, through which one looks out unseen."""
    if min(u, 1 - u) < 0.06 or min(v, 1 - v) < 0.03 or abs(v - 0.30) < 0.018 or abs(v - 0.78) < 0.018 or abs(u - 0.5) < 0.03:
        return lit(WOOD, 1.28 if (u * 30 + v * 60) % 1 > 0.2 else 1.14)
    if v < 0.30:
        x, y = (u * 2 % 1) * 2 - 1, (v - 0.03) / 0.27 * 2 - 1
        out = star(x / 0.8, y / 0.8)
        return lit(WOOD, 0.62 if 0.78 < out < 0.90 or 0.30 < out < 0.40 else 1.12 if out < 0.30 else 0.95)
    # Finer above.
    count = 7 if v < 0.78 else 10
    x, y = (u * count % 1) * 2 - 1, (v * count * 2 % 1) * 2 - 1
    if math.hypot(x, y) < 0.55 or min(abs(x), abs(y)) < 0.20:
        return lit(WOOD, 1.25 - 0.35 * math.hypot(x + 0.3, y - 0.3))
    return lit(DARK, 0.9)


def rug(ground, edge, bright):
    """Woven, with a border and a row of medallions; fringes at both ends."""

    def at(u, v):
        x, y = u * 2 - 1, v
        if min(y, 1 - y) < 0.035:
            return lit(CREAM, 1.0) if u * 24 % 1 < 0.6 else None
        rim, end = 1 - abs(x), (min(y, 1 - y) - 0.035) * 5.3
        border = min(rim, end)
        thread = 0.92 + 0.10 * (int(v * 128) % 2)
        if border < 0.07:
            return lit(edge, thread)
        if border < 0.30:
            if border < 0.10 or border > 0.27:
                return lit(bright, thread)
            along = u * 8 if end < rim else v * 21
            return lit(bright if abs(along % 1 - 0.5) + abs(border - 0.185) * 5 < 0.42 else edge, thread)
        a, b = x / 0.66, (v * 3.3 + 0.35) % 1 * 2 - 1
        out = int((abs(a) + abs(b) * 0.95) * 9) / 9
        return lit(ground if out > 1.0 else bright if out > 0.84 else edge if out > 0.5 else ground if out > 0.3 else bright, thread)

    return at


def bricks(u, v):
    """Where the plaster has fallen off them; its rim is bright."""
    away = (abs(2 * u - 1)**3 + abs(2 * v - 1)**3)**(1 / 3) + (spot(u, v, 5, 5, 331) - 0.5) * 1.1
    if away > 0.86:
        return None
    if away > 0.78:
        return lit(CREAM, 0.98 if away > 0.80 else 0.55)
    row, y = divmod(v * 10, 1)
    column, x = divmod(u * 4.5 + 0.5 * (row % 2), 1)
    if y < 0.14 or x < 0.06:
        return lit(rgb('#C7B08C'), 0.85)
    return lit(rgb('#B5876C'), (0.80 + 0.34 * one_of(row, column, 4)) * (0.9 + 0.2 * spot(u, v, 20, 20, 333)))


# "The market" in Arabic, as a row of shops would have it: how solid each place is, 0 to f, from above.
SOUK = '''
0000000000000000000000000000000000000000000000000008f70002fd
0000000000000000000000000000000000000000000000000008f70002fd
0000000023033000000000000000000000000000000000000008f70002fd
00000000af0ed000000000000000000000000000000000000008f70002fd
0000000034044000000000000000000000000000000000000008f70002fd
0000000000000000000000000000000000000000000000000008f70002fd
0000000018dd9100000000000000000000000000000000000008f70002fd
00000001cffffb00000000000000000000000000000000000008f70002fd
00000006fe55ef50000000000000000000000000000253000008f70002fd
00000008f9006fa00000023000000000000000000006f9000008f70002fd
00000007fc109fd00004cffe50000005b70003ba0006f9000008f70002fd
00000001effeffd0002efedff4000007f90004fe0006f9000008f70002fd
4fb0000029cb6fd0006fc009fa000007fa0006ff1007fa000008f70002fd
8f60000000004fb0007fb003fc00000cfe100bff6009fe10000af60002fd
cf20000000009f80003ffa76fe5556bfffb58fefe66fffc6558ff30002fd
ef0000000003ff300008ffffffffffff8effff6cffffdfffffffa00002fd
ef100000001df9000000379bfdaaaa9303bec702aed8038aaa96000001a9
df50000002dfc1000000000bf70000000000000000000000000000000000
8fc100028efb1000000001afd10000000000000000000000000000000000
1dfebcdfff80000001259efe300000000000000000000000000000000000
02bfffffa3000004ffffffb2000000000000000000000000000000000000
0002553000000004eeda7300000000000000000000000000000000000000'''.split()


def written(x, y):
    """How solid the word is there, 0 to 1, on a board that is 2.5 wide."""
    row, column = int((0.76 - y) * 44), int((x - 0.94) * 45)
    return int(SOUK[row][column], 16) / 15 if 0 <= row < len(SOUK) and 0 <= column < len(SOUK[0]) else 0


def sign(ground, kind):
    """Over a shop: a picture of what it sells, and a word."""

    def at(u, v):
        x, y = u * 2.5, v
        if min(x, 2.5 - x, y, 1 - y) < 0.07:
            return lit(WOOD, 1.15 if y > 0.5 else 0.85)
        if min(x, 2.5 - x, y, 1 - y) < 0.12:
            return OCHRE
        dx, dy = x - 0.5, y - 0.5
        belly = 0.10 + 0.14 * math.sin(math.pi * min(max((y - 0.2) / 0.5, 0), 1))
        handles = 0.24 < math.hypot(dx, dy * 1.4 - 0.06) < 0.30 and y > 0.45
        if kind == 'Pot' and (abs(dx) < belly and 0.2 < y < 0.76 or handles):
            return WHITE
        if kind == 'Fish' and (math.hypot(dx / 0.26, dy / 0.15) < 1 or -0.38 < dx < -0.2 and abs(dy) < (-dx - 0.17) * 0.9):
            return WHITE
        solid = written(x, y)
        return tuple(a + (b - a) * solid for a, b in zip(ground, WHITE))

    return at


# As on a clock: the strokes of each digit.
DIGITS = {0: 'abcdef', 1: 'bc', 2: 'abged', 3: 'abgcd', 4: 'fgbc', 5: 'afgcd', 6: 'afgecd', 7: 'abc', 8: 'abcdefg', 9: 'abcdfg'}
STROKES = {'a': (0, 1, 1, 1), 'b': (1, 0.5, 1, 1), 'c': (1, 0, 1, 0.5), 'd': (0, 0, 1, 0), 'e': (0, 0, 0, 0.5), 'f': (0, 0.5, 0, 1),
           'g': (0, 0.5, 1, 0.5)}


def numbers(u, v):
    """White on blue tiles: ten in two columns."""
    column, x = divmod(u * 2, 1)
    row, y = divmod(v * 5, 1)
    if min(x, 1 - x, y, 1 - y) < 0.06:
        return lit(WHITE, 0.8)
    if min(x, 1 - x, y, 1 - y) < 0.11:
        return WHITE
    x, y = (x - 0.32) / 0.36, (y - 0.26) / 0.48
    for stroke in DIGITS[int(row * 2 + column)]:
        x0, y0, x1, y1 = STROKES[stroke]
        if x0 - 0.17 < x < x1 + 0.17 and y0 - 0.12 < y < y1 + 0.12:
            return WHITE
    return INDIGO


# Where each part is in the picture, in pixels from its upper left corner: x, y, width and height.
ORNAMENTS = {
    'Stars': ((0, 0, 1024, 64), stars), 'Arches': ((0, 64, 1024, 64), arches), 'Eaves': ((0, 128, 1024, 64), eaves),
    'Sand': ((0, 192, 1024, 64), sand), 'Stains': ((0, 256, 1024, 96), stains), 'Dado': ((0, 352, 1024, 128), dado),
    'Pottery': ((0, 480, 256, 256), shelves(4, 5, jar)), 'Spices': ((256, 480, 256, 256), shelves(4, 4, spice)),
    'Cloths': ((512, 480, 256, 256), shelves(3, 3, cloth)), 'Brass': ((768, 480, 256, 256), shelves(3, 4, brass)),
    'Door': ((0, 736, 144, 288), portal(rgb('#3F7F7C'), TEAL)), 'Gate': ((144, 736, 144, 288), portal(rgb('#8A5636'), RED)),
    'Window': ((288, 736, 176, 288), double_window), 'Lattice': ((464, 736, 144, 288), lattice),
    'RugRed': ((608, 736, 104, 288), rug(rgb('#A23B34'), rgb('#2F4A63'), rgb('#E9D3A2'))),
    'RugTeal': ((712, 736, 104, 288), rug(rgb('#2F7473'), rgb('#7A2F33'), rgb('#E6C98C'))),
    'Bricks': ((816, 736, 112, 128), bricks), 'SignPot': ((816, 864, 112, 48), sign(rgb('#2F6F73'), 'Pot')),
    'SignFish': ((816, 912, 112, 48), sign(rgb('#8E3F2E'), 'Fish')), 'SignPlain': ((816, 960, 112, 48), sign(rgb('#3E5878'), 'Pot')),
    'Numbers': ((928, 736, 96, 240), numbers),
}


def part_of(name):
    """The lower left corner of a part, and its size, from 0 to 1. Half a pixel of its rim is left out, but where
    it runs on."""
    size, parts = next(picture for picture in PICTURES.values() if name in picture[1])
    (x, y, wide, high), _ = parts[name]
    rim = 0 if wide == size else 0.75
    return (x + rim) / size, 1 - (y + high - 0.75) / size, (wide - 2 * rim) / size, (high - 1.5) / size


def drawn(part):
    """The rows of a part, from above: each pixel from four places in it."""
    (_, _, wide, high), colour_at = part
    rows = []
    for j in range(high):
        row = []
        for i in range(wide):
            found = [tint for b in (0.25, 0.75) for a in (0.25, 0.75) if (tint := colour_at((i + a) / wide, 1 - (j + b) / high))]
            # Where it is clear, its own colour goes on.
            row.append((*(sum(c) / len(found) for c in zip(*found)), len(found) / 4) if found else (0.6, 0.55, 0.45, 0.0))
        rows.append(row)
    return rows


def picture(name, steps=40):
    """All parts side by side, with a little grain. Coarse steps of brightness keep the file small."""
    size, parts = PICTURES[name]
    with files.PROCESSES.Pool(4) as pool:
        found = pool.map(drawn_by_name, [(name, part) for part in parts], 1)
    rows = [[(0.6, 0.55, 0.45, 0.0)] * size for _ in range(size)]
    grain = Map.cloud(256, 24, 24, 341, 3).values
    for ((x, y, wide, high), _), part in zip(parts.values(), found):
        for j in range(high):
            for i in range(wide):
                r, g, b, a = part[j][i]
                light = 0.90 + 0.2 * round(grain[(y + j) % 256 * 256 + (x + i) % 256] * 8) / 8
                rows[y + j][x + i] = (*(round(c * light * steps) / steps for c in (r, g, b)), round(a * 4) / 4)
    return rows


def drawn_by_name(job):
    name, part = job
    return drawn(PICTURES[name][1][part])


PLANT_SIZE = 512


class Leaf:
    """One leaf or petal in a picture: from a place in a direction, pointed or round at its end."""

    def __init__(self, x, y, turn, long_, wide, tint, point=1.0):
        self.x, self.y, self.long, self.wide, self.tint, self.point = x, y, long_, wide, tint, point
        self.along = math.sin(turn), math.cos(turn)

    def at(self, x, y):
        dx, dy = x - self.x, y - self.y
        u = (dx * self.along[0] + dy * self.along[1]) / self.long
        if not 0 < u < 1:
            return None
        v = (dx * self.along[1] - dy * self.along[0]) / self.wide
        half = (math.sin(math.pi * u**0.75) if self.point else (1 - (2 * u - 1)**4)**0.5) * 0.5
        if abs(v) > half:
            return None
        return lit(self.tint, 0.80 + 0.28 * u + 0.14 * (v < 0) - 0.20 * (abs(v) < 0.045))


def made_of(leaves, tall=1.0):
    """The last ones lie above the others. Places are in widths of the picture. A grid tells which leaves are near."""
    count = 16
    near = {}
    for leaf in leaves:
        ends = leaf.x, leaf.x + leaf.along[0] * leaf.long, leaf.y, leaf.y + leaf.along[1] * leaf.long
        for i in range(int((min(ends[:2]) - leaf.wide / 2) * count), int((max(ends[:2]) + leaf.wide / 2) * count) + 1):
            for j in range(int((min(ends[2:]) - leaf.wide / 2) * count), int((max(ends[2:]) + leaf.wide / 2) * count) + 1):
                near.setdefault((i, j), []).append(leaf)

    def at(u, v):
        for leaf in reversed(near.get((int(u * count), int(v * tall * count)), ())):
            tint = leaf.at(u, v * tall)
            if tint:
                return tint
        return None

    return at


GREENS = tuple(map(rgb, ('#5F7F42', '#71924C', '#4F7040', '#86A457', '#64894A')))


def twigs(count, blooms, seed, wide=0.085):
    """Leaves around a middle, and flowers of five petals between them."""
    chance, found = random.Random(seed), []
    for i in range(count):
        # The last ones lie across the middle.
        turn, away = i * 2.4, 0.42 * (1 - i / count)**0.5 - 0.07
        x, y = 0.5 + away * math.sin(turn), 0.5 + away * math.cos(turn)
        shade = 0.62 + 0.42 * i / count
        found.append(Leaf(x, y, turn + chance.uniform(-0.8, 0.8), chance.uniform(0.11, 0.16), wide, lit(chance.choice(GREENS), shade)))
        if blooms and i % 5 == 4 and i > count * 0.2:
            found += flower(chance, x + 0.05 * math.sin(turn), y + 0.05 * math.cos(turn), 0.055, chance.choice(blooms))
    return made_of(found)


def flower(chance, x, y, size, tint):
    start = chance.uniform(0, 6)
    petals = [Leaf(x, y, start + k * 1.2566, size, size * 0.95, lit(tint, chance.uniform(0.88, 1.08)), 0) for k in range(5)]
    return petals + [Leaf(x, y - size * 0.16, 0, size * 0.32, size * 0.32, rgb('#F2D36B'), 0)]


def spray(blooms, seed, tall=2.0):
    """A twig that hangs down, in flower: thick above, thin at its end."""
    chance, found = random.Random(seed), []
    for strand in range(8):
        x, drop = 0.15 + 0.70 * (strand + 0.5) / 8, tall * chance.uniform(0.62, 0.98)
        bend = chance.uniform(-0.12, 0.12)
        steps = int(drop * 15)
        for i in range(steps):
            down = i / steps
            px, py = x + bend * down * down + 0.02 * math.sin(i), tall - 0.04 - drop * down
            side = 1 if i % 2 else -1
            found.append(Leaf(px, py, math.pi - side * chance.uniform(0.5, 1.3), 0.13 * (1.1 - 0.45 * down), 0.075,
                              lit(chance.choice(GREENS), 0.70 + 0.3 * chance.random())))
            if blooms and chance.random() < 0.30 + 0.45 * down:
                found += flower(chance, px + side * 0.045, py - 0.03, 0.062, chance.choice(blooms))
    return made_of([leaf for leaf in found if 0.02 < leaf.x < 0.98 and leaf.y - 0.13 > 0], tall)


def spikes(count, long_, wide, tints, seed, spread=1.25):
    """Leaves that rise from one place, as those of an agave, or grass."""
    chance = random.Random(seed)
    order = sorted(range(count), key=lambda i: -abs(i - (count - 1) / 2))
    return made_of([Leaf(0.5 + 0.05 * (i / (count - 1) - 0.5), 0.01, (2 * i / (count - 1) - 1) * spread, long_ * chance.uniform(0.80, 1.0),
                         wide, lit(chance.choice(tints), 0.75 + 0.3 * k / count))
                    for k, i in enumerate(order)])


def frond(u, v):
    """Of a palm, from its stem (below) to its end: leaflets leave the rib towards the end, long in the middle."""
    x, side = abs(u * 2 - 1), u > 0.5
    if x < 0.05 * (1.1 - v):
        return rgb('#C9BE7C')
    reach = min(1.0, 0.35 + 2.6 * v) * (1 - v**3.2)**0.6 * 0.98
    place = (v - x * 0.075 - 0.01 * side) * 34
    number, off = math.floor(place), abs(place % 1 - 0.5) * 2
    end = reach * (0.88 + 0.12 * one_of(number + 99, side))
    if x > end or off > 0.95 * (1 - (x / end)**2.5) + 0.05:
        return None
    return lit(rgb('#86A552'), 0.62 + 0.30 * x + 0.22 * (place % 1) + 0.10 * one_of(number + 99, side, 3))


PINK, SUN, RED_BLOOM, SNOW = map(rgb, ('#C9447C', '#F0B43C', '#CC3B34', '#F6EFE6'))
PLANTS = {
    'Spray': ((0, 0, 128, 256), spray((PINK, rgb('#DA5F93'), rgb('#B23268')), 401)), 'Vine': ((128, 0, 128, 256), spray((), 402)),
    'Jasmine': ((256, 0, 128, 256), spray((SNOW, rgb('#F3DDA8')), 403)), 'Frond': ((384, 0, 128, 512), frond),
    'Bush': ((0, 256, 128, 128), twigs(70, (), 404)), 'Rose': ((128, 256, 128, 128), twigs(64, (RED_BLOOM, rgb('#DA6A58')), 405)),
    'Sunny': ((256, 256, 128, 128), twigs(64, (SUN, SNOW), 406)),
    'Agave': ((0, 384, 128, 128), spikes(13, 0.96, 0.12, tuple(map(rgb, ('#7FA08C', '#93B09A', '#6C8F7C'))), 407)),
    'Grass': ((128, 384, 128, 128), spikes(34, 0.95, 0.035, tuple(map(rgb, ('#A39A55', '#8C9A4C', '#B9A968'))), 408, 0.9)),
    'Cypress': ((256, 384, 128, 128), twigs(150, (), 409, 0.05)),
}


def rosette(u, v):
    """A star of small stones in the floor, which lie in rings."""
    x, y = u * 2 - 1, v * 2 - 1
    away, turn = math.hypot(x, y), math.atan2(y, x) / math.tau
    if away > 0.985:
        return None
    ring = int(away * 34)
    place = turn * max(ring * 5, 1) + 0.5 * (ring % 2)
    # Two stars, one turned against the other, whose points reach to a border.
    points = abs((turn * 8 + 0.5) % 1 - 0.5) * 2
    between = abs((turn * 8) % 1 - 0.5) * 2
    large, small = 0.80 - 0.42 * points, 0.80 - 0.36 * between
    if away > 0.86:
        tint = TEAL if away > 0.955 or away < 0.885 else CREAM if abs((turn * 40) % 1 - 0.5) * 2 > abs(away - 0.92) / 0.035 else OCHRE
    elif away < 0.24:
        tint = RED if away < 0.10 else CREAM if away < 0.13 else TEAL if (turn * 16) % 1 < 0.5 and away < 0.21 else CREAM
    elif away < large:
        tint = OCHRE if away > large - 0.045 else TEAL if away < large - 0.16 else WHITE
    elif away < small:
        tint = DEEP if away > small - 0.04 else rgb('#C98A6C')
    else:
        tint = CREAM
    joint = 0.80 if away * 34 % 1 < 0.15 or place % 1 < 0.12 else 1
    return lit(tint, joint * (0.86 + 0.22 * one_of(ring, math.floor(place), 9)))


# Each picture's size and its parts.
PICTURES = {
    'Ornaments': (SIZE, ORNAMENTS), 'Plants': (PLANT_SIZE, PLANTS), 'Mosaic': (768, {'Rosette': ((0, 0, 768, 768), rosette)})
}


def build():
    for name in ('Mosaic', 'Ornaments', 'Plants'):
        textures.write('Textures/Surfaces/' + name, picture(name))


if __name__ == '__main__':
    build()
