"""Models of rifles. The grip is at the origin, z leads to the muzzle; lengths are metres.

Each has what its holder sees from behind: sights, the rear of the bolt, the rail, the stock's top."""
from fittings import (bolt, brake, controls, ejector, fixed_stock, front_post, glass, label, lips, milled, rear_notch,
                      rear_peep, selector, sliding_stock, wooden_stock)
from parts import (BAKELITE, BLACK, BLACKENED, BLUED, CALM, DARK, GUNMETAL, OLIVE, PLUM, POLYMER, RED, RUBBER, SAND, SILVER, STEEL, TAN,
                   WALNUT, WOOD, Model, box, cheek, curved, grip, guard, pins, pipe, post, rail, ribs, ring, scope, slotted, wire)
from shapes import plate, tube


def carbine(name, plastic=POLYMER, metal=GUNMETAL):
    """The short one with a rail from end to end."""
    return label(name, 0.0180, 0.178, 0.0810, 0.0140, metal) + lips(0.0180, -0.058, 0.186, 0.0680, 0.1075, metal) + milled(
        0.0180, -0.052, 0.034, 0.0800, 0.0985, BLACK) + [
        # Upper and lower half, joined by pins, with a fence around the magazine's catch.
        plate(0.036, [(-0.070, 0.074), (-0.076, 0.096), (-0.066, 0.108), (0.188, 0.108), (0.196, 0.100), (0.196, 0.064),
                      (0.120, 0.070)],
              colour=metal,
              bevel=0.006,
              pattern=1),
        plate(0.032, [(-0.070, 0.050), (-0.074, 0.074), (0.146, 0.074), (0.146, 0.030), (0.082, 0.026), (0.078, 0.042),
                      (0.000, 0.042)],
              colour=metal,
              bevel=0.005,
              pattern=CALM),
        # The charging handle: what one sees first. Both its ends are ribbed.
        box(-0.086, -0.070, 0.098, 0.106, 0.046, DARK, 0.003),
        box(-0.092, -0.080, 0.097, 0.105, 0.014, STEEL, 0.002, x=-0.018, last=1),
        *[box(-0.0846 + 0.0030 * i, -0.0832 + 0.0030 * i, 0.1056, 0.1068, 0.010, BLACK, 0, x=s * 0.0165, last=0)
          for i in range(5) for s in (-1, 1)],
        # The ring that holds the front, and the fence around the magazine's catch.
        box(0.184, 0.197, 0.0640, 0.1065, 0.0395, DARK, 0.003, last=1),
        *wire([(0.044, 0.046), (0.062, 0.046), (0.076, 0.054), (0.076, 0.066)], 0.0026, 0.0352, metal, last=0),
        *grip(plastic, 0.030, grooves=True),
        *guard(0.018, 0.078, 0.044, metal),
        *controls(0.0165),
        *ejector(0.062, 0.086, 0.0165),
        tube([(0, 0.010, 0.010), (0.018, 0.009, 0.009)], (0.016, 0.092, 0.020), DARK, (0, 130, 0), 8, last=1)
    ]


def of_carbine(body, muzzle, magazine, **parts):
    """With what carbines have in the same places: the magazine, the bolt, stickers and the counter."""
    return Model(body, (0, 0.080, muzzle), Magazine1=((0, 0.034, 0.113), magazine), Gunlock1=((0.0165, 0.086, 0.088), bolt()),
                 **parts).mark(0.018, 0.088, (-0.038, 0.040, 0.125, 0.168), 0.028, (0.062, 0.110))


def m4():
    body = carbine('M4', TAN, BLACKENED) + sliding_stock(TAN) + [
        tube([(0.190, 0.024, 0.024), (0.200, 0.026, 0.026), (0.396, 0.025, 0.025), (0.402, 0.020, 0.020)],
             (0, 0.080, 0),
             TAN,
             sides=8,
             square=0.45,
             pattern=1), *slotted(0.215, 0.385, 0.080, 0.0255, 6), *rail(-0.060, 0.390, 0.108),
        *rail(0.225, 0.385, 0.0535, 0.018, under=True),
        pipe(0.395, 0.520, 0.080, 0.0080,
             DARK), *brake(0.515, 0.080, 0.0115, 0.042), *rear_peep(-0.040, 0.116), *front_post(0.372, 0.115, 0.026)
    ]
    return of_carbine(body, 0.565, curved(0.150, 0.058, 0.030, POLYMER))


