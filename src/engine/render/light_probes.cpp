#include "engine/render/light_probes.h"

#include <algorithm>
#include <cmath>

#include "engine/base/parallel_for.h"

namespace game {

namespace {

// Metres between two places that are looked at.
constexpr float across = 1;
constexpr float upward = 1.1f;
constexpr int longestSide = 160;

}  // namespace

LightProbes::~LightProbes() {
    if (!device.IsOver()) glDeleteTextures(1, &texture);
}

void LightProbes::Show(std::string_view bytes) {
    if (!texture) glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_3D, texture);
    glTexImage3D(GL_TEXTURE_3D, 0, GL_RGBA8, columns, layers, rows, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 bytes.data());
    for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T, GL_TEXTURE_WRAP_R}) {
        glTexParameteri(GL_TEXTURE_3D, side, GL_CLAMP_TO_EDGE);
    }
    glTexParameteri(GL_TEXTURE_3D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_3D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
}

void LightProbes::Clear() {
    corner = {};
    size = {1, 1, 1};
    columns = layers = rows = 1;
    Show("\xFF\xFF\x75\x5B");
}

void LightProbes::SetSpace(Vector3 low, Vector3 high) {
    corner = low;
    size = high - low;
    const auto steps = [](float length, float step) {
        // A level that is so many metres long is so everywhere.
        return std::clamp(int(std::ceil(length / step - 0.01f)), 1, longestSide);
    };
    columns = steps(size.x, across);
    layers = steps(size.y, upward);
    rows = steps(size.z, across);
}

std::string LightProbes::WorkOut(const SolidTree& solids, const LightRays& rays) const {
    const int x = columns, y = layers, z = rows;
    std::vector<uint8_t> cells(size_t(x) * y * z * 4);
    std::vector<uint8_t> solid(size_t(x) * y * z);
    ParallelFor(z, [&](int k) {
        for (int j = 0; j < y; ++j) {
            for (int i = 0; i < x; ++i) {
                const Vector3 part{(float(i) + 0.5f) / float(x), (float(j) + 0.5f) / float(y),
                                   (float(k) + 0.5f) / float(z)};
                const Vector3 place = corner + size * part;
                const size_t cell = (size_t(k) * y + j) * x + i;
                if (solids.Contains(place)) {
                    solid[cell] = 1;
                    continue;
                }
                const LightShares open = rays.At(solids, place);
                cells[cell * 4] = uint8_t(open.sun * 255);
                cells[cell * 4 + 1] = uint8_t(open.sky * 255);
                cells[cell * 4 + 2] = LightShares::ToByte(open.red);
                cells[cell * 4 + 3] = LightShares::ToByte(open.blue);
            }
        }
    });

    // Places within walls take the light of their neighbours, so that nobody darkens beside them.
    const std::vector<uint8_t> known = cells;
    for (int k = 0; k < z; ++k) {
        for (int j = 0; j < y; ++j) {
            for (int i = 0; i < x; ++i) {
                const size_t cell = (size_t(k) * y + j) * x + i;
                if (!solid[cell]) continue;
                int sums[4] = {};
                int found = 0;
                for (int n = 0; n < 27; ++n) {
                    const int a = i + n % 3 - 1, b = j + n / 3 % 3 - 1, c = k + n / 9 - 1;
                    if (a < 0 || b < 0 || c < 0 || a >= x || b >= y || c >= z) continue;
                    const size_t other = (size_t(c) * y + b) * x + a;
                    if (solid[other]) continue;
                    for (int channel = 0; channel < 4; ++channel) sums[channel] += known[other * 4 + channel];
                    ++found;
                }
                for (int channel = 0; found && channel < 4; ++channel)
                    cells[cell * 4 + channel] = uint8_t(sums[channel] / found);
            }
        }
    }
    return {cells.begin(), cells.end()};
}

}  // namespace game
