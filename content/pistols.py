"""Models of pistols: their slides move, and with them the sights."""
import math

from fittings import front_post, label, rear_notch
from parts import (BLACK, BLACKENED, BLUED, BRASS, CALM, DARK, GREEN, GUNMETAL, NICKEL, OLIVE, POLYMER, RED, RUBBER, SILVER, STEEL, TAN,
                   WALNUT, WHITE, Model, box, curved, grip, guard, pins, pipe, ring, wire)
from shapes import block, plate, tube


def slide_of(parts, z, y, width, high, dots=WHITE):
    """Sights on a slide: two posts behind, one in front, each with a dot."""
    back, front = z
    return parts + [box(back, back + 0.012, y, y + high * 0.5, width * 0.80, BLACK, 0.001)] + [
        box(back, back + 0.010, y + high * 0.3, y + high, width * 0.29, BLACK, 0, x=s * width * 0.255) for s in (-1, 1)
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
        # It reaches into the slide, which is lower there.
        box(front, front + 0.008, y - 0.005, y + high * 1.05, 0.0042, BLACK, 0, last=1),
        box(front - 0.0007, front, y + high * 0.5, y + high * 0.5 + 0.0026, 0.0026, dots, 0, last=0)
    ]


def serrations(z, y0, y1, width, count=6, lean=0.0, colour=RUBBER):
    return [
        # Cut into the slide: they don't stand out of it, or the first would hide the others.
        block((width + 0.0004, y1 - y0, 0.0024), (0, (y0 + y1) / 2, z + 0.0056 * i), colour, 0, (lean, 0, 0), last=0)
        for i in range(count)
    ]


def marks(name, half, y, front, colour=RUBBER, ground=GUNMETAL):
    """What a slide's left side tells: its name, and grips in front."""
    return label(name, half, front - 0.034, y - 0.0045, 0.0085, ground) + serrations(
        front - 0.026, y - 0.0070, y + 0.0070, half * 2, 3, colour=colour)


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
              colour=OLIVE,
              bevel=0.004,
              pattern=CALM),
        *[box(0.074 + 0.011 * i, 0.080 + 0.011 * i, 0.032, 0.037, w - 0.006, RUBBER, 0, last=0) for i in range(3)],
        *guard(0.016, 0.070, 0.034, OLIVE, square=True),
        box(0.006, 0.034, 0.046, 0.050, w + 0.002, STEEL, 0.001, last=0), *pins(w / 2 - 0.001, ((0.000, 0.038), (0.044, 0.040)))
    ]
    top = slide_of([
        plate(w, [(-0.066, 0.053), (-0.068, 0.074), (-0.062, 0.080), (0.108, 0.080), (0.116, 0.074), (0.116, 0.053)],
              colour=BLACKENED,
              bevel=0.004,
              pattern=1),
        box(-0.0688, -0.066, 0.057, 0.076, 0.018, BLACK, 0.001, last=0), *striker(-0.0688, 0.067),
        *serrations(-0.055, 0.0585, 0.0755, w, 5), *marks('G22', w / 2, 0.067, 0.112, ground=BLACKENED),
        box(0.008, 0.048, 0.064, 0.0806, 0.016, SILVER, 0.001, x=0.0055, last=1),
        pipe(0.112, 0.120, 0.066, 0.0072, STEEL, sides=10)
    ], (-0.062, 0.098), 0.079, w, 0.0085)
    return handgun(frame, grip(OLIVE, 0.022, 0.100, 0.030, grooves=True), top, (0, 0.066, 0.122), w)


def usp():
    """Long with its silencer."""
    w = 0.028
    frame = [
        plate(w - 0.002, [(-0.056, 0.042), (-0.070, 0.052), (-0.058, 0.065), (0.118, 0.065), (0.120, 0.036),
                          (0.066, 0.030), (0.020, 0.030)],
              colour=POLYMER,
              bevel=0.005,
              pattern=CALM),
        box(0.080, 0.116, 0.034, 0.042, w + 0.001, DARK, 0, last=1), *guard(0.016, 0.074, 0.034, POLYMER, square=True),
        plate(0.006, [(-0.052, 0.050), (-0.030, 0.056), (-0.028, 0.050), (-0.050, 0.044)], (-w / 2, 0, 0),
              STEEL,
              last=0)
    ]
    top = slide_of([
        plate(w, [(-0.062, 0.055), (-0.064, 0.080), (-0.050, 0.086), (0.096, 0.086), (0.120, 0.078), (0.122, 0.055)],
              colour=BLUED,
              bevel=0.006,
              pattern=1), *serrations(-0.048, 0.0620, 0.0780, w, 6, 12), *marks('USP', w / 2, 0.070, 0.114, ground=BLUED),
        box(0.010, 0.052, 0.068, 0.0865, 0.014, SILVER, 0, x=0.0075, last=1),
        tube([(0.118, 0.010, 0.010), (0.126, 0.0100, 0.0100), (0.128, 0.0165, 0.0165), (0.268, 0.0165, 0.0165),
              (0.272, 0.0140, 0.0140)], (0, 0.070, 0),
             BLACK,
             sides=12),
        *[pipe(0.136 + 0.006 * i, 0.139 + 0.006 * i, 0.070, 0.0170, DARK, sides=12, last=0) for i in range(4)],
        tube([(0.2722, 0.0050, 0.0050), (0.2728, 0.0050, 0.0050)], (0, 0.070, 0), RUBBER, sides=8, last=0)
    ], (-0.058, 0.100), 0.085, w, 0.010)
    # A hammer between frame and slide.
    frame += [plate(0.0085, [(-0.060, 0.056), (-0.064, 0.068), (-0.068, 0.072), (-0.074, 0.070), (-0.072, 0.063), (-0.068, 0.054)],
                    colour=STEEL, bevel=0.0015, last=1)]
    return handgun(frame, grip(POLYMER, 0.024, 0.104, 0.031), top, (0, 0.070, 0.274), w, mark=(0.070, 0.024))


