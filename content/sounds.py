"""What steps, guns and the menu's music sound like: the recipes of their clips, and their events in the sound banks.

Most players hear the game through a phone, whose speaker gives nothing below some 450 Hz. What they listen for has to be
above that. sound_content_test.cpp measures it."""
import json
import os
import random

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


def event_text(event):
    """An event on a line; one of several layers has a line for each."""
    if len(event['_layers']) == 1:
        return json.dumps(event)
    rest = {k: v for k, v in event.items() if k != '_layers'}
    layers = ',\n'.join('        ' + json.dumps(layer) for layer in event['_layers'])
    return json.dumps(rest)[:-1] + ', "_layers": [\n' + layers + '\n      ]}'


def put(bank, prefixes, events):
    """Puts events in the place of those of a bank whose paths begin so. The others are written by hand."""
    with open(os.path.join(files.FOLDER, BANKS + bank + '.json'), encoding='utf-8') as file:
        old = json.load(file)['SoundBank']['_events']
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
        noise(1.2, 1400 * vary(), 4800, 0.11, _start=0.045 * vary(), _attack=0.015),
        {'_pitch': 95, '_volume': 0.35, '_decay': 0.04, '_pitchEnd': 60}
    ]


def ground(vary):
    # Sand gives way grain by grain.
    grains = ' '.join('x' if vary() > 0.97 else '.' for _ in range(9))
    return [
        noise(0.7, 450, 1700 * vary(), 0.06), noise(0.8, 1300 * vary(), 4200, 0.022, _notes='x ' + grains, _beat=0.012),
        noise(0.7, 1100, 3400 * vary(), 0.13, _start=0.03 * vary(), _attack=0.03),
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
    mates = [{'_parameter': 'team_enemy', '_curve': [[0, 0.6], [1, 1]]}]
    parameters = [{'_name': 'surface_type'}, {'_name': 'team_enemy'}]
    events = []
    for who, pitch, volume in (('FpsCt', 1, 0.16), ('FpsTr', 0.92, 0.16), ('Tps', 1, 0.45)):
        others = who == 'Tps'
        for what, clips, louder, spread in (('Footstep', steps, 1, 0.06), ('Land', landings, 1.1, 0.05)):
            events.append({
                '_path': 'event:/Game/Player/' + who + what, '_parameters': parameters, '_volume': volume * louder,
                '_far': 30 if others else None, '_layers': [{
                    '_clips': names, '_when': [{'_parameter': 'surface_type', '_from': i - 0.5, '_to': i + 0.5}],
                    '_spread': spread, '_pitch': pitch if pitch != 1 else None, '_volumes': mates if others else None
                } for i, names in enumerate(clips)]
            })
    put('Game', tuple(event['_path'] for event in events), events)


def build():
    feet()


if __name__ == '__main__':
    build()
