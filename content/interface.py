"""The buttons of the interface and other small pictures that aren't icons."""
import json
import math
import re

import files
import textures
from icons import box, cover, disc, join, ring, write

THEME = json.loads(re.sub(r'^\s*//.*$', '', files.read('Theme.json'), flags=re.M))


def colour(name):
    return [int(THEME[name][i:i + 2], 16) / 255 for i in (1, 3, 5)]


def stretched(name, pixel):
    """A sprite of 120 x 96 whose corners keep their size."""
    path = 'UI/Pictures/' + name
    textures.write(path, [[pixel(x + 0.5, y + 0.5) for x in range(120)] for y in range(96)])
    files.write('UI/Sprites/' + name, {'Sprite': {'texture': path, 'border': {'left': 32, 'right': 32, 'bottom': 20, 'top': 20}}})


def button(tone, low, edge):
    """Shaded downward, with a lighter rim, and half a gap at either side: buttons of a row stand without spacing."""
    radius = THEME['radius']
    outer, inner = box(12, 0, 108, 96, radius), box(14, 2, 106, 94, radius - 2)

    def pixel(x, y):
        shade = 1 - (1 - low) * y / 96
        rim = edge * (1 - cover(inner(x, y)))
        return (*(t * shade * (1 - rim) + rim for t in tone), cover(outer(x, y)))
    return pixel


def spinner(x, y):
    """A ring that fades out behind its head."""
    angle = math.atan2(y - 48, x - 48) / (2 * math.pi) % 1
    tail = cover(ring(48, 48, 40, 9)(x, y)) * angle
    head = cover(disc(88, 48, 4.5)(x, y))
    return 1, 1, 1, max(tail, head)


def avatar(*shapes):
    """What stands for the avatar of a player: shapes on a dark field."""
    low, high = colour('raised'), colour('dim')
    field = join(*shapes)

    def pixel(x, y):
        share = cover(field(x / 5.33, y / 5.33) * 5.33)
        return tuple(a * (1 - share) + b * share for a, b in zip(low, high))
    return pixel


def coins(tone, *places, scale=1.28):
    """A heap of coins, each with a rim and a mark; later ones lie in front."""
    parts = [(disc(x, y, 15), ring(x, y, 11.5, 2.2), box(x - 2, y - 6, x + 2, y + 6, 1)) for x, y in places]

    def pixel(x, y):
        colour, alpha = (0, 0, 0), 0
        for body, rim, mark in parts:
            inside = cover(body(x / scale, y / scale) * scale)
            if not inside:
                continue
            edge = cover((body(x / scale, y / scale) + 1.6) * scale)
            low = max(cover(rim(x / scale, y / scale) * scale), cover(mark(x / scale, y / scale) * scale))
            shade = (0.45 + 0.55 * edge) * (1 - 0.28 * low)
            colour = tuple(c * (1 - inside) + t * shade * inside for c, t in zip(colour, tone))
            alpha = max(alpha, inside)
        return (*colour, alpha)
    return pixel


def scope(x, y):
    """The inside of a scope: a hole with a soft rim in the black. The view draws the lines to aim with, sharper than a picture can."""
    away = math.hypot(x - 256, y - 256) / 256
    dark = max((away - 0.975) * 64, 0.8 * max(0, (away - 0.72) / 0.27)**2)
    # The coated glass shines along its rim, above on the left.
    shine = max(0, 1 - abs(away - 0.952) / 0.016) * max(0, (256 - x) * 0.6 + (256 - y) * 0.8) / 256 * 0.75
    if shine > 0.01 and away < 0.975:
        return 0.42 * shine, 0.60 * shine, 0.95 * shine, max(min(1, dark), shine * 0.8)
    return 0, 0, 0, min(1, dark)


def vignette(x, y):
    """Covers what is all around, clear in the middle."""
    return 1, 1, 1, max(0, min(1, (math.hypot(x / 64 - 1, y / 64 - 1) - 0.25) / 1.1))**1.4


def corners(x, y):
    """Covers the corners alone."""
    return 1, 1, 1, max(0, min(1, (math.hypot(x / 64 - 1, y / 64 - 1) - 0.9) / 0.5))**1.4


def rays(x, y):
    """Light that breaks out behind something."""
    away, angle = math.hypot(x / 256 - 1, y / 256 - 1), math.atan2(y - 256, x - 256)
    beam = 0.5 + 0.3 * math.cos(9 * angle) + 0.2 * math.cos(14 * angle + 1)
    return 1, 1, 1, max(0, 1 - away)**1.3 * beam**2.2


