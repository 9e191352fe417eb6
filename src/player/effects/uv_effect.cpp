#include "player/effects/uv_effect.h"

#include <algorithm>

namespace game {

REGISTER_CLASS(UVEffect);

static constexpr int VertexCount = UVTextureAnimator::VertexCount;
static constexpr int IndexCount = UVTextureAnimator::TrianglesCount * 3;

void UVEffect::OnCreate() {
    animators = GetObject().FindAllInChildren<UVTextureAnimator>();
}

void UVEffect::Play(const std::vector<bool>& mask) {
    for (size_t i = 0; i < animators.size(); ++i) {
        if (i < mask.size() && !mask[i]) {
            animators[i]->DontPlay();
        } else {
            animators[i]->Play();
        }
    }
}

bool UVEffect::IsPlaying() const {
    return std::ranges::any_of(animators, [](const auto& animator) { return animator->IsPlaying(); });
}

void UVEffect::UpdateAnimation() {
    for (const Ref<UVTextureAnimator>& animator : animators) {
        if (animator->IsPlaying()) animator->UpdateFrame();
    }
}

void UVEffect::EnabledBatching() {
    for (const Ref<UVTextureAnimator>& animator : animators) animator->EnableBatching();
}

void UVEffect::UpdateUV(std::vector<Vector2>& uvs, int offset) {
    for (size_t i = 0; i < animators.size(); ++i) animators[i]->UpdateUV(uvs, offset + VertexCount * int(i));
}

void UVEffect::UpdateVertices(std::vector<Vector3>& vertices, int offset) const {
    for (size_t i = 0; i < animators.size(); ++i)
        animators[i]->UpdateVertices(vertices, offset + VertexCount * int(i));
}

void UVEffect::UpdateNormals(std::vector<Vector3>& normals, int offset) const {
    for (size_t i = 0; i < animators.size(); ++i)
        animators[i]->UpdateNormals(normals, offset + VertexCount * int(i));
}

void UVEffect::UpdateTriangles(std::vector<int32_t>& triangles, int vertexOffset, int indexOffset) const {
    for (size_t i = 0; i < animators.size(); ++i)
        animators[i]->UpdateTriangles(triangles, vertexOffset + VertexCount * int(i),
                                      indexOffset + IndexCount * int(i));
}

}  // namespace game
