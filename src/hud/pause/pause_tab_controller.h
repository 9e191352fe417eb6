#pragma once

#include <memory>

#include "core/world/team.h"
#include "room/room_player.h"
#include "ui/lists/view_pool.h"
#include "ui/tabs/tab_controller.h"

namespace game {

class Button;
class PausePlayerView;
class PlayerActionPopupMenu;
struct PointerEvent;

// Who plays, by teams, as of the moment it was opened; and the way out of the match.
class PauseTabController : public TabController<PauseTabController> {
public:
    Action<> ExitGameHandler;

    void Init() override;
    void Refresh();

    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override { Refresh(); }
    void OnClose() override {}

private:
    using Rows = std::unique_ptr<ViewPool<PausePlayerView>>;
    Rows MakeRows(const Ref<PausePlayerView>& prefab);
    void Fill(ViewPool<PausePlayerView>& rows, Team team);
    void OnPlayerClick(const RoomPlayer& player, const PointerEvent& event);
    void OnExitClick() { ExitGameHandler(); }

    Ref<PausePlayerView> _ctPrefab;
    Ref<PausePlayerView> _trPrefab;
    // The most players of each team that are listed.
    int32_t _poolSize = 5;
    Ref<Button> _exitButton;
    Ref<PlayerActionPopupMenu> _popupMenu;
    Rows ctRows;
    Rows trRows;
};

}  // namespace game
