"""Music. One rising melody goes through all of it: calm and a little tense in the menu, driven on the way into a match, and at
the end softly for everybody, and with drums and horns for those who have won."""
from sounds import clip, noise

BAR = 2.4  # seconds
# Samples a second. Half of that is the highest pitch there is: enough for all but drums.
RATE = 16000

# The menu's theme has four parts of eight bars: nothing comes again before the minute is over.
# Each bar's chord from the lowest voice up, and its melody in quarters: '-' holds, '.' rests.
THEME = [[line.split(None, 1) for line in part.strip().splitlines()] for part in ('''
A3+C4+E4+B4   E5 - - .
F3+A3+C4+E4   . . C5 D5
D3+A3+C4+F4   F5 - E5 -
E3+A3+B3+E4   B4 - - .
A3+C4+E4+G4   . E5 G5 -
C3+G3+E4+B4   E5 - D5 -
F3+C4+E4+G4   C5 - - A4
E3+G3+B3+D4   B4 - - .
''', '''
A3+C4+E4+B4   E5 - A5 -
G3+B3+D4+E4   G5 - E5 D5
F3+A3+C4+G4   C5 - A4 C5
C3+G3+D4+E4   D5 - - .
D3+A3+C4+E4   F5 - E5 C5
F3+A3+C4+E4   A4 - C5 E5
B3+D4+F4+A4   D5 - F5 -
E3+G#3+B3+E4  E5 - - G#5
''', '''
D3+F3+A3+E4   A5 - F5 -
D3+F3+A#3+E4  E5 - - .
D3+G3+A#3+D4  A#4 D5 G5 -
A3+C#4+E4+G4  E5 - C#5 -
F3+A3+C4+E4   C5 - E5 A5
G3+A#3+D4+F4  F5 - D5 -
A#3+D4+F4+A4  D5 F5 A5 -
E3+G#3+B3+F4  G#5 - B5 -
''', '''
F3+A3+C4+G4   C6 - A5 G5
G3+B3+D4+A4   B5 - G5 -
A3+C4+E4+B4   E5 - - C5
E3+G3+B3+D4   D5 - B4 -
F3+A3+C4+E4   A4 - - .
D3+A3+C4+F4   . . F5 E5
G3+C4+D4+F4   D5 - C5 -
E3+A3+B3+D4   B4 - - .
''')]

# What each part does with the voices of a chord, in eighths, and where its heart beats and its ticks fall.
FIGURES = ('. 3 . . 2 . . .', '0 2 3 . 1 3 . 2', '0 . 0 3 0 . 1 2', '3 2 1 . 3 . 1 .')
HEARTS = ('. . . . . . . .', 'x . . . . . . .', 'x . . x . . x .', 'x . . . . . . .')
TICKS = ('. . . . . . . .', '. . . . x . . .', '. . x . x . x x', '. . . . . . x .')

# How loud the bars of a phrase are, and the beats of a bar: nobody plays all notes alike.
PHRASE = (0.8, 0.85, 0.9, 1, 0.85, 0.9, 1, 0.75)
SUNG = (1, 0.7, 0.85, 0.65)
PLUCKED = (1, 0.5, 0.7, 0.55, 0.85, 0.5, 0.75, 0.6)
TICKED = (0.7, 0.3, 1, 0.4, 0.7, 0.3, 1, 0.5)


def lifted(note, octaves):
    return note[:-1] + str(int(note[-1]) + octaves)


def played(figure, chord):
    """A figure's numbers as notes of the chord, an octave up."""
    return ' '.join(lifted(chord[int(word)], 1) if word.isdigit() else word for word in figure.split())


def bars(parts):
    return [(i, chord.split('+'), melody) for i, lines in enumerate(parts) for chord, melody in lines]


def voice(volume, decay, words, parts, bar=BAR, beats=(1,), **more):
    """One bar after the other, each as it is written, of so many words."""
    accents = ' '.join('%.2g' % (loud * beat) for loud in PHRASE for beat in beats)
    return {
        '_volume': volume, '_decay': decay, '_notes': ' '.join(words), '_beat': bar / parts,
        '_accents': accents if len(beats) == parts else None, **more
    }


