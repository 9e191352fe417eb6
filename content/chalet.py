"""Houses of the mountains: stone below, wood above, wide roofs under snow, and what people put up on them."""
import math
import random

from colours import blend, darker
from mountain import SNOW, rough, soft
from town import PAINT

IRON, WARM, DIM = '#3A4148', '#FF932E48', '#33434F'
BEAM, BOARD = '#5E4533', '#8A6240'


class Style:
    """What a house is built of and painted in. The lower storey may be of stone or plaster, all of it of logs or boards."""

    def __init__(self, wood, shutters, trim='#EFE6D6', lower=None, logs=False):
        self.wood, self.shutters, self.trim, self.lower, self.surface = wood, shutters, trim, lower, 'Log' if logs else 'Wood'
        # Hearts in bright shutters are dark.
        self.carved = darker(shutters, 0.45) if int(shutters[1:3], 16) > 200 else '#F1E6CF'


def heart(put, a, y, size, off, tint):
    """Cut out of a board."""
    put(a - 0.01, a + 0.01, y - size * 0.55, y + size * 0.12, off, off, tint, top=size * 50)
    for way in (-0.25, 0.25):
        put(a + (way - 0.25) * size, a + (way + 0.25) * size, y + size * 0.12, y + size * 0.42, off, off, tint, top=0.5)


def window(put, middle, low, style, lit, closed=False, wide=0.46, high=1.15):
    """Small panes in a painted frame, shutters with hearts, and snow on the sill."""
    # Nobody looks at the upper ones from the side.
    front, back = 0.07, 0.07 if low > 3 else 0
    put(middle - wide - 0.10, middle + wide + 0.10, low - 0.06, low + high + 0.12, back, front, style.trim)

    def paint(a, b, y0, y1, layer, tint, surface='Plaster', top=1):
        put(middle + a, middle + b, low + y0, low + y1, front + PAINT * layer, front + PAINT * layer, tint, surface, top=top)

    if not closed:
        # Curtains, which part towards the sill.
        paint(-wide, wide, 0, high, 1, '#E2A05C98' if lit else '#8D96A8', 'Glass' if lit else 'Plaster')
        paint(-wide * 0.88, wide * 0.88, 0, high, 2, WARM if lit else DIM, 'Glass', 0.22)
        paint(-0.025, 0.025, 0, high, 3, style.trim), paint(-wide, wide, high * 0.60, high * 0.60 + 0.045, 3, style.trim)
    for way in (-1, 1):
        a, b = sorted((middle + way * (0.01 if closed else wide + 0.11), middle + way * (wide if closed else wide * 2 + 0.06)))
        off = 0.11 if closed else 0.055
        put(a, b, low - 0.02, low + high + 0.02, off if back else 0, off, style.shutters, 'Wood')
        heart(put, (a + b) / 2, low + high * 0.60, 0.21, off + PAINT, darker(style.shutters, 0.35) if closed else style.carved)
    if not back:
        put(middle - wide - 0.15, middle + wide + 0.15, low - 0.16, low - 0.04, 0, 0.14, style.trim)
    put(middle - wide - 0.13, middle + wide + 0.13, low - 0.05, low + 0.06, 0.0, 0.15, SNOW, 'Snow', top=0.9, lean=-0.02)


