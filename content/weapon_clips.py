"""What the parts of weapons do while hands do their work, and which of it belongs to which."""
import arm_clips
import arsenal
import files
import flips
import grips
from files import name_hash
from items import GUN_KINDS, ITEMS
from maths import Turn, add, scale, sub
from pose import between
from rig import name as bone


def moving(path, duration, parts):
    """Parts by name: keys of (time 0 to 1, place, angles), from where the part stands."""
    count = max(15, *(len(keys) for keys in parts.values()))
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
# So many steps has the way of a magazine: what falls is quick.
FINE = 40
# Metres that it falls in the first second.
FALL = 4.9


def lying(path, places):
    """How a weapon lies in the right hand: its place there and how it is turned, evenly over the time."""
    keys = []
    for i, (place, turn) in enumerate(places):
        time, angles = i / max(len(places) - 1, 1), turn.angles()
        if keys and max(abs(a - b) for a, b in zip(angles, keys[-1][1][3:])) > 90:
            # Straight up, angles leap: what lies between them isn't on the way.
            keys.append((time - 0.0002, keys[-1][1]))
        keys.append((time, (*place, *angles)))
    # Where it lies still, the first key and the last are enough.
    keys = [key for i, key in enumerate(keys) if not 0 < i < len(keys) - 1 or any(key[1] != keys[k][1] for k in (i - 1, i + 1))]
    fields = [field + '.' + axis for field in ('position', 'rotation') for axis in 'xyz']
    properties = [{'field': field, 'curve': [[time, values[k]] for time, values in keys]} for k, field in enumerate(fields)]
    files.write(path, {'AnimationClip': {'length': 1, 'properties': properties}})
    return {'clip': path}


def held(kind=''):
    """Keeps a weapon in the palm, whichever way it was when the hand took it."""
    return lying('Animations/Held' + kind, [grips.HELD.get(kind, (grips.GRIP, Turn()))])


def left_alone():
    """Rests in the left hand while the right one works the bolt."""
    found = []
    for i in range(FINE + 1):
        wrist, turn, _ = arm_clips.at_bolt(i / FINE)
        found.append((turn.inverse() * scale(wrist, -1), turn.inverse()))
    return lying('Animations/HeldWhileBolting', found)


def flipped(item):
    """The state of a knife that is looked at."""
    places, parts = flips.flip(item)
    path, length = 'Animations/Flipped' + item, arm_clips.lengths('Knife')['Inspect']
    added = [{'clip': moving(path + 'Parts', length, parts)}] if parts else None
    return {'name': 'Inspect', 'motion': lying(path, places), 'added': added, 'speed': 1 / length}


def in_left_hand(poses, time):
    """Where the palm is and how the hand is turned, as the holder sees it, from the gun's grip and in its axes."""
    pose = poses(time)
    palm, turn = pose.world(bone('Hand', 'L'))
    wrist, gun = pose.world(bone('Hand', 'R'))
    back = gun.inverse()
    return back * sub(add(palm, turn * grips.HOLLOW), add(wrist, gun * grips.GRIP)), back * turn


def example(kind):
    """A gun for all that share the parts' movements with it."""
    return next(item for item, (_, of) in ITEMS.items() if of == kind and not special(item))


def magazine(kind, item):
    """The old one falls; the new one comes with the hand."""
    _, fixed, out = arm_clips.MAGAZINES.get(item) or arm_clips.MAGAZINES[kind]
    duration, _, poses = arm_clips.reload(kind, 'Fps', item or example(kind))
    _, gun = poses(arm_clips.DROPPED).world(bone('Hand', 'R'))
    down = gun.inverse() * (0, -1, 0)
    held, held_turn = in_left_hand(poses, arm_clips.IN)

    def carried(t):
        palm, turn = in_left_hand(poses, t)
        turned = turn * held_turn.inverse()
        return sub(add(palm, turned * sub(fixed, held)), fixed), turned.angles()

    let_go, tilted = carried(arm_clips.DROPPED)
    changed = (arm_clips.GONE + arm_clips.SEEN) / 2

    def at(t):
        if t < arm_clips.OUT or t >= arm_clips.IN:
            return O, O
        if t < changed and arm_clips.falls_out(kind, item):
            # Out of the grip first, then down.
            seconds = (t - arm_clips.OUT) * duration
            free = max(seconds - 0.08, 0)
            return add(scale(out, 1.1 * seconds), scale(down, FALL * free**2)), (150 * free, 0, 60 * free)
        if arm_clips.DROPPED < t < changed:
            seconds = (t - arm_clips.DROPPED) * duration
            return (add(let_go, add(scale(out, 0.5 * seconds), scale(down, FALL * seconds**2))),
                    add(tilted, (60 * seconds, 0, 110 * seconds)))
        return carried(t)

    return [(i / FINE, *at(i / FINE)) for i in range(FINE + 1)]


