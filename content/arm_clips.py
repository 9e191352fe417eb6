"""What hands do with the things they hold, seen from outside (Tps) and through the holder's eyes (Fps).

Each kind of thing has a place in front of the chest; actions move it from there, and the hands follow it."""
import math

import files
from items import GUNS, ITEMS
from maths import Turn, add, lerp, sub
from pose import Pose, between, clip, smooth
from rig import SIDES, name, places

ARMS = [name(b, s) for s, _ in SIDES for b in ('Clavicle', 'UpperArm', 'Forearm', 'Hand')]
CHEST = places[name('Spine2')][1]
# Where the grip of a held thing lies in the right hand.
GRIP = (-0.026, 0.0, 0.088)
# How the left hand stands when it holds nothing, and the middle of its palm from the wrist.
FREE = Turn.euler(-8, 28, 0)
PALM = (0.030, 0.0, 0.078)
# Where the left hand holds something at a gun: the middle of its palm from the grip, and which way its fingers and its thumb point,
# in the gun's axes.
BELOW = ((0.75, 0.30, 0.55), (-0.3, 1, 0))
ABOVE = ((1, -0.2, 0.1), (0.1, 0, -1))
# The magazines: where the hand holds each, where it is fixed, and which way it comes out. By kind, and for guns that have theirs
# elsewhere.
MAGAZINES = {
    'Rifle': (((0, -0.055, 0.125), *BELOW), (0, 0.036, 0.114), (0, -1, 0.1)),
    'Smg': (((0, -0.075, 0.110), *BELOW), (0, 0.030, 0.114), (0, -1, 0)),
    'Sniper': (((0, -0.030, 0.095), *BELOW), (0, 0.036, 0.105), (0, -1, 0)),
    'Pistol': (((0, -0.090, -0.030), *BELOW), (0, -0.030, -0.022), (0, -1, -0.25)),
    'Tec9': (((0, -0.070, 0.100), *BELOW), (0, 0.028, 0.104), (0, -1, 0)),
    'MP7': (((0, -0.115, -0.020), *BELOW), (0, -0.020, -0.010), (0, -1, -0.1)),
    'FAMAS': (((0, -0.055, -0.150), *BELOW), (0, 0.020, -0.140), (0, -1, 0)),
    'P90': (((-0.004, 0.118, -0.090), *ABOVE), (0, 0.104, -0.030), (-0.6, 0.8, 0)),
}
# What lets the bolt go: a catch on the left side. The slides of pistols are drawn, as far as bolts are.
CATCH = ((-0.050, 0.062, 0.030), (0.35, 0.30, 0.88), (-0.1, 1, 0))
SLIDE = ((-0.040, 0.066, -0.030), (0.65, 0.35, 0.65), (-0.3, 1, 0))
DRAWN = (0, 0, -0.045)
# Where cartridges of shotguns go in.
PORT = ((0, -0.005, 0.12), *BELOW)

# So far fighters lean into their weapon: in degrees, about the shoulders. The client turns the chest until the weapon points
# where they aim.
LEAN = Turn.euler(-9, 0, 0)
SHOULDERS = (0, 0.15, 0)

