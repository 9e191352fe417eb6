"""Heads: faces whose skin is formed place by place, and what people wear on them."""
import math

from colours import blend
from figure import box, dome, ridge, stack
from maths import add
from rig import name
from sewing import sewn
from shapes import limb, tube

HEAD = name('Head')

# Height, half width, half depth and the centre's z of the head without its features, from below the chin to the crown.
SKULL = ((1.546, 0.028, 0.026, 0.040), (1.558, 0.039, 0.042, 0.0455), (1.570, 0.0475, 0.0535, 0.0465),
         (1.584, 0.0550, 0.0640, 0.0410), (1.602, 0.0625, 0.0745, 0.0330), (1.622, 0.0675, 0.0820, 0.0270),
         (1.645, 0.0720, 0.0880, 0.0220), (1.670, 0.0750, 0.0920, 0.0180), (1.695, 0.0770, 0.0950, 0.0145),
         (1.720, 0.0780, 0.0975, 0.0115), (1.750, 0.0775, 0.0980, 0.0070), (1.775, 0.0720, 0.0920, 0.0030),
         (1.795, 0.0590, 0.0760, 0.0000), (1.808, 0.0380, 0.0500, -0.002), (1.813, 0.0100, 0.0140, -0.003))

# What stands out of a face or lies deeper: middle, reach across and up, and how far; of both sides where it isn't in the middle.
FEATURES = (
    # Nose: bridge, ridge, tip and wings.
    (0.0000, 1.6900, 0.0075, 0.0100, 0.0070), (0.0000, 1.6730, 0.0078, 0.0110, 0.0105),
    (0.0000, 1.6560, 0.0085, 0.0075, 0.0180), (0.0110, 1.6525, 0.0055, 0.0050, 0.0080),
    # Sockets, brows and cheekbones, with the hollow below them.
    (0.0310, 1.6850, 0.0145, 0.0080, -0.0090), (0.0290, 1.7015, 0.0200, 0.0050, 0.0042),
    (0.0460, 1.6610, 0.0150, 0.0100, 0.0060), (0.0430, 1.6300, 0.0130, 0.0150, -0.0050),
    # The ring of muscle around the mouth, the lips, the line between them, the hollow below; then the chin.
    (0.0000, 1.6250, 0.0240, 0.0150, 0.0040), (0.0000, 1.6265, 0.0155, 0.0036, 0.0024),
    (0.0000, 1.6220, 0.0190, 0.0020, -0.0020), (0.0000, 1.6170, 0.0140, 0.0038, 0.0036),
    (0.0000, 1.6060, 0.0180, 0.0048, -0.0036), (0.0000, 1.5860, 0.0165, 0.0100, 0.0085),
)

# Degrees from the front at which places lie, close together where the features are.
ASIDE = (5.5, 11, 17, 24, 31.5, 40, 50, 62, 77, 94, 114, 136, 158)
AROUND = (0, *ASIDE, 180, *(360 - angle for angle in reversed(ASIDE)))
# Heights of the rings of a face, and of what lies smoothly over it.
CLOSE = (1.546, 1.558, 1.569, 1.579, 1.589, 1.598, 1.606, 1.6125, 1.6170, 1.6220, 1.6265, 1.6330, 1.6420, 1.6475, 1.6525, 1.6575,
         1.6640, 1.6730, 1.6810, 1.6880, 1.6955, 1.7030, 1.7130, 1.7350)


def bump(x, y, features):
    """How far a face stands out at a place on its front."""
    return sum(far * math.exp(-((abs(x) - aside) / wide)**2 - ((y - middle) / high)**2)
               for aside, middle, wide, high, far in features)


def profile(y):
    low, high = next(((a, b) for a, b in zip(SKULL, SKULL[1:]) if y <= b[0]), SKULL[-2:])
    share = (y - low[0]) / (high[0] - low[0])
    return tuple(a + (b - a) * share for a, b in zip(low[1:], high[1:]))


def surface(angle, y, over=0.0, features=FEATURES):
    """A place on the head, so far over its skin."""
    across, deep, z = profile(y)
    aside, ahead = math.sin(math.radians(angle)), math.cos(math.radians(angle))
    x = aside * (across + over)
    return x, y, z + ahead * (deep + over) + bump(x, y, features) * min(max(ahead, 0) * 2.5, 1)


def front(x, y, before=0.0):
    """The place on a face with that x, or so far before it."""
    across, deep, z = profile(y)
    return x, y, z + deep * math.sqrt(max(0.0, 1 - (x / across)**2)) + bump(x, y, FEATURES) + before


