#include "engine/physics/character_mover.h"

#include <vector>

#include "engine/objects/loop.h"
#include "engine/physics/collider_state.h"
#include "engine/physics/physics_world.h"
#include "engine/physics/rigid_body.h"

namespace game {

REGISTER_CLASS(CharacterMover);

namespace {

const Double3 up(0, 1, 0);
// Metres a second.
constexpr double giveWaySpeed = 2.5;

Double3 Level(const Double3& v) {
    return {v.x, 0, v.z};
}

// One move: the capsule, and the convex pieces of all that it could meet on its way.
class Walk {
public:
    Walk(const Capsule& start, double steepest, std::vector<Piece>& pieces)
        : pieces(pieces), capsule(start), steepest(steepest) {
        pieces.clear();
    }

    std::vector<Piece>& pieces;
    // Covered so far.
    Double3 covered;

    // Out of what it stands in: it may have been placed there, or have grown.
    void StepOut() {
        for (int pass = 0; pass < 4; ++pass) {
            double deepest = -1e-4;
            Double3 out;
            for (const Piece& piece : pieces) {
                if (piece.kind == Piece::Kind::Capsule || !piece.bounds.Meets(Here().Around())) continue;
                const Gap gap = Nearest(Here().from, Here().to, piece);
                const double room = gap.distance - capsule.radius;
                if (gap.behind || room >= deepest) continue;
                deepest = room;
                out = gap.normal * -room;
            }
            if (out.LengthSquared() == 0) return;
            covered += out;
        }
    }

    // Other characters are seen late, and so may come to stand within this one. It gives way by so much,
    // aside if it is walking: two who run at each other get past. Where there is no room, they pass through
    // each other.
    void GiveWay(const Double3& way, double most) {
        for (size_t i = 0; i < pieces.size();) {
            const bool hasRoom = GiveWay(pieces[i], way, most);
            if (hasRoom) {
                ++i;
            } else {
                pieces.erase(pieces.begin() + std::ptrdiff_t(i));
            }
        }
    }

    // Goes on until something is in the way. Gives what was left of the way.
    double Advance(const Double3& way, Gap& met) {
        const Capsule here = Here();
        Region path = here.Around();
        const Region end = here.Moved(way).Around();
        path.Include(end.low);
        path.Include(end.high);
        double reach = 1;
        bool blocked = false;
        for (const Piece& piece : pieces) {
            double until = reach;
            Gap gap;
            if (!piece.bounds.Meets(path) || !Sweep(here, way, piece, until, gap)) continue;
            // Several things at once: the one counts that stands most in the way.
            if (blocked && until > reach - 1e-9 && Dot(gap.normal, way) >= Dot(met.normal, way)) continue;
            reach = until;
            met = gap;
            blocked = true;
        }
        covered += way * reach;
        return blocked ? 1 - reach : 0;
    }

    // Goes round what is in the way. True when something was, other than a slope to walk on.
    bool Slide(Double3 way, bool climbs) {
        const Double3 wanted = way;
        Double3 before;
        bool blocked = false;
        for (int turn = 0; turn < 5; ++turn) {
            Gap met;
            const double left = Advance(way, met);
            if (left <= 0) return blocked;
            way = way * left;
            Double3 wall = met.normal;
            if (climbs && wall.y >= steepest) {
                // Up the slope, as fast as on level ground.
                way.y = -(way.x * wall.x + way.z * wall.z) / wall.y;
            } else {
                blocked = true;
                // A slope too steep to walk on is a wall.
                if (climbs && wall.y > 0) wall = Level(wall).Normalized();
                way = way - wall * Dot(way, wall);
                // Between two walls the only way is along both.
                if (Dot(way, before) < 0) {
                    const Double3 along = Cross(before, wall).Normalized();
                    way = along * Dot(way, along);
                }
            }
            before = wall;
            if (Dot(way, wanted) <= 0) return blocked;
        }
        return blocked;
    }

    // Whether what was met below can be stood on. At an edge the side that it belongs to counts.
    bool CanStandOn(const Gap& met) const {
        if (met.normal.y >= steepest) return true;
        if (met.normal.y <= 0) return false;
        constexpr double near = 1e-4;
        for (const Piece& piece : pieces) {
            if (piece.kind == Piece::Kind::Capsule || !piece.bounds.Grown(near).Meets({met.point, met.point}))
                continue;
            if (piece.kind == Piece::Kind::Triangle) {
                const Double3 side =
                    Cross(piece.corners[1] - piece.corners[0], piece.corners[2] - piece.corners[0])
                        .Normalized();
                if (side.y >= steepest && Nearest(met.point, met.point, piece).distance < near) return true;
                continue;
            }
            const Frame& frame = piece.shape->frame;
            const Double3 local = frame.In(met.point);
            for (int axis = 0; axis < 3; ++axis) {
                const double upward = frame.Axis(axis).y;
                const double half = piece.shape->halfLengths[axis];
                if (std::abs(upward) >= steepest &&
                    std::abs(local[axis] - (upward > 0 ? half : -half)) < near) {
                    return true;
                }
            }
        }
        return false;
    }

