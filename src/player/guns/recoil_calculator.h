#pragma once

#include <string>

#include "player/guns/shot_message.h"
#include "weapons/gun_parameters.h"

namespace game {

// Where recoil points a gun beside the aim. Degrees; up and right are positive.
struct RecoilState {
    float XDeviation = 0;  // pitch
    float YDeviation = 0;  // yaw
    // The spread: the angle by which chance may add to that.
    float AngleDispertion = 0;
    // A point of RandomSpread for each shot, which only ToString shows: the bullets draw their own.
    Vector2 RelativeDispersion;

    // All of it with its names, for the log.
    std::string ToString() const;
};

// The recoil pattern (spray pattern) of one gun, which can be learned. Each shot leads on along the gun's
// pattern of pitch and yaw, at a limited speed; between shots all of it falls back to the aim. None of that is
// chance; the spread around it is. Times are seconds on the gun's own clock. The recoil is applied to bullets
// in GunController::Fire (gun_firing.cpp), and to the view in UpdateCameraRecoil (gun_accuracy.cpp).
class RecoilCalculator {
public:
    explicit RecoilCalculator(const Ref<GunParameters>& parameters) : parameters(parameters) {}

    // The recoil at a shot, from which the next one goes on.
    RecoilState RegisterShot(float time);
    // The recoil at any time after the last shot; changes nothing of what follows.
    RecoilState Evaluate(float time);
    // How far along the pattern the gun was at the last look.
    float Progress() const { return progress; }
    // Where chance takes a shot: a point within a circle of radius 1. Even over the radius, so shots gather in
    // the middle.
    static Vector2 RandomSpread();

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
