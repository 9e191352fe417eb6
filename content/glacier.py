"""A village below a glacier: three long lanes from end to end, where who looks along one first has the better of it.

South (-z) is where the attackers begin, north (+z) the defenders. Two ways through each row of houses join the lanes."""
import math
import random

import moving
from chalet import BEAM, WARM, Style, bridge, chalet, heart, lantern, roof
from cliffs import Hollow, cliff
from colours import blend
from maths import ramp
from mountain import ICE, SNOW, Village, rough, soft
from suns import GLACIER as SUN
from town import PAINT, PLANK

NAME = 'Glacier'
MODES = ['DeathMatch', 'Defuse', 'ArmsRace', 'RankedGame', 'CaptureTheFlag', 'SniperDuel', 'Rampage', 'SantaClaus']
EXTENT = 48
AREA = (-22, 22, -46, 46.4)
SKY = {
    'sky': '#88AADC', 'ground': '#C2CDE2', 'haze': '#DCDDE6', 'density': 0.20, 'hillColour': '#8E9BC0', 'hills': 0.16, 'sea': '#C9D8E2'
}
VIEW = (1.4, 2.9, -19.5), (-9, -4, 0)

SPAWNS = {'Tr': (-8, 8, -44.5, -37, 0), 'Ct': (-8, 8, 37, 44.5, 0)}
SHOPS = {'Tr': (-21, 21, -46, -32, 0), 'Ct': (-21, 21, 32, 46, 0)}
SITES = {'A': (-21.5, -11, 2, 14, 0), 'B': (11, 21.5, 0, 12, 0)}
FLAGS = {'Tr': ((-17.6, 0, -24.6), 0), 'Ct': ((16.8, 0, 24.6), 180)}

AMBIENT = 'LevelDefault'
AMBIENCE = [('Birds', (-17, 4, -24), (10, 8, 16)), ('Clock', (0, 3, 8), (8, 6, 6)), ('Building', (7.5, 2, 26), (7, 4, 8))]

ROCK = '#80838B'
RED, GREY, HONEY, DARK, PALE = '#A5493B', '#8A8F92', '#B98652', '#6B5140', '#D8D2C4'
BARN = Style('#A3473A', '#EFE6D6')
LODGE = Style('#A8744A', '#B23F35', lower='#EADFCB', logs=True)
INN = Style('#7A5640', '#3F7F6C', lower='#E4D3B4')
OLD = Style('#8C6E58', '#3F6288', logs=True)
SCHOOL = Style('#C9A15E', '#3F6288')
SHOP = Style('#6E8A94', '#EFE6D6')
HALL = Style('#8A5F42', '#4F7C4A', lower='#D9B8A0')
MILL = Style('#9A7048', '#B23F35', logs=True)
BRASS, IRON = '#D9A441', '#3A4148'


# What lies side by side in the two metres of the picture of tracks, from the left: where it ends; between which steps it can be cut; and
# how far before the foot of a bank nobody has left any. The third are the lines of sledges, which go on below the snow.
TRODDEN = (0.44, 0.25, 0.3), (0.84, 0.0, 0.9), (1.56, 0.0, -1.2), (2.0, 0.12, 0.5)


def tracks(t, x, z0, z1):
    """Where people walk and pull sledges: from z to z. What lies below banks of snow is left out."""
    banks = sorted(z for at, z, half, _ in BANKS if abs(x - at) < half + 1.5 and z0 < z < z1)
    # The picture begins at each even number.
    first = 2 * math.floor((x - 1) / 2)
    for start in (first, first + 2):
        near = 0
        for far, cut, before in TRODDEN:
            left, right, near = max(start + near, x - 1), min(start + far, x + 1), far
            if right - left < 0.05:
                continue
            parts, low = [], z0
            for z in banks:
                # A step is half a metre.
                parts.append((low, cut + math.floor((z - 2.1 - before - cut) * 2) / 2))
                low = cut + math.ceil((z + 2.1 + before - cut) * 2) / 2
            for low, high in (*parts, (low, z1)):
                # Banks may lie close together, or at the end.
                if high > low:
                    t.shape('Tracks', left, right, PAINT, PAINT, low, high, '#D3DDE8')


def hut(t, x0, x1, z0, z1, colour, awning):
    """Of the winter market: hearts of gingerbread hang over candles, between shutters. Nobody is there at this hour."""
    t.box('Wood', x0, x1, 0, 2.2, z0, z1, colour), roof(t, x0, x1, z0, z1, 2.2, 0.7, Style(colour, awning), 0.3, 0.26)
    t.snow_around(x0, x1, z0, z1, 0.5, 0.20)
    for side in 'SN':
        length, put = t.face(side, x0, x1, z0, z1)
        put(0.3, length - 0.3, 0.95, 1.05, 0, 0.3, PLANK, 'Wood')
        wide = (length - 0.6) / 6
        for at in (0.3, length - 0.3 - wide):
            put(at + 0.02, at + wide - 0.02, 1.1, 1.95, 0, 0.05, awning, 'Wood'), heart(put, at + wide / 2, 1.52, 0.30, 0.05 + PAINT, '#F1E6CF')
        low, high = 0.34 + wide, length - 0.34 - wide
        put(low, high, 1.08, 1.95, PAINT, PAINT, '#4A2F22'), put(low, high, 1.62, 1.95, PAINT * 2, PAINT * 2, '#FF932E90', 'Glass')
        put(low, high, 1.93, 2.0, 0, 0.06, BEAM, 'Wood')
        for i in range(7):
            at, down = low + (high - low) * (i + 0.5) / 7, 0.05 * (i % 2)
            put(at - 0.008, at + 0.008, 1.78 - down, 1.94, PAINT * 3, PAINT * 3, '#6B4A34')
            heart(put, at, 1.66 - down, 0.30, PAINT * 4, '#9A5A34'), heart(put, at, 1.66 - down, 0.20, PAINT * 5, ('#F6EBDD', '#6FA87C')[i % 2])
        for i in range(11):
            at, tall = low + (high - low) * (i + 0.5) / 11, (0.16, 0.24, 0.20)[i % 3]
            put(at - 0.045, at + 0.045, 1.06, 1.06 + tall, PAINT * 6, PAINT * 6, ('#E3C27A', '#F1E6CF', awning)[i % 3])
            put(at - 0.022, at + 0.022, 1.07 + tall, 1.14 + tall, PAINT * 6, PAINT * 6, '#FFC05010', 'Glass', top=0.2)


