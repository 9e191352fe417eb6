/*
 * Passes four of the controller's life cycle calls on to Controller and gives the remaining ones
 * empty bodies.
 */
#include "player/network_controller.h"

namespace game {

// Does nothing and, unlike the three initialising and pooling calls below, hands nothing on to
// Controller.
void NetworkController::OnPreInitialize() {}
void NetworkController::OnInitialize(Team team) {
    Controller::OnInitialize(team);
}
void NetworkController::OnPostInitialize() {
    Controller::OnPostInitialize();
}
void NetworkController::OnReturnToPool() {
    Controller::OnReturnToPool();
}
void NetworkController::OnObjectInstantiated(const RoomMessageInfo& info) {
    Controller::OnObjectInstantiated(info);
}
void NetworkController::OnRoomStream(RoomStream&, const RoomMessageInfo&) {}
void NetworkController::OnRemoved() {}

REGISTER_CLASS(NetworkController);

}  // namespace game
