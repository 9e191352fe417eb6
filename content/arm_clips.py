"""What hands do with the things they hold, seen from outside (Tps) and through the holder's eyes (Fps).

Each kind of thing has a place in front of the chest; actions move it from there, and the hands follow it."""
import math
import os

import files
import flips
import grips
import hands
from grips import GRIP, HOLLOW
from items import GUN_KINDS, ITEMS
from maths import Turn, add, cross, dot, lerp, normal, scale, sub
from pose import Pose, clip, flowing, smooth
from rig import SIDES, name, places

ARMS = [name(b, s) for s, _ in SIDES for b in ('Clavicle', 'UpperArm', 'Forearm', 'Hand')]
CHEST = places[name('Spine2')][1]
# Through the holder's eyes, fingers bend as well.
DIGITS = [hands.bone(s, digit, link) for s, _ in SIDES for digit in hands.DIGITS for link in range(3)]
# How the left hand stands when it holds nothing.
FREE = Turn.euler(-8, 28, 0)
# So far a wrist bends without looking broken.
BENT = 35
# Where the left hand holds something at a gun: the middle of its palm from the grip, and which way its fingers and its thumb point,
# in the gun's axes.
BELOW = ((0.75, 0.30, 0.55), (-0.3, 1, 0))
ABOVE = ((1, -0.2, 0.1), (0.1, 0, -1))
# The magazines: where the hand holds each, where it is fixed, and which way it comes out. By kind, and for guns that have theirs
# elsewhere.
MAGAZINES = {
    'Rifle': (((0, -0.100, 0.135), *BELOW), (0, 0.036, 0.114), (0, -1, 0.1)),
    'Smg': (((0, -0.110, 0.112), *BELOW), (0, 0.030, 0.114), (0, -1, 0)),
    'Sniper': (((0, -0.030, 0.115), *BELOW), (0, 0.036, 0.125), (0, -1, 0)),
    'Pistol': (((0, -0.090, -0.030), *BELOW), (0, -0.030, -0.022), (0, -1, -0.25)),
    'Tec9': (((0, -0.070, 0.100), *BELOW), (0, 0.028, 0.104), (0, -1, 0)),
    'MP7': (((0, -0.115, -0.020), *BELOW), (0, -0.020, -0.010), (0, -1, -0.1)),
    'FAMAS': (((0, -0.055, -0.150), *BELOW), (0, 0.020, -0.140), (0, -1, 0)),
    'P90': (((-0.010, 0.112, -0.170), *ABOVE), (0, 0.104, -0.030), (-0.6, 0.8, 0)),
}
# So far bolts and slides are drawn.
DRAWN = (0, 0, -0.045)
# While a shot is fired: how far they are, by the part of it that has passed. At shotguns the left hand goes along.
PUMPED = ((0, 0.0), (0.25, 1.0), (0.8, 0.0), (1, 0.0))
# Where cartridges of shotguns go in.
PORT = ((0, -0.005, 0.12), *BELOW)

# So far fighters lean into their weapon: in degrees, about the shoulders. The client turns the chest until the weapon points
# where they aim.
LEAN = Turn.euler(-9, 0, 0)
SHOULDERS = (0, 0.15, 0)

# Place of the grip from the chest, and its angles, outside and through the eyes. Where the left hand rests that holds nothing.
KINDS = {
    'Rifle': dict(Tps=((0.112, 0.130, 0.300), (2, -4, 0)),
                  Fps=((0.108, 0.093, 0.26), (-1, -0.5, -4))),
    'Smg': dict(Tps=((0.110, 0.128, 0.300), (2, -4, 0)),
                Fps=((0.108, 0.093, 0.28), (-1, -0.5, -4))),
    'Sniper': dict(Tps=((0.112, 0.130, 0.295), (2, -5, 0)),
                   Fps=((0.108, 0.070, 0.25), (-1.5, -1, -4))),
    'Shotgun': dict(Tps=((0.112, 0.130, 0.300), (2, -4, 0)),
                    Fps=((0.108, 0.093, 0.26), (-1, -0.5, -4))),
    'Pistol': dict(Tps=((0.05, 0.14, 0.46), (0, 0, 0)),
                   Fps=((0.112, 0.122, 0.490), (-1.5, -3, -3))),
    'Knife': dict(Tps=((0.17, 0.0, 0.34), (-12, -25, 0)),
                  Fps=((0.168, 0.104, 0.42), (-4, -40, 2)),
                  rest=(-0.20, -0.10, 0.28)),
    'Grenade': dict(Tps=((0.17, 0.02, 0.32), (-10, -10, 0)),
                    Fps=((0.155, 0.130, 0.41), (-8, -16, 6)),
                    rest=(-0.17, 0.05, 0.33)),
    'Bomb': dict(Tps=((0.12, -0.02, 0.30), (0, 0, 0)),
                 Fps=((0.12, 0.175, 0.42), (-22, 0, 0))),
}