def skin(heights, colour_at, over=lambda angle, y: 0.0, last=None, pattern=None, features=FEATURES, around=AROUND):
    """What covers the head between two heights: skin, hair, a mask. Where it has no height over the skin it lies below it."""
    rings = []
    for y in heights:
        points, colours = [], []
        for angle in around:
            points.append(surface(angle, y, over(angle, y), features))
            colours.append(colour_at(points[-1], angle))
        rings.append({'centre': (0, y, profile(y)[2]), 'half': profile(y)[:2], 'points': points,
                      'colours': colours if len(set(colours)) > 1 else None})
    return {'form': 'Tube', 'rings': rings, 'colour': colour_at(points[-1], 180), 'bone': HEAD, 'lastLevel': last, 'pattern': pattern,
            'capped': False}


def complexion(look, stubble=0.0):
    """Blood shows at nose, cheeks and ears; a beard that was shaved shadows the jaw, and what one wears the brow."""
    tone = look['skin']
    warm, cool, lips = blend(tone, '#D8452E', 0.26), blend(tone, '#4A4038', 0.42), look.get('lips', blend(tone, '#9A4A40', 0.30))

    def near(x, y, aside, middle, wide, high):
        return math.exp(-((abs(x) - aside) / wide)**2 - ((y - middle) / high)**2)

    def colour_at(place, angle):
        x, y, _ = place
        if math.cos(math.radians(angle)) < 0:
            return tone
        red = min(1, near(x, y, 0, 1.655, 0.014, 0.011) + 0.75 * near(x, y, 0.044, 1.655, 0.017, 0.013))
        found = blend(tone, warm, red)
        found = blend(found, blend(tone, '#5A2A20', 0.5), 0.55 * near(x, y, 0.031, 1.684, 0.017, 0.009))
        shaved = stubble * min(1, max(0, (1.636 - y) / 0.012)) * (1 if y > 1.570 else 0.6)
        found = blend(found, cool, shaved)
        found = blend(found, '#3A2018', 0.42 * min(1, max(0, (y - 1.699) / 0.014)))
        return blend(found, lips, 0.4 * near(x, y, 0, 1.6220, 0.022, 0.009))

    return colour_at


def eyes(look):
    """Whites, irises with a gleam, lids with lashes, and brows."""
    tone, hair = look['skin'], look['hair']
    lid = blend(tone, '#7A3E2A', 0.22)
    parts = []
    for s in (-1, 1):

        def across(path, colour, last, sides=6):
            return ridge([((x * s, y, z), deep, high) for (x, y, z), deep, high in path], colour, HEAD, sides, last=last)

        def disc(size, before, colour, aside=0.0, up=0.0, last=0):
            place = add(front(0.0318 * s, 1.6852), (aside, up, before))
            return tube([(0, size, size), (0.0012, size * 0.86, size * 0.86)], place, colour, (0, 7 * s, 0), 10, last=last, bone=HEAD)

        parts += [
            across([(front(0.0175, 1.6842, 0.002), 0.002, 0.0010), (front(0.025, 1.6852, 0.0015), 0.0050, 0.0052),
                    (front(0.0325, 1.6855, 0.0010), 0.0062, 0.0062), (front(0.0405, 1.6853, 0.0005), 0.0050, 0.0048),
                    (front(0.0480, 1.6850, -0.0010), 0.002, 0.0010)], '#E9E2D8', 1, 8),
            disc(0.0060, 0.0066, look['iris'], last=1),
            disc(0.0030, 0.0072, '#15110F'),
            disc(0.0013, 0.0080, '#FFFFFF', 0.0022, 0.0024),
            # The upper lid, its lashes, and the lower lid.
            across([(front(0.0150, 1.6862, 0.002), 0.002, 0.0015), (front(0.0240, 1.6912, 0.0042), 0.0055, 0.0034),
                    (front(0.0335, 1.6926, 0.0047), 0.0060, 0.0036), (front(0.0425, 1.6912, 0.0032), 0.0055, 0.0034),
                    (front(0.0520, 1.6855, 0.000), 0.002, 0.0015)], lid, 1, 6),
            across([(front(0.0165, 1.6862, 0.004), 0.002, 0.0007), (front(0.0245, 1.6887, 0.0074), 0.0035, 0.0013),
                    (front(0.0330, 1.6897, 0.0084), 0.0035, 0.0014), (front(0.0420, 1.6885, 0.0066), 0.0035, 0.0014),
                    (front(0.0520, 1.6850, 0.002), 0.002, 0.0010)], '#1D1512', 0, 4),
            across([(front(0.0170, 1.6835, 0.002), 0.002, 0.0010), (front(0.0250, 1.6796, 0.0042), 0.0045, 0.0020),
                    (front(0.0330, 1.6785, 0.0045), 0.0045, 0.0022), (front(0.0415, 1.6800, 0.0030), 0.0045, 0.0020),
                    (front(0.0500, 1.6842, 0.000), 0.002, 0.0010)], lid, 0, 5),
            across([(front(0.0115, 1.6975, 0.0010), 0.003, 0.0026), (front(0.0210, 1.7005, 0.0014), 0.0038, 0.0036),
                    (front(0.0340, 1.7048, 0.0012), 0.0036, 0.0030), (front(0.0460, 1.7052, 0.0005), 0.0032, 0.0020),
                    (front(0.0560, 1.6995, -0.001), 0.002, 0.0008)], hair, 2, 6),
        ]
    return parts


