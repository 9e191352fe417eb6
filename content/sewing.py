"""What clothes show: one picture for all people. Its upper half is cloth, which repeats. In the lower half lies once what is sewn, with
seams, stitches and folds. Colours come from the solids."""
import math

import files
import textures
from textures import Map

SIZE = 512


def sewn(part, name, start=0.0, end=1.0):
    """The solid, showing that thing, or what lies between two shares of its height: those of a tube's first and last ring."""
    x, y, wide, high = THINGS[name][0]
    for ring in part.get('rings', ()):
        ring['gather'] = None
    return {**part, 'pattern': 0.9, 'partAt': (x / SIZE, (SIZE - y - high * end) / SIZE / 2),
            'partSize': (wide / SIZE, high * (end - start) / SIZE / 2)}


def way(x0, y0, x1, y1):
    """For a line: how far along it a place is, and how far beside it; with its length."""
    length = math.hypot(x1 - x0, y1 - y0)
    u, v = (x1 - x0) / length, (y1 - y0) / length
    return (lambda x, y: ((x - x0) * u + (y - y0) * v, abs((x - x0) * v - (y - y0) * u))), length


class Sewing:
    """Cloth on which one thing after the other is made. Places are texels from the thing's upper left corner."""

    def __init__(self):
        grain, threads = Map.noise(SIZE, 250, 250, 47), Map.of(SIZE, lambda u, v: 0.5 + 0.5 * math.sin((u + v) * 2 * math.pi * 128))
        self.shade = grain * 0.06 - threads * 0.05 + Map.cloud(SIZE, 9, 9, 61, 4) * 0.16 + 0.85
        self.height = grain * 0.12 + threads * 0.08
        self.soft = Map.cloud(SIZE, 5, 7, 71, 3).values
        self.strands = (Map.noise(SIZE, 240, 14, 81) * 0.6 + Map.noise(SIZE, 90, 9, 82) * 0.8).values
        self.at = None

    def each(self, change):
        """change(x, y) gives how much brighter and how much higher a place becomes."""
        left, top, wide, high = self.at
        for y in range(high):
            for x in range(wide):
                light, up = change(x, y)
                i = (top + y) * SIZE + left + x
                self.shade.values[i] += light
                self.height.values[i] += up

    def piece(self, x0, y0, x1, y1, lift=2.0, light=0.05, soft=2.5, shadow=0.26):
        """Lies on the rest, with a shadow around it and a longer one below."""

        def change(x, y):
            inside = min(x - x0, x1 - x, y - y0, y1 - y)
            if inside < 0:
                return -shadow * max(0, 1 + inside / (6.4 if y > y1 else 4)), 0
            edge = min(1, (inside + 1) / soft)
            return light + 0.10 * (1 - edge), lift * edge

        self.each(change)

    def seam(self, x0, y0, x1, y1, wide=1.6, dark=0.22, deep=1.1):
        place, length = way(x0, y0, x1, y1)

        def change(x, y):
            along, aside = place(x, y)
            share = max(0, 1 - math.hypot(aside, max(-along, along - length, 0)) / wide)
            return -dark * share, -deep * share

        self.each(change)

    def stitches(self, x0, y0, x1, y1, each=7, light=0.20):
        place, length = way(x0, y0, x1, y1)

        def change(x, y):
            along, aside = place(x, y)
            if aside > 1.2 or not 0 <= along <= length:
                return 0, 0
            share = 1 - aside / 1.6
            return (light * share, 0.7 * share) if along % each < each * 0.64 else (-0.16 * share, -0.3 * share)

        self.each(change)

    def hem(self, x0, y0, x1, y1):
        for ends in ((x0, y0, x1, y0), (x0, y1, x1, y1), (x0, y0, x0, y1), (x1, y0, x1, y1)):
            self.stitches(*ends)

    def band(self, x0, y0, x1, y1, tacks=()):
        """Of webbing, held down here and there."""
        self.piece(x0, y0, x1, y1, 1.4, 0.06, 1.8, 0.30)
        self.each(lambda x, y: (0.05 * (y % 4 < 2) - 0.025, 0.10 * (y % 4 < 2)) if x0 <= x <= x1 and y0 <= y <= y1 else (0, 0))
        for x in tacks:
            self.seam(x, y0 + 1, x, y1 - 1, 2.0, 0.24, 1.0)

    def folds(self, wave, much):
        """Cloth lies in folds: wave(x, y) counts them, in radians, and much(y) says how deep they are."""

        def change(x, y):
            angle = wave(x, y) + self.soft[y * SIZE + x] * 5.5
            rise = math.sin(angle + 0.6 * math.sin(angle)) * much(y)
            return 0.07 * rise - 0.02 * much(y), 1.65 * rise

        self.each(change)


def sleeve(cloth):
    """One half of it: a seam lies along both edges, where the halves meet. Folds run out from the elbow in the middle, and from the
    wrist."""
    cloth.folds(lambda x, y: y * 0.19 + 3.2 * math.sin(x * 0.0194),
                lambda y: math.exp(-((y - 210) / 62)**2) + 0.75 * math.exp(-((y - 392) / 40)**2) + 0.35)
    for seam, beside in ((2, 9), (157, 150)):
        cloth.seam(seam, 0, seam, 399, 3.0, 0.30, 1.6)
        cloth.stitches(beside, 0, beside, 399)
    # A pocket on the upper arm, a second layer on the elbow, the cuff.
    cloth.piece(42, 78, 118, 150, 2.4)
    cloth.piece(40, 74, 120, 96, 2.0)
    cloth.hem(46, 80, 114, 146)
    cloth.piece(38, 196, 122, 300, 1.6, 0.03)
    cloth.hem(43, 201, 117, 295)
    cloth.seam(0, 376, 159, 376, 2.2)
    cloth.stitches(0, 381, 159, 381)


