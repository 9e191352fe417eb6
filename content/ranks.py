"""The levels that players reach by experience: ten ranks of four steps, each with its badge."""
import files
import textures
from icons import coverage, join, line, shape, star

SIZE = 96
# Field, rim and sign, from the first rank to the last.
RANKS = [
    ('Recruit', '#5C6670', '#8E9AA5', 'Chevron'), ('Private', '#5E6B4C', '#93A272', 'Chevron'),
    ('Corporal', '#4C6B5C', '#79A78F', 'Chevron'), ('Sergeant', '#3F6B86', '#6FA6C6', 'Chevron'),
    ('Lieutenant', '#3F5590', '#7190D6', 'Star'), ('Captain', '#5A4792', '#9278D8', 'Star'),
    ('Major', '#84407E', '#C774BF', 'Star'), ('Colonel', '#98403F', '#E07A6A', 'Star'),
    ('General', '#A26A26', '#F0B455', 'Wings'), ('Legend', '#23272E', '#FFD76A', 'Wings')
]
STEPS = ('I', 'II', 'III', 'IV')


def sign(kind, count):
    if kind == 'Chevron':
        tops = [8.6 + 2.7 * (i - (count - 1) / 2) for i in range(count)]
        return join(*(line((7.8, y + 3.1), (12, y), (16.2, y + 3.1), width=1.5) for y in tops))
    if kind == 'Star':
        places = {1: [(12, 10.6)], 2: [(9.2, 10.6), (14.8, 10.6)], 3: [(12, 7.9), (9.3, 12.6), (14.7, 12.6)],
                  4: [(9.3, 8), (14.7, 8), (9.3, 13), (14.7, 13)]}[count]
        return join(*(star(x, y, *((3.9, 1.6) if count == 1 else (2.6, 1.1))) for x, y in places))
    wings = [line((12 + s * 2.2, 14.6 + 1.7 * i - 0.5 * count), (12 + s * (5.4 - 0.9 * i), 12.6 + 1.7 * i - 0.5 * count), width=1.1)
             for s in (-1, 1) for i in range(count)]
    return join(star(12, 9.0, 3.6, 1.5), *wings)


def badge(field, rim, kind, count):
    area = shape((4, 3.6), (12, 1.8), (20, 3.6), (19.4, 14), (12, 22.2), (4.6, 14), radius=0.8)
    inner = shape((5.6, 5), (12, 3.5), (18.4, 5), (17.9, 13.4), (12, 20), (6.1, 13.4), radius=0.6)
    whole, inside, mark = (coverage(part, SIZE, SIZE / 24) for part in (area, inner, sign(kind, count)))
    low, high = ([int(tone[i:i + 2], 16) / 255 for i in (1, 3, 5)] for tone in (field, rim))

    def pixel(x, y):
        lit = max(mark[y][x], 1 - inside[y][x])
        shade = 1.12 - 0.3 * (y + 0.5) / SIZE
        return (*(min((a * (1 - lit) + b * lit) * shade, 1) for a, b in zip(low, high)), whole[y][x])

    return [[pixel(x, y) for x in range(SIZE)] for y in range(SIZE)]


def build():
    levels = []
    for name, field, rim, kind in RANKS:
        for i, step in enumerate(STEPS):
            path = 'UI/Levels/%s%d' % (name, i + 1)
            textures.write(path, badge(field, rim, kind, i + 1))
            levels.append({'_icon': path, '_name': name, '_step': step})
    files.write('Settings/ProfileSettings', {
        'ProfileSettings': {
            '_levels': levels,
            '_ranks': [{'_icon': 'UI/Levels/%s4' % name, '_name': name} for name, *_ in RANKS]
        }
    })


if __name__ == '__main__':
    build()
