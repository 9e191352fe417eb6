"""What is bolted to the walls of a harbour, none of it thicker than a hand is long: lamps, pipes, hoses, ropes, belts and boards.

Each function takes `put` as `letters.wall` gives it, and a place along that wall and above the ground."""
import math

from town import LIT, PAINT, darker

IRON, RED, WHITE, ROPE, YELLOW = '#2E3236', '#B23A2C', '#E9E6DC', '#C9B07C', '#E0B03A'


def lifted(put, off):
    """The same wall, with its bricks or sheets on it, which are so thick."""
    return lambda a, b, low, high, near, far, *rest, **more: put(a, b, low, high, near + off, far + off, *rest, **more)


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
    """On its board, with a line around it."""
    put(at - 0.42, at + 0.42, y - 0.46, y + 0.46, 0, 0.02, WHITE, 'Wood')
    put(at - 0.42, at + 0.42, y - 0.60, y - 0.46, 0, 0.022, RED, 'Wood')
    ring(put, at, y, 0.70, 0.70, 0.15, 0.02, 0.11, ('#D8452F', '#D8452F', WHITE, '#D8452F'))
    for way in (-1, 1):
        put(at + way * 0.02 - 0.012, at + way * 0.02 + 0.012, y + 0.3, y + 0.52, 0.02, 0.05, ROPE)


def rope(put, at, y=1.5, tint=ROPE):
    """Coils hang from a hook."""
    put(at - 0.03, at + 0.03, y + 0.42, y + 0.50, 0, 0.13, IRON)
    for i, (wide, high, off) in enumerate(((0.42, 0.92, 0.02), (0.34, 0.80, 0.05), (0.38, 0.70, 0.075))):
        ring(put, at + 0.02 * (i - 1), y + (0.94 - high) / 2, wide, high, 0.045, off, off + 0.04, (tint, darker(tint, 0.9)))
    put(at - 0.16, at + 0.16, y + 0.05, y + 0.13, 0.03, 0.125, darker(tint, 0.86))


def hose(put, at, y=1.35):
    """Rolled up on a red plate, with its tap."""
    put(at - 0.40, at + 0.40, y - 0.42, y + 0.56, 0, 0.025, RED, 'Metal')
    for size, tint, off in ((0.70, '#D9CDB0', 0.03), (0.52, '#CDBF9E', 0.05), (0.34, '#D9CDB0', 0.03)):
        ring(put, at, y, size, size, 0.085, 0.025, 0.025 + off + 0.04, (tint,))
    put(at - 0.05, at + 0.05, y - 0.05, y + 0.05, 0.02, 0.13, IRON)
    put(at + 0.20, at + 0.26, 0.1, y - 0.30, 0.025, 0.075, '#8E9694')
    put(at - 0.28, at + 0.28, y + 0.41, y + 0.45, 0.025 + PAINT, 0.025 + PAINT, WHITE)


def net(put, at, wide=2.2, low=0.9, high=2.5):
    """Dries on two hooks, with its corks above."""
    tall, count = high - low, 9
    for i in range(count):
        for way in (-1, 1):
            # From the upper edge down to one side, as far as the net reaches.
            start = wide * (i / (count - 1) - 0.5) * 1.6
            end = start + way * tall * 0.55
            a, b = (min(max(v, -wide / 2), wide / 2) for v in (start, end))
            y0, y1 = (high - tall * (v - start) / (end - start) for v in (a, b))
            if abs(a - b) > 0.1:
                long = math.hypot(b - a, y1 - y0) / 2
                put(at + (a + b) / 2 - long, at + (a + b) / 2 + long, (y0 + y1) / 2 - 0.011, (y0 + y1) / 2 + 0.011, 0.02, 0.02, '#4F7F86',
                    turn=math.degrees(math.atan2(y1 - y0, b - a)))
    for i in range(7):
        a = at + wide * (i / 6 - 0.5)
        put(a - 0.07, a + 0.07, high - 0.05, high + 0.05, 0.01, 0.10, ('#D98A4A', '#E3D9C2')[i % 2])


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


def pipes(put, a, b, y=2.75, tints=('#8E9694', '#7A5A4A')):
    """Side by side along a wall, on brackets; one of them has a valve with a red wheel."""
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


def drain_pipe(put, at, height, tint='#6F7A7C'):
    put(at - 0.06, at + 0.06, 0.25, height, 0.02, 0.13, tint)
    for y in (0.25, 1.9, 3.6, 5.3):
        if y < height - 0.4:
            put(at - 0.09, at + 0.09, y, y + 0.08, 0, 0.145, darker(tint, 0.8))


def fender(put, at, y=0.75):
    """An old tyre on chains keeps lorries off the wall."""
    ring(put, at, y, 0.72, 0.72, 0.20, 0.01, 0.14, ('#2A2C2D', '#303334'))
    for way in (-1, 1):
        put(at + way * 0.2 - 0.015, at + way * 0.2 + 0.015, y + 0.3, y + 0.85, 0.02, 0.05, '#7C8284')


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
            ring(put, a, end, 0.11, 0.11, 0.035, near, near + 0.025, (steel,), 6)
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
