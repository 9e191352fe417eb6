"""A village below a glacier: three long lanes from end to end, where who looks along one first has the better of it.

South (-z) is where the attackers begin, north (+z) the defenders. Two ways through each row of houses join the lanes."""
import math

from mountain import BANK_SCALE, Village
from town import LIT, PAINT, PLANK

NAME = 'Glacier'
MODES = ['DeathMatch', 'Defuse', 'ArmsRace', 'RankedGame', 'CaptureTheFlag', 'SniperDuel', 'Rampage', 'SantaClaus']
EXTENT = 48
AREA = (-22, 22, -46, 46.4)
SUN = {'angles': (38, 204, 0), 'colour': '#FFE0B8', 'intensity': 1.6}
SKY = {
    'sky': '#9AB6DA', 'ground': '#AEBBCB', 'haze': '#D8E3EC', 'density': 0.45, 'hillColour': '#7F96AC', 'hills': 0.62, 'sea': '#C9D8E2'
}
VIEW = (1.4, 2.9, -19.5), (-9, -4, 0)

SPAWNS = {'Tr': (-8, 8, -44.5, -37, 0), 'Ct': (-8, 8, 37, 44.5, 0)}
SHOPS = {'Tr': (-21, 21, -46, -32, 0), 'Ct': (-21, 21, 32, 46, 0)}
SITES = {'A': (-21.5, -11, 2, 14, 0), 'B': (11, 21.5, 0, 12, 0)}
FLAGS = {'Tr': ((-17.6, 0, -24.6), 0), 'Ct': ((16.8, 0, 24.6), 180)}

AMBIENT = 'LevelDefault'
AMBIENCE = [('Birds', (-17, 4, -24), (10, 8, 16)), ('Clock', (0, 3, 8), (8, 6, 6)), ('Building', (7.5, 2, 26), (7, 4, 8))]

# Little of a texture shows on snow.
SNOW, ICE, BLUE_ICE = '#D9E2EBC8', '#B9D9E6', '#7FB6D0'
ROCK, STRATA = '#7C8794', ('#7C8794', '#8A9196', '#6C7887', '#939190')
RED, GREY, HONEY, DARK, PALE = '#A5493B', '#8A8F92', '#B98652', '#6B5140', '#D8D2C4'
BRASS, IRON = '#D9A441', '#3A4148'


def cabin(t, x0, x1, z0, z1, height, colour, sides):
    """Of wood, with snow on its roof, a chimney, and icicles where it drips."""
    t.house(x0, x1, z0, z1, height, colour, sides, None, 'Wood')
    rise = min(x1 - x0, z1 - z0) * 0.27
    t.gable(x0, x1, z0, z1, height + 0.1, rise, colour, SNOW)
    along = x1 - x0 > z1 - z0
    at = 0.25 + 0.5 * t.chance.random()
    x, z = (x0 + (x1 - x0) * at, (z0 + z1) / 2 + 0.9) if along else ((x0 + x1) / 2 + 0.9, z0 + (z1 - z0) * at)
    t.box('Stone', x - 0.4, x + 0.4, height + rise * 0.4, height + rise + 0.9, z - 0.4, z + 0.4, '#8B8178', False)
    t.shape('Ground', x - 0.46, x + 0.46, height + rise + 0.9, height + rise + 1.12, z - 0.46, z + 0.46, SNOW, top=(0.7, 0.7))
    # Below both eaves.
    for way in (-1, 1):
        length = x1 - x0 if along else z1 - z0
        for _ in range(int(length * 1.1)):
            a, long_ = (x0 if along else z0) + length * t.chance.random(), 0.25 + 0.55 * t.chance.random()**2
            edge = ((z1 if way > 0 else z0) if along else (x1 if way > 0 else x0)) + way * 0.47
            x, z = (a, edge) if along else (edge, a)
            t.shape('Glass', x - 0.012, x + 0.012, height - 0.16 - long_, height - 0.10, z - 0.012, z + 0.012, '#CFE6F2', top=(5, 5))


