#include "engine/assets/assets.h"
#include "engine/base/log.h"
#include "engine/base/options.h"
#include "engine/objects/component.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_bank.h"

namespace game {
namespace {

// Plays the events of all banks, one after the other; what goes on for ever gets three seconds.
class SoundParade : public Component {
public:
    void OnStart() override { StartRoutine(Play()); }

private:
    Routine Play() {
        const std::vector<Ref<SoundBank>> banks = Assets::LoadAll<SoundBank>("Sounds/Banks");
        for (const Ref<SoundBank>& bank : banks) {
            Sound::LoadBank(bank->Name());
            for (const auto& event : bank->_events) {
                Log::Info("Sound", event->_path);
                SoundInstance instance(event->_path);
                instance.Start();
                for (int frame = 0; frame < 180 && (frame == 0 || instance.IsPlaying()); ++frame)
                    co_yield nullptr;
                instance.Stop();
                co_yield Wait::Seconds(0.2f);
            }
        }
    }
};

const Sample sample{"sounds", "every sound of the game in turn",
                    [] { Object::MakeWith<SoundParade>("SoundParade"); }};

}  // namespace
}  // namespace game
