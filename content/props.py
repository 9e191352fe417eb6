"""What stands around in the town: palms, pots, fruit, barrels."""
import math
import random

from shapes import block, tube


def bags():
    parts = []
    for row, (count, y) in enumerate(((4, 0.11), (4, 0.31), (3, 0.51))):
        for i in range(count):
            x = (i - (count - 1) / 2) * 0.42
            parts.append(
                tube([(-0.22, 0.06, 0.05), (-0.16, 0.16, 0.105), (0.16, 0.16, 0.105), (0.22, 0.06, 0.05)], (x, y, 0),
                     '#C9B184' if (i + row) % 2 else '#BDA478', (0, 90 + (i * 7 + row * 5) % 9 - 4, 0),
                     10,
                     0.35,
                     pattern=0.45))
    return parts


def palm():
    """Its trunk is rough with the feet of old leaves, ring over ring, each with a lip over the dark of the next one."""
    chance, rings = random.Random(5), []

    def ring(y, wide, shades):
        """It bends to one side, further up more. No ring is quite round, or of one colour."""
        across = 0.0578 * y * y
        points = [(across + wide * chance.uniform(0.96, 1.04) * math.cos(a), wide * chance.uniform(0.96, 1.04) * math.sin(a),
                   y + chance.uniform(-0.02, 0.02)) for a in (math.pi * (i + 0.5) / 4 for i in range(8))]
        rings.append({'points': points, 'colours': [chance.choice(shades) for _ in points]})

    count = 17
    for i in range(count):
        low, high = (3.62 * (k / count)**0.94 for k in (i, i + 1))
        wide = 0.166 - 0.0035 * i + 0.07 * 0.35**i
        ring(low, wide * 0.94, ('#7B6046', '#86694C', '#6E553E'))
        ring(low + (high - low) * 0.80, wide + 0.010, ('#CBAE85', '#BFA27A', '#D6BA92'))
    top = 0.0129 * 64, 3.80, 0
    return [
        {'form': 'Tube', 'rings': rings, 'position': (0, 0, 0), 'angles': (-90, 0, 0), 'sides': 8, 'pattern': 0.2, 'capped': False},
        tube([(-0.30, 0.12, 0.12), (-0.02, 0.21, 0.21), (0.22, 0.10, 0.10)], top, '#A88C5C', (-90, 0, 0), 6, pattern=0.1)
    ]


def pot():
    """Of clay, filled with earth."""
    return [
        tube([(0, 0.11, 0.11), (0.24, 0.172, 0.172), (0.25, 0.19, 0.19), (0.31, 0.19, 0.19), (0.285, 0.155, 0.155)], (0, 0, 0),
             '#B5694A', (-90, 0, 0), 8, pattern=0.3)
    ]


