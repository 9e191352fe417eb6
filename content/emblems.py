"""Small signs, and what carries them: stickers, medals, cases, boxes, packs and gifts. All are models: the client shows
medals as they are, and ./run --sample pictures photographs the rest.

A sign is a list of flat shapes, the lowest first: points with x to the right and y up, from -1 to 1, and a colour."""
import math

from shapes import block, plate, tube

INK = '#1B1A1E'


def disc(x, y, radius, colour, high=None, corners=20, turn=0.0):
    high = high or radius
    return [(x + radius * math.cos(turn + i / corners * 2 * math.pi),
             y + high * math.sin(turn + i / corners * 2 * math.pi)) for i in range(corners)], colour


def shape(colour, *points):
    return list(points), colour


def even(colour, *points):
    """The right half of something symmetrical, from the top down."""
    return list(points) + [(-x, y) for x, y in reversed(points) if x], colour


def star(radius, colour, rays=5, inner=0.45):
    return [((radius if i % 2 == 0 else radius * inner) * math.sin(i * math.pi / rays),
             (radius if i % 2 == 0 else radius * inner) * math.cos(i * math.pi / rays))
            for i in range(rays * 2)], colour


def sector(start, end, inner, outer, colour):
    turns = [math.radians(start + (end - start) * i / 8) for i in range(9)]
    return [(math.cos(t) * outer, math.sin(t) * outer) for t in turns
           ] + [(math.cos(t) * inner, math.sin(t) * inner) for t in reversed(turns)], colour


def skull(a, b):
    return [
        disc(0, 0.18, 0.62, a),
        even(a, (0.36, -0.1), (0.34, -0.66), (0, -0.7)),
        disc(-0.25, 0.12, 0.17, INK),
        disc(0.25, 0.12, 0.17, INK),
        shape(INK, (0, -0.06), (0.09, -0.26), (-0.09, -0.26)), *(shape(b, (x - 0.02, -0.42), (x + 0.02, -0.42),
                                                                       (x + 0.02, -0.66), (x - 0.02, -0.66))
                                                                 for x in (-0.16, 0, 0.16))
    ]


def ghost(a, b):
    return [
        even(a, (0, 0.75), (0.3, 0.68), (0.5, 0.4), (0.56, -0.62), (0.38, -0.44), (0.2, -0.66), (0, -0.46)),
        disc(-0.18, 0.2, 0.1, INK, 0.15),
        disc(0.18, 0.2, 0.1, INK, 0.15),
        disc(0, -0.1, 0.12, b, 0.08)
    ]


def bat(a, b):
    return [
        even(a, (0, 0.3), (0.08, 0.34), (0.14, 0.5), (0.2, 0.28), (0.4, 0.42), (0.86, 0.36), (0.72, 0.1), (0.74, -0.16),
             (0.5, -0.06), (0.36, -0.26), (0.22, -0.14), (0, -0.44)),
        disc(-0.08, 0.17, 0.045, b),
        disc(0.08, 0.17, 0.045, b)
    ]


def pumpkin(a, b):
    return [
        shape('#4E8A2E', (-0.08, 0.75), (0.1, 0.8), (0.08, 0.4), (-0.08, 0.4)),
        disc(-0.36, -0.05, 0.38, a, 0.52),
        disc(0.36, -0.05, 0.38, a, 0.52),
        disc(0, -0.05, 0.42, a, 0.58),
        shape(b, (-0.4, 0.02), (-0.1, 0.05), (-0.25, 0.28)),
        shape(b, (0.4, 0.02), (0.1, 0.05), (0.25, 0.28)),
        even(b, (0, -0.26), (0.14, -0.16), (0.28, -0.26), (0.42, -0.1), (0.3, -0.42), (0, -0.5))
    ]


def flame(a, b):

    def tongue(size, colour):
        return shape(
            colour,
            *((x * size, y * size - 0.66 * (1 - size))
              for x, y in ((0.05, 0.85), (0.3, 0.4), (0.42, 0.5), (0.56, -0.1), (0.42, -0.5), (0, -0.68), (-0.42, -0.5),
                           (-0.55, -0.05), (-0.34, 0.2), (-0.22, 0.05))))

    return [tongue(1, a), tongue(0.62, b), tongue(0.3, '#FFF3C4')]


