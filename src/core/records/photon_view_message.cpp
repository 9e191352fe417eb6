#include "core/records/photon_view_message.h"

#include "room/room_client.h"

namespace game {

bool PhotonViewMessage::IsLocal() const {
    return id == RoomClient::Current().LocalPlayer().Number();
}

std::string PhotonViewMessage::ToString() const {
    return "Id: " + std::to_string(id) + ", ViewId: " + std::to_string(viewId);
}

}  // namespace game
