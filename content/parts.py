"""What weapons are put together of. The grip is at the origin, z leads to the muzzle; lengths are metres."""
import math

from shapes import block, plate, tube

# Steel is cold and gleams, plastic is warm and dull. Guns of a kind differ in what they are made of, so that each is known at a glance.
STEEL, GUNMETAL, BLUED, DARK, BLACK = '#8C939C', '#5E625F', '#313C50', '#383E45', '#2D3135'
FORGED, SILVER, NICKEL, BRASS, CASES, COPPER = '#6C737C', '#A9AFB6', '#858C95', '#C79A45', '#8F692C', '#A8552E'
BLACKENED, POLYMER, RUBBER, SAND, TAN, OLIVE = '#303236', '#393938', '#27272A', '#A08A64', '#8C7A58', '#5B6644'
PLUM, BAKELITE, AMBER = '#46292C', '#602A18', '#7A4A1E'
WOOD, WALNUT, GLASS, WHITE, RED, GREEN = '#8F5230', '#5F3D28', '#24324C', '#E9EDF0', '#9E3B31', '#7BD84A'

# How metallic and how polished each is. The rest is dull.
FINISHES = {
    STEEL: (1, 0.55),
    # Phosphated: dull, and a little green.
    GUNMETAL: (0.9, 0.30),
    BLUED: (1, 0.70),
    # Anodised aluminium, and steel with a black coat.
    BLACKENED: (0.9, 0.34),
    DARK: (0.9, 0.42),
    BLACK: (0.5, 0.22),
    FORGED: (1, 0.52),
    SILVER: (1, 0.76),
    BRASS: (1, 0.6),
    COPPER: (1, 0.5),
    CASES: (1, 0.5),
    NICKEL: (1, 0.80),
    POLYMER: (0, 0.14),
    PLUM: (0, 0.30),
    BAKELITE: (0, 0.62),
    AMBER: (0, 0.64),
    RUBBER: (0, 0.02),
    SAND: (0, 0.16),
    TAN: (0, 0.16),
    OLIVE: (0, 0.18),
    WOOD: (0, 0.5),
    WALNUT: (0, 0.5),
    GLASS: (0.45, 1),
}


# How much a skin covers: all of its pattern, one calm colour, or the colour of bright lines.
PATTERN, CALM, LINE = 1, 0.8, 0.6


def flat(parts):
    """One list of what may be lists in lists."""
    return [one for part in parts for one in (flat(part) if isinstance(part, list) else [part])]


def finished(parts):
    parts = flat(parts)
    for part in parts:
        metal, polish = FINISHES.get(part['colour'], (0, 0.3))
        part.update({'metal': metal or None, 'polish': polish})
        # No skin covers it, but the grain of what it is made of shows.
        if part['colour'] in FINISHES and polish < 0.9 and not part.get('pattern'):
            part['pattern'] = 0.02
    return parts


class Model:

    def __init__(self, body, muzzle=None, **parts):
        # Each part has a place and its shapes.
        self.body, self.parts = body, parts
        self.points = {'MuzzlePoint': {'position': muzzle}} if muzzle else {}
        # What only this item has on its root.
        self.components = {}
        # Of parts that aren't made of what weapons are made of.
        self.materials = {}
        # Places on the left side, which the holder sees: four stickers, each on the body or on a part that moves, with
        # its size; and the counter of kills.
        self.stickers = []

    def mark(self, half, y, zs, size, counter, part=None):
        """`half` is half the width there; stickers lie in a row."""
        self.stickers = [(part, (-half - 0.0006, y, z), size) for z in zs]
        self.points['StatTrack'] = {'position': (-half - 0.001, *counter), 'angles': (0, 90, 0)}
        return self


def box(z0, z1, y0, y1, width, colour, bevel=0.004, pattern=None, x=0.0, last=None):
    """From one z to another and one y to another."""
    return block((width, y1 - y0, z1 - z0), (x, (y0 + y1) / 2, (z0 + z1) / 2),
                 colour,
                 bevel,
                 pattern=pattern,
                 last=last)


def pipe(z0, z1, y, radius, colour, x=0.0, sides=8, end=None, last=None):
    return tube([(z0, radius, radius), (z1, end or radius, end or radius)], (x, y, 0), colour, sides=sides, last=last)


def wire(points, thick, width, colour, last=1):
    """A bent strip through points (z, y), as wide as that across."""
    parts = []
    for (z0, y0), (z1, y1) in zip(points, points[1:]):
        length = math.hypot(z1 - z0, y1 - y0) + thick * 0.5
        parts.append(
            block((width, thick, length), (0, (y0 + y1) / 2, (z0 + z1) / 2),
                  colour,
                  0, (-math.degrees(math.atan2(y1 - y0, z1 - z0)), 0, 0),
                  last=last))
    return parts


