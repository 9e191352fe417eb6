"""The corner of the town in which a soldier stands behind the menu, in the evening."""
import files
from town import BLUE, CLAY, CREAM, GROUND, PAVING, PLANK, ROOF, ROSE, SAND, TRIM, Town, meshes, standing


def corner():
    t = Town()
    t.box('Ground', -16, 16, -1, 0, -6, 24, GROUND)
    t.box('Paving', -3.4, 3.4, 0, 0.03, -6, 20, PAVING)
    # A street that leads to a gate, with the evening behind it.
    t.house(-12, -3.6, 1.5, 9, 5.8, ROSE, 'ES', ROOF)
    t.house(-12, -4.2, 9.6, 18, 7.4, CREAM, 'ES')
    t.house(3.8, 12, 2.5, 10, 6.6, SAND, 'WS')
    t.house(4.4, 12, 10.6, 18, 5.2, CLAY, 'WS', ROOF)
    t.arch(-4.2, 4.4, 15.6, 16.6, 3.2, 4.6, CREAM)
    t.house(-9, -2, 22, 24, 5, BLUE, 'S')
    t.awning(1.9, 3.85, 4.2, 6.4, 2.3, ('#E9E2D2', '#C4543F'))
    t.box('Wood', 2.3, 3.7, 0, 0.9, 4.4, 5.9, PLANK)
    t.crate(-2.7, 3.0, 1.2, turn=9), t.crate(-2.9, 3.05, 0.8, 1.2, 24), t.crate(-1.7, 3.5, 0.75, turn=-14)
    t.box('Stone', 2.6, 3.8, 0, 0.5, 1.6, 2.2, TRIM)
    t.prop('Palm', 3.5, 8.6, turn=40)
    t.prop('Palm', -3.2, 12.4, turn=200, scale=1.15)
    t.prop('BarrelRed', 2.4, 2.9)
    t.prop('BarrelBlue', 3.0, 3.3, turn=50)
    t.prop('Sandbags', 1.6, 2.2, turn=12)
    t.prop('Lamp', -3.0, 6.4)
    return t


def build():
    t = corner()
    files.write('Menu/Stage', {'children': [
        {'name': 'Sun', 'angles': (26, 42, 0), 'Light': {'kind': 'Sun', 'colour': '#FFC68A', 'intensity': 2.1}},
        {'name': 'Sky', 'Sky': {'sky': '#7C93C4', 'ground': '#6B5648', 'haze': '#D9A27E', 'density': 0.8}},
        {'name': 'Shown', 'children': meshes(t, 'Menu/') + standing(t, False)},
        {
            'template': 'Characters/Ct/Blue', 'position': (0.1, 0.03, 0), 'angles': (0, 190, 0),
            'Animator': {'_stateMachine': 'Menu/Soldier', '_rig': 'Characters/Rig'},
            'MenuSoldier': {
                '_animator': '.', '_hand': 'BipBase R Hand', '_weapon': '/Weapons/AKR/AKR_Model', '_weaponNumber': 44
            }
        },
        {
            'name': 'Main Camera', 'tag': 'MainCamera', 'position': (-0.1, 1.25, -3.7), 'angles': (2, 2, 0),
            'Camera': {'_fieldOfView': 38}, 'MainCamera': {}, 'SoundListener': {}
        }
    ]})


if __name__ == '__main__':
    build()
