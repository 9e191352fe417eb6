#include "ui/toast.h"

namespace game {

REGISTER_CLASS(Toast);

void Toast::Show(std::string text, const Ref<Sprite>& icon) {
    // It comes in anew, and so does its time.
    Hide();
    _text->SetText(std::move(text));
    if (icon) _icon->SetSprite(icon);
    GetObject().SetAsLastSibling();
    Show();
    StartRoutine(Expire());
}

Routine Toast::Expire() {
    co_yield Wait::Seconds(_time);
    Hide();
}

void Toast::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_icon));
    visit(FIELD(_text));
    visit(FIELD(_time));
}

}  // namespace game
