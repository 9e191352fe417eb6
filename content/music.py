"""The menu's theme: calm, a little tense, of four parts of eight bars. Nothing comes again before the minute is over."""
from sounds import clip, noise

BAR = 2.5  # seconds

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


def lifted(note, octaves):
    return note[:-1] + str(int(note[-1]) + octaves)


def played(figure, chord):
    """A figure's numbers as notes of the chord, an octave up."""
    return ' '.join(lifted(chord[int(word)], 1) if word.isdigit() else word for word in figure.split())


def theme():
    bars = [(part, chord.split('+'), melody) for part, lines in enumerate(THEME) for chord, melody in lines]

    def voice(volume, decay, bar, parts, **more):
        """One bar after the other, each as it is written, of so many words."""
        return {'_volume': volume, '_decay': decay, '_notes': ' '.join(bar), '_beat': BAR / parts, **more}

    return [
        voice(0.15, 1.8, ['+'.join(chord) for _, chord, _ in bars], 1, _wave='Saw', _detune=0.005, _attack=0.7, _hold=1.5,
              _lowPass=1300),
        voice(0.3, 2.2, [lifted(chord[0], -1) for _, chord, _ in bars], 1, _wave='Triangle', _attack=0.03, _hold=0.8,
              _lowPass=900),
        voice(0.3, 1.5, [melody for *_, melody in bars], 4, _attack=0.006, _ratio=2, _shake=0.35),
        voice(0.12, 0.5, [played(FIGURES[part], chord) for part, chord, _ in bars], 8, _wave='Triangle', _attack=0.004,
              _lowPass=3200),
        voice(0.5, 0.2, [HEARTS[part] for part, *_ in bars], 8, _pitch=120, _pitchEnd=48),
        voice(0.18, 0.05, [HEARTS[part] for part, *_ in bars], 8, _pitch=620, _pitchEnd=430),
        voice(0.07, 0.05, [TICKS[part] for part, *_ in bars], 8, _wave='Noise', _highPass=5500),
        # A breath that swells towards the next part.
        voice(0.16, 1.6, ['. . . x'], 1 / 2, _wave='Noise', _attack=4.4, _highPass=500, _lowPass=700, _lowPassEnd=3200,
              _glide=9)
    ]


def build():
    clip('Music/MenuTheme', BAR * 32, theme(), _loop=True, _rate=24000, _room=0.35, _roomSize=0.9, _press=1.5)
    # Drums for the lively half. They run beside the theme.
    clip('Music/MenuBeat', BAR * 4, [
        {'_pitch': 120, '_volume': 0.8, '_decay': 0.22, '_pitchEnd': 46, '_notes': 'x . . . x . . x', '_beat': BAR / 8},
        noise(0.25, 900, 6500, 0.14, _notes='. . x . . . x .', _beat=BAR / 8),
        noise(0.1, 6500, 0, 0.05, _notes='x x x x x . x x', _beat=BAR / 8)
    ], _loop=True, _rate=24000, _room=0.2, _roomSize=0.6, _press=1.5)


if __name__ == '__main__':
    build()
