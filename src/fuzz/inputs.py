#!/usr/bin/env python3
"""inputs.py FOLDER: writes sound inputs of every kind for fuzz_readers, which goes on from them.

Without them libFuzzer would have to find out by itself what a PNG or a row of room messages looks like.
"""
import pathlib
import struct
import sys

ASSETS = pathlib.Path(__file__).parents[2] / 'assets'
# The order of `readers` in main.cpp.
PICTURE, TEXT, JSON, FILTER, REQUESTS, PACKETS = (bytes([number]) for number in range(6))


def number(value):
    """As many bytes as it needs, seven bits in each: both protocols write numbers so."""
    out = b''
    while value >= 0x80:
        out += bytes([value & 0x7F | 0x80])
        value >>= 7
    return out + bytes([value])


def block(data):
    return number(len(data)) + data


def text(value):
    return block(value.encode())


# --- the back end: frames with a request each, see rpc_message.proto ---

def field(index, data):
    return number(index << 3 | 2) + block(data)


def request(service, method, *params):
    body = field(1, b'7') + field(2, service.encode()) + field(3, method.encode())
    body += b''.join(field(4, param) for param in params)
    return struct.pack('>I', len(body)) + body


# --- the rooms, see room_protocol.h and room_wire.cpp ---

def whole(value):
    return number((value << 1 ^ value >> 31) & 0xFFFFFFFF)


VALUES = {
    'none': b'\0', 'yes': b'\2', 'byte': b'\3\7', 'int': b'\4' + whole(-5), 'float': b'\5' + struct.pack('<f', 1.5),
    'double': b'\6' + struct.pack('<d', 1e9), 'text': b'\7' + text('ann'), 'bytes': b'\x08' + block(b'\1\2\3'),
    'ints': b'\x09\2' + whole(1) + whole(2), 'table': b'\x0A\1\0' + text('x') + b'\2', 'list': b'\x0B\2\1\2',
    'vector': b'\x0C' + struct.pack('<3f', 1, 2, 3), 'rotation': b'\x0D' + struct.pack('<4f', 0, 0, 0, 1),
    'player': b'\x0E' + whole(1)}


def table(entries):
    return number(len(entries)) + b''.join(b'\0' + text(key) + value for key, value in entries.items())


ENTRY = b'\1\2\xFF\7' + text('mallory') + bytes(8)
LOBBY = text('') + b'\0'
PLACE = struct.pack('<7f', 0, 1, 0, 0, 0, 0, 1)
MESSAGES = [
    b'\0\5' + text('') + text('1.0') + text('mallory-id'),
    b'\1',
    b'\2' + text('new') + b'\1\1\x0A' + number(300) + number(900) + b'\1' + table({'C0': VALUES['text']}) + b'\1' +
    text('C0') + LOBBY + b'\0' + ENTRY,
    b'\3' + text('Defuse_1') + b'\0' + ENTRY,
    b'\4\0\0\0' + LOBBY + text('C0="a" AND C1 IN (\'A\')') + b'\0' + ENTRY,
    b'\5' + text('Defuse_1') + bytes(8),
    b'\6\1',
    b'\7\1' + table({'C2': VALUES['byte'], 'Time': VALUES['double']}),
    b'\x08\1' + whole(2) + table(VALUES),
    b'\x09\0',
    b'\x0A',
    b'\x0B' + whole(2),
    b'\x0C' + block(b'\x2D') + block(b'\x2E'),
    b'\x0D' + whole(2001) + text('Toy') + PLACE + VALUES['list'],
    b'\x0E' + whole(2001),
    b'\x0F' + whole(1) + b'\1' + text('Say') + b''.join(VALUES.values()),
    b'\x10\x0A' + VALUES['list']]
CLOCK = b'\0' + bytes(4)
STATES = b'\1' + number(2001) + b'\0\1' + block(VALUES['int'] + VALUES['bytes'])


def packets(messages):
    return b'\1' + block(b''.join(block(message) for message in messages))


def inputs():
    pictures = [path for ending in ('png', 'jpg') for path in ASSETS.rglob('*.' + ending)]
    for path in sorted(pictures, key=lambda path: path.stat().st_size)[:150:5]:
        yield PICTURE + path.read_bytes()
    yield PICTURE + (ASSETS / 'Levels/Harbour/Preview.jpg').read_bytes()
    for marked in ('<b>ann</b> <color=#FF0000>red</color>', '<size=40>a</size>\nb', 'مرحبا bob שלום 2',
                   'กำ é ﬁ 한국', '<sprite name="x"> < > &'):
        yield TEXT + marked.encode()
    for path in sorted(ASSETS.rglob('*.json'), key=lambda path: path.stat().st_size)[:200:20]:
        yield JSON + path.read_bytes()
    yield JSON + b'{"a": [1, -2.5e3, true, null, "\\u00e9\\n"], "b": {}}'
    yield FILTER + b'C0="Defuse" AND C2<=5 AND C3=1 AND C1 IN (\'A\',\'B\')'
    yield REQUESTS + request('PlayerRemoteService', 'getPlayer', field(3, field(1, b'12')))
    yield REQUESTS + request('Storage', 'write', field(2, field(1, b'a')) + field(2, b''), b'\x08\1') * 2
    leave = MESSAGES[6]
    for message in MESSAGES:
        # Mallory begins inside of a room.
        yield PACKETS + packets([leave, message] if message in MESSAGES[1:6] else [message])
    yield PACKETS + packets(MESSAGES[13:16]) + b'\0' + block(STATES) + b'\0' + block(CLOCK)


folder = pathlib.Path(sys.argv[1])
folder.mkdir(parents=True, exist_ok=True)
for index, data in enumerate(inputs()):
    (folder / f'sound-{index:03}').write_bytes(data)
