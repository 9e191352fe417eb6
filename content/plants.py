"""Plants of the south: cards with cut-out leaves, which a town gets. What they grow in stands in the town's own lists."""
import math
import random

from maths import Turn, add, cross, normal, scale as times
from ornaments import part_of

STEM = '#6B5140'
# Around white: a part's own colours are in its picture.
SHADES = ('#FFFFFF', '#E4EAD8', '#F6F2DE', '#D6E0CC')


def card(t, kind, at, wide, high, angles=(0, 0, 0), tint='#FFFFFF', cut=(0, 0, 1, 1)):
    """Around a place; the cut is the share of the part that is shown."""
    x, y, u, v = part_of(kind)
    t.shape('Plants', at[0] - wide / 2, at[0] + wide / 2, at[1] - high / 2, at[1] + high / 2, at[2], at[2], tint,
            angles=tuple(a % 360 for a in angles),
            part=(x + cut[0] * u, y + cut[1] * v, cut[2] * u, cut[3] * v))


def frond(t, foot, yaw, pitch, bend, long_, tint, pieces=4):
    """A leaf of a palm: it rises, bends over and hangs; both halves slope down from its rib."""
    around, at = math.radians(yaw), foot
    side = (math.cos(around), 0, -math.sin(around))
    for k in range(pieces):
        lean = math.radians(pitch)
        way = (math.sin(lean) * math.sin(around), math.cos(lean), math.sin(lean) * math.cos(around))
        over = (-math.cos(lean) * math.sin(around), math.sin(lean), -math.cos(lean) * math.cos(around))
        step, half = long_ / pieces, long_ * 0.155
        for hand in (-1, 1):
            # Across the leaf, outward and down a little.
            across = normal(add(times(side, hand), times(over, -0.42)))
            middle = add(add(at, times(way, step / 2)), times(across, half / 2))
            facing = Turn.look(cross(times(across, hand), way), way)
            card(t, 'Frond', middle, half, step * 1.02, facing.angles(), tint, (0.5 if hand > 0 else 0, k / pieces, 0.5, 1 / pieces))
        at = add(at, times(way, step))
        pitch += bend


def palm_crown(t, x, z, y, turn, scale):
    """Young leaves stand upright, old ones hang, and dry ones are a skirt around the trunk."""
    way = math.radians(turn)
    top = (x + 0.8256 * scale * math.cos(way), y + 3.95 * scale, z - 0.8256 * scale * math.sin(way))
    chance = random.Random(round(x * 10 + z * 100))
    for i in range(15):
        ring = 0 if i < 3 else 1 if i < 9 else 2
        yaw = turn + i * 137.5 + chance.uniform(-12, 12)
        pitch, bend, long_ = ((10, 15, 2.0), (34, 24, 2.5), (70, 30, 2.4))[ring]
        frond(t, top, yaw, pitch + chance.uniform(-7, 7), bend + chance.uniform(-3, 3), long_ * scale * chance.uniform(0.92, 1.08),
              (('#FFFFE6', '#F2F6DC'), ('#F2F2E0', '#E2EAD2'), ('#CFD8BC', '#D9D6B0'))[ring][i % 2], 4 if ring < 2 else 3)
    for i in range(6):
        yaw = turn + i * 60 + chance.uniform(-10, 10)
        frond(t, add(top, (0, -0.12 * scale, 0)), yaw, 128 + chance.uniform(-8, 8), 22, 1.25 * scale, ('#E0B070', '#CFA068')[i % 2], 2)


def bush(t, x, z, y, turn, scale):
    """What grows in a pot: leaves, flowers, an agave or grass."""
    kind = ('Rose', 'Agave', 'Bush', 'Sunny', 'Grass', 'Rose')[int(abs(x * 3 + z * 7)) % 6]
    if kind in ('Agave', 'Grass'):
        for i in range(5):
            yaw, size = turn + 72 * i, (0.62 if kind == 'Agave' else 0.58) * scale
            lean = 24 if kind == 'Agave' else 10
            out = math.sin(math.radians(lean)) * size / 2
            card(t, kind, (x + out * math.sin(math.radians(yaw)), y + size * 0.47, z + out * math.cos(math.radians(yaw))), size, size,
                 (lean, yaw, 0), SHADES[i % 4])
        return
    for i in range(7):
        size, around = (0.52 if i < 4 else 0.44) * scale, math.radians(turn + 137 * i)
        away, up = (0.04 if i < 4 else 0.13) * scale, (0.17 if i < 4 else 0.26) * scale
        card(t, kind, (x + away * math.sin(around), y + up, z + away * math.cos(around)), size, size,
             (25 * (i % 3) - 35, turn + 45 * i, 40 * i), SHADES[i % 4])


