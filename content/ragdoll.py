"""How bodies fall: the template of a rig whose bones have weight, shape and joints."""
import files
import rig
from rig import SIDES, name

# Layer of the client.
FALLEN = 27

PELVIS, SPINE1, SPINE2, HEAD = (name(b) for b in ('Pelvis', 'Spine1', 'Spine2', 'Head'))


def capsule(radius, size, centre=(0, 0, 0), axis=None):
    return 'CapsuleCollider', {'_radius': radius, '_height': size, '_centre': centre, '_direction': axis}


def box(size, centre=(0, 0, 0)):
    return 'BoxCollider', {'_size': size, '_centre': centre}


def joint(parent, twist=(-20, 20), swing=(25, 25), axis=(1, 0, 0), across=(0, 1, 0)):
    """Twists about the first axis, swings about the second and the one across both."""
    return {
        '_connectedBody': parent, '_settings': {
            '_axis': axis, '_swingAxis': across, '_lowTwistLimit': {'_angle': twist[0]},
            '_highTwistLimit': {'_angle': twist[1]}, '_swing1Limit': {'_angle': swing[0]},
            '_swing2Limit': {'_angle': swing[1]}, '_projection': True
        }
    }


def bodies():
    """Mass, shape and joint of each bone that falls."""
    yield PELVIS, 14, box((0.32, 0.20, 0.22), (0, -0.02, 0)), None
    yield SPINE1, 12, box((0.30, 0.18, 0.22), (0, 0.08, 0)), joint(PELVIS, (-25, 35), (18, 18))
    yield SPINE2, 16, box((0.36, 0.24, 0.30), (0, 0.09, -0.04)), joint(SPINE1, (-20, 30), (18, 18))
    yield HEAD, 6, capsule(0.11, 0.28, (0, 0.10, 0.01)), joint(SPINE2, (-40, 40), (35, 35))
    for side, s in SIDES:
        upper, fore, hand = (name(b, side) for b in ('UpperArm', 'Forearm', 'Hand'))
        # Arms lie along z; their joints bend about the thumb's axis.
        yield upper, 3, capsule(0.055, rig.UPPER, (0, 0, rig.UPPER / 2), 2), joint(SPINE2, (-70, 70), (80, 60),
                                                                                   (0, 1, 0), (1, 0, 0))
        yield fore, 2, capsule(0.045, rig.FORE, (0, 0, rig.FORE / 2), 2), joint(upper, (-5, 125) if s < 0 else
                                                                                (-125, 5), (8, 8), (0, 1, 0), (0, 0, 1))
        yield hand, 0.7, box((0.05, 0.09, 0.14), (0, 0, 0.06)), joint(fore, (-35, 35), (25, 25), (0, 1, 0), (1, 0, 0))
        thigh, calf, foot = (name(b, side) for b in ('Thigh', 'Calf', 'Foot'))
        yield thigh, 8, capsule(0.075, rig.THIGH, (0, -rig.THIGH / 2, 0), 1), joint(PELVIS, (-85, 25), (35, 20))
        yield calf, 4, capsule(0.058, rig.CALF, (0, -rig.CALF / 2, 0), 1), joint(thigh, (-2, 125), (6, 6))
        yield foot, 1.2, box((0.10, 0.07, 0.25), (0, -0.05, 0.05)), joint(calf, (-30, 30), (12, 12))


def parameters():
    """How a hit is shared between bones, and how much of a runner's speed the body keeps, by the way it was hit."""
    near = {
        'Head': ['Spine2'], 'Spine2': ['Spine1', 'Head'], 'Spine1': ['Spine2', 'Hip'],
        'Hip': ['Spine1', 'LeftThigh', 'RightThigh']
    }
    for side in ('Left', 'Right'):
        near.update({
            side + 'Upperarm': ['Spine2', side + 'Forearm'], side + 'Forearm': [side + 'Upperarm'],
            side + 'Hand': [side + 'Forearm'], side + 'Thigh': ['Hip', side + 'Calf'], side + 'Calf': [side + 'Thigh'],
            side + 'Foot': [side + 'Calf']
        })
    groups = [{
        'targetBone': bone, 'targetBoneImpulseMult': 1, 'affectedBones': [{'bone': other, 'impulseMult': 0.45}
                                                                          for other in others]
    } for bone, others in near.items()]
    return {'boneAffectGroup': groups, 'inertialVelocityDistribution': [[0, 1], [0.5, 0.7], [1, 0.3]]}


def build():
    roots = rig.objects()
    found = {}

    def collect(items):
        for item in items:
            found[item['name']] = item
            collect(item.get('children', []))

    collect(roots)
    for bone, mass, (shape, fields), joined in bodies():
        item = found[bone]
        children = item.pop('children', None)
        item['layer'] = FALLEN
        item['RigidBody'] = {'_mass': mass, '_drag': 0.05, '_angularDrag': 0.6}
        item[shape] = fields
        item['PhysicsDamper'] = {'DamperCurve': [[0, 0], [20, 1]]}
        if joined:
            item['CharacterJoint'] = joined
        if children:
            item['children'] = children
    files.write('Ragdoll/Ragdoll', {'BipedMap': rig.named(), 'children': roots})
    files.write('Ragdoll/RagdollParameters', {'RagdollParameters': parameters()})


if __name__ == '__main__':
    build()
