#pragma once

#include "ui/view.h"

namespace game {

class Text;

// A notice (toast) that disappears by itself.
class AlertView : public View {
public:
    // Shows a notice in the place of the last one, for its full time.
    void ShowAttention(const std::string& title, const std::string& message);
    // Shows a notice that is titled "Attention".
    void ShowAttention(const std::string& message);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Routine HideRoutine();

    Ref<Text> _titleText;
    Ref<Text> _messageText;
    // How long a notice is shown, in seconds.
    float _time = 3;
};

}  // namespace game