# A hand that has nothing to do isn't in its owner's sight.
LOWERED = (-0.20, -0.12, 0.27)


# Where the eye is, from the chest, by kind or gun. Guns are near to it: their stocks lie beside it, out of sight. Scopes need room.
EYE = (-0.01, 0.27, -0.13)
EYES = {
    **dict.fromkeys(('Rifle', 'Smg', 'Shotgun'), (-0.01, 0.287, -0.120)),
    'Sniper': (-0.01, 0.297, -0.145), 'M110': (-0.01, 0.334, -0.145), 'P90': (-0.01, 0.287, -0.185),
    'Pistol': (-0.01, 0.275, 0.015), 'Knife': (-0.01, 0.28, -0.02)
}
# With the classic view it is farther back, and sees more of the arms.
CLASSIC = (0, 0, -0.07)
# Upward from the lower edge of the picture, which is 45 degrees high. Arms leave it there.
EDGE = (0, math.cos(math.radians(22.5)), math.sin(math.radians(22.5)))


def stand(kind, view, by, angles):
    """Where the grip is, from the chest, and how the thing lies, when it is moved and turned from its usual place."""
    base, base_angles = KINDS[kind][view]
    at, thing = add(base, by), Turn.euler(*base_angles) * Turn.euler(*angles)
    return (add(SHOULDERS, LEAN * sub(at, SHOULDERS)), LEAN * thing) if view == 'Tps' else (at, thing)


def sleeve_ends_in_sight(pose, eye):
    """Whether the open end of the left sleeve comes over the lower edge of the picture, or nearly."""
    shoulder, elbow = (pose.world(name(bone, 'L'))[0] for bone in ('UpperArm', 'Forearm'))
    leans = dot(EDGE, normal(sub(shoulder, elbow)))
    high = dot(EDGE, sub(lerp(elbow, shoulder, hands.SLEEVES['L']), eye))
    return high + 0.057 * math.sqrt(1 - leans * leans) > -0.010


