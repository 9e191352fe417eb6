#pragma once

#include <array>

#include "options/color_fields.h"

namespace game::Solvanta {

// The palette of the full picker. While a colour is picked from the screen, it shows the pixels there.
class ColorPalette : public ColorFields::ColorPalette {
public:
    // The pixels in the block, row by row from the bottom.
    static constexpr int BlockSide = 16;
    using PixelBlock = std::array<Colour, BlockSide * BlockSide>;

    // Makes the texture, as large as the one that the image shows until then. Done on first use.
    void Init();
    // Shows a colour. Draws all of it anew each time, since pixels of the screen may stand there.
    void SelectColor(const HsvColor& hsv);
    void GeneratePaletteTexture(const HsvColor& hsv);
    // The marker's place: saturation and brightness, 0 to 1.
    Vector2 MarkerPosition() const { return _marker->AnchorMinimum(); }
    void SetMarkerPosition(Vector2 point) { _marker->SetAnchors(point, point); }

    // Shows another marker, for the pixel in the middle.
    void ShowDropperMarker(bool on);
    // Shows pixels, each as a square of 32 x 32. A palette of 512 shows them all; beyond them it is black.
    void ShowEnlargedPixels(const PixelBlock& colours);

    void OnCreate() override { Init(); }
    void VisitFields(FieldVisitor& visit) override;

private:
    static constexpr int pixelSide = 32;

    Ref<RectPlacement> dropperSelectionMarker;
};

}  // namespace game::Solvanta
