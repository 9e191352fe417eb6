#include <benchmark/benchmark.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstring>
#include <ctime>
#include <list>
#include <mutex>
#include <random>
#include <thread>

#include "engine/base/allocations_bench.h"
#include "room/enet_packets.h"
#include "room/room_protocol.h"
#include "room/run_hub.h"
#include "room/test_room.h"
#include "room/udp_door.h"

namespace game {
namespace {

// As bots in a deathmatch of ten have it.
constexpr int roomCount = 100, playersOfRoom = 10;
constexpr int statesPerSecond = 15;
constexpr double callsPerSecond = 1.8;
constexpr size_t stateSize = 130, callSize = 24;
// Seconds between two looks at the players. Longer ones would have them speak in chorus.
constexpr double pause = 0.003, watchedPause = 0.0005;

double Now() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// The time of sending, and as much more as it takes.
std::vector<uint8_t> Stamped(size_t size) {
    std::vector<uint8_t> bytes(size, 1);
    const double now = Now();
    std::memcpy(bytes.data(), &now, sizeof now);
    return bytes;
}
double Age(std::span<const uint8_t> stamped) {
    double then = 0;
    std::memcpy(&then, stamped.data(), sizeof then);
    return Now() - then;
}

// One of many connections over one socket: a thread for each would cost more than what is measured.
class StreamerLink : public RoomLink {
public:
    explicit StreamerLink(ENetPeer& peer) : peer(peer) {}
    State GetState() override { return State::Open; }
    uint32_t Silence() override { return 0; }
    void Send(std::span<const uint8_t> bytes, bool reliable) override {
        SendPacket(peer, MakePacket(bytes, reliable));
    }
    bool Receive(std::vector<uint8_t>&, bool&) override { return false; }

private:
    ENetPeer& peer;
};

// A client that says no more than it must.
class Streamer {
public:
    Streamer(ENetPeer& peer, int room, double phase)
        : link(std::make_unique<StreamerLink>(peer)), room(room) {
        nextState = Now() + phase / statesPerSecond;
        nextCall = Now() + phase / callsPerSecond;
    }

    bool IsPlaying() const { return number != 0; }
    // Milliseconds from others' sending to here.
    std::vector<double> stateDelays, callDelays;

    void Send() {
        if (!IsPlaying() || Now() < nextState) return;
        nextState += 1.0 / statesPerSecond;
        std::vector<uint8_t> values;
        RoomWriter(values).BytesValue(Stamped(stateSize));
        RoomWriter state = outbox.AddState(*link, values.size() + 8);
        state.Number(uint32_t(View()));
        state.Byte(0);
        state.Number(++statesSent);
        state.Bytes(values);
        if (Now() >= nextCall) {
            nextCall += 1 / callsPerSecond;
            RoomMessage call(ToHub::Call);
            call.Int(View());
            call.Bool(false);
            call.Text("HitViaServer");
            call.BytesValue(Stamped(callSize));
            outbox.Add(*link, call);
        }
        outbox.Flush(*link);
    }

    void Enter() {
        RoomMessage login(ToHub::Login);
        login.Byte(roomProtocolVersion);
        for (int i = 0; i < 3; ++i) login.Text("");
        outbox.Add(*link, login);
        RoomMessage create(ToHub::CreateRoom);
        create.Text("Room " + std::to_string(room));
        create.Bool(true);
        create.Bool(true);
        create.Byte(playersOfRoom);
        create.Number(0);
        create.Number(0);
        create.Bool(false);
        create.Table({});
        create.Texts({});
        create.Text("");
        create.Bool(false);
        create.Texts({});
        create.Table({});
        create.Fixed(uint64_t(0));
        outbox.Add(*link, create);
        outbox.Flush(*link);
    }
    void Receive(std::span<const uint8_t> packet, bool isReliable) {
        while (isReliable && !packet.empty()) Hear(RoomReader(NextMessage(packet, maxMessageDown)));
        RoomReader states(packet);
        for (states.Byte(); !states.AtEnd();) {
            states.Number();
            states.Short();
            stateDelays.push_back(1000 * Age(RoomReader(states.Bytes()).BytesValue()));
        }
    }

private:
    int View() const { return number * viewIdsPerPlayer + 1; }

