"""What is bolted to the walls of a harbour, none of it thicker than a hand is long: lamps, pipes, hoses, ropes, belts and boards.

Each function takes `put` as `letters.wall` gives it, and a place along that wall and above the ground."""
import math

import paintwork
from colours import darker
from town import LIT, PAINT

IRON, RED, WHITE, ROPE, YELLOW = '#2E3236', '#B23A2C', '#E9E6DC', '#C9B07C', '#E0B03A'


def lifted(put, off):
    """The same wall, with its bricks or sheets on it, which are so thick."""
    return lambda a, b, low, high, near, far, *rest, **more: put(a, b, low, high, near + off, far + off, *rest, **more)


def picture(put, name, a, b, low, high, near=PAINT * 2, tint='#FFFFFF', share=(0, 0, 1, 1), **more):
    """Something from the picture with many parts, or a share of it: the left and lower edge, width and height."""
    x, y, wide, tall = paintwork.part_of(name)
    put(a, b, low, high, near, near, tint, 'Harbour', **more,
        part=(x + share[0] * wide, y + share[1] * tall, share[2] * wide, share[3] * tall))


def ring(put, at, y, wide, high, thick, near, far, tints, sides=8, surface='Plaster'):
    """Straight pieces around a middle, in these colours by turns. They are shorter inside, so that they meet."""
    inner = ((min(wide, high) - thick) * math.cos(math.pi / sides) - thick) / ((min(wide,
                                                                                    high) - thick) * math.cos(math.pi / sides) + thick)
    for i in range(sides):
        a, b = (2 * math.pi * (i + k) / sides for k in (0, 1))
        (u0, v0), (u1, v1) = ((math.cos(way) * (wide - thick) / 2, math.sin(way) * (high - thick) / 2) for way in (a, b))
        half, u, v = math.hypot(u1 - u0, v1 - v0) / (1 + inner), at + (u0 + u1) / 2, y + (v0 + v1) / 2
        put(u - half, u + half, v - thick / 2, v + thick / 2, near, far, tints[i % len(tints)], surface, top=inner,
            turn=math.degrees(math.atan2(v1 - v0, u1 - u0)))


def life_belt(put, at, y=1.45):
    """On its board."""
    put(at - 0.45, at + 0.45, y - 0.60, y + 0.44, 0, 0.05, WHITE, 'Wood')
    picture(put, 'Belt', at - 0.45, at + 0.45, y - 0.60, y + 0.44, 0.05 + PAINT)


def rope(put, at, y=1.5, tint='#FFFFFF'):
    """Coils hang from a hook."""
    put(at - 0.03, at + 0.03, y + 0.42, y + 0.50, 0, 0.13, IRON)
    picture(put, 'Coil', at - 0.25, at + 0.25, y - 0.52, y + 0.50, 0.06, tint)


def hose(put, at, y=1.35):
    """Rolled up on a plate, with its tap."""
    put(at - 0.44, at + 0.44, y - 0.44, y + 0.58, 0, 0.05, '#8E4038', 'Plaster')
    picture(put, 'Reel', at - 0.44, at + 0.44, y - 0.44, y + 0.58, 0.05 + PAINT)


def net(put, at, wide=2.2, low=0.9, high=2.5):
    """Dries on a rail, with its floats above."""
    put(at - wide / 2, at + wide / 2, high - 0.09, high - 0.05, 0, 0.05, '#8A6A44', 'Wood')
    picture(put, 'Net', at - wide / 2, at + wide / 2, low, high, 0.07)


def boat(put, at, low=1.1, long=4.4):
    """Hung up on two hooks, for one sees into it."""
    high = low + long * 0.35
    for a in (at - long * 0.28, at + long * 0.24):
        put(a - 0.04, a + 0.04, low - 0.06, high + 0.1, 0, 0.08, IRON), put(a - 0.04, a + 0.04, low - 0.06, low, 0, 0.14, IRON)
    picture(put, 'Boat', at - long / 2, at + long / 2, low, high, 0.11)


def weeds(put, at, wide=0.9):
    """Grow where the wall meets the ground."""
    picture(put, 'Weeds', at - wide / 2, at + wide / 2, -0.02, wide * 0.45, 0.10, ('#FFFFFF', '#E4E8CC')[round(at * 7) % 2], lean=-0.03)


def planter(put, at, wide):
    """A tub below a window, with what somebody waters every morning."""
    put(at - wide / 2, at + wide / 2, 0, 0.40, 0.06, 0.145, '#A9845A', 'Wood')
    put(at - wide / 2 - 0.02, at + wide / 2 + 0.02, 0.34, 0.42, 0.05, 0.148, '#8A6A44')
    for i in range(3):
        a = at + wide * (i - 1) * 0.32
        picture(put, 'Bush', a - 0.30, a + 0.30, 0.34, 0.92 + 0.05 * (i % 2), 0.11 + 0.01 * i)


def moss(put, a, b, high=0.22, near=0.02):
    """Along the foot of a wall that is never dry."""
    count = math.ceil((b - a) / 4)
    for i in range(count):
        picture(put, 'Moss', *(a + (b - a) * (i + k) / count for k in (0, 1)), 0, high, near, share=(0, 0, (b - a) / count / 4, 1))


