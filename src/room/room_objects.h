#pragma once

#include <map>
#include <memory>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/objects/object.h"
#include "room/room_view.h"

namespace game {

class RoomClient;
class RoomOutbox;
class RoomLink;
class RoomReader;

// The object pool from which networked objects come on this client, and to which they go back.
class RoomObjectPool {
public:
    virtual ~RoomObjectPool() = default;
    // An object of that name. The pool may ignore the place, may hand out the same object again, and may have
    // none.
    virtual Ref<Object> Instantiate(const std::string& name, Vector3 position,
                                    const Quaternion& rotation) = 0;
    virtual void Destroy(const Ref<Object>& object) = 0;
    // Whether there is one object of that name, which is the room's: no player may take it for one of theirs.
    virtual bool IsForRoomOnly(const std::string& name) const { return false; }
};

// The networked objects of the room that the client is in: each exists on every client (replication).
//
//     Ref<Object> player = RoomClient::Current().Objects().Instantiate("Ct_Seal", place.position,
//     place.rotation);
class RoomObjects {
public:
    explicit RoomObjects(RoomClient& client) : client(client) {}

    void SetPool(std::shared_ptr<RoomObjectPool> value) { pool = std::move(value); }
    // Templates by name, for whoever fills and clears it.
    std::map<std::string, Ref<Object>>& Templates() { return templates; }

    // An object of the local player, on every client of the room and on those that join later. Here it exists
    // and its components have been told when this returns. Missing, with a line in the log, when it can't be.
    Ref<Object> Instantiate(const std::string& name, Vector3 position, const Quaternion& rotation,
                            uint8_t group = 0, const RoomList& data = {});
    // An object of the room's own, which stays when its maker leaves. Only the master can.
    Ref<Object> InstantiateForRoom(const std::string& name, Vector3 position, const Quaternion& rotation,
                                   uint8_t group = 0, const RoomList& data = {});
    // Takes an object of this client's from everybody, and with it all that was said to it.
    void Destroy(const Ref<Object>& object);

    // Missing when the object is gone.
    Ref<RoomView> Find(int id) const;

    // Warns of what a player has tried in vain: "Player 3 climbs too fast". Once of each player and kind,
    // since they may try hundreds of times a second.
    void TellRefusal(int player, std::string_view what);

private:
    friend class RoomClient;
    friend class RoomView;

    // --- for the room client ---

    // Room objects made here get later ids.
    void SetLastRoomObject(int id) { lastRoomObject = id; }
    // Says how many of the next instantiations and calls are old ones.
    void SetReplays(uint32_t count) { replaysLeft = count; }
    bool HasReplays() const { return replaysLeft > 0; }
    // This client is no longer master: takes back what it made after the last room object that the hub knows.
    void TakeBackAfter(int id);
    void OnPlayerLeft(int number);
    // Returns all objects to the pool.
    void Leave();
    // OnInstantiated, OnDestroyed and OnCalled are false when the message makes no sense.
    bool OnInstantiated(RoomReader& message);
    bool OnDestroyed(RoomReader& message);
    bool OnCalled(RoomReader& message, bool isFromMaster);
    void OnState(int id, uint32_t time, std::span<const uint8_t> values);
    void WriteStates(RoomOutbox& outbox, RoomLink& link);
    void WriteState(int id, const Ref<RoomView>& view, RoomOutbox& outbox, RoomLink& link);
    // The object of a view is destroyed, but not through the room.
    void OnViewRemoved(RoomView& view);

    // Asks the pool for an object of this client's and sends it to the others.
    Ref<Object> Make(int id, const std::string& name, Vector3 position, const Quaternion& rotation,
                     uint8_t group, const RoomList& data);
    // Missing, with a line in the log, when the pool has none.
    Ref<RoomView> TakeFromPool(int id, const std::string& name, Vector3 position, const Quaternion& rotation);
    // To be asked once for each instantiation and call that arrives.
    bool IsReplay();
    void TellComponents(const Ref<RoomView>& view, const RoomMessageInfo& info);
    void ReturnToPool(int id);
    // Whether that is the first time in this room.
    bool IsNew(int player, std::string_view what);
    // Runs the game's own code for a message or an object of a player. What it throws ends that one call, and
    // is told once.
    template <class F>
    void Guard(int player, std::string_view what, F&& call);

    RoomClient& client;
    std::shared_ptr<RoomObjectPool> pool;
    std::map<std::string, Ref<Object>> templates;
    std::map<int, Ref<RoomView>> views;
    // Counts on from match to match: a player's object never gets the id of their last ones.
    int lastOwnNumber = 0;
    int lastRoomObject = 0;
    uint32_t replaysLeft = 0;
    // Ids of the objects made for this room since this client became its master, in order.
    std::vector<int> madeForRoom;
    // How many states all views together have sent; tells the hub which of two is the newer one.
    uint32_t statesSent = 0;
    std::vector<uint8_t> state;
    // What the log has told of whom.
    std::set<std::pair<int, std::string>> told;
};

}  // namespace game
