/*
 * Sorts surface numbers into sound groups: plaster, tile, concrete and brick sound alike, so do
 * the two woods and the four metals, and any other number, even one outside the enumeration, gets
 * Default.
 */
#include "player/sound/sound_parameters.h"

#include "engine/text/enum_names.h"
#include "player/guns/shot_message.h"

namespace game {

int SurfaceSoundMap::GetSurfaceTypeValue(int32_t surface) {
    switch (SurfaceType(surface)) {
        case SurfaceType::Plaster:
        case SurfaceType::Tile:
        case SurfaceType::Concrete:
        case SurfaceType::Brick:
            return Masonry;
        case SurfaceType::Wood:
        case SurfaceType::ThinWood:
            return Wood;
        case SurfaceType::MetalGrate:
        case SurfaceType::Metal:
        case SurfaceType::SolidMetal:
        case SurfaceType::ThinMetal:
            return Metal;
        default:
            return Default;
    }
}

}  // namespace game
