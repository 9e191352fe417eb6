#include "matchdata/player_attributes.h"

#include <array>

#include "core/pools/random_pick.h"

namespace game {

PlayerAttributes PlayerAttributes::CreateRandom(bool bot) {
    static constexpr std::array names{"Falcon", "Badger", "Comet", "Juniper"};
    const std::string name = ArrayRandom::GetRandom(names) + std::to_string(Random::Range(0, 100));
    return {.Uid = "Unknown", .Nickname = (bot ? "BOT_" : "") + name, .IsBot = bot};
}

}  // namespace game
