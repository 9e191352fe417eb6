"""Models of submachine guns and shotguns, as rifles are made."""
from fittings import brake, controls, ejector, front_post, label, milled, rear_peep, selector, sliding_stock, wooden_stock
from parts import (AMBER, BLACK, BLACKENED, BLUED, BRASS, CALM, CASES, COPPER, DARK, GUNMETAL, LINE, OLIVE, POLYMER, RED, RUBBER, STEEL,
                   TAN, Model, back_plate, box, curved, grip, guard, pins, pipe, post, rail, ribs, ring, slotted)
from shapes import plate, tube


def ump():
    """Angular plastic, with a long straight magazine and a stock of bars."""
    body = grip(OLIVE, 0.026, grooves=True) + back_plate(-0.078, 0.050, 0.106, 0.0195, BLACKENED) + label(
        'UMP45', 0.0185, 0.168, 0.0830, 0.0120, BLACKENED) + milled(0.0185, -0.056, 0.006, 0.0830, 0.1010, BLACK) + [
        # The upper half is steel and a little narrower; both meet in a seam.
        plate(0.037, [(-0.072, 0.070), (-0.074, 0.098), (-0.062, 0.110), (0.270, 0.110), (0.300, 0.096), (0.304, 0.070)],
              colour=BLACKENED,
              bevel=0.008,
              pattern=1),
        plate(0.041, [(-0.078, 0.048), (-0.078, 0.076), (0.296, 0.076), (0.306, 0.066), (0.280, 0.048), (0.160, 0.044),
                      (0.146, 0.022), (0.080, 0.022), (0.070, 0.042)],
              colour=OLIVE,
              bevel=0.005,
              pattern=CALM), *guard(0.018, 0.074, 0.042, OLIVE), *ejector(0.062, 0.088, 0.0205),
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
              pattern=CALM),
        box(-0.060, 0.180, 0.0720, 0.0745, 0.0345, DARK, 0, last=0), *label('MP5', 0.0165, 0.140, 0.0805, 0.0110, BLUED),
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
        # Collars that hold the receiver's ends, and the seam along its top.
        *[tube([(z, 0.0176, 0.0206), (z + 0.005, 0.0176, 0.0206)], (0, 0.086, 0), DARK, sides=10, square=0.25, last=-1)
          for z in (-0.024, 0.168)],
        box(-0.018, 0.166, 0.1040, 0.1062, 0.0030, DARK, 0.0006, last=-1),
        # Pressed into its side, dark above and bright below; and the slot of the handle that draws the bolt.
        *[box(-0.014, 0.018, y + up, y + up + 0.0016, 0.0014, colour, 0, x=-0.0162, last=-1) for y in (0.0815, 0.0865, 0.0915)
          for up, colour in ((0, RUBBER), (-0.0011, STEEL))],
        box(0.212, 0.312, 0.1044, 0.1080, 0.0016, RUBBER, 0, x=-0.0096, last=-1),
        *selector(0.0150, -0.030, 0.0600),
        # A drum to aim with, and a ring around the front post.
        tube([(0, 0.011, 0.011), (0.014, 0.010, 0.010)], (0, 0.108, -0.052), BLACK, (-70, 0, 0), 10),
        box(-0.064, -0.040, 0.100, 0.110, 0.022, BLACK, 0.003),
        ring(0.0056, 0.0028, 0.005, (0, 0.124, -0.052), BLACK),
        box(0.306, 0.324, 0.084, 0.116, 0.022, BLUED, 0.004),
        post(0.315, 0.114, 0.014),
        ring(0.0116, 0.0030, 0.012, (0, 0.126, 0.315), BLUED),
        plate(0.030, [(-0.072, 0.058), (-0.074, 0.098), (-0.262, 0.094), (-0.280, 0.088), (-0.284, -0.022),
                      (-0.262, -0.024), (-0.232, 0.034), (-0.140, 0.052)],
              colour=POLYMER,
              bevel=0.010,
              pattern=1),
        box(-0.294, -0.280, -0.024, 0.090, 0.030, RUBBER, 0.005),
        box(-0.100, -0.090, 0.054, 0.0995, 0.0325, BLACK, 0.004),
        *pins(0.0152, ((-0.055, 0.058), (0.018, 0.062), (0.058, 0.058), (-0.130, 0.080), (-0.250, 0.050)))
    ]
    return Model(body, (0, 0.076, 0.370),
                 Magazine1=((0, 0.036, 0.118), curved(0.175, 0.036, 0.058, DARK, width=0.022)),
                 Gunlock1=((-0.009, 0.106, 0.290), [
                     tube([(0, 0.0055, 0.0055), (0.024, 0.0050, 0.0050)], colour=BLACK, angles=(0, -65, 0), sides=8)
                 ])).mark(0.0168, 0.088, (-0.050, -0.010, 0.030, 0.125), 0.022, (0.060, 0.070))


