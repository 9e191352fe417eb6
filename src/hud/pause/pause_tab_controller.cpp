#include "hud/pause/pause_tab_controller.h"

#include <algorithm>

#include "engine/widgets/control.h"
#include "hud/pause/pause_player_view.h"
#include "hud/pause/player_action_popup_menu.h"
#include "matchdata/player_properties_extensions.h"
#include "room/room_client.h"

namespace game {

REGISTER_CLASS(PauseTabController);

void PauseTabController::Init() {
    TabController::Init();
    ctRows = MakeRows(_ctPrefab);
    trRows = MakeRows(_trPrefab);
    _exitButton->Clicked.Add(this, &PauseTabController::OnExitClick);
}

PauseTabController::Rows PauseTabController::MakeRows(const Ref<PausePlayerView>& prefab) {
    Rows rows = std::make_unique<ViewPool<PausePlayerView>>(prefab, _poolSize);
    for (const Ref<PausePlayerView>& row : rows->GetItems(_poolSize)) {
        row->ClickHandler = [this](const RoomPlayer& player, const PointerEvent& event) {
            OnPlayerClick(player, event);
        };
    }
    rows->HideAll();
    return rows;
}

void PauseTabController::Refresh() {
    Fill(*trRows, Team::Tr);
    Fill(*ctRows, Team::Ct);
}

void PauseTabController::Fill(ViewPool<PausePlayerView>& rows, Team team) {
    const std::vector<RoomPlayer> players =
        PlayerPropertiesExtensions::GetByTeam(RoomClient::Current().Players(), team, false);
    const auto& shown = rows.GetItems(std::min(int(players.size()), _poolSize));
    for (size_t i = 0; i < shown.size(); ++i) shown[i]->Show(players[i]);
}

void PauseTabController::OnPlayerClick(const RoomPlayer& player, const PointerEvent& event) {
    _popupMenu->Show(player, event.position, true);
}

void PauseTabController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_ctPrefab));
    visit(FIELD(_trPrefab));
    visit(FIELD(_poolSize));
    visit(FIELD(_exitButton));
    visit(FIELD(_popupMenu));
}

}  // namespace game
