"""How bodies stand, run, crouch, jump and turn. Arms are another layer's work."""
import math

import files
import rig
from maths import Turn
from pose import Pose, clip
from rig import SIDES, name

PELVIS, SPINE1, SPINE2, NECK, HEAD = (name(b) for b in ('Pelvis', 'Spine1', 'Spine2', 'Neck1', 'Head'))
LEGS = [name(b, s) for s, _ in SIDES for b in ('Thigh', 'Calf', 'Foot')]
BODY = [PELVIS, SPINE1, SPINE2, NECK, HEAD] + LEGS

# The feet of a fighter's stance: left forward, right back, apart.
STANCE = {'L': (-0.15, 0.085, 0.11), 'R': (0.15, 0.085, -0.13)}


def stand(crouch=0.0, lean=4.0, twist=-10.0, drop=0.035, feet=STANCE, yaw=None, sway=0.0):
    """The trunk over two feet. `crouch` goes from 0 to 1."""
    pose = Pose()
    pose.move(PELVIS, (sway, -drop - 0.36 * crouch, -0.03 - 0.06 * crouch))
    pose.turn(PELVIS, lean + 10 * crouch, twist, 0)
    pose.turn(SPINE1, 3 + 8 * crouch, -twist * 0.4, 0)
    pose.turn(SPINE2, 2 - 2 * crouch, -twist * 0.6, 0)
    pose.turn(NECK, -3 - 6 * crouch, 0, 0)
    pose.turn(HEAD, -lean - 3 - 9 * crouch, 0, 0)
    for side, s in SIDES:
        turn = (yaw or {}).get(side, 14 * s)
        pitch = feet[side][3] if len(feet[side]) > 3 else 0
        knee = Turn.euler(0, turn * 0.8, 0) * (0.12 * s, 0, 1)
        pose.reach(name('Thigh', side), name('Calf', side), name('Foot', side), feet[side][:3], knee)
        pose.face(name('Foot', side), Turn.euler(pitch, turn, 0))
    return pose


def breathing(crouch):

    def at(t):
        wave = math.sin(t * 2 * math.pi)
        pose = stand(crouch, drop=0.035 + 0.006 * wave)
        pose.turn(SPINE2, 1.2 * wave, 0, 0)
        return pose

    return at


# How fast people run and creep, in metres a second, and the seconds of a cycle of two steps. The speeds are those of
# PlayerTranslationParameters: feet on the ground stand still.
RUN, RUN_CYCLE = 5.0, 0.6
CREEP, CREEP_CYCLE = RUN * 0.45, 0.7


def running(way, crouch):
    """One cycle of two steps in a direction (x, z)."""
    lift = 0.10 if crouch else 0.20
    # How much of the cycle each foot is on the ground. Legs don't cross far.
    grounded = 0.42 if crouch else 0.30 - 0.08 * abs(way[0])
    stride = (CREEP * CREEP_CYCLE if crouch else RUN * RUN_CYCLE) * grounded / 2

    def at(t):
        feet = {}
        for side, s in SIDES:
            phase = (t + (0.5 if side == 'L' else 0)) % 1
            # On the ground while it passes from the front to the back, in the air on the way forward.
            if phase < grounded:
                part, height, pitch = 1 - 2 * phase / grounded, 0.0, 0
            else:
                u = (phase - grounded) / (1 - grounded)
                part, height = -math.cos(u * math.pi), math.sin(u * math.pi)
                pitch = 50 * math.sin(min(u * 1.7, 1) * math.pi) * way[1]
            aside = 0.10 + 0.02 * abs(way[0])
            feet[side] = (aside * s + way[0] * part * stride, 0.085 + height * lift + (0.04 if pitch else 0),
                          way[1] * part * stride - 0.02, pitch)
        bounce = math.cos(t * 4 * math.pi)
        swing = math.sin(t * 2 * math.pi)
        pose = stand(crouch * 0.92,
                     lean=5 + 13 * way[1],
                     twist=11 * swing,
                     drop=0.055 - 0.032 * bounce,
                     feet=feet,
                     yaw={'L': 0.001, 'R': 0.001},
                     sway=0.022 * swing)
        pose.turn(PELVIS, 0, 0, -5 * way[0])
        pose.turn(SPINE1, 0, -5 * swing, 3 * way[0])
        return pose

    return at


def jumping(t):
    """From the push off the ground, with stretched legs, to the knees pulled up at the top. A body that falls goes the same way
    back, and so stretches its legs to land."""
    push = math.sin(min(t / 0.55, 1) * math.pi)
    tuck = (1 - math.cos(max(t - 0.25, 0) / 0.75 * math.pi)) / 2
    feet = {
        'L': (-0.12, 0.11 - 0.04 * push + 0.34 * tuck, 0.09 - 0.08 * push + 0.20 * tuck, 34 * push + 14 * tuck),
        'R': (0.13, 0.10 - 0.03 * push + 0.20 * tuck, -0.13 - 0.06 * push - 0.06 * tuck, 44 * push + 40 * tuck)
    }
    return stand(0, lean=4 + 9 * tuck - 3 * push, twist=-6, drop=0.03 - 0.05 * push, feet=feet)


def turning(sign):
    """Steps around on the spot."""

    def at(t):
        feet = {}
        for side, (x, y, z) in STANCE.items():
            first = (side == 'R') == (sign > 0)
            u = min(max((t - (0 if first else 0.45)) / 0.5, 0), 1)
            up = math.sin(u * math.pi) * 0.09
            feet[side] = (x, y + up, z, 18 * math.sin(u * math.pi))
        return stand(0, feet=feet, drop=0.045)

    return at


SLANT = math.sqrt(0.5)
DIRECTIONS = {
    'Forward': (0, 1), 'ForwardRight': (SLANT, SLANT), 'Right': (1, 0), 'BackRight': (SLANT, -SLANT), 'Back': (0, -1),
    'BackLeft': (-SLANT, -SLANT), 'Left': (-1, 0), 'ForwardLeft': (-SLANT, SLANT)
}


def build():
    folder = 'Animations/Body/'

    def write(path, value):
        files.write(folder + path, value)

    for word, crouch in (('Stand', 0), ('Crouch', 1)):
        write(word + 'Idle', clip(3.2, True, breathing(crouch), BODY, [PELVIS], 7))
        duration = CREEP_CYCLE if crouch else RUN_CYCLE
        # Between the directions, as long as they are: all steps of a blend take the same time.
        write(word + 'Still', clip(duration, True, lambda t: stand(crouch), BODY, [PELVIS], 2))
        for way, direction in DIRECTIONS.items():
            parameters = {'IsRU': [[0, 0], [duration, 1]]}
            write(word + way, clip(duration,
                                   True,
                                   running(direction, crouch),
                                   BODY, [PELVIS],
                                   15,
                                   parameters=parameters))
    write('Jump', clip(0.5, False, jumping, BODY, [PELVIS], 11))
    write('TurnLeft', clip(0.55, False, turning(-1), BODY, [PELVIS], 9))
    write('TurnRight', clip(0.55, False, turning(1), BODY, [PELVIS], 9))


if __name__ == '__main__':
    build()
