#!/usr/bin/env python3
"""Fails when a file includes a module that its own may not: src/CMakeLists.txt says which it may.

The folders of src/player have an order as well: a file in one of them includes only those before it, what lies in
src/player itself, and the listeners of all, by which a part hears of others. What lies in src/player itself is the player
as a whole (PlayerController, WeaponryController and the like), and what all folders use. Tests, benchmarks and samples are
free, since they need whole players.
"""
import os
import re
import sys

SRC = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', 'src')

PLAYER_FOLDERS = ('occlusion animation weapons effects movement aim hits ragdoll knife guns camera markers drops bomb grenades '
                  'radar sound replication').split()


def player_folder(path):
    """The place of the folder below src/player that holds a file; None for any other file."""
    parts = path.split('/')
    if parts[0] != 'player' or len(parts) < 3:
        return None
    if parts[1] not in PLAYER_FOLDERS:
        sys.exit(f'src/player/{parts[1]} has no place in the order that cmake/check_layers.py knows')
    return PLAYER_FOLDERS.index(parts[1])


def is_free(name, included):
    """Whether a file in src/player may include one that lies above it."""
    return included.endswith('_listener.h') or re.search(r'(^test_.*|_test|_bench|_sample)\.(cpp|h)$', name)


def modules():
    """Each module with all that lies below it."""
    depends = {}
    with open(os.path.join(SRC, 'CMakeLists.txt')) as file:
        for name, rest in re.findall(r'client_(?:module|messages)\(([\w/]+)([^)]*)\)', file.read()):
            below = re.split('LIBS|TEST_PARTS|SEPARATE_FILES', rest.split('DEPENDS')[1])[0].split() if 'DEPENDS' in rest else []
            depends[name] = {name}.union(*(depends[other] for other in below))
    return depends


def module_of(path, names):
    """The innermost module that holds a file."""
    while path and path not in names:
        path = os.path.dirname(path)
    return path


def main():
    depends = modules()
    wrong = []
    for folder, _, files in os.walk(SRC):
        for name in files:
            path = os.path.relpath(os.path.join(folder, name), SRC)
            own = module_of(path, depends)
            if not own or not name.endswith(('.h', '.cpp', '.inc')):
                continue
            with open(os.path.join(SRC, path)) as file:
                for included in re.findall(r'^#include "([^"]+)"', file.read(), re.M):
                    other = module_of(included, depends)
                    if other and other not in depends[own]:
                        wrong.append(f'src/{path} includes {included}, but {own} does not stand on {other}')
                    below, above = player_folder(path), player_folder(included)
                    if None not in (below, above) and above > below and not is_free(name, included):
                        wrong.append(f'src/{path} includes {included}, which lies above it')
    print('\n'.join(wrong), end='\n' if wrong else '')
    return 1 if wrong else 0


if __name__ == '__main__':
    sys.exit(main())
