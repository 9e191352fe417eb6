#include "hud/kill_log_view.h"

#include "core/coroutine_runner.h"
#include "core/world/component_extensions.h"
#include "engine/text/utf.h"
#include "engine/widgets/image.h"
#include "engine/widgets/layout_group.h"
#include "engine/widgets/text.h"
#include "matchdata/player_properties_extensions.h"
#include "weapons/weapon_parameters.h"

namespace game {

REGISTER_CLASS(KillLogItemView);
REGISTER_CLASS(KillLogView);

void KillLogItemView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_ctColor));
    visit(FIELD(_trColor));
    visit(FIELD(_currentPlayerImage));
    visit(FIELD(_otherPlayerColor));
    visit(FIELD(_currentPlayerColor));
    visit(FIELD(_killNameText));
    visit(FIELD(_assistNameText));
    visit(FIELD(_plusText));
    visit(FIELD(_deadNameText));
    visit(FIELD(_weaponImage));
    visit(FIELD(_headShotImage));
    visit(FIELD(_penetratedImage));
    visit(FIELD(_maxNameSize));
}

void KillLogItemView::OnCreate() {
    background = GetRequiredComponent<Image>(*this);
}

void KillLogItemView::ShowName(const Ref<Text>& text, const RoomPlayer& player) const {
    text->SetText(CutText(player.Nickname(), _maxNameSize));
    text->SetColour(PlayerPropertiesExtensions::GetTeam(player) == Team::Ct ? _ctColor : _trColor);
}

void KillLogItemView::Set(const RoomPlayer& killer, const RoomPlayer& assistant, const RoomPlayer& victim,
                          const WeaponParameters& weapon, bool isHeadshot, bool isPenetrated) {
    ShowName(_killNameText, killer);
    _assistNameText->GetObject().SetActive(bool(assistant));
    _plusText->GetObject().SetActive(bool(assistant));
    if (assistant) ShowName(_assistNameText, assistant);
    ShowName(_deadNameText, victim);
    _weaponImage->SetSprite(weapon.Sprites().Icon());
    _headShotImage->GetObject().SetActive(isHeadshot);
    _penetratedImage->GetObject().SetActive(isPenetrated);
    const bool isMine = killer.IsLocal() || victim.IsLocal() || (assistant && assistant.IsLocal());
    background->SetColour(isMine ? _currentPlayerColor : _otherPlayerColor);
    _currentPlayerImage->GetObject().SetActive(isMine);
}

void KillLogView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_logItemViewPrefab));
    visit(FIELD(_space));
}

void KillLogView::OnCreate() {
    rows = std::make_unique<TimedViewPool<KillLogItemView>>(RowCount, _logItemViewPrefab, RowLifetime,
                                                            CoroutineRunner::Instance());
    rows->AllHidden.Add(this, &KillLogView::Hide);
    _logItemViewPrefab->GetObject().Parent()->FindOrAdd<VerticalLayout>()->SetSpacing(_space);
}

void KillLogView::LogKill(const RoomPlayer& killer, const RoomPlayer& assistant, const RoomPlayer& victim,
                          const WeaponParameters& weapon, bool isHeadshot, bool isPenetrated) {
    Show();
    rows->Get()->Set(killer, assistant, victim, weapon, isHeadshot, isPenetrated);
}

}  // namespace game
