#include "engine/render/particle_system.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/loop.h"
#include "engine/render/camera.h"
#include "engine/render/scene_list.h"

namespace game {

REGISTER_CLASS(ParticleSystem);

namespace {

// 0 to 1. Effects are for the eye alone, so they have numbers of their own and leave the game's untouched.
float Next(uint32_t& random) {
    random = random * 1664525u + 1013904223u;
    return float(random >> 8) / 16777216.0f;
}

}  // namespace

void ParticleSystem::Range::VisitFields(FieldVisitor& visit) {
    visit(FIELD(from));
    visit(FIELD(to));
}

void ParticleSystem::VisitFields(FieldVisitor& visit) {
    Renderer::VisitFields(visit);
    visit(FIELD(_playsAtStart));
    visit(FIELD(_loops));
    visit(FIELD(_duration));
    visit(FIELD(_burst));
    visit(FIELD(_rate));
    visit(FIELD(_maximum));
    visit(FIELD(_life));
    visit(FIELD(_speed));
    visit(FIELD(_size));
    visit(FIELD(_turn));
    visit(FIELD(_spin));
    visit(FIELD(_spread));
    visit(FIELD(_hollow));
    visit(FIELD(_radius));
    visit(FIELD(_gravity));
    visit(FIELD(_drag));
    visit(FIELD(_growth));
    visit(FIELD(_colours));
    visit(FIELD(_stretch));
    visit(FIELD(_lies));
    visit(FIELD(_isLocal));
    visit(FIELD(_columns));
    visit(FIELD(_picture));
    visit(FIELD(_variants));
    visit(FIELD(_glow));
    visit(FIELD(_relief));
    visit(FIELD(_softness));
    visit(FIELD(_depth));
}

void ParticleSystem::OnCreate() {
    random = ++SceneList::Get().particleSystems * 7919;
    if (_playsAtStart) {
        Play();
    } else {
        SetEnabled(false);
    }
}

void ParticleSystem::Play() {
    for (const Ref<ParticleSystem>& system : GetObject().FindAllInChildren<ParticleSystem>(true)) {
        system->isEmitting = true;
        system->time = 0;
        // Comes out in the next late frame: what is stopped before has never been seen.
        system->due = float(system->_burst);
        system->SetEnabled(true);
    }
}

void ParticleSystem::Stop() {
    for (const Ref<ParticleSystem>& system : GetObject().FindAllInChildren<ParticleSystem>(true))
        system->isEmitting = false;
}

void ParticleSystem::Clear() {
    Stop();
    for (const Ref<ParticleSystem>& system : GetObject().FindAllInChildren<ParticleSystem>(true))
        system->particles.clear();
}

void ParticleSystem::SetWalls(const WallFinder& finder) {
    for (const Ref<ParticleSystem>& system : GetObject().FindAllInChildren<ParticleSystem>(true))
        system->findWall = finder;
}

void ParticleSystem::FindWall(Particle& particle) const {
    // Crates and low walls don't stop it.
    const Vector3 from = GetObject().Position() + Vector3::Up * 2;
    const float flight = 1 / std::max(_drag, 1 / particle.life);
    const auto end = [&] { return particle.place + particle.velocity * flight; };
    const auto findNext = [&] { return findWall(from, {end().x, from.y, end().z}); };
    const auto keepAway = [&](const FlatPictures::Plane& wall, float distance) {
        const auto missing = [&](Vector3 place) {
            return std::max(distance - Vector3::Dot(place - wall.point, wall.normal), 0.0f);
        };
        const float atBegin = missing(particle.place), atEnd = missing(end());
        particle.place += wall.normal * atBegin;
        particle.velocity += wall.normal * ((atEnd - atBegin) / flight);
    };
    const std::optional<FlatPictures::Plane> wall = findNext();
    if (!wall) return;
    particle.wall = *wall;
    // It begins and ends so far before the wall that most of it is seen: a cloud whose parts are cut off there has a
    // steep side.
    const float clearance = particle.size / 4;
    keepAway(*wall, clearance);
    // In a corner there is a second wall where the first one turns it to. Only one can cut it off, so none of it may
    // reach the other.
    const std::optional<FlatPictures::Plane> second = findNext();
    if (!second || Vector3::Dot(second->normal, wall->normal) > 0.9f) return;
    particle.wall = *second;
    keepAway(*wall, 2 * clearance);
    keepAway(*second, clearance);
}

void ParticleSystem::Emit(int count) {
    const auto any = [this](const Range& range) {
        return range.from + (range.to - range.from) * Next(random);
    };
    const float scale = GetObject().Scale().x;
    for (count = std::min(count, _maximum - int(particles.size())); count > 0; --count) {
        // A direction within the cone, evenly spread over its opening.
        const float around = Next(random) * 360;
        const float inner = _hollow * _hollow;
        const float away = std::sqrt(inner + (1 - inner) * Next(random)) * _spread;
        Vector3 direction = Quaternion::AngleAxis(around, Vector3::Forward) *
                            (Quaternion::Euler(away, 0, 0) * Vector3::Forward);
        Vector3 place = Quaternion::AngleAxis(Next(random) * 360, Vector3::Forward) * Vector3::Right *
                        (_radius * std::sqrt(Next(random)));
        if (!_isLocal) {
            place = GetObject().PointToWorld(place);
            direction = GetObject().DirectionToWorld(direction);
        }
        const float speed = any(_speed) * scale;
        particles.push_back({place, direction * speed, 0, any(_life), any(_size) * scale, any(_turn),
                             any(_spin), _picture + int(Next(random) * float(_variants))});
        if (findWall && _softness > 0 && !_isLocal) FindWall(particles.back());
    }
}

void ParticleSystem::OnLateFrame() {
    const float step = Time::Delta();
    for (Particle& particle : particles) {
        particle.age += step;
        particle.velocity.y -= _gravity * step;
        particle.velocity *= std::max(1 - _drag * step, 0.0f);
        particle.place += particle.velocity * step;
        particle.turn += particle.spin * step;
    }
    std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.life; });
    if (!isEmitting) return SetEnabled(!particles.empty());
    time += step;
    due += _rate * step;
    Emit(int(due));
    due -= std::floor(due);
    if (time < _duration) return;
    if (_loops) {
        time -= _duration;
        Emit(_burst);
    } else {
        isEmitting = false;
    }
}