def m16():
    body = carbine('M16') + fixed_stock() + [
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
            plate(0.0036, [(-0.050, 0.146), (-0.012, 0.146), (-0.014, 0.157), (-0.022, 0.167), (-0.038, 0.167), (-0.047, 0.157)],
                  (s * 0.0105, 0, 0),
                  GUNMETAL,
                  0.001,
                  last=1) for s in (-1, 1)
        ],
        ring(0.0056, 0.0030, 0.005, (0, 0.160, -0.030), BLACK),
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
    return of_carbine(body, 0.680, curved(0.125, 0.058, 0.012, GUNMETAL))


def stamped(name, cover):
    """A pressed box with a cover over the spring, a lever on its right side and a handle on the bolt."""
    return label(name, 0.0170, 0.150, 0.0575, 0.0130, BLACKENED) + lips(0.0170, -0.066, 0.188, 0.0440, 0.0860, BLACKENED) + milled(
        0.0170, -0.056, 0.000, 0.0560, 0.0760, BLACK) + [
        plate(0.034, [(-0.068, 0.046), (-0.072, 0.086), (0.190, 0.086), (0.196, 0.070), (0.196, 0.044), (0.150, 0.036),
                      (0.060, 0.038)],
              colour=BLACKENED,
              bevel=0.004,
              pattern=CALM),
        tube([(-0.074, 0.010, 0.010), (-0.068, 0.0165, 0.022), (0.150, 0.0165, 0.022), (0.154, 0.014, 0.018)],
             (0, 0.086, 0),
             cover,
             sides=10,
             square=0.35,
             pattern=1),
        # Its ribs follow its round back.
        *[
            tube([(z, 0.0176, 0.0231), (z + 0.009, 0.0176, 0.0231)], (0, 0.086, 0), cover, sides=10, square=0.35, last=0)
            for z in (-0.047 + 0.030 * i for i in range(6))
        ],
        # The button that holds the cover, and rivets.
        tube([(0, 0.006, 0.005), (0.008, 0.005, 0.004)], (0, 0.096, -0.082), SILVER, (0, 0, 0), 8, last=0),
        *pins(0.0172, ((-0.052, 0.054), (-0.010, 0.051), (0.084, 0.051), (0.178, 0.052))),
        *ejector(0.055, 0.088, 0.0155, 0.070, 0.016), *selector(0.0172, -0.040, 0.0655),
        *guard(0.018, 0.078, 0.042, BLACKENED),
        plate(0.003, [(0.010, 0.060), (0.070, 0.066), (0.110, 0.070), (0.110, 0.064), (0.070, 0.058), (0.010, 0.050)],
              (0.0185, 0, 0),
              STEEL,
              last=1),
        plate(0.008, [(0.076, 0.040), (0.086, 0.040), (0.090, 0.020), (0.084, 0.018)], colour=STEEL, last=1)
    ]


def of_stamped(body, muzzle, magazine):
    """With what guns of pressed steel have in the same places: the magazine, the bolt, stickers and the counter."""
    return Model(body, (0, 0.076, muzzle), Magazine1=((0, 0.036, 0.116), magazine),
                 Gunlock1=((0.0155, 0.088, 0.086), bolt())).mark(0.0172, 0.066, (-0.050, 0.005, 0.060, 0.115), 0.024, (0.050, 0.160))


def akr():
    body = stamped('AKR', DARK) + wooden_stock(WOOD) + grip(WOOD, 0.030) + [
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
        ring(0.0088, 0.0026, 0.010, (0, 0.120, 0.533), DARK),
        tube([(0.555, 0.0105, 0.0105), (0.592, 0.0105, 0.0105), (0.600, 0.006, 0.009, 0, -0.002)], (0, 0.076, 0),
             DARK,
             sides=10)
    ]
    return of_stamped(body, 0.602, curved(0.180, 0.056, 0.078, BAKELITE, ribbed=True))