def hoop(points, thick, depth, at, colour, last=1):
    """A frame through points (x, y) that one looks through along z."""
    parts = []
    for (x0, y0), (x1, y1) in zip(points, points[1:] + points[:1]):
        length = math.hypot(x1 - x0, y1 - y0) + thick * 0.7
        parts.append(
            block((length, thick, depth), (at[0] + (x0 + x1) / 2, at[1] + (y0 + y1) / 2, at[2]),
                  colour,
                  0, (0, 0, math.degrees(math.atan2(y1 - y0, x1 - x0))),
                  last=last))
    return parts


def grip(colour, lean=0.026, depth=0.105, width=0.031, grooves=False):
    """What the right hand closes around."""
    low = 0.045 - depth
    parts = [
        plate(width, [(-0.026, 0.046), (0.022, 0.046), (0.019 - lean * 0.3, 0.014), (0.022 - lean * 0.5, 0.000),
                      (0.012 - lean * 0.9, low + 0.008), (0.006 - lean, low), (-0.030 - lean, low + 0.006),
                      (-0.036 - lean * 0.6, -0.010), (-0.034, 0.022)],
              colour=colour,
              bevel=0.009)
    ]
    if grooves:
        parts += [
            box(-0.014 - lean * (0.4 + 0.09 * i),
                0.001 - lean * (0.4 + 0.09 * i),
                0.010 - 0.009 * i,
                0.0135 - 0.009 * i,
                width + 0.0012,
                DARK if colour == RUBBER else RUBBER,
                0,
                last=0) for i in range(5)
        ]
    return parts


def guard(z0, z1, y, colour, square=False):
    """Around the trigger, with the trigger."""
    low = y - 0.033
    corner = 0.004 if square else 0.016
    return wire([(z0, y), (z0 + 0.002, low + 0.008), (z0 + 0.010, low), (z1 - corner, low), (z1, low + corner),
                 (z1 + 0.001, y)], 0.0045, 0.013, colour) + [
                     plate(0.007, [(z0 + 0.018, y + 0.004), (z0 + 0.028, y + 0.004), (z0 + 0.026, y - 0.010),
                                   (z0 + 0.030, y - 0.022), (z0 + 0.025, y - 0.022), (z0 + 0.019, y - 0.010)],
                           colour=STEEL,
                           last=1)
                 ]


def rail(z0, z1, y, width=0.0205, under=False):
    """Teeth on a flat bar, to mount things on."""
    way = -1 if under else 1
    low, high = sorted((y, y + way * 0.005))
    teeth = sorted((y + way * 0.0035, y + way * 0.0085))
    count = int((z1 - z0) / 0.0135)
    return [box(z0, z1, low, high, width * 0.8, BLACK, 0)
           ] + [box(z0 + 0.0135 * i, z0 + 0.0135 * i + 0.0075, *teeth, width, BLACK, 0, last=0) for i in range(count)]


def slotted(z0, z1, y, half, count):
    """Openings along both sides of a front."""
    step = (z1 - z0) / count
    return [
        box(z0 + step * (i + 0.16), z0 + step * (i + 0.84), y - 0.006, y + 0.006, 0.002, RUBBER, 0, x=s * half, last=0)
        for i in range(count)
        for s in (-1, 1)
    ]


def ribs(z, y0, y1, count):
    """Across the pad of a stock."""
    step = (y1 - y0) / count
    return [box(z, z + 0.002, y0 + step * i, y0 + step * (i + 0.5), 0.028, DARK, 0, last=0) for i in range(count)]


def pins(half, places):
    """Heads of pins on both sides, at (z, y)."""
    return [
        tube([(0, 0.0034, 0.0034), (0.0012, 0.0030, 0.0030)], (s * half, y, z), STEEL, (0, 90 * s, 0), 6, last=0)
        for z, y in places
        for s in (-1, 1)
    ]


def screws(z, places):
    """Their heads with a slot, seen from behind, at (x, y)."""
    return [[
        tube([(-0.0016, 0.0030, 0.0030), (0, 0.0036, 0.0036)], (x, y, z), STEEL, sides=8, last=0),
        block((0.0052, 0.0010, 0.0004), (x, y, z - 0.0017), RUBBER, 0, (0, 0, 35), last=0)
    ] for x, y in places]


