"""The drawings on rare skins, cut like a stamp: a crest twice as wide as high, which weapons carry once on each side.

A drawing is a list of closed lines, the lowest first, each filled with paint or cut out of it. x goes from -1 to 1 and leads to
the muzzle, y from -0.5 to 0.5 and leads up. Nothing is thinner than 0.04, which is 3 mm on a rifle. What is kept is how far
each place is from the next edge, so that edges are sharp however near one looks."""
import math

import textures

# Of the picture; of the drawing that it is measured from; and how far from an edge it still tells the distance.
SIZE, WIDE, HIGH, REACH = 256, 768, 384, 0.10

CORNER = True


def curve(*points):
    """A closed line through all points, smooth unless a point says CORNER."""
    ends, line = points[1:] + points[:1], []
    for i, (start, end) in enumerate(zip(points, ends)):
        before, after = points[i - 1], points[(i + 2) % len(points)]

        def way(at, back, ahead, straight):
            return straight if len(at) > 2 else ((ahead[0] - back[0]) / 2, (ahead[1] - back[1]) / 2)

        straight = (end[0] - start[0], end[1] - start[1])
        out, into = way(start, before, end, straight), way(end, start, after, straight)
        for step in range(10):
            t = step / 10
            a, b, c, d = 2 * t**3 - 3 * t**2 + 1, t**3 - 2 * t**2 + t, 3 * t**2 - 2 * t**3, t**3 - t**2
            line.append(tuple(a * start[k] + b * out[k] + c * end[k] + d * into[k] for k in (0, 1)))
    return line


def stroke(start, end, wide, bend=0.0, blunt=False):
    """Pointed at both ends, or thick where it begins: leaves, feathers, flames, horns. It bends to the left."""
    (x0, y0), (x1, y1) = start, end
    x, y = (x0 + x1) / 2 - (y1 - y0) * bend, (y0 + y1) / 2 + (x1 - x0) * bend
    sides = ([], [])
    for step in range(17):
        t = step / 16
        at = tuple((1 - t)**2 * a + 2 * t * (1 - t) * b + t * t * c for a, b, c in ((x0, x, x1), (y0, y, y1)))
        along = tuple(2 * (1 - t) * (b - a) + 2 * t * (c - b) for a, b, c in ((x0, x, x1), (y0, y, y1)))
        half = wide / 2 * ((1 - t)**0.8 if blunt else math.sin(math.pi * t**0.8)) / (math.hypot(*along) or 1)
        for side, sign in zip(sides, (1, -1)):
            side.append((at[0] - along[1] * half * sign, at[1] + along[0] * half * sign))
    return sides[0] + sides[1][::-1]


def disc(x, y, wide, high=None):
    return [(x + wide * math.cos(i * math.pi / 20), y + (high or wide) * math.sin(i * math.pi / 20)) for i in range(40)]


def star(x, y, radius, rays=4, inner=0.3, turn=0.0):
    return [(x + math.sin(i * math.pi / rays + turn) * radius * (1 if i % 2 == 0 else inner),
             y + math.cos(i * math.pi / rays + turn) * radius * (1 if i % 2 == 0 else inner))
            for i in range(rays * 2)]


def ink(*lines):
    return [(line, 1) for line in lines]


def cut(*lines):
    return [(line, 0) for line in lines]


def both(layers):
    """With its mirror image."""
    return [one for line, value in layers for one in ((line, value), ([(-x, y) for x, y in line], value))]


def even(*points):
    """A closed line of which only the right half is given, from the top down."""
    return curve(*points, *((-point[0], *point[1:]) for point in reversed(points) if point[0]))


# --- what crests are put together of ---


def wings(x=0.24, y=0.02):
    """Spread to both sides, three rows of feathers."""
    layers = []
    for i in range(6):
        far = 0.74 - 0.075 * i
        layers += ink(stroke((x, y + 0.12 - 0.05 * i), (x + far, y + 0.40 - 0.135 * i), 0.115, -0.16))
    layers += ink(stroke((x - 0.1, y + 0.08), (x + 0.62, y + 0.42), 0.15, 0.14))
    return both(layers)