def mouth(look):
    """Lips, and the line between them."""
    lips = look.get('lips', blend(look['skin'], '#9A4A40', 0.26))
    dark = blend(lips, '#3A1512', 0.65)
    return [
        ridge([(front(0, 1.6262, 0.0002), 0.0040, 0.0030), (front(0.006, 1.6268, 0.0002), 0.0040, 0.0034),
               (front(0.015, 1.6245, -0.0004), 0.0030, 0.0022), (front(0.0245, 1.6212, -0.0010), 0.0015, 0.0008)],
               blend(lips, dark, 0.25), HEAD, 6, last=1, mirrored=True),
        ridge([(front(0, 1.6180, 0.0002), 0.0042, 0.0032), (front(0.009, 1.6183, 0.0002), 0.0040, 0.0030),
               (front(0.017, 1.6195, -0.0006), 0.0030, 0.0019), (front(0.0235, 1.6210, -0.0012), 0.0015, 0.0008)], lips, HEAD, 6, last=1,
              mirrored=True),
        ridge([(front(0, 1.6216, 0.0034), 0.0018, 0.0008), (front(0.010, 1.6220, 0.0026), 0.0018, 0.0008),
               (front(0.019, 1.6213, 0.0010), 0.0018, 0.0008), (front(0.0265, 1.6203, -0.0002), 0.0015, 0.0007)], dark, HEAD, 4, last=1,
              mirrored=True),
    ]


def ears(look, last=1):
    """Warmer than the rest, as light comes through them."""
    tone, inner = blend(look['skin'], '#D8452E', 0.25), blend(look['skin'], '#7A2E22', 0.5)
    parts = []
    for s in (-1, 1):
        parts += [
            stack([((0.0735 * s, 1.655, 0.010), 0.005, 0.006, HEAD), ((0.0770 * s, 1.664, 0.008), 0.007, 0.010, HEAD),
                   ((0.0800 * s, 1.678, 0.004), 0.007, 0.015, HEAD), ((0.0835 * s, 1.694, 0.000), 0.007, 0.018, HEAD),
                   ((0.0835 * s, 1.706, -0.001), 0.006, 0.015, HEAD), ((0.0790 * s, 1.713, -0.001), 0.004, 0.007, HEAD)], tone,
                  sides=8, last=last),
            stack([((0.0850 * s, 1.672, 0.008), 0.0030, 0.004, HEAD), ((0.0885 * s, 1.690, 0.004), 0.0035, 0.009, HEAD),
                   ((0.0880 * s, 1.702, 0.001), 0.0020, 0.005, HEAD)], inner, sides=6, last=0),
        ]
    return parts


def face(look, low=0, stubble=0.0):
    """Skin from one of its rings upward, with eyes and what else is free."""
    return [skin(CLOSE[low:], complexion(look, stubble))] + eyes(look) + ([] if low else mouth(look))


def grown(look, edge, thick=0.0065):
    """Hair that lies over the skin where edge(angle, y), in metres, is above 0: its border runs between the places of the mesh."""
    hair = look['hair']
    light = blend(hair, '#C09A70', 0.16)

    def colour_at(place, angle):
        # The skin shines through where it begins.
        thin = 1 - min(max(edge(angle, place[1]) / 0.007, 0), 1)
        return blend(light if math.sin(place[1] * 900 + angle * 0.9) > 0.2 else hair, blend(look['skin'], hair, 0.25), thin)

    return dict(colour_at=colour_at,
                over=lambda angle, y: min(max(edge(angle, y) * 0.55, -0.007), thick))


