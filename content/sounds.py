"""What steps, guns and explosions sound like: the recipes of their clips, and their events in the sound banks.

Most players hear the game through a phone, whose speaker gives nothing below some 450 Hz. What they listen for has to be
above that. sound_content_test.cpp measures it."""
import json
import math
import random

import arsenal
import files

BANKS = 'Sounds/Banks/'


def noise(volume, low, high, decay, **more):
    """A hiss from `low` to `high` hertz."""
    return {'_wave': 'Noise', '_volume': volume, '_decay': decay, '_highPass': low, '_lowPass': high, **more}


def resound(volume, pitch, resonance, decay, **more):
    """A noise within something hollow. The narrower its band, the less is left of it: it is made as loud again."""
    return {
        '_wave': 'Noise', '_volume': round(volume * (8000 * resonance / pitch) ** 0.5, 2), '_decay': decay, '_lowPass': pitch,
        '_resonance': resonance, '_attack': 0.0005, **more
    }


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
    for who, pitch, volume in (('FpsCt', 1, 0.13), ('FpsTr', 0.92, 0.13), ('Tps', 1, 0.42)):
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
# soon after; blast: its seconds. boom, deep: the pressure's pitch, likewise. hollow, edge: the two pitches at which barrel
# and case resound, by which an ear knows a gun as it knows a vowel; tone, bite: how loud each is. lock: seconds until the
# bolt is back, 0 where the hands work it; steel, clack: its pitch, and how loud. room, size: what the surroundings give
# back. loud: as it is played, the softer the quicker it shoots. made: what it sounds like in the hands, see HANDS.
GUNS = arsenal.table('''
gun       crack snap bright dark blast boom deep hollow tone edge bite lock  steel clack room size loud far   made
G22       0.5   2100 2800   510  0.16  186  85   800    2.2  8180 1.0  0.050 3100  0.4   0.10 0.26 0.74 Small Pistol
USP       0     2000 1700   640  0.08  160  90   730    0.6  1840 1.5  0.050 1900  0.9   0.04 0.20 0.53 None  Pistol
P350      1.0   3800 8300   2100 0.21  256  120  1460   1.2  6920 2.8  0.030 2900  0.5   0.10 0.26 0.69 Small Pistol
Tec9      0.2   2500 2800   590  0.16  205  100  1470   1.0  3760 2.9  0.022 1400  1.4   0.05 0.17 0.84 Small SteelSmg
FiveSeven 2.3   4400 5700   3620 0.05  373  150  2390   1.8  8200 3.3  0.064 4300  0.3   0.08 0.24 0.88 Small Pistol
Deagle    0.7   1500 3300   390  0.35  155  45   510    1.0  4340 2.2  0.085 1600  0.8   0.16 0.47 1.00 Heavy Magnum
UMP45     0.1   1800 2400   670  0.14  170  70   620    1.1  1390 2.5  0.084 1000  0.9   0.08 0.30 0.94 Small Smg
MP7       1.3   5700 10500  5110 0.06  399  170  4770   1.3  5120 2.8  0.021 4800  0.4   0.03 0.14 0.81 Small Smg
MP5       0.2   2400 3300   440  0.10  176  95   1130   1.0  2700 2.7  0.051 1700  1.1   0.17 0.39 0.95 Small SteelSmg
P90       1.2   4400 7000   520  0.20  246  110  1720   2.4  3360 1.4  0.027 4100  0.6   0.20 0.49 0.57 Small Smg
AKR       0.2   2300 2100   230  0.16  171  50   650    1.8  2200 3.2  0.062 1000  1.1   0.22 0.77 0.97 Rifle SteelRifle
AKR12     1.8   3500 5600   530  0.13  173  62   850    1.0  8200 3.3  0.072 2000  1.2   0.24 0.57 1.00 Rifle SteelRifle
M4        0.4   1700 3100   1360 0.57  220  85   1260   1.9  5450 1.5  0.064 4100  0.9   0.05 0.32 0.65 Rifle Rifle
M16       1.0   2900 7700   290  0.93  162  55   870    1.9  4330 3.2  0.052 2300  0.4   0.22 0.60 0.60 Rifle Rifle
FAMAS     1.9   4600 10800  1980 0.17  253  95   3380   2.8  3620 1.9  0.050 2400  1.5   0.06 0.27 0.69 Rifle Rifle
FnFal     0.2   1300 3400   200  0.27  113  42   580    1.7  3110 1.5  0.067 2200  0.5   0.47 0.89 0.97 Heavy HeavyRifle
AWM       0.4   1400 4300   560  0.95  95   30   440    1.0  2300 2.8  0     1500  0     0.50 1.00 0.95 Heavy Sniper
M40       1.8   2500 7100   280  0.58  135  42   460    1.9  8050 2.5  0     1500  0     0.29 0.90 0.90 Heavy Sniper
M110      0.6   2800 3100   1140 0.41  170  48   950    1.0  2460 1.4  0.084 2300  1.1   0.38 0.61 1.00 Heavy HeavyRifle
SM1014    0.1   1900 2200   970  0.29  140  55   450    2.4  1210 1.9  0.103 1900  1.3   0.20 0.38 1.00 Heavy Shotgun
FabM      0.3   2000 3900   330  0.72  110  38   620    2.2  540  1.9  0.150 900   1.0   0.30 0.70 0.88 Heavy Shotgun
''')


