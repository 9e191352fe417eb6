#pragma once

#include <array>
#include <vector>

#include "engine/animation/animator.h"
#include "player/animation/mecanim_state_record.h"
#include "player/animation/player_mecanim_config.h"

namespace game {

// Network animator: makes a record of what an animator plays, and makes the animator of another client play
// it.
//
// Only floats travel, by their order; bools, integers and triggers don't: what they lead to arrives as the
// state of a layer.
class MecanimStateSynchronizer {
public:
    void Configure(const Ref<PlayerMecanimConfig>& value);
    // The animator must have the config's state machine already. Forgets the layers of the one before.
    void SetAnimator(const Ref<Animator>& value);
    // Received states are replaced as the config says. On after SetAnimator.
    bool RemapEnabled = true;

    // --- the player's own client ---

    // Called once each frame, after the animation: notes when a layer has come to a new state.
    void TrackLayerChanges(float time);
    void CaptureRecord(MecanimStateRecord& record) const;

    // --- the others ---

    // Plays a received record. One without layers is ignored. Someone who can't be seen isn't animated.
    void ApplyRecord(const MecanimStateRecord& record, bool visible);
    // A layer of the last record; all zero before the first.
    MecanimLayerState GetLayerState(int layer) const;

private:
    // When a layer came to its present state, and by which transition if others see it.
    struct LayerChange {
        NameHash state;
        float time = 0;
        const MecanimTransitionInfo* transition = nullptr;
    };
    // A float that travels, divided by the scale.
    struct SyncedFloat {
        NameHash name;
        float scale = 1;
    };

    // The transition that the layer is in, if others see it.
    const MecanimTransitionInfo* FindTransition(int layer) const;
    void Remap(MecanimLayerState& state) const;
    void Show(const MecanimLayerState& state);

    Ref<PlayerMecanimConfig> config;
    Ref<Animator> animator;
    std::vector<SyncedFloat> floats;
    std::array<LayerChange, 2> layerChanges;
    float currentTime = 0;
    MecanimStateRecord lastRecord;
};

}  // namespace game