def beard(look, thick=0.0065):
    """Along the jaw, around the mouth, up to the ears."""

    def edge(angle, y):
        aside = min(angle, 360 - angle)
        x = 0.070 * math.sin(math.radians(aside))
        cheek = 1.609 + 0.075 * min(max((aside - 26) / 52, 0), 1)**1.3
        moustache = 1.6415 - max(x - 0.022, 0) * 0.9
        free = math.hypot(x / 2.9, y - 1.6210) - 0.0072
        return min((max(cheek, moustache) - y) * 1.3, free * 2.2, (104 - aside) * 0.002)

    heights = (1.546, 1.557, 1.568, 1.579, 1.590, 1.600, 1.608, 1.6145, 1.6215, 1.6285, 1.6335, 1.639, 1.646, 1.656, 1.668, 1.682)
    return sewn(skin(heights, last=2, **grown(look, edge, thick)), 'Hair')


def short_hair(look, top=1.752):
    """Around the back of the head, from temple to temple."""

    def edge(angle, y):
        aside = min(angle, 360 - angle)
        low = 1.668 if aside < 100 else 1.650 - 0.022 * (aside - 100) / 80
        return min((aside - 68) * 0.0010, y - low)

    heights = [h for h in (1.600, 1.618, 1.636, 1.655, 1.675, 1.695, 1.715, 1.735, 1.752) if h <= top]
    return sewn(skin(heights, last=2, **grown(look, edge, 0.0055)), 'Hair')


def level_rings(rings, colour, sides=24, square=0.0, last=None, pattern=None):
    """Heights, half widths, half depths and the centres' z of what lies around the head."""
    return stack([((0, y, z), across, deep, HEAD) for y, across, deep, z in rings], colour, (0, 0, -1), sides, square, last, pattern)


def headset(look, band=None):
    """Cups over the ears with a microphone before the mouth, and a band if nothing else holds them."""
    parts = []
    for s in (-1, 1):
        out = (s, 0, 0.06)
        parts += [
            dome((0.086 * s, 1.680, 0.002), out, (0, 1, 0), (0.032, 0.041), 0.018, look['pads'], HEAD, 2, 12, 0.30),
            dome((0.103 * s, 1.680, 0.002), out, (0, 1, 0), (0.026, 0.034), 0.010, look['cups'], HEAD, 1, 12, 0.35),
            box((0.004, 0.008, 0.030), (0.1145 * s, 1.690, 0.002), look['badge'], HEAD, last=0),
        ]
    parts.append({**limb([((-0.098, 1.655, 0.022), 0.0028, 0.0028, HEAD), ((-0.092, 1.628, 0.070), 0.0026, 0.0026, HEAD),
                          ((-0.068, 1.612, 0.104), 0.0026, 0.0026, HEAD), ((-0.036, 1.6115, 0.122), 0.0040, 0.0040, HEAD),
                          ((-0.024, 1.6115, 0.126), 0.0050, 0.0050, HEAD)], look['pads'], (0, 1, 0), 6, last=1)})
    if band:
        way = [(0.1000 * math.sin(a), 1.733 + 0.1065 * math.cos(a), -0.004) for a in (0, 0.3, 0.6, 0.9, 1.2, 1.5, 1.8)]
        parts.append(ridge([(place, 0.012, 0.0042) for place in way], band, HEAD, 6, 0.4, 1, True))
    return parts


def chin_straps(look):
    """From the helmet around the ears to a cup below the chin."""
    parts = []
    for s in (-1, 1):
        for start in (62, 100):
            way = [surface(s * (start + (30 - start) * t), 1.712 - 0.126 * t, 0.0030) for t in (0, 0.3, 0.6, 0.85, 1)]
            parts.append({**limb([(at, 0.0016, 0.0065, HEAD) for at in way], look['pads'], (s, 0, 0.4), 4, 0.6, 1), 'capped': False})
    parts.append(ridge([(surface(angle, 1.578, 0.0035), 0.0025, 0.0095) for angle in (0, 14, 30)], look['pads'], HEAD, 4, 0.5, 1, True))
    return parts


