#pragma once

#include <functional>

#include "engine/widgets/pointer.h"
#include "hud/player_view.h"

namespace game {

// Another player beside the chat, and whether they speak, or the local one has muted them.
class ChatPlayerView : public PlayerView, public PointerClickHandler {
public:
    // Called with the player who is shown.
    std::function<void(const RoomPlayer&)> ClickHandler;
    // The place for a menu about them.
    const Ref<Object>& PopupPoint() const { return _popupPoint; }

    using PlayerView::Show;
    void Show(const RoomPlayer& newPlayer) override;
    void OnPointerClick(const PointerEvent&) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Object> _popupPoint;
    Ref<Object> _speakingState;
    Ref<Object> _mutedState;
    RoomPlayer player;
};

}  // namespace game
