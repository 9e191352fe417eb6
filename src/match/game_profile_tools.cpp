#include "match/game_profile_tools.h"

#include "ui/canvas_utils.h"

namespace game {

REGISTER_CLASS(GameProfileTools);

void GameProfileTools::DisableCanvas() {
    if (!canvas) canvas = CanvasUtils::GetMainCanvas();
    canvas->SetEnabled(!canvas->IsEnabled());
}

void GameProfileTools::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_canvasButton));
}

}  // namespace game
