"""Knives that spin and flip in the hand while they are looked at."""
import grips
import hands
from maths import Turn, add, cross, lerp, normal, sub
from pose import between

# So many keys has a flip: what spins is quick.
FINE = 150
# While a knife is looked at: how far the hand has opened, by the part of the time that has passed.
OPENING = {
    'KnifeKarambit': ((0.10, 0.0), (0.16, 1.0), (0.52, 1.0), (0.58, 0.0)),
    'KnifeButterfly': ((0.10, 0.0), (0.15, 0.6), (0.36, 0.6), (0.42, 0.0), (0.60, 0.0), (0.65, 0.6), (0.82, 0.6), (0.88, 0.0)),
}
# The ring at the end of a karambit, and the bolt on which the halves of a butterfly turn, along the knife.
RING, BOLT = (0, 0, -0.080), (0, 0, 0.053)
# How far the ring is on the forefinger, and how far it has spun there, in degrees.
ON_FINGER = ((0.12, 0.0), (0.18, 1.0), (0.51, 1.0), (0.57, 0.0))
SPUN = ((0.15, 0.0), (0.54, 1080.0))
# How far the blade has swung out of the half that the hand holds, and the other half from the blade.
SWUNG = ((0.13, 0.0), (0.22, -180.0), (0.28, -180.0), (0.37, 0.0), (0.63, 0.0), (0.82, -360.0))
FOLDED = ((0.15, 0.0), (0.25, 180.0), (0.29, 180.0), (0.39, 0.0), (0.64, 0.0), (0.72, 170.0), (0.76, 170.0), (0.85, 0.0))


def about(pivot, turn, place):
    """How far something at a place moves when it turns about a pivot."""
    return sub(add(pivot, turn * sub(place, pivot)), place)


def karambit(t):
    """Where the knife's middle is in the hand, how it is turned there, and how its parts are moved and turned."""
    at, held = grips.HELD['Knife']
    knuckle, joint = (hands.placed('R', place) for place in hands.stops(1, grips.WIDE[1])[:2])
    finger = normal(sub(joint, knuckle))
    up = cross((0, 1, 0), finger)
    spinning = Turn.about(finger, between(SPUN, t)) * Turn.look(cross(finger, up), up)
    share = between(ON_FINGER, t)
    turn = held.toward(spinning, share)
    ring = lerp(add(at, held * RING), lerp(knuckle, joint, 0.8), share)
    return sub(ring, turn * RING), turn, {}


def butterfly(t):
    at, held = grips.HELD['Knife']
    turn, other = Turn.euler(between(SWUNG, t), 0, 0), Turn.euler(between(FOLDED, t), 0, 0)
    back = turn.inverse()
    return add(at, held * about(BOLT, turn, (0, 0, 0))), held * turn, {
        'Handle1': (about(BOLT, back, (0, 0, 0)), back), 'Handle2': (about(BOLT, other, (0, 0, 0)), other)
    }


FLIPS = {'KnifeKarambit': karambit, 'KnifeButterfly': butterfly}


def flip(item):
    """Over the time: how the knife lies in the hand, and by part its keys, as those of other weapons."""
    steps = [(i / FINE, *FLIPS[item](i / FINE)) for i in range(FINE + 1)]
    parts = {name: [(t, moved[name][0], moved[name][1].angles()) for t, _, _, moved in steps] for name in steps[0][3]}
    return [(place, turn) for _, place, turn, _ in steps], parts
