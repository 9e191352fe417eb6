"""What moves in Harbour by itself: hooks and loads of cranes, fans, signs, gulls; and smoke, which Glacier has as well.

All of it is for the eye alone. It has no colliders, so bullets and feet pass, and it hangs higher than people stand, so that nobody takes
it for one of them. Each client moves it as it likes: nothing in a match depends on it."""
import math

import effects
import files
import widgets
from letters import write
from maths import Turn, add, lerp, sub
from props import PAINTED, WOVEN
from shapes import block, plate, tube
from town import MATERIAL, Town

FOLDER = 'Animations/Harbour/'
DARK, STEEL, OCHRE, BRONZE, WHITE, RED = '#2E3236', '#8E9694', '#D9A43C', '#C08A45', '#E9E6DC', '#A65B4B'
# How much rope cranes have out at least: those over the sites, and the one on the quay.
SHORT, LONG = 1.8, 6.8
# Seconds for a circle, to the left if they are below 0; the middle of it; how wide it is; and how much it leans.
GULLS = (17, (4, 12, 32), 8, 7), (-21, (-8, 14, 24), 10, -6), (23, (2, 13, -4), 12, 6), (-19, (-2, 12, -28), 9, -6)


def hook():
    """Below its pulley, with stripes that warn of it."""
    bow = []
    # Out along its back, and back inside, where it is thinner towards the point.
    for i in (*range(11), *reversed(range(11))):
        way, wide = math.radians(90 - 27 * i), 0.21 if len(bow) < 11 else 0.21 - 0.10 * math.sin(math.pi * (i + 1) / 12)
        bow.append((wide * math.cos(way), wide * math.sin(way) - 0.86))
    return [
        block((0.30, 0.46, 0.62), (0, -0.23, 0), OCHRE), block((0.31, 0.11, 0.63), (0, -0.23, 0), DARK),
        block((0.09, 0.26, 0.09), (0, -0.56, 0), DARK), plate(0.10, bow, (0, 0, 0), DARK)
    ]


def trolley():
    return [block((1.0, 0.30, 1.2), (0, -0.20, 0), DARK), block((0.62, 0.10, 1.3), (0, -0.33, 0), OCHRE)]


def ropes(thick=0.03):
    """A metre of them: they are drawn out."""
    return [block((thick, 1, thick), (0, -0.5, z), DARK) for z in (-0.2, 0.2)]


def cables():
    """Those of the tower crane, which are seen from afar."""
    return ropes(0.06)


def propeller():
    """Of bronze, on a chain: it waits for its ship."""
    parts = [tube([(-0.16, 0.10, 0.10), (0.06, 0.14, 0.14), (0.16, 0.06, 0.06)], (0, 0, 0), BRONZE)]
    leaf = [(0.05, 0.08), (0.17, 0.28), (0.21, 0.46), (0.13, 0.62), (-0.02, 0.66), (-0.13, 0.56), (-0.16, 0.36), (-0.07, 0.08)]
    for turn in (0, 90, 180, 270):
        parts.append(plate(0.035, leaf, (0, 0, 0), BRONZE, angles=(Turn.euler(0, 0, turn) * Turn.euler(0, 62, 0)).angles()))
    for part in parts:
        part.update({'metal': 0.6, 'polish': 0.5})
    return parts + [block((0.05, 0.9, 0.05), (0, 0.55, -0.1), DARK)]


def fan():
    """Of a hall, as wide as a man's arms."""
    parts = [tube([(-0.07, 0.11, 0.11), (0.07, 0.08, 0.08)], (0, 0, 0), DARK)]
    for turn in range(0, 360, 72):
        at = Turn.euler(0, 0, turn) * (0, 0.29, 0)
        parts.append(block((0.21, 0.42, 0.015), at, STEEL, angles=(Turn.euler(0, 0, turn) * Turn.euler(0, 32, 0)).angles()))
    return parts


def anchor():
    """The chandler's sign, cut out of wood."""
    gold = '#D9B45C'
    return [
        block((0.08, 1.0, 0.08), (0, -0.60, 0), gold), block((0.08, 0.08, 0.44), (0, -0.26, 0), gold),
        block((0.08, 0.10, 0.64), (0, -1.11, 0), gold),
        *(block((0.08, 0.30, 0.08), (0, -0.93, z), gold) for z in (-0.30, 0.30)), block((0.03, 0.12, 0.03), (0, -0.06, 0), DARK)
    ]


def scanner():
    """A ship's radar."""
    return [
        block((1.9, 0.22, 0.14), (0, 0.2, 0), WHITE), block((1.7, 0.12, 0.02), (0, 0.2, -0.07), DARK),
        block((0.2, 0.3, 0.2), (0, 0, 0), STEEL)
    ]


