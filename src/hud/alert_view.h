#pragma once

#include "ui/view.h"

namespace game {

class Text;

// A notice that disappears by itself.
class AlertView : public View {
public:
    // Takes the place of the last one, for its full time.
    void ShowAttention(const std::string& title, const std::string& message);
    // Titled "Attention".
    void ShowAttention(const std::string& message);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Routine HideRoutine();

    Ref<Text> _titleText;
    Ref<Text> _messageText;
    // Seconds.
    float _time = 3;
};

}  // namespace game
