/*
 * Shows one level of the vote with its picture, its name and a row of marks. The first Init makes
 * the marks and connects the button, and each Init clears the winner, the own vote and the count.
 * It has to come before SetNumberOfVotes, which goes through the marks.
 */
#include "hud/final/next_level_view.h"

#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "modes/level_definition.h"

namespace game {

REGISTER_CLASS(NextLevelVoteView);
REGISTER_CLASS(NextLevelView);

void NextLevelVoteView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_checkmark));
}

void NextLevelView::Init(const LevelDefinition& level) {
    // Only once, as a second handler would make one click vote twice.
    if (!votePool) {
        votePool = std::make_unique<ViewPool<NextLevelVoteView>>(_votePrefab, MaxVotes);
        votePool->GetItems(MaxVotes);
        _voteButton->Clicked.Add(this, &NextLevelView::OnVoteButtonClicked);
    }
    _previewImage->SetSprite(level.PreviewImage());
    _levelNameText->SetText(level.DisplayName());
    SetHiglightWinner(false);
    SetLocalPlayerVote(false);
    SetNumberOfVotes(0);
}

void NextLevelView::SetHiglightWinner(bool value) {
    _previewImage->SetColour(value ? _winnerColor : _defaultColor);
}

void NextLevelView::SetNumberOfVotes(int count) {
    // A count of 2 checks the first two marks and clears the rest; above MaxVotes all are checked.
    for (const Ref<NextLevelVoteView>& vote : votePool->Items()) vote->SetChecked(count-- > 0);
}

void NextLevelView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_previewImage));
    visit(FIELD(_levelNameText));
    visit(FIELD(_winnerColor));
    visit(FIELD(_defaultColor));
    visit(FIELD(_localPlayerVoteIndicator));
    visit(FIELD(_votePrefab));
    visit(FIELD(_voteButton));
}

}  // namespace game
