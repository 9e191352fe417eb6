#include "player/weapons/weapon_map.h"

#include "engine/render/particle_system.h"

namespace game {

REGISTER_CLASS(WeaponMap);

void WeaponMap::FindParts() {
    for (const EnumName& part : EnumNamesOf(WeaponPartId())) {
        if (part.value == int(WeaponPartId::None)) continue;
        parts[size_t(part.value)] = GetObject().FindChild(part.name);
    }
    parts[size_t(WeaponPartId::Weapon)] = Ref<Object>(&GetObject());
    if (const Ref<Object> port = GetObject().FindChild("Shells")) shells = port->Find<ParticleSystem>();
    // The point is all that is needed of it.
    const Ref<Object> counter = std::exchange(parts[size_t(WeaponPartId::StatTrack)], nullptr);
    if (!counter) return;
    statTrackPoint = TransformTR{counter->LocalPosition(), counter->LocalAngles()};
    Object::Destroy(counter);
}

Ref<Object> WeaponMap::GetWeaponPart(WeaponPartId part) const {
    if (part == WeaponPartId::MuzzlePoint || size_t(part) >= parts.size()) return nullptr;
    return Part(part);
}

void WeaponMap::SetLayer(int layer) {
    for (const Ref<Object>& part : parts) {
        if (part && part != MuzzlePoint()) part->SetLayer(layer);
    }
    if (shells) shells->GetObject().SetLayer(layer);
}

}  // namespace game
