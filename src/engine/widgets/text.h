#pragma once

#include <string>

#include "engine/graphics/font.h"
#include "engine/widgets/alignment.h"
#include "engine/widgets/graphic.h"
#include "engine/widgets/layout_part.h"

namespace game {

// Text in UTF-8, in one or several lines. "\n" and "\r\n" break the line. Marks inside the text change its
// look:
//
//     <color=#RRGGBB>red</color>   <color=#RRGGBBAA>   <size=40>large</size>
//
// What is no such mark is shown as it stands. Players' own texts are rid of marks before they come here.
class Text : public Graphic, public LayoutPart {
public:
    Text();
    ~Text() override;

    const std::string& GetText() const { return text; }
    void SetText(std::string value);

    const Ref<Font>& GetFont() const { return font ? font : Font::Default(); }
    // The font size in canvas units.
    float FontSize() const { return fontSize; }
    void SetFontSize(float value);
    void SetAlignment(Alignment value);
    // Breaks lines at blanks to fit the width; on unless it was switched off.
    void SetWraps(bool value);
    // Whether marks change the look; if not, they are shown as they stand. On unless it was switched off.
    void SetReadsMarks(bool value);
    // Ends a line that wouldn't fit in three dots; for texts without marks that don't wrap, such as names.
    void SetEllipsis(bool value);
    // Makes the rectangle as high as the text.
    void SetFitsHeight(bool value);

    // The size of the text when lines may be that wide; 0 means any width.
    Vector2 MeasuredSize(float width = 0) const;
    // Where the caret stands before the character of that number, at the lower end of its line; in local
    // space.
    Vector2 CaretPosition(int character) const;
    // The number of the character whose front lies nearest to a point in local space.
    int CharacterAt(Vector2 point) const;

    void Paint(Painter& painter) override;
    bool Arrange() override;
    void VisitFields(FieldVisitor& visit) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnValidate() override;

private:
    struct Placed;
    const struct TextLayout& Layout() const;
    // The left end of a line, at the upper edge of the text.
    Vector2 LineStart(int line) const;

    std::string text;
    Ref<Font> font;
    float fontSize = 32;
    float lineSpacing = 1;
    Alignment alignment = Alignment::Left;
    bool wrap = true;
    // Whether marks change the look: SetReadsMarks.
    bool marks = true;
    // Draws a text smaller that wouldn't fit, down to half its size.
    bool shrink = false;
    bool ellipsis = false;
    bool fitWidth = false;
    bool fitHeight = false;
    // How far below the text its shadow lies; 0 for none.
    float shadow = 0;
    Colour shadowColour{0, 0, 0, 0.6f};

    mutable std::unique_ptr<Placed> placed;
    // The size it fits itself to, and for which width that was found; -1 is none yet.
    Vector2 fitted;
    float fittedFor = -1;
};

}  // namespace game