def laurels(x=0.42):
    layers = []
    for i in range(6):
        turn = math.radians(-70 + i * 26)
        at = (x + 0.10 * i * math.cos(turn) * 0.3 + 0.16 * math.cos(turn), 0.40 * math.sin(turn))
        for side in (-1, 1):
            way = turn + math.pi / 2 - side * 0.75
            layers += ink(stroke(at, (at[0] + 0.24 * math.cos(way), at[1] + 0.20 * math.sin(way)), 0.085, -side * 0.15))
    return both(layers)


def rays(x=0.30, count=5):
    layers = []
    for i in range(count):
        off = i - (count - 1) / 2
        layers += ink(stroke((x, off * 0.07), (x + 0.62 - 0.12 * abs(off), off * 0.20), 0.075))
    return both(layers)


def placed(layers, x=0.0, y=0.0, size=1.0, turn=0.0):
    """Larger or smaller, turned to the left, and then moved."""
    c, s = math.cos(turn) * size, math.sin(turn) * size
    return [([(x + px * c - py * s, y + px * s + py * c) for px, py in line], value) for line, value in layers]


SKULL = [
    *ink(even((0, 0.47), (0.20, 0.43), (0.325, 0.27), (0.32, 0.06), (0.25, -0.04), (0.215, -0.14), (0.19, -0.40, CORNER),
              (0, -0.46))),
    *both(cut(curve((0.06, 0.05), (0.10, 0.16), (0.21, 0.17), (0.25, 0.07), (0.18, -0.03), (0.09, -0.02)))),
    *cut(even((0, -0.02), (0.05, -0.14, CORNER), (0, -0.11))),
    *both(cut([(0.035, -0.24), (0.075, -0.24), (0.070, -0.48), (0.038, -0.48)],
              [(0.12, -0.23), (0.16, -0.22), (0.145, -0.46), (0.112, -0.46)])),
]

ONI = [
    # The helmet with its crescent, the face below it.
    *both(ink(stroke((0.06, 0.20), (0.62, 0.49), 0.16, -0.26, True))),
    *ink(even((0, 0.40), (0.20, 0.35), (0.34, 0.16), (0.40, 0.00, CORNER), (0.30, 0.02), (0, 0.10))),
    *both(ink(curve((0.33, 0.10, CORNER), (0.66, 0.06), (0.78, -0.08, CORNER), (0.56, -0.06), (0.36, -0.02, CORNER)),
              curve((0.36, -0.06, CORNER), (0.58, -0.10), (0.68, -0.24, CORNER), (0.50, -0.20), (0.34, -0.16, CORNER)))),
    *ink(even((0, 0.05), (0.28, -0.02, CORNER), (0.30, -0.16), (0.22, -0.36), (0.10, -0.46), (0, -0.48))),
    *both(cut(curve((0.05, -0.085, CORNER), (0.15, -0.06), (0.25, -0.01, CORNER), (0.22, -0.11), (0.12, -0.13)))),
    *cut(even((0, -0.23), (0.12, -0.25), (0.20, -0.21, CORNER), (0.15, -0.33), (0, -0.36))),
    *both(ink([(0.09, -0.23), (0.15, -0.23), (0.125, -0.32)])),
    *cut(even((0, 0.34), (0.05, 0.25, CORNER), (0, 0.16))),
]

