#pragma once

#include "engine/objects/component.h"
#include "room/room_callbacks.h"
#include "room/room_calls.h"
#include "room/room_view.h"

namespace game {

// The base of all networked components.
class PhotonBehavior : public Component, public RoomListener {
public:
    // The view on the same object; missing when there is none.
    Ref<RoomView> PhotonView() const { return Find<RoomView>(); }

    // Calls one of this component's Calls() on all clients, this one included; a buffered one also on those
    // that join later.
    template <class T, class... Params, class... Args>
    void CallAll(void (T::*operation)(Params...), const Args&... arguments) {
        const RoomCallTarget& target = *static_cast<T*>(this);
        const RoomCalls::Entry& call = target.Calls().Get(RoomCalls::Operation(operation));
        const RoomList values = RoomCalls::Arguments(operation, arguments...);
        call.isBuffered ? PhotonView()->CallBuffered(call.name, values)
                        : PhotonView()->Call(call.name, values);
    }

    // Whether the local player sent the message. False when its sender has left.
    static bool IsLocalMessage(const RoomMessageInfo& info) { return info.sender && info.sender.IsLocal(); }
    // The number of the player to whom a view id belongs.
    static int ToOwnerId(int viewId) { return RoomView::OwnerOf(viewId); }
    // Whether the owner of a view sent the message. For ids that stand inside of records; see RoomSender for
    // all others.
    static bool IsOwnersMessage(int viewId, const RoomMessageInfo& info) {
        return viewId > 0 && info.senderNumber == ToOwnerId(viewId);
    }
    // Warns that a call doesn't count, once of each player: Refuse(info, "climbs too fast"). For what honest
    // players never send.
    static void Refuse(const RoomMessageInfo& info, std::string_view why);
};

}  // namespace game
