#pragma once

#include <deque>
#include <map>
#include <optional>
#include <vector>

#include "core/singleton.h"
#include "engine/physics/contact.h"
#include "player/effects/decals_drawer.h"
#include "weapons/weapon_id.h"

namespace game {

class GrenadeEffectParameters;
class GrenadeManagerSettings;
class GrenadeParameters;
class ParticleSystem;

// Decals of explosions on the level.
class GrenadeDecalsDrawer : public DecalsDrawer<GrenadeDecalsDrawer> {};

// Explosions: what a detonation leaves in the world, fire, smoke or snow, and a mark on the ground.
class GrenadeParticlesEmitter : public LazySingleton<GrenadeParticlesEmitter> {
public:
    // Called once, for all grenades of the match.
    void Init(const std::vector<Ref<GrenadeParameters>>& grenades, const GrenadeManagerSettings& settings);
    // Shows a detonation. The time is that of RoomClient::Time. One that is long over leaves its mark and
    // nothing else. KeyNotFoundException for a kind that isn't in the match.
    void Emit(WeaponId weaponId, Vector3 position, const std::optional<Contact>& contact,
              double detonationTime);
    // Ends all explosions; the marks stay.
    void ReturnToPoolAll();

    void OnFrame() override;

private:
    struct Playing {
        Ref<ParticleSystem> particles;
        // When it ends, on the clock of the frames.
        float end;
    };
    struct Kind {
        Ref<GrenadeEffectParameters> parameters;
        int firstDecal = 0;
        // The longest free, and the longest playing, stand first.
        std::deque<Ref<ParticleSystem>> free;
        std::deque<Playing> playing;
    };
    void CreateInstance(Kind& kind);
    void ReturnOldest(Kind& kind);
    void EmitParticles(Kind& kind, Vector3 position, const std::optional<Contact>& contact, float seconds);
    void EmitDecal(const Kind& kind, Vector3 position, const std::optional<Contact>& contact);

    std::map<WeaponId, Kind> kinds;
};

}  // namespace game
