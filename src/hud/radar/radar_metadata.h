#pragma once

#include <vector>

#include "engine/graphics/sprite.h"
#include "engine/maths/colour.h"
#include "engine/maths/vector.h"

namespace game {

// A place of the level that the radar always shows.
class RadarMarker {
public:
    RadarMarker(Vector3 position, Ref<game::Sprite> sprite, const Colour& color)
        : position(position), sprite(std::move(sprite)), color(color) {}

    Vector3 Position() const { return position; }
    // The picture. Missing: the radar draws the place as it does players.
    const Ref<game::Sprite>& Sprite() const { return sprite; }
    const Colour& Color() const { return color; }

private:
    Vector3 position;
    Ref<game::Sprite> sprite;
    Colour color;
};

// All places that the radar always shows. They stay for the match.
class RadarMetadata {
public:
    void AddMarker(Vector3 position, const Ref<Sprite>& sprite, const Colour& color) {
        markers.emplace_back(position, sprite, color);
    }
    const std::vector<RadarMarker>& Markers() const { return markers; }

private:
    std::vector<RadarMarker> markers;
};

}  // namespace game
