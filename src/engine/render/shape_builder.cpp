#include "engine/render/shape_builder.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/log.h"

namespace game {

namespace {

// The place in a texture that is laid over the whole mesh from six sides, twice a metre.
Vector2 Project(Vector3 place, Vector3 normal) {
    const Vector3 size{std::abs(normal.x), std::abs(normal.y), std::abs(normal.z)};
    if (size.x >= size.y && size.x >= size.z) return Vector2{place.z, place.y} * 2;
    if (size.y >= size.z) return Vector2{place.z, place.x} * 2;
    return Vector2{place.x, place.y} * 2;
}

float Cross(Vector2 a, Vector2 b) {
    return a.x * b.y - a.y * b.x;
}

float SignedArea(const std::vector<Vector2>& outline) {
    float area = 0;
    for (size_t i = 0; i < outline.size(); ++i) area += Cross(outline[i], outline[(i + 1) % outline.size()]);
    return area / 2;
}

bool IsInside(Vector2 point, Vector2 a, Vector2 b, Vector2 c) {
    return Cross(b - a, point - a) > 0 && Cross(c - b, point - b) > 0 && Cross(a - c, point - c) > 0;
}

// An outline, and what each of its edges shades from and to: the normals at its ends.
struct Rim {
    std::vector<Vector2> corners;
    std::vector<std::pair<Vector2, Vector2>> normals;
};

// An outline with each corner cut off by so much; the cut shades from one side to the other.
Rim CutCorners(const std::vector<Vector2>& outline, float cut) {
    const size_t count = outline.size();
    const auto outward = [&](size_t edge) {
        const Vector2 along = (outline[(edge + 1) % count] - outline[edge]).Normalized();
        return Vector2{along.y, -along.x};
    };
    Rim rim;
    for (size_t i = 0; i < count; ++i) {
        const size_t last = (i + count - 1) % count;
        const Vector2 back = outline[last] - outline[i], ahead = outline[(i + 1) % count] - outline[i];
        const Vector2 before = outward(last), after = outward(i);
        // What hardly bends is round enough. Sharp points and short edges have no room: the cut would vanish
        // on the flat sides, which lie further in, and their outline would cross itself.
        const float bend = Vector2::Dot(before, after);
        if (cut > 0 && bend < 0.9f && bend > -0.15f && std::min(back.Length(), ahead.Length()) > cut * 3) {
            rim.corners.push_back(outline[i] + back.Normalized() * cut);
            rim.normals.emplace_back(before, after);
            rim.corners.push_back(outline[i] + ahead.Normalized() * cut);
        } else {
            rim.corners.push_back(outline[i]);
        }
        rim.normals.emplace_back(after, after);
    }
    return rim;
}

}  // namespace

void ShapeBuilder::Add(const ShapePart& added) {
    if (level > added.lastLevel) return;
    part = &added;
    turn = Quaternion::Euler(added.angles);
    carrier = CarriedBy(added.bone, "", 0);
    const size_t start = vertices.size();
    switch (added.form) {
        case ShapeForm::Block:
            AddBlock(added);
            return LayOver(start);
        case ShapeForm::Plate:
            AddPlate(added);
            return LayOver(start);
        case ShapeForm::Tube:
            return AddTube(added);
        case ShapeForm::Flesh:
            return AddFlesh(added);
    }
}

Mesh::Carriers ShapeBuilder::CarriedBy(const std::string& bone, const std::string& other, float share) const {
    Mesh::Carriers found;
    if (!rig || bone.empty()) return found;
    const auto find = [&](const std::string& name) {
        const int index = rig->Find(name);
        if (index < 0) Log::Warning("ShapedMesh", "There is no bone " + name + " in " + rig->Describe());
        return uint8_t(std::max(index, 0));
    };
    found.bones[0] = find(bone);
    if (!other.empty()) {
        found.bones[1] = find(other);
        found.shares[1] = uint8_t(std::lround(share * 255));
        found.shares[0] = uint8_t(255 - found.shares[1]);
    }
    return found;
}

int32_t ShapeBuilder::Vertex(Vector3 place, Vector3 normal) {
    place = part->position + turn * place;
    normal = turn * normal;
    vertices.push_back(place);
    normals.push_back(normal);
    coordinates.push_back(Project(place, normal));
    colours.push_back(part->colour.WithAlpha(part->pattern));
    finishes.push_back({part->metal, part->polish});
    carriers.push_back(carrier);
    return int32_t(vertices.size()) - 1;
}

void ShapeBuilder::Triangle(int32_t a, int32_t b, int32_t c) {
    triangles.insert(triangles.end(), {a, b, c});
}

void ShapeBuilder::Quad(int32_t a, int32_t b, int32_t c, int32_t d) {
    Triangle(a, b, c);
    Triangle(a, c, d);
}

void ShapeBuilder::AddBlock(const ShapePart& block) {
    const Vector3 half = block.size / 2;
    // From a few metres away, thin edges are smaller than a pixel.
    const bool isSharp = level >= 2 || (level == 1 && block.bevel < 0.0045f);
    const float bevel = isSharp ? 0 : std::min({block.bevel, half.x * 0.9f, half.y * 0.9f, half.z * 0.9f});
    // Each corner has a vertex on each of its three sides. The cut between them shades from one side to the
    // other.
    int32_t corner[8][3];
    for (int i = 0; i < 8; ++i) {
        const Vector3 sign{i & 1 ? 1.0f : -1.0f, i & 2 ? 1.0f : -1.0f, i & 4 ? 1.0f : -1.0f};
        const Vector3 outer = half * sign;
        const Vector3 inner = (half - Vector3{bevel, bevel, bevel}) * sign;
        corner[i][0] = Vertex({outer.x, inner.y, inner.z}, {sign.x, 0, 0});
        corner[i][1] = Vertex({inner.x, outer.y, inner.z}, {0, sign.y, 0});
        corner[i][2] = Vertex({inner.x, inner.y, outer.z}, {0, 0, sign.z});
    }
    for (int axis = 0; axis < 3; ++axis) {
        const int u = 1 << (axis + 1) % 3;
        const int v = 1 << (axis + 2) % 3;
        for (const int top : {0, 1 << axis}) {
            const int32_t a = corner[top][axis], b = corner[top | u][axis], c = corner[top | u | v][axis],
                          d = corner[top | v][axis];
            if (top) {
                Quad(a, b, c, d);
            } else {
                Quad(a, d, c, b);
            }
        }
    }
    if (bevel <= 0) return;
    for (int axis = 0; axis < 3; ++axis) {
        // The four edges along this axis, between the sides of the other two.
        const int p = (axis + 1) % 3;
        const int q = (axis + 2) % 3;
        for (int edge = 0; edge < 4; ++edge) {
            const int low = (edge & 1 ? 1 << p : 0) | (edge & 2 ? 1 << q : 0);
            const int high = low | 1 << axis;
            const bool flip = edge == 0 || edge == 3;
            if (flip) {
                Quad(corner[low][p], corner[low][q], corner[high][q], corner[high][p]);
            } else {
                Quad(corner[low][p], corner[high][p], corner[high][q], corner[low][q]);
            }
        }
    }
    for (int i = 0; i < 8; ++i) {
        const bool flip = ((i & 1) + (i >> 1 & 1) + (i >> 2 & 1)) % 2 == 0;
        if (flip) {
            Triangle(corner[i][0], corner[i][2], corner[i][1]);
        } else {
            Triangle(corner[i][0], corner[i][1], corner[i][2]);
        }
    }
}

void ShapeBuilder::Fill(const std::vector<Vector2>& outline, const std::vector<int32_t>& corners,
                        bool reversed) {
    // Cuts off one corner after the other that has no other corner in it.
    std::vector<size_t> rest(outline.size());
    for (size_t i = 0; i < rest.size(); ++i) rest[i] = i;
    while (rest.size() >= 3) {
        const size_t count = rest.size();
        size_t cut = count;
        for (size_t i = 0; i < count && cut == count; ++i) {
            const size_t a = rest[(i + count - 1) % count], b = rest[i], c = rest[(i + 1) % count];
            if (Cross(outline[b] - outline[a], outline[c] - outline[b]) <= 0) continue;
            const bool isFree = std::none_of(rest.begin(), rest.end(), [&](size_t other) {
                return other != a && other != b && other != c &&
                       IsInside(outline[other], outline[a], outline[b], outline[c]);
            });
            if (isFree) cut = i;
        }
        // What is left of an outline that crosses itself.
        if (cut == count) cut = 0;
        const int32_t a = corners[rest[(cut + count - 1) % count]], b = corners[rest[cut]],
                      c = corners[rest[(cut + 1) % count]];
        if (reversed) {
            Triangle(a, c, b);
        } else {
            Triangle(a, b, c);
        }
        rest.erase(rest.begin() + long(cut));
    }
}

void ShapeBuilder::AddPlate(const ShapePart& plate) {
    std::vector<Vector2> outline = plate.outline;
    if (outline.size() < 3) return;
    if (SignedArea(outline) < 0) std::reverse(outline.begin(), outline.end());
    const float half = plate.size.x / 2;
    const float bevel = level >= 2 ? 0 : std::min(plate.bevel, half * 0.9f);
    const Rim edges = CutCorners(outline, level <= 0 ? bevel : 0);
    outline = edges.corners;
    const size_t count = outline.size();

    // Outward across each edge, and the outline of the flat sides, which lies further in by the bevel.
    std::vector<Vector2> outward(count);
    for (size_t i = 0; i < count; ++i) {
        const Vector2 along = (outline[(i + 1) % count] - outline[i]).Normalized();
        outward[i] = {along.y, -along.x};
    }
    std::vector<Vector2> inner(count);
    for (size_t i = 0; i < count; ++i) {
        const Vector2 before = outward[(i + count - 1) % count];
        const Vector2 sum = before + outward[i];
        const float reach = std::max(1 + Vector2::Dot(before, outward[i]), 0.4f);
        inner[i] = outline[i] - sum * (bevel / reach);
    }
    std::vector<int32_t> sides[2];
    for (const int side : {0, 1}) {
        const float x = side ? half : -half;
        for (const Vector2 at : inner)
            sides[side].push_back(Vertex({x, at.y, at.x}, {side ? 1.0f : -1.0f, 0, 0}));
        Fill(inner, sides[side], side == 1);
    }
    for (size_t i = 0; i < count; ++i) {
        const size_t next = (i + 1) % count;
        const auto [from, to] = edges.normals[i];
        const float rim = half - bevel;
        const int32_t a = Vertex({-rim, outline[i].y, outline[i].x}, {0, from.y, from.x});
        const int32_t b = Vertex({rim, outline[i].y, outline[i].x}, {0, from.y, from.x});
        const int32_t c = Vertex({rim, outline[next].y, outline[next].x}, {0, to.y, to.x});
        const int32_t d = Vertex({-rim, outline[next].y, outline[next].x}, {0, to.y, to.x});
        Quad(a, b, c, d);
        if (bevel <= 0) continue;
        Quad(c, b, sides[1][i], sides[1][next]);
        Quad(a, d, sides[0][next], sides[0][i]);
    }
}

// What lies around the rings of a tube, at one level of detail.
struct ShapeBuilder::Section {
    Section(const ShapePart& tube, int level)
        : isListed(!tube.rings[0].points.empty()), stride(level <= 0 ? 1 : 2) {
        // From the level -1 on.
        const int counts[] = {std::max(tube.sides, std::min(tube.sides * 2, 24)), tube.sides,
                              tube.sides * 3 / 4, tube.sides / 2, tube.sides / 2};
        sides = isListed ? int(tube.rings[0].points.size() / stride)
                         : std::max(counts[std::min(level, 3) + 1], 4);
        for (int i = 0; i < sides; ++i) {
            const float angle = (float(i) + 0.5f) * 6.2831853f / float(sides);
            const Vector2 round{std::cos(angle), std::sin(angle)};
            const Vector2 box = round / std::max(std::abs(round.x), std::abs(round.y));
            outline.push_back(round * (1 - tube.square) + box * tube.square);
        }
    }

