"""The icons and buttons of the interface: one picture (UI/Pictures/Interface), and a sprite for each thing in it.

An icon is drawn on a field of 24 x 24 units, y downward, as a function that gives the distance to its edge, negative
inside. To add one, add it to ICONS."""
import json
import math
import os
import re

import files
import textures

CELL = 128
SIZE = 96  # of an icon; the rest of its cell is margin
COLUMNS = 8
STROKE = 2.3


def line(*points, width=STROKE):
    """Through all points, with round ends."""
    def part(x, y, ax, ay, bx, by):
        length = (bx - ax) ** 2 + (by - ay) ** 2
        t = max(0, min(1, ((x - ax) * (bx - ax) + (y - ay) * (by - ay)) / length)) if length else 0
        return math.hypot(x - ax - t * (bx - ax), y - ay - t * (by - ay))
    ends = list(zip(points, points[1:]))
    return lambda x, y: min(part(x, y, *a, *b) for a, b in ends) - width / 2


def disc(cx, cy, radius):
    return lambda x, y: math.hypot(x - cx, y - cy) - radius


def ring(cx, cy, radius, width=STROKE):
    return lambda x, y: abs(math.hypot(x - cx, y - cy) - radius) - width / 2


def box(left, top, right, bottom, radius=1.5):
    cx, cy = (left + right) / 2, (top + bottom) / 2

    def distance(x, y):
        dx = abs(x - cx) - (right - left) / 2 + radius
        dy = abs(y - cy) - (bottom - top) / 2 + radius
        return math.hypot(max(dx, 0), max(dy, 0)) + min(max(dx, dy), 0) - radius
    return distance


def frame(*sides, radius=2.5, width=STROKE):
    area = box(*sides, radius)
    return lambda x, y: abs(area(x, y)) - width / 2


def shape(*points, radius=0):
    """A filled polygon with rounded corners."""
    edge = line(*points, points[0], width=0)

    def distance(x, y):
        inside = False
        for (ax, ay), (bx, by) in zip(points, points[1:] + points[:1]):
            if (ay > y) != (by > y) and x < (bx - ax) * (y - ay) / (by - ay) + ax:
                inside = not inside
        return (-edge(x, y) if inside else edge(x, y)) - radius
    return distance


def join(*parts):
    return lambda x, y: min(part(x, y) for part in parts)


def cut(whole, *parts):
    return lambda x, y: max(whole(x, y), *(-part(x, y) for part in parts))


def person(cx, top, scale=1.0):
    shoulders = cut(disc(cx, top + 17.5 * scale, 7.6 * scale), box(cx - 20, top + 16.5 * scale, cx + 20, top + 60, 0))
    return join(disc(cx, top + 4.6 * scale, 4.4 * scale), shoulders)


def gear():
    teeth = [line((12 + 7 * math.cos(a), 12 + 7 * math.sin(a)), (12 + 9 * math.cos(a), 12 + 9 * math.sin(a)), width=3.6)
             for a in (i * math.pi / 4 for i in range(8))]
    return cut(join(disc(12, 12, 7.4), *teeth), disc(12, 12, 3.2))


ICONS = {
    'Search': join(ring(10.3, 10.3, 6.3), line((15.2, 15.2), (20.5, 20.5), width=2.8)),
    'Close': join(line((5.5, 5.5), (18.5, 18.5), width=2.6), line((5.5, 18.5), (18.5, 5.5), width=2.6)),
    'Back': line((14.8, 5), (8, 12), (14.8, 19), width=2.8),
    'Next': line((9.2, 5), (16, 12), (9.2, 19), width=2.8),
    'Check': line((4.5, 12.5), (9.8, 18), (19.5, 6.5), width=2.8),
    'Warning': cut(shape((12, 4), (21, 19.5), (3, 19.5), radius=1.6), line((12, 9.5), (12, 14)), disc(12, 17.4, 1.3)),
    'Person': person(12, 2.5),
    'Friends': join(person(8.5, 4, 0.82), cut(person(16.8, 5.5, 0.7), person(8.5, 4, 0.98))),
    'Play': shape((7.5, 5), (18.5, 12), (7.5, 19), radius=1.4),
    'Inventory': join(cut(box(3.5, 8, 20.5, 20, 2), box(3, 12.6, 21, 13.8, 0), box(10.2, 11.2, 13.8, 16, 1)),
                      frame(8.5, 4.6, 15.5, 12, width=2)),
    'Shop': join(line((2.6, 4.4), (5.4, 4.4), (8, 15.2), (18.2, 15.2), width=2.2),
                 shape((6.8, 7), (20.4, 7), (18.4, 12.4), (8, 12.4), radius=0.8), disc(9.4, 19, 1.8), disc(17, 19, 1.8)),
    'Settings': gear(),
    'Clan': cut(shape((4.5, 5), (12, 2.8), (19.5, 5), (19, 13), (12, 21), (5, 13), radius=0.8),
                shape((12, 7), (13.6, 10.4), (17, 10.8), (14.5, 13.2), (15.2, 16.6), (12, 14.9), (8.8, 16.6), (9.5, 13.2),
                      (7, 10.8), (10.4, 10.4))),
    'Messages': cut(join(box(3, 4, 21, 17, 3.2), shape((6, 15), (12, 16), (6.5, 21), radius=0.4)), disc(8, 10.5, 1.4),
                    disc(12, 10.5, 1.4), disc(16, 10.5, 1.4)),
    'More': join(disc(5, 12, 2.3), disc(12, 12, 2.3), disc(19, 12, 2.3)),
    # The arrows of a menu, which stands at their straight side.
    'ArrowLeft': shape((24, 0), (24, 24), (1, 12)),
    'ArrowRight': shape((0, 0), (0, 24), (23, 12)),
    # A server that has had enough.
    'Overloaded': cut(join(box(2.5, 2, 21.5, 12, 2.2), box(2.5, 13.4, 21.5, 22, 2.2)), disc(7.8, 7, 1.5), disc(16.2, 7, 1.5),
                      cut(ring(12, 21, 4.2, 1.7), box(0, 19.4, 24, 30, 0))),
}


