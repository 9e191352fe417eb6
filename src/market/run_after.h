#pragma once

#include <functional>

#include "engine/base/task.h"

namespace game {

// Starts work once the one before has ended, whatever its end; none counts as ended. For calls to the back
// end that mustn't overtake each other, such as following a topic and leaving it:
//
//     following = RunAfter(following, [market] { return market->SubscribeToTrades(); });
Task<> RunAfter(Task<> previous, std::function<Task<>()> start);
// The same for leaving a topic, which ends with the connection anyway.
Task<> LeaveAfter(Task<> previous, std::function<Task<>()> leave);

}  // namespace game
