"""Where the hands that players see of themselves lie on each thing, and how their fingers close around it.

Places are from a thing's grip, in its axes: x right, y up, z to the muzzle."""
from functools import lru_cache

import guns
import hands
import solids
from items import ITEMS
from maths import Turn, add, dot, length, lerp, normal, scale, sub
from parts import Model, flat
from shapes import block

# Where the grip of a held thing lies in the right hand.
GRIP = (-0.026, 0.0, 0.088)
# What isn't held like a gun: where its middle lies in the hand, and how it is turned there. A knife comes out of the fist beside the
# thumb and leans forward; a grenade fills the palm, with its lever below the thumb.
HELD = {
    'Knife': ((-0.036, 0.006, 0.086), Turn.look((-0.10, 0.80, 0.59), (0.0, 0.59, -0.80))),
    'Grenade': ((-0.046, 0.014, 0.086), Turn.euler(0, 190, 0)),
}
# The middle of a palm's skin, as a right hand has it; and that of what a left hand closes around. Both from the wrist.
PALM, HOLLOW = (-0.0195, 0.000, 0.054), (0.030, 0.0, 0.078)

# The left hand at the front of a gun: a place within what it holds, which way its fingers and its thumb's side look, and whether it
# lies below the front or is a fist. By kind, and for guns that are shorter, or have a handle of their own.
BELOW = ((0.62, 0.51, 0.60), (-0.55, -0.26, 0.80))
FIST, AROUND = ((0.42, 0.0, 0.90), (0, 1, 0.05)), ((0.46, -0.28, 0.84), (0.05, 0.95, 0.30))
FRONTS = {
    'Rifle': ((0, 0.070, 0.245), BELOW),
    'Smg': ((0, 0.070, 0.215), BELOW),
    'Sniper': ((0, 0.060, 0.245), BELOW),
    'Shotgun': ((0, 0.060, 0.268), BELOW),
    'Pistol': ((0, -0.016, 0.002), AROUND),
    'P90': ((0, 0.050, 0.125), BELOW),
    'FAMAS': ((0, 0.075, 0.145), BELOW),
    'MP7': ((0, -0.002, 0.157), FIST),
    'Tec9': ((0, 0.000, 0.104), FIST),
}
# How thumbs lie: the ways of their links and of their nail, in the thing's axes, at first and where they come to rest.
THUMBS = {
    BELOW: (((-0.45, 0.62, 0.64), (-0.25, 0.74, 0.62), (-0.05, 0.76, 0.65), (-0.9, 0.3, 0)),
            ((0.45, 0.68, 0.58), (0.80, 0.36, 0.48), (0.90, 0.00, 0.44), (-0.8, 0.6, 0.0))),
    FIST: (((-0.3, 0.7, 0.6), (-0.2, 0.6, 0.8), (-0.1, 0.5, 0.9), (-0.8, 0.6, 0)),
           ((0.10, 0.45, 0.90), (0.35, 0.25, 0.90), (0.60, 0.10, 0.80), (-0.8, 0.6, 0))),
    AROUND: (((-0.35, 0.60, 0.72), (-0.30, 0.35, 0.90), (-0.25, 0.20, 0.95), (-0.9, 0.4, 0)),
             ((0.18, 0.62, 0.76), (0.16, 0.20, 0.96), (0.10, 0.04, 0.99), (-1, 0.3, 0))),
}
# How the left hand works a bolt: it closes over a slide or a handle on the right, with the thumb along the left side, or comes from the
# left to a handle or a catch there.
OVER, BESIDE = ((0.97, -0.05, 0.24), (0.24, 0.05, -0.97)), ((0.30, 0.42, 0.86), (-0.25, 0.90, -0.36))
THUMBS[OVER] = (((0.30, 0.35, -0.88), (0.40, 0.10, -0.90), (0.45, -0.05, -0.88), (-0.6, 0.7, -0.3)),
                ((0.34, -0.25, -0.90), (0.45, -0.55, -0.70), (0.50, -0.62, -0.60), (-0.7, 0.4, -0.4)))
THUMBS[BESIDE] = (((-0.55, 0.75, 0.25), (-0.40, 0.80, 0.40), (-0.20, 0.80, 0.55), (-0.8, 0.2, -0.5)),
                  ((0.00, 0.85, 0.50), (0.35, 0.60, 0.70), (0.50, 0.35, 0.78), (-0.8, 0.4, -0.4)))