def hold(kind, view, by=(0, 0, 0), angles=(0, 0, 0), left=None, free=0.0, turned=FREE, gun=None, drawn=0.0, fingers=grips.LOOSE,
         right=None, let_go=0.0):
    """The arms with the thing moved and turned from its usual place. The left hand holds it, or is as `free` as 0 to 1
    and then at `left`, from the chest, turned so and with its fingers bent so. It has `drawn` a slide so far, from 0 to 1.
    The right hand holds the grip unless `right` says where it is at the thing, and how turned, or it has `let_go`."""
    data = KINDS[kind]
    at, thing = stand(kind, view, by, angles)
    at = add(CHEST, at)
    pose = Pose()
    wrist, right_turn = (add(at, thing * right[0]), thing * right[1]) if right else (sub(at, thing * GRIP), thing)
    outward = {'R': (0.42, -1.0, -0.25), 'L': (-0.40, -1.0, -0.1)}
    if view == 'Fps':
        # Beside something wide, elbows that stand out would bend the wrists sideways.
        aside = 0.3 if kind == 'Bomb' else 0.9
        outward = {'R': (aside, -0.9, -0.2), 'L': (-aside, -0.9, -0.1)}
    pose.reach(name('UpperArm', 'R'), name('Forearm', 'R'), name('Hand', 'R'), wrist, outward['R'])
    pose.face(name('Hand', 'R'), right_turn)

    rest = add(CHEST, LOWERED if view == 'Fps' else data.get('rest', (-0.18, -0.05, 0.28)))
    both = kind in GUN_KINDS or kind == 'Bomb'
    if both:
        wrist, own_turn, around = grips.front(gun) if kind in GUN_KINDS else grips.beside_bomb()
        held, held_turn = add(at, thing * add(wrist, scale(DRAWN, drawn))), thing * own_turn
        fingers = hands.mixed(around, fingers, free)
    else:
        held, held_turn = rest, FREE
    goal = add(CHEST, left) if left else rest
    place, turn = lerp(held, goal, free), held_turn.toward(turned, free)
    palm = add(place, turn * HOLLOW)

    def reach(wrist, low):
        """The left shoulder comes forward with its hand. For the eye it sinks, too: from 1 on the arm comes from below."""
        pose.local[name('Clavicle', 'L')] = Turn.euler(0, 30 * (1 - free) if both else 0, 62 * low if view == 'Fps' and both else 0)
        pose.reach(name('UpperArm', 'L'), name('Forearm', 'L'), name('Hand', 'L'), wrist,
                   lerp(outward['L'], (-0.25, -1.0, 0.05), min(low, 1)))

    # So it is while the hand is free; otherwise it sinks as far as it takes to keep the sleeve's end out of sight.
    low, lowest = free, 1.5
    reach(place, low)
    if view == 'Fps' and both:
        eye = add(add(CHEST, EYES.get(gun) or EYES.get(kind, EYE)), CLASSIC)
        if sleeve_ends_in_sight(pose, eye):
            for _ in range(7):
                middle = (low + lowest) / 2
                reach(place, middle)
                low, lowest = (middle, lowest) if sleeve_ends_in_sight(pose, eye) else (low, middle)
            low = lowest
            reach(place, low)
    for _ in range(3 if view == 'Fps' and free else 0):
        # What the palm holds stays where it is; the wrist gives way.
        along, ahead = pose.world(name('Forearm', 'L'))[1] * (0, 0, 1), turn * (0, 0, 1)
        over = (math.degrees(math.acos(max(-1, min(1, dot(along, ahead))))) - BENT) * free
        if over <= 0:
            break
        turn = Turn.about(cross(ahead, along), over) * turn
        reach(sub(palm, turn * HOLLOW), low)
    pose.face(name('Hand', 'L'), turn)
    if view == 'Fps':
        pose.local.update(hands.locals_of('L', fingers))
        around = grips.right(gun) if kind in GUN_KINDS else grips.fist(kind)
        pose.local.update(hands.locals_of('R', hands.mixed(around, grips.KNOB, right[2]) if right else
                                             hands.mixed(around, grips.WIDE, let_go)))
    return pose


def grasp(kind, view, move, turn, held, by=(0, 0, 0)):
    """The left wrist from the chest, and how that hand is turned, when it holds something at a gun that is moved and turned so."""
    place, fingers, thumb = held
    at, gun = stand(kind, view, move, turn)
    hand = gun * Turn.look(fingers, thumb)
    return sub(add(at, gun * add(place, by)), hand * HOLLOW), hand


def on_way(stops, time):
    """Between stops, which are (time, (place, turn))."""
    for (t0, (a, turn)), (t1, (b, other)) in zip(stops, stops[1:]):
        if time <= t1:
            share = smooth(max(0, (time - t0) / (t1 - t0)))
            return lerp(a, b, share), turn.toward(other, share)
    return stops[-1][1]


# Where it usually is, or as it usually lies.
O = (0, 0, 0)


def action(kind, view, course, hand=((0, 0, O), ), gun=None, drawn=((0, 0.0), ), right=None, fingers=grips.LOOSE,
           let_go=((0, 0.0), )):
    """From keys over 0 to 1: how the thing moves and turns; how free the left hand is, and where it then is."""
    moves, turns = [(t, move) for t, move, _ in course], [(t, turn) for t, _, turn in course]
    free, where = [(t, share) for t, share, _ in hand], [(t, place) for t, _, place in hand]

    def at(t):
        return hold(kind,
                    view,
                    flowing(moves, t),
                    flowing(turns, t),
                    flowing(where, t),
                    flowing(free, t),
                    gun=gun,
                    drawn=flowing(drawn, t),
                    right=right and right(t),
                    fingers=fingers,
                    let_go=flowing(let_go, t))

    return at


# While a shot of a rifle with a bolt is fired: how far the bolt is turned up, in degrees, and drawn.
TURNED, PULLED = ((0.45, 0.0), (0.5, 50.0), (0.7, 50.0), (0.76, 0.0)), ((0.5, 0.0), (0.6, -0.075), (0.7, 0.0))
# Where it is fixed, and its knob from there; and how the hand lies that works it, with the knob in its fingers.
LOCK, ARM = (0.010, 0.084, -0.060), (0.041, -0.026, 0.0)
REACH, PINCH = Turn.euler(4, -38, 28), (-0.032, 0.016, 0.106)


