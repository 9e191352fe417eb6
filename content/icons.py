"""The icons of the interface: a white picture of its own for each, below UI/Icons, coloured by whoever shows it.

An icon is drawn on a field of 24 x 24 units, y downward, as a function that gives the distance to its edge, negative
inside. To add one, add it to MENU or MATCH."""
import math

import textures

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


def meet(*parts):
    return lambda x, y: max(part(x, y) for part in parts)


def turn(part, degrees, cx=12, cy=12):
    """Clockwise."""
    c, s = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))
    return lambda x, y: part(cx + (x - cx) * c + (y - cy) * s, cy - (x - cx) * s + (y - cy) * c)


def move(part, dx, dy, scale=1.0):
    return lambda x, y: part((x - dx) / scale, (y - dy) / scale) * scale


def arc(cx, cy, radius, start, end, width=STROKE):
    """Clockwise from one angle to the other; 0 is up."""
    def at(degrees):
        a = math.radians(degrees)
        return cx + radius * math.sin(a), cy - radius * math.cos(a)
    steps = max(2, int((end - start) / 15))
    return line(*(at(start + (end - start) * i / steps) for i in range(steps + 1)), width=width)


def cross(near, far, width=STROKE):
    """Four lines towards the middle."""
    return join(line((12, 12 - far), (12, 12 - near), width=width), line((12, 12 + near), (12, 12 + far), width=width),
                line((12 - far, 12), (12 - near, 12), width=width), line((12 + near, 12), (12 + far, 12), width=width))


def person(cx, top, scale=1.0):
    shoulders = cut(disc(cx, top + 17.5 * scale, 7.6 * scale), box(cx - 20, top + 16.5 * scale, cx + 20, top + 60, 0))
    return join(disc(cx, top + 4.6 * scale, 4.4 * scale), shoulders)


def gear():
    teeth = [line((12 + 7 * math.cos(a), 12 + 7 * math.sin(a)), (12 + 9 * math.cos(a), 12 + 9 * math.sin(a)), width=3.6)
             for a in (i * math.pi / 4 for i in range(8))]
    return cut(join(disc(12, 12, 7.4), *teeth), disc(12, 12, 3.2))


def star(cx, cy, outer, inner):
    corners = [(cx + r * math.sin(i * math.pi / 5), cy - r * math.cos(i * math.pi / 5))
               for i, r in enumerate((outer, inner) * 5)]
    return shape(*corners, radius=0.5)


def lens(cx, cy, across, up, width=STROKE):
    """An upright ellipse."""
    def at(i):
        a = math.pi * i / 12
        return cx + across * math.sin(a), cy - up * math.cos(a)
    return line(*(at(i) for i in range(25)), width=width)


