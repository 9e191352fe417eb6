#include "player/replication/character_player.h"

#include <algorithm>
#include <utility>

#include "core/world/component_extensions.h"
#include "engine/objects/loop.h"
#include "player/player_controller.h"

namespace game {

// Others are shown as late as their line needs, and no later. In seconds.
static constexpr float shortestDelay = 0.07f;
static constexpr float longestDelay = 0.25f;
// Until the line is known: enough for one lost state, since they come every 67 ms.
static constexpr float firstDelay = 0.17f;
// For frames that come late here.
static constexpr float reserve = 0.008f;
// A delay that was needed once is kept at least so long.
static constexpr float stretch = 8;
// How much slower or faster than time they are played meanwhile.
static constexpr float slowdown = 0.25f;
static constexpr float hurry = 0.03f;

void CharacterPlayer::OnPreInitialize() {
    SetInterpolationDelay(firstDelay);
    player = GetRequiredComponent<PlayerController>(*this);
}

void CharacterPlayer::OnInitialize() {
    interpolator.SetVisibility(OcclusionState::Visible);
}

void CharacterPlayer::OnReturnToPool() {
    Clear();
    isStarted = false;
}

void CharacterPlayer::AddSnapshot(const PlayerSnapshot& snapshot) {
    if (isStarted) needed = std::max(needed, std::min(NeededDelay(), longestDelay));
    ObjectPlayer::AddSnapshot(snapshot);
}

void CharacterPlayer::OnFrame() {
    if (isStarted) AdaptDelay();
    ObjectPlayer::OnFrame();
}

void CharacterPlayer::AdaptDelay() {
    stretchAge += Time::Delta();
    if (stretchAge > stretch) {
        stretchAge = 0;
        neededBefore = std::exchange(needed, 0.0f);
    }
    const float goal = std::clamp(std::max(needed, neededBefore) + reserve, shortestDelay, longestDelay);
    const float missing = goal - InterpolationDelay();
    const float step = Time::Delta() * (missing > 0 ? slowdown : hurry);
    SetInterpolationDelay(InterpolationDelay() + std::clamp(missing, -step, step));
}

void CharacterPlayer::ApplySnapshot(const PlayerSnapshot& snapshot) {
    if (!player->IsPresent()) return;
    if (!isStarted) {
        isStarted = true;
        player->PostInitialize();
        // Being found in view has evaluated the playback again, and so applied the state already.
        if (interpolator.Visibility() != OcclusionState::Invisible) return;
    }
    player->SetSnapshot(snapshot);
}

REGISTER_CLASS(CharacterPlayer);

}  // namespace game
