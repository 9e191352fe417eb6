"""What guns share: sights, ports and controls, names, stocks, muzzles. The grip is at the origin, z leads to the muzzle."""

from colours import darker
from letters import GAP, LETTERS, ROUND, rounded, strokes
from parts import (BLACK, BLACKENED, CALM, DARK, GLASS, GUNMETAL, LINE, POLYMER, RUBBER, SILVER, STEEL, WHITE, box, cheek, pins, pipe,
                   post, ribs, ring, wire)
from shapes import block, plate, tube


def ejector(z, y, half, length=0.058, high=0.020):
    """The port on the right, with the bolt in it."""
    return [
        box(z, z + length, y - high / 2, y + high / 2, 0.003, BLACK, 0, x=half, last=1),
        box(z + 0.006, z + length - 0.010, y - high / 2 + 0.003, y + high / 2 - 0.003, 0.005, SILVER, 0, x=half,
            last=0),
        box(z - 0.004, z + length + 0.004, y - high / 2 - 0.004, y - high / 2, 0.005, DARK, 0, x=half, last=0)
    ]


def controls(half, z=0.0, y=0.060):
    """What a thumb finds on the left: the lever for the kind of fire, the catch of the bolt, pins."""
    return [
        tube([(0, 0.0065, 0.0065), (0.004, 0.006, 0.006)], (-half, y, z), STEEL, (0, -90, 0), 8, last=0),
        block((0.004, 0.006, 0.024), (-half - 0.003, y + 0.002, z + 0.010), STEEL, 0.001, (-12, 0, 0), last=0),
        plate(0.004, [(0.064, y - 0.010), (0.072, y - 0.012), (0.078, y + 0.014), (0.068, y + 0.016)],
              (-half - 0.001, 0, 0),
              STEEL,
              last=0)
    ] + pins(half, ((z - 0.026, y - 0.003), (0.052, y - 0.012), (0.130, y + 0.002))) + engraved(half, z, y)


# Of engraved strokes, for each metre of their height; and what fills them.
THIN, PAINT = 0.10, '#969C9E'


def letter(sign):
    """Its lines as closed outlines, 1 high; what is round has a cut that leads into its middle."""
    wide, lines = LETTERS[sign]
    for line in filter(None, lines.split('|')):
        points = [(THIN / 2 + int(word[-2], 16) / 10 * (wide - THIN), THIN / 2 + int(word[-1], 16) / 10 * (1 - THIN), word[0] == '~')
                  for word in line.split()]
        pieces = list(strokes(rounded(points, ROUND, 2), THIN))
        one, other = [piece[0] for piece in pieces], [piece[3] for piece in pieces]
        is_closed = points[0][:2] == points[-1][:2]
        outline = one + one[:1] + other[:1] + other[::-1] if is_closed else one + [pieces[-1][1], pieces[-1][2]] + other[::-1]
        # Slanted strokes end where the letter does.
        yield [(x, min(max(y, 0), 1)) for x, y in outline]


def label(text, half, z, y, high=0.0075, ground=GUNMETAL):
    """Engraved on the left side, read from the muzzle to the stock; it begins at z, with its foot at y. Deep lines are dark, and
    their lower edges catch the light; on black metal they are filled with paint."""
    deep = PAINT if ground == BLACKENED else darker(ground, 0.36)
    # Wide, since one looks along them.
    parts, wide = [], high * 1.90
    for sign in text:
        for outline in letter(sign):
            for out, down, colour, pattern in ((0.0005, 0.07, darker(ground, 1.12), CALM), (0.0008, 0, deep, LINE)):
                line = [(z - u * wide, y + (v - down) * high) for u, v in outline]
                parts.append(plate(0.0006, line, (0.0003 - half - out, 0, 0), colour, pattern=pattern, last=-1))
        z -= (LETTERS[sign][0] + GAP * 1.3) * wide
    return parts


def lips(half, z0, z1, low, high, colour=GUNMETAL):
    """Edges of a receiver that stand out along its sides, below and above what is flat."""
    return [
        box(z0, z1, y, y + 0.0042, (half + 0.0011) * 2, colour, 0.0010, LINE, last=0) for y in (low, high - 0.0042)
    ]


