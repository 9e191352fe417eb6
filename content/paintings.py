"""What the south has on its walls and in its basins: a garden on glazed tiles, bills, and water that falls and runs."""
import math

import ornaments
import textures
from ornaments import CREAM, DARK, DEEP, OCHRE, WHITE, bow, lit, one_of, spot, star
from textures import rgb

SIZE = 1024
# Soft, so that people stand out from them.
GROUND, SKY, SAGE, LEAF = map(rgb, ('#EFE5CC', '#DCE6DC', '#93A886', '#74916F'))
BARK, CLAY, GOLD, SEA = map(rgb, ('#9C8062', '#C98F72', '#DDB36C', '#7FAAA6'))


def turned(x, y, way):
    """A place as seen along a direction: how far ahead, and how far aside."""
    sin, cos = math.sin(way), math.cos(way)
    return x * cos + y * sin, y * cos - x * sin


def leaves(x, y, size, tints):
    """A pattern of scales, each with a rib."""
    row, up = divmod(y / size, 1)
    column, side = divmod(x / size + 0.5 * (row % 2), 1)
    tint = tints[int(one_of(row + 50, column + 50) * len(tints))]
    away = math.hypot(side - 0.5, (up - 0.1) * 0.62)
    return lit(tint, 0.72 if away > 0.50 else 1.14 if abs(side - 0.5) < 0.05 else 0.92 + 0.22 * up)


def orange_tree(x, y):
    """Its foot is at 0, 0."""
    if math.hypot(x, (y - 0.42) * 1.12) < 0.165 + 0.008 * math.sin(math.atan2(y - 0.42, x) * 14):
        for a, b in ((-0.08, 0.36), (0.05, 0.33), (0.10, 0.44), (-0.02, 0.45), (-0.10, 0.47), (0.03, 0.54), (-0.05, 0.56)):
            if math.hypot(x - a, y - b) < 0.019:
                return lit(rgb('#DB9550'), 1.12 if x - a < 0 < y - b else 0.95)
        return leaves(x, y, 0.032, (LEAF, SAGE, lit(LEAF, 0.88)))
    return lit(BARK, 1.1 if x < 0 else 0.9) if abs(x) < 0.012 + 0.014 * max(0.1 - y, 0) / 0.1 and 0 < y < 0.32 else None


def date_palm(x, y):
    """A trunk with rings, and leaves around its top."""
    bend = 0.05 * (y / 0.42)**2 if y > 0 else 0
    px, py = x - 0.05, y - 0.42
    away = math.hypot(px, py)
    for k in range(9):
        angle = -0.55 + k * 0.53
        # Each leaf hangs down towards its end.
        along, aside = turned(px, py + 2.4 * away * away * (0.5 + 0.5 * abs(math.cos(angle))), angle)
        if 0 < along < 0.20 and away < 0.24 and abs(aside) < 0.030 * math.sin(math.pi * min(along / 0.20 + 0.1, 1)):
            comb = (along * 62 + abs(aside) * 34) % 1
            if comb < 0.72 or abs(aside) < 0.004:
                return lit(LEAF if k % 2 else SAGE, 1.12 if abs(aside) < 0.004 else 0.95)
    if math.hypot(px, py + 0.02) < 0.022:
        return lit(OCHRE, 0.95)
    if 0 < y < 0.42 and abs(x - bend) < 0.013 + 0.006 * (1 - y / 0.42):
        return lit(BARK, 0.78 if y * 46 % 1 < 0.25 else 1.05)
    return None


def cypress(x, y):
    half = 0.045 * math.sin(math.pi * min(max(y / 0.56, 0), 1)**0.7)
    if 0.02 < y < 0.56 and abs(x) < half:
        return leaves(x * 0.8, y, 0.022, (LEAF, lit(LEAF, 0.86)))
    return BARK if abs(x) < 0.007 and 0 <= y <= 0.03 else None


