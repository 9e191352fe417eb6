/*
 * Turns button clicks into events for the range and shows the results of its shots. SetDamage
 * colours the indicator and OnFrame draws that colour back to white, so the indicator's own colour
 * is the only state of the fade.
 */
#include "devtools/recoil_config_canvas.h"

#include "engine/maths/maths.h"
#include "engine/objects/loop.h"
#include "engine/widgets/button.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"

namespace game {

REGISTER_CLASS(RecoilConfigCanvas);

// The share of its colour that the indicator loses in a second.
static constexpr float fadeSpeed = 0.3f;

void RecoilConfigCanvas::OnCreate() {
    _clearButton->Clicked.Add(this, &RecoilConfigCanvas::OnClearButtonClick);
    _nearButton->Clicked.Add(this, &RecoilConfigCanvas::OnNearClick);
    _middleButton->Clicked.Add(this, &RecoilConfigCanvas::OnMiddleClick);
    _farButton->Clicked.Add(this, &RecoilConfigCanvas::OnFarClick);
}

void RecoilConfigCanvas::OnFrame() {
    // Moves by a share of what is left, so the fade slows down towards white: a frame of 0.1 s
    // covers 3% of the remaining way. The clamp keeps a very long frame from overshooting.
    _damageIndicator->SetColour(
        Colour::Lerp(_damageIndicator->GetColour(), Colour::White, Clamp01(Time::Delta() * fadeSpeed)));
}

void RecoilConfigCanvas::SetRecoilProgress(float progress) {
    _recoilProgressImage->SetFillAmount(progress);
}

void RecoilConfigCanvas::SetDamage(int32_t damage) {
    // A damage of 50 reads the curve at 0.5. More than 100 reads it beyond 1, and the clamp
    // applies to the curve's result.
    const float share = Clamp01(_colorCurve(float(damage) / 100));
    _damageIndicator->SetColour(Colour::Lerp(_minDamageColor, _maxDamageColor, share));
    _damage->SetText("chest damage : " + std::to_string(damage));
}

void RecoilConfigCanvas::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_recoilProgressImage));
    visit(FIELD(_damageIndicator));
    visit(FIELD(_damage));
    visit(FIELD(_maxDamageColor));
    visit(FIELD(_minDamageColor));
    visit(FIELD(_colorCurve));
    visit(FIELD(_clearButton));
    visit(FIELD(_nearButton));
    visit(FIELD(_middleButton));
    visit(FIELD(_farButton));
}

}  // namespace game
