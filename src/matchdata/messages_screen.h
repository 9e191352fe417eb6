#pragma once

#include <memory>

#include "engine/base/client.h"
#include "engine/base/ref.h"

namespace game {

class OrvexFriend;

// What a match wants of the screen with the player's messages, which is a screen of the menu. The component
// that implements it is a TabController too: that opens it and counts what is new.
class IMessagesScreen {
public:
    virtual ~IMessagesScreen() = default;
    // Opens the chat with a player, who needs not be a friend.
    virtual void OpenWith(const std::shared_ptr<OrvexFriend>& player) = 0;

    // The screen of the match; missing when it has none.
    static inline ClientLocal<Ref<IMessagesScreen>> Current;
};

}  // namespace game