# Place of the grip from the chest, and its angles, outside and through the eyes; where the left hand holds it.
KINDS = {
    'Rifle': dict(Tps=((0.145, 0.085, 0.265), (2, -4, 0)),
                  Fps=((0.115, 0.105, 0.25), (0, -2.5, 0)),
                  left=(0.018, 0.012, 0.25),
                  roll=78),
    'Smg': dict(Tps=((0.14, 0.08, 0.28), (2, -4, 0)),
                Fps=((0.115, 0.105, 0.27), (0, -2.5, 0)),
                left=(0.018, 0.0, 0.20),
                roll=78),
    'Sniper': dict(Tps=((0.145, 0.085, 0.255), (2, -5, 0)),
                   Fps=((0.12, 0.10, 0.24), (0, -2.5, 0)),
                   left=(0.018, 0.034, 0.26),
                   roll=78),
    'Shotgun': dict(Tps=((0.145, 0.085, 0.265), (2, -4, 0)),
                    Fps=((0.115, 0.105, 0.25), (0, -2.5, 0)),
                    left=(0.018, 0.0, 0.27),
                    roll=78),
    'Pistol': dict(Tps=((0.05, 0.14, 0.46), (0, 0, 0)),
                   Fps=((0.095, 0.12, 0.47), (0, -1, 0)),
                   left=(-0.030, -0.035, 0.012),
                   roll=-14),
    'Knife': dict(Tps=((0.17, 0.0, 0.34), (-12, -25, 0)),
                  Fps=((0.17, 0.085, 0.40), (-18, -30, 8)),
                  left=None,
                  rest=(-0.20, -0.10, 0.28)),
    'Grenade': dict(Tps=((0.17, 0.02, 0.32), (-10, -10, 0)),
                    Fps=((0.165, 0.105, 0.40), (-10, -10, 0)),
                    left=None,
                    rest=(-0.17, 0.05, 0.33)),
    'Bomb': dict(Tps=((0.12, -0.02, 0.30), (0, 0, 0)),
                 Fps=((0.12, 0.11, 0.42), (-22, 0, 0)),
                 left=(-0.20, 0.0, 0.0),
                 roll=0),
}


def stand(kind, view, by, angles):
    """Where the grip is, from the chest, and how the thing lies, when it is moved and turned from its usual place."""
    base, base_angles = KINDS[kind][view]
    at, thing = add(base, by), Turn.euler(*base_angles) * Turn.euler(*angles)
    return (add(SHOULDERS, LEAN * sub(at, SHOULDERS)), LEAN * thing) if view == 'Tps' else (at, thing)


def hold(kind, view, by=(0, 0, 0), angles=(0, 0, 0), left=None, free=0.0, turned=FREE):
    """The arms with the thing moved and turned from its usual place. The left hand holds it, or is as `free` as 0 to 1
    and then at `left`, from the chest, and turned so."""
    data = KINDS[kind]
    at, thing = stand(kind, view, by, angles)
    at = add(CHEST, at)
    pose = Pose()
    # The left shoulder comes forward with its hand.
    pose.turn(name('Clavicle', 'L'), 0, (30 if view == 'Fps' else 18) * (1 - free if data['left'] else 0), 0)
    wrist = sub(at, thing * GRIP)
    outward = {'R': (0.42, -1.0, -0.25), 'L': (-0.40, -1.0, -0.1)}
    if view == 'Fps':
        outward = {'R': (0.9, -0.9, -0.2), 'L': (-0.9, -0.9, -0.1)}
    pose.reach(name('UpperArm', 'R'), name('Forearm', 'R'), name('Hand', 'R'), wrist, outward['R'])
    pose.face(name('Hand', 'R'), thing)

    rest = add(CHEST, data.get('rest', (-0.18, -0.05, 0.28)))
    if data['left']:
        # The palm under the front, or around the other hand.
        held_turn = thing * Turn.euler(-6, 45 if data['roll'] > 0 else 26, data['roll'])
        held = sub(add(at, thing * data['left']), held_turn * (0.026, 0.0, 0.072))
    else:
        held, held_turn = rest, FREE
    goal = add(CHEST, left) if left else rest
    place = lerp(held, goal, free)
    pose.reach(name('UpperArm', 'L'), name('Forearm', 'L'), name('Hand', 'L'), place, outward['L'])
    pose.face(name('Hand', 'L'), held_turn.toward(turned, free))
    return pose


def grasp(kind, view, move, turn, held, by=(0, 0, 0)):
    """The left wrist from the chest, and how that hand is turned, when it holds something at a gun that is moved and turned so."""
    place, fingers, thumb = held
    at, gun = stand(kind, view, move, turn)
    hand = gun * Turn.look(fingers, thumb)
    return sub(add(at, gun * add(place, by)), hand * PALM), hand


def on_way(stops, time):
    """Between stops, which are (time, (place, turn))."""
    for (t0, (a, turn)), (t1, (b, other)) in zip(stops, stops[1:]):
        if time <= t1:
            share = smooth(max(0, (time - t0) / (t1 - t0)))
            return lerp(a, b, share), turn.toward(other, share)
    return stops[-1][1]


