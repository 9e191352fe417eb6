"""A village below a glacier: three long lanes from end to end, where who looks along one first has the better of it.

South (-z) is where the attackers begin, north (+z) the defenders. Two ways through each row of houses join the lanes."""
from town import PLANK, Town

NAME = 'Glacier'
MODES = ['DeathMatch', 'Defuse', 'ArmsRace', 'RankedGame', 'CaptureTheFlag', 'SniperDuel', 'Rampage', 'SantaClaus']
EXTENT = 48
AREA = (-22, 22, -46, 46.4)
SUN = {'angles': (38, 204, 0), 'colour': '#FFEFD8', 'intensity': 1.75}
SKY = {
    'sky': '#9DBBDC', 'ground': '#AEB9C4', 'haze': '#D8E3EC', 'density': 0.45, 'hillColour': '#7F96AC', 'hills': 0.62, 'sea': '#C9D8E2'
}
VIEW = (-17.5, 4.2, -30), (7, 14, 0)

SPAWNS = {'Tr': (-8, 8, -44.5, -37, 0), 'Ct': (-8, 8, 37, 44.5, 0)}
SHOPS = {'Tr': (-21, 21, -46, -32, 0), 'Ct': (-21, 21, 32, 46, 0)}
SITES = {'A': (-21.5, -11, 2, 14, 0), 'B': (11, 21.5, 0, 12, 0)}
FLAGS = {'Tr': ((0, 0, -43), 0), 'Ct': ((0, 0, 43), 180)}

AMBIENT = 'LevelDefault'
AMBIENCE = [('Birds', (-17, 4, -24), (10, 8, 16)), ('Clock', (0, 3, 8), (8, 6, 6)), ('Building', (7.5, 2, 26), (7, 4, 8))]

SNOW, ICE, ROCK = '#EEF3F6', '#CFE3EE', '#8C97A1'
RED, GREY, HONEY, DARK, PALE = '#A5493B', '#8A8F92', '#B98652', '#6B5140', '#D8D2C4'


def cabin(t, x0, x1, z0, z1, height, colour, sides):
    """Of wood, with snow on its roof."""
    t.house(x0, x1, z0, z1, height, colour, sides, None, 'Wood')
    t.gable(x0, x1, z0, z1, height + 0.1, min(x1 - x0, z1 - z0) * 0.27, colour, SNOW)