def pennants(t, a, b):
    """Small flags on a line over the street."""
    sag, count = 0.5, 13
    t.line(a, b, sag), t.hooks(a, b)
    for i in range(count):
        share = (i + 0.5) / count
        x, y, z = (a[k] + (b[k] - a[k]) * share for k in range(3))
        y -= sag * 4 * share * (1 - share) + 0.02
        t.shape('Plaster', x - 0.015, x + 0.015, y - 0.42, y, z, z, ('#C9503F', '#F1E6CF', '#3F7F94', '#E0B04A')[i % 4], top=(9, 1))


def clock(t, z, y, radius):
    """Its face, without numbers: ten past ten."""
    way = 1 if z > 0 else -1
    for layer, (inner, outer, tint) in enumerate(((0.99, 1.14, '#B98A3C'), (0.0, 1.0, '#F3EBD8'))):
        rows = [[(radius * r * math.sin(i * math.tau / 24), y + radius * r * math.cos(i * math.tau / 24), z + way * (0.05 - 0.01 * layer)) for i in range(25)] for r in (inner, outer)]
        t.lay('Plaster', rows, tint, (0, 0, way))
    z += way * 0.06
    for i in range(12):
        a, half = i * math.pi / 6, 0.055 if i % 3 else 0.085
        x, up = math.sin(a) * radius * 0.84, y + math.cos(a) * radius * 0.84
        t.shape('Plaster', x - half, x + half, up - 0.11, up + 0.11, z, z, IRON, angles=(0, 0, -i * 30))
    for turn, long_ in ((-60 * way, 0.66), (60 * way, 0.95)):
        a = math.radians(turn)
        x, up = math.sin(a) * long_ / 2, y + math.cos(a) * long_ / 2
        t.shape('Plaster', x - 0.05, x + 0.05, up - long_ / 2, up + long_ / 2, *sorted((z, z + way * 0.03)), '#A8432F', angles=(0, 0, -turn))


def clock_tower(t):
    """Over the middle of the street, seen from everywhere."""
    t.arch(-4.2, 4.2, -1.5, 1.5, 3.4, 5.2, ROCK)
    t.pillow(-4.1, 4.1, -1.5, 1.5, 5.42, 0.24)
    t.shape('Plaster', -1.9, 1.9, 5.2, 10.4, -1.7, 1.7, '#DCCDB4')
    for y, out in ((5.4, 0.12), (7.25, 0.06), (10.2, 0.15)):
        t.shape('Stone', -1.9 - out, 1.9 + out, y, y + 0.2, -1.7 - out, 1.7 + out, '#9A928C')
    for side in 'NSEW':
        length, put = t.face(side, -1.9, 1.9, -1.7, 1.7)
        middle = length / 2
        for i in range(9):
            for a in (0, length):
                wide = 0.5 if i % 2 else 0.3
                put(*sorted((a, a + (wide if a == 0 else -wide))), 5.62 + 0.52 * i, 6.08 + 0.52 * i, PAINT, PAINT, '#A39A93')
        if side in 'NS':
            clock(t, -1.74 if side == 'S' else 1.74, 8.75, 1.2)
        for a in (middle - 0.62, middle + 0.62) if side in 'NS' else (middle, ):
            put(a - 0.36, a + 0.36, 5.72, 6.92, 0, 0.05, '#9A928C'), put(a - 0.26, a + 0.26, 5.80, 6.74, 0.05 + PAINT, 0.05 + PAINT, WARM, 'Glass')
            put(a - 0.26, a + 0.26, 6.74, 6.98, 0.05 + PAINT, 0.05 + PAINT, WARM, 'Glass', top=0.4)
            put(a - 0.02, a + 0.02, 5.80, 6.95, 0.05 + PAINT * 2, 0.05 + PAINT * 2, IRON), put(a - 0.26, a + 0.26, 6.30, 6.34, 0.05 + PAINT * 2, 0.05 + PAINT * 2, IRON)
            put(a - 0.42, a + 0.42, 5.64, 5.80, 0, 0.16, SNOW, 'Snow', top=0.9)
    # An open belfry below a steep roof.
    for x in (-1.6, 1.6):
        for z in (-1.4, 1.4):
            t.box('Wood', x - 0.16, x + 0.16, 10.4, 12.0, z - 0.16, z + 0.16, DARK, False)
    t.shape('Plaster', -0.55, 0.55, 10.75, 11.6, -0.55, 0.55, BRASS, top=(0.5, 0.5))
    t.box('Wood', -2.2, 2.2, 12.0, 12.2, -2.0, 2.0, DARK, False)
    t.shape('Stone', -2.3, 2.3, 12.2, 13.1, -2.1, 2.1, '#4F6E7C', top=(0.6, 0.6))
    t.shape('Stone', -1.4, 1.4, 13.05, 17.2, -1.28, 1.28, '#4F6E7C', top=(0.02, 0.02))
    for x0, x1, lean in ((-2.34, -0.2, 0.40), (0.2, 2.34, -0.40)):
        t.shape('Snow', x0, x1, 12.2, 12.95, -2.14, 2.14, SNOW, top=(0.55, 0.6), lean=(lean, 0))
    t.box('Plaster', -0.05, 0.05, 17.0, 18.0, -0.05, 0.05, BRASS, False), t.box('Plaster', -0.05, 0.7, 17.5, 17.8, -0.02, 0.02, BRASS, False)


