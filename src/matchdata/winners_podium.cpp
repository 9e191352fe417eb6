#include "matchdata/winners_podium.h"

#include "engine/base/error.h"

namespace game {

WinnersPodium::WinnersPodium(std::vector<RoomPlayer> players) : players(std::move(players)) {
    if (this->players.empty() || !this->players[0]) throw ArgumentException("First place not found");
}

WinnersPodium::WinnersPodium(const RoomPlayer& firstPlace, const RoomPlayer& secondPlace,
                             const RoomPlayer& thirdPlace) {
    if (!firstPlace) throw ArgumentNullException("firstPlace");
    players.push_back(firstPlace);
    if (secondPlace) players.push_back(secondPlace);
    if (secondPlace && thirdPlace) players.push_back(thirdPlace);
}

}  // namespace game