def akr12():
    body = stamped('AKR-12', GUNMETAL) + sliding_stock(PLUM) + grip(PLUM, 0.032, grooves=True) + [
        plate(0.046, [(0.196, 0.044), (0.200, 0.104), (0.352, 0.104), (0.362, 0.096), (0.362, 0.052), (0.352, 0.044)],
              colour=PLUM,
              bevel=0.010,
              pattern=1), *slotted(0.215, 0.350, 0.076, 0.0232, 5), *rail(-0.060, 0.355, 0.109),
        *rail(0.220, 0.350, 0.045, 0.018, under=True),
        pipe(0.355, 0.535, 0.076, 0.0085, DARK),
        box(0.400, 0.428, 0.066, 0.112, 0.020, DARK, 0.004),
        pipe(0.350, 0.410, 0.102, 0.008,
             DARK), *brake(0.530, 0.076, 0.0135, 0.062, 4), *front_post(0.414, 0.110, 0.018)
    ]
    return of_stamped(body, 0.596, curved(0.178, 0.056, 0.070, PLUM, ribbed=True))


def fal():
    """Long and straight, with wood and a thin barrel."""
    body = wooden_stock(WALNUT, -0.012) + grip(BLACK, 0.032) + label('FN FAL', 0.0170, 0.188, 0.0780, 0.0120, BLUED) + lips(
        0.0170, -0.066, 0.190, 0.0500, 0.1050, BLUED) + milled(0.0170, -0.056, 0.036, 0.0760, 0.0960, DARK) + [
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
              colour=OLIVE,
              bevel=0.012,
              pattern=1),
        # The cheek lies on a back of its own; below it the shell is joined in a seam, with ribs beside the magazine.
        plate(0.035, [(-0.284, 0.100), (-0.280, 0.119), (-0.118, 0.119), (-0.058, 0.107), (0.176, 0.103), (0.186, 0.094)],
              colour=BLACKENED,
              bevel=0.006,
              pattern=CALM), *cheek(-0.262, -0.130, 0.119, 0.018, 13),
        box(-0.292, 0.196, 0.0500, 0.0514, 0.0445, RUBBER, 0, last=1),
        *[box(-0.100 + 0.013 * i, -0.094 + 0.013 * i, 0.040, 0.047, 0.0450, RUBBER, 0, last=0) for i in range(8)],
        # The slot in which the bolt's handle slides, and grooves across the top behind it.
        plate(0.0085, [(-0.030, 0.1069), (0.092, 0.1049), (0.092, 0.1040), (-0.030, 0.1058)], colour=RUBBER, last=-1),
        *[plate(0.024, [(z, 0.1066 - 0.017 * z), (z + 0.004, 0.1065 - 0.017 * z), (z + 0.004, 0.104), (z, 0.104)], colour=BLACK, last=-1)
          for z in (0.104 + 0.009 * i for i in range(7))],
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
        # Slanted slots beside the bolt, through which it cools.
        *[plate(0.0008, [(z, 0.056), (z + 0.0055, 0.056), (z + 0.0135, 0.078), (z + 0.008, 0.078)], (-0.0221, 0, 0), RUBBER, last=-1)
          for z in (-0.058 + 0.0115 * i for i in range(5))],
        # The port of left-handed shooters is closed.
        box(-0.196, -0.140, 0.060, 0.086, 0.0460, GUNMETAL, 0.003, last=1),
        box(-0.146, -0.138, 0.066, 0.080, 0.0475, STEEL, 0.001, last=0), *label('FAMAS', 0.0220, 0.070, 0.0555, 0.0090, OLIVE),
        *pins(0.0222, ((-0.240, 0.020), (-0.105, 0.056), (0.094, 0.060), (0.160, 0.066))),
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


# Seen from the right: a frame that has a grip behind the trigger, and a stock without one.
CHASSIS = [(-0.335, 0.092), (-0.318, 0.100), (-0.190, 0.100), (-0.170, 0.082), (-0.080, 0.070), (0.320, 0.072), (0.340, 0.064),
           (0.336, 0.046), (0.230, 0.036), (0.040, 0.034), (-0.060, 0.038), (-0.092, 0.024), (-0.110, -0.030), (-0.150, -0.038),
           (-0.160, 0.020), (-0.200, 0.026), (-0.240, -0.030), (-0.335, -0.038)]
STOCK = [(-0.338, 0.074), (-0.310, 0.084), (-0.200, 0.086), (-0.110, 0.062), (-0.060, 0.066), (0.350, 0.070), (0.366, 0.062),
         (0.360, 0.048), (0.200, 0.036), (0.040, 0.034), (0.016, 0.012), (-0.040, 0.010), (-0.120, 0.024), (-0.240, -0.016),
         (-0.330, -0.044), (-0.345, -0.040)]


