#include "match/seasonal/santa_player_controller.h"

#include "core/log/tagged_logger.h"
#include "core/world/skinned_mesh_lod_group.h"
#include "engine/physics/capsule_collider.h"
#include "engine/physics/character_mover.h"
#include "engine/render/mesh_renderer.h"
#include "match/seasonal/santa_clause_manager.h"
#include "match/seasonal/santa_clause_manager_settings.h"
#include "player/player_controller.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_lod_group.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(SantaPlayerController);

// --- lives ---

void SantaPlayerController::OnPreInitialize() {
    Controller::OnPreInitialize();
    playerController = GetRequiredComponent<PlayerController>(*this);
    const Ref<CharacterMover> mover = GetRequiredComponent<CharacterMover>(*this);
    weaponryController = GetRequiredComponent<WeaponryController>(*this);
    grenadeCollider =
        Object::MakeWith<CapsuleCollider>("GrenadeCollisionCollider", Ref<Object>(&GetObject()));
    grenadeCollider->GetObject().SetLayer(Layers::ExtraBody);
    grenadeCollider->SetRadius(mover->Radius());
    grenadeCollider->SetHeight(mover->Height());
    grenadeCollider->SetCentre(mover->Centre());
    grenadeCollider->SetEnabled(false);
}

void SantaPlayerController::OnInitialize(Team team) {
    Controller::OnInitialize(team);
    settings = SantaClauseManager::Instance()->Settings();
    if (!hat) hat = settings->HatModel()->Clone(Ref<Object>(&GetObject()));
    AttachHatToHead();
    hatRenderer = GetRequiredComponent<MeshRenderer>(*hat);
    hat->SetActive(team == Team::Tr);
    grenadeCollider->SetEnabled(team == Team::Ct);
}

void SantaPlayerController::OnReturnToPool() {
    Controller::OnReturnToPool();
    hat->SetActive(false);
}

// --- the hat ---

void SantaPlayerController::OnBipedMapSet(const Ref<BipedMap>& map) {
    Controller::OnBipedMapSet(map);
    if (IsInitialized()) AttachHatToHead();
}

void SantaPlayerController::AttachHatToHead() {
    hat->SetParent(GetBipedMap()->Head);
    hat->SetLocalPosition(settings->HeadOffset());
    hat->SetLocalAngles(settings->HeadRotation());
}

void SantaPlayerController::OnUpdate() {
    if (!hat->IsActiveSelf()) return;
    const bool isBodyShown = playerController->MeshLodGroup()->Enabled();
    if (hatRenderer->IsEnabled() != isBodyShown) hatRenderer->SetEnabled(isBodyShown);
}

void SantaPlayerController::OnOcclusionBecameVisible() {
    hat->SetActive(GetTeam() == Team::Tr);
}

void SantaPlayerController::OnOcclusionBecameInvisible() {
    hat->SetActive(false);
}

const Object& SantaPlayerController::HatPlace() const {
    const bool isShown = hat->IsActive() && hatRenderer->IsEnabled();
    return isShown ? *hat : *playerController->MainCameraHolder();
}

// --- the snowball ---

void SantaPlayerController::OnLateUpdate() {
    Controller::OnLateUpdate();
    if (!IsInitialized() || !hat->IsActiveSelf()) return;
    try {
        HoldSnowball();
    } catch (const std::exception& failure) {
        LoggerOf<SantaPlayerController>().Error(failure);
    }
}

void SantaPlayerController::HoldSnowball() {
    const Ref<WeaponController>& weapon = weaponryController->CurrentWeapon();
    if (!weapon || weapon->WeaponParameters()->Id() != WeaponId::GrenadeSnowball || !IsFpsViewMode()) return;
    const BipedMap& rig = *GetBipedMap();
    const Ref<Object> fingers[] = {rig.RFinger0, rig.RFinger1, rig.RFinger2, rig.RFinger3, rig.RFinger4};
    const auto angles = settings->FingerFixes();
    for (size_t i = 0; i < angles.size(); ++i) fingers[i]->SetLocalAngles(angles[i]);
    weapon->LodGroup()->GetObject().SetLocalPosition(settings->SnowBallFix());
}

}  // namespace game