MENU = {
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
    'Lock': join(box(4.8, 10.6, 19.2, 21.4, 2), arc(12, 9.4, 4.6, -90, 90), line((7.4, 9), (7.4, 12)), line((16.6, 9), (16.6, 12))),
    'Flag': join(line((6, 3), (6, 21.4)), shape((7, 4.2), (19.4, 8), (7, 12.4), radius=0.6)),
    'Pencil': turn(join(box(9.4, 5.4, 14.6, 18, 0.4), shape((9.4, 19.2), (14.6, 19.2), (12, 23.4), radius=0.2), box(9.4, 0.8, 14.6, 4.2, 1.2)), 45),
    'More': join(disc(5, 12, 2.3), disc(12, 12, 2.3), disc(19, 12, 2.3)),
    'Plus': join(line((12, 5), (12, 19), width=2.8), line((5, 12), (19, 12), width=2.8)),
    'Minus': line((5, 12), (19, 12), width=2.8),
    'Up': line((5, 15), (12, 8.2), (19, 15), width=2.8),
    'Down': line((5, 9), (12, 15.8), (19, 9), width=2.8),
    'Bin': join(cut(shape((6, 9), (18, 9), (17, 20.6), (7, 20.6), radius=0.8), line((9.8, 11.6), (10.1, 18), width=1.5),
                    line((14.2, 11.6), (13.9, 18), width=1.5)), line((4.4, 6), (19.6, 6), width=2.2), line((9.6, 3.6), (14.4, 3.6), width=2.2)),
    'Filter': shape((4, 4.6), (20, 4.6), (14, 12), (14, 19.4), (10, 17), (10, 12), radius=0.8),
    'Sort': join(line((7, 5), (7, 19), width=2.3), line((3.4, 15.6), (7, 19.2), (10.6, 15.6), width=2.3), line((13.6, 6), (20.6, 6), width=2.3),
                 line((13.6, 11.4), (18.6, 11.4), width=2.3), line((13.6, 16.8), (16.6, 16.8), width=2.3)),
    'Refresh': join(arc(12, 12, 7.4, 65, 180), arc(12, 12, 7.4, 245, 360), shape((11.6, 1), (11.6, 8.2), (16.6, 4.6), radius=0.3),
                    shape((12.4, 15.8), (12.4, 23), (7.4, 19.4), radius=0.3)),
    'Undo': join(arc(12.6, 13.4, 6.4, -60, 150, 2.5), shape((3.4, 12.2), (5.4, 4.6), (11.4, 9.8), radius=0.4)),
    'Gift': cut(join(box(4.4, 11, 19.6, 21, 1.2), box(3, 7.2, 21, 12, 1), ring(8.9, 5, 2.3, 1.9), ring(15.1, 5, 2.3, 1.9)),
                box(11.1, 7, 12.9, 21.4, 0), box(2, 11.8, 22, 12.7, 0)),
    'Case': cut(join(box(2.6, 7, 21.4, 20, 1.8), frame(8.4, 3.4, 15.6, 10, radius=1.6, width=2)), box(2, 12.4, 10, 13.6, 0),
                box(14, 12.4, 22, 13.6, 0), frame(10.2, 11, 13.8, 15, radius=0.6, width=1.1)),
    'Box': join(shape((12, 2.6), (20.4, 7), (12, 11.4), (3.6, 7), radius=0.5), shape((3.4, 8.9), (11.2, 13), (11.2, 21.4), (3.4, 17.3), radius=0.3),
                shape((20.6, 8.9), (12.8, 13), (12.8, 21.4), (20.6, 17.3), radius=0.3)),
    'Sticker': join(cut(box(3.4, 3.4, 20.6, 20.6, 4), box(12, 12, 30, 30, 1)), shape((13.6, 19.8), (13.6, 13.6), (19.8, 13.6), radius=0.6)),
    'Video': cut(box(2.6, 4.6, 21.4, 19.4, 2.6), shape((10, 8.6), (15.6, 12), (10, 15.4), radius=0.6)),
    'Market': join(cut(shape((4.6, 3.6), (19.4, 3.6), (21.6, 9.4), (2.4, 9.4), radius=0.6), line((8.6, 4), (7.8, 9.4), width=1), line((15.4, 4), (16.2, 9.4), width=1)),
                   cut(box(4, 11, 20, 21, 1), box(12.6, 13.2, 17, 22, 0.4)), box(3, 9, 21, 11.4, 1.1)),
    'Craft': join(turn(box(10.4, 8, 13.6, 23.4, 1.2), 45), turn(shape((6, 3), (16.4, 3), (19, 6.4), (16.4, 8.4), (6, 8.4), radius=0.7), 45)),
    'Crown': join(shape((3, 7.4), (7.8, 11.4), (12, 4.4), (16.2, 11.4), (21, 7.4), (19, 16.6), (5, 16.6), radius=0.6), box(4.6, 18.6, 19.4, 21, 0.8)),
    'Eye': cut(meet(disc(12, 19.4, 12.6), disc(12, 4.6, 12.6)), ring(12, 12, 3.6, 1.7)),
    'Copy': join(cut(box(3.4, 3.4, 15.4, 15.4, 2), box(7.4, 7.4, 23, 23, 2.4)), box(9, 9, 20.6, 20.6, 2)),
    'Microphone': join(box(8.6, 2.4, 15.4, 14.4, 3.4), arc(12, 11.2, 6.6, 90, 270, 2), line((12, 18), (12, 21), width=2), line((8.4, 21.2), (15.6, 21.2), width=2)),
    'Region': join(ring(12, 12, 9, 2), line((3.4, 12), (20.6, 12), width=1.7), lens(12, 12, 4.6, 9, 1.7)),
    'Map': join(shape((3, 5.4), (8.2, 3.4), (8.2, 18.6), (3, 20.6), radius=0.5), shape((9.4, 3.4), (14.6, 5.4), (14.6, 20.6), (9.4, 18.6), radius=0.5),
                    shape((15.8, 5.4), (21, 3.4), (21, 18.6), (15.8, 20.6), radius=0.5)),
    'Modes': join(box(3.4, 3.4, 11, 11, 1.6), box(13, 3.4, 20.6, 11, 1.6), box(3.4, 13, 11, 20.6, 1.6), ring(16.8, 16.8, 2.9, 2)),
    'Teams': join(person(6.6, 5.6, 0.68), person(17.4, 5.6, 0.68), line((12, 4), (12, 20), width=1.6)),
    'Info': cut(disc(12, 12, 9.6), line((12, 11), (12, 16.8), width=2.4), disc(12, 7.3, 1.5)),
    'SignOut': join(cut(frame(3.6, 3.6, 15, 20.4, radius=2.4), box(11, 8, 20, 16, 0)), line((9.4, 12), (20.4, 12), width=2.4),
                    line((16.4, 8), (20.6, 12), (16.4, 16), width=2.4)),
    'Gallery': join(frame(3, 4.4, 21, 19.6, radius=2.6), disc(8.4, 9.4, 1.8), shape((5, 17.4), (9.4, 12.6), (12, 15), (15.6, 10.6), (19, 15), (19, 17.4), radius=0.3)),
    'Dropper': turn(join(box(9.6, 1, 14.4, 8, 2.2), box(7.2, 7.2, 16.8, 9.8, 1), cut(box(9.4, 9.6, 14.6, 19, 1), box(11.2, 9, 12.8, 15, 0.4)),
                         line((12, 18), (12, 22), width=2)), 45),
    'Clock': join(ring(12, 12, 8.8), line((12, 7), (12, 12.4), (15.6, 14.4), width=2.2)),
    'Calendar': cut(join(box(3.4, 4.8, 20.6, 20.6, 2.2), line((8, 3.4), (8, 6), width=2.2), line((16, 3.4), (16, 6), width=2.2)), box(5.6, 10, 18.4, 18.4, 0.6)),
    'AddPerson': join(person(9.4, 3.4, 0.9), line((18.8, 5.4), (18.8, 12.2), width=2.3), line((15.4, 8.8), (22.2, 8.8), width=2.3)),
    'Block': join(ring(12, 12, 8.8, 2.5), line((6, 18), (18, 6), width=2.5)),
    'Trophy': join(shape((6.8, 3.4), (17.2, 3.4), (16.2, 10.4), (12, 14), (7.8, 10.4), radius=0.8), arc(7, 7.2, 3.2, 180, 360, 1.7), arc(17, 7.2, 3.2, 0, 180, 1.7),
                   line((12, 13), (12, 18), width=2.4), box(7.4, 18, 16.6, 21, 0.9)),
    'Bell': join(meet(disc(12, 9.6, 6.4), box(0, 0, 24, 10, 0)), shape((6.2, 9.6), (17.8, 9.6), (19.8, 17), (4.2, 17), radius=0.5), cut(disc(12, 18.4, 2.6), box(0, 0, 24, 18.6, 0))),
    'Key': join(ring(7.6, 12, 4, 2.5), line((12, 12), (21, 12), (21, 15.6), width=2.5), line((16.8, 12), (16.8, 15), width=2.5)),
    'Star': star(12, 12.8, 10, 4.4),
    'Counter': join(frame(2.6, 6.4, 21.4, 17.6, radius=2.6, width=2), line((7.6, 10), (7.6, 14), width=2), line((12, 10), (12, 14), width=2), line((16.4, 10), (16.4, 14), width=2)),
    # The arrows of a menu, which stands at their straight side.
    'ArrowLeft': shape((24, 0), (24, 24), (1, 12)),
    'ArrowRight': shape((0, 0), (0, 24), (23, 12)),
    # A server that has had enough.
    'Overloaded': cut(join(box(2.5, 2, 21.5, 12, 2.2), box(2.5, 13.4, 21.5, 22, 2.2)), disc(7.8, 7, 1.5), disc(16.2, 7, 1.5),
                      cut(ring(12, 21, 4.2, 1.7), box(0, 19.4, 24, 30, 0))),
}


