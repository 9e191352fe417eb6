"""The corner of the town in which a soldier stands behind the menu, in the evening."""
import files
import grounds
import plants
import skyline
from fronts import Front, roof
from items import ITEMS
from town import GLASS, GROUND, LIT, PAVING, TRIM, Town, meshes, standing

SUN = (22, 322, 0)

# From x to x and from z to z, how high, the colour; then each front that the camera sees, with what stands where along it, and how high
# if it is above people's heads. A shop on the left turns its front to the camera; on the right fruit is sold.
HOUSES = (
    ((-12, -3.6, -1, 6.4), 6.2, '#E2AC96', (
        ('E', 'carpets', ('door', 1.6), ('rugs', 3.9), ('door', 6.1), ('window', 3.9, 3.42), ('window', 6.1, 3.42)),)),
    ((-12, -2.9, 11.2, 18), 7.0, '#EDDDBB', (
        ('S', 'market', ('door', 4.6), ('shop', 7.4), ('window', 4.6, 3.42), ('bay', 7.4, 3.42)),
        ('E', 'market', ('grille', 1.6), ('door', 4.2), ('bay', 2.0, 3.42), ('window', 4.6, 3.42)))),
    ((3.8, 12, 1.4, 9.6), 6.8, '#E8CB97', (
        ('W', 'market', ('grille', 1.2), ('shop', 4.0), ('door', 6.6), ('bay', 2.8, 3.42), ('window', 5.8, 3.42)),)),
    ((4.6, 12, 10.4, 17), 5.4, '#DDA580', (('W', 'sea', ('door', 1.4), ('grille', 4.0), ('balcony', 3.0, 3.42)),)),
)


def corner():
    t = Town()
    t.box('Ground', -16, 16, -1, 0, -6, 26, GROUND), t.box('Paving', -9, 4.2, 0, 0.03, -6, 25.6, PAVING)
    grounds.street(t, -3.6, 3.8, -2, 25, 0.03, bands=3.4)
    for sides, height, colour, fronts in HOUSES:
        t.box('Plaster', *sides[:2], 0, height, *sides[2:], colour), roof(t, *sides, height)
        for side, style, *parts in fronts:
            front = Front(t, side, sides, height, colour, style)
            front.surface()
            for kind, *place in parts:
                getattr(front, kind)(*place)
    # The street goes down to the sea, between palms and a tower.
    skyline.tower(t, 5.6, 22.6, 0, 5.0, ('#EADFC8', '#C9785A'))
    t.box('Stone', -16, 16, 0, 0.25, 25.6, 26.0, TRIM), t.box('Plaster', -16, 16, 0.85, 1.0, 25.6, 26.0, TRIM)
    for i in range(28):
        t.box('Plaster', -8 + 0.62 * i, -7.84 + 0.62 * i, 0.25, 0.85, 25.7, 25.9, TRIM)
    t.prop('Palm', -2.2, 22.6, turn=40, scale=1.1), t.prop('Palm', 3.0, 24.0, turn=200, scale=1.25)
    # The soldier stands on a star of small stones.
    t.shape('Mosaic', -2.1, 2.3, 0.05, 0.05, -1.6, 2.8, '#D6CBBB')
    t.stall(2.15, 3.65, 4.3, 6.5, 'E', ('#E9E2D2', '#B94B38')), t.prop('Sandbags', 2.0, 2.5, turn=12)
    t.crate(-2.85, 1.15, 0.9, turn=9), t.crate(-2.9, 1.2, 0.6, 0.9, 24)
    t.line((-2.9, 6.3, 12.6), (3.8, 6.5, 9.2), 0.5, parts=9, lamps=11)
    for house, side, at, high, wide in ((0, 'E', 5.2, 5.6, 3.0), (1, 'S', 8.9, 6.6, 1.6), (2, 'W', 4.6, 6.0, 3.0)):
        plants.climber(t, side, HOUSES[house][0], at, high, wide)
    for x, z, size in ((-3.2, 5.9, 1.4), (3.45, 7.5, 1.4), (-2.5, 10.6, 1.5)):
        t.prop('Pot', x, z, scale=size, turn=60 * x)
    # People are at home.
    for pane in t.blocks['Glass']:
        if pane['colour'] == GLASS:
            pane['colour'] = LIT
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
        {'name': 'Sun', 'angles': SUN, 'Light': {'kind': 'Sun', 'colour': '#FFC88E', 'intensity': 2.7}},
        # One from the front, so that the face is seen, and one that draws the shoulders before the street; then what lights the shops.
        *({'name': name, 'position': at, 'Light': {'kind': 'Point', 'colour': colour, 'intensity': bright, 'range': wide}}
          for name, at, colour, bright, wide in (
              ('Front', (-1.3, 1.9, -1.9), '#FFDDB8', 0.7, 4.5), ('Rim', (-1.2, 2.4, 1.3), '#FFC890', 3.2, 3.2),
              ('Fruit', (2.9, 2.1, 5.2), '#FFB25E', 3.0, 4.0), ('Spices', (-4.6, 2.4, 9.8), '#FFB25E', 2.0, 4.0))),
        {'name': 'Sky', 'Sky': {
            'sky': '#8FB2E6', 'ground': '#7C6554', 'haze': '#FFC79A', 'density': 1.6, 'hillColour': '#7A6478', 'hills': 0.10,
            'sea': '#4F7C98', 'clouds': 'Textures/Sky/Sandstone'
        }},
        {'name': 'Shown', 'children': meshes(t, 'Menu/', SUN) + standing(t, False)},
        {
            'template': 'Characters/Ct/Blue', 'position': (0.06, 0.03, 0), 'angles': (0, 170, 0),
            'Animator': {'_stateMachine': 'Menu/Soldier', '_rig': 'Characters/Rig'},
            'MenuSoldier': {
                '_animator': '.', '_hand': 'BipBase R Hand', '_weapon': '/Weapons/AKR/AKR_Model', '_weaponNumber': 44
            }
        },
        {
            'name': 'Main Camera', 'tag': 'MainCamera', 'position': (-0.05, 1.21, -2.08), 'angles': (-1.8, 3, 0),
            'Camera': {'_fieldOfView': 37}, 'MainCamera': {}, 'SoundListener': {}
        }
    ]})


if __name__ == '__main__':
    build()
