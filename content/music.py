"""Music. One melody goes through all of it, two steps up and a leap: quiet in the menu, where it grows for a minute and comes
to rest, driven on the way into a match, and at the end in a major key, with drums and horns for those who have won."""
from sounds import clip, noise

BAR = 2.4  # seconds
QUICK = 1.9
# Samples a second. Half of that is the highest pitch there is, and filters near it leave nothing.
RATE = 16000


def score(text):
    return [[column.strip() for column in line.split('|')] for line in text.strip().splitlines()]


# Scores have a line for each bar. First its chord from the lowest voice up, then what voices play in eighths: '-' holds, '.'
# rests. Most notes last three, three and two eighths, so that the beat is felt without being counted.
CHORD, BASS, MELODY, ANSWER = range(4)

# The menu's theme: alone, with a bass that climbs, towards the summit, and down from there. The last bar leads into the first.
THEME = [score(part) for part in ('''
A3+C4+E4+G4  | A2 - - - - - - -         | A4 - - B4 - - C5 -   | . . . . . . . .
F3+A3+C4+E4  | F2 - - - - - - -         | E5 - - - - - . .     | . . . . . . . .
G2+G3+D4+G4  | G2 - - - - - - -         | D5 - - C5 - - B4 -   | . . . . . . . .
E3+G3+B3+D4  | E2 - - - - - G2 -        | G4 - - - . . . .     | . . . B3 - - D4 -
A3+C4+E4+G4  | A2 - - - - - G2 -        | A4 - - B4 - - C5 -   | E4 - - - - - - -
F3+A3+C4+E4  | F2 - - - - - E2 -        | E5 - - - G5 - - -    | . . . A4 - - C5 -
D3+F3+A3+C4  | D3 - - - - - C3 -        | F5 - - E5 - - D5 -   | A4 - - - - - - -
E3+A3+B3+E4  | B2 - - - E2 - - -        | E5 - - - . . B4 -    | . . A4 - - - G4 -
''', '''
A3+C4+E4+A4  | A2 - - A2 - - G2 A2      | A4 - - B4 - - C5 -   | E4 - - - - - - -
G3+B3+D4+G4  | B2 - - B2 - - D3 B2      | D5 - - - - - C5 D5   | . . B4 - A4 - G4 -
G3+C4+E4+G4  | C3 - - C3 - - G2 C3      | E5 - - D5 - - C5 -   | G4 - - - - - E4 -
F3+A3+C4+D4  | D3 - - D3 - - C3 A2      | F5 - - E5 - - D5 -   | A4 - - - - - F4 -
F3+A3+C4+E4  | F2 - - F2 - - C3 F2      | C5 - - D5 - - E5 -   | A4 - - - - - G4 -
G3+B3+D4+G4  | G2 - - G2 - - D3 G2      | G5 - - - - - F5 E5   | . . B4 - C5 - D5 -
G#3+B3+D4+E4 | G#2 - - G#2 - - B2 G#2   | E5 - - D5 - - B4 -   | B4 - - - - - G#4 -
A3+C#4+E4+G4 | A2 - - A2 - - C#3 -      | C#5 - - E5 - - G5 -  | A4 - - - - - C#5 -
''', '''
D3+F3+A3+D4  | D3 . D3 D3 . D3 A2 D3    | D5 - - E5 - - F5 -   | A4 - - - - - - -
E3+G3+B3+E4  | E2 . E2 E2 . E2 B2 E2    | G5 - - - - - E5 -    | . . B4 - C5 - B4 -
F3+A3+C4+F4  | F2 . F2 F2 . F2 C3 F2    | F5 - - G5 - - A5 -   | C5 - - - - - - -
G3+B3+D4+G4  | G2 . G2 G2 . G2 D3 G2    | B5 - - - - - A5 G5   | . . D5 - E5 - D5 -
A3+C4+E4+A4  | A2 . A2 A2 . A2 E3 A2    | C6 - - B5 - - A5 -   | E5 - - D5 - - C5 -
F3+A3+C4+F4  | F2 . F2 F2 . F2 C3 A2    | A5 - - - C6 - A5 -   | . . C5 - F5 - - -
D3+F3+A3+C4  | D3 . D3 D3 . D3 C3 A2    | F5 - - A5 - - C6 -   | D5 - - C5 - - A4 -
E3+G#3+B3+E4 | E2 . E2 E2 . E2 G#2 B2   | B5 - - - - - G#5 -   | . . G#4 - B4 - D5 -
''', '''
A3+C4+E4+A4  | A2 . A2 A2 . A2 E3 G2    | A5 - - B5 - - C6 -   | C5 - - D5 - - E5 -
F3+A3+C4+E4  | F2 . F2 F2 . F2 C3 A2    | E6 - - - - - D6 C6   | C5 - - - A5 - - -
G3+B3+D4+G4  | G2 . G2 G2 . G2 D3 B2    | D6 - - - - - C6 B5   | G5 - - - D5 - - -
G3+C4+E4+G4  | C3 . C3 C3 . C3 G2 E2    | G5 - - C6 - - B5 G5  | E5 - - - - - D5 -
F3+A3+C4+E4  | F2 - - - - - C3 -        | A5 - - G5 - - E5 -   | C5 - - - - - - -
E3+G3+B3+D4  | E2 - - - - - G2 -        | G5 - - - - - D5 -    | B4 - - - - - - -
D3+F3+A3+C4  | D3 - - - - - C3 -        | F5 - - E5 - - D5 -   | A4 - - - - - F4 -
E3+G3+B3+D4  | B2 - - - E2 - G2 -       | B4 - - - - . E4 G4   | G4 - - - . . . .
''')]
# How loud each bar of it is.
ARC = (0.62, 0.66, 0.64, 0.60, 0.66, 0.72, 0.72, 0.64,
       0.66, 0.70, 0.74, 0.78, 0.78, 0.84, 0.84, 0.78,
       0.76, 0.82, 0.88, 0.92, 0.98, 0.98, 1.05, 1.10,
       1.20, 1.20, 1.12, 1.00, 0.88, 0.80, 0.72, 0.64)