def gull():
    """Glides with bent wings, as wide as a man's stride."""
    grey, black = '#B9C2C8', '#2B2E31'
    parts = [
        tube([(-0.30, 0.05, 0.012), (-0.16, 0.055, 0.05), (0.06, 0.075, 0.07), (0.20, 0.045, 0.05), (0.25, 0.01, 0.01)], (0, 0, 0),
             '#F6F5F0', sides=6),
        block((0.02, 0.02, 0.06), (0, -0.005, 0.27), '#E0A63C')
    ]
    for way in (-1, 1):
        for wide, deep, (x, y, z), turn, lean, tint in ((0.36, 0.16, (0.21, 0.12, 0.05), -10, 24, grey),
                                                        (0.36, 0.12, (0.53, 0.21, 0.01), 16, 10, grey),
                                                        (0.14, 0.08, (0.76, 0.25, -0.03), 28, 6, black)):
            parts.append(block((wide, 0.014, deep), (way * x, y, z), tint, angles=(0, way * turn, way * lean)))
    return parts


def spreader():
    """What holds a container by its corners, and the container's frame."""
    steel = '#8A4A3C'
    parts = [block((5.2, 0.24, 0.6), (0, -0.12, 0), OCHRE)]
    for x in (-1, 1):
        for z in (-1, 1):
            start, end = (x * 2.4, -0.2, 0), (x * 3.0, -1.05, z * 1.16)
            angles = Turn.look(sub(end, start)).angles()
            parts.append(block((0.04, 0.04, math.dist(start, end)), lerp(start, end, 0.5), DARK, angles=angles))
            parts.append(block((0.18, 2.6, 0.18), (x * 2.98, -2.34, z * 1.15), steel))
        parts += [block((0.14, 0.16, 2.3), (x * 2.99, y, 0), steel) for y in (-1.1, -3.6)]
    return parts + [block((5.9, 0.16, 0.14), (0, y, z), steel) for y in (-1.1, -3.6) for z in (-1.16, 1.16)]


MESHES = {'CraneHook': hook, 'CraneTrolley': trolley, 'CraneRopes': ropes, 'TowerCables': cables, 'Propeller': propeller, 'Fan': fan,
          'AnchorSign': anchor, 'Scanner': scanner, 'Gull': gull, 'Spreader': spreader}


def wave(seconds, size, times=1):
    """Swings out to both sides and back, as what hangs does, so many times."""
    long, steep = seconds / times, size * math.tau * times / seconds
    keys = [[0, 0, steep, steep]]
    for i in range(times):
        keys += [[long * (i + 0.25), size, 0, 0], [long * (i + 0.75), -size, 0, 0], [long * (i + 1), 0, steep, steep]]
    return keys


def soft(*points):
    """From value to value, with a rest at each."""
    return [[time, value, 0, 0] for time, value in points]


def let_down(times, least):
    """Ropes get longer, by as much as that at these times, and what they hold sinks."""
    return (('Ropes', 'scale.y', soft(*((time, least + more) for time, more in times))),
            ('Held', 'position.y', soft(*((time, -least - more) for time, more in times))))


def motion(name, seconds, *tracks):
    """A state machine that repeats them. Each is a node below its object (empty for the object itself), what moves of it, and how."""
    clip = FOLDER + name + 'Clip'
    files.write(clip, {'AnimationClip': {'length': seconds, 'loops': True, 'properties': [
        {'node': node or None, 'field': field, 'curve': curve} for node, field, curve in tracks]}})
    widgets.machine(FOLDER + name, {}, start=clip)


def build():
    for name, make in MESHES.items():
        files.write('Props/' + name, {'ShapedMesh': {'parts': make()}})
    # The picture of a container's wall takes half a metre of a mesh, and two of what it shows: its object is drawn out.
    files.write('Props/HungContainer', {'ShapedMesh': {'parts': [block((6.05 / 4, 0.24, 2.4 / 4), (0, 0.125, 0), RED, pattern=1)]}})
    letters = Town()
    write(letters, 'VARRIK', (0, 0, 0), 0, 0.86, WHITE)
    files.write('Props/HungName', {'PictureMesh': {'pictures': [{
        'position': b['position'], 'size': b['size'][:2], 'from': b['partAt'], 'to': add(b['partAt'], b['partSize'])
    } for b in letters.blocks['Letters']]}})

    # A trolley goes to the end of its way, lets its hook down, and comes back. The tower crane can't decide where to put its load.
    motion('Crane', 26, ('Trolley', 'position.x', soft((0, 0), (5, -0.75), (14, -0.75), (18, 0.7), (22, 0.7), (26, 0))),
           ('Swing', 'rotation.z', wave(26, 2, 6)),
           *let_down(((0, 0), (6, 0), (9, 0.9), (11, 0.9), (14, 0), (17, 0), (20, 0.6), (26, 0)), SHORT))
    motion('TowerCrane', 36, ('Swing', 'rotation.z', wave(36, 0.7, 5)), ('Held', 'rotation.y', wave(36, 14)),
           *let_down(((0, 0), (4, 0), (13, 2.6), (18, 2.6), (27, 0), (36, 0)), LONG))
    motion('Propeller', 22, ('', 'rotation.y', wave(22, 38)))
    motion('Sign', 4.2, ('', 'rotation.z', wave(4.2, 5)))
    motion('Fan', 1.6, ('', 'rotation.z', [[0, 0], [1.6, 360]]))
    motion('Scanner', 3.2, ('', 'rotation.y', [[0, 0], [3.2, 360]]))
    for i, (seconds, *_) in enumerate(GULLS):
        # It glides, and beats its wings now and then.
        beats = [[0, 1.5], [5, 1.5], *([5 + 0.14 * k, (2.8, 0.3)[k % 2]] for k in range(1, 9)), [6.4, 1.5], [abs(seconds), 1.5]]
        motion('Gull%d' % i, abs(seconds), ('Way', 'rotation.y', [[0, 0], [abs(seconds), math.copysign(360, seconds)]]),
               ('Gull', 'scale.y', beats))


