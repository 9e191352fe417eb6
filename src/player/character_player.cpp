#include "player/character_player.h"

#include "core/world/component_extensions.h"
#include "player/player_controller.h"

namespace game {

// Seconds. States come every 67 ms: one of them may get lost, and nobody sees it.
static constexpr float playbackDelay = 0.18f;

void CharacterPlayer::OnPreInitialize() {
    SetInterpolationDelay(playbackDelay);
    player = GetRequiredComponent<PlayerController>(*this);
}

void CharacterPlayer::OnInitialize() {
    interpolator.SetVisibility(OcclusionState::Visible);
}

void CharacterPlayer::OnReturnToPool() {
    Clear();
    isStarted = false;
}

void CharacterPlayer::ApplySnapshot(const PlayerSnapshot& snapshot) {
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
