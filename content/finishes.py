"""The texture of all weapons: steel, plastic and wood each have a strip of it."""
import random

import textures
from textures import Map

SIZE = 512


def noise(rows, across, up, seed):
    """Soft spots from 0 to 1, so many from side to side and from top to bottom of a strip."""
    chance = random.Random(seed)
    spots = [[chance.random() for _ in range(across)] for _ in range(up)]

    def soft(position, cells):
        i, t = divmod(position * cells, 1)
        return int(i) % cells, (int(i) + 1) % cells, t * t * (3 - 2 * t)

    columns = [soft(x / SIZE, across) for x in range(SIZE)]
    found = []
    for y in range(rows):
        j, k, v = soft(y / rows, up)
        line = [a + (b - a) * v for a, b in zip(spots[j], spots[k])]
        found.append([line[i] + (line[n] - line[i]) * u for i, n, u in columns])
    return found


def strip(rows, shade, *noises):
    """Brightness and height, each from the same noises: (across, up, seed)."""
    made = [noise(rows, *one) for one in noises]
    return [[shade(*values) for values in zip(*lines)] for lines in zip(*made)]


def steel(brush, wide, smudge, rough, scratch, where):
    """Strokes of a brush along the barrel, smudges of hands, and a few scratches."""
    line = max(0, 1 - abs(scratch - 0.5) / 0.035) * (where > 0.62)
    return (0.80 + 0.05 * (brush + wide) + 0.10 * (smudge - 0.5) * (0.5 + rough) + 0.10 * line,
            0.030 * brush + 0.015 * wide + 0.02 * rough - 0.08 * line)


def plastic(grain, fine, smudge):
    """Moulded with small round bumps."""
    bump = max(0, grain - 0.35) * 1.4 + 0.25 * fine
    return 0.72 + 0.12 * bump + 0.12 * smudge, 0.15 * bump


def wood(bend, turn, fibre, pore, long):
    """Rings that the saw cut along, fibres between them and dark pores."""
    ring = (bend * 6 + turn * 1.5) % 1
    ring = ring**2 * (1 - max(0, ring - 0.9) * 10)
    dark = max(0, pore - 0.70) * 2.2
    return 0.94 - 0.36 * ring + 0.16 * (fibre - 0.5) + 0.10 * (long - 0.5) - 0.45 * dark, 0.12 * fibre - 0.5 * dark - 0.1 * ring


def write():
    # Their heights are known to the shader as well.
    strips = [
        strip(128, steel, (5, 128, 1), (3, 40, 2), (6, 3, 3), (24, 12, 4), (4, 7, 5), (9, 5, 6)),
        strip(128, plastic, (170, 42, 11), (256, 64, 12), (7, 3, 13)),
        strip(256, wood, (3, 5, 21), (5, 12, 22), (9, 200, 23), (26, 128, 24), (3, 30, 25)),
    ]
    pixels = [pixel for part in strips for row in part for pixel in row]
    shade, height = (Map(SIZE, [pixel[i] for pixel in pixels]) for i in (0, 1))
    textures.relief('Textures/Weapons/Finishes', shade, height, 0.9)