    void Hear(RoomReader message) {
        const ToClient kind = ToClient(message.Byte());
        if (kind == ToClient::Joined) {
            message.Bool();
            number = message.Int();
            RoomMessage instantiate(ToHub::Instantiate);
            instantiate.Int(View());
            instantiate.Text("Player");
            instantiate.Vector({});
            instantiate.Rotation({});
            outbox.Add(*link, instantiate);
        } else if (kind == ToClient::Called || kind == ToClient::CalledByMaster) {
            message.Fixed();
            message.Int();
            message.Int();
            message.Text();
            callDelays.push_back(1000 * Age(message.BytesValue()));
        }
    }

    std::unique_ptr<RoomLink> link;
    RoomOutbox outbox;
    const int room;
    int number = 0;
    uint32_t statesSent = 0;
    double nextState, nextCall;
};

// All players of a room.
class Crowd {
public:
    Crowd(int port, int room) : host(enet_host_create(nullptr, playersOfRoom, enetChannels, 0, 0)) {
        ReceiveLoosePackets(*host);
        ENetAddress address{};
        enet_address_set_host(&address, "127.0.0.1");
        address.port = uint16_t(port);
        players.reserve(playersOfRoom);
        std::mt19937 random(unsigned(room) + 1);
        std::uniform_real_distribution<double> phase;
        for (int i = 0; i < playersOfRoom; ++i) {
            ENetPeer& peer = *enet_host_connect(host, &address, enetChannels, 0);
            peer.data = &players.emplace_back(peer, room, phase(random));
        }
    }
    ~Crowd() { enet_host_destroy(host); }
    Crowd(const Crowd&) = delete;

    void Frame() {
        ENetEvent event;
        while (enet_host_service(host, &event, 0) > 0) {
            Streamer& player = *static_cast<Streamer*>(event.peer->data);
            if (event.type == ENET_EVENT_TYPE_CONNECT) PreparePeer(*event.peer), player.Enter();
            if (event.type != ENET_EVENT_TYPE_RECEIVE) continue;
            player.Receive({event.packet->data, event.packet->dataLength},
                           event.packet->flags & ENET_PACKET_FLAG_RELIABLE);
            enet_packet_destroy(event.packet);
        }
        for (Streamer& player : players) player.Send();
        enet_host_flush(host);
    }
    bool IsPlaying() const { return std::ranges::all_of(players, &Streamer::IsPlaying); }

