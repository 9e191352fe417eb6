#pragma once

namespace game {

// How far a shot may go astray now (spread and recoil), for the size of the crosshair. Degrees; 0 for all
// that is no gun.
struct AccuracyData {
    // The spread: the angle by chance.
    float AccuracyAngle = 0;
    // The recoil: the larger of pitch and yaw.
    float RecoilAngle = 0;
};

}  // namespace game
