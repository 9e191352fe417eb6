#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "core/rooms/scene_photon_behavior.h"
#include "player/hits/hit_listener.h"
#include "player/occlusion/occlusion_listener.h"
#include "player/player_listener.h"
#include "player/radar/radar_drawers.h"
#include "player/radar/radar_state.h"
#include "room/room_calls.h"

namespace game {

class PlayerOcclusionController;
class WeaponDropController;
struct WeaponDropMessage;
struct WeaponTakeMessage;

// The radar (minimap) of a match: what the players have in sight, enemies and whatever lies about that the
// mode draws. Each client tells everybody what comes into its own player's view and goes out of it; each
// keeps all reports, and shows those of one team.
//
// One for the room, made anew with each round.
class RadarManager : public ScenePhotonBehavior<RadarManager>,
                     public RoomCallTarget,
                     public IOcclusionListener,
                     public IHitListener,
                     public IPlayerListener {
public:
    // --- what the mode shows; once a match, before such things appear ---

    // DuplicateKeyException for a second one of a kind.
    void AddDrawer(const std::shared_ptr<IRadarWeaponDrawer>& drawer);
    void AddDrawer(const std::shared_ptr<IRadarObjectDrawer>& drawer);
    const std::map<WeaponId, std::shared_ptr<IRadarWeaponDrawer>>& Drawers() const { return drawers; }
    const std::map<std::string, std::shared_ptr<IRadarObjectDrawer>>& ObjectDrawers() const {
        return objectDrawers;
    }

    // --- for the radar ---

    // Follows a player, whose team's radar is shown; nobody for none.
    void SetPlayerController(const Ref<PlayerController>& player);
    // Called once a frame while somebody is followed. Deaths and last positions are forgotten after so many
    // seconds.
    RadarState GetState(float timeout);

    void OnCreate() override;
    void OnReturnToPool() override;
    void OnRemoved() override;
    const RoomCalls& Calls() const override;
    void OnPlayerLeft(const RoomPlayer& player) override;
    void OnOcclusionBecameVisible(ObjectOccludee& occludee) override { Report(occludee, true); }
    void OnOcclusionBecameInvisible(ObjectOccludee& occludee) override { Report(occludee, false); }
    void OnHitEvent(const HitEventArgs& hit) override;
    void OnSuicideEvent(const RoomPlayer& player) override;
    void OnPlayerDestroyed(const Ref<PlayerController>& player) override;
    void OnRemotePlayerDestroyed(const Ref<PlayerController>& player) override { OnPlayerDestroyed(player); }

protected:
    void OnInstantiate(const RoomList& data) override;

private:
    template <class T>
    using Reports = std::map<RoomPlayer, std::set<T>>;

    // Named calls of the room.
    void EnemySpottedViaServer(const RoomPlayer& player, const RoomMessageInfo& info);
    void EnemyLostViaServer(const RoomPlayer& player, const RoomMessageInfo& info);
    void WeaponSpottedViaServer(int32_t dropId, WeaponId weapon, Vector3 position,
                                const RoomMessageInfo& info);
    void WeaponLostViaServer(int32_t dropId, const RoomMessageInfo& info);
    void ObjectSpottedViaServer(const std::string& name, const RoomMessageInfo& info);
    void ObjectLostViaServer(const std::string& name, const RoomMessageInfo& info);

    void Report(ObjectOccludee& occludee, bool visible);

    void HandleWeaponDrop(const Ref<WeaponDropController>& weapon, const WeaponDropMessage& message);
    void HandleWeaponTake(const WeaponTakeMessage& take, const WeaponDropMessage& message);
    void HandleWeaponsClear();
    void HandleOccludeeRegistered(ObjectOccludee& occludee);
    void HandleOccludeeUnregistered(ObjectOccludee& occludee);
    void Subscribe(bool on);

    // Forgets which enemies a player has in sight, and who has them in sight.
    void ForgetEnemy(const RoomPlayer& player);
    // Forgets all of a player but the place of their death.
    void ForgetAll(const RoomPlayer& player);
    std::optional<RadarState::PlayerInfo> CreatePlayerInfo(const RoomPlayer& player, double time,
                                                           bool requireVisible) const;
    std::vector<RoomPlayer> CollectTeammates() const;
    std::set<RoomPlayer> CollectEnemies();
    std::vector<RadarState::WeaponInfo> CollectWeapons() const;
    std::vector<RadarState::ObjectInfo> CollectObjects() const;

    // The reports, by who made them.
    Reports<RoomPlayer> spottedEnemies;
    Reports<int32_t> spottedWeapons;
    Reports<std::string> spottedObjects;

    RadarState::PlayerInfos diedPlayers;
    RadarState::PlayerInfos lastPositions;
    // Where the enemies were that were in sight at the last GetState.
    RadarState::PlayerInfos spottedPositions;

    // The objects that the mode draws on the radar.
    std::map<int32_t, Ref<WeaponDropController>> droppedWeapons;
    std::vector<Ref<ObjectOccludee>> radarObjects;
    std::map<WeaponId, std::shared_ptr<IRadarWeaponDrawer>> drawers;
    std::map<std::string, std::shared_ptr<IRadarObjectDrawer>> objectDrawers;
    Ref<PlayerController> playerController;
};

}  // namespace game
