"""The buildings of Harbour: two long rows that end it to the west and east, and the houses between them."""
import gear
from colours import darker
from gear import IRON, RED, WHITE, YELLOW, ring
from halls import boards, brick_hall, clock, gable_roof, panel_door, sash, steel_shed, teeth
from landmarks import lighthouse, silos
from letters import FACING, on_wall, rust, shape, stencil, wall
from town import GLASS, LIT, PAINT

BRICK, SLATE = '#A9705A', '#7E8C97'
# Both rows, from x to x and from z to z. Places along them begin in the south.
WEST, EAST = (-26, -18, -45, 37.0), (18, 26, -45, 37.0)


def west(t):
    t.box('Brick', *WEST[:2], 0, 7.4, *WEST[2:], BRICK)
    brick_hall(t, 'E', WEST, 0, 22, 7.4, 'WWDW', first=7, doors='#6A8C94', name='VARGA & SONS SHIPYARD')
    steel_shed(t, 'E', WEST, 22, 43, 7.4, '.D.D', '#7FA39C', first=8, doors='#C9C4B4', name='COLD STORE')
    # Behind site A it is whitewashed, so that people stand out.
    brick_hall(t, 'E', WEST, 43, 54, 7.4, '...', brick='#CFCBBE', foot='#8C8478')
    brick_hall(t, 'E', WEST, 54, 67.5, 7.4, 'WDW', brick='#9C6350', first=10, doors='#5F7F58', name='HOLM ROPE WORKS', ground='#4A3A34')
    steel_shed(t, 'E', WEST, 73, 82, 7.4, '.D', '#B9B4A2', first=11, doors='#6A8C94')
    teeth(t, -26, -18.6, -45, -23, 7.4, 1.9, 5, 'z', '#7E8C90'), gable_roof(t, -26, -18.0, -22.6, -2.4, 7.4, 1.7, 'z', '#6F8583', '#7FA39C')
    teeth(t, -26, -18.6, 9, 37, 7.4, 1.9, 6, 'z', '#8A7C74')
    for z, high in ((-1.0, 12.5), (6.8, 11.2)):
        t.shape('Brick', -20.6, -19.2, 7.4, high, z - 0.7, z + 0.7, BRICK, top=(0.8, 0.8))
        t.shape('Concrete', -20.65, -19.15, high, high + 0.25, z - 0.75, z + 0.75, '#8C8780')
    lighthouse(t, -52, 16)
    put = gear.lifted(wall(t, 'E', *WEST)[1], 0.03)
    gear.fender(put, 11.0), gear.fender(put, 16.5)
    # Between windows and pilasters: sills would run across them.
    for at in (17.23, 37.1, 74.2):
        gear.hose(put, at, 1.45)
    for at in (21.27, 76.4):
        gear.life_belt(put, at, 1.6)
    gear.rope(put, 24.6, 1.52)
    for at in (1.4, 12.9, 24.0, 33.2, 41.0, 55.2, 63.6, 74.6):
        gear.weeds(put, at)
    goods_wagon(t, 43.1, 53.9)


