"""Writes the levels: what stands in them, what is heard, where players enter, buy, plant and score, and the map."""
import math

import files
import flags
import glacier
import harbour
import reach
import sandstone
import sight
import textures
from props import PAINTED, PROPS
from town import AMBIENT_ZONES, BULLETS, DECALS, MATERIAL, OCCLUDERS, OUT_OF_REACH, SURFACES, THIN, meshes, prop_size, standing

PLANS = (sandstone, harbour, glacier)


def radar(t, extent, area):
    """The level from above: ways are bright, houses hardly there, low things in between. Where nobody comes there is nothing."""
    size = 256

    def pixel(v):
        return round((v + extent) / (2 * extent) * size)

    west, east, south, north = (min(max(pixel(v), 0), size) for v in area)
    pixels = [[(0.72, 0.76, 0.80, 0.62 if west <= x < east and south <= size - 1 - row < north else 0) for x in range(size)]
              for row in range(size)]
    flat = [(at, s, surface) for surface, at, s, _ in t.solids if at[1] + s[1] / 2 > 0.1 and at[1] - s[1] / 2 < 2]
    for at, s, surface in sorted(flat, key=lambda item: item[0][1] + item[1][1] / 2):
        top = at[1] + s[1] / 2
        colour = (0.62, 0.67, 0.72, 0.66)
        if top > 1.05:
            colour = (0.42, 0.47, 0.53, 0.75)
        if top > 3.9:
            colour = (0.13, 0.16, 0.20, 0.38)
        x0, x1, z0, z1 = (pixel(v) for v in (at[0] - s[0] / 2, at[0] + s[0] / 2, at[2] - s[2] / 2, at[2] + s[2] / 2))
        left, right, low, high = (0, size, 0, size) if top > 3.9 else (west, east, south, north)
        for z in range(max(z0, low), min(z1, high)):
            for x in range(max(x0, left), min(x1, right)):
                edge = top > 3.9 and surface != 'Rock' and (x in (x0, x1 - 1) or z in (z0, z1 - 1))
                pixels[size - 1 - z][x] = (0.9, 0.94, 1.0, 0.85) if edge else colour
    return pixels


def definition(plan):

    def side(character, skins):
        return {'character': character, 'skins': skins}

    path = 'Levels/%s/' % plan.NAME
    return {
        'LevelDefinition': {
            '_displayName': plan.NAME, '_previewImage': path + 'Preview', '_fullScreenImage': path + 'FullScreen',
            '_sceneName': plan.NAME,
            '_schema': {'_texture': path + 'Radar', '_cameraPosition': (0, 0, 0), '_cameraSize': plan.EXTENT},
            '_gameModes': {'value': plan.MODES}, '_ctArms': 'Ct', '_ctCharacters': side('Ct', ['Blue', 'Grey']),
            '_trArms': 'Tr', '_trCharacters': side('Tr', ['Sand', 'Olive']), '_soundBank': 'Ambience',
            '_levelLoadingEvent': 'event:/Music/LevelLoading'
        }
    }


def standing_in_the_way(t):
    """All that somebody walks into: middle, size and turn of each box."""
    boxes = [(at, size, angles[1]) for _, at, size, angles in t.solids]
    boxes += [((x, y + solid[1] / 2, z), prop_size(mesh, solid), turn) for mesh, (x, y, z), turn, _, solid in t.props if solid]
    return boxes + [(at, size, angles[1]) for at, size, angles in t.thickets]


def is_free(boxes, x, z, floor):
    """Whether somebody can stand there without touching anything."""
    room = 0.6
    for at, size, turn in boxes:
        if at[1] + size[1] / 2 < floor + 0.05 or at[1] - size[1] / 2 > floor + 2:
            continue
        dx, dz = abs(x - at[0]), abs(z - at[2])
        radius = math.hypot(size[0], size[2]) / 2
        if (math.hypot(dx, dz) < radius + room) if turn else (dx < size[0] / 2 + room and dz < size[2] / 2 + room):
            return False
    return True


def free_way(boxes, x, z, height, yaw):
    """Metres until a line meets something that goes from there, in that direction and at that height."""
    least = 100.0
    sin, cos = math.sin(math.radians(yaw)), math.cos(math.radians(yaw))
    for at, size, turn in boxes:
        if abs(at[1] - height) > size[1] / 2:
            continue
        # As the box sees it, whose sides lie along the axes.
        own_sin, own_cos = math.sin(math.radians(turn)), math.cos(math.radians(turn))
        dx, dz = x - at[0], z - at[2]
        enter, leave = 0.0, least
        for start, way, half in ((dx * own_cos - dz * own_sin, sin * own_cos - cos * own_sin, size[0] / 2),
                                 (dx * own_sin + dz * own_cos, sin * own_sin + cos * own_cos, size[2] / 2)):
            if abs(way) < 1e-6:
                leave = leave if abs(start) < half else -1.0
            else:
                near, far = sorted(((-half - start) / way, (half - start) / way))
                enter, leave = max(enter, near), min(leave, far)
        if enter < leave:
            least = enter
    return least


