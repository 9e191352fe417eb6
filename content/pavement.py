"""What a harbour's ground is made of and what has been painted on it, driven over it and spilt. All of it is flat."""
import math

import letters
from paintwork import part_of
from town import PAINT

ASPHALT, WHITE, YELLOW = '#71777A', '#DCD9CE', '#E0B03A'
# What lies higher than a centimetre would shade the ground.
TOP = 3


def written(t, text, x, z, yaw, high, colour=WHITE, layer=TOP):
    """For who looks that way: 0 is north, 90 east."""
    letters.write(t, text, (x, PAINT * layer, z), yaw, high, colour, pitch=90)


def track(t, x, z0, z1):
    """Two rails between cobbles, for what rolls along the quay."""
    t.patch('Brick', x - 1.15, x + 1.15, z0, z1, '#8E8A84', 2)
    for way in (-0.72, 0.72):
        t.patch('Plaster', x + way - 0.10, x + way + 0.10, z0, z1, '#5A5C5C', 3)
        t.patch('Plaster', x + way - 0.035, x + way + 0.035, z0, z1, '#B9BCBA', 4)


def quay_rails(t, x0, x1, z):
    """Those that the cranes of the quay stand on."""
    t.patch('Brick', x0, x1, z - 0.42, z + 0.42, '#8E8A84', 2)
    t.patch('Plaster', x0, x1, z - 0.11, z + 0.11, '#5A5C5C', 3)
    t.patch('Plaster', x0, x1, z - 0.04, z + 0.04, '#B9BCBA', 4)


def puddle(t, x, z, wide, turn=0):
    """As wide as that from end to end, which lies to the north and south until it is turned."""
    t.shape('Harbour', x - wide / 2, x + wide / 2, PAINT * 3.6, PAINT * 3.6, z - wide * 0.21, z + wide * 0.21, '#FFFFFF',
            angles=(0, turn + 90, 0), part=part_of('Puddle'))


def manhole(t, x, z):
    """A round cover with three slots, in its rim."""
    for wide, tint, more in ((0.86, '#4A4F52', 0), (0.76, '#63696B', 1)):
        letters.shape(t, 'disc', (x, PAINT * (TOP + more), z), wide, wide, 0, tint, pitch=90)
    for i in (-1, 0, 1):
        t.patch('Plaster', x - 0.20, x + 0.20, z - 0.03 + 0.13 * i, z + 0.03 + 0.13 * i, '#3A3F42', TOP + 2)


def tyre_marks(t, places, tint):
    """Somebody turned here in a hurry: two lines that bend along these places."""
    for way in (-0.62, 0.62):
        for i, ((x, z), (u, v)) in enumerate(zip(places, places[1:])):
            yaw, half = math.atan2(u - x, v - z), math.hypot(u - x, v - z) / 2 + 0.04
            a, b = (x + u) / 2 + way * math.cos(yaw), (z + v) / 2 - way * math.sin(yaw)
            t.patch('Ground', a - 0.09, a + 0.09, b - half, b + half, tint, 2.4 + 0.3 * (i % 2), math.degrees(yaw))


def hatched(t, x0, x1, z0, z1):
    """Nothing may stand there."""
    for a, b, c, d in ((x0, x1, z0, z0 + 0.1), (x0, x1, z1 - 0.1, z1), (x0, x0 + 0.1, z0, z1), (x1 - 0.1, x1, z0, z1)):
        t.patch('Ground', a, b, c, d, YELLOW, 3)
    count, deep = int((x1 - x0) / 0.75), z1 - z0
    for i in range(count):
        x = x0 + (x1 - x0) * (i + 0.5) / count
        t.patch('Ground', x - 0.06, x + 0.06, (z0 + z1) / 2 - deep * 0.5, (z0 + z1) / 2 + deep * 0.5, YELLOW, 3, 30)


