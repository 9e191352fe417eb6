#include "player/effects/effect_pool.h"

namespace game {

void EffectPool::Fill(const Ref<Object>& parent, const std::vector<Ref<ParticleSystem>>& templates,
                      int newSize, const std::function<void(int kind, ParticleSystem& instance)>& setUp) {
    size = newSize;
    free.resize(templates.size());
    for (size_t kind = 0; kind < templates.size(); ++kind) {
        for (int i = 0; i < size; ++i) {
            const Ref<ParticleSystem> instance =
                templates[kind]->GetObject().Clone(parent)->Find<ParticleSystem>();
            instance->Stop();
            setUp(int(kind), *instance);
            free[kind].push_back({int(kind), instance});
        }
    }
}

void EffectPool::Clear() {
    free.push_back(std::move(fpsActive));
    free.push_back(std::move(tpsActive));
    for (const Queue& queue : free) {
        for (const Effect& effect : queue) Object::Destroy(Ref<Object>(&effect.particles->GetObject()));
    }
    free.clear();
    fpsActive.clear();
    tpsActive.clear();
    size = 0;
}

void EffectPool::Emit(int kind, Vector3 position, Vector3 direction, bool isFps, float scale) {
    if (size <= 0 || kind < 0 || kind >= int(free.size())) return;
    if (int(fpsActive.size() + tpsActive.size()) >= size) Return(tpsActive.empty() ? fpsActive : tpsActive);
    const Effect effect = free[kind].front();
    free[kind].pop_front();
    Object& object = effect.particles->GetObject();
    object.SetPosition(position);
    if (direction.LengthSquared() >= 1e-10f) object.SetRotation(Quaternion::LookRotation(direction));
    object.SetLocalScale(Vector3::One * scale);
    effect.particles->Play();
    (isFps ? fpsActive : tpsActive).push_back(effect);
}

void EffectPool::ReturnStopped() {
    for (Queue* queue : {&tpsActive, &fpsActive}) {
        while (!queue->empty() && !queue->front().particles->IsPlaying()) Return(*queue);
    }
}

void EffectPool::ReturnAll() {
    while (!fpsActive.empty()) Return(fpsActive);
    while (!tpsActive.empty()) Return(tpsActive);
}

void EffectPool::Return(Queue& from) {
    const Effect effect = from.front();
    from.pop_front();
    if (effect.particles->IsPlaying()) effect.particles->Stop();
    free[effect.kind].push_back(effect);
}

}  // namespace game
