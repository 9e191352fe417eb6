"""Reads and writes the files below assets/ that are made by these programs."""
import fcntl
import hashlib
import json
import multiprocessing
import os
import subprocess
import tempfile

FOLDER = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', 'assets')
# Endings of a material's name, from the best quality to the fastest.
QUALITIES = ('PBR', 'BumpedSpecular', 'BumpedDiffuse', 'Diffuse')

# How pictures are packed: all are made anew when that changes.
PACKER = '../src/engine/graphics/block_packer.cpp'

# For build.py: the paths that were read; a file that gets a line for each that was made, with its hash; and whether files
# stay as they are.
sources, made_list, comparing = set(), None, False

# They share what this one has loaded.
PROCESSES = multiprocessing.get_context('fork')
# The processes that may begin to work, besides this one.
CORES = PROCESSES.Semaphore(os.cpu_count() - 1)


def side_by_side(function, items):
    """Calls it with each, in processes of their own, as many at once as there are cores."""

    def work(item):
        try:
            function(item)
        finally:
            CORES.release()

    started = []
    # Who waits needs no core.
    CORES.release()
    for item in items:
        CORES.acquire()
        started.append(PROCESSES.Process(target=work, args=(item,)))
        started[-1].start()
    for process in started:
        process.join()
    CORES.acquire()
    if any(process.exitcode for process in started):
        raise SystemExit(1)


def tidy(value):
    """Numbers as short as they can be, and no fields that say nothing."""
    if isinstance(value, float):
        value = round(value, 4)
        return int(value) if value == int(value) else value
    if isinstance(value, dict):
        return {k: tidy(v) for k, v in value.items() if v is not None}
    if isinstance(value, (list, tuple)):
        return [tidy(v) for v in value]
    return value


def text(value, depth=0):
    """JSON with one line for each thing that fits on one."""
    flat = json.dumps(value, ensure_ascii=False)
    if len(flat) + depth * 2 <= 118 or not isinstance(value, (dict, list)) or not value:
        return flat
    gap = '\n' + '  ' * (depth + 1)
    if isinstance(value, dict):
        inside = (',' + gap).join(json.dumps(k) + ': ' + text(v, depth + 1) for k, v in value.items())
        return '{' + gap + inside + '\n' + '  ' * depth + '}'
    if all(
            isinstance(v, (int, float)) or (isinstance(v, list) and all(isinstance(x, (int, float)) for x in v))
            for v in value):
        return flat.replace('], [', '],[').replace(', ', ',')
    return '[' + gap + (',' + gap).join(text(v, depth + 1) for v in value) + '\n' + '  ' * depth + ']'


def read(path):
    """The text of a file, by its path from assets/."""
    sources.add(path)
    with open(os.path.join(FOLDER, path), encoding='utf-8') as file:
        return file.read()


def read_json(path):
    return json.loads(read(path + '.json'))


def save(path, content):
    """Writes bytes to a path below assets/, unless the file has them already: what depends on it isn't built again."""
    if made_list:
        with open(made_list, 'a', encoding='utf-8') as made:
            made.write('%s %s\n' % (hashlib.sha1(content).hexdigest(), path))
    if comparing:
        return
    file = os.path.normpath(os.path.join(FOLDER, path))
    if os.path.exists(file):
        with open(file, 'rb') as old:
            if old.read() == content:
                return
    os.makedirs(os.path.dirname(file), exist_ok=True)
    with open(file, 'wb') as out:
        out.write(content)


def save_packed(path, png, kind):
    """Writes a picture as the device draws it: 'opaque', 'clear' or a 'relief'. Its first line tells what it was made
    from, so that a check needs no compiler."""
    made_from = hashlib.sha1((kind + read(PACKER)).encode() + png).hexdigest()
    file = os.path.join(FOLDER, path + '.packed')
    packed = b''
    if os.path.exists(file):
        with open(file, 'rb') as old:
            packed = old.read()
    if made_from.encode() not in packed.split(b'\n', 1)[0]:
        packed = b'' if comparing else pack(png, kind, made_from)
    save(path + '.packed', packed)


def program(name):
    """Builds one of the client's own programs for content, and gives its path. Only one build runs at a time, since
    several processes may ask at once."""
    root = os.path.join(FOLDER, '..')
    os.makedirs(root + '/build', exist_ok=True)
    with open(root + '/build/content.lock', 'w', encoding='utf-8') as lock:
        fcntl.flock(lock, fcntl.LOCK_EX)
        subprocess.run([root + '/cmake/build.sh', 'release', name], check=True)
    return root + '/build/release/src/' + name


def pack(png, kind, note):
    with tempfile.TemporaryDirectory() as folder:
        source, target = os.path.join(folder, 'source.png'), os.path.join(folder, 'target')
        with open(source, 'wb') as out:
            out.write(png)
        subprocess.run([program('pack_picture'), kind, source, target, note], check=True)
        with open(target, 'rb') as packed:
            return packed.read()


def write(path, value, ending='.json'):
    save(path + ending, (text(tidy(value)) + '\n').encode())


def remove_others(folder, names, kind):
    """Files of a kind that a program no longer makes."""
    for file in sorted(os.listdir(os.path.join(FOLDER, folder))):
        name, ending = os.path.splitext(file)
        if ending != '.json' or name in names or comparing:
            continue
        with open(os.path.join(FOLDER, folder, file), encoding='utf-8') as old:
            if kind in json.load(old):
                os.remove(old.name)


def write_list(path, lines):
    """Many small files in one: pairs of a path below the list's folder and what its file would hold."""
    made = [name + ' ' + json.dumps(tidy(value), ensure_ascii=False) + '\n' for name, value in lines]
    save(path + '.list', ''.join(made).encode())


def name_hash(name):
    """The number of an animator's state, parameter or transition: NameHash in the client."""
    value = 2166136261
    for byte in name.encode():
        value = ((value ^ byte) * 16777619) & 0xFFFFFFFF
    return value - (1 << 32) if value >= 1 << 31 else value
