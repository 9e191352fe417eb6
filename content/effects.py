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
    'Spray': (pictures.SPRAY, 1, 0),
    # It covers as much as it shines: light alone would add up to yellow, and be lost before a white wall.
    'Fire': (pictures.FIRE, 2, 0.35),
    'Petals': (pictures.PETALS, 1, 0.35),
    'Spikes': (pictures.SPIKES, 1, 0.35),
    'Jet': (pictures.JET, 1, 0.35),
    'Chip': (pictures.CHIP, 2, 0),
    'Shell': (pictures.SHELL, 1, 0),
    'Splinter': (pictures.SPLINTER, 1, 0),
    'Drops': (pictures.DROPS, 1, 0),
    'Spatter': (pictures.SPATTER, 1, 0),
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
    (columns, picture), variants, glow = LOOKS[look]
    fields = {
        '_materials': [FOLDER + 'ParticleMaterial'], '_castsShadows': False, '_playsAtStart': False, '_burst': burst,
        '_rate': rate, '_duration': duration, '_life': {'from': life[0],
                                                        'to': life[1]}, '_speed': {'from': speed[0], 'to': speed[1]},
        '_size': {'from': size[0], 'to': size[1]}, '_spread': spread, '_colours': colours, '_growth': growth,
        '_columns': columns, '_picture': picture, '_variants': variants, '_glow': glow,
        '_relief': look == 'Smoke' or None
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


def dust(colour, strength=1.0, count=5):
    """What a bullet throws up: a jet away from the wall, and a puff that hangs in the air for a moment. Small enough that one
    sees what one shoots at."""
    return particles('Dust',
                     count,
                     life=(0.35, 0.95),
                     speed=(0.4 * strength, 3.6 * strength),
                     size=(0.14, 0.30),
                     spread=26,
                     colours=[[0, colour + 'E0'], [0.2, colour + 'A0'], [1, colour + '00']],
                     growth=[[0, 0.35], [0.2, 1.3], [1, 2.4]],
                     drag=5.5,
                     gravity=-0.2,
                     spin=around(50),
                     softness=0.08)


def fountain(colour, count=3, speed=(2.0, 4.5), size=(0.09, 0.16)):
    """Sand, snow or crumbs that shoot out and fall back."""
    return particles('Spray',
                     count,
                     life=(0.22, 0.42),
                     speed=speed,
                     size=size,
                     spread=20,
                     colours=[[0, colour + 'F0'], [0.4, colour + 'D0'], [1, colour + '00']],
                     growth=[[0, 0.5], [0.4, 1.3], [1, 2.0]],
                     gravity=7,
                     drag=2.5,
                     stretch=0.06)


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
                     stretch=stretch,
                     softness=0.01)


def blink(size, colour='#FFC070', alpha=0.7):
    return particles('Glow',
                     1,
                     life=(0.05, 0.05),
                     speed=(0, 0),
                     size=(size, size),
                     colours=fading(colour, alpha))


def muzzle(name, look, size, smoke, embers):
    """A flash that is gone after three frames, and a wisp of smoke. It shoots forward as a tongue, and bursts out to the sides as two
    stars: lying over each other another way at each shot, they look new each time."""
    length = (0.036, 0.048)
    hot = [[0, '#FFFFFF'], [0.5, '#FFFFFF'], [1, '#FFC090C0']]

    def flame(look, count, **more):
        return particles(look, count, life=length, colours=hot, growth=[[0, 1], [0.4, 1.1], [1, 0.55]], **more)

    effect(
        name,
        particles('Glow', 1, life=length, speed=(0, 0), size=(size * 2.0, size * 2.4), colours=fading('#FF8A40', 0.22)),
        # Below the sight.
        {'position': (0, size * -0.05, 0), **flame(look, 2, speed=(0, 0), size=(size * 0.85, size * 1.2), turn=around(32))},
        # Its root is at the muzzle.
        {'position': (0, 0, size * 0.4), **flame('Jet', 1, speed=(1.6, 2.8), size=(size * 0.36, size * 0.5), spread=5, stretch=size * 0.3)},
        sparks(embers, (4, 10), (0.03, 0.05), (0.003, 0.006), 0.010),
        particles('Dust',
                  2,
                  life=(0.30, 0.75),
                  speed=(0.5, 1.7),
                  size=(0.04, 0.08),
                  spread=12,
                  colours=[[0, '#D8D6D200'], [0.15, '#D8D6D2%02X' % round(255 * smoke)], [1, '#D8D6D200']],
                  growth=[[0, 0.5], [1, 3.4]],
                  drag=3.5,
                  gravity=-0.6,
                  spin=around(40)))