def bullet():
    ogive = meet(disc(20.5, 10, 12.2), disc(3.5, 10, 12.2), box(0, 0, 24, 10.2, 0))
    return join(ogive, cut(box(8.2, 9.8, 15.8, 20, 0.3), box(0, 11, 24, 12.2, 0)), box(7.6, 20.9, 16.4, 22.8, 0.6))


def pistol():
    """The muzzle to the left."""
    return join(box(2.5, 6, 21, 10.6, 0.7), shape((14, 9.6), (20, 9.6), (21.6, 19), (16, 19), radius=0.5),
                cut(shape((7.4, 10), (15, 10), (16, 15), (10.4, 15), radius=0.4), shape((9.8, 12), (14, 12), (14.3, 13.6), (11, 13.6))))


def grenade():
    body = cut(disc(11, 15, 6.8), box(3, 14.4, 19, 15.6, 0))
    return join(body, box(8.4, 4.6, 13.6, 8.4, 0.5), line((12.6, 5.4), (17.2, 6.6), (18.8, 12), width=2),
                ring(6.4, 5.8, 2.1, 1.4))


def knife():
    blade = shape((10.9, 1.6), (14.8, 6.4), (14.8, 14.2), (9.6, 14.2), (9.6, 5), radius=0.2)
    return turn(join(blade, box(7.6, 15, 16.6, 16.8, 0.6), box(10, 17.4, 14.2, 23.6, 1.2)), 45)


