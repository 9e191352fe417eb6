#include "room/room_calls.h"

#include <algorithm>

#include "room/room_client.h"
#include "room/room_view.h"

namespace game {

RoomPlayer RoomArgument<RoomPlayer>::From(const RoomValue& value) {
    if (value.IsNone()) return nullptr;
    const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
    const int number = value.As<RoomPlayerNumber>().value;
    return room ? room->FindPlayer(number) : RoomPlayer();
}

bool RoomCalls::Entry::MaySend(const RoomList& arguments, const RoomMessageInfo& info) const {
    const auto isOwnerOf = [&](size_t argument) {
        const int id = argument < arguments.size() ? arguments[argument].As<int32_t>() : 0;
        return id > 0 && info.senderNumber == RoomView::OwnerOf(id);
    };
    switch (sender) {
        case RoomSender::Anybody:
            return true;
        case RoomSender::Owner:
            return info.view->OwnerNumber() == 0 ? info.isFromMaster
                                                 : info.senderNumber == info.view->OwnerNumber();
        case RoomSender::OwnerOfFirst:
            return isOwnerOf(0);
        case RoomSender::OwnerOfSecond:
            return isOwnerOf(1);
        case RoomSender::Master:
            return info.isFromMaster;
    }
    return false;
}

const RoomCalls::Entry* RoomCalls::Find(std::string_view name) const {
    const auto found = std::ranges::find(entries, name, &Entry::name);
    return found == entries.end() ? nullptr : &*found;
}

const RoomCalls::Entry& RoomCalls::Get(const Operation& operation) const {
    const auto found = std::ranges::find(entries, operation, &Entry::operation);
    if (found == entries.end()) throw KeyNotFoundException("The operation takes no calls");
    return *found;
}

}  // namespace game