def action(pitch, volume, start):
    """A bolt that runs against its stop."""
    return [
        noise(0.5 * volume, 1.2 * pitch, 9000, 0.03, _start=start - 0.004),
        ring(0.22 * volume, pitch, 0.05, _start=start)
    ]


def shot(crack, snap, bright, dark, blast, boom, deep, hollow, tone, edge, bite, lock, steel, clack, room, size, **_):
    # The blast itself is short; what hangs in the air after it is softer.
    punch = min(blast, 0.09 + 0.22 * blast)
    tones = [
        # The blow itself: over before the ear can tell its pitch.
        noise(4, snap, 0, 0.010, _drive=1, _attack=0.0002),
        noise(crack, snap, 0, 0.04, _drive=2, _attack=0.0005),
        noise(0.6, 0, bright, punch, _lowPassEnd=dark, _glide=punch * 0.4, _drive=3, _attack=0.0005),
        resound(tone, hollow, 3.5, punch), resound(bite, edge, 3.5, punch * 0.6),
        noise(0.9 * room, 250, bright * 0.5, 0.25 + blast, _lowPassEnd=max(dark, 700), _glide=0.2, _start=0.015, _attack=0.03),
        # No speaker that players have gives less than 55 Hz: it would only shake the rest.
        {'_pitch': boom, '_volume': 0.65, '_decay': min(0.9 * blast, 0.2), '_pitchEnd': max(deep, 55), '_drive': 1}
    ]
    if lock:
        # Forward again it sounds a little lower. A hand at the slide takes its time (PUMPED in arm_clips.py).
        tones += action(steel, clack, lock) + action(0.8 * steel, 0.8 * clack, lock * (3.2 if lock > 0.12 else 2.1))
    length = max(blast * 1.7 + 1.2 * room, lock * 2.1 + 0.12)
    return dict(length=min(1.9, length), tones=tones, _room=room, _roomSize=size, _press=4.5)


# Those of one's own team are softer.
MATES = [{'_parameter': 'team_enemy', '_curve': [[0, 0.75], [1, 1]]}]
# One's own are the loudest of what goes on all the time; others' are told from them, and from how far they come.
LOUDNESS = 0.9
OTHERS = 0.75

# Metres to which a shot is heard.
REACH = 70
# What comes back lasts longer than the shot: as loud, it would seem louder.
ROLLING = 0.45


def far_share(metres):
    """How much of a shot's power is what comes back from walls and hills: nothing near by, and most of it from afar."""
    return min(max(math.log(metres / 8) / math.log(REACH / 8), 0), 1) * 0.8


def fading(share):
    """Every doubling of the distance takes 3.6 dB: less than outdoors, so that a phone's speaker gives also far shots."""
    return [[metres, round(min(1, (2 / metres) ** 0.6) * share(metres) ** 0.5, 3)] for metres in (2, 3, 5, 8, 12, 20, 30, 45, REACH)]


