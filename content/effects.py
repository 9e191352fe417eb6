"""Flashes, dust, sparks, smoke and tracers, as templates of particle systems."""
import files
from shapes import tube

FOLDER = 'Effects/'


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
    fields = {
        '_materials': [FOLDER + look + 'Material'], '_castsShadows': False, '_playsAtStart': False, '_burst': burst,
        '_rate': rate, '_duration': duration, '_life': {'from': life[0],
                                                        'to': life[1]}, '_speed': {'from': speed[0], 'to': speed[1]},
        '_size': {'from': size[0], 'to': size[1]}, '_spread': spread, '_colours': colours, '_growth': growth
    }
    fields.update({'_' + key: value for key, value in more.items()})
    return {'ParticleSystem': fields}


def effect(name, first, *others):
    """The first system stands on the root; the others play along."""
    files.write(FOLDER + name,
                {**first, 'children': [{'name': 'Part%d' % i, **other} for i, other in enumerate(others)] or None})


def fading(colour, alpha=1.0):
    """A colour that is gone at the end."""

    def code(a):
        return '%s%02X' % (colour, round(a * 255))

    return [[0, code(alpha)], [0.35, code(alpha * 0.8)], [1, code(0)]]


def dust(colour, chips):
    return (particles('Dust',
                      7,
                      life=(0.35, 0.8),
                      speed=(0.6, 2.0),
                      size=(0.12, 0.28),
                      spread=38,
                      colours=fading(colour, 0.75),
                      growth=[[0, 0.5], [1, 2.0]],
                      drag=3.0,
                      gravity=-0.3),
            particles('Chip',
                      chips,
                      life=(0.3, 0.6),
                      speed=(1.5, 4.0),
                      size=(0.018, 0.045),
                      spread=50,
                      colours=fading(colour),
                      gravity=9.8))


def sparks(count):
    return particles('Spark',
                     count,
                     life=(0.12, 0.32),
                     speed=(3, 8),
                     size=(0.012, 0.022),
                     spread=55,
                     colours=[[0, '#FFE9A0'], [0.5, '#FFB040'], [1, '#FF602000']],
                     gravity=9.8,
                     stretch=0.03)


def flash(size, length):
    return (particles('Flash',
                      1,
                      life=(length, length),
                      speed=(0, 0),
                      size=(size, size * 1.2),
                      colours=[[0, '#FFE7A8'], [0.5, '#FFB050'], [1, '#FF702000']],
                      growth=[[0, 0.7], [1, 1.2]],
                      isLocal=True),
            particles('Glow',
                      1,
                      life=(length, length),
                      speed=(0, 0),
                      size=(size * 2.4, size * 2.4),
                      colours=fading('#FFB860', 0.6),
                      isLocal=True),
            particles('Dust',
                      2,
                      life=(0.25, 0.45),
                      speed=(0.8, 1.6),
                      size=(0.06, 0.12),
                      spread=12,
                      colours=fading('#C8C8C8', 0.25),
                      growth=[[0, 0.6], [1, 2.4]],
                      drag=3.0))


