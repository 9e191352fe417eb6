#pragma once

#include <vector>

#include "engine/maths/vector.h"
#include "engine/objects/component.h"

namespace game {

class Mesh;
class MeshFilter;
class MeshRenderer;

// A flipbook (sprite sheet) animation, played once on a quad: the texture holds its pictures as a sheet, read
// like a text. Such sheets fill a square grid of the texture.
//
// The quad's vertices are bottom left, top right, bottom right, top left. An animator by itself draws its own
// quad; a batched one only writes into buffers that many of them share, from an offset on.
class UVTextureAnimator : public Component {
public:
    static constexpr int VertexCount = 4;
    static constexpr int TrianglesCount = 2;
    // A mesh for an animator: one metre wide and high, seen by who looks along its z axis.
    static Ref<Mesh> MakeQuad();

    void Play();
    // Stops it as if it had begun with the game: it ends at its next update, unless the game is younger than
    // it takes.
    void DontPlay();
    bool IsPlaying() const { return isPlaying; }

    // Shows the picture of this moment, for an animator by itself. A batched one is no use to ask; that is
    // logged.
    void UpdateFrame();

    // Batches the animator for good.
    void EnableBatching();
    // Writes the texture coordinates when it is time for another picture.
    void UpdateUV(std::vector<Vector2>& uvs, int offset);
    // Writes where the quad is, in the world.
    void UpdateVertices(std::vector<Vector3>& vertices, int offset) const;
    void UpdateNormals(std::vector<Vector3>& normals, int offset) const;
    void UpdateTriangles(std::vector<int32_t>& triangles, int vertexOffset, int indexOffset) const;

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void Start(float time);
    void Stop();

    // Sheets along each side of the texture, and the upper left corner of this one, in texture coordinates.
    int32_t _atlasSize = 1;
    float _atlasX = 0;
    float _atlasY = 1;
    int32_t _rows = 1;
    int32_t _columns = 1;
    // How long all pictures together take, in seconds.
    float _duration = 1;

    // Engine time of the beginning and of the last picture.
    float startTime = 0;
    float lastFrameTime = 0;
    float frameDuration = 0;
    Vector2 cellSize;
    int frameCount = 0;
    Ref<MeshRenderer> renderer;
    Ref<MeshFilter> meshFilter;
    bool batching = false;
    bool isPlaying = false;
};

}  // namespace game
