"""How bodies stand, run, crouch, jump and turn. Arms are another layer's work."""
import math

import files
from maths import Turn
from pose import Pose, between, clip
from rig import SIDES, name

PELVIS, SPINE1, SPINE2, NECK, HEAD = (name(b) for b in ('Pelvis', 'Spine1', 'Spine2', 'Neck1', 'Head'))
LEGS = [name(b, s) for s, _ in SIDES for b in ('Thigh', 'Calf', 'Foot')]
BODY = [PELVIS, SPINE1, SPINE2, NECK, HEAD] + LEGS

# The feet of a fighter's stance: left forward, right back, apart. In a crouch the right heel leaves the ground, and the knee
# comes down to it.
STANCE = {'L': (-0.15, 0.085, 0.11), 'R': (0.15, 0.085, -0.13)}
KNEELING = {'L': (-0.15, 0.085, 0.21), 'R': (0.15, 0.150, -0.33, 52)}


def stand(crouch=0.0, lean=4.0, twist=-10.0, drop=0.035, feet=None, yaw=None, sway=0.0, kneels=False):
    """The trunk over two feet. `crouch` goes from 0 to 1."""
    feet = feet or (KNEELING if kneels else STANCE)
    pose = Pose()
    pose.move(PELVIS, (sway, -drop - 0.36 * crouch, -0.03 - 0.06 * crouch))
    pose.turn(PELVIS, lean + 10 * crouch, twist, 0)
    pose.turn(SPINE1, 3 + 8 * crouch, -twist * 0.4, 0)
    pose.turn(SPINE2, 2 - 2 * crouch, -twist * 0.6, 0)
    # Towards the stock and the sights.
    pose.turn(NECK, 9 - 8 * crouch, 0, -11)
    pose.turn(HEAD, -lean - 15 - 7 * crouch, 0, 5)
    for side, s in SIDES:
        turn = (yaw or {}).get(side, 14 * s)
        pitch = feet[side][3] if len(feet[side]) > 3 else 0
        knee = Turn.euler(0, turn * 0.8, 0) * ((0.16 * s, -1.3, 1) if kneels and side == 'R' else (0.12 * s, 0, 1))
        pose.reach(name('Thigh', side), name('Calf', side), name('Foot', side), feet[side][:3], knee)
        pose.face(name('Foot', side), Turn.euler(pitch, turn, 0))
    return pose


def breathing(crouch):

    def at(t):
        wave = math.sin(t * 2 * math.pi)
        # The weight goes a little from one leg to the other.
        pose = stand(crouch, drop=0.035 + 0.007 * wave, sway=0.010 * math.sin(t * 2 * math.pi + 1), kneels=crouch > 0)
        pose.turn(SPINE2, 1.6 * wave, 0, 0)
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

    # How far the sole is tilted: forward it comes down on the heel and leaves on the toes, back the other way round.
    ahead, back = max(way[1], 0), max(-way[1], 0)
    rolls = [(0, -17 * ahead + 22 * back), (0.25, 0), (0.60, 0), (1, 30 * ahead)]
    swings = [(0, 30 * ahead), (0.30, 76 * ahead + 16 * back), (0.72, 20 * ahead + 22 * back), (1, -17 * ahead + 22 * back)]

    def at(t):
        feet = {}
        for side, s in SIDES:
            phase = (t + (0.5 if side == 'L' else 0)) % 1
            # On the ground while it passes from the front to the back, in the air on the way forward.
            if phase < grounded:
                u = phase / grounded
                part, height, pitch = 1 - 2 * u, 0.0, between(rolls, u)
            else:
                u = (phase - grounded) / (1 - grounded)
                part, height, pitch = -math.cos(u * math.pi), math.sin(u * math.pi), between(swings, u)
            aside = 0.10 + 0.02 * abs(way[0])
            # The ankle rises about the toes, or about the heel.
            rise = math.sin(math.radians(abs(pitch))) * (0.13 if pitch > 0 else 0.05)
            feet[side] = (aside * s + way[0] * part * stride, 0.085 + height * lift + rise * (1 - 0.6 * height),
                          way[1] * part * stride - 0.02, pitch)
        bounce = math.cos(t * 4 * math.pi)
        swing = math.sin(t * 2 * math.pi)
        pose = stand(crouch * 0.92,
                     lean=5 + 16 * way[1],
                     twist=(11 + 3 * ahead) * swing,
                     drop=0.055 - (0.032 + 0.004 * ahead) * bounce,
                     feet=feet,
                     yaw={'L': 0.001, 'R': 0.001},
                     sway=0.022 * swing)
        # Hips sink on the side of the leg that swings, and the chest turns against them.
        pose.turn(PELVIS, 0, 0, -5 * way[0] - 4 * ahead * swing)
        pose.turn(SPINE1, 0, -7 * swing, 3 * way[0] + 3 * ahead * swing)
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
        write(word + 'Still', clip(duration, True, lambda t: stand(crouch, kneels=crouch > 0), BODY, [PELVIS], 2))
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