def road(t, x0, x1, z0, z1):
    """Asphalt with its markings, and what has been mended, lost and let into it."""
    t.patch('Ground', x0, x1, z0, z1, ASPHALT)
    # Kerbs of long stones between dark joints, which don't meet those of the slabs beside them.
    for z, way in ((z0, 1), (z1, -1)):
        t.patch('Plaster', x0, x1, z - 0.14, z + 0.14, '#8B8A86', 2)
        t.patch('Plaster', x0, x1, *sorted((z + way * 0.11, z + way * 0.15)), '#4E5254', 3)
        t.patch('Plaster', x0, x1, *sorted((z - way * 0.13, z - way * 0.15)), '#5E5E5A', 3)
        for i in range(round((x1 - x0) / 3)):
            t.patch('Plaster', x0 + 3 * i + 1.09, x0 + 3 * i + 1.11, z - 0.14, z + 0.14, '#6E6B64', 3)
    middle, crossings = (z0 + z1) / 2, (-3.35, 10.8)
    for i in range(int((x1 - x0) / 3)):
        if all(abs(x0 + 1.55 + 3 * i - x) > 2 for x in crossings):
            t.patch('Ground', x0 + 0.8 + 3 * i, x0 + 2.3 + 3 * i, middle - 0.07, middle + 0.07, WHITE, 4)
    for a, b, c, d, tint in ((-15.5, -12.9, z0 + 0.4, z0 + 2.3, '#5C6265'), (-7.4, -6.2, z0 + 0.2, z1 - 0.2, '#62686B'),
                             (5.6, 9.4, middle + 0.2, z1 - 0.3, '#5C6265'), (13.0, 14.0, z0 + 0.2, z1 - 0.2, '#7E8487')):
        t.patch('Ground', a, b, c, d, tint, 2)
    # Where people cross, and which way lorries go.
    for x in crossings:
        for i in range(7):
            t.patch('Ground', x - 1.2, x + 1.2, z0 + 0.45 + 0.7 * i, z0 + 0.80 + 0.7 * i, WHITE, 5)
    for x, z, way in ((-11.0, middle + 1.3, 1), (3.4, middle - 1.3, -1)):
        t.patch('Ground', x - 0.9, x + 0.9, z - 0.09, z + 0.09, WHITE, TOP)
        for layer, turn in ((TOP + 0.5, -40), (TOP + 1, 40)):
            t.patch('Ground', x + way * 0.62 - 0.45, x + way * 0.62 + 0.45, z - 0.09 - turn / 40 * way * 0.24,
                    z + 0.09 - turn / 40 * way * 0.24, WHITE, layer, -turn)
    manhole(t, -9.4, middle - 1.2)
    manhole(t, 7.4, middle + 1.1)
    t.drain(-17, -13, z1 + 0.35, 4)
    t.drain(0, 4, z1 + 0.35, 4)
    t.drain(-2, 2, z0 - 0.35, 4)
    # Bays before the gates, with their numbers.
    for i in range(4):
        x = -15.75 + 9 * i
        for way in (-1.9, 1.9):
            t.patch('Ground', x + way - 0.06, x + way + 0.06, -36.9, z0 - 0.2, YELLOW, 2)
        if i != 3:
            hatched(t, x + 2.6, x + 6.4, -36.7, -35.5)
    puddle(t, 0.6, -30.5, 1.9, 88), puddle(t, -14.2, -33.6, 1.5, 80)
    tyre_marks(t, ((-6.7, -36.6), (-6.5, -34.6), (-5.4, -32.8), (-3.2, -31.7), (0.4, -31.2)), '#5A6063')


def yard(t, x0, x1, z0, z1, tracks=0.0):
    """A lane for lorries, patched and worn. Its paint ends where tracks cross both its ends."""
    t.patch('Ground', x0, x1, z0, z1, '#85898A')
    x0, x1 = x0 + tracks, x1 - tracks
    for z in (z0, z1):
        t.patch('Ground', x0, x1, z - 0.06, z + 0.06, YELLOW, 2)
    middle, floor = (z0 + z1) / 2, t.floor()
    for i in range(int((x1 - x0) / 4)):
        t.patch('Ground', x0 + 1 + 4 * i, x0 + 2.6 + 4 * i, middle - 0.06, middle + 0.06, WHITE, 3)
    for i in range(int((x1 - x0) / 9)):
        a = x0 + 1.5 + 9 * i
        floor(a, a + 2.2, z0 + 0.4, z0 + 1.9, PAINT * 2, 0, '#6F7476', 'Ground')
        floor(a + 4, a + 5.2, middle + 0.2, z1 - 0.2, PAINT * 2, 0, '#94918A', 'Ground')
        manhole(t, a + 6.4, middle - 0.9)


