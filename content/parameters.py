"""The settings of what all grenades and levels share: their effects, the bomb, sounds of places."""
import files
from items import ITEMS


def details(high, medium, low, least):
    """How many at once, by the video settings."""
    return {'_highDetailCount': high, '_mediumDetailCount': medium, '_lowDetailCount': low, '_veryLowDetailCount': least}


def grenade_effect(item):
    """What is seen where a grenade goes off, and by whoever is near."""
    trail = {
        'GrenadeHE': '#F0B040', 'GrenadeSmoke': '#D0D4D8', 'GrenadeFlash': '#9FD0F0', 'GrenadeSnowball': '#FFFFFF'
    }[item]
    fields = {
        '_trailGradient': [[0, trail + 'A0'], [1, trail + '00']], '_material': 'Effects/GlowMaterial',
        '_decalCastDistance': 0.3
    }
    if item == 'GrenadeHE':
        fields.update({
            '_particles': '/Effects/Explosion', '_particleDuration': 3, '_particlesPoolSize': 4,
            '_decals': ['Effects/Marks/Burn0', 'Effects/Marks/Burn1'], '_decalSize': (3.8, 3.8), '_radius': 9,
            '_effectPoolSize': 2, '_enableOnlyInRadius': True, '_damageEffect': {
                '_enabled': True, '_texture': 'Textures/Effects/BlastScreen',
                '_distanceCurve': [[0, 0.95], [0.5, 0.5], [1, 0]], '_duration': 1.4
            }
        })
    elif item == 'GrenadeFlash':
        # Who looks away sees again sooner.
        seen = [(50, 3.6, 0.45), (90, 2.4, 0.3), (180, 1.0, 0.1)]
        fields.update({
            '_particles': '/Effects/Flashbang', '_particleDuration': 1, '_particlesPoolSize': 4, '_radius': 20,
            '_effectPoolSize': 2, '_enableOnlyInRadius': True, '_flashbangEffect': {
                '_enabled': True, '_texture': 'Textures/Effects/FlashScreen', '_curvesByAngle': [{
                    '_angle': angle, '_curve': [[0, 1], [full, 1], [1, 0]], '_duration': seconds
                } for angle, seconds, full in seen], '_distanceMultiplierCurve': [[0, 1], [0.5, 0.95], [1, 0.35]],
                '_screenShotMultiplier': 1
            }
        })
    elif item == 'GrenadeSmoke':
        fields.update({
            '_particles': '/Effects/Smoke', '_particleDuration': 14, '_particlesPoolSize': 4, '_radius': 4.2,
            '_effectPoolSize': 4, '_isRubberPool': True, '_smokeEffect': {
                '_enabled': True, '_texture': 'Textures/Effects/SmokeScreen', '_curve': [[0, 0.97], [0.7, 0.9], [1, 0]],
                '_radiusMultiplier': [[0, 0.2], [0.08, 0.9], [0.85, 1], [1, 0.1]],
                '_dynamicOcclusionMultiplier': [[0, 0], [0.1, 1], [0.85, 1], [1, 0]], '_duration': 17
            }
        })
    else:
        fields.update({
            '_particles': '/Effects/SnowBurst', '_particleDuration': 1, '_particlesPoolSize': 6,
            '_particleAdaptiveRotation': True
        })
    return fields


def flying_grenade():
    """Its model is put into this body."""
    files.write('Effects/Rubber', {'PhysicsMaterial': {'_friction': 0.5, '_bounciness': 0.42}})
    files.write('Effects/FlyingGrenade', {
        'layer': 28, 'RigidBody': {'_drag': 0.05, '_angularDrag': 2, '_continuous': True},
        'SphereCollider': {'_radius': 0.055, '_material': 'Effects/Rubber'},
        'TrailRenderer': {'_materials': ['Effects/GlowMaterial'], '_width': 0.04, '_seconds': 0.45, '_castsShadows': False}
    })


AMBIENCE = ('Birds', 'Pigeon', 'GarbageFlies', 'RoomRadio', 'Clock', 'Building', 'LevelSandstone', 'LevelDefault')


def build():
    flying_grenade()
    for item, (_, kind) in ITEMS.items():
        if kind == 'Grenade':
            files.write('Weapons/%s/%s_Effect' % (item, item), {'GrenadeEffectParameters': grenade_effect(item)})
    files.write('Settings/GrenadeManagerSettings', {
        'GrenadeManagerSettings': {
            '_poolSize': 4, '_animatorController': 'Animations/Grenade/Flight', '_prefab': '/Effects/FlyingGrenade',
            '_decalsParameters': {'_decalsMaterial': 'Effects/DecalMaterial', '_effectDetails': details(20, 14, 8, 4)},
            '_earRingingEvent': 'event:/Game/Grenades/EarRinging',
            '_durableEarRingingEvent': 'event:/Game/Grenades/DurableEarRinging'
        }
    })
    # Beeps come faster the nearer the end is.
    beeps = [(40, 1.0), (30, 0.85), (22, 0.7), (16, 0.55), (11, 0.42), (7.5, 0.32), (5, 0.24), (3, 0.17), (1.8, 0.12)]
    files.write('Weapons/Bomb/Bomb_Extended', {
        'BombExtendedParameters': {
            '_explosionParticle': '/Effects/BombExplosion', '_bombOffset': (0, 0.04, 0),
            '_beepSteps': [{'_time': time, '_interval': interval} for time, interval in beeps], '_finalClipTime': 1.0,
            '_plantedIndicatorBrightness': 1.2, '_plantedIndicatorFlare': 'Effects/FlarePlanted',
            '_detonatedIndicatorFlare': 'Effects/FlareDropped', '_indicatorBrigthnes': 0.8,
            '_indicatorSignalInterval': 1.4
        }
    })

    files.write('Settings/AmbientSoundParameters', {
        'AmbientSoundParameters': {'_parameters': [{
            '_ambientType': kind, '_soundEvent': 'event:/Ambience/' + kind,
            '_exitByParameter': not kind.startswith('Level')
        } for kind in AMBIENCE]}
    })
    files.write('SceneObjects/AvatarsConfig', {'AvatarConfig': {'_emptyAvatar': 'UI/Pictures/Avatar'}})
    files.write('UI/Canvas', {'Canvas': {}})


if __name__ == '__main__':
    build()
