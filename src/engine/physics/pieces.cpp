#include "engine/physics/pieces.h"

namespace game {

namespace {

// Nearer than this counts as touching. Far below what a float position can tell.
constexpr double touching = 1e-7;

Double3 Between(const Double3& a, const Double3& b, double share) {
    return a + (b - a) * share;
}

// The nearest points of two lines, as shares of each.
void NearestOnLines(const Double3& a, const Double3& b, const Double3& c, const Double3& d, double& s,
                    double& t) {
    const Double3 ab = b - a;
    const Double3 cd = d - c;
    const Double3 gap = a - c;
    const double aa = ab.LengthSquared();
    const double cc = cd.LengthSquared();
    const double f = Dot(cd, gap);
    constexpr double point = 1e-18;
    if (aa <= point) {
        s = 0;
        t = cc <= point ? 0 : std::clamp(f / cc, 0.0, 1.0);
        return;
    }
    const double e = Dot(ab, gap);
    if (cc <= point) {
        t = 0;
        s = std::clamp(-e / aa, 0.0, 1.0);
        return;
    }
    const double along = Dot(ab, cd);
    const double skew = aa * cc - along * along;
    s = skew > 1e-12 * aa * cc ? std::clamp((along * f - e * cc) / skew, 0.0, 1.0) : 0;
    t = (along * s + f) / cc;
    if (t < 0) {
        t = 0;
        s = std::clamp(-e / aa, 0.0, 1.0);
    } else if (t > 1) {
        t = 1;
        s = std::clamp((along - e) / aa, 0.0, 1.0);
    }
}

Gap NearestToCapsule(const Double3& from, const Double3& to, const ColliderShape& shape) {
    double s;
    double t;
    NearestOnLines(from, to, shape.from, shape.to, s, t);
    const Double3 inner = Between(shape.from, shape.to, t);
    const Double3 away = Between(from, to, s) - inner;
    const double distance = away.Length();
    const Double3 normal = distance > 0 ? away * (1 / distance) : shape.frame.y;
    return {distance - shape.worldRadius, normal, inner + normal * shape.worldRadius};
}

// The share of the line that is nearest to a box round the origin. Its squared distance has a slope that only
// grows and is straight between the places where the line passes a side of the box.
double NearestToBoxSides(const Double3& from, const Double3& way, const Double3& half) {
    double stops[8];
    int count = 0;
    stops[count++] = 0;
    for (int axis = 0; axis < 3; ++axis) {
        for (const double side : {-half[axis], half[axis]}) {
            const double at = (side - from[axis]) / way[axis];
            if (!(at > 0 && at < 1)) continue;
            int place = count++;
            for (; stops[place - 1] > at; --place) stops[place] = stops[place - 1];
            stops[place] = at;
        }
    }
    stops[count++] = 1;

    const auto slope = [&](double at) {
        double sum = 0;
        for (int axis = 0; axis < 3; ++axis) {
            const double place = from[axis] + way[axis] * at;
            sum += way[axis] * (place - std::clamp(place, -half[axis], half[axis]));
        }
        return sum;
    };
    double before = slope(0);
    if (before >= 0) return 0;
    for (int i = 1; i < count; ++i) {
        const double after = slope(stops[i]);
        if (after >= 0) return stops[i - 1] + (stops[i] - stops[i - 1]) * (before / (before - after));
        before = after;
    }
    return 1;
}

Gap NearestToBox(const Double3& from, const Double3& to, const ColliderShape& shape) {
    const Frame& frame = shape.frame;
    const Double3& half = shape.halfLengths;
    const Double3 start = frame.In(from);
    const Double3 end = frame.In(to);
    const Double3 place = Between(start, end, NearestToBoxSides(start, end - start, half));
    const Double3 surface(std::clamp(place.x, -half.x, half.x), std::clamp(place.y, -half.y, half.y),
                          std::clamp(place.z, -half.z, half.z));
    const Double3 away = place - surface;
    const double distance = away.Length();
    if (distance > 1e-12) return {distance, frame.TurnOut(away * (1 / distance)), frame.Out(surface)};

    // The line runs through the piece: out by the nearest side.
    Gap gap{-1e300, {}, {}};
    for (int axis = 0; axis < 3; ++axis) {
        for (const double sign : {-1.0, 1.0}) {
            const double depth = std::min(sign * start[axis], sign * end[axis]) - half[axis];
            if (depth <= gap.distance) continue;
            Double3 normal;
            normal[axis] = sign;
            Double3 point = place;
            point[axis] = sign * half[axis];
            gap = {depth, frame.TurnOut(normal), frame.Out(point)};
        }
    }
    return gap;
}

bool IsAbove(const Double3& point, const Double3 (&corners)[3], const Double3& outward) {
    for (int i = 0; i < 3; ++i) {
        const Double3& a = corners[i];
        if (Dot(Cross(corners[(i + 1) % 3] - a, point - a), outward) < 0) return false;
    }
    return true;
}

Gap NearestToTriangle(const Double3& from, const Double3& to, const Double3 (&corners)[3]) {
    const Double3 outward = Cross(corners[1] - corners[0], corners[2] - corners[0]).Normalized();
    const double start = Dot(from - corners[0], outward);
    const double end = Dot(to - corners[0], outward);
    if (start * end <= 0 && start != end) {
        const Double3 crossing = Between(from, to, start / (start - end));
        if (IsAbove(crossing, corners, outward)) return {std::min(start, end), outward, crossing, false};
    }

    double nearest = 1e300;
    Double3 onLine;
    Double3 onTriangle;
    const auto take = [&](const Double3& line, const Double3& triangle) {
        const double distance = (line - triangle).LengthSquared();
        if (distance >= nearest) return;
        nearest = distance;
        onLine = line;
        onTriangle = triangle;
    };
    if (IsAbove(from, corners, outward)) take(from, from - outward * start);
    if (IsAbove(to, corners, outward)) take(to, to - outward * end);
    for (int i = 0; i < 3; ++i) {
        double s;
        double t;
        const Double3& a = corners[i];
        const Double3& b = corners[(i + 1) % 3];
        NearestOnLines(from, to, a, b, s, t);
        take(Between(from, to, s), Between(a, b, t));
    }
    const double distance = std::sqrt(nearest);
    const Double3 normal = distance > 1e-12 ? (onLine - onTriangle) * (1 / distance) : outward;
    return {distance, normal, onTriangle, Dot(onLine - corners[0], outward) < 0};
}

// The edges of a piece, as lines that others may touch.
template <class F>
void EachEdge(const Piece& piece, F&& visit) {
    if (piece.kind == Piece::Kind::Capsule) {
        visit(piece.shape->from, piece.shape->to);
    } else if (piece.kind == Piece::Kind::Triangle) {
        for (int i = 0; i < 3; ++i) visit(piece.corners[i], piece.corners[(i + 1) % 3]);
    } else {
        const Double3& half = piece.shape->halfLengths;
        for (int axis = 0; axis < 3; ++axis) {
            for (int side = 0; side < 4; ++side) {
                Double3 start;
                start[axis] = -half[axis];
                start[(axis + 1) % 3] = side & 1 ? half[(axis + 1) % 3] : -half[(axis + 1) % 3];
                start[(axis + 2) % 3] = side & 2 ? half[(axis + 2) % 3] : -half[(axis + 2) % 3];
                Double3 end = start;
                end[axis] = half[axis];
                visit(piece.shape->frame.Out(start), piece.shape->frame.Out(end));
            }
        }
    }
}

// Two bodies with flat sides touch when an edge of one touches a side of the other, or one lies within the
// other.
bool EdgesTouch(const ColliderShape& a, const ColliderShape& b) {
    const double radius = a.IsRound() ? a.worldRadius : 0;
    bool touch = false;
    EachPiece(a, b.bounds, [&](const Piece& edged) {
        if (touch) return;
        EachEdge(edged, [&](const Double3& from, const Double3& to) {
            if (touch) return;
            bool inside = b.kind == ColliderShape::Kind::Mesh && b.mesh->IsConvex();
            EachPiece(b, inside ? b.bounds : edged.bounds, [&](const Piece& piece) {
                const Gap gap = Nearest(from, to, piece);
                touch |= gap.distance <= radius;
                inside &= gap.behind;
            });
            touch |= inside;
        });
    });
    return touch;
}

}  // namespace

Gap Nearest(const Double3& from, const Double3& to, const Piece& piece) {
    switch (piece.kind) {
        case Piece::Kind::Box:
            return NearestToBox(from, to, *piece.shape);
        case Piece::Kind::Capsule:
            return NearestToCapsule(from, to, *piece.shape);
        default:
            return NearestToTriangle(from, to, piece.corners);
    }
}

bool Sweep(const Capsule& capsule, const Double3& way, const Piece& piece, double& reach, Gap& gap) {
    const double length = way.Length();
    double at = 0;
    // Between two convex bodies lies a plane across the nearest points. Going on as far as the plane allows
    // never passes the first touch, and comes to it in a few steps.
    for (int step = 0; step < 40; ++step) {
        const Gap now = Nearest(capsule.from + way * at, capsule.to + way * at, piece);
        if (now.distance <= 0 || now.behind) return false;
        const double closing = -Dot(way, now.normal);
        if (closing <= 1e-9 * length) return false;
        const double room = now.distance - capsule.radius;
        if (room <= touching) {
            reach = at;
            gap = now;
            return true;
        }
        at += room / closing;
        if (at >= reach) return false;
    }
    return false;
}

bool Touch(const ColliderShape& a, const ColliderShape& b) {
    if (a.kind == ColliderShape::Kind::None || b.kind == ColliderShape::Kind::None ||
        !a.bounds.Meets(b.bounds)) {
        return false;
    }
    if (a.IsRound()) return EdgesTouch(a, b);
    return EdgesTouch(b, a) || (!b.IsRound() && EdgesTouch(a, b));
}

}  // namespace game
