"""Flashes, dust, sparks, smoke, tracers and holes, and which of them a shot makes where."""
import files
import particles as pictures
from shapes import tube

FOLDER = 'Effects/'
# All particles have one material, so that they are drawn together: which picture, how many of its kind, and whether
# it covers what is behind it or only adds light.
LOOKS = {
    'Smoke': (pictures.SMOKE, 2, 0),
    'Dust': (pictures.DUST, 2, 0),
    # Burning smoke. It covers as much as it shines: light alone would add up to yellow, and to green behind smoke.
    'Fire': (pictures.SMOKE, 2, 0.4),
    'Chip': (pictures.CHIP, 2, 0),
    'Shell': (pictures.SHELL, 1, 0),
    'Splinter': (pictures.SPLINTER, 1, 0),
    'Drops': (pictures.DROPS, 2, 0),
    'Burst': (pictures.BURST, 3, 1),
    'Jet': (pictures.JET, 1, 1),
    'Glow': (pictures.GLOW, 1, 1),
    'Spark': (pictures.SPARK, 1, 1),
}


def material(name, texture, features):
    files.write(
        FOLDER + name + 'Material', {
            'Material': {
                'shader': 'Shaders/Effect', 'texture': 'Textures/Effects/' + texture if texture else None,
                'clear': True, 'features': features
            }
        })


def particles(look,
              burst=0,
              rate=0.0,
              duration=0.1,
              life=(0.3, 0.5),
              speed=(1, 2),
              size=(0.1, 0.2),
              spread=25,
              colours=None,
              growth=None,
              **more):
    picture, variants, glow = LOOKS[look]
    if look in ('Smoke', 'Fire'):
        # It is lit from above, and stays upright.
        more = {'turn': around(25), **more}
    fields = {
        '_materials': [FOLDER + 'ParticleMaterial'], '_castsShadows': False, '_playsAtStart': False, '_burst': burst,
        '_rate': rate, '_duration': duration, '_life': {'from': life[0],
                                                        'to': life[1]}, '_speed': {'from': speed[0], 'to': speed[1]},
        '_size': {'from': size[0], 'to': size[1]}, '_spread': spread, '_colours': colours, '_growth': growth,
        '_columns': pictures.COLUMNS, '_picture': picture, '_variants': variants, '_glow': glow
    }
    fields.update({'_' + key: value for key, value in more.items()})
    return {'ParticleSystem': fields}


def effect(name, first, *others):
    """The first system stands on the root; the others play along."""
    files.write(FOLDER + name,
                {**first, 'children': [{'name': 'Part%d' % i, **other} for i, other in enumerate(others)] or None})


def upward(first):
    """Flies up unless its user turns it."""
    return {'angles': (-90, 0, 0), **first}


def lifted(height, system):
    """So far above the ground that it doesn't cut the picture in two."""
    return {'position': (0, 0, height), **system}


def fading(colour, alpha=1.0):
    """A colour that is gone at the end."""

    def code(a):
        return '%s%02X' % (colour, round(a * 255))

    return [[0, code(alpha)], [0.35, code(alpha * 0.8)], [1, code(0)]]


def around(value):
    return {'from': -value, 'to': value}


def dust(colour, strength=1.0, count=6):
    """What a bullet throws up: quick at first, then it hangs in the air."""
    return particles('Dust',
                     count,
                     life=(0.5, 1.3),
                     speed=(0.5 * strength, 4.2 * strength),
                     size=(0.16, 0.36),
                     spread=28,
                     colours=[[0, colour + 'D0'], [0.2, colour + '80'], [1, colour + '00']],
                     growth=[[0, 0.35], [0.2, 1.4], [1, 2.6]],
                     drag=5.5,
                     gravity=-0.25,
                     spin=around(50),
                     softness=0.10)


def chips(colour, count, look='Chip', size=(0.012, 0.04), speed=(1.5, 5.0)):
    return particles(look,
                     count,
                     life=(0.35, 0.75),
                     speed=speed,
                     size=size,
                     spread=55,
                     colours=[[0, colour], [0.8, colour], [1, colour + '00']],
                     gravity=9.8,
                     drag=0.6,
                     spin=around(900))