# What each part does with the voices of a chord, and where its heart beats and its ticks fall.
FIGURES = ('. . . 3 . . 2 .', '0 . 2 3 . 2 1 .', '0 2 3 1 2 3 1 2', '3 . 2 1 . 2 3 .')
HEARTS = ('. . . . . . . .', 'x . . . . . x .', 'x . . x . . x .', 'x . . x . . . .')
TICKS = ('. . . . . . . .', '. . . x . . x .', 'x . x x . x x x', '. . x . . x . .')

# How loud the bars of a phrase are, and the eighths of a bar: nobody plays all notes alike.
PHRASE = (0.8, 0.85, 0.9, 1, 0.85, 0.95, 1, 0.8)
SUNG = (1, 0.7, 0.75, 0.85, 0.65, 0.7, 0.92, 0.8)
PLUCKED = (1, 0.5, 0.6, 0.85, 0.5, 0.6, 0.75, 0.5)
TICKED = (0.7, 0.3, 0.5, 1, 0.3, 0.5, 0.8, 0.4)


def lifted(words, octaves):
    return ' '.join(word[:-1] + str(int(word[-1]) + octaves) if word[-1].isdigit() else word for word in words.split())


def played(figures, parts):
    """The numbers of each part's figure as notes of the chords, an octave up."""
    return [' '.join(lifted(bar[CHORD].split('+')[int(word)], 1) if word.isdigit() else word for word in figure.split())
            for figure, part in zip(figures, parts) for bar in part]


def line(parts, column, silent=()):
    """What a voice plays, but for the parts in which it is silent."""
    return ['. ' * 8 if i in silent else bar[column] for i, part in enumerate(parts) for bar in part]


def struck(words):
    """For strings that are struck or plucked: nothing holds them, they ring."""
    return [word.replace('-', '.') for word in words]


def voice(volume, decay, words, parts, bar=BAR, beats=(1, ), phrase=PHRASE, **more):
    """One bar after the other, each as it is written, of so many words. From bar to bar it grows or fades as the phrase does."""
    grown = [(now + (then - now) * i / parts) * beats[i % len(beats)]
             for now, then in zip(phrase, phrase[1:] + phrase[:1]) for i in range(parts)]
    return {
        '_volume': volume, '_decay': decay, '_notes': ' '.join(words), '_beat': bar / parts,
        '_accents': ' '.join('%.2g' % loud for loud in grown), **more
    }


