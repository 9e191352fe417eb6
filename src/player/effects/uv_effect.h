#pragma once

#include "player/effects/uv_texture_animator.h"

namespace game {

// All the animated quads of an effect, which play together. Stands on the root of its template.
class UVEffect : public Component {
public:
    // In the order of the tree, as they were when it was made. Each has a place of its own in shared buffers.
    const std::vector<Ref<UVTextureAnimator>>& Animators() const { return animators; }

    // Those that the mask says no to don't play. It may be shorter than there are animators.
    void Play(const std::vector<bool>& mask = {});
    // Any of them.
    bool IsPlaying() const;
    // In every frame, unless they are batched.
    void UpdateAnimation();

    // See UVTextureAnimator.
    void EnabledBatching();
    void UpdateUV(std::vector<Vector2>& uvs, int offset);
    void UpdateVertices(std::vector<Vector3>& vertices, int offset) const;
    void UpdateNormals(std::vector<Vector3>& normals, int offset) const;
    void UpdateTriangles(std::vector<int32_t>& triangles, int vertexOffset, int indexOffset) const;

    void OnCreate() override;

private:
    std::vector<Ref<UVTextureAnimator>> animators;
};

}  // namespace game
