#pragma once

#include <span>

#include "core/rooms/call_bound.h"
#include "core/rooms/scene_photon_behavior.h"
#include "engine/base/event.h"
#include "matchdata/reward_message.h"
#include "room/room_calls.h"

namespace game {

// The clock of a match's states, a round trip through the room's server that a state can wait for, and the
// way of rewards to everybody.
//
//     void PlayingState::Enter() { ... GameRpcHelper::Instance()->ClearRpc(); }
//     bool PlayingState::IsFinished() {
//         return TimedMatchState::IsFinished() && GameRpcHelper::Instance()->ServerCallback();
//     }
class GameRpcHelper : public ScenePhotonBehavior<GameRpcHelper>, public RoomCallTarget {
public:
    // Seconds since the present timed state began, on every client the same. Below 0 when that lies ahead of
    // this client's clock. InvalidOperationException when no such state was entered yet.
    static double GetTimePassed();
    // The seconds since the state began at another time of the room's clock.
    static double GetTimePassed(double time);
    // What is left of so many seconds, never below 0.
    static double GetTimeLeft(double duration);

    // Whether all that was sent before the first of these calls has reached the server. The first one asks;
    // it asks again when no answer came, as after a lost connection.
    bool ServerCallback();
    // Forgets the question: the next call begins anew. An answer that is still on its way counts for it.
    void ClearRpc();
    // Whether it was asked, and not answered yet.
    bool IsRpcLocked() const { return isLocked; }
    bool IsRpcResult() const { return hasResult; }

    // Tells a reward to everybody, this client included.
    void OnReward(const RewardMessage& message);
    // Called with each reward and its sender: any client can send one, so it is for the handler to see whose
    // it is. Without a handler rewards are dropped.
    Action<const RewardMessage&, const RoomPlayer&> OnRewardHandler;

    const RoomCalls& Calls() const override;
    void OnReturnToPool() override;

private:
    void CallbackViaServer(const RoomMessageInfo& info);
    void OnRewardViaServer(const RoomBytes& data, const RoomMessageInfo& info);

    bool isLocked = false;
    bool hasResult = false;
    // When it asked last, in unscaled engine time.
    float askedAt = 0;
    // Nobody gets more: the list of all rewards has room for those of ten players.
    CallBound rewards{10};
};

}  // namespace game