def cable_car(t):
    """Site A: a red cabin hangs at its station, and its cable goes up over the village."""
    x, z, y = -19.4, 9.4, 4.3
    red, cream = '#C23B2E', '#F1E6CF'
    t.shape('Plaster', x - 1.25, x + 1.25, y - 0.24, y, z - 1.75, z + 1.75, '#8B959E', top=(1.06, 1.06))
    # Whoever stands below it sees its floor: pale sheets between ribs, in a frame.
    t.shape('Plaster', x - 1.16, x + 1.16, y - 0.26, y - 0.24, z - 1.66, z + 1.66, '#E4EAF0')
    for a, b, c, d in ((-1.25, 1.25, -1.75, -1.63), (-1.25, 1.25, 1.63, 1.75), (-1.25, -1.13, -1.63, 1.63), (1.13, 1.25, -1.63, 1.63),
                       *((-1.13, 1.13, at - 0.04, at + 0.04) for at in (-0.98, -0.33, 0.33, 0.98))):
        t.shape('Plaster', x + a, x + b, y - 0.30, y - 0.24, z + c, z + d, red if abs(c) > 1.6 or abs(a) != 1.13 else '#8B959E')
    t.box('Plaster', x - 1.35, x + 1.35, y, y + 0.95, z - 1.85, z + 1.85, red, False)
    t.box('Plaster', x - 1.37, x + 1.37, y + 0.62, y + 0.74, z - 1.87, z + 1.87, cream, False)
    t.shape('Glass', x - 1.30, x + 1.30, y + 0.95, y + 2.0, z - 1.80, z + 1.80, WARM, top=(0.94, 0.95))
    for dx in (-1.26, 1.26):
        for dz in (-1.76, -0.6, 0.6, 1.76):
            t.box('Plaster', x + dx - 0.06, x + dx + 0.06, y + 0.9, y + 2.05, z + dz - 0.06, z + dz + 0.06, red, False)
    t.shape('Plaster', x - 1.38, x + 1.38, y + 2.0, y + 2.35, z - 1.9, z + 1.9, red, top=(0.8, 0.85))
    t.shape('Snow', x - 1.2, x + 1.2, y + 2.32, y + 2.55, z - 1.7, z + 1.7, SNOW, top=(0.75, 0.8))
    t.box('Plaster', x - 0.09, x + 0.09, y + 2.3, y + 4.1, z - 0.09, z + 0.09, IRON, False)
    t.box('Plaster', x - 0.8, x + 0.8, y + 4.0, y + 4.25, z - 0.14, z + 0.14, IRON, False)
    # Masts on the rock and on the roofs carry its cables.
    masts = ((-24.5, 10.6), (-7.4, 12.0), (7.4, 13.4), (24.5, 17.0))
    for (a, low), (b, high) in zip(masts, masts[1:]):
        for dz in (-0.35, 0.35):
            t.line((a, low, z + dz), (b, high, z + dz), 2.6 if a < -20 else 0.7, IRON, 5)
    for at, top in masts:
        for dz in (-0.5, 0.5):
            t.shape('Plaster', at - 0.14, at + 0.14, 5.6, top + 0.2, z + dz - 0.14, z + dz + 0.14, IRON, lean=(0, -dz * 0.5))
        t.box('Plaster', at - 0.12, at + 0.12, top, top + 0.22, z - 1.0, z + 1.0, IRON, False)
        for y in (7.4, 9.4):
            t.box('Plaster', at - 0.08, at + 0.08, y, y + 0.14, z - 0.5, z + 0.5, IRON, False)


def station(t):
    """On the rock over the terrace, where the cabin docks: higher than anybody reaches."""
    x0, x1, z0, z1, low = -26.0, -21.9, 6.6, 12.2, 3.5
    t.shape('Wood', x0, x1, low, low + 3.4, z0, z1, '#8C6E58'), t.shape('Stone', x0, x1 + 0.04, low - 0.6, low + 0.7, z0 - 0.04, z1 + 0.04, ROCK)
    roof(t, x0, x1, z0, z1, low + 3.4, 1.5, Style('#8C6E58', RED), 0.7, 0.42)
    length, put = t.face('E', x0, x1, z0, z1)
    panels = len(t.panels)
    put(1.25, length - 1.25, low + 0.7, low + 2.9, PAINT, PAINT, WARM, 'Glass')
    for a in (1.15, length / 2 - 0.06, length - 1.27):
        put(a, a + 0.12, low + 0.6, low + 3.0, 0, 0.10, BEAM, 'Wood')
    put(1.0, length - 1.0, low + 2.9, low + 3.1, 0, 0.14, BEAM, 'Wood'), put(0.3, length - 0.3, low + 0.52, low + 0.70, 0, 0.6, BEAM, 'Wood')
    put(0.3, length - 0.3, low + 0.70, low + 0.80, 0.05, 0.62, SNOW, 'Snow')
    for a in (0.6, length / 2, length - 0.6):
        put(a - 0.08, a + 0.08, low - 0.5, low + 0.52, 0, 0.12, BEAM, 'Wood', lean=0.3)
    lantern(put, 0.62, low + 1.7), lantern(put, length - 0.62, low + 1.7)
    del t.panels[panels:]


