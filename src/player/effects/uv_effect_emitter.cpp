#include "player/effects/uv_effect_emitter.h"

#include "engine/render/mesh_renderer.h"

namespace game {

// In metres: levels are smaller.
static constexpr Vector3 halfBounds{250, 250, 250};

Ref<UVEffectEmitter> UVEffectEmitter::Create(const Ref<UVEffect>& effect, int count) {
    if (!effect) throw ArgumentNullException("effect");
    if (count <= 0) throw ArgumentException("count must be more 0");
    const auto emitter = Object::MakeWith<UVEffectEmitter>(effect->GetObject().Name() + "Emitter");
    emitter->Init(effect, count);
    return emitter;
}

void UVEffectEmitter::Init(const Ref<UVEffect>& effect, int count) {
    const Ref<MeshRenderer> renderer = GetObject().Add<MeshRenderer>();
    renderer->SetCastsShadows(false);
    renderer->SetReceivesShadows(false);
    for (int i = 0; i < count; ++i) {
        const Ref<Object> copy = effect->GetObject().Clone(Ref<Object>(&GetObject()));
        effects.push_back(copy->Find<UVEffect>());
        effects.back()->EnabledBatching();
        copy->SetActive(false);
    }
    const std::vector<Ref<UVTextureAnimator>>& animators = effects.front()->Animators();
    renderer->SetSharedMaterial(animators.at(0)->Find<MeshRenderer>()->SharedMaterial());

    verticesPerEffect = UVTextureAnimator::VertexCount * int(animators.size());
    const int indicesPerEffect = UVTextureAnimator::TrianglesCount * 3 * int(animators.size());
    uvBuffer.resize(FirstVertex(count));
    vertexBuffer.resize(FirstVertex(count));
    std::vector<int32_t> triangles(indicesPerEffect * count);
    for (int i = 0; i < count; ++i)
        effects[i]->UpdateTriangles(triangles, FirstVertex(i), i * indicesPerEffect);
    mesh = MakeRef<Mesh>();
    mesh->SetVertices(vertexBuffer);
    mesh->SetCoordinates(uvBuffer);
    mesh->SetTriangles(std::move(triangles));
    mesh->SetBounds({{}, halfBounds});
    GetObject().Add<MeshFilter>()->SetSharedMesh(mesh);
}

void UVEffectEmitter::Emit(int index, Vector3 position, const Quaternion& rotation,
                           const std::vector<bool>& mask) {
    UVEffect& effect = *effects.at(index);
    effect.GetObject().SetPosition(position);
    effect.GetObject().SetRotation(rotation);
    effect.GetObject().SetActive(true);
    effect.UpdateVertices(vertexBuffer, FirstVertex(index));
    mesh->SetVertices(vertexBuffer);
    effect.Play(mask);
}

void UVEffectEmitter::OnFrame() {
    bool isTouched = false;
    for (size_t i = 0; i < effects.size(); ++i) {
        if (!effects[i]->GetObject().IsActiveSelf()) continue;
        if (effects[i]->IsPlaying()) {
            effects[i]->UpdateUV(uvBuffer, FirstVertex(int(i)));
            isTouched = true;
        } else {
            effects[i]->GetObject().SetActive(false);
        }
    }
    if (isTouched) mesh->SetCoordinates(uvBuffer);
}

}  // namespace game