def sparks(count, speed=(3, 9), life=(0.10, 0.34), size=(0.010, 0.020), stretch=0.035):
    return particles('Spark',
                     count,
                     life=life,
                     speed=speed,
                     size=size,
                     spread=60,
                     colours=[[0, '#FFF4D0'], [0.5, '#FFC060'], [1, '#FF602000']],
                     gravity=9.8,
                     stretch=stretch)


def blink(size, colour='#FFC070', alpha=0.7, length=0.05):
    return particles('Glow',
                     1,
                     life=(length, length),
                     speed=(0, 0),
                     size=(size, size),
                     colours=fading(colour, alpha))


def flash(size, length, smoke):
    return (particles('Burst',
                      1,
                      life=(length, length * 1.3),
                      speed=(0, 0),
                      size=(size, size * 1.35),
                      colours=[[0, '#FFFFFF'], [0.6, '#FFE0B0'], [1, '#FF903000']],
                      growth=[[0, 0.75], [0.4, 1.1], [1, 0.9]]),
            particles('Jet',
                      2,
                      life=(length, length * 1.2),
                      speed=(2.0, 3.0),
                      size=(size * 0.35, size * 0.5),
                      spread=9,
                      colours=[[0, '#FFFFFF'], [1, '#FF903000']],
                      stretch=size * 0.45), blink(size * 2.6, '#FFB060', 0.26, length * 1.4),
            sparks(4, (3, 8), (0.04, 0.11), (0.004, 0.009), 0.012),
            particles('Dust',
                      3,
                      life=(0.35, 0.9),
                      speed=(0.5, 1.9),
                      size=(0.05, 0.10),
                      spread=10,
                      colours=[[0, '#D8D6D200'], [0.12, '#D8D6D2' + smoke], [1, '#D8D6D200']],
                      growth=[[0, 0.5], [1, 3.2]],
                      drag=3.5,
                      gravity=-0.5,
                      spin=around(40)))


# Which surfaces look alike when they are hit: their effect, the kind of their holes, and how large these are with the cracks
# around them.
IMPACTS = [
    (['Ground'], 'Ground', 'Soft', 0.09),
    (['Plaster'], 'Plaster', 'Stone', 0.25),
    (['Concrete'], 'Concrete', 'Stone', 0.20),
    (['Brick'], 'Brick', 'Stone', 0.20),
    (['Tile'], 'Tile', 'Stone', 0.22),
    (['Wood', 'ThinWood'], 'Wood', 'Wood', 0.22),
    (['Metal', 'MetalGrate', 'SolidMetal', 'ThinMetal'], 'Metal', 'Metal', 0.055),
    (['Glass'], 'Glass', 'Glass', 0.17),
    (['Cardboard', 'SurfaceMarkTrigger'], 'Cardboard', 'Soft', 0.07),
]


def details(high, medium, low, very_low):
    return {
        '_highDetailCount': high, '_mediumDetailCount': medium, '_lowDetailCount': low, '_veryLowDetailCount': very_low
    }