TIGER = [
    *both(ink(curve((0.17, 0.30), (0.24, 0.46), (0.36, 0.47), (0.40, 0.34), (0.33, 0.20)))),
    *ink(even((0, 0.40), (0.20, 0.37), (0.36, 0.22), (0.44, 0.02, CORNER), (0.38, -0.02), (0.42, -0.16, CORNER), (0.33, -0.18),
              (0.32, -0.32, CORNER), (0.18, -0.40), (0, -0.46))),
    *both(cut(disc(0.30, 0.37, 0.045),
              curve((0.08, 0.02, CORNER), (0.16, 0.12), (0.27, 0.13, CORNER), (0.22, 0.03), (0.14, 0.00)),
              stroke((0.46, 0.13), (0.28, 0.20), 0.06), stroke((0.47, -0.02), (0.27, 0.00), 0.06),
              stroke((0.45, -0.17), (0.25, -0.11), 0.06), stroke((0.13, 0.42), (0.07, 0.20), 0.055),
              stroke((0.02, -0.24), (0.17, -0.33), 0.055, -0.3))),
    *cut(stroke((0, 0.44), (0, 0.22), 0.055), even((0, -0.10), (0.08, -0.09, CORNER), (0.03, -0.17), (0, -0.18)),
         stroke((0, -0.15), (0, -0.30), 0.05)),
]

WOLF = [
    *ink(even((0, 0.30), (0.10, 0.30, CORNER), (0.22, 0.49, CORNER), (0.33, 0.22), (0.36, 0.08, CORNER), (0.50, 0.00, CORNER),
              (0.36, -0.04, CORNER), (0.44, -0.14, CORNER), (0.28, -0.16, CORNER), (0.32, -0.26, CORNER), (0.16, -0.28, CORNER),
              (0.10, -0.44, CORNER), (0, -0.48))),
    *both(cut(curve((0.17, 0.27, CORNER), (0.22, 0.38, CORNER), (0.26, 0.22, CORNER)),
              curve((0.07, 0.00, CORNER), (0.15, 0.07), (0.26, 0.10, CORNER), (0.20, 0.00), (0.13, -0.03)),
              stroke((0.02, 0.32), (0.075, 0.07), 0.05), stroke((0.10, -0.09), (0.07, -0.30), 0.05))),
    *cut(even((0, -0.29), (0.065, -0.30, CORNER), (0.02, -0.39), (0, -0.39))),
]

DRAGON = [
    # Seen from its side, looking at the muzzle, with a neck that winds back.
    *ink(curve((-0.98, -0.30, CORNER), (-0.70, -0.44), (-0.36, -0.38), (-0.16, -0.14), (0.02, -0.10), (0.16, -0.22, CORNER),
               (0.22, -0.10), (0.34, -0.02), (0.10, 0.36), (-0.16, 0.34), (-0.36, 0.12), (-0.56, -0.14), (-0.78, -0.18))),
    *ink(curve((0.00, 0.36), (0.24, 0.42), (0.44, 0.30), (0.66, 0.27), (0.84, 0.22), (0.92, 0.10, CORNER), (0.70, 0.07),
               (0.50, 0.04), (0.36, -0.02), (0.56, -0.10), (0.76, -0.12, CORNER), (0.58, -0.25), (0.34, -0.24), (0.10, -0.10))),
    *ink([(0.80, 0.12), (0.74, -0.02), (0.70, 0.11)], [(0.62, -0.14), (0.66, 0.00), (0.71, -0.13)],
         [(0.60, 0.08), (0.56, -0.01), (0.52, 0.08)]),
    *ink(stroke((0.22, 0.38), (-0.40, 0.48), 0.12, -0.14, True), stroke((0.10, 0.24), (-0.50, 0.30), 0.10, -0.16, True)),
    *ink(*(stroke((-0.20 - 0.13 * i, 0.20 - 0.14 * i), (-0.42 - 0.14 * i, 0.20 - 0.13 * i), 0.10, -0.1, True)
           for i in range(4))),
    *cut(curve((0.36, 0.20, CORNER), (0.46, 0.25), (0.55, 0.20, CORNER), (0.46, 0.17)), disc(0.80, 0.185, 0.022),
         stroke((0.24, 0.10), (0.14, -0.12), 0.05, 0.2), stroke((0.06, 0.22), (-0.02, -0.06), 0.05, 0.2),
         stroke((-0.12, 0.20), (-0.20, -0.12), 0.05, 0.2), stroke((-0.30, 0.04), (-0.36, -0.30), 0.05, 0.2),
         stroke((-0.54, -0.14), (-0.56, -0.40), 0.05, 0.2)),
]