def bowed(volume, words, bar=BAR, phrase=PHRASE, **more):
    """Strings. They swell into each note and tremble a little."""
    return voice(volume, 0.5, words, 8, bar, SUNG, phrase, _wave='Saw', _detune=0.003, _attack=0.11, _ratio=0.009, _shake=0.07,
                 _lowPass=1900, **more)


def theme():
    song = [bar for part in THEME for bar in part]
    melody = line(THEME, MELODY)

    def part(volume, decay, words, parts, **more):
        return voice(volume, decay, words, parts, phrase=ARC, **more)

    return [
        part(0.15, 1.8, [bar[CHORD] for bar in song], 1, _wave='Saw', _detune=0.005, _attack=0.7, _hold=1.5, _lowPass=1300),
        part(0.42, 0.9, line(THEME, BASS), 8, beats=PLUCKED, _wave='Triangle', _attack=0.02, _hold=0.1, _lowPass=900),
        # A piano tells the melody, a little late, as one does who thinks of it. On the way up strings join in.
        part(0.46, 2.8, struck(melody), 8, beats=SUNG, _start=0.015, _attack=0.005, _ratio=2, _shake=0.3, _pan=0.2),
        bowed(0.28, [lifted(words, -1) for words in line(THEME, MELODY, silent=(0, 1))], phrase=ARC, _pan=0.35),
        bowed(0.36, line(THEME, ANSWER), phrase=ARC, _pan=-0.4),
        part(0.42, 0.8, played(FIGURES, THEME), 8, beats=PLUCKED, _wave='Triangle', _attack=0.004, _lowPass=3200, _pan=-0.6),
        part(0.5, 0.2, [words for words in HEARTS for _ in range(8)], 8, beats=PLUCKED, _pitch=120, _pitchEnd=48),
        part(0.4, 0.06, [words for words in HEARTS for _ in range(8)], 8, beats=PLUCKED, _pitch=620, _pitchEnd=430),
        part(0.5, 0.06, [words for words in TICKS for _ in range(8)], 8, beats=TICKED, _wave='Noise', _highPass=2500, _pan=0.6),
        # A breath that swells towards the next part, most of all towards the summit.
        noise(0.2, 500, 700, 1.6, _notes='. . . x', _beat=BAR * 2, _accents='0 0 0 0.4 0 0 0 0.7 0 0 0 1.2 0 0 0 0.2', _attack=4.4,
              _lowPassEnd=3200, _glide=9)
    ]


# --- around a match ---

# The last screens. The same chords come twice, and carry another melody the second time. Then the horns of those who have won.
AGAIN, HORNS = 4, 5
AFTER = score('''
G3+C4+D4+E4 | C3 - - - - - B2 - | C5 - - D5 - - E5 - | G4 - - - - - - -   | E5 - - D5 - - C5 - | C5 - - D5 - - E5 -
A3+C4+E4+G4 | A2 - - - - - G2 - | G5 - - - - - E5 -  | . . E4 - G4 - A4 - | E5 - - - C5 - - -  | G5 - - - - . E5 G5
F3+A3+C4+F4 | F2 - - - - - A2 - | A5 - - G5 - - F5 - | C5 - - - - - A4 -  | A4 - - C5 - - F5 - | A5 - - G5 - - F5 -
G3+B3+D4+G4 | G2 - - - B2 - D3 - | D5 - - - - - . .  | . . G4 - A4 - B4 - | D5 - - - - - B4 -  | G5 . G5 G5 . G5 B5 -
G3+C4+E4+G4 | E2 - - - - - G2 - | C5 - - D5 - - E5 - | G4 - - - - - - -   | G4 - - C5 - - E5 - | C6 - - D6 - - E6 -
F3+A3+C4+G4 | F2 - - - - - A2 - | C6 - - - - - A5 -  | . . A4 - C5 - F5 - | A5 - - G5 - - F5 - | C6 - - - - - A5 C6
G3+B3+D4+F4 | G2 - - - G2 - A2 B2 | G5 - - F5 - - D5 - | F4 - - - - - G4 -  | D5 - - C5 - - B4 - | D6 - - C6 - - B5 -
G3+C4+E4+G4 | C3 - - - - - - -  | C5 - - - . . . .   | . . E4 - G4 - E4 - | C5 - - - . . . .   | C6 - - - - . G4 B4
''')

