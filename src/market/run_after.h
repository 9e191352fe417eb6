#pragma once

#include <functional>

#include "engine/base/task.h"

namespace game {

// Starts work once the one before has ended, whatever its end; none counts as ended. For calls to the back
// end that mustn't overtake each other, such as following a topic and leaving it:
//
//     following = RunAfter(following, [market] { return market->SubscribeToTrades(); });
//
// A lost connection is no failure: topics end with it, and the menu opens its screen anew with the next one.
Task<> RunAfter(Task<> previous, std::function<Task<>()> start);

}  // namespace game