def p350():
    """Two colours, round shapes and a spur behind."""
    w = 0.027
    frame = [
        plate(w - 0.002, [(-0.050, 0.040), (-0.078, 0.048), (-0.080, 0.055), (-0.056, 0.067), (0.094, 0.067),
                          (0.097, 0.040), (0.070, 0.032), (0.020, 0.028)],
              colour=DARK,
              bevel=0.006,
              pattern=CALM), *guard(0.016, 0.066, 0.034, DARK),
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
              bevel=0.005,
              pattern=1), *serrations(-0.040, 0.0645, 0.0755, w, 5, -14, STEEL), *marks('P350', w / 2, 0.069, 0.092, STEEL, SILVER),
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
              pattern=CALM), *guard(0.016, 0.078, 0.036, NICKEL, square=True),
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
        *serrations(-0.054, 0.0650, 0.0860, w, 6, colour=DARK), *label('DEAGLE', 0.0155, 0.152, 0.0710, 0.0085, NICKEL),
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
              pattern=CALM),
        wire([(0.016, 0.034), (0.020, 0.004), (0.034, -0.003), (0.062, 0.000), (0.086, 0.036)], 0.005, 0.013, TAN),
        plate(0.006, [(0.034, 0.036), (0.044, 0.036), (0.045, 0.016), (0.039, 0.010)], colour=BLACK, last=1),
        box(0.090, 0.122, 0.036, 0.041, w - 0.004, BLACK, 0, last=0), *label('FIVE-SEVEN', w / 2 + 0.0005, 0.120, 0.0500, 0.0060, TAN),
        tube([(0, 0.005, 0.005), (0.003, 0.005, 0.005)], (-w / 2 - 0.0005, 0.052, 0.030), BLACK, (0, -90, 0), 8, last=0)
    ]
    top = slide_of([
        plate(w - 0.001, [(-0.068, 0.060), (-0.070, 0.076), (-0.060, 0.084), (0.080, 0.084), (0.128, 0.074),
                          (0.136, 0.060)],
              colour=BLACK,
              bevel=0.004,
              pattern=1), *serrations(-0.054, 0.0665, 0.0765, w - 0.001, 7), *serrations(0.086, 0.0665, 0.0740, w - 0.001, 4),
        box(-0.0712, -0.068, 0.063, 0.077, 0.016, DARK, 0.001, last=0), *striker(-0.0712, 0.070, GREEN),
        box(0.006, 0.048, 0.068, 0.0846, 0.013, STEEL, 0, x=0.0065, last=1),
        pipe(0.130, 0.142, 0.067, 0.0062, STEEL, sides=10)
    ], (-0.064, 0.074), 0.083, w, 0.011, GREEN)
    return handgun(frame, grip(TAN, 0.018, 0.104, 0.029, grooves=True), top, (0, 0.067, 0.144), w, mark=(0.072, 0.020))


def tec9():
    """A pipe with holes, and a magazine before the trigger."""
    # What its holder sees: a cap that is screwed on, with a rim to grip it by, and the end of the bolt's spring in it.
    cap = [
        tube([(-0.0940, 0.0150, 0.0150), (-0.0925, 0.0192, 0.0192), (-0.0720, 0.0192, 0.0192), (-0.0705, 0.0184, 0.0184)],
             (0, 0.066, 0), BLACK, sides=12, last=0),
        *[block((0.0030, 0.0012, 0.0150), (0.0194 * math.cos(a), 0.066 + 0.0194 * math.sin(a), -0.0822), DARK, 0,
                (0, 0, math.degrees(a) + 90), last=-1) for a in (i * math.pi / 12 for i in range(24))],
        ring(0.0115, 0.0030, 0.0024, (0, 0.066, -0.0945), STEEL, 20, last=-1),
        tube([(-0.0962, 0.0052, 0.0052), (-0.0950, 0.0066, 0.0066), (-0.0938, 0.0066, 0.0066)], (0, 0.066, 0), STEEL, sides=12, last=-1),
        block((0.0090, 0.0016, 0.0006), (0, 0.066, -0.0963), RUBBER, 0, (0, 0, 28), last=-1)
    ]
    # The slot in which the bolt's handle slides, with the bolt in it; and a rib along the top.
    sides = [
        box(0.006, 0.112, 0.0655, 0.0745, 0.0020, RUBBER, 0, x=-0.0180, last=-1),
        box(0.060, 0.110, 0.0672, 0.0728, 0.0020, SILVER, 0, x=-0.0183, last=-1),
        box(-0.066, 0.140, 0.0835, 0.0858, 0.0060, BLACK, 0.0008, last=-1),
        *[tube([(z, 0.0190, 0.0190), (z + 0.004, 0.0190, 0.0190)], (0, 0.066, 0), DARK, sides=12, last=-1) for z in (-0.040, 0.146)],
        *label('TEC-9', 0.0150, 0.124, 0.0385, 0.0090, POLYMER)
    ]
    body = cap + sides + [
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