CHASE = score('''
A3+C4+E4+A4  | A2 . A2 A2 . A2 E3 A2  | A4 - - B4 - - C5 -  | . . . . . . . .
G3+C4+E4+G4  | G2 . G2 G2 . G2 C3 G2  | E5 - - - . . D5 C5  | . . G4 - A4 - G4 -
F3+A3+C4+F4  | F2 . F2 F2 . F2 C3 F2  | A4 - - C5 - - F5 -  | A4 - - - - - C5 -
E3+G#3+B3+E4 | E2 . E2 E2 . E2 G#2 B2 | E5 - - - . . . .    | . . B4 - G#4 - B4 -
A3+C4+E4+A4  | A2 . A2 A2 . A2 E3 C3  | C5 - - D5 - - E5 -  | A4 - - B4 - - C5 -
D3+F3+A3+D4  | D3 . D3 D3 . D3 A2 D3  | F5 - - A5 - - G5 F5 | D5 - - - - - A4 -
F3+A3+C4+F4  | F2 . F2 F2 . F2 C3 F2  | A5 - - B5 - - C6 -  | C5 - - D5 - - F5 -
E3+G#3+B3+E4 | E2 . E2 E2 . E2 G#2 B2 | B5 - - - G#5 - E5 - | . . E5 - D5 - B4 -
''')


def results():
    """Under the last screens of a match."""
    twice = [AFTER, AFTER]
    melody = line([AFTER], MELODY) + line([AFTER], AGAIN)
    return [
        voice(0.16, 1.6, line(twice, CHORD), 1, _wave='Saw', _detune=0.005, _attack=0.5, _hold=1.6, _lowPass=1500),
        voice(0.42, 2.8, struck(melody), 8, beats=SUNG, _start=0.015, _attack=0.005, _ratio=2, _shake=0.3, _pan=0.2),
        bowed(0.3, line(twice, ANSWER), _pan=-0.4),
        voice(0.36, 0.8, played(FIGURES[:2], twice), 8, beats=PLUCKED, _wave='Triangle', _attack=0.004, _lowPass=3000, _pan=-0.6),
        voice(0.34, 1.2, line(twice, BASS), 8, _wave='Triangle', _attack=0.03, _hold=0.1)
    ]


def triumph():
    """Plays together with the first half of the results, and again with the second."""
    horns = line([AFTER], HORNS)
    return [
        voice(0.3, 0.5, horns, 8, beats=SUNG, _wave='Saw', _detune=0.004, _attack=0.03, _hold=0.1, _lowPass=2400, _pan=0.15),
        voice(0.2, 0.5, [lifted(words, -1) for words in horns], 8, beats=SUNG, _wave='Saw', _detune=0.006, _attack=0.03, _hold=0.1,
              _lowPass=1600, _pan=-0.3),
        voice(0.45, 0.3, [' '.join([bar[BASS].split()[0]] * 8) for bar in AFTER], 8, beats=PLUCKED, _wave='Saw', _attack=0.003,
              _lowPass=700),
        # A cymbal opens each half.
        voice(0.5, 1.8, ['x . . .'], 1, _wave='Noise', _highPass=2500)
    ] + beat(BAR, ['x . . x . . x .'] * 7 + ['x . . x . x x x'], ['. . x . . . x .'] * 7 + ['. . x . x . x x'],
             ['x x x x x x x x'])


def beat(bar, kicks, claps, ticks):
    """Drums, with a knock on each kick for small speakers."""
    return [
        voice(0.7, 0.2, kicks, 8, bar, (1, 1, 1, 0.8, 0.9, 0.8, 0.9, 0.8), _pitch=120, _pitchEnd=46),
        voice(0.5, 0.05, kicks, 8, bar, _pitch=900, _pitchEnd=520),
        voice(0.55, 0.14, claps, 8, bar, (1, 1, 0.85, 1, 0.6, 1, 1, 0.7), _wave='Noise', _highPass=900, _lowPass=6500),
        voice(0.6, 0.05, ticks, 8, bar, TICKED, _wave='Noise', _highPass=2500, _pan=0.5)
    ]


def chase(part, figure, melody):
    return [
        voice(0.4, 0.4, played([figure], [part]), 8, QUICK, PLUCKED, _wave='Saw', _attack=0.003, _lowPass=2600, _pan=-0.5),
        voice(0.14, 1.2, line([part], CHORD), 1, QUICK, _wave='Saw', _detune=0.006, _attack=0.3, _hold=0.8, _lowPass=1500),
        voice(melody, 0.6, line([part], MELODY), 8, QUICK, SUNG, _wave='Triangle', _attack=0.004, _pan=0.3),
        bowed(0.26, line([part], ANSWER), QUICK, _pan=-0.2),
        voice(0.28, 0.4, line([part], BASS), 8, QUICK, PLUCKED, _wave='Triangle', _hold=0.08)
    ]