def vest():
    whole = shape((6.4, 3.6), (8.8, 3.6), (12, 7.4), (15.2, 3.6), (17.6, 3.6), (18.2, 8.6), (20, 11.4), (19.4, 20.4),
                  (4.6, 20.4), (4, 11.4), (5.8, 8.6), radius=0.8)
    return cut(whole, box(11.4, 9.6, 12.6, 22, 0), box(6.6, 14.4, 10, 15.6, 0), box(14, 14.4, 17.4, 15.6, 0))


def helmet():
    dome = meet(disc(12, 13.6, 9), box(0, 0, 24, 14.6, 0))
    return join(dome, box(2.2, 13.4, 19, 16, 1), line((18.6, 15), (17.2, 20), (12.4, 20.8), width=1.8))


def skull():
    whole = join(disc(12, 10.4, 8.2), box(7.8, 14, 16.2, 21.4, 1.2))
    return cut(whole, disc(8.7, 11, 2.2), disc(15.3, 11, 2.2), shape((12, 13), (13.2, 15.4), (10.8, 15.4)),
               box(10, 18.2, 10.9, 23, 0), box(13.1, 18.2, 14, 23, 0))


def body(head, *limbs):
    """Somebody who moves: the first limb is the trunk."""
    return join(disc(*head, 2.5), line(*limbs[0], width=4), *(line(*limb, width=2.7) for limb in limbs[1:]))


def small_pistol(dy):
    return move(pistol(), 3, dy, 0.75)