def mp7():
    """Small: the magazine is in the grip."""
    body = back_plate(-0.078, 0.048, 0.098, 0.0175, BLACKENED) + label('MP7', 0.0170, 0.138, 0.0800, 0.0115, BLACKENED) + milled(
        0.0170, -0.060, 0.022, 0.0800, 0.0950, BLACK) + [
        plate(0.034, [(-0.074, 0.068), (-0.078, 0.092), (-0.066, 0.102), (0.180, 0.102), (0.196, 0.090), (0.196, 0.068)],
              colour=BLACKENED,
              bevel=0.007,
              pattern=1),
        plate(0.037, [(-0.078, 0.048), (-0.078, 0.074), (0.190, 0.074), (0.194, 0.058), (0.180, 0.046), (0.060, 0.040)],
              colour=TAN,
              bevel=0.005,
              pattern=CALM),
        plate(0.034, [(-0.026, 0.046), (0.030, 0.046), (0.024, -0.005), (0.012, -0.066), (-0.036, -0.066),
                      (-0.030, 0.005)],
              colour=TAN,
              bevel=0.008),
        *[
            box(-0.030 - 0.0006 * i, 0.018 - 0.001 * i, 0.014 - 0.011 * i, 0.019 - 0.011 * i, 0.0352, RUBBER, 0, last=0)
            for i in range(6)
        ],
        *guard(0.024, 0.084, 0.042, TAN),
        *ejector(0.050, 0.084, 0.0185),
        *rail(-0.060, 0.185, 0.101),
        *controls(0.0182, 0.006, 0.058),
        # The front grip folds down.
        plate(0.024, [(0.142, 0.046), (0.172, 0.046), (0.164, -0.040), (0.146, -0.040)], colour=TAN, bevel=0.006),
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
    body = label('P90', 0.0240, 0.120, 0.0690, 0.0130, BLACKENED) + [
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
              colour=BLACKENED,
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
                     # A tray of amber plastic, with bars over the cartridges: one sees what is left.
                     box(-0.190, 0.036, -0.010, 0.0006, 0.036, AMBER, 0.003, 1),
                     *[box(-0.152, 0.038, -0.010, 0.0046, 0.0036, AMBER, 0.0012, 1, x=s * 0.0172) for s in (-1, 1)],
                     *[box(z, z + 0.005, -0.009, 0.0092, 0.0385, AMBER, 0.0015, last=1) for z in (-0.105, -0.055, -0.005, 0.033)],
                     # Where the thumb pushes it in.
                     box(-0.192, -0.150, -0.011, 0.0095, 0.040, BLACKENED, 0.004),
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
        *label('FABM', 0.0190, 0.112, 0.0720, 0.0100, BLUED),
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
              colour=BLACKENED,
              bevel=0.007,
              pattern=1),
        *guard(0.018, 0.078, 0.042, POLYMER),
        *ejector(0.066, 0.086, 0.0190, 0.066, 0.022),
        *controls(0.0192, 0.012, 0.056), *label('SM1014', 0.0190, 0.000, 0.0925, 0.0080, BLACKENED),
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
                 pattern=LINE,
                 last=1) for i in range(5)
        ],
        # Pressed shut in front, with rings around them.
        *[tube([(z, r, r), (z + 0.0012, r, r)], (-0.0290, 0.074, 0.020 + 0.0195 * i), '#6E2019', (90, 0, 0), 8, last=-1)
          for i in range(5) for z, r in ((-0.0185, 0.0052), (-0.0140, 0.0087), (0.0050, 0.0087))],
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