def shirt(cloth):
    """Front or back, from side to side: seams below the arms, a yoke over the shoulders, a pleat; it gathers at the belt."""
    cloth.folds(lambda x, y: y * 0.30 + 3.4 * math.sin(x * 0.021 + 0.6), lambda y: 0.25 + 0.75 * max(0, (y - 90) / 75))
    for seam, beside in ((1, 7), (248, 242)):
        cloth.seam(seam, 0, seam, 165, 2.4, 0.26, 1.4)
        cloth.stitches(beside, 0, beside, 165, 5)
    cloth.piece(115, 46, 135, 170, 1.3, 0.04, 2.0, 0.2)
    cloth.stitches(118, 48, 118, 165, 5)
    cloth.stitches(132, 48, 132, 165, 5)
    cloth.seam(0, 44, 249, 44, 1.8, 0.24, 1.2)
    cloth.stitches(0, 48, 249, 48)


def pouch(cloth):
    """A flap with a band and a buckle, over a bag."""
    cloth.piece(5, 4, 87, 124, 1.4, 0.0)
    cloth.hem(9, 8, 83, 119)
    cloth.piece(3, 3, 89, 50, 2.6, 0.06, 3, 0.34)
    cloth.hem(8, 7, 84, 45)
    cloth.band(36, 3, 56, 72)
    cloth.piece(33, 52, 59, 66, 2.4, -0.30, 2, 0.3)


def pocket(cloth):
    cloth.piece(4, 4, 88, 108, 1.6, 0.0)
    cloth.hem(8, 8, 84, 104)
    cloth.seam(46, 40, 46, 108, 2.4, 0.2, 1.4)
    cloth.piece(2, 3, 90, 38, 2.4, 0.06, 3, 0.32)
    cloth.hem(7, 7, 85, 34)


def carrier(cloth, rows=(18, 52, 86, 120)):
    """Rows of bands that pouches hang on."""
    cloth.piece(4, 4, 164, 164, 1.6, 0.02)
    cloth.hem(9, 9, 159, 159)
    for y in rows:
        cloth.band(14, y, 154, y + 17, range(22, 154, 21))


def pack(cloth):
    """Below its zip it is like a carrier."""
    carrier(cloth, (74, 108, 142))
    cloth.seam(16, 36, 152, 36, 4.0, 0.42, 2.0)
    cloth.stitches(16, 36, 152, 36, 4, 0.5)
    for y in (30, 43):
        cloth.stitches(16, y, 152, y)
    cloth.seam(84, 46, 84, 60, 3, 0.4, -2.0)


def strap(cloth):
    """Sewn on with a cross at both ends."""
    cloth.each(lambda x, y: (0.03 * (y % 3 < 2) - 0.02, 0.05 * (y % 3 < 2)))
    for x in (5, 30):
        cloth.stitches(x, 0, x, 255)
    for y in (40, 200):
        cloth.seam(6, y, 29, y)
        cloth.seam(6, y + 24, 29, y + 24)
        cloth.stitches(6, y, 29, y + 24, 5)
        cloth.stitches(29, y, 6, y + 24, 5)


def armband(cloth):
    cloth.band(0, 3, 92, 36)
    for y in (8, 31):
        cloth.stitches(0, y, 91, y)


def hemmed(cloth):
    for y in (8, 54):
        cloth.stitches(0, y, 255, y)


def hair(cloth):
    """Strands that fall from the top, in locks."""

    def change(x, y):
        strand = cloth.strands[y * SIZE + (x + int(4 * math.sin(y * 0.06 + x * 0.05))) % SIZE] - 0.7
        return 0.55 * strand, 2.4 * strand

    cloth.each(change)


# Where each thing lies in the lower half: texels from its left and upper border, width and height; and who makes it.
THINGS = {
    'Sleeve': ((0, 0, 160, 400), sleeve), 'Shirt': ((260, 344, 250, 166), shirt), 'Pouch': ((164, 0, 92, 128), pouch),
    'Pocket': ((164, 176, 92, 112), pocket), 'Carrier': ((260, 172, 168, 168), carrier), 'Pack': ((260, 0, 168, 168), pack),
    'Strap': ((432, 0, 36, 256), strap), 'Armband': ((164, 132, 92, 40), armband),
    # Collars, cuffs and belts.
    'Hemmed': ((0, 404, 256, 64), hemmed), 'Hair': ((164, 292, 92, 108), hair),
}


def build():
    cloth = Sewing()
    for cloth.at, make in THINGS.values():
        make(cloth)
    rows = textures.relief_rows(*textures.cloth(SIZE)) + textures.relief_rows(cloth.shade, cloth.height, 0.5)
    files.save_packed('Textures/Surfaces/Clothes', textures.png_of_bytes(SIZE, 3, rows), 'relief')


if __name__ == '__main__':
    build()
