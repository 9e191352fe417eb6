#pragma once

#include <string>
#include <vector>

#include "engine/animation/rig.h"
#include "engine/animation/state_machine.h"
#include "engine/assets/asset.h"
#include "player/animation/mecanim_transition_info.h"

namespace game {

// How bodies are animated, and what of it the other clients get to see.
class PlayerMecanimConfig : public Asset {
public:
    // What the weapon layer shows instead of a state from another client.
    struct StatePair {
        int32_t SourceStateHash = 0;
        int32_t TargetStateHash = 0;

        void VisitFields(FieldVisitor& visit);
    };

    Ref<StateMachine> animatorController;
    Ref<Rig> avatar;
    // The transitions that others see; after any other one they see the new state at once.
    std::vector<MecanimTransitionInfo> transitionList;
    // Parameters that don't travel, though they are floats.
    std::vector<std::string> nonSyncParatetres;
    std::vector<StatePair> StateRemaper;
    // States that others never show.
    std::vector<std::string> ExcludedStates;

    void VisitFields(FieldVisitor& visit) override;
};

}  // namespace game
