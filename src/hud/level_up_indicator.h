#pragma once

#include "engine/maths/colour.h"
#include "ui/view.h"

namespace game {

class Animator;
class Text;

// A short sign of what the player has just won or lost: "+5", or a new level out of so many. Its animator has
// the triggers "score_up", "score_down" and "level_up".
class LevelUpIndicator : public View {
public:
    using View::Show;
    // Each takes the place of the last one, for its full time. A change of the score:
    void Show(int delta);
    // A new level, counted from 0.
    void Show(int level, int levelCount);

    void VisitFields(FieldVisitor& visit) override;

private:
    void Play(const char* trigger);
    Routine HideRoutine();

    // Seconds.
    float _time = 2;
    Ref<Text> _currentLevelText;
    Ref<Object> _ofText;
    Ref<Text> _maxLevelText;
    Colour _positiveColor = Colour::White;
    Colour _negativeColor = Colour::White;
    Ref<Animator> _animator;
};

}  // namespace game
