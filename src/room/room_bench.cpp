#include <benchmark/benchmark.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstring>
#include <list>
#include <random>
#include <thread>

#include "engine/base/allocations_bench.h"
#include "engine/base/mutex.h"
#include "engine/base/worked_time.h"
#include "room/lossy_line.h"
#include "room/room_protocol.h"
#include "room/run_hub.h"
#include "room/test_room.h"
#include "room/udp_door.h"
#include "room/udp_link.h"

namespace game {
namespace {

// As bots in a deathmatch of ten have it.
constexpr int roomCount = 100, playersOfRoom = 10;
constexpr int statesPerSecond = 15;
constexpr double callsPerSecond = 1.8;
constexpr size_t stateSize = 130, callSize = 24;
// Seconds. Those whose delay is measured look far more often than players do.
constexpr double frame = 1.0 / 60, watchedFrame = 0.001, pause = 0.002;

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

// A client that says no more than it must, and never makes up for what it was too late to say: a thousand who
// did so after coming in at once would keep a hub from its work for seconds.
class Streamer {
public:
    // Everybody has their own moment.
    Streamer(int port, int room, double frame, double phase)
        : link(OpenUdpLink("127.0.0.1", port)), room(room), frame(frame) {
        nextFrame = Now() + phase * frame;
        nextState = Now() + phase / statesPerSecond;
        nextCall = Now() + phase / callsPerSecond;
    }

    bool IsPlaying() const { return number != 0; }
    // Milliseconds from others' sending to here.
    std::vector<double> stateDelays, callDelays;

    void Frame() {
        if (Now() < nextFrame) return;
        nextFrame = std::max(nextFrame + frame, Now());
        if (!isEntering && link->GetState() == RoomLink::State::Open) Enter();
        bool isReliable;
        while (link->Receive(packet, isReliable)) Receive(packet, isReliable);
        if (!IsPlaying() || Now() < nextState) return;
        nextState = std::max(nextState + 1.0 / statesPerSecond, Now());
        std::vector<uint8_t> values;
        RoomWriter(values).BytesValue(Stamped(stateSize));
        RoomWriter state = outbox.AddState(*link, values.size() + 8);
        state.Number(uint32_t(View()));
        state.Byte(0);
        state.Number(++statesSent);
        state.Bytes(values);
        if (Now() >= nextCall) {
            nextCall = std::max(nextCall + 1 / callsPerSecond, Now());
            RoomMessage call(ToHub::Call);
            call.Int(View());
            call.Bool(false);
            call.Text("HitViaServer");
            call.BytesValue(Stamped(callSize));
            outbox.Add(*link, call);
        }
        outbox.Flush(*link);
    }

private:
    void Enter() {
        isEntering = true;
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
            message.Byte();
            message.Byte();
            message.Bool();
            message.Int();
            message.Text();
            callDelays.push_back(1000 * Age(message.BytesValue()));
        }
    }