def back_plate(z, low, high, half, colour=GUNMETAL):
    """How a receiver ends before its holder's eye: in two steps, with screws, and a ring for the sling on the left."""
    inner = half * 0.60
    return [
        box(z - 0.005, z + 0.004, low, high, half * 2 - 0.004, BLACK, 0.004),
        box(z - 0.012, z, low + 0.005, high - 0.005, half * 2 - 0.011, colour, 0.004, 1),
        box(z - 0.0145, z - 0.010, low + 0.017, high - 0.017, inner * 1.5, BLACK, 0.002, last=1),
        *screws(z - 0.012, [(s * inner, y) for s in (-1, 1) for y in (low + 0.011, high - 0.011)]),
        *hoop([(0.0070 * math.cos(a * math.pi / 5), 0.0105 * math.sin(a * math.pi / 5)) for a in range(10)], 0.0022, 0.0022,
              (-half - 0.005, (low + high) / 2 - 0.004, z - 0.003), DARK)
    ]


def cheek(z0, z1, y, width, count=5):
    """Ridges on top of a stock, where the holder's face lies."""
    step = (z1 - z0) / count
    return [box(z0 + step * i, z0 + step * (i + 0.5), y - 0.002, y + 0.0007, width, RUBBER, 0, last=0) for i in range(count)]


def ring(radius, thick, depth, at, colour, sides=12, angles=(0, 0, 0), last=1):
    """A round frame that one looks through along z."""
    inner, outer, half = radius - thick / 2, radius + thick / 2, depth / 2
    return {
        **tube([(-half, inner, inner), (-half, outer, outer), (half, outer, outer), (half, inner, inner), (-half, inner, inner)],
               at, colour, angles, sides, last=last), 'capped': False
    }


def post(z, y, high, colour=BLACK):
    return box(z - 0.0016, z + 0.0016, y, y + high, 0.0030, colour, 0, last=1)


def curved(length, depth, bend, colour, width=0.024, ribbed=False):
    """A magazine: the top at the origin, forward by `bend` at its lower end."""
    front = [(depth / 2 + bend * (i / 5)**1.7, -length * i / 5) for i in range(6)]
    back = [(z - depth, y - 0.012 * (i / 5)) for i, (z, y) in enumerate(front)]
    parts = [plate(width, front + back[::-1], colour=colour, bevel=0.004, pattern=1)]
    foot = front[-1]
    lean = math.degrees(math.atan2(0.012, depth))
    parts.append(
        block((width + 0.004, 0.010, depth + 0.006), (0, foot[1] - 0.006, foot[0] - depth / 2), colour, 0.003,
              (-lean, 0, 0)))
    if ribbed:
        for k in (0.24, 0.50, 0.76):
            line = [(z - depth * k - 0.002, y - 0.012 * k) for z, y in front[1:]]
            parts.append(plate(width + 0.003, line + [(z - 0.005, y) for z, y in line[::-1]], colour=colour, pattern=1, last=0))
    else:
        line = [(z - depth * 0.30, y) for z, y in front[1:]]
        parts.append(plate(width + 0.002, line + [(z - depth * 0.40, y) for z, y in line[::-1]], colour=colour, pattern=1, last=0))
    # The uppermost cartridge.
    parts.append(
        tube([(-depth * 0.42, 0.005, 0.005), (depth * 0.12, 0.005, 0.005), (depth * 0.40, 0.0015, 0.0015)],
             (0, 0.003, 0),
             BRASS,
             sides=6,
             last=0))
    return parts


