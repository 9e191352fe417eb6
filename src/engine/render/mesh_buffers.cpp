#include "engine/render/mesh_buffers.h"

#include <algorithm>
#include <cmath>
#include <cstddef>

#include "engine/render/ambient_occlusion.h"

namespace game {

namespace {

struct Vertex {
    Vector3 position;
    int8_t normal[4];
    uint8_t colour[4];
    Vector2 coordinates;
    uint16_t lightCoordinates[2];
    uint8_t bones[4];
    uint8_t shares[4];
};

int8_t ToSigned(float value) {
    return int8_t(std::lround(Clamp(value, -1, 1) * 127));
}

template <class T>
T At(const std::vector<T>& list, size_t index, const T& otherwise = {}) {
    return index < list.size() ? list[index] : otherwise;
}

void Attribute(GLuint location, int count, GLenum type, bool scaled, size_t offset) {
    glEnableVertexAttribArray(location);
    glVertexAttribPointer(location, count, type, scaled, sizeof(Vertex),
                          reinterpret_cast<const void*>(offset));
}

}  // namespace

MeshBuffers::MeshBuffers() {
    glGenVertexArrays(1, &array);
    glGenBuffers(1, &vertices);
    glGenBuffers(1, &indices);
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, vertices);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
    // Locations are those of Placement.glsl and Standard.glsl.
    Attribute(0, 3, GL_FLOAT, false, offsetof(Vertex, position));
    Attribute(1, 4, GL_BYTE, true, offsetof(Vertex, normal));
    Attribute(2, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, colour));
    Attribute(3, 2, GL_FLOAT, false, offsetof(Vertex, coordinates));
    Attribute(4, 2, GL_UNSIGNED_SHORT, true, offsetof(Vertex, lightCoordinates));
    Attribute(5, 4, GL_UNSIGNED_BYTE, false, offsetof(Vertex, bones));
    Attribute(6, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, shares));
    // Levels have no bones: there it is how far the vertex is from the edges of its side.
    Attribute(10, 4, GL_UNSIGNED_SHORT, false, offsetof(Vertex, bones));
    // The rows of each copy's placement come from a buffer that the painter binds.
    for (const GLuint row : {7, 8, 9}) {
        glEnableVertexAttribArray(row);
        glVertexAttribDivisor(row, 1);
    }
}

MeshBuffers::~MeshBuffers() {
    if (device.IsOver()) return;
    glDeleteVertexArrays(1, &array);
    glDeleteBuffers(1, &vertices);
    glDeleteBuffers(1, &indices);
}

MeshBuffers& MeshBuffers::Of(Mesh& mesh) {
    mesh.Made();
    if (!mesh.buffers || mesh.buffers->device.IsOver())
        mesh.buffers = std::shared_ptr<MeshBuffers>(new MeshBuffers());
    if (mesh.buffers->version != mesh.version) mesh.buffers->Write(mesh);
    return *mesh.buffers;
}

void MeshBuffers::Write(const Mesh& mesh) {
    version = mesh.version;
    const std::vector<float> open =
        mesh.hasAmbientOcclusion ? FindAmbientOcclusion(mesh) : std::vector<float>();
    std::vector<Vertex> data(mesh.vertices.size());
    for (size_t i = 0; i < data.size(); ++i) {
        Vertex& vertex = data[i];
        const Vector3 normal = At(mesh.normals, i);
        const Colour colour = At(mesh.colours, i, Colour::White);
        const Vector2 at = At(mesh.coordinates, i);
        const Vector2 light = At(mesh.lightCoordinates, i);
        const Mesh::Carriers carriers = At(mesh.carriers, i);
        vertex = {mesh.vertices[i],
                  {ToSigned(normal.x), ToSigned(normal.y), ToSigned(normal.z), ToSigned(At(open, i, 1.0f))},
                  {Colour::ToByte(colour.r), Colour::ToByte(colour.g), Colour::ToByte(colour.b),
                   Colour::ToByte(colour.a)},
                  at,
                  {uint16_t(Clamp01(light.x) * 65535), uint16_t(Clamp01(light.y) * 65535)},
                  {carriers.bones[0], carriers.bones[1], carriers.bones[2], carriers.bones[3]},
                  {carriers.shares[0], carriers.shares[1], carriers.shares[2], carriers.shares[3]}};
    }
    std::vector<uint32_t> corners;
    corners.reserve(mesh.triangles.size());
    for (size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
        const int32_t* corner = &mesh.triangles[i];
        const bool exists =
            std::all_of(corner, corner + 3, [&](int32_t k) { return k >= 0 && size_t(k) < data.size(); });
        if (exists && corner[0] != corner[1] && corner[1] != corner[2])
            corners.insert(corners.end(), corner, corner + 3);
    }
    indexCount = int(corners.size());
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, vertices);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(data.size() * sizeof(Vertex)), data.data(), GL_DYNAMIC_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(corners.size() * 4), corners.data(), GL_DYNAMIC_DRAW);
}

}  // namespace game
