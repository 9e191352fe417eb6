"""The cliffs around Glacier: crags side by side, one before each solid piece of rock. The beds that their rock was laid down in run
on from crag to crag. Some step back, and snow lies there; others hang over what is below them."""
import math
import random
from typing import NamedTuple

from colours import blend
from maths import ramp
from mountain import side_of, soft, spot

# Where each bed of rock ends, from the ground up, and its colour.
BEDS = ((1.6, '#8E919B'), (3.4, '#9C9A9C'), (4.4, '#8A8D99'), (6.2, '#A09FA3'), (7.2, '#9497A2'), (9.2, '#A09FA3'), (10.4, '#9497A2'), (12.6, '#9E9DA1'))
# How round rock looks, from 0, where each facet is flat, to 1.
SMOOTH = 0.35
# Metres from one joint to the next.
JOINT = 1.08


class Hollow(NamedTuple):
    """Where rock gives way to something: the middle along its side of the level, the width, the lower and the upper end, how far behind
    the side's edge rock is there, and how much further with each metre of height."""
    middle: float
    wide: float
    low: float
    top: float
    back: float
    lean: float = 0

    def is_near(self, s, more=0.0):
        return abs(s - self.middle) < self.wide / 2 + more

    def is_mouth(self):
        """What goes far in has straight sides, and is dark."""
        return self.back > 2


class Crag:
    """From one place along a side of the level to another. What is solid ends so far before the side's edge."""

    def __init__(self, side, start, stop, out, hollows):
        self.start, self.stop, self.out, self.hollows = start, stop, out, hollows
        self.side, self.seed = ord(side), ord(side) * 1000 + round(start * 10)
        self.chance = random.Random(self.seed)
        self.middle = (start + stop) / 2
        self.rim = 5.8 + 2.8 * abs(soft(self.middle * 0.13, self.side)) + 3.2 * self.chance.random()
        # It has slipped down, is higher on one side, and stands back.
        self.slip, self.tilt = self.chance.uniform(-0.4, 0.4), self.chance.uniform(-0.09, 0.09)
        self.back = 0.9 * abs(soft(self.middle * 0.21, self.side + 5)) + 0.3 * self.chance.random()
        count = max(round((stop - start) / JOINT), 3)
        self.joints = [start + (stop - start) * i / count for i in range(count + 1)]
        for mouth in hollows:
            if mouth.is_mouth() and start < mouth.middle < stop:
                edges = [mouth.middle + way * (mouth.wide / 2 + out) for way in (-1, 1) for out in (-0.1, 0.1)]
                self.joints = sorted([s for s in self.joints if not mouth.is_near(s, 0.3)] + edges)
        # From its foot to its top: points with their place along the side, how high they are, how far behind what is solid, and their colour.
        self.rows = []
        self.pile_up()

    def pile_up(self):
        """One bed on the other."""
        low, deep, snow, is_whole = -0.1, -0.13, 0.85, False
        for layer, (top, tint) in enumerate(BEDS):
            # Where people's heads come, it is nearly as straight as what is solid.
            free = ramp(top, 2.2, 5.4)
            if not is_whole:
                self.add_row(low, deep, free, tint, layer, snow)
            if top > self.rim - 0.9:
                break
            # Some haven't broken from the next one.
            is_whole = layer > 1 and not is_whole and spot(layer, self.seed) > 0.6
            if is_whole:
                continue
            if top - low > 1.5:
                self.add_row((low + top) / 2, deep - 0.06 * free, free, tint, layer, 0.6 * snow)
            steps_back = soft(self.middle * 0.11, layer * 3 + self.side) + 0.5 * soft(self.middle * 0.4, layer) > -0.15
            self.add_row(top, deep + 0.05, free, tint, layer, 0.3 * steps_back)
            if steps_back:
                ledge = 0.10 + self.chance.uniform(0.2, 0.9) * ramp(top, 1.2, 3.4)
                low, deep, snow = top + 0.6 * ledge, deep + ledge, 0.6
            else:
                # A gap, and the next one hangs over it.
                self.add_row(top + 0.30, deep + 0.12 + 0.40 * free, free, '#55565E', layer, ceiling=True)
                low, deep, snow = top + 0.35, deep - 0.02 - 0.25 * free, 0
        self.add_row(self.rim, deep + 0.05, free, tint, layer, uneven=0.7)
        # Snow rises behind its rim.
        self.rows.append([(s, y + 0.3 + 0.25 * soft(s * 0.8, self.seed), deep + 2.2, tint) for s, y, deep, tint in self.rows[-1]])
        self.lay_snow()

    def lay_snow(self):
        """Wherever a row lies well behind the one below it: thick, with a round rim that hangs over a little."""
        rows = self.rows[:1]
        for low, high in zip(self.rows, self.rows[1:]):
            room = [ramp(behind - deep, 0.12, 0.5) * ramp(up - y, 0.9, 0.6) for (_, y, deep, _), (_, up, behind, _) in zip(low, high)]
            if max(room) > 0.6:
                rows.append([(s, y + 0.02 + 0.16 * share, deep - 0.05 * share + 0.03, tint[:7] + '%02X' % round(255 * (1 - share)))
                             for (s, y, deep, tint), share in zip(low, room)])
            rows.append(high)
        self.rows = rows

    def add_row(self, y, deep, free, tint, layer, snow=0.0, uneven=0.2, ceiling=False):
        """The lower or the upper edge of a bed. The freer it is, the further its blocks stand out."""
        number, row = len(self.rows) + self.seed, []
        # A ceiling is as high as the lower edge of the next bed, before it.
        level = number + ceiling
        for i, s in enumerate(self.joints):
            block = math.floor(i / 2 + spot(layer, self.seed))
            here = deep + self.back * free + (0.08 + 0.55 * free) * (spot(block, layer * 7 + self.seed) - 0.5) + (0.10 + 0.25 * free) * (spot(i, number) - 0.5)
            aside = (0.15 + 0.55 * free) * JOINT * (spot(i + 50, layer + self.seed) - 0.5)
            if i in (0, len(self.joints) - 1):
                # Corners have broken off, and where two crags meet no line goes straight up.
                here += (0.06 + 0.20 * free) * spot(i, layer + self.seed + 9)
                aside += 0.7 * (spot(i, number + 7) - 0.5)
            up = self.slip + self.tilt * (s - self.middle) + uneven * (2 * spot(block, level) + spot(i, level + 5) - 1.5)
            up = y + up * ramp(y, 0.2, 1.5)
            # Whoever stands on a crate before it doesn't look into it.
            here = max(here, -0.28 - ramp(up, 4.2, 5.2))
            tone = blend('#101420', tint, 0.9 + 0.2 * spot(block, layer + self.seed)) + '%02X' % round(255 * (1 - snow))
            for hollow in self.hollows:
                if hollow.is_near(s) and hollow.low < up < hollow.top:
                    here = max(here, hollow.back + self.out + hollow.lean * max(up - 2.6, 0))
                    tone = '#1D2029FF' if hollow.is_mouth() else tone
            row.append((s + aside, up, here, tone))
        self.rows.append(row)

    def crest(self, s):
        """How high the snow on its top is at a place along it, and how far behind the edge."""
        _, y, deep, _ = min(self.rows[-1], key=lambda point: abs(point[0] - s))
        return y, deep - self.out

    def flank(self, corner, way):
        """Where a row ends that goes back into the mountain, and into the next crag, unless somebody looks in there."""
        s, y, deep, tint = corner
        is_open = any(hollow.is_mouth() and y < hollow.top and hollow.is_near(s, 1.6) for hollow in self.hollows)
        return s + (0 if is_open else 1.6 * way), y, deep + 2.5, tint

    def build(self, t, place, toward):
        rows = [[self.flank(row[0], -1), *row, self.flank(row[-1], 1)] for row in self.rows]
        t.lay('Rock', [[place(s, y, deep - self.out) for s, y, deep, _ in row] for row in rows], [[tint for *_, tint in row] for row in rows], toward, SMOOTH)
        # What throws its shadow stays behind its face.
        for low, high in zip(self.rows, self.rows[1:-1]):
            bottom, top = (min(y for _, y, *_ in row) for row in (low, high))
            if top - bottom > 0.5:
                deep = max(deep for _, _, deep, _ in low + high) + 0.1 - self.out
                (x0, x1), (z0, z1) = (sorted(pair) for pair in zip(place(self.start, 0, deep)[::2], place(self.stop, 0, 8)[::2]))
                t.core(x0, x1, bottom, top, z0, z1)


