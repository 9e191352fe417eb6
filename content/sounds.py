"""What steps, guns and the menu's music sound like: the recipes of their clips, and their events in the sound banks.

Most players hear the game through a phone, whose speaker gives nothing below some 450 Hz. What they listen for has to be
above that. sound_content_test.cpp measures it."""
import json
import random

import arsenal
import files

BANKS = 'Sounds/Banks/'


def noise(volume, low, high, decay, **more):
    """A hiss from `low` to `high` hertz."""
    return {'_wave': 'Noise', '_volume': volume, '_decay': decay, '_highPass': low, '_lowPass': high, **more}


def ring(volume, pitch, decay, shake=0.6, **more):
    """A knock or a ring, the more like metal the more it is shaken."""
    return {'_pitch': pitch, '_volume': volume, '_decay': decay, '_ratio': 2.76, '_shake': shake, **more}


def clip(name, length, tones, **more):
    files.write('Sounds/Clips/' + name, {'SynthClip': {'_length': length, **more, '_tones': tones}})
    return 'Sounds/Clips/' + name


def variants(name, count, recipe):
    """Clips like this one, each with its noise begun elsewhere, so that what comes often isn't one sound again and again."""
    names = [clip(name, **recipe)]
    for i in range(1, count):
        names.append(clip(name + str(i + 1), **{**recipe, 'tones': [{'_volume': 0, '_decay': 0.001}] * i + recipe['tones']}))
    return names


def event_text(event):
    """An event on a line; one of several layers has a line for each."""
    if len(event['_layers']) == 1:
        return json.dumps(event)
    rest = {k: v for k, v in event.items() if k != '_layers'}
    layers = ',\n'.join('        ' + json.dumps(layer) for layer in event['_layers'])
    return json.dumps(rest)[:-1] + ', "_layers": [\n' + layers + '\n      ]}'


def put(bank, prefixes, events):
    """Puts events in the place of those of a bank whose paths begin so. The others are written by hand."""
    old = files.read_json(BANKS + bank)['SoundBank']['_events']
    gone = [i for i, event in enumerate(old) if event['_path'].startswith(prefixes)]
    kept = [event for event in old if not event['_path'].startswith(prefixes)]
    at = gone[0] if gone else len(old)
    lines = ',\n'.join('      ' + event_text(files.tidy(event)) for event in kept[:at] + events + kept[at:])
    files.save(BANKS + bank + '.json',
               ('{\n  "SoundBank": {\n    "_events": [\n' + lines + '\n    ]\n  }\n}\n').encode())


# --- steps: a heel comes down, and the sole scrapes after it ---


def masonry(vary):
    return [
        noise(0.9, 500 * vary(), 2600, 0.035), ring(0.5, 760 * vary(), 0.03, 0.3),
        noise(0.45, 1100 * vary(), 3600, 0.09, _start=0.04 * vary(), _attack=0.012),
        {'_pitch': 95, '_volume': 0.35, '_decay': 0.04, '_pitchEnd': 60}
    ]


def ground(vary):
    # Sand gives way grain by grain.
    grains = ' '.join('x' if vary() > 0.97 else '.' for _ in range(9))
    return [
        noise(0.7, 450, 1700 * vary(), 0.06), noise(0.8, 1300 * vary(), 4200, 0.022, _notes='x ' + grains, _beat=0.012),
        noise(0.4, 900, 2800 * vary(), 0.11, _start=0.03 * vary(), _attack=0.02),
        {'_pitch': 80, '_volume': 0.3, '_decay': 0.05, '_pitchEnd': 50}
    ]


def wood(vary):
    board = vary()
    return [
        ring(0.8, 520 * board, 0.07, 0.25), ring(0.4, 930 * board, 0.045, 0.25), noise(0.7, 500, 2200, 0.03),
        noise(1, 1100 * vary(), 3300, 0.1, _start=0.05 * vary(), _attack=0.015),
        {'_pitch': 165 * board, '_volume': 0.4, '_decay': 0.06, '_pitchEnd': 125 * board}
    ]


