"""The mountains around Glacier, as two pictures that go once around the level: azimuth from left to right, height from below.

They are a landscape of heights, into which water has cut gullies that run downhill and join. It is walked from near to far in each
direction, and what rises over all before it is seen."""
import math
import random

import files
from maths import ramp
from mountain import HORIZON, PEAKS_HIGH, soft, spot
from suns import GLACIER as SUN
from textures import Map, png

# Of each picture, which shows one half: about as fine as a screen.
WIDE, HIGH = 3072, 512
# Where each summit is, how high it would rise if no water ran, and how wide it is.
SUMMITS = ((-165, 235, 190, 135), (-50, 370, 190, 140), (85, 310, 230, 140), (205, 205, 190, 120), (270, 50, 170, 125), (-255, 95, 165, 120), (-265, -80, 150, 115),
           (255, -120, 150, 115), (105, -270, 180, 130), (-75, -290, 150, 125), (-190, -215, 130, 115), (200, -240, 120, 110), (-390, 10, 200, 150), (390, -30, 200, 150))
EYE = 4.0
# Where the mountains begin and end.
NEAREST, FARTHEST = 80.0, 500.0
# How wide the landscape is. It is made coarse, then finer: how many cells it has along each side, and how often water runs over them.
LAND, ROUNDS = 1024, ((64, 60), (128, 60), (256, 25), (512, 12), (1024, 5))
# Texels along each side of the map that small forms come from, and how many there are in a metre.
GRAIN, FINE = 512, 2
# How far the pattern of the rock goes all around: it has to meet where it ends.
AROUND = 6 * 4 * GRAIN / FINE
# In the sun, and in shade.
SNOW = (1.0, 0.97, 0.92), (0.38, 0.48, 0.68)
ROCK = (0.42, 0.38, 0.36), (0.15, 0.18, 0.26)
WOOD = (0.24, 0.31, 0.27), (0.08, 0.13, 0.17)
ICE = (0.50, 0.68, 0.86), (0.25, 0.34, 0.43)
HAZE = (0.62, 0.71, 0.88)


def mix(a, b, share):
    return tuple(u + (v - u) * share for u, v in zip(a, b))


def between(values, side, u, v):
    """From a square map that repeats, at any place between its values."""
    i, j = math.floor(u), math.floor(v)
    u, v, i, j = u - i, v - j, i % side, j % side
    k, row, next_ = (i + 1) % side, j * side, (j + 1) % side * side
    return (values[row + i] * (1 - u) + values[row + k] * u) * (1 - v) + (values[next_ + i] * (1 - u) + values[next_ + k] * u) * v


def swell(x, z):
    """How high the land would be if no water had run over it: nothing around the level."""
    # Mountains meet in saddles, not in creases.
    high = sum((high * max(1 - math.hypot(x - px, z - pz) / wide, 0)**1.05)**3 for px, pz, high, wide in SUMMITS)**(1 / 3)
    return (12 + high) * ramp(math.hypot(x, z), NEAREST - 10, NEAREST + 90)


def wear(high, swells, firm, side):
    """The land rises, and water cuts into it: the deeper, the more comes together."""
    cell = LAND / side
    slant = cell * math.sqrt(2)
    ways = ((-1, cell), (1, cell), (-side, cell), (side, cell), (-side - 1, slant), (-side + 1, slant), (side - 1, slant), (side + 1, slant))
    order = sorted((i for i in range(side, side * side - side) if swells[i] and 0 < i % side < side - 1), key=high.__getitem__)
    # Water runs to where it falls most: the cell, and how far away that is.
    below = [None] * (side * side)
    for i in order:
        here, most = high[i], 0
        for way, length in ways:
            fall = (here - high[i + way]) / length
            if fall > most:
                most, below[i] = fall, (i + way, length)
    water = [cell * cell] * (side * side)
    for i in reversed(order):
        if below[i]:
            water[below[i][0]] += water[i]
    for i in order:
        if below[i]:
            to, length = below[i]
            cut = 0.2 * water[i]**0.45 / length
            # Rock breaks off where it is too steep, which depends on its layer.
            steep, layer = firm[i]
            high[i] = min((high[i] + 0.1 * swells[i] + cut * high[to]) / (1 + cut), high[to] + (steep + 0.35 * math.sin(high[to] * 0.21 + layer)) * length)


