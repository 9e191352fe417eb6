#!/usr/bin/env python3
"""Makes most of the content below assets/. The files are kept in the repository.

    build.py                  whatever has changed since the last time: a program, what it reads, or what it made
    build.py weapons people   these programs, changed or not
    build.py --check          lists the files that aren't as the programs make them, and leaves them so"""
import builtins
import functools
import hashlib
import importlib
import operator
import os
import sys

import files

# Those that take longest come first.
PROGRAMS = ('ornaments', 'paintings', 'crates', 'peaks', 'textures', 'sewing', 'clouds', 'particles', 'inventory', 'interface', 'icons', 'ranks',
            'avatars', 'people', 'santa', 'level', 'flags', 'weapons', 'weapon_clips', 'weapon_sounds', 'arsenal', 'player', 'ragdoll',
            'widgets', 'effects', 'sounds', 'music', 'parameters', 'event', 'modes', 'posters', 'rest', 'stage', 'paintwork', 'moving')
# These read what the others have made.
LATER = ('population',)
# So do these. The light of levels takes a compiler and all cores, so no check makes it again: a test tells when it is old.
UNCHECKED = ('light',)
# For each program, what it read and what it made, with the hashes of these files. They are committed, so that a fresh
# checkout can be checked without making everything again.
STAMPS = os.path.join(files.FOLDER, '../content/made')

# Python adds floats more exactly since 3.12, but content has to be the same whichever makes it.
builtins.sum = lambda values, start=0: functools.reduce(operator.add, values, start)


def hashed(path):
    try:
        with open(os.path.join(files.FOLDER, path), 'rb') as file:
            return hashlib.sha1(file.read()).hexdigest()
    except FileNotFoundError:
        return 'missing'


def changed(program):
    """What isn't as it was when the program ran, or as it was made then."""
    try:
        with open(os.path.join(STAMPS, program), encoding='utf-8') as stamp:
            files_then = [line.rstrip('\n').split(' ', 1) for line in stamp]
    except FileNotFoundError:
        return [program]
    return [path for was, path in files_then if hashed(path) != was]


def make(program):
    """In a process of its own, which knows only the modules that this program uses."""
    stamp = os.path.join(STAMPS, program)
    files.made_list = stamp + '.made'
    open(files.made_list, 'w', encoding='utf-8').close()
    importlib.import_module(program).build()

    with open(files.made_list, encoding='utf-8') as made:
        hashes = {path: made_as for made_as, path in (line.rstrip('\n').split(' ', 1) for line in made)}
    os.remove(files.made_list)
    here = os.path.dirname(os.path.abspath(__file__))
    used = [getattr(module, '__file__', None) or '' for module in sys.modules.values()]
    for path in files.sources | {os.path.relpath(path, files.FOLDER) for path in used if os.path.dirname(path) == here}:
        hashes.setdefault(path, hashed(path))
    with open(stamp, 'w', encoding='utf-8') as out:
        out.writelines('%s %s\n' % (was, path) for path, was in sorted(hashes.items()))

    other = changed(program)
    if other:
        print('\n'.join('%s.py makes another %s' % (program, path) for path in other))
        raise SystemExit(1)


def main(arguments):
    files.comparing = '--check' in arguments
    named = [name for name in arguments if name != '--check']
    unknown = set(named) - {*PROGRAMS, *LATER, *UNCHECKED}
    if unknown:
        raise SystemExit('No such program: %s. There are %s.' % (', '.join(unknown), ', '.join(PROGRAMS + LATER + UNCHECKED)))
    os.makedirs(STAMPS, exist_ok=True)
    for programs in (PROGRAMS, LATER, UNCHECKED if not files.comparing else ()):
        files.side_by_side(make, [name for name in programs if name in named or not named and changed(name)])


if __name__ == '__main__':
    main(sys.argv[1:])
