#include "player/effects/surface_impacts_emitter.h"

#include <numeric>

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "core/world/main_camera.h"
#include "engine/maths/random.h"
#include "matchdata/sound_parameter_names.h"
#include "player/effects/decals_drawer.h"
#include "player/effects/surface_impact_params.h"
#include "player/occlusion/occlusion_control.h"
#include "player/view_mode.h"
#include "player/weapons/weapon_manager.h"
#include "player/weapons/weapon_sound_parameters.h"

namespace game {

namespace {

// What impact sounds call a surface. The events of bullets know more surfaces than those of blades.
struct SurfaceSound {
    int bullet;
    int blade;
};

SurfaceSound SoundOf(SurfaceType surface) {
    switch (surface) {
        case SurfaceType::Plaster:
        case SurfaceType::Tile:
        case SurfaceType::Concrete:
        case SurfaceType::Brick:
            return {0, 0};
        case SurfaceType::Wood:
        case SurfaceType::ThinWood:
            return {2, 2};
        case SurfaceType::ThinMetal:
            return {3, 3};
        case SurfaceType::Glass:
            return {5, 0};
        case SurfaceType::MetalGrate:
        case SurfaceType::Metal:
        case SurfaceType::SolidMetal:
            return {6, 3};
        default:
            return {1, 0};
    }
}

}  // namespace

SurfaceImpactsEmitter::ImpactSound::ImpactSound(const std::string& path, float maxDistance)
    : event(SoundEventUtil::Find(path)),
      surfaceType(event.ParameterIndex(SoundParameterNames::SurfaceType)),
      teamEnemy(event.ParameterIndex(SoundParameterNames::TeamEnemy)),
      maxDistance(maxDistance) {}

void SurfaceImpactsEmitter::Init() {
    parameters = ResourceLoader::Load<SurfaceImpactParams>(ResourcePaths::SurfaceImpactParamsPath);
    BulletImpactsDecalsDrawer::Instance()->Init(parameters->DecalsParameters());
    if (parameters->BulletImpactParams().empty())
        throw Exception(std::string(ResourcePaths::SurfaceImpactParamsPath) + " invalid");
    if (!MapSurfaces() || !Validate()) return;
    AbstractEffectsEmitter::Init(parameters->EffectDetails());
    RegisterDecals();
    bulletImpactSound = ImpactSound(parameters->BulletImpactSoundEvent(), 8);
    knifeImpactSound = ImpactSound(parameters->KnifeImpactSoundEvent(), 12);
    if (!WeaponManager::Instance()->IsReady()) return;
    for (const auto& [weapon, sounds] : WeaponManager::Instance()->GetCustomImpactSoundParameters())
        weaponImpactSounds[weapon] = ImpactSound(sounds->ImpactSound(), sounds->ImpactSoundDistance());
}

bool SurfaceImpactsEmitter::MapSurfaces() {
    const std::vector<BulletImpactParam>& entries = parameters->BulletImpactParams();
    for (size_t i = 0; i < entries.size(); ++i) {
        if (entries[i].SurfaceTypes().empty()) {
            log.Error("SurfaceTypes not set for $" + std::to_string(i));
            return false;
        }
        for (const SurfaceType surface : entries[i].SurfaceTypes()) {
            if (impactIndexBySurface.emplace(surface, int(i)).second) continue;
            log.Error(ToText(surface) + " already defined");
            return false;
        }
    }
    return true;
}

bool SurfaceImpactsEmitter::Validate() const {
    bool isValid = true;
    for (const EnumName& name : EnumNamesOf(SurfaceType())) {
        const SurfaceType surface = SurfaceType(name.value);
        if (surface == SurfaceType::Unknown || surface == SurfaceType::Character) continue;
        const int entry = FindImpact(surface);
        if (entry >= 0 && parameters->BulletImpactParams()[entry].Particles()) continue;
        isValid = false;
        log.Error(entry < 0 ? "SurfaceImpact not found for SurfaceType " + ToText(surface)
                            : "SurfaceImpact.Particles for SurfaceType " + ToText(surface) + " is null");
    }
    if (parameters->KnifeHitParams()) return isValid;
    log.Error("Knife params not set");
    return false;
}

std::vector<int> SurfaceImpactsEmitter::GetKeys() {
    std::vector<int> entries(parameters->BulletImpactParams().size());
    std::iota(entries.begin(), entries.end(), 0);
    return entries;
}

Ref<ParticleSystem> SurfaceImpactsEmitter::GetTemplate(const int& entry) {
    return parameters->BulletImpactParams()[size_t(entry)].Particles();
}

void SurfaceImpactsEmitter::RegisterDecals() {
    for (const BulletImpactParam& entry : parameters->BulletImpactParams())
        firstDecals.push_back(BulletImpactsDecalsDrawer::Instance()->Register(entry.Decals()));
}

int SurfaceImpactsEmitter::FindImpact(SurfaceType surface) const {
    const auto found = impactIndexBySurface.find(surface);
    return found == impactIndexBySurface.end() ? -1 : found->second;
}

void SurfaceImpactsEmitter::Emit(WeaponId weapon, const std::vector<SurfaceHitMessage>& hits,
                                 ViewMode viewMode, float teamEnemy) {
    if (PoolSize() == 0) return;
    const bool isFps = viewMode == ViewMode::FPS;
    for (const SurfaceHitMessage& hit : hits) {
        const int entry = FindImpact(hit.surfaceType);
        if (entry < 0) continue;
        // The player's own bullets make dust and noise where they go in first, and holes all the way. Of
        // others only what can be seen counts; holes behind one's back are there when one turns round.
        bool isShown = &hit == &hits.front();
        bool isHeard = isShown;
        if (!isFps) {
            const OcclusionControl& sight = *OcclusionControl::Instance();
            isHeard = sight.CheckVisibilityByRaycasting(hit.point);
            isShown = isHeard && sight.CheckVisibilityByFrustumPlane(hit.point);
        }
        if (isShown) EmitParticles(hit, viewMode);
        if ((isFps || isHeard) && hit.surfaceType != SurfaceType::MetalGrate &&
            !WeaponIdExtensions::IsKnife(weapon)) {
            DrawDecal(entry, hit);
        }
        if (isHeard) PlaySound(weapon, hit, teamEnemy);
    }
}

void SurfaceImpactsEmitter::EmitParticles(const SurfaceHitMessage& hit, ViewMode viewMode) {
    SimpleEffectsEmitter::Emit(FindImpact(hit.surfaceType), hit.point, hit.normal, viewMode == ViewMode::FPS);
}

void SurfaceImpactsEmitter::DrawDecal(int entry, const SurfaceHitMessage& hit) {
    const BulletImpactParam& impact = parameters->BulletImpactParams()[entry];
    if (impact.Decals().empty()) return;
    const int sprite = firstDecals[entry] + Random::Range(0, int(impact.Decals().size()));
    BulletImpactsDecalsDrawer::Instance()->DrawDecal(hit.point, hit.normal, impact.Size(), sprite);
}

void SurfaceImpactsEmitter::PlaySound(WeaponId weapon, const SurfaceHitMessage& hit, float teamEnemy) {
    const auto own = weaponImpactSounds.find(weapon);
    const bool isBullet = own == weaponImpactSounds.end() && !WeaponIdExtensions::IsKnife(weapon);
    const ImpactSound& sound = own != weaponImpactSounds.end() ? own->second
                               : isBullet                      ? bulletImpactSound
                                                               : knifeImpactSound;
    if (Vector3::Distance(hit.point, MainCamera::Instance()->Transform().Position()) > sound.maxDistance)
        return;
    const SurfaceSound surface = SoundOf(hit.surfaceType);
    sound.event.PlayOnceAt({hit.point},
                           {{sound.surfaceType, float(isBullet ? surface.bullet : surface.blade)},
                            {sound.teamEnemy, teamEnemy}});
}

}  // namespace game
