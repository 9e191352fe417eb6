#pragma once

#include "player/camera/player_die_effect.h"
#include "player/camera/player_focus_effect.h"

namespace game {

// The kill camera (death cam): what the main camera shows after a death, first the body and who is to blame,
// then the killer. Stands on the main camera's object.
class KillCamera : public Component {
public:
    const Ref<game::PlayerDieEffect>& PlayerDieEffect() const { return dieEffect; }
    const Ref<game::PlayerFocusEffect>& PlayerFocusEffect() const { return focusEffect; }

    void OnCreate() override {
        dieEffect = GetObject().Add<game::PlayerDieEffect>();
        focusEffect = GetObject().Add<game::PlayerFocusEffect>();
    }

private:
    Ref<game::PlayerDieEffect> dieEffect;
    Ref<game::PlayerFocusEffect> focusEffect;
};

}  // namespace game