def scope(z, y, length, radius, colour=BLACK, rings=0.112):
    """With its two wheels, held by rings that stand on a rail."""
    half = length / 2
    return [
        # Open at both ends: the glass lies deeper.
        {
            **tube([(-half + 0.012, radius * 1.10, radius * 1.10), (-half, radius * 1.22, radius * 1.22),
                    (-half, radius * 1.36, radius * 1.36), (-half + 0.004, radius * 1.42, radius * 1.42),
                    (-half + 0.040, radius * 1.42, radius * 1.42), (-half * 0.52, radius * 0.86, radius * 0.86),
                    (half * 0.40, radius * 0.86, radius * 0.86), (half * 0.62, radius * 1.38, radius * 1.38),
                    (half, radius * 1.42, radius * 1.42), (half, radius * 1.26, radius * 1.26),
                    (half - 0.010, radius * 1.20, radius * 1.20)], (0, y, z),
                   colour,
                   sides=28), 'capped':
                False
        },
        tube([(0, radius * 1.2, radius * 1.2), (0.001, radius * 1.2, radius * 1.2)], (0, y, z + half - 0.012),
             '#3A2D4A',
             sides=20,
             last=1),
        *[
            tube([(k, radius * 1.46, radius * 1.46), (k + 0.007, radius * 1.46, radius * 1.46)], (0, y, z),
                 RUBBER,
                 sides=28,
                 last=0) for k in (-half + 0.010, -half + 0.022)
        ],
        *[
            part for k in (-0.36, 0.26) for part in
            (tube([(length * k, radius * 1.04, radius *
                    1.04), (length * k + 0.014, radius * 1.04, radius * 1.04)], (0, y, z),
                  GUNMETAL,
                  sides=20,
                  last=1),
             box(z + length * k, z + length * k + 0.014, rings - 0.004, y - radius * 0.6, 0.020, GUNMETAL, 0.002),
             box(z + length * k + 0.003, z + length * k + 0.011, y - 0.003, y + 0.003, radius * 2.5, STEEL, 0, last=0))
        ],
        tube([(0, 0.013, 0.013), (0.010, 0.013, 0.013), (0.011, 0.0115, 0.0115), (0.020, 0.0115, 0.0115)],
             (0, y + radius * 0.7, z),
             colour, (-90, 0, 0),
             12,
             last=1),
        tube([(0, 0.012, 0.012), (0.010, 0.012, 0.012), (0.011, 0.0105, 0.0105), (0.018, 0.0105, 0.0105)],
             (radius * 0.7, y, z),
             colour, (0, 90, 0),
             12,
             last=1),
    ]


def reflex(model, z, top, eye):
    """A sight on what is `top` high: one looks through its glass at the height of `eye`."""
    wide, high = 0.0165, 0.0165
    half = [(wide, -high), (wide, high * 0.50), (wide * 0.90, high * 0.82), (wide * 0.62, high)]
    frame = half + [(-x, y) for x, y in half[::-1]]
    low = top - eye
    model.parts['Sight'] = ((0, eye, z), [
        block((0.030, max(-high - low, 0.004) + 0.004, 0.046), (0, (low - high) / 2 + 0.001, -0.004), BLACK, 0.003),
        *hoop(frame, 0.0034, 0.012, (0, 0, 0.012), BLACK, last=2),
        block((wide * 2, 0.0045, 0.020), (0, -high, 0.008), BLACK, 0.001),
        # The lamp that draws the dot, screws beside it, and buttons for its strength.
        block((0.010, 0.006, 0.010), (0, -high + 0.003, -0.018), DARK, 0.0015, last=0),
        block((0.005, 0.003, 0.0006), (0, -high + 0.0035, -0.0127), '#B5422E', 0, last=-1),
        *[tube([(0, 0.0022, 0.0022), (0.0010, 0.0020, 0.0020)], (s * 0.0105, -high + 0.0005, -0.019), STEEL, (-90, 0, 0), 6, last=-1)
          for s in (-1, 1)],
        *[tube([(0, 0.0030, 0.0030), (0.0012, 0.0026, 0.0026)], (-0.0150, -high - 0.0045, z), RUBBER, (0, -90, 0), 8, last=-1)
          for z in (-0.014, -0.004)],
        tube([(0, 0.0060, 0.0060), (0.004, 0.0055, 0.0055)], (0.015, -high - 0.004, -0.010),
             STEEL, (0, 90, 0),
             8,
             last=0)
    ])
    # Its pattern is how much of the coated glass one sees. Only the holder is near enough for it.
    model.parts['CollimatorSight'] = ((0, eye, z + 0.012), [
        plate(0.0004, frame, (0, 0, 0), '#5FA8E8', angles=(0, 90, 0), pattern=0.13, last=-1)
    ])
    # The glass mirrors the sky, and there is a dot with its glow. Both go when the eye is behind it: then the match draws the dot.
    streak = [(-0.012, 0.0160), (-0.004, 0.0160), (0.0160, 0.0005), (0.0160, -0.0100)]
    model.parts['SightLense'] = ((0, eye, z + 0.012), [
        plate(0.0004, streak, (0, 0, -0.0006), '#D8ECFF', angles=(0, 90, 0), pattern=0.16, last=-1),
        *[tube([(0, r, r), (0.0002, r, r)], (0, 0, -0.0010 - 0.0004 * i), colour, sides=12, pattern=share, last=-1)
          for i, (r, colour, share) in enumerate(((0.0030, '#FF3020', 0.22), (0.0021, '#FF3020', 0.35), (0.0012, '#FF4030', 1)))]
    ])
    model.materials.update(CollimatorSight='Weapons/SightGlass', SightLense='Weapons/SightGlass')
    return model
