#include "engine/graphics/quad_renderer.h"

#include <GLES3/gl3.h>

#include <cstddef>
#include <string>

#include "engine/graphics/device.h"
#include "engine/graphics/program.h"
#include "engine/graphics/screen.h"

namespace game {

namespace {

constexpr char vertexSource[] = R"(#version 300 es
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 coordinates;
layout(location = 2) in vec4 colour;
layout(location = 3) in vec4 box;
layout(location = 4) in vec4 edge;
uniform vec2 screenSize;
out vec2 place;
out vec4 tint;
out vec2 fromCentre;
flat out vec2 halfSize;
flat out vec3 rim;
flat out int picture;

void main() {
    gl_Position = vec4(position / screenSize * 2.0 - 1.0, 0.0, 1.0);
    place = coordinates;
    tint = colour;
    fromCentre = box.xy / 8.0;
    halfSize = box.zw / 8.0;
    rim = edge.xyz / 8.0;
    picture = int(edge.w);
}
)";

constexpr char fragmentSource[] = R"(#version 300 es
precision highp float;
uniform sampler2D pictures[8];
uniform vec4 clipBox;
uniform float clipRadius;
in vec2 place;
in vec4 tint;
in vec2 fromCentre;
flat in vec2 halfSize;
flat in vec3 rim;
flat in int picture;
out vec4 result;

vec4 Pixel() {
    if (picture == 0) return texture(pictures[0], place);
    if (picture == 1) return texture(pictures[1], place);
    if (picture == 2) return texture(pictures[2], place);
    if (picture == 3) return texture(pictures[3], place);
    if (picture == 4) return texture(pictures[4], place);
    if (picture == 5) return texture(pictures[5], place);
    if (picture == 6) return texture(pictures[6], place);
    return texture(pictures[7], place);
}

// From the edge of a rectangle with round corners; negative inside.
float distanceTo(vec2 point, vec2 size, float radius) {
    vec2 beyond = abs(point) - size + radius;
    return length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - radius;
}

void main() {
    result = Pixel() * tint;
    if (rim.y > 0.0) {
        float away = distanceTo(fromCentre, halfSize, rim.x);
        if (rim.z > 0.0) away = abs(away + rim.z * 0.5) - rim.z * 0.5;
        result.a *= 1.0 - smoothstep(-rim.y, rim.y, away);
    }
    // Less than one step of the screen's colours: soft gradients show no bands.
    result.rgb += (fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584)))) - 0.5) * 0.9 / 255.0;
    result.a *= clamp(0.5 - distanceTo(gl_FragCoord.xy - clipBox.xy, clipBox.zw, clipRadius), 0.0, 1.0);
}
)";

}  // namespace

QuadRenderer::QuadRenderer() : device(Device::Life()) {
    program = MakeProgram(vertexSource, fragmentSource);
    screenSize = glGetUniformLocation(program, "screenSize");
    clipBox = glGetUniformLocation(program, "clipBox");
    clipRadius = glGetUniformLocation(program, "clipRadius");
    glUseProgram(program);
    for (GLint i = 0; i < GLint(MostPictures); ++i)
        glUniform1i(glGetUniformLocation(program, ("pictures[" + std::to_string(i) + "]").c_str()), i);

    glGenVertexArrays(1, &arrays);
    glGenBuffers(1, &vertices);
    glGenBuffers(1, &indices);
    glBindVertexArray(arrays);
    glBindBuffer(GL_ARRAY_BUFFER, vertices);
    const auto part = [](GLuint slot, GLint count, GLenum type, size_t offset) {
        glEnableVertexAttribArray(slot);
        glVertexAttribPointer(slot, count, type, false, sizeof(QuadCorner),
                              reinterpret_cast<const void*>(offset));
    };
    part(0, 2, GL_FLOAT, offsetof(QuadCorner, position));
    part(1, 2, GL_FLOAT, offsetof(QuadCorner, coordinates));
    part(2, 4, GL_HALF_FLOAT, offsetof(QuadCorner, colour));
    part(3, 4, GL_SHORT, offsetof(QuadCorner, fromCentre));
    part(4, 4, GL_SHORT, offsetof(QuadCorner, radius));
    GrowIndices(1024);
    glBindVertexArray(0);
}

QuadRenderer::~QuadRenderer() {
    if (IsOver()) return;
    glDeleteProgram(program);
    glDeleteVertexArrays(1, &arrays);
    glDeleteBuffers(1, &vertices);
    glDeleteBuffers(1, &indices);
}

void QuadRenderer::GrowIndices(int quads) {
    if (quads <= indexedQuads) return;
    indexedQuads = quads;
    std::vector<uint32_t> values;
    values.reserve(size_t(quads) * 6);
    for (uint32_t corner = 0; corner < uint32_t(quads) * 4; corner += 4) {
        for (const uint32_t offset : {0, 1, 2, 2, 3, 0}) values.push_back(corner + offset);
    }
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(values.size() * sizeof(uint32_t)), values.data(),
                 GL_STATIC_DRAW);
}

void QuadRenderer::SetQuads(std::span<const QuadCorner> corners) {
    glBindVertexArray(arrays);
    const int quads = int(corners.size() / 4);
    if (quads > indexedQuads) GrowIndices(quads * 2);
    glBindBuffer(GL_ARRAY_BUFFER, vertices);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(corners.size_bytes()), corners.data(), GL_DYNAMIC_DRAW);
    glBindVertexArray(0);
}

void QuadRenderer::Begin() {
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glDisable(GL_SCISSOR_TEST);
    glEnable(GL_BLEND);
    glBlendEquation(GL_FUNC_ADD);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glColorMask(true, true, true, true);
    glUseProgram(program);
    glUniform2f(screenSize, float(Screen::Width()), float(Screen::Height()));
    glBindVertexArray(arrays);
}

void QuadRenderer::Draw(int first, int count, std::span<const Ref<Texture>> pictures, const Clip& clip) {
    for (size_t i = 0; i < pictures.size(); ++i) Device::Bind(pictures[i], int(i), 0);
    glUniform4f(clipBox, clip.centre.x, clip.centre.y, clip.halfSize.x, clip.halfSize.y);
    glUniform1f(clipRadius, clip.radius);
    glDrawElements(GL_TRIANGLES, count * 6, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(size_t(first) * 6 * sizeof(uint32_t)));
}

void QuadRenderer::End() {
    glBindVertexArray(0);
}

}  // namespace game
