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

// Room for a vote.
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
    // More votes than this look the same.
    static constexpr int MaxVotes = 6;

    // The player wants this one.
    Action<> VoteHandler;
    // Without votes.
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
    // Of the picture.
    Colour _winnerColor = Colour::White;
    Colour _defaultColor = Colour::White;
    Ref<Object> _localPlayerVoteIndicator;
    Ref<NextLevelVoteView> _votePrefab;
    Ref<Button> _voteButton;
    std::unique_ptr<ViewPool<NextLevelVoteView>> votePool;
};

}  // namespace game