def holes():
    """Each a part of the sheet; their names by kind."""
    named, lines = {}, []
    count = sum(len(kind) for kind in pictures.HOLES.values())
    height = -(-count // pictures.COLUMNS) * pictures.CELL
    for kind, shapes in pictures.HOLES.items():
        for i in range(len(shapes)):
            row, column = divmod(len(lines), pictures.COLUMNS)
            area = {
                'x': column * pictures.CELL, 'y': height - (row + 1) * pictures.CELL, 'width': pictures.CELL,
                'height': pictures.CELL
            }
            lines.append(('Hole' + kind + str(i), {'Sprite': {'texture': 'Textures/Effects/Holes', **area}}))
            named.setdefault(kind, []).append(FOLDER + lines[-1][0])
    files.write_list(FOLDER + 'Holes', lines)
    return named


def impacts():
    effect('ImpactGround', dust('#E4CCA0', 1.2, 8), chips('#8A7450', 8, speed=(1.5, 4.5)))
    effect('ImpactPlaster', dust('#FFF6E2', 1.1, 8), chips('#E2D5BC', 7), blink(0.16))
    effect('ImpactConcrete', dust('#ECE8DE', 1, 7), chips('#8F8B84', 8), blink(0.2), sparks(3))
    effect('ImpactBrick', dust('#E4B294', 1, 7), chips('#9A5338', 8), blink(0.16))
    effect('ImpactTile', dust('#FFF8EC', 0.8, 5), chips('#F0E6D4', 10, size=(0.015, 0.05)), blink(0.16))
    effect('ImpactWood', dust('#DCB888', 0.8, 5), chips('#C79A60', 8, 'Splinter', (0.05, 0.12)))
    effect('ImpactCardboard', dust('#E0C49C', 0.7, 4), chips('#C9A77A', 4, size=(0.02, 0.05), speed=(0.8, 2.2)))
    effect('ImpactGlass', chips('#E4F4FA', 16, size=(0.015, 0.06)), dust('#E8F2F6', 0.6, 2), blink(0.2, '#D0ECFF'))
    effect('ImpactMetal', sparks(12), blink(0.32, '#FFC870', 0.9), dust('#D8D8D8', 0.6, 3))
    effect(
        'ImpactBody',
        particles('Dust',
                  7,
                  life=(0.22, 0.5),
                  speed=(0.4, 2.6),
                  size=(0.07, 0.15),
                  spread=32,
                  colours=[[0, '#A01C18D0'], [0.3, '#8A161290'], [1, '#70100C00']],
                  growth=[[0, 0.5], [1, 2.6]],
                  drag=4.0,
                  gravity=1.5,
                  spin=around(60)),
        particles('Drops',
                  12,
                  life=(0.25, 0.5),
                  speed=(1.0, 4.0),
                  size=(0.008, 0.026),
                  spread=50,
                  colours=fading('#7A0F0C'),
                  gravity=9.8,
                  stretch=0.007))

    named = holes()
    files.write(
        FOLDER + 'SurfaceImpactParams', {
            'SurfaceImpactParams': {
                '_effectDetails': details(24, 16, 10, 5),
                '_decalsParameters': {
                    '_decalsMaterial': FOLDER + 'DecalMaterial', '_effectDetails': details(120, 80, 40, 20)
                },
                '_bulletImpactParams': [{
                    '_surfaceTypes': surfaces, '_particles': '/' + FOLDER + 'Impact' + name, '_decals': named[hole],
                    '_size': [size, size], '_turn': 5 if hole == 'Wood' else 180
                } for surfaces, name, hole, size in IMPACTS],
                '_bulletImpactSoundEvent': 'event:/Game/Impacts/Bullet',
                '_knifeImpactSoundEvent': 'event:/Game/Impacts/Knife'
            }
        })
    files.write(
        FOLDER + 'CharacterImpactParams',
        {'CharacterImpactParams': {
            '_particles': '/' + FOLDER + 'ImpactBody', '_effectDetails': details(12, 8, 6, 3)
        }})


def flashes():
    effect('MuzzlePistol', *flash(0.20, 0.045, '38'))
    effect('MuzzleSniper', *flash(0.34, 0.06, '50'))
    files.write(
        FOLDER + 'MuzzleFlashParams', {
            'MuzzleFlashParams': {
                '_effectDetails': details(14, 10, 6, 3),
                '_params': [{'_type': 'PistolType1', '_particles': '/' + FOLDER + 'MuzzlePistol'},
                            {'_type': 'SniperType1', '_particles': '/' + FOLDER + 'MuzzleSniper'}],
                # Above the gun and behind the muzzle: it falls on what the holder sees.
                '_lightParams': {'_lightColor': '#FFB070', '_lightIntensity': 3.0, '_lightRange': 2.4,
                                 '_offset': [-0.08, 0.22, -0.22]}
            }
        })


def tracers():
    # A streak along z, thin and hot.
    files.write(
        FOLDER + 'TracerMesh', {
            'ShapedMesh': {
                'parts': [
                    # For this shader the pattern's share is how much is seen.
                    tube([(-1, 0.05, 0.05), (-0.5, 0.5, 0.5), (0.8, 1, 1), (1, 0.2, 0.2)],
                         colour='#FFE2A0',
                         sides=6,
                         pattern=1)
                ]
            }
        })
    files.write(
        FOLDER + 'Tracer', {
            'MeshFilter': {'_mesh': FOLDER + 'TracerMesh'},
            'MeshRenderer': {'_materials': [FOLDER + 'TracerMaterial'], '_castsShadows': False}, 'BulletTracer': {}
        })
    # Thickness, length and speed against a rifle's.
    guns = {
        'Pistol': (0.8, 0.65, 0.8), 'HeavyPistol': (1.0, 0.8, 0.9), 'Smg': (0.8, 0.75, 0.85), 'Rifle': (1, 1, 1),
        'SniperRifle': (1.5, 1.7, 1.5), 'Submachine': (0.9, 0.9, 0.95)
    }
    files.write(
        FOLDER + 'BulletTraceParams', {
            'BulletTraceEffectParams': {
                '_prefab': '/' + FOLDER + 'Tracer', '_effectDetails': details(28, 20, 12, 6),
                '_tracerParamsList': [{'TraceType': name, 'ScaleXYMult': thick, 'ScaleZMult': long, 'SpeedMult': fast}
                                      for name, (thick, long, fast) in guns.items()],
                '_soundParameters': {'_triggerRadius': 1.6, '_triggerHeight': 1,
                                     '_soundEvent': 'event:/Game/Weapons/FlyBy'},
                # First it comes out of the muzzle; then it keeps its thickness for the eye.
                'ScaleXY': 0.012, 'ScaleZ': 1.1, 'Speed': 360, 'Offset': 2.2,
                'TracingScaleXY': [[0, 0.5], [0.1, 1], [1, 4]], 'TracingScaleZ': [[0, 0.4], [0.08, 1], [1, 1.6]],
                'ScaleXYTps': 0.014, 'ScaleZTps': 1.3, 'SpeedTps': 320, 'OffsetTps': 1.2,
                'TracingScaleXYTps': [[0, 1], [1, 1.5]], 'TracingScaleZTps': [[0, 0.5], [0.05, 1], [1, 1.3]],
                'collimatorXYMult': 0.7, 'collimatorZMult': 0.9, 'collimatorSpeedMult': 1.2
            }
        })


def blast(name, scale):
    """A ball of fire that turns into smoke, sparks and earth that fly far, and dust that runs along the ground. A larger one
    takes longer."""

    def more(least, most, power=1.0):
        return least * scale**power, most * scale**power

    fire = particles('Fire',
                     22,
                     life=more(0.34, 0.70, 0.5),
                     speed=more(4, 13),
                     size=more(1.6, 3.0),
                     spread=85,
                     colours=[[0, '#FFE0B0'], [0.1, '#FF9A48'], [0.35, '#FF8428'], [0.62, '#A85018B0'], [1, '#30100600']],
                     growth=[[0, 0.4], [0.3, 1.3], [1, 1.7]],
                     drag=5.5,
                     gravity=-1.5,
                     spin=around(60),
                     softness=0.5 * scale)
    # Dark red while there is fire in it.
    smoke = particles('Smoke',
                      34,
                      life=more(1.2, 3.0, 0.5),
                      speed=more(3, 14),
                      size=more(1.5, 2.8),
                      spread=75,
                      colours=[[0, '#3A241800'], [0.10, '#3A241800'], [0.20, '#46301EF0'], [0.38, '#62554AF0'],
                               [0.6, '#847A70B0'], [1, '#948C8200']],
                      growth=[[0, 0.45], [0.3, 1.3], [1, 2.2]],
                      drag=4.2,
                      gravity=-0.7 * scale,
                      spin=around(8),
                      depth=0.45,
                      softness=scale)
    ring = particles('Smoke',
                     36,
                     life=more(0.6, 1.3, 0.5),
                     speed=more(24, 34),
                     size=more(0.7, 1.3, 0.6),
                     spread=88,
                     hollow=0.96,
                     colours=[[0, '#DCC9A400'], [0.06, '#DCC9A4E8'], [0.35, '#DCC9A4A0'], [1, '#DCC9A400']],
                     growth=[[0, 0.5], [0.3, 1.2], [1, 2.2]],
                     drag=6,
                     gravity=-0.2,
                     spin=around(10),
                     softness=0.35 * scale)
    # It is thrown straight up, and falls.
    earth = particles('Smoke',
                      9,
                      life=more(0.5, 1.0, 0.5),
                      speed=more(10, 18, 0.5),
                      size=more(0.35, 0.7),
                      spread=36,
                      colours=[[0, '#5A4834F0'], [0.5, '#6A5640B0'], [1, '#7A684E00']],
                      growth=[[0, 0.5], [1, 2.0]],
                      drag=3.0,
                      gravity=12,
                      spin=around(20),
                      softness=0.4)
    flash = particles('Burst', 4, life=(0.08, 0.16), speed=(0, 0), size=more(4, 5.5), colours=fading('#FFF0D0'))
    shine = particles('Glow', 2, life=(0.25, 0.45), speed=(0, 1), size=more(5, 7), colours=fading('#FF8030', 0.6),
                      softness=1.2 * scale)
    light = {'EffectLight': {'_colour': '#FFB060', '_intensity': 9, '_range': 13 * scale, '_duration': 0.35 * scale**0.5}}
    effect(name, upward({**fire, **light}), smoke, lifted(0.2 * scale, ring), earth,
           sparks(44, more(8, 22, 0.5), (0.25, 0.8), more(0.03, 0.06, 0.5)),
           chips('#5C5044', 26, size=more(0.05, 0.16, 0.5), speed=more(6, 16, 0.5)), lifted(1.1 * scale, flash),
           lifted(1.4 * scale, shine))


def explosions():
    blast('Explosion', 1)
    blast('BombExplosion', 2.2)
    effect(
        'SnowBurst',
        particles('Dust',
                  10,
                  life=(0.3, 0.6),
                  speed=(0.6, 2.4),
                  size=(0.08, 0.18),
                  spread=70,
                  colours=fading('#FFFFFF', 0.9),
                  growth=[[0, 0.5], [1, 1.8]],
                  drag=2.0,
                  gravity=5), chips('#FFFFFF', 14, size=(0.015, 0.03), speed=(1, 3.5)))
    # A star whose rays fly apart, a dome of light on the ground, and a little smoke that stays.
    effect(
        'Flashbang', upward(sparks(26, (5, 15), (0.2, 0.6), (0.02, 0.04))),
        particles('Spark',
                  24,
                  life=(0.07, 0.16),
                  speed=(14, 30),
                  size=(0.07, 0.14),
                  spread=88,
                  colours=fading('#F4F8FF'),
                  stretch=0.07),
        lifted(1.1, particles('Burst', 2, life=(0.16, 0.26), speed=(0, 0), size=(1.6, 2.2), colours=fading('#FFFFFF'),
                              growth=[[0, 0.6], [0.3, 1], [1, 0.5]])),
        lifted(1.1, particles('Glow', 1, life=(0.16, 0.2), speed=(0, 0), size=(2.1, 2.1), colours=fading('#E4EEFF', 0.9))),
        particles('Glow', 1, life=(0.3, 0.4), speed=(0, 0), size=(8, 9), colours=fading('#DCE8FF', 0.8), softness=1.8),
        particles('Smoke',
                  12,
                  life=(1.0, 2.4),
                  speed=(0.8, 5),
                  size=(0.7, 1.3),
                  spread=75,
                  colours=[[0, '#F0F2F400'], [0.1, '#F0F2F4D0'], [1, '#E0E4E800']],
                  growth=[[0, 0.5], [1, 2.4]],
                  drag=3,
                  gravity=-0.4,
                  spin=around(30),
                  softness=0.5))
    effect(
        'Smoke',
        upward(
            particles('Smoke',
                      34,
                      rate=11.0,
                      duration=14.0,
                      life=(3.5, 5.5),
                      speed=(0.3, 4.2),
                      size=(3.2, 4.2),
                      spread=88,
                      maximum=100,
                      colours=[[0, '#F4F6F700'], [0.1, '#F4F6F7FF'], [0.85, '#ECEEF0FF'], [1, '#ECEEF000']],
                      growth=[[0, 0.25], [0.15, 1.1], [1, 1.5]],
                      drag=1.9,
                      radius=2.2,
                      spin=around(5),
                      depth=0.5,
                      softness=0.8)))


def build():
    material('Particle', 'Particles', ['LIT'])
    material('Glow', 'Glow', ['GLOWING'])
    material('Tracer', None, ['GLOWING'])
    material('Decal', 'Holes', ['LIT'])
    impacts()
    flashes()
    tracers()
    explosions()
    # The lights of the bomb.
    for name, colour, size in (('FlarePlanted', '#FF4030', 0.22), ('FlareDropped', '#FFB040', 0.14)):
        files.write(FOLDER + name, {'Flare': {'material': FOLDER + 'GlowMaterial', 'colour': colour, 'size': size}})


if __name__ == '__main__':
    build()
