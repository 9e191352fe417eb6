#pragma once

#include <string>
#include <string_view>

#include "core/records/record_stream.h"
#include "engine/text/enum_names.h"

namespace game {

// What a surface is made of. The numbers travel between players.
enum class SurfaceType : int32_t {
    Unknown,
    Glass,
    Cardboard,
    MetalGrate,
    Wood,
    Plaster,
    Tile,
    Metal,
    Concrete,
    Brick,
    SolidMetal,
    ThinMetal,
    ThinWood,
    Character,
    Ground,
    SurfaceMarkTrigger,
};
ENUM_NAMES(SurfaceType, {"Unknown", SurfaceType::Unknown}, {"Glass", SurfaceType::Glass},
           {"Cardboard", SurfaceType::Cardboard}, {"MetalGrate", SurfaceType::MetalGrate},
           {"Wood", SurfaceType::Wood}, {"Plaster", SurfaceType::Plaster}, {"Tile", SurfaceType::Tile},
           {"Metal", SurfaceType::Metal}, {"Concrete", SurfaceType::Concrete}, {"Brick", SurfaceType::Brick},
           {"SolidMetal", SurfaceType::SolidMetal}, {"ThinMetal", SurfaceType::ThinMetal},
           {"ThinWood", SurfaceType::ThinWood}, {"Character", SurfaceType::Character},
           {"Ground", SurfaceType::Ground}, {"SurfaceMarkTrigger", SurfaceType::SurfaceMarkTrigger});

// Whatever a shot, a strike, a bouncing grenade or a foot can touch says by its object's tag what it is made
// of: "SurfaceType/" and the name of the type.
struct SurfaceTypeTags {
    static std::string GetTag(SurfaceType type);
    // The type that a tag names. Unknown, with an error line, for any other tag.
    static SurfaceType GetSurfaceType(std::string_view tag);
    static bool IsSurfaceTag(std::string_view tag);
};

// A mark that a shot or a strike leaves on the world.
struct SurfaceHitMessage {
    Vector3 point;
    // The surface's normal, towards the outside.
    Vector3 normal;
    SurfaceType surfaceType = SurfaceType::Unknown;

    void Serialize(RecordStream& stream) { stream(point, normal, surfaceType); }
};

}  // namespace game