def climber(t, side, sides, at, high, wide, kind='Spray'):
    """Hangs over a wall in strands, from as high as that; its stem climbs up from the ground."""
    _, put = t.face(side, *sides)
    chance = random.Random(round(at * 10 + high * 100))
    bend, y = at, 0.0
    while y < high - 0.3:
        up, end = min(0.75, high - 0.3 - y), at + 0.35 * math.sin(y * 1.7)
        long_ = math.hypot(end - bend, up)
        put((bend + end) / 2 - 0.028, (bend + end) / 2 + 0.028, y + up / 2 - long_ / 2 - 0.02, y + up / 2 + long_ / 2 + 0.02, 0, 0.055,
            STEM, 'Wood',
            turn=math.degrees(math.atan2(bend - end, up)) * (1 if side in 'SN' else -1))
        bend, y = end, y + up
    count = round(wide * 4.2)
    for i in range(count):
        off = (i + 0.5) / count * 2 - 1
        a, long_ = at + wide / 2 * off, (high - 2.3) * (1 - 0.50 * abs(off)) * chance.uniform(0.55, 1.0)
        size, near = max(long_ * 0.52, 0.5), 0.05 + 0.05 * (i % 3) + 0.06 * chance.random()
        x, y, u, v = part_of(kind if chance.random() < 0.72 else 'Vine')
        put(a - size / 2, a + size / 2, high - long_, high + 0.12 * chance.random(), near, near, SHADES[i % 4], 'Plants',
            lean=0.04 + 0.10 * chance.random(), part=(x, y, u, v))
    # Where it lies over the edge.
    for i in range(round(wide * 2.2)):
        a, size = at + wide * 0.5 * (2 * chance.random() - 1) * 0.8, chance.uniform(0.5, 0.7)
        put(a - size / 2, a + size / 2, high - 0.25, high - 0.25 + size, 0.12, 0.12, SHADES[i % 4], 'Plants', turn=chance.uniform(-60, 60),
            part=part_of('Bush'))


def box_of_flowers(t, put, a, b, y, near, far):
    """On a sill or a balcony."""
    put(a, b, y, y + 0.17, near, far, '#A8603F'), put(a - 0.01, b + 0.01, y + 0.14, y + 0.18, near - 0.01, far + 0.01, '#BE7350')
    count, kind = max(round((b - a) * 4.6), 2), ('Rose', 'Sunny')[t.houses % 2]
    for i in range(count):
        middle, off = a + (b - a) * (i + 0.5) / count, near + (far - near) * (0.25 + 0.65 * (i % 2))
        put(middle - 0.23, middle + 0.23, y + 0.04, y + 0.50, off, off, SHADES[i % 4], 'Plants', turn=50 * i % 80 - 40, part=part_of(kind))


def hedge(t, x0, x1, z0, z1, low, high):
    """Clipped, but still of leaves."""
    t.shape('Ground', x0 + 0.10, x1 - 0.10, low, high - 0.10, z0 + 0.10, z1 - 0.10, '#8FA866')
    t.solids.append(('Ground', ((x0 + x1) / 2, (low + high - 0.08) / 2, (z0 + z1) / 2), (x1 - x0 - 0.12, high - 0.08 - low, z1 - z0 - 0.12),
                     (0, 0, 0)))
    chance = random.Random(7)
    count = round((x1 - x0) / 0.21)
    for i in range(count + 1):
        x, size = x0 + (x1 - x0) * i / count, chance.uniform(0.42, 0.50)
        for z in (z0 + 0.02, z1 - 0.02):
            card(t, 'Bush', (x, (low + high) / 2 + chance.uniform(0.01, 0.06), z), size, size,
                 (chance.uniform(-10, 10), chance.uniform(-14, 14), chance.uniform(0, 360)), SHADES[i % 4])
        card(t, 'Sunny' if i % 3 == 0 else 'Bush', (x, high, (z0 + z1) / 2 + chance.uniform(-0.12, 0.12)), 0.62, 0.62,
             (90 + chance.uniform(-18, 18), chance.uniform(0, 360), 0), SHADES[i % 4])
    for x in (x0 + 0.04, x1 - 0.04):
        for z in (z0 + 0.18, z1 - 0.18):
            card(t, 'Bush', (x, (low + high) / 2 + 0.03, z), 0.46, 0.46, (0, 90 + chance.uniform(-12, 12), 0), SHADES[1])


def cypress(t, x, z, y, high):
    """As slim as a column, with leaves all around it."""
    t.shape('Wood', x - 0.09, x + 0.09, y, y + high * 0.2, z - 0.09, z + 0.09, STEM)
    rings = round(high / 0.62)
    for ring in range(rings):
        up = (ring + 0.5) / rings
        wide = 0.16 + 0.62 * math.sin(math.pi * min(up * 0.86 + 0.12, 1))**0.8 * (1 - 0.25 * up)
        for i in range(4):
            yaw = 90 * i + 41 * ring
            out = wide * 0.42
            card(t, 'Cypress', (x + out * math.sin(math.radians(yaw)), y + high * (0.10 + 0.88 * up),
                                z + out * math.cos(math.radians(yaw))), wide * 1.5, 1.15,
                 (-12, yaw, 0), ('#A9BFA2', '#8FA98C', '#9DB394')[(ring + i) % 3])
