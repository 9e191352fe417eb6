#include "player/replication/network_controller.h"

#include "core/world/component_extensions.h"
#include "engine/objects/loop.h"
#include "modes/level_definition.h"
#include "player/animation/mecanim_controller.h"
#include "player/movement/movement_controller.h"
#include "player/movement/movement_snapshot.h"
#include "player/player_controller.h"
#include "player/replication/character_player.h"
#include "player/replication/rollback_analytics.h"
#include "player/snapshot_settings.h"
#include "player/weapons/weaponry_snapshot.h"

namespace game {

static constexpr uint8_t correctionCode = 10;
// One more than the playback keeps, so that what is being read is never one of those.
static constexpr int ringLength = ObjectPlayer::BufferLength + 1;

void NetworkController::OnPreInitialize() {
    characterPlayer = GetRequiredComponent<CharacterPlayer>(*this);
    playerController = GetRequiredComponent<PlayerController>(*this);
    snapshotRing = std::make_unique<PlayerSnapshot[]>(ringLength);
    Controller::OnPreInitialize();
    characterPlayer->OnPreInitialize();
}

void NetworkController::OnObjectInstantiated(const RoomMessageInfo& info) {
    Controller::OnObjectInstantiated(info);
    acknowledgedCorrectionId = 0;
    serial = 0;
    if (IsMine()) {
        info.view->SetMode(RoomView::Mode::Off);
        *RollbackAnalytics::Last = nullptr;
    }
    characterPlayer->SetEnabled(!IsMine());
    RoomClient::Current().EventRaised.Add(this, &NetworkController::OnRoomEvent);
}

void NetworkController::OnInitialize(Team team) {
    Controller::OnInitialize(team);
    characterPlayer->OnInitialize();
}

void NetworkController::OnPostInitialize() {
    Controller::OnPostInitialize();
    if (IsMine()) PhotonView()->SetMode(RoomView::Mode::Unreliable);
}

void NetworkController::OnReturnToPool() {
    Controller::OnReturnToPool();
    characterPlayer->OnReturnToPool();
    RoomClient::Current().EventRaised.Remove(this, &NetworkController::OnRoomEvent);
}

void NetworkController::OnRemoved() {
    RoomClient::Current().EventRaised.Remove(this, &NetworkController::OnRoomEvent);
}

void NetworkController::OnRoomStream(RoomStream& stream, const RoomMessageInfo& info) {
    serverTime = info.Time();
    if (stream.IsWriting()) {
        WriteState(stream);
    } else {
        ReadState(stream);
    }
}

void NetworkController::WriteState(RoomStream& stream) {
    const PlayerSnapshot& state = playerController->GetSnapshot();
    // There is no way to say that somebody has nothing in hand, so others don't hear of it.
    if (!state.weaponry->CurrentWeaponSnapshot) return;
    RecordStream record;
    // Writing leaves it as it is.
    record(const_cast<PlayerSnapshot&>(state));
    stream.Write(acknowledgedCorrectionId);
    stream.Write(serial++);
    stream.Write(Time::Now());
    stream.WriteBytes(SnapshotSettings::Current->CompactSnapshots ? record.Bytes() : record.PaddedBytes());
}

void NetworkController::ReadState(RoomStream& stream) {
    const int acknowledged = stream.Read().As<int32_t>();
    const int newSerial = stream.Read().As<int32_t>();
    acknowledgedCorrectionId = acknowledged;
    serial = newSerial;
    // The sender's own time, which says nothing here.
    stream.Read();
    const std::span<const uint8_t> bytes = stream.ReadBytes();
    if (bytes.empty()) throw Exception("Bytes is empty");
    // When it doesn't parse, the next state is read into the same place.
    const int next = (ringIndex + 1) % ringLength;
    RecordStream state(bytes);
    state(snapshotRing[next]);
    if (!LevelDefinition::Reaches(snapshotRing[next].movement->position))
        throw FormatException("A player is out of the world");
    ringIndex = next;
    characterPlayer->AddSnapshot(snapshotRing[next]);
}

void NetworkController::OnRoomEvent(const RoomEvent& event) {
    if (event.code != correctionCode || !event.isFromHub || !event.content.Is<RoomList>()) return;
    const RoomList& values = event.content.As<RoomList>();
    const auto isInt = [&](size_t index) { return values[index].Is<int32_t>(); };
    if (values.size() < 4 || !isInt(0) || !isInt(1) || !isInt(3)) return;
    if (!values[2].IsNone() && !values[2].Is<RoomBytes>()) return;
    if (values[3].As<int32_t>() != PhotonViewId()) return;
    int reasonAndValue[2] = {0, 0};
    for (size_t i = 4; i < std::min<size_t>(values.size(), 6); ++i) {
        if (!isInt(i)) return;
        reasonAndValue[i - 4] = values[i].As<int32_t>();
    }
    const int id = values[0].As<int32_t>();
    if (id <= acknowledgedCorrectionId) return;
    acknowledgedCorrectionId = id;
    serial = values[1].As<int32_t>();
    *RollbackAnalytics::Last =
        std::make_shared<RollbackAnalytics::Entry>(reasonAndValue[0], reasonAndValue[1]);
    // A correction without a serial only wants to be acknowledged.
    if (serial == 0) return;
    PlayerSnapshot corrected;
    RecordStream state(values[2].As<RoomBytes>());
    state(corrected);
    playerController->MovementController()->SetSnapshot(*corrected.movement);
}

REGISTER_CLASS(NetworkController);

}  // namespace game