    Vector3 PlaceOf(const ShapePart::Ring& ring, int i) const {
        if (isListed) return ring.points.at(size_t(i) * stride);
        const Vector2 at = outline[size_t(i)];
        return ring.centre +
               Quaternion::Euler(ring.angles) * Vector3{at.x * ring.half.x, at.y * ring.half.y, 0};
    }
    // How far two rings are from each other, where it is farthest.
    float Distance(const ShapePart::Ring& a, const ShapePart::Ring& b) const {
        float apart = 0;
        for (int i = 0; i < sides; ++i)
            apart = std::max(apart, Vector3::Distance(PlaceOf(a, i), PlaceOf(b, i)));
        return apart;
    }

    // Whether rings name their places one by one. From further away, every other one will do.
    const bool isListed;
    const size_t stride;
    int sides;
    // Else: a circle that is pulled out towards the corners of its box.
    std::vector<Vector2> outline;
};

void ShapeBuilder::AddTube(const ShapePart& tube) {
    if (tube.rings.size() < 2) return;
    const Section section(tube, level);
    const int sides = section.sides;
    // Rings that are nearer to each other than two pixels are seen as one, from where the level is shown.
    const float least = level >= 3 ? 0.06f : level == 2 ? 0.025f : 0;
    std::vector<ShapePart::Ring> rings;
    for (const ShapePart::Ring& ring : tube.rings) {
        if (rings.empty() || &ring == &tube.rings.back() || section.Distance(rings.back(), ring) >= least)
            rings.push_back(ring);
    }
    const size_t firstTriangle = triangles.size();
    const int32_t start = int32_t(vertices.size());
    for (const ShapePart::Ring& ring : rings) {
        if (!ring.bone.empty()) carrier = CarriedBy(ring.bone, ring.other, ring.share);
        for (int i = 0; i < sides; ++i) {
            Vertex(section.PlaceOf(ring, i), Vector3::Up);
            if (!ring.colours.empty())
                colours.back() = ring.colours.at(size_t(i) * section.stride).WithAlpha(tube.pattern);
            if (ring.gather > 0) finishes.back().x = ring.gather;
        }
    }
    for (int32_t ring = 0; ring + 1 < int32_t(rings.size()); ++ring) {
        for (int32_t i = 0; i < sides; ++i) {
            const int32_t next = (i + 1) % sides;
            const int32_t a = start + ring * sides;
            const int32_t b = a + sides;
            Quad(a + i, a + next, b + next, b + i);
        }
    }
    Smooth(start, firstTriangle);
    if (rig || tube.partSize.x > 0) {
        LayAround(rings, sides, start);
    } else if (!section.isListed) {
        Wrap(rings, section.outline, start);
    }
    if (!tube.capped) return;
    CloseTube(tube.rings.front(), section, false);
    CloseTube(tube.rings.back(), section, true);
}

void ShapeBuilder::Smooth(int32_t start, size_t firstTriangle) {
    std::vector<Vector3> sums(vertices.size() - size_t(start));
    for (size_t i = firstTriangle; i < triangles.size(); i += 3) {
        const int32_t* corner = &triangles[i];
        const Vector3 a = vertices[corner[0]];
        const Vector3 normal = Vector3::Cross(vertices[corner[1]] - a, vertices[corner[2]] - a);
        for (int k = 0; k < 3; ++k) sums[corner[k] - start] += normal;
    }
    for (size_t i = 0; i < sums.size(); ++i) {
        const float length = sums[i].Length();
        if (length > 0) normals[start + i] = sums[i] / length;
        coordinates[start + i] = Project(vertices[start + i], normals[start + i]);
    }
}

void ShapeBuilder::CloseTube(const ShapePart::Ring& ring, const Section& section, bool isLast) {
    if (ring.half.x <= 0.0005f && !section.isListed) return;
    if (!ring.bone.empty()) carrier = CarriedBy(ring.bone, ring.other, ring.share);
    const Vector3 outward = Quaternion::Euler(ring.angles) * Vector3{0, 0, isLast ? 1.0f : -1.0f};
    std::vector<int32_t> rim;
    for (int i = 0; i < section.sides; ++i) rim.push_back(Vertex(section.PlaceOf(ring, i), outward));
    for (int i = 1; i + 1 < section.sides; ++i) {
        if (isLast) {
            Triangle(rim[0], rim[i], rim[i + 1]);
        } else {
            Triangle(rim[0], rim[i + 1], rim[i]);
        }
    }
}

Vector2 ShapeBuilder::ShownOnce(float u, float v) const {
    // Further than any cloth goes that repeats: Standard.glsl tells them apart by it.
    constexpr float aside = 64;
    return part->partAt + Vector2{u * part->partSize.x + aside, v * part->partSize.y};
}

void ShapeBuilder::LayOver(size_t start) {
    if (part->partSize.x <= 0 || start == vertices.size()) return;
    const Quaternion back = turn.Inverse();
    Box space{back * vertices[start], {}};
    for (size_t i = start; i < vertices.size(); ++i) space.Include(back * vertices[i]);
    const Vector3 size = space.halfSize * 2;
    for (size_t i = start; i < vertices.size(); ++i) {
        const Vector3 at = back * vertices[i] - space.Minimum();
        coordinates[i] = ShownOnce(size.x < size.z ? at.z / size.z : at.x / size.x, at.y / size.y);
    }
}

void ShapeBuilder::LayAround(const std::vector<ShapePart::Ring>& rings, int sides, int32_t start) {
    float along = 0, length = 0;
    for (size_t ring = 1; ring < rings.size(); ++ring)
        length += Vector3::Distance(rings[ring].centre, rings[ring - 1].centre);
    for (size_t ring = 0; ring < rings.size(); ++ring) {
        if (ring > 0) along += Vector3::Distance(rings[ring].centre, rings[ring - 1].centre);
        const Vector2 half = rings[ring].half;
        for (int i = 0; i < sides; ++i) {
            // There and back again, so that no seam shows. It turns at corners: a side whose ends had the same place
            // would be streaked.
            const float turn = float(i) / float(sides), there = turn < 0.5f ? turn : 1 - turn;
            const float around = there * (half.x + half.y) * 3.14f;
            coordinates[start + int32_t(ring) * sides + i] =
                part->partSize.x > 0 ? ShownOnce(there * 2, 1 - along / length)
                                     : Vector2{around + part->position.x, along + part->position.y} * 2;
        }
    }
}

void ShapeBuilder::Wrap(const std::vector<ShapePart::Ring>& rings, const std::vector<Vector2>& section,
                        int32_t start) {
    const Vector3 axis = turn * Vector3{0, 0, 1};
    const bool isLying = std::abs(axis.z) > 0.8f, isStanding = std::abs(axis.y) > 0.8f;
    if (!isLying && !isStanding) return;
    for (const ShapePart::Ring& ring : rings) {
        const Vector3 centre = part->position + turn * ring.centre;
        for (const Vector2 at : section) {
            const float away = std::atan2(at.y, std::abs(at.x)) * (ring.half.x + ring.half.y) / 2;
            coordinates[start++] =
                (isLying ? Vector2{centre.z, centre.y + away} : Vector2{centre.z + away, centre.y}) * 2;
        }
    }
}

void ShapeBuilder::Finish(Mesh& mesh) {
    mesh.SetLightCoordinates(std::move(finishes));
    mesh.SetVertices(std::move(vertices));
    mesh.SetTriangles(std::move(triangles));
    mesh.SetNormals(std::move(normals));
    mesh.SetCoordinates(std::move(coordinates));
    mesh.SetColours(std::move(colours));
    if (rig) mesh.SetCarriers(std::move(carriers));
    mesh.RecalculateBounds();
}

}  // namespace game