# Which surfaces look alike when they are hit: their effect, the kind of their holes, and how large these are with the cracks
# around them.
IMPACTS = [
    (['Ground'], 'Ground', 'Soft', 0.09),
    (['Plaster'], 'Plaster', 'Stone', 0.25),
    (['Concrete'], 'Concrete', 'Stone', 0.20),
    (['Brick'], 'Brick', 'Stone', 0.20),
    (['Tile'], 'Tile', 'Stone', 0.22),
    (['Wood', 'ThinWood'], 'Wood', 'Wood', 0.12),
    (['Metal', 'MetalGrate', 'SolidMetal', 'ThinMetal'], 'Metal', 'Metal', 0.11),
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
    size = pictures.SMALL
    height = -(-count // pictures.HOLE_COLUMNS) * size
    for kind, shapes in pictures.HOLES.items():
        for i in range(len(shapes)):
            row, column = divmod(len(lines), pictures.HOLE_COLUMNS)
            area = {'x': column * size, 'y': height - (row + 1) * size, 'width': size, 'height': size}
            lines.append(('Hole' + kind + str(i), {'Sprite': {'texture': 'Textures/Effects/Holes', **area}}))
            named.setdefault(kind, []).append(FOLDER + lines[-1][0])
    files.write_list(FOLDER + 'Holes', lines)
    return named


def hit():
    """Somebody is hit: a pale flash, then a fine spray and a few drops that fly towards who has fired, and fall. Nothing comes out
    behind, so that one sees from where the shot came. All of it stays close to the body, and is gone within half a second."""
    # Is seen before clothes of any colour, in the sun and in the shade, also from afar.
    flash = particles('Dust',
                      3,
                      life=(0.09, 0.13),
                      speed=(0.2, 1.0),
                      size=(0.26, 0.38),
                      spread=60,
                      colours=[[0, '#FFDAC4FF'], [0.4, '#FF9A80F0'], [1, '#E0503C00']],
                      growth=[[0, 0.6], [0.4, 1.1], [1, 1.4]],
                      spin=around(60),
                      glow=0.18)
    spray = particles('Spatter',
                      6,
                      life=(0.17, 0.28),
                      speed=(0.8, 1.8),
                      size=(0.18, 0.29),
                      spread=60,
                      hollow=0.35,
                      colours=[[0, '#FFD8C8FF'], [0.2, '#FF8870FF'], [0.45, '#D84436F0'], [0.7, '#B4382C98'], [1, '#A4342A00']],
                      growth=[[0, 0.6], [0.4, 1.4], [1, 1.7]],
                      drag=6,
                      gravity=4,
                      stretch=0.03,
                      glow=0.06)
    drops = particles('Drops',
                      12,
                      life=(0.26, 0.46),
                      speed=(1.0, 2.4),
                      size=(0.008, 0.030),
                      spread=42,
                      colours=[[0, '#C43A30'], [0.7, '#9A2820'], [1, '#9A282000']],
                      growth=[[0, 1], [1, 0.7]],
                      gravity=9.8,
                      spin=around(400))
    # Bullets hit the body below vest and pouches.
    before = {'position': (0, 0, 0.14)}
    effect('ImpactBody', drops, {**before, **spray}, {**before, **flash})


def impacts():
    # Sand and snow are both pale, and take their colour from the light.
    effect('ImpactGround', dust('#EFE4D0', 1.0, 4), fountain('#EFE4D0', 6, (1.8, 5.0), (0.12, 0.24)), chips('#B8A88C', 5, speed=(1.5, 4.0)))
    effect('ImpactPlaster', dust('#F4EEE2', 1.0), fountain('#F4EEE2'), chips('#E6DCCB', 9, size=(0.010, 0.045)))
    effect('ImpactConcrete', dust('#DEDAD2'), fountain('#CFCAC0'), chips('#8F8B84', 9), sparks(3))
    effect('ImpactBrick', dust('#E2B79C'), fountain('#D09A7C'), chips('#9A5338', 9))
    effect('ImpactTile', dust('#F6F0E6', 0.8, 4), chips('#F0E6D4', 12, size=(0.015, 0.05)), blink(0.12))
    effect('ImpactWood', dust('#E6CFAE', 0.9, 4), chips('#B98A54', 8, 'Splinter', (0.025, 0.075)),
           chips('#B98C58', 5, size=(0.008, 0.02)))
    effect('ImpactCardboard', dust('#E0C8A4', 0.7, 3), chips('#C9A77A', 5, size=(0.02, 0.05), speed=(0.8, 2.2)))
    # Windows, and the water of fountains.
    effect('ImpactGlass', fountain('#EAF5FA', 3), chips('#E4F4FA', 18, size=(0.012, 0.05)), dust('#E8F2F6', 0.6, 2), blink(0.16, '#D0ECFF'))
    # A few fly far; the others burst at once.
    effect('ImpactMetal', sparks(9, (2, 7), (0.07, 0.18), (0.035, 0.065)), sparks(4, (4, 9), (0.30, 0.55), (0.025, 0.040), 0.025),
           blink(0.22, '#FFC870', 0.9), dust('#D8D8D8', 0.5, 2))
    hit()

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
                    '_size': [size, size]
                } for surfaces, name, hole, size in IMPACTS],
                '_bulletImpactSoundEvent': 'event:/Game/Impacts/Bullet',
                '_knifeHitParams': {
                    '_decals': [],
                    '_size': [0, 0]
                },
                '_knifeImpactSoundEvent': 'event:/Game/Impacts/Knife'
            }
        })
    files.write(
        FOLDER + 'CharacterImpactParams',
        {'CharacterImpactParams': {
            '_particles': '/' + FOLDER + 'ImpactBody', '_effectDetails': details(12, 8, 6, 3)
        }})


