#include "engine/sound/synth_clip.h"

#include <atomic>
#include <mutex>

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
    if (const std::optional<std::string> kept = Files::ReadCached(file)) {
        const float* const first = reinterpret_cast<const float*>(kept->data());
        return {first, first + kept->size() / sizeof(float)};
    }
    std::vector<float> samples = Synthesize(recipe);
    Files::WriteCached(file, {reinterpret_cast<const char*>(samples.data()), samples.size() * sizeof(float)});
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
    Take(std::move(work->samples), recipe.Channels(), recipe._rate);
    work = nullptr;
    finished = true;
}

void SynthClip::MakeAgain() {
    finished = false;
    Finish();
}

}  // namespace game
