#pragma once

#include "player/controller.h"

namespace game {

class Material;
class NetworkController;
class PlayerController;

// Spawn protection: others see by a player's look that nothing can hurt them yet.
class PlayerMaterialController : public Player::Controller {
public:
    void OnPreInitialize() override;
    void PrepareCharacterBipedMap(const Ref<BipedMap>& character) override;
    void OnInitialize(Team team) override;
    void OnPostInitialize() override;
    void OnReturnToPool() override;
    // Only while they have that look.
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    bool IsUntouchable() const;
    void SetMaterial(const Ref<Material>& material);

    Ref<Material> _referenceUntouchableMaterial;
    Ref<PlayerController> playerController;
    Ref<NetworkController> networkController;
    Ref<Material> normalMaterial;
    Ref<Material> untouchableMaterial;
};

}  // namespace game
