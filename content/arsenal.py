"""What weapons do, and what they cost: the settings of each. How they are balanced stands in the tables.

Health is 100. A rifle kills at close range within 0.2 to 0.6 seconds, with and without armour; submachine guns need a
little longer and let their holder run faster; a sniper rifle needs one hit. The master of a table is its first column."""
import math

import files
from items import ITEMS, NAMES, SIDES, WORDS


def table(text):
    """Lines of words below a line of names, by their first word. Numbers are read as such."""

    def value(word):
        try:
            return int(word) if word.lstrip('-').isdigit() else float(word)
        except ValueError:
            return word

    head, *lines = [line.split() for line in text.strip().splitlines()]
    return {line[0]: dict(zip(head[1:], map(value, line[1:]))) for line in lines}


# speed: of the carrier, 250 is as fast as with a knife. rate: shots a minute. damage: to the chest, by each pellet;
# head: times that. armour: the percentage that it doesn't hold back. far: metres at which a third of the damage is lost.
# power: for what stands in the way; wood takes 5 for each centimetre.
# climb, sway: degrees that a long burst goes up and to the sides. after: shots until then. settle: seconds back to rest.
# still, burst, run: degrees of spread of the first shot, of a long burst, and at full speed on top of that.
# reload, take: seconds.
GUNS = table('''
gun       price speed magazine spare rate damage head armour far power climb sway after settle still burst run  reload take
G22       200   240   17       68    420  23     3.6  48     22  40    2.6   1.0  6     0.35   0.35  1.9   1.0  1.9    0.45
USP       200   240   12       48    350  28     3.6  52     24  45    2.4   0.7  5     0.35   0.28  1.7   1.0  1.9    0.45
P350      300   240   13       52    410  29     3.6  62     20  45    3.2   1.2  5     0.35   0.38  2.2   1.1  1.9    0.45
Tec9      500   240   20       80    520  26     3.5  78     16  50    3.6   2.0  7     0.38   0.50  2.8   0.9  2.1    0.50
FiveSeven 500   240   20       80    430  25     3.6  84     30  60    2.4   0.8  7     0.33   0.32  1.7   1.0  1.9    0.45
Deagle    700   230   7        35    230  54     3.4  90     36  90    6.5   1.6  3     0.60   0.30  4.2   2.6  2.1    0.60
UMP45     1200  230   25       100   600  30     3.4  64     20  60    3.6   1.8  9     0.38   0.45  1.9   1.5  2.4    0.65
MP7       1500  235   30       120   780  26     3.4  62     20  55    3.2   1.6  11    0.36   0.45  1.8   1.3  2.2    0.60
MP5       1400  235   30       120   720  27     3.4  61     21  55    2.8   1.3  10    0.36   0.42  1.6   1.4  2.3    0.60
P90       2300  230   50       100   860  25     3.4  68     22  60    3.8   2.2  14    0.38   0.50  2.0   1.3  2.8    0.70
AKR       2700  215   30       90    600  36     4.0  78     60  110   7.2   3.2  10    0.45   0.22  1.7   4.0  2.4    0.75
AKR12     2900  215   30       90    650  33     3.9  75     60  105   5.6   2.6  10    0.42   0.22  1.5   3.8  2.4    0.75
M4        3000  220   30       90    690  32     3.8  72     60  100   4.8   2.0  11    0.40   0.20  1.3   3.6  2.3    0.70
M16       2700  215   30       90    560  35     3.9  75     75  105   4.4   1.5  9     0.42   0.14  1.2   4.2  2.4    0.75
FAMAS     2100  220   25       90    740  29     3.8  69     50  95    5.2   2.2  10    0.42   0.26  1.6   3.4  2.5    0.70
FnFal     2200  210   20       80    360  48     3.4  84     90  140   6.4   1.8  5     0.50   0.16  2.0   4.6  2.6    0.80
AWM       4700  200   5        25    41   130    3.0  97     300 260   5.0   0.6  1     0.60   0.02  0.4   7.0  3.0    1.00
M40       1900  225   10       40    48   105    3.0  97     120 180   4.0   0.5  1     0.55   0.03  0.4   6.0  2.7    0.90
M110      4900  205   10       40    210  82     3.0  92     150 200   4.2   1.0  3     0.50   0.04  1.2   6.5  2.8    0.90
SM1014    2000  220   7        35    200  17     1.6  72     8   30    5.0   1.4  3     0.50   3.4   4.2   0.8  0.55   0.75
FabM      1100  220   8        32    72   20     1.6  76     9   30    6.0   1.0  1     0.60   2.7   2.7   0.6  0.60   0.75
''')
# The rest fire and are aimed as their kind does.
COLLIMATORS = {'AKR12': 0.145, 'FAMAS': 0.188, 'MP7': 0.128, 'P90': 0.160}  # how high above the grip one looks through
SCOPES = ('AWM', 'M40', 'M110')
# These show no flash.
SILENCED = ('USP',)
PELLETS = {'SM1014': ((2, 0.35), (6, 1)), 'FabM': ((3, 0.35), (6, 1))}