def parts(kind, item=None):
    """How parts move, by a distance: so it fits weapons of any size."""
    if kind == 'Sniper':
        # The bolt is turned up, drawn back and pushed home.
        times = sorted({0, 1, *(t for t, _ in arm_clips.TURNED + arm_clips.PULLED)})
        yield 'Shoot', {'Gunlock1': [(t, (0, 0, between(arm_clips.PULLED, t)), (0, 0, between(arm_clips.TURNED, t))) for t in times]}
    else:
        yield 'Shoot', {'Gunlock1': [(t, scale(arm_clips.DRAWN, drawn), O) for t, drawn in arm_clips.PUMPED]}
    if kind == 'Shotgun':
        _, _, poses = arm_clips.insert(kind, 'Fps', item or example(kind))
        yield 'Reload', {'Cartridge1': [(t, sub(in_left_hand(poses, t)[0], (0, 0.07, 0.12)), O)
                                        for t in (0, 0.3, 0.36, 0.44, 0.52, 0.6, arsenal.INSERTED, 1)]}
    else:
        # A hand draws it, or it is open from when the magazine is empty until a thumb lets it go.
        drawn, let_go, works = arm_clips.DRAWN, arm_clips.LET_GO, grips.bolt_of(item or example(kind))
        opens = (arm_clips.DRAW, let_go - 0.012) if works and works[2] else (arm_clips.DROPPED, arm_clips.DROPPED + 0.05)
        bolt = [(0, O, O), (opens[0], O, O), (opens[1], drawn, O), (let_go, drawn, O), (let_go + 0.025, O, O), (1, O, O)]
        if not works:
            bolt = [(0, O, O), (1, O, O)]
        moved = magazine(kind, item)
        # What lies open in a magazine goes with it.
        yield 'Reload', {'Magazine1': moved, **({'Cartridge1': moved} if item in OPEN_MAGAZINES else {}), 'Gunlock1': bolt}


def special(item):
    """Whose magazine or bolt is elsewhere."""
    return item if item in arm_clips.MAGAZINES or item in grips.BOLTS else ''


def machine(item):
    kind = ITEMS[item][1]
    if kind in GUN_KINDS:
        return 'Animations/%s/Parts%s' % (kind, special(item))
    return 'Animations/Still' + (item if item in flips.FLIPS else kind if kind in grips.HELD else '')


def machines():
    """One for each way of holding, and one for what has no parts that move."""
    hold = held()
    for folder, kind, item in sorted({(machine(item), kind, special(item)) for item, (_, kind) in ITEMS.items() if kind in GUN_KINDS}):
        length = arm_clips.lengths(kind)
        states = [{'name': 'Idle', 'motion': hold}]
        for name, moved in parts(kind, item):
            clip = moving(folder + name, length[name], moved)
            motion = left_alone() if (kind, name) == ('Sniper', 'Shoot') else hold
            states.append({'name': name, 'motion': motion, 'added': [{'clip': clip}], 'speed': 1 / length[name]})
        files.write(folder, {'StateMachine': {'layers': [{'states': states}]}})
    for kind in ('', *grips.HELD):
        idle = {'name': 'Idle', 'motion': held(kind)}
        files.write('Animations/Still' + kind, {'StateMachine': {'layers': [{'states': [idle]}]}})
    for item in flips.FLIPS:
        files.write(machine(item), {'StateMachine': {'layers': [{'states': [{'name': 'Idle', 'motion': held('Knife')}, flipped(item)]}]}})


