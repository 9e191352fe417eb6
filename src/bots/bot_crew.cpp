#include "bots/bot_crew.h"

#include <algorithm>

namespace game {

void BotCrew::Follow(const std::vector<RoomWish>& wishes) {
    players.remove_if([](const BotPlayer& player) { return player.HasLeft(); });
    const bool isSomebodyEntering = std::ranges::any_of(
        players, [](const BotPlayer& player) { return !player.IsPlaying() && !player.IsLeaving(); });
    for (const RoomWish& wish : wishes) {
        std::vector<BotPlayer*> present;
        for (BotPlayer& player : players) {
            if (!player.IsLeaving() && player.RoomName() == wish.room) present.push_back(&player);
        }
        const size_t most = size_t(wish.most);
        if (present.size() > most) LetGo(present, present.size() - most);
        if (present.size() < most && wish.isOpen && !isSomebodyEntering) {
            players.emplace_back(server, wish.room, DrawPlayer());
            return;
        }
    }
}

PlayerAttributes BotCrew::DrawPlayer() const {
    while (true) {
        PlayerAttributes player = PlayerAttributes::CreateRandom(true);
        if (std::ranges::find(players, player.Nickname, &BotPlayer::Nickname) == players.end()) return player;
    }
}

void BotCrew::LetGo(const std::vector<BotPlayer*>& present, size_t count) {
    std::vector<BotPlayer*> order = present;
    std::ranges::stable_partition(order, &BotPlayer::IsInLargerTeam);
    for (size_t i = 0; i < count; ++i) order[i]->Leave();
}

}  // namespace game