def east(t):
    t.box('Plaster', *EAST[:2], 0, 6.6, *EAST[2:], SLATE)
    length, put = wall(t, 'W', *EAST)
    # The cannery has its whale at the end of the attackers' road.
    put(0, 17, 0, 6.6, 0, 0.02, '#C8CFCB'), put(0, 17, 0, 0.7, 0.02, 0.07, '#5F7078', 'Concrete'), put(0, 17, 6.45, 6.75, -0.2, 0.16, WHITE)
    put(8.3, 16.3, 0.95, 4.95, 0.02 + PAINT * 2, 0.02 + PAINT * 2, '#FFFFFF', 'Whale')
    for a, b, low, high in ((8.15, 16.45, 0.83, 0.95), (8.15, 16.45, 4.95, 5.07), (8.15, 8.3, 0.95, 4.95), (16.3, 16.45, 0.95, 4.95)):
        put(a, b, low, high, 0.02, 0.09, '#6A8C94', 'Wood')
    stencil(t, 'W', EAST, 12.3, 5.36, 0.72, 'WHALE BAY CANNERY', '#2F4F72', 0.025)
    brick_hall(t, 'W', EAST, 22.5, 43, 6.6, 'WDWD', brick='#8F6152', first=21, doors='#7F9A96', name='OSTRELL LINE', ground='#2F6468')
    steel_shed(t, 'W', EAST, 43, 53.5, 6.6, '...', '#B4BAB6', trim='#5C7078')
    brick_hall(t, 'W', EAST, 53.5, 67.5, 6.6, 'WDW', brick='#B08A62', first=23, doors='#6F7F88', name='FISH HALL')
    steel_shed(t, 'W', EAST, 67.5, 82, 6.6, 'D.D', '#8FA0A6', first=24, doors='#B59C70', name='CUSTOMS')
    teeth(t, 18.6, 26, -22.5, -2, 6.6, 1.9, 5, 'z', '#7C868A'), gable_roof(t, 18, 26, 8.5, 22.5, 6.6, 1.8, 'z', '#7A6A5C', '#B08A62')
    silos(t, 40, -14)
    put = gear.lifted(put, 0.03)
    gear.life_belt(put, 42.2), gear.net(put, 65.1, 2.0, 0.85, 1.66)
    for at in (19.4, 26.2, 36.8, 56.0, 66.6, 75.2):
        gear.weeds(put, at)
    # Site B is where fishermen land: a boat hangs there, and the sea comes up to the wall now and then.
    put = gear.lifted(put, 0.06)
    # The sun never comes here, so there are lamps, and somebody works late behind the panes.
    for i in (1, 4, 5, 8):
        put(43.03 + 1.05 * i, 44.02 + 1.05 * i, 5.10, 5.98, 0, 0, LIT, 'Glass')
    for at in (43.7, 48.2, 52.8):
        gear.lamp(put, at, 3.3)
    gear.boat(put, 50.1, 1.0), gear.rope(put, 47.4, 1.5), gear.rope(put, 52.9, 1.5, '#B9CCC4'), gear.moss(put, 41.5, 57, 0.26)


def goods_wagon(t, a, b):
    """Stands before the western wall, by site A, with a door open."""
    _, put = wall(t, 'E', *WEST)
    planks, frame, iron = '#B8AC90', '#7A6A58', '#4A4E50'
    for at in (a + 0.9, a + 2.5, b - 2.5, b - 0.9):
        for i, (size, tint) in enumerate(((0.92, '#3C4042'), (0.68, '#54595B'), (0.24, '#2E3234'))):
            shape(t, 'disc', on_wall('E', WEST, at, 0.47, 0.144 + PAINT * (i + 1)), size, size, FACING['E'], tint)
    for i in range(6):
        # It is dark below it.
        put(a + (b - a) * i / 6, a + (b - a) * (i + 1) / 6, 0, 0.86, 0, 0.144, '#1E2021')
    put(a, b, 0.86, 1.04, 0, 0.145, iron), put(a - 0.1, b + 0.1, 2.86, 3.04, 0, 0.148, '#6C7476')
    for i in range(9):
        at = a + 0.05 + (b - a - 0.1) * i / 8
        put(at - 0.05, at + 0.05, 1.04, 2.86, 0.1, 0.135, frame)
        if i < 8:
            # In pieces: a long one counts as hidden when posts stand where its quarters end.
            put(at, at + (b - a - 0.1) / 8, 1.04, 2.86, 0, 0.105, planks, 'Wood')
    gear.picture(put, 'Sacks', 50.2, 52.2, 1.06, 2.84, 0.138)
    put(48.95, 50.2, 1.06, 2.84, 0.1, 0.146, darker(planks, 0.92), 'Wood'), put(48.95, 52.3, 2.78, 2.86, 0.1, 0.149, iron)
    stencil(t, 'E', WEST, 44.75, 1.9, 0.42, 'FREIGHT', frame, 0.14), stencil(t, 'E', WEST, 44.75, 1.35, 0.30, '21 T', frame, 0.14)


