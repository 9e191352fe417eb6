"""Buildings of a harbour: halls of brick with steel windows, sheds of corrugated steel, shops and offices of boards. Each function
dresses a stretch of a wall, or a roof, that already stands there."""
import math

import gear
from colours import darker
from gear import IRON, WHITE, YELLOW, ring
from letters import rust, stencil, wall, width
from town import GLASS, PAINT

STONE, BRICK, FRAME = '#B9B2A4', '#A9705A', '#3D4F50'
# How far off a wall panes are, which lie on its bricks.
FLAT = 0.02 + PAINT
# Of doors in a bay, for each metre of it, and at most.
GATE, WIDEST = 0.37, 1.8


# Panes behind which a lamp is on, by day.
WARM = '#B08E60D8'


def feet(put, plan, a, wide, high, far, tint, surface):
    """What a wall stands on, but for where its gates are."""
    for i, kind in enumerate(plan):
        start, end, half = a + wide * i, a + wide * (i + 1), min(wide * GATE, WIDEST)
        for p, q in ((start, (start + end) / 2 - half), ((start + end) / 2 + half, end)) if kind == 'D' else ((start, end),):
            put(p, q, 0, high, 0, far, tint, surface), put(p, q, high, high + 0.08, 0, far + 0.02, STONE, 'Concrete')


def inked(ground):
    """White letters, or dark ones on what is bright."""
    return WHITE if sum(int(ground[i:i + 2], 16) for i in (1, 3, 5)) < 480 else '#3A464C'


def steel_window(put, at, half, low, high, brick=BRICK, frame=FRAME, lit=False):
    """Many small panes below a flat arch of bricks, with a stone sill."""
    rise = half * 0.24
    for way in (-1, 1):
        put(*sorted((at + way * half, at + way * (half + 0.16))), low, high + 0.05, 0, 0.07, brick, 'Brick')
    for i in range(5):
        # Each piece of the arch leans more the farther it is from the middle.
        u, wide = (i - 2) / 2.5, (half + 0.16) / 2.5
        put(at + u * (half + 0.16) - wide / 2 - 0.01, at + u * (half + 0.16) + wide / 2 + 0.01, high + rise * (1 - u * u) - 0.02,
            high + rise * (1 - u * u) + 0.28, 0, 0.085, darker(brick, 0.86), 'Brick',
            turn=-u * 30)
    put(at - half - 0.22, at + half + 0.22, low - 0.14, low, 0, 0.13, STONE, 'Concrete')
    put(at - half, at + half, low, high + rise * 0.45, FLAT, FLAT, WARM if lit else GLASS, 'Glass')
    put(at - half * 0.75, at + half * 0.75, high + rise * 0.45, high + rise * 1.02, FLAT, FLAT, GLASS, 'Glass')
    across, up = max(round(half / 0.30), 2), max(round((high - low) / 0.52), 2)
    for i in range(across + 1):
        a, thick = at - half + 2 * half * i / across, 0.032 if i in (0, across) else 0.016
        put(a - thick, a + thick, low, high + rise * (0.3 if i in (0, across) else 1), FLAT + PAINT, FLAT + PAINT, frame)
    for i in range(up + 1):
        put(at - half, at + half, low + (high - low) * i / up - 0.017, low + (high - low) * i / up + 0.017, FLAT + PAINT, FLAT + PAINT,
            frame)


def roller_door(t, side, sides, put, at, half, high, tint, number=''):
    """Steel slats between posts that lorries have scraped, with its number as large as a man."""
    # Thicker than the sheets or bricks around it.
    off = 0.06
    put(at - half, at + half, 0.02, high, 0, off, tint + '18', 'Metal')
    for i in range(int(high / 0.34)):
        put(at - half, at + half, 0.34 * i + 0.02, 0.34 * i + 0.055, off + PAINT, off + PAINT, darker(tint, 0.74))
    put(at - half, at + half, 0.02, 0.14, off, off + 0.03, IRON)
    for way in (-1, 1):
        put(*sorted((at + way * half, at + way * (half + 0.24))), 0, high, 0, 0.12, STONE, 'Concrete')
        for i in range(4):
            put(*sorted((at + way * half, at + way * (half + 0.24))), 0.3 * i, 0.3 * i + 0.3, 0.12 + PAINT, 0.12 + PAINT,
                YELLOW if i % 2 else IRON)
    put(at - half - 0.3, at + half + 0.3, high, high + 0.34, 0, 0.145, darker(tint, 0.8), 'Metal')
    if number:
        size = min(1.3, half * 0.9)
        stencil(t, side, sides, at, high * 0.36, size, number, inked(tint), off + PAINT * 2)


