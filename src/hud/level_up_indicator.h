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
    // Shows a change of the score. Each sign takes the place of the last one, for its full time.
    void Show(int delta);
    // Shows a new level, counted from 0.
    void Show(int level, int levelCount);

    void VisitFields(FieldVisitor& visit) override;

private:
    void Play(const char* trigger);
    Routine HideRoutine();

    // How long a sign is shown, in seconds.
    float _time = 2;
    Ref<Text> _currentLevelText;
    Ref<Object> _ofText;
    Ref<Text> _maxLevelText;
    Colour _positiveColor = Colour::White;
    Colour _negativeColor = Colour::White;
    Ref<Animator> _animator;
};

}  // namespace game
