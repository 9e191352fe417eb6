/*
 * Switches a message's plate, image and text on or off together, without touching the view's own
 * visibility.
 */
#include "hud/alert_state_view.h"

namespace game {

REGISTER_CLASS(AlertStateView);

void AlertStateView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_plate));
    visit(FIELD(_image));
    visit(FIELD(_text));
}

void AlertStateView::SetGraphicOn(bool on) {
    _plate->SetEnabled(on);
    _image->SetEnabled(on);
    _text->SetEnabled(on);
}

}  // namespace game