def helmet(look):
    """High over the ears, with rails, the mount in front, goggles on it and a face that is free."""
    cloth, dark, trim = look['helmet'], look['pads'], look['trim']
    rings = [(1.716, 0.1010, 0.1230, 0.005), (1.728, 0.1055, 0.1285, 0.003), (1.750, 0.1065, 0.1290, -0.002),
             (1.775, 0.1020, 0.1235, -0.006), (1.798, 0.0915, 0.1110, -0.010), (1.817, 0.0750, 0.0910, -0.014),
             (1.832, 0.0530, 0.0640, -0.017), (1.840, 0.0280, 0.0340, -0.019), (1.843, 0.0060, 0.0080, -0.020)]
    parts = face(look, 0, 0.62) + [short_hair(look, 1.735)] + headset(look) + chin_straps(look) + [
        level_rings(rings, cloth, 24, 0.08, pattern=0.5),
        level_rings([(1.708, 0.1030, 0.1255, 0.006), (1.716, 0.1068, 0.1295, 0.004), (1.722, 0.1068, 0.1295, 0.004)], dark, 24, 0.08, 1),
        # Its back reaches down.
        {**dome((0, 1.694, -0.085), (0, -0.12, -1), (0, 1, 0), (0.074, 0.046), 0.032, cloth, HEAD, 2, 12), 'pattern': 0.5},
        # Seams of the cover, the mount, a battery with a lamp behind.
        ridge([((0, 1.838, -0.070), 0.002, 0.004), ((0, 1.8440, -0.020), 0.002, 0.004), ((0, 1.828, 0.050), 0.002, 0.004),
               ((0, 1.800, 0.092), 0.002, 0.004)], trim, HEAD, 4, last=0),
        dome((0, 1.786, 0.104), (0, 0.50, 1), (0, 1, 0), (0.020, 0.024), 0.012, dark, HEAD, 2, square=0.6),
        box((0.080, 0.044, 0.026), (0, 1.764, -0.132), trim, HEAD, (14, 0, 0), 0.008, 1),
        box((0.020, 0.012, 0.006), (0.022, 1.772, -0.147), look['badge'], HEAD, (14, 0, 0), last=0),
    ]
    for s in (-1, 1):
        parts += [
            # A rail with its slots and a patch above it.
            box((0.012, 0.026, 0.128), (0.1065 * s, 1.738, -0.004), dark, HEAD, (0, 0, 0), 0.004, 2),
            box((0.004, 0.008, 0.100), (0.1135 * s, 1.738, -0.004), trim, HEAD, last=0),
            box((0.005, 0.030, 0.050), (0.1010 * s, 1.778, -0.008), look['badge'], HEAD, (0, 0, 22 * s), last=1),
        ]
    return parts + [
        # Goggles: a strap around the helmet, the frame, one wide glass, and the sky in it.
        level_rings([(1.746, 0.1080, 0.1305, -0.002), (1.768, 0.1048, 0.1268, -0.005)], dark, 24, 0.08, 1),
        ridge([((0, 1.762, 0.126), 0.017, 0.027), ((0.032, 1.759, 0.120), 0.018, 0.031), ((0.060, 1.760, 0.102), 0.019, 0.028),
               ((0.084, 1.763, 0.072), 0.018, 0.018)], dark, HEAD, 10, 0.45, 3, True),
        ridge([((0, 1.7640, 0.1400), 0.0070, 0.0180), ((0.030, 1.7600, 0.1355), 0.0070, 0.0220),
               ((0.053, 1.7605, 0.1230), 0.0070, 0.0195), ((0.070, 1.7625, 0.1060), 0.0055, 0.0100)], look['glass'], HEAD, 10, 0.45,
              mirrored=True),
        ridge([((-0.052, 1.7680, 0.1300), 0.002, 0.0012), ((-0.036, 1.7730, 0.1385), 0.002, 0.0042),
               ((-0.014, 1.7750, 0.1445), 0.002, 0.0030), ((-0.004, 1.7755, 0.1455), 0.002, 0.0010)], '#FFF3DC', HEAD, 4, last=0),
    ]