    std::vector<Streamer> players;

private:
    ENetHost* host;
};

// What the hub's thread has used so far, as it tells by itself.
struct HubUse {
    double time = 0, processor = 0;
    uint64_t allocations = 0;
    UdpTraffic traffic;
};

class WatchedHub {
public:
    WatchedHub() : door("127.0.0.1", 0, roomCount * playersOfRoom) {
        HubSettings settings;
        settings.watch = [this](const RoomHub&) {
            timespec time;
            clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
            std::lock_guard lock(mutex);
            use = {Now(), double(time.tv_sec) + double(time.tv_nsec) * 1e-9, AllocationCount(),
                   door.Traffic()};
        };
        thread = std::thread([this, settings] { RunHub(door, settings, isEnding); });
    }
    ~WatchedHub() {
        isEnding = true;
        thread.join();
    }
    int Port() const { return door.Port(); }
    HubUse Use() {
        std::lock_guard lock(mutex);
        return use;
    }

private:
    UdpDoor door;
    std::mutex mutex;
    HubUse use;
    std::atomic<bool> isEnding{false};
    std::thread thread;
};

double PartOf(std::vector<double>& values, double part) {
    if (values.empty()) return 0;
    const auto at = values.begin() + ptrdiff_t(double(values.size() - 1) * part);
    std::nth_element(values.begin(), at, values.end());
    return *at;
}

// A hub in real time, with matches in all of its rooms. The first one's players tell how long everything takes.
void HubOfAHundredRooms(benchmark::State& bench) {
    WatchedHub hub;
    std::vector<double> stateDelays, callDelays;
    std::atomic<int> playing{0};
    std::atomic<bool> isMeasuring{false}, isEnding{false};
    const auto play = [&](int first, int last, double wait) {
        std::list<Crowd> rooms;
        for (int room = first; room < last; ++room) rooms.emplace_back(hub.Port(), room);
        bool isReady = false;
        while (!isEnding) {
            const double start = Now();
            for (Crowd& room : rooms) room.Frame();
            if (!isReady && std::ranges::all_of(rooms, &Crowd::IsPlaying))
                isReady = true, playing += last - first;
            for (Streamer& player : rooms.front().players) {
                if (!isMeasuring) player.stateDelays.clear(), player.callDelays.clear();
            }
            std::this_thread::sleep_for(std::chrono::duration<double>(start + wait - Now()));
        }
        if (first > 0) return;
        for (const Streamer& player : rooms.front().players) {
            stateDelays.insert(stateDelays.end(), player.stateDelays.begin(), player.stateDelays.end());
            callDelays.insert(callDelays.end(), player.callDelays.begin(), player.callDelays.end());
        }
    };
    std::vector<std::thread> threads;
    threads.emplace_back(play, 0, 1, watchedPause);
    threads.emplace_back(play, 1, roomCount, pause);
    while (playing < roomCount) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    std::this_thread::sleep_for(std::chrono::seconds(1));

    isMeasuring = true;
    const HubUse before = hub.Use();
    for (auto _ : bench) std::this_thread::sleep_for(std::chrono::seconds(5));
    const HubUse after = hub.Use();
    isEnding = true;
    for (std::thread& thread : threads) thread.join();

    const double seconds = after.time - before.time;
    const auto each = [&](uint64_t UdpTraffic::* count) {
        return double(after.traffic.*count - before.traffic.*count) / seconds / (roomCount * playersOfRoom);
    };
    bench.counters["core_%"] = 100 * (after.processor - before.processor) / seconds;
    bench.counters["allocations_per_s"] = double(after.allocations - before.allocations) / seconds;
    bench.counters["player_gets_packets"] = each(&UdpTraffic::packetsSent);
    bench.counters["player_gets_bytes"] = each(&UdpTraffic::bytesSent);
    bench.counters["player_sends_packets"] = each(&UdpTraffic::packetsReceived);
    bench.counters["player_sends_bytes"] = each(&UdpTraffic::bytesReceived);
    bench.counters["state_ms"] = PartOf(stateDelays, 0.5);
    bench.counters["state_ms_99"] = PartOf(stateDelays, 0.99);
    bench.counters["call_ms"] = PartOf(callDelays, 0.5);
    bench.counters["call_ms_99"] = PartOf(callDelays, 0.99);
}
BENCHMARK(HubOfAHundredRooms)->Iterations(1)->Unit(benchmark::kSecond);

// One iteration is a second of a whole room in this process, clients included.
void RoomOfTen(benchmark::State& bench) {
    TestRoom room(1, {.latency = 30, .jitter = 20, .loss = 0.01f});
    for (int i = 0; i < 10; ++i) {
        Guest& guest = room.AddInRoom("p" + std::to_string(i));
        guest.Do([](RoomClient& client) {
            client.Objects()
                .Instantiate("Toy", Vector3::Zero, Quaternion())
                ->Find<RoomView>()
                ->SetMode(RoomView::Mode::Unreliable);
        });
    }
    room.Run(1000);
    for (auto _ : bench) {
        for (int i = 0; i < 60; ++i) {
            // Shots and hits.
            Guest& guest = *room.guests[size_t(i % 10)];
            guest.Do([](RoomClient& client) { client.Objects().Find(1001)->Call("Say", {"hit"}); });
            room.Frame();
        }
    }
    bench.counters["times_real_time"] =
        benchmark::Counter(double(bench.iterations()) * 0.96, benchmark::Counter::kIsRate);
}
BENCHMARK(RoomOfTen)->Unit(benchmark::kMillisecond);

// One iteration is a frame in which the scores of a player with a picture change ten times.
void WriteBesideAPicture(benchmark::State& bench) {
    TestRoom room;
    Guest& guest = room.AddInRoom("ann");
    guest.Do([](RoomClient& client) {
        client.Callbacks.Clear();
        client.LocalPlayer().SetProperties({{"avatar", RoomBytes(100000)}});
    });
    room.Run(1000);
    int32_t score = 0;
    for (auto _ : bench) {
        guest.Do([&](RoomClient& client) {
            for (int i = 0; i < 10; ++i) client.LocalPlayer().SetProperties({{"score", ++score}});
        });
        room.Frame();
    }
}
BENCHMARK(WriteBesideAPicture)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