    std::unique_ptr<RoomLink> link;
    RoomOutbox outbox;
    std::vector<uint8_t> packet;
    const int room;
    const double frame;
    bool isEntering = false;
    int number = 0;
    uint32_t statesSent = 0;
    double nextFrame, nextState, nextCall;
};

// What the hub's thread has used so far, as it tells by itself.
struct HubUse {
    double time = 0, processor = 0;
    uint64_t allocations = 0;
    UdpTraffic traffic;
};

class WatchedHub {
public:
    // One address gets half of all places.
    WatchedHub() : door("127.0.0.1", 0, 2 * roomCount * playersOfRoom) {
        HubSettings settings;
        settings.watch = [this](const RoomHub&) {
            const Lock lock(mutex);
            use = {Now(), WorkedMilliseconds() / 1000, AllocationCount(), door.Traffic()};
        };
        thread = std::thread([this, settings] { RunHub(door, settings, isEnding); });
    }
    ~WatchedHub() {
        isEnding = true;
        thread.join();
    }
    int Port() const { return door.Port(); }
    HubUse Use() {
        const Lock lock(mutex);
        return use;
    }

private:
    UdpDoor door;
    Mutex mutex;
    HubUse use GUARDED_BY(mutex);
    std::atomic<bool> isEnding{false};
    std::thread thread;
};

double PartOf(std::vector<double>& values, double part) {
    if (values.empty()) return 0;
    const auto at = values.begin() + ptrdiff_t(double(values.size() - 1) * part);
    std::nth_element(values.begin(), at, values.end());
    return *at;
}

// A hub in real time, with matches in all of its rooms. The first one's players tell how long everything
// takes.
void HubOfAHundredRooms(benchmark::State& bench) {
    WatchedHub hub;
    std::vector<double> stateDelays, callDelays;
    std::atomic<int> playing{0};
    std::atomic<bool> isMeasuring{false}, isEnding{false};
    const auto play = [&](int first, int last, double frame, double pause) {
        std::mt19937 random(unsigned(first) + 1);
        std::uniform_real_distribution<double> phase;
        std::list<Streamer> players;
        for (int i = first * playersOfRoom; i < last * playersOfRoom; ++i)
            players.emplace_back(hub.Port(), i / playersOfRoom, frame, phase(random));
        for (bool isReady = false; !isEnding;) {
            for (Streamer& player : players) {
                player.Frame();
                if (!isMeasuring) player.stateDelays.clear(), player.callDelays.clear();
            }
            if (!isReady && std::ranges::all_of(players, &Streamer::IsPlaying))
                isReady = true, playing += last - first;
            std::this_thread::sleep_for(std::chrono::duration<double>(pause));
        }
        if (first > 0) return;
        for (const Streamer& player : players) {
            stateDelays.insert(stateDelays.end(), player.stateDelays.begin(), player.stateDelays.end());
            callDelays.insert(callDelays.end(), player.callDelays.begin(), player.callDelays.end());
        }
    };
    std::vector<std::thread> threads;
    threads.emplace_back(play, 0, 1, watchedFrame, watchedFrame);
    threads.emplace_back(play, 1, roomCount, frame, pause);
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

// How prompt hits are at a round trip of 60 ms, when so many packets of a hundred get lost each way.
void CallsOnABadLine(benchmark::State& bench) {
    const BackgroundHub hub({.port = 0});
    const LossyLine line(hub.Port(), double(bench.range(0)) / 100, 30);
    std::list<Streamer> players;
    for (int i = 0; i < 5 * playersOfRoom; ++i)
        players.emplace_back(line.Port(), i / playersOfRoom, frame, double(i * 7 % 50) / 50);
    const auto play = [&](const std::function<bool()>& isEnough) {
        while (!isEnough()) {
            for (Streamer& player : players) player.Frame();
            std::this_thread::sleep_for(std::chrono::duration<double>(pause));
        }
    };
    play([&] { return std::ranges::all_of(players, &Streamer::IsPlaying); });
    double end = Now() + 3;
    play([&] { return Now() > end; });
    for (Streamer& player : players) player.callDelays.clear();
    end = Now() + 20;
    for (auto _ : bench) play([&] { return Now() > end; });
    std::vector<double> delays;
    for (const Streamer& player : players)
        delays.insert(delays.end(), player.callDelays.begin(), player.callDelays.end());
    bench.counters["calls"] = double(delays.size());
    bench.counters["call_ms"] = PartOf(delays, 0.5);
    bench.counters["call_ms_95"] = PartOf(delays, 0.95);
    bench.counters["call_ms_99"] = PartOf(delays, 0.99);
    bench.counters["call_ms_max"] = PartOf(delays, 1);
}
BENCHMARK(CallsOnABadLine)->Arg(0)->Arg(2)->Arg(5)->Iterations(1)->Unit(benchmark::kSecond);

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

// One iteration is a frame in which the score of a player with a picture changes.
void WriteBesideAPicture(benchmark::State& bench) {
    TestRoom room;
    Guest& guest = room.AddInRoom("ann");
    guest.Do([](RoomClient& client) {
        client.Callbacks.Clear();
        client.LocalPlayer().SetProperties({{"avatar", RoomBytes(7000)}});
    });
    room.Run(1000);
    int32_t score = 0;
    for (auto _ : bench) {
        guest.Do([&](RoomClient& client) { client.LocalPlayer().SetProperties({{"score", ++score}}); });
        room.Frame();
    }
    if (!guest.Do([](RoomClient& client) { return client.IsInRoom(); })) bench.SkipWithError("Thrown out");
}
BENCHMARK(WriteBesideAPicture)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