def theme():
    song = bars(THEME)
    return [
        voice(0.15, 1.8, ['+'.join(chord) for _, chord, _ in song], 1, _wave='Saw', _detune=0.005, _attack=0.7, _hold=1.5,
              _lowPass=1300),
        voice(0.3, 2.2, [lifted(chord[0], -1) for _, chord, _ in song], 1, _wave='Triangle', _attack=0.03, _hold=0.8,
              _lowPass=900),
        voice(0.38, 1.5, [melody for *_, melody in song], 4, beats=SUNG, _attack=0.006, _ratio=2, _shake=0.35, _pan=0.2),
        voice(0.17, 0.5, [played(FIGURES[part], chord) for part, chord, _ in song], 8, beats=PLUCKED, _wave='Triangle',
              _attack=0.004, _lowPass=3200, _pan=-0.6),
        voice(0.5, 0.2, [HEARTS[part] for part, *_ in song], 8, _pitch=120, _pitchEnd=48),
        voice(0.18, 0.05, [HEARTS[part] for part, *_ in song], 8, _pitch=620, _pitchEnd=430),
        voice(0.12, 0.05, [TICKS[part] for part, *_ in song], 8, beats=TICKED, _wave='Noise', _highPass=5000, _pan=0.6),
        # A breath that swells towards the next part.
        voice(0.16, 1.6, ['. . . x'], 1 / 2, _wave='Noise', _attack=4.4, _highPass=500, _lowPass=700, _lowPassEnd=3200,
              _glide=9)
    ]


# --- around a match ---

# The last screens. The second time the same chords carry another melody.
AFTER = [[line.split(None, 1) for line in part.strip().splitlines()] for part in ('''
F3+A3+C4+G4   E5 - A5 -
C3+G3+E4+B4   G5 - E5 D5
G3+B3+D4+E4   D5 - - B4
A3+C4+E4+G4   C5 - - .
F3+A3+C4+E4   E5 - A5 -
C3+G3+C4+E4   G5 - C6 -
G3+C4+D4+F4   D5 - - .
C3+G3+C4+E4   C5 - - .
''', '''
F3+A3+C4+G4   C5 - - .
C3+G3+E4+B4   . . E5 G5
G3+B3+D4+E4   B4 - D5 -
A3+C4+E4+G4   E5 - - .
F3+A3+C4+E4   A4 - C5 -
C3+G3+C4+E4   E5 - D5 C5
G3+C4+D4+F4   D5 - - .
C3+G3+C4+E4   E5 - - .
''')]
# Over it for those who have won: the melody gets to where it wanted.
HORNS = '''
A5 - C6 -
G5 - C6 E6
D6 - B5 D6
C6 - - -
A5 - C6 F6
E6 - C6 -
D6 - G5 -
C6 - - -
'''.strip().splitlines()

CHASE = [[line.split(None, 1) for line in part.strip().splitlines()] for part in ('''
A3+C4+E4+A4   E5 . A5 .
G3+B3+D4+G4   G5 . E5 D5
F3+A3+C4+F4   C5 . A4 C5
E3+G3+B3+E4   B4 - . .
A3+C4+E4+A4   E5 . A5 .
D3+F3+A3+D4   F5 . A5 .
F3+A3+C4+F4   C6 . A5 .
E3+G#3+B3+E4  B5 - G#5 .
''', '''
D3+F3+A3+D4   D5 . A5 .
C3+E3+G3+C4   G5 . E5 .
F3+A3+C4+F4   F5 - C6 .
G3+B3+D4+G4   B5 . D6 .
A3+C4+E4+A4   C6 . A5 .
F3+A3+C4+E4   E5 . A5 .
D3+F3+A3+C4   F5 - A5 .
E3+G#3+B3+D4  G#5 . B5 .
''')]
QUICK = 1.9  # seconds


def results():
    """Under the last screens of a match."""
    song = bars(AFTER)
    return [
        voice(0.16, 1.6, ['+'.join(chord) for _, chord, _ in song], 1, _wave='Saw', _detune=0.005, _attack=0.5, _hold=1.6,
              _lowPass=1500),
        voice(0.34, 1.6, [melody for *_, melody in song], 4, beats=SUNG, _attack=0.006, _ratio=2, _shake=0.3, _pan=0.2),
        voice(0.14, 0.5, [played(FIGURES[part], chord) for part, chord, _ in song], 8, beats=PLUCKED, _wave='Triangle',
              _attack=0.004, _lowPass=3000, _pan=-0.6),
        voice(0.25, 1.8, [lifted(chord[0], -1) for _, chord, _ in song], 1, _wave='Triangle', _attack=0.03, _hold=0.7)
    ]


