"""What is sewn: one picture for the clothes of people. Its upper half is cloth, which repeats; below lie things that are shown once,
such as pouches and sleeves, with seams, stitches and folds. Colours come from what they lie on."""
import math

import files
import textures
from textures import Map

SIZE = 512

# Where each thing lies in the lower half: texels from its left and upper border, width and height.
PLACES = {
    'Sleeve': (0, 0, 160, 400), 'Pouch': (164, 0, 92, 128), 'Pack': (260, 0, 168, 168), 'Plate': (260, 172, 168, 168),
    'Strap': (432, 0, 36, 256), 'Belt': (164, 132, 92, 40), 'Pocket': (164, 176, 92, 112), 'Hair': (164, 292, 92, 108),
    'Collar': (0, 404, 256, 64), 'Chest': (260, 344, 250, 166),
}


def sewn(part, name, start=0.0, end=1.0):
    """The solid, showing that thing, or what lies between two shares of its height: those of a tube's first and last ring."""
    x, y, wide, high = PLACES[name]
    for ring in part.get('rings', ()):
        ring['gather'] = None
    return {**part, 'pattern': 0.9, 'partAt': (x / SIZE, (SIZE - y - high * end) / SIZE / 2),
            'partSize': (wide / SIZE, high * (end - start) / SIZE / 2)}


class Sewing:
    """Cloth that things are sewn on. Places are texels from the upper left corner of one thing."""

    def __init__(self):
        grain, threads = Map.noise(SIZE, 250, 250, 47), Map.of(SIZE, lambda u, v: 0.5 + 0.5 * math.sin((u + v) * 2 * math.pi * 128))
        worn = Map.cloud(SIZE, 9, 9, 61, 4)
        self.shade = grain * 0.06 - threads * 0.05 + worn * 0.16 + 0.85
        self.height = grain * 0.12 + threads * 0.08
        self.at = (0, 0, SIZE, SIZE)

    def on(self, name):
        self.at = PLACES[name]
        return self

    def each(self, change):
        """change(x, y) gives how much brighter and how much higher a place becomes."""
        left, top, wide, high = self.at
        for y in range(high):
            for x in range(wide):
                light, up = change(x, y)
                i = (top + y) * SIZE + left + x
                self.shade.values[i] += light
                self.height.values[i] += up

    def panel(self, x0, y0, x1, y1, lift=2.0, light=0.05, soft=2.5, shadow=0.26):
        """A piece that lies on the rest, with a shadow around and below it."""

        def change(x, y):
            inside = min(x - x0, x1 - x, y - y0, y1 - y)
            if inside >= 0:
                edge = min(1, (inside + 1) / soft)
                return light + 0.10 * (1 - edge), lift * edge
            below = 1.6 if y > y1 else 1
            return -shadow * max(0, 1 + inside / (4 * below)), 0

        self.each(change)

    def line(self, x0, y0, x1, y1, wide=1.6, dark=0.22, deep=1.1):
        """A seam."""
        length = math.hypot(x1 - x0, y1 - y0)
        along = (x1 - x0) / length, (y1 - y0) / length

        def change(x, y):
            t = (x - x0) * along[0] + (y - y0) * along[1]
            away = math.hypot(x - x0 - along[0] * min(max(t, 0), length), y - y0 - along[1] * min(max(t, 0), length))
            share = max(0, 1 - away / wide)
            return -dark * share, -deep * share

        self.each(change)

    def stitches(self, x0, y0, x1, y1, each=7, light=0.20):
        length = math.hypot(x1 - x0, y1 - y0)
        along = (x1 - x0) / length, (y1 - y0) / length

        def change(x, y):
            t = (x - x0) * along[0] + (y - y0) * along[1]
            away = abs((x - x0) * along[1] - (y - y0) * along[0])
            if away > 1.2 or not 0 <= t <= length:
                return 0, 0
            share = 1 - away / 1.6
            return (light * share, 0.7 * share) if t % each < each * 0.64 else (-0.16 * share, -0.3 * share)

        self.each(change)

    def hem(self, x0, y0, x1, y1):
        for ends in ((x0, y0, x1, y0), (x0, y1, x1, y1), (x0, y0, x0, y1), (x1, y0, x1, y1)):
            self.stitches(*ends)

    def webbing(self, x0, y0, x1, y1, tacks=()):
        """A band with ribs, held down here and there."""
        self.panel(x0, y0, x1, y1, 1.4, 0.06, 1.8, 0.30)
        self.each(lambda x, y: (0.05 * (y % 4 < 2) - 0.025, 0.10 * (y % 4 < 2)) if x0 <= x <= x1 and y0 <= y <= y1 else (0, 0))
        for x in tacks:
            self.line(x, y0 + 1, x, y1 - 1, 2.0, 0.24, 1.0)


