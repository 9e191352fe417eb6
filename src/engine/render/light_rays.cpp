#include "engine/render/light_rays.h"

#include <algorithm>
#include <cmath>

namespace game {

namespace {

// Beyond this, things darken a place no more.
constexpr float skyReach = 14;
constexpr float sunReach = 200;
constexpr float lampReach = 5;
// What holds a lamp or is a part of it doesn't hide it.
constexpr float lampSize = 0.3f;
// Places of the sun that light comes from.
constexpr int sunPlaces = 16;
// The golden angle, in radians: points that turn by it one after the other lie evenly.
constexpr float goldenAngle = 2.39996323f;

// Evenly over the whole sphere.
std::vector<Vector3> Sphere(int count) {
    std::vector<Vector3> all;
    for (int i = 0; i < count; ++i) {
        const float y = 1 - 2 * (float(i) + 0.5f) / float(count);
        const float radius = std::sqrt(1 - y * y);
        const float around = float(i) * goldenAngle;
        all.push_back({std::cos(around) * radius, y, std::sin(around) * radius});
    }
    return all;
}

}  // namespace

LightRays::LightRays(Vector3 toSun, std::vector<Lamp> lamps) : sky(Sphere(96)), lamps(std::move(lamps)) {
    // The sun is drawn larger than it is, for soft borders.
    const Quaternion turn = Quaternion::LookRotation(toSun);
    for (int i = 0; i < sunPlaces; ++i) {
        const float radius = 0.015f * std::sqrt(float(i) / sunPlaces);
        const float around = float(i) * goldenAngle;
        sun.push_back((turn * Vector3{std::cos(around) * radius, std::sin(around) * radius, 1}).Normalized());
    }
}

bool LightRays::IsSunny(const SolidTree& solids, Vector3 place) const {
    return !solids.Blocks(place, sun[0], sunReach);
}

float LightRays::SunAt(const SolidTree& solids, Vector3 place) const {
    const auto reaches = [&](int i) { return !solids.Blocks(place, sun[i], sunReach); };
    // Most places are wholly in the sun or in the shade: a few rays tell.
    int reached = 0;
    for (const int i : {0, 3, 12, 15}) reached += reaches(i);
    if (reached == 0 || reached == 4) return float(reached) / 4;
    reached = 0;
    for (int i = 0; i < sunPlaces; ++i) reached += reaches(i);
    return float(reached) / sunPlaces;
}

LightShares LightRays::At(const SolidTree& solids, Vector3 place, Vector3 normal) const {
    LightShares light;
    float all = 0;
    for (const Vector3 way : sky) {
        const float share = Vector3::Dot(way, normal);
        if (share <= 0.02f) continue;
        all += share;
        Add(light, share, solids, place, way);
    }
    light = light * (1 / all);
    AddLamps(light, solids, place, normal);
    return light;
}

LightShares LightRays::At(const SolidTree& solids, Vector3 place) const {
    LightShares light;
    int count = 0;
    for (size_t i = 0; i < sky.size(); i += 2) {
        if (sky[i].y < -0.2f) continue;
        ++count;
        Add(light, 1, solids, place, sky[i]);
    }
    light = light * (1 / float(count));
    light.sun = SunAt(solids, place);
    AddLamps(light, solids, place, {});
    return light;
}

void LightRays::Add(LightShares& light, float share, const SolidTree& solids, Vector3 place,
                    Vector3 way) const {
    const auto [distance, solid] = solids.Look(place, way, skyReach);
    if (!solid) {
        light.sky += share;
        return;
    }
    // What is in the way gives some of the sky's light back, but hardly any when it is close: so it is dark where
    // things meet.
    light.sky += share * 0.48f * (1 - std::exp(-distance / 0.6f));
    const bool isSunny = !solids.Blocks(place + way * (distance - 0.02f), sun[0], sunReach);
    // The sky lights what lies in the shade.
    const float lit = share * (isSunny ? 1 : 0.12f);
    const Colour& colour = solid->colour;
    light.red += lit * colour.r * colour.r;
    light.blue += lit * (colour.g * colour.g + colour.b * colour.b) / 2;
}

void LightRays::AddLamps(LightShares& light, const SolidTree& solids, Vector3 place, Vector3 normal) const {
    for (const Lamp& lamp : lamps) {
        const Vector3 way = lamp.place - place;
        const float distance = way.Length();
        if (distance >= lampReach) continue;
        const Vector3 towards = way.Normalized();
        // The wall beside a lantern is lit as well, as lanterns aren't points.
        const float facing = 0.5f + 0.5f * Vector3::Dot(towards, normal);
        if (facing <= 0) continue;
        if (distance > lampSize && solids.Blocks(place, towards, distance - lampSize)) continue;
        const float left = 1 - distance / lampReach;
        const float lit = 2.4f * lamp.strength * facing * left * left / (1 + 2 * distance * distance);
        light.red += lit * lamp.colour.r * lamp.colour.r;
        light.blue += lit * (lamp.colour.g * lamp.colour.g + lamp.colour.b * lamp.colour.b) / 2;
    }
}

}  // namespace game
