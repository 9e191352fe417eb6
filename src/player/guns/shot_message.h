#pragma once

#include "core/records/record_stream.h"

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

// A bullet's mark on the world.
struct SurfaceHitMessage {
    Vector3 point;
    Vector3 normal;
    SurfaceType surfaceType = SurfaceType::Unknown;

    void Serialize(RecordStream& stream) { stream(point, normal, surfaceType); }
};

// A gun's recoil after a shot.
struct RecoilMessage {
    Vector2 Offset;
    float Progress = 0;
    // Seconds on the gun's own clock.
    float LastShotTime = 0;
    float ApproachSpeed = 0;

    void Serialize(RecordStream& stream) { stream(Offset, Progress, LastShotTime, ApproachSpeed); }
};

// The way of one bullet.
struct ShotMessage {
    Vector3 start;
    Vector3 end;
    std::vector<SurfaceHitMessage> surfaceHits;
    RecoilMessage recoil;

    void Serialize(RecordStream& stream) { stream(start, end, surfaceHits, recoil); }
};

}  // namespace game
