"""Puts the bones of the rig where hands and feet should be, and writes clips of such poses."""
import math

from maths import Turn, add, dot, length, lerp, normal, scale, sub
from rig import places


def smooth(t):
    return t * t * (3 - 2 * t)


def between(keys, time):
    """Values at a time: keys are (time, value, ...), smoothly joined; a value may be a tuple."""
    if time <= keys[0][0]:
        return keys[0][1]
    for (t0, a), (t1, b) in zip(keys, keys[1:]):
        if time <= t1:
            t = smooth((time - t0) / (t1 - t0))
            return lerp(a, b, t) if isinstance(a, tuple) else a + (b - a) * t
    return keys[-1][1]


def flowing(keys, time):
    """Like between(), but a movement goes on through its keys: it stands still only at the ends and where it turns back."""
    if time <= keys[0][0]:
        return keys[0][1]
    for i in range(1, len(keys)):
        if time <= keys[i][0]:
            break
    else:
        return keys[-1][1]
    if not isinstance(keys[0][1], tuple):
        return flowing([(t, (value, )) for t, value in keys], time)[0]

    def pace(k, axis):
        if not 0 < k < len(keys) - 1:
            return 0
        (t0, a), (t1, b), (t2, c) = (keys[k + step] for step in (-1, 0, 1))
        before, after = (b[axis] - a[axis]) / (t1 - t0), (c[axis] - b[axis]) / (t2 - t1)
        return 2 * before * after / (before + after) if before * after > 0 else 0

    (t0, a), (t1, b) = keys[i - 1], keys[i]
    span = t1 - t0
    t = (time - t0) / span
    return tuple(a[k] + (b[k] - a[k]) * smooth(t) + span * (pace(i - 1, k) * t * (1 - t)**2 - pace(i, k) * t * t * (1 - t))
                 for k in range(len(a)))


class Pose:
    """A figure. Bones are turned in the world, from the trunk outward."""

    def __init__(self):
        self.local = {}
        for bone, (parent, _, turn) in places.items():
            outer = places[parent][2] if parent else Turn()
            self.local[bone] = outer.inverse() * turn
        self.offset = {
            b: (places[p][2].inverse() * sub(at, places[p][1])) if p else at
            for b, (p, at, _) in places.items()
        }

    def world(self, bone):
        parent = places[bone][0]
        if not parent:
            return self.offset[bone], self.local[bone]
        at, turn = self.world(parent)
        return add(at, turn * self.offset[bone]), turn * self.local[bone]

    def move(self, bone, by):
        self.offset[bone] = add(self.offset[bone], by)

    def turn(self, bone, x, y, z):
        """Adds angles to a bone as it stands."""
        self.local[bone] = self.local[bone] * Turn.euler(x, y, z)

    def face(self, bone, turn):
        """Gives a bone its direction in the world."""
        parent = places[bone][0]
        self.local[bone] = (self.world(parent)[1].inverse() if parent else Turn()) * turn

    def reach(self, upper, lower, end, goal, bend):
        """Bends a limb so that its end comes to a place; the joint points towards `bend`."""
        start = self.world(upper)[0]
        a, b = length(self.offset[lower]), length(self.offset[end])
        way = sub(goal, start)
        distance = min(max(length(way), abs(a - b) + 0.01), (a + b) * 0.999)
        along = normal(way)
        side = normal(sub(bend, scale(along, dot(bend, along))))
        # From the cosine rule.
        inner = math.acos(max(-1, min(1, (a * a + distance * distance - b * b) / (2 * a * distance))))
        joint = add(start, add(scale(along, a * math.cos(inner)), scale(side, a * math.sin(inner))))
        self.aim(upper, lower, sub(joint, start), side)
        self.aim(lower, end, sub(add(start, scale(along, distance)), joint), side)

    def aim(self, bone, child, way, side):
        """Points a bone at where its child shall be. At rest its joint would bend towards the front (legs) or the
        back (arms)."""
        _, at, rest = places[bone]
        rest_way = sub(places[child][1], at)
        rest_side = (0, 0, 1) if rest_way[1] < -0.38 else (0, 0, -1)
        self.face(bone, Turn.look(way, side) * Turn.look(rest_way, rest_side).inverse() * rest)


def thinned(angles, off, least=1):
    """As few evenly spaced keys as tell the same movement, to so many degrees; at most each of so many stays."""
    turns = [Turn.euler(*a) for a in angles]

    def tells(step):
        for i in range(0, len(turns) - 1, step):
            for k in range(1, step):
                found, wanted = turns[i].toward(turns[i + step], k / step), turns[i + k]
                alike = abs(found.x * wanted.x + found.y * wanted.y + found.z * wanted.z + found.w * wanted.w)
                if alike < math.cos(math.radians(off / 2)):
                    return False
        return True

    steps = [step for step in (12, 6, 4, 3, 2) if step > least and (len(angles) - 1) % step == 0]
    return angles[::next((step for step in steps if tells(step)), least)]


def clip(duration, loops, pose_at, bones, moved=(), frames=None, parameters=None, rate=14, coarse=()):
    """Samples poses over the time 0 to 1; `coarse` bones may be a little off."""
    count = frames or max(2, math.ceil(duration * rate / 12) * 12 + 1 if coarse else math.ceil(duration * rate) + 1)
    poses = [pose_at(i / (count - 1)) for i in range(count)]
    tracks = []
    for bone in bones:
        angles = [tuple(round(a, 1) for a in p.local[bone].angles()) for p in poses]
        places_ = [tuple(round(a, 4) for a in p.offset[bone]) for p in poses] if bone in moved else None
        if all(a == angles[0] for a in angles):
            angles = angles[:1]
        elif coarse:
            angles = thinned(angles, 5, 3) if bone in coarse and count % 3 == 1 else thinned(angles, 0.6)
        track = {'name': bone, 'angles': [list(a) for a in angles]}
        if places_:
            track['positions'] = [list(p) for p in (places_[:1] if all(p == places_[0] for p in places_) else places_)]
        tracks.append(track)
    value = {'length': duration, 'loops': loops or None, 'bones': tracks}
    if parameters:
        value['parameters'] = [{'name': n, 'curve': c} for n, c in parameters.items()]
    return {'AnimationClip': value}
