"""What the choice of a mode shows of each, and who has won a match. The sample "mode-pictures" photographs them."""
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
    """A place, and what stands there: metres to the right of the camera, above the ground, and before it."""

    def __init__(self, around, at, yaw, height=1.15, pitch=0, view=40):
        self.at, self.yaw = at, yaw
        self.shown = [*around, {
            'name': 'Main Camera', 'position': self.place((0, height, 0)), 'angles': (pitch, yaw, 0), 'Camera': {'_fieldOfView': view}
        }]

    def place(self, at):
        return add(self.at, Turn.euler(0, self.yaw, 0) * at)

    def person(self, look, weapon, posture, at, yaw):
        """Looks into the camera at 180 degrees."""
        self.shown.append({
            'template': 'Characters/' + look, 'position': self.place(at), 'angles': (0, self.yaw + yaw, 0),
            'Animator': {'_stateMachine': 'Menu/' + posture, '_rig': 'Characters/Rig'},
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


def town(level):
    return [{'template': 'Levels/%s/Town' % level}]


def posters():
    # The lower half is covered with words.
    ranked = Scene(town('Sandstone'), (0, 0, 23.4), 90, 1.4, 4).person('Ct/Blue', 'M4', 'Poses/Ready', (0.03, 0, 2.25), 192)
    ranked.person('Ct/Grey', 'AWM', 'Poses/Ready', (-0.62, 0, 3.6), 170).person('Ct/Grey', 'MP5', 'Poses/Ready', (0.72, 0, 3.8), 196)

    defuse = Scene(town('Sandstone'), (-23.0, 0.03, 4.9), 58, 1.0, 8).thing('Bomb', (0.08, 0.42, 1.35), (-50, 0, 0), 1.1)
    defuse.person('Tr/Sand', 'AKR', 'Poses/Kneel', (-0.08, 0, 2.5), 190)

    fight = Scene(town('Harbour'), (0, 0, 19.6), 270, 1.4, 4).person('Tr/Olive', 'AKR', 'Poses/Run', (0.0, 0, 2.25), 200)
    fight.person('Ct/Blue', 'M4', 'Poses/Aim', (-0.62, 0, 5.5), 150)

    # One above the other, as they are won.
    race = Scene(town('Harbour'), (-2, 0, -13.2), 270, 1.4, 4)
    for i, (gun, middle) in enumerate((('P350', 0.06), ('MP7', 0.08), ('SM1014', 0.22), ('M4', 0.18), ('AWM', 0.24))):
        race.thing(gun, (-middle, 1.09 + 0.165 * i, 2.1), (0, 90, 0), 0.8)

    duel = Scene(town('Glacier'), (-0.2, 0, 42.4), 185, 1.4, 4).person('Ct/Grey', 'AWM', 'Poses/Snipe', (0.2, 0, 2.4), 236)
    return {'Ranked': ranked, 'Defuse': defuse, 'DeathMatch': fight, 'ArmsRace': race, 'SniperDuel': duel}


def winners(looks, weapons, rim):
    """Three of a team, at ease, with light of its colour from behind."""
    lights = [
        {'angles': (26, 318, 0), 'Light': {'kind': 'Sun', 'colour': '#FFE2BC', 'intensity': 2.3}},
        {'Sky': {'sky': '#6F86AC', 'ground': '#4C4038', 'haze': '#6F86AC'}},
        *({'position': (x, 2.3, 4.9), 'Light': {'kind': 'Point', 'colour': rim, 'intensity': 3, 'range': 3}} for x in (-1.3, 1.3))
    ]
    scene = Scene(lights, (0, 0, 0), 0, 1.1, 0, 27.2)
    places = (((0, 0, 3.1), 186), ((-0.47, 0, 3.8), 176), ((0.53, 0, 3.8), 204))
    for look, weapon, (at, yaw) in zip(looks, weapons, places):
        scene.person(look, weapon, 'Soldier', at, yaw)
    return scene


def build():
    for called, layers in POSES.items():
        files.write('Menu/Poses/' + called, pose(*layers))
    for mode, scene in posters().items():
        files.write('Menu/Posters/' + mode, {'children': scene.shown})
    teams = {
        'Ct': winners(('Ct/Blue', 'Ct/Grey', 'Ct/Grey'), ('M4', 'MP5', 'UMP45'), '#6FB4F0'),
        'Tr': winners(('Tr/Olive', 'Tr/Sand', 'Tr/Sand'), ('AKR', 'UMP45', 'AKR12'), '#FF9A5C')
    }
    for team, scene in teams.items():
        files.write('Menu/Winners/' + team, {'children': scene.shown})


if __name__ == '__main__':
    build()