def crown(a, b):
    return [
        even(a, (0, 0.55), (0.26, 0.05), (0.68, 0.42), (0.52, -0.5), (0, -0.5)),
        even(b, (0.54, -0.3), (0.52, -0.5), (0, -0.5), (0, -0.3)),
        disc(0, 0.6, 0.1, b),
        disc(0.68, 0.46, 0.09, b),
        disc(-0.68, 0.46, 0.09, b)
    ]


def target(a, b):
    bars = [((-0.05, 0.85), (0.05, 0.85), (0.05, 0.25), (-0.05, 0.25)),
            ((-0.05, -0.25), (0.05, -0.25), (0.05, -0.85), (-0.05, -0.85))]
    return [sector(0, 180, 0.46, 0.62, a),
            sector(180, 360, 0.46, 0.62, a),
            disc(0, 0, 0.1, b)] + [shape(a, *bar) for bar in bars
                                  ] + [shape(a, *((y, -x) for x, y in bar)) for bar in bars]


def grenade(a, b):
    return [
        disc(0, -0.18, 0.42, a, 0.52),
        shape(b, (-0.16, 0.56), (0.16, 0.56), (0.16, 0.26), (-0.16, 0.26)),
        shape(b, (0.1, 0.66), (0.46, 0.5), (0.56, 0.02), (0.46, 0.02), (0.36, 0.42), (0.1, 0.52)),
        sector(60, 240, 0.13, 0.2, '#E8EBEF'),
        *(shape(INK, (-0.36, y), (0.36, y), (0.36, y - 0.04), (-0.36, y - 0.04)) for y in (0.0, -0.22, -0.44))
    ]


def mask(a, b):
    return [
        even(a, (0, 0.72), (0.36, 0.62), (0.54, 0.2), (0.46, -0.3), (0.2, -0.5), (0, -0.52)),
        disc(-0.24, 0.16, 0.2, INK),
        disc(0.24, 0.16, 0.2, INK),
        disc(-0.24, 0.16, 0.14, b),
        disc(0.24, 0.16, 0.14, b),
        disc(0, -0.44, 0.24, INK),
        disc(0, -0.44, 0.17, a),
        disc(0, -0.44, 0.06, INK)
    ]


def radiation(a, b):
    return [disc(0, 0, 0.82, a, corners=32), disc(0, 0, 0.13, b)
           ] + [sector(t, t + 60, 0.22, 0.68, b) for t in (60, 180, 300)]


def biohazard(a, b):
    rings = []
    for t in (90, 210, 330):
        x, y = 0.34 * math.cos(math.radians(t)), 0.34 * math.sin(math.radians(t))
        for start in (t - 150, t):
            points, colour = sector(start, start + 150, 0.28, 0.40, b)
            rings.append(([(px + x, py + y) for px, py in points], colour))
    return [disc(0, 0, 0.84, a, corners=32), *rings, disc(0, 0, 0.12, a), disc(0, 0, 0.07, b)]


def blades(a, b):
    one = [(-0.62, 0.78), (-0.5, 0.7), (0.3, -0.3), (0.2, -0.4), (-0.7, 0.64)]
    grip = [(0.06, -0.36), (0.36, -0.1), (0.42, -0.18), (0.3, -0.3), (0.62, -0.62), (0.52, -0.72), (0.2, -0.4),
            (0.12, -0.44)]
    return [
        shape(a, *one),
        shape(a, *((-x, y) for x, y in one)),
        shape(b, *grip),
        shape(b, *((-x, y) for x, y in grip))
    ]


def claw(a, b):
    return [
        shape(
            c,
            *((x + dx, y)
              for x, y in ((-0.1, 0.8), (0.1, 0.3), (0.12, -0.3), (-0.16, -0.8), (-0.04, -0.3), (-0.04, 0.3))))
        for dx, c in ((-0.42, a), (0, b), (0.42, a))
    ]


