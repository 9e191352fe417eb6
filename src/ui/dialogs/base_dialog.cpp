#include "ui/dialogs/base_dialog.h"

#include "ui/canvas_utils.h"

namespace game {

REGISTER_CLASS(BaseDialog);

void BaseDialog::OnCreate() {
    canvas = Ref<Object>(&CanvasUtils::GetCanvas(GetObject())->GetObject());
    if (_closeButton) _closeButton->CloseHandler = {this, &BaseDialog::OnClose};
}

void BaseDialog::Show() {
    View::Show();
    GetObject().SetParent(canvas);
    GetObject().SetAsLastSibling();
}

void BaseDialog::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_closeButton));
}

}  // namespace game