# What comes back from walls and hills: seconds and highest pitch.
FAR = {'Small': (0.5, 1900), 'Rifle': (0.9, 1500), 'Heavy': (1.4, 1100)}


def guns():
    for name, (blast, bright) in FAR.items():
        clip('Guns/Far' + name, blast * 1.5, [
            noise(1, 250, bright, blast, _lowPassEnd=bright * 0.5, _glide=blast * 0.5, _attack=0.03, _drive=2),
            noise(0.6, 300, bright * 0.8, blast * 0.6, _start=blast * 0.22, _attack=0.05)
        ], _room=0.5, _roomSize=0.8, _press=2)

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
            '_path': path + 'FpsShot', '_echoes': True, '_leads': 0.15, '_parameters': [{'_name': 'stop_burst'}, {'_name': 'critical_ammo'}],
            '_volume': LOUDNESS, '_layers': [near, last] + ([{
                '_clips': cartridges[gun in ('SM1014', 'FabM')], '_volume': 0.07, '_spread': 0.12, '_delay': 0.37 + row['lock']
            }] if row['lock'] else [])
        })
        heard = [{**near, '_volumes': MATES}]
        if row['far'] != 'None':
            heard[0]['_distance'] = fading(lambda metres: 1 - far_share(metres))
            heard.append({
                '_clips': ['Sounds/Clips/Guns/Far' + row['far']], '_volume': row['loud'] * ROLLING, '_spread': 0.05,
                '_volumes': MATES, '_distance': fading(far_share)
            })
        events.append({
            '_path': path + 'TpsShot', '_echoes': True, '_parameters': [{'_name': 'stop_burst'}, {'_name': 'team_enemy'}],
            '_volume': LOUDNESS * OTHERS, '_near': 3 if row['far'] == 'None' else REACH - 5,
            '_far': 28 if row['far'] == 'None' else REACH, '_yields': [[8, 0], [30, 0.5]], '_layers': heard
        })
    return events


def shell(pitch):
    """It falls on the ground, jumps, and rolls."""
    return [ring(volume, pitch * higher, 0.05, _start=start)
            for volume, higher, start in ((0.5, 1, 0), (0.6, 0.9, 0.09), (0.4, 1.08, 0.15), (0.25, 0.95, 0.2))]


# --- explosions: a blow, gases whose pitch sinks as they spread, and what rains down ---

# body: the pitch of the gases at first, high enough for a phone; boom: that of the pressure; seconds: until it is over;
# rain: how loud pieces fall.
BLASTS = arsenal.table('''
blast body boom seconds rain
Near  520  105  0.9     1.6
Bomb  380  80   1.7     2
Flash 1300 190  0.22    0
''')


def explosion(body, boom, seconds, rain):
    chance = random.Random(body)
    pieces = ' '.join('x' if chance.random() < 0.4 else '.' for _ in range(int(seconds * 28)))
    fading_away = ' '.join('%.2f' % (chance.uniform(0.3, 1) * 0.93 ** i) for i in range(int(seconds * 28)))
    tones = [
        noise(4, 1500, 0, 0.02, _drive=2, _attack=0.0002),
        resound(1.6, body, 1.2, seconds * 1.6, _hold=seconds * 0.1, _lowPassEnd=body * 0.5, _glide=seconds * 0.7, _drive=1),
        resound(1.1, body * 3.4, 1.2, seconds, _hold=seconds * 0.07, _lowPassEnd=body * 1.6, _glide=seconds * 0.5, _drive=1),
        {'_pitch': boom, '_volume': 1.7, '_decay': seconds * 1.3, '_pitchEnd': max(boom * 0.4, 38), '_glide': 0.15, '_drive': 2},
        # Dust that runs along the ground.
        noise(1.1 + 0.6 * rain, 300, 1800, seconds * 2.6, _start=0.08, _attack=0.2, _hold=seconds * 0.3)
    ]
    if rain:
        tones.append(noise(rain, 1600, 6500, 0.035, _notes=pieces, _accents=fading_away, _beat=0.045, _start=0.28))
    return dict(length=round(seconds * 2.6 + 0.2, 2), tones=tones, _room=0.25, _roomSize=0.8, _press=4)


