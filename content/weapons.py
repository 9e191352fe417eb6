"""Models of everything that a hand can hold. All stand with the grip at the origin, z towards the muzzle; lengths are metres.

A model is a body, moving parts with places of their own, and marker points."""
import math

import arm_clips
import arsenal
import files
import textures
from items import GUNS, ITEMS
from shapes import block, plate, tube

STEEL, DARK, BLACK, POLYMER, WOOD, OLIVE, BRASS, SILVER = ('#4A5058', '#31363D', '#22262B', '#2B2F35', '#9A5B33',
                                                           '#5F6A48', '#D0A040', '#AEB6BE')


def box(z0, z1, y0, y1, width, colour, bevel=0.004, pattern=None, x=0.0, last=None):
    """From one z to another and one y to another."""
    return block((width, y1 - y0, z1 - z0), (x, (y0 + y1) / 2, (z0 + z1) / 2),
                 colour,
                 bevel,
                 pattern=pattern,
                 last=last)


def pipe(z0, z1, y, radius, colour, x=0.0, sides=8, end=None, last=None):
    return tube([(z0, radius, radius), (z1, end or radius, end or radius)], (x, y, 0), colour, sides=sides, last=last)


def grip(colour, lean=0.026, depth=0.105, width=0.030):
    """What the right hand closes around."""
    return plate(width, [(-0.020, 0.045), (0.022, 0.045), (0.020 - lean * 0.4, 0.0), (0.014 - lean, -depth + 0.045),
                         (-0.030 - lean, -depth + 0.052), (-0.026 - lean * 0.4, 0.005)],
                 colour=colour,
                 bevel=0.007)


def guard(z0, z1, y, colour):
    """Around the trigger."""
    return [
        box(z0, z1, y - 0.032, y - 0.027, 0.012, colour, 0.001, last=1),
        box(z1 - 0.004, z1, y - 0.032, y, 0.012, colour, 0.001, last=1),
        box(z0 + 0.022, z0 + 0.028, y - 0.020, y + 0.004, 0.007, SILVER, 0.001, last=0)
    ]


def curved(length, depth, bend, colour, width=0.024, pattern=1):
    """A magazine: the top at the origin, forward by `bend` at its lower end."""
    front = [(depth / 2 + bend * (i / 4)**1.7, -length * i / 4) for i in range(5)]
    back = [(z - depth, y - 0.010 * (i / 4)) for i, (z, y) in enumerate(front)]
    return [
        plate(width, front + back[::-1], colour=colour, bevel=0.004, pattern=pattern),
        plate(width + 0.004, [(z - 0.012, y) for z, y in front[1:4]] + [(z - 0.018, y) for z, y in front[1:4][::-1]],
              colour=colour,
              last=0)
    ]


def scope(z, y, length, radius, colour=BLACK):
    return [
        tube([(-length / 2, radius * 1.25, radius * 1.25), (-length * 0.32, radius * 1.2, radius * 1.2),
              (-length * 0.22, radius * 0.8, radius * 0.8), (length * 0.16, radius * 0.8, radius * 0.8),
              (length * 0.3, radius * 1.35, radius * 1.35), (length / 2, radius * 1.4, radius * 1.4)], (0, y, z),
             colour,
             sides=10),
        block((0.02, radius * 2.2, 0.018), (0, y - radius * 1.2, z - length * 0.12), colour, 0.002),
        block((0.02, radius * 2.2, 0.018), (0, y - radius * 1.2, z + length * 0.1), colour, 0.002),
        block((0.022, 0.016, 0.022), (0, y + radius, z - 0.01), colour, 0.003, last=1),
        block((0.016, 0.020, 0.020), (radius, y, z - 0.01), colour, 0.003, last=1)
    ]


def lens(z, y, radius):
    return [tube([(0, radius, radius), (0.003, radius * 0.9, radius * 0.9)], (0, y, z), '#6FB7D8', sides=10)]


def reflex(model, z, top, eye):
    """A sight with a glowing dot, on what is `top` high: one looks through its glass at the height of `eye`."""
    wide, high = 0.015, 0.017
    frame = [
        block((0.026, eye - high - top, 0.05), (0, (top - eye - high) / 2, 0), BLACK, 0.002),
        block((0.003, high * 2, 0.016), (wide, 0, 0), BLACK, 0.001),
        block((0.003, high * 2, 0.016), (-wide, 0, 0), BLACK, 0.001),
        block((wide * 2 + 0.003, 0.003, 0.016), (0, high, 0), BLACK, 0.001),
        block((wide * 2 + 0.003, 0.003, 0.016), (0, -high, 0), BLACK, 0.001)
    ]
    model.parts['Sight'] = ((0, eye, z), frame)
    model.parts['SightReticle'] = ((0, eye, z + 0.002), [tube([(0, 0.0011, 0.0011), (0.0005, 0.0011, 0.0011)],
                                                              colour='#FF3B30', sides=8)])
    return model


def sights(rear, front, y, colour=BLACK):
    return [
        box(rear, rear + 0.014, y, y + 0.014, 0.006, colour, 0.001, x=-0.007, last=1),
        box(rear, rear + 0.014, y, y + 0.014, 0.006, colour, 0.001, x=0.007, last=1),
        box(front, front + 0.007, y, y + 0.018, 0.005, colour, 0.001, last=1)
    ]


