#pragma once

#include "hud/hud_component_view.h"

namespace game {

class Image;

// Spawn protection: how much of it is left. Shown again only for the next player.
class UntouchableView : public HudComponentView {
public:
    void SetPlayerController(const Ref<PlayerController>& player) override;
    void UpdateView(PlayerController& player) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _progressImage;
    bool isUntouchable = false;
};

}  // namespace game
