"""Music. One melody goes through all of it, two steps up and a leap: quiet in the menu, where it grows for a minute and comes
to rest, driven on the way into a match, slow in a pause, and at the end in a major key, with drums and horns, for those who have
won. All others hear it come down again."""
from sounds import clip, noise

BAR = 2.4  # seconds
QUICK = 1.9
# Samples a second. Half of that is the highest pitch there is: air, cymbals, and the nail on a string.
RATE = 32000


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
E3+G#3+B3+E4 | E2 - - - . . . .         | B5 - - - - - G#5 -   | . . G#4 - B4 - D5 -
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
ARC = (0.72, 0.75, 0.74, 0.70, 0.75, 0.80, 0.80, 0.74,
       0.76, 0.78, 0.81, 0.84, 0.84, 0.88, 0.88, 0.84,
       0.82, 0.86, 0.90, 0.94, 0.98, 0.98, 1.03, 1.06,
       1.14, 1.14, 1.08, 1.00, 0.92, 0.86, 0.80, 0.74)

# What each part does with the voices of a chord.
FIGURES = ('. . . 3 . . 2 .', '0 . 2 3 . 2 1 .', '0 2 3 1 2 3 1 2', '3 2 1 2 3 2 1 2')


def run(*patterns):
    """Bars that repeat: each pattern with how often it comes."""
    return [pattern for pattern, count in patterns for _ in range(count)]


NONE = '. . . . . . . .'
# The theme's drums come in one by one, stop before the summit, and are gone soon after it.
HEARTS = run((NONE, 8), ('x . . . . . x .', 8), (NONE, 12), ('x . . . . . x .', 2), (NONE, 2))
KICKS = run((NONE, 16), ('x . . x . . x .', 7), (NONE, 1), ('x . . x . . x .', 3), ('x . . x . x x x', 1), (NONE, 4))
SNARES = run((NONE, 16), ('. . . . . . x .', 6), ('. . . . x . x .', 1), ('. . x . x x x x', 1), ('. . x . . . x .', 4), (NONE, 4))
# Ticks are in sixteenths.
SILENT, AFTERBEATS, SKIPPING = NONE + ' ' + NONE, '. . . . x . . . . . . . x . . .', 'x . . . x . x . . . x . x . . .'
ALL = ' '.join('x' * 16)
TICKS = run((SILENT, 4), (AFTERBEATS, 8), ('. . . . x . x . . . . . x . x .', 4), ('x . x x x . x . x . x x x . x .', 7), (SILENT, 1),
            (ALL, 4), (AFTERBEATS, 2), (SILENT, 2))

# How loud the bars of a phrase are, and the parts of a bar: nobody plays all notes alike.
PHRASE = (0.8, 0.85, 0.9, 1, 0.85, 0.95, 1, 0.8)
SUNG = (1, 0.7, 0.75, 0.85, 0.65, 0.7, 0.92, 0.8)
PLUCKED = (1, 0.5, 0.6, 0.85, 0.5, 0.6, 0.75, 0.5)
TICKED = (0.7, 0.35, 0.55, 0.4, 1, 0.35, 0.6, 0.4)
HIT = (1, 0.6, 0.9, 1, 0.7, 0.8, 1, 0.8)


def lifted(words, octaves):
    return ' '.join(word[:-1] + str(int(word[-1]) + octaves) if word[-1].isdigit() else word for word in words.split())


def played(figures, parts):
    """The numbers of each part's figure as notes of the chords, an octave up."""
    return [' '.join(lifted(bar[CHORD].split('+')[int(word)], 1) if word.isdigit() else word for word in figure.split())
            for figure, part in zip(figures, parts) for bar in part]


def line(parts, column, silent=()):
    """What a voice plays, but for the parts in which it is silent."""
    return [NONE if i in silent else bar[column] for i, part in enumerate(parts) for bar in part]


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


# What plays. Each has a colour of its own: what is plucked is bright at once and rings, what is bowed swells, a choir opens.


def plucked(volume, decay, words, bar=BAR, phrase=PHRASE, **more):
    """A string, and the wood that it hangs on."""
    return [
        voice(volume, decay, words, 8, bar, PLUCKED, phrase, _wave='String', _loose=0.005, _lowPass=9500, **more),
        voice(volume * 5, 0.09, words, 8, bar, PLUCKED, phrase, _wave='Noise', _loose=0.005, _lowPass=330, _resonance=3, **more)
    ]


