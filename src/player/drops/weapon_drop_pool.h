#pragma once

#include <variant>

#include "core/pools/keyed_object_pool.h"
#include "player/drops/weapon_drop_controller.h"

namespace game {

struct WeaponDropTemplate {
    Ref<game::WeaponParameters> WeaponParameters;
    // The inactive model; every dropped weapon of its kind is a copy.
    Ref<Object> Model;
};

// The object pool of dropped weapons, so many of each kind. The WeaponDropManager owns it.
class WeaponDropPool
    : public KeyedObjectPool<WeaponId, Ref<WeaponDropController>, WeaponDropTemplate, std::monostate> {
public:
    WeaponDropPool(std::vector<Ref<WeaponParameters>> weapons, int countPerKind,
                   const Ref<WeaponDropParameters>& parameters, const Ref<Object>& parent);

    void Return(const Ref<WeaponDropController>& weapon) override;

protected:
    std::map<WeaponId, WeaponDropTemplate> LoadTemplates() override;
    PooledInstance Create(const WeaponId& id, WeaponDropTemplate& weapon) override;
    void SetupTemplate(WeaponDropTemplate&) override {}
    void SetupInstance(const Ref<WeaponDropController>&, std::monostate&, WeaponDropTemplate&) override {}

private:
    std::vector<Ref<WeaponParameters>> weapons;
    Ref<WeaponDropParameters> parameters;
    Ref<Object> parent;
};

}  // namespace game
