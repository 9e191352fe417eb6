#pragma once

#include "engine/widgets/back_handler.h"
#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "ui/dialogs/dialog_button.h"
#include "ui/view.h"

namespace game {

// A modal box with a title, a text or a picture, and buttons; without buttons it shows that something is
// under way. Made by Dialogs, used once: hiding destroys it. The pressed button can be read after that,
// through Kept. The back key presses the last button, which leaves everything as it is:
//
//     const Ref<Dialog> dialog = Dialogs::Confirm(title, text);
//     co_await dialog->ShowAndWait();
//     if (dialog.Kept()->ActionButton() == Dialogs::Ok) ...
class Dialog : public View, public BackHandler {
public:
    const std::string& Title() const { return _titleText->GetText(); }
    void SetTitle(const std::string& title) { _titleText->SetText(title); }
    // Sets a text or a picture; the last one set is shown. A picture appears in its own size.
    void SetContentText(const std::string& text);
    void SetContentSprite(const Ref<Sprite>& sprite);
    // Whether the screen behind is darkened. It can't be touched in any case.
    void SetBackground(bool visible);

    void AddButton(const DialogButtonRef& button);
    void AddButtons(const DialogButtons& buttons);
    // Whether a press hides the dialog; true until somebody says otherwise.
    bool AutoHide() const { return autoHide; }
    void SetAutoHide(bool value) { autoHide = value; }
    // The button pressed last, or none.
    const DialogButtonRef& ActionButton() const { return actionButton; }

    void Show() override;
    // Destroys the dialog.
    void Hide() override;
    // Shows it and calls back with the pressed button. ArgumentNullException for no action.
    void Show(Action<DialogButtonRef> action);
    // Shows it and ends after a press. Never ends on a dialog without buttons.
    Routine ShowAndWait();

    void OnBack() override;
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void Press(const DialogButtonRef& button);
    Routine HideInNextFrame();

    Ref<Text> _titleText;
    Ref<Text> _contentText;
    Ref<Image> _contentImage;
    // The template of the buttons. Its parent is the row of buttons.
    Ref<Button> _buttonPrefab;
    // The pictures behind the first button, and behind the others, whose labels have a colour of their own.
    Ref<Sprite> _positiveButton;
    Ref<Sprite> _commonButton;
    Colour _commonTextColour = Colour::White;
    // The panel, which grows with the third button and those after it.
    Ref<RectPlacement> _rectTransform;
    Ref<Object> _progressIndicator;

    Ref<Image> background;
    Colour backgroundColour;
    Action<DialogButtonRef> resultAction;
    DialogButtonRef actionButton;
    DialogButtonRef lastButton;
    int buttonCount = 0;
    bool isPressed = false;
    bool autoHide = true;
};

// Something in a dialog's content area that knows its dialog.
class DialogContent : public View {
public:
    const Ref<Dialog>& GetDialog() const { return dialog; }
    void SetDialog(const Ref<Dialog>& value) { dialog = value; }

private:
    Ref<Dialog> dialog;
};

}  // namespace game
