#include "match/armsrace/arms_race_next_weapon_indicator.h"

#include <algorithm>

#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "match/armsrace/arms_race_controller.h"
#include "match/armsrace/arms_race_levels.h"
#include "player/player_controller.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(ArmsRaceKillMarker);
REGISTER_CLASS(ArmsRaceNextWeaponIndicator);

void ArmsRaceKillMarker::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_image));
    visit(FIELD(_activeColor));
    visit(FIELD(_inactiveColor));
}

void ArmsRaceKillMarker::SetActive(bool active) {
    _image->SetColour(active ? _activeColor : _inactiveColor);
}

void ArmsRaceNextWeaponIndicator::VisitFields(FieldVisitor& visit) {
    HudComponentView::VisitFields(visit);
    visit(FIELD(_marker));
    visit(FIELD(_imageWeapon));
    visit(FIELD(_fieldLevel));
}

void ArmsRaceNextWeaponIndicator::OnCreate() {
    Hide();
    markers = std::make_unique<ViewPool<ArmsRaceKillMarker>>(_marker, ArmsRaceController::MaxKillsPerWeapon);
}

void ArmsRaceNextWeaponIndicator::SetPlayerController(const Ref<PlayerController>& player) {
    shown = {};
    SetVisible(bool(player));
}

void ArmsRaceNextWeaponIndicator::UpdateView(PlayerController& player) {
    const Progress now{player.Player(), ArmsRaceLevels::GetLevel(player.Player()),
                       ArmsRaceLevels::GetWeaponKills(player.Player())};
    if (now == shown) return;
    shown = now;
    const std::vector<ArmsRaceWeapon>& ladder = controller->Weapons();
    const int next = now.level + 1;
    SetVisible(next < int(ladder.size()));
    if (!IsVisible()) return;

    _imageWeapon->SetSprite(controller->GetWeaponParameters(ladder[next].Id())->Sprites().Line());
    const int count = std::clamp(ladder[now.level].Score(), 0, int(ArmsRaceController::MaxKillsPerWeapon));
    const auto kills = markers->GetItems(count);
    // From the last one backwards.
    for (int i = 0; i < count; ++i) kills[count - 1 - i]->SetActive(i < now.kills);
    _fieldLevel->SetText(std::to_string(next));
}

}  // namespace game
