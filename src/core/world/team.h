#pragma once

#include <cstdint>

#include "engine/base/error.h"
#include "engine/text/enum_names.h"

namespace game {

// A player's team: one byte in room and player properties.
enum class Team : uint8_t { None, Tr, Ct };
ENUM_NAMES(Team, {"None", Team::None}, {"Tr", Team::Tr}, {"Ct", Team::Ct});

struct TeamUtils {
    // The other team. Fails without a team.
    static Team GetOpposite(Team team) {
        if (team == Team::Tr) return Team::Ct;
        if (team == Team::Ct) return Team::Tr;
        throw Exception("Team.None is not supported");
    }
};

}  // namespace game
