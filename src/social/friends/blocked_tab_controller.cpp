#include "social/friends/blocked_tab_controller.h"

#include "core/texts/localized_texts.h"

namespace game {

REGISTER_CLASS(BlockedTabController);

void BlockedTabController::Init() {
    PlayerListTab::Init();
    _scrollView->EmptyText = Term("Friends/NobodyBlocked")();
}

}  // namespace game
