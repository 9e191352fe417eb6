#include "engine/widgets/widgets_sample.h"

#include "engine/animation/animator.h"
#include "engine/assets/assets.h"
#include "engine/base/options.h"
#include "engine/maths/maths.h"

namespace game {

REGISTER_CLASS(ChatSample);

namespace {

const Sample sample{"chat", "a screen from a template: tap, type, scroll, press the back key",
                    [] { ChatSample::Make(); }};

}  // namespace

Ref<ChatSample> ChatSample::Make() {
    const Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
    const Ref<Object> shown =
        Assets::Load<Object>("UI/Samples/Chat")->Clone(Ref<Object>(&canvas->GetObject()));
    return shown->FindInChildren<ChatSample>();
}

void ChatSample::OnCreate() {
    _line->GetObject().SetActive(false);
    _openButton->Clicked.Add(this, &ChatSample::Open);
    _closeButton->Clicked.Add(this, &ChatSample::Close);
    _sendButton->Clicked.Add(this, &ChatSample::Send);
    _field->Submitted.Add(this, &ChatSample::Send);
    _size->ValueChanged.Add(this, &ChatSample::ShowSize);
    ShowSize(_size->Value());
    Open();
    for (const char* text :
         {"Hello!", "Tap the field below and write something.", "Drag this list, or turn the wheel.",
          "Escape, or the phone's back key, closes the window."}) {
        Say(text);
    }
}

void ChatSample::Open() {
    isOpen = true;
    GetObject().SetActive(true);
    Find<Animator>()->SetTrigger("open");
}

void ChatSample::Close() {
    isOpen = false;
    Find<Animator>()->SetTrigger("close");
}

void ChatSample::OnAnimationClose() {
    if (!isOpen) GetObject().SetActive(false);
}

void ChatSample::OnBack() {
    if (isOpen) Close();
}

void ChatSample::Send() {
    const std::string text = _field->GetText();
    if (text.empty()) return;
    Say("<color=#FFB224>You</color>  " + text);
    _field->SetText("");
    if (_answers->IsOn()) Say("<color=#4FD17F>Echo</color>  " + std::string(text.rbegin(), text.rend()));
}

void ChatSample::Say(const std::string& text) {
    const Ref<Object> line = _line->GetObject().Clone(_line->GetObject().Parent());
    line->SetActive(true);
    line->Find<Text>()->SetText(text);
    line->Find<Text>()->SetFontSize(_size->Value());
    LayoutPart::Rebuild(*_lines->Content());
    _lines->SetVerticalPosition(0);
}

void ChatSample::ShowSize(float size) {
    _sizeText->SetText(std::to_string(ToInt(size)));
    for (const Ref<Text>& line : _lines->GetObject().FindAllInChildren<Text>(true)) line->SetFontSize(size);
}

bool ChatSample::Invoke(std::string_view operation) {
    if (operation != "OnAnimationClose") return Component::Invoke(operation);
    OnAnimationClose();
    return true;
}

void ChatSample::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_openButton));
    visit(FIELD(_closeButton));
    visit(FIELD(_sendButton));
    visit(FIELD(_field));
    visit(FIELD(_lines));
    visit(FIELD(_line));
    visit(FIELD(_size));
    visit(FIELD(_sizeText));
    visit(FIELD(_answers));
}

}  // namespace game
