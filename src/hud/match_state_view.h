#pragma once

#include "ui/view.h"

namespace game {

class Animator;
class Text;

// A banner that announces a moment of the match. Its animator has the triggers "Show" and "Hide".
class MatchStateView : public View {
public:
    using View::Show;
    // For so many seconds, but at least 2. Each call hides the banner after its own time, also one that
    // another call shows by then.
    void Show(const std::string& text, float duration);
    void ShowMatchStarted();
    void LastRoundOnHalf();
    void FinalRound();

    void VisitFields(FieldVisitor& visit) override;

private:
    Routine HideRoutine(float delay);

    Ref<Text> _text;
    Ref<Animator> _animator;
};

}  // namespace game
