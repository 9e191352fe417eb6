#include "inventory/dyed_texture.h"

#include <algorithm>

#include "engine/base/error.h"

namespace game {

REGISTER_CLASS(DyedTexture);

void DyedTexture::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_pattern));
    visit(FIELD(_motif));
    visit(FIELD(_colours));
}

namespace {

// How far a place is from the edges of a motif, which may be half as large as the picture that carries it.
uint8_t DistanceAt(const Texture& motif, std::span<const uint8_t> bytes, int x, int y, int times) {
    if (times == 1) return bytes[(size_t(y) * motif.Width() + x) * 4];
    // A quarter of the way to the next pixel, on the side on which the place is.
    const int column = x / 2, row = y / 2;
    const int nextColumn = std::clamp(column + (x % 2 ? 1 : -1), 0, motif.Width() - 1);
    const int nextRow = std::clamp(row + (y % 2 ? 1 : -1), 0, motif.Height() - 1);
    const auto at = [&](int i, int j) { return int(bytes[(size_t(j) * motif.Width() + i) * 4]); };
    return uint8_t((9 * at(column, row) + 3 * at(nextColumn, row) + 3 * at(column, nextRow) +
                    at(nextColumn, nextRow) + 8) /
                   16);
}

}  // namespace

void DyedTexture::OnLoad() {
    if (!_pattern) return;
    _colours.resize(4, Colour::White);
    Resize(_pattern->Width(), _pattern->Height(), _motif != nullptr);
    const std::span<const uint8_t> shares = std::as_const(*_pattern).Bytes();
    const std::span<uint8_t> dyed = Bytes();
    const std::span<const uint8_t> motif =
        _motif ? std::as_const(*_motif).Bytes() : std::span<const uint8_t>();
    const int times = _motif ? Width() / _motif->Width() : 1;
    if (_motif && ((times != 1 && times != 2) || _motif->Width() * times != Width() ||
                   _motif->Height() * times != Height()))
        throw FormatException("A motif is neither as large as its pattern nor half of that.");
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
        const int pixel = int(i / 4);
        dyed[i + 3] =
            _motif ? DistanceAt(*_motif, motif, pixel % Width(), pixel / Width(), times) : uint8_t(255);
    }
    SetMipMaps(true);
}

}  // namespace game