def metal(vary):
    plate = vary()
    return [
        ring(0.5, 620 * plate, 0.16), ring(0.3, 1130 * plate, 0.12), noise(0.6, 800, 5000, 0.025),
        noise(0.9, 1800 * vary(), 5500, 0.1, _start=0.05 * vary(), _attack=0.015),
        {'_pitch': 120, '_volume': 0.3, '_decay': 0.05}
    ]


# In the order of their values for "surface_type".
SURFACES = {'Masonry': masonry, 'Ground': ground, 'Wood': wood, 'Metal': metal}
# So that they are equally loud: no ground gives its people away more than another.
EVEN = (1.5, 0.85, 1.05, 0.68)
STEPS = 6


def landing(tones):
    """Both feet at once, heavier and longer."""
    slower = [{**tone, '_decay': tone['_decay'] * 1.6, '_pitch': tone.get('_pitch', 440) * 0.85} for tone in tones]
    second = [{**tone, '_start': tone.get('_start', 0) + 0.028, '_volume': tone['_volume'] * 0.8} for tone in tones]
    return slower + second + [{'_pitch': 62, '_volume': 0.5, '_decay': 0.1, '_pitchEnd': 40}]


def step_clips():
    """For each surface those of steps and those of landings."""
    steps, landings = [], []
    for name, make in SURFACES.items():
        chance = random.Random(name)

        def vary():
            return chance.uniform(0.88, 1.12)

        steps.append([
            clip('Steps/%s%d' % (name, i + 1), 0.26, make(vary), _press=3) for i in range(STEPS)
        ])
        landings.append([
            clip('Steps/%sLand%d' % (name, i + 1), 0.4, landing(make(vary)), _press=3) for i in range(2)
        ])
    return steps, landings


def feet():
    steps, landings = step_clips()
    mates = [{'_parameter': 'team_enemy', '_curve': [[0, 0.4], [1, 1]]}]
    parameters = [{'_name': 'surface_type'}, {'_name': 'team_enemy'}]
    events = []
    for who, pitch, volume in (('FpsCt', 1, 0.13), ('FpsTr', 0.92, 0.13), ('Tps', 1, 0.3)):
        others = who == 'Tps'
        for what, clips, louder, spread in (('Footstep', steps, 1, 0.06), ('Land', landings, 1.1, 0.05)):
            events.append({
                '_path': 'event:/Game/Player/' + who + what, '_echoes': True, '_parameters': parameters, '_volume': volume * louder,
                '_far': 30 if others else None, '_layers': [{
                    '_clips': names, '_when': [{'_parameter': 'surface_type', '_from': i - 0.5, '_to': i + 0.5}],
                    '_volume': EVEN[i], '_spread': spread, '_pitch': pitch if pitch != 1 else None, '_volumes': mates if others else None
                } for i, names in enumerate(clips)]
            })
    put('Game', tuple(event['_path'] for event in events), events)


# --- guns: each has a voice of its own ---