Box ParticleSystem::Bounds() const {
    Box box{GetObject().Position(), {0.1f, 0.1f, 0.1f}};
    for (const Particle& particle : particles)
        box.Include(_isLocal ? GetObject().PointToWorld(particle.place) : particle.place);
    const float reach = _size.to * GetObject().Scale().x * 2;
    box.halfSize += {reach, reach, reach};
    return box;
}

void ParticleSystem::AddPictures(const Camera& camera, FlatPictures& pictures) const {
    const Object& eye = camera.GetObject();
    const Object& facing = _lies ? GetObject() : eye;
    const Vector3 upward = facing.Up(), right = facing.Right(), forward = facing.Forward();
    const float part = 1 / float(std::max(_columns, 1));
    FlatPictures::Look look{SharedMaterial().OrNull()};
    look.glow = _glow;
    look.relief = _relief;
    look.surface = {GetObject().Position(), GetObject().Forward()};
    look.softness = _softness;
    if (_depth > 0 && !particles.empty()) {
        look.depth = _depth;
        for (const Particle& particle : particles) look.middle += particle.place / float(particles.size());
        look.radius = _size.to * GetObject().Scale().x / 2;
        for (const Particle& particle : particles)
            look.radius += Vector3::Distance(particle.place, look.middle) / float(particles.size());
    }
    for (const Particle& particle : particles) {
        const float age = particle.age / particle.life;
        const float half = particle.size / 2 * (_growth ? _growth(age) : 1);
        const Vector3 place = _isLocal ? GetObject().PointToWorld(particle.place) : particle.place;
        Vector3 up, across;
        if (_stretch > 0) {
            const Vector3 way =
                _isLocal ? GetObject().DirectionToWorld(particle.velocity) : particle.velocity;
            up = way.Normalized() * (half + way.Length() * _stretch / 2);
            // Thinner than two pixels to each side, a streak would break into dots.
            const Vector3 away = place - eye.Position();
            across = Vector3::Cross(up, away).Normalized() * std::max(half, away.Length() * 0.002f);
        } else {
            const Quaternion turn = Quaternion::AngleAxis(particle.turn, forward);
            up = turn * upward * half;
            across = turn * right * half;
        }
        look.wall = particle.wall;
        const int row = particle.picture / std::max(_columns, 1);
        look.area = {float(particle.picture - row * _columns) * part, 1 - float(row + 1) * part, part, part};
        Colour colour = _colours(age);
        // Who shoots at a wall beside them still sees it.
        if (_softness > 0 && _softness < 0.2f)
            colour.a *= Clamp01((Vector3::Distance(place, eye.Position()) - 0.35f) / (half * 3 + 0.2f));
        pictures.Add(look, place, across, up, colour);
    }
}

}  // namespace game