def flashes():
    # Also that of submachine guns.
    muzzle('MuzzlePistol', 'Petals', 0.20, smoke=0.15, embers=3)
    # That of all long guns.
    muzzle('MuzzleSniper', 'Spikes', 0.33, smoke=0.3, embers=5)
    kinds = {'PistolType1': 'Pistol', 'SniperType1': 'Sniper'}
    files.write(
        FOLDER + 'MuzzleFlashParams', {
            'MuzzleFlashParams': {
                '_effectDetails': details(14, 10, 6, 3),
                '_params': [{'_type': kind, '_particles': '/' + FOLDER + 'Muzzle' + name} for kind, name in kinds.items()],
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
                    # For this shader the pattern's share is how much is seen. Colours cover what is behind them: light alone would
                    # be lost before a sunny wall.
                    tube([(-1, 0.02, 0.02), (-0.2, 0.9, 0.9), (0.6, 1.6, 1.6), (1, 0.1, 0.1)], colour='#FF8A2C', sides=4, pattern=0.45),
                    tube([(-0.9, 0.02, 0.02), (0, 0.45, 0.45), (0.7, 0.8, 0.8), (0.95, 0.05, 0.05)], colour='#FFF0B8', sides=4, pattern=1)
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
                'ScaleXY': 0.007, 'ScaleZ': 2.0, 'Speed': 420, 'Offset': 2.2,
                'TracingScaleXY': [[0, 0.5], [0.1, 1], [1, 4]], 'TracingScaleZ': [[0, 0.6], [0.08, 1], [1, 1.5]],
                'ScaleXYTps': 0.008, 'ScaleZTps': 1.5, 'SpeedTps': 360, 'OffsetTps': 1.2,
                'TracingScaleXYTps': [[0, 1], [1, 2.0]], 'TracingScaleZTps': [[0, 0.5], [0.05, 1], [1, 1.2]],
                'collimatorXYMult': 0.7, 'collimatorZMult': 0.9, 'collimatorSpeedMult': 1.2
            }
        })


