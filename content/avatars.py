"""Avatars that players can choose, UI/Avatars/1 and so on: a sign on a ground of two colours."""
import math

import textures
from icons import MATCH, MENU, coverage, move

SIZE = 192
# The sign, the colour above and the one below.
AVATARS = [
    ('Death', '#C8453C', '#5A1A22'), ('Scope', '#3C8C5A', '#123A2C'), ('Grenade', '#E09A30', '#7A3A16'), ('Clan', '#4C7FD0', '#1B2A5C'),
    ('BestPlayer', '#F0B83C', '#A0521A'), ('Bomb', '#D0563C', '#3A1A3C'), ('Helmet', '#7A8C5A', '#2C3A22'), ('Crosshair', '#3CA0B4', '#143C50'),
    ('Knife', '#8C7AD0', '#32225C'), ('Radar', '#50B46E', '#163C2A'), ('Health', '#E0687A', '#6E1E3C'), ('Gun', '#8C98A8', '#2C3440'),
]


def picture(sign, above, below):
    covered = coverage(move({**MENU, **MATCH}[sign], SIZE * 0.19, SIZE * 0.19, SIZE * 0.62 / 24), SIZE, 1)
    above, below = textures.rgb(above), textures.rgb(below)

    def pixel(x, y, share):
        # Lighter about the middle, as if the sign shone.
        glow = 0.16 * max(0, 1 - math.hypot(x - SIZE / 2, y - SIZE / 2) / (SIZE * 0.6))
        ground = [a + (b - a) * y / SIZE + glow for a, b in zip(above, below)]
        return tuple(g + (0.97 - g) * share for g in ground)
    return [[pixel(x + 0.5, y + 0.5, share) for x, share in enumerate(row)] for y, row in enumerate(covered)]


def build():
    for number, avatar in enumerate(AVATARS, 1):
        textures.write('UI/Avatars/%d' % number, picture(*avatar))


if __name__ == '__main__':
    build()
