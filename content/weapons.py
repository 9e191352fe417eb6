"""Models of everything that a hand can hold. All stand with the grip at the origin, z towards the muzzle; lengths are metres.

A model is a body, moving parts with places of their own, and marker points."""
import math

import arm_clips
import arsenal
import files
import finishes
import textures
from effects import particles
from guns import GUNS as GUN_MODELS
from items import GUN_KINDS, ITEMS
from parts import (BLACK, BRASS, CALM, DARK, FORGED, LINE, OLIVE, PATTERN, RUBBER, SILVER, STEEL, Model, box, finished, pins, pipe,
                   reflex, ring)
from shapes import block, plate, tube


def height(chain, z):
    """Of a line through points (z, y), at a z."""
    for (z0, y0), (z1, y1) in zip(chain, chain[1:]):
        if min(z0, z1) <= z <= max(z0, z1) and z0 != z1:
            return y0 + (y1 - y0) * (z - z0) / (z1 - z0)
    return chain[-1][1]


def ground(blade, colour, edge=SILVER):
    """A blade whose edge, along the first points up to the tip, is ground: brighter than its flat sides. Wide ones have a
    fuller, a groove that makes them light."""
    tip = max(range(len(blade)), key=lambda i: blade[i][0])
    low, high = blade[:tip + 1], blade[tip:]
    inner = [(z, y + (height(high, z) - y) * 0.42) for z, y in low[:-1]]
    wide, long = height(high, 0) - low[0][1], blade[tip][0]

    def across(z, share):
        bottom = height(low, z)
        return bottom + (height(high, z) - bottom) * share

    def groove(share, half):
        line = [(z, across(z, share), half * end) for z, end in ((long * (0.14 + 0.08 * i), end) for i, end in enumerate(
            (0.35, 0.9, 1, 1, 1, 0.85, 0.2)))]
        return [(z, y - high) for z, y, high in line] + [(z, y + high) for z, y, high in line[::-1]]

    parts = [
        plate(0.0050, blade, (0, 0, 0.062), colour, 0.0014, pattern=PATTERN),
        plate(0.0054, low + inner[::-1], (0, 0, 0.062), edge, 0.0016, pattern=LINE, last=2),
        # Notches for the thumb on its back.
        *[
            box(0.068 + 0.0042 * i,
                0.0702 + 0.0042 * i,
                height(high, 0.008 + 0.0042 * i) - 0.0012,
                height(high, 0.008 + 0.0042 * i) + 0.0006,
                0.0053,
                RUBBER,
                0,
                last=0) for i in range(5 if wide > 0.020 else 0)
        ]
    ]
    if wide > 0.020:
        for share, thick, half, tint in ((0.69, 0.0053, 0.0026, SILVER), (0.71, 0.0056, 0.0019, DARK)):
            parts.append(plate(thick, groove(share, half), (0, 0, 0.062), tint, pattern=PATTERN, last=0))
    return parts


def knife(blade, guard_size=0.03, handle=BLACK, colour=FORGED, ring=False, edge=SILVER, trim=STEEL):
    """Held like a hammer: the blade goes on along z."""
    body = [
        tube([(-0.058, 0.009, 0.013), (-0.052, 0.013, 0.017), (-0.020, 0.0115, 0.015), (0.005, 0.0125, 0.0165),
              (0.040, 0.0115, 0.015), (0.056, 0.0105, 0.014)],
             colour=handle,
             sides=14,
             square=0.4,
             pattern=CALM), *[
                 tube([(z, 0.0128, 0.0168), (z + 0.003, 0.0128, 0.0168)], colour=RUBBER, sides=12, square=0.4, last=0)
                 for z in (-0.036, -0.024, -0.012, 0.000, 0.012, 0.024)
             ], *pins(0.0122, ((-0.044, 0.0), (0.040, 0.0))),
        block((0.020, 0.022, 0.008), (0, 0, -0.060), trim, 0.003),
        block((0.015, guard_size, 0.006), (0, 0, 0.060), trim, 0.002),
        block((0.013, 0.020, 0.007), (0, 0, 0.0535), BRASS, 0.002, last=1), *ground(blade, colour, edge)
    ]
    if ring:
        body += [{
            **part, 'angles': (0, 90, 0)
        } for part in (tube([(-0.004, 0.019, 0.019), (-0.003, 0.020, 0.020), (0.003, 0.020, 0.020), (0.004, 0.019,
                                                                                                     0.019)], (0, 0, -0.080),
                            trim,
                            sides=18),
                       tube([(-0.0043, 0.0125, 0.0125), (0.0043, 0.0125, 0.0125)], (0, 0, -0.080), RUBBER, sides=16, last=1))]
    return Model(body)


