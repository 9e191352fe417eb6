#pragma once

#include <vector>

#include "engine/maths/colour.h"
#include "engine/maths/maths.h"
#include "engine/render/gl.h"

namespace game {

class Material;

// The billboards and other flat pictures that a camera sees: smoke, sparks, trails, glows. Renderers add
// theirs; whose they are doesn't matter any more then. They are drawn from the farthest to the nearest, and
// at once as long as they have the same material. So all particles that share one cost hardly more than those
// of one system.
class FlatPictures {
public:
    struct Plane {
        Vector3 point;
        Vector3 normal;
    };

    struct Look {
        const Material* material;
        // What is shown of the texture, in parts of it.
        Rect area{0, 0, 1, 1};
        // How the picture blends: from 0, covering what is behind it, as bright as its surroundings, to 1,
        // only adding light of its own.
        float glow = 0;
        // The texture's red, green and blue aren't colours, but what it throws back of the light from above, from
        // the lower left and from the lower right. So the sun lights it from where it stands, however the picture
        // is turned.
        bool relief = false;
        // Planes before which it fades (soft particles), so that it isn't cut off in a line: the surface from which
        // it comes, such as the ground, and a wall beside it. Without a normal there is none. `softness` is how far
        // from there it is whole again, in metres: less in its middle, more at its rim, so that it looks round.
        Plane surface;
        Plane wall;
        float softness = 0;
        // A cloud of which it is a part: that is lit like one round thing of this size, so that it looks
        // deep. `depth` is how dark its far side is, 0 to 1.
        Vector3 middle;
        float radius = 1;
        float depth = 0;
    };

    FlatPictures();
    ~FlatPictures();
    FlatPictures(const FlatPictures&) = delete;

    // Forgets all pictures, and begins to see from there, with the sun in that direction.
    void Begin(Vector3 eye, Vector3 toSun);
    // Adds a picture that reaches from its centre by both vectors to each side.
    void Add(const Look& look, Vector3 centre, Vector3 across, Vector3 up, const Colour& colour);
    // Adds a picture with any four corners in order around, clockwise; its lower left corner is the first.
    void Add(const Look& look, const Vector3 (&corners)[4], const Colour& from, const Colour& to);
    // Brings the pictures into order and to the device.
    void Send();

    // The next ones to draw: one material's, all of them farther away than the distance. None: count is 0.
    struct Run {
        const Material* material = nullptr;
        int first = 0;
        int count = 0;
    };
    Run Next(float distance);
    // Draws a run, with a program in use that takes the vertices as they are (FLAT).
    void Draw(const Run& run) const;

private:
    struct Vertex {
        Vector3 position;
        uint8_t colour[4];
        Vector2 coordinates;
        float glow;
        // How far the corner is from the surface and from the wall: from 0 there to 1 where the picture is whole,
        // and beyond.
        Vector2 risen;
        // Where the picture's right side points to, and 127 for a relief.
        int8_t across[4];
    };
    struct Picture {
        Vertex corners[4];
        const Material* material;
        float distance;
    };

    const DeviceLife device;
    GLuint array = 0;
    GLuint vertexBuffer = 0;
    GLuint indexBuffer = 0;
    // The index buffer has room for so many.
    int indexed = 0;

    Vector3 eye;
    // From where clouds are lit: the sun, and the sky above.
    Vector3 toLight = Vector3::Up;
    std::vector<Picture> pictures;
    // Farthest first.
    std::vector<const Picture*> order;
    std::vector<Vertex> vertices;
    int next = 0;
};

}  // namespace game