KNIFE = dict(price=0, speed=250, take=0.45)
OTHERS = table('''
item            price speed take
GrenadeHE       300   245   0.50
GrenadeSmoke    300   245   0.50
GrenadeFlash    200   245   0.50
GrenadeSnowball 0     250   0.40
Bomb            0     240   0.60
DefuseKit       0     250   0.50
''')

# How far the aim goes up and aside over a burst. At 1 a gun has climbed as far as it does; it then sways on.
CLIMB = [[0, 0], [0.15, 0.22], [0.35, 0.55], [0.65, 0.88], [1, 1]]
SWAYS = {
    'Rifle': [[0, 0], [0.3, 0.15], [0.6, -0.45], [1, 0.35], [1.5, 1], [2, 0.2], [2.5, -0.8], [3, 0.1]],
    'Smg': [[0, 0], [0.4, -0.3], [0.9, 0.5], [1.4, -0.8], [2, 0.7], [2.6, -0.6], [3.2, 0.5], [4, 0]],
    'Pistol': [[0, 0], [0.4, 0.3], [0.8, -0.4], [1.2, 0.6], [1.8, -0.6], [2.4, 0.6]],
}


def durations(item):
    """Seconds that the hands take for an action, where that isn't the same for all of a kind."""
    kind = ITEMS[item][1]
    row = GUNS.get(item) or OTHERS.get(item) or KNIFE
    found = {'Take': row['take']}
    if item in GUNS:
        found['Reload'] = row['reload']
    if kind == 'Sniper':
        # The bolt is worked in time for the next shot.
        found['Shoot'] = min(60 / row['rate'], 1.3)
    if item == 'FabM':
        # So is its slide.
        found['Shoot'] = 0.6
    return found


def common(item, price, speed, **_):
    """What every item has."""
    kind = ITEMS[item][1]
    path = 'Weapons/%s/%s' % (item, item)
    return {
        '_id': item, '_displayName': 'Weapons/' + item if item in WORDS else NAMES.get(item, item),
        '_cost': price, '_movementRate': speed,
        '_sprites': {'_icon': path + '_Icon', '_line': path + '_Line'}, '_dropBoxCollider': kind in ('Bomb', 'Kit'),
        '_inspectable': kind != 'Kit', '_inspectableBonus': kind == 'Knife' or item == 'Deagle' or None,
        '_weaponTeam': SIDES.get(item)
    }


def slowing(least, most, seconds):
    return {'_minHitAffect': least, '_maxHitAffect': most, '_hitDuration': seconds, '_hitAffectDuration': 0.5}


def damage(chest, head, far):
    """`far` is where a third is lost; the client counts in hundreds of metres."""
    return {
        '_headDamage': round(chest * head), '_chestAndArmsDamage': chest, '_stomachDamage': round(chest * 1.2),
        '_legsDamage': round(chest * 0.75),
        '_distanceDamageMult': [[0, 1], [far * 0.004, 0.98], [far * 0.01, 0.67], [far * 0.025, 0.4]]
    }


def recoil(kind, row):
    interval = 60 / row['rate']
    sway = SWAYS.get(kind, SWAYS['Rifle'])
    return {
        'horizontalRange': row['sway'], 'verticalRange': row['climb'], 'xAxisDeviation': CLIMB, 'yAxisDeviation': sway,
        'recoilAccelerationCurve': [[0, 0], [0.5, 0.8], [1, 1]], 'fallbackDurationCurve': [[0, 0.5], [1, 1]],
        'maxFallbackDuration': row['settle'],
        'relativeDispertionCurve': [[0, row['still']], [1, row['burst']]],
        # As far as the pattern can ask for in one shot.
        'maxApproachSpeed': 2 * math.hypot(row['climb'], row['sway']) / row['after'] + 0.3,
        'recoilAccelDuration': min(interval * 0.95, 0.1), 'recoilAccelStep': 1 / row['after'],
        'progressFallbackCurve': [[0, 1], [0.3, 0.7], [0.7, 0.15], [1, 0]]
    }


