"""The Santa Claus mode: the hat, how it is worn, and what the mode shows on the screen."""
import math

import files
from effects import effect, particles, upward
from icons import box, cover, disc, join, shape, write
from shapes import tube

RED, FUR = '#C8262C', '#F4F1EA'
# On the screen: the hat's cloth, the stripes around the radar, and behind a Santa who is the player or somebody else.
CLOTH, STRIPE, WHITE, MINE, OTHERS = (0.86, 0.16, 0.17), (0.82, 0.13, 0.15), (1, 1, 1), (0.31, 0.82, 0.5), (0.09, 0.1, 0.13)


def hat():
    """Wide enough for a helmet; the tip hangs to one side."""
    up = (-90, 0, 0)
    cloth = [(0.030, 0.112, 0.136, 0, 0), (0.085, 0.108, 0.130, 0, 0), (0.130, 0.090, 0.108, 0.006, 0),
             (0.175, 0.066, 0.078, 0.020, 0), (0.208, 0.048, 0.052, 0.046, 0), (0.222, 0.036, 0.038, 0.082, 0),
             (0.214, 0.026, 0.028, 0.114, 0)]
    fur = [(0.000, 0.110, 0.134), (0.010, 0.122, 0.146), (0.034, 0.124, 0.148), (0.048, 0.116, 0.140),
           (0.052, 0.100, 0.122)]
    ball = [(z, w, w, 0.134, 0) for z, w in ((0.158, 0.010), (0.166, 0.026), (0.184, 0.036), (0.202, 0.034),
                                             (0.218, 0.020), (0.223, 0.008))]
    return [
        tube(cloth, colour=RED, angles=up, sides=14, pattern=0.6),
        tube(fur, colour=FUR, angles=up, sides=16, pattern=1),
        tube(ball, colour=FUR, angles=up, sides=10, pattern=1)
    ]


def painted(*parts):
    """Shapes over each other, each with its colour, on a field of 24 x 24 units."""

    def draw(size):

        def pixel(x, y):
            colour, alpha = (0, 0, 0), 0
            for distance, tone in parts:
                share = cover(distance(x * 24 / size, y * 24 / size) * size / 24)
                whole = share + alpha * (1 - share)
                if whole:
                    colour = tuple((t * share + c * alpha * (1 - share)) / whole for t, c in zip(tone, colour))
                alpha = whole
            return (*colour, alpha)

        return pixel

    return draw


def small_hat(scale=1.0):
    """In the middle of its field."""

    def at(part):
        return lambda x, y: part(12 + (x - 12) / scale, 12 + (y - 12) / scale) * scale

    cloth = shape((4.6, 16), (6.8, 8.6), (11.4, 4.2), (17, 5.4), (20, 11), (17.6, 11.4), (15.6, 9.4), (18.8, 16), radius=0.6)
    return (at(cloth), CLOTH), (at(join(box(3, 15, 20.6, 19.6, 2.3), disc(19, 12.4, 2.7))), WHITE)


def radar_frame(x, y):
    """A ring like a candy cane, with snow on its upper half. The picture is 320 wide, the map inside 240."""
    dx, dy = x - 160, y - 160
    away, angle = math.hypot(dx, dy), math.atan2(dx, -dy)
    ring = cover(abs(away - 126) - 7.5)
    stripe = 0.5 + 0.5 * math.sin(angle * 18 + (away - 126) * 0.14)
    mix = max(0, min(1, (stripe - 0.5) * 9 + 0.5))
    rounding = 0.8 + 0.2 * math.cos((away - 124) / 6)
    colour = tuple((s * mix + w * (1 - mix)) * rounding for s, w in zip(STRIPE, WHITE))
    # It hangs over the inner edge in drops.
    reach = max(0, 1 - abs(angle + 0.1) / 1.25)**0.4
    drops = reach * (9 + 5 * math.sin(angle * 11 + 1) + 4 * math.sin(angle * 19))
    snow = cover(max(away - 134.5, 129 - drops - away)) if reach > 0 else 0
    shade = 0.86 + 0.14 * max(0, min(1, (away - 112) / 16))
    whole = snow + ring * (1 - snow)
    if whole == 0:
        return 0, 0, 0, 0
    white = (shade, min(1, shade * 1.02), min(1, shade * 1.05))
    return (*((w * snow + c * ring * (1 - snow)) / whole for w, c in zip(white, colour)), whole)


def pictures():
    write('UI/Pictures/SantaHat', 96, painted(*small_hat())(96))
    for name, tone in (('Santa', MINE), ('EnemySanta', OTHERS)):
        write('UI/Pictures/' + name + 'Ballon', 96, painted((disc(12, 12, 11.4), WHITE), (disc(12, 12, 10), tone), *small_hat(0.72))(96))
    write('UI/Pictures/SantaRadar', 320, radar_frame)


def build():
    pictures()
    files.write('Props/SantaHat_Mesh', {'ShapedMesh': {'parts': hat()}})
    files.write('Props/SantaHat', {
        'MeshFilter': {'_mesh': 'Props/SantaHat_Mesh'}, 'MeshRenderer': {'_materials': ['Characters/Cloth']}
    })
    # It is seen from afar where it lies.
    effect(
        'SantaHat',
        upward(
            particles('Glow', rate=9.0, duration=2.0, life=(1.0, 1.8), speed=(0.25, 0.7), size=(0.05, 0.11), spread=35, maximum=24,
                      colours=[[0, '#FFF2C800'], [0.2, '#FFF2C8E0'], [1, '#FFD87000']], radius=0.25, loops=True, playsAtStart=True)),
        particles('Glow', rate=1.0, duration=2.0, burst=1, life=(2.0, 2.0), speed=(0, 0), size=(0.9, 1.0), maximum=4,
                  colours=[[0, '#FFCF6000'], [0.5, '#FFCF6070'], [1, '#FFCF6000']], loops=True, playsAtStart=True))
    files.write('Settings/SantaClauseManagerSettings', {
        'SantaClauseManagerSettings': {
            '_headOffset': (0, 0.145, -0.012), '_headRotation': (-6, 0, 0), '_hatModel': '/Props/SantaHat',
            '_hatParticleSystem': '/Effects/SantaHat', '_dropForce': 90, '_takeDistance': 1.5,
            '_snowBallFix': (-0.046, 0.002, 0.086), '_finger0Fix': (0, 0, 0), '_finger1Fix': (0, 0, 0), '_finger2Fix': (0, 0, 0),
            '_finger3Fix': (0, 0, 0), '_finger4Fix': (0, 0, 0)
        }
    })


if __name__ == '__main__':
    build()
