#include "engine/objects/component.h"
#include "engine/sound/sound_source.h"
#include "engine/widgets/input.h"

namespace game {

// S plays the sound of its object.
class GunSoundTest : public Component {
public:
    void OnFrame() override {
        if (Input::WentDown(Key::S)) Find<SoundSource>()->Play();
    }
};

REGISTER_CLASS(GunSoundTest);

}  // namespace game