def bolt(a, b):
    return [
        shape(a, (0.16, 0.86), (-0.46, -0.1), (-0.06, -0.1), (-0.2, -0.86), (0.48, 0.14), (0.06, 0.14), (0.36, 0.86)),
        shape(b, (0.16, 0.7), (-0.28, 0.0), (-0.12, 0.0), (0.22, 0.7))
    ]


def bomb(a, b):
    return [
        disc(-0.06, -0.14, 0.56, a),
        shape(a, (0.2, 0.5), (0.42, 0.34), (0.3, 0.14), (0.06, 0.3)),
        disc(-0.26, 0.08, 0.12, '#FFFFFF'),
        shape(INK, (0.3, 0.44), (0.5, 0.66), (0.56, 0.6), (0.38, 0.36)),
        ([(x + 0.6, y + 0.68) for x, y in star(0.24, b, 6)[0]], b)
    ]


def five(a, b):
    return [star(0.84, a), star(0.5, b)]


def scope(a, b):
    return [disc(0, 0, 0.7, a), disc(0, 0, 0.56, INK), *target(b, '#E32B36')]


def dragon(a, b):
    return [
        shape(a, (-0.7, 0.1), (-0.5, 0.36), (-0.1, 0.44), (0.1, 0.8), (0.24, 0.46), (0.5, 0.66), (0.5, 0.3), (0.8, 0.2),
              (0.56, -0.1), (0.66, -0.6), (0.24, -0.3), (0.1, -0.7), (-0.1, -0.3), (-0.36, -0.14), (-0.62, -0.12)),
        shape(b, (0.02, 0.26), (0.24, 0.18), (0.1, 0.08)),
        shape(INK, (-0.66, 0.02), (-0.2, 0.06), (-0.3, 0.0), (-0.6, -0.04))
    ]


def cup(a, b):
    return [
        sector(90, 270, 0.22, 0.34, b),
        sector(-90, 90, 0.22, 0.34, b),
        even(a, (0, 0.7), (0.44, 0.7), (0.36, 0.0), (0.1, -0.26), (0, -0.26)),
        even(b, (0, -0.2), (0.08, -0.2), (0.1, -0.5), (0.34, -0.54), (0.34, -0.72), (0, -0.72))
    ]


def snow(a, b):
    arms = []
    for i in range(6):
        t = i * math.pi / 3
        for points in ([(-0.05, 0), (0.05, 0), (0.05, 0.84), (-0.05, 0.84)], [(0, 0.42), (0.24, 0.66), (0.18, 0.72),
                                                                              (0, 0.54), (-0.18, 0.72), (-0.24, 0.66)]):
            arms.append(
                ([(x * math.cos(t) - y * math.sin(t), x * math.sin(t) + y * math.cos(t)) for x, y in points], a))
    return arms + [disc(0, 0, 0.14, b, corners=6)]


# --- how a sign lies on something ---

FRAMES = {
    'Round': disc(0, 0, 1, '', corners=32)[0],
    'Shield': even('', (0, 1), (0.82, 0.84), (0.8, -0.1), (0.5, -0.7), (0, -1))[0],
    'Six': disc(0, 0, 1, '', corners=6, turn=math.pi / 6)[0],
    'Eight': disc(0, 0, 1, '', corners=8, turn=math.pi / 8)[0],
    'Burst': star(1, '', 12, 0.84)[0]
}


def relief(shapes, size, at=(0, 0, 0), first=0, step=0.02):
    """Flat shapes as plates that face -x, each a little above the one before. Lengths are in units of the size."""
    made = []
    for i, (points, colour) in enumerate(shapes):
        height = step * size * (first + i + 1)
        made.append(plate(height * 2, [(-x * size, y * size) for x, y in points], at=at, colour=colour, bevel=0))
    return made


def sized(points, size):
    return [(x * size, y * size) for x, y in points]


def framed(sign, frame, field):
    """On a field with a white rim, as stickers are cut."""
    outline = FRAMES[frame]
    return [(outline, '#FFFFFF'), (sized(outline, 0.9), field)] + [(sized(points, 0.74), tint) for points, tint in sign]


def sticker(sign, frame, field):
    return relief(framed(sign, frame, field), 0.1)


