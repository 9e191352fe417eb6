#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/parallel_for.h"
#include "engine/render/level_mesh.h"
#include "engine/render/sun_border.h"

namespace game {

std::string LevelMesh::WorkOutLight(const SolidTree& solids, const LightRays& rays) const {
    // Sides differ much in size, so the threads share their rows.
    std::vector<SideRow> rows;
    for (const Side& side : sides) {
        for (int row = 0; row < side.rows; ++row) rows.push_back({&side, row});
    }
    std::vector<LightShares> places = FindLight(rows, solids, rays);
    // Texels reach beyond what covers them.
    for (int ring = 0; ring < 2; ++ring) SpreadLight(rows, places);
    std::string texels(LightByteCount(), 0);
    WriteLight(rows, places, texels);
    WriteSun(solids, rays, texels);
    return texels;
}

std::vector<LightShares> LevelMesh::FindLight(const std::vector<SideRow>& rows, const SolidTree& solids,
                                              const LightRays& rays) const {
    std::vector<LightShares> places(size_t(lightWidth) * lightHeight, {0, -1});
    ParallelFor(int(rows.size()), [&](int i) {
        const auto [side, row] = rows[i];
        for (int column = 0; column < side->columns; ++column) {
            // Not quite at the edges, where the neighbouring block begins.
            const Vector3 normal =
                side->NormalAt(float(column) / float(side->columns - 1), float(row) / float(side->rows - 1));
            const Vector3 place = side->At(Clamp(float(column) / float(side->columns - 1), 0.01f, 0.99f),
                                           Clamp(float(row) / float(side->rows - 1), 0.01f, 0.99f)) +
                                  normal * 0.01f;
            // Most of the ground lies under houses.
            if (solids.Contains(place)) continue;
            places[TexelOf(*side, row, column)] = rays.At(solids, place, normal);
        }
    });
    return places;
}

void LevelMesh::SpreadLight(const std::vector<SideRow>& rows, std::vector<LightShares>& places) const {
    const std::vector<LightShares> known = places;
    for (const auto& [side, row] : rows) {
        for (int column = 0; column < side->columns; ++column) {
            LightShares& hidden = places[TexelOf(*side, row, column)];
            if (hidden.sky >= 0) continue;
            LightShares sum;
            int count = 0;
            for (int i = std::max(row - 1, 0); i <= std::min(row + 1, side->rows - 1); ++i) {
                for (int j = std::max(column - 1, 0); j <= std::min(column + 1, side->columns - 1); ++j) {
                    const LightShares& near = known[TexelOf(*side, i, j)];
                    if (near.sky < 0) continue;
                    sum = sum + near;
                    ++count;
                }
            }
            if (!count) continue;
            hidden = sum * (1 / float(count));
            // It gets darker towards what stands there.
            hidden = {hidden.sun, hidden.sky * 0.1f, hidden.red * 0.3f, hidden.blue * 0.3f};
        }
    }
}

void LevelMesh::WriteLight(const std::vector<SideRow>& rows, const std::vector<LightShares>& places,
                           std::string& texels) const {
    // What a texel and its neighbours have, those next to it the most.
    const auto around = [&](const Side& side, int row, int column, int reach) {
        LightShares sum;
        float all = 0;
        for (int i = std::max(row - reach, 0); i <= std::min(row + reach, side.rows - 1); ++i) {
            for (int j = std::max(column - reach, 0); j <= std::min(column + reach, side.columns - 1); ++j) {
                const LightShares& near = places[TexelOf(side, i, j)];
                if (near.sky < 0) continue;
                const int share = (reach + 1 - std::abs(i - row)) * (reach + 1 - std::abs(j - column));
                sum = sum + near * float(share);
                all += float(share);
            }
        }
        return all > 0 ? sum * (1 / all) : sum;
    };
    ParallelFor(int(rows.size()), [&](int i) {
        const auto [side, row] = rows[i];
        for (int column = 0; column < side->columns; ++column) {
            // What is thrown back changes softly.
            const LightShares near = around(*side, row, column, 1), wide = around(*side, row, column, 4);
            // Less than farther around: something stands there, and keeps all kinds of light away.
            const float open = Clamp01(near.sky / std::max(wide.sky, 0.01f));
            char* const to = &texels[TexelOf(*side, row, column) * 4];
            // Coarser steps than a byte has: nobody sees them, and files are much smaller.
            to[1] = char(Colour::ToByte(near.sky * open) & ~1);
            to[2] = char(LightShares::ToByte(wide.red * open) & ~3);
            to[3] = char(LightShares::ToByte(wide.blue * open) & ~3);
        }
    });
}

void LevelMesh::WriteSun(const SolidTree& solids, const LightRays& rays, std::string& texels) const {
    // The threads share the sides. Some are much larger than the others, and come first.
    std::vector<const Side*> order;
    for (const Side& side : sides) order.push_back(&side);
    std::sort(order.begin(), order.end(), [](const Side* a, const Side* b) {
        return std::pair(b->columns * b->rows, a) < std::pair(a->columns * a->rows, b);
    });
    ParallelFor(int(order.size()), [&](int i) {
        const Side& side = *order[i];
        const auto stateAt = [&](float column, float row) {
            const float u = column / float(side.columns - 1), v = row / float(side.rows - 1);
            const Vector3 normal = side.NormalAt(u, v);
            const Vector3 place =
                side.At(Clamp(u, 0.002f, 0.998f), Clamp(v, 0.002f, 0.998f)) + normal * 0.01f;
            if (solids.Contains(place)) return SunState::Hidden;
            const bool isLit = (_bothSides || rays.Faces(normal)) && rays.IsSunny(solids, place);
            return isLit ? SunState::Sun : SunState::Shade;
        };
        const std::vector<float> border = FindSunBorder(side.columns, side.rows, stateAt);
        for (int row = 0; row < side.rows; ++row) {
            for (int column = 0; column < side.columns; ++column)
                texels[TexelOf(side, row, column) * 4] =
                    char(Colour::ToByte(border[size_t(row) * side.columns + column]));
        }
    });
}

}  // namespace game
