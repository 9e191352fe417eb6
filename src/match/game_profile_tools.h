#pragma once

#include "engine/widgets/canvas.h"

namespace game {

// For measuring a match without its interface.
class GameProfileTools : public Component {
public:
    // Hides the scene's "Canvas", or shows it again.
    void DisableCanvas();
    // Runs that operation, for a button of the scene.
    bool Invoke(std::string_view operation) override;

private:
    Ref<Canvas> canvas;
};

}  // namespace game
