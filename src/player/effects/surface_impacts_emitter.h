#pragma once

#include <map>

#include "engine/sound/sound_event.h"
#include "matchdata/surface_type.h"
#include "player/effects/simple_effects_emitter.h"
#include "weapons/weapon_id.h"

namespace game {

class SurfaceImpactParams;
enum class ViewMode : int32_t;

// Bullet impacts: what a bullet or a blade leaves where it meets the level: dust or sparks, a hole (decal),
// and a short sound.
class SurfaceImpactsEmitter : public SimpleEffectsEmitter<SurfaceImpactsEmitter, int> {
public:
    // Called after the WeaponManager's. What is wrong with the asset is logged; then there are no impacts in
    // this match.
    void Init();

    // Shows the impacts on all surfaces that one bullet or blow met, the first one first. The view mode is
    // that of the weapon, and teamEnemy what its sound controller says (GetTeammateValue).
    void Emit(WeaponId weapon, const std::vector<SurfaceHitMessage>& hits, ViewMode viewMode,
              float teamEnemy);
    // Shows dust or sparks, but neither hole nor sound, wherever the camera looks.
    void EmitParticles(const SurfaceHitMessage& hit, ViewMode viewMode);

private:
    // The sound of an impact, with the parameter that tells it the surface.
    struct ImpactSound {
        SoundEvent event;
        int surfaceType = 0;
        int teamEnemy = 0;
        // How far from the camera it is heard, in metres.
        float maxDistance = 0;

        ImpactSound() = default;
        ImpactSound(const std::string& path, float maxDistance);
    };

    // The kinds are the impact entries, by their places.
    std::vector<int> GetKeys() override;
    Ref<ParticleSystem> GetTemplate(const int& entry) override;
    bool MapSurfaces();
    bool Validate() const;
    void RegisterDecals();
    // The impact entry that serves a surface; -1 for none.
    int FindImpact(SurfaceType surface) const;
    void DrawDecal(int entry, const SurfaceHitMessage& hit);
    void PlaySound(WeaponId weapon, const SurfaceHitMessage& hit, float teamEnemy);

    Ref<SurfaceImpactParams> parameters;
    std::map<SurfaceType, int> impactIndexBySurface;
    // Where each entry's first hole stands at the drawer.
    std::vector<int> firstDecals;
    ImpactSound bulletImpactSound;
    ImpactSound knifeImpactSound;
    // The impact sounds of weapons that bring their own.
    std::map<WeaponId, ImpactSound> weaponImpactSounds;
};

}  // namespace game
