"""What lies on a body, whatever its shape: straps, buckles."""
import math

from maths import Turn, add, cross, dot, scale, sub


def surface(tube):
    """The triangles of a tube at rest, as shape_builder.cpp makes them."""
    turn, sides, square = Turn.euler(*tube['angles']), tube['sides'], tube['square'] or 0
    rings = []
    for ring in tube['rings']:
        rings.append([])
        for i in range(sides):
            angle = (i + 0.5) * 2 * math.pi / sides
            x, y = math.cos(angle), math.sin(angle)
            corner = 1 - square + square / max(abs(x), abs(y))
            at = x * corner * ring['half'][0], y * corner * ring['half'][1], 0
            rings[-1].append(add(tube['position'], turn * add(ring['centre'], at)))
    for low, high in zip(rings, rings[1:]):
        for i in range(sides):
            k = (i + 1) % sides
            yield low[i], low[k], high[k]
            yield low[i], high[k], high[i]


class Body:
    """The surface of some tubes."""

    def __init__(self, tubes):
        self.triangles = [triangle for tube in tubes for triangle in surface(tube)]

    def reach(self, start, way):
        """How far it is from a place within to the last of the surface in that direction."""
        furthest = 0
        for a, b, c in self.triangles:
            u, v, to = sub(b, a), sub(c, a), sub(start, a)
            aside = cross(way, v)
            size = dot(u, aside)
            if abs(size) < 1e-12:
                continue
            along, around = dot(to, aside) / size, cross(to, u)
            across = dot(way, around) / size
            if along >= 0 and across >= 0 and along + across <= 1:
                furthest = max(furthest, dot(v, around) / size)
        return furthest

    def at(self, start, way, over=0.0):
        """The place on the surface in that direction, or so far over it."""
        return add(start, scale(way, self.reach(start, way) + over))

    def strap(self, course, aside, half, thick, colour, bone):
        """Lies on it: the course is of places within and directions, and `aside` is to the strap's left as it goes on."""
        rings = []
        for start, way in course:
            points = [self.at(add(start, scale(aside, half * far)), way, over)
                      for far, over in ((-1, thick), (-0.33, thick), (0.33, thick), (1, thick), (0.9, -thick), (-0.9, -thick))]
            rings.append({'centre': points[1], 'half': (half, thick), 'points': points})
        return {'form': 'Tube', 'rings': rings, 'position': (0, 0, 0), 'colour': colour, 'bone': bone, 'lastLevel': 2, 'capped': False}