def name_band(t, side, sides, put, at, low, high, text, ground, off):
    """Painted straight on the wall, on a ground of its own; as wide as the letters need."""
    half = width(text, high) / 2 + high * 0.5
    put(at - half, at + half, low - high * 0.34, low + high * 1.34, off + PAINT, off + PAINT, ground)
    put(at - half + 0.08, at + half - 0.08, low - high * 0.25, low - high * 0.19, off + PAINT * 2, off + PAINT * 2, WHITE)
    put(at - half + 0.08, at + half - 0.08, low + high * 1.19, low + high * 1.25, off + PAINT * 2, off + PAINT * 2, WHITE)
    stencil(t, side, sides, at, low, high, text, WHITE, off + PAINT * 2)


def brick_hall(t, side, sides, a, b, height, plan, brick=BRICK, foot='#6E5A50', frame=FRAME, doors='#3C7F86', first=1, name='',
               ground='#2F4F72'):
    """Pilasters part a wall into bays, each with what its letter in the plan says: W, a window; D, a roller door with the next number;
    G, a window over a low wall with room for gear; and nothing for any other."""
    _, put = wall(t, side, *sides)
    wide = (b - a) / len(plan)
    # Each bay is a panel of its own: a long one counts as hidden when pilasters stand where its quarters end.
    for i in range(len(plan)):
        put(a + wide * i, a + wide * (i + 1), 0, height, 0, 0.02, brick, 'Brick')
    feet(put, plan, a, wide, 0.62, 0.07, foot, 'Brick')
    # A frieze with teeth of brick, and the coping over it.
    put(a, b, height - 0.62, height - 0.50, 0.02, 0.12, darker(brick, 0.86), 'Brick')
    put(a, b, height - 0.16, height + 0.10, -0.3, 0.17, STONE, 'Concrete')
    for i in range(round((b - a) / 0.62)):
        put(a + 0.62 * i + 0.12, a + 0.62 * i + 0.40, height - 0.50, height - 0.16, 0.02, 0.10, darker(brick, 0.9), 'Brick')
    for i in range(len(plan) + 1):
        at = min(max(a + wide * i, a + 0.28), b - 0.28)
        # A hair lower than the posts of gates, which may stand before it.
        put(at - 0.28, at + 0.28, 0.62, height - 0.62, 0.02, 0.115, darker(brick, 0.93), 'Brick')
        put(at - 0.34, at + 0.34, 0, 0.74, 0.02, 0.14, STONE, 'Concrete')
    top = min(height - (2.2 if name else 1.3), 4.7)
    for i, kind in enumerate(plan):
        at = a + wide * (i + 0.5)
        if kind in 'WG':
            steel_window(put, at, min(wide * 0.30, 1.35), 2.75 if kind == 'G' else 1.75, top, brick, frame, lit=i % 4 == 2)
        elif kind == 'D':
            roller_door(t, side, sides, put, at, min(wide * GATE, WIDEST), min(3.3, top), doors, str(first))
            gear.lamp(put, at, min(3.3, top) + 0.55)
            first += 1
    if name:
        name_band(t, side, sides, put, (a + b) / 2, height - 1.62, 0.72, name, ground, off=0.12)


