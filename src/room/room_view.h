#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "engine/objects/component.h"
#include "room/room_player.h"

namespace game {

class RoomReader;
class RoomWriter;
struct RoomMessageInfo;

// The values of one state, written by the owner and read by the others in the same order.
class RoomStream {
public:
    explicit RoomStream(RoomWriter& writer) : writer(&writer) {}
    explicit RoomStream(RoomReader& reader) : reader(&reader) {}

    bool IsWriting() const { return writer != nullptr; }
    void Write(const RoomValue& value);
    void WriteBytes(std::span<const uint8_t> value);
    // Throws InvalidOperationException at the end.
    RoomValue Read();
    // Valid until the reading operation returns. Throws InvalidCastException when the next value is no byte
    // array.
    std::span<const uint8_t> ReadBytes();

private:
    RoomWriter* writer = nullptr;
    RoomReader* reader = nullptr;
};

// A component whose state is replicated: its owner sends it all the time.
class RoomStreamer {
public:
    virtual ~RoomStreamer() = default;
    // Writes or reads the state: on the owner's client once per serialisation tick, on the others for each
    // state that arrives.
    virtual void OnRoomStream(RoomStream& stream, const RoomMessageInfo& info) = 0;
};

// Makes an object a networked one, which all clients of a room share. It stands on the object beside the main
// component.
class RoomView : public Component {
public:
    enum class Mode : uint8_t {
        Off,
        Unreliable,  // at every serialisation tick, changed or not; what gets lost is never sent again
    };

    // The object's id in the room, which tells the owner (see viewIdsPerPlayer). 0 before the object came
    // into a room, -1 once it has gone back to its pool.
    int Id() const { return id; }
    // 0 for the room's own objects.
    int OwnerNumber() const { return OwnerOf(id); }
    static int OwnerOf(int id);
    // Nobody for the room's own objects.
    const RoomPlayer& Owner() const { return owner; }
    // Whether this client speaks for the object: the owner's client, or the master's for the room's own
    // objects.
    bool IsMine() const;
    // The data that the instantiation carried along.
    const RoomList& Data() const { return data; }

    // A remote procedure call to everybody through the hub, the sender included: it arrives here as
    // everywhere, in the one order of the room and never inside this call. A buffered call also reaches those
    // who join later.
    void Call(std::string_view name, const RoomList& arguments = {}) { Send(name, arguments, false); }
    void CallBuffered(std::string_view name, const RoomList& arguments = {}) { Send(name, arguments, true); }

    Mode GetMode() const { return _mode; }
    void SetMode(Mode value) { _mode = value; }
    // The components whose states make up the object's, in this order on all clients.
    const std::vector<Ref<RoomStreamer>>& Observed() const { return _observed; }
    void SetObserved(std::vector<Ref<RoomStreamer>> value) { _observed = std::move(value); }
    // Only members of the group get the states; 0 is everybody.
    uint8_t Group() const { return group; }
    void SetGroup(uint8_t value) { group = value; }

    void VisitFields(FieldVisitor& visit) override;
    void OnRemoved() override;

private:
    friend class RoomObjects;

    void Send(std::string_view name, const RoomList& arguments, bool isBuffered);

    std::vector<Ref<RoomStreamer>> _observed;
    Mode _mode = Mode::Off;

    int id = 0;
    RoomPlayer owner;
    RoomList data;
    uint8_t group = 0;
    // The hub's time of the newest state.
    uint32_t lastState = 0;
    bool hasState = false;
};

}  // namespace game
