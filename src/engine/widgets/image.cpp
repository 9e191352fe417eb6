/*
 * Paints pictures and plain panels into the area of their placement. An Image with a textured
 * sprite draws that, whole, partly filled or in nine parts; otherwise it draws a panel with
 * shadow, fill and outline. Fill modes along an axis shrink the area and the picture coordinates
 * together through Cut, while the clockwise one builds its shape from triangles. The setters mark
 * the graphic as changed, which leads to a new call of Paint.
 */
#include "engine/widgets/image.h"

#include <algorithm>
#include <cmath>

#include "engine/widgets/painter.h"

namespace game {

REGISTER_CLASS(Image);
REGISTER_CLASS(RawImage);

namespace {

// The largest rectangle of these proportions in the middle of an area.
Rect Fitted(Rect area, Vector2 size) {
    // A size without extent has no proportions and would divide by zero, so the area is left as it
    // is.
    if (size.x <= 0 || size.y <= 0) return area;
    // The smaller factor makes both sides fit: a 50 by 50 picture in an area of 200 by 100 gets
    // min(4, 2) = 2 and becomes 100 by 100.
    const Vector2 fitted = size * std::min(area.width / size.x, area.height / size.y);
    return {area.Centre().x - fitted.x / 2, area.Centre().y - fitted.y / 2, fitted.x, fitted.y};
}

constexpr Rect wholePicture{0, 0, 1, 1};

// The shown part of the area and of the picture over it.
void Cut(Rect& area, Rect& part, FillMode mode, float amount) {
    // The start must move before the length shrinks, as it needs the full length. RightToLeft with
    // 0.25 on an area from 0 to 200 moves the start to 150 and leaves a length of 50; the picture
    // part is cut in the same proportion, so it isn't squeezed.
    const auto cut = [&](float Rect::* start, float Rect::* length, bool fromEnd) {
        if (fromEnd) {
            area.*start += area.*length * (1 - amount);
            part.*start += part.*length * (1 - amount);
        }
        area.*length *= amount;
        part.*length *= amount;
    };
    switch (mode) {
        case FillMode::LeftToRight:
            return cut(&Rect::x, &Rect::width, false);
        case FillMode::RightToLeft:
            return cut(&Rect::x, &Rect::width, true);
        case FillMode::BottomToTop:
            return cut(&Rect::y, &Rect::height, false);
        case FillMode::TopToBottom:
            return cut(&Rect::y, &Rect::height, true);
        default:
            return;
    }
}

// Clockwise from the middle of the upper edge, in up to eight parts that each lie between two neighbours of
// the centre, the corners and the middles of the edges.
void PaintClockwise(Painter& painter, const Ref<Texture>& texture, const Rect& area, const Rect& part,
                    float amount, const Colour& colour) {
    // In halves of the area's size from its centre, y upwards: {1, 1} is the upper right corner.
    // The start is repeated at the end so that i + 1 is valid for the last eighth.
    static constexpr Vector2 rim[] = {{0, 1},   {1, 1},  {1, 0},  {1, -1}, {0, -1},
                                      {-1, -1}, {-1, 0}, {-1, 1}, {0, 1}};
    const auto place = [](const Rect& in, Vector2 at) { return in.Centre() + in.Size() * at / 2; };
    // An amount of 0.3 makes 2.4 eighths: two full ones, then one with a share of 0.4. At 0
    // nothing is drawn.
    for (int i = 0; i < 8 && amount * 8 > float(i); ++i) {
        const float share = std::min(amount * 8 - float(i), 1.0f);
        Vector2 end = rim[i + 1];
        if (share < 1) {
            // The eighth ends where its angle meets the edge.
            const float angle = (float(i) + share) * 45 * DegreesToRadians;
            // The angle runs clockwise from straight up, hence sine for x and cosine for y.
            // Dividing by the larger component puts the point on the rim: 2.4 eighths are 108
            // degrees, the ray is about {0.95, -0.31}, and the end {1, -0.32}.
            const Vector2 ray{std::sin(angle), std::cos(angle)};
            end = ray / std::max(std::abs(ray.x), std::abs(ray.y));
        }
        // First and last point are both the centre, which makes a triangle of the four corners
        // that Picture takes.
        const Vector2 points[] = {{0, 0}, rim[i], end, {0, 0}};
        Vector2 corners[4], coordinates[4];
        for (int j = 0; j < 4; ++j) {
            corners[j] = place(area, points[j]);
            coordinates[j] = place(part, points[j]);
        }
        painter.Picture(texture, corners, coordinates, colour);
    }
}

}  // namespace

void Image::SetSprite(const Ref<Sprite>& value) {
    if (sprite == value) return;
    sprite = value;
    MarkChanged();
}

void Image::SetPreservesAspect(bool value) {
    preserveAspect = value;
    MarkChanged();
}

void Image::SetNativeSize() {
    if (!sprite) return;
    RectPlacement& placement = Placement();
    // Both anchors are brought to one point first, so that the placement no longer stretches with
    // its parent when it gets its size.
    placement.SetAnchors(placement.AnchorMinimum(), placement.AnchorMinimum());
    placement.SetSize(sprite->NativeSize());
}

void Image::SetFillAmount(float value) {
    // Clamped before the comparison, so that 1.5 on a full image counts as no change.
    value = Clamp01(value);
    if (fillAmount == value) return;
    fillAmount = value;
    MarkChanged();
}

void Image::SetFillMode(FillMode value) {
    fillMode = value;
    MarkChanged();
}

void Image::SetPanel(const Panel& value) {
    panel = value;
    MarkChanged();
}

void Image::Paint(Painter& painter) {
    Rect area = Placement().Area();
    const Colour& colour = GetColour();
    if (sprite && sprite->GetTexture()) return PaintSprite(painter, area);

    if (panel.shadow > 0 && panel.shadowColour.a > 0) {
        // Made from the area before Cut, so the shadow keeps its full size however little is
        // filled. It fades with the image's own alpha.
        const Rect below{area.x + panel.shadowOffset.x, area.y + panel.shadowOffset.y, area.width,
                         area.height};
        const Colour shade = panel.shadowColour.WithAlpha(panel.shadowColour.a * colour.a);
        painter.Panel(below, {panel.cornerRadius, 0, panel.shadow}, shade, shade);
    }
    Rect part = wholePicture;
    Cut(area, part, fillMode, fillAmount);
    if (fillMode == FillMode::Clockwise)
        return PaintClockwise(painter, nullptr, area, part, fillAmount, colour);
    // The opacity thins the fill alone; at 0 the shadow and the outline remain.
    const Colour fill = colour.WithAlpha(colour.a * panel.opacity);
    if (fill.a > 0) painter.Panel(area, {panel.cornerRadius, 0, 0}, fill * panel.shade, fill);
    if (panel.outline <= 0) return;
    Colour outline = panel.outlineColour;
    if (panel.opacity < 1) outline.a *= colour.a;
    painter.Panel(area, {panel.cornerRadius, panel.outline, 0}, outline, outline);
}

void Image::PaintSprite(Painter& painter, Rect area) const {
    const Ref<Texture>& texture = sprite->GetTexture();
    const Colour& colour = GetColour();
    const auto& corners = sprite->Coordinates();
    // Corner 0 is the lower left and corner 2 the upper right, so these two span the part of the
    // texture that belongs to the sprite.
    Rect part{corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
    const Vector2 native = sprite->NativeSize();
    if (preserveAspect) area = Fitted(area, native);
    if (fillMode == FillMode::Clockwise)
        return PaintClockwise(painter, texture, area, part, fillAmount, colour);
    if (fillMode != FillMode::Whole) {
        Cut(area, part, fillMode, fillAmount);
        return painter.Picture(texture, area, part, colour, colour);
    }
    if (sprite->GetBorder().IsEmpty()) {
        const Vector2 places[] = {
            {area.x, area.y}, {area.x, area.Top()}, {area.Right(), area.Top()}, {area.Right(), area.y}};
        // All four corners are passed on as the sprite has them, without going through the
        // rectangle that the other ways of drawing use.
        const Vector2 coordinates[] = {corners[0], corners[1], corners[2], corners[3]};
        return painter.Picture(texture, places, coordinates, colour);
    }

    // Nine parts: the corners keep their size, unless there is no room for them.
    const Sprite::Border& border = sprite->GetBorder();
    // One factor for both directions keeps the corners in proportion. Borders of 30 and 30 in a
    // width of 40 give 2/3, so each takes 20 and the middle column has no width. The lower limit
    // of 1 prevents a division by zero where a direction has no border.
    const float squeeze = std::min({1.0f, area.width / std::max(border.left + border.right, 1.0f),
                                    area.height / std::max(border.bottom + border.top, 1.0f)});
    const float x[] = {area.x, area.x + border.left * squeeze, area.Right() - border.right * squeeze,
                       area.Right()};
    const float y[] = {area.y, area.y + border.bottom * squeeze, area.Top() - border.top * squeeze,
                       area.Top()};
    // Taken from the full border, not the squeezed one, so that corners without enough room are
    // shown smaller rather than cut off. A border of 10 in a native width of 40 covers a quarter
    // of the part.
    const float u[] = {part.x, part.x + part.width * border.left / native.x,
                       part.Right() - part.width * border.right / native.x, part.Right()};
    const float v[] = {part.y, part.y + part.height * border.bottom / native.y,
                       part.Top() - part.height * border.top / native.y, part.Top()};
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            painter.Picture(texture, {x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]},
                            {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]}, colour,
                            colour);
        }
    }
}