MATCH = {
    'SiteA': cut(disc(12, 12, 11), line((7.6, 18), (12, 6), (16.4, 18), width=2.6), line((9.4, 14), (14.6, 14), width=2.4)),
    'SiteB': cut(disc(12, 12, 11), line((8.8, 6.2), (8.8, 17.8), width=2.6), arc(11.6, 9.1, 2.9, 0, 180, 2.6),
                 arc(11.6, 14.9, 2.9, 0, 180, 2.6), line((8.8, 6.2), (11.6, 6.2), width=2.6),
                 line((8.8, 12), (11.6, 12), width=2.6), line((8.8, 17.8), (11.6, 17.8), width=2.6)),
    'Shoot': turn(bullet(), 40),
    'Aim': join(ring(12, 12, 7, 2), cross(4, 10.4, 2), disc(12, 12, 1.3)),
    'Throw': join(move(grenade(), 7.4, 2.4, 0.72), line((2, 8), (7.4, 8), width=1.9), line((3.6, 12.6), (8, 12.6), width=1.9),
                  line((2, 17.2), (7.4, 17.2), width=1.9)),
    'Jump': join(body((14.2, 4), ((13, 8.4), (11.6, 12.4)), ((11.6, 13.4), (15.8, 14), (15, 18.4)),
                      ((11, 13.4), (7.8, 16), (4.6, 15.4)), ((13.4, 8), (17, 9.2), (19.8, 6.6)),
                      ((12.4, 8), (8.8, 7.4), (6.8, 10.2))), line((8.4, 22), (15.6, 22), width=1.7)),
    'Crouch': join(body((13.8, 6), ((12, 10.4), (9, 14.6)), ((8.8, 15.6), (14.8, 14.8), (14.2, 20.4), (16.4, 20.4)),
                        ((8.6, 15.8), (10.6, 19.2), (5.6, 20.4)), ((12.6, 9.8), (15, 12.2), (18.8, 11)))),
    'Action': join(line((9.8, 4.2), (9.8, 14), width=3), line((13, 9.8), (13, 14), width=2.8),
                   line((16, 10.6), (16, 14), width=2.8), line((18.8, 12), (18.8, 16), width=2.6),
                   box(8.4, 13, 20.1, 21.6, 3.8), line((9.6, 17.6), (5.4, 13.4), width=2.8)),
    'Drop': join(small_pistol(-2), line((6.4, 16), (12, 21), (17.6, 16), width=2.6)),
    'PickUp': join(small_pistol(7.4), line((6.4, 8), (12, 3), (17.6, 8), width=2.6)),
    'Reload': join(arc(12, 12, 7.8, 50, 330, 2.6), shape((12.4, 0.6), (12.4, 9), (5.6, 4.8), radius=0.3)),
    'Radar': join(ring(12, 12, 9.4, 2), ring(12, 12, 4.6, 1.5), line((12, 12), (18.2, 5.8), width=2), disc(7.6, 8.4, 1.5)),
    'Chat': cut(join(box(3, 4, 21, 17, 3.2), shape((6, 15), (12, 16), (6.5, 21), radius=0.4)), box(6.4, 7.8, 17.6, 9.4, 0.8),
                box(6.4, 11.6, 14, 13.2, 0.8)),
    'Statistics': join(box(3.6, 12.4, 7.8, 20.6, 0.8), box(9.9, 3.6, 14.1, 20.6, 0.8), box(16.2, 8.4, 20.4, 20.6, 0.8)),
    'Buy': cut(disc(12, 12, 9.8), line((15.3, 8.9), (13.8, 7.5), (10.3, 7.5), (8.8, 9.2), (9.6, 11), (14.4, 13), (15.2, 14.9),
                                       (13.7, 16.5), (10.2, 16.5), (8.7, 15.1), width=1.9), line((12, 5), (12, 19), width=1.7)),
    'Health': join(box(8.9, 3.4, 15.1, 20.6, 1), box(3.4, 8.9, 20.6, 15.1, 1)),
    'Armour': vest(),
    'Helmet': helmet(),
    'ArmourAndHelmet': join(move(vest(), 2.9, 7.6, 0.76), move(helmet(), 5.6, 0.2, 0.53)),
    'Bomb': join(cut(box(3, 8.4, 21, 21, 1.6), box(5.6, 11, 13.4, 15, 0.6), disc(16.3, 12, 1), disc(18.6, 12, 1), disc(16.3, 14.8, 1),
                     disc(18.6, 14.8, 1), box(5.6, 17.2, 18.6, 18.2, 0.3)),
                 line((6.4, 9), (6.4, 5), (11, 3.4), (15.4, 5), (15.4, 9), width=1.7)),
    'Kit': cut(join(line((6, 21.6), (8.4, 15), (13.4, 9), (13.6, 3), width=2.8), line((18, 21.6), (15.6, 15), (10.6, 9), (10.4, 3), width=2.8),
                    disc(12, 10.4, 3)), disc(12, 10.4, 1.1), line((12, 2), (12, 6.4), width=0.7)),
    'Death': skull(),
    'BestPlayer': star(12, 12.8, 10, 4.4),
    'Headshot': join(move(skull(), 4.9, 4.6, 0.59), cross(8.6, 11, 2), arc(12, 12, 9.4, 20, 70, 1.8), arc(12, 12, 9.4, 110, 160, 1.8),
                     arc(12, 12, 9.4, 200, 250, 1.8), arc(12, 12, 9.4, 290, 340, 1.8)),
    'Penetrated': join(cut(box(9, 2.4, 15, 21.6, 1), box(0, 8.6, 24, 15.4, 0)), line((1.8, 12), (16.4, 12), width=2.4),
                       shape((15.4, 7.6), (15.4, 16.4), (22.6, 12), radius=0.3)),
    'Muted': join(cut(box(3, 4, 21, 17, 3.2), line((4, 21.4), (21.4, 4), width=5)), line((4, 21.4), (21.4, 4), width=2.2)),
    # On the radar, where they are small.
    'Ballon': disc(12, 12, 9),
    'BallonArrow': join(disc(12, 14.4, 7.4), shape((5.4, 11.2), (12, 0.8), (18.6, 11.2), radius=0.4)),
    'Heading': shape((12, 3), (23, 21), (12, 16), (1, 21), radius=0.6),
    'LastPosition': join(ring(12, 12, 8.6, 2.6), disc(12, 12, 2.6)),
    'Crosshair': join(cross(4, 10), disc(12, 12, 1.5)),
    'Scope': join(ring(12, 12, 9.8, 2.2), cross(0, 9.8, 1), disc(12, 12, 1.6)),
    'HitMarker': turn(cross(5.4, 10.2, 1.3), 45),
    'HitMarkerEdge': turn(cross(5.4, 10.2, 2.7), 45),
    'Arrow': shape((12, 3), (20, 20), (12, 15.8), (4, 20), radius=0.6),
    'Speaker': join(box(2.6, 8.6, 7, 15.4, 0.8), shape((5, 12), (12, 5), (12, 19), radius=0.6), arc(11, 12, 5.4, 45, 135, 2),
                    arc(11, 12, 9.6, 45, 135, 2)),
    'Pause': join(box(5.4, 4, 10, 20, 1.2), box(14, 4, 18.6, 20, 1.2)),
    'Leave': join(cut(frame(4, 3.4, 14.4, 20.6, radius=2), box(11, 8.4, 20, 15.6, 0)), line((9.6, 12), (20.6, 12), width=2.4),
                  line((16.8, 8), (20.8, 12), (16.8, 16), width=2.4)),
    'ChangeTeam': join(line((4, 8.4), (19.6, 8.4), width=2.4), line((15.4, 4), (19.8, 8.4), width=2.4),
                       line((20, 15.6), (4.4, 15.6), width=2.4), line((8.6, 20), (4.2, 15.6), width=2.4)),
    'Gun': pistol(),
    'Grenade': grenade(),
    'Knife': knife(),
}


