#pragma once

#include <memory>

#include "player/controller.h"
#include "player/replication/player_snapshot.h"
#include "room/room_client.h"

namespace game {

class CharacterPlayer;
class PlayerController;

// Sends the local player's snapshots to everybody, and hands those of others to their CharacterPlayer. The
// room's server may correct where a player is (server reconciliation); it learns from the stream which
// correction they have taken.
class NetworkController : public Player::Controller, public RoomStreamer {
public:
    // The number of the last state that the local player has sent; -1 before the first.
    int PacketId() const { return serial - 1; }
    // When the last state was written or read, in seconds of the room's clock.
    double ServerTime() const { return serverTime; }
    // Ignores the next ten corrections: the local player's clock has stood still.
    void ResetSerial() { acknowledgedCorrectionId += 10; }

    void OnPreInitialize() override;
    void OnInitialize(Team team) override;
    void OnPostInitialize() override;
    void OnReturnToPool() override;
    void OnObjectInstantiated(const RoomMessageInfo& info) override;
    void OnRoomStream(RoomStream& stream, const RoomMessageInfo& info) override;
    void OnRemoved() override;

private:
    void WriteState(RoomStream& stream);
    void ReadState(RoomStream& stream);
    void OnRoomEvent(const RoomEvent& event);

    Ref<CharacterPlayer> characterPlayer;
    Ref<PlayerController> playerController;
    // The snapshots that were received last.
    std::unique_ptr<PlayerSnapshot[]> snapshotRing;
    int ringIndex = -1;
    int acknowledgedCorrectionId = 0;
    int serial = 0;
    double serverTime = 0;
};

}  // namespace game
