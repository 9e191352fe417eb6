#pragma once

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "weapons/weapon_parameters.h"

namespace game {

// Where the assets of weapons are: each weapon has a folder of its name.
struct WeaponAssetNames {
    static std::vector<Ref<WeaponParameters>> LoadAllWeaponParameters() {
        return ResourceLoader::LoadAll<WeaponParameters>(ResourcePaths::WeaponsFolder);
    }
};

}  // namespace game
