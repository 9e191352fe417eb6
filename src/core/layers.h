#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

namespace game {

// The layers of objects: what rays, lights, cameras and contacts tell apart. A mask has one bit for each layer.
// Names and numbers agree everywhere, in code and in template files.
struct Layers {
    static constexpr int Default = 0;
    // Skipped by the ground probe of characters.
    static constexpr int IgnoreRaycast = 2;
    // Weapons, arms and muzzle flashes of the first-person view.
    static constexpr int FirstPerson = 8;
    // The volume that a character moves with.
    static constexpr int CharacterMovement = 9;
    // Dropped weapons and the planted bomb.
    static constexpr int Pickable = 10;
    // Hit triggers and bone hitboxes of players.
    static constexpr int PlayerHitbox = 13;
    // Level surfaces that carry a surface tag.
    static constexpr int Bullet = 14;
    // Boxes that hide what is behind them from the occlusion tests.
    static constexpr int DynamicOcclusion = 16;
    // Models of the inspect screen.
    static constexpr int Inspect = 17;
    // The volume around the camera in which bullets are heard flying by.
    static constexpr int BulletTrace = 19;
    static constexpr int AmbientZone = 20;
    static constexpr int AmbientListener = 21;
    // Surfaces that take the marks of grenades.
    static constexpr int Decal = 23;
    // Volumes that hide markers, such as smoke.
    static constexpr int IgnoreMarkers = 24;
    // Extra body volumes that thrown grenades strike.
    static constexpr int GrenadeBody = 25;

    static constexpr const char* PlayerHitboxLayerName = "PlayerHitbox";
    static constexpr const char* BulletLayerName = "BulletLayer";
    static constexpr const char* DynamicOcclusionLayerName = "DynamicOcclusion";
    static constexpr const char* IgnoreMarkersLayerName = "IgnoreMarkers";

    static constexpr uint32_t Mask(int layer) { return uint32_t(1) << layer; }
    // -1 when there is no such layer.
    static int FromName(std::string_view name);
    // Unknown names add nothing.
    static uint32_t Mask(std::initializer_list<std::string_view> names);
};

}  // namespace game