def door(put, middle, style, chance, way):
    """Boards in a frame with a lantern beside it; some have a wreath. A wall along z has another way to turn."""
    tint = chance.choice((style.shutters, BOARD, '#7A4B3A'))
    put(middle - 0.50, middle + 0.50, 0.08, 2.12, 0, 0.05, tint, 'Wood')
    for a in (-0.25, 0, 0.25):
        put(middle + a - 0.012, middle + a + 0.012, 0.12, 2.08, 0.05 + PAINT, 0.05 + PAINT, darker(tint, 0.5))
    for low in (0.40, 1.62):
        put(middle - 0.46, middle + 0.30, low, low + 0.08, 0.05 + PAINT * 2, 0.05 + PAINT * 2, IRON)
    for way in (-1, 1):
        put(*sorted((middle + way * 0.50, middle + way * 0.66)), 0, 2.24, 0, 0.12, BEAM, 'Wood')
    put(middle - 0.78, middle + 0.78, 2.12, 2.34, 0, 0.145, BEAM, 'Wood', top=0.94)
    put(middle - 0.74, middle + 0.74, 2.33, 2.46, 0, 0.15, SNOW, 'Snow', top=0.92, lean=-0.03)
    if chance.random() < 0.6:
        for i in range(8):
            # Each part of the ring is wider outside.
            a = i * math.tau / 8
            x, y = middle + 0.19 * math.sin(a), 1.44 + 0.19 * math.cos(a)
            put(x - 0.056, x + 0.056, y - 0.055, y + 0.055, 0.06 + PAINT * 3, 0.06 + PAINT * 3, ('#2F5B40', '#3B6E4B')[i % 2], top=1.82, turn=-45 * i * way)
        for side in (-1, 1):
            put(middle + side * 0.055 - 0.05, middle + side * 0.055 + 0.05, 1.19, 1.29, 0.06 + PAINT * 4, 0.06 + PAINT * 4, '#C23B32', turn=side * 30)
    lantern(put, middle + 0.98, 1.95)


def lantern(put, a, y):
    """On a hook at the wall: a warm light."""
    put(a - 0.09, a + 0.09, y + 0.22, y + 0.32, 0.01, 0.145, IRON, top=0.3)
    put(a - 0.06, a + 0.06, y, y + 0.22, 0.03, 0.135, '#FFB45020', 'Glass', top=1.2)
    put(a - 0.02, a + 0.02, y - 0.06, y + 0.36, PAINT, PAINT, IRON)


def balcony(put, a, b, low, style):
    """Higher than anybody reaches: carved boards, and snow on the rail."""
    put(a, b, low, low + 0.14, 0, 0.95, BEAM, 'Wood')
    for at in (a + 0.15, (a + b) / 2, b - 0.15):
        put(at - 0.07, at + 0.07, low - 0.42, low, 0, 0.70, BEAM, 'Wood', lean=0.0, top=1.01)
        put(at - 0.06, at + 0.06, low, low + 1.02, 0.86, 0.97, BEAM, 'Wood')
    put(a, b, low + 0.22, low + 0.86, 0.90, 0.93, BOARD, 'Wood')
    for at in (a, b):
        put(at - 0.02, at + 0.02, low + 0.22, low + 0.86, 0, 0.92, BOARD, 'Wood')
    count = max(round((b - a) / 0.44), 2)
    for i in range(count):
        at = a + (b - a) * (i + 0.5) / count
        if i % 2:
            heart(put, at, low + 0.52, 0.30, 0.93 + PAINT, darker(BOARD, 0.3))
        else:
            for y in (0.40, 0.68):
                put(at - 0.05, at + 0.05, low + y - 0.05, low + y + 0.05, 0.93 + PAINT, 0.93 + PAINT, darker(BOARD, 0.3), turn=45)
    put(a - 0.05, b + 0.05, low + 0.92, low + 1.0, 0.82, 1.0, style.trim)
    put(a - 0.05, b + 0.05, low + 1.0, low + 1.15, 0.80, 1.02, SNOW, 'Snow', top=0.97)
    put(a + 0.05, b - 0.05, low + 0.14, low + 0.30, 0.05, 0.84, SNOW, 'Snow')


def stacked(put, a, b, high):
    """Firewood for the winter, below the eaves: low enough that one can take from its top what has fallen there."""
    put(a, b, 0, high, 0, 0.145, '#D9AE7C', 'Stack')
    for at in (a - 0.05, b):
        put(at, at + 0.05, 0, high + 0.22, 0, 0.15, BEAM, 'Wood')
    put(a - 0.03, b + 0.03, high, high + 0.13, 0, 0.16, SNOW, 'Snow', top=0.97)


def skis(put, at, colour):
    """Two pairs lean on a wall."""
    for i, (tint, turn) in enumerate(((colour, 4), (colour, -3), ('#E0B04A', 5), ('#E0B04A', -4))):
        a, off = at + 0.17 * i, 0.05 + 0.01 * i
        put(a, a + 0.085, 0.02, 1.75, off, off, tint, turn=turn), put(a, a + 0.085, 0.78, 0.94, off + PAINT, off + PAINT, IRON, turn=turn)