def milled(half, z0, z1, y0, y1, colour=GUNMETAL):
    """A pocket that was cut into the left side to save weight: its upper edge shades it, its lower one catches the light. Only
    the holder comes so near."""
    side = -half - 0.0002
    slant = (y1 - y0) * 0.35
    floor = [(z0 + slant, y0), (z1, y0), (z1 - slant, y1), (z0, y1)]
    return [
        plate(0.0006, floor, (side, 0, 0), colour, pattern=CALM, last=-1),
        box(z0, z1 - slant, y1 - 0.0012, y1, 0.0010, RUBBER, 0, x=side, last=-1),
        box(z0 + slant, z1, y0, y0 + 0.0010, 0.0012, STEEL, 0, LINE, side, -1)
    ]


def selector(half, z, y):
    """A short lever for the kind of fire, with what it points at. Only the holder comes so near."""
    side = -half - 0.0002
    return [
        tube([(0, 0.0070, 0.0070), (0.0030, 0.0066, 0.0066)], (-half, y, z), STEEL, (0, -90, 0), 12, last=-1),
        tube([(0, 0.0026, 0.0026), (0.0036, 0.0024, 0.0024)], (-half, y, z), RUBBER, (0, -90, 0), 8, last=-1),
        block((0.0030, 0.0052, 0.0200), (-half - 0.0022, y + 0.0016, z + 0.0110), STEEL, 0.0010, (-8, 0, 0), last=-1),
        tube([(0, 0.0014, 0.0014), (0.0003, 0.0014, 0.0014)], (side, y + 0.0065, z + 0.0265), WHITE, (0, -90, 0), 8, last=-1),
        tube([(0, 0.0014, 0.0014), (0.0003, 0.0014, 0.0014)], (side, y - 0.0015, z + 0.0275), '#D2452F', (0, -90, 0), 8, last=-1)
    ]


def engraved(half, z, y):
    """What the lever on the left side points at."""
    side = -half - 0.0002
    return [
        box(z - 0.0125, z - 0.0095, y + 0.006, y + 0.009, 0.0006, WHITE, 0, x=side, last=0),
        box(z + 0.0235, z + 0.0265, y + 0.009, y + 0.012, 0.0006, '#D2452F', 0, x=side, last=0)
    ]


def front_post(z, y, high):
    """A post between two ears."""
    return [box(z - 0.012, z + 0.012, y, y + high * 0.45, 0.016, BLACK, 0.002), post(z, y + high * 0.4, high * 0.62)] + [
        plate(0.003, [(z - 0.010, y + high * 0.4), (z + 0.010, y + high * 0.4), (z + 0.006, y + high * 1.06),
                      (z - 0.006, y + high * 1.06)], (s * 0.0085, 0, 0),
              BLACK,
              last=1) for s in (-1, 1)
    ]


def rear_notch(z, y, wide, high):
    """A leaf with a notch, and the two dots beside it."""
    return [box(z, z + 0.010, y, y + high * 0.55, wide, BLACK, 0.0015)] + [
        box(z, z + 0.008, y + high * 0.4, y + high, wide * 0.34, BLACK, 0, x=s * wide * 0.33, last=1) for s in (-1, 1)
    ] + [
        box(z - 0.0008, z, y + high * 0.50, y + high * 0.50 + 0.0030, 0.0030, WHITE, 0, x=s * wide * 0.33, last=0)
        for s in (-1, 1)
    ]


def rear_peep(z, y):
    """A ring to look through."""
    return [
        box(z - 0.012, z + 0.012, y, y + 0.007, 0.022, BLACK, 0.002),
        ring(0.0078, 0.0034, 0.006, (0, y + 0.0140, z), BLACK, 14)
    ] + [
        plate(0.003, [(z - 0.008, y), (z + 0.010, y), (z + 0.004, y + 0.024), (z - 0.004, y + 0.024)],
              (s * 0.0125, 0, 0),
              BLACK,
              last=0) for s in (-1, 1)
    ]


def bolt(length=0.056):
    """Seen through the port and moved by its handle."""
    return [
        box(-length / 2, length / 2, -0.007, 0.007, 0.005, SILVER, 0.001),
        tube([(0, 0.0048, 0.0048), (0.020, 0.0042, 0.0042), (0.024, 0.006, 0.006), (0.030, 0.005, 0.005)],
             (0.002, 0, length / 2 - 0.008),
             STEEL, (0, 90, 0),
             8,
             last=1)
    ]


