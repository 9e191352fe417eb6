#pragma once

#include <optional>

#include "engine/widgets/input_field.h"
#include "ui/view.h"

namespace game {

class OrvexFriend;

// What is said in the lobby, and what happens there, below each other in one text. Hiding it forgets all.
class LobbyChat : public View {
public:
    // Called with what the player has typed. It is seen once the lobby has heard it.
    Action<const std::string&> SendMessageAction;

    // Adds a message. A text that begins with "#error" stands there as an error.
    void AddPlayerMessage(const OrvexFriend& sender, const std::string& text);
    void AddMessage(const std::string& text) { AddLine({.text = text}); }
    void AddWarnMessage(const std::string& text) { AddLine({.warning = text}); }
    void AddErrorMessage(const std::string& text) { AddLine({.error = text}); }

    void Hide() override;
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    struct Line {
        // Who has written it: one of these two, or none.
        std::string localSender = {};
        std::string otherSender = {};
        // What it says: one of these.
        std::string text = {};
        std::string warning = {};
        std::string error = {};
    };
    void AddLine(const Line& line);
    void OnInputEndEdit(const std::string& text);
    // The label's own text, with places for the parts of a line. Read before it shows the first one.
    const std::string& LineFormat();

    Ref<Text> _messageTemplate;
    Ref<InputField> _field;
    std::optional<std::string> lineFormat;
};

}  // namespace game