class Model:

    def __init__(self, body, muzzle=None, **parts):
        # Each part has a place and its shapes.
        self.body, self.parts = body, parts
        self.points = {'MuzzlePoint': {'position': muzzle}} if muzzle else {}
        # What only this item has on its root.
        self.components = {}
        # Places on the left side, which the holder sees: four stickers, each on the body or on a part that moves, with
        # its size; and the counter of kills.
        self.stickers = []

    def mark(self, half, y, zs, size, counter, part=None):
        """`half` is half the width there; stickers lie in a row."""
        self.stickers = [(part, (-half - 0.0006, y, z), size) for z in zs]
        self.points['StatTrack'] = {'position': (-half - 0.001, *counter), 'angles': (0, 90, 0)}
        return self


def rifle(skin=DARK,
          furniture=POLYMER,
          barrel=0.20,
          guard_end=0.40,
          stock='Fixed',
          magazine=(0.15, 0.058, 0.055),
          top='Rail',
          muzzle=0.0,
          carry=False,
          gas=False,
          handguard=None):
    handguard = handguard or furniture
    body = [
        plate(0.036, [(-0.075, 0.046), (-0.085, 0.088), (-0.060, 0.108), (0.185, 0.108), (0.200, 0.096), (0.200, 0.050),
                      (0.150, 0.040), (0.060, 0.040)],
              colour=skin,
              bevel=0.006,
              pattern=1),
        grip(furniture),
        *guard(0.018, 0.075, 0.044, skin),
        plate(0.044, [(0.195, 0.050), (0.200, 0.100), (guard_end - 0.01, 0.097), (guard_end, 0.090), (guard_end, 0.056),
                      (guard_end - 0.02, 0.048)],
              colour=handguard,
              bevel=0.009,
              pattern=1),
        pipe(guard_end - 0.01, guard_end + barrel, 0.078, 0.0085, BLACK),
        box(0.086, 0.140, 0.030, 0.045, 0.030, skin, 0.003),
        # The ejection port and a pin or two.
        box(0.060, 0.125, 0.076, 0.094, 0.004, BLACK, 0.0, x=0.017, last=1),
        box(-0.020, -0.010, 0.058, 0.068, 0.038, STEEL, 0.001, last=0),
        box(0.030, 0.040, 0.058, 0.068, 0.038, STEEL, 0.001, last=0),
    ]
    end = guard_end + barrel
    body.append(pipe(end, end + 0.045 + muzzle, 0.078, 0.0125, BLACK, end=0.0115))
    if gas:
        body += [
            pipe(guard_end - 0.02, guard_end + barrel * 0.45, 0.100, 0.0075, BLACK),
            box(guard_end + barrel * 0.4, guard_end + barrel * 0.48, 0.070, 0.108, 0.018, BLACK, 0.002)
        ]
    stocks = {
        'Fixed': [
            plate(0.032, [(-0.070, 0.052), (-0.074, 0.096), (-0.200, 0.098), (-0.325, 0.104), (-0.330, -0.012),
                          (-0.300, -0.010), (-0.200, 0.040)],
                  colour=furniture,
                  bevel=0.009,
                  pattern=1),
            box(-0.338, -0.326, -0.014, 0.105, 0.034, BLACK, 0.004)
        ],
        'Wood': [
            plate(0.032, [(-0.070, 0.050), (-0.074, 0.092), (-0.190, 0.080), (-0.330, 0.074), (-0.335, -0.040),
                          (-0.310, -0.042), (-0.180, 0.020)],
                  colour=furniture,
                  bevel=0.010,
                  pattern=1),
            box(-0.344, -0.332, -0.042, 0.075, 0.034, BLACK, 0.004)
        ],
        'Sliding': [
            pipe(-0.240, -0.070, 0.078, 0.0135, BLACK),
            plate(0.034, [(-0.165, 0.052), (-0.160, 0.102), (-0.280, 0.104), (-0.290, -0.008), (-0.272, -0.010),
                          (-0.235, 0.045)],
                  colour=furniture,
                  bevel=0.008,
                  pattern=1),
            box(-0.298, -0.288, -0.010, 0.105, 0.036, BLACK, 0.004)
        ],
    }
    body += stocks[stock]
    if top == 'Rail':
        body += [box(-0.050, guard_end - 0.02, 0.107, 0.115, 0.020, BLACK, 0.001)] + [
            box(-0.04 + 0.045 * i, -0.02 + 0.045 * i, 0.114, 0.119, 0.021, BLACK, 0.001, last=0)
            for i in range(int((guard_end + 0.02) / 0.045))
        ]
    if carry:
        body += [
            plate(0.018, [(-0.050, 0.108), (-0.040, 0.150), (0.100, 0.150), (0.120, 0.108), (0.100, 0.108),
                          (0.090, 0.136), (-0.025, 0.136), (-0.032, 0.108)],
                  colour=skin,
                  bevel=0.003,
                  pattern=1)
        ]
    body += sights(-0.02 if not carry else -0.03, guard_end + barrel * 0.35, 0.112 if not carry else 0.146)
    body.append(
        box(guard_end + barrel * 0.33,
            guard_end + barrel * 0.33 + 0.02,
            0.072,
            0.156 if carry else 0.122,
            0.010,
            BLACK,
            0.002,
            last=1))
    length, depth, bend = magazine
    model = Model(body, (0, 0.078, end + 0.05 + muzzle),
                  Magazine1=((0, 0.036, 0.113), curved(length, depth, bend, skin)),
                  Gunlock1=((0.020, 0.086, 0.085), [
                      box(-0.03, 0.03, -0.007, 0.007, 0.005, SILVER, 0.001),
                      box(0.018, 0.028, -0.005, 0.005, 0.024, SILVER, 0.002, x=0.010)
                  ]))
    model.mark(0.018, 0.084, (-0.038, 0.060, 0.150), 0.034, (0.057, 0.150))
    model.stickers.append((None, (-0.0226, 0.074, 0.270), 0.034))
    return model


