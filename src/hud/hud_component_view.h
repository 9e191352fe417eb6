#pragma once

#include "hud/hud_component.h"
#include "ui/view.h"

namespace game {

// The base of the widgets that show the state of the player. A new one is a template in the scene "Controls",
// or is made by a match of its own kind and handed to HUDView::RegisterHud.
class HudComponentView : public View, public IHudComponent {};

}  // namespace game