def cover(distance):
    return max(0, min(1, 0.5 - distance))


def write(path, size, pixel):
    textures.write(path, [[pixel(x + 0.5, y + 0.5) for x in range(size)] for y in range(size)])


def coverage(distance, size, scale):
    """How much of each pixel of a square picture a shape covers. No distance grows faster than the way, so it is looked at
    closely only where an edge can be."""
    rows = [[0] * size for _ in range(size)]

    def look(x, y, width):
        away = distance((x + width / 2) / scale, (y + width / 2) / scale) * scale
        if width == 1:
            rows[y][x] = cover(away)
        elif abs(away) < width * 0.75 + 0.5:
            half = width // 2
            for corner in ((x, y), (x + half, y), (x, y + half), (x + half, y + half)):
                look(*corner, half)
        elif away < 0:
            for row in rows[y:y + width]:
                row[x:x + width] = [1] * width

    for y in range(0, size, 32):
        for x in range(0, size, 32):
            look(x, y, 32)
    return rows


def build():
    for icons, size in ((MENU, 96), (MATCH, 128)):
        for name, distance in icons.items():
            covered = coverage(distance, size, size / 24)
            textures.write('UI/Icons/' + name, [[(1, 1, 1, share) for share in row] for row in covered])


if __name__ == '__main__':
    build()
