"""Fingers: their bones, and how they close around things.

Places are those of a right hand: from the wrist, x to its back, y to the thumb and z along the fingers. A left hand is its mirror
image."""
from maths import Turn, add, cross, lerp
from rig import name

THUMB, FINGERS = 0, (1, 2, 3, 4)
# From where each digit starts, and how long its three links are.
DIGITS = {
    0: ((-0.0130, 0.0190, 0.0180), (0.0460, 0.0340, 0.0235)),
    1: ((0.0020, 0.0285, 0.0880), (0.0410, 0.0250, 0.0180)),
    2: ((0.0045, 0.0090, 0.0915), (0.0450, 0.0285, 0.0190)),
    3: ((0.0025, -0.0105, 0.0870), (0.0415, 0.0265, 0.0190)),
    4: ((-0.0020, -0.0280, 0.0790), (0.0320, 0.0195, 0.0165)),
}
# A palm that lies on a pistol's grip leans down from the wrist, as the grip leans back, and lies a little behind it.
LEANS = {'R': Turn.euler(9, 8, 0), 'L': Turn()}
SHIFTS = {'R': (-0.018, 0.017, 0.008), 'L': (0, 0, 0)}
# A thumb is told by the ways of its links, and which way its nail looks; fingers by how far they are spread to the thumb's side and
# bent at each joint, in degrees. So they are when the skin is made around them: half bent, and far enough apart that it doesn't grow
# together between them.
REST = {
    0: ((-0.45, 0.58, 0.68), (-0.40, 0.42, 0.82), (-0.46, 0.30, 0.84), (0.5, 0.8, -0.2)),
    1: (14, 18, 26, 16),
    2: (3, 20, 28, 18),
    3: (-8, 22, 28, 18),
    4: (-20, 24, 28, 18),
}


# Around the front of a rifle. So the left hands of others always are, whose fingers don't move.
HOLDING = {
    0: ((-0.65, 0.55, 0.50), (-0.50, 0.32, 0.75), (-0.25, 0.20, 0.85), (-0.9, 0.3, -0.2)),
    1: (0, 30, 46, 36), 2: (0, 43, 52, 40), 3: (0, 47, 56, 42), 4: (0, 52, 62, 42)
}
# So far up the upper arm the sleeves that players see of themselves reach. More of the left one would come into view beside the hand that
# holds a weapon's front.
SLEEVES = {'L': 0.35, 'R': 0.95}


def bone(side, digit, link):
    return name('Digit%d%d' % (digit, link), side)


def links(digit, bent):
    """How the links of a digit are turned."""
    if digit == THUMB:
        *ways, nail = bent
        return [Turn.look(way, cross(way, nail)) for way in ways]
    spread, *joints = bent
    turn, found = Turn.euler(-spread, 0, 0), []
    for angle in joints:
        turn = turn * Turn.euler(0, -angle, 0)
        found.append(turn)
    return found


def stops(digit, bent):
    """Its joints and its tip."""
    at, lengths = DIGITS[digit]
    found = [at]
    for turn, long in zip(links(digit, bent), lengths):
        found.append(add(found[-1], turn * (0, 0, long)))
    return found


def mirrored(turn, side):
    return turn if side == 'R' else Turn(turn.x, -turn.y, -turn.z, turn.w)


def locals_of(side, hand):
    """By bone, how each link is turned from the one before it."""
    found = {}
    for digit, bent in hand.items():
        last = LEANS[side].inverse()
        for link, turn in enumerate(links(digit, bent)):
            found[bone(side, digit, link)] = mirrored(last.inverse() * turn, side)
            last = turn
    return found


def placed(side, place):
    """A place of a right hand that doesn't lean, in the axes of the hand's bone."""
    x, y, z = add(LEANS[side] * place, SHIFTS[side])
    return (x, y, z) if side == 'R' else (-x, y, z)


def bones(side):
    """As a rig lists them, below the hand."""
    turned = locals_of(side, REST)
    for digit, (at, lengths) in DIGITS.items():
        for link in range(3):
            yield {
                'name': bone(side, digit, link), 'parent': bone(side, digit, link - 1) if link else name('Hand', side),
                'position': (0, 0, lengths[link - 1]) if link else placed(side, at),
                'angles': turned[bone(side, digit, link)].angles()
            }


def mixed(one, other, share):
    """Between two ways to hold the fingers."""
    return {
        digit: tuple(lerp(a, b, share) for a, b in zip(one[digit], other[digit])) if digit == THUMB else
        lerp(one[digit], other[digit], share)
        for digit in one
    }


# Half the thickness of each digit at its knuckle, its joints and its tip.
THICK = {
    0: (0.0125, 0.0112, 0.0102, 0.0084), 1: (0.0106, 0.0095, 0.0086, 0.0074), 2: (0.0108, 0.0097, 0.0088, 0.0075),
    3: (0.0104, 0.0093, 0.0084, 0.0072), 4: (0.0094, 0.0083, 0.0075, 0.0066)
}
# From where fingers begin to close, and how far they can.
OPEN, SHUT = (0, 2, 4, 4), (0, 88, 104, 66)
STEPS = 16


def depth(digit, bent, away, first=0):
    """How far a digit is from a thing; negative when it sinks in."""
    joints, thick, least = stops(digit, bent), THICK[digit], 1.0
    for link in range(first, 3):
        for t in (0.35, 0.7, 1.0):
            place = lerp(joints[link], joints[link + 1], t)
            least = min(least, away(place) - (thick[link] * (1 - t) + thick[link + 1] * t) * 0.94)
    return least


def closed(digit, away):
    """Bends each joint until the finger lies on the thing. What has begun inside of it may only get out."""
    bent, moving = OPEN, [1, 2, 3]
    deep = depth(digit, bent, away)
    for _ in range(STEPS):
        for joint in list(moving):
            trial = tuple(a + (SHUT[k] - OPEN[k]) / STEPS if k == joint else a for k, a in enumerate(bent))
            now = depth(digit, trial, away, joint - 1)
            if now < 0 and now < deep - 0.0001:
                moving.remove(joint)
            else:
                bent, deep = trial, min(now, 0)
    return bent


def laid(away, start, end):
    """A thumb on its way from one pose to another: each link goes as far as it gets, from the first to the last."""
    bent = list(start[:3])
    for link in range(3):
        deep = depth(THUMB, (*bent, end[3]), away, link)
        for step in range(1, STEPS + 1):
            # Those after it come along.
            share = step / STEPS
            trial = bent[:link] + [lerp(a, b, share) for a, b in zip(start[link:3], end[link:3])]
            now = depth(THUMB, (*trial, end[3]), away, link)
            if now < 0 and now < deep - 0.0001:
                break
            bent, deep = trial, min(now, 0)
    return (*bent, end[3])