def notice_board(put, at, y=1.55, wide=1.5):
    """Tide tables, lists of ships, and somebody's lost cat."""
    half = wide / 2
    put(at - half, at + half, y - 0.52, y + 0.52, 0, 0.03, '#8A6A44', 'Wood')
    put(at - half + 0.06, at + half - 0.06, y - 0.46, y + 0.46, 0.03 + PAINT, 0.03 + PAINT, '#3E5A4C')
    put(at - half - 0.06, at + half + 0.06, y + 0.52, y + 0.58, 0, 0.13, '#6E5335', 'Wood')
    papers = ((0.02, 0.05, 0.24, 0.34, '#EFEBDD', 3), (0.28, 0.10, 0.22, 0.28, '#E8D58C', -4), (0.30, -0.36, 0.30, 0.40, '#EFEBDD', 1),
              (0.04, -0.40, 0.22, 0.36, '#BFD3D6', -2),
              (0.64, -0.05, 0.26, 0.42, '#EFEBDD', -1), (0.66, -0.40, 0.20, 0.26, '#E3A58C', 5))
    for i, (a, low, w, h, tint, turn) in enumerate(papers):
        a = at - half + 0.1 + a * (wide - 0.2)
        put(a, a + w, y + low, y + low + h, 0.03 + PAINT * 2, 0.03 + PAINT * 2, tint, turn=turn)
        for k in range(3):
            put(a + 0.03, a + w - 0.03 - 0.05 * (k == 2), y + low + h - 0.075 - 0.055 * k, y + low + h - 0.055 - 0.055 * k,
                0.03 + PAINT * 3, 0.03 + PAINT * 3, '#6B6F70' if i % 2 else '#4A6A86', turn=turn)


def pipes(put, a, b, y):
    """Side by side along a wall, on brackets; one of them has a valve with a red wheel."""
    tints = '#8E9694', '#7A5A4A'
    for i, tint in enumerate(tints):
        put(a, b, y + 0.15 * i, y + 0.09 + 0.15 * i, 0.04, 0.13, tint, 'Plaster')
    for i in range(int((b - a) / 2.2) + 1):
        x = a + 0.15 + (b - a - 0.3) * i / max(int((b - a) / 2.2), 1)
        put(x - 0.03, x + 0.03, y - 0.05, y + 0.15 * len(tints) + 0.02, 0, 0.145, IRON)
    at = a + (b - a) * 0.3
    put(at - 0.05, at + 0.05, 0.12, y, 0.04, 0.13, tints[0]), put(at - 0.09, at + 0.09, 1.15, 1.33, 0.02, 0.14, darker(tints[0], 0.7))
    ring(put, at, 1.24, 0.32, 0.32, 0.035, 0.13, 0.148, (RED,))
    put(at - 0.14, at + 0.14, 1.225, 1.255, 0.132, 0.146, RED)


def lamp(put, at, y=3.3):
    """A shade on an arm, with its light on."""
    put(at - 0.03, at + 0.03, y + 0.2, y + 0.26, 0, 0.5, IRON), put(at - 0.20, at + 0.20, y, y + 0.2, 0.34, 0.74, '#2F5450', top=0.35)
    put(at - 0.13, at + 0.13, y - 0.04, y, 0.41, 0.67, LIT, 'Glass')


def drain_pipe(put, at, height):
    put(at - 0.06, at + 0.06, 0.25, height, 0.02, 0.135, '#6F7A7C')
    for y in (0.25, 1.9, 3.6, 5.3):
        if y < height - 0.4:
            put(at - 0.09, at + 0.09, y, y + 0.08, 0, 0.148, '#596263')


def fender(put, at):
    """An old tyre hangs on chains before a pilaster, above its foot, and keeps lorries off."""
    y = 1.08
    ring(put, at, y, 0.60, 0.60, 0.17, 0.01, 0.14, ('#2A2C2D', '#303334'))
    for way in (-1, 1):
        put(at + way * 0.17 - 0.015, at + way * 0.17 + 0.015, y + 0.25, y + 0.80, 0.02, 0.11, '#7C8284')


def tools(put, at, y=1.7):
    """A board with outlines, and most tools where they belong."""
    steel, wood = '#B4BABA', '#A9743F'
    put(at - 1.1, at + 1.1, y - 0.62, y + 0.62, 0, 0.03, '#D8C9A2', 'Wood'), put(at - 1.16, at + 1.16, y + 0.62, y + 0.68, 0, 0.10, IRON)
    near = 0.03
    # Spanners, from large to small.
    for i in range(5):
        a, long = at - 0.98 + 0.16 * i, 0.52 - 0.07 * i
        put(a - 0.022, a + 0.022, y + 0.45 - long, y + 0.45, near, near + 0.02, steel)
        for end in (y + 0.45, y + 0.45 - long):
            put(a - 0.045, a + 0.045, end - 0.045, end + 0.045, near, near + 0.025, steel, turn=30)
    # A saw, two hammers, a shovel and a hook for boats.
    put(at - 0.10, at + 0.52, y + 0.18, y + 0.36, near, near + 0.012, steel, turn=-6)
    put(at + 0.48, at + 0.70, y + 0.14, y + 0.36, near, near + 0.04, wood, turn=-6)
    for a in (at - 0.06, at + 0.20):
        put(a - 0.02, a + 0.02, y - 0.50, y - 0.06, near, near + 0.035, wood)
        put(a - 0.11, a + 0.11, y - 0.08, y + 0.02, near, near + 0.06, '#4C5356')
    put(at + 0.88, at + 0.92, y - 0.20, y + 0.52, near, near + 0.035, wood)
    put(at + 0.78, at + 1.02, y - 0.52, y - 0.18, near, near + 0.02, '#6C7476')
    ring(put, at + 0.54, y - 0.26, 0.40, 0.40, 0.05, near, near + 0.05, (ROPE,))
    for i, tint in enumerate((RED, YELLOW, '#3E6F8C')):
        put(at - 0.98 + 0.22 * i, at - 0.82 + 0.22 * i, y - 0.54, y - 0.30, near, near + 0.11, tint)
