#pragma once

#include <string>
#include <vector>

#include "match/end/final_phase_state.h"
#include "room/room_player.h"

namespace game {

class LevelDefinition;
class NextLevelVotingView;

// The players vote for the level of the next match, among three that the master has drawn.
class NextLevelVoteState : public FinalPhaseState {
public:
    using FinalPhaseState::FinalPhaseState;

    uint8_t GetId() const override;
    void Setup(GameController& controller) override;
    RoomTable Init() override;
    void Enter() override;
    void Update() override;
    // True once no vote counts any more, on any client.
    bool IsFinished() override;
    // The level that has won: one of those with the most votes.
    RoomTable GetExitProperties() override;
    void Exit() override;

    // The levels to vote for, in the order of their names.
    static std::vector<std::string> GetNextLevels();

private:
    // Those from which the winner is drawn: all, when nobody has voted.
    static std::vector<std::string> GetFinalLevels();
    static void OnVote(const RoomPlayer& sender, const std::string& levelName);

    Ref<NextLevelVotingView> votingView;
    // Those that are shown, whatever the room says later.
    std::vector<Ref<LevelDefinition>> levels;
};

}  // namespace game
