#include "player/hits/player_hitbox.h"

#include "engine/physics/collider.h"
#include "matchdata/surface_type.h"
#include "player/hits/player_hitbox_configurator.h"

namespace game {

REGISTER_CLASS(PlayerHitbox);

void PlayerHitbox::Initialize(const HitboxConfig& newConfig, int layer) {
    config = newConfig;
    PlayerHitboxConfigurator::ApplyHitboxConfig(GetObject(), config, layer);
    GetObject().SetTag(SurfaceTypeTags::GetTag(SurfaceType::Character));
    collider = Find<Collider>();
    GetObject().SetLayer(Layers::PlayerHitbox);
}

void PlayerHitbox::Enable() {
    if (collider) collider->SetEnabled(true);
}

void PlayerHitbox::Disable() {
    if (collider) collider->SetEnabled(false);
}

Vector3 PlayerHitbox::GetColliderCenter() const {
    return collider->Bounds().centre;
}

}  // namespace game