def sheet():
    sewn = Sewing()

    # A seam lies along both edges of the picture, where the two halves of a sleeve meet. Folds run out from the elbow, in the middle.
    sewn.on('Sleeve')
    bend = Map.cloud(SIZE, 5, 7, 71, 3)

    def folds(x, y):
        around, elbow = x / 160, math.exp(-((y - 210) / 62)**2) + 0.75 * math.exp(-((y - 392) / 40)**2) + 0.35
        wave = y * 0.19 + 3.2 * math.sin(around * 3.1) + 5.0 * bend.values[y * SIZE + x]
        rise = math.sin(wave + 0.6 * math.sin(wave))
        return (0.07 * rise - 0.02) * elbow, 1.7 * rise * elbow

    sewn.each(folds)
    for x in (2, 157):
        sewn.line(x, 0, x, 399, 3.0, 0.30, 1.6)
    sewn.stitches(9, 0, 9, 399)
    sewn.stitches(150, 0, 150, 399)
    # A pocket on the upper arm, a second layer of cloth on the elbow, and the cuff.
    sewn.panel(42, 78, 118, 150, 2.4)
    sewn.panel(40, 74, 120, 96, 2.0)
    sewn.hem(46, 80, 114, 146)
    sewn.panel(38, 196, 122, 300, 1.6, 0.03)
    sewn.hem(43, 201, 117, 295)
    sewn.line(0, 376, 159, 376, 2.2)
    sewn.stitches(0, 381, 159, 381)

    # A flap with a band and a buckle, over a bag with seams.
    sewn.on('Pouch').panel(5, 4, 87, 124, 1.4, 0.0)
    sewn.hem(9, 8, 83, 119)
    sewn.panel(3, 3, 89, 50, 2.6, 0.06, 3, 0.34)
    sewn.hem(8, 7, 84, 45)
    sewn.webbing(36, 3, 56, 72)
    sewn.panel(33, 52, 59, 66, 2.4, -0.30, 2, 0.3)

    sewn.on('Pocket').panel(4, 4, 88, 108, 1.6, 0.0)
    sewn.hem(8, 8, 84, 104)
    sewn.line(46, 40, 46, 108, 2.4, 0.2, 1.4)
    sewn.panel(2, 3, 90, 38, 2.4, 0.06, 3, 0.32)
    sewn.hem(7, 7, 85, 34)

    # Rows of bands that pouches hang on.
    for name, top in (('Plate', 22), ('Pack', 74)):
        sewn.on(name).panel(4, 4, 164, 164, 1.6, 0.02)
        sewn.hem(9, 9, 159, 159)
        for i in range(4 if name == 'Plate' else 3):
            sewn.webbing(14, top + 34 * i - (4 if name == 'Plate' else 0), 154, top + 34 * i + 13, range(22, 154, 21))
    # The pack opens with a zip.
    sewn.line(16, 36, 152, 36, 4.0, 0.42, 2.0)
    sewn.stitches(16, 36, 152, 36, 4, 0.5)
    sewn.stitches(16, 30, 152, 30)
    sewn.stitches(16, 43, 152, 43)
    sewn.line(84, 46, 84, 60, 3, 0.4, -2.0)

    sewn.on('Strap').each(lambda x, y: (0.03 * (y % 3 < 2) - 0.02, 0.05 * (y % 3 < 2)))
    for x in (5, 30):
        sewn.stitches(x, 0, x, 255)
    for y in (40, 200):
        sewn.line(6, y, 29, y, 1.6)
        sewn.line(6, y + 24, 29, y + 24, 1.6)
        sewn.stitches(6, y, 29, y + 24, 5)
        sewn.stitches(29, y, 6, y + 24, 5)

    sewn.on('Belt').webbing(0, 3, 92, 36)
    sewn.stitches(0, 8, 91, 8)
    sewn.stitches(0, 31, 91, 31)

    # Strands that fall from the top, in locks.
    sewn.on('Hair')
    strand = Map.noise(SIZE, 240, 14, 81) * 0.6 + Map.noise(SIZE, 90, 9, 82) * 0.8

    def strands(x, y):
        value = strand.values[y * SIZE + (x + int(4 * math.sin(y * 0.06 + x * 0.05))) % SIZE] - 0.7
        return 0.55 * value, 2.4 * value

    sewn.each(strands)

    sewn.on('Collar').stitches(0, 8, 255, 8)
    sewn.stitches(0, 54, 255, 54)

    # One half of a shirt, from side to side: seams below the arms, a yoke over the shoulders, a pleat in the middle. Cloth gathers
    # at the belt.
    def gathers(x, y):
        wave = y * 0.30 + 3.4 * math.sin(x * 0.021 + 0.6) + 6.0 * bend.values[y * SIZE + x]
        rise, much = math.sin(wave + 0.6 * math.sin(wave)), 0.25 + 0.75 * max(0, (y - 90) / 75)
        return (0.07 * rise - 0.02) * much, 1.6 * rise * much

    sewn.on('Chest').each(gathers)
    for x in (1, 248):
        sewn.line(x, 0, x, 165, 2.4, 0.26, 1.4)
    sewn.stitches(7, 0, 7, 165, 5)
    sewn.stitches(242, 0, 242, 165, 5)
    sewn.panel(115, 46, 135, 170, 1.3, 0.04, 2.0, 0.2)
    sewn.stitches(118, 48, 118, 165, 5)
    sewn.stitches(132, 48, 132, 165, 5)
    sewn.line(0, 44, 249, 44, 1.8, 0.24, 1.2)
    sewn.stitches(0, 48, 249, 48)
    return sewn.shade, sewn.height, 0.5


def build():
    rows = textures.relief_rows(*textures.cloth(SIZE)) + textures.relief_rows(*sheet())
    files.save_packed('Textures/Surfaces/Clothes', textures.png_of_bytes(SIZE, 3, rows), 'relief')


if __name__ == '__main__':
    build()