def sniper(skin, stock_colour, barrel, magazine, box_stock=False):
    body = [
        pipe(-0.080, 0.210, 0.078, 0.020, skin, sides=10),
        plate(0.040,
              [(-0.340, 0.080), (-0.200, 0.078), (-0.090, 0.060), (-0.060, 0.066), (0.350, 0.066), (0.352, 0.045),
               (0.200, 0.034), (0.040, 0.034), (0.018, 0.010), (-0.040, 0.012), (-0.130, 0.028), (-0.320, -0.040),
               (-0.345, -0.040)] if not box_stock else [(-0.330, 0.092), (-0.180, 0.092), (-0.100, 0.070),
                                                        (-0.060, 0.070), (0.330, 0.072), (0.335, 0.046), (0.230, 0.036),
                                                        (0.020, 0.036), (-0.090, 0.040), (-0.140, 0.030),
                                                        (-0.220, -0.036), (-0.335, -0.036)],
              colour=stock_colour,
              bevel=0.010,
              pattern=1),
        box(-0.354, -0.338, -0.042, 0.090, 0.040, BLACK, 0.006),
        grip(stock_colour, 0.022, 0.095),
        *guard(0.018, 0.072, 0.040, skin),
        pipe(0.200, 0.340 + barrel, 0.078, 0.0125, BLACK, sides=8, end=0.0095),
        pipe(0.340 + barrel, 0.410 + barrel, 0.078, 0.016, BLACK, end=0.014),
        *scope(0.060, 0.138, 0.300, 0.020),
        block((0.030, 0.035, 0.110), (0, 0.105, 0.060), BLACK, 0.003, last=1),
    ]
    if box_stock:
        body += [
            box(0.24, 0.25, -0.09, 0.05, 0.010, BLACK, 0.002, x=0.028, last=1),
            box(0.24, 0.25, -0.09, 0.05, 0.010, BLACK, 0.002, x=-0.028, last=1)
        ]
    length, depth, bend = magazine
    return Model(body, (0, 0.078, 0.415 + barrel),
                 Magazine1=((0, 0.036, 0.105), curved(length, depth, bend, skin)),
                 Gunlock1=((0.020, 0.080, -0.020), [
                     pipe(-0.035, 0.035, 0, 0.006, SILVER),
                     tube([(0, 0.005, 0.005), (0.045, 0.004, 0.004)], (0.004, 0, -0.02), SILVER, (35, 90, 0), 6),
                     tube([(-0.008, 0.006, 0.006), (0, 0.010, 0.010), (0.008, 0.006, 0.006)], (0.045, -0.028, -0.02),
                          BLACK,
                          sides=6)
                 ]),
                 SightLense=((0, 0.138, 0.060), lens(-0.152, 0, 0.023))).mark(
                     0.020, 0.050, (-0.060, 0.075, 0.180, 0.290), 0.028, (0.050, 0.128))


def pistol(slide, frame=POLYMER, length=0.17, height=0.028, width=0.026):
    front = length - 0.055
    body = [
        plate(width - 0.002, [(-0.055, 0.040), (-0.062, 0.052), (front, 0.052), (front, 0.034), (0.060, 0.030),
                              (0.020, 0.030)],
              colour=frame,
              bevel=0.004),
        grip(frame, 0.020, 0.100, width), *guard(0.016, 0.068, 0.034, frame),
        pipe(front - 0.01, front + 0.012, 0.064, 0.0068, BLACK),
        block((width + 0.001, 0.004, 0.028), (0, -0.052, -0.030), BLACK, 0.001, last=1)
    ]
    slide_parts = [box(-0.064, front, 0.052, 0.052 + height, width, slide, 0.005, 1)] + sights(
        -0.058, front - 0.014, 0.052 + height - 0.001)
    slide_parts += [
        box(-0.056 + 0.008 * i, -0.053 + 0.008 * i, 0.055, 0.074, width + 0.002, BLACK, 0.0, last=0) for i in range(4)
    ]
    slide_parts += [box(0.010, 0.045, 0.062, 0.079, 0.004, BLACK, 0.0, x=width / 2 - 0.001, last=1)]
    return Model(body, (0, 0.064, front + 0.019),
                 Magazine1=((0, -0.030, -0.022), [
                     plate(width - 0.008, [(0.002, 0.05), (0.022, 0.05), (0.010, -0.026), (-0.022, -0.026)],
                           colour=BLACK,
                           bevel=0.002)
                 ]),
                 Gunlock1=((0, 0, 0), slide_parts)).mark(width / 2, 0.052 + height / 2,
                                                        [front * k - 0.012 for k in (-0.05, 0.22, 0.49, 0.76)],
                                                        height * 0.86, (0.041, 0.052), 'Gunlock')