def bird(x, y, way):
    """It sits, and looks that way."""
    x *= way
    if math.hypot(x / 0.034, y / 0.019) < 1:
        return lit(SEA, 0.8 if y < 0 and x < 0.01 else 1.0)
    if math.hypot(x - 0.030, y - 0.018) < 0.012:
        return lit(DEEP, 1.0) if math.hypot(x - 0.033, y - 0.020) < 0.0035 else lit(SEA, 0.9)
    if 0.04 < x < 0.052 and abs(y - 0.017) < (0.052 - x) * 0.4:
        return GOLD
    return lit(CLAY, 1.0) if -0.075 < x < -0.025 and abs(y + 0.004 + (x + 0.03) * 0.25) < 0.008 else None


def boat(x, y):
    """Under a slanting sail."""
    if -0.035 < y < 0.012 and abs(x) < 0.115 + y * 0.9:
        return lit(BARK, 0.85) if y > 0.002 else lit(CLAY, 0.95)
    if abs(x - 0.012) < 0.0035 and 0 < y < 0.23:
        return BARK
    if 0.03 < y < 0.29 and -0.085 + (y - 0.03) * 0.62 < x < 0.10 - abs(y - 0.07) * 0.16 - max(y - 0.12, 0) * 0.02:
        seam = (x * 0.9 + y * 0.35) * 22 % 1
        return lit(WHITE, 0.90 if seam < 0.10 else 1.02 if x < 0.03 else 0.96)
    return None


def sea(x, y):
    """Below the sun, seen through an arch."""
    if y < 0.30:
        wave = (y * 22 + 0.35 * math.sin(x * 26 + int(y * 22) * 1.7)) % 1
        return lit(SEA, 0.82 + 0.45 * y) if wave > 0.16 else lit(WHITE, 0.97)
    away = math.hypot(x + 0.13, y - 0.30)
    if away < 0.10:
        return lit(GOLD, 1.06)
    ray = math.atan2(y - 0.30, x + 0.13) / math.pi * 13
    return lit(GOLD, 1.16) if away < 0.30 and ray % 1 < 0.30 else lit(SKY, 0.96 + 0.12 * y)


def lawn(x, y):
    """With flowers, before a pale sky."""
    if y < 0.155 + 0.008 * math.sin(x * 17):
        a, b = (x * 15) % 1 - 0.5, (y * 15) % 1 - 0.5
        number = one_of(x * 15 + 40, y * 15 + 40)
        if number > 0.45 and math.hypot(a, b) < 0.22:
            return WHITE if math.hypot(a, b) < 0.09 else (CLAY, GOLD, lit(SEA, 0.9))[int(number * 31) % 3]
        return lit(SAGE, 0.92 + 0.14 * (x * 90 % 1 > 0.5))
    return lit(SKY, 0.98 + 0.08 * y)


def scene(x, y):
    """Three arches: trees with birds on both sides of a boat."""
    for middle, half, kind in ((0.40, 0.275, 0), (1.0, 0.265, 1), (1.60, 0.275, 2)):
        a, b = x - middle, y - 0.10
        if b < 0:
            continue
        if bow(a, b, half - 0.022, 0.46, 0.26):
            if kind == 1:
                return boat(a - 0.02, b - 0.25) or sea(a, b)
            if kind == 0:
                tree = orange_tree(a, b - 0.13) or cypress(a + 0.20, b - 0.12) or cypress(a - 0.20, b - 0.12)
                return bird(a - 0.10, b - 0.165, -1) or tree or lawn(a, b)
            return bird(a + 0.13, b - 0.165, 1) or date_palm(a + 0.02, b - 0.13) or cypress(a - 0.20, b - 0.12) or lawn(a, b)
        if bow(a, b, half, 0.46, 0.285):
            return lit(GOLD, 0.98) if bow(a, b, half - 0.008, 0.46, 0.272) else lit(DEEP, 1.25)
    # Tendrils and stars between the arches.
    u, v = x * 6 % 1 - 0.5, (y - 0.02) * 6 % 1 - 0.5
    out = star(u / 0.36, v / 0.36)
    return lit(GOLD, 1.0) if out < 0.32 else lit(SEA, 0.95) if out < 0.86 and abs(abs(u) - abs(v)) < 0.055 or 0.9 < out < 1.0 else GROUND


