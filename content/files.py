"""Writes the files below assets/ that are made by these programs."""
import json
import os
import re

FOLDER = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', 'assets')
# Endings of a material's name, from the best quality to the fastest.
QUALITIES = ('PBR', 'BumpedSpecular', 'BumpedDiffuse', 'Diffuse')


def find_classes():
    """What the client can make from a file: each class is registered in its .cpp."""
    found = set()
    for folder, _, names in os.walk(os.path.join(FOLDER, '..', 'src')):
        for name in names:
            if name.endswith('.cpp'):
                with open(os.path.join(folder, name), encoding='utf-8') as source:
                    found.update(re.findall(r'^REGISTER_CLASS\((\w+)\)', source.read(), re.M))
    return found


CLASSES = find_classes()


def without_unknown(value):
    """Leaves out parts whose class the client doesn't have yet; make the files again once it has."""
    if isinstance(value, list):
        return [without_unknown(item) for item in value]
    if not isinstance(value, dict):
        return value
    return {
        k: without_unknown(v) if k == 'children' else v
        for k, v in value.items() if not k[0].isupper() or k.split('#')[0] in CLASSES
    }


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


def save(path, content):
    """Writes bytes to a path below assets/, unless the file has them already: what depends on it isn't built again."""
    file = os.path.normpath(os.path.join(FOLDER, path))
    os.makedirs(os.path.dirname(file), exist_ok=True)
    if os.path.exists(file):
        with open(file, 'rb') as old:
            if old.read() == content:
                return
    with open(file, 'wb') as out:
        out.write(content)


def write(path, value, ending='.json'):
    value = without_unknown(value)
    if value:
        save(path + ending, (text(tidy(value)) + '\n').encode())
    elif os.path.exists(os.path.join(FOLDER, path + ending)):
        os.remove(os.path.join(FOLDER, path + ending))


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
