#include <benchmark/benchmark.h>

#include <ctime>
#include <thread>

#include "engine/base/allocations_bench.h"
#include "room/room_protocol.h"
#include "room/test_room.h"
#include "room/udp_door.h"
#include "room/udp_link.h"

namespace game {
namespace {

constexpr int players = 16;
constexpr size_t stateSize = 400;
constexpr int statesPerSecond = 15;

double ThreadSeconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// A player that says no more than it must.
struct Streamer {
    std::unique_ptr<RoomLink> link;
    RoomOutbox outbox;
    std::vector<uint8_t> packet;
    uint32_t statesSent = 0;

    void Send(std::span<const uint8_t> message) {
        outbox.Add(*link, message);
        outbox.Flush(*link);
    }
    void Enter(int number) {
        RoomMessage login(ToHub::Login);
        login.Byte(roomProtocolVersion);
        for (int i = 0; i < 3; ++i) login.Text("");
        Send(login);
        RoomMessage create(ToHub::CreateRoom);
        create.Text("Room");
        create.Bool(true);
        create.Bool(true);
        create.Byte(players);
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
        Send(create);
        RoomMessage instantiate(ToHub::Instantiate);
        instantiate.Int(number * viewIdsPerPlayer + 1);
        instantiate.Text("Player");
        instantiate.Vector({});
        instantiate.Rotation({});
        Send(instantiate);
    }
    void SendState(int number, std::span<const uint8_t> values) {
        RoomWriter state = outbox.AddState(*link, values.size() + 8);
        state.Number(uint32_t(number * viewIdsPerPlayer + 1));
        state.Byte(0);
        state.Number(++statesSent);
        state.Bytes(values);
        outbox.Flush(*link);
    }
    int Receive() {
        int count = 0;
        bool reliable;
        while (link->Receive(packet, reliable)) {
            if (reliable) continue;
            RoomReader reader(packet);
            for (reader.Byte(); !reader.AtEnd(); ++count) {
                reader.Number();
                reader.Short();
                reader.Bytes();
            }
        }
        return count;
    }
};

// One iteration is a second of a full room; the time is what the hub's thread takes for it.
void HubRelaysStates(benchmark::State& bench) {
    UdpDoor door("127.0.0.1", 0, players);
    RoomHub hub;
    uint32_t now = 0;
    const auto step = [&] {
        door.Exchange(hub);
        hub.Step(now += RoomHub::stepMs);
        door.Exchange(hub);
    };
    std::vector<Streamer> streamers(players);
    for (int i = 0; i < players; ++i) {
        streamers[size_t(i)].link = OpenUdpLink("127.0.0.1", door.Port());
        while (streamers[size_t(i)].link->GetState() != RoomLink::State::Open) {
            step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        streamers[size_t(i)].Enter(i + 1);
        for (int wait = 0; wait < 20; ++wait) {
            step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    std::vector<uint8_t> values;
    RoomWriter(values).BytesValue(std::vector<uint8_t>(stateSize - 3, 1));

    double seconds = 0;
    int64_t relayed = 0, received = 0;
    uint64_t allocations = 0;
    const size_t sentBefore = door.BytesSent();
    for (auto _ : bench) {
        double taken = 0;
        for (uint32_t at = 0; at < 1000; at += RoomHub::stepMs) {
            // Each has its own moment.
            for (uint32_t i = 0; i < players; ++i) {
                const auto tick = [&](uint32_t time) {
                    return (time + i * 1000 / statesPerSecond / players) * statesPerSecond / 1000;
                };
                if (tick(at + RoomHub::stepMs) == tick(at)) continue;
                streamers[i].SendState(int(i + 1), values);
                relayed += players - 1;
            }
            const double start = ThreadSeconds();
            const uint64_t allocationsBefore = AllocationCount();
            step();
            allocations += AllocationCount() - allocationsBefore;
            taken += ThreadSeconds() - start;
            for (Streamer& streamer : streamers) received += streamer.Receive();
        }
        bench.SetIterationTime(taken);
        seconds += taken;
    }
    bench.counters["core_%"] = 100 * seconds / double(bench.iterations());
    bench.counters["bytes_over_payload"] =
        double(door.BytesSent() - sentBefore) / double(relayed) - double(stateSize);
    bench.counters["allocations_per_state"] = double(allocations) / double(relayed);
    bench.counters["states_per_s"] = double(relayed) / double(bench.iterations());
    bench.counters["arrived_%"] = 100 * double(received) / double(relayed);
}
BENCHMARK(HubRelaysStates)->UseManualTime()->Unit(benchmark::kMillisecond)->MinTime(1);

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
