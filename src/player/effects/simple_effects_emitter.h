#pragma once

#include "core/log/tagged_logger.h"
#include "player/effects/abstract_effects_emitter.h"
#include "player/effects/effect_pool.h"

namespace game {

// The base of the emitters whose effects are particles. An emitter knows several kinds of effects by number,
// from 0 on.
template <class T>
class SimpleEffectsEmitter : public AbstractEffectsEmitter<T> {
public:
    // Ends all effects that are to be seen.
    void ReturnToPoolAll() { pool.ReturnAll(); }

    void OnFrame() override { pool.ReturnStopped(); }

protected:
    // The particle systems to copy, one for each kind.
    virtual std::vector<Ref<ParticleSystem>> GetTemplates() = 0;
    virtual void SetupInstance(int kind, ParticleSystem& instance) {}

    int PoolSize() const { return pool.Size(); }
    // Shows an effect. Before Init that is an error line. The local player's own shots in first person are
    // the last to give way.
    void Emit(int kind, Vector3 position, Vector3 direction, bool isFps) {
        if (isInitialized) {
            pool.Emit(kind, position, direction, isFps);
        } else {
            log.Error(ShortTypeName<T>() + " not initialized");
        }
    }

    void CreatePool(int poolSize) final {
        pool.Fill(&this->GetObject(), GetTemplates(), poolSize,
                  [this](int kind, ParticleSystem& instance) { SetupInstance(kind, instance); });
        isInitialized = true;
    }
    void DestroyPool() final { pool.Clear(); }

    static inline const TaggedLogger log = TaggedLogger::Create<T>();

private:
    EffectPool pool;
    bool isInitialized = false;
};

}  // namespace game