def bolt_rifle(skin, stock, barrel, magazine, chassis):
    """The bolt's ball is beside the hand; the scope lies before the eye."""
    body = [
        plate(0.042, CHASSIS if chassis else STOCK, colour=stock, bevel=0.011, pattern=1),
        box(-0.352, -0.336, -0.042, 0.092 if chassis else 0.074, 0.038, RUBBER, 0.006),
        *ribs(-0.3525, -0.030, 0.064, 8),
        *grip(stock if not chassis else POLYMER, 0.024), *label('AWM' if chassis else 'M40', 0.0210, 0.116, 0.0470, 0.0110, stock),
        *guard(0.018, 0.074, 0.038, BLUED),
        # The receiver, open above the magazine.
        tube([(-0.086, 0.010, 0.010), (-0.080, 0.0185, 0.0185), (0.196, 0.0185, 0.0185), (0.204, 0.016, 0.016)],
             (0, 0.082, 0),
             skin,
             sides=18),
        box(0.030, 0.095, 0.084, 0.1015, 0.030, RUBBER, 0, x=0.006, last=1),
        # Collars at both ends, a flat that was cut along its side, and the screws that hold it in the stock.
        *[pipe(z, z + wide, 0.082, 0.0192, DARK, sides=18, last=-1) for z, wide in ((-0.078, 0.0060), (-0.069, 0.0020), (0.178, 0.0100))],
        box(-0.058, 0.166, 0.0800, 0.0870, 0.0012, DARK, 0, x=-0.0181, last=-1),
        box(-0.058, 0.166, 0.0792, 0.0801, 0.0016, STEEL, 0, x=-0.0182, last=-1),
        *pins(0.0184, ((-0.046, 0.0835), (0.154, 0.0835))),
        tube([(0.200, 0.0155, 0.0155), (0.260, 0.0128, 0.0128), (0.350 + barrel, 0.0098, 0.0098)], (0, 0.082, 0),
             skin,
             sides=18),
        *scope(0.060, 0.134, 0.266, 0.0146),
        *rail(-0.060, 0.190, 0.100, 0.018)
    ]
    if chassis:
        body += [
            *brake(0.345 + barrel, 0.082, 0.0175, 0.070, 3),
            *[pipe(0.330, 0.430, 0.054, 0.0050, BLACK, x=s * 0.009, sides=6, last=1) for s in (-1, 1)],
            *[box(0.420, 0.436, 0.047, 0.061, 0.014, RUBBER, 0.003, x=s * 0.009, last=1) for s in (-1, 1)],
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
                 Magazine1=((0, 0.036, 0.125), curved(length, depth, bend, GUNMETAL)),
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
                 SightLense=((0, 0.134, 0.060), glass(-0.129, 0.0179))).mark(0.021, 0.052, (-0.060, 0.075, 0.180, 0.290), 0.026,
                                                                     (0.054, 0.128))


def marksman():
    body = carbine('M110', metal=SAND) + fixed_stock(SAND) + [
        plate(0.046, [(0.196, 0.052), (0.200, 0.104), (0.440, 0.104), (0.448, 0.096), (0.448, 0.060), (0.440, 0.052)],
              colour=SAND,
              bevel=0.010,
              pattern=1), *slotted(0.220, 0.430, 0.078, 0.0235, 7), *rail(-0.060, 0.440, 0.108),
        pipe(0.440, 0.640, 0.080, 0.0092, DARK),
        tube([(0.610, 0.016, 0.016), (0.616, 0.0185, 0.0185), (0.770, 0.0185, 0.0185), (0.776, 0.015, 0.015)],
             (0, 0.080, 0),
             BLACK,
             sides=12), *scope(0.030, 0.141, 0.230, 0.0138, rings=0.118),
        *[pipe(0.300, 0.470, 0.044, 0.0045, BLACK, x=s * 0.016, sides=6, last=1) for s in (-1, 1)],
        box(0.290, 0.316, 0.036, 0.056, 0.042, BLACK, 0.004)
    ]
    return of_carbine(body, 0.778, curved(0.105, 0.068, 0.006, GUNMETAL, ribbed=True), SightLense=((0, 0.141, 0.030), glass(-0.111, 0.0167)))
