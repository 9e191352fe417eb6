"""Writes the files below assets/ that are made by these programs."""
import json
import os

FOLDER = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', 'assets')
written = []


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
    if all(isinstance(v, (int, float)) or (isinstance(v, list) and all(isinstance(x, (int, float)) for x in v))
           for v in value):
        return flat.replace('], [', '],[').replace(', ', ',')
    return '[' + gap + (',' + gap).join(text(v, depth + 1) for v in value) + '\n' + '  ' * depth + ']'


def write(path, value):
    file = os.path.normpath(os.path.join(FOLDER, path + '.json'))
    os.makedirs(os.path.dirname(file), exist_ok=True)
    content = text(tidy(value)) + '\n'
    written.append(path)
    if os.path.exists(file) and open(file, encoding='utf-8').read() == content:
        return
    with open(file, 'w', encoding='utf-8') as out:
        out.write(content)


def name_hash(name):
    """The number of an animator's state, parameter or transition: NameHash in the client."""
    value = 2166136261
    for byte in name.encode():
        value = ((value ^ byte) * 16777619) & 0xFFFFFFFF
    return value - (1 << 32) if value >= 1 << 31 else value
