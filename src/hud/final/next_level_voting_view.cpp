/*
 * Lists the levels of a vote in pooled rows and passes news about a level to its row. Init fills
 * the map from names to rows that Find searches, so counts and winners need an Init with that
 * level first. A click goes from the row to VoteHandler with the level's name.
 */
#include "hud/final/next_level_voting_view.h"

#include "core/texts/text_utils.h"
#include "engine/widgets/text.h"
#include "modes/level_definition.h"

namespace game {

REGISTER_CLASS(NextLevelVotingView);

void NextLevelVotingView::Init(const std::vector<Ref<LevelDefinition>>& levels) {
    if (!levelViewPool) levelViewPool = std::make_unique<ViewPool<NextLevelView>>(_prefab, MaxLevels);
    // Names from an earlier vote would otherwise still lead to rows that now show other levels.
    levelViews.clear();
    const auto rows = levelViewPool->GetItems(int(levels.size()));
    for (size_t i = 0; i < levels.size(); ++i) {
        const std::string name = levels[i]->Name();
        rows[i]->Init(*levels[i]);
        // Copies the name, since the click comes after the loop has ended. The assignment replaces
        // the handler a reused row had.
        rows[i]->VoteHandler = [this, name] { VoteHandler(name); };
        levelViews[name] = rows[i];
    }
}

NextLevelView& NextLevelVotingView::Find(const std::string& levelName) const {
    const auto found = levelViews.find(levelName);
    if (found == levelViews.end()) throw KeyNotFoundException(levelName);
    return *found->second;
}

void NextLevelVotingView::SetText(const std::string& text) {
    _titleText->SetText(text);
}

void NextLevelVotingView::SetTimeLeft(double seconds) {
    _timeLeftText->SetText(TextUtils::FormatMinutesSeconds(seconds));
}

void NextLevelVotingView::HideTimeLeft() {
    _timeLeftText->GetObject().SetActive(false);
}

void NextLevelVotingView::SetNumberOfVotes(const std::string& levelName, int count, bool localPlayerVoted) {
    NextLevelView& level = Find(levelName);
    level.SetLocalPlayerVote(localPlayerVoted);
    level.SetNumberOfVotes(count);
}

void NextLevelVotingView::SetWinnerLevel(const std::string& levelName) {
    Find(levelName).SetHiglightWinner(true);
}

void NextLevelVotingView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_titleText));
    visit(FIELD(_timeLeftText));
    visit(FIELD(_prefab));
}

}  // namespace game