# How far who begins must see, and how far there must be nothing before their feet that they can look over; metres.
VIEW, STRIDE = 6.0, 3.5


def best_look(boxes, x, z, floor, ahead):
    """Where to look from there: ahead, or beside that when one sees farther. None if it is nowhere."""
    best, most = None, 0.0
    for turn in (0, -25, 25, -50, 50):
        yaw = ahead + turn
        # They may stand up to 0.2 m beside the place.
        side = math.cos(math.radians(yaw)) * 0.35, -math.sin(math.radians(yaw)) * 0.35
        starts = [(x + side[0] * i, z + side[1] * i) for i in (-1, 0, 1)]
        view = min(free_way(boxes, *start, floor + 1.6, yaw) for start in starts)
        if view < VIEW or min(free_way(boxes, *start, floor + 0.9, yaw) for start in starts) < STRIDE:
            continue
        worth = min(view, 20) - abs(turn) / 10
        if worth > most:
            best, most = yaw % 360, worth
    return best


def free_places(t, area, ahead=0):
    """The middles of squares in the area in which nothing stands, so that nobody begins on a crate, or with a wall before them;
    and where to look from there."""
    x0, x1, z0, z1, floor = area
    size = 1.2
    boxes = standing_in_the_way(t)
    for i in range(int((x1 - x0) / size)):
        for j in range(int((z1 - z0) / size)):
            x, z = x0 + size * (i + 0.5), z0 + size * (j + 0.5)
            look = best_look(boxes, x, z, floor, ahead) if is_free(boxes, x, z, floor) else None
            if look is not None:
                yield (x, floor + 1, z), look


