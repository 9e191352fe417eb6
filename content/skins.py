"""How weapon skins look: a pattern, and the four colours it is dyed in."""
import math
import random

import files
import motifs
import textures
from items import ITEMS
from maths import ramp
from textures import SIZE, Noise, rgb

# What the names of skins call a weapon in place of its own name.
CALLED = {
    'AMW': 'AWM',
    'M9Bayonet': 'KnifeBayonet',
    'M9Byonet': 'KnifeBayonet',
    'Karambit': 'KnifeKarambit',
    'Butterfly': 'KnifeButterfly',
    'Kunai': 'KunaiKnife',
    'Scorpion': 'ScorpionKnife'
}


def weapon_and_theme(skin):
    """'AKR12PixelCamouflage' is the 'PixelCamouflage' of the 'AKR12'."""
    names = {name: name for name in ITEMS} | CALLED
    name = max((n for n in names if skin.upper().startswith(n.upper())), key=len)
    return names[name], skin[len(name):].lstrip('_')


# --- patterns: each tells which of the four colours is at a place, or how much of the last three ---


def camouflage(seed, cells=7, block=1):
    one, two, three = (Noise(seed + i, cells + i) for i in range(3))

    def colour(x, y):
        x, y = (x // block * block, y // block * block) if block > 1 else (x, y)
        return 1 if one(x, y) > 0.60 else 2 if two(x, y) > 0.62 else 3 if three(x, y) > 0.68 else 0

    return colour


def clouds(x, y):
    """Bands that flow into each other, as oil on water."""
    warp = Noise(29, 4)(x, y) * 0.8 + Noise(30, 7)(x, y) * 0.35
    at = (y / SIZE + x / SIZE + warp) * 4 % 4
    shares = [max(0, 1 - min(abs(at - i), 4 - abs(at - i))) for i in range(4)]
    return tuple(ramp(share, 0.15, 0.85) for share in shares[1:])


def tiger(x, y):
    bend = Noise(5, 6)(x, y) * 22 + Noise(6, 12)(x, y) * 8
    wave = math.sin((x + bend) / SIZE * 2 * math.pi * 6)
    return 1 if wave > 0.35 else 2 if wave < -0.86 else 0


def carbon(x, y):
    """Bands woven over two and under two, each round."""
    i, j = int(x // 4), int(y // 4)
    lies_across = (i + j) % 4 < 2
    along, over = (x + 4 * ((j + 2) % 4), y) if lies_across else (y + 4 * ((i + 1) % 4), x)
    light = math.sin(math.pi * (over % 4) / 4)**0.5 * (0.55 + 0.45 * math.sin(math.pi * (along % 8) / 8))
    return (light * (1.0 if lies_across else 0.45), 1 - light, 0)


def scales(x, y):
    row = int(y // 8)
    across = (x + 8 * (row % 2)) % 16 - 8
    up = y % 8
    edge = math.hypot(across, up * 1.3 - 2)
    return 2 if edge > 8.3 else 1 if edge > 6 else 3 if edge < 2 else 0


def waves(x, y):
    """Rows of fans, each of three rings, as on old cloth."""
    best = 0
    for row in range(int(y // 8) + 1, int(y // 8) - 3, -1):
        across = (x + 16 * (row % 2)) % 32 - 16
        away = math.hypot(across, y - row * 8)
        if away < 16 and y >= row * 8:
            best = away
            break
    ring = ramp(abs(best % 5.3 - 2.65), 1.0, 1.7)
    return (0, 0.55 * ring, 0.12 * (1 - ring))


def drawn(lines):
    """Closed lines filled with colours, which go on beyond the picture's borders."""
    rows = [bytearray(8 * SIZE) for _ in range(8 * SIZE)]
    for line, shown in lines:
        for across in (-SIZE, 0, SIZE):
            for up in (-SIZE, 0, SIZE):
                motifs.fill(rows, [((x + across) * 8, (y + up) * 8) for x, y in line], shown)
    return lambda x, y: rows[int(y * 8) % (8 * SIZE)][int(x * 8) % (8 * SIZE)]


def flames():
    """Tongues that blow from the muzzle to the stock, each with a hotter one in it."""
    chance, lines = random.Random(9), []
    for row in range(8):
        x, y = chance.random() * SIZE, row * 16 + chance.uniform(-2, 2)
        for far in (0, 64):
            long, bend = chance.uniform(54, 84), chance.choice((-0.16, 0.16))
            lines += [(motifs.stroke((x + far, y), (x + far - long * size, y + bend * 30 * size), wide, bend), shown)
                      for size, wide, shown in ((1, 21, 1), (0.74, 13, 2), (0.46, 6.5, 3))]
    return drawn(sorted(lines, key=lambda line: line[1]))


def feathers():
    """They lie on each other in rows, each with its quill."""
    lines = []
    for column in range(8, -1, -1):
        for row in range(8):
            x, y = column * 16, row * 16 + 8 * (column % 2)
            lines += [(motifs.stroke((x + 14, y), (x - 18, y), 18.5), 2),
                      (motifs.stroke((x + 13, y), (x - 15, y), 15), (row + column) % 3 == 0),
                      (motifs.stroke((x + 12, y), (x - 13, y), 2.2), 3)]
    return drawn(lines)


def leaves():
    chance, lines = random.Random(53), []
    for i in range(30):
        x, y = (i % 5 + chance.uniform(0.1, 0.9)) * SIZE / 5, (i // 5 + chance.uniform(0.1, 0.9)) * SIZE / 6
        turn, long = chance.uniform(-0.9, 0.9), chance.uniform(22, 34)
        tip = (x - long * math.cos(turn), y + long * math.sin(turn))
        bend = chance.uniform(-0.2, 0.2)
        lines += [(motifs.stroke((x, y), tip, long * 0.46, bend), 0),
                  (motifs.stroke((x, y), tip, long * 0.36, bend), chance.choice((1, 1, 2, 2, 3))),
                  (motifs.stroke((x, y), tip, 1.5, bend), 0)]
    return drawn(lines)


def scratches():
    """Strokes of a wide brush, all one way."""
    chance, lines = random.Random(47), []
    for _ in range(34):
        x, y, long = chance.random() * SIZE, chance.random() * SIZE, chance.uniform(30, 70)
        lines.append((motifs.stroke((x, y), (x - long, y + long * 0.5), chance.uniform(2.5, 8), 0.05),
                      chance.choice((1, 1, 2, 2, 3))))
    return drawn(lines)


def circuit():
    """Lines that turn, with dots at their ends."""
    chance, lines = random.Random(41), []
    for _ in range(15):
        x, y, shown = chance.randrange(16) * 8, chance.randrange(16) * 8, chance.choice((1, 1, 2))
        points = [(x, y)]
        for step in range(4):
            across, up = ((1, 0), chance.choice(((1, 1), (1, -1))))[step % 2]
            long = chance.randrange(1, 3) * 8 * (1 if step % 2 else 2)
            x, y = x + across * long, y + up * long
            points.append((x, y))
        for (x0, y0), (x1, y1) in zip(points, points[1:]):
            away = math.hypot(x1 - x0, y1 - y0)
            across, up = (y0 - y1) / away * 0.9, (x1 - x0) / away * 0.9
            lines.append(([(x0 + across, y0 + up), (x1 + across, y1 + up), (x1 - across, y1 - up), (x0 - across, y0 - up)],
                          shown))
            lines.append((motifs.disc(x1, y1, 0.9), shown))
        lines += [(motifs.disc(*point, 3.2), 3) for point in (points[0], points[-1])]
    return drawn(lines)


def spots(seed, count, least, most, share=(1, 1, 2, 3)):
    chance = random.Random(seed)
    dots = [(chance.random() * SIZE, chance.random() * SIZE, least + (most - least) * chance.random()**2,
             chance.choice(share)) for _ in range(count)]

    def colour(x, y):
        for at, up, radius, shown in dots:
            across = abs(x - at)
            high = abs(y - up)
            if math.hypot(min(across, SIZE - across), min(high, SIZE - high)) < radius:
                return shown
        return 0

    return colour


def stars():
    """Clouds of light in the dark, and stars before them."""
    chance, lines = random.Random(37), []
    for i in range(46):
        radius = 1.1 + 3.4 * chance.random()**4
        lines.append((motifs.star(chance.random() * SIZE, chance.random() * SIZE, radius * 1.8, 4, 0.34) if radius > 2
                      else motifs.disc(chance.random() * SIZE, chance.random() * SIZE, radius * 0.8), 1 if i % 3 else 3))
    shining = drawn(lines)

    def colour(x, y):
        star = shining(x, y)
        if star:
            return star
        thick = Noise(38, 4)(x, y) * 0.6 + Noise(39, 9)(x, y) * 0.4
        blue, pink = ramp(thick, 0.42, 0.72), ramp(Noise(40, 5)(x, y) * 0.7 + Noise(41, 11)(x, y) * 0.3, 0.52, 0.80)
        return (0.25 * blue * pink, 0.75 * blue * (1 - pink), 0.70 * pink)

    return colour


def facets(seed, count=46):
    chance = random.Random(seed)
    points = [(chance.random() * SIZE, chance.random() * SIZE, chance.randrange(4)) for _ in range(count)]

    def colour(x, y):

        def away(point):
            across, up = abs(x - point[0]), abs(y - point[1])
            return min(across, SIZE - across) + min(up, SIZE - up) * 1.4

        return min(points, key=away)[2]

    return colour


def veins(x, y):
    """Cracks that glow."""
    ridge = abs(Noise(14, 5)(x, y) * 0.62 + Noise(15, 10)(x, y) * 0.38 - 0.5)
    hot, glow = 1 - ramp(ridge, 0.008, 0.022), 1 - ramp(ridge, 0.02, 0.10)
    return ((glow - hot) * (1 - glow * 0.6), (glow - hot) * glow * 0.6, hot)


def hexagons(x, y):
    """Honeycomb; some cells are filled."""
    best = second = (1e9, 0, 0)
    for j in range(-1, 10):
        for i in range(-1, 9):
            place = ((i + 0.5 * (j % 2)) * 16, j * 16)
            away = math.hypot(x - place[0], y - place[1])
            if away < best[0]:
                best, second = (away, i % 8, j % 8), best
            elif away < second[0]:
                second = (away, i, j)
    if second[0] - best[0] < 2.2:
        return 1
    return 2 if (best[1] * 5 + best[2] * 3) % 7 == 0 else 3 if (best[1] * 3 + best[2] * 5) % 11 == 0 else 0


def racing(x, y):
    slant = (x + y * 0.5) % SIZE
    checked = (int(x / 8) + int(y / 8)) % 2
    return 1 if slant < 26 else 3 if slant < 32 else (2 if checked else 0) if 70 < slant < 102 else 0


# Made when they are written.
PATTERNS = {
    'Camouflage': lambda: camouflage(20),
    'Pixels': lambda: camouflage(24, 8, 4),
    'Clouds': lambda: clouds,
    'Tiger': lambda: tiger,
    'Carbon': lambda: carbon,
    'Scales': lambda: scales,
    'Waves': lambda: waves,
    'Flames': flames,
    'Splash': lambda: spots(31, 60, 1, 13),
    'Stars': stars,
    'Circuit': circuit,
    'Facets': lambda: facets(43),
    'Veins': lambda: veins,
    'Hexagons': lambda: hexagons,
    'Scratches': scratches,
    'Leaves': leaves,
    'Racing': lambda: racing,
    'Feathers': feathers
}

SOFT = ('Clouds', 'Veins')

THEMES = {
    '2Years': ('Racing', '#1E2430 #F2F4F7 #3B4C6B #FFC531'),
    '2YearsRed': ('Racing', '#2A1013 #E32B36 #F2F4F7 #FFC531'),
    'Ace': ('Facets', '#F5F1E6 #C9262E #1B1B1F #E9DFC8'),
    'Acid': ('Splash', '#28321C #93C726 #D5F060 #4C7318'),
    'AcidCarbon': ('Carbon', '#1C1F1A #93C726 #2B3026 #CBEB5A'),
    'Ancient': ('Hexagons', '#8C7A55 #4C3F2A #D9BE7C #6C9A8B'),
    'Arcade': ('Pixels', '#2B1B57 #FF4FA3 #35E0E6 #FFE14A'),
    'Aurora': ('Clouds', '#122B4A #27D3A0 #7A5BE0 #B6F5D8'),
    'Beagle': ('Camouflage', '#F3EADB #9B5B2E #4A2D1D #D9A066'),
    'Beast': ('Tiger', '#7C2E1C #1E1311 #E88D3A #FFD07A'),
    'Birds': ('Feathers', '#2C5C8A #7FC4E8 #123049 #F6C945'),
    'Blaster': ('Circuit', '#E8EDF2 #2E7DE0 #FF7A2E #1D2733'),
    'Blood': ('Splash', '#E8E2DC #A3121C #D3222B #5E0A10'),
    'BlueBlood': ('Veins', '#1B2C6B #2F57C9 #7FA8FF #E6EEFF'),
    'Bone': ('Scratches', '#E9E1CB #9A8C6C #5F543D #FFFBEF'),
    'Branches': ('Leaves', '#8C8F7A #4A4634 #6F6A4C #C7C5AC'),
    'Camouflage': ('Camouflage', '#6B7351 #3A4430 #A39A6E #22281C'),
    'CaptainMorgan': ('Feathers', '#5B1E22 #B38A3A #1D1416 #F0D58A'),
    'Carbon': ('Carbon', '#1A1C20 #464D56 #0C0D0F #D9A93A'),
    'Casual': ('Racing', '#3D6E8F #F4F6F7 #2A4C63 #F08A4B'),
    'Cerberus': ('Flames', '#241216 #8F1C1C #F06A1E #FFD257'),
    'Claw': ('Scratches', '#2B2B30 #E33B2E #FF8A4A #F5E9DE'),
    'Corrode': ('Splash', '#5A5D58 #A3552A #D98A45 #3E3A36'),
    'Cyber': ('Circuit', '#15202B #19D3DA #E83FA0 #D9FBFF'),
    'Cyberpunk': ('Circuit', '#2A1240 #FFE933 #FF3D8B #38F0E8'),
    'Daemon': ('Flames', '#1A0E1C #5E1470 #C22BB0 #FFB0EE'),
    'Dragon': ('Scales', '#17573E #2FA36B #0B2A20 #E9C34A'),
    'DragonGlass': ('Facets', '#15324F #2E86C9 #7FD6FF #0C1A2B'),
    'Evil': ('Veins', '#1C1A22 #6B1720 #D6262F #FF9A6E'),
    'Fable': ('Leaves', '#3A2A63 #E0B64A #7A5BC0 #F7E7B0'),
    'Facet': ('Facets', '#D64545 #F2A541 #3F5E9A #F2E8CF'),
    'Fiend': ('Tiger', '#3B1033 #D12E6B #160A18 #FF9AC0'),
    'Fleck': ('Stars', '#3F4A44 #A7B8A2 #D8CFA5 #6F8377'),
    'Floral': ('Leaves', '#F4E9EE #D9548A #5FA463 #F2B84B'),
    'ForestSpirit': ('Leaves', '#234A33 #6FB26A #12281C #D6E8A4'),
    'FrostWyrm': ('Scales', '#BFE3F5 #6FB1DC #2A5B86 #FFFFFF'),
    'Fury': ('Flames', '#7A1414 #C9281C #FF8426 #FFE27A'),
    'Gas': ('Clouds', '#37422A #86A542 #C3D36E #1F2618'),
    'Gear': ('Hexagons', '#6A6E73 #2F3236 #D99A3A #B9BEC4'),
    'Genesis': ('Veins', '#F1F3F5 #B5C0CC #3A7BD5 #0F2B52'),
    'Ghoul': ('Veins', '#39423A #7F9A78 #B7D9A8 #E3FFD6'),
    'Girl': ('Stars', '#F7B8D3 #FFFFFF #E0558F #7FD3E8'),
    'Gold': ('Scratches', '#D0A045 #EFC874 #946622 #FFE9B8'),
    'Graffity': ('Splash', '#E9E7E2 #2E9BE0 #F0439A #FFC931'),
    'GrandPrix': ('Racing', '#C81E25 #F5F5F5 #16181C #FFC531'),
    'Green': ('Camouflage', '#3E5B3A #24382A #7F9A5E #15211A'),
    'Horseman': ('Flames', '#20160F #7A3A12 #F0861E #9CF04A'),
    'Hull': ('Hexagons', '#4B6070 #26323B #8FA9BA #E07A2E'),
    'IceDragon': ('Scales', '#2F6FA8 #8FD4F5 #16395C #F2FCFF'),
    'Inferno': ('Flames', '#3A0F0A #B3200F #FF7A1C #FFE48A'),
    'Iron': ('Scratches', '#7B8087 #A9AFB6 #54585E #D5D9DE'),
    'Jungle': ('Tiger', '#4F6B38 #1E2E1A #93A35E #0F180E'),
    'Leather': ('Scales', '#7A4A2A #5E3620 #3E2314 #B07A4B'),
    'Lich': ('Veins', '#1D2440 #3F5FB0 #6FE0D0 #E6FFF8'),
    'Line': ('Racing', '#24272C #2FA8E0 #3A3F46 #F2F4F6'),
    'Lizard': ('Scales', '#2C5530 #7DB03F #16301F #E8CF5A'),
    'Luxury': ('Facets', '#1A1A1D #D9A93A #6E5520 #F7E3A1'),
    'Mechanic': ('Hexagons', '#B87A2E #2E3237 #E0B060 #6E747C'),
    'Meld': ('Clouds', '#5E5A7A #A08FC0 #D6B8C9 #3A3852'),
    'Mimicry': ('Camouflage', '#A98F6A #6B5A3E #D3C09A #4E5A3C'),
    'Monkey': ('Leaves', '#E0A83A #5E3A24 #3E7A4A #FFE9B5'),
    'Monster': ('Splash', '#1F2E2B #6FBF3F #B23A86 #E4F5B0'),
    'MoonLight': ('Stars', '#141C40 #F7E6A1 #3F5FC0 #7F95F0'),
    'Nano': ('Hexagons', '#22282E #3FE0C5 #11151A #B9FFF2'),
    'Necromancer': ('Veins', '#1B2320 #2E6B4A #4FE08A #D5FFE3'),
    'Nest': ('Scratches', '#6B4A2A #E0B878 #3A2716 #6FB0A0'),
    'NorthernCamouflage': ('Camouflage', '#E6EBEE #A6B4BF #6F808C #FFFFFF'),
    'Offroad': ('Splash', '#C9A466 #6B4A2A #8F6A3F #3E2B1A'),
    'OilSheen': ('Clouds', '#23283A #4A3F8F #2E8F8A #C96BA8'),
    'Parrot': ('Feathers', '#A8262B #2A5FA8 #1F7A5A #F2B83A'),
    'Pathfinder': ('Camouflage', '#B59A6A #7A6340 #E0CDA0 #3F5A4A'),
    'Pattern': ('Hexagons', '#E8E2D5 #B5483A #2F4858 #F2B84B'),
    'Phoenix': ('Feathers', '#B32414 #FF8A2B #5E0F0C #FFE07A'),
    'Pilot': ('Racing', '#5A6B4A #F2EBD5 #3E4A32 #D9542E'),
    'Pisces': ('Waves', '#1F5E8C #4FC0D9 #123A5A #F29A6B'),
    'Pixel': ('Pixels', '#E8E8E8 #3A6FE0 #E04545 #2B2B2F'),
    'PixelCamouflage': ('Pixels', '#7A8263 #4A5339 #A8A27F #2B3122'),
    'PixelV2': ('Pixels', '#2A2D38 #7A4FE0 #35C7E6 #F06AA8'),
    'Poison': ('Splash', '#1C2A20 #57B53A #A6E860 #7A3AB0'),
    'Predator': ('Tiger', '#4E5A30 #1C2214 #98A548 #E3D99A'),
    'Pro': ('Racing', '#17191D #E0262E #2B2E34 #F5F5F5'),
    'ProjectZ9': ('Hexagons', '#3A3E36 #F2C81E #1C1E1A #8FD13A'),
    'Quake': ('Veins', '#5A4A42 #2B201C #E06A2B #FFC46B'),
    'Radiation': ('Hexagons', '#23261E #F5D21E #8FBF1E #FFF59A'),
    'Railgun': ('Circuit', '#D9DEE3 #2B6FE0 #1C2733 #3FE0FF'),
    'Rally': ('Racing', '#1E4FA3 #F5F5F5 #E0262E #FFD23A'),
    'Reactor': ('Circuit', '#22292B #4FE08A #1A6B5A #E3FFE9'),
    'Reaper': ('Scratches', '#17151C #6B5F8A #B53A4A #E6E0F5'),
    'Red': ('Scratches', '#B51E26 #E84A4F #7A1016 #FFB3B0'),
    'RedDragon': ('Scales', '#A81E1E #E0502B #4A0C10 #F7C34A'),
    'Relic': ('Hexagons', '#9A8F7A #5E5545 #C9A84A #3F7A7A'),
    'Samurai': ('Waves', '#A3201E #F2E8D5 #1B1A1E #D9A93A'),
    'Savannah': ('Tiger', '#D9A85A #5E3A1C #F0D49A #2E1D10'),
    'Scratch': ('Scratches', '#3E4A5A #D9DEE6 #8F9CAD #F2B02E'),
    'Shark': ('Clouds', '#4F6B7F #C9D9E3 #2B3F4F #F5FAFC'),
    'Shroud': ('Clouds', '#2B2A30 #4A4853 #17161A #6F6C7A'),
    'SightGrey': ('Circuit', '#8A9097 #3A3F45 #D5DADF #F2F4F6'),
    'SightRed': ('Circuit', '#1D1E22 #E0262E #6B1216 #FF9A8F'),
    'Skull': ('Splash', '#1E1D20 #E9E4D5 #B5AE9A #6B665A'),
    'Sky': ('Clouds', '#5AA8E0 #E8F5FF #A8D5F5 #FFFFFF'),
    'Sport': ('Racing', '#F2F4F6 #2B6FE0 #16181C #E0262E'),
    'SportV2': ('Racing', '#16181C #35C7E6 #F2F4F6 #F06A2B'),
    'Spot': ('Splash', '#E8D9B5 #4A3A2B #8F6F4A #2B2018'),
    'Spring': ('Leaves', '#CFE8B5 #F2A8C4 #6FB26A #FFF2C9'),
    'Starfall': ('Stars', '#1B1440 #F5E6A1 #8A6BF0 #FF8FC9'),
    'Tactical': ('Pixels', '#5E5F52 #3A3B33 #86866F #23241F'),
    'TemperShades': ('Clouds', '#B5722E #6B3F8F #2E6BB0 #E8C06A'),
    'Thorn': ('Leaves', '#2E1B26 #A3264A #4A6B3A #E87A9A'),
    'Thunder': ('Veins', '#1E2538 #3F5FA8 #8FC4FF #FFFFFF'),
    'Tiger': ('Tiger', '#E88A2B #1E1714 #F7E3C4 #B55A14'),
    'TreasureHunter': ('Hexagons', '#6B4A2B #D9A93A #3E2A18 #4FB5A8'),
    'Universe': ('Stars', '#140F2E #C9B5FF #5A8FF0 #FF9AD5'),
    'Venom': ('Scales', '#1C2A1E #5FD13A #0E160F #D9FF6B'),
    'WhiteCarbon': ('Carbon', '#E9ECEF #C4C9CF #F7F9FA #9AA1A8'),
    'Winged': ('Feathers', '#2F5F8F #F6F1E2 #E0B64A #1C3A5C'),
    'Winner': ('Racing', '#D0A045 #16181C #FFE9B8 #F5F5F5'),
    'Wolf': ('Scratches', '#6B7480 #E3E8ED #3A414A #A8B4C0'),
    'Worm': ('Tiger', '#8F5A6B #E8A8B0 #4A2833 #F7D5D0'),
    'Yellow': ('Facets', '#E0AE1E #B8841A #FFDB5E #26262A'),
    'YellowLine': ('Racing', '#22252A #F2C51E #32363C #FFF3B0'),
    'Zone': ('Camouflage', '#4A5248 #C9B53A #2B302A #8FA38A'),
    # Their own names say nothing.
    'Tec9_New3': ('Clouds', '#E8C48A #F29A6B #7FC4C9 #FFF0D0'),
    'FiveSeven_New2': ('Flames', '#241512 #A3301A #FF8A2B #FFD98A'),
    'AKR_New2': ('Stars', '#10182E #E8F6FF #2E7FC0 #FF9A4A'),
    'M4_New2': ('Veins', '#0F0E14 #2B2438 #F2A02B #FFE9B0'),
    'Butterfly_New1': ('Clouds', '#3A2A5E #E06A8A #F2A56B #6B4FB0'),
    'G22_New1': ('Scales', '#F2796B #FFB09A #C94A4A #FFE3D5'),
    'USP_New1': ('Racing', '#1E3A52 #E8EDF2 #2E6B8F #F2B84B'),
    'Tec9_New1': ('Leaves', '#E8A81E #B5561E #F7D97A #6B2E14'),
    'MP7_New1': ('Scales', '#1E6B7F #7FD9D0 #0F3A4A #F2F7E8'),
    'AMW_New1': ('Facets', '#E8EDF2 #9AB0C4 #5A7288 #2B3A4A'),
    'M40_New1': ('Camouflage', '#7A6B8F #4A5E3A #B59AC0 #2E3A28'),
    'M40_New2': ('Facets', '#BFE3F5 #7FB8DC #F5FCFF #3F7FA8'),
    'SM1014_New1': ('Scratches', '#8F8A80 #5E5A52 #B8B2A5 #D9D4C9'),
    'FlipKnife_New1': ('Circuit', '#1B1E2B #FFE14A #3A4060 #FFFFFF'),
    'FlipKnife_New2': ('Leaves', '#5E9A3E #E0402B #3A6B2A #F7D04A'),
    'FlipKnife_New3': ('Clouds', '#1FA3A8 #7FE0D0 #146B8A #E8FFF5'),
    'FlipKnife_New4': ('Veins', '#4A4A4E #2B2B2F #8A8A90 #E0602B'),
    'FlipKnife_New5': ('Clouds', '#F7A86B #F2708A #FFE0A5 #8A5BC0')
}


# The crests of themes, from rare skins on.
CRESTS = {
    'Skull': 'Skull Necromancer Ghoul Lich Reaper Horseman Evil Poison',
    'Pirate': 'CaptainMorgan Bone',
    'Mask': 'Samurai Daemon Fiend M4_New2',
    'Tiger': 'Tiger Predator Savannah Beast Jungle Monster',
    'Wolf': 'Wolf Beagle Cerberus',
    'Dragon': 'Dragon RedDragon DragonGlass FrostWyrm IceDragon Lizard Worm Venom',
    'Phoenix': 'Phoenix Parrot Birds Winged Inferno Fury FiveSeven_New2',
    'Lotus': 'Fable ForestSpirit Ancient Relic Meld Tec9_New1',
    'Flowers': 'Floral Spring Thorn Girl Branches Monkey FlipKnife_New2',
    'Planet': 'Universe Aurora AKR_New2 OilSheen Butterfly_New1',
    'Moon': 'MoonLight Starfall',
    'Bolt': 'Thunder Railgun Quake Blaster BlueBlood FlipKnife_New1',
    'Gear': 'Gear Mechanic Hull Pilot',
    'Rays': 'Radiation ProjectZ9 Zone Reactor Acid',
    'Compass': 'TreasureHunter Pathfinder M40_New1 M40_New2',
    'Spade': 'Ace Luxury Blood',
    'Crown': 'Gold Carbon Facet AMW_New1 Red',
    'Winner': 'Winner Pro USP_New1 Yellow',
    'Flags': 'GrandPrix Sport SportV2 Rally Casual',
    'Two': '2Years 2YearsRed',
    'Wave': 'Pisces Shark Sky FlipKnife_New3',
    'Claws': 'Scratch Claw',
    'Eye': 'Cyber Cyberpunk Nano Genesis SightGrey PixelV2',
}
CREST_OF = {theme: crest for crest, themes in CRESTS.items() for theme in themes.split()}

# Where weapons carry it, on what is flat and as near to the holder's eye as there is room: the z and y of its middle, and half
# its width.
PLACES = {
    'G22': (0.018, 0.0665, 0.021), 'USP': (0.022, 0.0735, 0.022), 'P350': (0.004, 0.0700, 0.020), 'Deagle': (0.050, 0.0755, 0.027),
    'Tec9': (-0.018, 0.0660, 0.024), 'FiveSeven': (0.020, 0.0720, 0.018), 'GrenadeHE': (0, 0, 0.050),
    'UMP45': (0.046, 0.0895, 0.028), 'MP7': (0.054, 0.0850, 0.024), 'P90': (0.010, 0.0765, 0.036), 'MP5': (0.056, 0.0870, 0.032),
    'AKR': (0.040, 0.0640, 0.033), 'AKR12': (0.040, 0.0640, 0.033), 'M4': (0.078, 0.0860, 0.036), 'M16': (0.078, 0.0860, 0.036),
    'FAMAS': (-0.095, 0.0725, 0.036), 'FnFal': (0.082, 0.0770, 0.040), 'AWM': (-0.268, 0.0400, 0.050),
    'M40': (-0.278, 0.0300, 0.050), 'M110': (0.078, 0.0860, 0.036), 'SM1014': (-0.030, 0.0720, 0.034), 'FabM': (0.012, 0.0765, 0.034),
    # On the blade's flat side.
    'KnifeBayonet': (0.116, 0.0048, 0.0145), 'jKommando': (0.118, 0.0050, 0.0175), 'KnifeKarambit': (0.100, 0.0015, 0.0130),
    'KnifeButterfly': (0.112, 0.0032, 0.0130), 'FlipKnife': (0.116, 0.0045, 0.0160), 'KunaiKnife': (0.100, 0.0050, 0.0150),
    'ScorpionKnife': (0.118, 0.0020, 0.0170),
}

# By rarity, from common to arcane: how metallic and how polished the paint is, how much of a second colour it has, and how
# metallic a part has to be to take that colour too. What is legendary is told from five metres.
PAINTS = ((0.0, 0.20, 0.0, 1.1), (0.10, 0.35, 0.10, 1.1), (0.20, 0.50, 0.15, 1.1), (0.45, 0.70, 0.20, 0.85),
          (0.70, 0.90, 0.25, 0.75), (0.90, 1.0, 0.30, 0.75))


def strength(colour):
    """How far it is from grey."""
    return max(rgb(colour)) - min(rgb(colour))


def brightness(colour):
    return sum(share * value for share, value in zip((0.30, 0.59, 0.11), rgb(colour)))


def paint(weapon, theme, colours, rarity):
    """What the shader has to know of a skin. Patterns are twice as large on long guns, and their colours run further."""
    metal, polish, share, trimmed = PAINTS[rarity - 1]
    small = ITEMS[weapon][1] in ('Pistol', 'Knife', 'Grenade')
    repeats, run = 2 if small else 1, 2.2 if small else 0.55
    strongest = max(colours, key=strength)
    ground = colours[0]
    ink = max(colours[1:], key=lambda colour: abs(brightness(colour) - brightness(ground)) + 0.5 * strength(colour))

    def value(name, *numbers):
        return {'name': name, **{axis: round(number, 3) for axis, number in zip('xyzw', numbers)}}

    yield value('Paint', repeats, metal, polish, run)
    yield value('Sheen', *rgb(strongest), share)
    yield value('Ground', *rgb(ground), 0.35)
    # White and light grey paint has grips of its strongest colour, a dark one.
    handle = rgb(ground if strength(ground) > 0.22 or brightness(ground) < 0.4 else strongest)
    dark = min(1, 0.42 / max(handle))
    yield value('Grip', *(channel * dark for channel in handle), (0, 0, 0, 0, 0.8, 1)[rarity - 1])
    # Gold stays gold; other colours lie thinly on steel.
    red, green, blue = rgb(strongest)
    steel = 0 if red > green > 0.6 * red > blue else 0.35
    yield value('Trim', *(channel * (1 - steel) + 0.36 * steel for channel in (red, green, blue)), trimmed)
    if crest(weapon, theme, rarity):
        z, y, half = PLACES[weapon]
        # Textures cover half a metre.
        yield value('Crest', z * 2, y * 2, 0.5 / half, 1 / half)
    else:
        yield value('Crest', 0, 0, 0, 0)
    yield value('Ink', *rgb(ink), max(metal, 0.3))


def crest(weapon, theme, rarity):
    return CREST_OF.get(theme) if rarity >= 3 and weapon in PLACES else None


def lines(skin, rarity):
    """What the client loads for it, from the best quality to the fastest."""
    weapon, theme = weapon_and_theme(skin)
    theme = skin if skin in THEMES else theme
    pattern, colours = THEMES[theme]
    colours = colours.split()
    path = f'Skins/{skin}/{skin}_'
    motif = crest(weapon, theme, rarity)
    yield path + 'Paint', {
        'DyedTexture': {
            '_pattern': 'Inventory/Patterns/' + pattern,
            '_motif': motif and 'Inventory/Motifs/' + motif,
            '_colours': colours
        }
    }
    for i, quality in enumerate(files.QUALITIES):
        yield path + quality, {
            'template': 'Inventory/ShinySkin' if i < 2 else 'Inventory/PlainSkin',
            'Material': {
                'texture': 'Inventory/' + path + 'Paint',
                'values': list(paint(weapon, theme, colours, rarity))
            }
        }


def write_pattern(name):
    whole = ((0, 0, 0), (1, 0, 0), (0, 1, 0), (0, 0, 1))
    colour = PATTERNS[name]()

    def shares(x, y):
        found = colour(x, y)
        return found if isinstance(found, tuple) else whole[found]

    # Four times as fine as the patterns' own measure, since each covers half a metre of a long gun that is near the eye; what
    # is soft needs half of that. Two looks at each pixel make soft edges.
    fine = 2 if name in SOFT else 4
    looks = [(across / fine, up / fine) for across, up in ((0.25, 0.25), (0.75, 0.75))]
    textures.write('Inventory/Patterns/' + name, [[
        tuple(sum(channel) / len(looks) for channel in zip(*(shares(x / fine + across, y / fine + up) for across, up in looks)))
        for x in range(fine * SIZE)
    ] for y in range(fine * SIZE)])


def write_patterns():
    files.side_by_side(write_pattern, PATTERNS)
    files.side_by_side(motifs.write, motifs.MOTIFS)
