#pragma once

#include <vector>

namespace game {

// A smooth line through keys: a value for any time. Before the first key and after the last it keeps their values;
// without keys it is 0. Part of parameter assets, and of what clips animate.
struct Curve {
    struct Key {
        float time = 0;
        float value = 0;
        // Slopes on the way to the key and away from it; 0 eases in and out.
        float in = 0;
        float out = 0;

        template <class Visitor>
        void VisitFields(Visitor& visit) {
            visit("time", time);
            visit("value", value);
            visit("in", in);
            visit("out", out);
        }
    };

    // By rising time.
    std::vector<Key> keys;

    float Evaluate(float time) const;
    float operator()(float time) const { return Evaluate(time); }

    static Curve Constant(float value) { return {{{0, value, 0, 0}}}; }
    // Straight from one point to the other.
    static Curve Linear(float fromTime, float fromValue, float toTime, float toValue);

    template <class Visitor>
    void VisitFields(Visitor& visit) {
        visit("keys", keys);
    }
};

}  // namespace game
