#pragma once

#include <memory>
#include <vector>

#include "engine/maths/colour.h"

namespace game {

// An animation curve: a value over time, given by keyframes. Copies share the keys, which never change.
// Default-made it is absent: false, and 0 everywhere.
class Curve {
public:
    // Slopes are in value per time. An infinite one holds the value up to the next key.
    struct Key {
        float time = 0;
        float value = 0;
        float slopeBefore = 0;
        float slopeBehind = 0;
        bool operator==(const Key&) const = default;
    };

    Curve() = default;
    // Keys are sorted by time if they aren't.
    explicit Curve(std::vector<Key> keys);
    struct Point {
        float time;
        float value;
    };
    // Straight lines between points.
    static Curve Linear(const std::vector<Point>& points);

    explicit operator bool() const { return keys != nullptr; }
    const std::vector<Key>& Keys() const;
    // The value at a time. Before the first key and after the last it is that key's value.
    float operator()(float time) const;
    // Two curves with the same keys are equal.
    bool operator==(const Curve& other) const { return Keys() == other.Keys(); }

private:
    std::shared_ptr<const std::vector<Key>> keys;
};

// Colours over time, with straight lines between the keys and the end keys' colours outside. White without
// keys.
struct Gradient {
    struct Key {
        float time = 0;
        Colour colour;
        bool operator==(const Key&) const = default;
    };
    // The keys in ascending order of time.
    std::vector<Key> keys;

    Colour operator()(float time) const;
    bool operator==(const Gradient&) const = default;
};

}  // namespace game