def sledge(put, at, low=0.55):
    """Hangs on a wall."""
    for a in (at, at + 0.34):
        put(a, a + 0.045, low, low + 1.05, 0.03, 0.13, '#B5503E', 'Wood')
    for i in range(5):
        put(at - 0.02, at + 0.405, low + 0.10 + 0.2 * i, low + 0.17 + 0.2 * i, 0.11, 0.11, '#C99A62', 'Wood')


def roof(t, x0, x1, z0, z1, height, rise, style, over=0.6, thick=0.36):
    """Two slopes of boards on rafters, the longer way along the ridge, under deep snow that hangs over the eaves."""
    along = x1 - x0 > z1 - z0
    half, start, stop = ((z1 - z0) / 2, x0, x1) if along else ((x1 - x0) / 2, z0, z1)
    middle = (z0 + z1) / 2 if along else (x0 + x1) / 2
    lean = math.atan2(rise, half)
    length, ends = math.hypot(rise, half) + over, 0.65

    def at(a, out, y):
        return (a, y, middle + out) if along else (middle + out, y, a)

    t.shape('Wood', x0, x1, height, height + rise, z0, z1, style.wood, top=(1, 0) if along else (0, 1))
    for way in (-1, 1):
        out, up = math.cos(lean) * length / 2, rise - math.sin(lean) * length / 2 + 0.10 / math.cos(lean)
        x, y, z = at((start + stop) / 2, way * out, height + up)
        wide = stop - start + ends * 2
        angles = (math.degrees(lean) * way, 0, 0) if along else (0, 0, -math.degrees(lean) * way)
        t.blocks['Wood'].append({'position': (x, y, z), 'size': (wide, 0.12, length) if along else (length, 0.12, wide), 'angles': angles, 'colour': BEAM})
        for end in (start - ends, stop + ends):
            # Boards along the edge of the roof, painted.
            x, y, z = at(end, way * out, height + up - 0.06)
            t.blocks['Plaster'].append({'position': (x, y, z), 'size': (0.07, 0.26, length + 0.05) if along else (length + 0.05, 0.26, 0.07), 'angles': angles,
                                        'colour': style.trim})
        count = round((stop - start) / 2.8)
        for i in range(count):
            # The ends of rafters.
            a = start + 0.4 + (stop - start - 0.8) * i / (count - 1)
            x, y, z = at(a, way * (half + over * 0.42), height + 0.02 - over * 0.42 * math.tan(lean))
            t.shape('Wood', x - 0.06, x + 0.06, y - 0.09, y + 0.09, z - 0.06, z + 0.06, BEAM) if over < 0.4 else t.blocks['Wood'].append({
                'position': (x, y, z), 'size': (0.13, 0.15, over * 0.9) if along else (over * 0.9, 0.15, 0.13), 'angles': angles, 'colour': BOARD})
    # One sheet over both slopes: metres from the ridge, and how thick it is there.
    rows = []
    places = [start - ends - 0.02, start - ends - 0.05, start - ends + 0.22]
    count = max(round((stop - start) / 2.1), 2)
    places += [start - ends + 0.22 + (stop - start + ends * 2 - 0.44) * i / count for i in range(1, count)]
    places += [stop + ends - 0.22, stop + ends + 0.05, stop + ends + 0.02]
    for way in (-1, 1):
        part = []
        for share, up in ((1.01, 0.0), (1.015, 0.7), (0.93, 1.05), (0, 1.05)):
            row = []
            for i, a in enumerate(places):
                from_end = min(i, len(places) - 1 - i)
                lift = thick * up * (0, 0.55, 1)[min(from_end, 2)] * (1 + 0.30 * rough(a * 0.5, middle + way * share * 2))
                dist = share * length + (0.13 * soft(a * 0.9, middle * 3 + way) if share > 0.9 and up else 0)
                row.append(at(a, way * math.cos(lean) * dist, height + rise - math.sin(lean) * dist + 0.16 / math.cos(lean) + lift))
            part.append(row)
        rows += part if way < 0 else part[-2::-1]
    t.lay('Snow', rows, SNOW)
    icicles(t, at, start, stop, half + over * math.cos(lean), height + 0.12 - over * math.sin(lean))


