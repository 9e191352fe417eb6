#pragma once

#include "core/singleton.h"
#include "player/effects/effect_details.h"
#include "settings/video_settings_manager.h"

namespace game {

// The base of all that shows effects of shots. Its stock of ready-made effects is as large as the effect
// detail of the video settings allows, and made anew when that changes: what is in the air then vanishes.
template <class T>
class AbstractEffectsEmitter : public LazySingleton<T> {
public:
    // Overrides call this first.
    void OnRemoved() override {
        LazySingleton<T>::OnRemoved();
        if (isListening)
            VideoSettingsManager::Instance()->EffectDetailChanged.Remove(
                this, &AbstractEffectsEmitter::OnEffectDetailChanged);
    }

protected:
    // Called once in its life.
    void Init(const EffectDetails& details) {
        effectDetails = details;
        CreatePool(effectDetails.GetPoolSize());
        VideoSettingsManager::Instance()->EffectDetailChanged.Add(
            this, &AbstractEffectsEmitter::OnEffectDetailChanged);
        isListening = true;
    }

    virtual void CreatePool(int poolSize) = 0;
    virtual void DestroyPool() = 0;

private:
    void OnEffectDetailChanged() {
        DestroyPool();
        CreatePool(effectDetails.GetPoolSize());
    }

    EffectDetails effectDetails;
    bool isListening = false;
};

}  // namespace game
