#include "core/layers.h"

namespace game {

namespace {

struct NamedLayer {
    std::string_view name;
    int layer;
};
constexpr NamedLayer namedLayers[] = {
    {"Default", Layers::Default},
    {"Ignore Raycast", Layers::IgnoreRaycast},
    {Layers::PlayerHitboxLayerName, Layers::PlayerHitbox},
    {Layers::BulletLayerName, Layers::Bullet},
    {Layers::DynamicOcclusionLayerName, Layers::DynamicOcclusion},
    {Layers::IgnoreMarkersLayerName, Layers::IgnoreMarkers},
};

}  // namespace

int Layers::FromName(std::string_view name) {
    for (const NamedLayer& named : namedLayers) {
        if (named.name == name) return named.layer;
    }
    return -1;
}

uint32_t Layers::Mask(std::initializer_list<std::string_view> names) {
    uint32_t mask = 0;
    for (const std::string_view name : names) {
        if (const int layer = FromName(name); layer >= 0) mask |= Mask(layer);
    }
    return mask;
}

}  // namespace game
