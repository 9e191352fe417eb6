"""What moves people: the state machine of their bodies and hands, and their templates."""
import arm_clips
import arms
import arsenal
import body_clips
import characters
import files
import rig
from items import ITEMS
from rig import name

TRIGGERS = [
    'Reload', 'InsertRound', 'FinishReload', 'Inspect', 'BonusInspect', 'Aim', 'CancelAiming', 'Shoot', 'ReadyGrenade',
    'Plant', 'TakeWeapon', 'ToRotate'
]
BOOLS = ['Aiming', 'ToCrouchIdle']
INTEGERS = ['ShootType', 'WeaponNO', 'StateNo']
FLOATS = [
    'Recoil', 'ArmsOffset', 'StandType', 'JumpCoeff', 'TargetDirMagn', 'Horizontal', 'Vertical', 'Magnitude', 'DirAng',
    'UpSpeed', 'EstLandTime', 'RotAngle', 'ViewType', 'IsRU'
]
JUMP, WALK, IDLE, CROUCH = 1, 2, 3, 4


def parameters():
    starts = {'StandType': 1, 'ViewType': 1, 'StateNo': IDLE}
    return [{'name': n, 'kind': kind if kind != 'Float' else None, 'start': starts.get(n)}
            for kind, names in (('Float', FLOATS), ('Trigger', TRIGGERS), ('Bool', BOOLS), ('Integer', INTEGERS))
            for n in names]


def ground(word):
    """Standing still in the middle, running at the rim: as far out as people are fast, in shares of a run."""
    rim = body_clips.CREEP / body_clips.RUN if word == 'Crouch' else 1
    clips = {'Still': (0, 0), **body_clips.DIRECTIONS}
    return {
        'x': 'Horizontal', 'y': 'Vertical', 'blend': [{
            'clip': 'Animations/Body/' + word + way, 'at': (at[0] * rim, at[1] * rim) if any(at) else None
        } for way, at in clips.items()]
    }


def upright(motion_crouched, motion_standing):
    return {'x': 'StandType', 'blend': [motion_crouched, {**motion_standing, 'at': (1, 0)}]}


def clip(path, **more):
    return {'clip': 'Animations/Body/' + path, **more}


def body_layer():
    moving = upright(ground('Crouch'), ground('Stand'))
    still = upright(clip('CrouchIdle'), clip('StandIdle'))
    states = [
        {'name': 'Idle', 'motion': still},
        {'name': 'Walk', 'motion': moving},
        {'name': 'Crouch', 'motion': moving},
        {'name': 'CrouchIdle', 'motion': still},
        # The leap is as far as the jump says.
        {'name': 'Jump', 'motion': clip('Jump', progress='JumpCoeff')},
        {
            'name': 'Rotate',
            'motion': {'x': 'RotAngle', 'blend': [clip('TurnLeft', at=(-90, 0)),
                                                  clip('TurnRight', at=(90, 0))]}
        },
    ]

    def state(number):
        return {'parameter': 'StateNo', 'is': 'Equal', 'value': number}

    transitions = [{'name': 'To' + to, 'to': to, 'when': [state(number)], 'duration': time}
                   for to, number, time in (('Jump', JUMP, 0.10), ('Walk', WALK, 0.14))]
    transitions += [{'name': 'ToCrouch', 'from': at, 'to': 'Crouch', 'when': [state(CROUCH)], 'duration': 0.14}
                    for at in ('Idle', 'Walk', 'Jump', 'Rotate')]
    # Whoever moves is seen to move: nobody takes back that they have come to rest.
    transitions += [{
        'name': 'ToCrouchIdle', 'from': 'Crouch', 'to': 'CrouchIdle',
        'when': [{'parameter': 'ToCrouchIdle'}, {'parameter': 'Magnitude', 'is': 'Less', 'value': 0.04}],
        'duration': 0.2
    }, {
        'name': 'ToCrouch', 'from': 'CrouchIdle', 'to': 'Crouch',
        'when': [{'parameter': 'Magnitude', 'is': 'Greater', 'value': 0.06}, state(CROUCH)], 'duration': 0.14
    }]
    transitions += [{'name': 'ToIdle', 'from': at, 'to': 'Idle', 'when': [state(IDLE)], 'duration': 0.16}
                    for at in ('Walk', 'Jump', 'Crouch', 'CrouchIdle')]
    transitions += [{
        'name': 'ToRotate', 'from': 'Idle', 'to': 'Rotate', 'when': [{'parameter': 'ToRotate'}], 'duration': 0.08
    }, {'name': 'ToIdle', 'from': 'Rotate', 'to': 'Idle', 'after': 1, 'duration': 0.12}]
    return {'name': 'Body', 'start': 'Idle', 'states': states, 'transitions': transitions}


