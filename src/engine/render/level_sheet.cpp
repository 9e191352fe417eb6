#include "engine/render/level_mesh.h"

#include <algorithm>

namespace game {

void LevelMesh::Sheet::VisitFields(FieldVisitor& visit) {
    visit(FIELD(points));
    visit(FIELD(columns));
    visit(FIELD(colours));
    visit(FIELD(smooth));
    visit(FIELD(runsOn));
}

Vector3 LevelMesh::Sheet::Between(const std::vector<Vector3>& values, float u, float v) const {
    const float x = u * float(columns - 1), y = v * float(Rows() - 1);
    const int i = std::clamp(int(x), 0, columns - 2), j = std::clamp(int(y), 0, Rows() - 2);
    const Vector3* const low = &values[size_t(j) * columns + i];
    const Vector3* const high = low + columns;
    const float right = x - float(i), up = y - float(j);
    return (low[0] * (1 - right) + low[1] * right) * (1 - up) +
           (high[0] * (1 - right) + high[1] * right) * up;
}

// Along lines of points that are so far apart in the list; there are so many in each line.
std::vector<float> LevelMesh::Sheet::Lengths(int step, int count) const {
    std::vector<float> lengths(count);
    for (int i = 0; i < int(points.size()); ++i) {
        const int place = i / step % count;
        if (place)
            lengths[place] += (points[i] - points[i - step]).Length() * float(count) / float(points.size());
    }
    for (int i = 1; i < count; ++i) lengths[i] += lengths[i - 1];
    return lengths;
}

void LevelMesh::Sheet::FindNormals() {
    normals.assign(points.size(), {});
    for (int j = 0; j + 1 < Rows(); ++j) {
        for (int i = 0; i + 1 < columns; ++i) {
            const int low = j * columns + i, high = low + columns;
            // As long as its side is large, so that slivers turn their neighbours little.
            const Vector3 normal =
                Vector3::Cross(points[high] - points[low + 1], points[high + 1] - points[low]);
            for (const int corner : {low, low + 1, high, high + 1}) normals[corner] += normal;
        }
    }
    for (int i = 0; i < int(points.size()); ++i) {
        // Snow runs out into level ground or ice, and is lit as that is.
        normals[i] = smooth == 1 && points[i].y < 0.03f ? Vector3{0, 1, 0} : normals[i].Normalized();
    }
}

}  // namespace game
