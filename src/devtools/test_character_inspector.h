#pragma once

#include "core/singleton.h"

namespace game {

class Camera;
class PlayerController;

// Looks at the match as another player, or at that player. The test match fills in the cameras.
class TestCharacaterInspector : public LazySingleton<TestCharacaterInspector> {
public:
    Ref<Camera> FpsCamera;
    Ref<Camera> MainCamera;

    // Looks at a player, through their eyes at first.
    void SetInspectedplayer(const Ref<PlayerController>& player);
    // Looks through their eyes. Nothing while nobody is looked at.
    void SetFPS();
    void SetTPS();

private:
    Ref<PlayerController> _player;
};

}  // namespace game