def weapon_layer(actions):
    states = [{'name': 'Empty'}]
    transitions = []
    for item, (number, kind) in ITEMS.items():
        if kind not in actions:
            continue
        of_item = {'parameter': 'WeaponNO', 'is': 'Equal', 'value': number}

        def both(action):
            return {'x': 'ViewType', 'blend': [{'clip': arm_clips.clip_path(item, action, 'Fps')},
                                               {'clip': arm_clips.clip_path(item, action, 'Tps'), 'at': (1, 0)}]}

        def go(trigger, to, time, *more, **extra):
            transitions.append({
                'name': 'To' + to, 'to': '%s_%s' % (to, item), 'when': [{'parameter': trigger}, of_item, *more],
                'duration': time, **extra
            })

        lengths, own = arm_clips.lengths(kind), arsenal.durations(item)
        for action in actions[kind]:
            speed = lengths[action] / own.get(action, lengths[action])
            states.append({'name': '%s_%s' % (action, item), 'motion': both(action), 'speed': speed if speed != 1 else None})
        go('TakeWeapon', 'Take', 0.06)
        if 'Reload' in actions[kind]:
            go('Reload', 'Reload', 0.12)
            if kind == 'Shotgun':
                go('InsertRound', 'Reload', 0.08, offset=arsenal.INSERT_FROM)
            go('FinishReload', 'Idle', 0.2)
            go('Aim', 'AimingIdle', 0.12)
        if 'Plant' in actions[kind]:
            go('Plant', 'Plant', 0.15)
        if 'Ready' in actions[kind]:
            go('ReadyGrenade', 'Ready', 0.08)
        if 'Hit1' in actions[kind]:
            go('Shoot', 'Hit1', 0.04, {'parameter': 'ShootType', 'is': 'Equal', 'value': 0})
            go('Shoot', 'Hit2', 0.04, {'parameter': 'ShootType', 'is': 'Equal', 'value': 1})
        if 'Shoot' in actions[kind]:
            go('Shoot', 'Shoot', 0.03)
        go('Inspect', 'Inspect', 0.2)
        go('BonusInspect', 'Inspect', 0.2)
        if 'AimingIdle' in actions[kind]:
            # Who aims goes on after a shot.
            transitions.append({
                'name': 'ToAimingIdle', 'from': 'Shoot_' + item, 'to': 'AimingIdle_' + item,
                'when': [{'parameter': 'Aiming'}], 'after': 1, 'duration': 0.12
            })
        for action in actions[kind]:
            if action not in ('Idle', 'AimingIdle', 'Ready'):
                transitions.append({
                    'name': 'ToIdle', 'from': '%s_%s' % (action, item), 'to': 'Idle_' + item,
                    'after': 1 if action == 'Shoot' or kind == 'Shotgun' else 0.94, 'duration': 0.14
                })
        if 'AimingIdle' in actions[kind]:
            idle, aiming = 'Idle_' + item, 'AimingIdle_' + item
            transitions += [
                {
                    'name': 'ToIdle', 'from': aiming, 'to': idle, 'when': [{'parameter': 'CancelAiming'}],
                    'duration': 0.14
                },
                {
                    'name': 'ToIdle', 'from': aiming, 'to': idle, 'when': [{'parameter': 'Aiming', 'is': 'NotSet'}],
                    'after': 0.1, 'duration': 0.14
                },
                # Uses up what came too late.
                {'from': idle, 'to': idle, 'when': [{'parameter': 'CancelAiming'}]}
            ]
    return {
        'name': 'Weapon', 'start': 'Empty', 'nodes': [name('Clavicle', 'L'),
                                                      name('Clavicle', 'R')], 'states': states,
        'transitions': transitions
    }


