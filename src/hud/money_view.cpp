#include "hud/money_view.h"

#include "engine/widgets/text.h"
#include "matchdata/player_properties_extensions.h"
#include "player/player_controller.h"

namespace game {

REGISTER_CLASS(MoneyView);

void MoneyView::VisitFields(FieldVisitor& visit) {
    HudComponentView::VisitFields(visit);
    visit(FIELD(_text));
}

void MoneyView::SetPlayerController(const Ref<PlayerController>& player) {
    GetObject().SetActive(bool(player));
}

void MoneyView::UpdateView(PlayerController& player) {
    const int money = PlayerPropertiesExtensions::GetMoney(player.Player());
    if (std::exchange(shownMoney, money) != money) _text->SetText("$" + std::to_string(money));
}

}  // namespace game
