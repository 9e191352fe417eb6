"""What the parts of weapons do while hands do their work, and which of it belongs to which."""
import arm_clips
import files
from files import name_hash
from items import GUNS, ITEMS
from pose import between


def moving(path, duration, parts):
    """Parts by name: keys of (time 0 to 1, place, angles), from where the part stands."""
    count = 15
    bones = []
    for part, keys in parts.items():
        places = [between([(t, p) for t, p, _ in keys], i / (count - 1)) for i in range(count)]
        angles = [between([(t, a) for t, _, a in keys], i / (count - 1)) for i in range(count)]
        bones.append({
            'name': part, 'positions': [[round(v, 4) for v in p] for p in places],
            'angles': [[round(v, 1) for v in a] for a in angles] if any(map(any, angles)) else None
        })
    files.write(path, {'AnimationClip': {'length': duration, 'bones': bones}})
    return path


O = (0, 0, 0)


def machines():
    """One for each way of holding. Its clips move parts by a distance, so that they fit weapons of any size."""
    back = (0, 0, -0.045)
    shot = {'Gunlock1': [(0, O, O), (0.25, back, O), (0.8, O, O), (1, O, O)]}
    reload_ = {
        'Magazine1': [(0, O, O), (0.16, O, O), (0.30, (-0.03, -0.30, -0.05), (25, 0, 10)),
                      (0.42, (-0.03, -0.30, -0.05), (25, 0, 10)), (0.58, O, O), (1, O, O)],
        'Gunlock1': [(0, O, O), (0.64, O, O), (0.72, back, O), (0.78, O, O), (1, O, O)]
    }
    for kind in GUNS:
        folder = 'Animations/%s/Parts' % kind
        length = {name: duration for name, duration, _, _ in arm_clips.actions(kind, 'Tps')}
        clips = {
            'Shoot': moving(folder + 'Shoot', length['Shoot'], shot),
            'Reload': moving(folder + 'Reload', length['Reload'], reload_)
        }
        states = [{'name': 'Idle'}] + [{'name': name, 'added': [{'clip': clip}], 'speed': 1 / length[name]}
                                       for name, clip in clips.items()]
        files.write(folder, {'StateMachine': {'layers': [{'states': states}]}})
    files.write('Animations/Still', {'StateMachine': {'layers': [{'states': [{'name': 'Idle'}]}]}})


def animation(item, kind):
    """Which state of the character's hands plays which state of the weapon."""
    moved = kind in GUNS
    clips = []
    for name, duration, _, _ in arm_clips.actions(kind, 'Tps'):
        source = '%s_%s' % (name, item)
        target = name if moved and name in ('Shoot', 'Reload') else 'Idle'
        clips.append({
            'sourceAnimationStateNameList': [source], 'sourceAnimationStateNameHashList': [name_hash(source)],
            'targetAnimationStateName': target, 'targetAnimationStateNameHash': name_hash(target),
            'clipDuration': duration, 'clipSpeed': 1
        })
    return {
        'animatorController': 'Animations/%s/Parts' % kind if moved else 'Animations/Still', 'animationClipList': clips,
        'fpsCamOffset': {'pos': (-0.01, 0.27, -0.13)}, 'FpsCamOffsetClassic': {'pos': (-0.01, 0.27, -0.08)},
        'ArmsShakeMult': 1, 'RecoilAnimation': {
            'AnimationProgressCurve': [[0, 0], [0.15, 1], [1, 0]], 'Duration': 0.35, 'BlendOffset': 0.02,
            'BlendDuration': 0.03
        } if moved else None
    }


def build():
    machines()
    for item, (_, kind) in ITEMS.items():
        files.write('Weapons/%s/%s_Anim' % (item, item), {'WeaponAnimationParameters': animation(item, kind)})


if __name__ == '__main__':
    build()