def garden(u, v):
    """Painted on glazed tiles, in a border."""
    x, y = u * 2, v
    rim = min(x, 2 - x, y, 1 - y)
    if rim < 0.012:
        tint = lit(DEEP, 1.2)
    elif rim < 0.070:
        along = (x if min(y, 1 - y) == rim else y) * 12.5 % 1 - 0.5
        across = (rim - 0.041) / 0.029
        tint = lit(GOLD, 1.0) if abs(along) * 2 + abs(across) < 0.55 else WHITE if abs(along) * 2 + abs(across) < 0.92 else lit(SEA, 0.92)
    elif rim < 0.080:
        tint = lit(GOLD, 0.98)
    else:
        tint = scene(x, y)
    a, b = x * 8 % 1, y * 8 % 1
    joint = 0.80 if min(a, 1 - a, b, 1 - b) < 0.018 else 1.0
    return lit(tint, joint * (0.95 + 0.07 * one_of(x * 8, y * 8, 3)))


def bill(ground, ink, picture):
    """Paper on a wall: a picture over lines that nobody can read from here. A corner has been torn off."""

    def at(u, v):
        x, y = u, v * 1.42
        if x + y < 0.10 + 0.05 * spot(u * 3, v * 3, 12, 12, 351) or (1 - x) + (1.42 - y) < 0.05:
            return None
        if min(x, 1 - x, y, 1.42 - y) < 0.035:
            return lit(WHITE, 0.96)
        if y < 0.36:
            for low, high, share in ((0.235, 0.315, 0.94), (0.155, 0.195, 0.74), (0.09, 0.13, 0.52)):
                if low < y < high and abs(x - 0.5) < share / 2 - 0.03:
                    letter = x * (15 if high > 0.3 else 27)
                    part, number = letter % 1, one_of(letter, low * 99)
                    tall = (y - low) / (high - low)
                    # Stems, with bars above, below or in the middle.
                    bar = tall > 0.76 and number > 0.3 or tall < 0.22 and number < 0.7 or abs(tall - 0.5) < 0.12
                    if part < 0.30 or part < 0.78 and bar:
                        return ink
            return lit(WHITE, 0.98)
        return picture((x - 0.5) * 1.1, (y - 0.36) / 1.03) or ground

    return at


def regatta(x, y):
    if y < 0.24:
        return WHITE if (y * 20 + 0.4 * math.sin(x * 22)) % 1 < 0.14 else lit(SEA, 0.72)
    sail = boat((x + 0.04) * 0.40, (y - 0.24) * 0.36)
    return sail or boat((x - 0.34) * 0.85, (y - 0.25) * 0.8) or (lit(OCHRE, 1.1) if math.hypot(x + 0.28, y - 0.74) < 0.12 else None)


def teapot(x, y):
    y -= 0.16
    if abs(x) < 0.10 + 0.16 * math.sin(math.pi * min(max(y / 0.42, 0), 1)) and 0 < y < 0.42:
        return lit(WHITE, 0.8) if abs(y - 0.2) < 0.012 or abs(y - 0.26) < 0.006 else WHITE if x < 0.08 else lit(WHITE, 0.86)
    if 0.42 <= y < 0.56 and abs(x) < 0.10 * (0.57 - y) / 0.15 or math.hypot(x, y - 0.575) < 0.022:
        return lit(OCHRE, 1.1)
    # Handle and spout.
    if abs(math.hypot((x - 0.24) * 1.1, y - 0.24) - 0.13) < 0.020 and x > 0.2:
        return WHITE
    if 0.2 < -x < 0.42 and abs(y - 0.10 - (-x - 0.2) * 1.3) < 0.032:
        return WHITE
    return lit(CREAM, 0.9) if y > 0.5 and abs(x + 0.30 + 0.04 * math.sin(y * 22)) < 0.012 else None