def mill_wheel(t):
    """Site B: frozen fast where the stream passes the mill."""
    x, y, z, radius = 20.1, 2.15, 2.72, 1.95
    for i in range(12):
        a = i * math.pi / 6
        for reach, long_, high, deep, colour in ((radius, 1.06, 0.20, 0.72, DARK), (radius * 0.62, 0.68, 0.12, 0.66, '#7A5A40')):
            cx, cy = x + math.sin(a) * reach, y + math.cos(a) * reach
            t.shape('Wood', cx - long_ / 2, cx + long_ / 2, cy - high / 2, cy + high / 2, z - deep / 2, z + deep / 2, colour, angles=(0, 0, -i * 30))
        cx, cy = x + math.sin(a + 0.26) * (radius - 0.2), y + math.cos(a + 0.26) * (radius - 0.2)
        t.shape('Wood', cx - 0.04, cx + 0.04, cy - 0.36, cy + 0.36, z - 0.30, z + 0.30, PLANK, angles=(0, 0, -i * 30 - 15))
    for i in range(3):
        t.shape('Wood', x - 0.09, x + 0.09, y - radius, y + radius, z - 0.34, z + 0.34, '#8A6748', angles=(0, 0, i * 60))
    t.shape('Plaster', x - 0.26, x + 0.26, y - 0.26, y + 0.26, z - 0.48, z + 0.5, IRON, angles=(0, 0, 45))
    t.solids.append(('Wood', (x, y, z), (radius * 1.9, radius * 2, 0.7), (0, 0, 0)))
    # The gutter that fed it, and what has run over.
    t.box('Wood', 17.6, 22, 4.3, 4.45, 2.3, 3.15, PLANK, False), t.box('Wood', 17.6, 22, 4.45, 4.7, 2.24, 2.32, PLANK, False)
    for i in range(16):
        a, long_ = 17.7 + 3.9 * t.chance.random(), 0.5 + 1.6 * t.chance.random()**2
        t.shape('Glass', a - 0.03, a + 0.03, 4.35 - long_, 4.35, 2.28, 2.28, '#A6D2E8', top=(5, 3))
    t.shape('Ice', 17.9, 22.0, -0.1, 0.75, 1.7, 3.1, ICE, top=(0.7, 0.5), lean=(0, 0.3))


def mine(t, x, z):
    """The attackers begin in its quarry. Rails come out of the rock, and buckets hang over the yard."""
    # It goes some way in, where the next frames are, and the last lamp.
    for i, tint in enumerate(('#4A382C', '#33271F')):
        back = z - 0.95 * (i + 1)
        for way in (-1, 1):
            t.shape('Wood', x + way * 1.14 - 0.12, x + way * 1.14 + 0.12, 0, 2.4, back - 0.1, back + 0.1, tint, lean=(-way * 0.08, 0))
        t.shape('Wood', x - 1.3, x + 1.3, 2.3, 2.55, back - 0.1, back + 0.1, tint)
    t.shape('Glass', x + 0.62, x + 0.76, 1.85, 2.10, z - 1.75, z - 1.63, WARM, top=(0.8, 0.8))
    t.shape('Wood', x - 1.45, x + 1.45, 2.6, 4.1, z - 0.12, z, DARK)
    for way in (-1, 1):
        t.shape('Wood', x + way * 1.36 - 0.17, x + way * 1.36 + 0.17, 0, 2.62, z - 0.2, z + 0.26, DARK, lean=(-way * 0.10, 0))
        t.shape('Wood', x + way * 0.75 - 0.5, x + way * 0.75 + 0.5, 2.10, 2.30, z, z + 0.14, DARK, angles=(0, 0, -way * 42))
        t.shape('Plaster', x + way * 1.30 - 0.10, x + way * 1.30 + 0.10, 1.95, 2.02, z + 0.2, z + 0.40, IRON)
        t.shape('Glass', x + way * 1.30 - 0.07, x + way * 1.30 + 0.07, 1.68, 1.95, z + 0.28, z + 0.40, WARM, top=(0.8, 0.8))
    t.shape('Wood', x - 1.85, x + 1.85, 2.55, 2.95, z - 0.2, z + 0.32, '#7A5A40'), t.shape('Snow', x - 1.8, x + 1.8, 2.93, 3.25, z - 0.3, z + 0.34, SNOW, top=(0.88, 0.5))
    # Crossed hammers on a board.
    t.shape('Wood', x - 0.62, x + 0.62, 3.15, 4.15, z + 0.05, z + 0.12, RED)
    for turn in (-45, 45):
        t.shape('Plaster', x - 0.05, x + 0.05, 3.25, 4.05, z + 0.12 + PAINT, z + 0.12 + PAINT, '#F1E6CF', angles=(0, 0, turn))
        t.shape('Plaster', x - turn / 170 - 0.17, x - turn / 170 + 0.17, 3.80, 3.94, z + 0.12 + PAINT * 2, z + 0.12 + PAINT * 2, '#F1E6CF', angles=(0, 0, turn))
    for i in range(14):
        t.shape('Wood', x - 0.62, x + 0.62, PAINT, PAINT, z + 0.35 + 0.62 * i, z + 0.57 + 0.62 * i, DARK, angles=(0, 7 * t.chance.random() - 3.5, 0))
    for way in (-0.40, 0.40):
        t.shape('Plaster', x + way - 0.035, x + way + 0.035, 0, 0.05, z - 2.6, z + 8.9, '#6E7880')
    # Up to the sorting house, with what has been dug.
    a, b, sag = (x + 6.0, 10.2, z - 3.5), (-24.8, 10.8, -38.0), 1.2
    t.line(a, b, sag, IRON, 6)
    for px, py, pz in (a, b):
        # It runs over a beam on two posts, which stand on the rock.
        t.shape('Wood', px - 0.12, px + 0.12, py - 0.1, py + 0.16, pz - 0.8, pz + 0.8, DARK)
        for dz in (-0.55, 0.55):
            t.shape('Wood', px - 0.11, px + 0.11, 5.5, py - 0.05, pz + dz - 0.11, pz + dz + 0.11, DARK, lean=(0, -dz * 0.4))
    for share in (0.2, 0.52, 0.84):
        px, py, pz = (a[k] + (b[k] - a[k]) * share for k in range(3))
        py -= sag * 4 * share * (1 - share)
        t.shape('Plaster', px - 0.04, px + 0.04, py - 0.9, py, pz - 0.04, pz + 0.04, IRON)
        t.shape('Plaster', px - 0.42, px + 0.42, py - 1.65, py - 0.85, pz - 0.36, pz + 0.36, RED, top=(1.35, 1.35))
        t.shape('Rock', px - 0.5, px + 0.5, py - 0.9, py - 0.65, pz - 0.42, pz + 0.42, ROCK, top=(0.4, 0.4))