METALS = {
    'Bronze': ('#A8683A', '#D9985E'),
    'Silver': ('#9AA3AD', '#DDE3E9'),
    'Gold': ('#B5853A', '#EFCB7C'),
    'Platinum': ('#6F9DB5', '#CDEBF7'),
    'Brilliant': ('#8A5BE0', '#E6D1FF')
}


def medal(sign, frame, ribbon, metal):
    """A ribbon, and below it the medal itself."""
    dark, light = METALS[metal]
    strip = [((-0.34, 1.55), (0.34, 1.55), (0.34, 0.78), (0, 0.62), (-0.34, 0.78)),
             ((-0.1, 1.56), (0.1, 1.56), (0.1, 0.6), (-0.1, 0.6))]
    outline = FRAMES[frame]
    disc_shapes = [(outline, dark), (sized(outline, 0.86), light), (sized(outline, 0.74), dark)
                  ] + [(sized(points, 0.62), colour) for points, colour in sign]
    shining = [{**part, 'metal': 0.55, 'polish': 0.7} for part in relief(disc_shapes, 0.05, first=2, step=0.03)]
    return relief([(strip[0], ribbon), (strip[1], '#F2F4F6')], 0.05, step=0.03) + shining


def container(colour, trim, sign, strong):
    """A case with metal corners, or a cardboard box; the sign is on its left side."""
    if not strong:
        # Flaps that meet under a strip of tape, and a printed band.
        made = [block((0.20, 0.16, 0.30), (0, 0, 0), colour, 0.003, pattern=0.12)]
        made += [block((0.098, 0.004, 0.302), (0.0505 * s, 0.0815, 0), colour, 0.001, (0, 0, 1.5 * s), pattern=0.12) for s in (-1, 1)]
        made += [block((0.034, 0.003, 0.306), (0, 0.0850, 0), '#D9C9A4', 0.0005), block((0.034, 0.05, 0.003), (0, 0.060, 0.1512), '#D9C9A4'),
                 block((0.034, 0.05, 0.003), (0, 0.060, -0.1512), '#D9C9A4'), block((0.203, 0.161, 0.075), (0, 0, 0), trim, 0.001)]
        made += [block((0.0015, 0.028, 0.020), (-0.1005, -0.052, 0.105 + 0.026 * i), '#5A4630') for i in range(2)]
        return made + relief(sign, 0.055, (-0.1022, 0, 0), step=0.02)
    made = [
        # Body and lid with the gap between them, and fields pressed into the sides.
        block((0.196, 0.094, 0.296), (0, -0.033, 0), colour, 0.010, pattern=0.15), block((0.200, 0.054, 0.300), (0, 0.046, 0), colour, 0.012, pattern=0.15),
        block((0.188, 0.010, 0.288), (0, 0.0165, 0), INK), block((0.204, 0.008, 0.302), (0, 0.0235, 0), trim, 0.002),
        block((0.202, 0.007, 0.300), (0, 0.0095, 0), trim, 0.002), block((0.150, 0.006, 0.240), (0, 0.0735, 0), trim, 0.003)
    ]
    for z in (-0.136, 0.136):
        for x in (-0.086, 0.086):
            for y in (-0.066, 0.060):
                # Corners of metal with a rivet.
                made.append(block((0.036, 0.036, 0.036), (x, y, z), '#9AA1A8', 0.006))
                made.append(tube([(0, 0.0045, 0.0045), (0.002, 0.0035, 0.0035)], (x * 1.205, y, z), '#5C6268', (0, 90 if x > 0 else -90, 0), 8))
    for z in (-0.080, 0.080):
        made += [block((0.206, 0.150, 0.016), (0, -0.004, z), trim, 0.004), block((0.012, 0.036, 0.026), (-0.104, 0.016, z), '#B9BFC5', 0.003),
                 block((0.006, 0.012, 0.018), (-0.111, 0.004, z), '#5C6268', 0.002), block((0.016, 0.016, 0.030), (0, -0.086, z), INK, 0.004)]
    # The handle on top.
    made += [block((0.012, 0.020, 0.012), (0, 0.084, z), '#5C6268', 0.003) for z in (-0.045, 0.045)] + [block((0.016, 0.012, 0.105), (0, 0.097, 0), INK, 0.005)]
    return made + relief(sign, 0.036, (-0.0985, -0.036, 0), step=0.03)