def knife(blade, guard_size=0.03, handle=BLACK, colour=SILVER, ring=False):
    """Held like a hammer: the blade goes on along z."""
    body = [
        tube([(-0.055, 0.010, 0.014), (-0.045, 0.013, 0.016), (0.0, 0.011, 0.015), (0.045, 0.012, 0.016),
              (0.058, 0.010, 0.013)],
             colour=handle,
             sides=8,
             square=0.4),
        block((0.018, guard_size, 0.008), (0, 0, 0.060), STEEL, 0.002),
        plate(0.005, blade, (0, 0, 0.062), colour, 0.0022, pattern=1)
    ]
    if ring:
        body += [tube([(-0.005, 0.017, 0.017), (0.005, 0.017, 0.017)], (0, 0, -0.068), STEEL, (0, 90, 0), 10)]
    return Model(body)


def grenade(colour, stripe, tall=0.055, radius=0.030, round_=False):
    shell = [(-tall, radius * 0.5, radius * 0.5), (-tall * 0.72, radius * 0.95, radius * 0.95), (0, radius * 1.1, radius * 1.1), (tall * 0.7, radius * 0.85, radius * 0.85), (tall * 0.85, radius * 0.4, radius * 0.4)] if round_ else \
        [(-tall, radius * 0.9, radius * 0.9), (-tall * 0.92, radius, radius), (tall * 0.8, radius, radius), (tall * 0.95, radius * 0.6, radius * 0.6)]
    up = (-90, 0, 0)
    half, around = (0.004, radius * 1.13) if round_ else (0.008, radius * 1.03)
    return Model([
        tube(shell, colour=colour, angles=up, sides=10, pattern=1),
        tube([(-half, around, around), (half, around, around)], colour=stripe, angles=up, sides=10),
        tube([(tall * 0.9, 0.010, 0.010), (tall + 0.020, 0.009, 0.009)], colour=STEEL, angles=up, sides=6),
        plate(0.012, [(0.0, tall + 0.018), (0.020, tall + 0.020), (0.040, tall * 0.6), (0.040, -0.01), (0.036, -0.01),
                      (0.034, tall * 0.55), (0.015, tall + 0.010)],
              colour=SILVER,
              bevel=0.001),
        tube([(-0.002, 0.010, 0.010), (0.002, 0.010, 0.010)], (-0.016, tall + 0.012, 0), BRASS, (0, 90, 0), 8)
    ])


def blade(*points):
    return list(points)


def kunai():
    return blade((0, -0.006), (0.02, -0.022), (0.12, 0.0), (0.02, 0.022), (0, 0.006))


MODELS = {
    'AKR': lambda: rifle('#3C4046', WOOD, stock='Wood', top=None, gas=True, barrel=0.16, magazine=(0.17, 0.056, 0.07)),
    'AKR12': lambda: rifle(
        '#32373E', POLYMER, stock='Sliding', gas=True, barrel=0.15, magazine=(0.17, 0.056, 0.06), muzzle=0.02),
    'M4': lambda: rifle('#363C45', '#262A30', stock='Sliding', barrel=0.12, magazine=(0.15, 0.058, 0.028)),
    'M16': lambda: rifle('#3A3F46',
                         '#2A2E33',
                         stock='Fixed',
                         top=None,
                         carry=True,
                         barrel=0.18,
                         guard_end=0.43,
                         magazine=(0.13, 0.058, 0.018)),
    'FAMAS': lambda: bullpup(),
    'FnFal': lambda: rifle('#3A3E42',
                           '#4B3A2C',
                           stock='Wood',
                           top=None,
                           barrel=0.20,
                           guard_end=0.44,
                           magazine=(0.12, 0.066, 0.008),
                           handguard='#4B3A2C'),
    'AWM': lambda: sniper('#2F343A', OLIVE, 0.34, magazine=(0.06, 0.085, 0.0), box_stock=True),
    'M40': lambda: sniper('#3A3F45', '#7A5636', 0.28, magazine=(0.03, 0.075, 0.0)),
    'M110': lambda: marksman(),
    'UMP45': lambda: smg('#33383F', length=0.30, magazine=(0.19, 0.038, 0.01), stock='Skeleton'),
    'MP7': lambda: smg('#3B4048', length=0.20, magazine=(0.16, 0.030, 0.006), stock='Skeleton', in_grip=True),
    'P90': lambda: p90(),
    'MP5': lambda: smg('#2F343B', length=0.29, magazine=(0.17, 0.036, 0.05), stock='Fixed', round_guard=True),
    'SM1014': lambda: shotgun('#33383E', POLYMER),
    'FabM': lambda: shotgun('#4A4F55', WOOD),
    'G22': lambda: pistol('#3A4048'),
    'USP': lambda: pistol('#31363D', '#26292E', 0.18, 0.030, 0.028),
    'P350': lambda: pistol('#8A9299', '#33373C', 0.165),
    'Deagle': lambda: pistol('#B9BFC5', '#A4ABB2', 0.215, 0.034, 0.031),
    'Tec9': lambda: tec9(),
    'FiveSeven': lambda: pistol('#2D3136', '#5A5140', 0.19, 0.028, 0.027),
    'Knife': lambda: knife(blade((0, -0.013), (0.10, -0.013), (0.145, 0.006), (0.125, 0.012), (0, 0.013))),
    'KnifeBayonet': lambda: knife(
        blade((0, -0.011), (0.13, -0.011), (0.175, 0.002), (0.15, 0.010), (0.12, 0.007), (0, 0.011)), 0.045, '#4A3A2A'),
    'KnifeKarambit': lambda: knife(blade((0, -0.010), (0.04, -0.016), (0.08, -0.034), (0.11, -0.066), (0.095, -0.022),
                                         (0.06, 0.006), (0, 0.012)),
                                   0.024,
                                   '#33383F',
                                   ring=True),
    'jKommando': lambda: knife(blade((0, -0.014), (0.09, -0.016), (0.155, 0.014), (0, 0.014)), 0.034, OLIVE),
    'KnifeButterfly': lambda: butterfly(),
    'FlipKnife': lambda: knife(blade((0, -0.009), (0.07, -0.014), (0.125, 0.004), (0.10, 0.012),
                                     (0, 0.009)), 0.02, '#3B2F26'),
    'KunaiKnife': lambda: knife(kunai(), 0.014, '#7A2E2A', ring=True),
    'ScorpionKnife': lambda: knife(blade((0, -0.012), (0.03, -0.020), (0.05, -0.010), (0.08, -0.022), (0.15, 0.010),
                                         (0.10, 0.008), (0, 0.012)),
                                   0.036,
                                   '#23272D',
                                   colour='#C98A3A'),
    'CandyCane': lambda: candy(),
    'KnifeSting': lambda: knife(blade((0, -0.006), (0.17, 0.0), (0, 0.006)), 0.030, '#20242A', colour='#9FE0E8'),
    'GrenadeHE': lambda: grenade('#5A6640', '#C9A13A', round_=True),
    'GrenadeSmoke': lambda: grenade('#6F7780', '#C7CCD1', 0.062),
    'GrenadeFlash': lambda: grenade('#3A5C78', '#E6EDF2', 0.058, 0.026),
    'GrenadeSnowball': lambda: Model([
        tube([(-0.038, 0.014, 0.014), (-0.030, 0.026, 0.026), (0, 0.040, 0.040), (0.030, 0.026, 0.026),
              (0.038, 0.014, 0.014)],
             colour='#F2F7FB',
             sides=10)
    ]),
    'Bomb': lambda: bomb(),
    'DefuseKit': lambda: kit(),
}