PHOENIX = [
    *wings(0.10, 0.02),
    *ink(curve((-0.10, 0.10), (-0.06, 0.30), (-0.02, 0.46), (0.08, 0.48), (0.22, 0.38, CORNER), (0.10, 0.36), (0.12, 0.14),
               (0.10, -0.10), (0, -0.24), (-0.10, -0.10))),
    *ink(stroke((0, -0.08), (0, -0.50), 0.13), stroke((0.03, -0.10), (0.24, -0.47), 0.11, 0.2),
         stroke((-0.03, -0.10), (-0.24, -0.47), 0.11, -0.2)),
    *cut(disc(0.06, 0.41, 0.022), stroke((-0.05, 0.16), (0.07, 0.16), 0.045, -0.5),
         stroke((-0.05, 0.04), (0.07, 0.04), 0.045, -0.5)),
]

def lotus():
    layers = []
    for i in range(5, 0, -1):
        root, tip = (0.02 * i, -0.35), (0.19 * i, 0.41 - 0.125 * i)
        layers += cut(stroke(root, tip, 0.30, -0.10)) + ink(stroke(root, tip, 0.22, -0.10))
    layers = both(layers) + cut(stroke((0, -0.38), (0, 0.49), 0.32)) + ink(stroke((0, -0.36), (0, 0.48), 0.24))
    return layers + cut(stroke((0, -0.26), (0, 0.16), 0.06)) + both(ink(stroke((0.06, -0.42), (0.80, -0.34), 0.07, -0.12)))

PLANET = [
    *ink(disc(0, 0, 0.36)),
    *cut(stroke((-0.42, 0.20), (0.30, 0.26), 0.06, -0.06), stroke((-0.38, -0.20), (0.36, -0.12), 0.07, 0.06)),
    *placed([*cut(disc(0, 0, 0.74, 0.185)), *ink(disc(0, 0, 0.70, 0.145)), *cut(disc(0, 0, 0.58, 0.075))], turn=0.2),
    *ink(curve((-0.335, 0.00), (-0.31, 0.17), (-0.17, 0.315), (0, 0.36), (0.17, 0.315), (0.31, 0.17), (0.335, 0.09, CORNER),
               (0, 0.03))),
    *cut(stroke((-0.30, 0.20), (0.31, 0.21), 0.05, -0.06)),
    *ink(star(0.74, -0.24, 0.17), star(-0.70, 0.27, 0.20), star(-0.90, -0.26, 0.10), star(0.90, 0.36, 0.10),
         star(-0.44, -0.40, 0.08), star(0.50, 0.40, 0.08)),
]

CLOUD = [
    *cut(disc(0, 0, 0.46, 0.11), disc(0.04, 0.08, 0.24, 0.15)),
    *ink(disc(0, 0, 0.40, 0.055), disc(-0.16, 0.03, 0.13, 0.08), disc(0.05, 0.07, 0.16, 0.115), disc(0.23, 0.03, 0.10, 0.07)),
]

MOON = [
    *ink(disc(-0.04, 0.07, 0.42)), *cut(disc(0.13, 0.15, 0.34)),
    *ink(star(0.17, 0.16, 0.20, 4, 0.26), star(0.60, 0.26, 0.14), star(-0.68, 0.28, 0.16), star(0.88, 0.04, 0.09),
         star(-0.92, 0.02, 0.09)),
    *placed(CLOUD, -0.40, -0.27), *placed(CLOUD, 0.42, -0.34, 1.08),
]

BOLT = [
    *wings(0.22, 0.0),
    *cut([(0.14, 0.56), (-0.34, -0.06), (-0.12, -0.06), (-0.20, -0.58), (0.34, 0.08), (0.11, 0.08), (0.36, 0.56)]),
    *ink([(0.12, 0.49), (-0.24, -0.01), (-0.03, -0.01), (-0.11, -0.49), (0.25, 0.03), (0.04, 0.03), (0.26, 0.49)]),
]


