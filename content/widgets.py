"""How small displays come and go, how the camera shakes, how thrown things spin.

A display's object needs a CanvasGroup to fade and a RectPlacement to slide. All are state machines with a state for each
trigger."""
import files

ALPHA = ('CanvasGroup', 'alpha')
SIZE_X, SIZE_Y = (None, 'scale.x'), (None, 'scale.y')


def ease(duration, start, end):
    """Quick at first, then slower."""
    slope = 2 * (end - start) / duration
    return [[0, start, slope, slope], [duration, end, 0, 0]]


def bump(duration, size, rest=1):
    return [[0, rest], [duration * 0.25, size], [duration, rest]]


def clip(path, duration, tracks, events=(), loops=False):
    properties = [{'component': component, 'field': field, 'curve': curve} for (component, field), curve in tracks]
    files.write(
        path, {
            'AnimationClip': {
                'length': duration, 'loops': loops or None, 'properties': properties,
                'events': [{'time': t, 'operation': o} for t, o in events] or None
            }
        })
    return path


def machine(path, triggers, integers=(), start=None):
    """Each trigger leads to its own clip from anywhere. A value may add conditions: (clip, {parameter: number}).
    A list has several such pairs."""
    states = [{'name': 'Start', 'motion': {'clip': start} if start else None}]
    transitions = []
    for trigger, choices in triggers.items():
        for i, choice in enumerate(choices if isinstance(choices, list) else [choices]):
            motion, when = choice if isinstance(choice, tuple) else (choice, {})
            state = trigger + (str(i) if i else '')
            states.append({'name': state, 'motion': {'clip': motion} if motion else None})
            transitions.append({
                'to': state, 'when': [{'parameter': trigger}] + [{'parameter': p, 'is': 'Equal', 'value': v}
                                                                 for p, v in when.items()]
            })
    parameters = [{'name': t, 'kind': 'Trigger'} for t in triggers] + [{'name': i, 'kind': 'Integer'} for i in integers]
    files.write(
        path, {'StateMachine': {'parameters': parameters, 'layers': [{'states': states, 'transitions': transitions}]}})


def displays():
    folder = 'Animations/Widgets/'
    fade_in, fade_out = (clip(folder + name, 0.18, [(ALPHA, ease(0.18, *ends))]) for name, ends in (('FadeIn', (0, 1)), ('FadeOut', (1, 0))))
    pop = bump(0.35, 1.25)
    marks = [
        clip(folder + word, length, [(ALPHA, [[0, 1], [length * 0.6, 1], [length, 0]]), (SIZE_X, ease(0.12, size, 1)),
                                     (SIZE_Y, ease(0.12, size, 1))])
        for word, length, size in (('MarkHit', 0.28, 1.35), ('MarkKill', 0.60, 1.8))
    ]
    machine(folder + 'HitMarker', {'PlayHit': marks[0], 'PlayKill': marks[1]})
    machine(folder + 'HitIndicator',
            {'Play': clip(folder + 'HitIndicatorPlay', 1.1, [(ALPHA, [[0, 1], [0.35, 1], [1.1, 0]])])})
    machine(
        folder + 'ShowAndHide', {
            'Show': clip(folder + 'Show', 0.3, [(ALPHA, ease(0.3, 0, 1)), (SIZE_X, ease(0.3, 1.2, 1)),
                                                (SIZE_Y, ease(0.3, 1.2, 1))]), 'Hide': fade_out
        })
    once = clip(folder + 'Pop', 0.35, [(ALPHA, ease(0.12, 0, 1)), (SIZE_X, pop), (SIZE_Y, pop)])
    # Seen at once, also when one comes right after the other.
    seen = (ALPHA, [[0, 1]])
    machine(folder + 'BombOwner', {
        'BombStart': once, 'BombSite': clip(folder + 'BombSite', 0.8, [seen, (SIZE_X, bump(0.8, 1.3)),
                                                                       (SIZE_Y, bump(0.8, 1.3))], loops=True),
        'Default': clip(folder + 'BombStill', 0.1, [seen, (SIZE_X, [[0, 1]]), (SIZE_Y, [[0, 1]])])
    })
    quick_out = clip(folder + 'DropOut', 0.25, [(ALPHA, ease(0.25, 1, 0)), (SIZE_X, ease(0.25, 1, 0.8)),
                                                (SIZE_Y, ease(0.25, 1, 0.8))])
    machine(folder + 'PickUpButton', {
        'Activate': [(once, {'FadeType': 2}), (fade_in, {})], 'Deactivate': [(quick_out, {'FadeType': 2}),
                                                                             (fade_out, {})]
    }, ['FadeType'])
    machine(folder + 'Beat', {}, start=once)
    rise = clip(folder + 'ScoreUp', 1.6, [(ALPHA, [[0, 0], [0.15, 1], [1.2, 1], [1.6, 0]]),
                                          (('RectPlacement', 'position.y'), ease(1.6, 0, 40))])
    fall = clip(folder + 'ScoreDown', 1.6, [(ALPHA, [[0, 0], [0.15, 1], [1.2, 1], [1.6, 0]]),
                                            (('RectPlacement', 'position.y'), ease(1.6, 0, -40))])
    level = clip(folder + 'LevelUp', 2.4, [(ALPHA, [[0, 0], [0.15, 1], [2.0, 1], [2.4, 0]]), (SIZE_X, bump(0.6, 1.5)),
                                           (SIZE_Y, bump(0.6, 1.5))])
    machine(folder + 'Score', {'score_up': rise, 'score_down': fall, 'level_up': level})


