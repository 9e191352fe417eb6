#pragma once

#include "engine/objects/component.h"
#include "room/room_callbacks.h"
#include "room/room_calls.h"
#include "room/room_view.h"

namespace game {

// The base of all networked components.
class PhotonBehavior : public Component, public RoomListener {
public:
    // On the same object; missing when there is none.
    Ref<RoomView> PhotonView() const { return Find<RoomView>(); }

    // Calls an operation of this component on all clients; buffered, also on those that join later.
    template <class T, class... Params, class... Args>
    void CallAll(void (T::*operation)(Params...), const Args&... arguments) {
        PhotonView()->Call(static_cast<T*>(this)->Calls().NameOf(operation),
                           RoomCalls::Arguments(operation, arguments...));
    }
    template <class T, class... Params, class... Args>
    void CallAllBuffered(void (T::*operation)(Params...), const Args&... arguments) {
        PhotonView()->CallBuffered(static_cast<T*>(this)->Calls().NameOf(operation),
                                   RoomCalls::Arguments(operation, arguments...));
    }

    // The local player sent it. False when its sender has left.
    static bool IsLocalMessage(const RoomMessageInfo& info) { return info.sender && info.sender.IsLocal(); }
    // The number of the player to whom a view id belongs.
    static int ToOwnerId(int viewId) { return viewId / 1000; }
    // Nobody acts for another player's object. Old calls of somebody who has left are taken as they are.
    static bool IsOwnersMessage(int viewId, const RoomMessageInfo& info) {
        return viewId > 0 && (!info.sender || info.sender.Number() == ToOwnerId(viewId));
    }
};

}  // namespace game
