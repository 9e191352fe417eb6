#pragma once

#include <exception>

namespace game {

struct PlayerRequestClosedEventArgs;

// Tells the player in a sentence why the request that they have just made came to nothing.
struct RequestClosedNotifier {
    // Tells why a request was closed. Says nothing of one that was settled, or cancelled.
    static void Notify(const PlayerRequestClosedEventArgs& args);
    // Tells that the back end has refused to make the request.
    static void NotifyRefused(const std::exception_ptr& failure);
};

}  // namespace game