def blast(name, scale):
    """One white frame, then fire that tears into lobes and turns into soot; earth that is thrown up in plumes, glowing
    fragments, and dust that rolls along the ground. A larger one takes longer."""

    def more(least, most, power=1.0):
        return least * scale**power, most * scale**power

    fire = particles('Fire',
                     14,
                     life=more(0.38, 0.95, 0.5),
                     speed=more(3, 12),
                     size=more(1.5, 3.0),
                     spread=80,
                     turn=around(180),
                     colours=[[0, '#FFFFFF'], [0.25, '#FFE4C8'], [0.5, '#D88A60F0'], [0.75, '#6A3E30B0'], [1, '#2A1E1A00']],
                     growth=[[0, 0.35], [0.25, 1.2], [1, 1.6]],
                     drag=6,
                     gravity=-2,
                     spin=around(50),
                     softness=0.3 * scale)
    # Soot that the fire leaves: dense and dark at first, then it drifts away.
    smoke = particles('Smoke',
                      16,
                      life=more(1.0, 2.7, 0.5),
                      speed=more(2, 12),
                      size=more(1.6, 2.9),
                      spread=66,
                      colours=[[0, '#2E221A00'], [0.12, '#2E221A00'], [0.30, '#40342AC0'], [0.46, '#5E554CC0'],
                               [0.6, '#7C746C70'], [1, '#948C8200']],
                      growth=[[0, 0.4], [0.25, 1.2], [1, 2.1]],
                      drag=4.4,
                      gravity=-0.9 * scale,
                      spin=around(10),
                      depth=0.5,
                      softness=0.5 * scale)
    ring = particles('Smoke',
                     24,
                     life=more(0.9, 2.0, 0.5),
                     speed=more(13, 24),
                     size=more(0.9, 1.6, 0.8),
                     spread=86,
                     hollow=0.95,
                     colours=[[0, '#D8CBB400'], [0.05, '#D8CBB4F0'], [0.35, '#D8CBB4B8'], [1, '#D8CBB400']],
                     growth=[[0, 0.4], [0.3, 1.2], [1, 2.3]],
                     drag=4.6,
                     gravity=-0.15,
                     spin=around(10),
                     softness=0.3 * scale)
    # Plumes of earth, which point where they fly.
    earth = particles('Spray',
                      14,
                      life=more(0.35, 0.75, 0.5),
                      speed=more(8, 20, 0.7),
                      size=more(0.6, 1.3),
                      spread=58,
                      colours=[[0, '#5A4A3800'], [0.08, '#5A4A38D0'], [0.45, '#7A6A54A0'], [1, '#9A8A7200']],
                      growth=[[0, 0.4], [0.4, 1.2], [1, 1.9]],
                      drag=3.2,
                      gravity=10,
                      stretch=0.065)
    flash = particles('Spikes', 3, life=(0.035, 0.06), speed=(0, 0), size=more(4.5, 6), colours=[[0, '#FFFFFF'], [1, '#FFE0B0']])
    shine = particles('Glow', 1, life=(0.16, 0.22), speed=(0, 1), size=more(6, 7), colours=fading('#FF9A50', 0.7),
                      softness=1.2 * scale)
    light = {'EffectLight': {'_colour': '#FFB878', '_intensity': 6, '_range': 12 * scale, '_duration': 0.28 * scale**0.5}}
    effect(name, upward({**fire, **light}), smoke, lifted(0.2 * scale, ring), earth,
           sparks(26, more(9, 24, 0.5), (0.25, 0.7), more(0.02, 0.045, 0.5)),
           chips('#4E443A', 22, size=more(0.04, 0.14, 0.5), speed=more(7, 17, 0.5)), lifted(1.1 * scale, flash), shine)


