#pragma once

#include <initializer_list>
#include <string_view>

namespace game {

// The 32 collision layers of objects: which things a query looks at, and which things touch each other.
// Numbers and names are data; levels, templates and stored masks use them.
namespace Layers {

inline constexpr int Default = 0;          // walkable ground, among others
inline constexpr int IgnoreRays = 2;       // not hit by rays without a mask
inline constexpr int FirstPerson = 8;      // arms and weapons in the hand
inline constexpr int MovementTrigger = 9;  // under a ceiling, beside a wall?
inline constexpr int Dropped = 10;         // weapons and the bomb on the ground
inline constexpr int PlayerHitbox = 13;    // hit triggers and bone hitboxes
inline constexpr int Bullet = 14;          // level surfaces with a surface tag
inline constexpr int DynamicOcclusion = 16;
inline constexpr int Inspect = 17;  // models in menus, which only their own cameras show
inline constexpr int FlyBy = 19;    // round the ears: tracers passing through are heard
inline constexpr int AmbientZone = 20;
inline constexpr int AmbientListener = 21;
inline constexpr int Decal = 23;          // surfaces that take grenade decals
inline constexpr int IgnoreMarkers = 24;  // smoke, which hides markers
inline constexpr int ExtraBody = 25;      // stops thrown grenades in some modes
inline constexpr int OutOfReach = 26;     // over places where nobody gets
inline constexpr int Fallen = 27;         // bodies of the dead
inline constexpr int Thrown = 28;         // grenades in the air

// Content looks these up by name.
inline constexpr const char* PlayerHitboxLayerName = "PlayerHitbox";
inline constexpr const char* BulletLayerName = "BulletLayer";
inline constexpr const char* DynamicOcclusionLayerName = "DynamicOcclusion";
inline constexpr const char* IgnoreMarkersLayerName = "IgnoreMarkers";

// A mask has one bit for each layer.
inline constexpr int MaskOf(int layer) {
    return int(1u << layer);
}
inline constexpr int Everything = -1;
inline constexpr int DefaultRays = ~MaskOf(IgnoreRays);

// -1 for an unknown name.
int Number(std::string_view name);
// Empty for a layer without a name.
std::string_view Name(int layer);
// Unknown names add nothing.
int Mask(std::initializer_list<std::string_view> names);

// The mask of the layers whose things collide with those on this one, and report triggers to them. Queries
// don't ask this.
int Meeting(int layer);
inline bool Meet(int a, int b) {
    return (Meeting(a) & MaskOf(b)) != 0;
}

}  // namespace Layers

}  // namespace game
