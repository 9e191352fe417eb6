#include "ui/view.h"

namespace game {

REGISTER_CLASS(View);

void View::Hide() {
    if (!View::IsVisible()) return;
    GetObject().SetActive(false);
    OnVisibleChanged(false);
}

void View::Show() {
    if (View::IsVisible()) return;
    GetObject().SetActive(true);
    OnVisibleChanged(true);
}

void View::SetVisible(bool visible) {
    if (visible) {
        Show();
    } else {
        Hide();
    }
}

}  // namespace game
