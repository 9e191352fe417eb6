"""What stands on quays: containers and bollards."""
from letters import stencil
from shapes import tube
from town import PAINT, PAINTED, PROPS, darker


def container(t, x, z, colour, along='z', count=1):
    """As ships carry them, one on the other."""
    dx, dz = (1.22, 3.05) if along == 'z' else (3.05, 1.22)
    sides = x - dx, x + dx, z - dz, z + dz
    for level in range(count):
        low, tint = 2.6 * level, colour if isinstance(colour, str) else colour[level]
        t.box('Metal', *sides[:2], low, low + 2.58, *sides[2:], tint)
        # Only what is near the eye has a number.
        number = '' if level else '%s %06d' % (t.chance.choice(('FALU', 'CUPU', 'JEHU', 'LAPU')), t.chance.randrange(10**6))
        container_marks(t, sides, low, tint, number, *(('NS', 'EW') if along == 'z' else ('EW', 'NS')))


def container_marks(t, sides, low, tint, number, ends, flanks):
    for side in ends:
        container_doors(t, side, sides, low, darker(tint), number)
    for side in flanks:
        container_flank(t, side, sides, low, tint, number)


def container_doors(t, side, sides, low, frame, number):
    """Posts, beams, and two doors with their rods."""
    length, put = t.face(side, *sides)
    for a in (0, length - 0.12):
        put(a - 0.03, a + 0.15, low, low + 2.6, -0.14, 0.03, frame)
    put(0, length, low + 2.46, low + 2.6, -0.14, 0.03, frame), put(0, length, low, low + 0.14, -0.14, 0.03, frame)
    middle = length / 2
    put(middle - 0.02, middle + 0.02, low + 0.14, low + 2.46, PAINT, PAINT, darker(frame, 0.5))
    for a in (-0.78, -0.26, 0.26, 0.78):
        put(middle + a - 0.02, middle + a + 0.02, low + 0.1, low + 2.5, 0, 0.05, '#B9BDBB')
    for a in (-0.70, 0.36):
        put(middle + a, middle + a + 0.34, low + 1.08, low + 1.13, 0, 0.08, '#B9BDBB')
    right = -1 if side in 'NW' else 1
    # Between two rods.
    for i, part in enumerate((number[:4], number[5:8], number[8:])):
        stencil(t, side, sides, middle + right * 0.53, low + 2.14 - 0.19 * i, 0.12, part)
    put(*sorted((middle - right * 0.66, middle - right * 0.40)), low + 1.55, low + 1.81, PAINT, PAINT, '#E0B03A', turn=45)
    put(0.1, length - 0.1, low + 1.75, low + 2.46, PAINT * 1.5, PAINT * 1.5, '#FFFFFF', 'Rust')


def container_flank(t, side, sides, low, tint, number):
    """Its number, the mark of who owns it, and rust below its edge and where water stands."""
    length, put = t.face(side, *sides)
    mirrored = side in 'NW'
    stencil(t, side, sides, 1.9 if mirrored else length - 1.9, low + 2.08, 0.22, number)
    kind, at, white = t.chance.randrange(3), length * (0.72 if mirrored else 0.28), '#E9E4D8'
    if kind == 0:
        put(0.05, length - 0.05, low + 0.62, low + 1.02, PAINT, PAINT, white), put(0.05, length - 0.05, low + 0.72, low + 0.92, PAINT * 2, PAINT * 2, darker(tint, 0.6))
    elif kind == 1:
        for size, colour, off in ((0.62, white, 1), (0.47, darker(tint, 0.6), 2), (0.24, white, 3)):
            put(at - size, at + size, low + 1.2 - size, low + 1.2 + size, PAINT * off, PAINT * off, colour, turn=45)
    else:
        for i in range(3):
            put(at - 0.75 + 0.5 * i, at - 0.45 + 0.5 * i, low + 0.7, low + 1.7, PAINT, PAINT, white, turn=-18)
    for _ in range(3):
        a, wide = 0.1 + (length - 2.0) * t.chance.random(), 0.8 + 1.0 * t.chance.random()
        put(a, a + wide, low + 2.58 - 0.3 - 0.6 * t.chance.random(), low + 2.57, PAINT * 3.5, PAINT * 3.5, '#FFFFFF', 'Rust')
    for _ in range(2):
        a, wide = 0.1 + (length - 2.0) * t.chance.random(), 0.9 + 0.9 * t.chance.random()
        put(a, a + wide, low + 0.02, low + 0.25 + 0.4 * t.chance.random(), PAINT * 3.5, PAINT * 3.5, '#FFFFFF', 'Rust', turn=180)


def bollard():
    return [
        tube([(0, 0.20, 0.20), (0.42, 0.15, 0.15), (0.46, 0.24, 0.24), (0.60, 0.22, 0.22)], (0, 0, 0), '#2F3439',
             (-90, 0, 0), 10)
    ]


PROPS['Bollard'] = (bollard, 'Metal', PAINTED)
