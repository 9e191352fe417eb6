"""The bones of people. Spine, head and legs stand straight at rest; arms hang away from the body, each bone with z along
itself and y to the thumb's side."""
from maths import Turn, add, normal, scale, sub

L, R = 'L', 'R'
SIDES = ((L, -1), (R, 1))


def name(part, side=None):
    return 'BipBase ' + (side + ' ' if side else '') + part


ARM = normal((0.78, -0.62, 0.0))
UPPER, FORE = 0.275, 0.255
THIGH, CALF = 0.425, 0.43

# Where each bone stands at rest in the world, and what it hangs on.
places = {
    name('Pelvis'): (None, (0, 0.97, 0), Turn()),
    name('Spine1'): (name('Pelvis'), (0, 1.10, 0.0), Turn()),
    name('Spine2'): (name('Spine1'), (0, 1.28, 0.0), Turn()),
    name('Neck1'): (name('Spine2'), (0, 1.50, 0.0), Turn()),
    name('Head'): (name('Neck1'), (0, 1.585, 0.015), Turn()),
}
for side, s in SIDES:
    arm = (ARM[0] * s, ARM[1], ARM[2])
    shoulder = (0.185 * s, 1.435, 0.0)
    turn = Turn.look(arm, (0, 0, 1))
    places[name('Clavicle', side)] = (name('Spine2'), (0.03 * s, 1.44, 0.0), Turn())
    places[name('UpperArm', side)] = (name('Clavicle', side), shoulder, turn)
    elbow = add(shoulder, scale(arm, UPPER))
    places[name('Forearm', side)] = (name('UpperArm', side), elbow, turn)
    wrist = add(elbow, scale(arm, FORE))
    places[name('Hand', side)] = (name('Forearm', side), wrist, turn)
    # The thumb, then the fingers from the first to the last.
    hand = name('Hand', side)
    places[name('Thumb0', side)] = (hand, add(wrist, turn * (0.0, 0.035, 0.03)), turn)
    if side == R:
        for i in range(5):
            places[name('Finger%d' % i, side)] = (hand, add(wrist, turn * (0.0, 0.03 - 0.018 * i, 0.09)), turn)
    hip = (0.095 * s, 0.92, 0.0)
    places[name('Thigh', side)] = (name('Pelvis'), hip, Turn())
    places[name('Calf', side)] = (name('Thigh', side), add(hip, (0.012 * s, -THIGH, 0.012)), Turn())
    places[name('Foot', side)] = (name('Calf', side), add(hip, (0.018 * s, -THIGH - CALF + 0.02, -0.02)), Turn())


def asset(top=None):
    """The rig's bones, all of them or those from one on."""
    bones = []
    taken = set()
    for bone, (parent, place, turn) in places.items():
        if top and bone != top and parent not in taken:
            continue
        taken.add(bone)
        if parent in taken:
            _, outer, outer_turn = places[parent]
            back = outer_turn.inverse()
            bones.append({
                'name': bone, 'parent': parent, 'position': back * sub(place, outer), 'angles': (back * turn).angles()
            })
        else:
            bones.append({'name': bone, 'position': place, 'angles': turn.angles()})
    return {'Rig': {'bones': bones}}


def objects(top=None):
    """The same bones as objects of a template."""
    made = {}
    roots = []
    for bone in asset(top)['Rig']['bones']:
        made[bone['name']] = {'name': bone['name'], 'position': bone['position'], 'angles': bone['angles']}
        if bone.get('parent'):
            made[bone['parent']].setdefault('children', []).append(made[bone['name']])
        else:
            roots.append(made[bone['name']])
    return roots


def named():
    """The bones by the names that the game has for them."""
    bones = {
        'Head': name('Head'), 'Neck': name('Neck1'), 'Spine1': name('Spine1'), 'Spine2': name('Spine2'),
        'Hip': name('Pelvis')
    }
    for side, word in ((L, 'Left'), (R, 'Right')):
        for part, bone in (('Shoulder', 'Clavicle'), ('Upperarm', 'UpperArm'), ('Forearm', 'Forearm'), ('Hand', 'Hand'),
                           ('Thigh', 'Thigh'), ('Calf', 'Calf'), ('Foot', 'Foot'), ('Thumb0', 'Thumb0')):
            bones[word + part] = name(bone, side)
    for i in range(5):
        bones['RFinger%d' % i] = name('Finger%d' % i, R)
    return bones
