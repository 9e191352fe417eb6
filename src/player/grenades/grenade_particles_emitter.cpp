#include "player/grenades/grenade_particles_emitter.h"

#include "engine/maths/random.h"
#include "engine/objects/loop.h"
#include "engine/physics/physics.h"
#include "engine/render/particle_system.h"
#include "player/grenades/grenade_effect_parameters.h"
#include "player/grenades/grenade_manager_settings.h"
#include "player/weapons/weapon_asset_names.h"
#include "room/room_client.h"
#include "weapons/grenade_parameters.h"

namespace game {

// How many explosions of each kind are seen at a time: one for every player. With more of them the oldest
// ones end.
static constexpr size_t MostPlaying = 12;

// A cloud's parts are so wide, in metres, that they reach walls from there.
static constexpr float WidthOfSmoke = 2.5f;

// ParticleSystem::WallFinder.
static std::optional<FlatPictures::Plane> FindWall(Vector3 from, Vector3 to) {
    constexpr int mask = Layers::MaskOf(Layers::Bullet);
    std::optional<RayHit> nearest = Physics::CastLine(from, to, mask);
    if (!nearest) {
        for (int angle = 0; angle < 360; angle += 60) {
            const Vector3 way = Quaternion::Euler(0, float(angle), 0) * Vector3::Forward;
            const float reach = nearest ? nearest->distance : WidthOfSmoke;
            if (const std::optional<RayHit> hit = Physics::CastRay(to, way, reach, mask)) nearest = hit;
        }
    }
    if (!nearest) return {};
    return FlatPictures::Plane{nearest->point, nearest->normal};
}

void GrenadeParticlesEmitter::Init(const std::vector<Ref<GrenadeParameters>>& grenades,
                                   const GrenadeManagerSettings& settings) {
    GrenadeDecalsDrawer& decals = *GrenadeDecalsDrawer::Instance();
    decals.Init(settings.DecalsParameters());
    for (const Ref<GrenadeParameters>& grenade : grenades) {
        Kind& kind = kinds[grenade->Id()];
        kind.parameters = WeaponAssetNames::LoadEffect<GrenadeEffectParameters>(grenade->Id());
        kind.firstDecal = decals.Register(kind.parameters->Decals());
        for (int i = 0; i < kind.parameters->ParticlesPoolSize(); ++i) CreateInstance(kind);
    }
}

void GrenadeParticlesEmitter::CreateInstance(Kind& kind) {
    const Ref<ParticleSystem> instance =
        kind.parameters->Particles()->GetObject().Clone(Ref<Object>(&GetObject()))->Find<ParticleSystem>();
    instance->Stop();
    kind.free.push_back(instance);
}

void GrenadeParticlesEmitter::Emit(WeaponId weaponId, Vector3 position, const std::optional<Contact>& contact,
                                   double detonationTime) {
    const auto found = kinds.find(weaponId);
    if (found == kinds.end()) throw KeyNotFoundException(ToText(weaponId));
    Kind& kind = found->second;
    // Whoever comes later sees it end with the others.
    const double timeLeft =
        kind.parameters->ParticleDuration() - (RoomClient::Current().Time() - detonationTime);
    if (timeLeft >= 0) EmitParticles(kind, position, contact, float(timeLeft));
    if (!kind.parameters->Decals().empty()) EmitDecal(kind, position, contact);
}

void GrenadeParticlesEmitter::EmitParticles(Kind& kind, Vector3 position,
                                            const std::optional<Contact>& contact, float seconds) {
    if (kind.playing.size() >= MostPlaying) ReturnOldest(kind);
    if (kind.free.empty()) CreateInstance(kind);
    const Ref<ParticleSystem> particles = kind.free.front();
    kind.free.pop_front();
    kind.playing.push_back({particles, Time::Now() + seconds});
    Object& object = particles->GetObject();
    object.SetPosition(position);
    if (contact && kind.parameters->ParticleAdaptiveRotation())
        object.SetRotation(Quaternion::LookRotation(contact->points.front().normal));
    // Only what stays is looked at for so long that it matters.
    if (kind.parameters->SmokeEffect().Enabled()) particles->SetWalls(&FindWall);
    particles->Play();
}

void GrenadeParticlesEmitter::EmitDecal(const Kind& kind, Vector3 position,
                                        const std::optional<Contact>& contact) {
    const Vector3 away = contact ? contact->points.front().normal : Vector3::Up;
    const std::optional<RayHit> surface = Physics::CastRay(
        position, -away, kind.parameters->DecalCastDistance(), Layers::MaskOf(Layers::Decal));
    if (!surface) return;
    // Above what is painted on the ground.
    constexpr float paint = 0.012f;
    GrenadeDecalsDrawer::Instance()->DrawDecal(
        surface->point + away * paint, contact ? surface->normal : Vector3::Up, kind.parameters->DecalSize(),
        kind.firstDecal + Random::Range(0, int(kind.parameters->Decals().size())));
}

void GrenadeParticlesEmitter::OnFrame() {
    for (auto& [id, kind] : kinds) {
        while (!kind.playing.empty() && Time::Now() >= kind.playing.front().end) ReturnOldest(kind);
    }
}

void GrenadeParticlesEmitter::ReturnToPoolAll() {
    for (auto& [id, kind] : kinds) {
        while (!kind.playing.empty()) ReturnOldest(kind);
    }
}

void GrenadeParticlesEmitter::ReturnOldest(Kind& kind) {
    // What is in the air lives on.
    kind.playing.front().particles->Stop();
    kind.free.push_back(kind.playing.front().particles);
    kind.playing.pop_front();
}

}  // namespace game
