#include "engine/render/level_mesh.h"

#include <algorithm>
#include <cmath>
#include <tuple>
#include <utility>

#include "engine/graphics/texture.h"

namespace game {

REGISTER_CLASS(LevelMesh);

namespace {

// Of the light texture, in a metre.
constexpr float lightDensity = 5;
constexpr int lightTextureWidth = 1024;

// Soft spots from 0 to 1, about one in a metre.
float Spots(float x, float y) {
    const auto at = [](int i, int j) {
        uint32_t mixed = uint32_t(i) * 374761393u + uint32_t(j) * 668265263u;
        mixed = (mixed ^ (mixed >> 13)) * 1274126177u;
        return float((mixed ^ (mixed >> 16)) & 0xFFFF) / 65535;
    };
    const int i = int(std::floor(x)), j = int(std::floor(y));
    const float u = x - float(i), v = y - float(j);
    return Lerp(Lerp(at(i, j), at(i + 1, j), u), Lerp(at(i, j + 1), at(i + 1, j + 1), u), v);
}

// How dirty a place is: in corners, where feet and splashing rain come, and in streaks down the walls.
float Dirt(Vector3 place, Vector3 normal, float sky) {
    const float along = place.x + place.z;
    const float corner = Clamp01((0.62f - sky) * 1.3f);
    if (std::abs(normal.y) > 0.5f) {
        const float worn =
            Spots(place.x * 0.45f, place.z * 0.45f) * 0.6f + Spots(place.x * 1.7f, place.z * 1.7f) * 0.4f;
        return Clamp01((worn - 0.5f) * 0.9f + corner * 0.5f);
    }
    const float streak = Spots(along * 2.6f, place.y * 0.35f) * Spots(along * 0.7f, place.y * 0.5f + 9);
    const float splashed = Clamp01(1 - place.y / (0.5f + 0.9f * Spots(along * 1.3f, 3)));
    return Clamp01((streak - 0.30f) * 0.9f + splashed * 0.35f + corner * 0.45f);
}

}  // namespace

void LevelMesh::Block::VisitFields(FieldVisitor& visit) {
    visit(FIELD(position));
    visit(FIELD(size));
    visit(FIELD(angles));
    visit(FIELD(colour));
}

void LevelMesh::VisitFields(FieldVisitor& visit) {
    visit("blocks", _blocks);
    visit("standing", _standing);
    visit("density", _density);
    visit("fits", _fits);
}

void LevelMesh::OnLoad() {
    Build(SolidTree({}));
}

std::vector<LevelMesh::Side> LevelMesh::FindSides(const SolidTree& solids) const {
    std::vector<Side> found;
    for (const Block& block : _blocks) {
        const Quaternion turn = Quaternion::Euler(block.angles);
        for (int axis = 0; axis < 3; ++axis) {
            for (const float sign : {-1.0f, 1.0f}) {
                const auto along = [&](int a) {
                    Vector3 way;
                    (&way.x)[a] = (&block.size.x)[a];
                    return way;
                };
                Side side;
                const Vector3 outward = along(axis) * (sign / 2);
                // Up is up on walls.
                const int up = axis == 1 ? 2 : 1;
                const int across = 3 - axis - up;
                side.normal = turn * outward.Normalized();
                side.colour = block.colour;
                side.up = turn * along(up);
                side.across = turn * along(across);
                if (Vector3::Dot(Vector3::Cross(side.up, side.across), side.normal) < 0)
                    side.across = -side.across;
                side.corner = block.position + turn * outward - side.up / 2 - side.across / 2;
                // Hidden when the air in front of it is solid everywhere; and nobody gets around the level's
                // outer sides.
                bool isHidden = true;
                const Vector3 out = side.corner + side.across / 2 + side.up / 2 + side.normal * 0.1f;
                if (std::abs(side.normal.y) < 0.5f && !solids.IsWithin(out)) continue;
                for (int i = 0; i < 25 && isHidden; ++i) {
                    const float u = 0.002f + 0.249f * float(i % 5);
                    const float v = 0.002f + 0.249f * float(i / 5);
                    isHidden =
                        solids.Contains(side.corner + side.across * u + side.up * v + side.normal * 0.005f);
                }
                if (!isHidden) found.push_back(side);
            }
        }
    }
    return found;
}

void LevelMesh::Build(const SolidTree& solids) {
    sides = FindSides(solids);

    // Tall ones first, in rows; a texel stays free around each.
    std::vector<Side*> order;
    for (Side& side : sides) {
        side.columns =
            std::clamp(int(std::ceil(side.across.Length() * lightDensity)) + 1, 2, lightTextureWidth - 2);
        side.rows = std::max(int(std::ceil(side.up.Length() * lightDensity)) + 1, 2);
        order.push_back(&side);
    }
    std::sort(order.begin(), order.end(),
              [](const Side* a, const Side* b) { return std::tie(b->rows, a) < std::tie(a->rows, b); });
    lightWidth = lightTextureWidth;
    lightHeight = 1;
    int x = 1;
    int y = 1;
    int tallest = 0;
    for (Side* side : order) {
        if (x + side->columns + 1 > lightWidth) {
            x = 1;
            y += tallest + 1;
            tallest = 0;
        }
        side->x = x;
        side->y = y;
        x += side->columns + 1;
        tallest = std::max(tallest, side->rows);
        lightHeight = std::max(lightHeight, y + side->rows + 1);
    }

    std::vector<Vector3> vertices, normals;
    std::vector<Vector2> coordinates, lightCoordinates;
    std::vector<Colour> colours;
    std::vector<int32_t> triangles;
    for (const Side& side : sides) {
        const int32_t first = int32_t(vertices.size());
        for (const Vector2 at : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}}) {
            const Vector3 place = side.corner + side.across * at.x + side.up * at.y;
            vertices.push_back(place);
            normals.push_back(side.normal);
            colours.push_back(side.colour);
            // The texture runs on from block to block.
            const Vector3 across = side.across.Normalized();
            const Vector3 up = side.up.Normalized();
            coordinates.push_back(
                _fits ? at : Vector2{Vector3::Dot(place, across), Vector3::Dot(place, up)} * _density);
            lightCoordinates.push_back(
                {(float(side.x) + 0.5f + at.x * float(side.columns - 1)) / float(lightWidth),
                 (float(side.y) + 0.5f + at.y * float(side.rows - 1)) / float(lightHeight)});
        }
        triangles.insert(triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
    SetVertices(std::move(vertices));
    SetTriangles(std::move(triangles));
    SetNormals(std::move(normals));
    SetColours(std::move(colours));
    SetCoordinates(std::move(coordinates));
    SetLightCoordinates(std::move(lightCoordinates));
    RecalculateBounds();
}

std::string LevelMesh::WorkOutLight(const SolidTree& solids, const LightRays& rays) const {
    std::string texels(LightByteCount(), 0);
    std::vector<Openness> places(texels.size() / 3);
    const auto indexOf = [this](const Side& side, int row, int column) {
        return size_t(side.y + row) * lightWidth + side.x + column;
    };
    // Sides differ much in size, so the threads share their rows.
    std::vector<std::pair<const Side*, int>> rows;
    for (const Side& side : sides) {
        for (int row = 0; row < side.rows; ++row) rows.push_back({&side, row});
    }
    ShareOut(int(rows.size()), [&](int i) {
        const auto [side, row] = rows[i];
        for (int column = 0; column < side->columns; ++column) {
            // Not quite at the edges, where the neighbouring block begins.
            const float u = Clamp(float(column) / float(side->columns - 1), 0.01f, 0.99f);
            const float v = Clamp(float(row) / float(side->rows - 1), 0.01f, 0.99f);
            const Vector3 place = side->corner + side->across * u + side->up * v;
            // Most of the ground lies under houses.
            if (solids.Contains(place + side->normal * 0.01f)) continue;
            places[indexOf(*side, row, column)] = rays.At(solids, place, side->normal);
        }
    });

    // Borders of shadows run across the texels, so each takes a share of its neighbours' sun.
    for (const auto& [side, row] : rows) {
        for (int column = 0; column < side->columns; ++column) {
            float sun = 0;
            float all = 0;
            for (int i = std::max(row - 1, 0); i <= std::min(row + 1, side->rows - 1); ++i) {
                for (int j = std::max(column - 1, 0); j <= std::min(column + 1, side->columns - 1); ++j) {
                    const float share = (i == row ? 2.0f : 1.0f) * (j == column ? 2.0f : 1.0f);
                    sun += places[indexOf(*side, i, j)].sun * share;
                    all += share;
                }
            }
            const size_t texel = indexOf(*side, row, column);
            const float u = float(column) / float(side->columns - 1);
            const float v = float(row) / float(side->rows - 1);
            const float dirt =
                Dirt(side->corner + side->across * u + side->up * v, side->normal, places[texel].sky);
            char* const to = &texels[texel * 3];
            to[0] = char(Colour::ToByte(sun / all));
            to[1] = char(Colour::ToByte(places[texel].sky));
            to[2] = char(Colour::ToByte(dirt));
        }
    }
    return texels;
}

void LevelMesh::SetLight(std::string_view bytes) {
    std::vector<Colour> texels(size_t(lightWidth) * lightHeight);
    for (size_t i = 0; i < texels.size(); ++i) {
        const char* const from = &bytes[i * 3];
        texels[i] = Colour::FromBytes(uint8_t(from[0]), uint8_t(from[1]), uint8_t(from[2]));
    }
    light = Texture::Make(lightWidth, lightHeight, false);
    light->SetPixels(0, 0, lightWidth, lightHeight, texels);
    light->Upload();
}

}  // namespace game