def loop(name, length, tones, **more):
    clip('Music/' + name, length, tones, _loop=True, _rate=RATE, _room=0.3, _roomSize=0.8, _press=1.5, **more)


def inspection():
    """While a player looks at something of theirs: a harp over the theme's beginning, and a cello that sings it."""
    part = THEME[0]
    return [
        voice(0.12, 1.8, line([part], CHORD), 1, _wave='Saw', _detune=0.005, _attack=0.7, _hold=1.5, _lowPass=1200),
        voice(0.5, 1.4, played(['0 1 2 3 . 2 3 1'], [part]), 8, beats=PLUCKED, _wave='Triangle', _attack=0.004, _lowPass=3500),
        bowed(0.3, [lifted(words, -1) for words in line([part], MELODY)]),
        voice(0.34, 0.9, line([part], BASS), 8, _wave='Triangle', _attack=0.02, _hold=0.1, _lowPass=900)
    ]


def match():
    loop('Mode', BAR * 16, results(), _wide=True)
    loop('ModeFinal', BAR * 8, triumph(), _wide=True)
    loop('Loading', QUICK * 8, chase(CHASE, '0 2 3 0 2 3 0 2', 0.28) + beat(
        QUICK, ['x . . x . . x .'] * 7 + ['x . . x . x x x'],
        ['. . . . . . x .'] * 4 + ['. . x . . . x .'] * 3 + ['. . x . x x x x'], ['x . x x . x x .'] * 4 + ['x x x x x x x x'] * 4), _wide=True)
    # The level is there: the melody's beginning, all at once.
    clip('Music/LoadingEnd', 2.8, [
        {'_volume': 0.3, '_decay': 1.8, '_wave': 'Triangle', '_notes': 'A3+E4+A4', '_beat': 3},
        {'_volume': 0.5, '_decay': 1.8, '_notes': 'A4 B4 C5 E5', '_beat': QUICK / 16, '_accents': '0.7 0.75 0.85 1', '_ratio': 2,
         '_shake': 0.3},
        {'_volume': 0.9, '_decay': 0.22, '_pitch': 120, '_pitchEnd': 46}
    ], _rate=RATE, _room=0.4, _roomSize=0.9, _press=1.5)
    # A flag that lies tells where it is; one that runs is chased, to the part of the theme that climbs.
    loop('FlagGround', QUICK * 8, chase(AFTER, '0 . 2 . 3 . 2 .', 0.3))
    loop('FlagCarried', QUICK * 8, chase(THEME[2], '0 2 3 2 0 3 2 3', 0.3) + beat(
        QUICK, ['x . x . x . x .'], ['. . x . . . x .'], ['. x . x . x . x']))


def build():
    clip('Music/MenuTheme', BAR * 32, theme(), _loop=True, _rate=RATE, _room=0.35, _roomSize=0.9, _press=1.5, _wide=True)
    # Drums for the lively half. They run beside the theme.
    clip('Music/MenuBeat', BAR * 4, [
        {'_pitch': 120, '_volume': 0.8, '_decay': 0.22, '_pitchEnd': 46, '_notes': 'x . . x . . x .', '_beat': BAR / 8},
        noise(0.25, 900, 6500, 0.14, _notes='. . x . . . x .', _beat=BAR / 8, _accents='1 1 0.8 1 1 1 1 1'),
        noise(0.5, 2500, 0, 0.05, _notes='x x x x x . x x', _beat=BAR / 8, _accents=' '.join(map(str, TICKED)))
    ], _loop=True, _rate=RATE, _room=0.2, _roomSize=0.6, _press=1.5, _wide=True)
    loop('Inspect', BAR * 8, inspection())
    # Rewards have the cheerful chords of the last screens.
    loop('InspectPass', QUICK * 8, chase(AFTER, '0 2 3 2 0 3 2 3', 0.25) + beat(
        QUICK, ['x . . x . . x .'], ['. . . . . . x .'], ['x . x x . x x .']))
    match()


if __name__ == '__main__':
    build()
