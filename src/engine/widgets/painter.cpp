/*
 * Turns rectangles, shapes and characters given in an object's local space into quads in screen
 * pixels. The constructor reads the object's transform once, as an origin and the steps for one
 * unit right and up, so a painter holds only while the object stays where it is. Areas and glyphs
 * then go the same way: corners are placed, texture coordinates picked and colours multiplied by
 * the tint. Places are rounded to whole pixels only when the object is neither turned nor
 * mirrored.
 */
#include "engine/widgets/painter.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/graphics/glyph_cache.h"
#include "engine/graphics/screen.h"
#include "engine/objects/object.h"

namespace game {

namespace {

// In the order of a quad's corners.
std::array<Vector2, 4> CornersOf(const Rect& area) {
    // Lower left, upper left, upper right, lower right: corners 0 and 3 are the lower edge, as the
    // choice of colours below relies on.
    return {
        Vector2{area.x, area.y}, {area.x, area.Top()}, {area.Right(), area.Top()}, {area.Right(), area.y}};
}

int16_t Eighths(float pixels) {
    // The clamp keeps the cast within 16 bits, so lengths beyond about 4095 pixels stay at the
    // limit.
    return int16_t(std::clamp(std::round(pixels * 8), -32767.0f, 32767.0f));
}

}  // namespace

Painter::Painter(QuadList& quads, const Object& object, float unitsToPixels, const Colour& tint)
    : quads(quads), tint(tint) {
    origin = object.PointToWorld(Vector3::Zero).XY();
    right = object.PointToWorld(Vector3::Right).XY() - origin;
    up = object.PointToWorld(Vector3::Up).XY() - origin;
    scale = up.Length();
    upright = std::abs(right.y) < 1e-4f && std::abs(up.x) < 1e-4f && right.x > 0 && up.y > 0;
    // While something grows or shrinks, characters are stretched and not drawn anew for each frame.
    characterScale = unitsToPixels;
    // The stretch is rounded to powers of the square root of 2. At 1.5 times, log2 is 0.585,
    // doubled and rounded 1, halved 0.5, so characters are drawn 1.41 times as large; at 1.1 times
    // the step is 0 and their size stays.
    if (scale > 0 && std::abs(scale / unitsToPixels - 1) > 0.01f) {
        characterScale *= std::exp2(std::round(std::log2(scale / unitsToPixels) * 2) / 2);
    }
}

bool Painter::IsSeen(const Rect& area) const {
    // Tests the upright box around the placed corners, so a turned area may count as seen when
    // only its box reaches the screen.
    Vector2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
    for (const Vector2 corner : CornersOf(area)) {
        const Vector2 place = ToScreen(corner);
        low = {std::min(low.x, place.x), std::min(low.y, place.y)};
        high = {std::max(high.x, place.x), std::max(high.y, place.y)};
    }
    return high.x > 0 && high.y > 0 && low.x < float(Screen::Width()) && low.y < float(Screen::Height());
}

Vector2 Painter::Snapped(Vector2 local) const {
    const Vector2 place = ToScreen(local);
    return upright ? Vector2{std::round(place.x), std::round(place.y)} : place;
}

void Painter::SetColour(QuadCorner& corner, const Colour& colour) const {
    const Colour tinted = colour * tint;
    corner.colour[0] = ToHalf(tinted.r);
    corner.colour[1] = ToHalf(tinted.g);
    corner.colour[2] = ToHalf(tinted.b);
    corner.colour[3] = ToHalf(tinted.a);
}

void Painter::Picture(const Ref<Texture>& texture, const Vector2 (&corners)[4],
                      const Vector2 (&coordinates)[4], const Colour& colour) {
    GlyphCache& glyphs = GlyphCache::Get();
    // Without a texture all corners take the one white point of the atlas, so plain quads share
    // their texture with the characters.
    QuadCorner* quad = quads.Add(texture ? texture : glyphs.Atlas());
    for (int i = 0; i < 4; ++i) {
        quad[i].position = Snapped(corners[i]);
        quad[i].coordinates = texture ? coordinates[i] : glyphs.White();
        SetColour(quad[i], colour);
    }
}

void Painter::Picture(const Ref<Texture>& texture, const Rect& area, const Rect& part, const Colour& lower,
                      const Colour& upper) {
    if (area.width <= 0 || area.height <= 0) return;
    QuadCorner* quad = quads.Add(texture);
    const std::array<Vector2, 4> corners = CornersOf(area), places = CornersOf(part);
    for (int i = 0; i < 4; ++i) {
        quad[i].position = Snapped(corners[i]);
        quad[i].coordinates = places[i];
        SetColour(quad[i], i == 0 || i == 3 ? lower : upper);
    }
}

void Painter::Panel(const Rect& area, const Shape& shape, const Colour& lower, const Colour& upper,
                    const Ref<Texture>& texture) {
    if (area.width <= 0 || area.height <= 0) return;
    GlyphCache& glyphs = GlyphCache::Get();
    const Ref<Texture>& shown = texture ? texture : glyphs.Atlas();
    const Vector2 white = glyphs.White();
    if (shape.radius <= 0 && shape.line <= 0 && shape.softness <= 0) {
        Picture(shown, area, texture ? Rect{0, 0, 1, 1} : Rect{white.x, white.y, 0, 0}, lower, upper);
        return;
    }

    Rect placed = area;
    if (upright) {
        // Rounded as for plain areas, so that panels of both kinds fit together.
        const Vector2 low = ToScreen({area.x, area.y}), high = ToScreen({area.Right(), area.Top()});
        // Brings the rounded edges back to local units: with the origin at 0 and 2 pixels per
        // unit, an edge at 10.3 lies at 20.6, rounds to 21 and becomes 10.5.
        const float left = (std::round(low.x) - origin.x) / right.x,
                    bottom = (std::round(low.y) - origin.y) / up.y;
        placed = {left, bottom, (std::round(high.x) - origin.x) / right.x - left,
                  (std::round(high.y) - origin.y) / up.y - bottom};
        // A thin area can round to nothing, and the texture coordinates below divide by half its
        // size.
        if (placed.width <= 0 || placed.height <= 0) return;
    }
    // A pixel more on each side, in which the edge fades out.
    const float margin = (scale > 0 ? 1 / scale : 0) + shape.softness;
    const Vector2 centre = placed.Centre();
    const Vector2 half = placed.Size() / 2;
    const float widthScale = right.Length();
    QuadCorner* quad = quads.Add(shown);
    for (int i = 0; i < 4; ++i) {
        const Vector2 side{i < 2 ? -1.0f : 1.0f, i == 0 || i == 3 ? -1.0f : 1.0f};
        const Vector2 place = side * (half + Vector2{margin, margin});
        quad[i].position = ToScreen(centre + place);
        // The margin lies outside the texture's 0 to 1: with a half size of 50 and a margin of 1,
        // the right edge gets 0.5 + 51 / 50 / 2 = 1.01.
        quad[i].coordinates = texture ? Vector2{0.5f, 0.5f} + place / half / 2 : white;
        SetColour(quad[i], i == 0 || i == 3 ? lower : upper);
        quad[i].fromCentre[0] = Eighths(place.x * widthScale);
        quad[i].fromCentre[1] = Eighths(place.y * scale);
        quad[i].halfSize[0] = Eighths(half.x * widthScale);
        quad[i].halfSize[1] = Eighths(half.y * scale);
        // Limited to half the shorter side: a radius of 30 on a panel of 100 by 40 becomes 20.
        quad[i].radius = Eighths(std::min({shape.radius, half.x, half.y}) * scale);
        // In eighths of a pixel: softness is at least half a pixel, and an outline is whole pixels
        // wide, at least one.
        quad[i].softness = std::max<int16_t>(Eighths(shape.softness * scale), 4);
        quad[i].line = shape.line > 0 ? std::max<int16_t>(Eighths(std::round(shape.line * scale)), 8) : 0;
    }
}

void Painter::Character(const Font& font, char32_t character, float size, Vector2 pen, const Colour& colour) {
    GlyphCache& glyphs = GlyphCache::Get();
    const float pixels = size * characterScale;
    Vector2 at = ToScreen(pen);
    int shift = 0;
    const bool atRest = upright && std::abs(scale / characterScale - 1) < 0.01f;
    if (atRest) {
        // Splits the pen's place into a whole pixel and a shift. With 4 shifts per pixel, 10.3
        // would give step 41, which is pixel 10 and shift 1.
        const float steps = std::round(at.x * GlyphCache::ShiftsPerPixel);
        at = {std::floor(steps / GlyphCache::ShiftsPerPixel), std::round(at.y)};
        shift = int(steps - at.x * GlyphCache::ShiftsPerPixel);
    }
    const GlyphCache::Glyph& glyph = glyphs.Find(font, character, pixels, shift);
    if (glyph.area.width <= 0) return;

    QuadCorner* quad = quads.Add(glyphs.Atlas());
    const std::array<Vector2, 4> corners = CornersOf(glyph.area), places = CornersOf(glyph.coordinates);
    for (int i = 0; i < 4; ++i) {
        // Glyph areas are in pixels of the drawn size. Dividing by characterScale makes them local
        // units, which right and up then stretch and turn.
        quad[i].position =
            atRest ? at + corners[i] : at + (right * corners[i].x + up * corners[i].y) / characterScale;
        quad[i].coordinates = places[i];
        SetColour(quad[i], colour);
    }
}

}  // namespace game