def glasses(look):
    """Dark ones, that follow the face."""
    parts = [ridge([(front(0, 1.6945, 0.0070), 0.002, 0.0020), (front(0.030, 1.7000, 0.0135), 0.002, 0.0022),
                    (front(0.056, 1.6960, 0.0120), 0.002, 0.0024), ((0.078, 1.694, 0.050), 0.002, 0.0026),
                    ((0.084, 1.693, 0.010), 0.002, 0.0026)], look['frame'], HEAD, 4, last=1, mirrored=True)]
    for s in (-1, 1):
        parts.append(ridge([(front(0.0110 * s, 1.6880, 0.0090), 0.002, 0.0080), (front(0.020 * s, 1.6850, 0.0155), 0.003, 0.0135),
                            (front(0.036 * s, 1.6840, 0.0175), 0.003, 0.0150), (front(0.050 * s, 1.6860, 0.0135), 0.003, 0.0125),
                            (front(0.060 * s, 1.6900, 0.0090), 0.002, 0.0060)], look['lenses'], HEAD, 8, 0.25, 3))
        parts.append(ridge([(front(0.022 * s, 1.6900, 0.0186), 0.001, 0.0008), (front(0.031 * s, 1.6920, 0.0210), 0.001, 0.0024),
                            (front(0.042 * s, 1.6910, 0.0186), 0.001, 0.0008)], '#CFE6EE', HEAD, 4, last=0))
    return parts


def brim(outer, inner, colour, sides, last=None, pattern=None, thick=0.004):
    """Around a hat, wherever outer(angle) and inner(angle) have its edges, from below to above."""
    around = [i * 360 / sides for i in range(sides)]
    rings = []
    for edge, high in ((inner, -thick), (outer, -thick), (outer, thick), (inner, thick)):
        points = [add(edge(angle), (0, high, 0)) for angle in around]
        rings.append({'centre': (0, 1.73, 0), 'half': (0.12, 0.14), 'points': points})
    return {'form': 'Tube', 'rings': rings, 'colour': colour, 'bone': HEAD, 'lastLevel': last, 'pattern': pattern, 'capped': False}


def peak(colour):
    """Of a cap: one bent sheet from temple to temple, whose inner edge lies within the cap."""
    rings = []
    for angle in (-74, -60, -44, -27, -9, 9, 27, 44, 60, 74):
        a = math.radians(angle)
        bend, reach = math.sin(a)**2, 0.078 * math.cos(a * 1.2)**0.7

        def place(share, high):
            return (math.sin(a) * (0.084 + 0.10 * reach * share), 1.729 - 0.015 * bend - (0.004 + 0.006 * bend) * share**2 + high,
                    0.008 + math.cos(a) * 0.103 + (reach + 0.008) * share)

        points = [place(*at) for at in ((0, 0.003), (0.5, 0.003), (0.95, 0.0025), (1, 0), (0.95, -0.0025), (0.5, -0.003), (0, -0.003),
                                        (-0.05, 0))]
        rings.append({'centre': place(0.5, 0), 'half': (0.04, 0.003), 'points': points})
    return {'form': 'Tube', 'rings': rings, 'colour': colour, 'bone': HEAD, 'capped': False}


def cap(look):
    """Of cloth, with a bent peak, and a headset over it; dark glasses and a short beard."""
    cloth, dark = look['helmet'], look['trim']
    seams = []
    for angle in (0, 60, 120, 180, 240, 300):
        way = [(1.735, 0.0915, 0.1120, 0.006), (1.770, 0.0895, 0.1095, 0.002), (1.800, 0.0740, 0.0900, -0.003),
               (1.822, 0.0450, 0.0545, -0.006), (1.830, 0.0100, 0.0120, -0.007)]
        a = math.radians(angle)
        seams.append({**limb([((math.sin(a) * x, y, z + math.cos(a) * deep), 0.0016, 0.0016, HEAD) for y, x, deep, z in way], dark,
                             (math.cos(a), 0, -math.sin(a)), 4, last=0), 'capped': False})
    return face(look, 0, 0.2) + [short_hair(look, 1.735), beard(look, 0.004)] + ears(look, 0) + glasses(look) + seams + [
        level_rings([(1.712, 0.0895, 0.1095, 0.008), (1.735, 0.0905, 0.1110, 0.006), (1.770, 0.0885, 0.1085, 0.002),
                     (1.800, 0.0730, 0.0890, -0.003), (1.820, 0.0460, 0.0560, -0.006), (1.829, 0.0150, 0.0180, -0.007),
                     (1.830, 0.0030, 0.0040, -0.007)], cloth, 24, 0.05, pattern=0.5),
        level_rings([(1.710, 0.0900, 0.1100, 0.008), (1.726, 0.0918, 0.1122, 0.007)], dark, 24, 0.05, 1),
        peak(cloth),
        box((0.046, 0.030, 0.006), (0, 1.770, 0.1115), look['badge'], HEAD, (-14, 0, 0), last=2),
        dome((0, 1.830, -0.007), (0, 1, 0), (0, 0, 1), (0.008, 0.008), 0.004, dark, HEAD, 0),
    ] + headset(look, look['pads'])


