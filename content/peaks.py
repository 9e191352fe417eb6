"""The mountains around Glacier, as one picture that goes once around the level: azimuth from left to right, height from below.

They are a landscape of heights, walked from near to far in each direction: what rises over all before it is seen."""
import math

import files
from glacier import SUN
from mountain import HORIZON, PEAKS_HIGH, ramp
from textures import Map, png

WIDE, HIGH = 4096, 256
# Texels of the maps that ridges come from, and how many metres they span before they repeat.
GRAIN, SPAN = 512, 660
# Each has its place, height and width.
SUMMITS = ((-120, 250, 150, 150), (-30, 330, 150, 130), (62, 290, 170, 140), (190, 210, 150, 140), (270, 60, 125, 140), (-250, 110, 130, 140), (-260, -60, 115, 130),
           (250, -120, 120, 130), (90, -280, 130, 150), (-90, -270, 115, 140), (-190, -210, 100, 120), (180, -230, 95, 110), (-330, 20, 140, 130), (340, -20, 130, 130))
EYE = 4.0
# Where the landscape begins, and the colour of what lies before it, which cliffs hide.
NEAREST, FOOT = 78.0, (0.86, 0.90, 0.96)
# How far the sun stands aside on the side that it shines on.
ASIDE = math.radians(-100)
# How often the pattern of the rock repeats all around, and how far it stands out.
AROUND, ROUGH = 6, 11
SNOW_LIT, SNOW_SHADE = (1.0, 0.97, 0.92), (0.52, 0.65, 0.88)
ROCK_LIT, ROCK_SHADE = (0.40, 0.36, 0.35), (0.17, 0.22, 0.34)
ICE, HAZE = (0.50, 0.64, 0.82), (0.74, 0.81, 0.93)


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


