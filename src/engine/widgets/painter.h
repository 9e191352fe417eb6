#pragma once

#include "engine/graphics/font.h"
#include "engine/graphics/quads.h"
#include "engine/maths/colour.h"

namespace game {

class Object;

// Turns what a graphic shows into quads on the screen. All places and lengths are in the local space of its
// object.
class Painter {
public:
    // Units are pixels times this on a canvas at rest; characters are drawn for that size.
    Painter(QuadList& quads, const Object& object, float unitsToPixels, const Colour& tint);

    // A part of a texture, given by its lower left corner and size, 0 to 1. Colours are those of the lower
    // and the upper edge.
    void Picture(const Ref<Texture>& texture, const Rect& area, const Rect& part, const Colour& lower,
                 const Colour& upper);
    // Any four corners, each with its place in the texture; plain without a texture.
    void Picture(const Ref<Texture>& texture, const Vector2 (&corners)[4], const Vector2 (&coordinates)[4],
                 const Colour& colour);

    // Whether any of it lies on the screen. For graphics of which mostly a small part does.
    bool IsSeen(const Rect& area) const;

    struct Shape {
        float radius = 0;
        // The width of an outline; 0 fills the shape.
        float line = 0;
        float softness = 0;
    };
    // A rectangle with round corners; the texture, if there is one, lies over all of it.
    void Panel(const Rect& area, const Shape& shape, const Colour& lower, const Colour& upper,
               const Ref<Texture>& texture = nullptr);

    // Draws a character with the pen at a point of the base line.
    void Character(const Font& font, char32_t character, float size, Vector2 pen, const Colour& colour);

private:
    Vector2 ToScreen(Vector2 local) const { return origin + right * local.x + up * local.y; }
    // The nearest whole pixel: edges that lie there are sharp.
    Vector2 Snapped(Vector2 local) const;
    void SetColour(QuadCorner& corner, const Colour& colour) const;

    QuadList& quads;
    Vector2 origin;
    // One unit to the right and upward, on the screen.
    Vector2 right;
    Vector2 up;
    float scale;
    float characterScale;
    bool upright;
    Colour tint;
};

}  // namespace game