# Where that is, by kind or gun, and whether the hand draws the bolt, which otherwise has stayed open. Those with a bolt for each shot
# have no other.
BOLTS = {
    'Rifle': ((0, 0.064, 0.066), BESIDE, False),
    'Smg': ((0, 0.096, 0.200), BESIDE, True),
    'Pistol': ((0, 0.070, -0.040), OVER, True),
    **dict.fromkeys(('AKR', 'AKR12'), ((0, 0.088, 0.060), OVER, True)),
    'FnFal': ((0, 0.092, 0.110), BESIDE, True),
    'MP5': ((0, 0.100, 0.280), BESIDE, True),
    'MP7': ((0, 0.064, 0.040), BESIDE, False),
    'P90': ((0, 0.080, 0.140), BESIDE, True),
    'FAMAS': ((0, 0.100, 0.045), BESIDE, True),
    'Tec9': ((0, 0.068, 0.080), BESIDE, True),
}
# That of the right hand comes around the back of the grip.
RIGHT_THUMB = (((-0.96, 0.16, 0.20), (-0.72, 0.16, 0.68), (-0.45, 0.10, 0.88), (-0.7, 0.7, -0.1)),
               ((-0.80, 0.10, 0.60), (0.10, 0.06, 0.99), (0.25, 0.00, 0.97), (-0.9, 0.4, 0.1)))
# Its forefinger reaches into the guard.
TRIGGER = (2, 9, 40, 46)
# Hands that hold nothing.
LOOSE = {**hands.REST, 0: ((-0.50, 0.55, 0.66), (-0.42, 0.38, 0.82), (-0.46, 0.22, 0.86), (0.5, 0.8, -0.2)),
         1: (3, 26, 30, 20), 2: (1, 32, 34, 22), 3: (-1, 36, 36, 22), 4: (-4, 40, 36, 22)}
WIDE = {**LOOSE, 0: ((-0.62, 0.66, 0.42), (-0.45, 0.62, 0.64), (-0.42, 0.50, 0.75), (0.5, 0.8, -0.2)),
        1: (5, 12, 24, 16), 2: (1, 16, 28, 18), 3: (-2, 18, 30, 18), 4: (-7, 20, 30, 20)}
# Around the knob of a bolt.
KNOB = {**LOOSE, 0: ((-0.70, 0.45, 0.55), (-0.45, 0.10, 0.88), (-0.15, -0.12, 0.98), (-0.6, 0.8, 0)),
        1: (0, 40, 62, 40), 2: (0, 52, 66, 42), 3: (0, 60, 70, 44), 4: (0, 66, 72, 44)}
# The bomb without its small parts. It is held between two palms, with the thumbs on its edges: as a right hand lays them.
BOMB = solids.Solid([block((0.24, 0.05, 0.15), (-0.12, 0, 0.02)), block((0.10, 0.022, 0.085), (-0.16, 0.034, 0.01))])
ON_EDGE = (((-0.05, 0.50, 0.85), (-0.10, 0.40, 0.90), (-0.10, 0.30, 0.95), (0.4, 0.9, 0)),
           ((-0.15, -0.15, 0.97), (-0.15, -0.20, 0.97), (-0.10, -0.25, 0.97), (0.4, 0.9, 0)))
BETWEEN = ((0, -0.16, 0.99), (0, 1, 0))
THUMBS[BETWEEN] = tuple(tuple((-x, y, z) for x, y, z in ways) for ways in ON_EDGE)
# The left hand on the bomb's keys: how it is turned there, and its fingers.
TYPING = Turn.look((0.46, 0.36, 0.81), (0.87, 0.05, -0.48))
POINTING = {0: ((-0.66, 0.28, 0.70), (-0.42, -0.70, 0.58), (-0.08, -0.92, 0.38), (-0.6, 0.8, 0)), 1: (0, 54, 27, 12),
            **dict.fromkeys((2, 3, 4), (0, 80, 90, 50))}


@lru_cache(None)
def model(item):
    made = guns.GUNS[item]()
    return Model(flat(made.body), **{part: (place, flat(shapes)) for part, (place, shapes) in made.parts.items()})


@lru_cache(None)
def solid(item):
    return solids.of_model(model(item), ('Shells',))


def at_grip(thing, thumb):
    """The fingers of the right hand around a thing's grip."""
    lean = hands.LEANS['R']

    def away(place):
        return thing.away(sub(hands.placed('R', place), GRIP))

    def own(ways):
        return tuple(lean.inverse() * normal(way) for way in ways)

    return {0: hands.laid(away, *map(own, thumb)), **{digit: hands.closed(digit, away) for digit in hands.FINGERS}}


@lru_cache(None)
def right(item):
    """The fingers of the right hand around a gun's grip."""
    # The guard around the trigger is thin, and gives way.
    made = model(item)
    thing = solids.Solid([part for part in made.body if part['form'] != 'Block' or min(part['size']) > 0.005])
    return {**at_grip(thing, RIGHT_THUMB), 1: TRIGGER}


