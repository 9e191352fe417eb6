#include "hud/player_marker_presenter.h"

#include "engine/render/camera.h"
#include "matchdata/player_properties_extensions.h"
#include "player/player_controller.h"
#include "room/room_client.h"

namespace game {

namespace {

constexpr float visibleAlpha = 0.84f;
constexpr float hiddenAlpha = 0.4f;
// Seconds that a teammate's panel and an enemy's marker stay after the last look, and that a look at an enemy
// takes to show them.
constexpr float teammateLinger = 0.5f;
constexpr float enemyLinger = 0.3f;
constexpr float enemyDelay = 0.07f;

}  // namespace

void PlayerMarkerPresenter::Present(PlayerMarkerView& view, PlayerMarkerTrigger& trigger, Vector3 point) {
    const Ref<PlayerController>& player = trigger.GetPlayerController();
    // Also that of somebody who is dead, and of whoever watches.
    const Team localTeam = PlayerPropertiesExtensions::GetTeam(RoomClient::Current().LocalPlayer());
    const bool isTeammate = player->GetTeam() == localTeam;
    if (view.GetPlayerController() != player || view.GetTeam() != localTeam) {
        view.SetPlayerController(player);
        view.SetTeam(localTeam);
        view.SetName(player->Player().Nickname());
        view.SetPlayerSideColor(isTeammate ? PlayerMarkerView::PlayerSide::Teammate
                                           : PlayerMarkerView::PlayerSide::Enemy);
        view.SetHpBarActive(isTeammate);
    }
    view.SetObjectDistance(
        Vector3::Distance(player->GetObject().Position(), trigger.CurrentCamera()->GetObject().Position()));
    if (isTeammate) {
        PresentTeammate(view, trigger, point);
    } else {
        PresentEnemy(view, trigger, point);
    }
}

void PlayerMarkerPresenter::PresentTeammate(PlayerMarkerView& view, const PlayerMarkerTrigger& trigger,
                                            Vector3 point) {
    view.SetLabelVisible(true);
    const bool isVisible = trigger.Visibility() == MarkerTrigger::VisibilityState::Visible;
    view.SetLabelAlpha(isVisible ? visibleAlpha : hiddenAlpha);
    if (trigger.IsApproached()) {
        view.SetInfoVisivle(true);
        view.SetHp(trigger.GetPlayerController()->GetHealth());
    } else if (trigger.CastHitEndPastTime() > teammateLinger) {
        view.SetInfoVisivle(false);
    }
    view.SetScreenPosition(point);
}

void PlayerMarkerPresenter::PresentEnemy(PlayerMarkerView& view, const PlayerMarkerTrigger& trigger,
                                         Vector3 point) {
    const bool isGone = !trigger.IsApproached() && trigger.CastHitEndPastTime() > enemyLinger;
    const bool isLookedAt = trigger.IsApproached() && trigger.CastHitStartPastTime() > enemyDelay;
    if (isGone || isLookedAt) {
        view.SetLabelVisible(isLookedAt);
        // Nothing but the name is told of an enemy.
        view.SetInfoVisivle(isLookedAt && !trigger.GetPlayerController()->Player().Nickname().empty());
    }
    if (!isGone) view.SetScreenPosition(point);
}

}  // namespace game