def bridge(t, x0, x1, z0, z1, low):
    """From house to house over a way between them: a covered floor of planks on beams."""
    t.box('Stone', x0, x1, low, low + 0.4, z0, z1, '#77604C')
    for x, out in ((x0, -1), (x1, 1)):
        side = 'W' if out < 0 else 'E'
        length, put = t.face(side, x0, x1, z0, z1)
        panels = len(t.panels)
        put(0, length, low - 0.06, low + 0.46, 0, 0.12, BEAM, 'Wood')
        put(0, length, low + 0.50, low + 1.20, -0.06, 0.0, BOARD, 'Wood')
        for i in range(round(length / 0.5)):
            heart(put, length * (i + 0.5) / round(length / 0.5), low + 0.84, 0.26, PAINT, darker(BOARD, 0.3))
        put(-0.02, length + 0.02, low + 1.20, low + 1.30, -0.12, 0.06, '#EFE6D6'), put(0, length, low + 1.30, low + 1.44, -0.13, 0.07, SNOW, 'Snow', top=0.98)
        for way in (0, 1):
            # Struts to the walls.
            a = 0.42 if way == 0 else length - 0.42
            put(a - 0.62, a + 0.62, low - 0.52, low - 0.40, 0.0, 0.10, BOARD, 'Wood', turn=(-45 if way == 0 else 45) * out)
        del t.panels[panels:]
        for i in range(5):
            at = length * (i + 0.3 + 0.4 * t.chance.random()) / 5
            put(at - 0.008, at + 0.008, low - 0.1 - 0.45 * t.chance.random(), low - 0.05, 0.05, 0.066, '#CFE6F2', 'Glass', top=4)


def icicles(t, at, start, stop, out, y):
    """Below both eaves, in groups where it drips most."""
    for way in (-1, 1):
        for i in range(int((stop - start) * 0.7)):
            a = start + (stop - start) * t.chance.random()
            long_ = 0.12 + 0.62 * t.chance.random()**2 * (0.5 + 0.5 * soft(a * 0.8, way * 3))
            x, _, z = at(a, way * (out - 0.02), 0)
            wide, deep = (0.011, 0) if at(1, 0, 0)[0] else (0, 0.011)
            t.shape('Glass', x - wide, x + wide, y - long_, y, z - deep, z + deep, '#CFE6F2', top=(4.5, 4.5))


def chimney(t, x, z, low, high):
    t.shape('Stone', x - 0.42, x + 0.42, low, high, z - 0.42, z + 0.42, '#94887E')
    for dx in (-0.3, 0.3):
        t.shape('Stone', x + dx - 0.08, x + dx + 0.08, high, high + 0.28, z - 0.36, z + 0.36, '#94887E')
    t.shape('Stone', x - 0.52, x + 0.52, high + 0.28, high + 0.36, z - 0.48, z + 0.48, '#A79B90')
    t.pillow(x - 0.5, x + 0.5, z - 0.46, z + 0.46, high + 0.36, 0.26)