def at_bolt(t):
    """The right hand leaves the grip, works the bolt and comes back: its wrist from the grip, how it is turned, and how far it is there."""
    share = flowing([(0.35, 0.0), (0.44, 1.0), (0.77, 1.0), (0.90, 0.0)], t)
    knob = add(add(LOCK, (0, 0, flowing(PULLED, t))), Turn.euler(0, 0, flowing(TURNED, t)) * ARM)
    wrist = lerp(scale(GRIP, -1), sub(knob, REACH * PINCH), share)
    # Around the stock, not through it.
    return add(wrist, (0.030 * math.sin(math.pi * share), 0, 0)), Turn().toward(REACH, share), share


# How far others see a gun moved and turned while it is reloaded. Its holder sees it beside the middle of the picture, with its lower
# side towards the eye: where it then is, from the chest, and how it is turned, by kind or gun. So the right hand doesn't hide where
# the magazine goes in, and its arm is beside the stock, not in it.
OPEN = (-0.02, -0.02, -0.03), (-16, 8, -26)
SHOWN = {
    'Rifle': ((0.080, 0.190, 0.395), (-27, -8, -46)),
    'Pistol': ((0.060, 0.205, 0.500), (-24, -16, -62)),
    'P90': ((0.085, 0.112, 0.430), (-14, 4, 56)),
    'FAMAS': ((0.060, 0.220, 0.500), (-16, 8, -58)),
    'MP7': ((0.055, 0.230, 0.410), (-28, 12, -40)),
}
# Where the left hand fetches what goes in.
POUCH = {'Tps': (-0.16, -0.30, 0.16), 'Fps': (-0.14, -0.20, 0.26)}
# Shares of the time in which the old magazine is drawn out, is let go and has fallen out of sight, and in which the new one is seen, and
# is in.
OUT, DROPPED, GONE, SEEN, IN = 0.125, 0.175, 0.30, 0.33, 0.53
# Then the hand is at the bolt, and lets it go.
DRAW, LET_GO = 0.735, 0.80


def opened(kind, view, gun=None):
    """How far a gun is moved and turned while it is reloaded."""
    if view == 'Tps':
        return OPEN
    place, turned = SHOWN.get(gun) or SHOWN.get(kind) or SHOWN['Rifle']
    return sub(place, KINDS[kind][view][0]), turned


def falls_out(kind, gun):
    """Whether the old magazine slides out of the grip by itself. All others are drawn."""
    return kind == 'Pistol' and gun not in MAGAZINES


