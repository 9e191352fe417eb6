#include "hud/player_stats_view.h"

#include <cmath>

#include "engine/objects/loop.h"
#include "engine/widgets/text.h"
#include "player/player_controller.h"

namespace game {

REGISTER_CLASS(PlayerStatsView);

namespace {

constexpr int criticalHealth = 20;
constexpr float beatsPerSecond = 1.3f;
constexpr float maxArmor = 100;

}  // namespace

void PlayerStatsView::VisitFields(FieldVisitor& visit) {
    HudComponentView::VisitFields(visit);
    visit(FIELD(_danger));
    visit(FIELD(_hpImg));
    visit(FIELD(_armorImg));
    visit(FIELD(_hpFillImg));
    visit(FIELD(_armorFillImg));
    visit(FIELD(_hpText));
    visit(FIELD(_armorText));
    visit(FIELD(_normalColor));
    visit(FIELD(_criticalColor));
    visit(FIELD(_onlyVestSprite));
    visit(FIELD(_vestAndHelmetSprite));
}

void PlayerStatsView::SetWidgetsEnabled(bool enabled) {
    for (const Ref<Graphic>& widget :
         {Ref<Graphic>(_armorText), Ref<Graphic>(_hpText), Ref<Graphic>(_armorFillImg),
          Ref<Graphic>(_hpFillImg), Ref<Graphic>(_armorImg), Ref<Graphic>(_hpImg)})
        widget->SetEnabled(enabled);
}

void PlayerStatsView::SetPlayerController(const Ref<PlayerController>& player) {
    SetWidgetsEnabled(bool(player));
    if (!player) _danger->SetEnabled(false);
    if (player) maxHealth = float(player->GetMaxHealth());
}

void PlayerStatsView::UpdateView(PlayerController& player) {
    const int health = player.GetHealth();
    const int armor = player.GetArmor();
    _hpFillImg->SetFillAmount(float(health) / maxHealth);
    _armorFillImg->SetFillAmount(float(armor) / maxArmor);
    _hpText->SetText(std::to_string(health));
    _armorText->SetText(std::to_string(armor));
    const Colour& healthColour = health <= criticalHealth ? _criticalColor : _normalColor;
    _hpText->SetColour(healthColour);
    _hpFillImg->SetColour(healthColour);
    _armorImg->SetSprite(player.HasHelmet() ? _vestAndHelmetSprite : _onlyVestSprite);
    _armorText->SetColour(_normalColor);
    _armorFillImg->SetColour(_normalColor);

    // The picture's edge beats like a heart, the more the less is left.
    const float fear = health <= criticalHealth ? 1 - 0.35f * float(health) / criticalHealth : 0;
    const float beat = std::exp(-3.5f * std::fmod(Time::Now() * beatsPerSecond, 1.0f));
    _danger->SetEnabled(fear > 0);
    _danger->SetColour(_danger->GetColour().WithAlpha(fear * (0.55f + 0.4f * beat)));
}

}  // namespace game
