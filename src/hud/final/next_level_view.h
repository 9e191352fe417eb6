#pragma once

#include <memory>

#include "engine/base/event.h"
#include "engine/maths/colour.h"
#include "ui/lists/view_pool.h"

namespace game {

class Button;
class Image;
class LevelDefinition;
class Text;

// The place of one vote.
class NextLevelVoteView : public View {
public:
    void SetChecked(bool value) { _checkmark->SetActive(value); }
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Object> _checkmark;
};

// A level that the players can vote for.
class NextLevelView : public View {
public:
    // The most votes that are shown.
    static constexpr int MaxVotes = 6;

    // Called when the player votes for this level.
    Action<> VoteHandler;
    // Shows a level without votes.
    void Init(const LevelDefinition& level);
    void SetHiglightWinner(bool value);
    void SetNumberOfVotes(int count);
    // Whether the local player's vote is among them.
    void SetLocalPlayerVote(bool value) { _localPlayerVoteIndicator->SetActive(value); }

    void VisitFields(FieldVisitor& visit) override;

private:
    void OnVoteButtonClicked() { VoteHandler(); }

    Ref<Image> _previewImage;
    Ref<Text> _levelNameText;
    // The colours of the picture: of the level that has won, and of all others.
    Colour _winnerColor = Colour::White;
    Colour _defaultColor = Colour::White;
    Ref<Object> _localPlayerVoteIndicator;
    Ref<NextLevelVoteView> _votePrefab;
    Ref<Button> _voteButton;
    std::unique_ptr<ViewPool<NextLevelVoteView>> votePool;
};

}  // namespace game
