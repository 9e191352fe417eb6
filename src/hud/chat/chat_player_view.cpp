#include "hud/chat/chat_player_view.h"

#include "matchdata/chat_manager.h"
#include "matchdata/voice/voice_manager.h"

namespace game {

REGISTER_CLASS(ChatPlayerView);

void ChatPlayerView::Show(const RoomPlayer& newPlayer) {
    PlayerView::Show(newPlayer);
    player = newPlayer;
    const bool isMuted = ChatManager::Instance()->IsPlayerMuted(player);
    _mutedState->SetActive(isMuted);
    if (!isMuted) _speakingState->SetActive(VoiceManager::Instance()->IsSpeaking(player));
}

void ChatPlayerView::OnPointerClick(const PointerEvent&) {
    if (ClickHandler) ClickHandler(player);
}

void ChatPlayerView::VisitFields(FieldVisitor& visit) {
    PlayerView::VisitFields(visit);
    visit(FIELD(_popupPoint));
    visit(FIELD(_speakingState));
    visit(FIELD(_mutedState));
}

}  // namespace game
