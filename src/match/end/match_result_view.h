#pragma once

#include "ui/view.h"

namespace game {

class Room;
class RoomPlayer;
class Text;
class WinnersView;

// How the match has ended, and what the player did in it.
class MatchResultView : public View {
public:
    using View::Show;
    void Show(const Room& room, const RoomPlayer& player);

    void VisitFields(FieldVisitor& visit) override;

private:
    void ShowWinners(const Room& room);

    Ref<WinnersView> _winnersView;
    Ref<Text> _ctScoreText;
    Ref<Text> _trScoreText;
    Ref<Text> _killsText;
    Ref<Text> _deathsText;
    Ref<Text> _assistsText;
    Ref<Text> _scoreText;
};

}  // namespace game
