#include "core/rooms/photon_behavior.h"

#include "room/room_client.h"
#include "room/room_objects.h"

namespace game {

void PhotonBehavior::Refuse(const RoomMessageInfo& info, std::string_view why) {
    RoomClient::Current().Objects().TellRefusal(info.senderNumber, why);
}

}  // namespace game
