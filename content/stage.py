"""The corner of the town in which a soldier stands behind the menu, in the evening."""
import files
from fronts import show
from items import ITEMS
from plants import climber
from town import CLAY, CREAM, GROUND, PAVING, ROOF, ROSE, SAND, TRIM, Town, meshes, standing

SUN = (26, 42, 0)


def corner():
    t = Town()
    t.box('Ground', -14, 14, -1, 0, -6, 21, GROUND)
    t.box('Paving', -4.2, 3.8, 0, 0.03, -6, 20.6, PAVING)
    # A street that leads to a gate, with the sea and the evening behind it.
    left, right = (-12, -3.6, 1.5, 9), (3.8, 12, 2.5, 10)
    t.house(*left, 5.8, ROSE, 'ES', ROOF), t.house(-12, -4.2, 9.6, 17, 7.4, CREAM, 'ES')
    t.house(*right, 6.6, SAND, 'WS'), t.house(4.4, 12, 10.6, 17, 5.2, CLAY, 'WS', ROOF)
    t.arch(-4.2, 4.4, 15.6, 16.6, 3.4, 4.7, CREAM)
    t.box('Stone', -8, 8, 0, 0.25, 20.6, 21.0, TRIM), t.box('Plaster', -8, 8, 0.85, 1.0, 20.6, 21.0, TRIM)
    for i in range(26):
        t.box('Plaster', -7.8 + 0.62 * i, -7.64 + 0.62 * i, 0.25, 0.85, 20.7, 20.9, CREAM)
    # The soldier stands on a star of small stones. Rugs are for sale on the left, fruit on the right.
    t.shape('Mosaic', -2.1, 2.3, 0.034, 0.034, -1.6, 2.8, '#D6CBBB')
    _, wall = t.face('E', *left)
    for at, kind in ((0.75, 'RugRed'), (2.05, 'RugTeal'), (3.35, 'RugRed')):
        show(wall, at - 0.52, at + 0.52, 0.55, 2.45, 0.03, kind)
    wall(0.1, 4.0, 2.46, 2.52, 0, 0.06, '#7A5A3C', 'Wood')
    t.awning(-3.6, -2.5, 6.2, 8.8, 2.5, ('#E9E2D2', '#2F7473'), 'W')
    t.stall(2.15, 3.65, 4.3, 6.5, 'E', ('#E9E2D2', '#B94B38')), t.stall(2.7, 4.2, 11.2, 13.4, 'E', ('#E9E2D2', '#CFA04A'))
    climber(t, 'E', left, 5.4, 5.0, 3.2), climber(t, 'W', right, 1.4, 5.2, 2.6), climber(t, 'S', (-4.2, 4.4, 15.6, 16.6), 6.6, 4.6, 3.0)
    t.crate(-2.85, 1.15, 0.9, turn=9), t.crate(-2.9, 1.2, 0.6, 0.9, 24), t.crate(-2.2, 7.4, 0.9, turn=-14)
    t.line((-3.6, 4.9, 6.8), (3.8, 5.1, 7.4), 0.35, cloths=('#EDE7DA', '#B4503F', '#EDE7DA', '#4F7F9C'))
    for a, b, sag in (((-3.6, 3.9, 3.4), (3.8, 4.3, 4.6), 0.55), ((-4.2, 4.6, 10.2), (4.4, 4.2, 11.4), 0.6),
                      ((-4.2, 4.4, 14.0), (4.4, 4.6, 13.0), 0.5)):
        t.line(a, b, sag, parts=9, lamps=11)
    t.litter(-3.2, 3.2, 0.4, 9, 16)
    t.prop('Palm', -2.6, 18.6, turn=40, scale=1.1), t.prop('Palm', 3.3, 18.9, turn=200, scale=1.25)
    t.prop('BarrelRed', 3.0, 2.2), t.prop('BarrelBlue', 3.4, 2.9, turn=50), t.prop('Sandbags', 2.0, 2.5, turn=12)
    for x, z, size in ((-3.2, 5.9, 1.4), (3.45, 7.3, 1.4), (-3.7, 9.8, 1.5), (1.5, 15.0, 1.3), (-2.6, 15.0, 1.3)):
        t.prop('Pot', x, z, scale=size, turn=60 * x)
    t.prop('Lamp', -3.1, 9.2)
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
        {'name': 'Sun', 'angles': SUN, 'Light': {'kind': 'Sun', 'colour': '#FFCB94', 'intensity': 2.6}},
        # One from the front, so that the face is seen, and one that draws the shoulders before the street.
        {'name': 'Front', 'position': (-1.3, 1.9, -1.9), 'Light': {'kind': 'Point', 'colour': '#FFDDB8', 'intensity': 1.1, 'range': 4.5}},
        {'name': 'Rim', 'position': (1.5, 2.3, 1.5), 'Light': {'kind': 'Point', 'colour': '#FFC08A', 'intensity': 1.7, 'range': 3.2}},
        {'name': 'Sky', 'Sky': {
            'sky': '#8CA3D2', 'ground': '#7C6554', 'haze': '#E0A67C', 'density': 0.55, 'hillColour': '#6E5A66', 'hills': 0.10, 'sea': '#5C6F8C',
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
            'name': 'Main Camera', 'tag': 'MainCamera', 'position': (-0.12, 1.02, -2.95), 'angles': (-2.5, 3, 0),
            'Camera': {'_fieldOfView': 37}, 'MainCamera': {}, 'SoundListener': {}
        }
    ]})


if __name__ == '__main__':
    build()
