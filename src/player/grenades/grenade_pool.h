#pragma once

#include <vector>

#include "core/pools/keyed_object_pool.h"
#include "player/grenades/dropped_grenade_controller.h"

namespace game {

class GrenadeManagerSettings;

struct GrenadeTemplate {
    Ref<GrenadeParameters> Parameters;
    Ref<GrenadeSoundParameters> SoundParameters;
    Ref<GrenadeEffectParameters> EffectParameters;
    // The inactive body; every grenade of its kind is a copy.
    Ref<Object> Body;
};

struct GrenadeInstanceData {
    game::WeaponId WeaponId;
    Ref<WeaponLodGroup> LodGroup;
};

// The object pool of grenades in the air, so many of each kind. The GrenadeManager owns it.
class GrenadePool
    : public KeyedObjectPool<WeaponId, Ref<DroppedGrenadeController>, GrenadeTemplate, GrenadeInstanceData> {
public:
    // Makes the grenades. ArgumentNullException "settings".
    void Init(const Ref<GrenadeManagerSettings>& settings, std::vector<Ref<GrenadeParameters>> grenades,
              const Ref<Object>& parent);

    void Return(const Ref<DroppedGrenadeController>& grenade) override;

protected:
    std::map<WeaponId, GrenadeTemplate> LoadTemplates() override;
    PooledInstance Create(const WeaponId& id, GrenadeTemplate& grenade) override;
    void SetupTemplate(GrenadeTemplate&) override {}
    void SetupInstance(const Ref<DroppedGrenadeController>&, GrenadeInstanceData&,
                       GrenadeTemplate&) override {}

private:
    Ref<GrenadeManagerSettings> settings;
    std::vector<Ref<GrenadeParameters>> grenades;
    Ref<Object> parent;
};

}  // namespace game
