#include "room/hub_packets.h"

#include <gtest/gtest.h>

#include "room/enet_packets.h"
#include "room/room_protocol.h"
#include "room/run_hub.h"

namespace game {
namespace {

using Bytes = std::vector<uint8_t>;

// Two ends of the library, connected.
class HubPacketsTest : public testing::Test {
protected:
    HubPacketsTest() {
        StartEnet();
        client = enet_host_create(nullptr, 1, enetChannels, 0, 0);
        HubPackets::Prepare(*client);
    }
    ~HubPacketsTest() override {
        enet_host_destroy(client);
        if (hub) enet_host_destroy(hub);
    }

    // To a hub of the test's own, unless there is a port.
    bool Connect(int port = 0) {
        ENetAddress place{};
        enet_address_set_host(&place, "127.0.0.1");
        if (port == 0) {
            hub = enet_host_create(&place, 1, enetChannels, 0, 0);
            place.port = hub->address.port;
        } else {
            place.port = uint16_t(port);
        }
        peer = enet_host_connect(client, &place, enetChannels, 0);
        for (int i = 0;
             i < 1000 && !(isConnected && (!hub || hub->peers->state == ENET_PEER_STATE_CONNECTED)); ++i)
            Serve(5);
        return isConnected;
    }
    void Serve(uint32_t milliseconds) {
        ENetEvent event;
        if (hub) enet_host_service(hub, &event, 0);
        while (enet_host_service(client, &event, milliseconds) > 0) {
            if (event.type == ENET_EVENT_TYPE_CONNECT) isConnected = true;
            if (event.type == ENET_EVENT_TYPE_RECEIVE) packets.Take(event);
        }
    }
    std::string Heard() {
        Serve(20);
        std::string heard;
        Bytes packet;
        bool isReliable;
        while (packets.Next(packet, isReliable))
            heard += std::string(packet.begin(), packet.end()) + (isReliable ? "! " : " ");
        return heard;
    }

    ENetHost* hub = nullptr;
    ENetHost* client;
    ENetPeer* peer = nullptr;
    HubPackets packets;
    bool isConnected = false;
};

TEST_F(HubPacketsTest, OnlyTheHubIsHeardAndInOrder) {
    ASSERT_TRUE(Connect());
    const ENetSocket stranger = enet_socket_create(ENET_SOCKET_TYPE_DATAGRAM);
    Bytes good(5), guessed;
    std::ranges::copy(HubPacketHead(*hub->peers).bytes, good.begin());
    guessed = good;
    ++guessed.back();
    const struct {
        ENetSocket from;
        const Bytes& head;
        std::vector<std::pair<uint32_t, const char*>> parts;
        size_t cut;
        const char* heard;
    } cases[] = {
        {hub->socket, good, {{0, "state"}, {1, "one"}}, 0, "state one! "},
        {stranger, good, {{2, "two"}}, 0, ""},
        {hub->socket, guessed, {{2, "two"}}, 0, ""},
        {hub->socket, good, {}, 0, ""},
        // Late, and again.
        {hub->socket, good, {{3, "three"}, {0, "state"}}, 0, "state "},
        {hub->socket, good, {{1, "one"}, {2, "two"}, {3, "three"}}, 0, "two! three! "},
        {hub->socket, good, {{4, "four"}, {5, "five"}}, 2, "four! "},
        {hub->socket, good, {{UINT32_MAX, "last"}, {5, "five"}}, 0, "five! "},
    };
    for (const auto& [from, head, parts, cut, heard] : cases) {
        Bytes packet = head;
        RoomWriter writer(packet);
        for (const auto& [number, text] : parts) {
            writer.Number(number);
            writer.Text(text);
        }
        const ENetBuffer buffer{packet.data(), packet.size() - cut};
        enet_socket_send(from, &hub->peers->address, &buffer, 1);
        EXPECT_EQ(Heard(), heard);
    }
    enet_socket_destroy(stranger);
}

// A client that says anything at all: a hub goes on, and hears each thing once.
TEST_F(HubPacketsTest, AHubBelievesNoClient) {
    const BackgroundHub real({.port = 0});
    ASSERT_TRUE(Connect(real.Port()));
    const auto send = [&](bool isReliable, const std::function<void(RoomWriter&)>& write) {
        Bytes packet;
        RoomWriter writer(packet);
        write(writer);
        SendPacket(*peer, MakePacket(packet, isReliable));
        enet_host_flush(client);
        // The hub takes its time.
        return Heard() + Heard() + Heard();
    };
    Bytes login, lobby;
    RoomMessage message(ToHub::Login);
    message.Byte(roomProtocolVersion);
    for (int i = 0; i < 3; ++i) message.Text("");
    RoomWriter(login).Bytes(message);
    RoomWriter(lobby).Bytes(RoomMessage(ToHub::JoinLobby));
    const auto said = [&](uint32_t number, const Bytes& bytes) {
        return send(true, [&](RoomWriter& out) {
            out.Fixed(number);
            out.Raw(bytes);
        });
    };
    const auto repeated = [&](uint32_t number, const Bytes& bytes) {
        return send(false, [&](RoomWriter& out) {
            // This client claims to have heard more than was ever said.
            out.Fixed(UINT32_MAX);
            out.Number(number);
            out.Bytes(bytes);
            // One that isn't all there.
            out.Number(number + 1);
            out.Number(UINT32_MAX);
        });
    };
    EXPECT_EQ(send(false, [](RoomWriter& out) { out.Short(1); }), "");
    EXPECT_EQ(send(true, [](RoomWriter& out) { out.Short(1); }), "");
    // Not the next.
    EXPECT_EQ(repeated(2, login), "");
    EXPECT_EQ(repeated(UINT32_MAX, login), "");
    EXPECT_NE(repeated(1, login), "");
    EXPECT_NE(repeated(2, lobby), "");
    EXPECT_EQ(repeated(2, lobby), "");
    EXPECT_EQ(said(2, lobby), "");
    EXPECT_NE(said(3, lobby), "");
}

}  // namespace
}  // namespace game
