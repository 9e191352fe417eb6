#pragma once

#include "match/end/final_phase_state.h"

namespace game {

class EventScoreUpView;
class RewardView;

// The players see what each of them is given for the match.
class RewardState : public FinalPhaseState {
public:
    // The seconds that it lasts; for the rest see MatchEarnings.
    RewardState(double duration, float minPlayTime, int goodGamePlaces)
        : FinalPhaseState(duration), minPlayTime(minPlayTime), goodGamePlaces(goodGamePlaces) {}

    uint8_t GetId() const override;
    void Setup(GameController& controller) override;
    void Enter() override;
    void Update() override {}
    void Exit() override;

private:
    const float minPlayTime;
    const int goodGamePlaces;
    Ref<RewardView> rewardView;
    Ref<EventScoreUpView> scoreUpView;
};

}  // namespace game