def cart(t, x, z, turn):
    """Full of ore, as high and wide as a crate."""
    t.solids.append(('Crate', (x, 0.65, z), (1.3, 1.3, 1.3), (0, turn, 0)))
    angles = (0, turn, 0)
    t.shape('Plaster', x - 0.46, x + 0.46, 0.28, 1.06, z - 0.62, z + 0.62, '#59636B', top=(1.38, 1.04), angles=angles)
    t.shape('Plaster', x - 0.67, x + 0.67, 1.02, 1.12, z - 0.67, z + 0.67, RED, angles=angles)
    t.shape('Rock', x - 0.60, x + 0.60, 1.06, 1.36, z - 0.60, z + 0.60, ROCK, top=(0.45, 0.5), angles=angles)
    for dx in (-0.48, 0.48):
        for dz in (-0.36, 0.36):
            for spin in (0, 45):
                px, pz = x + dx * math.cos(math.radians(turn)) + dz * math.sin(math.radians(turn)), z + dz * math.cos(math.radians(turn)) - dx * math.sin(math.radians(turn))
                t.shape('Plaster', px - 0.05, px + 0.05, 0.02, 0.36, pz - 0.17, pz + 0.17, IRON, angles=(spin, turn, 0))


# Where the rock around the level is solid, along a side: the middle, width, depth and height of each piece.
CLIFFS = (
    ('W', ((-52.0223, 3.9554, 8.2772, 5.05), (-48.1602, 3.7689, 8.0625, 6.2168), (-43.7821, 4.9873, 8.0707, 7.5736),
          (-39.4186, 3.7397, 8.1047, 6.857), (-35.6112, 3.8749, 8.6298, 7.4775), (-30.6715, 6.0046, 8.5669, 5.0901),
          (-24.7451, 5.8482, 8.3804, 4.9932), (-19.9388, 3.7643, 8.346, 5.1953), (-15.3973, 5.3187, 8.0578, 5.1448),
          (-10.0573, 5.3613, 8.4325, 7.0724), (-4.8106, 5.1322, 8.0639, 5.7085), (0.2514, 4.9919, 8.5066, 6.9104),
          (4.9545, 4.4143, 8.5836, 7.3946), (10.2151, 6.1071, 8.0817, 6.9196), (16.2879, 6.0384, 8.1932, 7.6603),
          (21.0282, 3.4423, 8.1255, 7.3924), (24.7306, 3.9625, 8.1362, 6.5325), (29.0825, 4.7413, 8.3689, 7.7923),
          (34.4518, 5.9974, 8.6592, 4.9787), (40.579, 6.257, 8.1414, 7.3029), (46.1657, 4.9164, 8.4374, 5.5049),
          (51.3119, 5.3761, 8.0018, 7.4564))),
    ('E', ((-51.9424, 4.1151, 8.3196, 4.5534), (-47.7485, 4.2727, 8.6145, 4.2995), (-42.7457, 5.7331, 8.6501, 6.916),
          (-37.0022, 5.754, 8.4298, 4.3767), (-32.413, 3.4243, 8.4476, 6.5813), (-28.7983, 3.8051, 8.3785, 6.677),
          (-24.4739, 4.8438, 8.3145, 6.4972), (-19.3752, 5.3534, 8.6229, 4.354), (-13.872, 5.653, 8.4363, 4.6147),
          (-8.8997, 4.2917, 8.2709, 4.9164), (-3.7786, 5.9505, 8.207, 6.1553), (1.9954, 5.5974, 8.179, 6.686),
          (6.6056, 3.623, 8.2098, 5.7284), (11.2005, 5.5668, 8.0645, 6.5034), (16.8428, 5.7178, 8.2907, 4.3878),
          (22.4554, 5.5074, 8.5644, 6.051), (27.5869, 4.7556, 8.1348, 6.2476), (33.1127, 6.2959, 8.1467, 6.3188),
          (39.3963, 6.2714, 8.4739, 6.251), (44.1486, 3.2331, 8.0658, 4.5276), (48.1464, 4.7626, 8.0393, 4.6829),
          (52.2639, 3.4723, 8.2585, 4.4786))),
    ('S', ((-18.8833, 6.2334, 8.473, 6.7212), (-12.8433, 5.8466, 8.4989, 4.4645), (-7.2084, 5.4232, 8.1591, 4.8827),
          (-2.4314, 4.1307, 8.1274, 5.1854), (1.5359, 3.8039, 8.4039, 4.7408), (6.4315, 5.9873, 8.255, 4.5526),
          (11.6513, 4.4522, 8.654, 6.5827), (16.1175, 4.4803, 8.5723, 4.7123), (20.1788, 3.6423, 8.3714, 6.7152))),
    ('N', ((-19.3525, 5.295, 8.0456, 6.0306), (-15.022, 3.3659, 8.3103, 7.9673), (-11.1695, 4.339, 8.6143, 5.6499))),
    ('N', ((10.7431, 3.4861, 8.6377, 5.9599), (15.3946, 5.817, 8.3842, 5.2876), (20.1515, 3.6969, 8.2392, 6.3028)))
)

