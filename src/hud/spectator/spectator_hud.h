#pragma once

#include <functional>

#include "hud/refreshable_view.h"
#include "ui/hud.h"

namespace game {

class SpectatorPlayerView;
class SpectatorPlayersView;

// The spectator's screen: what somebody sees who watches a teammate: all about that one, and both teams,
// whose living players can be tapped to watch them. The teams are those of the last Open; the panel follows
// the player.
class SpectatorHud : public Hud<SpectatorHud>, public IRefreshableView {
public:
    // Shows a player from now on. The screen may be open already.
    void Open(const RoomPlayer& player);
    // Called with a teammate who was tapped.
    std::function<void(const RoomPlayer&)> ToSpectateHandler;

    bool IsVisible() const override { return IsOpen(); }
    std::vector<std::string> SensitivePlayerProperties() const override;
    void Refresh() override;
    void Refresh(const RoomPlayer&, const RoomTable&) override { Refresh(); }

    void VisitFields(FieldVisitor& visit) override;

private:
    using HudBase::Open;
    Routine RefreshRoutine();

    Ref<SpectatorPlayersView> _ctPlayers;
    Ref<SpectatorPlayersView> _trPlayers;
    Ref<SpectatorPlayerView> _playerView;
    RoomPlayer watched;
    RoutineHandle refreshing;
};

}  // namespace game