def reload(kind, view, gun=None):
    """The left hand draws the old magazine and lets it fall, brings a new one, pushes it home, and works the bolt."""
    held, fixed, out = MAGAZINES.get(gun) or MAGAZINES[kind]
    moved, turned = opened(kind, view, gun)
    pouch = POUCH[view]
    bolt = grips.bolt(gun) if gun and grips.bolt_of(gun) else None
    # Where no bolt is drawn, the gun is already on its way down.
    lean, near = math.copysign(1, turned[2]), scale(moved, 0.55 if bolt else 0.30)
    drawn = DRAWN if bolt and grips.bolt_of(gun)[2] else O
    # The hand goes around the gun to the bolt and back, not through it.
    over, aside, lower = -10 * lean, (-0.04, 0, 0), O
    if bolt and grips.bolt_of(gun)[1] is grips.OVER:
        # The gun lies down towards the hand, which comes from below: so it doesn't hide the gun.
        over, aside, near = 66, (-0.10, 0.045, 0), add(near, (0.020, -0.045, 0.025))
        lower = (0, -0.075, -0.03)

    def beyond(x, y, z, tilt, yaw, roll):
        return add(moved, (x, y, z)), add(turned, (tilt, yaw, roll * lean))

    # Time, how the gun is moved, and how it is turned. It never hangs in the air: it sinks and leans while the hand is away.
    course = [
        (0, O, O),
        (0.10, *beyond(0, 0.004, 0, 2, 0, 3)),
        # It gives way to the hand that draws the magazine, and comes back when that is out.
        (OUT + 0.015, *beyond(0.001, -0.007, -0.002, 4, 0, -2)),
        (DROPPED, *beyond(0.003, 0.012, 0.004, -6, -2, 7)),
        (0.22, *beyond(0.002, -0.008, 0, 3, 1, -3)),
        (0.33, *beyond(0.016, -0.030, -0.018, 10, 5, -18)),
        (0.42, *beyond(0.008, -0.014, -0.010, 2, 3, -7)),
        (0.47, *beyond(0.002, -0.002, -0.002, -2, 1, 3)),
        # The new one gets a push, which the whole gun takes.
        (0.52, *beyond(0, -0.006, 0, 2, 0, 0)),
        (0.55, *beyond(-0.004, 0.026, 0.003, -11, -2, 7)),
        (0.58, *beyond(0.002, 0.002, -0.002, 1, 0, -2)),
        (0.62, *beyond(0.004, -0.002, -0.004, 2, 0, -3)),
        # So does the bolt that is drawn and goes home.
        (0.715, near, (-9, 5, over)),
        (LET_GO - 0.012, add(near, (0.002, -0.003, -0.014)), (-13, 6, over * 0.9)),
        (LET_GO + 0.025, add(near, (-0.002, -0.005, 0.018)), (-3, 3, over * 0.8)),
        (0.92, (0.002, -0.006, -0.004), (1.8, -0.4, 2)),
        (1, O, O)
    ]
    moves, turns = [(t, move) for t, move, _ in course], [(t, turn) for t, _, turn in course]
    free = [(0.015, 0.0), (0.105, 1.0), *([(0.87, 1.0), (0.955, 0.0)] if bolt else [(0.60, 1.0), (0.76, 0.0)])]
    around = grips.magazine(gun, fixed, held) if view == 'Fps' else grips.LOOSE
    # Fingers open to let go, and close around what they take.
    closing = [(0.06, 0.0), (0.115, 1.0), (DROPPED - 0.01, 1.0), (DROPPED + 0.025, 0.0), (0.26, 0.0), (0.32, 1.0), (0.575, 1.0),
               (0.61, 0.0)]
    working = [(0.64, 0.0), (0.715, 1.0), (LET_GO - 0.005, 1.0), (LET_GO + 0.03, 0.0)]

    def at(t):
        move, turn = flowing(moves, t), flowing(turns, t)

        def hand(by=O):
            return grasp(kind, view, move, turn, held, by)

        beside = hand(scale(out, 0.09))
        drawing = [(0.105, hand()), (OUT, hand()), (DROPPED, hand(scale(out, 0.060)))]
        if falls_out(kind, gun):
            drawing = [(0.105, (lerp(beside[0], pouch, 0.5), FREE))]
        stops = [*drawing, (0.25, (pouch, FREE)), (0.31, (pouch, beside[1])), (0.43, beside), (0.475, hand(scale(out, 0.055))),
                 (IN, hand()), (0.58, hand()), (0.62, hand(scale(out, 0.04)))]
        fingers = hands.mixed(grips.WIDE, around, flowing(closing, t))
        if bolt:
            place, gun_turn = stand(kind, view, move, turn)

            def there(by, seen=O):
                return add(add(place, seen), gun_turn * add(bolt[0], by)), gun_turn * bolt[1]

            # It comes back to the front from below.
            wrist, front_turn, _ = grips.front(gun)
            below = add(place, gun_turn * add(wrist, (-0.035, -0.075, -0.02))), gun_turn * front_turn
            stops += [(0.670, there(aside, lower)), (0.715, there(O)), (DRAW, there(O)), (LET_GO - 0.012, there(drawn)),
                      (LET_GO + 0.010, there(add(drawn, (-0.015, 0.015, -0.01)))), (LET_GO + 0.050, there(add(drawn, aside))),
                      (0.895, below)]
            if t > 0.62:
                fingers = hands.mixed(grips.WIDE if t < LET_GO - 0.01 else grips.LOOSE, bolt[2], flowing(working, t))
        goal, hand_turn = on_way(stops, t)
        return hold(kind, view, move, turn, goal, flowing(free, t), hand_turn, gun, fingers=fingers)

    return 2.2, False, at


def insert(kind, view, gun=None):
    """One cartridge, from the pouch into the gun."""
    moved, turned = opened(kind, view)
    pouch = POUCH[view]
    free = [(0, 0.7), (0.15, 1.0), (0.85, 1.0), (1, 0.7)]
    # The gun gives way to each push.
    moves = [(0, moved), (0.34, add(moved, (0.003, -0.008, -0.003))), (0.60, moved), (0.70, add(moved, (-0.002, 0.010, 0.002))),
             (1, moved)]
    turns = [(0, turned), (0.34, add(turned, (2, 0, -3))), (0.60, turned), (0.70, add(turned, (-4, 0, 2))), (1, turned)]

    def at(t):
        move, lie = flowing(moves, t), flowing(turns, t)
        port, turn = grasp(kind, view, move, lie, PORT)
        stops = [(0, (port, turn)), (0.34, (pouch, turn)), (0.40, (pouch, turn)), (0.66, (port, turn)),
                 (0.8, (add(port, (0.01, 0.02, 0.02)), turn)), (1, (port, turn))]
        return hold(kind, view, move, lie, on_way(stops, t)[0], flowing(free, t), turn, gun, fingers=grips.KNOB)

    return 0.6, False, at