class Land:

    def __init__(self):
        self.ridges, self.sun = ridges(), None
        # How high the land is without its ridges, every 10 m.
        self.swells = [[self.swell(10 * i - 480, 10 * j - 480) for i in range(98)] for j in range(98)]

    def look(self, turn):
        """Whoever looks away from the sun would see mountains without shades. So it shines from aside there."""
        pitch, yaw = math.radians(SUN['angles'][0]), math.radians(SUN['angles'][1] + 180)
        yaw += ASIDE * ((1 - math.cos(turn - yaw)) / 2)**3
        self.sun = math.cos(pitch) * math.sin(yaw), math.sin(pitch), math.cos(pitch) * math.cos(yaw)

    @staticmethod
    def swell(x, z):
        # Mountains meet in saddles, not in creases.
        return sum((high * max(1 - math.hypot(x - px, z - pz) / wide, 0)**1.05)**3 for px, pz, high, wide in SUMMITS)**(1 / 3)

    def crest(self, x, z):
        u, v = x * (GRAIN / SPAN) % GRAIN, z * (GRAIN / SPAN) % GRAIN
        i, j = int(u), int(v)
        u, v, k, row, under = u - i, v - j, (i + 1) % GRAIN, j * GRAIN, (j + 1) % GRAIN * GRAIN
        r = self.ridges
        return (r[row + i] * (1 - u) + r[row + k] * u) * (1 - v) + (r[under + i] * (1 - u) + r[under + k] * u) * v

    def height(self, x, z):
        """How high it is, and how much of that is the glacier, which comes down a valley to the north."""
        u, v = x / 10 + 48, z / 10 + 48
        i, j = int(u), int(v)
        u, v = u - i, v - j
        a, b = self.swells[j], self.swells[j + 1]
        base = (a[i] * (1 - u) + a[i + 1] * u) * (1 - v) + (b[i] * (1 - u) + b[i + 1] * u) * v
        crest = self.crest(x, z)
        high = base * (0.62 + 0.66 * crest) + 20 * crest + (2.0 + 0.16 * base) * self.crest(x * 2.6 + 31, z * 2.6)
        if z < 40:
            return high, 0
        away = abs(x - 6 - 0.04 * z - 14 * math.sin(z * 0.016))
        # It begins between the mountains.
        ice = (1 - ramp(away, 10 + 0.07 * z, 44 + 0.20 * z)) * (1 - ramp(z, 150, 250))
        return high + (10 + 0.26 * (z - 52) + 4 * math.sin(z * 0.06) + 5 * self.crest(x * 2.2, z * 5) - high) * ice, ice

    def lit(self, x, y, z):
        """Whether the sun reaches a place: 1, or less where it only just passes a ridge."""
        share, way = 1.0, 5.0
        while way < 120 and share > 0:
            over = y + way * self.sun[1] - self.height(x + way * self.sun[0], z + way * self.sun[2])[0]
            share, way = min(share, 0.5 + over / (0.12 * way + 5)), way * 1.45
        return max(share, 0)

    def colour(self, turn, away):
        sin, cos = math.sin(turn), math.cos(turn)
        x, z = away * sin, away * cos
        y, ice = self.height(x, z)
        ice = ramp(ice, 0.3, 0.6)
        step = 4 + away * 0.02
        east, north = self.height(x + step, z)[0] - self.height(x - step, z)[0], self.height(x, z + step)[0] - self.height(x, z - step)[0]
        # Rock is broken into buttresses and ledges, as large from near as from afar, so that steep sides are no curtains.
        v = 560 * y / away
        u = AROUND * SPAN * turn / math.tau + 0.3 * away + 0.9 * v
        rib, broken = self.crest(u, v), ROUGH * step * (1 - 0.8 * ice)
        aside, up = broken * (self.crest(u + 6, v) - self.crest(u - 6, v)), broken * (self.crest(u, v + 6) - self.crest(u, v - 6))
        normal = -east - aside * cos, 2 * step - up, -north + aside * sin
        long_ = math.hypot(*normal)
        sunny = ramp(sum(a * b for a, b in zip(normal, self.sun)) / long_, 0.0, 0.80)
        sunny = sunny and sunny * self.lit(x, y + 0.5, z)
        # Snow slides off where it is steep, and the wind takes it from ribs and summits.
        grain = self.crest(x * 3.1 + 9, y * 6 + z * 2.3)
        bare = ramp(normal[1] / long_ - 0.0016 * y - 0.35 * (rib - 0.36) - 0.15 * (grain - 0.4), 0.29, 0.23) * (1 - ice)
        layers = 0.62 + 0.22 * self.crest(x * 0.7 + z * 0.7, y * 13) + 0.66 * rib
        tint = []
        for snow, shade, rock, dark, blue, haze in zip(SNOW_LIT, SNOW_SHADE, ROCK_LIT, ROCK_SHADE, ICE, HAZE):
            white, stone = shade * (0.86 + 0.35 * rib) + (snow - shade) * sunny, (dark + (rock - dark) * sunny) * layers
            crack = ice * ramp(self.crest(x * 2.2, z * 7.5), 0.30, 0.62)
            seen = white + (stone - white) * bare + (blue - white) * 0.62 * crack
            tint.append(seen + (haze - seen) * min(max(away - 90, 0) * 0.0009, 0.20))
        return tint


def picture():
    land, rows = Land(), [[None] * WIDE for _ in range(HIGH)]
    for column in range(WIDE):
        # It begins and ends in the south.
        turn = math.tau * (column + 0.5) / WIDE + math.pi
        sin, cos = math.sin(turn), math.cos(turn)
        land.look(turn)
        away, filled, below = NEAREST, 0, 0.0
        while away < 460 and filled < HIGH:
            top = (land.height(away * sin, away * cos)[0] - EYE) / away * HORIZON / PEAKS_HIGH * HIGH
            for row in range(filled, min(math.ceil(top), HIGH)):
                # Where it is steep, one step rises over several rows.
                at = away / 1.0065**max((top - row) / max(top - below, 1), 0)
                rows[row][column] = (*(land.colour(turn, at) if away > NEAREST else FOOT), 1)
            filled, below = max(filled, math.ceil(top)), top
            away *= 1.0065
    # What is clear has the colour of what is below it, so that rims have no other.
    for low, high in zip(rows, rows[1:]):
        for column, here in enumerate(high):
            high[column] = here or (*low[column][:3], 0)
    return png(rows[::-1])


def build():
    files.save_packed('Textures/Surfaces/Peaks', picture(), 'clear')


if __name__ == '__main__':
    build()