def ground(t):
    """Lanes across the harbour, tracks along its sides, and the marks of those who work there."""
    yard(t, -18, 18, -20.6, -16.4, 3), yard(t, -18, 18, 12.2, 16.2, 3), yard(t, -13, 18, 29.4, 33.2)
    track(t, -16.2, -22, 22), track(t, 16.2, -22, -2.6), track(t, 16.2, 8.4, 22)
    # Rails and cobbles at site A, where freight is loaded. Site B is a wet quay with a deck of planks.
    t.patch('Brick', -15.05, -8.35, -2.4, 8.0, '#B3A694'), t.patch('Plaster', -17.86, -17.78, -3, 9, '#8E9090', 3)
    t.patch('Paving', 8.35, 14.2, -2.4, 8.2, '#8C979A'), t.patch('Wood', 14.2, 18, -2.6, 8.4, '#9C9C92')
    for i in range(4):
        t.patch('Plaster', 14.2 + 1.25 * i, 14.26 + 1.25 * i, -2.6, 8.4, '#5C686A', 2)
    quay_rails(t, -18, 18, 35.3)
    for x, z, wide, turn in ((-9.8, -15.5, 1.7, 10), (7.2, -17.4, 2.1, 84), (-8.4, -19.5, 1.8, 95), (-13.4, 11.3, 1.3, 80),
                             (14.0, 11.3, 1.4, 88), (-6.0, 15.2, 2.0, 92), (9.0, 13.2, 1.8, 86),
                             (9.7, 3.4, 2.3, 12), (10.0, 6.7, 1.5, 70), (13.4, -1.6, 1.4, 80), (0.8, 30.35, 2.1, 90),
                             (-8.2, 32.2, 1.7, 88),
                             (6.2, -10.4, 1.1, 80), (-6.2, 6.6, 1.2, 70)):
        puddle(t, x, z, wide, turn)
    tyre_marks(t, ((-16.4, -14.8), (-16.0, -17.0), (-14.6, -18.3), (-11.6, -18.9), (-7.0, -18.6)), '#6A6E70')
    tyre_marks(t, ((16.4, 9.6), (16.0, 12.4), (14.4, 14.0), (11.4, 14.6), (6.4, 14.4)), '#6A6E70')
    tyre_marks(t, ((15.6, 28.8), (14.8, 31.0), (12.4, 32.0), (8.6, 32.0)), '#6A6E70')
    hatched(t, -3.6, 3.6, -14.0, -12.2), hatched(t, -3.6, 3.6, 6.2, 7.9)
    # Which way it is to the sites, and where nobody may park.
    written(t, 'A', -6.6, -15.3, 0, 1.7, '#C9604A')
    written(t, 'B', 6.6, -15.3, 0, 1.7, '#5F8FB4')
    written(t, 'A', -6.6, 11.6, 180, 1.7, '#C9604A')
    written(t, 'B', 6.6, 11.6, 180, 1.7, '#5F8FB4')
    written(t, 'KEEP CLEAR', 0, -15.1, 0, 0.62, YELLOW)
    for i, (x, z) in enumerate(((-12.0, 30.0), (-5.4, 33.9), (1.2, 33.9), (7.8, 33.9))):
        written(t, '%02d' % (i + 4), x, z, 0, 0.9)
    t.drain(-17, 17, -21.4, 5), t.drain(-12, -4, 11.4, 5), t.drain(3, 12, 11.4, 5), t.drain(-8, 14, 28.7, 5)
