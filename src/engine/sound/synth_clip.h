#pragma once

#include "engine/sound/sound_clip.h"
#include "engine/sound/synth.h"

namespace game {

// A clip whose file holds the recipe of its sound. It is worked out when somebody needs it, or beforehand.
class SynthClip : public SoundClip {
public:
    SynthRecipe recipe;

    float Seconds() const override { return recipe.Seconds(); }
    void Finish() override;
    std::function<void()> Preparation() override;
    bool IsBeingMade() const override;
    void VisitFields(FieldVisitor& visit) override { recipe.VisitFields(visit); }

protected:
    void OnUploaded() override { DropSamples(); }
    void MakeAgain() override;

private:
    struct Work;
    std::shared_ptr<Work> work;
    bool finished = false;
};

}  // namespace game