def sight(item):
    """The eye comes up to the sight's glass. Hands have the irons of each gun before the eye already."""
    high = COLLIMATORS[item] - 0.122
    near = {'pos': (0, high, 0.05)}
    # From further back.
    near_classic = {'pos': (0, high, 0.12)}
    smooth = [[0, 0, 0, 0], [1, 1, 0, 0]]
    return {
        '_aimingStartDuration': 0.22, '_aimingEndDuration': 0.18, '_cameraNrearedTR': near,
        '_cameraNrearedTRClassic': near_classic, '_cameraTRNearingCurve': smooth, '_cameraFOVNearingCurve': smooth,
        '_defaultFOV': 45, '_aimingFOV': 33,
        # The frame stays in view; only the glass makes way for the dot.
        '_sightDisbleNT': 2, '_sightEnableNT': 0.5, '_sightLenseDisbleNT': 0.7, '_sightLenseEnableNT': 0.5,
        '_shakeAnimationSpeedCurve': [[0, 0.25], [2, 0.9], [5, 1.6]], '_shakeAnimationMultCurve': [[0, 0.06], [5, 0.5]],
        '_xAxisShakeAnimationCurve': [[0, 0], [0.25, 1], [0.75, -1], [1, 0]],
        '_yAxisShakeAnimationCurve': [[0, 0], [0.125, 0.6], [0.375, -0.6], [0.625, 0.6], [0.875, -0.6], [1, 0]],
        '_rotationDeviationCurve': [[0, 0], [0.5, 0.4], [2, 0.8]],
        '_xAxisShotAnimationCurve': [[0, 0], [0.04, 0.12], [0.2, 0]],
        '_yAxisShotAnimationCurve': [[0, 0], [0.04, 0.12], [0.2, 0]],
        '_zAxisShotAnimationCurve': [[0, 0], [0.04, -1.1], [0.22, 0]], '_transitionDuration': 0.05
    }


def gun(item):
    row, kind = GUNS[item], ITEMS[item][1]
    aims = item in COLLIMATORS or item in SCOPES
    trace = 'HeavyPistol' if item == 'Deagle' else 'SniperRifle' if item in SCOPES else kind
    single = kind == 'Shotgun'
    fields = {
        **common(item, **row), '_hitDelayParameters': slowing(0.25, 0.45, 0.35),
        '_sightType': 'CollimatorSight' if item in COLLIMATORS else 'SniperScope' if item in SCOPES else None,
        '_bulletTraceType': 'Pistol' if single else trace,
        '_scopeAimSensitivityMult': 0.7 if item in COLLIMATORS else 0.35 if item in SCOPES else None,
        '_ammunition': {'_magazineCapacity': row['magazine'], '_capacity': row['spare']},
        '_damage': damage(row['damage'], row['head'], row['far']), '_fireRate': row['rate'],
        # 100 would be a gun that doesn't move.
        '_recoilControl': round(100 - 6 * (row['climb'] + row['sway'])), '_recoilParameters': recoil(kind, row),
        '_accuracyAdditiveCurve': [[0, 0], [1.5, row['run'] * 0.12], [4.8, row['run']]],
        # From the hip a scoped rifle hits by luck.
        '_additiveNoAimDispertionCurve': [[0, 0.4 if item in COLLIMATORS else 4.5], [4.8, row['run'] + 1]] if aims else None,
        '_recoilMultOnCrouch': 0.8, '_accuracyMultOnCrouch': 0.7, '_recoilAimMult': 0.75, '_accuracyAimMult': 0.6,
        '_recoilAimMultOnCrouch': 0.6, '_accuracyAimMultOnCrouch': 0.45,
        # Where the first shot still hits a head.
        '_accurateRange': min(round(0.13 / math.tan(math.radians(row['still']))), 150),
        '_gunSightViewParameters': sight(item) if item in COLLIMATORS else None, '_armorPenetration': row['armour'],
        '_penetrationPower': row['power'], '_takeDuration': row['take'], '_preReloadTime': 0.12,
        '_impulse': round(row['damage'] * (6 if single else 1.6)),
        '_muzzleFlashType': 'None' if item in SILENCED else 'SniperType1' if kind not in ('Pistol', 'Smg') else None
    }
    if single:
        # A cartridge is in when the hand reaches the gun.
        length, start, inside = row['reload'], INSERT_FROM, INSERTED
        fields.update({
            '_reloadType': 'SingleRound', '_ammunitionType': 'ShotgunShell', '_shotgunShellParameters': {
                'ShotDispertionCircles': [{'Sectors': n, 'RadiusRatio': r} for n, r in PELLETS[item]]
            }, '_reloadStartOffset': length * start, '_roundInsertDuration': length * (1 - start),
            '_roundInsertOffset': -length * (1 - inside)
        })
    else:
        fields.update({'_reloadDuration': row['reload'], '_magazineInsertTime': row['reload'] * MAGAZINE_IN})
    return {'GunParameters': fields}