def config(layers):
    """What others see of an animator. The quickest changes look the same without a blend."""
    seen = {}
    for layer in layers:
        for change in layer['transitions']:
            if change.get('duration', 0) >= 0.06:
                seen.setdefault(change['name'], change['duration'])
    return {
        'animatorController': 'Characters/StateMachine', 'avatar': 'Characters/Rig',
        'transitionList': [{'name': n, 'duration': duration} for n, duration in seen.items()],
        'nonSyncParatetres': ['ViewType', 'IsRU', 'DirAng', 'UpSpeed', 'EstLandTime']
    }


def skinned(own, levels, mesh, material='Clothes', shadows=None, bones='Characters/Rig'):
    """One object for each level of detail, of which the first is shown."""
    return [{
        'name': 'Lod%d' % level, 'active': None if level == 0 else False, 'SkinnedMeshRenderer': {
            '_mesh': mesh + (str(level) if level else ''), '_rig': bones, '_root': own,
            '_materials': ['Characters/' + material], '_castsShadows': shadows
        }
    } for level in range(levels)]


# Up to how many times 50 metres each level of detail is shown.
WIDTHS = (0.14, 0.22, 0.6, 10)


def detail(levels):
    """Switches between the levels."""
    names = ['Lod%d' % level for level in range(levels)]
    return {
        '_layers': [{'_lods': [{'_width': width} for width in WIDTHS[:levels]]}], '_skinnedMeshLods': names,
        '_skinnedMeshRenderers': names
    }


def arms_map():
    """Only the bones that the arms have."""
    bones = {bone['name'] for bone in rig.asset(name('Spine2'))['Rig']['bones']}
    return {field: bone for field, bone in rig.named().items() if bone in bones}


def build():
    characters.build()
    body_clips.build()
    actions = arm_clips.build()
    files.write(
        'Characters/StateMachine',
        {'StateMachine': {'parameters': parameters(), 'layers': [body_layer(), weapon_layer(actions)]}})
    files.write('Player/PlayerMecanimConfig', {'PlayerMecanimConfig': config([body_layer(), weapon_layer(actions)])})
    files.write('Characters/Material', {'Material': {'shader': 'Shaders/Standard'}})
    for called, features, texture in (('Cloth', ['RELIEF'], 'Cloth'), ('Clothes', ['RELIEF', 'SEWN'], 'Clothes')):
        files.write('Characters/' + called, {'Material': {
            'shader': 'Shaders/Standard', 'features': features, 'texture': 'Textures/Surfaces/' + texture, 'repeats': True
        }})
    # The ground below people is darker, in the sun and out of it.
    files.write('Characters/Shade', {'Material': {
        'shader': 'Shaders/Effect', 'texture': 'Textures/Effects/Shade', 'clear': True
    }})
    for team, skin in characters.LOOKS:
        path = 'Characters/%s/%s' % (team, skin)
        files.write(
            path, {
                'BipedMap': rig.named(), 'SkinnedMeshLodGroup': detail(characters.LEVELS),
                'children': rig.objects() + skinned(skin, characters.LEVELS, path + '_Mesh') + [{
                    'name': 'Shade', 'position': (0, 0.02, 0.02), 'angles': (90, 0, 0), 'scale': (1.0, 0.9, 1),
                    'MeshFilter': {'_mesh': 'Weapons/StickerMesh'},
                    'MeshRenderer': {'_materials': ['Characters/Shade'], '_castsShadows': False}
                }]
            })
    files.write('Arms/Rig', arms.skeleton())
    for team in arms.LOOKS:
        path = 'Arms/%s/%s' % (team, team)
        for suffix in files.QUALITIES:
            files.write('%s_%s' % (path, suffix), {'ArmsMaterial': {'_material': 'Characters/Cloth'}})
        files.write(path + '_Mesh', {'ShapedMesh': {'rig': 'Arms/Rig', 'parts': arms.arms(arms.LOOKS[team])}})
        files.write(
            path, {
                'BipedMap': arms_map(), 'SkinnedMeshLodGroup': detail(1),
                'children': arms.objects() + skinned(team, 1, path + '_Mesh', 'Cloth', False, 'Arms/Rig')
            })


if __name__ == '__main__':
    build()