def idle(kind, view, gun=None):
    """Breathing."""

    def at(t):
        wave, late = math.sin(t * 2 * math.pi), math.sin(t * 2 * math.pi - 0.9)
        return hold(kind, view, (0.0012 * late, 0.004 * wave, 0), (0.7 * late, 0.25 * wave, 0.4 * late), gun=gun)

    return at


# How far a shot throws a gun back, and up in degrees.
KICKS = {'Pistol': (0.034, -11), 'Sniper': (0.075, -7), 'Shotgun': (0.066, -7), 'Rifle': (0.052, -3.6), 'Smg': (0.044, -3.0)}


def shot(kind):
    back, up = KICKS[kind]
    # It swings a little too far on its way home.
    kick = [(0, O, O), (0.13, (0.001, 0.005, -back), (up, 0.8, 1.5)),
            (0.55, (0, -0.002, back * 0.10), (-up * 0.10, -0.2, -0.4)), (1, O, O)]
    if kind != 'Sniper':
        return kick
    # Then the rifle comes up and leans over, so that its holder sees the bolt being worked.
    return [(t * 0.36, move, turn) for t, move, turn in kick[:3]] + [
        (0.33, O, O), (0.45, (-0.022, 0.030, 0.050), (-5, -3, 15)), (0.52, (-0.021, 0.036, 0.046), (-6, -3, 19)),
        (0.61, (-0.020, 0.028, 0.026), (-4, -4, 17)), (0.70, (-0.024, 0.032, 0.060), (-7, -3, 15)),
        (0.78, (-0.018, 0.024, 0.044), (-4, -2, 11)), (0.93, (0.001, -0.004, -0.003), (1, 0.4, -1.5)), (1, O, O)]


def of_guns(kind, view, gun):
    yield 'Shoot', 1.3 if kind == 'Sniper' else 0.22, False, action(kind,
                                                                    view,
                                                                    shot(kind),
                                                                    gun=gun,
                                                                    drawn=PUMPED if kind == 'Shotgun' else ((0, 0.0),),
                                                                    right=at_bolt if kind == 'Sniper' else None)
    yield ('Reload', *(insert(kind, view, gun) if kind == 'Shotgun' else reload(kind, view, gun)))
    # First its left side, then its right one; the hand that lets go stays below.
    away = (-0.16, -0.20, 0.26)
    yield 'Inspect', 3.4, False, action(kind, view, [(0, O, O), (0.14, (-0.045, 0.045, 0.02), (-22, 26, 24)),
                                                     (0.30, (-0.055, 0.050, 0.03), (-26, 36, 30)),
                                                     (0.44, (-0.050, 0.046, 0.03), (-22, 32, 25)),
                                                     (0.60, (-0.070, 0.055, 0.05), (-12, -30, -40)),
                                                     (0.74, (-0.075, 0.060, 0.05), (-10, -40, -52)),
                                                     (0.86, (-0.065, 0.050, 0.04), (-12, -34, -46)),
                                                     (0.96, (0, -0.004, 0), (1.5, 0, 2)), (1, O, O)], [(0, 0.0, away),
                                                                                                       (0.12, 1.0, away),
                                                                                                       (0.88, 1.0, away),
                                                                                                       (0.98, 0.0, away)],
                                        gun)
    # The sights come up to the eye.
    base, angles = KINDS[kind][view]
    eye = sub(add(EYES[kind], (0, -0.122, 0.33) if kind != 'Pistol' else (0, -0.086, 0.48)), base)
    raised = eye if view == 'Fps' else (-0.045 if kind != 'Pistol' else 0, 0.055, 0.0)
    straight = Turn.euler(*angles).inverse().angles() if view == 'Fps' else (0, -angles[1], 0)
    yield 'AimingIdle', 3.2, True, action(kind,
                                          view, [(0, raised, straight), (0.5, add(raised, (0, 0.002, 0)), straight),
                                                 (1, raised, straight)],
                                          gun=gun)


