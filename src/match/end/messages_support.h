#pragma once

#include "engine/objects/component.h"
#include "matchdata/match_room_info.h"

namespace game {

// Gives the player's private messages a place in a match: the menu's screen for them, over everything else,
// and the number of chats with something new on the pause button.
class MessagesSupport : public Component {
public:
    void OnCreate() override;

private:
    void OnGameInit(const MatchRoomInfo& info);
    Routine CreateUi();
};

}  // namespace game
