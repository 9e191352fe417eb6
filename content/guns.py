"""Models of guns. The grip is at the origin, z leads to the muzzle; lengths are metres.

Each has what its holder sees from behind: sights, the rear of the bolt, the rail, the stock's top."""
import math

from parts import (BLACK, BLUED, BRASS, CASES, COPPER, DARK, GLASS, GREEN, GUNMETAL, NICKEL, OLIVE, POLYMER, RED, RUBBER, SAND,
                   SILVER, SMOKE, STEEL, TAN, WALNUT, WHITE, WOOD, Model, back_plate, box, cheek, curved, flat, grip, guard,
                   hoop, pins, pipe, post, rail, ribs, scope, slotted, wire)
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


def letters(half, y, start=0.084, size=1.0):
    """The maker's name, and a number below it."""
    side = -half - 0.0002
    return [
        box(start + size * (0.0044 * i),
            start + size * (0.0044 * i + (0.0030 if i % 4 else 0.0018)),
            y + 0.0075 * size,
            y + 0.0125 * size,
            0.0006,
            '#8D949C',
            0,
            x=side,
            last=0) for i in range(9) if i != 4
    ] + [
        box(start + size * 0.0034 * i,
            start + size * (0.0022 + 0.0034 * i),
            y + 0.0025 * size,
            y + 0.0055 * size,
            0.0006,
            '#737A82',
            0,
            x=side,
            last=0) for i in range(11) if i % 5 != 3
    ]


def engraved(half, z, y):
    """Small things that make a gun look made: letters, what the lever points at, and a seam."""
    side = -half - 0.0002
    return letters(half, y) + [
        box(z - 0.0125, z - 0.0095, y + 0.006, y + 0.009, 0.0006, WHITE, 0, x=side, last=0),
        box(z + 0.0235, z + 0.0265, y + 0.009, y + 0.012, 0.0006, '#D2452F', 0, x=side, last=0),
        box(-0.066, 0.140, y + 0.0165, y + 0.0177, 0.0006, RUBBER, 0, x=side, last=0)
    ]


def front_post(z, y, high):
    """A post between two ears."""
    return [box(z - 0.012, z + 0.012, y, y + high * 0.45, 0.016, BLACK, 0.002), post(z, y + high * 0.4, high * 0.62)] + [
        plate(0.003, [(z - 0.010, y + high * 0.4), (z + 0.010, y + high * 0.4), (z + 0.006, y + high * 1.06),
                      (z - 0.006, y + high * 1.06)], (s * 0.0085, 0, 0),
              BLACK,
              last=1) for s in (-1, 1)
    ]


def rear_notch(z, y, wide=0.022, high=0.010, colour=BLACK):
    """A leaf with a notch, and the two dots beside it."""
    return [box(z, z + 0.010, y, y + high * 0.55, wide, colour, 0.0015)] + [
        box(z, z + 0.008, y + high * 0.4, y + high, wide * 0.34, colour, 0, x=s * wide * 0.33, last=1) for s in (-1, 1)
    ] + [
        box(z - 0.0008, z, y + high * 0.50, y + high * 0.50 + 0.0030, 0.0030, WHITE, 0, x=s * wide * 0.33, last=0)
        for s in (-1, 1)
    ]


