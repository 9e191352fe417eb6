#pragma once

#include <string>

#include "match/timed_match_state.h"

namespace game {

class WinnersView;

// The end of the fight: which team has won, and who was its best player.
class TeamWinnersState : public TimedMatchState {
public:
    // Takes the seconds that it lasts, and a text with the best player's name as {0}.
    TeamWinnersState(double duration, std::string mvpTextFormat)
        : TimedMatchState(duration), mvpTextFormat(std::move(mvpTextFormat)) {}

    uint8_t GetId() const override;
    void Setup(GameController& controller) override;
    RoomTable Init() override;
    void Enter() override;

protected:
    void OnEnter() override;
    void OnExit() override {}

private:
    const std::string mvpTextFormat;
    Ref<GameController> gameController;
    Ref<WinnersView> winnersView;
};

}  // namespace game
