/*
 * Lets a key press hit the local player with a made-up report, built from the parameters of the
 * chosen weapon and sent through the player's hit controller.
 */
#include "devtools/ragdoll_testing.h"

#include "engine/widgets/input.h"
#include "player/hits/hits_message.h"
#include "player/hits/player_hit_controller.h"
#include "player/player_controller.h"
#include "player/weapons/weapon_asset_names.h"
#include "weapons/gun_parameters.h"

namespace game {

REGISTER_CLASS(RagdollTesting);

void RagdollTesting::OnFrame() {
    const Ref<PlayerController>& player = GetPlayer();
    if (!Input::WentDown(Key::T) || !player) return;
    const Ref<WeaponParameters> weapon = WeaponAssetNames::LoadWeaponParameters(_weaponId);
    // A cast to a reference throws std::bad_cast if _weaponId names a weapon that isn't a gun.
    const auto& gun = dynamic_cast<const GunParameters&>(*weapon);
    HitsMessage report;
    // Points from the cube to the player and keeps the distance as its length: a cube at x = 1 and
    // a player at x = 4 give 3.
    report.direction = player->Transform().Position() - _directionCube->Position();
    report.weaponId = _weaponId;
    // The damage is fixed, while impulse and armour penetration follow the gun.
    report.hits = {{.Impulse = float(gun.Impulse()),
                    .Damage = 1000,
                    .ArmorPenetration = gun.ArmorPenetration(),
                    .Bone = _bone}};
    player->HitController()->Hit(report, nullptr);
}

void RagdollTesting::VisitFields(FieldVisitor& visit) {
    LevelTesting::VisitFields(visit);
    visit(FIELD(_bone));
    visit(FIELD(_weaponId));
    visit(FIELD(_directionCube));
}

}  // namespace game
