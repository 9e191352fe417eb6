#include "player/hits/player_hitbox_config.h"

namespace game {

REGISTER_CLASS(PlayerHitboxConfig);

void HitboxConfig::VisitFields(FieldVisitor& visit) {
    visit(FIELD(bone));
    visit(FIELD(hitboxType));
    visit(FIELD(center));
    visit(FIELD(size));
    visit(FIELD(direction));
    visit(FIELD(radius));
    visit(FIELD(height));
}

void PlayerHitboxConfig::VisitFields(FieldVisitor& visit) {
    visit(FIELD(hitboxes));
    visit(FIELD(trigger));
    visit(FIELD(layer));
}

}  // namespace game
