#include "match/game_profile_tools.h"

#include "ui/canvas_utils.h"

namespace game {

REGISTER_CLASS(GameProfileTools);

void GameProfileTools::DisableCanvas() {
    if (!canvas) canvas = CanvasUtils::GetMainCanvas();
    canvas->SetEnabled(!canvas->IsEnabled());
}

bool GameProfileTools::Invoke(std::string_view operation) {
    if (operation != "DisableCanvas") return false;
    DisableCanvas();
    return true;
}

}  // namespace game
