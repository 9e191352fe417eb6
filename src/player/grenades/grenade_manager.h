#pragma once

#include <map>
#include <memory>
#include <vector>

#include "core/rooms/call_bound.h"
#include "core/rooms/scene_photon_behavior.h"
#include "inventory/inventory_item_id.h"
#include "room/room_calls.h"
#include "weapons/grenade_parameters.h"

namespace game {

class DroppedGrenadeController;
class GrenadePool;
struct GrenadeThrowMessage;
class PlayerController;

// All grenades in the air. A throw goes to the room; every client launches it as it comes back and counts the
// same numbers. Each lets it fly by itself, and the first that reports a detonation decides for all where it
// was. What the blast does to a player, their own client finds out.
//
// One for the room, only in modes with grenades: after the WeaponManager, the PlayerManager, the canvas of
// the match and the MarkerControls.
class GrenadeManager : public ScenePhotonBehavior<GrenadeManager>, public RoomCallTarget {
public:
    GrenadeManager();
    ~GrenadeManager() override;

    // Ends when the manager is there, for those of these weapons that are grenades.
    static Routine Instantiate(const std::vector<Ref<WeaponParameters>>& weapons);

    // The local player throws a grenade. Metres and seconds; the direction may have any length.
    void ThrowGrenade(WeaponId weaponId, Vector3 position, Vector3 direction, float throwerSpeed,
                      ThrowType throwType, InventoryItemId skinId);

    // A grenade that flies or lies there.
    struct Flight {
        Ref<DroppedGrenadeController> grenade;
        // When it was thrown, in seconds of RoomClient::Time.
        double thrownAt = 0;
        // This client has told that it went off, and waits for the answer.
        bool isReported = false;
    };
    const std::map<int, Flight>& ActiveGrenades() const { return activeGrenades; }

    const RoomCalls& Calls() const override;
    void OnFrame() override;
    void OnReturnToPool() override;
    void OnRemoved() override;

protected:
    void OnInstantiate(const RoomList& data) override;

private:
    void BindPlayer(const Ref<PlayerController>& player);
    void UnbindPlayer(const Ref<PlayerController>& player);

    void ThrowGrenadeViaServer(const RoomBytes& data, const RoomMessageInfo& info);
    void DetonateViaServer(const RoomBytes& data, const RoomMessageInfo& info);

    void ReportDetonations();
    void DetonateGrenade(DroppedGrenadeController& grenade, Vector3 position, double detonationTime);
    // Hurts the local player by a blast. False when it didn't reach them.
    bool ApplyGrenadeDamage(const DroppedGrenadeController& grenade, Vector3 position);
    void ReturnSpent();

    std::unique_ptr<GrenadePool> pool;
    std::map<int, Flight> activeGrenades;
    int nextGrenadeId = 0;
    // While they exist.
    Ref<PlayerController> localPlayer;
    // Bounds the throws of a player. Whoever has snowballs without end throws one each second.
    CallBound throws{16};
    // A grenade that has gone off and is still to be seen.
    struct Spent {
        Ref<DroppedGrenadeController> grenade;
        float until;
    };
    std::vector<Spent> spentGrenades;
};

}  // namespace game
