#include "engine/sound/synth_clip.h"

#include <mutex>

namespace game {

REGISTER_CLASS(SynthClip);

// Done once, by whoever comes first; the other waits.
struct SynthClip::Work {
    explicit Work(const SynthRecipe& recipe) : recipe(recipe) {}
    void Do() {
        std::call_once(done, [this] { samples = Synthesize(recipe); });
    }

    const SynthRecipe recipe;
    std::once_flag done;
    std::vector<float> samples;
};

std::function<void()> SynthClip::Preparation() {
    if (finished) return nullptr;
    if (!work) work = std::make_shared<Work>(recipe);
    return [work = work] { work->Do(); };
}

void SynthClip::Finish() {
    if (finished) return;
    Preparation()();
    Take(std::move(work->samples), 1, recipe._rate);
    work = nullptr;
    finished = true;
}

}  // namespace game
