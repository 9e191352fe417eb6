#pragma once

#include "ui/view.h"

namespace game {

class Room;
class RoomPlayer;
class Text;

// How the match has ended, and what the player did in it.
class MatchResultView : public View {
public:
    using View::Show;
    void Show(const Room& room, const RoomPlayer& player);

    void VisitFields(FieldVisitor& visit) override;

private:
    // Says who has won; a plain title where nobody plays for a team.
    Ref<Text> _outcomeText;
    Ref<Object> _teamScores;
    Ref<Text> _ctScoreText;
    Ref<Text> _trScoreText;
    Ref<Text> _killsText;
    Ref<Text> _deathsText;
    Ref<Text> _assistsText;
    Ref<Text> _scoreText;
};

}  // namespace game
