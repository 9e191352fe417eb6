#pragma once

#include <optional>
#include <string>
#include <utility>

#include "core/backend/orvex_notification.h"
#include "engine/base/client.h"

namespace game {

// Where the back end is. Whoever starts the game sets it; without that it is on this computer.
struct BackendAddress {
    std::string Host = "127.0.0.1";
    int Port = 2222;
};

// Starts the back-end client.
class BackendEngineBridge {
public:
    static inline ClientLocal<BackendAddress> Address;
    // The file in which all that players had is kept, when this computer's back end couldn't read it any
    // more. The player is told once, in the menu.
    static inline ClientLocal<std::string> KeptData;

    // Makes the player API with its services, and the object that ties it to the frame loop. OrvexException
    // when it is there already.
    static void Init();

    static bool HasPendingNotification() { return notification->has_value(); }
    // The notification with which the game was started. It can be taken once.
    static std::optional<OrvexNotification> TakePendingNotification() {
        return std::exchange(*notification, std::nullopt);
    }

private:
    static inline ClientLocal<std::optional<OrvexNotification>> notification;
};

}  // namespace game
