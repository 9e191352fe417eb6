#pragma once

#include "player/effects/uv_texture_animator.h"

namespace game {

// A flipbook effect: all the animated quads of it, which play together. Stands on the root of its template.
class UVEffect : public Component {
public:
    // The animators in the order of the tree, as they were when it was made. Each has a place of its own in
    // shared buffers.
    const std::vector<Ref<UVTextureAnimator>>& Animators() const { return animators; }

    // Plays the animators, but for those to which the mask says no. It may be shorter than there are
    // animators.
    void Play(const std::vector<bool>& mask = {});
    // Whether any animator plays.
    bool IsPlaying() const;
    // Called in every frame, unless the animators are batched.
    void UpdateAnimation();

    // Batches all animators, see UVTextureAnimator.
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
