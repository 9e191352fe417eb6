"""The corner of the town in which a soldier stands behind the menu, in the evening."""
import files
from items import ITEMS
from town import CLAY, CREAM, GROUND, PAVING, ROOF, ROSE, SAND, TRIM, Town, meshes, standing


SUN = (26, 42, 0)


def corner():
    t = Town()
    t.box('Ground', -14, 14, -1, 0, -6, 21, GROUND)
    t.box('Paving', -4.2, 3.8, 0, 0.03, -6, 20.6, PAVING)
    # A street that leads to a gate, with the sea and the evening behind it.
    t.house(-12, -3.6, 1.5, 9, 5.8, ROSE, 'ES', ROOF)
    t.house(-12, -4.2, 9.6, 17, 7.4, CREAM, 'ES')
    t.house(3.8, 12, 2.5, 10, 6.6, SAND, 'WS')
    t.house(4.4, 12, 10.6, 17, 5.2, CLAY, 'WS', ROOF)
    t.arch(-4.2, 4.4, 15.6, 16.6, 3.4, 4.7, CREAM)
    t.box('Stone', -8, 8, 0, 0.25, 20.6, 21.0, TRIM), t.box('Plaster', -8, 8, 0.85, 1.0, 20.6, 21.0, TRIM)
    for i in range(26):
        t.box('Plaster', -7.8 + 0.62 * i, -7.64 + 0.62 * i, 0.25, 0.85, 20.7, 20.9, CREAM)
    t.stall(2.15, 3.65, 4.3, 6.5, 'E', ('#E9E2D2', '#B94B38'))
    t.crate(-2.75, 3.0, 1.2, turn=9), t.crate(-2.9, 3.05, 0.8, 1.2, 24), t.crate(-1.75, 3.6, 0.75, turn=-14)
    t.line((-3.6, 4.7, 6.8), (3.8, 5.0, 7.4), 0.35, cloths=('#EDE7DA', '#B4503F', '#EDE7DA', '#4F7F9C'))
    t.line((-4.2, 6.1, 12.0), (4.4, 4.9, 12.8), 0.5)
    t.litter(-3.2, 3.2, 0.4, 9, 16)
    t.prop('Palm', -3.0, 18.6, turn=40, scale=1.1)
    t.prop('Palm', 3.3, 18.9, turn=200, scale=1.25)
    t.prop('BarrelRed', 2.75, 2.75)
    t.prop('BarrelBlue', 3.3, 3.15, turn=50)
    t.prop('Sandbags', 1.75, 2.1, turn=12)
    t.prop('Pot', -3.2, 1.2, scale=1.5), t.prop('Pot', 3.45, 7.3, scale=1.4, turn=60)
    t.prop('Lamp', -3.1, 7.2)
    return t


def soldier(look, weapon, at, yaw):
    """Somebody who is ready to go."""
    return {
        'template': 'Characters/' + look, 'position': at, 'angles': (0, yaw, 0),
        'Animator': {'_stateMachine': 'Characters/StateMachine', '_rig': 'Characters/Rig'},
        'MenuSoldier': {
            '_animator': '.', '_hand': 'BipBase R Hand', '_weapon': '/Weapons/%s/%s_Model' % (weapon, weapon), '_weaponNumber': ITEMS[weapon][0]
        }
    }


def build():
    t = corner()
    # What dialogs show of the game: the sample "level-pictures" photographs it.
    files.write('Menu/Group', {'children': [
        {'template': 'Menu/Stage'},
        soldier('Ct/Grey', 'AWM', (-1.25, 0.03, 0.9), 168), soldier('Tr/Sand', 'AKR', (1.15, 0.03, 0.6), 206),
        soldier('Tr/Olive', 'SM1014', (2.1, 0.03, 1.5), 214)
    ]})
    files.write('Menu/Stage', {'children': [
        {'name': 'Sun', 'angles': SUN, 'Light': {'kind': 'Sun', 'colour': '#FFC68A', 'intensity': 2.1}},
        {'name': 'Sky', 'Sky': {
            'sky': '#7C93C4', 'ground': '#6B5648', 'haze': '#E0A67C', 'density': 0.55, 'hillColour': '#6E5A66', 'hills': 0.10, 'sea': '#5C6F8C',
            'clouds': 'Textures/Sky/Glacier'
        }},
        {'name': 'Shown', 'children': meshes(t, 'Menu/', SUN) + standing(t, False)},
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