def claw():
    """A blade that bends down like one."""
    low, high = [], []
    for i in range(9):
        t = i / 8
        z, y, half = 0.118 * math.sin(1.25 * t) / math.sin(1.25), -0.064 * t**2.1, 0.0170 * (1 - t)**0.6
        lean = math.atan2(-0.064 * 2.1 * t**1.1, 0.118 * 1.25 * math.cos(1.25 * t) / math.sin(1.25))
        low.append((z + half * math.sin(lean), y - half * math.cos(lean)))
        high.append((z - half * math.sin(lean), y + half * math.cos(lean)))
    return low + high[-2::-1]


def grenade(colour, stripe, tall=0.055, radius=0.030, round_=False):
    """With a lever that the hand holds down, and the pin with its ring."""
    shell = [(-tall, radius * 0.5, radius * 0.5), (-tall * 0.72, radius * 0.95, radius * 0.95), (0, radius * 1.1, radius * 1.1), (tall * 0.7, radius * 0.85, radius * 0.85), (tall * 0.85, radius * 0.4, radius * 0.4)] if round_ else \
        [(-tall, radius * 0.9, radius * 0.9), (-tall * 0.92, radius, radius), (tall * 0.8, radius, radius), (tall * 0.95, radius * 0.6, radius * 0.6)]
    up = (-90, 0, 0)
    half, around = (0.004, radius * 1.13) if round_ else (0.008, radius * 1.03)
    if round_:
        # Cast in rows, each a little apart from the next.
        rows = [(z * tall, radius * r) for z, r in ((-0.50, 1.035), (-0.22, 1.095), (0.26, 1.055), (0.50, 0.965))]
        cast = [tube([(z - 0.0012, r, r), (z + 0.0012, r, r)], colour=DARK, angles=up, sides=10, last=-1) for z, r in rows]
    else:
        # Rims above and below, and holes around the top from which it works.
        rim = radius * 1.05
        cast = [tube([(z, rim, rim), (z + 0.004, rim, rim)], colour=DARK, angles=up, sides=10, last=0) for z in (-tall * 0.90, tall * 0.72)]
        cast += [tube([(0, 0.0042, 0.0042), (0.0012, 0.0042, 0.0042)],
                      (radius * math.sin(a), tall * 0.50, radius * math.cos(a)), RUBBER, (0, math.degrees(a), 0), 8, last=-1)
                 for a in (i * math.pi / 6 for i in range(12))]
    return Model([
        tube(shell, colour=colour, angles=up, sides=10, pattern=PATTERN),
        tube([(-half, around, around), (half, around, around)], colour=stripe, angles=up, sides=10, pattern=LINE), *cast,
        # The fuse: a collar, its head, and the bolt on which the lever turns.
        tube([(tall * 0.84, 0.0125, 0.0125), (tall * 0.84 + 0.007, 0.0125, 0.0125)], colour=DARK, angles=up, sides=8, last=0),
        tube([(tall * 0.9, 0.010, 0.010), (tall + 0.020, 0.009, 0.009)], colour=STEEL, angles=up, sides=6),
        block((0.0135, 0.0085, 0.0150), (0, tall + 0.0170, 0.002), STEEL, 0.0015, last=-1),
        tube([(-0.0085, 0.0022, 0.0022), (0.0085, 0.0022, 0.0022)], (0, tall + 0.0185, 0.0065), BRASS, (0, 90, 0), 6, last=-1),
        plate(0.012, [(0.0, tall + 0.018), (0.020, tall + 0.020), (0.040, tall * 0.6), (0.040, -0.01), (0.036, -0.01),
                      (0.034, tall * 0.55), (0.015, tall + 0.010)],
              colour=SILVER,
              bevel=0.001),
        ring(0.0115, 0.0022, 0.0022, (-0.0175, tall + 0.0075, -0.002), BRASS, 8, (0, 74, 0)),
        tube([(-0.016, 0.0014, 0.0014), (0.010, 0.0014, 0.0014)], (-0.002, tall + 0.0165, -0.002), BRASS, (0, 90, 0), 6, last=0)
    ])


