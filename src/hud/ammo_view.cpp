/*
 * Writes round counts into two texts and switches their colour and visibility. The setters don't
 * work on each other: a new count leaves the colour alone, so the caller must also report when the
 * magazine becomes critical.
 */
#include "hud/ammo_view.h"

#include "engine/widgets/text.h"

namespace game {

REGISTER_CLASS(AmmoView);

void AmmoView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_plate));
    visit(FIELD(_magazineAmmo));
    visit(FIELD(_restAmmo));
    visit(FIELD(_magazineColorNormal));
    visit(FIELD(_magazineColorCritical));
}

void AmmoView::SetCurMagazineAmmo(int16_t rounds) {
    _magazineAmmo->SetText(std::to_string(rounds));
}

void AmmoView::SetRestAmmoAmount(int16_t rounds) {
    _restAmmo->SetText(std::to_string(rounds));
}

void AmmoView::SetCriticalMagazineAmmo(bool critical) {
    _magazineAmmo->SetColour(critical ? _magazineColorCritical : _magazineColorNormal);
}

// Turns off just the two texts; the plate has its own switch.
void AmmoView::SetTextViewVisible(bool visible) {
    _magazineAmmo->SetEnabled(visible);
    _restAmmo->SetEnabled(visible);
}

void AmmoView::SetPlateVisible(bool visible) {
    _plate->SetActive(visible);
}

}  // namespace game