def steel_shed(t, side, sides, a, b, height, plan, tint, trim=WHITE, doors='#B59C70', first=1, name=''):
    """Corrugated sheets on a foot of concrete, with a band of dull glass below the gutter. The plan is as that of a hall."""
    _, put = wall(t, side, *sides)
    wide = (b - a) / len(plan)
    for i in range(len(plan)):
        put(a + wide * i, a + wide * (i + 1), 0.9, height, 0, 0.04, tint, 'Metal')
    feet(put, plan, a, wide, 0.9, 0.09, '#A8A297', 'Concrete')
    put(a, b, height - 1.5, height - 0.62, 0.04 + PAINT, 0.04 + PAINT, '#8FA6AA', 'Glass')
    for i in range(round((b - a) / 1.1) + 1):
        at = a + (b - a) * i / round((b - a) / 1.1)
        put(at - 0.025, at + 0.025, height - 1.5, height - 0.62, 0.06, 0.06, trim)
    put(a, b, height - 1.56, height - 1.48, 0.04, 0.09, trim), put(a, b, height - 0.64, height - 0.56, 0.04, 0.09, trim)
    # The gutter, and rust where it drips.
    put(a, b, height - 0.10, height + 0.08, -0.2, 0.24, trim)
    for i in range(len(plan) + 1):
        at = min(max(a + wide * i, a + 0.12), b - 0.12)
        put(at - 0.08, at + 0.08, 0, height, 0.03, 0.12, darker(tint, 0.72))
        if i < len(plan):
            rust(t, side, sides, at + 0.3, at + 1.9, height - 2.4, height - 1.58, 0.04 + PAINT * 2)
    for i, kind in enumerate(plan):
        at = a + wide * (i + 0.5)
        if kind == 'D':
            roller_door(t, side, sides, put, at, min(wide * GATE, WIDEST), 3.3, doors, str(first))
            gear.lamp(put, at, 3.9)
            first += 1
    if name:
        # On a board along the eaves.
        high, half = 0.78, width(name, 0.78) / 2 + 0.5
        at = (a + b) / 2
        put(at - half, at + half, height - 1.62, height - 0.34, 0.09, 0.15, darker(tint, 0.5))
        stencil(t, side, sides, at, height - 1.37, high, name, trim, 0.15 + PAINT)


def teeth(t, x0, x1, z0, z1, low, rise, count, along, tint):
    """A saw-tooth roof: steep panes that face one way along it, and slopes of sheet steel behind them."""
    for i in range(count):
        if along == 'z':
            a, b = z0 + (z1 - z0) * i / count, z0 + (z1 - z0) * (i + 1) / count
            t.shape('Metal', x0, x1, low, low + rise, a, b, tint, top=(1, 0.03), lean=(0, (b - a) * 0.47))
            t.shape('Glass', x0 + 0.3, x1 - 0.3, low + 0.3, low + rise - 0.25, b + 0.012, b + 0.012, '#A9C0C6')
        else:
            a, b = x0 + (x1 - x0) * i / count, x0 + (x1 - x0) * (i + 1) / count
            t.shape('Metal', a, b, low, low + rise, z0, z1, tint, top=(0.03, 1), lean=((b - a) * 0.47, 0))
            t.shape('Glass', b + 0.012, b + 0.012, low + 0.3, low + rise - 0.25, z0 + 0.3, z1 - 0.3, '#A9C0C6')


def gable_roof(t, x0, x1, z0, z1, low, rise, along, tint, wall):
    """Two slopes of sheet steel over a wall that ends in a point. `along` is the way of its ridge."""
    over = 0.35
    if along == 'x':
        t.shape('Metal', x0, x1, low, low + rise, z0, z1, wall, top=(1, 0.02))
        half, middle = (z1 - z0) / 2, (z0 + z1) / 2
    else:
        t.shape('Metal', x0, x1, low, low + rise, z0, z1, wall, top=(0.02, 1))
        half, middle = (x1 - x0) / 2, (x0 + x1) / 2
    lean, long = math.degrees(math.atan2(rise, half)), math.hypot(rise, half) + over
    for way in (-1, 1):
        out = math.cos(math.radians(lean)) * long / 2
        y = low + rise - math.sin(math.radians(lean)) * long / 2 + 0.06
        if along == 'x':
            t.shape('Metal', x0 - over, x1 + over, y - 0.05, y + 0.05, middle + way * out - long / 2, middle + way * out + long / 2, tint,
                    angles=(lean * way, 0, 0))
        else:
            t.shape('Metal', middle + way * out - long / 2, middle + way * out + long / 2, y - 0.05, y + 0.05, z0 - over, z1 + over, tint,
                    angles=(0, 0, -lean * way))