def chalet(t, x0, x1, z0, z1, height, style, balconies='', plain=''):
    """Solid as a block. Nothing hangs on the sides that are plain: another house stands there, or a bridge ends. Gives the place from
    which it smokes."""
    t.solids.append(('Wood', ((x0 + x1) / 2, height / 2, (z0 + z1) / 2), (x1 - x0, height, z1 - z0), (0, 0, 0)))
    chance, split, gaps = random.Random(round(x0 * 10 + z0 * 7)), 2.85 if style.lower else 0.5, []
    t.shape(style.surface, x0, x1, 0, height, z0, z1, style.wood)
    roof(t, x0, x1, z0, z1, height, min(x1 - x0, z1 - z0) * 0.30, style)
    for side in 'NSEW':
        length, put = t.face(side, x0, x1, z0, z1)
        if side in plain:
            continue
        is_gable = (side in 'EW') == (x1 - x0 > z1 - z0)
        put(-0.03, length + 0.03, 0, split, 0, 0.03, style.lower or '#A3968B', 'Plaster' if style.lower else 'Stone', top=0.9999)
        if style.lower:
            put(0, length, split - 0.10, split + 0.12, 0, 0.13, BEAM, 'Wood')
            # Large stones at the corners.
            for i in range(5):
                for a in (0, length):
                    wide = 0.42 if i % 2 else 0.26
                    put(*sorted((a, a + (wide if a == 0 else -wide))), 0.56 * i + 0.03, 0.56 * i + 0.53, 0.03 + PAINT, 0.03 + PAINT, blend('#A7A19C', '#8D8A8A', chance.random()))
        elif style.surface == 'Wood':
            for a in (0, length - 0.16):
                put(a, a + 0.16, split, height, 0, 0.06, style.trim)
        if style.surface == 'Log':
            for i in range(int(split / 0.3125) + 1, int(height / 0.3125)):
                # Logs cross at the corners, and end there.
                if i % 2 == (side in 'NS'):
                    for a in (0.0, length - 0.24):
                        put(a + 0.03, a + 0.21, i * 0.3125 + 0.04, i * 0.3125 + 0.28, 0, 0.13, blend(style.wood, '#D2A673', 0.15), 'Wood')
        put(0, length, height - 0.22, height, 0, 0.10, BEAM, 'Wood')
        count, floors = max(int((length - 0.8) / 2.9), 1), 2 if height > 4.8 else 1
        has_balcony, doors = side in balconies and floors > 1, chance.randrange(count + 1)
        for i in range(count):
            middle = length * (i + 0.5) / count
            if i == doors:
                door(put, middle, style, chance, 1 if side in 'NS' else -1)
                gaps.append((x0 + middle if side in 'NS' else x0 if side == 'W' else x1, z0 + middle if side in 'EW' else z0 if side == 'S' else z1, 1.0))
            else:
                window(put, middle, 1.12, style, chance.random() < 0.55, chance.random() < 0.14)
                if chance.random() < 0.28:
                    stacked(put, middle - 0.8, middle + 0.8, 0.74)
            # What leans and hangs between them.
            if i and (kind := chance.random()) < 0.45:
                at = length * i / count
                skis(put, at - 0.3, chance.choice(('#A5493B', '#3F6288'))) if kind < 0.22 else sledge(put, at - 0.2, 0.7)
            if floors > 1 and (has_balcony or chance.random() < 0.85):
                window(put, middle, min(height - 1.75, 3.75), style, chance.random() < 0.6, chance.random() < 0.1, high=1.05)
        # Nobody gets up there: bullets pass what follows.
        panels = len(t.panels)
        if has_balcony:
            balcony(put, 0.35, length - 0.35, 3.12, style)
        if is_gable:
            # A window below the ridge, and a beam across.
            rise, middle = length * 0.30, length / 2
            put(middle - 0.34, middle + 0.34, height + 0.35, height + 0.98, 0, 0.05, style.trim), put(middle - 0.26, middle + 0.26, height + 0.42, height + 0.91, 0.05, 0.06, WARM, 'Glass')
            put(middle - 0.02, middle + 0.02, height + 0.42, height + 0.91, 0.06, 0.075, style.trim)
            put(middle - 0.07, middle + 0.07, height + rise - 0.85, height + rise, 0.02, 0.62, BEAM, 'Wood')
        del t.panels[panels:]
    t.snow_around(x0, x1, z0, z1, gaps=gaps, plain=plain)
    along, at = x1 - x0 > z1 - z0, 0.22 + 0.5 * chance.random()
    x, z = (x0 + (x1 - x0) * at, (z0 + z1) / 2 + 0.9) if along else ((x0 + x1) / 2 + 0.9, z0 + (z1 - z0) * at)
    rise = min(x1 - x0, z1 - z0) * 0.30
    chimney(t, x, z, height + rise * 0.4, height + rise + 0.85)
    return x, height + rise + 1.0, z
