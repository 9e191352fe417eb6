"""What is heard of each weapon. The events are in the sound banks, one for the holder and one for everybody else."""
import arsenal
import files
from items import ITEMS
from sounds import GUNS as GUN_SOUNDS


def pair(name, folder='Weapons'):
    return ['event:/Game/%s/%s%s' % (folder, view, name) for view in ('Fps', 'Tps')]


# By way of holding: the sounds of taking it in hand, and of the moments of its clips (weapon_clips.py).
MAGAZINE = {
    'MagazineOut': 'MagazineOut', 'MagazineIn': 'MagazineIn', 'MagazineThrow': 'MagazineThrow', 'GunLock1': 'BoltBack',
    'GunLock2': 'BoltForward'
}
HANDLING = {
    'Pistol': ('DeployGun', MAGAZINE),
    'Smg': ('DeployGun', MAGAZINE),
    'Rifle': ('DeployGun', MAGAZINE),
    'Sniper': ('DeployGun', {**MAGAZINE, 'GunLock3': 'BoltTurn'}),
    'Shotgun': ('DeployGun', {'MagazineIn': 'ShellIn'}),
    'Knife': ('DeployBlade', {'Hit1': 'KnifeSwing', 'Hit2': 'KnifeSwingHeavy'}),
    'Grenade': ('DeploySoft', {'GunLock1': 'Pin', 'GunLock2': 'Throw'}),
    'Bomb': ('DeploySoft', {'GunLock1': 'Key', 'GunLock2': 'Wire'}),
    'Kit': (None, {'GunLock1': 'Wire'})
}


def common(item):
    kind = ITEMS[item][1]
    deploy, events = HANDLING[kind]
    own = 'Weapons/' + GUN_SOUNDS[item]['made'] if item in GUN_SOUNDS else 'Weapons'
    fps, tps = pair(deploy, own) if deploy else (None, None)
    # What is done to the bomb belongs to its mode, whose sounds stand together.
    folder = 'Bomb' if kind in ('Bomb', 'Kit') else own
    return {
        '_eventSounds': [{'_eventType': event, '_fpsSoundEvent': pair(name, folder)[0], '_tpsSoundEvent': pair(name, folder)[1]}
                         for event, name in events.items()],
        '_fpsDeploySoundEvent': fps, '_tpsDeploySoundEvent': tps
    }


def gun(item):
    fps, tps = pair('Shot', 'Weapons/' + item)
    scope = pair('Scope') if item in arsenal.SCOPES else (None, None)
    return {
        '_fpsShotEvent': fps, '_tpsShotEvent': tps, '_fpsScopeEvent': scope[0], '_tpsScopeEvent': scope[1],
        '_isFpsSingleShot': True
    }


def grenade(item):
    explosions = {'GrenadeHE': 'Explosion', 'GrenadeSmoke': 'Smoke', 'GrenadeFlash': 'Flash', 'GrenadeSnowball': 'Snow'}
    drop, rolling = pair('Drop', 'Grenades'), pair('Rolling', 'Grenades')
    fields = {
        '_explosionSoundEvent': 'event:/Game/Grenades/' + explosions[item], '_fpsDropSoundEvent': drop[0],
        '_tpsDropSoundEvent': drop[1], '_fpsRollingSoundEvent': rolling[0], '_tpsRollingSoundEvent': rolling[1]
    }
    if item == 'GrenadeHE':
        fields.update({'_earRingingType': 'EarRinging', '_earRingingDistance': 5})
    if item == 'GrenadeFlash':
        fields.update({
            '_earRingingType': 'DurableEarRinging', '_earRingingDistance': 12,
            '_earRingingDurationCurve': [[0, 4.5], [0.4, 3], [1, 0.6]]
        })
    return fields


BOMB = {
    '_beepSoundEvent': 'event:/Game/Bomb/Beep', '_defusedEvent': 'event:/Game/Bomb/Defused',
    '_detonatedEvent': 'event:/Game/Bomb/Detonated', 'FinalElementIndex': 9
}


def sounds(item):
    kind = ITEMS[item][1]
    if item in arsenal.GUNS:
        return {'GunSoundParameters': {**common(item), **gun(item)}}
    if kind == 'Grenade':
        return {'GrenadeSoundParameters': {**common(item), **grenade(item)}}
    if kind == 'Bomb':
        return {'BombSoundParameters': {**common(item), **BOMB}}
    return {'KnifeSoundParameters' if kind == 'Knife' else 'WeaponSoundParameters': common(item)}


def build():
    for item in ITEMS:
        files.write('Weapons/%s/%s_Sound' % (item, item), sounds(item))


if __name__ == '__main__':
    build()
