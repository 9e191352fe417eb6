#include "player/player_material_controller.h"

#include "core/world/component_extensions.h"
#include "core/world/skinned_mesh_lod_group.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "matchdata/player_properties.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "player/replication/network_controller.h"

namespace game {

void PlayerMaterialController::OnPreInitialize() {
    Controller::OnPreInitialize();
    SetEnabled(false);
    playerController = GetRequiredComponent<PlayerController>(*this);
    networkController = GetRequiredComponent<NetworkController>(*this);
}

void PlayerMaterialController::PrepareCharacterBipedMap(const Ref<BipedMap>& character) {
    Controller::PrepareCharacterBipedMap(character);
    normalMaterial = playerController->CharacterMeshLodGroup()->GetSkinnedMeshRenderer()->SharedMaterial();
    untouchableMaterial =
        PlayerManager::Instance()->GetUntouchableMaterial(normalMaterial, _referenceUntouchableMaterial);
}

void PlayerMaterialController::OnInitialize(Team team) {
    Controller::OnInitialize(team);
    SetEnabled(false);
}

void PlayerMaterialController::OnPostInitialize() {
    Controller::OnPostInitialize();
    if (!IsUntouchable()) return;
    SetEnabled(true);
    SetMaterial(untouchableMaterial);
}

void PlayerMaterialController::OnReturnToPool() {
    Controller::OnReturnToPool();
    SetMaterial(normalMaterial);
    SetEnabled(false);
}

void PlayerMaterialController::OnFrame() {
    if (playerController->ViewMode() != ViewMode::FPS && IsUntouchable()) return;
    SetMaterial(normalMaterial);
    SetEnabled(false);
}

bool PlayerMaterialController::IsUntouchable() const {
    return PlayerProperties::IsUntouchable(playerController->Player(), networkController->ServerTime());
}

void PlayerMaterialController::SetMaterial(const Ref<Material>& material) {
    for (const Ref<SkinnedMeshRenderer>& renderer :
         playerController->CharacterMeshLodGroup()->SkinnedMeshRenderers())
        renderer->SetSharedMaterial(material);
}

void PlayerMaterialController::VisitFields(FieldVisitor& visit) {
    Controller::VisitFields(visit);
    visit(FIELD(_referenceUntouchableMaterial));
}

REGISTER_CLASS(PlayerMaterialController);

}  // namespace game
