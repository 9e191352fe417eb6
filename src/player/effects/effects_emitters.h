#pragma once

#include "engine/base/ref.h"

namespace game {

class Camera;

// The effects of shots: SurfaceImpactsEmitter, CharacterImpactsEmitter, MuzzleFlashEmitter and
// BulletTraceEmitter. Each has all that it shows ready before the first shot; then nothing is made any more.
struct EffectsEmitters {
    // Called once a match, after the WeaponManager. Bullets that pass this camera are heard.
    static void Init(const Ref<Camera>& camera);
};

}  // namespace game
