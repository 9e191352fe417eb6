#!/usr/bin/env python3
"""Makes the 3D content below assets/: python3 content/build.py. The files are kept in the repository."""
import level
import people
import textures
import weapons

if __name__ == '__main__':
    textures.build()
    people.build()
    weapons.build()
    level.build()