# Streams that have frozen on their way down: the middle of each, its width and top, and how far it hangs out.
FALLS = {'W': ((-12.6, 3.4, 7.4, 0.5), (19.2, 2.6, 8.0, 0.25)), 'E': ((-20.8, 3.2, 6.0, 0.7), (14.2, 2.8, 7.0, 0.4))}

# Where the rock gives way to the mine, and to the station of the cable car.
HOLLOWS = {'S': [Hollow(10.8, 2.6, -1, 3.05, 2.9)], 'W': [Hollow(9.4, 6.2, 2.9, 99, 0.05, 0.15)]}


def ice_wall(t):
    """The glacier ends behind the defenders: a blue wall with a cave, out of which light comes."""
    rows, tints = [], []
    for j in range(12):
        row, tint = [], []
        for i in range(33):
            x = -12.6 + 0.7875 * i
            # It goes down behind the rock on both sides.
            high = (12.2 + 2.2 * rough(x * 0.35) + 1.2 * abs(soft(x * 0.9, 3))) * (1 - 0.65 * ramp(abs(x), 7.0, 12.6))
            share = min(j / 8, 1)
            y = high * share - 0.1
            fin = abs(soft(x * 0.55 + 0.25 * soft(y * 0.4, 2), y * 0.06 + 7))
            crack = ramp(fin, 0.16, 0.0)
            cave = max(1 - ((x - 2.2) / 3.6)**2 - (y / 4.6)**2, 0)**0.5
            z = 49.6 - 2.2 * fin + 1.6 * crack + 0.35 * rough(x * 0.8, y * 0.7) + 7 * cave - 1.0 * share**3 + 2.4 * max(j - 8, 0)
            row.append((x, y + 0.5 * max(j - 8, 0), z))
            layer = 0.14 * soft(y * 1.3 + 0.12 * x, 5)
            blue = blend('#BFE4F6', '#2C8CCB', 0.25 + 0.55 * crack + 0.45 * (1 - fin) * (1 - share * 0.6) + layer)
            tint.append(blend(blend(blue, '#1E6FA6', cave * 0.9), SNOW, ramp(j, 7, 9)))
        rows.append(row), tints.append(tint)
    t.lay('Ice', rows, tints, (0, 0, -1), 0.35)
    # What shines at the end of the cave.
    rows, tints = [], []
    for j in range(6):
        rows.append([(2.2 + 3.0 * (i / 6 * 2 - 1) * (1 - 0.10 * j), 3.9 * j / 5 * (1 - 0.45 * (i / 6 * 2 - 1)**2) - 0.1, 54.2) for i in range(7)])
        tints.append([blend('#A9F0FF30', '#1C6C9E90', ramp(math.hypot(i / 6 * 2 - 1, j / 5), 0.1, 1.0)) for i in range(7)])
    t.lay('Glass', rows, tints, (0, 0, -1))


# What stands across the ways: the middle, half the width and the height of each. Some has been heaped up of snow, some built of ice.
HEAPS = tuple((x, z, 1.8, 2.0) for x, z in ((-16, -34.4), (16, -34.4), (-16, 34.4), (16, 34.4), (-19.4, 27.4), (19.6, -19.4), (12.4, -27.4)))
WALLS = (0, -34.4, 3.6, 1.66), (0, 34.4, 3.6, 1.66), *((x, z, 1.8, 2.0) for x, z in ((-17.2, -7.0), (-15.0, 20.4), (12.8, -7.4), (19.8, 27.6)))
BANKS = HEAPS + WALLS


def ice_blocks(t, x, z, half, high):
    """A wall of blocks that have been cut out of the glacier, bluer below, with snow between and on them."""
    t.solids.append(('Ground', (x, high / 2, z), (half * 2, high, 1.3), (0, 0, 0)))
    t.shape('Snow', x - half + 0.04, x + half - 0.04, 0, high - 0.06, z - 0.57, z + 0.57, SNOW)
    chance, rows, across = random.Random(round(x * 10 + z)), round(high / 0.56), round(half / 0.6)
    for row in range(rows):
        joints = [0, *((i + 0.5 * (row % 2) + chance.uniform(-0.2, 0.2)) / across for i in range(1 - row % 2, across)), 1]
        for a, b in zip(joints, joints[1:]):
            near, far = (0.65 - chance.uniform(0, 0.04) for _ in (0, 1))
            t.shape('Ice', x - half + 2 * half * a + 0.015, x - half + 2 * half * b - 0.015, high * row / rows + 0.01, high * (row + 1) / rows - 0.02,
                    z - near, z + far, blend('#83BFDD', '#C9E6F2', (row + chance.random()) / rows), top=(0.98, 0.99))
    t.pillow(x - half, x + half, z - 0.62, z + 0.62, high - 0.04, 0.12)
    t.snow_around(x - half, x + half, z - 0.62, z + 0.62, 0.8, 0.24)


def thin(share):
    """The colour of snow of which the wind has left so much."""
    return SNOW + '%02X' % round(255 * share)


def stream(t):
    """Frozen, in the east, between low banks: it comes out from under the snow, and ends there."""
    t.box('Ice', 14.5, 19.0, 0, 0.02, -38, 38, '#9CCBE0')
    rows, tints = [], []
    for i in range(31):
        z = -40 + 80 * i / 30
        # From the ground over one bank to the other: how high, and how much snow there is.
        left, right, open_ = 15.1 + 0.6 * soft(z * 0.22, 3), 18.6 + 0.6 * soft(z * 0.19, 8), ramp(40 - abs(z), 0.5, 3.5)
        across = ((left - 1.5, 0.003, 1), (left - 0.7, 0.12, 1), (left, 0.06, 0.85), (left + 0.9, 0.03, 0.28), ((left + right) / 2, 0.03, 0.12), (right - 0.9, 0.03, 0.28),
                  (right, 0.06, 0.85), (right + 0.9, 0.12, 1), (right + 2.0, 0.003, 1))
        # Around banks there is more.
        heaped = [max(ramp(math.hypot(max(abs(x - at) - half, 0), z - deep), 2.3, 0.9) for at, deep, half, _ in BANKS) for x, _, _ in across]
        rows.append([(x, y, z) for x, y, _ in across]), tints.append([thin(max(1 + (share - 1) * open_, more)) for (_, _, share), more in zip(across, heaped)])
    t.lay('Drift', rows, tints)