def moon(x, y):
    if math.hypot(x - 0.12, y - 0.70) < 0.17 and math.hypot(x - 0.19, y - 0.74) > 0.14:
        return lit(OCHRE, 1.15)
    if star((x + 0.22) / 0.05, (y - 0.80) / 0.05) < 1 or star((x + 0.34) / 0.03, (y - 0.58) / 0.03) < 1:
        return WHITE
    if y < 0.36 and abs(x) < 0.40:
        dome = math.hypot(x / 0.15, max(y - 0.22, 0) / 0.14) < 1 or abs(x) < 0.30 and y < 0.16 or abs(abs(x) - 0.34) < 0.032 and y < 0.34
        return CREAM if dome else None
    return lit(DEEP, 0.8) if y < 0.05 else None


FOAM, SHINE, DEPTH = map(rgb, ('#FFFFFF', '#CBE6EC', '#5C9DB4'))


def ripples(x, y, size, count):
    """Rings around what falls in, broken where others cross them; foam in the middle."""
    away, way = math.hypot(x, y), math.atan2(y, x)
    rough = spot(x * 0.5 + 0.5, y * 0.5 + 0.5, 14, 14, 361)
    if away < size * (0.72 + 0.7 * rough):
        return FOAM if away < size * (0.45 + 0.6 * rough) else SHINE
    place = away * count + 0.25 * math.sin(way * 5)
    is_ring = away < 1 and place % 1 < 0.30 * (1 - away) + 0.08
    return SHINE if is_ring and spot(way / 6.3 + place // 1 * 0.37, 0.5, 9, 9, 363) > 0.40 else None


def pool(u, v):
    """The basin around a column, into which eight jets fall."""
    x, y = u * 2 - 1, v * 2 - 1
    if math.hypot(x, y) < 0.36 + 0.05 * spot(u, v, 20, 20, 365):
        return SHINE if math.hypot(x, y) > 0.30 else None
    for k in range(8):
        dx, dy = x - 0.76 * math.sin(math.pi * k / 4), y - 0.76 * math.cos(math.pi * k / 4)
        if math.hypot(dx, dy) < 0.30:
            found = ripples(dx / 0.30, dy / 0.30, 0.34, 4)
            if found:
                return found
    # Small waves between them.
    wave = v * 13 + 0.30 * math.sin(u * 19 + 2.1 * int(v * 13))
    if wave % 1 < 0.10 and spot(u + 0.31 * (wave // 1), v, 7, 13, 367) > 0.54:
        return SHINE
    # Deeper along the rim, and in spots.
    return DEPTH if spot(u, v, 9, 15, 369) + 0.5 * max(max(abs(x), abs(y)) - 0.72, 0) / 0.28 > 0.66 else None


def splash(u, v):
    return ripples(u * 2 - 1, v * 2 - 1, 0.24, 5)


# Where each is in the picture, in pixels from its upper left corner: x, y, width and height.
PAINTINGS = {
    'Garden': ((0, 0, 1024, 512), garden), 'Pool': ((0, 512, 320, 320), pool), 'Splash': ((320, 512, 160, 160), splash),
    'Regatta': ((480, 512, 180, 256), bill(rgb('#E9D5A6'), lit(DEEP, 0.9), regatta)),
    'Teapot': ((660, 512, 180, 256), bill(rgb('#4F8580'), rgb('#A8482F'), teapot)),
    'Moon': ((840, 512, 180, 256), bill(rgb('#3E5A78'), DARK, moon)),
}
BILLS = 'Regatta', 'Teapot', 'Moon'
ornaments.PICTURES['Paintings'] = SIZE, PAINTINGS


def build():
    textures.write('Textures/Surfaces/Paintings', ornaments.picture('Paintings'))


if __name__ == '__main__':
    build()