def pack(colour, sign):
    """A flat bag."""
    return [
        block((0.012, 0.26, 0.2), (0, 0, 0), colour, 0.004),
        block((0.014, 0.02, 0.204), (0, 0.125, 0), '#E8EBEF', 0.001),
        block((0.014, 0.02, 0.204), (0, -0.125, 0), '#E8EBEF', 0.001)
    ] + relief(sign, 0.08, (-0.006, 0, 0))


def gift(colour, ribbon):
    """With a bow of two loops and two ends."""
    made = [
        block((0.2, 0.16, 0.2), (0, 0, 0), colour, 0.005), block((0.212, 0.045, 0.212), (0, 0.075, 0), colour, 0.005),
        block((0.214, 0.204, 0.034), (0, -0.0005, 0), ribbon, 0.001), block((0.034, 0.204, 0.214), (0, -0.0005, 0), ribbon, 0.001),
        block((0.030, 0.026, 0.034), (0, 0.112, 0), ribbon, 0.008)
    ]
    for s in (-1, 1):
        loop = [(0.010, 0.004), (0.045, 0.030), (0.085, 0.038), (0.100, 0.022), (0.088, 0.004), (0.050, -0.004), (0.045, 0.006), (0.076, 0.012), (0.082, 0.022),
                (0.074, 0.028), (0.050, 0.022), (0.020, 0.002)]
        made.append(plate(0.036, [(z * s, y) for z, y in loop], (0, 0.106, 0), ribbon, 0.002))
        made.append(block((0.028, 0.004, 0.085), (0.030 * s, 0.101, 0.050 * s), ribbon, 0.001, (4 * s, 24, 0)))
    return made


# --- which is which ---

COLLECTIONS = {
    'Assistance': (five('#FFD65A', '#FFF3C4'), 'Shield', '#2E6BB0'),
    'Origin': (target('#F2F4F6', '#FF7A2E'), 'Round', '#2B4C7E'),
    'Veteran2018': (blades('#DDE3E9', '#C9921E'), 'Shield', '#5A2A2E'),
    'Furious': (flame('#E0402B', '#FFB03A'), 'Six', '#3A1512'),
    'Rival': (blades('#F2F4F6', '#E32B36'), 'Eight', '#1E2430'),
    'Veteran2019': (blades('#DDE3E9', '#3FA3D9'), 'Shield', '#233A52'),
    'Event2Years': (cup('#FFC531', '#D9921E'), 'Burst', '#1E2430'),
    'Fable': (dragon('#E0B64A', '#FFF3C4'), 'Round', '#3A2A63'),
    'Competitive': (cup('#F2F4F6', '#9AA3AD'), 'Shield', '#B51E26'),
    'Halloween_2019': (pumpkin('#F0861E', INK), 'Round', '#4A2A6B'),
    'NewYear2020': (snow('#E8F5FF', '#8FD4F5'), 'Six', '#2E6BB0'),
    'Veteran2020': (blades('#DDE3E9', '#5FA463'), 'Shield', '#234A33'),
    'Scorpion': (claw('#F2C51E', '#FFF3B0'), 'Eight', '#2B2A1C'),
    'Project_Z9': (biohazard('#F2C81E', INK), 'Six', '#2B302A'),
    'Rainbow': (crown('#FF7AB0', '#FFD23A'), 'Burst', '#3F8FE0'),
    'Revival': (bolt('#6FE0D0', '#E6FFF8'), 'Round', '#1D3A40'),
    'MoonLight': (five('#E8ECFF', '#8FA4F0'), 'Round', '#1A2347'),
    'Outcast': (skull('#D5DAC9', INK), 'Eight', '#3E3A36'),
    'Nameless': (bat('#C9CED6', '#E32B36'), 'Six', '#2B2438')
}