def action(kind, view, moves, turns, left=((0, 0.0), ), where=((0, (-0.1, -0.1, 0.25)), )):
    """From keys over 0 to 1: how the thing moves and turns, how free the left hand is and where it then is."""

    def at(t):
        return hold(kind, view, between(moves, t), between(turns, t), between(where, t), between(left, t))

    return at


O = (0, 0, 0)


# While a gun is reloaded: how it is moved and turned, and where the left hand fetches what goes in. The holder sees it in the
# middle of the picture, with its lower side towards the eye.
OPEN = {
    'Tps': ((-0.02, -0.02, -0.03), (-16, 8, -26), (-0.16, -0.30, 0.16)),
    'Fps': ((-0.065, 0.085, 0.05), (-24, 10, -38), (-0.20, -0.14, 0.20))
}
# These turn another side to the eye.
OPEN_OWN = {
    'Pistol': ((-0.07, 0.07, -0.02), (-30, 16, -40)),
    'P90': ((-0.07, 0.03, 0.08), (-14, 8, 26)),
    'FAMAS': ((-0.10, 0.13, 0.24), (-34, 16, -40)),
    'MP7': ((-0.075, 0.13, 0.06), (-28, 12, -40)),
}
# Shares of the time in which the old magazine is let go and has fallen out of sight, and in which the new one is seen, and is in.
DROPPED, GONE, SEEN, IN = 0.15, 0.34, 0.44, 0.58


def reload(kind, view, gun=None):
    """The old magazine falls, the left hand brings a new one and draws the bolt."""
    held, _, out = MAGAZINES.get(gun) or MAGAZINES[kind]
    moved, turned, pouch = OPEN[view]
    if view == 'Fps':
        moved, turned = OPEN_OWN.get(gun) or OPEN_OWN.get(kind) or (moved, turned)
    lean, up, near = math.copysign(1, turned[2]), (0, 0.014, 0), lerp(O, moved, 0.3)
    bolt, way = (SLIDE, DRAWN) if kind == 'Pistol' else (CATCH, (0.012, 0, 0))
    # Time, how the gun is moved, and how it is turned.
    course = [
        (0, O, O),
        (0.12, moved, turned),
        # The magazine is shaken out.
        (0.16, add(moved, up), add(turned, (-5, 0, 6 * lean))),
        (0.20, moved, turned),
        # While the hand is away, the gun sinks a little and leans.
        (0.34, add(moved, (0.010, -0.022, -0.012)), add(turned, (6, 3, -9 * lean))),
        (0.50, moved, turned),
        # The new magazine gets a push.
        (0.57, moved, turned),
        (0.60, add(moved, up), add(turned, (-7, 0, 4 * lean))),
        (0.66, moved, turned),
        # So does the bolt.
        (0.72, near, (-14, 6, -22)),
        (0.77, add(near, (0.012, -0.004, -0.012)), (-17, 8, -16)),
        (0.82, near, (-12, 5, -18)),
        (1, O, O)
    ]
    moves, turns = [(t, move) for t, move, _ in course], [(t, turn) for t, _, turn in course]
    free = [(0.04, 0.0), (0.15, 1.0), (0.82, 1.0), (0.95, 0.0)]

    def at(t):
        move, turn = between(moves, t), between(turns, t)

        def hand(what, by=O):
            return grasp(kind, view, move, turn, what, by)

        beside = hand(held, tuple(0.10 * a for a in out))
        stops = [
            (0.26, (pouch, FREE)), (0.40, (pouch, beside[1])), (0.51, beside), (IN, hand(held)), (0.62, hand(held)),
            (0.71, hand(bolt)), (0.73, hand(bolt)), (0.78, hand(bolt, way))
        ]
        place, hand_turn = on_way(stops, t)
        return hold(kind, view, move, turn, place, between(free, t), hand_turn)

    return 2.2, False, at


