"""How the soldier behind the menu stands: at ease, turned aside with the gun across the body, with a look around now and then."""
import math

import arm_clips
import body_clips
import files
import people
import rig
from maths import Turn, add, sub
from pose import between, clip
from rig import name

FEET = {'L': (-0.15, 0.085, 0.075), 'R': (0.125, 0.085, -0.035)}
# Where the gun's grip is, and how the gun lies.
GRIP, LIES = (0.115, 1.165, 0.235), (24, -58, -8)


def standing(t, gaze=0.0, nod=0.0):
    """Breathes, with the weight on the right leg."""
    wave = math.sin(t * 2 * math.pi)
    pose = body_clips.stand(lean=-1, twist=6, drop=0.022 + 0.003 * wave, feet=FEET, yaw={'L': -24, 'R': 20},
                            sway=0.022)
    pose.turn(name('Spine1'), 0, 0, -2.5)
    pose.turn(name('Spine2'), 1.0 * wave, gaze * 0.15, 0)
    # The face is turned to the camera.
    pose.turn(name('Neck1'), 2, gaze * 0.35 + 6, 0)
    pose.turn(name('Head'), 2 + nod, gaze * 0.5 + 6, 3)

    gun = Turn.euler(LIES[0] + 0.8 * wave, LIES[1], LIES[2])
    grip = add(GRIP, (0, 0.005 * wave, 0.002 * wave))
    pose.turn(name('Clavicle', 'L'), 0, 16, 4)
    pose.reach(name('UpperArm', 'R'), name('Forearm', 'R'), name('Hand', 'R'), sub(grip, gun * arm_clips.GRIP),
               (0.8, -0.7, -0.6))
    pose.face(name('Hand', 'R'), gun)
    # The palm lies under the gun's front.
    palm = gun * Turn.euler(-6, 26, 58)
    held = sub(add(grip, gun * (-0.004, 0.040, 0.250)), palm * (0.026, 0.0, 0.072))
    pose.reach(name('UpperArm', 'L'), name('Forearm', 'L'), name('Hand', 'L'), held, (-0.8, -0.7, -0.2))
    pose.face(name('Hand', 'L'), palm)
    return pose


def looking(t):
    """To one side, to the other and back."""
    gaze = between([(0, 0.0), (0.18, -42.0), (0.42, -38.0), (0.62, 36.0), (0.82, 33.0), (1, 0.0)], t)
    return standing(t * 2, gaze, between([(0, 0.0), (0.3, 4.0), (0.7, -2.0), (1, 0.0)], t))


def build():
    bones = body_clips.BODY + arm_clips.ARMS
    files.write('Animations/Menu/Stand', clip(4.2, True, standing, bones, [rig.name('Pelvis')], 9))
    files.write('Animations/Menu/Look', clip(6.5, False, looking, bones, [rig.name('Pelvis')], 27))
    states = [{'name': 'Stand', 'motion': {'clip': 'Animations/Menu/Stand'}},
              {'name': 'Look', 'motion': {'clip': 'Animations/Menu/Look'}}]
    changes = [{'name': 'ToLook', 'from': 'Stand', 'to': 'Look', 'when': [{'parameter': 'Inspect'}], 'duration': 0.4},
               {'name': 'ToStand', 'from': 'Look', 'to': 'Stand', 'after': 0.95, 'duration': 0.4}]
    files.write('Menu/Soldier', {'StateMachine': {
        'parameters': people.parameters(),
        'layers': [{'name': 'Body', 'start': 'Stand', 'states': states, 'transitions': changes}]
    }})


if __name__ == '__main__':
    build()