def snow_burst():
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


def flashbang():
    """A star whose rays fly apart, a dome of light on the ground, and a little smoke that stays."""
    effect(
        'Flashbang', upward(sparks(26, (5, 15), (0.2, 0.6), (0.02, 0.04))),
        particles('Spark',
                  24,
                  life=(0.07, 0.16),
                  speed=(14, 30),
                  size=(0.11, 0.20),
                  spread=88,
                  colours=fading('#F4F8FF'),
                  stretch=0.07),
        lifted(0.6, particles('Glow', 2, life=(0.10, 0.20), speed=(0, 0), size=(4, 5.5), colours=fading('#FFFFFF'),
                              growth=[[0, 0.6], [0.3, 1], [1, 0.4]], softness=0.5)),
        particles('Glow', 1, life=(0.3, 0.4), speed=(0, 0), size=(12, 13), colours=fading('#DCE8FF', 0.8), softness=1.8),
        particles('Smoke',
                  12,
                  life=(1.0, 2.4),
                  speed=(1.2, 8),
                  size=(1.1, 2.0),
                  spread=75,
                  colours=[[0, '#F0F2F400'], [0.1, '#F0F2F4D0'], [1, '#E0E4E800']],
                  growth=[[0, 0.5], [1, 2.4]],
                  drag=3,
                  gravity=-0.4,
                  spin=around(30),
                  softness=0.5))


def smoke_cloud():
    """So dense that nobody sees through, and down to the ground, which it darkens a little."""
    effect(
        'Smoke',
        upward(
            particles('Smoke',
                      27,
                      rate=8.5,
                      duration=14.0,
                      life=(3.5, 5.5),
                      speed=(0.3, 4.2),
                      size=(2.9, 3.9),
                      spread=88,
                      maximum=90,
                      colours=[[0, '#FCFBFA00'], [0.1, '#FCFBFAFF'], [0.8, '#F6F5F4FF'], [1, '#F6F5F400']],
                      growth=[[0, 0.25], [0.15, 1.1], [1, 1.5]],
                      drag=1.8,
                      gravity=-0.25,
                      radius=2.7,
                      spin=around(16),
                      depth=0.65,
                      softness=0.4)),
        {
            'position': (0, 0, 0.04), 'angles': (180, 0, 0),
            **particles('Dust',
                        3,
                        rate=0.8,
                        duration=14.0,
                        life=(3, 5),
                        speed=(0, 0),
                        size=(7, 9),
                        colours=[[0, '#00000000'], [0.3, '#000000E0'], [0.7, '#000000E0'], [1, '#00000000']],
                        radius=2.5,
                        lies=True,
                        glow=0.4)
        })


def build():
    material('Particle', 'Particles', ['LIT'])
    material('Glow', 'Glow', ['GLOWING'])
    material('Tracer', None, ['STREAK'])
    material('Decal', 'Holes', ['LIT'])
    impacts()
    flashes()
    tracers()
    blast('Explosion', 1.3)
    blast('BombExplosion', 2.2)
    snow_burst()
    flashbang()
    smoke_cloud()
    # The lights of the bomb.
    for name, colour, size in (('FlarePlanted', '#FF4030', 0.22), ('FlareDropped', '#FFB040', 0.14)):
        files.write(FOLDER + name, {'Flare': {'material': FOLDER + 'GlowMaterial', 'colour': colour, 'size': size}})


if __name__ == '__main__':
    build()