def cog(teeth=10, radius=0.40):
    line = []
    for i in range(teeth * 4):
        turn = (i + 0.5) / teeth / 4 * 2 * math.pi
        reach = radius if i % 4 in (0, 1) else radius * 0.80
        line.append((reach * math.cos(turn), reach * math.sin(turn)))
    return line


GEAR = [
    *wings(0.26, 0.0), *cut(disc(0, 0, 0.47)), *ink(cog(10, 0.44)), *cut(disc(0, 0, 0.235)), *ink(star(0, 0, 0.21, 5, 0.46)),
]


def blade(turn):
    """One of the three of the sign for rays."""
    turns = [math.radians(turn + i * 6) for i in range(11)]
    outer, inner = ([(math.cos(t) * radius, math.sin(t) * radius) for t in turns] for radius in (0.38, 0.13))
    return outer + inner[::-1]


RAYS = [
    *ink(disc(0, 0, 0.48)), *cut(disc(0, 0, 0.43)), *ink(blade(60), blade(180), blade(300), disc(0, 0, 0.075)),
    *both(ink(*([(0.54 + 0.16 * i, 0.34 - 0.06 * i), (0.64 + 0.16 * i, 0.34 - 0.06 * i), (0.74 + 0.13 * i, 0),
                 (0.64 + 0.16 * i, -0.34 + 0.06 * i), (0.54 + 0.16 * i, -0.34 + 0.06 * i), (0.64 + 0.13 * i, 0)]
                for i in range(2)))),
]

COMPASS = [
    *both(ink(stroke((0.38, 0.0), (0.98, 0.0), 0.12), stroke((0.40, 0.10), (0.78, 0.22), 0.08),
              stroke((0.40, -0.10), (0.78, -0.22), 0.08))),
    *ink(disc(0, 0, 0.40)), *cut(disc(0, 0, 0.34)), *ink(star(0, 0, 0.30, 4, 0.42, math.pi / 4)),
    *cut(star(0, 0, 0.57, 4, 0.27)), *ink(star(0, 0, 0.50, 4, 0.22)), *cut(disc(0, 0, 0.045)),
]

SPADE = [
    *laurels(),
    *ink(even((0, 0.48, CORNER), (0.10, 0.28), (0.30, 0.06), (0.31, -0.14), (0.16, -0.21), (0.05, -0.12, CORNER), (0.08, -0.34),
              (0.17, -0.44, CORNER), (0, -0.44))),
    *cut(even((0, 0.22, CORNER), (0.08, 0.06), (0.12, -0.03, CORNER), (0, 0.0))),
]

CROWN = [
    *laurels(0.50),
    *ink(even((0, 0.40, CORNER), (0.13, 0.06, CORNER), (0.40, 0.28, CORNER), (0.32, -0.34, CORNER), (0, -0.38))),
    *ink(disc(0, 0.42, 0.065), *(disc(s * 0.41, 0.30, 0.06) for s in (-1, 1))),
    *cut(stroke((-0.36, -0.20), (0.36, -0.20), 0.06, -0.05)), *cut(star(0, -0.04, 0.11, 4, 0.5)),
]

WINNER = [
    *laurels(0.46), *ink(star(0, -0.02, 0.46, 5, 0.46)), *cut(star(0, -0.02, 0.25, 5, 0.46)),
]



def flags():
    """Two chequered ones, crossed."""
    def at(across, down):
        return 0.24 + 0.70 * across - 0.10 * down, 0.46 - 0.56 * down + 0.07 * math.sin(across * 6.3)

    layers = ink(stroke((-0.24, -0.49), (0.27, 0.49), 0.07))
    for i in range(4):
        for j in range(3):
            if (i + j) % 2 == 0:
                layers += ink([at((i + a) / 4, (j + b) / 3) for a, b in ((0, 0), (1, 0), (1, 1), (0, 1))])
    return both(layers)


