"""Vectors and rotations as the client has them: left-handed, y up, z forward, angles in degrees, yaw outermost."""
import math


def add(a, b):
    return tuple(x + y for x, y in zip(a, b))


def sub(a, b):
    return tuple(x - y for x, y in zip(a, b))


def scale(a, k):
    return tuple(x * k for x in a)


def dot(a, b):
    return sum(x * y for x, y in zip(a, b))


def length(a):
    return math.sqrt(dot(a, a))


def lerp(a, b, t):
    return tuple(x + (y - x) * t for x, y in zip(a, b))


def normal(a):
    size = length(a)
    return scale(a, 1 / size) if size > 1e-9 else (0, 0, 0)


def cross(a, b):
    return (a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0])


def ramp(value, low, high):
    """From 0 to 1 between two values, soft at both."""
    share = min(max((value - low) / (high - low), 0), 1)
    return share * share * (3 - 2 * share)


class Turn:
    """A rotation, as a quaternion."""

    def __init__(self, x=0.0, y=0.0, z=0.0, w=1.0):
        self.x, self.y, self.z, self.w = x, y, z, w

    def __mul__(self, b):
        if isinstance(b, tuple):
            v = (self.x, self.y, self.z)
            t = scale(cross(v, b), 2)
            return add(add(b, scale(t, self.w)), cross(v, t))
        a = self
        return Turn(a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
                    a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z)

    def inverse(self):
        return Turn(-self.x, -self.y, -self.z, self.w)

    @staticmethod
    def about(axis, angle):
        half = math.radians(angle) / 2
        return Turn(*scale(normal(axis), math.sin(half)), math.cos(half))

    @staticmethod
    def euler(x, y, z):
        return Turn.about((0, 1, 0), y) * Turn.about((1, 0, 0), x) * Turn.about((0, 0, 1), z)

    @staticmethod
    def look(forward, up=(0, 1, 0)):
        """z along forward, y as near to up as it can be."""
        z = normal(forward)
        x = normal(cross(up, z))
        if length(x) < 1e-6:
            x = normal(cross((0, 0, -1) if z[1] > 0 else (0, 0, 1), z))
        y = cross(z, x)
        # Columns of the matrix are the axes.
        m = ((x[0], y[0], z[0]), (x[1], y[1], z[1]), (x[2], y[2], z[2]))
        trace = m[0][0] + m[1][1] + m[2][2]
        if trace > 0:
            s = math.sqrt(trace + 1) * 2
            return Turn((m[2][1] - m[1][2]) / s, (m[0][2] - m[2][0]) / s, (m[1][0] - m[0][1]) / s, s / 4)
        i = max(range(3), key=lambda k: m[k][k])
        j, k = (i + 1) % 3, (i + 2) % 3
        s = math.sqrt(1 + m[i][i] - m[j][j] - m[k][k]) * 2
        q = [0, 0, 0, (m[k][j] - m[j][k]) / s]
        q[i], q[j], q[k] = s / 4, (m[j][i] + m[i][j]) / s, (m[k][i] + m[i][k]) / s
        return Turn(*q)

    def angles(self):
        """The euler angles that give this rotation."""
        forward = self * (0, 0, 1)
        pitch = math.degrees(math.asin(max(-1, min(1, -forward[1]))))
        if abs(forward[1]) > 0.9999:
            right = self * (1, 0, 0)
            return (pitch, math.degrees(math.atan2(-right[2], right[0])), 0.0)
        yaw = math.degrees(math.atan2(forward[0], forward[2]))
        rest = Turn.euler(pitch, yaw, 0).inverse() * self
        return (pitch, yaw, math.degrees(2 * math.atan2(rest.z, rest.w)))

    def toward(self, other, t):
        d = self.x * other.x + self.y * other.y + self.z * other.z + self.w * other.w
        s = -1 if d < 0 else 1
        q = [
            a * (1 - t) + b * t * s
            for a, b in zip((self.x, self.y, self.z, self.w), (other.x, other.y, other.z, other.w))
        ]
        size = math.sqrt(sum(v * v for v in q))
        return Turn(*(v / size for v in q))