def bowed(volume, words, bar=BAR, phrase=PHRASE, **more):
    """Strings. They swell into each note and tremble a little."""
    return voice(volume, 0.5, words, 8, bar, SUNG, phrase, _wave='Saw', _detune=0.003, _attack=0.11, _ratio=0.009, _shake=0.07,
                 _lowPass=3400, **more)


def choir(volume, words, bar=BAR, phrase=PHRASE):
    """Chords that open while they last."""
    return voice(volume, 1.3, words, 1, bar, phrase=phrase, _wave='Saw', _detune=0.006, _attack=bar / 4, _hold=bar * 3 / 4,
                 _lowPass=500, _lowPassEnd=3600, _glide=bar * 2)


def piano(volume, words, bar=BAR, phrase=PHRASE):
    """It tells a melody, a little late, as one does who thinks of it. The hammers are heard, and an echo from the other side."""
    tune = struck(words)
    return [
        voice(volume, 2.2, tune, 8, bar, SUNG, phrase, _start=0.01, _loose=0.008, _attack=0.003, _ratio=2, _shake=0.3, _pan=0.2),
        voice(volume * 0.35, 0.35, tune, 8, bar, SUNG, phrase, _start=0.01, _loose=0.008, _ratio=7, _shake=0.35, _pan=0.2),
        voice(volume * 0.25, 1.2, tune, 8, bar, SUNG, phrase, _start=0.015 + bar * 3 / 8, _ratio=2, _shake=0.2, _pan=-0.6)
    ]


def bells(volume, words, bar=BAR, phrase=PHRASE):
    return [voice(volume, 1.3, struck(words), 8, bar, SUNG, phrase, _ratio=3.5, _shake=0.3, _pan=-0.3)]


def horns(volume, words, bar=BAR):
    """Two of them, one at each side, who tremble in their own ways."""
    return [
        voice(volume * 0.7, 0.4, words, 8, bar, SUNG, _wave='Saw', _attack=0.035, _hold=0.08, _lowPass=900, _lowPassEnd=4200,
              _glide=0.35, _ratio=ratio, _shake=0.13, _pan=pan) for ratio, pan in ((0.007, -0.6), (0.011, 0.6))
    ]


def bass(volume, words, decay=2.6, bar=BAR, phrase=PHRASE):
    """The pick, then the string."""
    return voice(volume, decay, struck(words), 8, bar, PLUCKED, phrase, _wave='Saw', _attack=0.003, _hold=0.08, _lowPass=2600,
                 _lowPassEnd=330, _glide=0.2)


def kicks(volume, words, bar=BAR, phrase=PHRASE):
    """With a knock for small speakers."""
    return [
        voice(volume, 0.24, words, 8, bar, HIT, phrase, _pitch=150, _pitchEnd=47, _glide=0.06),
        voice(volume * 0.8, 0.035, words, 8, bar, HIT, phrase, _pitch=1400, _pitchEnd=500, _glide=0.03)
    ]


def snares(volume, words, bar=BAR, phrase=PHRASE):
    """The skin, then the wires below it."""
    return [
        voice(volume, 0.12, words, 8, bar, HIT, phrase, _pitch=330, _pitchEnd=190, _glide=0.04),
        voice(volume * 1.6, 0.16, words, 8, bar, HIT, phrase, _wave='Noise', _highPass=1300, _lowPass=11000)
    ]


def ticks(volume, words, bar=BAR, phrase=PHRASE, **more):
    return voice(volume * 3, 0.06, words, 16, bar, TICKED, phrase, _wave='Noise', _highPass=7000, **more)


def cymbal(volume, words):
    return voice(volume * 2, 2.2, words, 1, _wave='Noise', _highPass=4500, _attack=0.002)


