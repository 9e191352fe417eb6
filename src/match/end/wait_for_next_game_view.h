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
    // Seconds.
    void SetTimeLeft(double seconds);
    // For good.
    void HideTimeLeft();
    // Offers a video for a reward.
    const Ref<Button>& GetBonusButton() const { return _getBonusButton; }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _titleText;
    Ref<Text> _timeLeftText;
    Ref<Button> _getBonusButton;
};

}  // namespace game
