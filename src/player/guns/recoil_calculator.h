#pragma once

#include "player/guns/shot_message.h"
#include "weapons/gun_parameters.h"

namespace game {

// Where a gun points beside the aim. Degrees; up and right are positive.
struct RecoilState {
    float XDeviation = 0;  // pitch
    float YDeviation = 0;  // yaw
    // The angle by which chance may add to that.
    float AngleDispertion = 0;
};

// The recoil of one gun: a pattern that can be learned. Each shot leads on along the gun's pattern of pitch
// and yaw, at a limited speed; between shots all of it falls back to the aim. No chance is in it. Times are
// seconds on the gun's own clock.
class RecoilCalculator {
public:
    explicit RecoilCalculator(const Ref<GunParameters>& parameters) : parameters(parameters) {}

    // At a shot, from which the next one goes on.
    RecoilState RegisterShot(float time);
    // At any time after the last shot; changes nothing of what follows.
    RecoilState Evaluate(float time);
    // How far along the pattern the gun was at the last look.
    float Progress() const { return progress; }

    // What the other clients need for the same recoil.
    RecoilMessage CreateMessage() const { return lastShot; }
    void ApplyMessage(const RecoilMessage& message) { lastShot = message; }

private:
    // A point of the pattern.
    Vector2 GetDeviation(float patternProgress) const;
    // What one shot adds to the progress.
    float Step() const;

    Ref<GunParameters> parameters;
    RecoilMessage lastShot;
    float progress = 0;
    Vector2 offset;
};

}  // namespace game
