/*
 * Turns a player's state into one line of text, and compares players by status and name.
 * GetStatusText goes from the general to the particular: offline and away decide first, then a
 * match, then a lobby. FriendComparer looks at names when RankOf gives both players the same rank.
 */
#include "social/friends/player_status_text.h"

#include "backend/services/friends/orvex_friend.h"
#include "core/texts/localized_texts.h"

namespace game {
namespace {

using Modes = LocalizedTexts::GameMode;

// Rooms begin with the name of their mode.
const std::pair<const char*, Term> modes[] = {
    {"DeathMatch", Modes::DeathMatch},
    {"Defuse", Modes::Defuse},
    {"ArmsRace", Modes::ArmsRace},
    {"Rampage", Modes::Rampage},
    {"CaptureTheFlag", Modes::CaptureTheFlag},
    {"SniperDuel", Modes::SniperDuel},
};

std::string GetModeText(const std::string& roomId) {
    std::string mode = "New Mode";
    for (const auto& [name, text] : modes) {
        // The name may stand anywhere in the id, and the first match in the table wins; without
        // one the text stays "New Mode".
        if (roomId.find(name) == roomId.npos) continue;
        mode = text();
        break;
    }
    return LocalizedTexts::PlayerStatus::Playing() + " \"" + mode + "\"";
}

int RankOf(OnlineStatus status) {
    switch (status) {
        case OnlineStatus::StateOnline:
            return 101;
        case OnlineStatus::StateAway:
            return 100;
        // Other statuses rank by their own value, which must stay below 100 to keep them under
        // away.
        default:
            return int(status);
    }
}

}  // namespace

std::string PlayerStatusText::GetStatusText(const OrvexPlayer& player) {
    using Texts = LocalizedTexts::PlayerStatus;
    const OnlineStatus status = player.OnlineStatus();
    if (status == OnlineStatus::StateOffline) return Texts::Offline();
    if (status == OnlineStatus::StateAway) return Texts::Away();
    const std::shared_ptr<const PlayInGame> game = player.PlayInGame();
    if (!game) return Texts::Online();
    // A match outranks the lobby: who plays from a lobby is shown with the mode.
    if (game->PhotonGame) return GetModeText(game->PhotonGame->RoomId);
    return game->LobbyId.empty() ? Texts::InGame() : Texts::InLobby();
}

int FriendComparer::Compare(const std::shared_ptr<OrvexFriend>& a, const std::shared_ptr<OrvexFriend>& b) {
    // With a missing and b present this gives 0 - 1 = -1; two missing ones are equal.
    if (!a || !b) return int(a != nullptr) - int(b != nullptr);
    if (const int difference = RankOf(a->OnlineStatus()) - RankOf(b->OnlineStatus()))
        return difference > 0 ? 1 : -1;
    return a->Name.Get().compare(b->Name.Get());
}

}  // namespace game
