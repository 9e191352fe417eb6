#pragma once

#include <exception>

namespace game {

struct PlayerRequestClosedEventArgs;

// Tells the player in a sentence why the request that they have just made came to nothing.
struct RequestClosedNotifier {
    // Says nothing of a request that was settled, or cancelled.
    static void Notify(const PlayerRequestClosedEventArgs& args);
    // The back end has refused to make it.
    static void NotifyRefused(const std::exception_ptr& failure);
};

}  // namespace game
