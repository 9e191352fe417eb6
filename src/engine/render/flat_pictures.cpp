#include "engine/render/flat_pictures.h"

#include <algorithm>
#include <cstddef>

namespace game {

// Of a surface that isn't there: the whole picture is beyond where it fades.
static constexpr float noSurface = 9;

FlatPictures::FlatPictures() {
    glGenVertexArrays(1, &array);
    glGenBuffers(1, &vertexBuffer);
    glGenBuffers(1, &indexBuffer);
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    const auto attribute = [](GLuint location, int count, GLenum type, size_t offset) {
        glEnableVertexAttribArray(location);
        glVertexAttribPointer(location, count, type, type != GL_FLOAT, sizeof(Vertex),
                              reinterpret_cast<const void*>(offset));
    };
    // Locations are those of Effect.glsl.
    attribute(0, 3, GL_FLOAT, offsetof(Vertex, position));
    attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, colour));
    attribute(3, 2, GL_FLOAT, offsetof(Vertex, coordinates));
    attribute(4, 1, GL_FLOAT, offsetof(Vertex, glow));
    attribute(5, 2, GL_FLOAT, offsetof(Vertex, risen));
    attribute(6, 4, GL_BYTE, offsetof(Vertex, across));
}

FlatPictures::~FlatPictures() {
    if (device.IsOver()) return;
    glDeleteVertexArrays(1, &array);
    glDeleteBuffers(1, &vertexBuffer);
    glDeleteBuffers(1, &indexBuffer);
}

void FlatPictures::Begin(Vector3 from, Vector3 toSun) {
    eye = from;
    toLight = (toSun + Vector3::Up * 0.6f).Normalized();
    pictures.clear();
    next = 0;
}

void FlatPictures::Add(const Look& look, Vector3 centre, Vector3 across, Vector3 up, const Colour& colour) {
    Add(look, {centre - across - up, centre - across + up, centre + across + up, centre + across - up},
        colour, colour);
}

void FlatPictures::Add(const Look& look, const Vector3 (&corners)[4], const Colour& from, const Colour& to) {
    Picture& picture = pictures.emplace_back();
    picture.material = look.material;
    picture.distance = Vector3::Distance((corners[0] + corners[2]) / 2, eye);
    const Rect& area = look.area;
    const Vector2 coordinates[] = {
        {area.x, area.y}, {area.x, area.Top()}, {area.Right(), area.Top()}, {area.Right(), area.y}};
    const Vector3 across = (corners[3] - corners[0]).Normalized() * 127;
    for (int i = 0; i < 4; ++i) {
        Colour colour = i < 2 ? from : to;
        if (look.depth > 0) {
            const float facing = Vector3::Dot(corners[i] - look.middle, toLight) / look.radius;
            const float shade = look.depth * (0.5f - 0.5f * std::clamp(facing, -1.0f, 1.0f));
            // Shade is bluer than light.
            colour.r *= 1 - shade;
            colour.g *= 1 - shade * 0.95f;
            colour.b *= 1 - shade * 0.82f;
        }
        const auto risenFrom = [&](const Plane& plane) {
            if (look.softness <= 0 || plane.normal == Vector3()) return noSurface;
            return Vector3::Dot(corners[i] - plane.point, plane.normal) / look.softness;
        };
        picture.corners[i] = {
            corners[i],
            {Colour::ToByte(colour.r), Colour::ToByte(colour.g), Colour::ToByte(colour.b),
             Colour::ToByte(colour.a)},
            coordinates[i],
            look.glow,
            {risenFrom(look.surface), risenFrom(look.wall)},
            {int8_t(across.x), int8_t(across.y), int8_t(across.z), int8_t(look.relief ? 127 : 0)}};
    }
}

void FlatPictures::Send() {
    if (pictures.empty()) return;
    order.clear();
    for (const Picture& picture : pictures) order.push_back(&picture);
    std::sort(order.begin(), order.end(), [](const Picture* a, const Picture* b) {
        return a->distance != b->distance ? a->distance > b->distance : a < b;
    });
    vertices.clear();
    for (const Picture* picture : order)
        vertices.insert(vertices.end(), std::begin(picture->corners), std::end(picture->corners));
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(Vertex)), vertices.data(),
                 GL_STREAM_DRAW);
    if (int(pictures.size()) <= indexed) return;
    indexed = int(pictures.size()) * 2;
    std::vector<uint32_t> indices;
    for (uint32_t first = 0; first < uint32_t(indexed) * 4; first += 4)
        indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 4), indices.data(), GL_STATIC_DRAW);
}

FlatPictures::Run FlatPictures::Next(float distance) {
    Run run{nullptr, next, 0};
    for (; next < int(pictures.size()); ++next, ++run.count) {
        const Picture& picture = *order[next];
        if (picture.distance < distance || (run.count > 0 && picture.material != run.material)) break;
        run.material = picture.material;
    }
    return run;
}

void FlatPictures::Draw(const Run& run) const {
    glBindVertexArray(array);
    glDrawElements(GL_TRIANGLES, run.count * 6, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(size_t(run.first) * 6 * 4));
}

}  // namespace game