def fruit(colour, other):
    """In a flat box, of which nobody sees the bottom."""
    parts = [block((0.52, 0.13, 0.02), (0, 0.07, z), '#B98D5C', pattern=0.2) for z in (-0.18, 0.18)]
    parts += [block((0.02, 0.13, 0.34), (x, 0.07, 0), '#A67C4E', pattern=0.2) for x in (-0.25, 0.25)]
    for i in range(8):
        x, z = -0.175 + 0.117 * (i % 4), -0.082 + 0.164 * (i // 4)
        # Only what shows above the rim.
        parts.append({**tube([(0, 0.080, 0.080), (0.045, 0.062, 0.062), (0.072, 0.0005, 0.0005)],
                             (x + 0.03 * (i // 4) - 0.015, 0.10 + 0.015 * (i * 7 % 3), z), colour if i % 5 else other, (-90, 0, 0), 5),
                      'capped': False})
    return parts


def tyres():
    return [{
        **tube([(0, 0.22, 0.22), (0.02, 0.32, 0.32), (0.10, 0.345, 0.345), (0.18, 0.32, 0.32), (0.20, 0.22, 0.22),
                (0.16, 0.19, 0.19), (0.04, 0.19, 0.19)], (0.03 * (i % 2), 0.20 * i, 0.02 * i),
               '#2C2D2E', (-90, 0, 0),
               14,
               pattern=0.5), 'capped':
            False
    } for i in range(3)]


def dome():
    """On a tower: glazed, on a ring of stone, with gilded balls on its top."""
    return [
        tube([(0, 1.28, 1.28), (0.22, 1.34, 1.34), (0.26, 1.24, 1.24)], (0, 0, 0), '#EADFC8', (-90, 0, 0), 12, pattern=0.3),
        tube([(0.24, 1.16, 1.16), (0.55, 1.25, 1.25), (0.90, 1.20, 1.20), (1.25, 0.98, 0.98), (1.55, 0.62, 0.62), (1.86, 0.16, 0.16)], (0, 0, 0),
             '#4F9C96', (-90, 0, 0), 12, pattern=0.12),
        *(tube([(0, 0.03, 0.03), (size, size, size), (2 * size, 0.03, 0.03)], (0, y, 0), '#D9A63E', (-90, 0, 0), 5) for y, size in ((1.82, 0.14), (2.08, 0.08)))
    ]


def barrel(colour, band, rust):
    """Dented and rusty at both ends; in no colour that a team wears."""
    def wall(low, high, tint, *between):
        return {**tube([(low, 0.29, 0.29), *between, (high, 0.29, 0.29)], (0, 0, 0), tint, (-90, 0, 0), 14, pattern=0.1), 'capped': False}

    return [
        tube([(0, 0.285, 0.285), (0.03, 0.302, 0.302), (0.07, 0.29, 0.29)], (0, 0, 0), rust, (-90, 0, 0), 14),
        wall(0.07, 0.60, colour, (0.30, 0.29, 0.29), (0.32, 0.305, 0.305), (0.34, 0.29, 0.29)),
        wall(0.60, 0.64, band, (0.62, 0.305, 0.305)), wall(0.64, 0.89, colour),
        tube([(0.89, 0.29, 0.29), (0.91, 0.302, 0.302), (0.94, 0.292, 0.292), (0.94, 0.268, 0.268), (0.925, 0.262, 0.262)], (0, 0, 0), rust,
             (-90, 0, 0), 14),
        tube([(0.925, 0.045, 0.045), (0.945, 0.040, 0.040)], (0.15, 0, 0), '#8D8F8C', (-90, 0, 0), 6)
    ]


def lamp():
    return [
        tube([(0, 0.10, 0.10), (0.25, 0.08, 0.08), (0.3, 0.045, 0.045), (3.2, 0.035, 0.035)], (0, 0, 0), '#3C4248',
             (-90, 0, 0), 8),
        block((0.5, 0.05, 0.05), (0.2, 3.2, 0), '#3C4248', 0.01),
        tube([(0, 0.16, 0.16), (0.16, 0.09, 0.09)], (0.4, 3.0, 0), '#3C4248', (-90, 0, 0), 8),
        tube([(0, 0.08, 0.08), (0.06, 0.11, 0.11)], (0.4, 2.94, 0), '#FFF0C0', (-90, 0, 0), 8)
    ]


# What stands around, what bullets find it made of, and what it looks like.
PAINTED, WOVEN = 'Weapons/Material', 'Characters/Cloth'
PROPS = {
    'Palm': (palm, 'Wood', WOVEN),
    'BarrelGreen': (lambda: barrel('#5F7049', '#C9BF9F', '#6E4A34'), 'Metal', PAINTED),
    'BarrelSteel': (lambda: barrel('#75746B', '#8A5C3C', '#7A5238'), 'Metal', PAINTED),
    'Sandbags': (bags, 'Ground', WOVEN),
    'Lamp': (lamp, 'Metal', PAINTED),
    'Pot': (pot, 'Tile', WOVEN),
    'FruitRed': (lambda: fruit('#B9402F', '#D98A3A'), 'Wood', WOVEN),
    'FruitGreen': (lambda: fruit('#7E9E3C', '#A9B84A'), 'Wood', WOVEN),
    'FruitYellow': (lambda: fruit('#DDA035', '#C9752E'), 'Wood', WOVEN),
    'Tyres': (tyres, 'Ground', WOVEN),
    'Dome': (dome, 'Metal', WOVEN)
}
