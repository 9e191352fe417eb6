#pragma once

#include "match/end/final_phase_state.h"

namespace game {

class NextGameSearch;
class VideoBonus;
class WaitForNextGameView;

// The last moments before the next match. The client leaves this one then, so the state never ends by itself.
class WaitForNextGameState : public FinalPhaseState {
public:
    // See NextGameSearch for what follows after so many matches in a row.
    WaitForNextGameState(double duration, int maxSessionId)
        : FinalPhaseState(duration), maxSessionId(maxSessionId) {}

    uint8_t GetId() const override;
    void Setup(GameController& controller) override;
    // InvalidOperationException "Unsupported Private expected Public" in a room that isn't open to everybody:
    // there is no next match for it.
    RoomTable Init() override;
    void Enter() override;
    void Update() override;
    bool IsFinished() override { return false; }

private:
    const int maxSessionId;
    Ref<WaitForNextGameView> view;
    Ref<NextGameSearch> search;
    Ref<VideoBonus> bonus;
};

}  // namespace game
