#pragma once

#include <functional>

namespace game {

// A parallel loop: does the work for each number below the count, on several threads, and returns when all is
// done.
void ParallelFor(int count, const std::function<void(int)>& work);

}  // namespace game
