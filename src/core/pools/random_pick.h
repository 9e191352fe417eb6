#pragma once

#include <iterator>
#include <random>
#include <ranges>

#include "engine/maths/random.h"

namespace game {

class RandomPick {
public:
    // One element, all equally likely; the type's default value when there is none. For any sequence.
    template <std::ranges::forward_range R>
    static std::ranges::range_value_t<R> GetRandomElement(const R& enumerable) {
        const auto count = std::ranges::distance(enumerable);
        if (count == 0) return {};
        std::minstd_rand generator{std::random_device()()};
        const auto index = std::uniform_int_distribution<std::ptrdiff_t>(0, count - 1)(generator);
        return *std::next(std::ranges::begin(enumerable), index);
    }
};

class ArrayRandom {
public:
    // One element of a list that is not empty, by the client's random numbers, which a test can seed.
    template <std::ranges::random_access_range R>
    static std::ranges::range_value_t<R> GetRandom(const R& array) {
        return std::ranges::begin(array)[Random::Range(0, int(std::ranges::size(array)))];
    }
};

}  // namespace game