# crack, snap: how loud the bullet's crack is, and from which pitch. bright, dark: the blast's highest pitch, at first and
# soon after; blast: its seconds. boom, deep: the pressure's pitch, likewise. hollow, tone: the pitch at which barrel and
# case resound, and how loud. lock: seconds until the bolt is back, 0 where the hands work it; steel, clack: its pitch, and
# how loud. room, size: what the surroundings give back. loud: as it is played.
GUNS = arsenal.table('''
gun       crack snap bright dark blast boom deep hollow tone lock  steel clack room size loud far
G22       0.5   2100 2800   600  0.25  186  85   900    0.8  0.050 3100  0.4   0.10 0.26 0.74 Small
USP       0     2000 1700   700  0.11  160  90   620    0.8  0.050 1900  0.9   0.04 0.20 0.53 None
P350      1.0   3800 8300   2870 0.14  256  120  1850   1.2  0.030 2900  0.5   0.10 0.26 0.69 Small
Tec9      0.2   2500 2800   910  0.12  205  100  950    1.6  0.022 1400  1.4   0.05 0.17 0.84 Small
FiveSeven 2.3   4400 5700   3000 0.07  373  150  2490   1.6  0.064 4300  0.3   0.08 0.24 0.88 Small
Deagle    0.7   1500 3300   370  0.34  155  45   750    1.4  0.085 1600  0.8   0.16 0.47 1.00 Heavy
UMP45     0.1   1800 2400   500  0.17  170  70   470    1.6  0.084 1000  0.9   0.08 0.30 0.94 Small
MP7       1.3   5700 10500  3770 0.07  399  170  3000   1.0  0.021 4800  0.4   0.03 0.14 0.81 Small
MP5       0.2   2400 3300   670  0.15  176  95   1000   0.6  0.051 1700  1.1   0.17 0.39 0.80 Small
P90       1.2   4400 7000   640  0.16  246  110  2250   2.6  0.027 4100  0.6   0.20 0.49 0.77 Small
AKR       0.2   2300 2100   360  0.25  171  50   560    3.2  0.062 1000  1.1   0.22 0.77 0.97 Rifle
AKR12     1.8   3500 5600   530  0.19  173  62   980    0.6  0.072 2000  1.2   0.24 0.57 1.00 Rifle
M4        0.4   1700 3100   2100 0.38  220  85   1350   1.3  0.064 4100  0.9   0.05 0.32 0.75 Rifle
M16       1.0   2900 7700   440  0.62  162  55   940    0.4  0.052 2300  0.4   0.22 0.60 0.60 Rifle
FAMAS     1.9   4600 10800  3050 0.21  253  95   4340   2.1  0.050 2400  1.5   0.06 0.27 0.84 Rifle
FnFal     0.2   1300 3400   300  0.42  113  42   350    1.9  0.067 2200  0.5   0.47 0.89 0.97 Heavy
AWM       0.4   1400 4300   400  1.31  95   30   270    1.0  0     1500  0     0.67 1.00 0.85 Heavy
M40       1.8   2500 7100   270  0.80  135  42   2080   1.6  0     1500  0     0.29 0.90 0.90 Heavy
M110      0.6   2800 3100   760  0.27  170  48   1240   1.0  0.084 2300  1.1   0.38 0.61 1.00 Heavy
SM1014    0.1   1900 2200   840  0.42  140  55   620    1.4  0.103 1900  1.3   0.20 0.38 1.00 Heavy
FabM      0.3   2000 3900   300  0.70  110  38   560    1.0  0.330 900   1.0   0.30 0.70 0.88 Heavy
''')


def action(pitch, volume, start):
    """A bolt that runs against its stop."""
    return [
        noise(0.5 * volume, 1.2 * pitch, 9000, 0.03, _start=start - 0.004),
        ring(0.22 * volume, pitch, 0.05, _start=start)
    ]


def shot(crack, snap, bright, dark, blast, boom, deep, hollow, tone, lock, steel, clack, room, size, **_):
    # The blast itself is short; what hangs in the air after it is softer.
    punch = min(blast, 0.09 + 0.22 * blast)
    tones = [
        # The blow itself: over before the ear can tell its pitch.
        noise(2.6, snap, 0, 0.012, _drive=1, _attack=0.0002),
        noise(crack, snap, 0, 0.05, _drive=2, _attack=0.0005),
        noise(1.1, 0, bright, punch, _lowPassEnd=dark, _glide=punch * 0.4, _drive=3, _attack=0.0005),
        noise(2 * tone, 0.85 * hollow, 1.2 * hollow, punch * 0.8, _drive=2, _attack=0.001),
        noise(0.9 * room, 250, bright * 0.5, 0.25 + blast, _lowPassEnd=max(dark, 700), _glide=0.2, _start=0.015, _attack=0.03),
        # No speaker that players have gives less than 55 Hz: it would only shake the rest.
        {'_pitch': boom, '_volume': 0.65, '_decay': min(0.9 * blast, 0.2), '_pitchEnd': max(deep, 55), '_drive': 1}
    ]
    if lock:
        # Forward again it sounds a little lower; a pump takes its time.
        tones += action(steel, clack, lock) + action(0.8 * steel, 0.8 * clack, lock * (1.45 if lock > 0.3 else 2.1))
    length = max(blast * 1.7 + 1.2 * room, lock * 2.1 + 0.12)
    return dict(length=min(1.9, length), tones=tones, _room=room, _roomSize=size, _press=3.2)


# One's own are the loudest of what goes on all the time; others' are told from them, and from how far they come.
LOUDNESS = 0.9
OTHERS = 0.7