def spawn_zones(plan, t):
    """Both teams begin with a look towards each other."""
    size = (0.4, 2, 0.4)
    for team, area in plan.SPAWNS.items():
        for at, yaw in free_places(t, area, 0 if team == 'Tr' else 180):
            yield 'SpawnZone', {'_team': team}, team + 'Spawn', at, size, yaw
    # For those who have no side: a few in each part of the level.
    for area in (*plan.SPAWNS.values(), *plan.SITES.values()):
        places = list(free_places(t, area))
        for at, yaw in places[::len(places) // 8 + 1]:
            yield 'SantaClauseSpawnZone', {}, 'OpenSpawn', at, size, yaw


def box_zone(component, fields, name, area):
    """From below the floor: feet may sink in by a hair."""
    x0, x1, z0, z1, floor = area
    return component, fields, name, ((x0 + x1) / 2, floor + 1.25, (z0 + z1) / 2), (x1 - x0, 3.5, z1 - z0), 0


def zones(plan, t):
    found = list(spawn_zones(plan, t))
    found += [box_zone('WeaponBuyZone', {'_team': team}, team + 'BuyZone', area) for team, area in plan.SHOPS.items()]
    found += [box_zone('BombSite', {'_type': site}, 'Site' + site, area) for site, area in plan.SITES.items()]
    made = [{
        'name': name, 'position': at, 'angles': (0, yaw, 0) if yaw else None, 'scale': size, component: fields
    } for component, fields, name, at, size, yaw in found]
    return made + [flags.base(team, at, yaw) for team, (at, yaw) in plan.FLAGS.items()]


def occluder(surface, at, size):
    """A little smaller than what it stands for, so that nobody who is in sight counts as hidden."""
    return {
        'name': surface, 'layer': OCCLUDERS, 'position': at, 'scale': tuple(v - 2 * min(0.2, v / 8) for v in size),
        'BoxCollider': {}
    }


def colliders(plan, t):
    """Walked on and run against; hit by bullets, which ask what they hit. Large ones also hide what is behind them, and
    take the marks of grenades."""
    ground, hit, hiding, marked = [], [], [], []
    for surface, at, size, angles in t.solids:
        collider = {'position': at, 'angles': angles if any(angles) else None, 'BoxCollider': {'_size': size}}
        ground.append({'name': surface, **collider})
        hit.append({'name': surface, 'layer': BULLETS, 'tag': 'SurfaceType/' + SURFACES[surface][3], **collider})
        if size[1] >= 2 and max(size[0], size[2]) >= 1 and not any(angles):
            hiding.append(occluder(surface, at, size))
        if min(size[0], size[2]) > 3:
            marked.append({'name': surface, 'layer': DECALS, **collider})
    hit += [{
        'name': surface, 'layer': BULLETS, 'tag': 'SurfaceType/' + SURFACES[surface][3], 'position': at,
        'angles': angles if any(angles) else None, 'BoxCollider': {'_size': size}
    } for surface, at, size, angles in t.panels]
    ground += [{'name': name, 'position': at, 'angles': angles, 'BoxCollider': {'_size': size}}
               for name, boxes in (('Slope', t.slopes), ('Thicket', t.thickets)) for at, size, angles in boxes]
    # Nothing comes to lie where nobody can take it.
    start, area = plan.SPAWNS['Tr'], plan.AREA
    left_out = [{'name': 'Gap', 'layer': OUT_OF_REACH, 'position': at, 'BoxCollider': {'_size': size}}
                for at, size in reach.out_of_reach(standing_in_the_way(t), area, ((start[0] + start[1]) / 2, start[2] + 1))]
    return [{'name': name, 'children': children}
            for name, children in (('Solid', ground), ('Hit', hit), ('Hiding', hiding), ('Marked', marked), ('OutOfReach', left_out))]


def area_box(low, high):
    """Neighbours overlap by a hair, so that nobody is between them."""
    return {
        'name': 'Box', 'position': [(a + b) / 2 for a, b in zip(low, high)], 'scale': [b - a + 0.01 for a, b in zip(low, high)],
        'StaticOcclusionAreaBox': {}
    }


def renderers(item, above):
    """The paths of all that is drawn of an object."""
    path = above + item['name']
    return [path] * bool(item.get('MeshRenderer')) + [found for child in item.get('children') or () for found in renderers(child, path + '/')]


def shown(plan, t):
    """All that is drawn, and the areas from which only some of it is seen. All of it is drawn for whoever is in no other area:
    high up, or within a wall."""
    folder = 'Levels/%s/' % plan.NAME
    parts, rest, areas = sight.seen(plan, t)
    drawn = meshes(t, folder, plan.SUN['angles'], parts) + standing(t) + [item for item, *_ in t.moving]
    return [
        {'name': 'Shown', 'StaticOcclusionArea': {}, 'children': drawn + [area_box(*box) for box in rest]},
        {'name': 'Areas', 'children': [{
            'name': 'Area%d' % i, 'StaticOcclusionArea': {'_meshRenderers': [path for part in seen for path in renderers(drawn[part], 'Shown/')]},
            'children': [area_box(*box) for box in boxes]
        } for i, (boxes, seen) in enumerate(areas)]}
    ]


def write(plan):
    t = plan.plan()
    t.enclose(*plan.AREA)
    name = plan.NAME
    files.write('Levels/' + name, definition(plan))
    textures.write('Levels/%s/Radar' % name, radar(t, plan.EXTENT, plan.AREA))
    heard = [{
        'name': kind, 'tag': 'AmbientType/' + kind, 'layer': AMBIENT_ZONES, 'position': at,
        'BoxCollider': {'_size': size, '_trigger': True}
    } for kind, at, size in plan.AMBIENCE]
    sun = dict(plan.SUN)
    town = 'Levels/%s/Town' % name
    files.write(town, {
        'children': [
            {'name': 'Sun', 'angles': sun.pop('angles'), 'Light': {'kind': 'Sun', **sun}},
            {'name': 'Sky', 'Sky': {**plan.SKY, 'clouds': 'Textures/Sky/' + name}},
            *shown(plan, t), *colliders(plan, t),
            {'name': 'AmbientSound', 'tag': 'AmbientType/' + plan.AMBIENT, 'children': heard}
        ]
    })
    at, angles = plan.VIEW
    files.write('Scenes/' + name, [
        {'template': town}, {'name': 'Zones', 'children': zones(plan, t)},
        {'name': 'Main Camera', 'tag': 'MainCamera', 'position': at, 'angles': angles, 'Camera': {'_fieldOfView': 58}}
    ])


# What a surface has besides its relief: ice mirrors, some gleam, and what has no joints is seen once more, smaller, from near, and
# larger from afar.
MORE = {
    'Ice': ['SHINY', 'SNOW'], 'Snow': ['FINE', 'SNOW'], 'Drift': ['SNOW', 'FRAYED'], 'Tracks': ['CUT', 'SNOW'],
    **dict.fromkeys(('Paving', 'Tile', 'Metal', 'Container'), ['GLEAM']), 'Wood': ['FINE'],
    'Rock': ['FINE', 'WIDE', 'SNOWED'], **dict.fromkeys(('Plaster', 'Ground'), ['FINE', 'WIDE'])
}
# Those that have none.
FLAT = {
    'Glass': ['SHINY'], 'PeaksWest': ['CUT', 'SNOW'], 'PeaksEast': ['CUT', 'SNOW'], **dict.fromkeys(THIN, ['CUT', 'LEAVES']), 'Cloth': ['LEAVES'],
    **dict.fromkeys(('Whale', 'Mosaic', 'Painting', 'Harbour', 'Ornament'), ['CUT']), 'Letters': ['CUT', 'FOLDED']
}


def build():
    for surface, (texture, *_) in SURFACES.items():
        features = FLAT.get(surface) or ['RELIEF', *MORE.get(surface, ())]
        files.write(MATERIAL % surface, {'Material': {
            'shader': 'Shaders/Standard', 'features': features, 'texture': texture and 'Textures/Surfaces/' + texture,
            'bothSides': surface in THIN or None, 'repeats': surface not in FLAT or surface == 'Ornament' or None
        }})
    for name, (make, _, look) in PROPS.items():
        parts = make()
        for part in parts:
            part['metal'], part['polish'] = (0.25, 0.35) if look == PAINTED else (None, None)
        files.write('Props/' + name, {'ShapedMesh': {'parts': parts}})
    for plan in PLANS:
        write(plan)


if __name__ == '__main__':
    build()