def chandler(t, x0, x1, z0, z1, height):
    """Sells ropes, lamps and tinned food, in a house of green boards."""
    sides, green = (x0, x1, z0, z1), '#4F7A6E'
    t.box('Plaster', x0, x1, 0, height, z0, z1, green)
    for side in 'NSEW':
        length, put = boards(t, side, sides, height, green)
        if side == 'S':
            shop_front(t, side, sides, put, length)
            continue
        for i in range(round(length / 3.2)):
            at = length * (i + 0.5) / round(length / 3.2)
            sash(put, at, 0.48, 3.5, 4.75), sash(put, at, 0.48, 1.25, 2.5, lit=i == 1) if side in 'NE' else None
        gear.drain_pipe(put, 0.42, height - 0.3)
        if side == 'N':
            gear.life_belt(put, 3.3), gear.rope(put, 6.7, 1.15), gear.rope(put, 7.25, 1.15, '#8FA39A')
    gable_roof(t, x0, x1, z0, z1, height, 1.7, 'x', '#5C666C', green)


def shop_front(t, side, sides, put, length):
    """Two windows full of goods, a door between them, and a board with the name."""
    middle = length / 2
    panel_door(put, middle, '#9A7A54'), put(middle - 0.7, middle + 0.7, 0, 0.08, 0.09, 0.14, '#8C8880', 'Concrete')
    for at in (middle - 2.75, middle + 2.75):
        put(at - 1.72, at + 1.72, 0.5, 0.85, 0.03, 0.13, darker('#4F7A6E', 0.7), 'Wood')
        put(at - 1.9, at + 1.9, 0.85, 2.62, 0.03, 0.05, '#42342A')
        put(at - 1.6, at + 1.6, 2.2, 2.5, 0.05 + PAINT, 0.05 + PAINT, LIT, 'Glass')
        for i in range(5):
            a = at - 1.72 + 3.44 * i / 4
            put(a - 0.035, a + 0.035, 0.85, 2.62, 0.05, 0.13, WHITE)
        put(at - 1.76, at + 1.76, 2.10, 2.16, 0.05, 0.12, WHITE), put(at - 1.76, at + 1.76, 0.85, 0.93, 0.05, 0.14, WHITE)
    # Ropes, lanterns, belts, tins and a wheel stand in the windows.
    for i, (at, kind) in enumerate(((0.90, 'rope'), (1.75, 'lamp'), (2.62, 'wheel'), (3.46, 'tins'), (6.42, 'tins'), (7.28, 'belt'),
                                    (8.12, 'lamp'), (8.98, 'rope'))):
        if kind == 'lamp':
            put(at - 0.13, at + 0.13, 1.08, 1.46, 0.06, 0.10, '#C9A24A')
            put(at - 0.09, at + 0.09, 1.14, 1.38, 0.10 + PAINT, 0.10 + PAINT, LIT, 'Glass')
            put(at - 0.10, at + 0.10, 1.46, 1.56, 0.06, 0.10, '#C9A24A', top=0.4)
            put(at - 0.22, at + 0.22, 0.93, 1.06, 0.06, 0.11, '#8A6A44', 'Wood')
        elif kind == 'tins':
            for k in range(6):
                a, y = at - 0.27 + 0.19 * (k if k < 3 else k - 2.5 if k < 5 else 1), 0.93 + 0.2 * (k // 3 + (k == 5))
                put(a, a + 0.16, y, y + 0.19, 0.06, 0.10, (RED, '#D9CDB0', '#6A8C94')[k % 3])
        elif kind == 'rope':
            gear.picture(put, 'Coil', at - 0.24, at + 0.24, 0.95, 1.88, 0.09)
        else:
            size, tints = {'belt': (0.60, ('#B5513F', WHITE, WHITE)), 'wheel': (0.62, ('#8A5A38',))}[kind]
            ring(put, at, 1.36, size, size, 0.12, 0.06, 0.11, tints, 12)
            if kind == 'wheel':
                for turn in (0, 45, 90, 135):
                    put(at - 0.38, at + 0.38, 1.345, 1.375, 0.07, 0.10, '#A9743F', turn=turn)
    put(0.3, length - 0.3, 2.78, 3.46, 0.03, 0.13, '#2F4B45', 'Wood')
    put(0.36, length - 0.36, 2.84, 2.87, 0.13 + PAINT, 0.13 + PAINT, '#D9B45C')
    put(0.36, length - 0.36, 3.37, 3.40, 0.13 + PAINT, 0.13 + PAINT, '#D9B45C')
    stencil(t, side, sides, length / 2, 2.94, 0.36, 'MARLOW SHIP CHANDLER', '#E9CF86', 0.13 + PAINT)
    for at in (1.6, 4.0):
        sash(put, at, 0.46, 3.85, 4.95)
    # An anchor swings over the street: see `moving`.
    at, y = length - 1.0, 4.92
    gear.lamp(put, 2.8, 3.66), gear.lamp(put, 5.2, 3.66)
    put(at - 0.03, at + 0.03, y, y + 0.06, 0, 0.95, IRON)


def eaves(t, x0, x1, z0, z1, height, tint):
    """Slabs that a saw-tooth roof stands on. They sound like tiles."""
    for low, high, out in ((0.10, 0.34, 0.35), (0.34, 0.62, -0.9)):
        sides = x0 - out, x1 + out, height + low, height + high, z0 - out, z1 + out
        t.solids.append(('Tile', tuple((a + b) / 2 for a, b in zip(sides[::2], sides[1::2])),
                         tuple(b - a for a, b in zip(sides[::2], sides[1::2])), (0, 0, 0)))
        t.shape('Metal', *sides, tint + '10')


def repair_hall(t, x0, x1, z0, z1, height):
    """Where ships' engines are mended, below a saw-tooth roof."""
    sides = x0, x1, z0, z1
    t.box('Plaster', x0, x1, 0, height, z0, z1, BRICK)
    for side, plan, name in (('S', 'D.D', 'SHIP REPAIR'), ('N', 'W.W', 'SLIP 2'), ('E', 'W', ''), ('W', 'W', '')):
        length, put = wall(t, side, *sides)
        brick_hall(t, side, sides, 0, length, height, plan, doors='#B59C70', frame='#6A8C94', name=name, ground='#8A3E30')
        if side in 'NS':
            gear.tools(put, length / 2, 1.62)
        if side == 'S':
            # Propellers are lifted by it: one turns there.
            put(0.77, 0.93, 5.40, 5.58, 0, 1.9, '#D9A43C', 'Metal')
        gear.drain_pipe(put, 0.7, height - 0.7)
    eaves(t, *sides, height, '#6F7A7E'), teeth(t, x0, x1, z0, z1, height + 0.34, 1.6, 4, 'x', '#7C868A')


def pump_house(t, x0, x1, z0, z1, height):
    """Water for all hydrants: pipes with valves, and a wall of white tiles."""
    sides = x0, x1, z0, z1
    t.box('Brick', x0, x1, 0, height, z0, z1, BRICK)
    for side, plan in (('N', 'W'), ('S', 'W'), ('W', 'W')):
        length, put = wall(t, side, *sides)
        brick_hall(t, side, sides, 0, length, height, plan, brick='#B7A184', frame='#8A3E30')
        gear.pipes(put, 0.7, length - 0.7, 0.95 if side == 'S' else 0.85)
    gable_roof(t, x0, x1, z0, z1, height, 1.4, 'x', '#7A4C40', '#B7A184')


def pilots(t, x0, x1, z0, z1, height):
    """Red boards and white windows: from here pilots go out to the ships."""
    sides, red = (x0, x1, z0, z1), '#9C6A5C'
    t.box('Plaster', x0, x1, 0, height, z0, z1, red)
    for side in 'NSE':
        length, put = boards(t, side, sides, height, red)
        if side == 'N':
            panel_door(put, 1.1, '#6A8C94'), sash(put, 3.0, 0.55, 1.15, 2.4, lit=True)
        else:
            sash(put, length * 0.28, 0.5, 1.15, 2.45), sash(put, length * 0.72, 0.5, 1.15, 2.45)
        for share in (0.28, 0.72):
            sash(put, length * share, 0.42, 3.97, 4.9)
    _, put = wall(t, 'N', *sides)
    stencil(t, 'N', sides, 1.1, 2.46, 0.30, 'PILOTS', WHITE, 0.035)
    gable_roof(t, x0, x1, z0, z1, height, 1.5, 'x', '#4F5A60', red)


def office(t, x0, x1, z0, z1, height):
    """The harbour master's: white, with a clock that all can see, and a mast for signals."""
    sides, blue = (x0, x1, z0, z1), '#557682'
    t.box('Plaster', x0, x1, 0, height, z0, z1, '#DAD7CC')
    for side in 'NSEW':
        length, put = wall(t, side, *sides)
        put(0, length, 0, 0.75, 0, 0.06, blue, 'Brick'), put(0, length, 0.75, 0.85, 0, 0.08, '#B9B2A4', 'Concrete')
        put(0, length, 3.42, 3.52, 0, 0.09, blue), put(0, length, height - 0.22, height + 0.14, -0.2, 0.2, blue)
        for a in (0, length - 0.3):
            for i in range(5):
                put(a - 0.02, a + 0.32, 0.95 + 0.8 * i, 1.40 + 0.8 * i, 0, 0.06, blue, 'Brick')
        count = round(length / 2.4)
        for i in range(count):
            at = length * (i + 0.5) / count
            if side in 'NS' and abs(at - length / 2) < 1.3:
                continue
            sash(put, at, 0.55, 1.25, 2.85, trim=blue, lit=i == 1)
        if side in 'NS':
            panel_door(put, length / 2, blue, 2.3), put(length / 2 - 0.9, length / 2 + 0.9, 2.55, 2.68, 0, 0.14, blue)
            stencil(t, side, sides, length / 2, 3.78, 0.62, 'HARBOUR OFFICE', blue)
            for at in (length * 0.125, length * 0.875):
                gear.planter(put, at, 1.3)
    # The tower, with a face to each side.
    x, z, half = (x0 + x1) / 2, (z0 + z1) / 2, 1.45
    tower = x - half, x + half, z - half, z + half
    t.shape('Plaster', *tower[:2], height, 9.6, *tower[2:], '#DAD7CC')
    t.shape('Plaster', x - half - 0.2, x + half + 0.2, 9.6, 9.85, z - half - 0.2, z + half + 0.2, blue)
    t.shape('Metal', x - half - 0.15, x + half + 0.15, 9.85, 12.0, z - half - 0.15, z + half + 0.15, '#4F6F86', top=(0.08, 0.08))
    t.shape('Metal', x - 0.04, x + 0.04, 11.8, 13.4, z - 0.04, z + 0.04, IRON)
    for side in 'NSEW':
        length, put = wall(t, side, *tower)
        clock(put, length / 2, 8.2, 1.0, right=-1 if side in 'NW' else 1)
        put(length / 2 - 0.4, length / 2 + 0.4, 5.5, 6.6, PAINT, PAINT, GLASS, 'Glass'), put(0, length, 6.85, 6.95, 0, 0.08, blue)
    # Signals: flags that say which ship may leave.
    mast = x1 - 1.4, z0 + 1.6
    t.shape('Plaster', mast[0] - 0.08, mast[0] + 0.08, height, 14.5, mast[1] - 0.08, mast[1] + 0.08, WHITE)
    t.shape('Plaster', mast[0] - 1.7, mast[0] + 1.7, 11.6, 11.7, mast[1] - 0.05, mast[1] + 0.05, WHITE)
    for way, tints in ((-1.5, ((RED, 0), (YELLOW, 0), ('#3E6F8C', 1))), (1.5, (('#3E6F8C', 0), (WHITE, 1)))):
        t.line((mast[0] + way, 11.6, mast[1]), (mast[0] + way * 0.4, height + 0.2, mast[1]), 0, IRON, 1)
        for i, (tint, _) in enumerate(tints):
            a, y = mast[0] + way * (0.95 - 0.1 * i), 10.5 - 1.0 * i
            t.shape('Plaster', a, a + 1.0, y, y + 0.72, mast[1] - 0.01, mast[1] + 0.01, tint, top=(0.96, 1), lean=(0.06, 0.10))


def warehouse(t):
    """Ends the attackers' road, with the gates of four owners."""
    sides = -18, 18, -45, -37
    t.box('Brick', *sides[:2], 0, 6.2, *sides[2:], BRICK)
    brick_hall(t, 'N', sides, 0, 36, 6.2, 'DWDWDWDW', doors='#6F948C', name='KESTWICK & FERNHOLM')
    eaves(t, *sides, 6.2, '#6F7A7E'), teeth(t, -18, 18, -45, -37.2, 6.54, 1.8, 8, 'x', '#7C868A')
    put = gear.lifted(wall(t, 'N', *sides)[1], 0.03)
    for at in (4.5, 13.5, 22.5):
        gear.fender(put, at)
    gear.notice_board(put, 33.8, 1.3)


def transit_shed(t, sides):
    """The hall in the middle, from outside: sheets of steel over bricks, with a canopy over each of the larger gates."""
    cream, foot = '#CBC8BA', '#7C6258'
    gates = {'S': (3.48, 6.52), 'N': (3.48, 6.52), 'W': (6.4, 8.8), 'E': (9.8, 12.2)}
    for side, (first, second) in gates.items():
        length, put = wall(t, side, *sides)
        for a, b in ((0, first), (second, length)):
            put(a, b, 1.1, 4.2, 0, 0.03, cream, 'Metal')
            put(a, b, 0, 1.1, 0, 0.05, foot, 'Brick')
            put(a, b, 1.1, 1.18, 0.03, 0.07, YELLOW)
        put(first, second, 2.72, 4.2, 0, 0.03, cream, 'Metal'), put(0, length, 4.04, 4.2, 0.03, 0.12, '#3F7A78')
        for a in (0.06, length - 0.06):
            put(a - 0.08, a + 0.08, 0, 4.04, 0.02, 0.10, '#3F7A78')
        for a in (0.5, second + 0.4):
            rust(t, side, sides, a, a + 2.2, 3.3, 4.04, 0.035)
        if side in 'EW':
            gear.lamp(put, (first + second) / 2, 3.0)
            continue
        stencil(t, side, sides, length / 2, 3.50, 0.40, 'TRANSIT SHED 5', '#3F5A60', 0.035)
        put(first - 0.5, second + 0.5, 2.86, 2.94, 0, 1.0, '#3F7A78', 'Metal', lean=0.02)
        for a in (1.43, length - 1.43):
            gear.lamp(put, a, 2.72)
    front, back, west_side, east_side = (gear.lifted(wall(t, side, *sides)[1], 0.025) for side in 'SNWE')
    gear.hose(front, 0.95, 1.5)
    gear.notice_board(front, 8.3, 1.75, 1.4)
    gear.life_belt(back, 1.2, 1.75)
    gear.rope(back, 8.6, 1.3)
    gear.rope(back, 9.1, 1.3, '#8FA39A')
    gear.pipes(west_side, 0.4, 6.2, 2.5)
    gear.pipes(east_side, 0.4, 9.6, 2.5)
    gear.hose(west_side, 11.4, 1.5)
    gear.life_belt(east_side, 14.2, 1.75)