def rear_peep(z, y, colour=BLACK):
    """A ring to look through."""
    return [
        box(z - 0.012, z + 0.012, y, y + 0.007, 0.022, colour, 0.002),
        *hoop([(0.008 * math.cos(a * math.pi / 4), 0.008 * math.sin(a * math.pi / 4)) for a in range(8)], 0.0032, 0.005,
              (0, y + 0.014, z), colour)
    ] + [
        plate(0.003, [(z - 0.008, y), (z + 0.010, y), (z + 0.004, y + 0.024), (z - 0.004, y + 0.024)],
              (s * 0.0125, 0, 0),
              colour,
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
        pipe(-0.235, -0.070, 0.080, 0.0145, GUNMETAL, sides=10),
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


def carbine():
    """The short one with a rail from end to end."""
    return [
        # Upper and lower half, joined by pins, with a fence around the magazine's catch.
        plate(0.036, [(-0.070, 0.074), (-0.076, 0.096), (-0.066, 0.108), (0.188, 0.108), (0.196, 0.100), (0.196, 0.064),
                      (0.120, 0.070)],
              colour=GUNMETAL,
              bevel=0.006,
              pattern=1),
        plate(0.032, [(-0.070, 0.050), (-0.074, 0.074), (0.146, 0.074), (0.146, 0.030), (0.082, 0.026), (0.078, 0.042),
                      (0.000, 0.042)],
              colour=GUNMETAL,
              bevel=0.005,
              pattern=1),
        # The charging handle: what one sees first.
        box(-0.086, -0.070, 0.098, 0.106, 0.046, BLACK, 0.003),
        box(-0.092, -0.080, 0.097, 0.105, 0.014, STEEL, 0.002, x=-0.018, last=1),
        *grip(POLYMER, 0.030, grooves=True),
        *guard(0.018, 0.078, 0.044, GUNMETAL),
        *controls(0.0165),
        *ejector(0.062, 0.086, 0.0165),
        tube([(0, 0.010, 0.010), (0.018, 0.009, 0.009)], (0.016, 0.092, 0.020), DARK, (0, 130, 0), 8, last=1)
    ]


def m4():
    body = carbine() + sliding_stock() + [
        tube([(0.190, 0.024, 0.024), (0.200, 0.026, 0.026), (0.396, 0.025, 0.025), (0.402, 0.020, 0.020)],
             (0, 0.080, 0),
             POLYMER,
             sides=8,
             square=0.45,
             pattern=1), *slotted(0.215, 0.385, 0.080, 0.0255, 6), *rail(-0.060, 0.390, 0.108),
        *rail(0.225, 0.385, 0.0535, 0.018, under=True),
        pipe(0.395, 0.520, 0.080, 0.0080,
             DARK), *brake(0.515, 0.080, 0.0115, 0.042), *rear_peep(-0.040, 0.116), *front_post(0.372, 0.115, 0.026)
    ]
    return Model(body, (0, 0.080, 0.565),
                 Magazine1=((0, 0.034, 0.113), curved(0.150, 0.058, 0.030, POLYMER)),
                 Gunlock1=((0.0165, 0.086, 0.088), bolt())).mark(0.018, 0.088, (-0.038, 0.040, 0.125, 0.168), 0.028,
                                                                 (0.062, 0.110))


def m16():
    body = carbine() + fixed_stock() + [
        # A round front with ribs, wider towards the receiver.
        tube([(0.190, 0.030, 0.030), (0.200, 0.031, 0.031), (0.425, 0.023, 0.025), (0.432, 0.018, 0.020)],
             (0, 0.080, 0),
             POLYMER,
             sides=12,
             pattern=1),
        *[
            tube([(z, r, r), (z + 0.006, r, r)], (0, 0.080, 0), BLACK, sides=12, last=0)
            for z, r in ((0.215 + 0.022 * i, 0.0317 - 0.0007 * i) for i in range(9))
        ],
        pipe(0.425, 0.640, 0.080, 0.0078, DARK),
        *brake(0.632, 0.080, 0.0108, 0.040),
        # The handle that one carries it by holds the rear sight.
        plate(0.016, [(-0.058, 0.106), (-0.052, 0.134), (-0.040, 0.150), (0.092, 0.150), (0.108, 0.138), (0.130, 0.106),
                      (0.112, 0.106), (0.094, 0.132), (0.080, 0.138), (-0.024, 0.138), (-0.036, 0.130),
                      (-0.038, 0.106)],
              colour=GUNMETAL,
              bevel=0.003,
              pattern=1),
        *[
            plate(0.004, [(-0.052, 0.146), (-0.012, 0.146), (-0.016, 0.168), (-0.040, 0.170)], (s * 0.011, 0, 0),
                  GUNMETAL,
                  last=1) for s in (-1, 1)
        ],
        *hoop([(0.0055 * math.cos(a * math.pi / 4), 0.0055 * math.sin(a * math.pi / 4))
               for a in range(8)], 0.003, 0.004, (0, 0.160, -0.030), BLACK),
        tube([(0, 0.008, 0.008), (0.006, 0.008, 0.008)], (0.012, 0.160, -0.030), DARK, (0, 90, 0), 8, last=0),
        # The front sight stands on an arch.
        plate(0.012, [(0.430, 0.072), (0.462, 0.072), (0.452, 0.150), (0.442, 0.150)], colour=BLACK, bevel=0.002),
        post(0.447, 0.148, 0.016),
        *[
            plate(0.003, [(0.438, 0.146), (0.456, 0.146), (0.453, 0.170), (0.441, 0.170)], (s * 0.0075, 0, 0),
                  BLACK,
                  last=0) for s in (-1, 1)
        ],
    ]
    return Model(body, (0, 0.080, 0.680),
                 Magazine1=((0, 0.034, 0.113), curved(0.125, 0.058, 0.012, GUNMETAL)),
                 Gunlock1=((0.0165, 0.086, 0.088), bolt())).mark(0.018, 0.088, (-0.038, 0.040, 0.125, 0.168), 0.028,
                                                                 (0.062, 0.110))


def stamped(cover):
    """A pressed box with a cover over the spring, a lever on its right side and a handle on the bolt."""
    return [
        plate(0.034, [(-0.068, 0.046), (-0.072, 0.086), (0.190, 0.086), (0.196, 0.070), (0.196, 0.044), (0.150, 0.036),
                      (0.060, 0.038)],
              colour=GUNMETAL,
              bevel=0.004,
              pattern=1),
        tube([(-0.074, 0.010, 0.010), (-0.068, 0.0165, 0.022), (0.150, 0.0165, 0.022), (0.154, 0.014, 0.018)],
             (0, 0.086, 0),
             cover,
             sides=10,
             square=0.35,
             pattern=1),
        # Its ribs follow its round back.
        *[
            tube([(z, 0.0163, 0.0218), (z + 0.003, 0.0175, 0.0231), (z + 0.009, 0.0175, 0.0231), (z + 0.012, 0.0163, 0.0218)],
                 (0, 0.086, 0), cover, sides=10, square=0.35, last=0) for z in (-0.047 + 0.030 * i for i in range(6))
        ],
        # The button that holds the cover, and rivets.
        tube([(0, 0.006, 0.005), (0.008, 0.005, 0.004)], (0, 0.096, -0.082), SILVER, (0, 0, 0), 8, last=0),
        *pins(0.0172, ((-0.052, 0.058), (-0.030, 0.052), (0.030, 0.050), (0.082, 0.050), (0.142, 0.048), (0.160, 0.064),
                       (0.178, 0.052))),
        *ejector(0.055, 0.088, 0.0155, 0.070, 0.016),
        *guard(0.018, 0.078, 0.042, GUNMETAL),
        plate(0.003, [(0.010, 0.060), (0.070, 0.066), (0.110, 0.070), (0.110, 0.064), (0.070, 0.058), (0.010, 0.050)],
              (0.0185, 0, 0),
              STEEL,
              last=1),
        plate(0.008, [(0.076, 0.040), (0.086, 0.040), (0.090, 0.020), (0.084, 0.018)], colour=STEEL, last=1)
    ]


def akr():
    body = stamped(DARK) + wooden_stock(WOOD) + grip(WOOD, 0.030) + [
        # Wood below and above the gas pipe, with the ring that joins both.
        plate(0.046, [(0.196, 0.046), (0.200, 0.078), (0.330, 0.078), (0.336, 0.070), (0.334, 0.050), (0.300, 0.044),
                      (0.240, 0.040)],
              colour=WOOD,
              bevel=0.012,
              pattern=1),
        tube([(0.214, 0.014, 0.014), (0.220, 0.017, 0.016), (0.320, 0.016, 0.015), (0.326, 0.012, 0.012)],
             (0, 0.102, 0),
             WOOD,
             sides=10,
             square=0.2,
             pattern=1),
        *[box(0.236 + 0.030 * i, 0.250 + 0.030 * i, 0.082, 0.086, 0.040, RUBBER, 0, last=0) for i in range(3)],
        box(0.334, 0.346, 0.050, 0.116, 0.034, DARK, 0.005),
        box(0.190, 0.216, 0.066, 0.118, 0.028, DARK, 0.004),
        pipe(0.320, 0.420, 0.102, 0.0085, DARK),
        pipe(0.330, 0.560, 0.076, 0.0082, DARK),
        box(0.404, 0.428, 0.068, 0.114, 0.018, DARK, 0.004),
        pipe(0.345, 0.555, 0.060, 0.0026, STEEL, sides=6, last=0),
        # Its leaf, and the hooded post near the muzzle.
        plate(0.016, [(0.150, 0.112), (0.196, 0.120), (0.196, 0.116), (0.150, 0.108)], colour=STEEL, last=0),
        *rear_notch(0.146, 0.108, 0.020, 0.012),
        box(0.520, 0.546, 0.066, 0.090, 0.018, DARK, 0.004),
        plate(0.008, [(0.524, 0.088), (0.542, 0.088), (0.538, 0.112), (0.528, 0.112)], colour=DARK),
        post(0.533, 0.110, 0.016),
        *hoop([(0.009 * math.cos(a * math.pi / 5), 0.009 * math.sin(a * math.pi / 5))
               for a in range(-1, 7)], 0.0026, 0.010, (0, 0.120, 0.533), DARK, False),
        tube([(0.555, 0.0105, 0.0105), (0.592, 0.0105, 0.0105), (0.600, 0.006, 0.009, 0, -0.002)], (0, 0.076, 0),
             DARK,
             sides=10)
    ]
    return Model(body, (0, 0.076, 0.602),
                 Magazine1=((0, 0.036, 0.116), curved(0.180, 0.056, 0.078, GUNMETAL, ribbed=True)),
                 Gunlock1=((0.0155, 0.088, 0.086), bolt())).mark(0.0172, 0.066, (-0.050, 0.005, 0.060, 0.115), 0.024,
                                                                 (0.050, 0.160))


def akr12():
    body = stamped(GUNMETAL) + sliding_stock() + grip(POLYMER, 0.032, grooves=True) + [
        plate(0.046, [(0.196, 0.044), (0.200, 0.104), (0.352, 0.104), (0.362, 0.096), (0.362, 0.052), (0.352, 0.044)],
              colour=POLYMER,
              bevel=0.010,
              pattern=1), *slotted(0.215, 0.350, 0.076, 0.0232, 5), *rail(-0.060, 0.355, 0.109),
        *rail(0.220, 0.350, 0.045, 0.018, under=True),
        pipe(0.355, 0.535, 0.076, 0.0085, DARK),
        box(0.400, 0.428, 0.066, 0.112, 0.020, DARK, 0.004),
        pipe(0.350, 0.410, 0.102, 0.008,
             DARK), *brake(0.530, 0.076, 0.0135, 0.062, 4), *front_post(0.414, 0.110, 0.018)
    ]
    return Model(body, (0, 0.076, 0.596),
                 Magazine1=((0, 0.036, 0.116), curved(0.178, 0.056, 0.070, POLYMER, ribbed=True)),
                 Gunlock1=((0.0155, 0.088, 0.086), bolt())).mark(0.0172, 0.066, (-0.050, 0.005, 0.060, 0.115), 0.024,
                                                                 (0.050, 0.160))


def fal():
    """Long and straight, with wood and a thin barrel."""
    body = wooden_stock(WALNUT, -0.012) + grip(BLACK, 0.032) + [
        plate(0.034, [(-0.072, 0.052), (-0.078, 0.092), (-0.060, 0.106), (0.196, 0.106), (0.200, 0.050), (0.150, 0.036),
                      (0.070, 0.038)],
              colour=BLUED,
              bevel=0.005,
              pattern=1),
        *ejector(0.058, 0.088, 0.0165, 0.064),
        *guard(0.018, 0.078, 0.042, BLUED),
        *controls(0.0172, 0.006, 0.058),
        plate(0.044, [(0.200, 0.048), (0.202, 0.100), (0.420, 0.092), (0.426, 0.084), (0.424, 0.056), (0.410, 0.050)],
              colour=WALNUT,
              bevel=0.012,
              pattern=1),
        *[box(0.232 + 0.030 * i, 0.250 + 0.030 * i, 0.078, 0.085, 0.046, RUBBER, 0, last=0) for i in range(6)],
        pipe(0.415, 0.500, 0.098, 0.0080, BLUED),
        pipe(0.415, 0.650, 0.076, 0.0078, BLUED),
        box(0.478, 0.502, 0.068, 0.110, 0.018, BLUED, 0.004),
        *front_post(0.490, 0.108, 0.024),
        *brake(0.644, 0.076, 0.0105, 0.070, 5),
        # The folded handle, and a ring to look through.
        wire([(0.108, 0.112), (0.114, 0.124), (0.206, 0.120), (0.212, 0.108)], 0.008, 0.010, BLACK, last=1),
        *rear_peep(-0.040, 0.106)
    ]
    return Model(body, (0, 0.076, 0.716),
                 Magazine1=((0, 0.036, 0.110), curved(0.115, 0.070, 0.010, BLUED, ribbed=True)),
                 Gunlock1=((-0.0172, 0.092, 0.110), [
                     box(-0.008, 0.008, -0.004, 0.004, 0.004, STEEL, 0.001),
                     tube([(0, 0.006, 0.006), (0.020, 0.005, 0.005)], colour=STEEL, angles=(0, -90, 0), sides=8)
                 ])).mark(0.0172, 0.076, (-0.050, 0.030, 0.100, 0.150), 0.026, (0.056, 0.060))


def famas():
    body = [
        plate(0.044, [(-0.298, 0.108), (-0.302, 0.010), (-0.286, -0.012), (-0.210, -0.010), (-0.180, 0.022),
                      (-0.080, 0.034), (0.020, 0.040), (0.190, 0.046), (0.206, 0.062), (0.204, 0.092), (0.180, 0.100),
                      (-0.060, 0.104), (-0.120, 0.116), (-0.270, 0.116)],
              colour=POLYMER,
              bevel=0.012,
              pattern=1),
        # The cheek lies on a back of its own; below it the shell is joined in a seam, with ribs beside the magazine.
        plate(0.035, [(-0.284, 0.100), (-0.280, 0.119), (-0.118, 0.119), (-0.058, 0.107), (0.176, 0.103), (0.186, 0.094)],
              colour=GUNMETAL,
              bevel=0.006,
              pattern=1), *cheek(-0.262, -0.130, 0.119, 0.018, 13),
        box(-0.292, 0.196, 0.0500, 0.0514, 0.0445, RUBBER, 0, last=1),
        *[box(-0.100 + 0.013 * i, -0.094 + 0.013 * i, 0.040, 0.047, 0.0450, RUBBER, 0, last=0) for i in range(8)],
        # The long handle over the gun, from the cheek to the front.
        plate(0.022, [(-0.112, 0.108), (-0.096, 0.140), (-0.078, 0.154), (0.150, 0.154), (0.176, 0.140), (0.196, 0.098),
                      (0.176, 0.098), (0.160, 0.126), (0.146, 0.136), (-0.062, 0.138), (-0.078, 0.128),
                      (-0.088, 0.108)],
              colour=POLYMER,
              bevel=0.006,
              pattern=1),
        *[box(-0.040 + 0.036 * i, -0.018 + 0.036 * i, 0.142, 0.149, 0.0225, RUBBER, 0, last=0) for i in range(5)],
        *grip(POLYMER, 0.026),
        wire([(0.030, 0.040), (0.030, -0.045), (0.042, -0.056), (0.118, -0.050), (0.128, -0.036), (0.122, 0.042)],
             0.007, 0.016, POLYMER),
        plate(0.006, [(0.050, 0.040), (0.060, 0.040), (0.062, 0.018), (0.056, 0.012)], colour=STEEL, last=1),
        # Legs that lie along the sides.
        *[pipe(-0.050, 0.180, 0.082, 0.0045, STEEL, x=s * 0.026, sides=6, last=1) for s in (-1, 1)],
        *[box(0.172, 0.190, 0.074, 0.090, 0.008, BLACK, 0.002, x=s * 0.025, last=1) for s in (-1, 1)],
        # The port of left-handed shooters is closed.
        box(-0.196, -0.140, 0.060, 0.086, 0.0460, GUNMETAL, 0.003, last=1),
        box(-0.146, -0.138, 0.066, 0.080, 0.0475, STEEL, 0.001, last=0), *letters(0.0222, 0.066),
        *pins(0.0222, ((-0.240, 0.020), (-0.105, 0.056), (0.060, 0.060), (0.160, 0.066))),
        pipe(0.200, 0.400, 0.078, 0.0088, DARK),
        pipe(0.215, 0.250, 0.078, 0.0130, DARK),
        *[pipe(0.300 + 0.014 * i, 0.306 + 0.014 * i, 0.078, 0.0105, DARK, last=0) for i in range(5)],
        *brake(0.392, 0.078, 0.0120, 0.050),
        box(-0.314, -0.296, -0.004, 0.114, 0.040, RUBBER, 0.006),
        *ribs(-0.3145, 0.006, 0.104, 8)
    ]
    return Model(body, (0, 0.078, 0.446),
                 Magazine1=((0, 0.020, -0.140), curved(0.125, 0.058, 0.016, GUNMETAL)),
                 Gunlock1=((0, 0.118, 0.040), [
                     box(-0.012, 0.012, -0.012, 0.004, 0.010, STEEL, 0.002),
                     box(-0.007, 0.007, 0.002, 0.010, 0.026, STEEL, 0.002)
                 ])).mark(0.0222, 0.070, (-0.262, -0.228, 0.010, 0.100), 0.034, (0.064, -0.100))


def bolt_rifle(skin, stock, barrel, magazine, chassis):
    """The bolt's ball is beside the hand; the scope lies before the eye."""
    outline = [(-0.335, 0.092), (-0.318, 0.100), (-0.190, 0.100), (-0.170, 0.082), (-0.080, 0.070), (0.320, 0.072),
               (0.340, 0.064), (0.336, 0.046), (0.230, 0.036), (0.040, 0.034), (-0.060, 0.038), (-0.092, 0.024),
               (-0.110, -0.030), (-0.150, -0.038), (-0.160, 0.020), (-0.200, 0.026), (-0.240, -0.030),
               (-0.335, -0.038)] if chassis else [(-0.338, 0.074), (-0.310, 0.084), (-0.200, 0.086), (-0.110, 0.062),
                                                  (-0.060, 0.066), (0.350, 0.070), (0.366, 0.062), (0.360, 0.048),
                                                  (0.200, 0.036), (0.040, 0.034), (0.016, 0.012), (-0.040, 0.010),
                                                  (-0.120, 0.024), (-0.240, -0.016), (-0.330, -0.044), (-0.345, -0.040)]
    body = [
        plate(0.042, outline, colour=stock, bevel=0.011, pattern=1),
        box(-0.352, -0.336, -0.042, 0.092 if chassis else 0.074, 0.038, RUBBER, 0.006),
        *ribs(-0.3525, -0.030, 0.064, 8),
        *grip(stock if not chassis else POLYMER, 0.024),
        *guard(0.018, 0.074, 0.038, BLUED),
        # The receiver, open above the magazine.
        tube([(-0.086, 0.010, 0.010), (-0.080, 0.0185, 0.0185), (0.196, 0.0185, 0.0185), (0.204, 0.016, 0.016)],
             (0, 0.082, 0),
             skin,
             sides=18),
        box(0.030, 0.095, 0.084, 0.1015, 0.030, RUBBER, 0, x=0.006, last=1),
        tube([(0.200, 0.0155, 0.0155), (0.260, 0.0128, 0.0128), (0.350 + barrel, 0.0098, 0.0098)], (0, 0.082, 0),
             skin,
             sides=18),
        *scope(0.060, 0.138, 0.300, 0.0175),
        *rail(-0.060, 0.190, 0.100, 0.018)
    ]
    if chassis:
        body += [
            *brake(0.345 + barrel, 0.082, 0.0175, 0.070, 3),
            *[pipe(0.330, 0.520, 0.046, 0.0050, BLACK, x=s * 0.020, sides=6, last=1) for s in (-1, 1)],
            *[box(0.510, 0.528, 0.038, 0.054, 0.014, RUBBER, 0.003, x=s * 0.020, last=1) for s in (-1, 1)],
            box(0.312, 0.340, 0.036, 0.058, 0.050, BLACK, 0.004),
            box(-0.300, -0.210, 0.098, 0.110, 0.030, POLYMER, 0.005), *slotted(0.120, 0.300, 0.056, 0.0212, 5)
        ]
    else:
        body += [
            tube([(0.348 + barrel, 0.0112, 0.0112), (0.356 + barrel, 0.0112, 0.0112)], (0, 0.082, 0), skin, sides=18),
            wire([(0.280, 0.038), (0.282, 0.026), (0.300, 0.026), (0.302, 0.038)], 0.003, 0.010, STEEL),
            box(-0.290, -0.200, 0.080, 0.096, 0.030, TAN, 0.007)
        ]
    length, depth, bend = magazine
    return Model(body, (0, 0.082, 0.356 + barrel + (0.064 if chassis else 0)),
                 Magazine1=((0, 0.036, 0.105), curved(length, depth, bend, GUNMETAL)),
                 Gunlock1=((0.010, 0.084, -0.060), [
                     pipe(-0.040, 0.030, 0, 0.0085, SILVER, x=-0.010, sides=18),
                     # Its end tells whether it is cocked.
                     pipe(-0.0425, -0.040, 0, 0.0100, DARK, x=-0.010, sides=18, end=0.0105),
                     pipe(-0.0470, -0.0425, 0, 0.0055, STEEL, x=-0.010, sides=10, last=1),
                     pipe(-0.0478, -0.0470, 0, 0.0028, RED, x=-0.010, last=0),
                     tube([(0, 0.0050, 0.0050), (0.040, 0.0042, 0.0042)], (0, 0, 0), SILVER, (32, 90, 0), 8),
                     tube([(-0.010, 0.005, 0.005), (-0.007, 0.009, 0.009), (0, 0.0115, 0.0115), (0.007, 0.009, 0.009),
                           (0.010, 0.005, 0.005)], (0.041, -0.026, 0),
                          BLACK,
                          sides=10)
                 ]),
                 SightLense=((0, 0.138, 0.060), glass(-0.146,
                                                      0.0215))).mark(0.021, 0.052, (-0.060, 0.075, 0.180, 0.290), 0.026,
                                                                     (0.054, 0.128))


def glass(z, radius):
    """Dark, with the sky in it; a thin bright line runs along its rim."""
    return [
        tube([(0, radius, radius), (0.001, radius * 0.98, radius * 0.98)], (0, 0, z), '#2E4456', sides=28),
        tube([(-0.0006, radius * 0.90, radius * 0.90), (0.001, radius * 0.9, radius * 0.9)], (0, 0, z), GLASS, sides=28),
        # The coating shines blue from above, and a window's light bends along the rim.
        *[
            tube([(-thick, radius * wide, radius * high), (0, radius * wide, radius * high)], (0, radius * up, z),
                 colour,
                 sides=28,
                 last=0)
            for thick, wide, high, up, colour in ((0.0009, 0.74, 0.60, 0.20, '#1B3350'), (0.0012, 0.56, 0.38, 0.34, '#2C5580'))
        ],
        *[
            block((radius * 0.17, radius * 0.07, 0.0004),
                  (-math.sin(math.radians(turn)) * radius * 0.76, math.cos(math.radians(turn)) * radius * 0.76, z - 0.0014),
                  '#BBD6EE',
                  0, (0, 0, turn),
                  last=0) for turn in (22, 33, 44, 55, 66)
        ]
    ]


def marksman():
    body = carbine()
    for part in flat(body):
        if part['colour'] == GUNMETAL:
            part['colour'] = SAND
    body += fixed_stock(SAND) + [
        plate(0.046, [(0.196, 0.052), (0.200, 0.104), (0.440, 0.104), (0.448, 0.096), (0.448, 0.060), (0.440, 0.052)],
              colour=SAND,
              bevel=0.010,
              pattern=1), *slotted(0.220, 0.430, 0.078, 0.0235, 7), *rail(-0.060, 0.440, 0.108),
        pipe(0.440, 0.640, 0.080, 0.0092, DARK),
        tube([(0.610, 0.016, 0.016), (0.616, 0.0185, 0.0185), (0.770, 0.0185, 0.0185), (0.776, 0.015, 0.015)],
             (0, 0.080, 0),
             BLACK,
             sides=12), *scope(0.030, 0.155, 0.260, 0.0165, rings=0.118),
        *[pipe(0.300, 0.470, 0.044, 0.0045, BLACK, x=s * 0.016, sides=6, last=1) for s in (-1, 1)],
        box(0.290, 0.316, 0.036, 0.056, 0.042, BLACK, 0.004)
    ]
    return Model(body, (0, 0.080, 0.778),
                 Magazine1=((0, 0.034, 0.113), curved(0.105, 0.068, 0.006, GUNMETAL, ribbed=True)),
                 Gunlock1=((0.0165, 0.086, 0.088), bolt()),
                 SightLense=((0, 0.155, 0.030), glass(-0.126,
                                                      0.0200))).mark(0.018, 0.088, (-0.038, 0.040, 0.125, 0.168), 0.028,
                                                                     (0.062, 0.110))


def ump():
    """Angular plastic, with a long straight magazine and a stock of bars."""
    body = grip(POLYMER, 0.026, grooves=True) + back_plate(-0.078, 0.050, 0.106, 0.0195) + [
        # The upper half is steel and a little narrower; both meet in a seam.
        plate(0.037, [(-0.072, 0.070), (-0.074, 0.098), (-0.062, 0.110), (0.270, 0.110), (0.300, 0.096), (0.304, 0.070)],
              colour=GUNMETAL,
              bevel=0.008,
              pattern=1),
        plate(0.041, [(-0.078, 0.048), (-0.078, 0.076), (0.296, 0.076), (0.306, 0.066), (0.280, 0.048), (0.160, 0.044),
                      (0.146, 0.022), (0.080, 0.022), (0.070, 0.042)],
              colour=POLYMER,
              bevel=0.005,
              pattern=1), *guard(0.018, 0.074, 0.042, POLYMER), *ejector(0.062, 0.088, 0.0205),
        *controls(0.0202, 0.004, 0.056), *slotted(0.180, 0.280, 0.082, 0.0203, 4), *rail(-0.050, 0.270, 0.110),
        pipe(0.300, 0.350, 0.078, 0.0105, DARK),
        pipe(0.344, 0.356, 0.078, 0.0130, DARK), *rear_peep(-0.056, 0.116), *front_post(0.262, 0.116, 0.022),
        *[box(-0.270, -0.080, y, y + 0.010, 0.012, BLACK, 0.003, x=0.010) for y in (0.062, 0.090)],
        box(-0.178, -0.166, 0.060, 0.100, 0.010, BLACK, 0, x=0.010, last=1),
        plate(0.030, [(-0.262, 0.104), (-0.284, 0.104), (-0.288, -0.014), (-0.270, -0.014), (-0.262, 0.040)],
              colour=RUBBER,
              bevel=0.006), *ribs(-0.2885, 0.0, 0.094, 7)
    ]
    return Model(body, (0, 0.078, 0.358),
                 Magazine1=((0, 0.026, 0.112), curved(0.200, 0.042, 0.004, GUNMETAL)),
                 Gunlock1=((-0.020, 0.096, 0.200), [
                     tube([(0, 0.006, 0.006), (0.018, 0.005, 0.005)], colour=BLACK, angles=(0, -90, 0), sides=8)
                 ])).mark(0.0202, 0.086, (-0.050, 0.010, 0.075, 0.130), 0.026, (0.060, 0.030))


def mp5():
    """A round receiver, a second tube above the barrel and a magazine like a banana."""
    body = grip(POLYMER, 0.024) + [
        tube([(-0.080, 0.013, 0.016), (-0.074, 0.0165, 0.0195), (0.190, 0.0165, 0.0195), (0.194, 0.014, 0.017)],
             (0, 0.086, 0),
             BLUED,
             sides=10,
             square=0.25,
             pattern=1),
        plate(0.030, [(-0.072, 0.046), (-0.076, 0.074), (0.100, 0.074), (0.150, 0.074), (0.150, 0.034), (0.086, 0.034),
                      (0.070, 0.042)],
              colour=POLYMER,
              bevel=0.005,
              pattern=1),
        box(-0.060, 0.180, 0.080, 0.083, 0.0345, DARK, 0, last=0),
        *guard(0.018, 0.074, 0.042, POLYMER),
        *ejector(0.060, 0.090, 0.0158, 0.050, 0.015),
        pipe(0.185, 0.330, 0.106, 0.0100, BLUED, sides=10),
        tube([(0.190, 0.019, 0.019), (0.200, 0.024, 0.024), (0.235, 0.026, 0.028, 0, -0.002), (0.300, 0.021, 0.022),
              (0.318, 0.019, 0.019)], (0, 0.074, 0),
             POLYMER,
             sides=12,
             square=0.2,
             pattern=1),
        *[box(0.216 + 0.014 * i, 0.222 + 0.014 * i, 0.058, 0.090, 0.0500, RUBBER, 0, last=0) for i in range(5)],
        pipe(0.315, 0.368, 0.076, 0.0090, DARK),
        *[pipe(0.346 + 0.008 * i, 0.350 + 0.008 * i, 0.076, 0.0108, DARK, last=0) for i in range(3)],
        # A drum to aim with, and a ring around the front post.
        tube([(0, 0.011, 0.011), (0.014, 0.010, 0.010)], (0, 0.108, -0.052), BLACK, (-70, 0, 0), 10),
        box(-0.064, -0.040, 0.100, 0.110, 0.022, BLACK, 0.003),
        *hoop([(0.0055 * math.cos(a * math.pi / 4), 0.0055 * math.sin(a * math.pi / 4))
               for a in range(8)], 0.0026, 0.004, (0, 0.124, -0.052), BLACK),
        box(0.306, 0.324, 0.084, 0.116, 0.022, BLUED, 0.004),
        post(0.315, 0.114, 0.014),
        *hoop([(0.0115 * math.cos(a * math.pi / 5), 0.0115 * math.sin(a * math.pi / 5))
               for a in range(10)], 0.0030, 0.012, (0, 0.126, 0.315), BLUED),
        plate(0.030, [(-0.072, 0.058), (-0.074, 0.098), (-0.262, 0.094), (-0.280, 0.088), (-0.284, -0.022),
                      (-0.262, -0.024), (-0.232, 0.034), (-0.140, 0.052)],
              colour=POLYMER,
              bevel=0.010,
              pattern=1),
        box(-0.294, -0.280, -0.024, 0.090, 0.030, RUBBER, 0.005),
        box(-0.100, -0.090, 0.054, 0.0995, 0.0325, BLACK, 0.004),
        *pins(0.0152, ((-0.055, 0.058), (0.010, 0.062), (0.058, 0.058), (-0.130, 0.080), (-0.250, 0.050)))
    ]
    return Model(body, (0, 0.076, 0.370),
                 Magazine1=((0, 0.036, 0.118), curved(0.175, 0.036, 0.058, DARK, width=0.022)),
                 Gunlock1=((-0.009, 0.106, 0.290), [
                     tube([(0, 0.0055, 0.0055), (0.024, 0.0050, 0.0050)], colour=BLACK, angles=(0, -65, 0), sides=8)
                 ])).mark(0.0168, 0.088, (-0.050, -0.010, 0.030, 0.125), 0.022, (0.060, 0.070))


def mp7():
    """Small: the magazine is in the grip."""
    body = back_plate(-0.078, 0.048, 0.098, 0.0175) + [
        plate(0.034, [(-0.074, 0.068), (-0.078, 0.092), (-0.066, 0.102), (0.180, 0.102), (0.196, 0.090), (0.196, 0.068)],
              colour=GUNMETAL,
              bevel=0.007,
              pattern=1),
        plate(0.037, [(-0.078, 0.048), (-0.078, 0.074), (0.190, 0.074), (0.194, 0.058), (0.180, 0.046), (0.060, 0.040)],
              colour=POLYMER,
              bevel=0.005,
              pattern=1),
        plate(0.034, [(-0.026, 0.046), (0.030, 0.046), (0.024, -0.005), (0.012, -0.066), (-0.036, -0.066),
                      (-0.030, 0.005)],
              colour=POLYMER,
              bevel=0.008),
        *[
            box(-0.030 - 0.0006 * i, 0.018 - 0.001 * i, 0.014 - 0.011 * i, 0.019 - 0.011 * i, 0.0352, RUBBER, 0, last=0)
            for i in range(6)
        ],
        *guard(0.024, 0.084, 0.042, POLYMER),
        *ejector(0.050, 0.084, 0.0185),
        *rail(-0.060, 0.185, 0.101),
        *controls(0.0182, 0.006, 0.058),
        # The front grip folds down.
        plate(0.024, [(0.142, 0.046), (0.172, 0.046), (0.164, -0.040), (0.146, -0.040)], colour=POLYMER, bevel=0.006),
        pipe(0.190, 0.250, 0.076, 0.0085, DARK),
        *brake(0.240, 0.076, 0.0105, 0.030, 2),
        *front_post(0.172, 0.107, 0.016),
        *[pipe(-0.225, -0.080, 0.074, 0.0048, STEEL, x=s * 0.013, sides=6) for s in (-1, 1)],
        plate(0.034, [(-0.220, 0.098), (-0.238, 0.096), (-0.240, 0.004), (-0.224, 0.004)], colour=RUBBER, bevel=0.005),
        *ribs(-0.2405, 0.014, 0.090, 6)
    ]
    return Model(body, (0, 0.076, 0.272),
                 Magazine1=((0, -0.020, -0.010), curved(0.120, 0.034, -0.014, GUNMETAL, width=0.020)),
                 Gunlock1=((0, 0.098, -0.080), [box(-0.010, 0.004, -0.006, 0.006, 0.040, BLACK,
                                                    0.003)])).mark(0.0182, 0.078, (-0.062, -0.020, 0.100, 0.150), 0.026,
                                                                   (0.060, 0.060))


def p90():
    body = letters(0.0240, 0.060) + [
        plate(0.046, [(-0.222, 0.098), (-0.232, 0.080), (-0.232, -0.022), (-0.216, -0.036), (-0.150, -0.042),
                      (-0.104, -0.024), (-0.070, 0.020), (-0.052, 0.038), (0.044, 0.038),
                      (0.060, 0.016), (0.076, -0.016), (0.110, -0.034), (0.140, -0.030), (0.168, 0.006), (0.186, 0.048),
                      (0.190, 0.098)],
              colour=POLYMER,
              bevel=0.014,
              pattern=1),
        # Two shells: the upper one is darker and reaches over the lower one.
        plate(0.048, [(-0.226, 0.052), (-0.228, 0.090), (-0.218, 0.099), (0.184, 0.099), (0.189, 0.092), (0.187, 0.060),
                      (0.110, 0.054), (0.080, 0.046), (-0.090, 0.046), (-0.110, 0.052)],
              colour=GUNMETAL,
              bevel=0.004,
              pattern=1),
        *[box(-0.070 + 0.011 * i, -0.065 + 0.011 * i, 0.0500, 0.0560, 0.0486, RUBBER, 0, last=0) for i in range(13)],
        plate(0.034, [(-0.030, 0.040), (0.014, 0.040), (0.010, -0.030), (0.000, -0.062), (-0.034, -0.064),
                      (-0.050, -0.040), (-0.034, 0.000)],
              colour=POLYMER,
              bevel=0.010), *guard(0.014, 0.070, 0.040, POLYMER),
        pipe(0.185, 0.232, 0.074, 0.0100, DARK), *brake(0.226, 0.074, 0.0120, 0.024, 2),
        plate(0.030, [(-0.010, 0.098), (0.000, 0.126), (0.120, 0.126), (0.150, 0.098)], colour=BLACK,
              bevel=0.004), *rail(0.004, 0.120, 0.125, 0.018),
        box(-0.238, -0.228, -0.020, 0.084, 0.040, RUBBER,
            0.004), *pins(0.0240, ((-0.206, 0.062), (-0.086, 0.062), (0.130, 0.066), (0.172, 0.080))),
        *[box(-0.190 + 0.016 * i, -0.184 + 0.016 * i, 0.010, 0.050, 0.0468, RUBBER, 0, last=0) for i in range(5)]
    ]
    rounds = [
        part for i in range(17) for part in (
            tube([(-0.0135, 0.0034, 0.0034), (-0.0130, 0.0042, 0.0042), (0.0040, 0.0042, 0.0042), (0.0058, 0.0026, 0.0026)],
                 (0, 0.0036, -0.130 + 0.0125 * i), CASES, (0, -90, 0), 10, last=0),
            tube([(0.0050, 0.0026, 0.0026), (0.0100, 0.0019, 0.0019), (0.0138, 0.0005, 0.0005)],
                 (0, 0.0036, -0.130 + 0.0125 * i), COPPER, (0, -90, 0), 8, last=0))
    ]
    return Model(body, (0, 0.074, 0.252),
                 Magazine1=((0, 0.104, -0.030), [
                     # A tray of smoky plastic, with bars over the cartridges: one sees what is left.
                     box(-0.190, 0.036, -0.010, 0.0006, 0.036, SMOKE, 0.003, 1),
                     *[box(-0.152, 0.038, -0.010, 0.0046, 0.0036, SMOKE, 0.0012, 1, x=s * 0.0172) for s in (-1, 1)],
                     *[box(z, z + 0.005, -0.009, 0.0092, 0.0385, SMOKE, 0.0015, last=1) for z in (-0.105, -0.055, -0.005, 0.033)],
                     # Where the thumb pushes it in.
                     box(-0.192, -0.150, -0.011, 0.0095, 0.040, GUNMETAL, 0.004),
                     *[box(-0.184 + 0.007 * i, -0.1805 + 0.007 * i, 0.008, 0.0104, 0.026, RUBBER, 0, last=0) for i in range(4)]
                 ]),
                 Cartridge1=((0, 0.104, -0.030), rounds),
                 Gunlock1=((-0.0240, 0.084, 0.140), [box(-0.012, 0.012, -0.006, 0.006, 0.008, BLACK,
                                                         0.002)])).mark(0.0240, 0.076, (-0.200, -0.150, -0.020, 0.100),
                                                                        0.032, (0.080, 0.030))


def pump(skin, wood):
    """One tube below the other; the left hand works the slide."""
    body = grip(wood, 0.034) + wooden_stock(wood, 0.004) + [
        plate(0.038, [(-0.070, 0.048), (-0.082, 0.080), (-0.072, 0.102), (0.160, 0.106), (0.196, 0.100), (0.196, 0.044),
                      (0.090, 0.040)],
              colour=skin,
              bevel=0.010,
              pattern=1), *guard(0.018, 0.078, 0.042, skin), *ejector(0.066, 0.082, 0.0190, 0.070, 0.022),
        *pins(0.0192, ((0.016, 0.054), (0.070, 0.054))),
        # A ribbed back to aim along, the safety behind it, and lines of brass around the maker's name.
        box(-0.062, 0.196, 0.1000, 0.1090, 0.010, DARK, 0.001),
        *[box(-0.054 + 0.010 * i, -0.049 + 0.010 * i, 0.1070, 0.1098, 0.009, RUBBER, 0, last=0) for i in range(25)],
        box(-0.077, -0.064, 0.094, 0.1065, 0.012, STEEL, 0.002, last=1),
        *[box(-0.052, 0.168, y, y + 0.0011, 0.0386, BRASS, 0, last=0) for y in (0.0600, 0.0930)],
        *[box(z, z + 0.0011, 0.0600, 0.0941, 0.0386, BRASS, 0, last=0) for z in (-0.052, 0.167)],
        *letters(0.0192, 0.068),
        pipe(0.190, 0.620, 0.090, 0.0118, skin, sides=12),
        pipe(0.190, 0.560, 0.062, 0.0125, skin, sides=12),
        pipe(0.556, 0.570, 0.062, 0.0140, STEEL,
             sides=12), *[pipe(0.566, 0.572, 0.062, 0.0145, BLACK, sides=12, last=0)],
        box(0.520, 0.532, 0.050, 0.104, 0.018, DARK, 0.003),
        box(0.196, 0.604, 0.1010, 0.1050, 0.006, DARK, 0),
        post(0.604, 0.104, 0.010, BRASS),
        box(0.040, 0.130, 0.034, 0.040, 0.018, RUBBER, 0, last=1)
    ]
    slide = [
        tube([(-0.085, 0.018, 0.018), (-0.078, 0.0225, 0.0215), (0.078, 0.0225, 0.0215), (0.085, 0.018, 0.018)],
             colour=wood,
             sides=12,
             square=0.2,
             pattern=1)
    ] + [
        tube([(z, 0.0232, 0.0222), (z + 0.005, 0.0232, 0.0222)], colour=RUBBER, sides=12, square=0.2, last=0)
        for z in [-0.066 + 0.0155 * i for i in range(9)]
    ]
    return Model(body, (0, 0.090, 0.624), Gunlock1=((0, 0.062, 0.310), slide),
                 Cartridge1=shell()).mark(0.0192, 0.080, (-0.048, 0.000, 0.105, 0.152), 0.032, (0.058, 0.050))


def shell():
    return (0, 0.070,
            0.120), [pipe(-0.026, 0.018, 0, 0.010, RED, sides=10),
                     pipe(-0.032, -0.024, 0, 0.011, BRASS, sides=10)]


def automatic():
    """A shotgun of plastic and black steel, with a ring to aim through."""
    body = grip(POLYMER, 0.030, grooves=True) + sliding_stock() + [
        plate(0.038, [(-0.070, 0.050), (-0.078, 0.084), (-0.064, 0.106), (0.190, 0.108), (0.200, 0.098), (0.200, 0.044),
                      (0.090, 0.040)],
              colour=GUNMETAL,
              bevel=0.007,
              pattern=1),
        *guard(0.018, 0.078, 0.042, POLYMER),
        *ejector(0.066, 0.086, 0.0190, 0.066, 0.022),
        *controls(0.0192, 0.012, 0.056),
        *rail(-0.040, 0.150, 0.106),
        *rear_peep(-0.050, 0.108),
        pipe(0.195, 0.590, 0.090, 0.0122, DARK, sides=12),
        pipe(0.195, 0.520, 0.060, 0.0125, DARK, sides=12),
        # A sheet with holes keeps fingers off the hot barrel.
        *[box(0.410 + 0.024 * i, 0.424 + 0.024 * i, 0.100, 0.1045, 0.012, RUBBER, 0, last=0) for i in range(6)],
        box(0.390, 0.565, 0.098, 0.1035, 0.020, GUNMETAL, 0.002),
        pipe(0.516, 0.534, 0.060, 0.0145, STEEL, sides=12),
        box(0.500, 0.512, 0.050, 0.106, 0.018, DARK, 0.003),
        *front_post(0.572, 0.100, 0.020),
        # Cartridges on the left side.
        box(0.010, 0.110, 0.052, 0.092, 0.004, RUBBER, 0, x=-0.0205, last=1),
        *[
            tube([(-0.018, 0.0085, 0.0085), (0.022, 0.0085, 0.0085)], (-0.0290, 0.074, 0.020 + 0.0195 * i),
                 RED, (90, 0, 0),
                 8,
                 last=1) for i in range(5)
        ],
        *[
            tube([(0.016, 0.0092, 0.0092), (0.026, 0.0092, 0.0092)], (-0.0290, 0.074, 0.020 + 0.0195 * i),
                 BRASS, (90, 0, 0),
                 8,
                 last=1) for i in range(5)
        ]
    ]
    slide = [
        tube([(-0.095, 0.020, 0.020), (-0.088, 0.0250, 0.0240), (0.088, 0.0245, 0.0235), (0.096, 0.019, 0.019)],
             colour=POLYMER,
             sides=10,
             square=0.35,
             pattern=1)
    ] + [box(-0.070 + 0.020 * i, -0.062 + 0.020 * i, -0.018, 0.012, 0.0505, RUBBER, 0, last=0) for i in range(8)]
    return Model(body, (0, 0.090, 0.592), Gunlock1=((0, 0.066, 0.300), slide),
                 Cartridge1=shell()).mark(0.0192, 0.098, (-0.052, -0.022, 0.130, 0.164), 0.018, (0.058, -0.020))


# --- pistols: their slides move, and with them the sights ---


def slide_of(parts, z, y, width, high, dots=WHITE, colour=BLACK):
    """Sights on a slide: two posts behind, one in front, each with a dot."""
    back, front = z
    return parts + [box(back, back + 0.012, y, y + high * 0.5, width * 0.80, colour, 0.001)] + [
        box(back, back + 0.010, y + high * 0.3, y + high, width * 0.29, colour, 0, x=s * width * 0.255) for s in (-1, 1)
    ] + [
        box(back - 0.0007,
            back,
            y + high * 0.45,
            y + high * 0.45 + 0.0026,
            0.0026,
            dots,
            0,
            x=s * width * 0.255,
            last=0) for s in (-1, 1)
    ] + [
        box(front, front + 0.008, y, y + high * 1.05, 0.0042, colour, 0, last=1),
        box(front - 0.0007, front, y + high * 0.5, y + high * 0.5 + 0.0026, 0.0026, dots, 0, last=0)
    ]


def serrations(z, y0, y1, width, count=6, lean=0.0):
    return [
        # Cut into the slide: they don't stand out of it, or the first would hide the others.
        block((width + 0.0004, y1 - y0, 0.0024), (0, (y0 + y1) / 2, z + 0.0056 * i), RUBBER, 0, (lean, 0, 0), last=0)
        for i in range(count)
    ]


def marks(half, y, front, low=None):
    """What a slide's left side tells: its maker, grips in front, and the lever that holds it open."""
    found = letters(half, y - 0.005, 0.024, 0.62) + serrations(front - 0.026, y - 0.009, y + 0.009, half * 2, 4)
    if low:
        found += [
            plate(0.003, [(0.006, low), (0.036, low + 0.002), (0.040, low + 0.006), (0.010, low + 0.005)],
                  (-half - 0.0012, 0, 0),
                  STEEL,
                  last=1), *pins(half, ((0.000, low - 0.004), (0.048, low - 0.003)))
        ]
    return found


def striker(z, y, colour=RED):
    """Looks out of the back when a gun is ready."""
    return [tube([(-0.0014, 0.0036, 0.0036), (0, 0.0042, 0.0042)], (0, y, z), STEEL, sides=12, last=0),
            tube([(-0.0020, 0.0019, 0.0019), (-0.0012, 0.0021, 0.0021)], (0, y, z), colour, sides=10, last=0)]


def clip(width, colour=GUNMETAL, lean=0.010):
    """A magazine that is in the grip; only its foot looks out."""
    return [
        plate(width - 0.008, [(0.002, 0.05), (0.022, 0.05), (0.012 - lean * 0.3, -0.026),
                              (-0.020 - lean * 0.3, -0.026)],
              colour=colour,
              bevel=0.002),
        box(-0.026 - lean * 0.3, 0.014 - lean * 0.3, -0.034, -0.026, width - 0.002, POLYMER, 0.002), *[
            box(-0.010, -0.006, 0.012 - 0.012 * i, 0.015 - 0.012 * i, width - 0.0075, BRASS, 0, last=0)
            for i in range(3)
        ]
    ]


def handgun(frame, grip_parts, top, muzzle, width, mark=(0.066, 0.022)):
    front = muzzle[2]
    y, size = mark
    return Model(frame + grip_parts,
                 muzzle,
                 Magazine1=((0, -0.030, -0.022), clip(width)),
                 Gunlock1=((0, 0, 0), top)).mark(width / 2, y,
                                                 [-0.040 + (front - 0.006) * k for k in (0.10, 0.34, 0.60, 0.86)], size,
                                                 (0.041, 0.050), 'Gunlock')


def g22():
    """Square slide, plastic frame with a rail."""
    w = 0.0265
    frame = [
        plate(w - 0.002, [(-0.058, 0.044), (-0.072, 0.050), (-0.064, 0.062), (0.111, 0.062), (0.113, 0.034),
                          (0.062, 0.030), (0.020, 0.030)],
              colour=POLYMER,
              bevel=0.004,
              pattern=1),
        *[box(0.074 + 0.011 * i, 0.080 + 0.011 * i, 0.032, 0.037, w - 0.006, RUBBER, 0, last=0) for i in range(3)],
        *guard(0.016, 0.070, 0.034, POLYMER, square=True),
        box(0.006, 0.034, 0.046, 0.050, w + 0.002, STEEL, 0.001, last=0), *pins(w / 2 - 0.001, ((0.000, 0.038), (0.044, 0.040)))
    ]
    top = slide_of([
        plate(w, [(-0.066, 0.053), (-0.068, 0.074), (-0.062, 0.080), (0.108, 0.080), (0.116, 0.074), (0.116, 0.053)],
              colour=GUNMETAL,
              bevel=0.004,
              pattern=1),
        box(-0.0688, -0.066, 0.057, 0.076, 0.018, BLACK, 0.001, last=0), *striker(-0.0688, 0.067),
        *serrations(-0.060, 0.056, 0.078, w, 6), *marks(w / 2, 0.067, 0.112),
        box(0.008, 0.048, 0.064, 0.0806, 0.016, SILVER, 0.001, x=0.0055, last=1),
        pipe(0.112, 0.120, 0.066, 0.0072, STEEL, sides=10)
    ], (-0.062, 0.098), 0.079, w, 0.0085)
    return handgun(frame, grip(POLYMER, 0.022, 0.100, 0.030, grooves=True), top, (0, 0.066, 0.122), w)


def usp():
    """Long with its silencer."""
    w = 0.028
    frame = [
        plate(w - 0.002, [(-0.056, 0.042), (-0.070, 0.052), (-0.058, 0.065), (0.118, 0.065), (0.120, 0.036),
                          (0.066, 0.030), (0.020, 0.030)],
              colour=POLYMER,
              bevel=0.005,
              pattern=1),
        box(0.080, 0.116, 0.034, 0.042, w + 0.001, DARK, 0, last=1), *guard(0.016, 0.074, 0.034, POLYMER, square=True),
        plate(0.006, [(-0.052, 0.050), (-0.030, 0.056), (-0.028, 0.050), (-0.050, 0.044)], (-w / 2, 0, 0),
              STEEL,
              last=0)
    ]
    top = slide_of([
        plate(w, [(-0.062, 0.055), (-0.064, 0.080), (-0.050, 0.086), (0.096, 0.086), (0.120, 0.078), (0.122, 0.055)],
              colour=BLUED,
              bevel=0.006,
              pattern=1), *serrations(-0.056, 0.058, 0.082, w, 7, 12), *marks(w / 2, 0.070, 0.114),
        box(0.010, 0.052, 0.068, 0.0865, 0.014, SILVER, 0, x=0.0075, last=1),
        tube([(0.118, 0.010, 0.010), (0.126, 0.0100, 0.0100), (0.128, 0.0165, 0.0165), (0.268, 0.0165, 0.0165),
              (0.272, 0.0140, 0.0140)], (0, 0.070, 0),
             BLACK,
             sides=12),
        *[pipe(0.136 + 0.006 * i, 0.139 + 0.006 * i, 0.070, 0.0170, DARK, sides=12, last=0) for i in range(4)],
        tube([(0.2722, 0.0050, 0.0050), (0.2728, 0.0050, 0.0050)], (0, 0.070, 0), RUBBER, sides=8, last=0)
    ], (-0.058, 0.100), 0.085, w, 0.010)
    # A hammer between frame and slide.
    frame += [plate(0.008, [(-0.060, 0.056), (-0.066, 0.069), (-0.073, 0.068), (-0.068, 0.054)], colour=STEEL, last=1)]
    return handgun(frame, grip(POLYMER, 0.024, 0.104, 0.031), top, (0, 0.070, 0.274), w, mark=(0.070, 0.024))


def p350():
    """Two colours, round shapes and a spur behind."""
    w = 0.027
    frame = [
        plate(w - 0.002, [(-0.050, 0.040), (-0.078, 0.048), (-0.080, 0.055), (-0.056, 0.067), (0.094, 0.067),
                          (0.097, 0.040), (0.070, 0.032), (0.020, 0.028)],
              colour=DARK,
              bevel=0.006,
              pattern=1), *guard(0.016, 0.066, 0.034, DARK),
        plate(0.008, [(-0.056, 0.056), (-0.062, 0.070), (-0.072, 0.073), (-0.071, 0.067), (-0.064, 0.054)],
              colour=STEEL),
        tube([(0, 0.004, 0.004), (0.003, 0.004, 0.004)], (-w / 2, 0.046, 0.030), SILVER, (0, -90, 0), 8, last=0),
        plate(0.004, [(0.018, 0.050), (0.050, 0.054), (0.050, 0.049), (0.018, 0.045)], (-w / 2 - 0.001, 0, 0),
              STEEL,
              last=0)
    ]
    top = slide_of([
        plate(w, [(-0.058, 0.056), (-0.062, 0.070), (-0.054, 0.084), (0.060, 0.084), (0.092, 0.080), (0.102, 0.070),
                  (0.102, 0.056)],
              colour=SILVER,
              bevel=0.008,
              pattern=1), *serrations(-0.050, 0.060, 0.078, w, 5, -14), *marks(w / 2, 0.069, 0.092),
        box(0.010, 0.046, 0.068, 0.0848, 0.014, DARK, 0, x=0.0065, last=1),
        pipe(0.098, 0.106, 0.068, 0.0075, STEEL, sides=10)
    ], (-0.054, 0.076), 0.083, w, 0.009, RED)
    handle = [
        plate(0.030, [(-0.020, 0.045), (0.022, 0.045), (0.018, 0.010), (0.010, -0.020), (-0.002, -0.060),
                      (-0.048, -0.052), (-0.046, -0.030), (-0.034, 0.005)],
              colour=DARK,
              bevel=0.007), *[
                  plate(0.002, [(0.010, 0.030), (-0.018, 0.030), (-0.038, -0.040), (-0.010, -0.046), (0.004, -0.010)],
                        (s * 0.0158, 0, 0),
                        WALNUT,
                        last=1) for s in (-1, 1)
              ]
    ]
    return handgun(frame, handle, top, (0, 0.068, 0.108), w, mark=(0.070, 0.022))


def deagle():
    """Much too large: a three-cornered barrel under a rail."""
    w = 0.033
    frame = [
        plate(w - 0.007, [(-0.054, 0.040), (-0.074, 0.050), (-0.064, 0.071), (0.158, 0.071), (0.161, 0.040),
                          (0.082, 0.033), (0.020, 0.028)],
              colour=NICKEL,
              bevel=0.005,
              pattern=1), *guard(0.016, 0.078, 0.036, NICKEL, square=True),
        plate(0.010, [(-0.062, 0.058), (-0.069, 0.075), (-0.079, 0.078), (-0.078, 0.071), (-0.070, 0.054)],
              colour=STEEL),
        plate(0.006, [(-0.050, 0.062), (-0.024, 0.068), (-0.022, 0.060), (-0.048, 0.054)], (-w / 2, 0, 0),
              STEEL,
              last=0)
    ]
    # The barrel stands still in reality; here all of the top moves.
    top = slide_of([
        plate(w, [(-0.066, 0.058), (-0.070, 0.082), (-0.058, 0.094), (0.010, 0.094), (0.016, 0.082), (0.020, 0.058)],
              colour=NICKEL,
              bevel=0.005,
              pattern=1),
        plate(0.031, [(0.014, 0.056), (0.010, 0.086), (0.026, 0.096), (0.160, 0.096), (0.168, 0.088), (0.168, 0.056)],
              colour=NICKEL,
              bevel=0.007,
              pattern=1),
        *[box(0.040 + 0.0125 * i, 0.046 + 0.0125 * i, 0.095, 0.0995, 0.015, STEEL, 0, last=0) for i in range(9)],
        *serrations(-0.062, 0.062, 0.088, w, 7), *letters(0.0155, 0.070, 0.050, 0.9),
        box(-0.004, 0.028, 0.074, 0.0935, 0.014, DARK, 0, x=0.010, last=1),
        tube([(0.1682, 0.0078, 0.0078), (0.1690, 0.0078, 0.0078)], (0, 0.076, 0), RUBBER, sides=10, last=1)
    ], (-0.062, 0.150), 0.093, w, 0.010, RED)
    handle = grip(RUBBER, 0.024, 0.110, 0.034, grooves=True)
    return handgun(frame, handle, top, (0, 0.076, 0.170), w, mark=(0.076, 0.026))


def five_seven():
    """Slim and long, with a frame that reaches up around the slide."""
    w = 0.026
    frame = [
        plate(w + 0.001, [(-0.060, 0.044), (-0.074, 0.052), (-0.068, 0.064), (0.050, 0.066), (0.126, 0.066),
                          (0.130, 0.040), (0.118, 0.034), (0.064, 0.030), (0.020, 0.030)],
              colour=TAN,
              bevel=0.005,
              pattern=1),
        wire([(0.016, 0.034), (0.020, 0.004), (0.034, -0.003), (0.062, 0.000), (0.086, 0.036)], 0.005, 0.013, TAN),
        plate(0.006, [(0.034, 0.036), (0.044, 0.036), (0.045, 0.016), (0.039, 0.010)], colour=BLACK, last=1),
        box(0.090, 0.122, 0.036, 0.041, w - 0.004, BLACK, 0, last=0),
        tube([(0, 0.005, 0.005), (0.003, 0.005, 0.005)], (-w / 2 - 0.0005, 0.052, 0.030), BLACK, (0, -90, 0), 8, last=0)
    ]
    top = slide_of([
        plate(w - 0.001, [(-0.068, 0.060), (-0.070, 0.076), (-0.060, 0.084), (0.080, 0.084), (0.128, 0.074),
                          (0.136, 0.060)],
              colour=BLACK,
              bevel=0.007,
              pattern=1), *serrations(-0.062, 0.062, 0.080, w - 0.001, 8), *marks(w / 2 - 0.0005, 0.071, 0.118),
        box(-0.0712, -0.068, 0.063, 0.077, 0.016, DARK, 0.001, last=0), *striker(-0.0712, 0.070, GREEN),
        box(0.006, 0.048, 0.068, 0.0846, 0.013, STEEL, 0, x=0.0065, last=1),
        pipe(0.130, 0.142, 0.067, 0.0062, STEEL, sides=10)
    ], (-0.064, 0.074), 0.083, w, 0.011, GREEN)
    return handgun(frame, grip(TAN, 0.018, 0.104, 0.029, grooves=True), top, (0, 0.067, 0.144), w, mark=(0.072, 0.020))


def tec9():
    """A pipe with holes, and a magazine before the trigger."""
    body = [
        tube([(-0.092, 0.012, 0.012), (-0.086, 0.0185, 0.0185), (0.152, 0.0185, 0.0185)], (0, 0.066, 0),
             GUNMETAL,
             sides=12,
             pattern=1),
        tube([(0.150, 0.0155, 0.0155), (0.252, 0.0155, 0.0155), (0.256, 0.012, 0.012)], (0, 0.066, 0),
             GUNMETAL,
             sides=12,
             pattern=1), *[
                 tube([(0, 0.0045, 0.0045), (0.0325, 0.0045, 0.0045)],
                      (s * 0.01625 if not up else 0, 0.066 + (0.01625 if up else 0), 0.168 + 0.018 * i),
                      RUBBER, (90, 0, 0) if up else (0, -90 * s, 0),
                      6,
                      last=0) for i in range(5) for s, up in ((1, False), (1, True))
             ],
        plate(0.030, [(-0.080, 0.034), (-0.084, 0.058), (0.136, 0.058), (0.136, 0.026), (0.070, 0.026), (0.020, 0.032)],
              colour=POLYMER,
              bevel=0.005), *grip(POLYMER, 0.022, 0.100, 0.030),
        *[
            box(-0.034 - 0.003 * i, 0.004 - 0.003 * i, 0.018 - 0.010 * i, 0.022 - 0.010 * i, 0.0312, RUBBER, 0, last=0)
            for i in range(6)
        ], *guard(0.018, 0.068, 0.034, POLYMER),
        box(0.010, 0.060, 0.074, 0.0845, 0.012, RUBBER, 0, x=0.010,
            last=1), *rear_notch(-0.080, 0.083, 0.018, 0.010), *front_post(0.140, 0.080, 0.016),
        tube([(0.2562, 0.0050, 0.0050), (0.2570, 0.0050, 0.0050)], (0, 0.066, 0), RUBBER, sides=8,
             last=0), *pins(0.0152, ((-0.066, 0.046), (0.044, 0.046), (0.122, 0.040)))
    ]
    return Model(body, (0, 0.066, 0.258),
                 Magazine1=((0, 0.028, 0.104), curved(0.175, 0.034, 0.002, GUNMETAL)),
                 Gunlock1=((-0.018, 0.070, 0.080), [
                     tube([(0, 0.0060, 0.0060), (0.016, 0.0050, 0.0050)], colour=STEEL, angles=(0, -90, 0), sides=8)
                 ])).mark(0.0186, 0.066, (-0.070, -0.040, 0.005, 0.125), 0.020, (0.044, 0.090))


GUNS = {
    'AKR': akr,
    'AKR12': akr12,
    'M4': m4,
    'M16': m16,
    'FAMAS': famas,
    'FnFal': fal,
    'AWM': lambda: bolt_rifle(GUNMETAL, OLIVE, 0.32, (0.060, 0.085, 0.0), True),
    'M40': lambda: bolt_rifle(BLUED, WALNUT, 0.30, (0.022, 0.075, 0.0), False),
    'M110': marksman,
    'UMP45': ump,
    'MP7': mp7,
    'P90': p90,
    'MP5': mp5,
    'SM1014': automatic,
    'FabM': lambda: pump(BLUED, WOOD),
    'G22': g22,
    'USP': usp,
    'P350': p350,
    'Deagle': deagle,
    'Tec9': tec9,
    'FiveSeven': five_seven
}
