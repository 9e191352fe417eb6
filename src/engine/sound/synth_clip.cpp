#include "engine/sound/synth_clip.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <mutex>
#include <span>

#include "engine/assets/files.h"
#include "engine/assets/json_record.h"

namespace game {

REGISTER_CLASS(SynthClip);

// Where the next start finds a long sound, such as music. The name tells the recipe. Empty for what is made
// as quickly as read.
static std::string FileOf(const SynthRecipe& recipe) {
    if (recipe._length < 5) return "";
    const size_t hash = std::hash<std::string>()(ToJson(recipe));
    return Files::Join(Files::TemporaryFolder(),
                       "sound-" + std::to_string(SynthRecipe::Version) + "-" + std::to_string(hash));
}

static std::vector<float> ReadOrMake(const std::string& file, const SynthRecipe& recipe) {
    if (file.empty()) return Synthesize(recipe);
    // As exact as devices play it.
    constexpr float loudest = 32767;
    if (const std::optional<std::string> kept = Files::ReadCached(file)) {
        const std::span whole(reinterpret_cast<const int16_t*>(kept->data()), kept->size() / sizeof(int16_t));
        std::vector<float> samples(whole.size());
        std::ranges::transform(whole, samples.begin(),
                               [](int16_t sample) { return float(sample) / loudest; });
        return samples;
    }
    std::vector<float> samples = Synthesize(recipe);
    std::vector<int16_t> whole(samples.size());
    std::ranges::transform(samples, whole.begin(),
                           [](float sample) { return int16_t(std::lround(sample * loudest)); });
    Files::WriteCached(file, {reinterpret_cast<const char*>(whole.data()), whole.size() * sizeof(int16_t)});
    return samples;
}

// Done once, by whoever comes first; the other waits.
struct SynthClip::Work {
    explicit Work(const SynthRecipe& recipe) : recipe(recipe), file(FileOf(recipe)) {}
    void Do() {
        std::call_once(done, [this] {
            samples = ReadOrMake(file, recipe);
            isDone = true;
        });
    }

    const SynthRecipe recipe;
    const std::string file;
    std::once_flag done;
    std::atomic<bool> isDone = false;
    std::vector<float> samples;
};

std::function<void()> SynthClip::Preparation() {
    if (finished) return nullptr;
    if (!work) work = std::make_shared<Work>(recipe);
    return [work = work] { work->Do(); };
}

bool SynthClip::IsBeingMade() const {
    return work && !work->isDone;
}

void SynthClip::Finish() {
    if (finished) return;
    Preparation()();
    Take(std::move(work->samples), recipe.Channels(), recipe.Rate());
    work = nullptr;
    finished = true;
}

void SynthClip::MakeAgain() {
    finished = false;
    Finish();
}

}  // namespace game
