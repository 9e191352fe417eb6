#pragma once

#include "hud/hud_component_view.h"

namespace game {

class Image;

// For developers: what moves the arms and the view of the player, as bars from 0 to 1.
class PlayerDebugView : public HudComponentView {
public:
    // Removes all marks of bullets.
    void ClearDecals();

    void SetPlayerController(const Ref<PlayerController>&) override {}
    void UpdateView(PlayerController& player) override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _gunRecoilProgresBar;
    // Bars of the walk animation, of the steps that are heard, and of the same half a cycle later.
    Ref<Image> _footstepProgresMecanim;
    Ref<Image> _footstepProgres;
    Ref<Image> _footstepProgresHalf;
};

}  // namespace game
