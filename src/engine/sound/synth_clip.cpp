#include "engine/sound/synth_clip.h"

#include "engine/base/client.h"

namespace game {

REGISTER_CLASS(SynthClip);

void SynthClip::OnLoad() {
    const auto work = std::make_shared<std::packaged_task<std::vector<float>()>>([recipe = recipe] { return Synthesize(recipe); });
    samples = work->get_future();
    Client::Current().RunWorker([work] { (*work)(); });
}

void SynthClip::Finish() {
    if (samples.valid()) Take(samples.get(), 1, recipe._rate);
}

}  // namespace game