STICKERS = {
    'GoldSkull': (skull('#FFD23A', INK), 'Round', '#2B2438'),
    'Punisher': (skull('#F2F4F6', INK), 'Shield', INK),
    'MadBat': (bat('#6B3F8F', '#FFE14A'), 'Round', '#F2B84B'),
    'InfernalSkull': (flame('#B3200F', '#FF7A1C') + skull('#FFE48A', INK), 'Burst', '#3A0F0A'),
    'Ghoul': (skull('#9BD98F', INK), 'Six', '#2E4A33'),
    'Batrider': (bat('#2B2438', '#E32B36'), 'Shield', '#E9A13A'),
    'GangstaPumpkin': (pumpkin('#F0861E', INK), 'Shield', '#3F2A63'),
    'Snot': (ghost('#9BE04F', '#4E8A1E'), 'Round', '#F2EBD5'),
    'Devilish': (flame('#D3222B', '#FFB03A'), 'Shield', '#2B0F14'),
    'HurryGhost': (ghost('#F5F7FA', '#E32B36'), 'Six', '#5A3FA3'),
    'Feed': (cup('#D9542E', '#FFD23A'), 'Round', '#F2E8CF'),
    'Anticamper': (target('#E32B36', '#FFFFFF'), 'Eight', '#2B302A'),
    'S1001': (five('#FFD65A', '#E32B36'), 'Six', '#1E2430'),
    'BloodyClown': (skull('#F5F7FA', '#D3222B') + [disc(0, -0.1, 0.14, '#E32B36')], 'Round', '#D3222B'),
    'Ghosty': (ghost('#FFFFFF', '#F7A8C8'), 'Round', '#7FC4E8'),
    'Mummy': (skull('#E9DFC8', '#8F7A4A'), 'Eight', '#8F7A4A'),
    'Rush': (bolt('#FFE14A', '#FFFFFF'), 'Shield', '#D3222B'),
    'EvilPumpkin': (pumpkin('#D3561E', '#FFE14A'), 'Burst', '#1E1B2B'),
    'Zombie': (skull('#7FB26A', '#3A5A2E'), 'Shield', '#4A2A33'),
    'Dracula': (bat('#1B1A1E', '#E32B36'), 'Eight', '#B51E26'),
    'Sticker_New1': (snow('#FFFFFF', '#7FD3E8'), 'Round', '#2E6BB0'),
    'Sticker_New2': (five('#FFD23A', '#FFF3C4'), 'Burst', '#B51E26'),
    'Sticker_New3': (bomb('#D3222B', '#FFD23A'), 'Round', '#E8F5FF'),
    'Sticker_New4': (crown('#FFD23A', '#E32B36'), 'Shield', '#1E4FA3'),
    'Sticker_New5': (snow('#8FD4F5', '#FFFFFF'), 'Six', '#16395C'),
    'Sticker_New6': (ghost('#BFE3F5', '#2E6BB0'), 'Round', '#E32B36'),
    'Sticker_New7': (grenade('#E32B36', '#F5F5F5'), 'Eight', '#1E8F4A'),
    'Sticker_New8': (bolt('#7FD6FF', '#FFFFFF'), 'Burst', '#1B2C6B'),
    'Sticker_New9': (cup('#FFD65A', '#E32B36'), 'Round', '#234A33'),
    'Sticker_New10': (dragon('#E32B36', '#FFD23A'), 'Six', '#F2E8CF'),
    'Sticker_New11': (blades('#DDE3E9', '#1E8F4A'), 'Shield', '#B51E26'),
    'Sticker_New12': (skull('#BFE3F5', INK), 'Burst', '#2F6FA8'),
    'Sticker_Biohazard': (biohazard('#F2C81E', INK), 'Six', INK),
    'Sticker_Danger': (skull('#F2C81E', INK), 'Eight', INK),
    'Sticker_DangerZone': (radiation('#F2C81E', INK), 'Eight', '#D3222B'),
    'Sticker_DropTheBomb': (bomb('#3A3F45', '#FF7A2E'), 'Round', '#F2C81E'),
    'Sticker_GasMask': (mask('#6B7351', '#8FC4FF'), 'Round', '#2B302A'),
    'Sticker_Z9Mask': (mask('#9AA3AD', '#DDE3E9'), 'Shield', '#3A3E36'),
    'Sticker_Z9MaskColor': (mask('#F2C81E', '#8FD13A'), 'Shield', '#1C1E1A'),
    'Sticker_Murder': (blades('#DDE3E9', '#D3222B'), 'Round', '#5E0A10'),
    'Sticker_RadiateHeat': (flame('#8FD13A', '#E6FF6A'), 'Six', '#23261E'),
    'Sticker_Radiation': (radiation('#F2C81E', INK), 'Round', INK),
    'Sticker_SmokeGrenade': (grenade('#5E6B52', '#9AA3AD'), 'Shield', '#C9D3D9'),
    'Sticker_Toxic': (skull('#DDE3E9', INK), 'Six', '#4A5248'),
    'Sticker_ToxicColor': (skull('#B6FF6A', INK), 'Six', '#3F7A1E'),
    'Sticker_Z9Project': (biohazard('#9AA3AD', INK), 'Shield', '#3A3E36'),
    'Sticker_Z9ProjectGold': (biohazard('#FFD65A', '#6E4A0E'), 'Shield', '#8A6414'),
    'Sticker_Minus28': (snow('#E8F5FF', '#FFFFFF'), 'Eight', '#1B2C6B'),
    'Sticker_AWPMaster': (scope('#9AA3AD', '#DDE3E9'), 'Round', '#3A3F45'),
    'Sticker_AWPMasterColor': (scope('#FF7A2E', '#8FD13A'), 'Round', '#5A3FA3'),
    'Sticker_Dragon': (dragon('#2FA36B', '#E9C34A'), 'Round', '#F2E8CF'),
    'Sticker_EntryKill': (bolt('#FF7A2E', '#FFE14A'), 'Six', '#1E2430'),
    'Sticker_GrenadeWithLove': (grenade('#E0558F', '#F7B8D3'), 'Burst', '#FFFFFF'),
    'Sticker_HeadshotZone': (target('#F2F4F6', '#E32B36'), 'Shield', '#1E2430'),
    'Sticker_King': (crown('#FFD23A', '#C9921E'), 'Round', '#5A1E6B'),
    'Sticker_NiceSkill': (five('#DDE3E9', '#9AA3AD'), 'Shield', '#3A3F45'),
    'Sticker_NiceSkillColor': (five('#FFD23A', '#F0439A'), 'Shield', '#2E9BE0'),
    'Sticker_Pro': (cup('#FFD65A', '#C9921E'), 'Six', '#17191D'),
    'Sticker_Samurai': (blades('#F2F4F6', '#A3201E'), 'Round', '#E8B0A0'),
    'Sticker_SpareGold': (crown('#FFE48A', '#C9921E'), 'Burst', '#7A5A14'),
    'Sticker_StrikeColor': (bolt('#35E0E6', '#F0439A'), 'Burst', '#2B1B57'),
    'Sticker_V2': (claw('#DDE3E9', '#9AA3AD'), 'Eight', '#3A3F45'),
    'Sticker_V2Pro': (claw('#FFD65A', '#FF7A2E'), 'Eight', '#17191D'),
    'Sticker_DeagleMaster': (target('#9AA3AD', '#DDE3E9'), 'Burst', '#3A3F45'),
    'Sticker_DeagleMasterColor': (target('#FFD23A', '#E32B36'), 'Burst', '#5A1E22'),
    'Sticker_LuckyStar': (five('#FFE14A', '#8FD13A'), 'Round', '#1E8F4A')
}

# Ribbon and frame of each collection's medals.
RIBBONS = {
    'Assistance': ('#2E6BB0', 'Round'),
    'Veteran2018': ('#8F2A2E', 'Eight'),
    'Veteran2019': ('#2E7DA3', 'Eight'),
    'Veteran2020': ('#2E7A4A', 'Eight'),
    'Event2Years': ('#D9921E', 'Burst'),
    'Competitive': ('#B51E26', 'Shield'),
    'NewYear2020': ('#3F8FE0', 'Six'),
    'Project_Z9': ('#5A6B2E', 'Six')
}
