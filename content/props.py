"""What stands around in the town: palms, pots, fruit, barrels."""
import math

from shapes import block, tube


def bags(light='#C9B184', dark='#BDA478'):
    parts = []
    for row, (count, y) in enumerate(((4, 0.11), (4, 0.31), (3, 0.51))):
        for i in range(count):
            x = (i - (count - 1) / 2) * 0.42
            parts.append(
                tube([(-0.22, 0.06, 0.05), (-0.16, 0.16, 0.105), (0.16, 0.16, 0.105), (0.22, 0.06, 0.05)], (x, y, 0),
                     light if (i + row) % 2 else dark, (0, 90 + (i * 7 + row * 5) % 9 - 4, 0),
                     10,
                     0.35,
                     pattern=0.45))
    return parts


def palm():
    """Its trunk is rough with the feet of old leaves, ring over ring; those that fell last are left below the crown."""
    trunk = []
    for i in range(10):
        low, high, wide = 0.38 * i - 0.03, 0.38 * (i + 1), 0.172 - 0.0077 * i
        # It bends to one side, further up more, and stands on a thick foot.
        foot = 0.09 if i == 0 else 0
        trunk.append({**tube([(low, wide + foot, wide + foot, 0.0578 * low * low, 0), (high, wide + 0.022, wide + 0.022, 0.0578 * high * high, 0)], (0, 0, 0),
                             ('#A47F56', '#98744D', '#AD8960')[i % 3], (-90, 0, 0), 6, pattern=0.3), 'capped': False})
    top = (0.0129 * 64, 3.80, 0)
    feet = [tube([(0, 0.055, 0.03), (0.34, 0.035, 0.02)], (top[0] + 0.13 * math.cos(a), 3.46 + 0.07 * (k % 2), 0.13 * math.sin(a)), '#A5824F', (-72, 90 - math.degrees(a), 0), 3, pattern=0.5, last=0)
            for k, a in enumerate(2 * math.pi * k / 7 for k in range(7))]
    return [
        *trunk,
        tube([(-0.30, 0.13, 0.13), (0, 0.21, 0.21), (0.22, 0.10, 0.10)], top, '#8A7444', (-90, 0, 0), 6, pattern=0.5), *feet
    ]


def pot():
    """Of clay, filled with earth."""
    return [
        tube([(0, 0.11, 0.11), (0.22, 0.17, 0.17), (0.26, 0.19, 0.19), (0.31, 0.19, 0.19), (0.31, 0.155, 0.155), (0.27, 0.15, 0.15)], (0, 0, 0),
             '#B5694A', (-90, 0, 0), 8, pattern=0.5)
    ]


def fruit(colour, other):
    """In a flat box."""
    parts = [block((0.52, 0.03, 0.38), (0, 0.02, 0), '#A67C4E', pattern=0.6)]
    parts += [block((0.52, 0.13, 0.02), (0, 0.07, z), '#B98D5C', pattern=0.6) for z in (-0.18, 0.18)]
    parts += [block((0.02, 0.13, 0.38), (x, 0.07, 0), '#B98D5C', pattern=0.6) for x in (-0.25, 0.25)]
    for i in range(12):
        x, z = -0.18 + 0.12 * (i % 4), -0.11 + 0.11 * (i // 4)
        parts.append(
            tube([(-0.05, 0.026, 0.026), (0.004, 0.060, 0.060),
                  (0.052, 0.022, 0.022)], (x + 0.03 * (i // 4 % 2) - 0.015, 0.105 + 0.018 * ((i * 7) % 3), z),
                 colour if i % 5 else other, (-90, 0, 0), 5))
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


def barrel(colour):
    return [
        tube([(0, 0.285, 0.285), (0.03, 0.30, 0.30), (0.30, 0.29, 0.29), (0.32, 0.305, 0.305), (0.34, 0.29, 0.29),
              (0.60, 0.29, 0.29), (0.62, 0.305, 0.305), (0.64, 0.29, 0.29), (0.91, 0.30, 0.30), (0.94, 0.285, 0.285)],
             (0, 0, 0), colour, (-90, 0, 0), 16),
        # Its lid lies deeper than the rim.
        tube([(0.935, 0.262, 0.262), (0.946, 0.262, 0.262)], (0, 0, 0), '#2E3234', (-90, 0, 0), 16, last=1),
        tube([(0.945, 0.045, 0.045), (0.962, 0.040, 0.040)], (0.15, 0, 0), '#8D8F8C', (-90, 0, 0), 8, last=0),
        tube([(0.40, 0.292, 0.292), (0.54, 0.292, 0.292)], (0, 0, 0), '#D8D2C2', (-90, 0, 0), 16, last=1)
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
    'BarrelRed': (lambda: barrel('#B84A36'), 'Metal', PAINTED),
    'BarrelBlue': (lambda: barrel('#3B7488'), 'Metal', PAINTED),
    'Sandbags': (bags, 'Ground', WOVEN),
    'Lamp': (lamp, 'Metal', PAINTED),
    'Pot': (pot, 'Tile', WOVEN),
    'FruitRed': (lambda: fruit('#B9402F', '#D98A3A'), 'Wood', WOVEN),
    'FruitGreen': (lambda: fruit('#7E9E3C', '#A9B84A'), 'Wood', WOVEN),
    'FruitYellow': (lambda: fruit('#DDA035', '#C9752E'), 'Wood', WOVEN),
    'Tyres': (tyres, 'Ground', WOVEN),
    'Dome': (dome, 'Metal', WOVEN)
}
