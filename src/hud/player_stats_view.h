#pragma once

#include "engine/widgets/image.h"
#include "hud/hud_component_view.h"

namespace game {

class Text;

// The player's health and armour, as numbers and bars. When little is left, the edge of the picture is red.
class PlayerStatsView : public HudComponentView {
public:
    void SetPlayerController(const Ref<PlayerController>& player) override;
    void UpdateView(PlayerController& player) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void SetWidgetsEnabled(bool enabled);

    // Covers the edge of the picture.
    Ref<Image> _danger;
    Ref<Image> _hpImg;
    Ref<Image> _armorImg;
    Ref<Image> _hpFillImg;
    Ref<Image> _armorFillImg;
    Ref<Text> _hpText;
    Ref<Text> _armorText;
    Colour _normalColor = Colour::White;
    // The colour of the health when it is low.
    Colour _criticalColor = Colour::White;
    Ref<Sprite> _onlyVestSprite;
    Ref<Sprite> _vestAndHelmetSprite;
    // The most health that the player can have: a full bar.
    float maxHealth = 100;
};

}  // namespace game