def triumph():
    """Plays together with the first half of the results, and again with the second."""
    song = bars(AFTER[:1])
    return [
        voice(0.3, 0.5, HORNS, 4, beats=SUNG, _wave='Saw', _detune=0.004, _attack=0.03, _hold=0.15, _lowPass=2400, _pan=0.15),
        voice(0.2, 0.5, [' '.join(lifted(word, -1) if word[0] in 'ABCDEFG' else word for word in line.split()) for line in HORNS], 4,
              beats=SUNG, _wave='Saw', _detune=0.006, _attack=0.03, _hold=0.15, _lowPass=1600, _pan=-0.3),
        voice(0.3, 0.25, [' '.join([lifted(chord[0], -1)] * 8) for _, chord, _ in song], 8, beats=PLUCKED, _wave='Saw',
              _attack=0.003, _lowPass=700),
        # A cymbal opens each half.
        voice(0.22, 1.8, ['x . . .'], 1, _wave='Noise', _highPass=3500)
    ] + beat(BAR, 'x . . x x . x .', '. . x . . . x .', 'x x x x x x x x')


def beat(bar, kicks, claps, ticks):
    """Drums of one bar, with a knock on each kick for small speakers."""
    return [
        voice(0.7, 0.2, [kicks], 8, bar, beats=(1, 1, 1, 0.7, 0.9, 1, 0.8, 1), _pitch=120, _pitchEnd=46),
        voice(0.25, 0.04, [kicks], 8, bar, _pitch=900, _pitchEnd=520),
        voice(0.3, 0.13, [claps], 8, bar, beats=(1, 1, 0.85, 1, 1, 1, 1, 1), _wave='Noise', _highPass=900, _lowPass=6500),
        voice(0.16, 0.05, [ticks], 8, bar, beats=TICKED, _wave='Noise', _highPass=5500, _pan=0.5)
    ]


def chase(parts, figures, melody, bar):
    song = bars(parts)
    return [
        voice(0.24, 0.35, [played(figures[part], chord) for part, chord, _ in song], 8, bar, beats=PLUCKED, _wave='Saw',
              _attack=0.003, _lowPass=2600, _pan=-0.5),
        voice(0.14, 1.2, ['+'.join(chord) for _, chord, _ in song], 1, bar, _wave='Saw', _detune=0.006, _attack=0.3, _hold=0.8,
              _lowPass=1500),
        voice(melody, 0.6, [notes for *_, notes in song], 4, bar, beats=SUNG, _wave='Triangle', _attack=0.004, _pan=0.3),
        voice(0.25, 0.5, [lifted(chord[0], -1) for _, chord, _ in song], 1, bar, _wave='Triangle', _hold=0.4)
    ]


def match():
    def loop(name, length, tones, **more):
        clip('Music/' + name, length, tones, _loop=True, _rate=RATE, _room=0.3, _roomSize=0.8, _press=1.5, **more)

    loop('Mode', BAR * 16, results(), _wide=True)
    loop('ModeFinal', BAR * 8, triumph(), _wide=True)
    driven = ('0 0 2 0 3 0 2 0', '0 2 3 2 0 3 2 3')
    loop('Loading', QUICK * 8, chase(CHASE[:1], driven, 0.26, QUICK) + beat(QUICK, 'x . . x x . . .', '. . x . . . x .', 'x . x x x . x x'),
         _wide=True)
    # A flag that lies tells where it is; one that runs is chased.
    loop('FlagGround', QUICK * 8, chase(AFTER[:1], ('0 . 2 . 3 . 2 .',), 0.3, QUICK))
    loop('FlagCarried', QUICK * 8, chase(CHASE[1:], (driven[1],), 0.3, QUICK) + beat(QUICK, 'x . x . x . x .', '. . x . . . x .', '. x . x . x . x'))


def build():
    clip('Music/MenuTheme', BAR * 32, theme(), _loop=True, _rate=RATE, _room=0.35, _roomSize=0.9, _press=1.5, _wide=True)
    # Drums for the lively half. They run beside the theme.
    clip('Music/MenuBeat', BAR * 4, [
        {'_pitch': 120, '_volume': 0.8, '_decay': 0.22, '_pitchEnd': 46, '_notes': 'x . . . x . . x', '_beat': BAR / 8},
        noise(0.25, 900, 6500, 0.14, _notes='. . x . . . x .', _beat=BAR / 8, _accents='1 1 0.8 1 1 1 1 1'),
        noise(0.14, 5500, 0, 0.05, _notes='x x x x x . x x', _beat=BAR / 8, _accents=' '.join(map(str, TICKED)))
    ], _loop=True, _rate=RATE, _room=0.2, _roomSize=0.6, _press=1.5, _wide=True)
    match()


if __name__ == '__main__':
    build()