def blasts():
    for name, row in BLASTS.items():
        clip('Explosions/' + name, **explosion(**row))


# Written by hand, and heard often.
OFTEN = {
    'Weapons': ('event:/Game/Impacts/', 'event:/Game/Weapons/FlyBy', 'event:/Game/Weapons/FpsDeploy', 'event:/Game/Weapons/TpsDeploy'),
    'Game': ('event:/Game/Player/FpsBullet', 'event:/Game/Player/TpsBullet', 'event:/Game/Player/FpsKnife',
             'event:/Game/Player/TpsKnife')
}


def three_of_each(bank):
    """Gives events that were written with one clip three of it."""
    events = [event for event in files.read_json(BANKS + bank)['SoundBank']['_events'] if event['_path'].startswith(OFTEN[bank])]
    for event in events:
        for layer in event['_layers']:
            name = layer['_clips'][0].removeprefix('Sounds/Clips/')
            layer.setdefault('_spread', 0.04)
            recipe = files.read_json('Sounds/Clips/' + name)['SynthClip']
            tones = recipe.pop('_tones')
            layer['_clips'] = variants(name, 3, dict(length=recipe.pop('_length'), tones=tones, **recipe))
    put(bank, tuple(event['_path'] for event in events), events)


# --- what hands do to a gun: they take it, reload it and work its bolt ---

# magazine: the pitch at which it knocks; steel: how much it rings on, from plastic at 0 to sheets of steel at 1; slides: its
# seconds on the way out; catch: those until it is held. bolt, spring: their pitches. weight: how much one feels when parts
# come home. loud: as it is played.
HANDS = arsenal.table('''
made       magazine steel slides catch bolt spring weight loud
Pistol     1600     0.1   0.03   0.02  2500 0      0.2    0.95
Magnum     950      0.5   0.06   0.05  1450 0      0.8    1.1
Smg        1150     0     0.09   0.08  1900 0      0.1    1.05
SteelSmg   1700     1     0.09   0.04  1150 2600   0.2    0.8
Rifle      1250     0.3   0.06   0.06  2200 3600   0.5    0.95
SteelRifle 800      0.9   0.04   0.11  1000 0      0.5    1
HeavyRifle 620      0.5   0.08   0.09  800  1700   1      1.2
Sniper     720      0.1   0.12   0.07  1600 0      0.6    1.15
Shotgun    930      0     0.03   0.05  1100 0      0.5    0.9
''')


def knock(volume, pitch, steel, start=0, weight=0):
    """Two parts meet: a click, then what is hollow between them. Steel rings on, and what is heavy is felt."""
    tones = [
        noise(0.9 * volume, 2.2 * pitch, 9500, 0.008, _start=start, _attack=0.0003),
        resound(0.8 * volume, pitch, 4, 0.03 + 0.02 * steel, _start=start)
    ]
    if steel:
        tones.append(ring(0.4 * volume * steel, 2.1 * pitch, 0.05 + 0.13 * steel, _start=start))
    if weight:
        tones.append({'_pitch': 380, '_pitchEnd': 180, '_volume': 0.7 * volume * weight, '_decay': 0.06, '_glide': 0.03, '_start': start})
    return tones


def rub(volume, pitch, seconds, start=0):
    """One part slides along another."""
    return resound(0.16 * volume, 1.8 * pitch, 1.5, 0.02, _start=start, _attack=seconds)


def coils(pitch, start):
    """A spring that comes to rest."""
    return [resound(0.8, pitch, 9, 0.02, _start=start, _notes=' '.join('x' * 11), _beat=0.015,
                    _accents=' '.join('%.2f' % 0.75**i for i in range(11)))] if pitch else []


