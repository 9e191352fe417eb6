#pragma once

#include "options/color_fields.h"

namespace game::Solvanta {

// The palette of the full picker. While a colour is picked from the screen, it shows the pixels there.
class ColorPalette : public ColorFields::ColorPalette {
public:
    // Makes the texture, as large as the one that the image shows until then.
    void Init() override;
    // Shows a colour. Draws all of it anew each time, since pixels of the screen may stand there.
    void SelectColor(const HsvColor& hsv);
    using ColorFields::ColorPalette::GeneratePaletteTexture;
    Vector2 MarkerPosition() const { return _marker->AnchorMinimum(); }

    // Shows another marker, for the pixel in the middle.
    void ShowDropperMarker(bool on);

    void OnCreate() override { Init(); }
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<RectPlacement> dropperSelectionMarker;
};

}  // namespace game::Solvanta