def snowball():
    """Pressed by hand: lumpy, white where it stands out, and blue in its dents and below."""
    radius, rows, around = 0.039, 9, 14
    rings = []
    for row in range(rows + 1):
        up = math.pi * (0.04 + 0.92 * row / rows)
        points, colours = [], []
        for i in range(around):
            a = (i + 0.5) * 2 * math.pi / around
            lump = 0.45 * math.sin(3 * a + 2.2 * up) + 0.35 * math.sin(5 * a - 3.1 * up + 1) + 0.35 * math.sin(2 * a + 5.3 * up + 2)
            lump *= math.sin(up)
            away = radius * (1 + 0.075 * lump)
            points.append((away * math.sin(up) * math.cos(a), away * math.sin(up) * math.sin(a), -away * math.cos(up)))
            shade = min(max(0.34 - 0.45 * lump - 0.30 * math.sin(up) * math.sin(a), 0), 1)
            colours.append('#%02X%02X%02X' % tuple(round(high + (low - high) * shade) for high, low in ((252, 158), (253, 190), (255, 232))))
        rings.append({'centre': (0, 0, 0), 'half': (radius, radius), 'points': points, 'colours': colours})
    return Model([{'form': 'Tube', 'rings': rings, 'position': (0, 0, 0), 'colour': '#F2F7FB', 'sides': around, 'pattern': 0.02}])


def blade(*points):
    """A little larger than life, so that its shape is told at a glance."""
    return [(z * 1.12, y * 1.32) for z, y in points]


def kunai():
    return blade((0, -0.006), (0.02, -0.022), (0.12, 0.0), (0.02, 0.022), (0, 0.006))


MODELS = {
    **GUN_MODELS,
    'Knife': lambda: knife(blade((0, -0.013), (0.10, -0.013), (0.145, 0.006), (0.125, 0.012), (0, 0.013))),
    'KnifeBayonet': lambda: knife(
        blade((0, -0.011), (0.13, -0.011), (0.175, 0.002), (0.15, 0.010), (0.12, 0.007), (0, 0.011)), 0.045, '#4A3A2A'),
    'KnifeKarambit': lambda: knife(claw(),
                                   0.024,
                                   '#33383F',
                                   ring=True),
    'jKommando': lambda: knife(blade((0, -0.014), (0.09, -0.016), (0.155, 0.014), (0, 0.014)), 0.034, OLIVE),
    'KnifeButterfly': lambda: butterfly(),
    'FlipKnife': lambda: knife(blade((0, -0.009), (0.07, -0.014), (0.125, 0.004), (0.10, 0.012),
                                     (0, 0.009)), 0.02, '#3B2F26'),
    'KunaiKnife': lambda: knife(kunai(), 0.014, '#7A2E2A', ring=True),
    'ScorpionKnife': lambda: knife(blade((0, -0.012), (0.03, -0.020), (0.05, -0.010), (0.08, -0.022), (0.15, 0.010),
                                         (0.10, 0.008), (0, 0.012)),
                                   0.036,
                                   '#23272D',
                                   colour='#C98A3A'),
    'CandyCane': lambda: candy(),
    'KnifeSting': lambda: knife(blade((0, -0.006), (0.17, 0.0), (0, 0.006)), 0.030, '#20242A', colour='#9FE0E8'),
    'GrenadeHE': lambda: grenade('#5A6640', '#C9A13A', round_=True),
    'GrenadeSmoke': lambda: grenade('#6F7780', '#C7CCD1', 0.062),
    'GrenadeFlash': lambda: grenade('#3A5C78', '#E6EDF2', 0.058, 0.026),
    'GrenadeSnowball': snowball,
    'Bomb': lambda: bomb(),
    'DefuseKit': lambda: kit(),
}


def butterfly():
    # Two halves with holes, which close around the blade.
    handle = [
        box(-0.052, 0.057, -0.011, 0.011, 0.008, '#8C949C', 0.003, 1), *pins(0.0042, ((0.050, 0.0), (-0.046, 0.0))), *[
            tube([(-0.0043, r, r), (0.0043, r, r)], (0, 0, z), RUBBER, (0, 90, 0), 12, last=1)
            for z, r in ((0.030, 0.0060), (0.010, 0.0060), (-0.010, 0.0056), (-0.028, 0.0050))
        ]
    ]
    model = knife(blade((0, -0.009), (0.09, -0.011), (0.130, 0.0), (0.09, 0.009), (0, 0.009)), 0.02)
    model.body = [part for part in model.body if part.get('form') == 'Plate']
    model.parts = {'Handle1': ((0.006, 0, 0), handle), 'Handle2': ((-0.006, 0, 0), handle)}
    return model


