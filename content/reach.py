"""Where feet come in a level, and what keeps dropped weapons from lying where they don't."""
import math

from town import SKY

# A square of the ground, a body's radius, what it steps up, and how far from its feet it takes things: a little less
# than the client says, since they lie down as they like.
CELL, RADIUS, STEP, ARM = 0.125, 0.37, 0.33, 0.85
# Above this, something is a roof over one's head.
OVERHEAD = 1.9


def disc(radius):
    reach = int(radius / CELL)
    return [(i, j) for j in range(-reach, reach + 1) for i in range(-reach, reach + 1) if math.hypot(i, j) * CELL <= radius]


class Ground:
    """How high the floor is in each square of a level, and which squares somebody can walk to."""

    def __init__(self, solids, area):
        self.x0, x1, self.z0, z1 = area
        self.columns, self.rows = round((x1 - self.x0) / CELL), round((z1 - self.z0) / CELL)
        self.height = [0.0] * (self.columns * self.rows)
        for at, size, turn in solids:
            if at[1] - size[1] / 2 < OVERHEAD:
                self.raise_to(at[1] + size[1] / 2, at, size, turn)
        self.reached = bytearray(len(self.height))

    def raise_to(self, top, at, size, yaw):
        sin, cos = math.sin(math.radians(yaw)), math.cos(math.radians(yaw))
        dx = (abs(cos) * size[0] + abs(sin) * size[2]) / 2
        dz = (abs(sin) * size[0] + abs(cos) * size[2]) / 2
        for j in self.span(at[2] - self.z0, dz, self.rows):
            for i in self.span(at[0] - self.x0, dx, self.columns):
                x, z = self.x0 + (i + 0.5) * CELL - at[0], self.z0 + (j + 0.5) * CELL - at[2]
                if abs(x * cos - z * sin) <= size[0] / 2 and abs(x * sin + z * cos) <= size[2] / 2:
                    k = j * self.columns + i
                    self.height[k] = max(self.height[k], top)

    @staticmethod
    def span(middle, half, count):
        return range(max(math.ceil((middle - half) / CELL - 0.5), 0), min(math.floor((middle + half) / CELL + 0.5), count))

    def around(self, k, offsets):
        i, j = k % self.columns, k // self.columns
        return (k + b * self.columns + a for a, b in offsets if 0 <= i + a < self.columns and 0 <= j + b < self.rows)

    def walk(self, x, z):
        """Marks all that can be reached from there, and what lies at arm's length."""
        body, arm, height = disc(RADIUS), disc(ARM), self.height
        start = int((z - self.z0) / CELL) * self.columns + int((x - self.x0) / CELL)
        stood, edge, ahead = {start}, [], [start]
        while ahead:
            k = ahead.pop()
            for near in self.around(k, ((1, 0), (-1, 0), (0, 1), (0, -1))):
                if near in stood:
                    continue
                if height[near] <= height[k] + STEP and all(height[c] <= height[near] + STEP for c in self.around(near, body)):
                    stood.add(near)
                    ahead.append(near)
                else:
                    edge.append(k)
        for k in stood:
            self.reached[k] = 1
        for k in set(edge):
            for c in self.around(k, arm):
                if not self.reached[c] and abs(height[c] - height[k]) < 0.4:
                    self.reached[c] = 1

    def gaps(self):
        """What is out of reach, as few rectangles: x to x, z to z, and the floor."""
        left = bytearray(1 - r for r in self.reached)
        for k in range(len(left)):
            if not left[k]:
                continue
            i, floor = k % self.columns, self.height[k]
            wide = 1
            while i + wide < self.columns and left[k + wide] and self.height[k + wide] == floor:
                wide += 1
            deep = 0
            while k + deep * self.columns < len(left) and all(
                    left[c] and self.height[c] == floor for c in range(k + deep * self.columns, k + deep * self.columns + wide)):
                left[k + deep * self.columns:k + deep * self.columns + wide] = bytes(wide)
                deep += 1
            x, z = self.x0 + i * CELL, self.z0 + k // self.columns * CELL
            yield x, x + wide * CELL, z, z + deep * CELL, floor


def out_of_reach(solids, area, start):
    """Middles and sizes of boxes over all places where nobody comes, and over all roofs."""
    ground = Ground(solids, area)
    ground.walk(*start)
    for x0, x1, z0, z1, floor in ground.gaps():
        yield ((x0 + x1) / 2, (floor + SKY) / 2, (z0 + z1) / 2), (x1 - x0, SKY - floor, z1 - z0)
    for at, size, _ in solids:
        if at[1] - size[1] / 2 >= OVERHEAD:
            top = at[1] + size[1] / 2
            yield (at[0], (top + SKY) / 2, at[2]), (size[0], SKY - top, size[2])
