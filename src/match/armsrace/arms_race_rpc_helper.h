#pragma once

#include "core/rooms/call_bound.h"
#include "core/rooms/scene_photon_behavior.h"
#include "room/room_calls.h"

namespace game {

// Moves players up and down the ladder. Each client speaks for its own player only; everybody applies it, and
// those who come later hear of it again.
class ArmsRaceRpcHelper : public ScenePhotonBehavior<ArmsRaceRpcHelper>, public RoomCallTarget {
public:
    // Takes the local player up by a rung. Two calls in a row count once if the first has not come back yet.
    void LevelUp();
    void LevelDown();

    // Called after a player's level has changed, with whether that is new, or was before this client came.
    Action<const RoomPlayer&, bool> OnLevelUp;
    Action<const RoomPlayer&, bool> OnLevelDown;

    const RoomCalls& Calls() const override;

    void OnReturnToPool() override;

private:
    void LevelUpViaServer(int32_t level, const RoomMessageInfo& info);
    void LevelDownViaServer(int32_t level, const RoomMessageInfo& info);
    using LevelChange = void (*)(const RoomPlayer& player, double time, int level);
    void Apply(int level, const RoomMessageInfo& info, LevelChange change,
               const Action<const RoomPlayer&, bool>& handler) const;

    // Bounds the climbs of a player: each takes a kill with another weapon.
    CallBound climbs{6};
};

}  // namespace game
