/*
 * Fades a lens flare over an interval, then starts again or switches off. Play sets the countdown
 * and makes the first step at once, and OnFrame carries it on. Init has to come before Play and
 * Stop, which use the flare it finds.
 */
#include "player/bomb/bomb_indicator.h"

#include <algorithm>

#include "core/world/component_extensions.h"
#include "core/world/main_camera.h"
#include "engine/objects/loop.h"
#include "engine/render/lens_flare.h"

namespace game {

REGISTER_CLASS(BombIndicator);

// Metres. Nearer than that it gets no brighter.
static constexpr float SmallestDistance = 0.2f;

void BombIndicator::Init() {
    if (lensFlare) return;
    lensFlare = GetRequiredComponentInChildren<LensFlare>(*this);
    Stop();
}

void BombIndicator::Play(float seconds, float light, bool again) {
    interval = remaining = seconds;
    brightness = light;
    loop = again;
    if (lensFlare->GetFlare() != flare) lensFlare->SetFlare(flare);
    SetEnabled(true);
    lensFlare->SetEnabled(true);
    Step();
}

void BombIndicator::Stop() {
    SetEnabled(false);
    lensFlare->SetEnabled(false);
}

void BombIndicator::OnDisabled() {
    // Keeps the flare from staying lit when the component is disabled by other means than Stop.
    if (lensFlare) lensFlare->SetEnabled(false);
}

void BombIndicator::OnFrame() {
    Step();
}

void BombIndicator::Step() {
    if (interval <= 0) return;
    const float distance =
        Vector3::Distance(GetObject().Position(), MainCamera::Instance()->Transform().Position());
    // With brightness 2, half the interval left and 4 m to the camera this gives 2 * 0.5 / 4 =
    // 0.25.
    lensFlare->SetBrightness(brightness * (remaining / interval) / std::max(distance, SmallestDistance));
    remaining -= Time::Delta();
    if (remaining > 0) return;
    if (loop) {
        remaining = interval;
    } else {
        Stop();
    }
}

}  // namespace game
