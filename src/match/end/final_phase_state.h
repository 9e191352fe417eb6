#pragma once

#include "match/timed_match_state.h"

namespace game {

class ChatMessagesView;
class FinalHud;
class MatchEarnings;
class StatisticsView;

// The base of the states after a match. They share one screen, which the first of them opens and none closes;
// its close button leaves the match.
// Whoever comes back to the room late gets in any of them what the earlier ones give.
class FinalPhaseState : public TimedMatchState {
public:
    using TimedMatchState::TimedMatchState;

    void Setup(GameController& controller) override;
    void Enter() override;

protected:
    // Lets the music go on.
    void OnEnter() override {}
    void OnExit() override {}

    const Ref<game::FinalHud>& FinalHud() const { return finalHud; }
    const Ref<ChatMessagesView>& ChatView() const { return chatView; }
    const Ref<MatchEarnings>& Earnings() const { return earnings; }

private:
    Ref<game::FinalHud> finalHud;
    Ref<StatisticsView> statisticsView;
    Ref<ChatMessagesView> chatView;
    Ref<MatchEarnings> earnings;
};

}  // namespace game
