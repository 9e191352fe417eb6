#include "player/drops/weapon_marker_presenter.h"

#include "engine/render/camera.h"
#include "player/drops/weapon_drop_controller.h"
#include "weapons/weapon_parameters.h"

namespace game {

void WeaponMarkerPresenter::Present(WeaponMarkerView& view, WeaponMarkerTrigger& trigger, Vector3 point) {
    view.SetArrowEnabled(trigger.IsInPickArea());
    view.SetHighlighted(trigger.CanTake());
    view.SetWeaponParameters(*trigger.WeaponDropController()->WeaponParameters());
    view.SetDropTime(trigger.DropTime());
    view.SetScreenPosition(point);
    view.SetObjectDistance(
        Vector3::Distance(trigger.CurrentCamera()->GetObject().Position(), trigger.GetObject().Position()));
}

}  // namespace game
