#pragma once

#include "player/occlusion/occlusion_handler.h"
#include "player/replication/object_player.h"
#include "player/replication/player_interpolator.h"

namespace game {

class PlayerController;

// Plays back a player who belongs to another client (snapshot interpolation, see ObjectPlayer). With the
// first state they come into the game.
class CharacterPlayer : public ObjectPlayer, public IOcclusionHandler {
public:
    // Called by the NetworkController beside it.
    void OnPreInitialize();
    void OnInitialize();
    void OnReturnToPool();

    // Adds the newest state, as for the base.
    void AddSnapshot(const PlayerSnapshot& snapshot);
    void OnFrame() override;

    void OnOcclusionBecameVisible() override { interpolator.SetVisibility(OcclusionState::Visible); }
    // Brings the player up to date in the very frame in which they come into view.
    void OnOcclusionPostBecameVisible() override { Evaluate(); }
    void OnOcclusionBecameInvisible() override { interpolator.SetVisibility(OcclusionState::Invisible); }

protected:
    Interpolator<PlayerSnapshot>& GetInterpolator() override { return interpolator; }
    void ApplySnapshot(const PlayerSnapshot& snapshot) override;

private:
    void AdaptDelay();

    PlayerInterpolator interpolator;
    Ref<PlayerController> player;
    bool isStarted = false;
    // The longest delay that was needed lately: in this stretch of some seconds, and in the one before.
    float needed = 0;
    float neededBefore = 0.16f;
    float stretchAge = 0;
};

}  // namespace game