def thing(name, at, mesh=None, material=PAINTED, moves=None, angles=(0, 0, 0), scale=None, children=(), shadow=False):
    return {
        'name': name, 'position': at, 'angles': angles if any(angles) else None, 'scale': scale,
        'Animator': {'_stateMachine': FOLDER + moves} if moves else None, 'MeshFilter': {'_mesh': 'Props/' + mesh} if mesh else None,
        'MeshRenderer': {'_materials': [material], '_castsShadows': None if shadow else False} if mesh else None,
        'children': list(children) or None
    }


def hung(long, mesh, on='CraneRopes', **more):
    """On ropes that are so long; both swing."""
    return thing('Swing', (0, 0, 0), children=[
        thing('Ropes', (0, 0, 0), on, scale=(1, long, 1)), thing('Held', (0, -long, 0), mesh, **more)])


def crane(at):
    """What runs along the beam of a crane, from below it."""
    return thing('Crane', at, moves='Crane', children=[thing('Trolley', (0, 0, 0), 'CraneTrolley', children=[hung(SHORT, 'CraneHook')])])


def tower_crane(at):
    """A container, from the end of its arm."""
    names = [thing('Name%d' % yaw, (0, -2.8, z), 'HungName', MATERIAL % 'Letters', angles=(0, yaw, 0))
             for z, yaw in ((-1.22, 0), (1.22, 180))]
    wall = thing('Container', (0, -3.65, 0), 'HungContainer', MATERIAL % 'Container', scale=(4, 10.75, 4))
    return thing('TowerCrane', at, moves='TowerCrane', children=[hung(LONG, 'Spreader', 'TowerCables', children=[wall, *names])])


def circling(number, at, wide, tilt):
    """A gull flies around a place, a little lower on one side."""
    way = 1 if GULLS[number][0] > 0 else -1
    bird = thing('Gull', (-wide * way, 0, 0), 'Gull', WOVEN, angles=(0, 0, -24 * way), scale=(1.5, 1.5, 1.5))
    return thing('Gull%d' % number, at, moves='Gull%d' % number, angles=(tilt, 0, 0), children=[thing('Way', (0, 0, 0), children=[bird])])


def smoke(at, size, tint):
    """From a chimney; the wind takes it along."""
    return {'name': 'Smoke', 'position': at, 'angles': (-58, 60, 0), **effects.particles(
        'Smoke', rate=1.8, duration=60, life=(8, 11), speed=(0.9, 1.2), size=(size, size * 1.3), spread=5,
        colours=[[0, tint + '00'], [0.08, tint + 'B8'], [0.5, tint + '68'], [1, tint + '00']], growth=[[0, 0.5], [1, 3.4]], loops=True,
        playsAtStart=True)}


def harbour():
    """Each object, and two corners of the space in which it moves, seen from its place. There is one in each quarter, or more."""
    for i, (x, z) in enumerate(((-11.2, 2.6), (11.2, 0.6))):
        yield {**crane((x, 7.5, z)), 'name': 'Crane%d' % i}, (-1.5, -4.7, -0.8), (1.5, 0, 0.8)
    yield tower_crane((-3.0, 19.0, 31.6)), (-3.7, -13.3, -2.4), (3.7, 0, 2.4)
    yield thing('Scanner', (16.0, 15.0, 42.15), 'Scanner', moves='Scanner'), (-1, -0.2, -1), (1, 0.4, 1)
    for i, z in enumerate((-10.48, 4.48)):
        yield thing('Fan%d' % i, (0, 3.45, z), 'Fan', moves='Fan'), (-0.6, -0.6, -0.1), (0.6, 0.6, 0.1)
    yield thing('Propeller', (-0.95, 4.5, -29.7), 'Propeller', moves='Propeller', shadow=True), (-0.8, -0.8, -0.8), (0.8, 1.1, 0.8)
    yield thing('Sign', (-5.9, 4.95, -28.62), 'AnchorSign', WOVEN, 'Sign', shadow=True), (-0.2, -1.2, -0.4), (0.2, 0, 0.4)
    for i, (_, at, wide, tilt) in enumerate(GULLS):
        yield circling(i, at, wide, tilt), (-wide - 2, -3, -wide - 2), (wide + 2, 3, wide + 2)
    for i, (at, size, tint) in enumerate((((19.4, 15.6, 42.8), 1.1, '#6E6A68'), ((-19.9, 12.7, -1.0), 1.0, '#8E8882'))):
        yield {**smoke(at, size, tint), 'name': 'Smoke%d' % i}, (-1, 0, -1), (12, 12, 12)
