#pragma once

#include "ui/view.h"

namespace game {

class Text;

// What is wrong with the connection, and how many seconds that may last: "Reconnecting 05".
class ConnectionIssueView : public View {
public:
    using View::Show;
    void Show(const std::string& newMessage, float seconds);
    // Shows whole seconds, in two digits at least.
    void SetTimer(float seconds);

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _text;
    std::string message;
    int shownSeconds = 0;
};

}  // namespace game
