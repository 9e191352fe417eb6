#pragma once

#include "engine/widgets/back_handler.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/control.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/scroll_area.h"
#include "engine/widgets/slider.h"
#include "engine/widgets/text.h"

namespace game {

// The sample "chat": a chat that talks to itself, from the template "UI/Samples/Chat". It shows how a screen
// is made of a file and a class with the same fields.
class ChatSample : public Component, public BackHandler {
public:
    // Makes the sample in a canvas of its own.
    static Ref<ChatSample> Make();

    void Open();
    void Close();
    bool IsOpen() const { return isOpen; }
    void Send();
    int LineCount() const { return _lines->Content()->GetObject().ChildCount() - 1; }

    // Called by the end of the closing animation.
    void OnAnimationClose();

    void OnCreate() override;
    void OnBack() override;
    bool Invoke(std::string_view operation) override;
    void VisitFields(FieldVisitor& visit) override;

    Ref<Button> _openButton;
    Ref<Button> _closeButton;
    Ref<Button> _sendButton;
    Ref<InputField> _field;
    Ref<ScrollArea> _lines;
    Ref<Text> _line;
    Ref<Slider> _size;
    Ref<Text> _sizeText;
    Ref<Toggle> _answers;

private:
    void Say(const std::string& text);
    void ShowSize(float size);

    bool isOpen = false;
};

}  // namespace game
