#pragma once

#include "engine/objects/routine.h"
#include "ui/view.h"

namespace game {

class RectPlacement;
class Text;

// The player's score in the two-years event, between the steps around it, and the points of the match running
// into it; or why they could not be saved.
class EventScoreUpView : public View {
public:
    using View::Show;
    // Shows the points, before they are added to the player's score. The text of the score label is its
    // format, so only the first call of a match changes it.
    void Show(int earnedScore);
    void Show(const std::string& message);
    const Ref<Text>& StatusText() const { return _statusText; }

    void VisitFields(FieldVisitor& visit) override;

private:
    Routine ScoreCountUp(int earnedScore, int score, int previous, int next);
    void SetScore(int score, int next);

    // The bars, of which only the width changes.
    Ref<RectPlacement> _currentXpProgress;
    Ref<RectPlacement> _earnedXpProgress;
    // A text with the score as {0} and the next step as {1}.
    Ref<Text> _scoreText;
    Ref<Text> _earnedXpDescriptionText;
    // Seconds for a whole bar, and until the animation begins.
    float _animationSpeed = 1;
    float _awakeDuration = 1;
    Ref<Text> _statusText;

    // The width of a whole bar.
    float barWidth = 0;
    std::string scoreFormat;
};

}  // namespace game
