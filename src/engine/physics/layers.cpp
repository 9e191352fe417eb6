#include "engine/physics/layers.h"

#include <array>

namespace game::Layers {

namespace {

constexpr int M(int layer) {
    return MaskOf(layer);
}

struct Row {
    int layer;
    const char* name;
    // The layers that things on this one touch; what either side's row leaves out doesn't touch.
    int meets;
};

// Layers without a row have no name and touch everything that lets them.
constexpr Row rows[] = {
    {Default, "Default", Everything},
    {IgnoreRays, "IgnoreRays", Everything},
    {FirstPerson, "FirstPerson", 0},
    {MovementTrigger, "MovementTrigger", M(Default) | M(IgnoreRays)},
    {Dropped, "Dropped", Everything},
    {PlayerHitbox, PlayerHitboxLayerName, 0},
    // Also sills and skirtings, by which nobody shall climb a wall: people walk on what is on the default layer.
    {Bullet, BulletLayerName, ~M(Default)},
    {DynamicOcclusion, DynamicOcclusionLayerName, 0},
    {Inspect, "Inspect", 0},
    {FlyBy, "FlyBy", 0},
    {AmbientZone, "AmbientZone", M(AmbientListener)},
    {AmbientListener, "AmbientListener", M(AmbientZone)},
    {Decal, "Decal", Everything},
    {IgnoreMarkers, IgnoreMarkersLayerName, 0},
    {ExtraBody, "ExtraBody", M(Default) | M(Dropped) | M(Fallen) | M(Thrown)},
    // What bullets and grenades ask stands where the ground is as well: bodies would lie on it three times.
    {Fallen, "Fallen", ~(M(Bullet) | M(Decal))},
    // Weapons don't come to lie there; grenades fly over it.
    {OutOfReach, "OutOfReach", M(Dropped)},
    {Thrown, "Thrown", Everything},
};

constexpr std::array<int, 32> MakeMeeting() {
    std::array<int, 32> meeting{};
    for (int& mask : meeting) mask = Everything;
    for (const Row& row : rows) {
        meeting[row.layer] &= row.meets;
        for (int other = 0; other < 32; ++other) {
            if (!(row.meets & MaskOf(other))) meeting[other] &= ~MaskOf(row.layer);
        }
    }
    return meeting;
}
constexpr std::array<int, 32> meeting = MakeMeeting();

}  // namespace

int Number(std::string_view name) {
    for (const Row& row : rows) {
        if (row.name == name) return row.layer;
    }
    return -1;
}

std::string_view Name(int layer) {
    for (const Row& row : rows) {
        if (row.layer == layer) return row.name;
    }
    return {};
}

int Mask(std::initializer_list<std::string_view> names) {
    int mask = 0;
    for (const std::string_view name : names) {
        if (const int layer = Number(name); layer >= 0) mask |= MaskOf(layer);
    }
    return mask;
}

int Meeting(int layer) {
    return meeting[layer & 31];
}

}  // namespace game::Layers
