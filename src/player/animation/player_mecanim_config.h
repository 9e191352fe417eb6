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
        // For whoever reads the asset; the hashes alone count.
        std::string WeaponName;
        bool Transitional = false;
        std::string SourceStateName;
        std::string TargetStateName;
        int32_t SourceStateHash = 0;
        int32_t TargetStateHash = 0;

        void VisitFields(FieldVisitor& visit);
    };

    struct BufferedFloatParameters {
        int32_t LayerId = 0;
        std::string Name;
        int32_t Hash = 0;

        void VisitFields(FieldVisitor& visit);
    };
    struct StateHashToStringPair {
        std::string Name;
        int32_t NameHash = 0;

        void VisitFields(FieldVisitor& visit);
    };

    // The transitions that others see; after any other one they see the new state at once.
    std::vector<MecanimTransitionInfo> transitionList;
    // Nobody asks for these two yet.
    float maxTransitionNormalizedTimeDeviation = 0;
    float maxStateNormalizedTimeDeviation = 0;
    // Parameters that don't travel, though they are floats.
    std::vector<std::string> nonSyncParatetres;
    std::vector<StatePair> StateRemaper;
    // Nobody asks for them yet.
    std::vector<BufferedFloatParameters> BufferedFloatParams;
    // States that others never show.
    std::vector<StateHashToStringPair> ExcludedStates;
    Ref<StateMachine> animatorController;
    Ref<Rig> avatar;

    void VisitFields(FieldVisitor& visit) override;
};

}  // namespace game