def build():
    material('Dust', 'Puff', ['LIT'])
    material('Chip', 'Puff', ['LIT'])
    material('Spark', 'Glow', ['GLOWING'])
    material('Flash', 'Star', ['GLOWING'])
    material('Glow', 'Glow', ['GLOWING'])
    material('Tracer', None, ['GLOWING'])
    material('Decal', 'Holes', ['LIT'])
    effect('MuzzlePistol', *flash(0.30, 0.05))
    effect('MuzzleSniper', *flash(0.55, 0.07))
    for name, colour, chips in (('Ground', '#CDB78E', 4), ('Plaster', '#E6DAC2', 6), ('Concrete', '#BFBBB2', 6),
                                ('Brick', '#C48A6A', 6), ('Wood', '#B98A58', 8), ('Tile', '#D8CBB4', 6),
                                ('Cardboard', '#C9A77A', 3), ('Glass', '#DCEFF5', 10)):
        effect('Impact' + name, *dust(colour, chips))
    effect('ImpactMetal', sparks(9),
           particles('Glow', 1, life=(0.05, 0.05), speed=(0, 0), size=(0.25, 0.25), colours=fading('#FFC870', 0.8)))
    effect(
        'ImpactBody',
        particles('Dust',
                  6,
                  life=(0.2, 0.4),
                  speed=(0.5, 1.8),
                  size=(0.05, 0.12),
                  spread=40,
                  colours=fading('#8E1F1A', 0.8),
                  growth=[[0, 0.6], [1, 1.8]],
                  drag=2.0,
                  gravity=4))
    boom = (particles('Flash', 2, life=(0.12, 0.16), speed=(0, 0), size=(4, 5), colours=fading('#FFE0A0')),
            particles('Glow', 3, life=(0.2, 0.35), speed=(0, 1), size=(3, 6), colours=fading('#FF9040', 0.8)),
            particles('Dust',
                      26,
                      life=(0.9, 2.2),
                      speed=(2, 7),
                      size=(0.9, 1.8),
                      spread=85,
                      colours=fading('#6E665C', 0.85),
                      growth=[[0, 0.4], [1, 2.2]],
                      drag=2.5,
                      gravity=-0.6), sparks(30))
    effect('Explosion', *boom)
    # The bomb's has a second, larger cloud.
    effect('BombExplosion', *boom, particles('Dust', 60, life=(1.5, 3.8), speed=(4, 16), size=(2.0, 4.5), spread=88,
                                             maximum=60, colours=fading('#8A7A66', 0.9), growth=[[0, 0.4], [1, 2.4]],
                                             drag=1.8, gravity=-0.8),
           particles('Glow', 4, life=(0.4, 0.7), speed=(0, 2), size=(12, 18), colours=fading('#FFB060', 0.9)))
    effect('SnowBurst', particles('Dust', 10, life=(0.3, 0.6), speed=(0.6, 2.4), size=(0.08, 0.18), spread=70,
                                  colours=fading('#FFFFFF', 0.9), growth=[[0, 0.5], [1, 1.8]], drag=2.0, gravity=5),
           particles('Chip', 14, life=(0.3, 0.7), speed=(1, 3.5), size=(0.015, 0.03), spread=80,
                     colours=fading('#FFFFFF'), gravity=9.8))
    effect('Flashbang', particles('Flash', 3, life=(0.1, 0.2), speed=(0, 0), size=(4, 6), colours=fading('#FFFFFF')),
           particles('Glow', 2, life=(0.3, 0.4), speed=(0, 0), size=(8, 9), colours=fading('#F4F8FF')), sparks(16))
    effect(
        'Smoke',
        particles('Dust',
                  12,
                  rate=9.0,
                  duration=14.0,
                  life=(3.5, 5.5),
                  speed=(0.3, 1.1),
                  size=(2.2, 3.2),
                  spread=88,
                  maximum=90,
                  colours=[[0, '#D5D8DA00'], [0.12, '#D5D8DAF0'], [0.8, '#CDD0D2E0'], [1, '#CDD0D200']],
                  growth=[[0, 0.5], [0.3, 1.2], [1, 1.6]],
                  drag=0.8,
                  radius=0.8,
                  spin={'from': -12, 'to': 12}))
    # The lights of the bomb.
    for name, colour, size in (('FlarePlanted', '#FF4030', 0.22), ('FlareDropped', '#FFB040', 0.14)):
        files.write(FOLDER + name, {'Flare': {'material': FOLDER + 'GlowMaterial', 'colour': colour, 'size': size}})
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
            'BulletTracer': {}, 'MeshFilter': {'_mesh': FOLDER + 'TracerMesh'},
            'MeshRenderer': {'_materials': [FOLDER + 'TracerMaterial'], '_castsShadows': False}
        })


if __name__ == '__main__':
    build()
