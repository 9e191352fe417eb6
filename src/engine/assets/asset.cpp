/*
 * Builds an asset's label; typeid gives the derived class, not Asset.
 */
#include "engine/assets/asset.h"

namespace game {

std::string Asset::Describe() const {
    return name + " (" + FullTypeName(typeid(*this)) + ")";
}

}  // namespace game
