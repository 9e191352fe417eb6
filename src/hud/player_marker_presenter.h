#pragma once

#include "player/markers/marker_presenter.h"
#include "player/markers/player_marker_trigger.h"
#include "player/markers/player_marker_view.h"

namespace game {

// Shows name tags: those of teammates at all times, also behind walls, and more of them while the player
// looks at them. Enemies have one only while the player looks at them.
class PlayerMarkerPresenter : public MarkerPresenterOf<PlayerMarkerView, PlayerMarkerTrigger> {
public:
    void Present(PlayerMarkerView& view, PlayerMarkerTrigger& trigger, Vector3 point) override;

private:
    static void PresentTeammate(PlayerMarkerView& view, const PlayerMarkerTrigger& trigger, Vector3 point);
    static void PresentEnemy(PlayerMarkerView& view, const PlayerMarkerTrigger& trigger, Vector3 point);
};

}  // namespace game
