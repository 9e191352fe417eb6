#pragma once

namespace game {

// Works out the states between two snapshots of a kind.
//
//     class MovementInterpolator : public Interpolator<MovementSnapshot> {
template <class TSnapshot>
class Interpolator {
public:
    virtual ~Interpolator() = default;
    // The state at a fraction of the way from the older to the newer one, which may be the same. The result
    // belongs to the interpolator and holds until the next call.
    virtual const TSnapshot& Interpolate(const TSnapshot& from, const TSnapshot& to, float t) = 0;
};

}  // namespace game
