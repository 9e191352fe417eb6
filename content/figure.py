"""Solids that bodies, clothes and gear are made of. Places are those of the rig at rest."""
import math

from maths import Turn, add, length, lerp, scale, sub
from rig import places
from shapes import block, limb, tube


def at(bone):
    return places[bone][1]


def flesh(keys, colour, up=(0, 0, -1), sides=10, square=0.0, step=0.066, pattern=None, last=None, capped=None):
    """A tube through keys (centre, half width, half depth, shares of bones[, how much cloth gathers there]), with rings between
    them so that it bends softly."""
    rings, gathers = [], []
    for i, (a, b) in enumerate(zip(keys, keys[1:])):
        gathered = [key[4] if len(key) > 4 else 0 for key in (a, b)]
        count = max(1, round(length(sub(b[0], a[0])) / step))
        for k in range(count + (i + 2 == len(keys))):
            t = k / count
            shares = {bone: a[3].get(bone, 0) * (1 - t) + b[3].get(bone, 0) * t for bone in {**a[3], **b[3]}}
            (first, one), *other = sorted(shares.items(), key=lambda item: -item[1])[:2]
            rest = ((other[0][0], other[0][1] / (one + other[0][1])), ) if other and other[0][1] > 0.01 else ((), )
            rings.append((lerp(a[0], b[0], t), a[1] + (b[1] - a[1]) * t, a[2] + (b[2] - a[2]) * t, first, *rest[0]))
            gathers.append(gathered[0] * (1 - t) + gathered[1] * t)
    made = limb(rings, colour, up, sides, square, last)
    for ring, gather in zip(made['rings'], gathers):
        # A full 1 is skin to the shader: see characters.woven.
        ring['gather'] = min(gather, 0.95) or None
    # The ends of long parts lie within others.
    return {**made, 'pattern': pattern, 'capped': False if capped is None and len(rings) > 5 else capped}


def stack(rings, colour, up=(0, 0, -1), sides=12, square=0.0, last=None, pattern=None):
    """Level rings above each other, wherever their centres are."""
    turn = Turn.look((0, 1, 0), up)
    made = [{'centre': turn.inverse() * centre, 'half': (across, deep), 'bone': bone} for centre, across, deep,
            bone in rings]
    return {'form': 'Tube', 'rings': made, 'position': (0, 0, 0), 'angles': turn.angles(), 'colour': colour,
            'sides': sides, 'square': square or None, 'lastLevel': last, 'pattern': pattern}


def ball(centre, radius, colour, bone, last=None, sides=8, along=(0, 1, 0)):
    """What fills a joint, however it bends."""
    rings = [(add(centre, scale(along, radius * math.sin(a))), radius * math.cos(a), radius * math.cos(a), bone)
             for a in (-1.5, -0.75, 0, 0.75, 1.5)]
    return {**limb(rings, colour, (0, 0, -1), sides, last=last), 'capped': False}


def dome(centre, out, along, half, high, colour, bone, last=None, sides=8, square=0.35):
    """A shell that bulges outward, such as a pad on a joint; `along` is the direction of its second half."""
    way = Turn.look(out, along)
    rings = [(-high, 1.0), (high * 0.1, 0.98), (high * 0.62, 0.78), (high * 0.92, 0.45), (high, 0.12)]
    if sides < 8:
        rings = [rings[0], rings[1], (high, 0.60)]
    return tube([(z, half[0] * share, half[1] * share) for z, share in rings], centre, colour, way.angles(), sides,
                square, last=last, bone=bone)


def ridge(path, colour, bone, sides=6, square=0.0, last=None, mirrored=False):
    """Across a face: places from one side to the other, each with how deep and how high it is there."""
    if mirrored:
        path = [((-x, y, z), deep, high) for (x, y, z), deep, high in reversed(path[1:])] + path
    # Its ends are too small to see, or lie within other parts.
    return {**limb([(*place, bone) for place in path], colour, (0, 1, 0), sides, square, last), 'capped': False}


def box(size, centre, colour, bone, angles=(0, 0, 0), bevel=0.008, last=1, pattern=None):
    """What is thin or short is seen from near only, and needs no round edges."""
    thinnest, middle, _ = sorted(size)
    if middle < 0.045:
        last = min(last, 0)
    if thinnest < 0.027 or middle < 0.050:
        bevel = 0
    return block(size, centre, colour, bevel, angles, bone, pattern, last)