def hanging(path, colour):
    """The end of a scarf, in folds: places from above to below, with half its width, half its thickness and the bone there."""
    return sewn(limb(path, colour, (0, 0, 1), 10, 0.35, 2), 'Shirt', start=0.55)


def scarf(look, full):
    """Cloth around the neck, in rolls; the end hangs over the chest."""
    neck, spine2 = name('Neck1'), name('Spine2')
    colour, shade = look['scarf'], blend(look['scarf'], '#2A0C10', 0.30)

    def roll(y, across, deep, z, thick, lean, bone, tone, phase):
        """One turn of it, which rises and falls around the neck."""
        sides, rings = 18, []
        for around in range(8):
            turn = around * math.pi / 4
            points = []
            for i in range(sides):
                a = 2 * math.pi * i / sides
                swell = thick * (1 + 0.22 * math.sin(a * 3 + phase))
                out = math.cos(turn) * swell
                points.append((math.sin(a) * (across + out), y + math.sin(turn) * swell * 1.15 + lean * math.cos(a + phase * 0.3),
                               z + math.cos(a) * (deep + out)))
            rings.append({'centre': (0, y, z), 'half': (across, deep), 'points': points, 'gather': 0.5})
        rings.append(rings[0])
        return {'form': 'Tube', 'rings': rings, 'colour': tone, 'bone': bone, 'pattern': 0.3, 'capped': False}

    rolls = [roll(1.500, 0.114, 0.099, -0.002, 0.025, -0.010, spine2, colour, 0.5),
             roll(1.524, 0.092, 0.090, 0.004, 0.021, 0.008, spine2, shade, 2.2)]
    if not full:
        return rolls
    return rolls + [
        roll(1.550, 0.080, 0.086, 0.004, 0.020, -0.006, neck, colour, 4.0),
        hanging([((0.000, 1.520, 0.080), 0.050, 0.016, spine2), ((0.006, 1.475, 0.114), 0.064, 0.020, spine2),
                 ((0.014, 1.425, 0.134), 0.060, 0.019, spine2), ((0.026, 1.370, 0.144), 0.050, 0.016, spine2),
                 ((0.034, 1.325, 0.152), 0.046, 0.012, spine2), ((0.032, 1.290, 0.162), 0.050, 0.008, spine2)], colour),
    ]