def clock(put, at, y, size, right, face=WHITE):
    """Shows twenty past six. Right is the way along the wall that is right for who looks at it: 1 or -1."""
    put(at - size, at + size, y - size, y + size, 0, 0.06, darker(face, 0.8))
    ring(put, at, y, size * 2.1, size * 2.1, size * 0.16, 0.06, 0.14, ('#2F4F72',), 12)
    # Wedges that meet in the middle.
    ring(put, at, y, size * 1.9, size * 1.9, size * 0.933, 0.06 + PAINT, 0.06 + PAINT, (face,), 12)
    for i in range(12):
        u, v = right * math.sin(math.pi * i / 6) * size * 0.78, math.cos(math.pi * i / 6) * size * 0.78
        put(at + u - size * 0.035, at + u + size * 0.035, y + v - size * 0.10, y + v + size * 0.10, 0.06 + PAINT * 3, 0.06 + PAINT * 3,
            IRON, turn=-30 * i * right)
    for long, wide, turn in ((0.46, 0.10, 190), (0.74, 0.07, 120)):
        u, v = right * math.sin(math.radians(turn)) * size * long / 2, math.cos(math.radians(turn)) * size * long / 2
        put(at + u - size * wide / 2, at + u + size * wide / 2, y + v - size * long / 2, y + v + size * long / 2, 0.06 + PAINT * 4,
            0.06 + PAINT * 4, IRON, turn=-turn * right)


def boards(t, side, sides, height, tint, trim=WHITE, foot=0.5):
    """Boards over each other, with white corners."""
    length, put = wall(t, side, *sides)
    put(0, length, foot, height, 0, 0.03, tint, 'Wood'), put(0, length, 0, foot, 0, 0.06, '#8C8880', 'Concrete')
    for a, b in ((-0.03, 0.16), (length - 0.16, length + 0.03)):
        put(a, b, foot, height, 0.0, 0.06, trim)
    put(0, length, height - 0.3, height + 0.06, 0, 0.14, trim)
    return length, put


def sash(put, at, half, low, high, trim=WHITE, lit=False):
    """A plain window with six panes."""
    put(at - half - 0.11, at + half + 0.11, low - 0.11, high + 0.13, 0.03, 0.075, trim)
    put(at - half - 0.18, at + half + 0.18, low - 0.16, low - 0.09, 0.03, 0.14, trim)
    put(at - half, at + half, low, high, 0.075 + PAINT, 0.075 + PAINT, WARM if lit else GLASS, 'Glass')
    for a in (-half / 3, half / 3):
        put(at + a - 0.014, at + a + 0.014, low, high, 0.075 + PAINT * 3, 0.075 + PAINT * 3, trim)
    put(at - half, at + half, (low + high) / 2 - 0.025, (low + high) / 2 + 0.025, 0.075 + PAINT * 3, 0.075 + PAINT * 3, trim)


def panel_door(put, at, tint, high=2.15):
    put(at - 0.62, at + 0.62, 0, high + 0.14, 0, 0.09, WHITE), put(at - 0.48, at + 0.48, 0.05, high, 0.09, 0.11, tint, 'Wood')
    for low, up in ((0.22, 0.95), (1.1, high - 0.15)):
        for a in (-0.36, 0.05):
            put(at + a, at + a + 0.31, low, up, 0.11 + PAINT, 0.11 + PAINT, darker(tint, 0.8) if low < 1 else GLASS,
                'Plaster' if low < 1 else 'Glass')
    put(at + 0.36, at + 0.42, 0.98, 1.10, 0.11, 0.145, '#C9A24A')
