#include "ui/toast.h"

#include "engine/assets/assets.h"
#include "engine/objects/loop.h"
#include "ui/canvas_utils.h"

namespace game {

REGISTER_CLASS(Toast);

void Toast::Tell(std::string text, const Ref<Sprite>& icon) {
    const Ref<Object> canvas(&CanvasUtils::GetMainCanvas()->GetObject());
    Ref<Object> toast = canvas->FindChild("Toast");
    if (!toast) toast = Assets::Load<Object>("UI/Parts/Toast")->Clone(canvas);
    toast->Find<Toast>()->Show(std::move(text), icon);
}

void Toast::Show(std::string text, const Ref<Sprite>& icon) {
    // A new line comes in anew.
    Hide();
    _text->SetText(std::move(text));
    _icon->SetSprite(icon ? icon : _usualIcon);
    GetObject().SetAsLastSibling();
    Show();
    endTime = Time::Now() + _time;
}

// No routine: that would end, and the toast stay, when the canvas is switched off for an inspected item.
void Toast::OnFrame() {
    if (Time::Now() >= endTime) Hide();
}

void Toast::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_icon));
    visit(FIELD(_text));
    visit(FIELD(_usualIcon));
    visit(FIELD(_time));
}

}  // namespace game
