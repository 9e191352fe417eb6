#include "engine/render/level_mesh.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <numeric>
#include <tuple>
#include <utility>

#include "engine/graphics/texture.h"
#include "engine/render/camera.h"

namespace game {

REGISTER_CLASS(LevelMesh);

namespace {

// Texels of the lightmap in a metre: near people's eyes; and from this height on, where the border of a shadow
// runs, and where none does.
constexpr float lightDensity = 5;
constexpr float borderDensity = 4.5f;
constexpr float highDensity = 1.5f;
constexpr float high = 3;
constexpr int widestLight = 1024;
// Between two points of a sheet there are at most so many texels: mountains far away are large.
constexpr int mostBetween = 4;

// Each vertex knows how far it is from the four edges of its side, in metres. To a distance from a crease this
// is added, so that the shader can tell it from one to an edge. What is neither is far away from everywhere.
constexpr float creased = 75;
constexpr float farAway = creased - 1;

// As quarters of a centimetre, where other meshes say which bones carry a vertex.
constexpr Mesh::Carriers Packed(const std::array<float, 4>& distances) {
    std::array<uint16_t, 4> parts{};
    for (int i = 0; i < 4; ++i) parts[i] = uint16_t(distances[i] * 400);
    return std::bit_cast<Mesh::Carriers>(parts);
}
constexpr Mesh::Carriers noEdges = Packed({farAway, farAway, farAway, farAway});

// A place as seen from the side to which a surface looks most, or from above.
Vector2 FromOutside(Vector3 place, Vector3 normal) {
    const float x = std::abs(normal.x), y = std::abs(normal.y), z = std::abs(normal.z);
    if (y > std::max(x, z)) return {place.x, place.z};
    return {x > z ? place.z : place.x, place.y};
}

// A side of a block is left out when it looks smaller than this, in parts of half the picture's height.
constexpr float smallest = 1 / 170.0f;
// What can be seen from so far, by a camera whose half height is 1, is never left out.
constexpr float farthest = 120;
// From one step of what is left out to the next, things are so much larger.
constexpr float stepRatio = 1.25f;

// Cells have at most so many sides, unless they are smaller than this, in metres.
constexpr size_t mostInCell = 90;
constexpr float cellWidth = 9;
// To draw so many indices in vain costs less than another draw call.
constexpr int cheaperThanACall = 600;

}  // namespace

void LevelMesh::Block::VisitFields(FieldVisitor& visit) {
    visit(FIELD(position));
    visit(FIELD(size));
    visit(FIELD(angles));
    visit(FIELD(colour));
    visit(FIELD(top));
    visit(FIELD(lean));
    visit(FIELD(partAt));
    visit(FIELD(partSize));
}

SolidTree::Solid LevelMesh::Block::AsSolid() const {
    return {position, size / 2, Quaternion::Euler(angles), top, lean, colour};
}

bool LevelMesh::Side::IsHidden(const SolidTree& solids) const {
    // Nobody gets around the level's outer sides.
    if (std::abs(normal.y) < 0.5f && !solids.IsWithin(At(0.5f, 0.5f) + normal * 0.1f)) return true;
    // The rim of paving and paths, which would be a dark line.
    if (std::abs(normal.y) < 0.5f && up.Length() < 0.031f && across.Length() > 1.2f && corner.y < 0.05f)
        return true;
    // The air in front of it is solid everywhere; nobody looks behind what is painted on a wall.
    for (int i = 0; i < 25; ++i) {
        const float u = 0.002f + 0.249f * float(i % 5);
        const float v = 0.002f + 0.249f * float(i / 5);
        if (!solids.Contains(At(u, v) + normal * 0.015f)) return false;
    }
    return true;
}

int LevelMesh::Side::FindEdges(const SolidTree& solids) const {
    const Vector3 ways[] = {-Right(), Right(), -Upward(), Upward()};
    // Paving that lies a little higher than the ground has no edges that wear.
    const float deep = normal.y > 0.5f ? 0.05f : 0.02f;
    int found = 0;
    for (int i = 0; i < 4; ++i) {
        bool isFree = false;
        bool goesOn = false;
        bool isCrease = true;
        for (const float along : {0.1f, 0.5f, 0.9f}) {
            const float end = float(i % 2);
            const Vector3 place = (i < 2 ? At(end, along) : At(along, end)) + ways[i] * 0.02f;
            isCrease = isCrease && solids.Contains(place + normal * 0.08f);
            // Plinths and cornices run around the corners of walls, which are edges all the same between them.
            if (solids.Contains(place + normal * 0.02f)) continue;
            const bool isLevel = solids.Contains(place - normal * deep);
            goesOn = goesOn || isLevel;
            isFree = isFree || !isLevel;
        }
        found |= int(isFree && !goesOn) << i | int(isCrease) << (i + 4);
    }
    return found;
}

bool LevelMesh::Side::HasShadowBorder(const SolidTree& solids, const LightRays& rays) const {
    if (!rays.Faces(normal)) return false;
    const int columns = int(std::ceil(across.Length() * 3)) + 1, rows = int(std::ceil(up.Length() * 3)) + 1;
    const auto isSunny = [&](int i, int j) {
        const float u = (float(i) + 0.5f) / float(columns), v = (float(j) + 0.5f) / float(rows);
        return rays.SunAt(solids, At(u, v) + normal * 0.01f) > 0.5f;
    };
    const bool first = isSunny(0, 0);
    for (int i = 0; i < columns * rows; ++i) {
        if (isSunny(i % columns, i / columns) != first) return true;
    }
    return false;
}

Mesh::Carriers LevelMesh::Side::Distances(float u, float v) const {
    const Vector3 place = At(u, v);
    const Vector3 starts[] = {corner, corner + across, corner, corner + up};
    const Vector3 ways[] = {up, up + skew, across, across + skew};
    std::array<float, 4> distances;
    for (int i = 0; i < 4; ++i) {
        const bool isEdge = edges >> i & 1, isCrease = edges >> (i + 4) & 1;
        const float length = ways[i].Length();
        float distance = farAway;
        if (length > 0.01f && (isEdge || isCrease))
            distance = std::min(Vector3::Cross(place - starts[i], ways[i]).Length() / length, farAway);
        distances[i] = distance + (isCrease ? creased : 0);
    }
    return Packed(distances);
}

float LevelMesh::Side::Reach() const {
    const float wide = sheet ? sheet->Across().back() : (across + skew / 2).Length();
    const float tall = sheet ? sheet->Upward().back() : (up + skew / 2).Length();
    const float thin = std::min(wide, tall), lengthwise = std::max(wide, tall);
    // A long line is still seen where a speck of its width isn't; and writing is made of many strokes, which
    // are bright on dark, and cost little.
    return std::cbrt(thin * thin * lengthwise) / smallest * (isPainted ? 1.8f : 1.0f);
}

void LevelMesh::VisitFields(FieldVisitor& visit) {
    visit("blocks", _blocks);
    visit("sheets", _sheets);
    visit("standing", _standing);
    visit("cores", _cores);
    visit("density", _density);
    visit("fits", _fits);
    visit("bothSides", _bothSides);
    visit("shines", _shines);
    visit("light", _light);
    visit("sun", _sun);
}

void LevelMesh::SetBlocks(std::vector<Block> blocks, std::vector<Sheet> sheets) {
    _blocks = std::move(blocks);
    _sheets = std::move(sheets);
    OnLoad();
}

void LevelMesh::OnLoad() {
    // The triangles follow when the mesh is first drawn.
    Box box = !_blocks.empty()   ? Box{_blocks[0].position, {}}
              : !_sheets.empty() ? Box{_sheets[0].points[0], {}}
                                 : Box();
    for (const Block& block : _blocks) {
        box.Include(block.position - block.size / 2);
        box.Include(block.position + block.size / 2);
    }
    for (Sheet& sheet : _sheets) {
        sheet.FindNormals();
        for (const Vector3 point : sheet.points) box.Include(point);
    }
    SetBounds(box);
}

bool LevelMesh::MakeSide(const Block& block, int number, Side& side) {
    const int axis = number / 2;
    const float sign = number % 2 ? 1 : -1;
    // Up is up on walls.
    const int up = axis == 1 ? 2 : 1;
    const int across = 3 - axis - up;
    // Seen from outside, the way across leads to the right.
    const float right = axis == 2 ? -sign : sign;
    const Quaternion turn = Quaternion::Euler(block.angles);
    const auto corner = [&](float u, float v) {
        float at[3];
        at[axis] = sign;
        at[across] = u * right;
        at[up] = v;
        Vector3 place{at[0] * block.size.x / 2, at[1] * block.size.y / 2, at[2] * block.size.z / 2};
        if (at[1] > 0) {
            place.x = place.x * block.top.x + block.lean.x;
            place.z = place.z * block.top.y + block.lean.y;
        }
        return block.position + turn * place;
    };
    side.colour = block.colour;
    side.partAt = block.partAt;
    side.partSize = block.partSize;
    side.isPainted = std::min({block.size.x, block.size.y, block.size.z}) == 0;
    side.corner = corner(-1, -1);
    side.across = corner(1, -1) - side.corner;
    side.up = corner(-1, 1) - side.corner;
    side.skew = corner(1, 1) - side.corner - side.across - side.up;
    const Vector3 normal = Vector3::Cross(side.up + side.skew / 2, side.across + side.skew / 2);
    if (normal.Length() < 1e-5f) return false;
    side.normal = normal.Normalized();
    return true;
}

// For each side of each block a byte: 0 when it isn't seen; else 1, a byte for its edges, and how many columns
// and rows of light it has, two bytes each. Platforms needn't agree on lengths to the last digit. Then the
// columns and rows of each sheet.
std::string LevelMesh::FindSeenSides(const SolidTree& solids, const LightRays& rays) const {
    std::string seen;
    for (const Block& block : _blocks) {
        bool isOtherSeen = false;
        for (int number = 0; number < 6; ++number) {
            Side side;
            const bool isFlat = (&block.size.x)[number / 2] == 0;
            const bool isNeeded = !isFlat || !_bothSides || !isOtherSeen;
            // What is flat and hangs before a wall has nothing on its back.
            const auto facesWall = [&](float way) {
                return solids.Blocks(side.At(0.5f, 0.5f), side.normal * way, 0.15f);
            };
            if (!isNeeded || !MakeSide(block, number, side) || side.IsHidden(solids) ||
                (isFlat && facesWall(1) && !facesWall(-1))) {
                seen += '\0';
                continue;
            }
            isOtherSeen = true;
            const float wide = std::max(side.across.Length(), (side.across + side.skew).Length());
            const float lowest = std::min(side.corner.y, side.At(1, 1).y);
            const float density = lowest < high                        ? lightDensity
                                  : side.HasShadowBorder(solids, rays) ? borderDensity
                                                                       : highDensity;
            const int columns = std::clamp(int(std::ceil(wide * density)) + 1, 2, widestLight - 2);
            const int rows = std::max(int(std::ceil(side.up.Length() * density)) + 1, 2);
            seen += '\1';
            seen += char(side.FindEdges(solids));
            for (const int count : {columns, rows}) {
                seen += char(count);
                seen += char(count >> 8);
            }
        }
    }
    for (const Sheet& sheet : _sheets) {
        const float density = sheet.At(0.5f, 0).y < high ? lightDensity : highDensity;
        for (const auto& [length, points] :
             {std::pair{sheet.Across().back(), sheet.columns}, {sheet.Upward().back(), sheet.Rows()}}) {
            const int most = std::min((points - 1) * mostBetween + 1, widestLight - 2);
            const int count = std::clamp(int(std::ceil(length * density)) + 1, 2, most);
            seen += char(count);
            seen += char(count >> 8);
        }
    }
    return seen;
}

void LevelMesh::Build(std::string_view& seen) {
    ReadSides(seen);
    PackLight();
    MakeTriangles();
}

void LevelMesh::ReadSides(std::string_view& seen) {
    const auto take = [&] {
        const int byte = seen.empty() ? 0 : uint8_t(seen[0]);
        seen.remove_prefix(std::min<size_t>(seen.size(), 1));
        return byte;
    };
    const auto takeTexels = [&](Side& side) {
        for (int* const count : {&side.columns, &side.rows}) {
            *count = take();
            *count |= take() << 8;
        }
    };
    sides.clear();
    for (const Block& block : _blocks) {
        for (int number = 0; number < 6; ++number) {
            if (!take()) continue;
            Side side;
            MakeSide(block, number, side);
            side.edges = take();
            takeTexels(side);
            sides.push_back(side);
        }
    }
    for (const Sheet& sheet : _sheets) {
        Side side;
        side.sheet = &sheet;
        takeTexels(side);
        sides.push_back(side);
    }
}

void LevelMesh::PackLight() {
    // Tall ones first, in rows; a texel stays free around each.
    std::vector<Side*> order;
    for (Side& side : sides) order.push_back(&side);
    std::sort(order.begin(), order.end(),
              [](const Side* a, const Side* b) { return std::tie(b->rows, a) < std::tie(a->rows, b); });
    // About square, so that little is left over in the last row.
    int texels = 0;
    int widest = 0;
    for (const Side& side : sides) {
        texels += (side.columns + 1) * (side.rows + 1);
        widest = std::max(widest, side.columns + 2);
    }
    lightWidth = 64;
    while (lightWidth < widestLight && (lightWidth < widest || lightWidth * lightWidth < texels))
        lightWidth *= 2;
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
}

void LevelMesh::MakeTriangles() {
    std::vector<Vector3> vertices, normals;
    std::vector<Vector2> coordinates, lightCoordinates;
    std::vector<Colour> colours;
    std::vector<Carriers> distances;
    const auto lightAt = [this](const Side& side, float u, float v) {
        return Vector2{(float(side.x) + 0.5f + u * float(side.columns - 1)) / float(lightWidth),
                       (float(side.y) + 0.5f + v * float(side.rows - 1)) / float(lightHeight)};
    };
    const auto addSheet = [&](const Side& side) {
        const Sheet& sheet = *side.sheet;
        const std::vector<float> columns = sheet.Across(), rows = sheet.Upward();
        const float across = float(sheet.columns - 1), up = float(sheet.Rows() - 1);
        for (int cell = 0; cell < int(up) * sheet.columns; ++cell) {
            const int i = cell % sheet.columns, j = cell / sheet.columns;
            if (i + 1 == sheet.columns) continue;
            const Vector3* const low = &sheet.points[cell];
            const Vector3* const high = low + sheet.columns;
            const Vector3 flat = Vector3::Cross(high[0] - low[1], high[1] - low[0]).Normalized();
            for (const auto [right, above] : {std::pair{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
                const int corner = cell + right + above * sheet.columns;
                const float u = float(i + right) / across, v = float(j + above) / up;
                vertices.push_back(sheet.points[corner]);
                normals.push_back(
                    (flat * (1 - sheet.smooth) + sheet.Normal(corner) * sheet.smooth).Normalized());
                colours.push_back(sheet.colours[sheet.colours.size() > 1 ? corner : 0]);
                const Vector2 metres = sheet.runsOn ? FromOutside(sheet.points[corner], flat)
                                                    : Vector2{columns[i + right], rows[j + above]};
                coordinates.push_back(_fits ? Vector2{u, v} : metres * _density);
                lightCoordinates.push_back(lightAt(side, u, v));
                distances.push_back(noEdges);
            }
        }
    };
    for (Side& side : sides) {
        side.first = int32_t(vertices.size());
        if (side.sheet) {
            addSheet(side);
            continue;
        }
        for (const Vector2 at : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}}) {
            const Vector3 place = side.At(at.x, at.y);
            vertices.push_back(place);
            normals.push_back(side.normal);
            colours.push_back(side.colour);
            // The texture runs on from block to block.
            coordinates.push_back(
                _fits ? side.partAt + Vector2{at.x * side.partSize.x, at.y * side.partSize.y}
                      : Vector2{Vector3::Dot(place, side.Right()), Vector3::Dot(place, side.Upward())} *
                            _density);
            distances.push_back(side.Distances(at.x, at.y));
            lightCoordinates.push_back(lightAt(side, at.x, at.y));
        }
    }
    SetVertices(std::move(vertices));
    RecalculateBounds();
    SetTriangles(ArrangeTriangles());
    SetNormals(std::move(normals));
    SetColours(std::move(colours));
    SetCoordinates(std::move(coordinates));
    SetLightCoordinates(std::move(lightCoordinates));
    SetCarriers(std::move(distances));
}

std::vector<int32_t> LevelMesh::ArrangeTriangles() {
    std::vector<int32_t> numbers(sides.size());
    std::iota(numbers.begin(), numbers.end(), 0);
    // What is wide would reach out of each cell.
    const auto narrow = std::partition(numbers.begin(), numbers.end(), [this](int32_t number) {
        const Side& side = sides[number];
        return !side.sheet && std::max(side.across.Length(), side.up.Length()) > cellWidth;
    });
    cells.clear();
    std::vector<int32_t> triangles;
    AddCells({numbers.begin(), narrow}, triangles);
    AddCells({narrow, numbers.end()}, triangles);
    return triangles;
}

void LevelMesh::AddCells(std::span<int32_t> numbers, std::vector<int32_t>& triangles) {
    if (numbers.empty()) return;
    const auto middle = [this](int32_t number) { return sides[number].At(0.5f, 0.5f); };
    Box middles{middle(numbers[0]), {}};
    for (const int32_t number : numbers) middles.Include(middle(number));
    const bool isLongInX = middles.halfSize.x > middles.halfSize.z;
    if (numbers.size() > mostInCell && std::max(middles.halfSize.x, middles.halfSize.z) * 2 > cellWidth) {
        const auto half = numbers.begin() + std::ptrdiff_t(numbers.size() / 2);
        const auto place = [&](int32_t number) { return isLongInX ? middle(number).x : middle(number).z; };
        // The number decides between those at one place, so that the order is the same everywhere.
        std::nth_element(numbers.begin(), half, numbers.end(), [&](int32_t a, int32_t b) {
            return std::pair(place(a), a) < std::pair(place(b), b);
        });
        AddCells({numbers.begin(), half}, triangles);
        AddCells({half, numbers.end()}, triangles);
        return;
    }

    // The step of each side, and the side's number.
    std::vector<std::pair<int, int32_t>> order;
    for (const int32_t number : numbers) {
        const float steps = std::log(farthest / std::max(sides[number].Reach(), 0.01f)) / std::log(stepRatio);
        order.push_back({int(std::max(steps, 0.0f)), number});
    }
    std::sort(order.begin(), order.end());
    Cell cell{{middle(numbers[0]), {}}, {}, int(triangles.size())};
    for (const auto [step, number] : order) {
        const Side& side = sides[number];
        if (cell.steps.empty() || cell.steps.back().number != step)
            cell.steps.push_back({step, farthest / std::pow(stepRatio, float(step)), {side.At(0, 0), {}}});
        // Four vertices for each pair of triangles.
        const int32_t end =
            number + 1 < int(sides.size()) ? sides[number + 1].first : int32_t(Vertices().size());
        for (int32_t first = side.first; first < end; first += 4) {
            triangles.insert(triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
            for (int32_t vertex = first; vertex < first + 4; ++vertex) {
                cell.steps.back().box.Include(Vertices()[vertex]);
                cell.box.Include(Vertices()[vertex]);
            }
        }
        cell.steps.back().indices = int(triangles.size());
    }
    cells.push_back(std::move(cell));
}

void LevelMesh::ListRanges(std::vector<Range>& ranges, Vector3 eye, float halfHeight,
                           const Frustum* view) const {
    const auto isSeen = [&](const Step& step) {
        const Vector3 away = eye - step.box.centre, half = step.box.halfSize;
        const Vector3 outside{std::max(std::abs(away.x) - half.x, 0.0f),
                              std::max(std::abs(away.y) - half.y, 0.0f),
                              std::max(std::abs(away.z) - half.z, 0.0f)};
        return step.number == 0 || outside.Length() * halfHeight < step.reach;
    };
    ranges.clear();
    for (const Cell& cell : cells) {
        if (view && !view->Touches(cell.box)) continue;
        const auto last = std::find_if(cell.steps.rbegin(), cell.steps.rend(), isSeen);
        if (last == cell.steps.rend()) continue;
        if (!ranges.empty() && cell.begin - ranges.back().end < cheaperThanACall) {
            ranges.back().end = last->indices;
        } else {
            ranges.push_back({cell.begin, last->indices});
        }
    }
}

void LevelMesh::SetLight(std::string_view bytes) {
    light = Texture::Make(lightWidth, lightHeight, false);
    std::copy(bytes.begin(), bytes.end(), light->Bytes().begin());
    light->Upload();
}

}  // namespace game