def theme():
    song = [bar for part in THEME for bar in part]
    melody = line(THEME, MELODY)
    summit = line(THEME, MELODY, silent=(0, 1, 2))
    return [
        choir(0.18, [bar[CHORD] for bar in song], phrase=ARC),
        bass(0.62, line(THEME, BASS), phrase=ARC),
        *piano(0.46, melody, phrase=ARC),
        # On the way up strings join in, and at the top bells.
        bowed(0.28, [lifted(words, -1) for words in line(THEME, MELODY, silent=(0, 1))], phrase=ARC, _pan=0.35),
        *bells(0.2, summit, phrase=ARC),
        bowed(0.36, line(THEME, ANSWER), phrase=ARC, _pan=-0.4),
        *plucked(0.5, 1.4, played(FIGURES, THEME), phrase=ARC, _pan=-0.6),
        voice(1, 0.5, HEARTS, 8, beats=HIT, phrase=ARC, _pitch=160, _pitchEnd=62, _glide=0.1),
        *kicks(1.2, KICKS, phrase=ARC),
        *snares(0.8, SNARES, phrase=ARC),
        ticks(0.8, TICKS, phrase=ARC, _pan=0.5),
        cymbal(0.5, run(('.', 16), ('x', 1), ('.', 7), ('x', 1), ('.', 7))),
        # A breath that swells towards the next part, most of all towards the summit.
        noise(0.2, 500, 700, 0.6, _notes='. . . x', _beat=BAR * 2, _accents='0 0 0 0.4 0 0 0 0.7 0 0 0 1.2 0 0 0 0.2', _attack=4.7,
              _lowPassEnd=7000, _glide=9)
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
# For who has lost, and after a draw: neither cheerful nor dark. It rises like the theme, sinks, and comes to rest on an open chord.
REST = score('''
A3+C4+E4+A4 | A2 - - - - - G2 - | A4 - - B4 - - C5 - | . . . . . . . .    | E5 - - - - - C5 -
F3+A3+C4+E4 | F2 - - - - - C3 - | E5 - - - - - C5 -  | . . A4 - C5 - A4 - | A4 - - C5 - - E5 -
G3+C4+E4+G4 | E2 - - - - - G2 - | G4 - - - - - C5 -  | E4 - - - - - - -   | G5 - - - - - E5 -
G3+B3+D4+G4 | G2 - - - - - B2 - | B4 - - - . . . .   | . . D4 - G4 - - -  | D5 - - - - - B4 -
A3+C4+E4+A4 | A2 - - - - - G2 - | A4 - - B4 - - C5 - | E4 - - - - - - -   | C5 - - D5 - - E5 -
F3+A3+C4+F4 | F2 - - - - - A2 - | F5 - - E5 - - C5 - | . . A4 - C5 - - -  | F5 - - - - - C5 -
D3+F3+A3+C4 | D3 - - - - - C3 - | D5 - - C5 - - A4 - | A4 - - - - - F4 -  | D5 - - F5 - - E5 -
A3+B3+E4+A4 | A2 - - - - - - -  | A4 - - - . . . .   | . . E4 - B3 - A3 - | A4 - - - . . . .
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


def results(part, volume=1):
    """Under the last screens of a match."""
    twice = [part, part]
    return [
        choir(0.16 * volume, line(twice, CHORD)),
        *piano(0.42 * volume, line([part], MELODY) + line([part], AGAIN)),
        bowed(0.3 * volume, line(twice, ANSWER), _pan=-0.4),
        *plucked(0.48 * volume, 1.4, played(FIGURES[:2], twice), _pan=-0.6),
        bass(0.55 * volume, line(twice, BASS))
    ]


def triumph():
    """For those who have won."""
    tune = line([AFTER], HORNS)
    return [
        *results(AFTER, 0.57),
        ticks(0.57, run((SILENT, 4), (AFTERBEATS, 4), ('x . . . x . . . x . . . x . x .', 8)), _pan=0.4),
        *horns(0.24, tune),
        *horns(0.13, [lifted(words, -1) for words in tune]),
        *bells(0.12, tune),
        bass(0.45, [' '.join([bar[BASS].split()[0]] * 8) for bar in AFTER], 0.3),
        cymbal(0.4, ['x', '.', '.', '.'])
    ] + beat(BAR, run(('x . . x . . x .', 7), ('x . . x . x x x', 1)), run(('. . x . . . x .', 7), ('. . x . x . x x', 1)),
             [ALL])


def beat(bar, low, high, quick):
    return [*kicks(0.7, low, bar), *snares(0.75, high, bar), ticks(0.5, quick, bar, _pan=0.5)]


def chase(part, figure, lead):
    """The lead plays the melody: horns or bells."""
    return [
        *plucked(0.42, 0.7, played([figure], [part]), QUICK, _pan=-0.5),
        choir(0.14, line([part], CHORD), QUICK),
        *lead(0.36, line([part], MELODY), QUICK),
        bowed(0.26, line([part], ANSWER), QUICK, _pan=-0.2),
        bass(0.6, line([part], BASS), 1.1, QUICK)
    ]


def loop(name, length, tones, **more):
    clip('Music/' + name, length, tones, _loop=True, _rate=RATE, _room=0.3, _roomSize=0.8, _press=2, **more)


def inspection():
    """While a player looks at something of theirs: a harp over the theme's beginning, and a cello that sings it."""
    part = THEME[0]
    return [
        choir(0.12, line([part], CHORD)),
        *plucked(0.5, 1.8, played(['0 1 2 3 . 2 3 1'], [part]), _pan=-0.3),
        bowed(0.3, [lifted(words, -1) for words in line([part], MELODY)], _pan=0.3),
        bass(0.5, line([part], BASS))
    ]


def match():
    loop('Mode', BAR * 16, results(REST), _wide=True)
    loop('ModeFinal', BAR * 16, triumph(), _wide=True)
    loop('Loading', QUICK * 8, chase(CHASE, '0 2 3 0 2 3 0 2', horns) + beat(
        QUICK, run(('x . . x . . x .', 7), ('x . . x . x x x', 1)),
        run(('. . . . . . x .', 4), ('. . x . . . x .', 3), ('. . x . x x x x', 1)),
        run((SKIPPING, 4), (ALL, 4))), _wide=True)
    # The level is there: the melody's beginning, all at once.
    clip('Music/LoadingEnd', 2.8, [
        {'_volume': 0.4, '_decay': 2.2, '_wave': 'String', '_lowPass': 6500, '_notes': 'A3+E4+A4', '_beat': 3},
        {'_volume': 0.5, '_decay': 1.8, '_notes': 'A4 B4 C5 E5', '_beat': QUICK / 16, '_accents': '0.7 0.75 0.85 1', '_ratio': 3.5,
         '_shake': 0.25},
        {'_volume': 0.9, '_decay': 0.3, '_pitch': 150, '_pitchEnd': 47},
        noise(0.7, 4500, 0, 1.8, _start=QUICK * 3 / 16, _attack=0.002)
    ], _rate=RATE, _room=0.4, _roomSize=0.9, _press=1.5, _wide=True)
    # In a pause it comes once, slowly, high enough for a phone.
    clip('Music/Pause', 10, [
        {'_volume': 0.17, '_decay': 2, '_wave': 'Saw', '_detune': 0.005, '_notes': 'A4+C5+E5 F4+A4+C5 G4+B4+E5 .', '_beat': 2.5,
         '_attack': 0.8, '_hold': 1, '_lowPass': 900, '_lowPassEnd': 3000, '_glide': 4},
        {'_volume': 0.6, '_decay': 2.4, '_wave': 'String', '_lowPass': 6500, '_beat': 2.5 / 8,
         '_notes': 'A4 . . B4 . . C5 . E5 . . . . . D5 C5 B4 . . . . . . .'}
    ], _rate=RATE, _room=0.4, _roomSize=0.9, _press=1.5, _wide=True)
    # A flag that lies tells where it is; one that runs is chased, to the part of the theme that climbs.
    loop('FlagGround', QUICK * 8, chase(AFTER, '0 . 2 . 3 . 2 .', bells))
    loop('FlagCarried', QUICK * 8, chase(THEME[2], '0 2 3 2 0 3 2 3', horns) + beat(
        QUICK, ['x . x . x . x .'], ['. . x . . . x .'], ['. . x . . . x x . . x . . . x .']))


def build():
    clip('Music/MenuTheme', BAR * 32, theme(), _loop=True, _rate=RATE, _room=0.35, _roomSize=0.9, _press=2, _wide=True)
    # Drums for the lively half. They run beside the theme.
    clip('Music/MenuBeat', BAR * 4, beat(BAR, ['x . . x . . x .'], ['. . x . . . x .'], [SKIPPING]), _loop=True,
         _rate=RATE, _room=0.2, _roomSize=0.6, _press=1.5)
    loop('Inspect', BAR * 8, inspection(), _wide=True)
    # Rewards have the cheerful chords of the last screens.
    loop('InspectPass', QUICK * 8, chase(AFTER, '0 2 3 2 0 3 2 3', bells) + beat(
        QUICK, ['x . . x . . x .'], ['. . . . . . x .'], [SKIPPING]), _wide=True)
    match()


if __name__ == '__main__':
    build()
