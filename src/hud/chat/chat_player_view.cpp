#include "hud/chat/chat_player_view.h"

#include "matchdata/chat_manager.h"

namespace game {

REGISTER_CLASS(ChatPlayerView);

void ChatPlayerView::Show(const RoomPlayer& newPlayer) {
    PlayerView::Show(newPlayer);
    player = newPlayer;
    _mutedState->SetActive(ChatManager::Instance()->IsPlayerMuted(player));
}

void ChatPlayerView::OnPointerClick(const PointerEvent&) {
    if (ClickHandler) ClickHandler(player);
}

void ChatPlayerView::VisitFields(FieldVisitor& visit) {
    PlayerView::VisitFields(visit);
    visit(FIELD(_popupPoint));
    visit(FIELD(_mutedState));
}

}  // namespace game
