/*
 * Measures what a frame costs the engine: calling hooks, reading through references, resuming
 * routines and tasks, and destroying a long list of siblings. The benchmarks build their objects
 * inside a client's scope and keep setup out of the timing, either before the loop or with manual
 * time. HooksByVirtualCall and ReadByPointer are the bare baselines for HooksByLoop and
 * ReadByHandle.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "engine/base/allocations_bench.h"
#include "engine/base/client.h"
#include "engine/base/main_queue.h"
#include "engine/base/task.h"
#include "engine/objects/component.h"
#include "engine/objects/loop.h"

namespace game {
namespace {

constexpr int count = 10000;

class Counter : public Component {
public:
    int64_t frames = 0;
    void OnFrame() override { ++frames; }
    // Waits for one frame after another and never ends by itself.
    Routine Forever() {
        for (;;) co_yield nullptr;
    }
};

struct Crowd {
    Client client;
    Client::Scope scope{client};
    std::vector<Ref<Counter>> counters;
    explicit Crowd(int size) {
        for (int i = 0; i < size; ++i) counters.push_back(Object::MakeWith<Counter>("counter"));
        // Gets the first frame, in which OnStart is due, out of the way before anything is
        // measured.
        Loop::Step(0.01f);
    }
};

// 10,000 per-frame hooks as the loop calls them, against a plain loop of the same virtual calls.
void HooksByVirtualCall(benchmark::State& state) {
    Crowd crowd(count);
    std::vector<Component*> plain;
    for (const auto& counter : crowd.counters) plain.push_back(counter.Get());
    for (auto _ : state) {
        for (Component* component : plain) component->OnFrame();
        // Counts as a write to all memory, so that the increments of several rounds cannot be
        // merged.
        benchmark::ClobberMemory();
    }
}
BENCHMARK(HooksByVirtualCall);

void HooksByLoop(benchmark::State& state) {
    Crowd crowd(count);
    for (auto _ : state) Loop::Step(0);
}
BENCHMARK(HooksByLoop);

// A screen's worth of references, read again and again.
void ReadByPointer(benchmark::State& state) {
    Crowd crowd(300);
    std::vector<Counter*> plain;
    for (const auto& counter : crowd.counters) plain.push_back(counter.Get());
    for (auto _ : state) {
        int64_t sum = 0;
        for (const Counter* counter : plain) sum += counter->frames;
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(ReadByPointer);

void ReadByHandle(benchmark::State& state) {
    Crowd crowd(300);
    for (auto _ : state) {
        int64_t sum = 0;
        // Each arrow goes through Ref, which throws once its object is gone; ReadByPointer does
        // without.
        for (const Ref<Counter>& counter : crowd.counters) sum += counter->frames;
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(ReadByHandle);

void ResumeRoutines(benchmark::State& state) {
    Crowd crowd(1);
    // StartRoutine runs the first step at once, so all 1,000 already wait for a next frame after
    // this.
    for (int i = 0; i < 1000; ++i) crowd.counters[0]->StartRoutine(crowd.counters[0]->Forever());
    Loop::Step(0);
    // Counted from here, so that making the routines is left out; the sum covers all rounds, not
    // one.
    const uint64_t before = AllocationCount();
    for (auto _ : state) Loop::Step(0);
    state.counters["allocations"] = double(AllocationCount() - before);
    state.SetItemsProcessed(state.iterations() * 1000);
}
BENCHMARK(ResumeRoutines);

// 10,000 siblings, each with a routine, destroyed one by one from the first.
void LeaveALongList(benchmark::State& state) {
    Client client;
    Client::Scope scope(client);
    for (auto _ : state) {
        const Ref<Object> parent = Object::Make("parent");
        std::vector<Ref<Counter>> counters;
        for (int i = 0; i < count; ++i) {
            counters.push_back(Object::MakeWith<Counter>("counter", parent));
            counters.back()->StartRoutine(counters.back()->Forever());
        }
        Loop::Step(0);
        const auto start = std::chrono::steady_clock::now();
        // Each one leaves from the front, where ObjectList::Remove only sets a null. Erasing and
        // shifting instead would move 9,999 + 9,998 + ... + 0 = 49,995,000 references.
        for (const Ref<Counter>& counter : counters) Object::DestroyNow(Ref<Object>(&counter->GetObject()));
        const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
        state.SetIterationTime(time.count());
        Object::DestroyNow(parent);
        Loop::Step(0);
    }
}
BENCHMARK(LeaveALongList)->UseManualTime();

// Taken by value, so the awaited task lives in the coroutine's own frame while it is suspended.
Task<> Await(Task<> other) {
    co_await other;
}

void ResumeTasks(benchmark::State& state) {
    Client client;
    Client::Scope scope(client);
    uint64_t allocated = 0;
    const auto resume = [&] {
        std::vector<TaskSource<>> sources(1000);
        std::vector<Task<>> tasks;
        for (const TaskSource<>& source : sources) tasks.push_back(Await(source.GetTask()));
        const uint64_t before = AllocationCount();
        const auto start = std::chrono::steady_clock::now();
        for (const TaskSource<>& source : sources) source.SetResult();
        // The coroutines go on from the client's queue, so running it belongs to the measured
        // time.
        client.Queue().Run();
        const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
        allocated += AllocationCount() - before;
        return time.count();
    };
    // The queue's two lists grow once.
    resume();
    resume();
    // Forgets what the two warm-up rounds allocated.
    allocated = 0;
    for (auto _ : state) state.SetIterationTime(resume());
    state.counters["allocations"] = double(allocated);
    state.SetItemsProcessed(state.iterations() * 1000);
}
BENCHMARK(ResumeTasks)->UseManualTime();

}  // namespace
}  // namespace game