def bullpup():
    body = [
        plate(0.042, [(-0.300, 0.112), (-0.300, -0.010), (-0.230, -0.014), (-0.080, 0.036), (0.170, 0.040),
                      (0.185, 0.070), (0.185, 0.100), (0.020, 0.112)],
              colour='#3B4047',
              bevel=0.010,
              pattern=1),
        plate(0.018, [(-0.100, 0.112), (-0.085, 0.158), (0.150, 0.152), (0.175, 0.100), (0.155, 0.100), (0.135, 0.138),
                      (-0.070, 0.143), (-0.080, 0.112)],
              colour='#2A2E34',
              bevel=0.004),
        grip('#24282D'), *guard(0.018, 0.110, 0.044, '#24282D'),
        pipe(0.180, 0.400, 0.080, 0.009, BLACK),
        pipe(0.390, 0.440, 0.080, 0.013, BLACK),
        box(-0.310, -0.298, -0.012, 0.114, 0.044, BLACK, 0.005)
    ]
    return Model(body, (0, 0.080, 0.445),
                 Magazine1=((0, 0.020, -0.140), curved(0.13, 0.058, 0.02, BLACK)),
                 Gunlock1=((0, 0.120, 0.02), [box(-0.012, 0.012, -0.008, 0.008, 0.012, SILVER, 0.002)])).mark(
                     0.021, 0.076, (-0.262, -0.200, 0.010, 0.110), 0.036, (0.062, -0.120))


def marksman():
    model = rifle('#A38D68',
                  '#8D7958',
                  stock='Fixed',
                  barrel=0.22,
                  guard_end=0.44,
                  magazine=(0.11, 0.066, 0.008),
                  muzzle=0.03,
                  handguard='#A38D68')
    model.body += scope(0.03, 0.155, 0.24, 0.017) + [block((0.024, 0.03, 0.09), (0, 0.128, 0.03), BLACK, 0.003)]
    model.parts['SightLense'] = ((0, 0.155, 0.03), lens(-0.122, 0, 0.020))
    return model


def smg(skin, length, magazine, stock, in_grip=False, round_guard=False):
    body = [
        plate(0.034, [(-0.070, 0.044), (-0.078, 0.096), (length - 0.02, 0.096), (length, 0.080), (length, 0.050),
                      (0.130, 0.040)],
              colour=skin,
              bevel=0.007,
              pattern=1),
        grip(POLYMER), *guard(0.018, 0.072, 0.042, skin),
        pipe(length - 0.01, length + 0.050, 0.074, 0.009, BLACK),
        pipe(length + 0.045, length + 0.065, 0.074, 0.012, BLACK),
        box(-0.050, length - 0.06, 0.095, 0.102, 0.018, BLACK, 0.001)
    ] + sights(-0.03, length - 0.04, 0.100)
    if round_guard:
        body.append(
            tube([(0.150, 0.020, 0.026), (length - 0.01, 0.019, 0.024)], (0, 0.066, 0), POLYMER, sides=8, square=0.3))
    if in_grip:
        body.append(box(length - 0.07, length - 0.045, -0.03, 0.045, 0.020, POLYMER, 0.005, last=1))
    ends = {'Skeleton': -0.27, 'Fixed': -0.28}
    end = ends[stock]
    if stock == 'Fixed':
        body += [
            plate(0.030, [(-0.070, 0.050), (-0.072, 0.092), (end, 0.092), (end, -0.010), (end + 0.03, -0.008),
                          (-0.150, 0.046)],
                  colour=POLYMER,
                  bevel=0.008,
                  pattern=1)
        ]
    else:
        body += [
            box(end, -0.070, 0.080, 0.090, 0.010, BLACK, 0.002, x=0.012),
            box(end, -0.070, 0.080, 0.090, 0.010, BLACK, 0.002, x=-0.012),
            box(end - 0.014, end, -0.002, 0.094, 0.034, BLACK, 0.005)
        ]
    at = (0, 0.036, 0.110) if not in_grip else (0, -0.02, -0.012)
    size, depth, bend = magazine
    return Model(body, (0, 0.074, length + 0.07),
                 Magazine1=(at, curved(size if not in_grip else 0.10, depth, bend, skin)),
                 Gunlock1=((-0.018, 0.086, 0.100), [box(-0.012, 0.012, -0.005, 0.005, 0.014, SILVER, 0.002)])).mark(
                     0.017, 0.070, (-0.050, -0.012, 0.026, 0.118), 0.030, (0.054, 0.072))


