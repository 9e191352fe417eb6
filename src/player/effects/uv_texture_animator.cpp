#include "player/effects/uv_texture_animator.h"

#include <algorithm>

#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"
#include "engine/objects/loop.h"
#include "engine/render/mesh_renderer.h"

namespace game {

REGISTER_CLASS(UVTextureAnimator);

void UVTextureAnimator::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_atlasSize));
    visit(FIELD(_atlasX));
    visit(FIELD(_atlasY));
    visit(FIELD(_rows));
    visit(FIELD(_columns));
    visit(FIELD(_duration));
}

Ref<Mesh> UVTextureAnimator::MakeQuad() {
    const Ref<Mesh> quad = MakeRef<Mesh>();
    quad->SetVertices({{-0.5f, -0.5f, 0}, {0.5f, 0.5f, 0}, {0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}});
    quad->SetNormals(std::vector<Vector3>(VertexCount, -Vector3::Forward));
    quad->SetCoordinates({{0, 0}, {1, 1}, {1, 0}, {0, 1}});
    quad->SetTriangles({0, 1, 2, 0, 3, 1});
    quad->RecalculateBounds();
    return quad;
}

void UVTextureAnimator::OnCreate() {
    renderer = GetRequiredComponent<MeshRenderer>(*this);
    renderer->SetEnabled(false);
    meshFilter = GetRequiredComponent<MeshFilter>(*this);
    const Ref<Mesh>& mesh = meshFilter->OwnMesh();
    mesh->SetName("GeneratedQuad" + GetObject().Name());
    if (mesh->Coordinates().size() != VertexCount)
        return LoggerOf<UVTextureAnimator>().Error("Expected quads with 4 uv vertex");
    frameCount = _rows * _columns;
    cellSize = {1 / float(_atlasSize * _columns), 1 / float(_atlasSize * _rows)};
    frameDuration = _duration / float(frameCount);
}

// --- playing ---

void UVTextureAnimator::Play() {
    Start(Time::Now());
}

void UVTextureAnimator::DontPlay() {
    Start(0);
}

void UVTextureAnimator::Start(float time) {
    // The mesh is no quad.
    if (frameCount == 0) return;
    startTime = time;
    isPlaying = true;
    if (batching) return;
    renderer->SetEnabled(true);
    UpdateFrame();
}

void UVTextureAnimator::Stop() {
    isPlaying = false;
    if (!batching) renderer->SetEnabled(false);
}

void UVTextureAnimator::UpdateFrame() {
    if (batching) return LoggerOf<UVTextureAnimator>().Error("Batching enabled, can't update");
    std::vector<Vector2> uvs = meshFilter->OwnMesh()->Coordinates();
    UpdateUV(uvs, 0);
    meshFilter->OwnMesh()->SetCoordinates(std::move(uvs));
}

void UVTextureAnimator::UpdateUV(std::vector<Vector2>& uvs, int offset) {
    if (!isPlaying || Time::Now() - lastFrameTime < frameDuration) return;
    const int frame = int((Time::Now() - startTime) / frameDuration);
    const auto corners = uvs.begin() + offset;
    if (frame >= frameCount) {
        std::fill_n(corners, VertexCount, Vector2());
        return Stop();
    }
    const float left = _atlasX + cellSize.x * float(frame % _columns);
    const float top = _atlasY - cellSize.y * float(frame / _columns);
    const float right = left + cellSize.x;
    const float bottom = top - cellSize.y;
    const Vector2 cell[VertexCount] = {{left, bottom}, {right, top}, {right, bottom}, {left, top}};
    std::ranges::copy(cell, corners);
    lastFrameTime = Time::Now();
}

// --- among others ---

void UVTextureAnimator::EnableBatching() {
    batching = true;
    renderer->SetEnabled(false);
}

void UVTextureAnimator::UpdateVertices(std::vector<Vector3>& vertices, int offset) const {
    std::ranges::transform(meshFilter->SharedMesh()->Vertices(), vertices.begin() + offset,
                           [this](Vector3 vertex) { return GetObject().PointToWorld(vertex); });
}

void UVTextureAnimator::UpdateNormals(std::vector<Vector3>& normals, int offset) const {
    std::ranges::copy(meshFilter->SharedMesh()->Normals(), normals.begin() + offset);
}

void UVTextureAnimator::UpdateTriangles(std::vector<int32_t>& triangles, int vertexOffset,
                                        int indexOffset) const {
    std::ranges::transform(meshFilter->SharedMesh()->Triangles(), triangles.begin() + indexOffset,
                           [vertexOffset](int32_t vertex) { return vertexOffset + vertex; });
}

}  // namespace game
