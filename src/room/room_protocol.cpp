#include "room/room_protocol.h"

namespace game {

namespace {

// Many messages make one packet, but not an endless one.
constexpr size_t fullBatch = 16 * 1024;

}  // namespace

void RoomOutbox::Add(RoomLink& link, std::span<const uint8_t> message) {
    if (messages.size() + message.size() > fullBatch) SendMessages(link);
    RoomWriter(messages).Bytes(message);
}

RoomWriter RoomOutbox::AddState(RoomLink& link, size_t size) {
    if (states.size() + size > fullPacket) SendStates(link);
    if (states.empty()) states.push_back(uint8_t(UnreliablePacket::States));
    return RoomWriter(states);
}

void RoomOutbox::SendMessages(RoomLink& link) {
    if (!messages.empty()) link.Send(messages, true);
    messages.clear();
    // A whole room comes once, and its memory would be kept for each player.
    if (messages.capacity() > 2 * fullBatch) messages.shrink_to_fit();
}

void RoomOutbox::SendStates(RoomLink& link) {
    if (!states.empty()) link.Send(states, false);
    states.clear();
    statesSince.reset();
}

void RoomOutbox::Flush(RoomLink& link) {
    SendMessages(link);
    SendStates(link);
    link.Flush();
}

void RoomOutbox::FlushDue(RoomLink& link, uint32_t now) {
    if (!states.empty() && !statesSince) statesSince = now;
    if (!messages.empty() || (statesSince && now - *statesSince >= stateWait)) return Flush(link);
    link.Flush();
}

std::span<const uint8_t> NextMessage(std::span<const uint8_t>& packet, size_t maxLength) {
    RoomReader reader(packet);
    const std::span<const uint8_t> message = reader.Bytes();
    packet = reader.Rest();
    return message.size() <= maxLength ? message : std::span<const uint8_t>();
}

}  // namespace game