def insert(kind, view):
    """One cartridge, from the pouch into the gun."""
    moved, turned, pouch = OPEN[view]
    free = [(0, 0.7), (0.15, 1.0), (0.85, 1.0), (1, 0.7)]
    port, turn = grasp(kind, view, moved, turned, PORT)
    stops = [(0, (port, turn)), (0.34, (pouch, turn)), (0.40, (pouch, turn)), (0.66, (port, turn)),
             (0.8, (add(port, (0.01, 0.02, 0.02)), turn)), (1, (port, turn))]

    def at(t):
        return hold(kind, view, moved, turned, on_way(stops, t)[0], between(free, t), turn)

    return 0.6, False, at


def idle(kind, view):

    def at(t):
        wave = math.sin(t * 2 * math.pi)
        return hold(kind, view, (0, 0.004 * wave, 0), (0.7 * wave, 0, 0))

    return at


def actions(kind, view):
    """Name, seconds, whether it repeats, poses."""
    near = 1.0 if view == 'Tps' else 1.25
    down = (0, -0.24 * near, -0.10)
    yield 'Idle', 3.2, True, idle(kind, view)
    yield 'Take', 0.7, False, action(kind, view, [(0, down), (0.75, (0, 0.012, 0)), (1, O)], [(0, (55, -18, -14)),
                                                                                              (0.8, (-3, 0, 0)),
                                                                                              (1, O)], [(0, 1.0),
                                                                                                        (0.35, 0.9),
                                                                                                        (0.85, 0.0)],
                                     [(0, (-0.2, -0.16, 0.2))])
    if kind in GUNS:
        kick = {'Pistol': (0.03, -11), 'Sniper': (0.07, -7), 'Shotgun': (0.06, -6)}.get(kind, (0.055, -4.5))
        moves, turns = [(0, O), (0.16, (0, 0.006, -kick[0])), (1, O)], [(0, O), (0.2, (kick[1], 0.6, 0)), (1, O)]
        if kind == 'Sniper':
            # Then the rifle leans over while its bolt is worked.
            moves = [(0, O), (0.05, (0, 0.006, -kick[0])), (0.28, O), (0.45, (0, -0.02, -0.01)), (0.8, (0, -0.02, -0.01)),
                     (1, O)]
            turns = [(0, O), (0.06, (kick[1], 0.6, 0)), (0.28, O), (0.45, (-3, 2, -16)), (0.8, (-3, 2, -16)), (1, O)]
        yield 'Shoot', 1.3 if kind == 'Sniper' else 0.22, False, action(kind, view, moves, turns)
        yield ('Reload', *(insert if kind == 'Shotgun' else reload)(kind, view))
        yield 'Inspect', 3.4, False, action(kind, view, [(0, O), (0.15, (-0.05, 0.03, -0.02)),
                                                         (0.45, (-0.05, 0.03, -0.02)), (0.6, (-0.03, 0.04, 0)),
                                                         (0.88, (-0.03, 0.04, 0)), (1, O)], [(0, O),
                                                                                             (0.16, (-24, -34, 26)),
                                                                                             (0.45, (-20, -40, 30)),
                                                                                             (0.6, (-10, 30, -46)),
                                                                                             (0.88, (-12, 34, -50)),
                                                                                             (1, O)], [(0, 0.0),
                                                                                                       (0.12, 0.9),
                                                                                                       (0.88, 0.9),
                                                                                                       (1, 0.0)],
                                            [(0, (-0.16, -0.06, 0.30))])
        # The sights come up to the eye.
        eye = (-0.01 - KINDS[kind][view][0][0], 0.27 - KINDS[kind][view][0][1] - (0.122 if kind != 'Pistol' else 0.086),
               -0.05 if kind != 'Pistol' else -0.03)
        raised = eye if view == 'Fps' else (-0.045 if kind != 'Pistol' else 0, 0.055, 0.0)
        yield 'AimingIdle', 3.2, True, action(kind, view, [(0, raised), (0.5, add(raised, (0, 0.002, 0))), (1, raised)],
                                              [(0, (0, -KINDS[kind][view][1][1], 0))])
    elif kind == 'Knife':
        yield 'Hit1', 0.45, False, action(kind, view, [(0, (0.06, 0.08, -0.05)), (0.3, (-0.18, 0.05, 0.15)), (1, O)],
                                          [(0, (-20, 35, 15)), (0.3, (8, -50, 60)), (1, O)])
        yield 'Hit2', 0.9, False, action(kind, view, [(0, O), (0.28, (0.03, 0.02, -0.16)), (0.45, (-0.08, 0.08, 0.22)),
                                                      (1, O)], [(0, O), (0.28, (-10, 12, 0)), (0.45, (0, 10, -20)),
                                                                (1, O)])
        yield 'Inspect', 3.0, False, action(kind, view, [(0, O), (0.2, (-0.08, 0.05, 0.02)),
                                                         (0.85, (-0.08, 0.05, 0.02)), (1, O)], [(0, O),
                                                                                                (0.2, (-60, -40, 20)),
                                                                                                (0.55, (-50, 50, -40)),
                                                                                                (0.85, (-62, -30, 30)),
                                                                                                (1, O)])
    elif kind == 'Grenade':
        # Pulls the pin and holds it back, then throws.
        yield 'Ready', 0.5, False, action(kind, view, [(0, O), (0.4, (-0.1, 0.05, 0.0)),
                                                       (1, (0.08, 0.16, -0.22))], [(0, O), (0.4, (0, -10, 0)),
                                                                                   (1, (-50, 20, 10))], [(0, 1.0)],
                                          [(0, (-0.17, 0.05, 0.33)), (0.4, (-0.03, 0.06, 0.33)),
                                           (0.6, (-0.12, 0.08, 0.36)), (1, (-0.18, 0.1, 0.38))])
        yield 'Shoot', 0.55, False, action(kind, view, [(0, (0.08, 0.16, -0.22)), (0.3, (-0.04, 0.22, 0.20)), (1, O)],
                                           [(0, (-50, 20, 10)), (0.3, (30, -10, 0)), (1, O)])
        yield 'Inspect', 2.0, False, action(kind, view, [(0, O), (0.3, (-0.05, 0.05, 0)), (0.7, (-0.05, 0.05, 0)),
                                                         (1, O)], [(0, O), (0.3, (-40, -30, 20)), (0.7, (-30, 40, -20)),
                                                                   (1, O)])
    elif kind == 'Bomb':
        yield 'Plant', 3.0, False, action(kind, view, [(0, O), (0.15, (0, -0.06, 0)), (0.9, (0, -0.06, 0)),
                                                       (1, O)], [(0, O), (0.15, (25, 0, 0)), (0.9, (25, 0, 0)), (1, O)],
                                          [(0, 0.0), (0.15, 1.0), (0.9, 1.0), (1, 0.0)], [(0, (0.05, 0.04, 0.36))] +
                                          [(0.2 + 0.07 * i, (0.05 + 0.03 * (i % 3), 0.015 if i % 2 else 0.05, 0.36))
                                           for i in range(10)])
        yield 'Inspect', 2.0, False, action(kind, view, [(0, O), (0.5, (0, 0.05, 0)), (1, O)], [(0, O),
                                                                                                (0.5, (-30, 10, 0)),
                                                                                                (1, O)])


def lengths(kind):
    """Seconds of each clip."""
    return {name: duration for name, duration, _, _ in actions(kind, 'Tps')}


def reload_clip(item):
    """Without its ending for the view. Guns whose magazine is elsewhere have one of their own."""
    return 'Animations/%s/Reload%s' % (ITEMS[item][1], item if item in MAGAZINES else '')


def build():
    """The clips, and for each kind the names of its actions."""
    for kind in KINDS:
        for view in ('Tps', 'Fps'):
            for action_name, duration, loops, poses in actions(kind, view):
                frames = 5 if action_name == 'AimingIdle' else 7 if loops else None
                files.write('Animations/%s/%s%s' % (kind, action_name, view),
                            clip(duration, loops, poses, ARMS, frames=frames))
    for gun in MAGAZINES.keys() & ITEMS.keys():
        for view in ('Tps', 'Fps'):
            files.write(reload_clip(gun) + view, clip(*reload(ITEMS[gun][1], view, gun), ARMS))
    return {kind: [action_name for action_name, *_ in actions(kind, 'Tps')] for kind in KINDS}


if __name__ == '__main__':
    build()
