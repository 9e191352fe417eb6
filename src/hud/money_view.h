#pragma once

#include <limits>

#include "hud/hud_component_view.h"

namespace game {

class Text;

// What the player has to spend.
class MoneyView : public HudComponentView {
public:
    void SetPlayerController(const Ref<PlayerController>& player) override;
    void UpdateView(PlayerController& player) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _text;
    // The money that is shown; nobody has so little as this.
    int shownMoney = std::numeric_limits<int>::min();
};

}  // namespace game