void Image::VisitFields(FieldVisitor& visit) {
    Graphic::VisitFields(visit);
    visit(FIELD(sprite));
    visit(FIELD(preserveAspect));
    visit(FIELD(fillMode));
    visit(FIELD(fillAmount));
    visit(FIELD(panel));
}

void Image::Panel::VisitFields(FieldVisitor& visit) {
    visit(FIELD(cornerRadius));
    visit(FIELD(opacity));
    visit(FIELD(shade));
    visit(FIELD(outline));
    visit(FIELD(outlineColour));
    visit(FIELD(shadow));
    visit(FIELD(shadowOffset));
    visit(FIELD(shadowColour));
}

void RawImage::SetTexture(const Ref<Texture>& value) {
    if (texture == value) return;
    texture = value;
    MarkChanged();
}

void RawImage::Paint(Painter& painter) {
    Rect area = Placement().Area();
    // The proportions come from the texture, so without one the whole area is filled.
    if (preserveAspect && texture) area = Fitted(area, {float(texture->Width()), float(texture->Height())});
    painter.Panel(area, {cornerRadius, 0, 0}, GetColour(), GetColour(), texture ? texture : nullptr);
}

void RawImage::VisitFields(FieldVisitor& visit) {
    Graphic::VisitFields(visit);
    visit(FIELD(texture));
    visit(FIELD(preserveAspect));
    visit(FIELD(cornerRadius));
}

}  // namespace game
