#pragma once

#include <future>

#include "engine/sound/sound_clip.h"
#include "engine/sound/synth.h"

namespace game {

// A clip whose file holds the recipe of its sound. It is worked out beside the game, from the load on.
class SynthClip : public SoundClip {
public:
    SynthRecipe recipe;

    void Finish() override;
    void VisitFields(FieldVisitor& visit) override { recipe.VisitFields(visit); }
    void OnLoad() override;

private:
    std::future<std::vector<float>> samples;
};

}  // namespace game
