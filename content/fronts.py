"""Fronts of houses in the south. Each part of a town has its own, so that one look tells where one is.

What hangs below three metres is thinner than a hand is wide: nobody stands behind it."""
import math
import random
from collections import namedtuple

import grounds
import plants
from colours import darker
from ornaments import ORNAMENTS, part_of
from paintings import BILLS
from town import GLASS, PAINT, PLINTH, ROOF

WHITE, FRAME, TIMBER, IRON = '#FFFFFF', '#EDE2CA', '#8A6445', '#3C4044'

# What stands along the ground, what over it, in turn; what runs around the house above the doors; how high tiles or paint reach, and
# their colour; of what the foot is, how high, and in which colour; shutters and doors; goods.
Style = namedtuple('Style', 'ground upper band tiles foot doors shutters goods')
STYLES = {
    'market': Style(('shop', 'grille', 'shop', 'door'), ('bay', 'window', 'bay'), 'Stars', None, (0.50, '#B9A07A'), ('Gate', 'Door'),
                    '#5B8A7C', ('Pottery', 'Spices', 'Brass')),
    'carpets': Style(('rugs', 'door', 'shop', 'grille'), ('window', 'shutters'), None, None, (0.35, '#AF9068'), ('Gate',), '#9A6A48',
                     ('Cloths',)),
    'dyers': Style(('grille', 'door', 'bricks'), ('shutters', 'window'), None, (1.25, '#C3B79F'), (0.30, '#A7A294'), ('Door',), '#4E7F86',
                   ('Cloths',)),
    'long': Style(('door', 'grille', 'plain'), ('window', 'balcony', 'shutters'), None, None, (0.95, '#C2AC88'), ('Gate', 'Door'),
                  '#6F8460', ('Pottery',)),
    'square': Style(('grille', 'door', 'plain'), ('window', 'window', 'balcony'), 'Stars', None, (1.10, '#CBB896'), ('Gate',), '#A0604A',
                    ('Brass',)),
    'court': Style(('plain', 'door', 'grille'), ('window', 'bay'), None, 'Dado', (0.22, '#BFB094'), ('Door',), '#4F8580', ('Pottery',)),
    'sea': Style(('grille', 'door', 'plain'), ('balcony', 'shutters'), None, (1.15, '#8AB5C8'), (0.25, '#B8B3A6'), ('Door',), '#4D7D98',
                 ('Pottery',)),
    'gallery': Style((), ('window',), None, None, (1.45, '#CBB896'), ('Gate',), '#A0604A', ('Brass',)),
    'plain': Style(('plain', 'grille', 'bricks'), ('window', 'shutters'), None, None, (0.55, PLINTH), ('Gate',), '#8A7458', ('Pottery',)),
}


def inside(name, u0, v0, u1, v1):
    """A share of a part of the ornaments."""
    x, y, wide, high = part_of(name)
    return x + u0 * wide, y + v0 * high, (u1 - u0) * wide, (v1 - v0) * high


def run(put, a, b, low, high, near, name, tint=WHITE):
    """An ornament that begins anew as often as the wall is long."""
    x, y, _, tall = part_of(name)
    (_, _, wide, pixels), _ = ORNAMENTS[name]
    put(a, b, low, high, near, near, tint, 'Ornament', part=(x, y, (b - a) / ((high - low) * wide / pixels), tall))


def show(put, a, b, low, high, near, name, tint=WHITE):
    put(a, b, low, high, near, near, tint, 'Ornament', part=part_of(name))


def glazed(put, at, low, half, high):
    """Panes between stones: two bows on a column. Within a centimetre of the wall, where the light of what is behind it begins."""
    put(at - half * 0.66, at + half * 0.66, low + 0.02, low + high * 0.84, PAINT, PAINT, GLASS, 'Glass')
    show(put, at - half, at + half, low, low + high, PAINT * 3.2, 'Window')


