"""The clouds of each level, as a picture of the whole sky: azimuth from left to right, from the horizon below to the zenith above.
Red: how much light falls on a cloud. Green: how far within one a place is, 0.5 at its rim, which the shader makes ragged. Blue: how
thin it is there."""
import math
import random

import files
import suns
from textures import Map, png

WIDE, HIGH = 1024, 256
# Texels from the rim to where one is wholly within a cloud, or wholly outside.
RIM = 9
NOISE = 512


class Heaven:
    """Clouds are put into it, the farthest first."""

    def __init__(self, angles):
        pitch, yaw = math.radians(angles[0]), math.radians(angles[1] + 180)
        # Towards the sun: how high, and where.
        self.sun, self.around = pitch, yaw
        self.light, self.within, self.thin = ([[value] * WIDE for _ in range(HIGH)] for value in (0.6, 0.0, 1.0))
        self.large, self.small = Map.cloud(NOISE, 24, 24, 301, 3).values, Map.cloud(NOISE, 64, 64, 305, 3).values

    def cover(self, x, y, within, light, thin):
        """Lays a cloud's texel over what lies behind it."""
        x %= WIDE
        behind = self.within[y][x]
        # Behind a rim one sees the cloud beyond.
        share = min(max(within * 2 - 0.5, 0), 1) if behind > 0.4 else 1
        self.light[y][x] += (light - self.light[y][x]) * share
        self.thin[y][x] += (thin - self.thin[y][x]) * share
        self.within[y][x] = max(behind, within)

    def heap(self, azimuth, away, wide, high, seed):
        """A fair-weather cloud: round heaps on a flat base, so far away for each metre that it is up. Its size is in the same measure."""
        chance = random.Random(seed)
        texel = WIDE / (2 * math.pi)
        # The higher it stands, the more one sees it from below.
        base, turned = math.atan(1 / away), azimuth - self.around
        flat = math.cos(base)**2
        # The sun as this cloud sees it: to the right, up, and from where we are.
        sun = (-math.cos(self.sun) * math.sin(turned), math.sin(self.sun), -math.cos(self.sun) * math.cos(turned))
        puffs = []
        for _ in range(60):
            across = chance.uniform(-1, 1)
            top = (1 - across * across)**0.7 * (0.75 + 0.25 * math.sin(across * 5 + seed))
            up, size = chance.random()**0.8 * top, (0.13 + 0.20 * chance.random()) * (0.45 + 0.55 * top)
            puffs.append((across * wide / 2, up * high, max(size * high, 0.02), chance.uniform(-0.5, 0.5) * high))
        found = {}
        for across, up, size, near in puffs:
            x0, y0 = (azimuth + across / away) * texel, math.atan((1 + up) / away) * texel
            r = size / away * texel
            reach = r * 1.25 + RIM
            for y in range(max(int(y0 - reach), 0), min(int(y0 + reach) + 1, HIGH)):
                for x in range(int(x0 - reach), int(x0 + reach) + 1):
                    i = y * 2 % NOISE * NOISE + x * 2 % NOISE
                    dx, dy = (x - x0) / r, (y - y0) / r / flat
                    d = math.hypot(dx, dy) * (0.72 + 0.56 * self.large[i])
                    # The base is flat.
                    inside = min((1 - d) * r, y - base * texel + 2 + 3 * self.small[i])
                    if inside < -RIM:
                        continue
                    bulge = math.sqrt(max(1 - d * d, 0))
                    front = near / high + bulge * size / high if inside > 0 else -9
                    length = max(math.hypot(dx, dy), 1)
                    falls = (dx * sun[0] + dy * sun[1]) / length + bulge * sun[2]
                    above = min(max((y - base * texel) / (high / away * flat * texel), 0), 1)
                    lit = 0.26 + 0.34 * falls + 0.56 * above + 0.30 * (self.small[i] - 0.5)
                    old = found.get((x, y))
                    if old is None or (front, inside) > old[:2]:
                        found[x, y] = front, max(inside, old[1] if old else -RIM), lit
                    elif inside > old[1]:
                        found[x, y] = old[0], inside, old[2]
        for (x, y), (_, inside, lit) in found.items():
            self.cover(x, y, min(max(0.5 + inside / RIM / 2, 0), 1), lit, min(max(1 - inside / (2.5 * RIM), 0), 1))

    def heaps(self, count, nearest, farthest, size, seed):
        chance = random.Random(seed)
        for i in range(count):
            away = farthest * (nearest / farthest)**(i / (count - 1))
            wide = size * chance.uniform(0.7, 1.5)
            self.heap((i * 2.39996 + chance.uniform(-0.3, 0.3)) % (2 * math.pi), away, wide, wide * chance.uniform(0.32, 0.5), seed + i)

    def veil(self, amount, turn, seed, scale=1.0):
        """High ice that the wind has combed into streaks."""
        comb, patches = Map.cloud(NOISE, 5, 40, seed, 4, 0.6).values, Map.cloud(NOISE, 5, 5, seed + 9, 3).values
        sin, cos = math.sin(turn), math.cos(turn)
        for y in range(1, HIGH):
            height = math.radians((y + 0.5) / HIGH * 90)
            far = scale / math.tan(height + 0.10)
            for x in range(WIDE):
                a = x / WIDE * 2 * math.pi
                u, v = math.sin(a) * far, math.cos(a) * far
                u, v = u * cos - v * sin, u * sin + v * cos
                patch = patches[int(v * 60) % NOISE * NOISE + int(u * 60) % NOISE]
                # Streaks bend where the wind does.
                streak = comb[int(v * 62 + patch * 90) % NOISE * NOISE + int(u * 40) % NOISE]
                within = 0.5 + (streak - 0.5) * 1.3 + (patch - 1 + amount) * 1.8
                if within > 0:
                    self.cover(x, y, min(within, 0.80), 0.85 + 0.3 * (streak - 0.5), 0.9)

    def write(self, name):
        rows = zip(self.light, self.within, self.thin)
        pixels = [[(round(min(max(a, 0), 1) * 63) / 63, round(b * 63) / 63, round(c * 31) / 31) for a, b, c in zip(*row)] for row in rows]
        files.save('Textures/Sky/%s.png' % name, png(pixels[::-1]))


def fair(heaven):
    heaven.heaps(40, 1.5, 11, 1.15, 5)


def breezy(heaven):
    heaven.veil(0.30, 0.6, 411)
    heaven.heaps(30, 2.0, 12, 1.25, 31)


def evening(heaven):
    heaven.veil(0.44, 2.1, 431, 0.8)
    heaven.heaps(14, 6, 13, 1.5, 57)


SKIES = {'Sandstone': (fair, suns.SANDSTONE['angles']), 'Harbour': (breezy, suns.HARBOUR['angles']),
         'Glacier': (evening, suns.GLACIER['angles'])}


def make(name):
    put, sun = SKIES[name]
    heaven = Heaven(sun)
    put(heaven)
    heaven.write(name)


def build():
    files.side_by_side(make, SKIES)


if __name__ == '__main__':
    build()