def of_knives(kind, view, item):
    # From right to left, and home in a curve below.
    yield 'Hit1', 0.45, False, action(kind, view, [(0, (0.05, 0.07, -0.05), (-20, 35, 15)),
                                                   (0.12, (0.06, 0.085, -0.03), (-24, 40, 20)),
                                                   (0.30, (-0.16, 0.05, 0.15), (6, -46, 56)),
                                                   (0.42, (-0.22, 0.00, 0.08), (14, -66, 74)),
                                                   (0.75, (-0.05, -0.05, -0.02), (8, -16, 16)), (1, O, O)])
    yield 'Hit2', 0.9, False, action(kind, view, [(0, O, O), (0.26, (0.035, 0.03, -0.17), (-12, 14, -6)),
                                                  (0.40, (-0.07, 0.08, 0.23), (0, 10, -20)),
                                                  (0.47, (-0.08, 0.075, 0.24), (2, 9, -24)),
                                                  (0.66, (-0.02, 0.00, -0.02), (-4, 2, 4)), (1, O, O)])
    # Both sides of the blade catch the light. A karambit spins first.
    shown = [(0.16, (-0.09, 0.05, 0.02), (-58, -30, 10)), (0.34, (-0.10, 0.06, 0.03), (-62, -46, 30)),
             (0.52, (-0.09, 0.055, 0.03), (-52, 36, -30)), (0.68, (-0.09, 0.06, 0.02), (-50, 54, -44)),
             (0.84, (-0.06, 0.04, 0.01), (-50, -10, 10))]
    if item == 'KnifeKarambit':
        shown = [(0.12, (-0.085, 0.055, 0.02), (-14, -4, -6)), (0.54, (-0.095, 0.060, 0.02), (-18, -8, -4)),
                 (0.68, (-0.10, 0.06, 0.03), (-62, -46, 30)), (0.82, (-0.09, 0.06, 0.02), (-50, 50, -40))]
    course = [(0, O, O), *shown, (1, O, O)]
    yield 'Inspect', 3.0, False, action(kind, view, course, let_go=flips.OPENING.get(item, ((0, 0.0), )))


def of_grenades(kind, view, _):
    # Pulls the pin and holds it back, then throws.
    yield 'Ready', 0.5, False, action(kind, view, [(0, O, O), (0.4, (-0.1, 0.05, 0.0), (0, -10, 0)),
                                                   (1, (0.08, 0.16, -0.22), (-50, 20, 10))],
                                      [(0, 1.0, LOWERED if view == 'Fps' else KINDS[kind]['rest']), (0.4, 1.0, (-0.03, 0.06, 0.33)),
                                       (0.6, 1.0, (-0.12, 0.08, 0.36)), (1, 1.0, (-0.18, 0.1, 0.38))], fingers=grips.KNOB)
    yield 'Shoot', 0.55, False, action(kind, view, [(0, (0.08, 0.16, -0.22), (-50, 20, 10)),
                                                    (0.3, (-0.04, 0.22, 0.20), (30, -10, 0)), (1, O, O)],
                                       let_go=((0.12, 0.0), (0.26, 1.0), (0.7, 1.0), (1, 0.0)))
    yield 'Inspect', 2.0, False, action(kind, view, [(0, O, O), (0.3, (-0.05, 0.05, 0), (-40, -30, 20)),
                                                     (0.7, (-0.05, 0.05, 0), (-30, 40, -20)), (1, O, O)])