def moments(magazine, steel, slides, catch, bolt, spring, weight, **_):
    """The tones of each. What one sees happens when they begin, unless hands or springs need some time for it."""
    return {
        'DeployGun': [rub(0.5, 500, 0.06), *knock(0.4, magazine, steel, 0.12), *knock(0.5, bolt, 0.3, 0.12 + 2 * catch)],
        # The catch; then it slides.
        'MagazineOut': [*knock(0.6, 1.6 * bolt, 0.2), rub(0.7, magazine, slides, catch / 2), *knock(0.5, magazine, steel, catch / 2 + slides)],
        # On the ground, on one edge after the other.
        'MagazineThrow': [tone for volume, higher, start in ((1, 0.9, 0), (0.6, 1.1, 0.09), (0.4, 1, 0.16), (0.2, 1.2, 0.2))
                          for tone in knock(volume, higher * magazine, steel, start)],
        # Home; then the catch.
        'MagazineIn': [*knock(1, magazine, steel, 0.01, weight), *knock(0.7, 1.4 * bolt, 0.2, 0.01 + catch)],
        'BoltBack': [rub(0.5, bolt, 0.09), *knock(1, bolt, 0.5, 0.1, 0.3 * weight)],
        'BoltForward': [*knock(0.3, 1.6 * bolt, 0.2), rub(0.6, bolt, 0.04, 0.01), *knock(1, 0.85 * bolt, 0.6, 0.05, weight), *coils(spring, 0.06)]
    }


def handled():
    """What there is to hear, by what a gun is made of."""
    found = {made: moments(**row) for made, row in HANDS.items()}
    bolt, weight = HANDS['Sniper']['bolt'], HANDS['Sniper']['weight']
    # The hand that leads the bolt turns it up before, and down after.
    found['Sniper'].update(
        BoltTurn=[*knock(0.8, 1.3 * bolt, 0.4), rub(0.3, bolt, 0.04), *knock(0.5, 1.1 * bolt, 0.4, 0.05)],
        BoltBack=[rub(0.6, bolt, 0.025), *knock(1, bolt, 0.6, 0.03, 0.3 * weight)],
        BoltForward=[*knock(1, 0.85 * bolt, 0.6, 0, weight), rub(0.2, bolt, 0.05, 0.02), *knock(0.7, 1.3 * bolt, 0.4, 0.08)])
    shell, flap = HANDS['Shotgun']['magazine'], HANDS['Shotgun']['bolt']
    # A cartridge, and the flap that falls shut behind it.
    found['Shotgun'] = {
        'DeployGun': found['Shotgun']['DeployGun'],
        'ShellIn': [*knock(0.8, shell, 0, 0.01, 0.4), rub(0.5, shell, 0.03, 0.01), *knock(0.7, 2.4 * flap, 0.5, 0.06)]
    }
    return found


# How loud each is to who does it, and to others beside them.
HANDLED = {'DeployGun': 0.45, 'MagazineOut': 0.425, 'MagazineThrow': 0.35, 'MagazineIn': 0.6, 'BoltBack': 0.44, 'BoltForward': 0.48,
           'BoltTurn': 0.4, 'ShellIn': 0.4}


def handling():
    events = []
    for made, sounds in handled().items():
        # These come with each cartridge.
        count = 3 if made in ('Sniper', 'Shotgun') else 1
        for moment, tones in sounds.items():
            length = max(tone.get('_start', 0) for tone in tones) + 0.25
            layer = {
                '_clips': variants('Handling/%s/%s' % (made, moment), count, dict(length=length, tones=tones, _press=2)),
                '_volume': HANDLED[moment] * HANDS[made]['loud'], '_spread': 0.04
            }
            path = 'event:/Game/Weapons/%s/%%s%s' % (made, moment)
            events += [
                {'_path': path % 'Fps', '_echoes': True, '_layers': [layer]},
                {'_path': path % 'Tps', '_echoes': True, '_parameters': [{'_name': 'team_enemy'}], '_far': 20,
                 '_layers': [{**layer, '_volumes': MATES}]}
            ]
    return events


def build():
    feet()
    blasts()
    for bank in OFTEN:
        three_of_each(bank)
    made_by_guns = guns() + handling()
    put('Weapons', tuple(event['_path'] for event in made_by_guns), made_by_guns)


if __name__ == '__main__':
    build()