    // Over a low obstacle: up, on, and down onto ground. False, and nothing changed, when there is none.
    bool StepOver(const Double3& way, double height) {
        const Double3 start = covered;
        const double feet = Here().Around().low.y;
        Gap met;
        Advance(up * height, met);
        const double lifted = covered.y - start.y;
        Slide(way, true);
        if (Advance(up * -lifted, met) > 0 && met.point.y <= feet + height && CanStandOn(met)) return true;
        covered = start;
        return false;
    }

private:
    // False when a wall is in the way.
    bool GiveWay(const Piece& other, const Double3& way, double most) {
        if (other.kind != Piece::Kind::Capsule || !other.bounds.Meets(Here().Around())) return true;
        const double depth = capsule.radius - Nearest(Here().from, Here().to, other).distance;
        if (depth < 0.02) return true;
        const Double3 ahead = Level(way).Normalized();
        Double3 aside = Level(Here().from - other.shape->from);
        aside = aside - ahead * Dot(aside, ahead);
        // Straight on, both keep to their right.
        if (aside.LengthSquared() < 1e-4)
            aside = ahead.LengthSquared() > 0 ? Cross(up, ahead) : Double3(1, 0, 0);
        const double length = std::min(depth, most);
        const Double3 start = covered;
        Slide(aside.Normalized() * length, true);
        return Level(covered - start).Length() >= length / 2;
    }

    Capsule Here() const { return capsule.Moved(covered); }

    const Capsule capsule;
    // The least upward share of the normal of ground.
    const double steepest;
};

}  // namespace

void CharacterMover::Move(Vector3 displacement) {
    const Double3 way(displacement);
    if (!way.IsFinite()) return;
    Object& object = GetObject();
    const ColliderShape& shape = Shape();
    PhysicsWorld& world = PhysicsWorld::Get();
    Walk walk({shape.from, shape.to, shape.worldRadius}, std::cos(_slopeLimit * DegreesToRadians),
              world.pieces);

    Region region = shape.bounds;
    region.Include(shape.bounds.low + way);
    region.Include(shape.bounds.high + way + up * _stepHeight);
    region = region.Grown(0.05);
    const int layer = object.Layer();
    world.colliders.EachIn(region, [&](Collider& other) {
        if (other.IsTrigger() || !Layers::Meet(layer, other.GetObject().Layer())) return;
        if (&other.GetObject() == &object || other.GetObject().IsBelow(object)) return;
        const Ref<RigidBody> body = other.Body();
        if (body && !body->IsKinematic()) return;
        EachPiece(other.state->shape, region, [&](const Piece& piece) { walk.pieces.push_back(piece); });
    });

    grounded = false;
    walk.StepOut();
    walk.GiveWay(way, giveWaySpeed * Time::Delta());
    Gap met;
    if (way.y > 0) {
        walk.Slide(way, false);
    } else {
        const Double3 level = Level(way);
        const Double3 start = walk.covered;
        if (level.LengthSquared() > 0 && walk.Slide(level, true)) {
            const Double3 round = std::exchange(walk.covered, start);
            const bool over = walk.StepOver(level, _stepHeight);
            if (!over || Dot(walk.covered - start, level) < Dot(round - start, level) + 1e-6)
                walk.covered = round;
        }
        // Standing still it only feels for the ground.
        const Double3 before = walk.covered;
        const double left = walk.Advance(up * std::min(way.y, -0.001), met);
        grounded = left > 0 && walk.CanStandOn(met);
        if (way.y == 0) {
            walk.covered = before;
        } else if (left > 0 && !grounded) {
            walk.Slide(up * (way.y * left), false);
        }
    }

    const Vector3 from = object.Position();
    if (walk.covered.LengthSquared() > 0) object.SetPosition((Double3(from) + walk.covered).ToVector());
    velocity = Time::Delta() > 0 ? (object.Position() - from) / Time::Delta() : Vector3();
}

void CharacterMover::SetHeight(float value) {
    _height = value;
    MarkChanged();
}

void CharacterMover::SetCentre(Vector3 value) {
    _centre = value;
    MarkChanged();
}

void CharacterMover::FillShape(ColliderShape& shape) {
    shape.kind = ColliderShape::Kind::Capsule;
    shape.centre = _centre;
    shape.radius = _radius;
    shape.height = _height;
}

void CharacterMover::VisitFields(FieldVisitor& visit) {
    Collider::VisitFields(visit);
    visit(FIELD(_centre));
    visit(FIELD(_height));
    visit(FIELD(_radius));
    visit(FIELD(_slopeLimit));
    visit(FIELD(_stepHeight));
}

}  // namespace game