THEME = json.loads(re.sub(r'^\s*//.*$', '', open(os.path.join(files.FOLDER, 'Theme.json'), encoding='utf-8').read(), flags=re.M))


def colour(name):
    return [int(THEME[name][i:i + 2], 16) / 255 for i in (1, 3, 5)]


class Sheet:
    def __init__(self, rows):
        self.height = rows * CELL
        self.pixels = [[(1, 1, 1, 0)] * (COLUMNS * CELL) for _ in range(self.height)]
        self.cells = 0

    def add(self, path, width, height, pixel, border=None):
        """A sprite in the middle of the next cell."""
        left = self.cells % COLUMNS * CELL + (CELL - width) // 2
        top = self.cells // COLUMNS * CELL + (CELL - height) // 2
        self.cells += 1
        for y in range(height):
            for x in range(width):
                self.pixels[top + y][left + x] = pixel(x + 0.5, y + 0.5)
        files.write(path, {'Sprite': {'texture': 'UI/Pictures/Interface', 'x': left, 'y': self.height - top - height,
                                      'width': width, 'height': height, 'border': border}})


def cover(distance):
    return max(0, min(1, 0.5 - distance))


def button(tone, low, edge):
    """Shaded downward, with a lighter rim, and half a gap at either side: buttons of a row stand without spacing."""
    radius = THEME['radius']
    outer, inner = box(12, 0, 108, 96, radius), box(14, 2, 106, 94, radius - 2)

    def pixel(x, y):
        shade = 1 - (1 - low) * y / 96
        rim = edge * (1 - cover(inner(x, y)))
        return (*(t * shade * (1 - rim) + rim for t in tone), cover(outer(x, y)))
    return pixel


def spinner(x, y):
    """A ring that fades out behind its head."""
    angle = math.atan2(y - 48, x - 48) / (2 * math.pi) % 1
    tail = cover(ring(48, 48, 40, 9)(x, y)) * angle
    head = cover(disc(88, 48, 4.5)(x, y))
    return 1, 1, 1, max(tail, head)


def avatar(*shapes):
    """What stands for the avatar of a player: shapes on a dark field."""
    low, high = colour('raised'), colour('dim')
    field = join(*shapes)

    def pixel(x, y):
        share = cover(field(x / 5.33, y / 5.33) * 5.33)
        return tuple(a * (1 - share) + b * share for a, b in zip(low, high))
    return [[pixel(x + 0.5, y + 0.5) for x in range(CELL)] for y in range(CELL)]


def build():
    sheet = Sheet(3)
    scale = SIZE / 24
    for name, distance in ICONS.items():
        sheet.add('UI/Icons/' + name, SIZE, SIZE, lambda x, y: (1, 1, 1, cover(distance(x / scale, y / scale) * scale)))
    sheet.add('UI/Icons/Spinner', SIZE, SIZE, spinner)
    sides = {'left': 32, 'right': 32, 'bottom': 20, 'top': 20}
    sheet.add('UI/Sprites/PositiveButton', 120, 96, button(colour('accent'), 0.86, 0.25), sides)
    sheet.add('UI/Sprites/CommonButton', 120, 96, button(colour('raised'), 0.9, 0.14), sides)
    # Of the pages under a list.
    dot, bar = disc(24, 24, 8), box(4, 16, 44, 32, 8)
    sheet.add('UI/Sprites/Page', 48, 48, lambda x, y: (1, 1, 1, 0.3 * cover(dot(x, y))))
    sheet.add('UI/Sprites/CurrentPage', 48, 48, lambda x, y: (*colour('accent'), cover(bar(x, y))))
    textures.write('UI/Pictures/Avatar', avatar(disc(12, 9.4, 4.6), disc(12, 24.5, 8.8)))
    textures.write('UI/Pictures/AvatarLoading', avatar(*(disc(x, 12, 1.5) for x in (7, 12, 17))))
    textures.write('UI/Pictures/Interface', sheet.pixels)


if __name__ == '__main__':
    build()
