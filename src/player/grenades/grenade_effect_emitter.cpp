#include "player/grenades/grenade_effect_emitter.h"

#include <algorithm>

#include "engine/widgets/rect_placement.h"
#include "player/camera/player_main_camera.h"
#include "player/grenades/damage_effect_controller.h"
#include "player/grenades/flashbang_effect_controller.h"
#include "player/grenades/smoke_effect_controller.h"
#include "player/weapons/weapon_asset_names.h"
#include "ui/canvas_utils.h"
#include "weapons/grenade_parameters.h"

namespace game {

static Ref<Object> CreateContainer(const char* name) {
    const Ref<Object> container = Object::Make(name, Ref<Object>(&CanvasUtils::GetMainCanvas()->GetObject()));
    RectPlacement::Of(*container).FillParent();
    return container;
}

void GrenadeEffectEmitter::Init(const std::vector<Ref<GrenadeParameters>>& grenades) {
    kinds.clear();
    firstContainer = CreateContainer("GrenadeEffectsFirst");
    firstContainer->SetAsFirstSibling();
    lastContainer = CreateContainer("GrenadeEffectsLast");
    for (const Ref<GrenadeParameters>& grenade : grenades) {
        const WeaponId id = grenade->Id();
        const auto parameters = WeaponAssetNames::LoadEffect<GrenadeEffectParameters>(id);
        if (!parameters->FlashbangEffect().Enabled() && !parameters->SmokeEffect().Enabled() &&
            !parameters->DamageEffect().Enabled()) {
            continue;
        }
        Kind& kind = kinds[id];
        kind.parameters = parameters;
        for (int i = 0; i < parameters->EffectPoolSize(); ++i) kind.idle.push_back(CreateEffect(id, kind));
    }
}

Ref<GrenadeEffectController> GrenadeEffectEmitter::CreateEffect(WeaponId weaponId, const Kind& kind) {
    Ref<GrenadeEffectController> controller;
    if (kind.parameters->FlashbangEffect().Enabled()) {
        controller = Object::MakeWith<FlashbangEffectController>("FlashbangEffectController", lastContainer);
    } else if (kind.parameters->SmokeEffect().Enabled()) {
        controller = Object::MakeWith<SmokeEffectController>("SmokeEffectController", firstContainer);
    } else {
        controller = Object::MakeWith<DamageEffectController>("DamageEffectController", firstContainer);
    }
    controller->Init(*this, weaponId, kind.parameters);
    return controller;
}

Ref<GrenadeEffectController> GrenadeEffectEmitter::Take(WeaponId weaponId, Kind& kind) {
    Ref<GrenadeEffectController> controller;
    if (!kind.idle.empty()) {
        controller = kind.idle.front();
        kind.idle.pop_front();
    } else if (kind.parameters->IsRubberPool() || kind.active.empty()) {
        controller = CreateEffect(weaponId, kind);
    } else {
        controller = kind.active.front();
        kind.active.erase(kind.active.begin());
    }
    kind.active.push_back(controller);
    return controller;
}

float GrenadeEffectEmitter::Blindness() const {
    float most = 0;
    for (const auto& [id, kind] : kinds) {
        for (const auto& effect : kind.active) most = std::max(most, effect->Blindness());
    }
    return most;
}

void GrenadeEffectEmitter::Emit(WeaponId weaponId, Vector3 position, const Ref<PlayerController>& localPlayer,
                                float age) {
    const auto found = kinds.find(weaponId);
    const Ref<PlayerMainCamera>& camera = PlayerMainCamera::Instance();
    if (found == kinds.end()) return;
    const GrenadeEffectParameters& parameters = *found->second.parameters;
    // Smoke is still there when the player comes in, lives again, or watches another one.
    if (!parameters.SmokeEffect().Enabled() && (!camera->IsAttached() || age > LongAgo)) return;
    if (parameters.EnableOnlyInRadius() &&
        Vector3::Distance(camera->Transform().Position(), position) > parameters.Radius()) {
        return;
    }
    const Ref<GrenadeEffectController> controller = Take(weaponId, found->second);
    controller->Play(position, localPlayer, age);
    // There was nothing to see.
    if (!controller->IsVisible()) ReturnToPool(weaponId, controller);
    if (parameters.DamageEffect().Enabled()) camera->PlayGrenadeShake();
}

void GrenadeEffectEmitter::ReturnToPool(WeaponId weaponId, const Ref<GrenadeEffectController>& controller) {
    Kind& kind = kinds.at(weaponId);
    std::erase(kind.active, controller);
    kind.idle.push_back(controller);
}

void GrenadeEffectEmitter::ReturnToPoolAll() {
    for (auto& [id, kind] : kinds) {
        while (!kind.active.empty()) Ref<GrenadeEffectController>(kind.active.front())->Done();
    }
}

}  // namespace game
