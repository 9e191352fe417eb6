#include "inventory/dyed_texture.h"

#include "engine/base/error.h"

namespace game {

REGISTER_CLASS(DyedTexture);

void DyedTexture::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_pattern));
    visit(FIELD(_motif));
    visit(FIELD(_colours));
}

void DyedTexture::OnLoad() {
    if (!_pattern) return;
    _colours.resize(4, Colour::White);
    Resize(_pattern->Width(), _pattern->Height(), _motif != nullptr);
    const std::span<const uint8_t> shares = std::as_const(*_pattern).Bytes();
    const std::span<uint8_t> dyed = Bytes();
    const std::span<const uint8_t> motif =
        _motif ? std::as_const(*_motif).Bytes() : std::span<const uint8_t>();
    if (_motif && motif.size() != dyed.size())
        throw FormatException("A motif isn't as large as its pattern.");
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
        dyed[i + 3] = _motif ? motif[i] : 255;
    }
    SetMipMaps(true);
}

}  // namespace game
