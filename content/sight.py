"""What is drawn at once in a level, and what of it is seen from where.

A program of the client's code works it out, which takes a minute. It is kept in content/sight, with a sum of the level in the
first line, and done anew when the level has changed, or the file is gone."""
import hashlib
import os
import subprocess

import files
from town import casts_shadow


def described(plan, t):
    """The level in the words of that program."""

    def numbers(*values):
        return ' '.join('%.4f' % v for v in values)

    x0, x1, z0, z1 = plan.AREA
    lines = ['space ' + numbers(x0, 0, z0, x1, 1, z1), 'sun ' + numbers(*plan.SUN['angles'])]
    # What other levels are made of counts for nothing.
    kinds = [surface for surface in t.blocks if t.blocks[surface] or t.sheets[surface]]
    for what, blocks in [*(('block %d ' % kind, t.blocks[surface]) for kind, surface in enumerate(kinds)), ('core 0 ', t.cores)]:
        for b in blocks:
            angles, top, lean = b['angles'] or (0, 0, 0), b.get('top') or (1, 1), b.get('lean') or (0, 0)
            lines.append(what + numbers(*b['position'], *b['size'], *angles, *top, *lean))
    for kind, surface in enumerate(kinds):
        for sheet in t.sheets[surface]:
            corners = [pick(axis) for pick in (min, max) for axis in zip(*sheet['points'])]
            cells = (sheet['columns'] - 1) * (len(sheet['points']) // sheet['columns'] - 1)
            lines.append('sheet %d %s %d' % (kind, numbers(*corners), cells * 2))
    for mesh, at, turn, scale, solid in t.props:
        lines.append('prop Props/%s %s %d' % (mesh, numbers(*at, turn, scale), casts_shadow(mesh, solid)))
    for item, *corners in t.moving:
        # Alone, as it is drawn by itself.
        lines.append('sheet -1 %s 200' % numbers(*(p + q for corner in corners for p, q in zip(item['position'], corner))))
    return '\n'.join(lines)


def seen(plan, t):
    """For each block the number of its part; boxes from which all of the level is seen; and areas, as pairs of their boxes and
    what is seen from there: the numbers of parts, then those of props."""
    level = described(plan, t)
    # A prop is as large as its mesh says.
    props = ''.join(files.read('Props/%s.json' % mesh) for mesh in sorted({prop[0] for prop in t.props}))
    total = hashlib.sha1((level + props).encode()).hexdigest()
    path = '../content/sight/%s.txt' % plan.NAME
    kept = files.read(path) if os.path.exists(os.path.join(files.FOLDER, path)) else ''
    if not kept.startswith(total):
        if files.comparing:
            raise SystemExit('%s is older than the level' % path[3:])
        found = subprocess.run([files.program('level_sight')], input=level, stdout=subprocess.PIPE, text=True, check=True)
        kept = total + '\n' + found.stdout
        with open(os.path.join(files.FOLDER, path), 'w', encoding='utf-8') as out:
            out.write(kept)
        files.read(path)
    parts, areas = [], []
    for line in kept.splitlines()[1:]:
        word, *values = line.split()
        if word == 'parts':
            parts = [int(v) for v in values]
        elif word == 'area':
            areas.append(([], [int(v) for v in values]))
        else:
            low_high = [float(v) for v in values]
            areas[-1][0].append((low_high[:3], low_high[3:]))
    (rest, _), *areas = areas
    return parts, rest, areas
