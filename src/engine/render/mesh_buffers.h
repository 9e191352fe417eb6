#pragma once

#include "engine/render/gl.h"
#include "engine/render/mesh.h"

namespace game {

// The vertex and index buffers that the device has of a mesh.
class MeshBuffers {
public:
    // Brings the device up to date and returns its copy.
    static MeshBuffers& Of(Mesh& mesh);
    ~MeshBuffers();

    GLuint Array() const { return array; }
    int IndexCount() const { return indexCount; }

private:
    MeshBuffers();
    void Write(const Mesh& mesh);

    const DeviceLife device;
    GLuint array = 0;
    GLuint vertices = 0;
    GLuint indices = 0;
    int indexCount = 0;
    int version = 0;
};

}  // namespace game
