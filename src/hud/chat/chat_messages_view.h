#pragma once

#include "hud/chat/chat_lines.h"
#include "room/room_player.h"
#include "ui/view.h"

namespace game {

class InputField;
class Text;

// The chat as a part of another screen.
class ChatMessagesView : public View {
public:
    // Whether the chat is that with everybody, or the team's. Holds from the next Show on.
    bool TargetAll = true;

    using View::Show;
    void Show() override;
    void Hide() override;
    // Adds a line in the colour of errors. It stays until the next Show.
    void AddErrorMessage(const std::string& message);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    ChatLines Lines() const { return {_ctColor, _trColor, _textColor}; }
    void Append(const std::string& line);
    void OnMessageReceived(const RoomPlayer& sender, const std::string& text, bool toAll);

    Ref<Text> _contentText;
    Colour _ctColor = Colour::White;
    Colour _trColor = Colour::White;
    Colour _textColor = Colour::White;
    Colour _errorColor = Colour::White;
    Ref<InputField> _field;
};

}  // namespace game
