#pragma once

#include <list>
#include <vector>

#include "bots/bot_player.h"
#include "bots/room_wishes.h"

namespace game {

// All bots of a program.
class BotCrew {
public:
    // The address of the rooms' server.
    explicit BotCrew(std::string server) : server(std::move(server)) {}
    // Lets them come and go, to be asked again and again. They come one after the other, so that each sees
    // which team is smaller.
    void Follow(const std::vector<RoomWish>& wishes);
    // A bot with a made-up name, and one of the pictures that players can choose.
    static PlayerAttributes DrawBot();

private:
    // One with a name that no other bot of the program has, nor one like it.
    PlayerAttributes DrawNewBot() const;
    void LetGo(const std::vector<BotPlayer*>& present, size_t count);

    const std::string server;
    std::list<BotPlayer> players;
};

}  // namespace game
