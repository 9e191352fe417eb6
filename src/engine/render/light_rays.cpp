#include "engine/render/light_rays.h"

#include <algorithm>
#include <cmath>

namespace game {

namespace {

// Beyond this, things darken a place no more.
constexpr float skyReach = 14;
constexpr float sunReach = 200;

// Evenly over the whole sphere.
std::vector<Vector3> Sphere(int count) {
    std::vector<Vector3> all;
    for (int i = 0; i < count; ++i) {
        const float y = 1 - 2 * (float(i) + 0.5f) / float(count);
        const float radius = std::sqrt(1 - y * y);
        const float around = float(i) * 2.39996323f;
        all.push_back({std::cos(around) * radius, y, std::sin(around) * radius});
    }
    return all;
}

}  // namespace

LightRays::LightRays(Vector3 toSun) : sky(Sphere(72)) {
    // The sun is drawn larger than it is, for soft borders.
    const Quaternion turn = Quaternion::LookRotation(toSun);
    for (int i = 0; i < 9; ++i) {
        const float radius = 0.03f * std::sqrt(float(i) / 8);
        const float around = float(i) * 2.39996323f;
        sun.push_back((turn * Vector3{std::cos(around) * radius, std::sin(around) * radius, 1}).Normalized());
    }
}

float LightRays::Sun(const SolidTree& solids, Vector3 place) const {
    // Most places are wholly in the sun or in the shade: its middle and three points of its rim tell.
    int reached = 0;
    for (const size_t i : {0, 6, 7, 8}) reached += !solids.Blocks(place, sun[i], sunReach);
    if (reached == 0 || reached == 4) return float(reached) / 4;
    for (size_t i = 1; i < 6; ++i) reached += !solids.Blocks(place, sun[i], sunReach);
    return float(reached) / float(sun.size());
}

LightShares LightRays::At(const SolidTree& solids, Vector3 place, Vector3 normal) const {
    LightShares open;
    place += normal * 0.01f;
    if (Vector3::Dot(normal, sun[0]) > 0) open.sun = Sun(solids, place);
    float all = 0;
    for (const Vector3 way : sky) {
        const float share = Vector3::Dot(way, normal);
        if (share <= 0.02f) continue;
        all += share;
        open.sky += share * Seen(solids, place, way);
    }
    open.sky /= all;
    return open;
}

LightShares LightRays::At(const SolidTree& solids, Vector3 place) const {
    LightShares open{Sun(solids, place)};
    int count = 0;
    for (size_t i = 0; i < sky.size(); i += 2) {
        if (sky[i].y < -0.2f) continue;
        ++count;
        open.sky += Seen(solids, place, sky[i]);
    }
    open.sky /= float(count);
    return open;
}

float LightRays::Seen(const SolidTree& solids, Vector3 place, Vector3 way) const {
    // What is in the way gives a little of its own light back, the more the further off it is.
    const float distance = solids.Distance(place, way, skyReach, false);
    return distance >= skyReach ? 1 : 0.12f + 0.45f * std::min(distance / 3, 1.0f);
}

}  // namespace game