# For who has been there for two years.
TWO = [
    *laurels(0.46), *ink([(-0.30, 0.38), (0.30, 0.38), (0.30, 0.28), (-0.30, 0.28)],
                         [(-0.30, -0.28), (0.30, -0.28), (0.30, -0.38), (-0.30, -0.38)]),
    *both(ink([(0.07, 0.30), (0.21, 0.30), (0.21, -0.30), (0.07, -0.30)])),
]

BREAKER = [
    *cut(curve((-0.51, -0.50, CORNER), (-0.37, 0.13), (0, 0.51), (0.37, 0.34), (0.48, 0.02), (0.44, -0.50, CORNER))),
    *ink(curve((-0.44, -0.48, CORNER), (-0.32, 0.06), (-0.02, 0.44), (0.24, 0.36), (0.38, 0.14), (0.30, -0.06, CORNER),
               (0.24, 0.08), (0.12, 0.14), (0.02, 0.02), (0.06, -0.24), (0.36, -0.48, CORNER))),
    *ink(stroke((0.20, 0.34), (0.46, 0.22), 0.09, -0.2), stroke((0.30, 0.24), (0.46, 0.04), 0.08, -0.2),
         disc(0.40, -0.14, 0.035)),
    *cut(stroke((-0.30, -0.44), (0.00, 0.26), 0.06, -0.20), stroke((-0.14, -0.46), (-0.04, 0.06), 0.055, -0.12)),
]

WAVE = [
    *placed(BREAKER, -0.62, -0.125, 0.74), *placed(BREAKER, 0.58, -0.163, 0.66), *placed(BREAKER, 0.02),
]

CLAWS = ink(*(stroke((x, -0.46 + short), (x + 0.64, 0.48 - short), 0.17, 0.10)
              for x, short in ((-0.86, 0.08), (-0.50, 0), (-0.14, 0), (0.22, 0.08))))

EYE = [
    *ink(curve((-0.62, 0, CORNER), (-0.28, 0.28), (0, 0.35), (0.28, 0.28), (0.62, 0, CORNER), (0.28, -0.28), (0, -0.35),
               (-0.28, -0.28))),
    *cut(curve((-0.50, 0, CORNER), (-0.24, 0.21), (0, 0.27), (0.24, 0.21), (0.50, 0, CORNER), (0.24, -0.21), (0, -0.27),
               (-0.24, -0.21))),
    *ink(disc(0, 0, 0.215)), *cut(disc(0, 0, 0.12)), *ink(disc(0, 0, 0.06)),
    *both(ink([(0.60, -0.025), (0.98, -0.025), (0.98, 0.025), (0.60, 0.025)],
              [(0.40, 0.24), (0.52, 0.36), (0.86, 0.36), (0.86, 0.31), (0.55, 0.31), (0.44, 0.20)], disc(0.88, 0.335, 0.06),
              [(0.40, -0.24), (0.52, -0.36), (0.86, -0.36), (0.86, -0.31), (0.55, -0.31), (0.44, -0.20)],
              disc(0.88, -0.335, 0.06))),
]

PETAL = ink(curve((0.07, 0, CORNER), (0.20, 0.13), (0.38, 0.16), (0.47, 0.07, CORNER), (0.41, 0, CORNER), (0.47, -0.07, CORNER),
                  (0.38, -0.16), (0.20, -0.13)))

FLOWERS = [
    *both(ink(stroke((0.10, -0.20), (0.96, 0.02), 0.06, 0.22), stroke((0.50, -0.05), (0.64, 0.32), 0.15, -0.1),
              stroke((0.62, -0.05), (0.84, -0.34), 0.14, 0.1), stroke((0.42, -0.14), (0.52, -0.46), 0.15, 0.1),
              stroke((0.78, 0.0), (0.97, 0.24), 0.12, -0.1))),
    *cut(disc(0, 0, 0.49)),
    # A cherry's, with notched petals.
    *(petal for i in range(5) for petal in placed(PETAL, turn=math.pi / 2 + i * math.pi * 0.4)),
    *cut(disc(0, 0, 0.12)), *ink(disc(0, 0, 0.075)),
]