# Parts of a reload: the magazine is in; with single cartridges, each is in, and the next one begins.
MAGAZINE_IN, INSERTED, INSERT_FROM = 0.6, 0.68, 0.2


def knife(item):
    # Around the middle of the screen, in parts of its height.
    near = [(0, 0, 1.9)] + [(0.07 * math.cos(a), 0.07 * math.sin(a), 1.8) for a in corners(6)]
    wide = [(0.18 * math.cos(a), 0.14 * math.sin(a), 1.6) for a in corners(8)]
    grid = sorted(((x / 4, y / 4) for x in range(-4, 5) for y in range(-4, 5)), key=lambda p: p[0]**2 + p[1]**2)
    return {
        'KnifeParameters': {
            **common(item, **KNIFE), '_hitDelayParameters': slowing(0.3, 0.5, 0.4), '_hitInterval': 0.5,
            '_takeDuration': KNIFE['take'], '_hitImpulse': 45, '_hitRadius': 2, '_armorPenetration': 85,
            '_damage': {
                '_headDamage': 60, '_chestAndArmsDamage': 40, '_stomachDamage': 45, '_legsDamage': 34
            }, '_backDamage': 180, '_hitParameters': {
                'TriggerRayPoints': near + wide, 'HitAreaHeight': 0.28, 'HitAreaWidth': 0.36, 'RayGrid': grid,
                'GridRelativeHeight': 0.24, 'GridRelativeWidth': 0.24, 'GridHeightLineCount': 9,
                'GridWidthLineCount': 9
            }
        }
    }


def corners(count):
    return [2 * math.pi * i / count for i in range(count)]


# detonation: what ends the flight before its time, and that time.
GRENADES = table('''
item            detonation time damage radius armour
GrenadeHE       ByTimer    1.8  98     7.5    62
GrenadeSmoke    AfterStoping 5  0      5.5    0
GrenadeFlash    ByTimer    1.6  0      20     0
GrenadeSnowball OneHit     6    62     1.6    80
''')


def throw(force, up):
    """A force of 50 is a speed of one metre a second."""
    return {
        'Offset': (0, 0.05, 0), 'UpVectorLength': up, 'ThrowForce': force, 'AdditionalForcePerMovementVelocity': 25,
        'AdditionalForceLimit': 130
    }


def grenade(item):
    row, snow = GRENADES[item], item == 'GrenadeSnowball'
    return {
        'GrenadeParameters': {
            **common(item, **OTHERS[item]), '_hitDelayParameters': slowing(0.3, 0.3, 0.4),
            '_takeDuration': OTHERS[item]['take'], '_throwDuration': 0.55, '_nearThrowDuration': 0.25, '_throwByTap': snow,
            '_nearThrowParameters': throw(380, 0.35), '_farThrowParameters': throw(1100, 0.05) if snow else throw(900, 0.22),
            '_detonationType': row['detonation'], '_detonationDuration': row['time'], '_damageRadius': row['radius'],
            '_damage': row['damage'], '_penetrationPower': 60, '_armorPenetration': row['armour'],
            '_impulse': row['damage'] * 3,
            '_damageCurve': [[0, 1], [0.25, 0.9], [0.6, 0.42], [1, 0.05]],
            # Smoke lies in its cloud until that is gone.
            '_backToPoolDelay': 16 if item == 'GrenadeSmoke' else None, '_unlimited': snow
        }
    }


# Seconds. The hands plant as long as the bomb takes.
PLANTING, DEFUSING, DETONATION = 3.0, 7.0, 40


def bomb(item):
    return {
        'BombParameters': {
            **common(item, **OTHERS[item]), '_plantDuration': PLANTING, '_detonationDuration': DETONATION,
            '_damageRadius': 24, '_damage': 320, '_takeDuration': OTHERS[item]['take'],
            '_damageCurve': [[0, 1], [0.3, 0.75], [0.65, 0.28], [1, 0.04]],
            '_armorPenetrationCurve': [[0, 0.9], [1, 0.6]], '_impulse': 500,
            '_spine2Offset': {'pos': (0.23, 0.03, -0.2), 'rot': (-90, 0, 0)}
        }
    }


def kit(item):
    return {'DefuseKitParameters': {**common(item, **OTHERS[item]), '_defuseDistance': 2.2, '_defuseDuration': DEFUSING}}


def settings(item):
    kind = ITEMS[item][1]
    return {'Knife': knife, 'Grenade': grenade, 'Bomb': bomb, 'Kit': kit}.get(kind, gun)(item)


def build():
    for item in ITEMS:
        files.write('Weapons/%s/%s' % (item, item), settings(item))


if __name__ == '__main__':
    build()
