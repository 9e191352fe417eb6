#include "matchdata/game_rpc_helper.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/loop.h"
#include "matchdata/room_properties_extensions.h"

namespace game {

// Seconds after which the server is asked again.
static constexpr float answerTimeout = 5;
// Seconds after which the room's clock begins anew: it counts milliseconds in 32 bits.
static constexpr double clockPeriod = 4294967.296;

double GameRpcHelper::GetTimePassed() {
    return GetTimePassed(RoomClient::Current().Time());
}

double GameRpcHelper::GetTimePassed(double time) {
    const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
    if (!room) throw InvalidOperationException("There is no room");
    return std::remainder(time - RoomPropertiesExtensions::GetTime(*room), clockPeriod);
}

double GameRpcHelper::GetTimeLeft(double duration) {
    return std::max(duration - GetTimePassed(), 0.0);
}

bool GameRpcHelper::ServerCallback() {
    if (hasResult) return true;
    if (!isLocked || Time::UnscaledNow() - askedAt >= answerTimeout) {
        isLocked = true;
        askedAt = Time::UnscaledNow();
        CallAll(&GameRpcHelper::CallbackViaServer);
    }
    return false;
}

void GameRpcHelper::ClearRpc() {
    isLocked = false;
    hasResult = false;
}

void GameRpcHelper::OnReward(const RewardMessage& message) {
    CallAll(&GameRpcHelper::OnRewardViaServer, WriteRecord(message));
}

const RoomCalls& GameRpcHelper::Calls() const {
    static const RoomCalls calls{
        {"CallbackViaServer", &GameRpcHelper::CallbackViaServer, RoomSender::Anybody},
        {"OnRewardViaServer", &GameRpcHelper::OnRewardViaServer, RoomSender::Anybody},
    };
    return calls;
}

void GameRpcHelper::CallbackViaServer(const RoomMessageInfo& info) {
    if (!IsLocalMessage(info)) return;
    isLocked = false;
    hasResult = true;
}

void GameRpcHelper::OnRewardViaServer(const RoomBytes& data, const RoomMessageInfo& info) {
    if (info.sender && rewards.Count(info)) OnRewardHandler(ReadRecord<RewardMessage>(data), info.sender);
}

void GameRpcHelper::OnReturnToPool() {
    ScenePhotonBehavior::OnReturnToPool();
    ClearRpc();
    rewards.Clear();
}

}  // namespace game
