/*
 * Checks rooms over real UDP sockets on this machine, mostly in real time, from two processes that
 * meet to peers that send broken or hostile packets. Some tests use a BackgroundHub, which runs by
 * itself, and step only their clients. Others own a UdpDoor and a RoomHub and must drive them:
 * Receive takes in packets, Step lets the hub act, Send puts its answers on the way, in that
 * order. Clients act through whichever Client::Scope is open, so a scope must be open before the
 * loop is stepped. Hubs and doors take port 0 and tell the port they got, so that no fixed port
 * has to be free.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "engine/base/worked_time.h"
#include "room/enet_packets.h"
#include "room/lossy_line.h"
#include "room/ping.h"
#include "room/room_hub.h"
#include "room/room_protocol.h"
#include "room/run_hub.h"
#include "room/test_room.h"
#include "room/udp_door.h"

namespace game {
namespace {

// Steps a client in real time; false when the condition didn't hold within ten seconds.
bool Wait(const std::function<bool()>& condition) {
    // Each frame advances the game by the same 10 ms that it sleeps, so 1000 frames take 10 s plus
    // the time of the steps. The condition is looked at only after a step, never before the first.
    for (int frames = 0; frames < 1000; ++frames) {
        Loop::Step(0.01f);
        if (condition()) return true;
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    return false;
}

// Plays one of the two players and is run by both processes at once, so each wait here is for
// something the other process does. False means that one of the waits ran out.
bool MeetIn(const std::string& name, int port) {
    Client client;
    Client::Scope scope(client);
    RoomClient& room = RoomClient::Current();
    room.RunInLoop();
    room.SetNickname(name);
    room.Objects().SetPool(std::make_shared<ToyPool>());
    room.Connect("localhost", port, "", "1.0");
    if (!Wait([&] { return room.PeerState() == RoomPeerState::Connected; })) return false;
    // Either process may come first: that one creates the room, the other joins it.
    room.JoinOrCreateRoom("Meeting", {.maxPlayers = 2});
    if (!Wait([&] { return room.Players().size() == 2; })) return false;
    // Each makes a toy that streams its state and that the other one speaks to. A picture doesn't fit into
    // one packet.
    room.LocalPlayer().SetProperties({{"avatar", RoomBytes(5000, 7)}});
    const Ref<RoomView> own =
        room.Objects().Instantiate("Toy", Vector3::Zero, Quaternion())->Find<RoomView>();
    own->SetMode(RoomView::Mode::Unreliable);
    const RoomPlayer other = room.CurrentRoom()->NextPlayer();
    const auto otherToy = [&]() -> Ref<Toy> {
        // The lookup relies on the thousands of an id being the player's number, and on both
        // having made the same count of objects. With an own id of 1001 and another player
        // numbered 2 it looks for 1 + 2000 = 2001.
        const Ref<RoomView> view = room.Objects().Find(own->Id() % 1000 + other.Number() * 1000);
        return view ? view->Find<Toy>() : nullptr;
    };
    // The toy is looked up anew each time because it is null until the other's has arrived.
    // Streamed states and the large picture must both have come through before the test goes on.
    if (!Wait([&] { return otherToy() && otherToy()->statesRead > 5 && other.Properties().Has("avatar"); }))
        return false;
    otherToy()->View().Call("Say", {"hello"});
    const std::string greetings = "1:hello ", answer = "2:hello ";
    // Each process must hear both greetings. They are searched for one by one, since their order
    // isn't fixed and the story holds other entries too.
    if (!Wait([&] {
            return Toy::Story->find(greetings) != std::string::npos &&
                   Toy::Story->find(answer) != std::string::npos;
        }))
        return false;
    // The guest's program ends now, and that is noticed long before any time-out.
    return name == "guest" || Wait([&] { return room.Players().size() == 1; });
}

// Runs in a process of its own, started by the next test.
TEST(UdpTest, DISABLED_Guest) {
    // The exit code is all that the parent learns: 0 when the meeting went as planned. _exit
    // leaves at once, without the test framework's summary or exit handlers. ROOM_PORT has to be
    // set, as atoi can't take null.
    _exit(MeetIn("guest", std::atoi(std::getenv("ROOM_PORT"))) ? 0 : 1);
}

TEST(UdpTest, TwoProcessesMeetInARoom) {
    BackgroundHub hub({.port = 0});
    const std::string port = std::to_string(hub.Port());
    const pid_t guest = fork();
    // A forked child has only the thread that called fork, so it doesn't go on with this program's
    // state but starts the program afresh. The variable is set before execl, which hands the
    // environment on.
    if (guest == 0) {
        setenv("ROOM_PORT", port.c_str(), 1);
        execl("/proc/self/exe", "room_tests", "--gtest_filter=UdpTest.DISABLED_Guest",
              "--gtest_also_run_disabled_tests", "--gtest_brief=1", nullptr);
        // Reached only when execl fails. Without it the child would go on as a second copy of the
        // parent's test.
        _exit(1);
    }
    EXPECT_TRUE(MeetIn("host", hub.Port()));
    // If there is no child to wait for, waitpid leaves the -1 and the check below fails. A status
    // of 0 means a normal exit with code 0.
    int status = -1;
    waitpid(guest, &status, 0);
    EXPECT_EQ(status, 0);
}

TEST(UdpTest, LivesOnWhileTheGameIsBusyAndHearsOfTheEnd) {
    auto hub = std::make_unique<BackgroundHub>(HubSettings{.port = 0, .hub = {.disconnectTimeout = 2000}});
    // The port is already in use by the first hub, so a second one must report that with null.
    EXPECT_EQ(BackgroundHub::TryStart({.port = hub->Port()}), nullptr);
    Client client;
    Client::Scope scope(client);
    RoomClient& room = RoomClient::Current();
    room.RunInLoop();
    std::string told;
    // Added before connecting, so that the first callback is recorded as well. The exact order is
    // compared at the end.
    room.Callbacks.Add([&](RoomCallback callback, const RoomArguments&) { told += ToText(callback) + " "; });
    room.Connect("127.0.0.1", hub->Port(), "", "1.0");
    ASSERT_TRUE(Wait([&] { return room.PeerState() == RoomPeerState::Connected; }));
    // Nobody calls it for longer than the time-out.
    std::this_thread::sleep_for(std::chrono::milliseconds(2500));
    // Works only if the link's own thread kept the connection up: the pause of 2500 ms is longer
    // than the hub's time-out of 2000 ms, and no frame was stepped in it.
    room.CreateRoom("Own", {});
    EXPECT_TRUE(Wait([&] { return room.IsInRoom(); }));
    // Ending the hub must reach the client as a failed connection followed by the disconnect,
    // which closes the recorded list.
    hub = nullptr;
    EXPECT_TRUE(Wait([&] { return room.PeerState() == RoomPeerState::Disconnected; }));
    EXPECT_EQ(told,
              "ConnectedToService ConnectedToMaster CreatedRoom JoinedRoom ConnectionFailed Disconnected ");
}

// Or the hub would take everybody for gone.
TEST(UdpTest, LivesOnWhenTheClockOfTheComputerIsSet) {
    const BackgroundHub hub({.port = 0});
    Client client;
    Client::Scope scope(client);
    RoomClient& room = RoomClient::Current();
    room.RunInLoop();
    room.Connect("127.0.0.1", hub.Port(), "", "1.0");
    ASSERT_TRUE(Wait([&] { return room.PeerState() == RoomPeerState::Connected; }));
    room.CreateRoom("Own", {});
    ASSERT_TRUE(Wait([&] { return room.IsInRoom(); }));
    // Even rounds put the clock a minute ahead and odd ones put it back, so after 100 rounds it is
    // right again. Hub and client share this process and therefore the clock.
    for (int i = 0; i < 100; ++i) {
        // The library's clock follows the computer's.
        enet_time_set(enet_time_get() + (i % 2 == 0 ? 60'000 : -60'000));
        // Some 9 ms pass between two jumps, in which the hub and the link's thread can run into
        // the changed time.
        for (int frame = 0; frame < 3; ++frame) {
            Loop::Step(0.01f);
            std::this_thread::sleep_for(std::chrono::milliseconds(3));
        }
        ASSERT_TRUE(room.IsInRoom()) << i;
    }
    // Leaving needs an answer from the hub, so this shows that the connection still carries
    // messages and not just that the client believes itself in the room.
    room.LeaveRoom(false);
    EXPECT_TRUE(Wait([&] { return room.PeerState() == RoomPeerState::Connected && !room.IsInRoom(); }));
}

// What all in it have written is more than one client may send at once.
TEST(UdpTest, AFullRoomCanBeEntered) {
    // The first client writes 25 × 20,000 = 500,000 bytes, which stays below this raised limit of
    // 1 MiB per second.
    const BackgroundHub hub({.port = 0, .hub = {.bytesPerSecond = 1024 * 1024}});
    // The first client fills the room and is gone at the end of its round. The second writes
    // nothing, so whatever it finds has come from the hub.
    for (const bool isFirst : {true, false}) {
        Client client;
        Client::Scope scope(client);
        RoomClient& room = RoomClient::Current();
        room.RunInLoop();
        room.Connect("127.0.0.1", hub.Port(), "", "1.0");
        ASSERT_TRUE(Wait([&] { return room.PeerState() == RoomPeerState::Connected; }));
        // The room stands empty between the two rounds and must outlive that gap, hence the 60
        // seconds.
        room.JoinOrCreateRoom("Match", {.emptyRoomTimeToLive = 60'000});
        ASSERT_TRUE(Wait([&] { return room.IsInRoom(); }));
        for (int32_t key = 0; isFirst && key < 25; ++key)
            room.CurrentRoom()->SetProperties({{key, RoomBytes(20'000)}});
        // Key 24 is the last one written. The count after it must be 25 for both, for the one who
        // wrote and for the one who only entered.
        EXPECT_TRUE(Wait([&] { return room.CurrentRoom()->IsSettled(24); }));
        EXPECT_EQ(room.CurrentRoom()->Properties().Size(), 25);
    }
}

TEST(UdpTest, NothingReliableIsLostDoubledOrOvertakenOnABadLine) {
    const BackgroundHub hub({.port = 0});
    // Connecting takes the library up to 16 seconds when a few packets in a row get lost.
    LossyLine line(hub.Port(), 0);
    Client ann, bob;
    // Both clients live in this thread, so each frame opens the scope of one after the other. Lost
    // packets take time to be repeated, hence 2000 frames, or at least 20 s.
    const auto step = [&](const std::function<bool()>& condition) {
        for (int frames = 0; frames < 2000; ++frames) {
            for (Client* client : {&ann, &bob}) {
                Client::Scope scope(*client);
                Loop::Step(0.01f);
            }
            if (condition()) return true;
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        return false;
    };
    for (Client* client : {&ann, &bob}) {
        Client::Scope scope(*client);
        RoomClient& room = RoomClient::Current();
        room.RunInLoop();
        room.Objects().SetPool(std::make_shared<ToyPool>());
        room.Connect("127.0.0.1", line.Port(), "", "1.0");
        ASSERT_TRUE(step([&] { return room.PeerState() == RoomPeerState::Connected; }));
        room.JoinOrCreateRoom("Meeting", {});
        ASSERT_TRUE(step([&] { return room.IsInRoom(); }));
    }
    // Loss starts only now that both are connected and in the room.
    line.SetLoss(0.2);
    // Ann speaks in many frames, and now and then sends what doesn't fit into a packet.
    Ref<RoomView> toy;
    std::string expected;
    int said = 0;
    // The condition does the work here: it runs once a frame, makes one call in it and holds at
    // the 300th, so the calls are spread over 300 packets' worth of frames.
    EXPECT_TRUE(step([&] {
        Client::Scope scope(ann);
        if (!toy) {
            toy = RoomClient::Current()
                      .Objects()
                      .Instantiate("Toy", Vector3::Zero, Quaternion())
                      ->Find<RoomView>();
            toy->SetMode(RoomView::Mode::Unreliable);
            expected = "+" + std::to_string(toy->Id()) + " ";
        }
        // Six of the 300 texts are long, those at 10, 60, 110, 160, 210 and 260. They have to keep
        // their place among the short ones.
        const std::string text = said % 50 == 10 ? std::string(5000, 'x') : std::to_string(said);
        toy->Call("Say", {text});
        expected += "1:" + text + " ";
        return ++said == 300;
    }));
    Client::Scope scope(bob);
    // Waits for the length and not for equality, so that a doubled or misplaced text ends the wait
    // and then shows up in the comparison.
    EXPECT_TRUE(step([&] { return Toy::Story->size() >= expected.size(); }));
    EXPECT_EQ(*Toy::Story, expected);
}

TEST(UdpTest, NeitherTheKilledNorTheUnfinishedKeepOthersOut) {
    StartEnet();
    const BackgroundHub hub({.port = 0, .hub = {.userLimit = 16, .disconnectTimeout = 3500}});
    ENetAddress address{};
    enet_address_set_host(&address, "127.0.0.1");
    address.port = uint16_t(hub.Port());
    const auto getsIn = [&] {
        Client client;
        Client::Scope scope(client);
        RoomClient& room = RoomClient::Current();
        room.RunInLoop();
        room.Connect("127.0.0.1", hub.Port(), "", "1.0");
        return Wait([&] { return room.PeerState() == RoomPeerState::Connected; });
    };

    // All places that one address may have, of players who have gone without a word.
    ENetHost* const killed = enet_host_create(nullptr, 16, enetChannels, 0, 0);
    // One connection at a time: each call waits up to 5 s for the event that tells that the hub
    // has let it in.
    for (int i = 0; i < 16; ++i) {
        enet_host_connect(killed, &address, enetChannels, 0);
        ENetEvent event;
        EXPECT_GT(enet_host_service(killed, &event, 5000), 0);
    }
    // Destroying the host sends no goodbye, so the hub can learn of it only by its time-out of
    // 3500 ms. The 4 s of sleep go beyond that.
    enet_host_destroy(killed);
    std::this_thread::sleep_for(std::chrono::seconds(4));
    EXPECT_TRUE(getsIn());

    // Who never answers the hub.
    ENetHost* const unfinished = enet_host_create(nullptr, 300, enetChannels, 0, 0);
    // The requests go out with the flush and this host is never served again, so the hub's replies
    // stay unanswered and all 300 connections remain half open. The host is destroyed only after
    // the real client got in.
    for (int i = 0; i < 300; ++i) enet_host_connect(unfinished, &address, enetChannels, 0);
    enet_host_flush(unfinished);
    EXPECT_TRUE(getsIn());
    enet_host_destroy(unfinished);
}

TEST(UdpTest, WhoConfirmsNothingIsCutOffBeforeMemoryRunsOut) {
    UdpDoor door("127.0.0.1", 0, 4);
    RoomHub hub;
    LossyLine line(door.Port(), 0);
    Client ann, bob;
    // Clients go first, then the hub's side takes in what they sent and answers. The condition is
    // checked before each frame, so nothing is stepped when it already holds.
    const auto step = [&](const std::function<bool()>& condition) {
        for (int frames = 0; frames < 1000 && !condition(); ++frames) {
            for (Client* client : {&ann, &bob}) {
                Client::Scope scope(*client);
                Loop::Step(0.01f);
            }
            door.Receive(hub);
            hub.Step(EnetTime());
            door.Send();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        return condition();
    };
    const auto enter = [&](Client& client, int port) {
        Client::Scope scope(client);
        RoomClient& room = RoomClient::Current();
        room.RunInLoop();
        room.Connect("127.0.0.1", port, "", "1.0");
        ASSERT_TRUE(step([&] { return room.PeerState() == RoomPeerState::Connected; }));
        room.JoinOrCreateRoom("Meeting", {});
        ASSERT_TRUE(step([&] { return room.IsInRoom(); }));
    };
    // Ann reaches the door directly and bob through the lossy line, so the loss set later touches
    // him alone.
    enter(ann, door.Port());
    enter(bob, line.Port());
    int heard = 0;
    Client::Scope scope(ann);
    RoomClient::Current().EventRaised.Add([&](const RoomEvent&) { ++heard; });

    line.SetLoss(1);
    for (int i = 1; i <= 30; ++i) {
        hub.RaiseEvent("Meeting", 1, RoomBytes(10'000));
        // Ann must get each event before the next is raised, so she never falls behind. For bob
        // they pile up to 30 × 10,000 = 300,000 bytes.
        EXPECT_TRUE(step([&] { return heard == i; }));
    }
    EXPECT_EQ(hub.UserCount(), 1);
}

// A client that sends what the library never would.
class LyingClient {
public:
    // Door and hub are only borrowed and must outlive this object. The client sees itself
    // connected before the hub does, which still needs the client's confirmation, hence the second
    // wait.
    LyingClient(UdpDoor& door, RoomHub& hub) : door(door), hub(hub) {
        address.port = uint16_t(door.Port());
        enet_address_set_host(&address, "127.0.0.1");
        peer = enet_host_connect(host, &address, enetChannels, 0);
        Wait([&] { return peer->state == ENET_PEER_STATE_CONNECTED; });
        Wait([&] { return hub.UserCount() == 1; });
    }
    ~LyingClient() { enet_host_destroy(host); }
    ENetPeer& Peer() { return *peer; }
    void Wait(const std::function<bool()>& condition) {
        for (int i = 0; i < 1000 && !condition(); ++i) {
            ENetEvent event;
            // A received packet belongs to the caller and has to be destroyed. For other events
            // the library leaves it null.
            if (enet_host_service(host, &event, 1) > 0 && event.packet) enet_packet_destroy(event.packet);
            Step();
        }
        ASSERT_TRUE(condition());
    }
    // Runs the hub's side alone. This client's host isn't served, so nothing it receives gets
    // confirmed.
    void Step() {
        door.Receive(hub);
        hub.Step(EnetTime());
        door.Send();
    }
    // Enters a room of its own.
    void Enter(const std::string& room) {
        RoomMessage login(ToHub::Login);
        login.Byte(roomProtocolVersion);
        for (int i = 0; i < 3; ++i) login.Text("");
        RoomMessage create(ToHub::CreateRoom);
        create.Text(room);
        // Flags, limits, tables and lists: all of it is zero.
        create.Raw(RoomBytes(20));
        // Login and creation travel in one reliable packet, the login first. The wait afterwards
        // expects the hub to have had no room before.
        RoomBytes packet;
        RoomWriter writer(packet);
        writer.Fixed(1u);
        writer.Bytes(login);
        writer.Bytes(create);
        SendPacket(*peer, MakePacket(packet, true));
        Wait([&] { return hub.RoomCount() == 1; });
    }
    // The processor's time that the hub takes to receive packets of so many commands of the library, each made by the
    // function.
    double TimeFor(int commands, const std::function<void(RoomWriter&)>& write, int packets = 1) {
        RoomBytes packet;
        RoomWriter writer(packet);
        // The library's packet header: the number by which the hub knows this peer, with the
        // session from bit 12 up. Peer 0 in session 1 gives 4096. No flag for a sending time is
        // set, so the commands follow right after these two bytes.
        writer.Short(htons(uint16_t(peer->outgoingPeerID | peer->outgoingSessionID << 12)));
        for (int i = 0; i < commands; ++i) write(writer);
        ENetBuffer buffer{packet.data(), packet.size()};
        // Goes straight through the socket, past the library, which would neither write nor number
        // such commands. All packets are sent before the clock starts, so only the door's work is
        // measured.
        for (int i = 0; i < packets; ++i) enet_socket_send(host->socket, &address, &buffer, 1);
        const double before = WorkedMilliseconds();
        door.Receive(hub);
        door.Send();
        return WorkedMilliseconds() - before;
    }

private:
    UdpDoor& door;
    RoomHub& hub;
    ENetHost* host = enet_host_create(nullptr, 1, enetChannels, 0, 0);
    ENetAddress address{};
    ENetPeer* peer;
};

TEST(UdpTest, WhoHoldsBackTheFirstPacketIsCutOffBeforeMemoryRunsOut) {
    UdpDoor door("127.0.0.1", 0, 4);
    RoomHub hub;
    LyingClient eve(door, hub);
    // Skips a sequence number. On the fresh channel the first packet goes out as 2, number 1 never
    // comes, and the hub must hold back all 300,000 bytes that follow.
    ++eve.Peer().channels[0].outgoingReliableSequenceNumber;
    for (int i = 0; i < 10; ++i) SendPacket(eve.Peer(), MakePacket(RoomBytes(30'000), true));
    eve.Wait([&] { return eve.Peer().state == ENET_PEER_STATE_DISCONNECTED; });
}

TEST(UdpTest, WhoAnnouncesFragmentsWithoutEndTakesNoTimeFromOthers) {
    UdpDoor door("127.0.0.1", 0, 4);
    RoomHub hub;
    LyingClient eve(door, hub);
    eve.Enter("Lair");
    // The packet sent by Enter took number 1, so 2 is the next one that the hub expects.
    uint16_t next = 2;
    // Each command has 24 bytes of header and one of data, so 150 of them and the packet's header
    // make 3752 bytes in a single packet.
    const double time = eve.TimeFor(150, [&](RoomWriter& writer) {
        writer.Byte(ENET_PROTOCOL_COMMAND_SEND_FRAGMENT);
        writer.Byte(0);
        for (const uint16_t value : {next, next, uint16_t(1)}) writer.Short(htons(value));
        // How many there are, which one this is, and of how many bytes which.
        for (const uint32_t value : {1'000'000, 1, 2, 1}) writer.Fixed(htonl(value));
        writer.Byte(0);
        // With a new number, each command opens another packet of a million fragments instead of
        // adding to the last one.
        ++next;
    });
    EXPECT_LT(time, 20);
}

TEST(UdpTest, WhoHoldsBackMuchWithManyConnectionsHasNobodyElseCutOff) {
    UdpDoor door("127.0.0.1", 0, 6);
    RoomHub hub;
    ENetAddress address{};
    enet_address_set_host(&address, "127.0.0.1");
    address.port = uint16_t(door.Port());
    const auto open = [&](const char* from, size_t connections) {
        ENetAddress own{};
        enet_address_set_host(&own, from);
        ENetHost* host = enet_host_create(&own, connections, enetChannels, 0, 0);
        for (size_t i = 0; i < connections; ++i) enet_host_connect(host, &address, enetChannels, 0);
        return host;
    };
    ENetHost* const ann = open("127.0.0.1", 1);
    // Another loopback address makes eve look like another machine, with three connections to
    // ann's one.
    ENetHost* const eve = open("127.0.0.2", 3);
    const auto have = [&](size_t annsConnections, size_t evesConnections) {
        const auto isDone = [&] {
            return ann->connectedPeers == annsConnections && eve->connectedPeers == evesConnections;
        };
        for (int i = 0; i < 1000 && !isDone(); ++i) {
            door.Receive(hub);
            hub.Step(EnetTime());
            door.Send();
            ENetEvent event;
            for (ENetHost* host : {ann, eve}) enet_host_service(host, &event, 1);
        }
        return isDone();
    };
    ASSERT_TRUE(have(1, 3));
    // Skips a number on each connection of the host, so that what is sent next can't be delivered
    // and stays with the hub.
    const auto holdBack = [](const ENetHost& host, size_t size) {
        for (ENetPeer& peer : std::span(host.peers, host.peerCount)) {
            ++peer.channels[0].outgoingReliableSequenceNumber;
            SendPacket(peer, MakePacket(RoomBytes(size), true));
        }
    };
    // Eve holds back 3 × 60,000 = 180,000 bytes, ann 70,000. Ann's is the largest single
    // connection, yet one of eve's must go, so what counts is the sum for an address.
    holdBack(*eve, 60'000);
    holdBack(*ann, 70'000);
    EXPECT_TRUE(have(1, 2));
    for (ENetHost* host : {ann, eve}) enet_host_destroy(host);
}

TEST(UdpTest, NobodyWaitsBehindPacketsThatMakeNoSense) {
    UdpDoor door("127.0.0.1", 0, 4);
    RoomHub hub;
    ENetAddress address{};
    enet_address_set_host(&address, "127.0.0.1");
    address.port = uint16_t(door.Port());
    ENetHost* host = enet_host_create(nullptr, 1, enetChannels, 0, 0);
    // Empty packets, and ones larger than the 4096 bytes that the library takes at most.
    for (const size_t size : {0, 0, 5000, 5000}) {
        const RoomBytes bytes(size);
        ENetBuffer buffer{const_cast<uint8_t*>(bytes.data()), size};
        enet_socket_send(host->socket, &address, &buffer, 1);
    }
    // One byte is less than the library's header of two.
    for (int i = 0; i < 1000; ++i) {
        uint8_t byte = 0;
        ENetBuffer buffer{&byte, 1};
        enet_socket_send(host->socket, &address, &buffer, 1);
    }
    enet_host_connect(host, &address, enetChannels, 0);
    enet_host_flush(host);
    // A single call has to get past all 1004 senseless packets to the request behind them. The
    // door isn't asked again, so a repeated request wouldn't help.
    door.Receive(hub);
    door.Send();
    ENetEvent event;
    EXPECT_GT(enet_host_service(host, &event, 5000), 0);
    enet_host_destroy(host);
}

TEST(UdpTest, WhoHoldsBackManyPacketsTakesNoTimeFromOthers) {
    UdpDoor door("127.0.0.1", 0, 4);
    RoomHub hub;
    LyingClient eve(door, hub);
    // None has any bytes, each belongs before all that are there, and the first one never comes.
    uint16_t next = 65535;
    double time = 0;
    // 120 rounds of 500 make 60,000 packets, numbered from 65535 down to 5536, so the number
    // doesn't wrap. At 8 bytes a command, each round fits into one packet of 4002 bytes.
    for (int i = 0; i < 120; ++i) {
        time += eve.TimeFor(500, [&](RoomWriter& writer) {
            writer.Byte(ENET_PROTOCOL_COMMAND_SEND_UNRELIABLE);
            writer.Byte(0);
            // Each waits for reliable packet 100, which is never sent. Having no bytes, they would
            // also slip past a limit that counts bytes alone.
            writer.Short(htons(100));
            writer.Short(htons(next--));
            writer.Short(0);
        });
    }
    EXPECT_LT(time, 500);
}

TEST(UdpTest, WhoConfirmsWhatNeverCameTakesNoTimeFromOthers) {
    // None of these is ever confirmed: few enough to be heard, and more.
    for (const int unconfirmed : {900, 5000}) {
        UdpDoor door("127.0.0.1", 0, 4);
        RoomHub hub;
        LyingClient eve(door, hub);
        eve.Enter("Lair");
        // Eve's host isn't served in these steps, so each event stays unconfirmed on the hub's
        // side.
        for (int i = 0; i < unconfirmed; ++i) {
            hub.RaiseEvent("Lair", 1, nullptr);
            eve.Step();
        }
        double longest = 0;
        for (int i = 0; i < 10; ++i) {
            const auto confirm = [](RoomWriter& writer) {
                writer.Byte(ENET_PROTOCOL_COMMAND_ACKNOWLEDGE);
                writer.Byte(0);
                // Confirms number 60,000, far beyond what the hub has sent, so a search through
                // the unconfirmed ones finds nothing. One measurement holds 80 × 500 = 40,000 of
                // these.
                for (const int value : {0, 60'000, 0}) writer.Short(htons(uint16_t(value)));
            };
            longest = std::max(longest, eve.TimeFor(500, confirm, 80));
        }
        EXPECT_LT(longest, 20);
    }
}

TEST(UdpTest, WhatIsLostIsSentAgainEverySecond) {
    StartEnet();
    ENetHost* host = enet_host_create(nullptr, 1, enetChannels, 0, 0);
    // Nobody answers there.
    ENetAddress address{.port = 9};
    enet_address_set_host(&address, "127.0.0.1");
    ENetPeer* peer = enet_host_connect(host, &address, enetChannels, 0);
    const uint32_t start = enet_time_get();
    // Twenty seconds pass in 400 rounds of 50 ms by setting the clock, without any sleep.
    // KeepTrying comes before each service, as in the link itself.
    for (uint32_t passed = 0; passed < 20'000; passed += 50) {
        enet_time_set(start + passed);
        KeepTrying(*peer);
        ENetEvent event;
        enet_host_service(host, &event, 0);
    }
    // The first request and one repeat in each of the following 19 seconds make 20.
    EXPECT_GE(host->totalSentPackets, 20u);
    enet_host_destroy(host);
}

TEST(UdpTest, AnUnknownHostFails) {
    Client client;
    Client::Scope scope(client);
    RoomClient& room = RoomClient::Current();
    room.RunInLoop();
    // Names under .invalid never resolve. The lookup fails in the link's thread, which then closes
    // the link without having made a peer.
    room.Connect("no.such.host.invalid", 5055, "", "1.0");
    EXPECT_TRUE(Wait([&] { return room.PeerState() == RoomPeerState::Disconnected; }));
}

TEST(Ping, MeasuresAHubAndGivesUpOnOthers) {
    const BackgroundHub hub({.port = 0});
    const Ping here("127.0.0.1", hub.Port());
    const Ping nowhere("nowhere.invalid");
    const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    // Nothing is stepped here, as both pings must finish by themselves. The steady clock keeps the
    // deadline right even if the computer's clock is set.
    while ((!here.IsDone() || !nowhere.IsDone()) && std::chrono::steady_clock::now() < deadline)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_TRUE(here.IsDone() && here.Time() >= 0 && here.Time() < 3000);
    // A ping that failed counts as done too, and only its negative time tells it from a measured
    // one.
    EXPECT_TRUE(nowhere.IsDone() && nowhere.Time() < 0);
}

}  // namespace
}  // namespace game
