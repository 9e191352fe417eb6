"""Works out the light of levels, which takes seconds for each: they come with it. The client's own program does it."""
import os
import subprocess

import files
from build import changed

LIT = ('Levels/Sandstone', 'Levels/Harbour', 'Levels/Glacier', 'Menu')
# A change there means other light everywhere.
SOURCES = ['../src/engine/render/%s.cpp' % name for name in ('level_light', 'level_mesh', 'light_probes', 'light_rays', 'solid_tree', 'sun_border')]


def build():
    old = changed('light')
    for folder in LIT:
        for name in sorted(os.listdir(os.path.join(files.FOLDER, folder))):
            if name.endswith('.json'):
                files.read(folder + '/' + name)
    for path in SOURCES:
        files.read(path)
    # All of them unless it is known that only some levels have changed.
    only = {path.rsplit('/', 1)[0] for path in old}
    dark = [folder for folder in LIT if folder in only] if only and only <= set(LIT) else LIT
    subprocess.run([files.program('level_light'), *dark], check=True)
    for folder in LIT:
        with open(os.path.join(files.FOLDER, folder, 'Light.png'), 'rb') as light:
            files.save(folder + '/Light.png', light.read())


if __name__ == '__main__':
    build()