def p90():
    body = [
        plate(0.044, [(-0.220, 0.098), (-0.225, -0.030), (-0.150, -0.040), (-0.080, 0.000), (-0.050, 0.042),
                      (0.050, 0.042), (0.080, -0.010), (0.130, -0.030), (0.165, 0.010), (0.180, 0.050), (0.180, 0.098)],
              colour='#33383F',
              bevel=0.012,
              pattern=1),
        grip('#24282D', 0.01, 0.09), *guard(0.018, 0.075, 0.044, '#24282D'),
        pipe(0.175, 0.225, 0.076, 0.010, BLACK),
        box(-0.02, 0.10, 0.120, 0.130, 0.024, BLACK, 0.002),
        box(0.0, 0.08, 0.112, 0.130, 0.014, BLACK, 0.002)
    ]
    return Model(body, (0, 0.076, 0.23),
                 Magazine1=((0, 0.106, -0.030), [box(-0.150, 0.130, -0.010, 0.012, 0.036, '#6B5A3A', 0.005, 1)]),
                 Gunlock1=((0.023, 0.080, 0.120), [box(-0.012, 0.012, -0.005, 0.005, 0.010, SILVER, 0.002)])).mark(
                     0.022, 0.066, (-0.180, -0.130, -0.080, 0.130), 0.038, (0.078, 0.030))


def shotgun(skin, furniture):
    body = [
        plate(0.038, [(-0.070, 0.046), (-0.080, 0.098), (0.190, 0.102), (0.200, 0.050), (0.100, 0.040)],
              colour=skin,
              bevel=0.008,
              pattern=1),
        grip(furniture, 0.034), *guard(0.018, 0.075, 0.044, skin),
        pipe(0.190, 0.590, 0.086, 0.0125, BLACK),
        pipe(0.190, 0.520, 0.058, 0.0115, STEEL),
        box(0.500, 0.512, 0.046, 0.100, 0.016, BLACK, 0.002),
        plate(0.034, [(-0.070, 0.050), (-0.074, 0.094), (-0.190, 0.084), (-0.330, 0.080), (-0.335, -0.040),
                      (-0.310, -0.042), (-0.180, 0.026)],
              colour=furniture,
              bevel=0.011,
              pattern=1),
        box(-0.346, -0.332, -0.042, 0.082, 0.036, BLACK, 0.005),
        box(0.560, 0.568, 0.098, 0.110, 0.005, BRASS, 0.001, last=1)
    ]
    slide = [
        tube([(-0.075, 0.020, 0.020), (-0.06, 0.024, 0.023), (0.06, 0.024, 0.023), (0.075, 0.020, 0.020)],
             colour=furniture,
             sides=8,
             square=0.3,
             pattern=1)
    ]
    return Model(body, (0, 0.086, 0.595),
                 Gunlock1=((0, 0.058, 0.320), slide),
                 Cartridge1=((0, 0.070, 0.120),
                             [pipe(-0.026, 0.018, 0, 0.010, '#B5382E'),
                              pipe(-0.032, -0.024, 0, 0.011, BRASS)])).mark(0.019, 0.078, (-0.045, 0.005, 0.105, 0.155),
                                                                            0.034, (0.055, 0.055))


def tec9():
    body = [
        tube([(-0.080, 0.018, 0.018), (0.150, 0.018, 0.018)], (0, 0.064, 0), '#383D44', sides=8, pattern=1),
        tube([(0.150, 0.015, 0.015), (0.240, 0.015, 0.015)], (0, 0.064, 0), BLACK, sides=8),
        box(-0.060, 0.130, 0.032, 0.056, 0.028, POLYMER, 0.005),
        grip(POLYMER), *guard(0.018, 0.068, 0.034, POLYMER)
    ] + sights(-0.06, 0.13, 0.080)
    return Model(body, (0, 0.064, 0.245),
                 Magazine1=((0, 0.030, 0.092), curved(0.17, 0.032, 0.0, '#2B2F35')),
                 Gunlock1=((0.018, 0.066, 0.04), [box(-0.010, 0.010, -0.005, 0.005, 0.016, SILVER, 0.002)])).mark(
                     0.018, 0.064, (-0.055, -0.018, 0.070, 0.115), 0.022, (0.044, 0.090))


