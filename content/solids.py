"""How far places are from the solids that a thing is made of: so hands find its surface."""
import math

from maths import Turn, length, sub


def block(part):
    half = [size / 2 for size in part['size']]

    def away(place):
        out = [abs(a) - h for a, h in zip(place, half)]
        return length([max(a, 0) for a in out]) + min(max(out), 0)

    return away, length(half)


def plate(part):
    half, outline = part['size'][0] / 2, part['outline']
    edges = list(zip(outline, outline[1:] + outline[:1]))

    def away(place):
        x, y, z = place
        inside, least = False, 1.0
        for (z0, y0), (z1, y1) in edges:
            dz, dy = z1 - z0, y1 - y0
            t = max(0, min(1, ((z - z0) * dz + (y - y0) * dy) / max(dz * dz + dy * dy, 1e-12)))
            least = min(least, math.hypot(z - z0 - dz * t, y - y0 - dy * t))
            if (y0 > y) != (y1 > y) and z < z0 + dz * (y - y0) / (y1 - y0):
                inside = not inside
        flat, beside = -least if inside else least, abs(x) - half
        return math.hypot(max(flat, 0), max(beside, 0)) + min(max(flat, beside), 0)

    return away, max(math.hypot(half, math.hypot(*corner)) for corner in outline)


def tube(part):
    rings = [(ring['centre'], ring['half']) for ring in part['rings']]

    def away(place):
        least = 1.0
        for (a, wide), (b, other) in zip(rings, rings[1:]):
            low, high = min(a[2], b[2]), max(a[2], b[2])
            t = max(0, min(1, (place[2] - a[2]) / (b[2] - a[2]))) if b[2] != a[2] else 0
            half = [max(p + (q - p) * t, 1e-4) for p, q in zip(wide, other)]
            x, y = (place[k] - a[k] - (b[k] - a[k]) * t for k in (0, 1))
            out = (math.hypot(x / half[0], y / half[1]) - 1) * min(half)
            beyond = max(low - place[2], place[2] - high)
            least = min(least, math.hypot(max(out, 0), max(beyond, 0)) + min(max(out, beyond), 0))
        return least

    return away, max(length(centre) + max(half) for centre, half in rings)


class Solid:
    """What several parts enclose together."""

    def __init__(self, parts):
        self.parts = []
        for part in parts:
            away, reach = {'Block': block, 'Plate': plate, 'Tube': tube}[part['form']](part)
            back = Turn.euler(*part['angles']).inverse() if part.get('angles') else None
            self.parts.append((part['position'], back, away, reach))

    def away(self, place, most=0.03):
        """Negative inside; not above `most`."""
        for at, back, distance, reach in self.parts:
            local = sub(place, at)
            if length(local) - reach < most:
                most = min(most, distance(back * local if back else local))
        return most


def of_model(model, without=()):
    """A weapon's body with its parts."""
    found = list(model.body)
    for name, (place, shapes) in model.parts.items():
        if name not in without:
            found += [{**shape, 'position': tuple(a + b for a, b in zip(shape.get('position') or (0, 0, 0), place))} for shape in shapes]
    return Solid(found)
