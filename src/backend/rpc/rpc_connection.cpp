#include "backend/rpc/rpc_connection.h"

#include <semaphore>

#include "backend/rpc/binary_value_message.h"
#include "backend/rpc/connection_error.h"
#include "backend/rpc/frame_reader.h"
#include "backend/rpc/logger.h"
#include "backend/rpc/rpc_error.h"
#include "backend/schema/message_codec.h"
#include "backend/schema/rpc_message.pb.h"
#include "engine/text/identifier.h"

namespace game {

using std::chrono::microseconds;
using std::chrono::milliseconds;
using std::chrono::steady_clock;

namespace {

// How often threads ask for what nobody holds for long.
constexpr int lockTries = 1000;

}  // namespace

// Wakes the one thread that waits for it, for less than half of what a condition variable costs.
class RpcConnection::Signal {
public:
    void Set() {
        isSet.store(true, std::memory_order_release);
        semaphore.release();
    }
    // Waits without falling asleep, while others may use the processor.
    void WatchUntil(steady_clock::time_point time) const {
        while (!isSet.load(std::memory_order_acquire) && steady_clock::now() < time)
            std::this_thread::yield();
    }
    // False when the deadline came first.
    bool WaitUntil(steady_clock::time_point deadline) {
        return isSet.load(std::memory_order_acquire) || semaphore.try_acquire_until(deadline);
    }

private:
    std::atomic<bool> isSet{false};
    std::binary_semaphore semaphore{0};
};

struct RpcConnection::PendingCall {
    // Set once; the rest is the caller's from then on.
    Signal ended;
    // The bytes of the message with the answer; absent when the connection ended first.
    std::optional<std::string> response;
};

// The calls whose answers came together. To wake their callers takes longer than all else, so it is done
// last.
struct RpcConnection::AnsweredCalls {
    std::vector<std::shared_ptr<PendingCall>> all;
    ~AnsweredCalls() {
        for (const std::shared_ptr<PendingCall>& call : all) call->ended.Set();
    }
};

RpcConnection::RpcConnection(TcpSocket socket, const ConnectionSettings& settings, std::function<void()> lost)
    : settings(settings), socket(std::move(socket)) {
    receiving = std::thread([this, client = &Client::Current(), lost = std::move(lost)] {
        Client::Scope scope(client);
        Run(lost);
    });
}

BinaryValue RpcConnection::Call(std::string_view service, std::string_view method,
                                std::vector<BinaryValue> params, const CancellationToken& token) {
    const auto start = steady_clock::now();
    auto deadline = start + milliseconds(settings.RequestTimeout);
    schema::rpc::RpcRequest request;
    request.set_servicename(service.data(), service.size());
    request.set_methodname(method.data(), method.size());
    for (BinaryValue& param : params) ToMessage(std::move(param), *request.add_params());
    request.set_id(MakeIdentifier());

    const auto call = std::make_shared<PendingCall>();
    bool othersCall = false;
    {
        const Lock lock(callsMutex, lockTries);
        if (!up) throw ConnectionFailedException();
        othersCall = !calls.empty();
        calls.emplace(request.id(), call);
    }
    SendFrame(schema::Encode(request), othersCall);
    if (Logger::LogDebug()) {
        Logger::Debug("Request2 " + request.servicename() + "." + request.methodname() + " (" + request.id() +
                      ") successfully send");
    }

    // Threads are woken one after the other, each in the time in which a server on this machine answers
    // several calls.
    if (othersCall && answersAreQuick) call->ended.WatchUntil(steady_clock::now() + microseconds(200));
    // A token can't wake anybody, so one that may fire is looked at now and then.
    while (!call->ended.WaitUntil(
        token.CanBeCanceled() ? std::min(deadline, steady_clock::now() + milliseconds(50)) : deadline)) {
        if (!token.IsCancellationRequested() && steady_clock::now() < deadline) continue;
        if (Forget(request.id())) {
            token.ThrowIfCancellationRequested();
            throw RequestTimeoutException("Превышено время ожидания " + request.servicename() + "." +
                                          request.methodname());
        }
        // The answer came just now.
        deadline = steady_clock::time_point::max();
    }
    if (!call->response) throw ConnectionFailedException();
    answersAreQuick = steady_clock::now() - start < milliseconds(1);
    auto message = schema::Decode<schema::rpc::ResponseMessage>(*call->response);
    schema::rpc::RpcResponse& response = *message.mutable_rpcresponse();
    if (response.has_exception()) {
        RpcException::Details details;
        for (const auto& entry : response.exception().params()) details[entry.key()] = entry.value();
        std::rethrow_exception(
            RpcException::Make(response.exception().id(), response.exception().code(), std::move(details)));
    }
    return response.has_return_() ? FromMessage(*response.mutable_return_()) : BinaryValue::Null();
}

bool RpcConnection::Close() {
    if (!up.exchange(false)) return false;
    Logger::Debug("Closing TcpClient");
    socket.Shutdown();
    std::unordered_map<std::string, std::shared_ptr<PendingCall>> waiting;
    {
        const Lock lock(callsMutex);
        waiting.swap(calls);
    }
    for (auto& [id, call] : waiting) call->ended.Set();
    const Lock lock(sendMutex);
    blockedChanged.WakeOne();
    return true;
}

void RpcConnection::Join() {
    const Lock lock(joining);
    if (receiving.joinable()) receiving.join();
}

void RpcConnection::Run(const std::function<void()>& lost) {
    std::thread delivery, sending;
    const auto start = [this, client = &Client::Current()](auto work) {
        return std::thread([this, client, work] {
            Client::Scope scope(client);
            try {
                work();
            } catch (...) {
                // Without this thread the connection is worth nothing.
                socket.Shutdown();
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
    // The caller decodes the answer: nobody else has to wait for that.
    if (const auto response =
            schema::FindField(body, schema::rpc::ResponseMessage::kRpcResponseFieldNumber)) {
        const std::string id(
            schema::FindField(*response, schema::rpc::RpcResponse::kIdFieldNumber).value_or(""));
        if (Logger::LogDebug()) Logger::Debug("RpcResponse " + id + " from server");
        // Nobody waits any more after a time-out, and for a second answer to the same call.
        if (std::shared_ptr<PendingCall> call = Forget(id)) {
            // First, so that its caller is woken even when there is no memory for the answer.
            answered.all.push_back(call);
            call->response = body;
        }
        return;
    }
    schema::rpc::ResponseMessage message;
    try {
        schema::Decode(body, message);
    } catch (...) {
        return Logger::CurrentException();
    }
    if (message.has_eventresponse()) {
        schema::rpc::EventResponse& event = *message.mutable_eventresponse();
        if (Logger::LogDebug())
            Logger::Debug("EventResponse" + event.listenername() + "." + event.eventname() + " from server");
        ServerEvent pushed{event.listenername(), event.eventname(), {}};
        for (schema::rpc::BinaryValue& param : *event.mutable_params())
            pushed.params.push_back(FromMessage(param));
        events.Add(std::move(pushed));
    } else {
        Logger::Error("Invalid response message, response and command is null");
    }
}

std::shared_ptr<RpcConnection::PendingCall> RpcConnection::Forget(const std::string& id) {
    const Lock lock(callsMutex, lockTries);
    const auto found = calls.find(id);
    if (found == calls.end()) return nullptr;
    std::shared_ptr<PendingCall> call = std::move(found->second);
    calls.erase(found);
    return call;
}

void RpcConnection::SendFrame(std::string_view body, bool othersCall) {
    {
        const Lock lock(sendMutex);
        AddFrame(body, added);
        if (writing) return;
        writing = true;
    }
    // Callers that were answered together call together: what they add now goes in the same write.
    if (othersCall) std::this_thread::yield();
    Write();
}

void RpcConnection::Write() {
    Lock lock(sendMutex);
    for (;;) {
        if (written == outgoing.size()) {
            outgoing.clear();
            written = 0;
            outgoing.swap(added);
            blocked = false;
            writing = !outgoing.empty();
            if (!writing) return;
        }
        lock.Release();
        size_t sent = 0;
        try {
            sent = socket.Send(outgoing.data() + written, outgoing.size() - written);
        } catch (const SocketException& error) {
            // The receive thread ends the connection. `writing` stays set: nobody writes any more.
            Logger::Debug(error.Message());
            socket.Shutdown();
            lock.Take();
            blocked = false;
            return;
        }
        lock.Take();
        written += sent;
        // The other side says nothing while it takes in a long request, and the ping waits behind it.
        if (blocked && sent > 0) isAlive = true;
        if (sent == 0) {
            blocked = true;
            blockedChanged.WakeOne();
            return;
        }
    }
}

void RpcConnection::PingAndWriteRest() {
    const std::string ping(1, char(settings.PongSignal));
    const milliseconds interval(settings.Timeout);
    auto nextPing = steady_clock::now() + interval;
    Lock lock(sendMutex);
    while (up) {
        if (blocked) {
            lock.Release();
            socket.WaitToSend(nextPing);
            Write();
            lock.Take();
        } else {
            while (!blocked && up && steady_clock::now() < nextPing) blockedChanged.WaitUntil(lock, nextPing);
        }
        if (steady_clock::now() < nextPing) continue;
        nextPing = steady_clock::now() + interval;
        lock.Release();
        if (!isAlive.exchange(false)) {
            Logger::Debug("PingPong failed");
            return socket.Shutdown();
        }
        SendFrame(ping, false);
        Logger::Debug("Ping sent successfully!");
        lock.Take();
    }
}

}  // namespace game