def landscape():
    """Its heights, row after row."""
    chance, high = random.Random(17), None
    for side, rounds in ROUNDS:
        cell, half = LAND / side, side // 2
        places = [(cell * (i + 0.5) - LAND / 2, cell * (j + 0.5) - LAND / 2) for j in range(side) for i in range(side)]
        swells = [swell(x, z) for x, z in places]
        # How steep rock can stand, and how its layers lie.
        firm = [(1.50 + 0.55 * soft(x * 0.03, z * 0.03), 0.05 * x + 0.03 * z + 3 * soft(x * 0.013, z * 0.013)) for x, z in places]
        if high:
            # Each place lies between its coarse cell and the one that its corner touches.
            own, next_ = [i // 2 for i in range(side)], [min(max(i // 2 + i % 2 * 2 - 1, 0), half - 1) for i in range(side)]
            high = [(high[own[j] * half + own[i]] + high[next_[j] * half + next_[i]]) / 2 for j in range(side) for i in range(side)]
        else:
            high = [0.3 * a for a in swells]
        high = [a + 0.1 * cell * chance.random() * (b > 0) for a, b in zip(high, swells)]
        for _ in range(rounds):
            wear(high, swells, firm, side)
    return high


def ridges():
    """From 0 to 1: crests that fork, sharp above and round below."""
    total, weight, share, most = Map(GRAIN, [0.0] * GRAIN * GRAIN), None, 1.0, 0
    for octave in range(6):
        crest = Map.noise(GRAIN, 5 << octave, 5 << octave, 601 + octave).each(lambda a: (1 - abs(2 * a - 1))**2)
        # Small ones lie on the crests of large ones.
        crest = crest * weight if weight else crest
        total, weight = total + crest * share, crest.each(lambda a: min(a * 1.6 + 0.12, 1))
        most, share = most + share, share * 0.52
    return (total * (1.35 / most)).values


def frozen(x, z):
    """How much of the ground is the glacier, which comes down a valley in the north."""
    if z < 40:
        return 0
    away = abs(x - 6 - 0.05 * z - 16 * math.sin(z * 0.016))
    return (1 - ramp(away, 8 + 0.10 * z, 26 + 0.20 * z)) * (1 - ramp(z, 210, 300))


class View:

    def __init__(self):
        self.land, self.ridges, self.sun = landscape(), ridges(), None

    def look(self, turn):
        """Whoever looks away from the sun would see mountains without shades. So it shines from aside there."""
        pitch, yaw = math.radians(SUN['angles'][0]), math.radians(SUN['angles'][1] + 180)
        yaw += math.radians(-100) * ((1 - math.cos(turn - yaw)) / 2)**3
        self.sun = math.cos(pitch) * math.sin(yaw), math.sin(pitch), math.cos(pitch) * math.cos(yaw)

    def crest(self, x, z):
        return between(self.ridges, GRAIN, x * FINE, z * FINE)

    def ground(self, x, z):
        return between(self.land, LAND, x + LAND / 2 - 0.5, z + LAND / 2 - 0.5)

    def height(self, x, z):
        y, ice = self.ground(x, z), frozen(x, z)
        y += (0.6 + 0.035 * y) * self.crest(x, z) * (1 - ice)
        return ice and y + (0.30 * (z - 76) + 3 * math.sin(z * 0.08) + 4 * self.crest(x * 1.1, z * 3.5) - y) * ice or y

    def fir(self, x, y, z):
        """How high a tree is there, or 0. They grow up to some height."""
        if not 8 < y < 16 + 34 * self.crest(x * 0.5, z * 0.5) or frozen(x, z) > 0.2:
            return 0
        i, j = math.floor(x / 2.6), math.floor(z / 2.6)
        chance = spot(i, j)
        away = math.hypot(x / 2.6 - i - 0.3 - 0.4 * chance, z / 2.6 - j - 0.3 - 0.4 * spot(j, i))
        return max(1 - away / 0.42, 0) * (3.2 + 2.4 * chance)

    def sunny(self, x, y, z, east, north):
        """How much sun reaches a slope, which rises so much to the east and to the north: less where it only just passes a ridge."""
        share, way = ramp((self.sun[1] - east * self.sun[0] - north * self.sun[2]) / math.sqrt(1 + east * east + north * north), 0.0, 0.7), 4.0
        while way < 160 and share > 0:
            over = y + way * self.sun[1] - self.ground(x + way * self.sun[0], z + way * self.sun[2])
            share, way = min(share, 0.5 + over / (0.08 * way + 2)), way * 1.4
        return max(share, 0)

    def crag(self, u, v):
        return 0.6 * self.crest(u, v) + 0.4 * self.crest(3 * u, 2.3 * v)

    def colour(self, turn, away, tree):
        x, z = away * math.sin(turn), away * math.cos(turn)
        y, step = self.height(x, z), 0.8 + away * 0.003
        east, north = ((self.height(x + a, z + b) - self.height(x - a, z - b)) / step / 2 for a, b in ((step, 0), (0, step)))
        shade = 1 - self.sunny(x, y + 0.5, z, east, north)
        if tree:
            seen = mix(WOOD[1], WOOD[0], min(tree / 5, 1) * (1 - 0.6 * shade))
        else:
            # Rock is broken into ribs and blocks, as large on the picture from near as from afar.
            u, v = AROUND * turn / math.tau + 0.9 * away, 500 * y / away
            block, cracked = self.crag(u, v), ramp(self.crest(u + 50, v * 0.5), 0.50, 0.66)
            relief = 0.20 + 1.2 * block + 0.6 * self.crest(u * 0.25, v * 0.3) + 7 * (self.crag(u + 1.5, v) - block) - 5 * (self.crag(u, v + 1.5) - block)
            stone = mix((0, 0, 0), mix(*ROCK, shade), min(max(relief, 0.12), 1.9) * (1 - 0.55 * cracked))
            # Snow lies where it isn't steep, in gullies, on ledges, and the more the higher up.
            a, b, c, d = (self.ground(x + i, z + j) for i, j in ((2.5, 0), (-2.5, 0), (0, 2.5), (0, -2.5)))
            steep, hollow = 0.6 * math.hypot(a - b, c - d) / 5 + 0.4 * math.hypot(east, north), (a + b + c + d) / 4 - self.ground(x, z)
            ledge, ice = self.crest(x * 0.35 + z * 0.2, y * 2.2), ramp(frozen(x, z), 0.3, 0.6)
            bare = ramp(steep - 0.9 * hollow - 0.5 * ledge + 1.3 * block + 0.3 * self.crest(x, z) - 0.0018 * y, 1.78, 1.86) * (1 - ice)
            seen = mix(mix(*SNOW, shade), stone, bare)
            if ice:
                seen = mix(seen, mix(*ICE, shade), 0.7 * ice * ramp(self.crest(x * 1.1, z * 3.5), 0.34, 0.50))
        return mix(seen, HAZE, min(max(away - 90, 0) * 0.0006, 0.20))

    def picture(self, first):
        """One half of what is around, from an azimuth on."""
        rows = [[None] * WIDE for _ in range(HIGH)]
        for column in range(WIDE):
            turn = first + math.pi * (column + 0.5) / WIDE
            self.look(turn)
            away, filled, below = NEAREST, 0, 0.0
            while away < FARTHEST and filled < HIGH:
                x, z = away * math.sin(turn), away * math.cos(turn)
                y = self.height(x, z)
                tree = self.fir(x, y, z)
                top = (y + tree - EYE) / away * HORIZON / PEAKS_HIGH * HIGH
                for row in range(filled, min(math.ceil(top), HIGH)):
                    # Where it is steep, one step rises over several rows.
                    at = away / 1.003**max((top - row) / max(top - below, 1), 0)
                    rows[row][column] = (*self.colour(turn, at, tree), 1)
                filled, below = max(filled, math.ceil(top)), top
                away *= 1.003
        # What is clear has the colour of what is below it, so that rims have no other.
        for low, high in zip(rows, rows[1:]):
            for column, here in enumerate(high):
                high[column] = here or (*low[column][:3], 0)
        return png(rows[::-1])


def build():
    view = View()
    files.side_by_side(lambda half: files.save_packed('Textures/Surfaces/Peaks' + half[0], view.picture(half[1]), 'clear'), (('West', math.pi), ('East', 0)))


if __name__ == '__main__':
    build()
