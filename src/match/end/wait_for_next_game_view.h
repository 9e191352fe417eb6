#pragma once

#include <string>

#include "ui/view.h"

namespace game {

class Button;
class Text;

// What the players wait for after a match, and how long.
class WaitForNextGameView : public View {
public:
    void SetText(const std::string& text);
    // Shows the seconds that are left.
    void SetTimeLeft(double seconds);
    // Hides the time for good.
    void HideTimeLeft();
    // The button that offers a video for a reward.
    const Ref<Button>& GetBonusButton() const { return _getBonusButton; }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _titleText;
    Ref<Text> _timeLeftText;
    Ref<Button> _getBonusButton;
};

}  // namespace game
