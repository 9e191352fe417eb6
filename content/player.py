"""How a player is put together: the template of all that hangs on one, and where they can be hit."""
import files
import ragdoll
import rig

# From the upper spine of the arms to the eyes, as the weapons' first-person cameras have it.
EYES = (-0.01, 0.27, -0.13)

# Where the first-person camera swings to when its player looks about and runs. A jump takes it up as well.
SWING = (('Rest', (0, 0, 0), (0, 0, 0)), ('Up', (0, 0.021, 0), (-2.9, 0, 0)), ('Right', (0.018, 0, 0), (0, 2.4, 0)),
         ('Down', (0, -0.013, 0), (2.2, 0, 0)), ('Left', (-0.018, 0, 0), (0, -2.4, 0)), ('Running', (0, 0, -0.012), (0, 0, 0)))


def hitboxes():
    """The shapes with which bodies fall. The two bones of the right arm stand under each other's names: that is how the
    game asks for them."""
    names = {bone: field for field, bone in rig.named().items()}
    crossed = {'RightUpperarm': 'RightForearm', 'RightForearm': 'RightUpperarm'}
    for bone, _, (shape, fields), _ in ragdoll.bodies():
        name = crossed.get(names[bone], names[bone])
        if shape == 'BoxCollider':
            yield {'bone': name, 'center': fields['_centre'], 'size': fields['_size']}
        else:
            yield {
                'bone': name, 'hitboxType': 'Capsule', 'center': fields['_centre'], 'radius': fields['_radius'],
                'height': fields['_height'] + fields['_radius'], 'direction': 1 if fields['_direction'] is None else
                fields['_direction']
            }


def feet(view):
    sound = 'event:/Game/Player/%s' % view
    return {'FootstepEvent': sound + 'Footstep', 'JumpEvent': sound + 'Jump', 'LandEvent': sound + 'Land'}


def hits(view):
    sound = 'event:/Game/Player/%s' % view
    return {'_bodyEvent': sound + 'Body', '_headshotEvent': sound + 'Head'}


def walker():
    """Finds out where players can go: a body that is a little wider than theirs, and climbs less."""
    return {'CharacterMover': {'_centre': (0, 0.92, 0), '_height': 1.8, '_radius': 0.37, '_stepHeight': 0.33}}


def player():
    return {
        'RoomView': {'_observed': ['.']},
        'CharacterMover': {'_centre': (0, 0.92, 0), '_height': 1.8, '_radius': 0.35, '_stepHeight': 0.35},
        'PlayerController': {'_mainCameraHolder': 'MainCameraHolder', '_fpsCameraHolder': 'FpsCameraHolder'},
        'NetworkController': {},
        'CharacterPlayer': {},
        'PlayerOcclusionController': {
            '_hitPoints': [(0, 1.72), (0, 1.35), (0.28, 1.3), (-0.28, 1.3), (0.18, 0.75), (-0.18, 0.75), (0.15, 0.15),
                           (-0.15, 0.15)]
        },
        'PlayerOcclusionControllerSupport': {},
        # Weight comes before the aim, which keeps the weapon on its goal, and a hit moves what is there then.
        'Footwork': {},
        # The cheek comes down to the stock.
        'AimController': {'FPSP_go': 'Eyes', 'spineDirector': 'SpineDirector', 'aimingParameters': {'headOffset': (6, 0, -9)}},
        'HitReaction': {},
        'TrunkWeight': {},
        'MovementController': {},
        'MecanimController': {'config': 'Player/PlayerMecanimConfig'},
        'WeaponryController': {},
        'ArmsAnimationController': {
            'offsetPoints': {'point': ['Swing/' + name for name, _, _ in SWING]}, 'fpsDirective': 'Eyes',
            'fpsCamera': 'FpsCameraHolder'
        },
        'PlayerHitController': {
            '_config': 'Player/PlayerHitboxConfig', 'HitAffectCurve': [[0, 1], [0.4, 0.8], [1, 0]], '_testWeapon': 'AKR'
        },
        'PlayerMaterialController': {'_referenceUntouchableMaterial': 'Characters/Untouchable'},
        'PlayerSoundController': {
            '_fpsCtFootstepSound': feet('FpsCt'), '_fpsTrFootstepSound': feet('FpsTr'), '_tpsFootstepSound': feet('Tps'),
            '_fpsBulletHitSound': hits('FpsBullet'), '_tpsBulletHitSound': hits('TpsBullet'),
            '_fpsKnifeHitSound': hits('FpsKnife'), '_tpsKnifeHitSound': hits('TpsKnife'),
            '_tpsDeathSound': 'event:/Game/Player/Death'
        },
        'children': [{
            'name': 'Eyes', 'position': (0, 1.62, 0), 'children': [{'name': 'MainCameraHolder'}, {
                'name': 'SpineDirector', 'position': [-v for v in EYES]
            }]
        }, {'name': 'FpsCameraHolder', 'position': (0, 1.62, 0)}, {
            'name': 'Swing', 'children': [{'name': name, 'position': place, 'angles': angles} for name, place, angles in SWING]
        }]
    }


def build():
    # Half there: nothing hurts them yet.
    files.write('Characters/Untouchable', {
        'Material': {'shader': 'Shaders/Standard', 'features': ['SHINY'], 'clear': True, 'tint': '#B8DCFF9C'}
    })
    files.write('Player/Player', player())
    files.write('Player/Walker', walker())
    files.write('Player/PlayerHitboxConfig', {
        'PlayerHitboxConfig': {
            'hitboxes': list(hitboxes()), 'layer': 13, 'trigger': {
                'hitboxType': 'Capsule', 'center': (0, 0.95, 0), 'radius': 0.86, 'height': 2.8, 'direction': 1
            }
        }
    })


if __name__ == '__main__':
    build()
