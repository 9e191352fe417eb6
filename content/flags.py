"""Capture the flag: both flags, their stands in the levels, and how near one must come to them."""
import math

import files
import textures
from icons import box, cover, cut, disc, join, line, ring, star
from shapes import block, plate, tube
from textures import rgb

# A team's own colour, a darker one for its seams, and its sign: a star, or crossed blades.
TEAMS = {
    'Ct': ('#2F7FD6', '#184A86', join(star(12, 12, 6.6, 2.9), ring(12, 12, 8.6, 1.5))),
    'Tr': ('#E4622A', '#8E3212', join(line((5.5, 5.5), (18.5, 18.5), width=3.2), line((18.5, 5.5), (5.5, 18.5), width=3.2),
                                      cut(disc(12, 12, 3.6), disc(12, 12, 0.1))))
}
LIGHT = '#F6EFE0'
WIDTH, HEIGHT, POLE = 1.2, 0.82, 2.3
DROPPED = 10


def banner(field, seam, sign):
    """128 x 96: the sign in the middle of the field, a seam around it."""
    field, seam, light = rgb(field), rgb(seam), rgb(LIGHT)
    inner = box(7, 7, 121, 89, 3)

    def pixel(x, y):
        edge = cover(-inner(x, y))
        mark = cover(sign(12 + (x - 64) / 3.9, 12 + (y - 48) / 3.9) * 3.9)
        return tuple((f * (1 - edge) + s * edge) * (1 - mark) + w * mark for f, s, w in zip(field, seam, light))
    return [[pixel(x + 0.5, y + 0.5) for x in range(128)] for y in range(96)]


def cloth(rows=5, columns=8):
    """Half a metre high and long, which a picture covers once. Thin, and made of threads that can bend."""
    step = 0.5 / rows
    return [
        tube([(0.5 * i / columns, 0.004, step / 2) for i in range(columns + 1)], (0, step * (row + 0.5), 0), '#FFFFFF',
             sides=4, square=1, pattern=1) for row in range(rows)
    ]


def flag(team, field, seam, sign):
    """It stands in the level, and hangs on the back of whoever carries it: where it is placed there."""
    path = 'Props/Flag' + team
    textures.write(path, banner(field, seam, sign))
    files.write(path + '_Material', {'Material': {'shader': 'Shaders/Standard', 'texture': path}})
    files.write(path + '_Pole', {
        'ShapedMesh': {'parts': [
            tube([(0, 0.024, 0.024), (POLE, 0.018, 0.018)], (0, 0, 0), '#D9D2C2', (-90, 0, 0), 8),
            tube([(0, 0.03, 0.03), (0.05, 0.045, 0.045), (0.1, 0.03, 0.03), (0.2, 0.002, 0.002)], (0, POLE, 0), '#F0C04A', (-90, 0, 0), 8),
            tube([(0, 0.034, 0.034), (0.3, 0.034, 0.034)], (0, 0.5, 0), seam, (-90, 0, 0), 8)
        ]}
    })
    files.write(path, {
        'position': (0, -0.55, -0.24), 'angles': (-10, 90, 0), 'layer': DROPPED,
        'BoxCollider': {'_centre': (0, POLE / 2, 0), '_size': (0.3, POLE, 0.3)},
        'MeshFilter': {'_mesh': path + '_Pole'}, 'MeshRenderer': {'_materials': ['Characters/Material']},
        'FlagWaver': {
            '_constantWind': (0, 8, 15), '_randomWind': (9, 3, 6), '_randomIntervalMin': 0.3, '_randomIntervalMax': 1.2
        },
        'children': [{
            'name': 'Cloth', 'position': (0, POLE - HEIGHT - 0.04, 0.01), 'scale': (1, HEIGHT * 2, WIDTH * 2),
            'MeshFilter': {'_mesh': 'Props/FlagCloth'}, 'MeshRenderer': {'_materials': [path + '_Material']},
            'Cloth': {'_poleRadius': 0.02, '_drag': 1.4}
        }]
    })
    return '/' + path


def stand(team, field):
    """Where a flag belongs. Its light is seen over the houses, and begins above the heads of players."""
    path = 'Props/FlagStand' + team
    corner = [(math.cos(a), math.sin(a)) for a in (i * math.pi / 4 for i in range(8))]
    files.write(path + '_Mesh', {
        'ShapedMesh': {'parts': [
            tube([(0, 0.95, 0.95), (0.06, 0.90, 0.90)], (0, 0, 0), '#3B424B', (-90, 0, 0), 16),
            tube([(0, 0.80, 0.80), (0.09, 0.78, 0.78)], (0, 0, 0), field, (-90, 0, 0), 16),
            tube([(0, 0.60, 0.60), (0.11, 0.58, 0.58)], (0, 0, 0), '#2B3037', (-90, 0, 0), 16),
            tube([(0, 0.10, 0.10), (0.2, 0.07, 0.07)], (0, 0, 0), '#8B939C', (-90, 0, 0), 10),
            *(block((0.12, 0.03, 0.12), (x * 0.7, 0.09, z * 0.7), LIGHT, 0.01) for x, z in corner)
        ]}
    })
    files.write(path + '_Light', {
        'Material': {'shader': 'Shaders/Effect', 'texture': 'Props/FlagLight', 'clear': True, 'tint': (*rgb(field), 0.6)}
    })
    files.write(path, {
        'MeshFilter': {'_mesh': path + '_Mesh'}, 'MeshRenderer': {'_materials': ['Characters/Material'], '_castsShadows': False},
        'children': [{
            'name': 'Light', 'position': (-0.6, 2.6, -0.6), 'scale': (2.4, 18, 2.4), 'MeshFilter': {'_mesh': 'Props/FlagBeam'},
            'MeshRenderer': {'_materials': [path + '_Light'], '_castsShadows': False}
        }]
    })
    return path


def base(team, at, yaw):
    """A team's base in a level."""
    return {
        # The cloth blows to the side for those who come.
        'name': 'Flag' + team, 'position': at, 'angles': (0, yaw + 90, 0), 'FlagSpawnPoint': {'_team': team, '_stand': 'Stand'},
        'children': [{'template': 'Props/FlagStand' + team, 'name': 'Stand', 'active': False}]
    }


def build():
    files.write('Props/FlagCloth', {'ShapedMesh': {'parts': cloth()}})
    # Two crossed pictures. Each is half a metre high and wide, which covers it once, and faint upward and to its sides.
    side = [(0, 0), (0.5, 0), (0.5, 0.5), (0, 0.5)]
    files.write('Props/FlagBeam', {
        'ShapedMesh': {'parts': [
            plate(0, side, (0.25, 0, 0), pattern=1), plate(0, side, (0, 0, 0.25), angles=(0, 90, 0), pattern=1)
        ]}
    })
    # It begins softly above the pole.
    textures.write('Props/FlagLight', [[(1, 1, 1, (y / 63)**1.5 * min((63 - y) / 8, 1) * math.exp(-((x - 31.5) / 13)**2))
                                        for x in range(64)] for y in range(64)])
    flags = {}
    for team, (field, seam, sign) in TEAMS.items():
        stand(team, field)
        flags[team] = flag(team, field, seam, sign)
    files.write('Settings/FlagManagerSettings', {
        'FlagParameters': {
            '_poolSize': 1, '_ctDroppedFlag': flags['Ct'], '_trDroppedFlag': flags['Tr'], '_pickupDistance': 1.4,
            '_captureDistance': 1.8, '_flagMusicEvent': 'event:/Music/Flag'
        }
    })


if __name__ == '__main__':
    build()