def candy():
    body = []
    for i in range(9):
        body.append(pipe(-0.06 + 0.032 * i, -0.028 + 0.032 * i, 0, 0.012, '#D8342E' if i % 2 else '#F4F1EA'))
    for i in range(6):
        angle = math.radians(30 * i)
        centre = (0, 0.04 - 0.04 * math.cos(angle), 0.228 + 0.04 * math.sin(angle))
        body.append(
            tube([(-0.012, 0.012, 0.012), (0.012, 0.012, 0.012)], centre, '#D8342E' if i % 2 else '#F4F1EA',
                 (-30 * i, 0, 0), 8))
    return Model(body)


def bomb():
    """Wrapped charges, a keypad and a blinking light."""
    left = -0.12
    body = [
        block((0.24, 0.05, 0.15), (left, 0.0, 0.02), '#3A3F36', 0.010, pattern=1),
        block((0.10, 0.022, 0.085), (left - 0.04, 0.034, 0.01), '#23272B', 0.005),
        block((0.030, 0.018, 0.030), (left + 0.065, 0.032, 0.045), '#23272B', 0.004)
    ]
    body += [
        tube([(-0.074, 0.014, 0.014), (0.074, 0.014, 0.014)], (left - 0.095 + 0.038 * i, -0.030, 0.02),
             '#B2352B',
             sides=8) for i in range(6)
    ]
    body += [block((0.008, 0.062, 0.154), (left + x, -0.008, 0.02), '#1D2023', 0.002) for x in (-0.09, 0.09)]
    body += [
        block((0.013, 0.005, 0.010), (left - 0.060 + 0.020 * (i % 3), 0.047, 0.012 - 0.014 * (i // 3)),
              '#8E959B',
              0.001,
              last=0) for i in range(9)
    ]
    light = (left + 0.065, 0.042, 0.045)
    model = Model(body,
                  Display=((left - 0.04, 0.046, 0.036), [block((0.074, 0.006, 0.022), colour='#B7D7A0', bevel=0.001)]),
                  Indicator=(light, [block((0.016, 0.008, 0.016), colour='#5A2320', bevel=0.003)]),
                  IndicatorLighted=(light, [block((0.016, 0.009, 0.016), colour='#FF4436', bevel=0.003)]))
    model.points['Light'] = {'position': (left + 0.065, 0.05, 0.045), 'BombIndicator': {},
                             'children': [{'name': 'Flare', 'LensFlare': {'_castsShadows': False}}]}
    model.components = {
        'BombMap': {'Displays': ['Display'], 'Indicator': 'Indicator', 'IndicatorLighted': 'IndicatorLighted'}
    }
    return model


def kit():
    """Pliers in a pouch."""
    jaw = plate(0.008, [(0.02, -0.004), (0.075, -0.003), (0.078, 0.002), (0.02, 0.009)], (0, 0.036, 0.01), SILVER, 0.001)
    handles = [tube([(-0.09, 0.007, 0.008), (0, 0.006, 0.007)], (x, 0.036, 0.025), '#C4503A', (0, turn, 0), 6)
               for x, turn in ((0.004, 8), (-0.004, -8))]
    return Model([
        block((0.11, 0.045, 0.16), (0, 0, 0), '#3F4A3A', 0.012, pattern=1),
        block((0.114, 0.012, 0.11), (0, 0.026, -0.01), '#566349', 0.005),
        block((0.02, 0.014, 0.02), (0, 0.032, 0.04), '#23272B', 0.003), jaw, *handles
    ])


# Where empty cases come out, for all others on the right of the receiver.
PORTS = {'Pistol': (0.012, 0.070, 0.030), 'FAMAS': (0.026, 0.080, -0.080)}


def shells(kind, item):
    """Each shot throws one up and to the right. Where hands work the bolt, it comes when they have drawn it back."""
    late = {'Sniper': 0.52, 'Shotgun': 0.28}.get(kind, 0) * arsenal.durations(item).get('Shoot', 0)
    size = {'Pistol': 0.010, 'Smg': 0.010, 'Shotgun': 0.030}.get(kind, 0.016)
    when = {'rate': 1 / late, 'duration': late * 1.3} if late else {'burst': 1, 'duration': 0.01}
    place = PORTS.get(item) or PORTS.get(kind, (0.020, 0.090, 0.085))
    return {
        'position':
            place,
        'angles': (-72, 50, 0) if kind == 'Sniper' else (-48, 62, 0),
        **particles('Shell',
                    # They leave the picture quickly, so that one sees who comes there.
                    life=(0.20, 0.26),
                    speed=(2.8, 3.6),
                    size=(size, size),
                    spread=12,
                    gravity=7.0,
                    spin={
                        'from': 500,
                        'to': 1100
                    },
                    colours=[[0, '#FFFFFF'], [0.7, '#FFFFFF'], [1, '#FFFFFF00']],
                    **when)
    }


# How many times as large as those of other guns the flashes of the strongest are.
FLASHES = {'Shotgun': 1.25, 'Sniper': 1.3}


def template(folder, model, mesh_only, seen=''):
    """The body with its parts below it."""

    def shown(name, at=None, children=None):
        item = {'name': name, 'position': at, 'MeshFilter': {'_mesh': folder + seen + name}}
        if not mesh_only:
            item['MeshRenderer'] = {'_materials': [model.materials.get(name, 'Weapons/Material')]}
        if children:
            item['children'] = children
        return item

    children = [shown(part, place) for part, (place, _) in model.parts.items()]
    if not mesh_only:
        children += [{'name': point, **item} for point, item in model.points.items()]
    return shown('Body', None, children)


# Where a sight with a dot is mounted: z, and the height of what it stands on.
RAILS = {'AKR12': (0.03, 0.117), 'FAMAS': (0.03, 0.154), 'MP7': (0.02, 0.109), 'P90': (0.05, 0.133)}


def counter():
    """A small display for the kills made with a skin. Its last digit is on the right."""
    digits = '0123456789'
    textures.write('Textures/Weapons/Digits', [sum(rows, []) for rows in zip(*(digit_picture(d) for d in digits))])
    files.write('Weapons/DigitsMaterial', {
        'Material': {'shader': 'Shaders/Standard', 'features': ['PAINTED'], 'texture': 'Textures/Weapons/Digits'}
    })
    # At first each shows its own number, so that the way from one digit to the next can be told.
    files.write('Inventory/StatTrackDisplay', {'PictureMesh': {'pictures': [{
        'position': (0.0065 * (i - 2.5), 0, -0.0012), 'size': (0.0065, 0.0105), 'from': (i / 10, 0), 'to': ((i + 1) / 10, 1)
    } for i in range(6)]}})
    files.write('Inventory/StatTrackBody', {'ShapedMesh': {'parts': [
        block((0.046, 0.015, 0.002), (0, 0, 0), '#2A2E33', 0.0008), block((0.003, 0.003, 0.002), (0.0215, 0, -0.0006), '#FF8A2B')
    ]}})
    files.write('Inventory/StatTrackCounter', {
        'StatTrackController': {'_displayMeshFilter': 'Display'}, 'MeshFilter': {'_mesh': 'Inventory/StatTrackBody'},
        'MeshRenderer': {'_materials': ['Weapons/PlainMaterial'], '_castsShadows': False},
        'children': [{
            'name': 'Display', 'MeshFilter': {'_mesh': 'Inventory/StatTrackDisplay'},
            'MeshRenderer': {'_materials': ['Weapons/DigitsMaterial'], '_castsShadows': False}
        }]
    })


# Which of its seven bars a digit lights: top, upper left, upper right, middle, lower left, lower right, bottom.
BARS = {'0': 'abcefg', '1': 'cf', '2': 'acdeg', '3': 'acdfg', '4': 'bcdf', '5': 'abdfg', '6': 'abdefg', '7': 'acf',
        '8': 'abcdefg', '9': 'abcdfg'}


def digit_picture(digit):
    places = {'a': (5, 4, 15, 4), 'b': (4, 5, 4, 15), 'c': (16, 5, 16, 15), 'd': (5, 16, 15, 16), 'e': (4, 17, 4, 27),
              'f': (16, 17, 16, 27), 'g': (5, 28, 15, 28)}

    def pixel(x, y):
        for bar, (x0, y0, x1, y1) in places.items():
            if x0 - 1.5 <= x <= x1 + 1.5 and y0 - 1.5 <= y <= y1 + 1.5:
                return (1.0, 0.62, 0.22) if bar in BARS[digit] else (0.15, 0.13, 0.12)
        return (0.09, 0.09, 0.10)

    return [[pixel(x, y) for x in range(20)] for y in range(32)]


def build():
    counter()
    finishes.write()
    files.write('Weapons/StickerMesh', {'PictureMesh': {'pictures': [{}]}})
    files.write(
        'Weapons/Material', {
            'Material': {
                'shader': 'Shaders/Standard',
                'features': ['SHINY', 'RELIEF'],
                'texture': 'Textures/Weapons/Finishes',
                'repeats': True
            }
        })
    files.write('Weapons/SightGlass', {'Material': {'shader': 'Shaders/Effect', 'clear': True, 'tint': (1.3, 1.3, 1.3, 1)}})
    files.write('Weapons/PlainMaterial', {'Material': {'shader': 'Shaders/Standard'}})
    # How they lie in the level.
    files.write('Parameters/DroppedWeapon', {'PhysicsMaterial': {'_friction': 0.7, '_bounciness': 0.2}})
    files.write('Parameters/WeaponDropParameters',
                {'WeaponDropParameters': {'_material': 'Parameters/DroppedWeapon',
                                          '_dropCollisionEvent': 'event:/Game/Weapons/Drop',
                                          '_takeEvent': 'event:/Game/Weapons/Take'}})
    for item in ITEMS:
        model = MODELS[item]()
        if item in RAILS:
            reflex(model, *RAILS[item], arsenal.COLLIMATORS[item])
        if 'Gunlock1' in model.parts and ITEMS[item][1] in GUN_KINDS:
            model.points['Shells'] = shells(ITEMS[item][1], item)
        if ITEMS[item][1] in FLASHES:
            model.points['MuzzlePoint']['scale'] = FLASHES[ITEMS[item][1]]
        path = 'Weapons/%s/%s_' % (item, item)
        folder = path + 'Model/'
        for part, shapes in (('Body', model.body), *((part, shapes) for part, (_, shapes) in model.parts.items())):
            files.write(folder + part, {'ShapedMesh': {'parts': finished(shapes)}})
            # As its holder sees it, who is nearer than anybody else.
            files.write(folder + 'Held' + part, {'ShapedMesh': {'pieces': [{'mesh': folder + part}], 'level': -1}})
        pieces = [{'mesh': folder + 'Body'}] + [{'mesh': folder + part, 'position': place}
                                                for part, (place, _) in model.parts.items()]
        files.write(folder + 'Combined', {'ShapedMesh': {'pieces': pieces, 'level': 1}})
        # The two finer kinds shine.
        for i, suffix in enumerate(files.QUALITIES):
            files.write(path + suffix,
                        {'WeaponMaterial': {'_mainMaterial': 'Weapons/Material' if i < 2 else 'Weapons/PlainMaterial'}})
        # The level of detail group takes the body's place for the whole. The other parts work in a hand only.
        sounds = 'Gun' if ITEMS[item][1] in GUN_KINDS else {'Knife': 'Knife', 'Grenade': 'Grenade'}.get(ITEMS[item][1], 'Weapon')
        whole = {
            'WeaponLodGroup': {}, 'WeaponMap': {}, 'WeaponMaterialController': {}, 'WeaponAnimationEventController': {},
            'WeaponAnimationController': {}, sounds + 'SoundController': {}, 'WeaponStatTrackController': {},
            'WeaponStickerController': {}, **model.components,
            'children': [{**template(folder, model, False), 'position': arm_clips.GRIP}]
        }
        files.write(path + 'Model', whole)
        for i, (part, place, size) in enumerate(model.stickers):
            files.write('%sSticker%d%s' % (folder, i + 1, '_' + part if part else ''), {
                'position': place, 'angles': (0, 90, 0), 'scale': (size, size, 1),
                'MeshFilter': {'_mesh': 'Weapons/StickerMesh'},
                'MeshRenderer': {'_materials': ['Weapons/PlainMaterial'], '_castsShadows': False}
            })
        # What others hold is never as near as one's own hands.
        for part in ('Body', *model.parts):
            files.write(folder + 'Far' + part, {'ShapedMesh': {'pieces': [{'mesh': folder + part}], 'level': 1}})
        for layer, seen in enumerate(('Held', 'Far')):
            files.write(folder + 'L%d_LOD0' % layer, template(folder, model, True, seen))
            files.write(folder + 'L%d_LOD0_C' % layer, {'MeshFilter': {'_mesh': folder + 'Combined'}})


if __name__ == '__main__':
    build()
