#pragma once

#include <string>
#include <string_view>

#include "engine/text/enum_names.h"

namespace game {

// What a place of a level sounds like.
enum class AmbientType : int32_t {
    Unknown,
    Birds,
    Pigeon,
    GarbageFlies,
    RoomRadio,
    Clock,
    Building,
    LevelSandstone,
    LevelDefault,
};
ENUM_NAMES(AmbientType, {"Unknown", AmbientType::Unknown}, {"Birds", AmbientType::Birds},
           {"Pigeon", AmbientType::Pigeon}, {"GarbageFlies", AmbientType::GarbageFlies},
           {"RoomRadio", AmbientType::RoomRadio}, {"Clock", AmbientType::Clock},
           {"Building", AmbientType::Building}, {"LevelSandstone", AmbientType::LevelSandstone},
           {"LevelDefault", AmbientType::LevelDefault});

// The tags by which objects of a level say it: "AmbientType/" and the name.
struct AmbientTypeRegistry {
    static std::string GetTag(AmbientType type);
    // The type that a tag names. Unknown, with an error line, for any other tag.
    static AmbientType GetAmbientType(std::string_view tag);
    static bool IsAmbientTag(std::string_view tag);
};

}  // namespace game