def bank(t, x, z, half, high):
    """Snow that a plough has left across the way. Poles show where that is when all is white."""
    t.solids.append(('Ground', (x, high / 2, z), (half * 2, high, 1.3), (0, 0, 0)))
    t.prop('BankLong' if half > 2.5 else 'BankShort', x, z, turn=180 if z > 0 else 0, scale=BANK_SCALE)
    for at in (x - half + 0.1, x + half - 0.1):
        for i in range(5):
            t.box('Wood', at - 0.045, at + 0.045, 0.5 * i, 0.5 * i + 0.5, z - 0.045, z + 0.045, '#C9503F' if i % 2 else '#F1E6CF', False)
    # Somebody has left skis and a shovel in it.
    for i, tint in enumerate((RED, RED, '#3F6288', '#3F6288', '#E0B04A', '#E0B04A')[:6 if half > 2.5 else 2]):
        at, lean = x + half * 0.3 + 0.10 * i + 0.34 * (i // 2), (-7, 4, 9)[i // 2]
        for low, top, wide, colour in ((high - 0.4, high + 0.62, 0.035, tint), (high + 0.30, high + 0.36, 0.037, '#F1E6CF'), (high + 0.62, high + 0.76, 0.035, tint)):
            t.shape('Plaster', at - wide, at + wide, low, top, z - 0.01, z + 0.01, colour, angles=(0, 0, lean), top=(0.3, 1) if top > high + 0.7 else (1, 1))


def tracks(t, x, z0, z1):
    """Where people walk and pull sledges: from z to z."""
    for i in range(round((z1 - z0) / 6)):
        t.shape('Tracks', x - 1, x + 1, PAINT, PAINT, z0 + 6 * i, z0 + 6 * i + 6, '#D3DDE8')


def woodpile(t, side, sides, at, wide, rows=5):
    """Logs for the winter, below the eaves; snow lies on them."""
    _, put = t.face(side, *sides)
    put(at, at + wide, 0, 0.2 * rows, 0, 0.24, '#4A3626', 'Wood')
    count = int(wide / 0.2)
    for row in range(rows):
        for i in range(count):
            middle, y, tone = at + 0.1 + wide * i / count, 0.1 + 0.2 * row, (i * 7 + row * 5) % 3
            for size, tint, off in ((0.088, '#7A5A40', 1), (0.070, ('#D2A673', '#C29462', '#DDB684')[tone], 2)):
                put(middle - size, middle + size, y - size, y + size, 0.24 + PAINT * off, 0.24 + PAINT * off, tint, turn=(i * 31 + row * 17) % 90)
    put(at - 0.05, at + wide + 0.05, 0.2 * rows, 0.2 * rows + 0.12, 0, 0.28, SNOW, 'Ground')


def skis(t, side, sides, at, colour):
    """Two pairs lean on a wall."""
    _, put = t.face(side, *sides)
    for i, (tint, turn) in enumerate(((colour, 4), (colour, -3), ('#E0B04A', 5), ('#E0B04A', -4))):
        a = at + 0.17 * i
        put(a, a + 0.09, 0.02, 1.85, 0.06, 0.08, tint, turn=turn), put(a, a + 0.09, 0.75, 0.95, 0.08, 0.11, IRON, turn=turn)


def hut(t, x0, x1, z0, z1, colour, awning):
    """Of the winter market, closed at this hour."""
    t.box('Wood', x0, x1, 0, 2.2, z0, z1, colour), t.gable(x0, x1, z0, z1, 2.2, 0.7, colour, SNOW)
    for way, z in ((-1, z0), (1, z1)):
        t.box('Wood', x0 + 0.3, x1 - 0.3, 0.95, 1.05, *sorted((z, z + way * 0.3)), PLANK, False)
        for i in range(6):
            a = x0 + 0.3 + (x1 - x0 - 0.6) * i / 6
            t.box('Wood', a + 0.02, a + (x1 - x0 - 0.6) / 6 - 0.02, 1.1, 1.95, *sorted((z, z + way * 0.05)), awning if i % 2 else '#F1E6CF', False)


def clock_tower(t):
    """Over the middle of the street, seen from everywhere."""
    t.arch(-4.2, 4.2, -1.5, 1.5, 3.4, 5.2, ROCK)
    t.box('Stone', -1.9, 1.9, 5.2, 10.4, -1.7, 1.7, '#A39C92', False)
    for y in (5.3, 7.2, 10.2):
        t.box('Plaster', -2.05, 2.05, y, y + 0.22, -1.85, 1.85, PALE, False)
    for side in (-1, 1):
        z = side * 1.74
        # A clock without numbers: ten past ten.
        for i in range(12):
            a = i * math.pi / 6
            t.shape('Plaster', math.sin(a) * 1.05 - 0.07, math.sin(a) * 1.05 + 0.07, 8.75 + math.cos(a) * 1.05 - 0.11,
                    8.75 + math.cos(a) * 1.05 + 0.11, *sorted((z + side * 0.10, z + side * 0.15)), IRON, angles=(0, 0, -i * 30))
        for i in range(3):
            t.shape('Plaster', -1.28, 1.28, 8.41, 9.09, *sorted((z, z + side * (0.08 + 0.004 * i))), '#F3EBD8', angles=(0, 0, i * 60))
            t.shape('Plaster', -0.68, 0.68, 7.55, 9.95, *sorted((z, z + side * (0.07 + 0.004 * i))), '#F3EBD8', angles=(0, 0, i * 60))
        for turn, long_ in ((-60 * side, 0.62), (60 * side, 0.9)):
            a = math.radians(turn)
            x, y = math.sin(a) * long_ / 2, 8.75 + math.cos(a) * long_ / 2
            t.shape('Plaster', x - 0.05, x + 0.05, y - long_ / 2, y + long_ / 2, *sorted((z + side * 0.15, z + side * 0.18)), '#A8432F',
                    angles=(0, 0, -turn))
        for x in (-0.75, 0.75):
            t.box('Glass', x - 0.28, x + 0.28, 5.75, 6.95, *sorted((z, z + side * 0.02)), LIT, False)
    # An open belfry below a steep roof.
    for x in (-1.6, 1.6):
        for z in (-1.4, 1.4):
            t.box('Wood', x - 0.16, x + 0.16, 10.4, 12.0, z - 0.16, z + 0.16, DARK, False)
    t.shape('Metal', -0.55, 0.55, 10.75, 11.6, -0.55, 0.55, BRASS, top=(0.5, 0.5))
    t.box('Wood', -2.2, 2.2, 12.0, 12.2, -2.0, 2.0, DARK, False)
    t.shape('Tile', -2.3, 2.3, 12.2, 13.1, -2.1, 2.1, '#4F6E7C', top=(0.6, 0.6))
    t.shape('Tile', -1.4, 1.4, 13.05, 17.2, -1.28, 1.28, '#4F6E7C', top=(0.02, 0.02))
    for x0, x1, lean in ((-2.34, -0.2, 0.40), (0.2, 2.34, -0.40)):
        t.shape('Ground', x0, x1, 12.2, 12.95, -2.14, 2.14, SNOW, top=(0.55, 0.6), lean=(lean, 0))
    t.box('Metal', -0.05, 0.05, 17.0, 18.0, -0.05, 0.05, BRASS, False), t.box('Metal', -0.05, 0.7, 17.5, 17.8, -0.02, 0.02, BRASS, False)


def cable_car(t):
    """Site A: a red cabin hangs at its station, and its cable goes up over the village."""
    x, z, y = -19.4, 9.4, 4.3
    red, cream = '#C23B2E', '#F1E6CF'
    t.shape('Plaster', x - 1.25, x + 1.25, y - 0.3, y, z - 1.75, z + 1.75, IRON, top=(1.06, 1.06))
    t.box('Plaster', x - 1.35, x + 1.35, y, y + 0.95, z - 1.85, z + 1.85, red, False)
    t.box('Plaster', x - 1.37, x + 1.37, y + 0.62, y + 0.74, z - 1.87, z + 1.87, cream, False)
    t.shape('Glass', x - 1.30, x + 1.30, y + 0.95, y + 2.0, z - 1.80, z + 1.80, LIT, top=(0.94, 0.95))
    for dx in (-1.26, 1.26):
        for dz in (-1.76, -0.6, 0.6, 1.76):
            t.box('Plaster', x + dx - 0.06, x + dx + 0.06, y + 0.9, y + 2.05, z + dz - 0.06, z + dz + 0.06, red, False)
    t.shape('Plaster', x - 1.38, x + 1.38, y + 2.0, y + 2.35, z - 1.9, z + 1.9, red, top=(0.8, 0.85))
    t.shape('Ground', x - 1.2, x + 1.2, y + 2.32, y + 2.55, z - 1.7, z + 1.7, SNOW, top=(0.75, 0.8))
    t.box('Metal', x - 0.09, x + 0.09, y + 2.3, y + 4.1, z - 0.09, z + 0.09, IRON, False)
    t.box('Metal', x - 0.8, x + 0.8, y + 4.0, y + 4.25, z - 0.14, z + 0.14, IRON, False)
    # Masts on the rock and on the roofs carry its cables.
    masts = ((-24.5, 10.6), (-7.4, 12.0), (7.4, 13.4), (24.5, 17.0))
    for (a, low), (b, high) in zip(masts, masts[1:]):
        for dz in (-0.35, 0.35):
            t.line((a, low, z + dz), (b, high, z + dz), 2.6 if a < -20 else 0.7, IRON, 8)
    for at, top in masts[1:3]:
        for dz in (-0.5, 0.5):
            t.shape('Metal', at - 0.14, at + 0.14, 5.6, top + 0.2, z + dz - 0.14, z + dz + 0.14, IRON, lean=(0, -dz * 0.5))
        t.box('Metal', at - 0.12, at + 0.12, top, top + 0.22, z - 1.0, z + 1.0, IRON, False)
        for y in (7.4, 9.4):
            t.box('Metal', at - 0.08, at + 0.08, y, y + 0.14, z - 0.5, z + 0.5, IRON, False)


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
    t.shape('Metal', x - 0.26, x + 0.26, y - 0.26, y + 0.26, z - 0.48, z + 0.5, IRON, angles=(0, 0, 45))
    t.solids.append(('Wood', (x, y, z), (radius * 1.9, radius * 2, 0.7), (0, 0, 0)))
    # The gutter that fed it, and what has run over.
    t.box('Wood', 17.6, 22, 4.3, 4.45, 2.3, 3.15, PLANK, False), t.box('Wood', 17.6, 22, 4.45, 4.7, 2.24, 2.32, PLANK, False)
    for i in range(16):
        a, long_ = 17.7 + 3.9 * t.chance.random(), 0.5 + 1.6 * t.chance.random()**2
        t.shape('Ice', a - 0.03, a + 0.03, 4.35 - long_, 4.35, 2.25, 2.31, BLUE_ICE, top=(5, 3))
    t.shape('Ice', 17.9, 22.0, -0.1, 0.75, 1.7, 3.1, ICE, top=(0.7, 0.5), lean=(0, 0.3))


def ice_fall(t):
    """The glacier ends behind the defenders, as a wall of blue ice."""
    for i in range(34):
        x, back = -15 + 30 * t.chance.random(), i / 34
        wide, z = 1.6 + 2.2 * t.chance.random(), 50.5 + 24 * back
        high = 5.5 + 13 * back + 2.5 * t.chance.random()
        t.shape('Ice', x - wide, x + wide, 0, high, z - wide * 0.8, z + 3.5, (ICE, BLUE_ICE, '#9CCBDD')[i % 3], top=(0.45, 0.5),
                lean=(0.8 * t.chance.random() - 0.4, 0.5), angles=(0, 50 * t.chance.random() - 25, 8 * t.chance.random() - 4))
        t.shape('Ground', x - wide * 0.5, x + wide * 0.5, high - 0.1, high + 0.3, z - wide * 0.2, z + 2.4, SNOW, top=(0.7, 0.7))


def mine(t, x, z):
    """The attackers begin in its quarry. Rails come out of the rock, and buckets hang over the yard."""
    t.shape('Plaster', x - 1.25, x + 1.25, 0, 2.5, z + PAINT, z + PAINT, '#101418')
    for way in (-1, 1):
        t.shape('Wood', x + way * 1.36 - 0.17, x + way * 1.36 + 0.17, 0, 2.62, z - 0.2, z + 0.26, DARK, lean=(-way * 0.10, 0))
        t.shape('Wood', x + way * 0.75 - 0.5, x + way * 0.75 + 0.5, 2.10, 2.30, z, z + 0.14, DARK, angles=(0, 0, -way * 42))
        t.shape('Metal', x + way * 1.30 - 0.10, x + way * 1.30 + 0.10, 1.95, 2.02, z + 0.2, z + 0.40, IRON)
        t.shape('Glass', x + way * 1.30 - 0.07, x + way * 1.30 + 0.07, 1.68, 1.95, z + 0.28, z + 0.40, LIT, top=(0.8, 0.8))
    t.shape('Wood', x - 1.85, x + 1.85, 2.55, 2.95, z - 0.2, z + 0.32, '#7A5A40'), t.shape('Ground', x - 1.8, x + 1.8, 2.93, 3.25, z - 0.3, z + 0.34, SNOW, top=(0.88, 0.5))
    # Crossed hammers on a board.
    t.shape('Wood', x - 0.62, x + 0.62, 3.15, 4.15, z + 0.05, z + 0.12, RED)
    for turn in (-45, 45):
        t.shape('Plaster', x - 0.05, x + 0.05, 3.25, 4.05, z + 0.12 + PAINT, z + 0.12 + PAINT, '#F1E6CF', angles=(0, 0, turn))
        t.shape('Plaster', x - turn / 170 - 0.17, x - turn / 170 + 0.17, 3.80, 3.94, z + 0.12 + PAINT * 2, z + 0.12 + PAINT * 2, '#F1E6CF', angles=(0, 0, turn))
    for i in range(14):
        t.shape('Wood', x - 0.62, x + 0.62, PAINT, PAINT, z + 0.35 + 0.62 * i, z + 0.57 + 0.62 * i, DARK, angles=(0, 7 * t.chance.random() - 3.5, 0))
    for way in (-0.40, 0.40):
        t.shape('Metal', x + way - 0.035, x + way + 0.035, 0, 0.05, z, z + 8.9, '#6E7880')
    # Up to the sorting house, with what has been dug.
    a, b, sag = (x + 6.0, 9.6, z - 1.5), (-22.5, 10.4, -38.0), 1.2
    t.line(a, b, sag, IRON, 6)
    for share in (0.2, 0.52, 0.84):
        px, py, pz = (a[k] + (b[k] - a[k]) * share for k in range(3))
        py -= sag * 4 * share * (1 - share)
        t.shape('Metal', px - 0.04, px + 0.04, py - 0.9, py, pz - 0.04, pz + 0.04, IRON)
        t.shape('Metal', px - 0.42, px + 0.42, py - 1.65, py - 0.85, pz - 0.36, pz + 0.36, RED, top=(1.35, 1.35))
        t.shape('Rock', px - 0.5, px + 0.5, py - 0.9, py - 0.65, pz - 0.42, pz + 0.42, ROCK, top=(0.4, 0.4))


def cart(t, x, z, turn):
    """Full of ore, as high and wide as a crate."""
    t.solids.append(('Crate', (x, 0.65, z), (1.3, 1.3, 1.3), (0, turn, 0)))
    angles = (0, turn, 0)
    t.shape('Metal', x - 0.46, x + 0.46, 0.28, 1.06, z - 0.62, z + 0.62, '#59636B', top=(1.38, 1.04), angles=angles)
    t.shape('Metal', x - 0.67, x + 0.67, 1.02, 1.12, z - 0.67, z + 0.67, RED, angles=angles)
    t.shape('Rock', x - 0.60, x + 0.60, 1.06, 1.36, z - 0.60, z + 0.60, ROCK, top=(0.45, 0.5), angles=angles)
    for dx in (-0.48, 0.48):
        for dz in (-0.36, 0.36):
            for spin in (0, 45):
                px, pz = x + dx * math.cos(math.radians(turn)) + dz * math.sin(math.radians(turn)), z + dz * math.cos(math.radians(turn)) - dx * math.sin(math.radians(turn))
                t.shape('Metal', px - 0.05, px + 0.05, 0.02, 0.36, pz - 0.17, pz + 0.17, IRON, angles=(spin, turn, 0))


def plan():
    t = Village(('#4F7C6C', '#3F6288', '#E3D9C4'), cold=True)
    t.box('Ground', -30, 30, -1, 0, -54, 47.2, SNOW)
    # Trodden paths, and the frozen stream in the east.
    for x, z0, z1 in ((-1, -43, 43), (1, -43, -25), (1, -23, -5), (1, 15.5, 25), (-15, -40, -16), (-17, -14, 2), (-15, 20.5, 40), (13, -38, -28), (13, 18, 40)):
        tracks(t, x, z0, z1)
    t.box('Ice', 14.5, 19.0, 0, 0.02, -38, 38, ICE)
    t.cliff(-30, -22, -54, 54, 9, STRATA, SNOW), t.cliff(22, 30, -54, 54, 8, STRATA, SNOW)
    t.cliff(-22, 22, -54, -46, 8, STRATA, SNOW, (9.2, 12.6)), t.cliff(-22, -9, 46, 54, 10, STRATA, SNOW)
    t.cliff(9, 22, 46, 54, 9, STRATA, SNOW)
    ice_fall(t)
    t.box('Stone', -9, 9, 0, 0.8, 46.4, 47.0, ROCK), t.box('Ground', -9, 9, 0.8, 0.95, 46.3, 47.1, SNOW, False)
    # Snow lies deeper along the stream and the houses.
    for z in range(-36, 36, 4):
        for x in (14.1, 19.4):
            if not -14 < z < 12 or x < 15:
                wide, long_ = 0.5 + 0.5 * t.chance.random(), 1.6 + 1.2 * t.chance.random()
                t.drift(x - wide, x + wide, z - long_, z + long_, 0.10 + 0.12 * t.chance.random(), SNOW)

    # The western row, with ways through at -12 and 6, and the eastern one, at -18 and 4.
    cabin(t, -11, -4, -30, -21.4, 5.2, RED, 'NSEW'), cabin(t, -10.4, -4, -21.4, -12, 6.4, HONEY, 'NSEW')
    cabin(t, -11, -4, -8.4, 6, 5.6, GREY, 'NSEW')
    cabin(t, -11, -4.4, 9.6, 19, 6.2, DARK, 'NSEW'), cabin(t, -10.6, -4, 19, 29, 5.0, RED, 'NSEW')
    cabin(t, 4, 10.6, -30, -18, 5.8, PALE, 'NSEW'), cabin(t, 4, 11, -14.4, -5, 6.6, DARK, 'NSEW')
    cabin(t, 4.4, 11, -5, 4, 5.0, RED, 'NSEW')
    cabin(t, 4, 11, 7.6, 17.4, 5.6, HONEY, 'NSEW'), cabin(t, 4, 10.4, 17.4, 29, 6.4, GREY, 'NSEW')
    clock_tower(t)
    for side, sides, at, wide in (('E', (-10.4, -4, -21.4, -12), 1.0, 2.6), ('W', (-11, -4, -30, -21.4), 5.2, 2.8), ('W', (-11, -4, -8.4, 6), 6.4, 3.0),
                                  ('E', (4, 11, -14.4, -5), 5.6, 2.4), ('W', (4, 11, 7.6, 17.4), 4.0, 2.6), ('S', (-11, -4, -30, -21.4), 4.3, 2.2),
                                  ('N', (4, 10.4, 17.4, 29), 3.8, 2.2), ('W', (-10.6, -4, 19, 29), 2.0, 2.6)):
        woodpile(t, side, sides, at, wide)
    for side, sides, at, colour in (('E', (-11, -4, -8.4, 6), 1.2, RED), ('W', (4, 10.6, -30, -18), 3.2, '#3F6288'), ('N', (-10.6, -4, 19, 29), 4.9, '#3F6288'),
                                    ('S', (4, 10.6, -30, -18), 5.2, RED)):
        skis(t, side, sides, at, colour)
    # Bridges between the rows.
    t.arch(-11, -4, -12, -8.4, 2.9, 3.3, PLANK), t.arch(4, 11, 4, 7.6, 2.9, 3.3, PLANK)

    # A pond before the defenders, swept for skaters.
    for yaw, wide, deep in ((0, 3.3, 1.5), (28, 2.9, 1.7), (-28, 2.9, 1.7), (90, 1.9, 2.0)):
        t.patch('Ice', -3.2 - wide, -3.2 + wide, 38.9 - deep, 38.9 + deep, ICE, 3, yaw)

    # The street: the huts of a market, so that nobody looks along it from end to end.
    hut(t, -4, 0.3, -25.0, -23.0, GREY, RED), hut(t, -0.3, 4, -5.2, -3.2, HONEY, '#3F6288')
    hut(t, -4, 0.3, 13.4, 15.4, PALE, '#4F7C6C'), hut(t, -0.3, 4, 25.6, 27.6, HONEY, RED)
    t.box('Stone', -1.0, 1.0, 0, 0.9, 8.8, 10.8, ROCK), t.shape('Ground', -0.95, 0.95, 0.9, 1.15, 8.85, 10.75, SNOW, top=(0.7, 0.7))
    t.crate(-3.3, -15.2, 1.3), t.crate(3.0, -25.6, 1.4, turn=6), t.crate(3.3, 21.4, 1.3), t.crate(-3.2, 30.6, 1.2, turn=9)
    t.box('Wood', 2.2, 4.0, 0, 1.0, -9.6, -7.2, PLANK)

    # The western lane climbs to a terrace: site A.
    t.box('Stone', -22, -17.4, 0, 1.0, 5.5, 14, ROCK), t.box('Ground', -22, -17.4, 1.0, 1.04, 5.5, 14, SNOW, False)
    t.steps(-22, -19.4, 3.5, 5.5, 1.0, 'N', ROCK), t.steps(-17.4, -15.4, 10.4, 13.0, 1.0, 'W', ROCK)
    t.crate(-19.2, 7.4, 1.4, 1.0), t.crate(-13.0, 5.2, 1.5), t.crate(-13.1, 5.2, 1.0, 1.5, 16), t.crate(-12.2, 11.6, 1.4, turn=8)
    t.box('Stone', -17.0, -13.4, 0, 1.05, -20.4, -20.0, ROCK), t.box('Stone', -21.9, -18.8, 0, 1.05, -8.4, -8.0, ROCK)
    for z in (12.4, 13.6):
        t.box('Wood', -20.9, -20.78, 1.0, 4.2, z - 0.06, z + 0.06, PLANK, False)
    t.crate(-12.2, -27.2, 1.4), t.crate(-20.8, 22.4, 1.4), t.crate(-12.4, 27.4, 1.3, turn=12)
    cable_car(t)

    # The eastern lane follows the stream to the mill: site B.
    cabin(t, 18.2, 22, 3.2, 8.8, 4.4, HONEY, 'NW')
    mill_wheel(t)
    t.box('Wood', 13.0, 18.2, 0, 0.95, 8.2, 8.6, PLANK), t.crate(11.8, 2.4, 1.5), t.crate(13.2, 2.2, 1.2, turn=10)
    t.crate(15.6, 5.4, 1.4), t.crate(20.4, 11.0, 1.4), t.crate(12.3, 10.8, 1.3, turn=-8)
    t.box('Stone', 11.6, 15.0, 0, 1.05, -12.2, -11.8, ROCK), t.box('Stone', 18.0, 21.9, 0, 1.05, -24.4, -24.0, ROCK)
    t.crate(20.6, -33.0, 1.4), t.crate(12.4, 24.6, 1.4), t.crate(20.9, 20.6, 1.3, turn=14)

    # Banks of snow keep the yards out of sight, but not the village and its tower, and end the view along the lanes.
    for z in (-34.4, 34.4):
        bank(t, 0, z, 3.6, 1.66), bank(t, -16, z, 1.8, 2.0), bank(t, 16, z, 1.8, 2.0)
    for x, z in ((-12.2, -15.4), (-17.2, -7.0), (-13.2, -1.8), (-15.0, 20.4), (-19.4, 27.4), (12.8, -7.4), (19.6, -19.4), (13.0, 16.0), (19.8, 27.6), (12.4, -27.4)):
        bank(t, x, z, 1.8, 2.0)
    t.crate(-10.4, -41.6, 1.4), cart(t, 10.8, -40.2, 7), mine(t, 10.8, -45.34), t.crate(-11.0, 41.0, 1.3, turn=11), t.crate(11.4, 40.4, 1.5)

    red, blue = '#A8432F', '#2F5F7F'
    t.sign('A', 'E', -18.03, 4.78, 9.4, 0.62), t.sign('A', 'E', -20.9, 3.5, 13.0, 1.1, board=red), t.sign('B', 'W', 18.2, 2.9, 6.0, 0.9, board=blue)
    t.sign('B', 'S', 20.1, 5.25, 2.55, 0.95, board=blue)
    for text, side, x, z, way, tint in (('A', 'S', -7.4, -30.02, '<', red), ('B', 'S', 7.2, -30.02, '>', blue), ('A', 'N', -7.4, 29.02, '>', red),
                                        ('B', 'N', 7.2, 29.02, '<', blue)):
        t.sign(text, side, x, 3.84, z, 0.72, board=tint)
        t.sign(way, side, x + (1.06 if way == '>' else -1.06) * (1 if side == 'S' else -1), 3.84, z, 0.72, board=tint)
    for a, b in (((-4, 4.6, -24), (4, 5.2, -23)), ((-4, 5.0, -3), (4, 4.6, -2)), ((-4, 4.6, 22), (4, 5.4, 23)), ((-4, 5.6, 12.5), (4, 5.2, 13.5))):
        t.line(a, b, 0.5, cloths=('#C9503F', '#E0B04A', '#3F7F94', '#C9503F', '#E0B04A') if a[2] in (-24, 22) else (), lamps=0 if a[2] in (-24, 22) else 14)
    for x, z, turn, size in ((-20.6, -31.0, 0, 1.25), (-20.9, -15.6, 40, 1.0), (-20.9, 0.4, 80, 0.9), (-20.8, 30.4, 20, 1.2),
                             (20.8, -16.4, 10, 1.1), (21.0, -6.0, 65, 1.0), (20.8, 32.4, 30, 1.25), (12.2, -28.8, 90, 0.95),
                             (-14.0, -43.8, 15, 1.3), (15.8, -43.4, 50, 1.2), (-15.4, 43.6, 70, 1.2), (16.4, 43.2, 5, 1.3)):
        t.prop('Pine', x, z, turn=turn, scale=size, solid=(0.2, 4.0))
    for x, z, turn in ((-19.0, -19.0, 0), (-18.6, 17.4, 0), (15.6, -2.4, 0), (16.2, 16.6, 0), (0.2, -19.4, 0), (1.6, 25.8, 0)):
        t.prop('SnowBags', x, z, 0, turn, solid=(0.8, 0.7))
    for x, z, kind in ((-11.9, -18.0, 'Red'), (11.8, -21.6, 'Blue'), (-3.6, 12.4, 'Blue'), (3.6, 14.4, 'Red'), (17.6, 4.0, 'Red')):
        t.prop('Barrel' + kind, x, z, turn=x * 40, solid=(0.3, 0.95))
    for x, z in ((-3.5, -6.2), (3.5, 3.2), (-3.6, 18.6), (3.6, -19.2)):
        t.prop('Lamp', x, z, turn=0 if x < 0 else 180, solid=(0.1, 3.4))
    return t
