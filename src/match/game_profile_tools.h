#pragma once

#include "engine/widgets/button.h"
#include "engine/widgets/canvas.h"

namespace game {

// For measuring a match without its interface. It stands beside the scene's "Canvas", which its button hides.
class GameProfileTools : public Component {
public:
    void OnCreate() override { _canvasButton->Clicked.Add(this, &GameProfileTools::DisableCanvas); }
    // Hides the canvas, or shows it again.
    void DisableCanvas();
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Button> _canvasButton;
    Ref<Canvas> canvas;
};

}  // namespace game
