#include "inventory/dyed_texture.h"

namespace game {

REGISTER_CLASS(DyedTexture);

void DyedTexture::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_pattern));
    visit(FIELD(_colours));
}

void DyedTexture::OnLoad() {
    if (!_pattern) return;
    _colours.resize(4, Colour::White);
    Resize(_pattern->Width(), _pattern->Height(), false);
    const std::span<const uint8_t> shares = std::as_const(*_pattern).Bytes();
    const std::span<uint8_t> dyed = Bytes();
    for (size_t i = 0; i < dyed.size(); i += 4) {
        const float red = float(shares[i]) / 255, green = float(shares[i + 1]) / 255,
                    blue = float(shares[i + 2]) / 255;
        const float rest = 1 - red - green - blue;
        const auto mix = [&](float Colour::* channel) {
            return Colour::ToByte(_colours[0].*channel * rest + _colours[1].*channel * red +
                                  _colours[2].*channel * green + _colours[3].*channel * blue);
        };
        dyed[i] = mix(&Colour::r);
        dyed[i + 1] = mix(&Colour::g);
        dyed[i + 2] = mix(&Colour::b);
        dyed[i + 3] = 255;
    }
    SetMipMaps(true);
}

}  // namespace game
