#pragma once

#include "engine/objects/component.h"

namespace game {

class Flare;
class LensFlare;

// The light that blinks on the bomb: each signal starts bright and fades. It is off until Play.
class BombIndicator : public Component {
public:
    // Sets the flare that the next Play shows.
    void SetFlare(const Ref<Flare>& value) { flare = value; }
    // Finds the light. RequiredComponentException without a LensFlare below. A second call does nothing.
    void Init();
    // Blinks for so many seconds, as bright as that from a metre away; again and again if it loops.
    void Play(float interval, float brightness, bool loop);
    void Stop();

    void OnCreate() override { Init(); }
    void OnFrame() override;
    void OnDisabled() override;

private:
    void Step();

    Ref<LensFlare> lensFlare;
    Ref<Flare> flare;
    float brightness = 0;
    float interval = 0;
    float remaining = 0;
    bool loop = false;
};

}  // namespace game