def wrapped(look):
    """Cloth around the whole head, that leaves the eyes free."""
    cloth, shade = look['scarf'], blend(look['scarf'], '#2A0C10', 0.28)
    neck, spine2 = name('Neck1'), name('Spine2')

    def veil(angle, y):
        """In folds from the nose to the ears, and over these."""
        aside = min(angle, 360 - angle)
        if y > 1.670 and aside < 60:
            return -0.007
        return 0.0075 + 0.0026 * math.sin(y * 190 + aside * 0.075) + 0.002 * math.sin(aside * 0.21)

    smoother = tuple((x, y, wide * 1.25, high * 1.3, far * 0.72) for x, y, wide, high, far in FEATURES[:4] + FEATURES[6:8] + FEATURES[13:])
    low = (1.540, 1.552, 1.565, 1.578, 1.591, 1.604, 1.617, 1.630, 1.643, 1.655, 1.664, 1.670, 1.690, 1.715)
    parts = face(look, 14) + scarf(look, True) + [
        skin(low, lambda place, angle: shade if math.sin(place[1] * 190 + min(angle, 360 - angle) * 0.075) < -0.35 else cloth, veil,
             pattern=0.3, features=smoother),
        # The edge below the eyes is turned in.
        ridge([(surface(angle, 1.670 - 0.004 * angle / 90, 0.0062, smoother), 0.004, 0.0045) for angle in (0, 12, 26, 42, 60)],
              shade, HEAD, 6, last=1, mirrored=True),
    ]
    # Turns that lie over each other, each higher on one side.
    sides = 24
    turns = ((1.724, 0.0880, 0.1095, 0.008, 0.0125, 0.010, 0.5, shade), (1.742, 0.0890, 0.1100, 0.005, 0.0150, -0.012, 0.9, cloth),
             (1.764, 0.0845, 0.1040, 0.002, 0.0160, 0.013, 1.6, cloth), (1.784, 0.0720, 0.0880, -0.002, 0.0165, -0.010, 2.6, cloth))
    for y, across, deep, z, thick, lean, phase, tone in turns:
        rings = []
        for turn in (-1.9, -1.1, -0.3, 0.5, 1.3, 2.0):
            points = []
            for i in range(sides):
                a = 2 * math.pi * i / sides
                swell = thick * (1 + 0.12 * math.sin(a * 4 + phase))
                out = (math.cos(turn) - 0.45) * swell
                points.append((math.sin(a) * (across + out), y + math.sin(turn) * swell + lean * math.cos(a + phase),
                               z + math.cos(a) * (deep + out)))
            rings.append({'centre': (0, y, z), 'half': (across, deep), 'points': points, 'gather': 0.35})
        parts.append({'form': 'Tube', 'rings': rings, 'colour': tone, 'bone': HEAD, 'pattern': 0.3, 'capped': False})
    return parts + [
        level_rings([(1.715, 0.0880, 0.1090, 0.008), (1.750, 0.0910, 0.1110, 0.004), (1.778, 0.0800, 0.0985, 0.000),
                     (1.792, 0.0700, 0.0860, -0.003), (1.803, 0.0600, 0.0740, -0.005), (1.815, 0.0400, 0.0500, -0.006),
                     (1.819, 0.0120, 0.0150, -0.006)], shade, 18, pattern=0.3),
        # Its tail hangs down the back.
        {**dome((0, 1.668, -0.082), (0, -0.1, -1), (0, 1, 0), (0.072, 0.066), 0.028, cloth, HEAD, 2, 10), 'pattern': 0.3},
        hanging([((0.006, 1.632, -0.096), 0.030, 0.012, HEAD), ((0.016, 1.575, -0.112), 0.040, 0.011, HEAD, neck, 0.5),
                 ((0.026, 1.520, -0.129), 0.043, 0.009, neck, spine2, 0.5), ((0.030, 1.478, -0.138), 0.045, 0.008, spine2),
                 ((0.027, 1.435, -0.135), 0.048, 0.007, spine2), ((0.018, 1.385, -0.146), 0.052, 0.006, spine2)], cloth),
        hanging([((-0.006, 1.632, -0.100), 0.022, 0.010, HEAD), ((-0.022, 1.575, -0.119), 0.030, 0.009, HEAD, neck, 0.5),
                 ((-0.034, 1.520, -0.136), 0.032, 0.008, neck, spine2, 0.5), ((-0.036, 1.478, -0.143), 0.033, 0.007, spine2),
                 ((-0.030, 1.425, -0.138), 0.036, 0.006, spine2)], shade),
        box((0.040, 0.015, 0.010), (0.040, 1.742, 0.1130), look['badge'], HEAD, (0, 20, -8), 0.005, 1),
    ]


def hatted(look):
    """A bearded face under a hat with a wide, bent brim."""
    cloth, band = look['helmet'], look['trim']

    def edge(reach):
        def at(angle):
            a = math.radians(angle)
            # The sides are bent up, front and back hang.
            rise = 0.020 * math.sin(a)**2 * reach - 0.010 * math.cos(a) * reach + 0.003 * math.sin(a * 5) * reach
            return math.sin(a) * (0.090 + 0.056 * reach), 1.731 + rise, 0.004 + math.cos(a) * (0.110 + 0.060 * reach)
        return at

    parts = face(look, 0, 0.1) + [short_hair(look), beard(look)] + ears(look) + glasses(look) + scarf(look, False)
    crown = ((1.726, 0.0915, 0.1125, 0.004), (1.750, 0.0905, 0.1115, 0.003), (1.785, 0.0865, 0.1065, 0.000),
             (1.808, 0.0800, 0.0985, -0.002), (1.820, 0.0660, 0.0820, -0.003), (1.818, 0.0420, 0.0600, -0.003),
             (1.812, 0.0100, 0.0250, -0.003))
    return parts + [
        brim(edge(1), edge(0), cloth, 28, pattern=0.5),
        brim(edge(1.03), edge(0.92), band, 28, 0, thick=0.0026),
        level_rings(crown, cloth, 24, 0.04, pattern=0.5),
        level_rings([(1.734, 0.0935, 0.1145, 0.004), (1.757, 0.0925, 0.1135, 0.003)], band, 24, 0.04, 2),
        # A cord below the chin.
        *(ridge([(surface(s * angle, y, 0.004), 0.0018, 0.0018) for angle, y in ((78, 1.722), (70, 1.690), (58, 1.640), (40, 1.590))],
                band, HEAD, 4, last=0) for s in (-1, 1)),
    ]
