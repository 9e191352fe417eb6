"""What the choice of a mode shows of each: people who play it. The sample "mode-pictures" photographs them."""
import files
import people
from items import ITEMS
from maths import Turn, add
from rig import name

# How people stand, and what their hands do.
POSES = {
    'Ready': ('StandIdle', 'Rifle/IdleTps'), 'Aim': ('StandIdle', 'Rifle/AimingIdleTps'), 'Run': ('StandForward', 'Rifle/IdleTps'),
    'Kneel': ('CrouchIdle', 'Rifle/AimingIdleTps'), 'Snipe': ('StandIdle', 'Sniper/AimingIdleTps')
}


def pose(body, hands):
    def layer(called, clip, **more):
        return {'name': called, 'start': called, 'states': [{'name': called, 'motion': {'clip': 'Animations/' + clip}}], **more}

    arms = [name('Clavicle', 'L'), name('Clavicle', 'R')]
    return {'StateMachine': {
        'parameters': people.parameters(), 'layers': [layer('Body', 'Body/' + body), layer('Hands', hands, nodes=arms)]
    }}


class Scene:
    """A place on a level, and what stands there: metres to the right of the camera, above the ground, and before it."""

    def __init__(self, level, at, yaw, height=1.15, pitch=0, view=40):
        self.at, self.yaw = at, yaw
        self.shown = [{'template': 'Levels/%s/Town' % level}, {
            'name': 'Main Camera', 'position': self.place((0, height, 0)), 'angles': (pitch, yaw, 0), 'Camera': {'_fieldOfView': view}
        }]

    def place(self, at):
        return add(self.at, Turn.euler(0, self.yaw, 0) * at)

    def person(self, look, weapon, posture, at, yaw):
        """Looks into the camera at 180 degrees."""
        self.shown.append({
            'template': 'Characters/' + look, 'position': self.place(at), 'angles': (0, self.yaw + yaw, 0),
            'Animator': {'_stateMachine': 'Menu/Poses/' + posture, '_rig': 'Characters/Rig'},
            'MenuSoldier': {
                '_animator': '.', '_hand': 'BipBase R Hand', '_weapon': '/Weapons/%s/%s_Model' % (weapon, weapon),
                '_weaponNumber': ITEMS[weapon][0]
            }
        })
        return self

    def thing(self, item, at, angles, scale=1):
        pitch, yaw, roll = angles
        self.shown.append({
            'template': 'Weapons/%s/%s_Model' % (item, item), 'position': self.place(at), 'angles': (pitch, self.yaw + yaw, roll),
            'scale': (scale, scale, scale)
        })
        return self


def posters():
    # The lower half is covered with words.
    ranked = Scene('Sandstone', (0, 0, 23.4), 90, 1.4, 4).person('Ct/Blue', 'M4', 'Ready', (0.03, 0, 2.25), 192)
    ranked.person('Ct/Grey', 'AWM', 'Ready', (-0.62, 0, 3.6), 170).person('Ct/Grey', 'MP5', 'Ready', (0.72, 0, 3.8), 196)

    defuse = Scene('Sandstone', (-23.0, 0.03, 4.9), 58, 1.0, 8).thing('Bomb', (0.08, 0.42, 1.35), (-50, 0, 0), 1.1)
    defuse.person('Tr/Sand', 'AKR', 'Kneel', (-0.08, 0, 2.5), 190)

    fight = Scene('Harbour', (0, 0, 19.6), 270, 1.4, 4).person('Tr/Olive', 'AKR', 'Run', (0.0, 0, 2.25), 200)
    fight.person('Ct/Blue', 'M4', 'Aim', (-0.62, 0, 5.5), 150)

    # One above the other, as they are won.
    race = Scene('Harbour', (-2, 0, -13.2), 270, 1.4, 4)
    for i, (gun, middle) in enumerate((('P350', 0.06), ('MP7', 0.08), ('SM1014', 0.22), ('M4', 0.18), ('AWM', 0.24))):
        race.thing(gun, (-middle, 1.09 + 0.165 * i, 2.1), (0, 90, 0), 0.8)

    duel = Scene('Glacier', (-0.2, 0, 42.4), 185, 1.4, 4).person('Ct/Grey', 'AWM', 'Snipe', (0.2, 0, 2.4), 236)
    return {'Ranked': ranked, 'Defuse': defuse, 'DeathMatch': fight, 'ArmsRace': race, 'SniperDuel': duel}


def build():
    for called, layers in POSES.items():
        files.write('Menu/Poses/' + called, pose(*layers))
    for mode, scene in posters().items():
        files.write('Menu/Posters/' + mode, {'children': scene.shown})


if __name__ == '__main__':
    build()