def band(x, y):
    """A vertical stroke without edges."""
    return 0, 0, 0, math.exp(-((x / 32 - 1) * 2.4)**2)


def hit_arc(x, y):
    """The upper part of a ring about a point that lies 420 below the picture's middle: a sharp edge
    towards the middle with a glow outside, gone at its ends."""
    away, angle = math.hypot(x - 160, y - 468), abs(math.atan2(x - 160, 468 - y))
    across = (away - 420) / 26
    along = max(0, 1 - angle / 0.36)
    glow = 0.6 * max(0, 1 - across * 0.75) if across > 0 else 0
    return 1, 1, 1, max(glow, cover(abs(away - 423) - 5)) * min(1, along * 1.6)


def card(x, y):
    """What an item's rarity adds to its card of 312 x 280: a bar along the lower edge, and a glow that rises from it."""
    inside = cover(box(0, 0, 312, 280, THEME['radius'])(x, y))
    middle = 1 - 0.35 * abs(x / 156 - 1)
    glow = 0.5 * max(0, (y - 70) / 210)**1.7 * middle
    return 1, 1, 1, inside * max(glow, cover(273.5 - y))


def halo(x, y):
    """A soft light behind a thing."""
    return 1, 1, 1, max(0, 1 - math.hypot(x / 128 - 1, y / 128 - 1))**1.8


def build():
    write('UI/Icons/Spinner', 96, spinner)
    stretched('PositiveButton', button(colour('accent'), 0.86, 0.25))
    stretched('CommonButton', button(colour('raised'), 0.9, 0.14))
    # Of the scoreboard, which the last screens make fainter.
    board = box(0, 0, 120, 96, 20)
    stretched('Board', lambda x, y: (*colour('background'), cover(board(x, y))))
    # Of the pages under a list.
    dot, bar = disc(24, 24, 8), box(4, 16, 44, 32, 8)
    write('UI/Sprites/Page', 48, lambda x, y: (1, 1, 1, 0.3 * cover(dot(x, y))))
    write('UI/Sprites/CurrentPage', 48, lambda x, y: (*colour('accent'), cover(bar(x, y))))
    # Of which colour it is, a row shows with a thin rim and a trace inside.
    rim, inside = box(1, 1, 119, 95, THEME['radius']), box(4, 4, 116, 92, THEME['radius'] - 3)
    stretched('BuyItem', lambda x, y: (1, 1, 1, cover(rim(x, y)) * (0.4 - 0.28 * cover(inside(x, y)))))
    textures.write('UI/Pictures/Rarity', [[card(x + 0.5, y + 0.5) for x in range(312)] for y in range(280)])
    write('UI/Pictures/Halo', 256, halo)
    # Over a match.
    write('UI/Pictures/Scope', 512, scope)
    write('UI/Pictures/Vignette', 128, vignette)
    write('UI/Pictures/Corners', 128, corners)
    textures.write('UI/Pictures/ScopeBand', [[band(x + 0.5, 0) for x in range(64)] for _ in range(4)])
    textures.write('UI/Pictures/HitArc', [[hit_arc(x + 0.5, y + 0.5) for x in range(320)] for y in range(96)])
    # Around and behind what was won, in its colour.
    write('UI/Sprites/Light', 256, lambda x, y: (1, 1, 1, max(0, 1 - math.hypot(x / 128 - 1, y / 128 - 1))**1.7))
    write('UI/Sprites/Rays', 512, rays)
    # Amounts, from small to very large.
    heaps = ((50, 50),), ((34, 42), (66, 44), (50, 62)), ((24, 40), (50, 32), (76, 40), (36, 62), (64, 62), (50, 78)), \
        ((17, 36), (39, 27), (61, 27), (83, 36), (28, 50), (50, 44), (72, 50), (39, 66), (61, 66), (50, 82))
    for name, tone in (('Coin', (0.80, 0.84, 0.90)), ('Gold', (1.0, 0.76, 0.26))):
        write('UI/Sprites/' + name, 96, coins(tone, (16, 16), scale=3))
    for number, heap in enumerate(heaps, 1):
        write('UI/Pictures/Coins%d' % number, 128, coins((0.80, 0.84, 0.90), *heap))
        write('UI/Pictures/Gold%d' % number, 128, coins((1.0, 0.76, 0.26), *heap))
    write('UI/Pictures/Avatar', 128, avatar(disc(12, 9.4, 4.6), disc(12, 24.5, 8.8)))
    write('UI/Pictures/AvatarLoading', 128, avatar(*(disc(x, 12, 1.5) for x in (7, 12, 17))))


if __name__ == '__main__':
    build()