def plan():
    t = Village()
    t.crates = 'Rope', 'Iron', 'Brace', 'Rope'
    t.solids.append(('Ground', (0, -0.5, -3.4), (60, 1, 101.2), (0, 0, 0)))
    t.shape('Snow', -30, 30, -1, 0, -54, 47.2, SNOW)
    # Trodden paths, and the frozen stream in the east.
    for x, z0, z1 in ((-1, -43, 43), (1, -43, -25), (1, -23, -5), (1, 15.5, 25), (-15, -40, -16), (-17, -14, 2), (-15, 20.5, 40), (13, -38, -28), (13, -26, -14),
                      (12.8, -10, 2), (13, 18, 40)):
        tracks(t, x, z0, z1)
    stream(t)
    for side, pieces in CLIFFS:
        falls = FALLS.get(side, ())
        hollows = [Hollow(at, wide + 0.6, 0, 99, 0.45 - out, 0.2) for at, wide, _, out in falls] + HOLLOWS.get(side, [])
        crags = cliff(t, side, 22 if side in 'WE' else 46, pieces, hollows)
        for fall in falls:
            t.ice_fall(side, 22, *fall)
        # Firs look over the rock, too high up for anybody to walk into.
        for i, crag in enumerate(crags[3:-3:2] if side in 'WE' else ()):
            s, way = crag.middle + soft(i * 1.7, ord(side)), 1 if side == 'E' else -1
            # Not in frozen streams.
            if all(abs(s - at) > 4 for at, *_ in falls):
                y, back = crag.crest(s)
                t.fir(way * (22 + back), s, y - 0.9, 40 * i, 1.0 + 0.25 * soft(i * 2.3, way), far=True)
    ice_wall(t)
    t.peaks()
    t.box('Stone', -9, 9, 0, 0.8, 46.4, 47.0, ROCK), t.pillow(-9, 9, 46.4, 47.0, 0.8, 0.2)

    # The western row, with ways through at -12 and 6, and the eastern one, at -18 and 4.
    chimneys = [
        chalet(t, -11, -4, -30, -21.4, 5.2, BARN, plain='N'), chalet(t, -10.4, -4, -21.4, -12, 6.4, LODGE, 'E', 'S'),
        chalet(t, -11, -4, -8.4, 6, 5.6, SHOP, 'W'),
        chalet(t, -11, -4.4, 9.6, 19, 6.2, INN, 'E', 'N'), chalet(t, -10.6, -4, 19, 29, 5.0, BARN, plain='S'),
        chalet(t, 4, 10.6, -30, -18, 5.8, INN, 'SW'), chalet(t, 4, 11, -14.4, -5, 6.6, OLD, 'E', 'N'),
        chalet(t, 4.4, 11, -5, 4, 5.0, BARN, plain='S'),
        chalet(t, 4, 11, 7.6, 17.4, 5.6, SCHOOL, plain='N'), chalet(t, 4, 10.4, 17.4, 29, 6.4, HALL, 'WN', 'S')
    ]
    # Not everybody is at home.
    t.moving = [({**moving.smoke(at, 0.7, '#D5D8E2'), 'name': 'Smoke%d' % i}, (-1, 0, -1), (12, 12, 12)) for i, at in enumerate(chimneys[::2])]
    clock_tower(t)
    # Bridges between the rows.
    bridge(t, -11, -4, -12, -8.4, 2.9), bridge(t, 4, 11, 4, 7.6, 2.9)

    # A pond before the defenders, swept for skaters.
    t.patch('Ice', -6.8, 0.4, 36.95, 40.85, ICE, 3)
    rows, tints = [], []
    for away, y, share in ((0.70, 0.012, 0), (0.95, 0.03, 0.6), (1.25, 0.10, 1), (1.7, 0.003, 1)):
        turns = [math.tau * i / 26 for i in range(27)]
        reach = [away * (1 + 0.13 * soft(3 * math.sin(a) + 9, 3 * math.cos(a))) for a in turns]
        rows.append([(-3.2 + 3.3 * r * math.sin(a), y, 38.9 + 1.75 * r * math.cos(a)) for a, r in zip(turns, reach)])
        tints.append([thin(share)] * 27)
    t.lay('Drift', rows, tints)

    # The street: the huts of a market, so that nobody looks along it from end to end.
    hut(t, -4, 0.3, -25.0, -23.0, GREY, RED), hut(t, -0.3, 4, -5.2, -3.2, HONEY, '#3F6288')
    hut(t, -4, 0.3, 13.4, 15.4, PALE, '#4F7C6C'), hut(t, -0.3, 4, 25.6, 27.6, HONEY, RED)
    t.box('Stone', -1.0, 1.0, 0, 0.9, 8.8, 10.8, ROCK), t.pillow(-1.0, 1.0, 8.8, 10.8, 0.9, 0.24)
    t.crate(-3.3, -15.2, 1.3), t.crate(3.0, -25.6, 1.4, turn=6), t.crate(3.3, 21.4, 1.3), t.crate(-3.2, 30.6, 1.2, turn=9)
    t.solids.append(('Wood', (3.1, 0.5, -8.4), (1.8, 1.0, 2.4), (0, 0, 0))), t.shape('Stack', 2.2, 4.0, 0, 1.0, -9.6, -7.2, '#D9AE7C'), t.pillow(2.2, 4.0, -9.6, -7.2, 1.0, 0.16)

    # The western lane climbs to a terrace: site A.
    t.box('Stone', -22, -17.4, 0, 1.0, 5.5, 14, ROCK), t.shape('Snow', -22, -17.4, 1.0, 1.04, 5.5, 14, SNOW)
    t.steps(-22, -19.4, 3.5, 5.5, 1.0, 'N', ROCK), t.steps(-17.4, -15.4, 10.4, 13.0, 1.0, 'W', ROCK)
    t.crate(-19.2, 7.4, 1.4, 1.0), t.crate(-13.0, 5.2, 1.5), t.crate(-13.1, 5.2, 1.0, 1.5, 16), t.crate(-12.2, 11.6, 1.4, turn=8)
    t.wall(-17.0, -13.4, -20.4, -20.0, 1.05, ROCK), t.wall(-21.9, -18.8, -8.4, -8.0, 1.05, ROCK)
    for z in (12.4, 13.6):
        t.box('Wood', -20.9, -20.78, 1.0, 4.2, z - 0.06, z + 0.06, PLANK, False)
    t.crate(-12.2, -27.2, 1.4), t.crate(-20.8, 22.4, 1.4), t.crate(-12.4, 27.4, 1.3, turn=12)
    cable_car(t), station(t)

    # The eastern lane follows the stream to the mill: site B.
    chalet(t, 18.2, 22, 3.2, 8.8, 4.4, MILL, plain='E')
    mill_wheel(t)
    t.box('Wood', 13.0, 18.2, 0, 0.95, 8.2, 8.6, PLANK), t.crate(11.8, 2.4, 1.5), t.crate(13.2, 2.2, 1.2, turn=10)
    t.crate(15.6, 5.4, 1.4), t.crate(20.4, 11.0, 1.4), t.crate(12.3, 10.8, 1.3, turn=-8)
    t.wall(11.6, 15.0, -12.2, -11.8, 1.05, ROCK), t.wall(18.0, 21.9, -24.4, -24.0, 1.05, ROCK)
    t.crate(20.6, -33.0, 1.4), t.crate(12.4, 24.6, 1.4), t.crate(20.9, 20.6, 1.3, turn=14)

    # They keep the yards out of sight, but not the village and its tower, and end the view along the lanes.
    for heap in HEAPS:
        t.bank(*heap)
    for wall in WALLS:
        ice_blocks(t, *wall)
    for x, z in ((-12.2, -15.4), (-13.2, -1.8), (13.0, 16.0)):
        t.firewood(x, z, 1.8, 2.0)
    t.crate(-10.4, -41.6, 1.4), cart(t, 10.8, -40.2, 7), mine(t, 10.8, -45.34), t.crate(-11.0, 41.0, 1.3, turn=11), t.crate(11.4, 40.4, 1.5)

    red, blue, dark = '#A8432F', '#2F5F7F', '#5E2219'
    t.sign('A', 'E', -18.03, 4.78, 9.4, 0.62), t.sign('A', 'E', -20.9, 3.5, 13.0, 1.1, board=red), t.sign('B', 'W', 18.2, 2.9, 6.0, 0.9, board=blue)
    t.sign('B', 'S', 20.1, 5.25, 2.55, 0.95, board=blue)
    # Between the storeys, or on the rails of balconies.
    for text, side, x, y, z, way, size, tint in (('A', 'S', -7.5, 2.86, -30.0, '<', 0.54, dark), ('B', 'S', 7.3, 3.72, -30.80, '>', 0.66, blue),
                                                 ('A', 'N', -7.3, 2.86, 29.0, '>', 0.54, dark), ('B', 'N', 7.2, 3.72, 29.80, '<', 0.66, blue)):
        for i, part in enumerate((way, text) if way == '<' else (text, way)):
            t.sign(part, side, x + (i - 0.5) * 1.44 * size * (1 if side == 'S' else -1), y, z, size, board=tint)
    for a, b in (((-4, 5.0, -3), (4, 4.6, -2)), ((-4.4, 5.6, 12.5), (4, 5.2, 13.5))):
        t.line(a, b, 0.5, lamps=14), t.hooks(a, b)
    pennants(t, (-4, 4.6, -24), (4, 5.2, -23)), pennants(t, (-4, 4.6, 22), (4, 5.4, 23))
    for x, z, turn, size in ((-20.6, -31.0, 0, 1.25), (-20.9, -15.6, 40, 1.0), (-20.9, 0.4, 80, 0.9), (-20.8, 30.4, 20, 1.2),
                             (20.8, -16.4, 10, 1.1), (21.0, -6.0, 65, 1.0), (20.8, 32.4, 30, 1.25), (12.2, -28.8, 90, 0.95),
                             (-14.0, -43.8, 15, 1.3), (15.8, -43.4, 50, 1.2), (-15.4, 43.6, 70, 1.2), (16.4, 43.2, 5, 1.3)):
        t.prop('Pine', x, z, turn=turn, scale=size, solid=(0.2, 4.0))
    for x, z, turn in ((-19.0, -19.0, 0), (-18.6, 17.4, 0), (15.6, -2.4, 0), (16.2, 16.6, 0), (0.2, -19.4, 0), (1.6, 25.8, 0)):
        t.prop('SnowBags', x, z, 0, turn, solid=(0.8, 0.7))
    for x, z in ((-11.9, -18.0), (11.8, -21.6), (-3.6, 12.4), (3.6, 14.4), (17.6, 4.0)):
        t.prop('Drum', x, z, turn=x * 40, solid=(0.3, 0.95))
    for x, z in ((-3.5, -6.2), (3.5, 3.2), (-3.6, 18.6), (3.6, -19.2)):
        t.prop('StreetLamp', x, z, turn=0 if x < 0 else 180, solid=(0.1, 3.4))
    return t
