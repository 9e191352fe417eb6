#include "matchdata/sound_parameter_names.h"

#include "matchdata/player_properties_extensions.h"
#include "room/room_client.h"

namespace game {

float SoundParameterNames::GetTeamValue(Team team) {
    return PlayerPropertiesExtensions::GetTeam(RoomClient::Current().LocalPlayer()) == team ? 0 : 1;
}

int SurfaceSoundMap::GetSurfaceTypeValue(SurfaceType surface) {
    switch (surface) {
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
