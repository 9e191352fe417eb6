#pragma once

#include "ui/view.h"

namespace game {

class Animator;
class Text;

// A banner that announces a moment of the match. Its animator has the triggers "Show" and "Hide".
class MatchStateView : public View {
public:
    using View::Show;
    // Shows the banner for so many seconds, but at least 2. Each call hides it after its own time, also when
    // another call shows it by then.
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