class Front:
    """One side of a house: what is put on it, from one end to the other."""

    def __init__(self, t, side, sides, height, colour, style):
        self.t, self.height, self.colour, self.style = t, height, colour, STYLES[style]
        self.length, self.put = t.face(side, *sides)
        x0, x1, z0, z1 = sides
        # x and z of a place along it.
        self.place = {'N': lambda a: (x0 + a, z1), 'S': lambda a: (x0 + a, z0), 'E': lambda a: (x1, z0 + a),
                      'W': lambda a: (x0, z0 + a)}[side]
        self.chance = random.Random(round(sides[0] * 31 + sides[2] * 17) + 'NSEW'.index(side))
        self.goods = self.chance.randrange(9)
        self.out = {'N': (0, 1), 'S': (0, -1), 'E': (1, 0), 'W': (-1, 0)}[side]
        # Over all that is painted on the ground, sand too.
        x, z = self.place(self.length / 2)
        self.floor = grounds.floor_at(t, x + 0.3 * self.out[0], z + 0.3 * self.out[1]) + PAINT * 5

    def dress(self):
        self.surface()
        count = max(int((self.length - 0.6) / 2.9), 1) if self.length > 2.2 else 0
        first = self.chance.randrange(3)
        upper = 3.42
        for i in range(count):
            at = self.length * (i + 0.5) / count
            # Nothing stands where an arch ends.
            if any(math.dist(self.place(at), place) < 0.6 for place in self.t.arches):
                continue
            taken = self.is_taken(at, 1.10)
            if self.style.ground:
                ground = self.style.ground[(i + first) % len(self.style.ground)]
                # Where there is no room above, the better windows are below.
                if ground in ('plain', 'grille') and self.height < 5.8 and self.chance.random() < 0.7 and not taken:
                    self.window(at, 1.62)
                else:
                    getattr(self, ground)(at)
            if taken:
                continue
            kind, low = self.style.upper[(i + first) % len(self.style.upper)], upper
            while low + 1.75 < self.height - 0.62:
                getattr(self, kind)(at, low)
                kind, low = 'shutters', low + 2.5

    def is_taken(self, at, half):
        """Whether a sign or an arch is in the way of something that is twice as wide as that."""
        return any(math.dist(self.place(at), (x, z)) < half + other for x, z, other in self.t.taken)

    def surface(self):
        """Foot, painted or tiled part, mouldings, and what rain has left of the paint."""
        put, length, height, style = self.put, self.length, self.height, self.style
        foot, stone = style.foot
        put(0, length, 0, foot, 0, 0.07, stone, 'Stone')
        if foot > 0.8:
            put(0, length, foot, foot + 0.07, 0, 0.08, FRAME)
        if style.tiles == 'Dado':
            run(put, 0, length, foot, foot + 1.1, PAINT * 2, 'Dado'), put(0, length, foot + 1.1, foot + 1.16, 0, 0.04, FRAME)
        elif style.tiles:
            high, tint = style.tiles
            put(0, length, foot, high, PAINT, PAINT, tint), put(0, length, high, high + 0.045, PAINT, PAINT, FRAME)
        if style.band:
            run(put, 0, length, 2.98, 3.26, PAINT * 3, style.band), put(0, length, 3.26, 3.32, 0, 0.05, FRAME)
        # A cornice on small arches.
        put(0, length, height - 0.30, height + 0.12, 0, 0.16, FRAME), run(put, 0, length, height - 0.62, height - 0.30, 0.02, 'Arches')
        if round(length * 2) % 2:
            run(put, 0, length, height - 1.15, height - 0.62, PAINT, 'Stains', darker(self.colour, 1.14))
        if style is STYLES['dyers']:
            # Scarves dry on a rail between two windows, in the colours of the day.
            count = max(int((length - 0.6) / 2.9), 1)
            middle = length * self.chance.randint(1, count - 1) / count if count > 1 else length - 0.75
            tints = self.chance.sample(('#46648F', '#B4533F', '#E0A63C', '#C86A8C', '#5E8F7A', '#EDE2CA'), 4)
            if not self.is_taken(middle, 0.75):
                put(middle - 0.66, middle + 0.66, 3.20, 3.25, 0.04, 0.09, TIMBER, 'Wood')
                for i, tint in enumerate(tints):
                    at = middle - 0.62 + 0.32 * i
                    put(at, at + 0.27, 3.23 - self.chance.uniform(0.42, 0.60), 3.23, 0.065, 0.065, tint, 'Cloth', top=0.92)
        if self.chance.random() < 0.7 and length > 4:
            self.pipe(0.28 if self.chance.random() < 0.5 else length - 0.28)

    def pipe(self, at):
        put = self.put
        put(at - 0.045, at + 0.045, 0.25, self.height - 0.5, 0.03, 0.12, '#8F8678')
        put(at - 0.11, at + 0.11, self.height - 0.66, self.height - 0.40, 0, 0.14, '#7E7668', top=1.3)
        put(at - 0.07, at + 0.07, 2.2, 2.26, 0, 0.135, '#6A645A')

    # What stands along the ground.

    def plain(self, at):
        """Calm, for the eye and for whoever aims; or with bills, above all tiles and mouldings."""
        if self.chance.random() < 0.45:
            low = max(self.style.foot[0] + 0.07, 1.38 if self.style.tiles else 0) + self.chance.uniform(0.10, 0.18)
            first, count = self.chance.randrange(3), self.chance.randint(1, 2)
            for i in range(count):
                middle = at + 0.72 * (i - (count - 1) / 2)
                self.put(middle - 0.32, middle + 0.32, low, low + 0.91, PAINT * 2, PAINT * 2, WHITE, 'Painting',
                         part=part_of(BILLS[(first + i) % 3]))

    def bricks(self, at):
        wide = self.chance.uniform(0.7, 1.1)
        foot = self.style.foot[0]
        show(self.put, at - wide, at + wide, foot, foot + wide * 1.7, PAINT * 2.6, 'Bricks')

    def door(self, at):
        """In a carved frame, with tiles on its step, a number and a lamp."""
        put, kind = self.put, self.style.doors[self.chance.randrange(len(self.style.doors))]
        show(put, at - 0.72, at + 0.72, 0, 2.80, 0.095, kind)
        for way in (-1, 1):
            put(*sorted((at + way * 0.70, at + way * 0.82)), 0, 2.80, 0, 0.13, FRAME, 'Stone')
        put(at - 0.90, at + 0.90, 2.80, 2.94, 0, 0.14, FRAME)
        x, z = self.place(at)
        x, z = x + self.out[0] * 0.32, z + self.out[1] * 0.32
        self.t.shape('Ornament', x - 0.70, x + 0.70, self.floor, self.floor, z - 0.175, z + 0.175, WHITE,
                     angles=(0, 90 * abs(self.out[0]), 0), part=inside('Stars', 0, 0, 0.25, 1))
        self.number(at + 1.02, 1.92), self.lamp(at - 1.08, 2.30)

    def number(self, at, y):
        digit = self.chance.randrange(10)
        self.put(at - 0.09, at + 0.09, y, y + 0.18, PAINT * 4, PAINT * 4, WHITE, 'Ornament',
                 part=inside('Numbers', digit % 2 / 2, digit // 2 / 5, digit % 2 / 2 + 0.5, digit // 2 / 5 + 0.2))

    def lamp(self, at, y):
        put = self.put
        put(at - 0.075, at + 0.075, y, y + 0.22, 0.03, 0.145, '#FFD58A50', 'Glass', top=0.8)
        put(at - 0.09, at + 0.09, y + 0.22, y + 0.30, 0.02, 0.15, IRON, top=0.4)

    def grille(self, at):
        """A window that nobody gets through."""
        put, low = self.put, 1.45
        put(at - 0.58, at + 0.58, low - 0.10, low, 0, 0.13, FRAME), put(at - 0.56, at + 0.56, low + 1.28, low + 1.40, 0, 0.10, FRAME)
        put(at - 0.54, at + 0.54, low, low + 1.28, PAINT * 3, PAINT * 3, FRAME)
        put(at - 0.44, at + 0.44, low, low + 1.28, PAINT * 5, PAINT * 5, WHITE, 'Ornament', part=inside('Lattice', 0, 0.31, 1, 1))

    def shop(self, at):
        """Open: shelves full of goods behind a counter, and a sign or an awning over them."""
        put, goods = self.put, self.style.goods[self.goods % len(self.style.goods)]
        self.goods += 1
        show(put, at - 1.05, at + 1.05, 0.72, 2.42, 0.012, goods)
        put(at - 1.05, at + 1.05, 0, 0.72, 0, 0.10, TIMBER, 'Wood'), put(at - 1.12, at + 1.12, 0.72, 0.79, 0, 0.145, '#B08457', 'Wood')
        for way in (-1, 1):
            put(*sorted((at + way * 1.03, at + way * 1.20)), 0, 2.42, 0, 0.13, FRAME, 'Stone')
        put(at - 1.28, at + 1.28, 2.42, 2.60, 0, 0.145, TIMBER, 'Wood')
        if self.goods % 2:
            self.t.canopy(put, at, 1.28, 2.62, ('#B4533F', '#4C8580', '#C99A48')[self.goods % 3])
        else:
            sign = ('SignPot', 'SignFish', 'SignPlain')[self.goods % 3]
            put(at - 0.72, at + 0.72, 2.30, 2.92, 0.145, 0.17, TIMBER, 'Wood')
            show(put, at - 0.72, at + 0.72, 2.30, 2.92, 0.17 + PAINT, sign)

    def rugs(self, at):
        """For sale."""
        for away, kind in ((-0.56, 'RugRed'), (0.56, 'RugTeal')):
            show(self.put, at + away - 0.48, at + away + 0.48, 0.45, 2.72, 0.03, kind)
        self.put(at - 1.15, at + 1.15, 2.71, 2.77, 0, 0.07, TIMBER, 'Wood')

    # What is above people's heads.

    def window(self, at, low):
        """Two bows on a column, over a sill."""
        put = self.put
        glazed(put, at, low, 0.62, 1.78)
        put(at - 0.72, at + 0.72, low - 0.11, low, 0, 0.17, FRAME), put(at - 0.62, at + 0.62, low - 0.18, low - 0.11, 0, 0.10, FRAME)
        if self.chance.random() < 0.35:
            plants.box_of_flowers(self.t, put, at - 0.55, at + 0.55, low, 0.14, 0.34)

    def shutters(self, at, low):
        """Of boards, open or closed against the heat."""
        put, tint = self.put, self.style.shutters
        put(at - 0.62, at + 0.62, low - 0.10, low, 0, 0.15, FRAME), put(at - 0.60, at + 0.60, low + 1.42, low + 1.56, 0, 0.11, FRAME)
        if self.chance.random() < 0.4:
            put(at - 0.50, at - 0.01, low, low + 1.42, 0, 0.05, tint, 'Wood')
            put(at + 0.01, at + 0.50, low, low + 1.42, 0, 0.05, tint, 'Wood')
            return
        put(at - 0.50, at + 0.50, low, low + 1.42, 0.012, 0.012, GLASS, 'Glass')
        put(at - 0.03, at + 0.03, low, low + 1.42, 0.02, 0.02, FRAME), put(at - 0.50, at + 0.50, low + 0.92, low + 0.97, 0.02, 0.02, FRAME)
        for way in (-1, 1):
            put(*sorted((at + way * 0.54, at + way * 1.02)), low - 0.02, low + 1.44, 0, 0.06, tint, 'Wood')

    def bay(self, at, low):
        """Of turned wood, hanging over the street on brackets, under a roof of its own."""
        put = self.put
        low -= 0.02
        put(at - 0.76, at + 0.76, low, low + 1.70, 0, 0.55, WHITE, 'Ornament', part=part_of('Lattice'))
        put(at - 0.84, at + 0.84, low - 0.12, low, 0, 0.62, TIMBER, 'Wood')
        put(at - 0.86, at + 0.86, low + 1.70, low + 1.80, 0, 0.66, TIMBER, 'Wood')
        put(at - 0.92, at + 0.92, low + 1.80, low + 2.06, 0, 0.74, ROOF, 'Tile', top=0.8, lean=-0.2)
        for away in (-0.62, 0, 0.62):
            put(at + away - 0.06, at + away + 0.06, low - 0.36, low - 0.12, 0, 0.30, darker(TIMBER, 0.85), 'Wood')

    def balcony(self, at, low):
        """Before a door to the roofs, with something green."""
        put = self.put
        glazed(put, at, low, 0.62, 1.80)
        put(at - 0.98, at + 0.98, low - 0.14, low, 0, 0.72, FRAME, 'Stone')
        for away in (-0.7, 0.7):
            put(at + away - 0.08, at + away + 0.08, low - 0.44, low - 0.14, 0, 0.42, FRAME, 'Stone')
        put(at - 0.95, at + 0.95, low, low + 0.62, 0.66, 0.70, WHITE, 'Ornament', part=inside('Lattice', 0, 0.03, 1, 0.30))
        put(at - 0.98, at + 0.98, low + 0.62, low + 0.68, 0.64, 0.72, TIMBER, 'Wood')
        for way in (-1, 1):
            put(*sorted((at + way * 0.91, at + way * 0.95)), low, low + 0.62, 0, 0.66, TIMBER, 'Wood')
        plants.box_of_flowers(self.t, put, at - 0.75, at + 0.75, low + 0.50, 0.70, 0.88)


def roof(t, x0, x1, z0, z1, height, colour=ROOF):
    """Four slopes of round tiles, whose ends are seen from below. What is solid of it are two slabs."""
    for more, low, high in ((0.35, 0.10, 0.34), (-0.9, 0.34, 0.62)):
        t.solids.append(('Tile', ((x0 + x1) / 2, height + (low + high) / 2, (z0 + z1) / 2),
                         (x1 - x0 + 2 * more, high - low, z1 - z0 + 2 * more), (0, 0, 0)))
    sides = x0 - 0.42, x1 + 0.42, z0 - 0.42, z1 + 0.42
    t.shape('Wood', sides[0], sides[1], height + 0.06, height + 0.12, sides[2], sides[3], '#9C7A58')
    wide, deep = sides[1] - sides[0], sides[3] - sides[2]
    rise = min(wide, deep) * 0.17
    t.shape('Tile', sides[0] + 0.03, sides[1] - 0.03, height + 0.30, height + 0.30 + rise, sides[2] + 0.03, sides[3] - 0.03, colour,
            top=(max(1 - min(wide, deep) / wide, 0.04), max(1 - min(wide, deep) / deep, 0.04)))
    for side in 'NSEW':
        length, put = t.face(side, *sides)
        run(put, 0, length, height + 0.08, height + 0.36, PAINT, 'Eaves')


def house(t, x0, x1, z0, z1, height, colour, fronts, tiled=False):
    """Walls with the front of a part of town on each side that people see: {'N': 'market'}."""
    t.box('Plaster', x0, x1, 0, height, z0, z1, colour)
    t.houses += 1
    for side, style in fronts.items():
        Front(t, side, (x0, x1, z0, z1), height, colour, style).dress(), grounds.blown(t, side, x0, x1, z0, z1)
    if tiled:
        roof(t, x0, x1, z0, z1, height)
