#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/world/team.h"
#include "engine/sound/sound_event.h"
#include "matchdata/surface_type.h"

namespace game {

// What all sounds in a match tell of where they come from.
struct SoundParameterNames {
    // The ground: 0 to 3, see SurfaceSoundMap.
    static constexpr const char* SurfaceType = "surface_type";
    // Friend or enemy, see GetTeamValue.
    static constexpr const char* TeamEnemy = "team_enemy";

    // 0 when the local player is in this team, else 1.
    static float GetTeamValue(Team team);
};

// The kinds of ground that can be told apart by ear.
struct SurfaceSoundMap {
    static constexpr int Masonry = 0;
    static constexpr int Default = 1;
    static constexpr int Wood = 2;
    static constexpr int Metal = 3;

    // The sound's value for a surface.
    static int GetSurfaceTypeValue(SurfaceType surface);
};

struct SoundEventUtil {
    // The sound event of a path. Silence for an empty one. EventNotFoundException when no loaded bank has the
    // event.
    static SoundEvent Find(const std::string& path) { return path.empty() ? SoundEvent() : SoundEvent(path); }
    // The place of a parameter. 0 for an unknown name: setting it then changes the first parameter.
    static int GetParameterIndex(const SoundEvent& event, std::string_view name) {
        return event.ParameterIndex(name);
    }
};

}  // namespace game
