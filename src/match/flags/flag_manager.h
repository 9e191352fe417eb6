#pragma once

#include <memory>

#include "core/rooms/overdue.h"
#include "core/rooms/scene_photon_behavior.h"
#include "core/world/team.h"
#include "match/flags/dropped_flag_pool.h"
#include "match/flags/flag_sound_emitter.h"
#include "match/flags/team_flag_state.h"
#include "room/room_calls.h"

namespace game {

class DroppedFlagController;
class FlagParameters;
class FlagSpawnPoint;
class PlayerFlagController;

// The flags of both teams. Each client watches its own player and asks for what they reach; everybody applies
// the same calls in the same order, looks at the flag's state again first, and so agrees.
//
// A flag that was dropped stays until an enemy picks it up or a teammate touches it, which brings it home.
// One's own flag at its base is where the enemy's is captured.
class FlagManager : public ScenePhotonBehavior<FlagManager>, public RoomCallTarget {
public:
    // Called with the flag's team, and the player who did it: nobody when they have left. Not called for what
    // was done before this client came into the room.
    Action<Team, const RoomPlayer&> FlagPickedHandler;
    Action<Team, const RoomPlayer&> FlagReturnedHandler;
    Action<Team, const RoomPlayer&> FlagCapturedHandler;

    // Puts both flags on their bases. Called by the master, when the fight begins.
    void InitSpawn();
    const TeamFlagState& GetFlagState(Team team) const { return Of(team).state; }
    bool IsPlayerWithFlag(const PlayerFlagController& player) const;

    const Ref<FlagParameters>& Parameters() const { return parameters; }
    DroppedFlagPool& FlagPool() const { return *flagPool; }
    FlagSoundEmitter& SoundEmitter() const { return *soundEmitter; }

    // --- for the players' objects ---

    // Takes the local player's part, while they live.
    void BindPlayer(const Ref<PlayerFlagController>& player) { boundPlayer = player; }
    // Forgets the player, unless another one was bound meanwhile.
    void UnbindPlayer(const Ref<PlayerFlagController>& player);
    // Lets go of a flag where its carrier is. Nothing if they don't carry it any more, or the match is over.
    void ThrowFlag(int playerId, Team flagTeam, Vector3 position);

    // --- hooks ---

    const RoomCalls& Calls() const override;
    void OnFrame() override;
    void OnReturnToPool() override;

protected:
    void OnInstantiate(const RoomList& data) override;

private:
    struct Flag {
        Ref<FlagSpawnPoint> spawnPoint;
        Ref<DroppedFlagController> dropped;
        TeamFlagState state;
        // When the flag came to its base last, in seconds of RoomClient::Time.
        double homeTime = 0;
        Overdue absence;
    };
    const Flag& Of(Team team) const { return team == Team::Ct ? ctFlag : trFlag; }
    Flag& Of(Team team) { return team == Team::Ct ? ctFlag : trFlag; }

    void MakeFlag(Team team);
    void SpawnFlag(Team team, double time);
    // Whether the object is a player who lives, so that somebody can hit them.
    static bool CanCarry(int playerId);
    // Lets a flag fall whose carrier has been missing for some seconds: whoever isn't there can't do it.
    void DropWhatNobodyCarries(Team team);
    // The least seconds that it takes to carry a flag from base to base.
    double ShortestRun() const;

    // --- what the local player reaches ---

    bool Reaches(Team flagTeam, float distance) const;
    bool CanPickupFlag() const;
    bool CanCaptureFlag() const;
    bool CanReturnFlag() const;
    // Each of these asks the room once, until the answer is there.
    void PickupFlag();
    void CaptureTheFlag();
    void ReturnFlag();

    // --- named calls of the room ---

    void InitSpawnViaServer(const RoomMessageInfo& info);
    void PickupFlagViaServer(Team team, int32_t playerId, Vector3 position, const RoomMessageInfo& info);
    void CaptureTheFlagViaServer(int32_t playerId, Team team, const RoomMessageInfo& info);
    void ReturnFlagViaServer(Team team, const RoomMessageInfo& info);
    void ThrowFlagViaServer(int32_t playerId, Team team, Vector3 position, const RoomMessageInfo& info);
    void ThrowFlagImmediatelyViaServer(int32_t playerId, Team team, Vector3 position,
                                       const RoomMessageInfo& info) {
        ThrowFlagViaServer(playerId, team, position, info);
    }

    Ref<FlagParameters> parameters;
    Flag trFlag;
    Flag ctFlag;
    Ref<PlayerFlagController> boundPlayer;
    bool isCapturing = false;
    bool isPickingUp = false;
    bool isReturning = false;
    std::unique_ptr<DroppedFlagPool> flagPool;
    std::unique_ptr<FlagSoundEmitter> soundEmitter;
};

}  // namespace game
