#include "engine/widgets/text.h"

#include <algorithm>
#include <cmath>

#include "engine/text/utf.h"
#include "engine/widgets/painter.h"
#include "engine/widgets/text_layout.h"

namespace game {

REGISTER_CLASS(Text);

namespace {

// A text that shrinks to fit is still readable.
constexpr float smallestShare = 0.5f;

}  // namespace

// The layout with what it was made for.
struct Text::Placed {
    TextLayout layout;
    Vector2 area;
};

Text::Text() = default;
Text::~Text() = default;

void Text::SetText(std::string value) {
    if (value == text) return;
    text = std::move(value);
    OnValidate();
}

void Text::SetFontSize(float value) {
    if (value == fontSize) return;
    fontSize = value;
    OnValidate();
}

void Text::SetAlignment(Alignment value) {
    alignment = value;
    OnValidate();
}

void Text::SetWraps(bool value) {
    wrap = value;
    OnValidate();
}

void Text::SetReadsMarks(bool value) {
    if (value == marks) return;
    marks = value;
    OnValidate();
}

void Text::SetEllipsis(bool value) {
    ellipsis = value;
    OnValidate();
}

void Text::SetFitsHeight(bool value) {
    fitHeight = value;
}

Vector2 Text::MeasuredSize(float width) const {
    TextLayout measured;
    measured.Read(text, fontSize, marks);
    measured.Place(*GetFont(), width, lineSpacing);
    return text.empty() ? Vector2{0, GetFont()->LineHeight(fontSize)} : measured.size;
}

const TextLayout& Text::Layout() const {
    const Vector2 area = Placement().Size();
    if (placed && placed->area == area) return placed->layout;
    placed = std::make_unique<Placed>();
    placed->area = area;
    TextLayout& layout = placed->layout;
    layout.Read(text, fontSize, marks);
    const float width = wrap && !fitWidth ? area.x : 0;
    layout.Place(*GetFont(), width, lineSpacing);
    if (ellipsis && layout.size.x > area.x) {
        const float room = area.x - 3 * GetFont()->Advance('.', fontSize);
        std::string fitting;
        float taken = 0;
        for (const TextLayout::Character& character : layout.characters) {
            taken += GetFont()->Advance(character.code, character.size);
            if (taken > room) break;
            AppendCharacter(fitting, character.code);
        }
        layout.Read(fitting + "...", fontSize, false);
        layout.Place(*GetFont(), 0, lineSpacing);
    }
    if (shrink) {
        for (float share = 0.95f; share > smallestShare && (layout.size.x > area.x || layout.size.y > area.y);
             share -= 0.05f) {
            layout.Read(text, fontSize, marks);
            layout.Scale(share);
            layout.Place(*GetFont(), width, lineSpacing);
        }
    }
    return layout;
}

Vector2 Text::LineStart(int line) const {
    const TextLayout& layout = Layout();
    const Rect area = Placement().Area();
    const Vector2 shares = AlignmentShares(alignment);
    return {area.x + (area.width - layout.lines[line].width) * shares.x,
            area.Top() - (area.height - layout.size.y) * (1 - shares.y)};
}

Vector2 Text::CaretPosition(int character) const {
    const TextLayout& layout = Layout();
    const int count = int(layout.characters.size());
    if (count == 0) {
        // An empty text has no height; the line that is about to be written there has.
        const float height = GetFont()->LineHeight(fontSize);
        return LineStart(0) -
               Vector2{0, height - (height - layout.size.y) * (1 - AlignmentShares(alignment).y)};
    }
    const bool atEnd = character >= count;
    const TextLayout::Character& at = layout.characters[std::clamp(character, 0, count - 1)];
    const TextLayout::Line& line = layout.lines[at.line];
    float x = atEnd ? line.width : at.pen.x;
    // Words from right to left grow at their left.
    if (at.level % 2 != 0) x = at.pen.x + (atEnd ? 0 : GetFont()->Advance(at.code, at.size));
    return LineStart(at.line) + Vector2{x, -line.top - line.height};
}

int Text::CharacterAt(Vector2 point) const {
    const TextLayout& layout = Layout();
    if (layout.characters.empty()) return 0;
    int line = 0;
    while (line + 1 < int(layout.lines.size()) &&
           point.y < LineStart(line).y - layout.lines[line].top - layout.lines[line].height) {
        ++line;
    }
    int nearest = layout.lines[line].first;
    float best = INFINITY;
    const bool isLast = line + 1 == int(layout.lines.size());
    for (int i = layout.lines[line].first; i < layout.lines[line].end + (isLast ? 1 : 0); ++i) {
        const float distance = std::abs(CaretPosition(i).x - point.x);
        if (distance >= best) continue;
        best = distance;
        nearest = i;
    }
    return nearest;
}

void Text::Paint(Painter& painter) {
    if (text.empty()) return;
    const TextLayout& layout = Layout();
    const Font& face = *GetFont();
    const auto draw = [&](Vector2 offset, const Colour* only) {
        for (size_t line = 0; line < layout.lines.size(); ++line) {
            const TextLayout::Line& placed = layout.lines[line];
            const Vector2 start = LineStart(int(line)) + offset;
            // A chat may hold thousands of lines, of which a few are seen.
            if (!painter.IsSeen({start.x, start.y - placed.top - placed.height, placed.width, placed.height}))
                continue;
            for (int i = placed.first; i < placed.end; ++i) {
                const TextLayout::Character& character = layout.characters[i];
                if (character.code <= ' ') continue;
                Colour shown = character.colour
                                   ? character.colour->WithAlpha(character.colour->a * GetColour().a)
                                   : GetColour();
                if (only) shown = only->WithAlpha(only->a * shown.a);
                painter.Character(face, character.code, character.size, start + character.pen, shown);
            }
        }
    };
    if (shadow > 0) draw({0, -shadow}, &shadowColour);
    draw({}, nullptr);
}

bool Text::Arrange() {
    if (!fitWidth && !fitHeight) return false;
    RectPlacement& placement = Placement();
    const Vector2 before = placement.Size();
    const float width = wrap && !fitWidth ? before.x : 0;
    if (fittedFor != width) {
        // What fits into its own width must not be broken by rounding.
        const Vector2 measured = MeasuredSize(width);
        fitted = {std::ceil(measured.x), std::ceil(measured.y)};
        fittedFor = width;
    }
    const Vector2 wanted{fitWidth ? fitted.x : before.x, fitHeight ? fitted.y : before.y};
    if (wanted == before) return false;
    placement.SetSize(wanted);
    return true;
}

void Text::VisitFields(FieldVisitor& visit) {
    Graphic::VisitFields(visit);
    visit(FIELD(text));
    visit(FIELD(font));
    visit(FIELD(fontSize));
    visit(FIELD(lineSpacing));
    visit(FIELD(alignment));
    visit(FIELD(wrap));
    visit(FIELD(marks));
    visit(FIELD(shrink));
    visit(FIELD(ellipsis));
    visit(FIELD(fitWidth));
    visit(FIELD(fitHeight));
    visit(FIELD(shadow));
    visit(FIELD(shadowColour));
}

void Text::OnEnabled() {
    Graphic::OnEnabled();
    Join();
}

void Text::OnDisabled() {
    Graphic::OnDisabled();
    Leave();
}

void Text::OnValidate() {
    placed = nullptr;
    fittedFor = -1;
    MarkChanged();
}

}  // namespace game
