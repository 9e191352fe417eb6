#include "hud/player_debug_view.h"

#include <cmath>

#include "engine/widgets/image.h"
#include "player/camera/arms_animation_controller.h"
#include "player/effects/decals_drawer.h"
#include "player/guns/gun_controller.h"
#include "player/player_controller.h"
#include "player/weaponry_controller.h"

namespace game {

REGISTER_CLASS(PlayerDebugView);

void PlayerDebugView::VisitFields(FieldVisitor& visit) {
    HudComponentView::VisitFields(visit);
    visit(FIELD(_gunRecoilProgresBar));
    visit(FIELD(_footstepProgresMecanim));
    visit(FIELD(_footstepProgres));
    visit(FIELD(_footstepProgresHalf));
}

void PlayerDebugView::UpdateView(PlayerController& player) {
    const Ref<WeaponController>& weapon = player.WeaponryController()->CurrentWeapon();
    // Other weapons leave the bar as it is.
    if (weapon) {
        if (const auto* gun = dynamic_cast<const GunController*>(weapon.Get()))
            _gunRecoilProgresBar->SetFillAmount(gun->RecoilProgress());
    }
    const ArmsAnimationController& arms = *player.ArmsAnimController();
    _footstepProgresMecanim->SetFillAmount(arms.WalkProgress());
    _footstepProgres->SetFillAmount(arms.StepProgress());
    _footstepProgresHalf->SetFillAmount(std::fmod(arms.StepProgress() + 0.5f, 1.0f));
}

void PlayerDebugView::ClearDecals() {
    BulletImpactsDecalsDrawer::Instance()->Clear();
}

}  // namespace game
