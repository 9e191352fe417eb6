#include "room/room_view.h"

#include "engine/base/log.h"
#include "room/room_client.h"
#include "room/room_objects.h"
#include "room/room_protocol.h"

namespace game {

REGISTER_CLASS(RoomView);

void RoomStream::Write(const RoomValue& value) {
    writer->Value(value);
}
void RoomStream::WriteBytes(std::span<const uint8_t> value) {
    writer->BytesValue(value);
}

RoomValue RoomStream::Read() {
    if (reader->AtEnd()) throw InvalidOperationException("The state has no more values");
    return reader->Value();
}

std::span<const uint8_t> RoomStream::ReadBytes() {
    const std::span<const uint8_t> bytes = reader->BytesValue();
    if (!reader->Ok()) throw InvalidCastException("The next value of the state is no byte array");
    return bytes;
}

int RoomView::OwnerOf(int id) {
    return id / viewIdsPerPlayer;
}

bool RoomView::IsMine() const {
    const RoomClient& client = RoomClient::Current();
    if (id <= 0 || !client.IsInRoom()) return false;
    return id < viewIdsPerPlayer ? client.IsMaster() : OwnerNumber() == client.LocalPlayer().Number();
}

void RoomView::Send(std::string_view name, const RoomList& arguments, bool isBuffered) {
    RoomClient& client = RoomClient::Current();
    if (id <= 0 || !client.IsInRoom()) {
        // Whoever has just left a match still says goodbye.
        Log::Write(
            client.IsInRoom() ? LogLevel::Warning : LogLevel::Info, "RoomView",
            "The call " + std::string(name) + " was not sent: " + GetObject().Describe() + " is in no room");
        return;
    }
    RoomMessage message(ToHub::Call);
    message.Int(id);
    message.Bool(isBuffered);
    message.Text(name);
    message.Values(arguments);
    client.Queue(message);
}

void RoomView::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_observed));
    visit(FIELD(_mode));
}

void RoomView::OnRemoved() {
    if (id > 0) RoomClient::Current().Objects().OnViewRemoved(*this);
}

}  // namespace game
