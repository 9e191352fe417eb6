#pragma once

namespace game {

// How far a shot may go astray now, for the crosshair. Degrees; 0 for all that is no gun.
struct AccuracyData {
    // By chance.
    float AccuracyAngle = 0;
    // By recoil: the larger of pitch and yaw.
    float RecoilAngle = 0;
};

}  // namespace game
