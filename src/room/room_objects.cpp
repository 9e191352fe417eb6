#include "room/room_objects.h"

#include <algorithm>

#include "engine/base/log.h"
#include "room/room_calls.h"
#include "room/room_client.h"
#include "room/room_protocol.h"

namespace game {

namespace {

constexpr const char* objectsTag = "RoomObjects";

}  // namespace

// --- what goes wrong ---

bool RoomObjects::IsNew(int player, std::string_view what) {
    return told.emplace(player, what).second;
}

void RoomObjects::TellRefusal(int player, std::string_view what) {
    if (IsNew(player, what))
        Log::Warning(objectsTag, "Player " + std::to_string(player) + " " + std::string(what));
}

template <class F>
void RoomObjects::Guard(int player, std::string_view what, F&& call) {
    try {
        call();
    } catch (...) {
        if (IsNew(player, what)) Log::Unhandled(objectsTag, std::current_exception());
    }
}

Ref<RoomView> RoomObjects::Find(int id) const {
    const auto found = views.find(id);
    return found != views.end() && found->second && found->second->id == id ? found->second : nullptr;
}

// --- making ---

Ref<Object> RoomObjects::Instantiate(const std::string& name, Vector3 position, const Quaternion& rotation,
                                     uint8_t group, const RoomList& data) {
    const int firstId = client.LocalPlayer().Number() * viewIdsPerPlayer;
    if (client.IsInRoom()) {
        for (int tries = 1; tries < viewIdsPerPlayer; ++tries) {
            lastOwnNumber = lastOwnNumber % (viewIdsPerPlayer - 1) + 1;
            if (!views.contains(firstId + lastOwnNumber)) {
                return Make(firstId + lastOwnNumber, name, position, rotation, group, data);
            }
        }
    }
    Log::Error(objectsTag,
               "Can't instantiate " + name + (client.IsInRoom() ? ": no free view id" : ": not in a room"));
    return nullptr;
}

Ref<Object> RoomObjects::InstantiateForRoom(const std::string& name, Vector3 position,
                                            const Quaternion& rotation, uint8_t group, const RoomList& data) {
    const char* refusal = nullptr;
    if (!client.IsInRoom()) {
        refusal = ": not in a room";
    } else if (!client.IsMaster()) {
        refusal = ": not the master client";
    }
    // At most half of the circle, so that the hub knows it for a new one.
    int id = NextRoomId(lastRoomObject);
    while (views.contains(id) && IsLaterRoomId(id, lastRoomObject)) id = NextRoomId(id);
    if (!refusal && !IsLaterRoomId(id, lastRoomObject)) refusal = ": no free view id";
    if (!refusal) {
        lastRoomObject = id;
        madeForRoom.push_back(id);
        return Make(id, name, position, rotation, group, data);
    }
    Log::Error(objectsTag, "Can't instantiate " + name + refusal);
    return nullptr;
}

Ref<Object> RoomObjects::Make(int id, const std::string& name, Vector3 position, const Quaternion& rotation,
                              uint8_t group, const RoomList& data) {
    const Ref<RoomView> view = TakeFromPool(id, name, position, rotation);
    if (!view) return nullptr;
    // The message goes out before the components hear of it: they may call the others on the object at once.
    RoomMessage message(ToHub::Instantiate);
    message.Int(id);
    message.Text(name);
    message.Vector(position);
    message.Rotation(rotation);
    message.Values(data);
    client.Queue(message);
    view->owner = id < viewIdsPerPlayer ? RoomPlayer() : client.LocalPlayer();
    view->data = data;
    view->group = group;
    TellComponents(view, {client.LocalPlayer(), client.Timestamp(), view});
    return &view.Kept()->GetObject();
}

Ref<RoomView> RoomObjects::TakeFromPool(int id, const std::string& name, Vector3 position,
                                        const Quaternion& rotation) {
    Ref<Object> object;
    const bool isPlayers = id >= viewIdsPerPlayer;
    const int owner = RoomView::OwnerOf(id);
    if (pool && !(isPlayers && pool->IsForRoomOnly(name)))
        Guard(owner, "pool", [&] { object = pool->Instantiate(name, position, rotation); });
    const Ref<RoomView> view = object ? object->Find<RoomView>() : nullptr;
    if (!view) {
        if (IsNew(owner, "no view")) Log::Error(objectsTag, "There is no object with a view for " + name);
        return nullptr;
    }
    // A single object that is handed out again without having come back.
    views.erase(view->id);
    view->id = id;
    view->hasState = false;
    views[id] = view;
    return view;
}

void RoomObjects::TellComponents(const Ref<RoomView>& view, const RoomMessageInfo& info) {
    const int id = view->id;
    for (const Ref<RoomListener>& listener : view->GetObject().FindAll<RoomListener>()) {
        // One of them may have destroyed the object.
        if (!view || view->id != id) return;
        if (listener) Guard(view->OwnerNumber(), "made", [&] { listener->OnObjectInstantiated(info); });
    }
}

bool RoomObjects::IsReplay() {
    if (replaysLeft == 0) return false;
    --replaysLeft;
    return true;
}

bool RoomObjects::OnInstantiated(RoomReader& message) {
    const bool isReplay = IsReplay();
    const uint32_t time = message.Fixed();
    const int sender = message.Int();
    const int id = message.Int();
    const std::string name(message.Text());
    const Vector3 position = message.Vector();
    const Quaternion rotation = message.Rotation();
    RoomList data = message.Values();
    if (!message.Done() || id <= 0 || Find(id)) return false;
    const Ref<RoomView> view = TakeFromPool(id, name, position, rotation);
    if (!view) return true;
    view->owner = client.room->FindPlayer(RoomView::OwnerOf(id));
    view->data = std::move(data);
    view->group = 0;
    TellComponents(view,
                   {client.room->FindPlayer(sender), time, view, sender, id < viewIdsPerPlayer, isReplay});
    return true;
}

// --- destroying ---

void RoomObjects::Destroy(const Ref<Object>& object) {
    const Ref<RoomView> view = object ? object->Find<RoomView>() : nullptr;
    if (!view || !Find(view->id) || !view->IsMine()) {
        Log::Error(objectsTag, "Can't destroy " + (object ? object->Describe() : std::string("nothing")) +
                                   ": not an object of this client");
        return;
    }
    const int id = view->id;
    RoomMessage message(ToHub::Destroy);
    message.Int(id);
    client.Queue(message);
    ReturnToPool(id);
}

void RoomObjects::ReturnToPool(int id) {
    const auto found = views.find(id);
    if (found == views.end()) return;
    const Ref<RoomView> view = found->second;
    views.erase(found);
    if (!view || view->id != id) return;
    if (pool) Guard(view->OwnerNumber(), "destroyed", [&] { pool->Destroy(&view->GetObject()); });
    if (view.Kept()->id == id) view.Kept()->id = -1;
}

bool RoomObjects::OnDestroyed(RoomReader& message) {
    const int id = message.Int();
    if (!message.Done()) return false;
    ReturnToPool(id);
    return true;
}

void RoomObjects::OnPlayerLeft(int number) {
    const int first = number * viewIdsPerPlayer;
    for (auto next = views.lower_bound(first); next != views.end() && next->first < first + viewIdsPerPlayer;
         next = views.lower_bound(first)) {
        ReturnToPool(next->first);
    }
}

void RoomObjects::TakeBackAfter(int id) {
    // Objects made at an earlier time as master don't count: all of them have reached the hub.
    const auto known = std::find(madeForRoom.rbegin(), madeForRoom.rend(), id);
    const std::vector<int> unknown(known.base(), madeForRoom.end());
    madeForRoom.clear();
    for (const int each : unknown) ReturnToPool(each);
}

void RoomObjects::Leave() {
    // Players' objects first: their hooks may still look at the room's own.
    while (!views.empty()) ReturnToPool(views.rbegin()->first);
    madeForRoom.clear();
    told.clear();
}

void RoomObjects::OnViewRemoved(RoomView& view) {
    const int id = view.id;
    if (!Find(id)) return;
    // With its scene, mostly. The others shall not keep what nobody speaks for any more.
    if (view.IsMine()) {
        RoomMessage message(ToHub::Destroy);
        message.Int(id);
        client.Queue(message);
    }
    views.erase(id);
    view.id = -1;
}

// --- calls ---

bool RoomObjects::OnCalled(RoomReader& message, bool isFromMaster) {
    const bool isReplay = IsReplay();
    const uint32_t time = message.Fixed();
    const int sender = message.Int();
    const uint8_t team = message.Byte();
    const uint8_t gameState = message.Byte();
    const bool isBuffered = message.Bool();
    const Ref<RoomView> view = Find(message.Int());
    const std::string_view name = message.Text();
    const RoomList arguments = message.Values();
    if (!message.Done()) return false;
    if (!view) return true;
    const RoomMessageInfo info{
        client.room->FindPlayer(sender), time, view, sender, isFromMaster, isReplay, team, gameState};
    for (const Ref<RoomCallTarget>& target : view->GetObject().FindAll<RoomCallTarget>()) {
        const RoomCalls::Entry* call = target->Calls().Find(name);
        if (!call) continue;
        Guard(sender, name, [&] {
            if (call->MaySend(arguments, info) && (isBuffered || !call->isBuffered))
                return call->invoke(*target, arguments, info);
            TellRefusal(sender, "may not send " + std::string(name));
        });
        return true;
    }
    if (IsNew(sender, "unknown call"))
        Log::Warning(objectsTag,
                     view->GetObject().Describe() + " has no operation for the call " + std::string(name));
    return true;
}

// --- states ---

void RoomObjects::WriteStates(RoomOutbox& outbox, RoomLink& link) {
    // Streaming components may destroy and make objects.
    for (auto next = views.begin(); next != views.end();) {
        const int id = next->first;
        const Ref<RoomView> view = next->second;
        WriteState(id, view, outbox, link);
        next = views.upper_bound(id);
    }
}

void RoomObjects::WriteState(int id, const Ref<RoomView>& view, RoomOutbox& outbox, RoomLink& link) {
    if (!view || view->_mode == RoomView::Mode::Off || !view->IsMine() || !view->GetObject().IsActive())
        return;
    state.clear();
    RoomWriter writer(state);
    RoomStream stream(writer);
    const RoomMessageInfo info{client.LocalPlayer(), client.Timestamp(), view};
    bool isWhole = true;
    for (size_t i = 0; isWhole && view && i < view->_observed.size(); ++i) {
        const Ref<RoomStreamer> observed = view->_observed[i];
        if (!observed) continue;
        isWhole = false;
        Guard(view->OwnerNumber(), "state", [&] {
            observed->OnRoomStream(stream, info);
            isWhole = true;
        });
    }
    if (!isWhole || !view || state.empty()) return;
    RoomWriter message = outbox.AddState(link, state.size() + 12);
    message.Number(uint32_t(id));
    message.Byte(view->group);
    message.Number(++statesSent);
    message.Bytes(state);
}

void RoomObjects::OnState(int id, uint32_t time, std::span<const uint8_t> values) {
    const Ref<RoomView> view = Find(id);
    if (!view || view->IsMine()) return;
    // One that was overtaken on the way.
    if (view->hasState && int32_t(time - view->lastState) < 0) return;
    view->hasState = true;
    view->lastState = time;
    RoomReader reader(values);
    RoomStream stream(reader);
    const RoomMessageInfo info{view->owner ? view->owner : client.room->Master(), time, view};
    for (size_t i = 0; view && i < view->_observed.size(); ++i) {
        const Ref<RoomStreamer> observed = view->_observed[i];
        if (observed) Guard(view->OwnerNumber(), "state", [&] { observed->OnRoomStream(stream, info); });
    }
}

}  // namespace game
