#include "bots/bot_crew.h"

#include <algorithm>
#include <array>

#include "core/pools/random_pick.h"
#include "engine/assets/assets.h"
#include "engine/assets/files.h"

namespace game {

namespace {

constexpr std::array names{"Falcon", "Badger", "Comet",   "Juniper", "Otter",   "Maple",
                           "Pepper", "Raven",  "Biscuit", "Cobalt",  "Thistle", "Marlin",
                           "Domino", "Walnut", "Ember",   "Sparrow"};

// One of the pictures that players can choose.
std::optional<RoomBytes> DrawPicture() {
    constexpr int count = 12;
    const std::string name = std::to_string(Random::Range(1, count + 1));
    const std::optional<std::string> file = Files::Read(Assets::Folder() + "/UI/Avatars/" + name + ".png");
    if (!file) return {};
    return RoomBytes(file->begin(), file->end());
}

}  // namespace

void BotCrew::Follow(const std::vector<RoomWish>& wishes) {
    players.remove_if([](const BotPlayer& player) { return player.HasLeft(); });
    // The first one comes while people still choose a team: the others load much faster after it.
    const bool isFirst = players.empty();
    const bool isSomebodyEntering = std::ranges::any_of(
        players, [](const BotPlayer& player) { return !player.IsPlaying() && !player.IsLeaving(); });
    for (const RoomWish& wish : wishes) {
        std::vector<BotPlayer*> present;
        for (BotPlayer& player : players) {
            if (!player.IsLeaving() && player.RoomName() == wish.room) present.push_back(&player);
        }
        const size_t most = size_t(wish.most);
        if (present.size() > most) LetGo(present, present.size() - most);
        if (present.size() < most && (wish.isOpen || isFirst) && !isSomebodyEntering) {
            players.emplace_back(server, wish.room, DrawNewBot());
            return;
        }
    }
}

PlayerAttributes BotCrew::DrawBot() {
    const std::string name = ArrayRandom::GetRandom(names) + std::to_string(Random::Range(0, 100));
    return {.Uid = "Unknown", .Nickname = "BOT_" + name, .Avatar = DrawPicture(), .IsBot = true};
}

PlayerAttributes BotCrew::DrawNewBot() const {
    while (true) {
        PlayerAttributes bot = DrawBot();
        // A team of four Falcons is hard to follow: as long as there are enough words, the number alone doesn't
        // make another name.
        const size_t compared =
            players.size() < names.size() ? bot.Nickname.find_first_of("0123456789") : std::string::npos;
        const auto isAlike = [&](const BotPlayer& other) {
            return other.Nickname().substr(0, compared) == bot.Nickname.substr(0, compared);
        };
        if (std::ranges::none_of(players, isAlike)) return bot;
    }
}

void BotCrew::LetGo(const std::vector<BotPlayer*>& present, size_t count) {
    std::vector<BotPlayer*> order = present;
    std::ranges::stable_partition(order, &BotPlayer::IsInLargerTeam);
    for (size_t i = 0; i < count; ++i) order[i]->Leave();
}

}  // namespace game