def plan():
    t = Town(shutter='#4F7C6C', cold=True)
    t.box('Ground', -30, 30, -1, 0, -54, 47.2, SNOW)
    # Trodden paths, and the frozen stream in the east.
    t.box('Ground', -3.2, 3.2, 0, 0.02, -40, 40, '#DCE3E7')
    t.box('Paving', 14.5, 19.0, 0, 0.02, -34, 34, ICE)
    t.cliff(-30, -22, -54, 54, 9, ROCK, SNOW), t.cliff(22, 30, -54, 54, 8, ROCK, SNOW)
    t.cliff(-22, 22, -54, -46, 8, ROCK, SNOW), t.cliff(-22, -9, 46, 54, 10, ROCK, SNOW)
    t.cliff(9, 22, 46, 54, 9, ROCK, SNOW)
    # The defenders begin with a look over the valley.
    t.box('Stone', -9, 9, 0, 0.8, 46.4, 47.0, ROCK), t.box('Ground', -9, 9, 0.8, 0.95, 46.3, 47.1, SNOW, False)

    # The western row, with ways through at -12 and 6, and the eastern one, at -18 and 4.
    cabin(t, -11, -4, -30, -21.4, 5.2, RED, 'NSEW'), cabin(t, -10.4, -4, -21.4, -12, 6.4, HONEY, 'NSEW')
    cabin(t, -11, -4, -8.4, 6, 5.6, GREY, 'NSEW')
    cabin(t, -11, -4.4, 9.6, 19, 6.2, DARK, 'NSEW'), cabin(t, -10.6, -4, 19, 29, 5.0, RED, 'NSEW')
    cabin(t, 4, 10.6, -30, -18, 5.8, PALE, 'NSEW'), cabin(t, 4, 11, -14.4, -5, 6.6, DARK, 'NSEW')
    cabin(t, 4.4, 11, -5, 4, 5.0, RED, 'NSEW')
    cabin(t, 4, 11, 7.6, 17.4, 5.6, HONEY, 'NSEW'), cabin(t, 4, 10.4, 17.4, 29, 6.4, GREY, 'NSEW')
    # A gate over the street, and bridges between the rows.
    t.arch(-4.2, 4.2, -0.6, 0.6, 3.4, 5.0, ROCK)
    t.arch(-11, -4, -12, -8.4, 2.9, 3.3, PLANK), t.arch(4, 11, 4, 7.6, 2.9, 3.3, PLANK)

    # The street: little to hide behind.
    t.box('Stone', -1.0, 1.0, 0, 0.9, 8.8, 10.8, ROCK), t.box('Ground', -0.8, 0.8, 0.9, 1.0, 9.0, 10.6, ICE, False)
    t.crate(-3.1, -15.2, 1.3), t.crate(3.0, -25.6, 1.4, turn=6), t.crate(3.1, 21.4, 1.3), t.crate(-3.2, 30.6, 1.2, turn=9)
    t.box('Wood', 2.2, 3.9, 0, 1.0, -9.6, -7.2, PLANK)

    # The western lane climbs to a terrace: site A.
    t.box('Stone', -22, -17.4, 0, 1.0, 5.5, 14, ROCK), t.box('Ground', -22, -17.4, 1.0, 1.04, 5.5, 14, SNOW, False)
    t.steps(-22, -19.4, 3.5, 5.5, 1.0, 'N', ROCK), t.steps(-17.4, -15.4, 10.4, 13.0, 1.0, 'W', ROCK)
    t.crate(-19.2, 7.4, 1.4, 1.0), t.crate(-13.0, 5.2, 1.5), t.crate(-13.1, 5.2, 1.0, 1.5, 16), t.crate(-12.2, 11.6, 1.4, turn=8)
    t.box('Stone', -17.0, -13.4, 0, 1.05, -20.4, -20.0, ROCK), t.box('Stone', -21.9, -18.8, 0, 1.05, -8.4, -8.0, ROCK)
    t.crate(-12.2, -27.2, 1.4), t.crate(-20.8, 22.4, 1.4), t.crate(-12.4, 27.4, 1.3, turn=12)

    # The eastern lane follows the stream to the mill: site B.
    cabin(t, 18.2, 22, 3.2, 8.8, 4.4, HONEY, 'NSW')
    t.box('Wood', 13.0, 18.2, 0, 0.95, 8.2, 8.6, PLANK), t.crate(12.4, 2.4, 1.5), t.crate(13.8, 2.2, 1.2, turn=10)
    t.crate(15.6, 5.4, 1.4), t.crate(20.4, 11.0, 1.4), t.crate(12.3, 10.8, 1.3, turn=-8)
    t.box('Stone', 11.6, 15.0, 0, 1.05, -12.2, -11.8, ROCK), t.box('Stone', 18.0, 21.9, 0, 1.05, -24.4, -24.0, ROCK)
    t.crate(20.6, -33.0, 1.4), t.crate(12.4, 24.6, 1.4), t.crate(20.9, 20.6, 1.3, turn=14)

    # The ends: walls of snow keep the yards out of sight.
    for z, turn in ((-34.4, 0), (34.4, 0)):
        for x0, x1, top in ((-3.4, 3.4, 2.3), (-17.6, -14.4, 2.1), (14.4, 17.6, 2.1)):
            # Firewood, with snow on it.
            t.box('Wood', x0, x1, 0, top, z - 0.5, z + 0.5, '#8A6748')
            t.box('Ground', x0 - 0.1, x1 + 0.1, top, top + 0.16, z - 0.62, z + 0.62, SNOW, False)
            for x in (x0 + 0.1, x1 - 0.1):
                t.box('Wood', x - 0.09, x + 0.09, 0, top + 0.1, z - 0.58, z + 0.58, PLANK, False)
    t.crate(-10.4, -41.6, 1.4), t.crate(10.8, -40.2, 1.3, turn=7), t.crate(-11.0, 41.0, 1.3, turn=11), t.crate(11.4, 40.4, 1.5)

    red, blue = '#A8432F', '#2F5F7F'
    t.sign('A', 'E', -21.9, 3.6, 9.0, 1.2, board=red), t.sign('B', 'W', 18.2, 2.9, 6.0, 0.9, board=blue)
    for text, side, x, z, way, tint in (('A', 'S', -7.4, -30.02, '<', red), ('B', 'S', 7.2, -30.02, '>', blue), ('A', 'N', -7.4, 29.02, '>', red),
                                        ('B', 'N', 7.2, 29.02, '<', blue)):
        t.sign(text, side, x, 3.84, z, 0.72, board=tint)
        t.sign(way, side, x + (1.06 if way == '>' else -1.06) * (1 if side == 'S' else -1), 3.84, z, 0.72, board=tint)
    for a, b in (((-4, 4.6, -24), (4, 5.2, -23)), ((-4, 5.0, -3), (4, 4.6, -2)), ((-4, 4.6, 22), (4, 5.4, 23)), ((-4, 5.6, 12.5), (4, 5.2, 13.5))):
        t.line(a, b, 0.5, cloths=('#C9503F', '#E0B04A', '#3F7F94', '#C9503F', '#E0B04A') if a[2] in (-24, 22) else ())
    for x, z, turn, size in ((-20.6, -31.0, 0, 1.25), (-20.9, -15.6, 40, 1.0), (-12.2, -3.4, 80, 0.9), (-20.8, 30.4, 20, 1.2),
                             (20.8, -16.4, 10, 1.1), (21.0, -6.0, 65, 1.0), (20.7, 28.6, 30, 1.25), (12.2, -28.8, 90, 0.95),
                             (-14.0, -43.8, 15, 1.3), (15.8, -43.4, 50, 1.2), (-15.4, 43.6, 70, 1.2), (16.4, 43.2, 5, 1.3)):
        t.prop('Pine', x, z, turn=turn, scale=size, solid=(0.2, 4.0))
    for x, z, turn in ((-15.0, -0.6, 0), (-15.6, 18.4, 0), (15.6, -2.4, 0), (16.2, 16.6, 0), (0.2, -19.4, 0), (1.6, 25.8, 0)):
        t.prop('SnowBags', x, z, 0, turn, solid=(0.8, 0.7))
    for x, z, kind in ((-11.9, -18.0, 'Red'), (11.8, -21.6, 'Blue'), (-3.6, 12.4, 'Blue'), (3.6, 14.4, 'Red'), (17.6, 4.0, 'Red')):
        t.prop('Barrel' + kind, x, z, turn=x * 40, solid=(0.3, 0.95))
    for x, z in ((-3.5, -6.2), (3.5, 3.2), (-3.6, 18.6), (3.6, -19.2)):
        t.prop('Lamp', x, z, turn=0 if x < 0 else 180, solid=(0.1, 3.4))
    return t
