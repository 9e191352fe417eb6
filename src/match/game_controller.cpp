#include "match/game_controller.h"

#include "core/log/tagged_logger.h"
#include "core/rooms/photon_network_extension.h"
#include "engine/base/error.h"
#include "net/room_property_keys.h"
#include "room/room_client.h"

namespace game {

static const TaggedLogger logger = TaggedLogger::Create<GameController>();

void GameController::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_maxPlayers));
}

void GameController::OnCreate() {
    PhotonNetworkExtension::Listeners->Add(this);
}

void GameController::OnRemoved() {
    PhotonNetworkExtension::Listeners->Remove(this);
}

void GameController::CreateStateMachine() {
    stateMachine = std::make_unique<GameStateMachine>(CreateStateRouter(), Ref<IGameListener>(this));
    CreateStates(*stateMachine);
    stateMachine->Setup(*this);
}

void GameController::StartStateMachine() {
    if (stateRoutine) {
        logger.Error("StateMachine already started");
        return;
    }
    logger.Info("StartStateMachine");
    stateRoutine = StartRoutine(stateMachine->Run());
}

void GameController::StopStateMachine() {
    if (!stateRoutine) {
        logger.Error("StateMachine is not started");
        return;
    }
    logger.Info("StopStateMachine");
    StopRoutine(stateRoutine);
    stateRoutine = nullptr;
}

uint8_t GameController::GetCurrentStateId() const {
    if (const IGameState* state = GetCurrentState()) return state->GetId();
    throw InvalidOperationException("The match has not begun");
}

void GameController::OnRoomPropertiesChanged(const RoomTable& changes) {
    if (!changes.Has(RoomPropertyKeys::GameState) || RoomClient::Current().IsMaster()) return;
    logger.Info("State was changed, update state machine");
    if (stateRoutine) stateMachine->Update();
}

}  // namespace game
