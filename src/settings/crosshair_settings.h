#pragma once

#include <string>

#include "engine/objects/fields.h"

namespace game {

// The shape and colour of the crosshair, in canvas units. The fields' names and order are those of the stored
// text.
struct CrosshairSettings {
    // What the editors offer.
    static constexpr float PointSizeMinValue = 0;
    static constexpr float PointSizeMaxValue = 30;
    static constexpr float LineThicknessMinValue = 5;
    static constexpr float LineThicknessMaxValue = 30;
    static constexpr float LineLengthMinValue = 5;
    static constexpr float LineLengthMaxValue = 30;
    static constexpr float LineOffsetMinValue = 0;
    static constexpr float LineOffsetMaxValue = 15;
    static constexpr const char* DefaultCrosshairColor = "#3b9110ff";

    float PointSize = 9;
    bool LineEnabled = true;
    float LineThickness = 10;
    float LineLength = 27;
    // The distance from the centre to the inner end of each line.
    float LineOffset = 2.7f;
    // Whether the lines spread with the weapon's inaccuracy.
    bool IsDynamic = true;
    // "#RRGGBBAA".
    std::string HexCode = DefaultCrosshairColor;

    bool IsPointEnabled() const { return PointSize > 0.01f; }

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(PointSize));
        visit(FIELD(LineEnabled));
        visit(FIELD(LineThickness));
        visit(FIELD(LineLength));
        visit(FIELD(LineOffset));
        visit(FIELD(IsDynamic));
        visit(FIELD(HexCode));
    }
};

}  // namespace game
