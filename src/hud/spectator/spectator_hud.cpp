#include "hud/spectator/spectator_hud.h"

#include "engine/objects/running_routine.h"
#include "hud/spectator/spectator_player_view.h"
#include "hud/spectator/spectator_players_view.h"
#include "matchdata/player_properties_extensions.h"
#include "room/room_client.h"

namespace game {

REGISTER_CLASS(SpectatorHud);

// Seconds.
static constexpr float refreshInterval = 0.5f;

void SpectatorHud::VisitFields(FieldVisitor& visit) {
    HudBase::VisitFields(visit);
    visit(FIELD(_ctPlayers));
    visit(FIELD(_trPlayers));
    visit(FIELD(_playerView));
}

std::vector<std::string> SpectatorHud::SensitivePlayerProperties() const {
    return {"team", "health", "armor"};
}

void SpectatorHud::Open(const RoomPlayer& player) {
    watched = player;
    Open();
    _playerView->Show(watched);
    if (!refreshing || refreshing->IsEnded()) refreshing = StartRoutine(RefreshRoutine());
    Refresh();
}

Routine SpectatorHud::RefreshRoutine() {
    while (IsOpen()) {
        _playerView->Refresh(watched);
        co_yield Wait::Seconds(refreshInterval);
    }
}

void SpectatorHud::Refresh() {
    if (!IsOpen()) return;
    const std::vector<RoomPlayer> players = RoomClient::Current().Players();
    _ctPlayers->Refresh(PlayerPropertiesExtensions::GetByTeam(players, Team::Ct, false), ToSpectateHandler);
    _trPlayers->Refresh(PlayerPropertiesExtensions::GetByTeam(players, Team::Tr, false), ToSpectateHandler);
    if (watched) _playerView->Refresh(watched);
}

}  // namespace game