def butterfly():
    handle = [box(-0.05, 0.055, -0.009, 0.009, 0.008, '#8C949C', 0.003, 1)]
    model = knife(blade((0, -0.009), (0.09, -0.011), (0.130, 0.0), (0.09, 0.009), (0, 0.009)), 0.02)
    model.body = model.body[2:]
    model.parts = {'Handle1': ((0.006, 0, 0), handle), 'Handle2': ((-0.006, 0, 0), handle)}
    return model


def candy():
    body = []
    for i in range(9):
        body.append(pipe(-0.06 + 0.032 * i, -0.028 + 0.032 * i, 0, 0.012, '#D8342E' if i % 2 else '#F4F1EA'))
    for i in range(6):
        angle = math.radians(30 * i)
        centre = (0, 0.04 - 0.04 * math.cos(angle), 0.228 + 0.04 * math.sin(angle))
        body.append(
            tube([(-0.012, 0.012, 0.012), (0.012, 0.012, 0.012)], centre, '#D8342E' if i % 2 else '#F4F1EA',
                 (-30 * i, 0, 0), 8))
    return Model(body)


def bomb():
    """Wrapped charges, a keypad and a blinking light."""
    left = -0.12
    body = [
        block((0.24, 0.05, 0.15), (left, 0.0, 0.02), '#3A3F36', 0.010, pattern=1),
        block((0.10, 0.022, 0.085), (left - 0.04, 0.034, 0.01), '#23272B', 0.005),
        block((0.030, 0.018, 0.030), (left + 0.065, 0.032, 0.045), '#23272B', 0.004)
    ]
    body += [
        tube([(-0.074, 0.014, 0.014), (0.074, 0.014, 0.014)], (left - 0.095 + 0.038 * i, -0.030, 0.02),
             '#B2352B',
             sides=8) for i in range(6)
    ]
    body += [block((0.008, 0.062, 0.154), (left + x, -0.008, 0.02), '#1D2023', 0.002) for x in (-0.09, 0.09)]
    body += [
        block((0.013, 0.005, 0.010), (left - 0.060 + 0.020 * (i % 3), 0.047, 0.012 - 0.014 * (i // 3)),
              '#8E959B',
              0.001,
              last=0) for i in range(9)
    ]
    light = (left + 0.065, 0.042, 0.045)
    model = Model(body,
                  Display=((left - 0.04, 0.046, 0.036), [block((0.074, 0.006, 0.022), colour='#B7D7A0', bevel=0.001)]),
                  Indicator=(light, [block((0.016, 0.008, 0.016), colour='#5A2320', bevel=0.003)]),
                  IndicatorLighted=(light, [block((0.016, 0.009, 0.016), colour='#FF4436', bevel=0.003)]))
    model.points['Light'] = {'position': (left + 0.065, 0.05, 0.045), 'BombIndicator': {},
                             'children': [{'name': 'Flare', 'LensFlare': {'_castsShadows': False}}]}
    model.components = {
        'BombMap': {'Displays': ['Display'], 'Indicator': 'Indicator', 'IndicatorLighted': 'IndicatorLighted'}
    }
    return model


def kit():
    """Pliers in a pouch."""
    jaw = plate(0.008, [(0.02, -0.004), (0.075, -0.003), (0.078, 0.002), (0.02, 0.009)], (0, 0.036, 0.01), SILVER, 0.001)
    handles = [tube([(-0.09, 0.007, 0.008), (0, 0.006, 0.007)], (x, 0.036, 0.025), '#C4503A', (0, turn, 0), 6)
               for x, turn in ((0.004, 8), (-0.004, -8))]
    return Model([
        block((0.11, 0.045, 0.16), (0, 0, 0), '#3F4A3A', 0.012, pattern=1),
        block((0.114, 0.012, 0.11), (0, 0.026, -0.01), '#566349', 0.005),
        block((0.02, 0.014, 0.02), (0, 0.032, 0.04), '#23272B', 0.003), jaw, *handles
    ])


def template(folder, model, mesh_only):
    """The body with its parts below it."""

    def shown(name, at=None, children=None):
        # The dot of a sight is seen by who aims.
        hidden = name == 'SightReticle' and not mesh_only
        item = {'name': name, 'active': False if hidden else None, 'position': at,
                'MeshFilter': {'_mesh': folder + name}}
        if not mesh_only:
            item['MeshRenderer'] = {'_materials': ['Weapons/Material']}
        if children:
            item['children'] = children
        return item

    children = [shown(part, place) for part, (place, _) in model.parts.items()]
    if not mesh_only:
        children += [{'name': point, **item} for point, item in model.points.items()]
    return shown('Body', None, children)


# Where a sight with a dot is mounted: z, and the height of what it stands on.
RAILS = {'AKR12': (0.03, 0.117), 'FAMAS': (0.03, 0.156), 'MP7': (0.02, 0.102), 'P90': (0.05, 0.128)}


def counter():
    """A small display for the kills made with a skin. Its last digit is on the right."""
    digits = '0123456789'
    textures.write('Textures/Weapons/Digits', [sum(rows, []) for rows in zip(*(digit_picture(d) for d in digits))])
    files.write('Weapons/DigitsMaterial', {
        'Material': {'shader': 'Shaders/Standard', 'features': ['PAINTED'], 'texture': 'Textures/Weapons/Digits'}
    })
    # At first each shows its own number, so that the way from one digit to the next can be told.
    files.write('Inventory/StatTrackDisplay', {'PictureMesh': {'pictures': [{
        'position': (0.0065 * (i - 2.5), 0, -0.0012), 'size': (0.0065, 0.0105), 'from': (i / 10, 0), 'to': ((i + 1) / 10, 1)
    } for i in range(6)]}})
    files.write('Inventory/StatTrackBody', {'ShapedMesh': {'parts': [
        block((0.046, 0.015, 0.002), (0, 0, 0), '#2A2E33', 0.0008), block((0.003, 0.003, 0.002), (0.0215, 0, -0.0006), '#FF8A2B')
    ]}})
    files.write('Inventory/StatTrackCounter', {
        'StatTrackController': {'_displayMeshFilter': 'Display'}, 'MeshFilter': {'_mesh': 'Inventory/StatTrackBody'},
        'MeshRenderer': {'_materials': ['Weapons/PlainMaterial'], '_castsShadows': False},
        'children': [{
            'name': 'Display', 'MeshFilter': {'_mesh': 'Inventory/StatTrackDisplay'},
            'MeshRenderer': {'_materials': ['Weapons/DigitsMaterial'], '_castsShadows': False}
        }]
    })


# Which of its seven bars a digit lights: top, upper left, upper right, middle, lower left, lower right, bottom.
BARS = {'0': 'abcefg', '1': 'cf', '2': 'acdeg', '3': 'acdfg', '4': 'bcdf', '5': 'abdfg', '6': 'abdefg', '7': 'acf',
        '8': 'abcdefg', '9': 'abcdfg'}


def digit_picture(digit, width=20, height=32):
    places = {'a': (5, 4, 15, 4), 'b': (4, 5, 4, 15), 'c': (16, 5, 16, 15), 'd': (5, 16, 15, 16), 'e': (4, 17, 4, 27),
              'f': (16, 17, 16, 27), 'g': (5, 28, 15, 28)}

    def pixel(x, y):
        for bar, (x0, y0, x1, y1) in places.items():
            if x0 - 1.5 <= x <= x1 + 1.5 and y0 - 1.5 <= y <= y1 + 1.5:
                return (1.0, 0.62, 0.22) if bar in BARS[digit] else (0.15, 0.13, 0.12)
        return (0.09, 0.09, 0.10)

    return [[pixel(x, y) for x in range(width)] for y in range(height)]


def build():
    counter()
    files.write('Weapons/StickerMesh', {'PictureMesh': {'pictures': [{}]}})
    files.write('Weapons/Material', {'Material': {'shader': 'Shaders/Standard', 'features': ['SHINY']}})
    files.write('Weapons/PlainMaterial', {'Material': {'shader': 'Shaders/Standard'}})
    # How they lie in the level.
    files.write('Parameters/DroppedWeapon', {'PhysicsMaterial': {'_friction': 0.7, '_bounciness': 0.2}})
    files.write('Parameters/WeaponDropParameters',
                {'WeaponDropParameters': {'_material': 'Parameters/DroppedWeapon',
                                          '_dropCollisionEvent': 'event:/Game/Weapons/Drop',
                                          '_takeEvent': 'event:/Game/Weapons/Take'}})
    for item in ITEMS:
        model = MODELS[item]()
        if item in RAILS:
            reflex(model, *RAILS[item], arsenal.COLLIMATORS[item])
        path = 'Weapons/%s/%s_' % (item, item)
        folder = path + 'Model/'
        files.write(folder + 'Body', {'ShapedMesh': {'parts': model.body}})
        for part, (_, shapes) in model.parts.items():
            files.write(folder + part, {'ShapedMesh': {'parts': shapes}})
        pieces = [{'mesh': folder + 'Body'}] + [{'mesh': folder + part, 'position': place}
                                                for part, (place, _) in model.parts.items()]
        files.write(folder + 'Combined', {'ShapedMesh': {'pieces': pieces, 'level': 1}})
        # The two finer kinds shine.
        for i, suffix in enumerate(files.QUALITIES):
            files.write(path + suffix,
                        {'WeaponMaterial': {'_mainMaterial': 'Weapons/Material' if i < 2 else 'Weapons/PlainMaterial'}})
        # The level of detail group takes the body's place for the whole. The other parts work in a hand only.
        sounds = 'Gun' if ITEMS[item][1] in GUNS else {'Knife': 'Knife', 'Grenade': 'Grenade'}.get(ITEMS[item][1], 'Weapon')
        whole = {
            'WeaponLodGroup': {}, 'WeaponMap': {}, 'WeaponMaterialController': {}, 'WeaponAnimationEventController': {},
            'WeaponAnimationController': {}, sounds + 'SoundController': {}, 'WeaponStatTrackController': {},
            'WeaponStickerController': {}, **model.components,
            'children': [{**template(folder, model, False), 'position': arm_clips.GRIP}]
        }
        files.write(path + 'Model', whole)
        for i, (part, place, size) in enumerate(model.stickers):
            files.write('%sSticker%d%s' % (folder, i + 1, '_' + part if part else ''), {
                'position': place, 'angles': (0, 90, 0), 'scale': (size, size, 1),
                'MeshFilter': {'_mesh': 'Weapons/StickerMesh'},
                'MeshRenderer': {'_materials': ['Weapons/PlainMaterial'], '_castsShadows': False}
            })
        for layer in (0, 1):
            files.write(folder + 'L%d_LOD0' % layer, template(folder, model, True))
            files.write(folder + 'L%d_LOD0_C' % layer, {'MeshFilter': {'_mesh': folder + 'Combined'}})


if __name__ == '__main__':
    build()