@lru_cache(None)
def fist(kind):
    """The fingers of the right hand around a handle, around what is as thick as a grenade, or at the bomb's side."""
    if kind == 'Bomb':
        return at_grip(BOMB, ON_EDGE)
    at, turn = HELD[kind]
    half, long, up = ((0.0125, 0.0160), 0.058, Turn()) if kind == 'Knife' else ((0.031, 0.031), 0.055, Turn.euler(-90, 0, 0))
    rings = [{'centre': (0, 0, z), 'half': half} for z in (-long, long)]
    thing = solids.Solid([{'form': 'Tube', 'rings': rings, 'position': (0, 0, 0), 'angles': up.angles()}])

    def away(place):
        return thing.away(turn.inverse() * sub(hands.placed('R', place), at))

    thumb = {
        'Knife': ((-0.55, 0.70, 0.45), (-0.62, 0.45, 0.64), (-0.62, 0.30, 0.72), (0.3, 0.8, -0.5)),
        'Grenade': ((-0.66, 0.36, 0.56), (-0.84, -0.36, 0.38), (-0.50, -0.42, 0.76), (-0.3, 0.4, -0.9)),
    }[kind]
    open_ = ((-0.80, 0.55, 0.05), (-0.90, 0.20, -0.20), (-0.90, 0.00, 0.00), (-0.3, 0.4, -0.9)) if kind == 'Grenade' else WIDE[0]
    return {0: hands.laid(away, open_, thumb), **{digit: hands.closed(digit, away) for digit in hands.FINGERS}}


def rods_of_right(item):
    """The right hand's fingers as others feel them."""
    for digit, bent in right(item).items():
        joints = [sub(hands.placed('R', place), GRIP) for place in hands.stops(digit, bent)]
        if digit > 1:
            yield from zip(joints, joints[1:], hands.THICK[digit], hands.THICK[digit][1:])


def beside_rod(place, rod):
    start, end, thick, thin = rod
    way = sub(end, start)
    t = max(0, min(1, dot(sub(place, start), way) / dot(way, way)))
    return length(sub(place, lerp(start, end, t))) - (thick + (thin - thick) * t)


@lru_cache(None)
def front(item):
    """The left wrist from the grip, how that hand is turned, and its fingers."""
    inner, ways = FRONTS.get(item) or FRONTS[ITEMS[item][1]]
    thing = solid(item)
    rods = list(rods_of_right(item)) if ways is AROUND else []

    def felt(place):
        return min([thing.away(place)] + [beside_rod(place, rod) for rod in rods])

    return around(felt, inner, ways)


@lru_cache(None)
def beside_bomb():
    """The left wrist from the bomb's grip, how that hand is turned, and its fingers."""
    return around(BOMB.away, (-0.20, 0.014, -0.020), BETWEEN)


def typing(place, fingers):
    """The left wrist from the bomb's grip, with the tip of the forefinger on a place of its upper side."""
    x, y, z = hands.stops(1, fingers[1])[-1]
    return sub(add(place, (0, hands.THICK[1][-1], 0)), TYPING * (-x, y, z))


def bolt_of(item):
    return BOLTS.get(item) or BOLTS.get(ITEMS[item][1])


@lru_cache(None)
def bolt(item):
    """The left wrist at a gun's bolt, how that hand is turned, and its fingers."""
    inner, ways, _ = bolt_of(item)
    return around(solid(item).away, inner, ways)


def around(felt, inner, ways):
    """A left hand whose palm lies on a thing, and closes around it."""
    turn = Turn.look(*ways)
    facing = turn * (1, 0, 0)
    place = sub(inner, scale(facing, 0.07))
    while felt(place) > 0.0005 and dot(sub(inner, place), facing) > 0:
        place = add(place, scale(facing, max(felt(place), 0.0005)))
    wrist = sub(place, turn * (-PALM[0], *PALM[1:]))

    def away(at):
        return felt(add(wrist, turn * (-at[0], *at[1:])))

    def own(links):
        found = [turn.inverse() * normal(way) for way in links]
        return tuple((-x, y, z) for x, y, z in found)

    found = {digit: hands.closed(digit, away) for digit in hands.FINGERS}
    return wrist, turn, {0: hands.laid(away, *map(own, THUMBS[ways])), **found}


@lru_cache(None)
def magazine(item, fixed, held):
    """The left hand's fingers around a magazine: `held` says where its palm is, and which way its fingers and its thumb look."""
    _, shapes = model(item).parts['Magazine1']
    thing = solids.Solid([{**shape, 'position': add(shape.get('position') or (0, 0, 0), fixed)} for shape in shapes])
    middle, fingers, thumb = held
    turn = Turn.look(fingers, thumb)
    wrist = sub(middle, turn * HOLLOW)

    def away(at):
        return thing.away(add(wrist, turn * (-at[0], *at[1:])))

    found = {digit: hands.closed(digit, away) for digit in hands.FINGERS}
    return {0: hands.laid(away, WIDE[0], ((-0.50, 0.60, 0.62), (-0.20, 0.35, 0.91), (0.00, 0.10, 0.99), (-0.6, 0.8, -0.1))), **found}
