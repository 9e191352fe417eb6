#pragma once

#include "engine/base/client.h"
#include "engine/widgets/back_handler.h"
#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

// Tells in a picture that the back end is overloaded. One for each scene, from "UI/EmojiDialog"; it stays
// until its owner closes it.
class EmojiDialog : public View, public BackHandler {
public:
    // The action is what the button does from now on; it may be none.
    static void ShowError600(Action<> okAction);

    void OnBack() override { OnButtonClick(); }
    void OnCreate() override;
    void OnRemoved() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    static const Ref<EmojiDialog>& Instance();
    static inline ClientLocal<Ref<EmojiDialog>> instance;

    void OnButtonClick() { okAction(); }

    Ref<Text> _titleText;
    Ref<Text> _text;
    Ref<Object> _error600Image;
    Ref<Button> _okButton;

    Action<> okAction;
};

}  // namespace game
