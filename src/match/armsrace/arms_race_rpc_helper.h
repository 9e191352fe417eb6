#pragma once

#include "core/rooms/call_bound.h"
#include "core/rooms/scene_photon_behavior.h"
#include "room/room_calls.h"

namespace game {

// Moves players up and down the ladder. Each client speaks for its own player only; everybody applies it, and
// those who come later hear of it again.
class ArmsRaceRpcHelper : public ScenePhotonBehavior<ArmsRaceRpcHelper>, public RoomCallTarget {
public:
    // By one, for the local player. Two in a row count once if the first has not come back yet.
    void LevelUp();
    void LevelDown();

    // After a player's level has changed; and whether that is new, or was before this client came.
    Action<const RoomPlayer&, bool> OnLevelUp;
    Action<const RoomPlayer&, bool> OnLevelDown;

    const RoomCalls& Calls() const override;

    void OnReturnToPool() override;

private:
    void LevelUpViaServer(int32_t level, const RoomMessageInfo& info);
    void LevelDownViaServer(int32_t level, const RoomMessageInfo& info);
    void Apply(int level, const RoomMessageInfo& info, const Action<const RoomPlayer&, bool>& handler) const;

    // Each takes a kill with another weapon.
    CallBound climbs{6};
};

}  // namespace game