# When the bomb's keys are pressed and heard, and where they are from its grip: see weapon_clips.py and weapons.py.
KEYS = [(0.2 + 0.07 * i, (-0.180 + 0.020 * (key % 3), 0.0495, 0.012 - 0.014 * (key // 3)))
        for i, key in enumerate((0, 4, 8, 3, 7, 2, 6, 1, 5))]


def plant(kind, view):
    """The left hand leaves the bomb's side, types with one finger and comes back."""
    # Its holder looks at the keys; others see it put down.
    put = ((0, 0.020, 0.010), (-9, 0, 0)) if view == 'Fps' else ((0, -0.06, 0), (25, 0, 0))
    fingers = grips.POINTING if view == 'Fps' else hands.HOLDING
    moves, turns = ([(0, O), (0.15, there), (0.85, there), (1, O)] for there in put)
    free = [(0, 0.0), (0.13, 1.0), (0.84, 1.0), (0.97, 0.0)]
    # The way of the fingertip: around the edge, not through it.
    beside, over = (-0.40, 0.03, 0.03), (-0.20, 0.08, 0)
    presses = [stop for t, key in KEYS for stop in ((t - 0.03, add(key, (0, 0.015, 0))), (t, key))]
    tip = [(0, beside), (0.13, over), *presses, (0.84, over), (0.97, beside)]

    def at(t):
        move, turn = flowing(moves, t), flowing(turns, t)
        place, bomb = stand(kind, view, move, turn)
        wrist = add(place, bomb * grips.typing(flowing(tip, t), fingers))
        return hold(kind, view, move, turn, wrist, flowing(free, t), bomb * grips.TYPING, fingers=fingers)

    return at


def of_bombs(kind, view, _):
    yield 'Plant', 3.0, False, plant(kind, view)
    yield 'Inspect', 2.0, False, action(kind, view, [(0, O, O), (0.5, (0, 0.05, 0), (-30, 10, 0)), (1, O, O)])


def actions(kind, view, item=None):
    """Name, seconds, whether it repeats, poses."""
    near = 1.0 if view == 'Tps' else 1.25
    yield 'Idle', 3.2, True, idle(kind, view, item)
    # Whatever is taken has weight: it comes up a little too high, sinks, and then lies still.
    taken = [(0, (0.03, -0.24 * near, -0.10), (52, -20, -24)), (0.50, (0, 0.004, 0.006), (-3, 1, 5)),
             (0.66, (-0.002, 0.013, 0.003), (-4.5, 1.2, 2)), (0.85, (0.001, -0.004, -0.002), (1.2, -0.3, -1)), (1, O, O)]
    # The left hand comes later; only a bomb is taken with both.
    late = [(0, 1.0, (-0.14, -0.28, 0.2)), (0.30, 0.9, (-0.14, -0.16, 0.24)), (0.68, 0.0, (-0.14, -0.10, 0.26))]
    yield 'Take', 0.7, False, action(kind, view, taken, ((0, 0.0, O), ) if kind == 'Bomb' else late, item)
    own = of_guns if kind in GUN_KINDS else {'Knife': of_knives, 'Grenade': of_grenades, 'Bomb': of_bombs}[kind]
    yield from own(kind, view, item)


def lengths(kind):
    """Seconds of each clip."""
    return {name: duration for name, duration, _, _ in actions(kind, 'Tps')}


def clip_path(item, action_name, view):
    """The clip that a thing has for an action. Most share those of their kind, unless the left hand holds them elsewhere; through the
    holder's eyes fingers fit each gun."""
    own = view == 'Fps' and ITEMS[item][1] in GUN_KINDS or item in grips.FRONTS or action_name == 'Reload' and item in MAGAZINES or (
        action_name == 'Inspect' and item in flips.FLIPS)
    return 'Animations/%s/%s%s%s' % (ITEMS[item][1], action_name, item if own else '', view)


def build():
    """The clips, and for each kind the names of its actions."""
    wanted = {}
    for item, (_, kind) in ITEMS.items():
        for view in ('Tps', 'Fps') if kind in KINDS else ():
            for action_name in lengths(kind):
                wanted.setdefault(clip_path(item, action_name, view), (item, action_name, view))

    def make(item):
        for view in ('Tps', 'Fps'):
            for action_name, duration, loops, poses in actions(ITEMS[item][1], view, item):
                path = clip_path(item, action_name, view)
                if wanted[path] == (item, action_name, view):
                    frames = 5 if action_name == 'AimingIdle' else 9 if loops else None
                    # What is near to the eye, or works a bolt, moves smoothly.
                    fine = view == 'Fps' or path.startswith('Animations/Sniper/Shoot')
                    rate = 10 if (action_name, view) == ('Inspect', 'Fps') else 30 if fine else 14
                    bones, coarse = (ARMS + DIGITS, DIGITS) if view == 'Fps' else (ARMS, ())
                    files.write(path, clip(duration, loops, poses, bones, frames=frames, rate=rate, coarse=coarse))

    files.side_by_side(make, sorted({item for item, _, _ in wanted.values()}))
    for kind in KINDS:
        folder = 'Animations/' + kind
        # How parts move, and what flies, stands there as well.
        others = {os.path.splitext(name)[0] for name in os.listdir(os.path.join(files.FOLDER, folder)) if name[-8:-5] not in ('Fps', 'Tps')}
        files.remove_others(folder, others | {os.path.basename(path) for path in wanted}, 'AnimationClip')
    return {kind: list(lengths(kind)) for kind in KINDS}


if __name__ == '__main__':
    build()
