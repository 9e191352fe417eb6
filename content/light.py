"""Works out the light of levels, which takes seconds: they come with it. The client's own program does it."""
import os
import subprocess

import files

LIT = ('Levels/Sandstone', 'Levels/Harbour', 'Levels/Glacier', 'Menu')
ROOT = os.path.join(files.FOLDER, '..')


def build():
    for folder in LIT:
        for name in sorted(os.listdir(os.path.join(files.FOLDER, folder))):
            if name.endswith('.json'):
                files.read(folder + '/' + name)
    for name in ('level_light', 'level_mesh', 'light_field', 'light_rays', 'solid_tree'):
        files.read('../src/engine/render/%s.cpp' % name)
    subprocess.run([ROOT + '/cmake/build.sh', 'release', 'level_light'], check=True)
    subprocess.run([ROOT + '/build/release/src/level_light', *LIT], check=True)
    for folder in LIT:
        with open(os.path.join(files.FOLDER, folder, 'Light.png'), 'rb') as light:
            files.save(folder + '/Light.png', light.read())


if __name__ == '__main__':
    build()
