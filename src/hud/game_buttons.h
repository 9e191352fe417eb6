#pragma once

#include <memory>

#include "engine/base/client.h"
#include "ui/view_container.h"

namespace game {

struct ControlsSettings;

// The buttons of a match that have nothing to do with playing: scoreboard, buying, radar, chat. They stand
// where the player's own layout has them. Found by class, as the views of GameHud are.
class GameButtons : public ViewContainer {
public:
    // The buttons of the match; missing while there are none.
    static const Ref<GameButtons>& Instance() { return *instance; }
    // Makes the buttons from the scene "GameButtons", as the canvas's first child. Exception "GameButtons
    // already exists!" when there are some.
    static Routine CreateInstance(Ref<Object> canvas);

    // Moves the buttons to where the player wants them. Those that the layout doesn't name stay where they
    // are. ArgumentNullException for no settings.
    void SetControlsSettings(const std::shared_ptr<ControlsSettings>& settings);

    void OnRemoved() override;

private:
    static inline ClientLocal<Ref<GameButtons>> instance;
};

}  // namespace game