# What comes back from walls and hills: seconds and highest pitch.
FAR = {'Small': (0.5, 1900), 'Rifle': (0.9, 1500), 'Heavy': (1.4, 1100)}


def guns():
    for name, (blast, bright) in FAR.items():
        clip('Guns/Far' + name, blast * 1.5, [
            noise(1, 250, bright, blast, _lowPassEnd=bright * 0.5, _glide=blast * 0.5, _attack=0.03, _drive=2),
            noise(0.6, 300, bright * 0.8, blast * 0.6, _start=blast * 0.22, _attack=0.05)
        ], _room=0.5, _roomSize=0.8, _press=2)

    mates = [{'_parameter': 'team_enemy', '_curve': [[0, 0.75], [1, 1]]}]
    cartridges = {
        # A plastic one knocks; brass rings.
        True: variants('Guns/ShellCase', 3, dict(length=0.3, tones=shell(1300))),
        False: variants('Guns/Cartridge', 3, dict(length=0.3, tones=shell(4100)))
    }
    events = []
    for gun, row in GUNS.items():
        near = {'_clips': variants('Guns/' + gun, 3, shot(**row)), '_volume': row['loud'], '_spread': 0.03}
        path = 'event:/Game/Weapons/%s/' % gun
        last = {
            '_clips': ['Sounds/Clips/Guns/LastRounds'], '_volume': 0.6,
            '_when': [{'_parameter': 'critical_ammo', '_from': 0.5}]
        }
        events.append({
            '_path': path + 'FpsShot', '_echoes': True, '_parameters': [{'_name': 'stop_burst'}, {'_name': 'critical_ammo'}],
            '_volume': LOUDNESS, '_layers': [near, last] + ([{
                '_clips': cartridges[gun in ('SM1014', 'FabM')], '_volume': 0.07, '_spread': 0.12, '_delay': 0.42
            }] if row['lock'] else [])
        })
        heard = [{**near, '_volumes': mates}]
        if row['far'] != 'None':
            heard[0]['_distance'] = [[10, 1], [60, 0.5]]
            heard.append({
                '_clips': ['Sounds/Clips/Guns/Far' + row['far']], '_volume': row['loud'], '_spread': 0.05,
                # Louder than its clip from afar, against the event's own fading.
                '_volumes': mates, '_distance': [[6, 0], [20, 0.22], [30, 0.4], [40, 0.75], [50, 1.6], [60, 4.5], [70, 6]]
            })
        events.append({
            '_path': path + 'TpsShot', '_echoes': True, '_parameters': [{'_name': 'stop_burst'}, {'_name': 'team_enemy'}],
            '_volume': LOUDNESS * OTHERS, '_near': 3,
            '_far': 70 if row['far'] != 'None' else 28, '_layers': heard
        })
    return events


def shell(pitch):
    """It falls on the ground, jumps, and rolls."""
    return [ring(volume, pitch * higher, 0.05, _start=start)
            for volume, higher, start in ((0.5, 1, 0), (0.6, 0.9, 0.09), (0.4, 1.08, 0.15), (0.25, 0.95, 0.2))]


# Written by hand, and heard often.
OFTEN = {
    'Weapons': ('event:/Game/Impacts/', 'event:/Game/Weapons/FlyBy'),
    'Game': ('event:/Game/Player/FpsBullet', 'event:/Game/Player/TpsBullet', 'event:/Game/Player/FpsKnife',
             'event:/Game/Player/TpsKnife')
}


def vary(bank):
    """Gives events that were written with one clip three of it."""
    events = [event for event in files.read_json(BANKS + bank)['SoundBank']['_events'] if event['_path'].startswith(OFTEN[bank])]
    for event in events:
        for layer in event['_layers']:
            name = layer['_clips'][0].removeprefix('Sounds/Clips/')
            recipe = files.read_json('Sounds/Clips/' + name)['SynthClip']
            tones = recipe.pop('_tones')
            layer['_clips'] = variants(name, 3, dict(length=recipe.pop('_length'), tones=tones, **recipe))
    put(bank, tuple(event['_path'] for event in events), events)


def build():
    feet()
    for bank in OFTEN:
        vary(bank)
    shots = guns()
    put('Weapons', tuple(event['_path'] for event in shots), shots)


if __name__ == '__main__':
    build()
