#include "hud/boards/statistics_button.h"

#include "engine/widgets/input.h"

namespace game {

REGISTER_CLASS(StatisticsButton);

void StatisticsButton::OnFrame() {
    if (Input::WentDown(Key::Tab) && HearsKeys()) Down();
    if (Input::WentUp(Key::Tab)) Up();
}

}  // namespace game
