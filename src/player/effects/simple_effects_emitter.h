#pragma once

#include <algorithm>

#include "core/log/tagged_logger.h"
#include "player/effects/abstract_effects_emitter.h"
#include "player/effects/effect_pool.h"

namespace game {

// The base of the emitters whose effects are particles. TK tells an emitter's kinds of effects apart.
template <class T, class TK>
class SimpleEffectsEmitter : public AbstractEffectsEmitter<T> {
public:
    // Ends all effects that are to be seen.
    void ReturnToPoolAll() { pool.ReturnAll(); }

    void OnFrame() override { pool.ReturnStopped(); }

protected:
    virtual std::vector<TK> GetKeys() = 0;
    // The particle system to copy for a kind.
    virtual Ref<ParticleSystem> GetTemplate(const TK& key) = 0;
    // Called once for each copy.
    virtual void SetupInstance(const TK& key, ParticleSystem& instance) {}

    int PoolSize() const { return pool.Size(); }
    // Shows an effect; none of a kind that there isn't. Before Init that is an error line. The local player's
    // own shots in first person are the last to give way.
    void Emit(const TK& key, Vector3 position, Vector3 direction, bool isFps, float scale = 1) {
        if (!isInitialized) return log.Error(ShortTypeName<T>() + " not initialized");
        pool.Emit(int(std::ranges::find(keys, key) - keys.begin()), position, direction, isFps, scale);
    }

    void CreatePool(int poolSize) final {
        keys = GetKeys();
        std::vector<Ref<ParticleSystem>> templates;
        for (const TK& key : keys) templates.push_back(GetTemplate(key));
        pool.Fill(&this->GetObject(), templates, poolSize, [this](int kind, ParticleSystem& instance) {
            SetupInstance(keys[size_t(kind)], instance);
        });
        isInitialized = true;
    }
    void DestroyPool() final { pool.Clear(); }

    static inline const TaggedLogger log = TaggedLogger::Create<T>();

private:
    // The kinds in the order in which the pool knows them.
    std::vector<TK> keys;
    EffectPool pool;
    bool isInitialized = false;
};

}  // namespace game