def cliff(t, side, edge, pieces, hollows=()):
    """Along a side of the level, from pieces of which each is solid: its middle along that side, its width, how deep it goes and how
    high. Gives the crags."""
    place, toward = side_of(side, edge)
    crags = []
    for middle, wide, deep, high in pieces:
        start, stop, out = middle - wide / 2, middle + wide / 2, deep - 8
        (x0, x1), (z0, z1) = (sorted(pair) for pair in zip(place(start, 0, -out)[::2], place(stop, 0, 8)[::2]))
        t.solids.append(('Rock', ((x0 + x1) / 2, high / 2, (z0 + z1) / 2), (x1 - x0, high, z1 - z0), (0, 0, 0)))
        # Others are hidden in the corners of the level.
        if min(abs(start), abs(stop)) < 49:
            crags.append(Crag(side, start, stop, out, hollows))
            crags[-1].build(t, place, toward)
    # Snow is heaped before all of them in one line, which bends less than they do.
    feet, line = [(s, deep - crag.out) for crag in crags for s, _, deep, _ in crag.rows[0]], []
    for i in range(round((feet[-1][0] - feet[0][0]) / 1.1) + 1):
        at = feet[0][0] + 1.1 * i
        near = [(max(1.3 - abs(s - at), 0), deep) for s, deep in feet]
        line.append((*place(at, 0, sum(share * deep for share, deep in near) / sum(share for share, _ in near) + 0.08)[::2], *toward[::2]))
    t.snow_foot(line, 1.5, 0.5, ((1, 0), (0.35, 0.75), (-0.25, 1)))
    return crags
