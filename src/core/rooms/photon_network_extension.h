#pragma once

#include <vector>

#include "engine/base/client.h"
#include "room/room_callbacks.h"

namespace game {

// All listeners who hear every callback of the room service, each at most once. Whoever joins has to leave
// again.
class RoomListenerSet {
public:
    RoomListenerSet();
    void Add(RoomListener* listener);
    void Remove(RoomListener* listener);

private:
    friend class PhotonNetworkExtension;
    std::vector<Ref<RoomListener>> listeners;
};

// Hands the callbacks of the room service to all listeners:
//
//     PhotonNetworkExtension::Listeners->Add(this);
class PhotonNetworkExtension {
public:
    static inline ClientLocal<RoomListenerSet> Listeners;

    // Calls the matching operation of every listener that is in the set now. What one throws is logged.
    static void Deliver(RoomCallback callback, const RoomArguments& arguments);
};

}  // namespace game
