#pragma once

#include "player/drops/weapon_marker_trigger.h"
#include "player/drops/weapon_marker_view.h"
#include "player/markers/marker_presenter.h"

namespace game {

// Shows on a dropped weapon's marker whether the player can take it.
class WeaponMarkerPresenter : public MarkerPresenterOf<WeaponMarkerView, WeaponMarkerTrigger> {
public:
    void Present(WeaponMarkerView& view, WeaponMarkerTrigger& trigger, Vector3 point) override;
};

}  // namespace game