def shaking(duration, strength, beats):
    """Turns that swing out and die away, about all three axes."""
    curves = []
    for axis, share, shift in (('x', 1.0, 0), ('y', 0.7, 1), ('z', 0.6, 2)):
        keys = [[0, 0]]
        for i in range(beats):
            sign = 1 if (i + shift) % 2 == 0 else -1
            keys.append([duration * (i + 1) / (beats + 1), sign * strength * share * (1 - i / beats)**1.5])
        curves.append(((None, 'rotation.' + axis), keys + [[duration, 0]]))
    return curves


def hit_shake(direction, strength):
    """Throws the head away from where the hit came from (0 the front, then clockwise) and brings it back."""
    ahead, aside = ((-1, 0), (0, 1), (1, 0), (0, -1))[direction]

    def swing(size):
        return [[0, 0], [0.05, size], [0.16, -size * 0.28], [0.26, size * 0.08], [0.36, 0]]

    return [((None, 'rotation.x'), swing(strength * (ahead + 0.25 * abs(aside)))),
            ((None, 'rotation.y'), swing(-0.5 * strength * aside)), ((None, 'rotation.z'), swing(1.2 * strength * aside))]


def camera():
    folder = 'Animations/Camera/'
    hits = [(clip('%sHit%d%d' % (folder, i, direction), 0.36, hit_shake(direction, 1.3 + 0.45 * i)), {
        'Type': i, 'Direction': direction
    }) for i in range(3) for direction in range(4)]
    spawn = clip(folder + 'Spawn', 0.5, [((None, 'rotation.x'), ease(0.5, 14, 0)),
                                         ((None, 'position.y'), ease(0.5, 0.25, 0))])
    die = clip(folder + 'Die', 0.8, [((None, 'rotation.z'), ease(0.8, 0, 12))])
    machine(
        folder + 'Main', {
            'HitShake': hits, 'GrenadeExplosion': clip(folder + 'Grenade', 0.7, shaking(0.7, 3.2, 7)),
            'BombExplosion': clip(folder + 'Bomb', 1.6, shaking(1.6, 6, 14)), 'SpawnEffect': spawn, 'DieEffect': die
        }, ['Type', 'Direction'])

    files.write(
        'Camera/MainCamera', {
            'tag': 'MainCamera', 'Camera': {'_fieldOfView': 60, '_layerMask': ~(1 << 8)}, 'MainCamera': {},
            'Animator': {'_stateMachine': folder + 'Main'}, 'CameraAnimationController': {},
            'PlayerMainCamera': {}, 'OcclusionCamera': {}, 'StaticOcclusionCamera': {}, 'SoundListener': {}
        })
    files.write(
        'Camera/FpsCamera', {
            'Camera': {
                '_fieldOfView': 45, '_nearPlane': 0.01, '_farPlane': 10, '_layerMask': 1 << 8, '_order': 1,
                '_background': 'Picture'
            }
        })
    # All else is as in the code.
    files.write('Camera/PlayerDieEffectParameters', {'PlayerDieEffectParameters': {}})
    files.write('Camera/PlayerFocusEffectParameters',
                {'PlayerFocusEffectParameters': {'SoundEvent': 'event:/Game/Signals/Killer'}})
    files.write('Camera/Enemy', {
        'Material': {'shader': 'Shaders/Standard', 'clear': True, 'tint': (4, 0.5, 0.3, 0.6)}
    })
    files.write('Camera/HighlightEffectParameters', {'HighlightEffectParameters': {'EnemyMaterial': 'Camera/Enemy'}})


def grenade():
    folder = 'Animations/Grenade/'
    spins = [
        clip(folder + 'Spin%d' % i, time, [((None, 'rotation.' + axis), [[0, 0], [time, 360]])], loops=True)
        for i, (axis, time) in enumerate((('x', 0.45), ('z', 0.6), ('y', 0.5)))
    ]
    machine(folder + 'Flight', {'Throw': [(spin, {'ThrowType': i}) for i, spin in enumerate(spins)], 'Stop': None},
            ['ThrowType'])


def build():
    displays()
    camera()
    grenade()


if __name__ == '__main__':
    build()