def brake(z, y, radius=0.0125, length=0.045, slots=3):
    return [
        tube([(z, radius * 0.9, radius * 0.9), (z + 0.004, radius, radius), (z + length, radius, radius),
              (z + length + 0.002, radius * 0.8, radius * 0.8)], (0, y, 0),
             BLACK,
             sides=10)
    ] + [
        box(z + length * (i + 0.6) / (slots + 0.6),
            z + length * (i + 0.6) / (slots + 0.6) + 0.005,
            y - 0.004,
            y + 0.004,
            radius * 2 + 0.001,
            RUBBER,
            0,
            last=0) for i in range(slots)
    ] + [
        tube([(z + length + 0.002, 0.005, 0.005), (z + length + 0.0026, 0.005, 0.005)], (0, y, 0),
             RUBBER,
             sides=8,
             last=0)
    ]


def wooden_stock(colour, drop=0.0):
    return [
        plate(0.034, [(-0.066, 0.048), (-0.070, 0.090), (-0.120, 0.088), (-0.190, 0.078 - drop), (-0.328, 0.072 - drop),
                      (-0.334, -0.046 - drop), (-0.312, -0.048 - drop), (-0.180, 0.018 - drop), (-0.105, 0.040)],
              colour=colour,
              bevel=0.012,
              pattern=1),
        box(-0.343, -0.331, -0.048 - drop, 0.073 - drop, 0.032, STEEL, 0.004),
        box(-0.082, -0.060, 0.046, 0.093, 0.030, GUNMETAL, 0.004),
        tube([(0, 0.006, 0.006), (0.003, 0.006, 0.006)], (-0.0165, 0.020 - drop, -0.262), STEEL, (0, -90, 0), 8, last=0)
    ]


def sliding_stock(colour=POLYMER):
    """On a tube, with a lever and a pad of rubber."""
    return [
        {**pipe(-0.235, -0.070, 0.080, 0.0145, BLACKENED, sides=10), 'pattern': CALM},
        *[box(-0.110 - 0.022 * i, -0.104 - 0.022 * i, 0.064, 0.068, 0.012, RUBBER, 0, last=0) for i in range(3)],
        plate(0.036, [(-0.160, 0.058), (-0.152, 0.098), (-0.170, 0.107), (-0.278, 0.107), (-0.292, 0.100),
                      (-0.292, -0.010), (-0.272, -0.014), (-0.246, 0.030), (-0.205, 0.048)],
              colour=colour,
              bevel=0.010,
              pattern=1),
        plate(0.040, [(-0.186, 0.066), (-0.186, 0.074), (-0.270, 0.074), (-0.270, 0.020), (-0.262, 0.020),
                      (-0.258, 0.062)],
              colour=BLACK,
              last=0),
        box(-0.302, -0.289, -0.014, 0.108, 0.034, RUBBER, 0.005), *ribs(-0.3025, 0.0, 0.100, 8),
        *cheek(-0.266, -0.180, 0.107, 0.016, 9), *pins(0.0182, ((-0.200, 0.090), (-0.266, 0.090)))
    ]


def fixed_stock(colour=POLYMER):
    return [
        plate(0.034, [(-0.068, 0.050), (-0.072, 0.097), (-0.096, 0.101), (-0.318, 0.101), (-0.326, -0.022),
                      (-0.300, -0.024), (-0.190, 0.034), (-0.110, 0.046)],
              colour=colour,
              bevel=0.011,
              pattern=1),
        box(-0.336, -0.322, -0.024, 0.104, 0.034, RUBBER, 0.005), *ribs(-0.3365, -0.012, 0.094, 8),
        box(-0.092, -0.078, 0.048, 0.101, 0.037, BLACK, 0.004), *cheek(-0.230, -0.112, 0.101, 0.014, 13),
        *pins(0.0172, ((-0.130, 0.076), (-0.296, 0.050))),
        wire([(-0.262, -0.008), (-0.268, -0.024), (-0.286, -0.026)], 0.003, 0.012, STEEL)
    ]


def glass(z, radius):
    """A coated lens, which bulges and so mirrors all that is behind its holder, in a bright thin ring."""
    bulge = [(-0.0075, 0.04), (-0.0072, 0.25), (-0.0060, 0.48), (-0.0040, 0.70), (-0.0015, 0.88), (0.0006, 0.97)]
    return [
        tube([(0, radius, radius), (0.001, radius * 0.98, radius * 0.98)], (0, 0, z), DARK, sides=28),
        tube([(deep, radius * share, radius * share) for deep, share in bulge], (0, 0, z), GLASS, sides=28),
        ring(radius * 0.985, radius * 0.05, 0.002, (0, 0, z - 0.001), STEEL, 28, last=0)
    ]
