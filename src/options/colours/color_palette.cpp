#include "options/colours/color_palette.h"

namespace game::Solvanta {

REGISTER_CLASS(ColorPalette);

void ColorPalette::Init() {
    if (_paletteTexture) return;
    const Ref<Texture>& shown = _paletteImage->GetTexture();
    const int side = shown ? shown->Width() : BlockSide * PixelSide;
    _paletteTexture = Texture::Make(side, side, false);
}

void ColorPalette::SelectColor(const HsvColor& hsv) {
    Init();
    GeneratePaletteTexture(hsv);
    SetMarkerPosition({hsv.s, hsv.v});
}

void ColorPalette::ShowDropperMarker(bool on) {
    _marker->GetObject().SetActive(!on);
    dropperSelectionMarker->GetObject().SetActive(on);
}

void ColorPalette::VisitFields(FieldVisitor& visit) {
    ColorFields::ColorPalette::VisitFields(visit);
    visit(FIELD(dropperSelectionMarker));
}

}  // namespace game::Solvanta
