#include "ui/dialogs/dialog.h"

#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"
#include "ui/lists/copy_beside.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(Dialog);
REGISTER_CLASS(DialogContent);

void Dialog::OnCreate() {
    _buttonPrefab->GetObject().SetActive(false);
    background = GetRequiredComponent<Image>(*this);
    backgroundColour = background->GetColour();
    _progressIndicator->SetActive(true);
}

void Dialog::SetContentText(const std::string& text) {
    _contentText->SetText(text);
    _contentText->GetObject().SetActive(true);
    _contentImage->GetObject().SetActive(false);
}

void Dialog::SetContentSprite(const Ref<Sprite>& sprite) {
    _contentImage->SetSprite(sprite);
    _contentImage->SetNativeSize();
    _contentText->GetObject().SetActive(false);
    _contentImage->GetObject().SetActive(true);
}

void Dialog::SetBackground(bool visible) {
    background->SetColour(visible ? backgroundColour : Colour{0, 0, 0, 0});
}

void Dialog::AddButton(const DialogButtonRef& button) {
    ++buttonCount;
    const Ref<Button> made = CopyBeside(_buttonPrefab);
    if (const Ref<Text> label = made->GetObject().FindInChildren<Text>(true)) {
        label->SetText(button->Name());
        if (buttonCount > 1) label->SetColour(_commonTextColour);
    }
    GetRequiredComponent<Image>(*made)->SetSprite(buttonCount == 1 ? _positiveButton : _commonButton);
    made->Clicked.Add([this, button] { Press(button); });
    lastButton = button;
    made->GetObject().SetActive(true);
    _progressIndicator->SetActive(false);
    if (buttonCount < 3) return;
    const Vector2 size = _rectTransform->SizeDelta();
    _rectTransform->SetSizeDelta({size.x + RectPlacement::Of(*made).SizeDelta().x, size.y});
}

void Dialog::AddButtons(const DialogButtons& buttons) {
    for (const DialogButtonRef& button : buttons) AddButton(button);
}

void Dialog::Press(const DialogButtonRef& button) {
    isPressed = true;
    actionButton = button;
}

void Dialog::OnBack() {
    if (lastButton) Press(lastButton);
}

void Dialog::Show() {
    View::Show();
    if (buttonCount == 0) {
        _buttonPrefab->GetObject().Parent()->SetActive(false);
    } else {
        SoundManager::Instance()->PlayDialogFadeIn();
    }
}

void Dialog::Hide() {
    View::Hide();
    Object::Destroy(Ref<Object>(&GetObject()));
}

void Dialog::Show(Action<DialogButtonRef> action) {
    if (!action) throw ArgumentNullException("action");
    resultAction = std::move(action);
    View::Show();
    StartRoutine(ShowAndWait());
}

Routine Dialog::ShowAndWait() {
    Show();
    while (!isPressed) {
        co_yield nullptr;
        // Whoever awaits it may live longer than its scene.
        if (IsMissing()) co_return;
    }
    try {
        resultAction(actionButton);
    } catch (...) {
        // The box must not stay over the whole screen for that.
        LoggerOf<Dialog>().Error(std::current_exception());
    }
    if (autoHide) co_yield HideInNextFrame();
}

Routine Dialog::HideInNextFrame() {
    co_yield nullptr;
    Hide();
}

void Dialog::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_titleText));
    visit(FIELD(_contentText));
    visit(FIELD(_contentImage));
    visit(FIELD(_buttonPrefab));
    visit(FIELD(_positiveButton));
    visit(FIELD(_commonButton));
    visit(FIELD(_commonTextColour));
    visit(FIELD(_rectTransform));
    visit(FIELD(_progressIndicator));
}

}  // namespace game
