#pragma once

#include <algorithm>
#include <random>

namespace game {

struct ListShuffle {
    // Every order is equally likely. From any thread.
    template <class List>
    static void Shuffle(List& list) {
        std::mt19937 generator{std::random_device()()};
        std::shuffle(list.begin(), list.end(), generator);
    }
};

}  // namespace game
