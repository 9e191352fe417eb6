#include "backend/rpc/rpc_connection.h"

#include <semaphore.h>

#include "backend/rpc/binary_value_message.h"
#include "backend/rpc/connection_error.h"
#include "backend/rpc/frame_reader.h"
#include "backend/rpc/logger.h"
#include "backend/rpc/rpc_error.h"
#include "backend/schema/message_codec.h"
#include "backend/schema/rpc_message.pb.h"

namespace game {

using std::chrono::milliseconds;
using std::chrono::steady_clock;

namespace {

std::mt19937_64 SeededRandom() {
    std::random_device device;
    std::seed_seq seed{device(), device(), device(), device(), device(), device()};
    return std::mt19937_64(seed);
}

}  // namespace

// Wakes the one thread that waits for it, for less than half of what a condition variable costs.
class RpcConnection::Signal {
public:
    Signal() { sem_init(&semaphore, 0, 0); }
    ~Signal() { sem_destroy(&semaphore); }
    void Set() {
        isSet.store(true, std::memory_order_release);
        sem_post(&semaphore);
    }
    // False when the deadline came first.
    bool WaitUntil(steady_clock::time_point deadline) {
        const int64_t time = deadline.time_since_epoch().count();
        const timespec until{time_t(time / 1'000'000'000), long(time % 1'000'000'000)};
        while (!isSet.load(std::memory_order_acquire)) {
            if (sem_clockwait(&semaphore, CLOCK_MONOTONIC, &until) != 0 && errno == ETIMEDOUT) return false;
        }
        return true;
    }

private:
    std::atomic<bool> isSet{false};
    sem_t semaphore;
};

struct RpcConnection::PendingCall {
    // Set once; the rest is the caller's from then on.
    Signal ended;
    // Absent when the connection ended first.
    std::optional<schema::rpc::RpcResponse> response;
    // Whom to wake next.
    std::shared_ptr<PendingCall> followers[2];
};

// The calls whose answers came together. Waking a thread costs more than all else that is done for an answer, so the
// callers share the work: each wakes two others.
struct RpcConnection::AnsweredCalls {
    std::vector<std::shared_ptr<PendingCall>> all;
    ~AnsweredCalls() {
        for (size_t i = 1; i < all.size(); ++i) all[(i - 1) / 2]->followers[(i - 1) % 2] = all[i];
        if (!all.empty()) all[0]->ended.Set();
    }
};

RpcConnection::RpcConnection(TcpSocket socket, const ConnectionSettings& settings, std::function<void()> lost)
    : settings(settings), socket(std::move(socket)), random(SeededRandom()) {
    receiving = std::thread([this, client = &Client::Current(), lost = std::move(lost)] {
        Client::Scope scope(client);
        Run(lost);
    });
}

BinaryValue RpcConnection::Call(std::string_view service, std::string_view method, std::vector<BinaryValue> params,
                                const CancellationToken& token) {
    auto deadline = steady_clock::now() + milliseconds(settings.RequestTimeout);
    schema::rpc::RpcRequest request;
    request.set_servicename(service.data(), service.size());
    request.set_methodname(method.data(), method.size());
    for (BinaryValue& param : params) ToMessage(std::move(param), *request.add_params());

    const auto call = std::make_shared<PendingCall>();
    {
        std::lock_guard lock(callsMutex);
        if (!up) throw ConnectionFailedException();
        request.set_id(NewId());
        calls.emplace(request.id(), call);
    }
    SendFrame(schema::Encode(request));
    if (Logger::LogDebug()) {
        Logger::Debug("Request2 " + request.servicename() + "." + request.methodname() + " (" + request.id() + ") successfully send");
    }

    // A token can't wake anybody, so one that may fire is looked at now and then.
    while (!call->ended.WaitUntil(token.CanBeCanceled() ? std::min(deadline, steady_clock::now() + milliseconds(50)) : deadline)) {
        if (!token.IsCancellationRequested() && steady_clock::now() < deadline) continue;
        if (Forget(request.id())) {
            token.ThrowIfCancellationRequested();
            throw RequestTimeoutException("Превышено время ожидания " + request.servicename() + "." + request.methodname());
        }
        // The answer came just now.
        deadline = steady_clock::time_point::max();
    }
    for (const std::shared_ptr<PendingCall>& follower : call->followers) {
        if (follower) follower->ended.Set();
    }
    if (!call->response) throw ConnectionFailedException();
    schema::rpc::RpcResponse& response = *call->response;
    if (response.has_exception()) {
        RpcException::Details details;
        for (const auto& entry : response.exception().params()) details[entry.key()] = entry.value();
        std::rethrow_exception(RpcException::Make(response.exception().id(), response.exception().code(), std::move(details)));
    }
    return response.has_return_() ? FromMessage(*response.mutable_return_()) : BinaryValue::Null();
}

bool RpcConnection::Close() {
    if (!up.exchange(false)) return false;
    Logger::Debug("Closing TcpClient");
    socket.Shutdown();
    std::unordered_map<std::string, std::shared_ptr<PendingCall>> waiting;
    {
        std::lock_guard lock(callsMutex);
        waiting.swap(calls);
    }
    for (auto& [id, call] : waiting) call->ended.Set();
    std::lock_guard lock(sendMutex);
    blockedChanged.notify_one();
    return true;
}

void RpcConnection::Join() {
    std::lock_guard lock(joining);
    if (receiving.joinable()) receiving.join();
}

void RpcConnection::Run(const std::function<void()>& lost) {
    std::thread delivery, sending;
    const auto start = [client = &Client::Current()](auto work) {
        return std::thread([client, work] {
            Client::Scope scope(client);
            try {
                work();
            } catch (...) {
                Logger::CurrentException();
            }
        });
    };
    try {
        delivery = start([this] { events.Run(); });
        sending = start([this] { PingAndWriteRest(); });
        Receive();
    } catch (const SocketException& error) {
        Logger::Debug(error.Message());
    } catch (...) {
        Logger::CurrentException();
    }
    const bool isLost = Close();
    events.Stop();
    if (delivery.joinable()) delivery.join();
    if (sending.joinable()) sending.join();
    if (!isLost) return;
    Logger::Debug("Connection Fail");
    try {
        lost();
    } catch (...) {
        Logger::CurrentException();
    }
}

void RpcConnection::Receive() {
    FrameReader frames;
    while (up) {
        const FrameReader::Space space = frames.FreeSpace();
        frames.Add(socket.Receive(space.data, space.size));
        isAlive = true;
        AnsweredCalls answered;
        // Bodies of one byte or none are only a sign of life.
        while (const auto body = frames.Next()) {
            if (body->size() >= 2) Handle(*body, answered);
        }
    }
}

void RpcConnection::Handle(std::string_view body, AnsweredCalls& answered) {
    schema::rpc::ResponseMessage message;
    try {
        schema::Decode(body, message);
    } catch (...) {
        return Logger::CurrentException();
    }
    if (message.has_rpcresponse()) {
        schema::rpc::RpcResponse& response = *message.mutable_rpcresponse();
        if (Logger::LogDebug()) Logger::Debug("RpcResponse " + response.id() + " from server");
        // Nobody waits any more after a time-out, and for a second answer to the same call.
        if (std::shared_ptr<PendingCall> call = Forget(response.id())) {
            call->response = std::move(response);
            answered.all.push_back(std::move(call));
        }
    } else if (message.has_eventresponse()) {
        schema::rpc::EventResponse& event = *message.mutable_eventresponse();
        if (Logger::LogDebug()) Logger::Debug("EventResponse" + event.listenername() + "." + event.eventname() + " from server");
        ServerEvent pushed{event.listenername(), event.eventname(), {}};
        for (schema::rpc::BinaryValue& param : *event.mutable_params()) pushed.params.push_back(FromMessage(param));
        events.Add(std::move(pushed));
    } else {
        Logger::Error("Invalid response message, response and command is null");
    }
}

std::shared_ptr<RpcConnection::PendingCall> RpcConnection::Forget(const std::string& id) {
    std::lock_guard lock(callsMutex);
    const auto found = calls.find(id);
    if (found == calls.end()) return nullptr;
    std::shared_ptr<PendingCall> call = std::move(found->second);
    calls.erase(found);
    return call;
}

// 128 random bits as "8-4-4-4-12" digits.
std::string RpcConnection::NewId() {
    char text[37];
    const uint64_t high = random(), low = random();
    std::snprintf(text, sizeof(text), "%08x-%04x-%04x-%04x-%012llx", unsigned(high >> 32), unsigned(high >> 16 & 0xffff),
                  unsigned(high & 0xffff), unsigned(low >> 48), (unsigned long long)(low & 0xffff'ffff'ffff));
    return text;
}

void RpcConnection::SendFrame(std::string_view body) {
    const auto size = uint32_t(body.size());
    const char header[] = {char(size >> 24), char(size >> 16), char(size >> 8), char(size)};
    std::unique_lock lock(sendMutex);
    added.append(header, sizeof(header)).append(body);
    if (writing) return;
    writing = true;
    Write(lock);
}

void RpcConnection::Write(std::unique_lock<std::mutex>& lock) {
    for (;;) {
        if (written == outgoing.size()) {
            outgoing.clear();
            written = 0;
            outgoing.swap(added);
            blocked = false;
            writing = !outgoing.empty();
            if (!writing) return;
        }
        lock.unlock();
        size_t sent = 0;
        try {
            sent = socket.Send(outgoing.data() + written, outgoing.size() - written);
        } catch (const SocketException& error) {
            // The receive thread ends the connection. `writing` stays set: nobody writes any more.
            Logger::Debug(error.Message());
            socket.Shutdown();
            lock.lock();
            blocked = false;
            return;
        }
        lock.lock();
        written += sent;
        if (sent == 0) {
            blocked = true;
            blockedChanged.notify_one();
            return;
        }
    }
}

void RpcConnection::PingAndWriteRest() {
    const std::string ping(1, char(settings.PongSignal));
    const milliseconds interval(settings.Timeout);
    auto nextPing = steady_clock::now() + interval;
    std::unique_lock lock(sendMutex);
    while (up) {
        if (blocked) {
            lock.unlock();
            socket.WaitToSend(nextPing);
            lock.lock();
            Write(lock);
        } else {
            blockedChanged.wait_until(lock, nextPing, [this] { return blocked || !up; });
        }
        if (steady_clock::now() < nextPing) continue;
        nextPing = steady_clock::now() + interval;
        lock.unlock();
        if (!isAlive.exchange(false)) {
            Logger::Debug("PingPong failed");
            return socket.Shutdown();
        }
        SendFrame(ping);
        Logger::Debug("Ping sent successfully!");
        lock.lock();
    }
}

}  // namespace game
