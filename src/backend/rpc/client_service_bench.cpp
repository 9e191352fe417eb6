/*
 * Measures remote calls beside the bare network. One benchmark sends 90 bytes to another thread
 * and back over loopback TCP; the other lets 1 or 16 threads make 1000 calls each through a single
 * ClientService to a scripted peer. Both count elapsed time, as the work is spread over threads.
 */
#include "backend/rpc/client_service.h"

#include <benchmark/benchmark.h>
#include <netinet/tcp.h>

#include "backend/rpc/scripted_peer.h"

namespace game {
namespace {

// A remote call and its answer are about as long.
constexpr size_t messageSize = 90;

// What the network itself costs: the same bytes back and forth between two threads.
void BM_TcpEcho(benchmark::State& state) {
    int ends[2];
    {
        const int listener = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        socklen_t size = sizeof(address);
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        bind(listener, reinterpret_cast<sockaddr*>(&address), size);
        listen(listener, 1);
        // The port was left at 0, so the system has chosen one; it is read back for connect.
        getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
        ends[0] = socket(AF_INET, SOCK_STREAM, 0);
        // One thread can open both ends: the system completes the handshake for the listening
        // socket before accept is called.
        if (connect(ends[0], reinterpret_cast<sockaddr*>(&address), size))
            return state.SkipWithError("connect");
        ends[1] = accept(listener, nullptr, nullptr);
        close(listener);
    }
    const int on = 1;
    // Without this, small messages could be held back to be merged, and that delay would be
    // measured.
    for (const int end : ends) setsockopt(end, IPPROTO_TCP, TCP_NODELAY, &on, sizeof(on));
    std::thread other([&] {
        char bytes[messageSize];
        while (recv(ends[1], bytes, sizeof(bytes), MSG_WAITALL) == ssize_t(messageSize)) {
            send(ends[1], bytes, sizeof(bytes), 0);
        }
    });
    char bytes[messageSize] = {};
    for (auto _ : state) {
        send(ends[0], bytes, sizeof(bytes), 0);
        recv(ends[0], bytes, sizeof(bytes), MSG_WAITALL);
    }
    // Makes the recv of the other thread return less than a full message, which ends its loop;
    // without it join would wait for ever.
    shutdown(ends[0], SHUT_RDWR);
    other.join();
    for (const int end : ends) close(end);
}
BENCHMARK(BM_TcpEcho)->UseRealTime();

// Calls of several threads over one connection.
void BM_RemoteCalls(benchmark::State& state) {
    Client client;
    Client::Scope scope(client);
    ScriptedPeer peer;
    peer.Answer("PlayerRemoteService.getPlayer",
                [](const auto& request, auto& response) { *response.mutable_return_() = request.params(0); });
    ClientService service;
    service.Connect("127.0.0.1", peer.Port());
    const int threads = int(state.range(0));
    const int calls = 1000;
    const BinaryValue argument{.isNull = false, .array = {}, .one = "0123"};
    for (auto _ : state) {
        std::vector<Task<>> callers;
        for (int i = 0; i < threads; ++i) {
            callers.push_back(Task<>::Run([&] {
                for (int k = 0; k < calls; ++k) {
                    benchmark::DoNotOptimize(service.Call("PlayerRemoteService", "getPlayer", {argument}));
                }
            }));
        }
        for (const Task<>& caller : callers) caller.Result();
    }
    state.SetItemsProcessed(state.iterations() * threads * calls);
    // The inverted rate is the elapsed time divided by the calls of all threads: 16,000 calls in
    // 0.8 s show as 50 µs, though each of 16 callers waits about 16 times as long for an answer.
    state.counters["time per call"] =
        benchmark::Counter(double(state.iterations() * threads * calls),
                           benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}
BENCHMARK(BM_RemoteCalls)->Arg(1)->Arg(16)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
