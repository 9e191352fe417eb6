#pragma once

#include <map>
#include <string>
#include <vector>

#include "hud/final/next_level_view.h"

namespace game {

// The vote for the next level. Levels are known by the names of their assets; KeyNotFoundException for one
// that can't be voted for.
class NextLevelVotingView : public View {
public:
    static constexpr int MaxLevels = 3;

    // Called with the level for which the player votes.
    Action<const std::string&> VoteHandler;
    // Shows the levels. IndexOutOfRangeException for more than three.
    void Init(const std::vector<Ref<LevelDefinition>>& levels);
    void SetText(const std::string& text);
    // Shows the seconds that are left.
    void SetTimeLeft(double seconds);
    // Hides the time for good.
    void HideTimeLeft();
    void SetNumberOfVotes(const std::string& levelName, int count, bool localPlayerVoted);
    void SetWinnerLevel(const std::string& levelName);

    void VisitFields(FieldVisitor& visit) override;

private:
    NextLevelView& Find(const std::string& levelName) const;

    Ref<Text> _titleText;
    Ref<Text> _timeLeftText;
    Ref<NextLevelView> _prefab;
    std::unique_ptr<ViewPool<NextLevelView>> levelViewPool;
    std::map<std::string, Ref<NextLevelView>> levelViews;
};

}  // namespace game
