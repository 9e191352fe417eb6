#include "matchdata/player_attributes.h"

#include <array>

#include "core/pools/random_pick.h"
#include "engine/assets/assets.h"
#include "engine/assets/files.h"

namespace game {

// One of the pictures that players can choose.
static std::optional<RoomBytes> DrawPicture() {
    constexpr int count = 12;
    const std::string name = std::to_string(Random::Range(1, count + 1));
    const std::optional<std::string> file = Files::Read(Assets::Folder() + "/UI/Avatars/" + name + ".png");
    if (!file) return {};
    return RoomBytes(file->begin(), file->end());
}

PlayerAttributes PlayerAttributes::CreateRandom(bool bot) {
    static constexpr std::array names{"Falcon", "Badger", "Comet",   "Juniper", "Otter",   "Maple",
                                      "Pepper", "Raven",  "Biscuit", "Cobalt",  "Thistle", "Marlin",
                                      "Domino", "Walnut", "Ember",   "Sparrow"};
    const std::string name = ArrayRandom::GetRandom(names) + std::to_string(Random::Range(0, 100));
    return {.Uid = "Unknown", .Nickname = (bot ? "BOT_" : "") + name, .Avatar = DrawPicture(), .IsBot = bot};
}

}  // namespace game
