/*
 * Draws the name tag: its setters write straight to the label, the texts and the panel, and the
 * last opacity and health are remembered so that unchanged values aren't written again. SetTeam
 * has to come before SetPlayerSideColor, which chooses by it, and SetLabelAlpha after that,
 * because a new colour brings its own opacity.
 */
#include "player/markers/player_marker_view.h"

#include <cmath>

#include "engine/text/utf.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "player/player_controller.h"

namespace game {

REGISTER_CLASS(PlayerMarkerView);

namespace {

constexpr int lowHealth = 25;
constexpr Vector3 screenOffset{0, 23, 0};

}  // namespace

void PlayerMarkerView::VisitFields(FieldVisitor& visit) {
    MarkerView::VisitFields(visit);
    visit(FIELD(_label));
    visit(FIELD(_name));
    visit(FIELD(_hp));
    visit(FIELD(_ctColor));
    visit(FIELD(_trColor));
    visit(FIELD(_enemyColor));
    visit(FIELD(_lowHpColor));
    visit(FIELD(_hpColor));
    visit(FIELD(_maxNameLength));
    visit(FIELD(_infoPanelCanvas));
}

// Hides label and panel and lets go of the player, so that a view taken up again shows nothing of
// whoever had it before.
void PlayerMarkerView::SetActive(bool active) {
    SetInfoVisivle(false);
    _label->SetEnabled(false);
    playerController = nullptr;
}

void PlayerMarkerView::SetScreenPosition(Vector3 point) {
    _label->GetObject().SetLocalScale({DistanceSize, DistanceSize, 1});
    GetObject().SetLocalPosition(Vector3{point.x, point.y, 0} + screenOffset);
}

void PlayerMarkerView::SetName(const std::string& name) {
    _name->SetText(CutText(name, _maxNameLength));
}

void PlayerMarkerView::SetPlayerSideColor(PlayerSide side) {
    // No real opacity is within a hundredth of -1, so the next SetLabelAlpha is sure to write.
    labelAlpha = -1;
    const Colour& colour = side == PlayerSide::Enemy ? _enemyColor
                           : currentTeam == Team::Ct ? _ctColor
                                                     : _trColor;
    _label->SetColour(colour);
    _name->SetColour(colour);
}

void PlayerMarkerView::SetHpBarActive(bool active) {
    _hp->SetEnabled(active);
    // Beside the name it would keep its place.
    _hp->GetObject().SetActive(active);
}

void PlayerMarkerView::SetLabelVisible(bool visible) {
    _label->SetEnabled(visible);
}

void PlayerMarkerView::SetLabelAlpha(float alpha) {
    // Compared with the value last written, so slow fades still add up: after 0.5, 0.506 is
    // skipped and 0.512 is set.
    if (std::abs(alpha - labelAlpha) <= 0.01f) return;
    labelAlpha = alpha;
    Colour colour = _label->GetColour();
    colour.a = alpha;
    _label->SetColour(colour);
}

void PlayerMarkerView::SetHp(int hp) {
    if (hp == shownHp) return;
    shownHp = hp;
    _hp->SetText(std::to_string(hp) + "%");
    _hp->SetColour(hp < lowHealth ? _lowHpColor : _hpColor);
}

void PlayerMarkerView::SetInfoVisivle(bool visible) {
    _infoPanelCanvas->SetAlpha(visible ? 1 : 0);
}

}  // namespace game