# Crossed behind what is on them.
SWORDS = both(
    ink(stroke((-0.46, -0.30), (0.98, 0.42), 0.13, 0.07), stroke((-0.74, -0.45), (-0.44, -0.29), 0.085),
        stroke((-0.58, -0.18), (-0.42, -0.44), 0.075)))

# Room around the skull, for what is behind it.
APART = cut(*(line for line, _ in placed(SKULL[:1], size=1.14)))

MOTIFS = {
    'Skull': [*wings(0.30, -0.02), *APART, *SKULL],
    'Pirate': [*SWORDS, *APART, *SKULL],
    'Mask': ONI,
    'Tiger': [*rays(0.46, 5), *TIGER],
    'Wolf': [*rays(0.50, 3), *WOLF],
    'Dragon': DRAGON,
    'Phoenix': PHOENIX,
    'Lotus': lotus(),
    'Flowers': FLOWERS,
    'Planet': PLANET,
    'Moon': MOON,
    'Bolt': BOLT,
    'Gear': GEAR,
    'Rays': RAYS,
    'Compass': COMPASS,
    'Spade': SPADE,
    'Crown': CROWN,
    'Winner': WINNER,
    'Flags': flags(),
    'Two': TWO,
    'Wave': WAVE,
    'Claws': CLAWS,
    'Eye': EYE,
}


def fill(rows, points, value):
    """Colours what is within a closed line, whose points are in steps of the rows."""
    edges = [(*sorted((a, b), key=lambda point: point[1]),) for a, b in zip(points, points[1:] + points[:1]) if a[1] != b[1]]
    if not edges:
        return
    first, last = math.floor(min(edge[0][1] for edge in edges)), math.ceil(max(edge[1][1] for edge in edges))
    for j in range(max(first, 0), min(last, len(rows))):
        middle, row = j + 0.5, rows[j]
        crossings = sorted(x0 + (middle - y0) / (y1 - y0) * (x1 - x0) for (x0, y0), (x1, y1) in edges if y0 <= middle < y1)
        for start, end in zip(crossings[::2], crossings[1::2]):
            start, end = max(0, round(start)), min(len(row), round(end))
            if end > start:
                row[start:end] = bytes([value]) * (end - start)


def filled(layers):
    """Rows of the drawing: 1 where there is paint."""
    rows = [bytearray(WIDE) for _ in range(HIGH)]
    for line, value in layers:
        fill(rows, [((x + 1) / 2 * WIDE, (0.5 - y) * HIGH) for x, y in line], value)
    return rows


def nearest(rows, wanted):
    """How far each place is from the nearest one of that value, in steps of the drawing."""
    far, deep = 1e6, int(REACH * WIDE / 2) + 2
    columns = []
    for x in range(WIDE):
        away, column = far, [0] * HIGH
        for y in range(HIGH):
            away = 0 if rows[y][x] == wanted else away + 1
            column[y] = away
        away = far
        for y in reversed(range(HIGH)):
            away = 0 if rows[y][x] == wanted else away + 1
            column[y] = min(column[y], away)
        columns.append(column)
    result = []
    for j in range(SIZE):
        y = int((j + 0.5) * HIGH / SIZE)
        line = [column[y] for column in columns]
        row = []
        for i in range(SIZE):
            x = int((i + 0.5) * WIDE / SIZE)
            best = line[x]**2
            for k in range(1, deep):
                if k * k >= best:
                    break
                if x >= k:
                    best = min(best, line[x - k]**2 + k * k)
                if x + k < WIDE:
                    best = min(best, line[x + k]**2 + k * k)
            row.append(math.sqrt(best))
        result.append(row)
    return result


def write(name):
    rows = filled(MOTIFS[name])
    unit = REACH * WIDE / 2
    pixels = [[(0.5 + (out - into) / unit / 2,) * 3 for out, into in zip(*both_ways)]
              for both_ways in zip(nearest(rows, 0), nearest(rows, 1))]
    textures.write('Inventory/Motifs/' + name, pixels)