# What is heard of an action, by the part of it that has passed.
EVENTS = {
    # The old magazine hits the ground when it is out of sight.
    'Reload': [(arm_clips.OUT, 'MagazineOut'), (arm_clips.GONE + 0.06, 'MagazineThrow'),
               (arm_clips.IN, 'MagazineIn')],
    'Hit1': [(0.12, 'Hit1')], 'Hit2': [(0.3, 'Hit2')]
}
EVENTS_OF = {
    ('Shotgun', 'Reload'): [(arsenal.INSERTED, 'MagazineIn')],
    ('Sniper', 'Shoot'): [(0.501, 'GunLock3'), (0.58, 'GunLock1'), (0.7, 'GunLock2')],
    ('Grenade', 'Ready'): [(0.401, 'GunLock1')], ('Grenade', 'Shoot'): [(0.2, 'GunLock2')],
    ('Bomb', 'Plant'): [(0.2 + 0.07 * i, 'GunLock1') for i in range(9)] + [(0.92, 'GunLock2')]
}


def events_of(item, kind, name):
    """A new magazine is followed by the bolt: drawn by hand, or only let go."""
    events = EVENTS_OF.get((kind, name), EVENTS.get(name, []))
    bolt = grips.bolt_of(item) if name == 'Reload' else None
    if bolt:
        events = events + [(arm_clips.DRAW, 'GunLock1')] * bolt[2] + [(arm_clips.LET_GO, 'GunLock2')]
    return events


# Those whose cartridges one sees: the old one falls without any.
OPEN_MAGAZINES = ('P90', )


def segments(kind, action, item):
    """What is in the hand isn't always there."""
    ever = 1e6

    def part(name, start, end, shown):
        return {'startEventNT': start, 'endEventNT': end, 'weaponPart': name, 'actionType': None if shown else 'Disable'}

    if kind not in GUN_KINDS:
        return None
    if kind != 'Shotgun':
        found = [part('Magazine1', 0, ever, True)] + [part('Cartridge1', 0, ever, True) for _ in range(item in OPEN_MAGAZINES)]
        if action == 'Reload':
            found.append(part('Magazine1', arm_clips.GONE, arm_clips.SEEN, False))
            if item in OPEN_MAGAZINES:
                found.append(part('Cartridge1', arm_clips.DROPPED, arm_clips.SEEN, False))
        return found
    if action != 'Reload':
        return [part('Cartridge1', 0, ever, False)]
    # It has gone in while the hand still covers the port.
    return [part('Cartridge1', 0.3, arsenal.INSERTED, True), part('Cartridge1', arsenal.INSERTED + 0.01, ever, False)]


def animation(item, kind):
    """Which state of the character's hands plays which state of the weapon, and how the weapon lies in them."""
    moved = kind in GUN_KINDS
    own = arsenal.durations(item)
    clips = []
    for name, length in (arm_clips.lengths(kind) if kind in arm_clips.KINDS else {}).items():
        source = '%s_%s' % (name, item)
        own_state = name in ('Shoot', 'Reload') if moved else name == 'Inspect' and item in flips.FLIPS
        target = name if own_state else 'Idle'
        events = events_of(item, kind, name)
        clips.append({
            'sourceAnimationStateNameList': [source], 'sourceAnimationStateNameHashList': [name_hash(source)],
            'targetAnimationStateName': target, 'targetAnimationStateNameHash': name_hash(target),
            'clipDuration': own.get(name, length), 'clipSpeed': 1,
            'eventList': [{'id': i, 'normalizedTime': time, 'eventType': event}
                          for i, (time, event) in enumerate(events)] or None, 'segmentsList': segments(kind, name, item)
        })
    hold = {'rot': (arm_clips.LEAN * Turn.euler(*arm_clips.KINDS[kind]['Tps'][1])).angles()} if kind in arm_clips.KINDS else None
    eye = arm_clips.EYES.get(item) or arm_clips.EYES.get(kind, arm_clips.EYE)
    return {
        'animatorController': machine(item),
        'animationClipList': clips,
        'fpsCamOffset': {'pos': eye}, 'FpsCamOffsetClassic': {'pos': add(eye, arm_clips.CLASSIC)},
        'weaponDirectorOnStand': hold, 'weaponDirectorOnCrouch': hold, 'ArmsShakeMult': 1, 'RecoilAnimation': {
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
