#pragma once

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <functional>
#include <map>
#include <string>
#include <thread>
#include <vector>

#include "backend/schema/rpc_message.pb.h"
#include "engine/base/mutex.h"

namespace game {

// The other end of the connection, for tests and benchmarks: a server on a loopback port of its own that does
// what it is told. It talks to one client at a time and can be connected again.
//
//     ScriptedPeer peer;
//     peer.Answer("PlayerRemoteService.getPlayer", [](const auto& request, auto& response) { ... });
//     client.Connect("127.0.0.1", peer.Port());
//
// A call that nobody has told it to answer gives null. Pings are answered.
class ScriptedPeer {
public:
    using Request = schema::rpc::RpcRequest;
    using Response = schema::rpc::RpcResponse;
    using Handler = std::function<void(const Request& request, Response& response)>;

    ScriptedPeer() : listener(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof(address);
        if (bind(listener, reinterpret_cast<sockaddr*>(&address), size) || listen(listener, 8) ||
            getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size)) {
            throw std::runtime_error("The peer can't listen");
        }
        port = ntohs(address.sin_port);
        thread = std::thread([this] { Serve(); });
    }
    ~ScriptedPeer() {
        {
            const Lock lock(mutex);
            ending = true;
            Close();
        }
        shutdown(listener, SHUT_RDWR);
        thread.join();
        close(listener);
    }

    int Port() const { return port; }

    void Answer(const std::string& call, Handler handler) {
        const Lock lock(mutex);
        handlers[call] = std::move(handler);
    }
    // The answer to every call without one of its own.
    void AnswerOthers(Handler handler) {
        const Lock lock(mutex);
        otherHandler = std::move(handler);
    }
    // Reads on, but sends nothing any more: neither answers nor signs of life.
    void SetSilent(bool on) {
        const Lock lock(mutex);
        silent = on;
    }
    // Takes at most so many bytes in each millisecond, like a weak mobile link. For the connections made from
    // now on.
    void SetBytesPerMillisecond(int bytes) {
        const Lock lock(mutex);
        bytesPerMillisecond = bytes;
    }
    // Cuts the link when so many more requests have come, in place of answering the last of them. 0: never.
    void CutAfter(int requests) {
        const Lock lock(mutex);
        cutAfter = requests;
    }
    void Cut() {
        const Lock lock(mutex);
        Close();
    }

    static std::string Frame(const std::string& body) {
        const auto size = uint32_t(body.size());
        return std::string{char(size >> 24), char(size >> 16), char(size >> 8), char(size)} + body;
    }
    void SendBytes(const std::string& bytes) {
        const Lock lock(mutex);
        Write(bytes);
    }
    void SendResponse(const Response& response) {
        schema::rpc::ResponseMessage message;
        *message.mutable_rpcresponse() = response;
        SendBytes(Frame(message.SerializeAsString()));
    }
    void Push(const std::string& listenerName, const std::string& eventName,
              const std::vector<std::string>& params = {}) {
        schema::rpc::ResponseMessage message;
        message.mutable_eventresponse()->set_listenername(listenerName);
        message.mutable_eventresponse()->set_eventname(eventName);
        for (const std::string& param : params) message.mutable_eventresponse()->add_params()->set_one(param);
        SendBytes(Frame(message.SerializeAsString()));
    }

    // The calls so far, "Service.method", and all bytes received.
    std::vector<std::string> Calls() const {
        const Lock lock(mutex);
        return calls;
    }
    std::string Received() const {
        const Lock lock(mutex);
        return received;
    }
    int Connections() const {
        const Lock lock(mutex);
        return connections;
    }
    // Waits until the test's condition on the peer holds; false after 10 s.
    template <class F>
    bool WaitUntil(F holds) const {
        const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (!holds()) {
            if (std::chrono::steady_clock::now() > deadline) return false;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return true;
    }

private:
    void Serve() {
        for (;;) {
            const int accepted = accept4(listener, nullptr, nullptr, SOCK_CLOEXEC);
            // An answer doesn't wait for the one before it to arrive.
            const int on = 1;
            int rate = 0;
            if (accepted >= 0) setsockopt(accepted, IPPROTO_TCP, TCP_NODELAY, &on, sizeof(on));
            {
                const Lock lock(mutex);
                if (ending || accepted < 0) {
                    if (accepted >= 0) close(accepted);
                    return;
                }
                client = accepted;
                ++connections;
                rate = bytesPerMillisecond;
            }
            // What the system takes in advance is no more than one helping.
            const int helping = rate * slowTurn;
            if (rate > 0) setsockopt(accepted, SOL_SOCKET, SO_RCVBUF, &helping, sizeof(helping));
            Talk(accepted, helping);
            const Lock lock(mutex);
            client = -1;
            close(accepted);
        }
    }

    // With a helping it takes no more than that in each turn.
    void Talk(int from, int helping) {
        std::string input;
        std::vector<char> chunk(helping > 0 ? helping : 64 * 1024);
        for (;;) {
            if (helping > 0) std::this_thread::sleep_for(std::chrono::milliseconds(slowTurn));
            const ssize_t size = recv(from, chunk.data(), chunk.size(), 0);
            if (size <= 0) return;
            input.append(chunk.data(), size_t(size));
            const Lock lock(mutex);
            if (received.size() < 1 << 20) received.append(chunk.data(), size_t(size));
            std::string output;
            size_t at = 0;
            while (input.size() - at >= 4) {
                uint32_t length = 0;
                for (int i = 0; i < 4; ++i) length = length << 8 | uint8_t(input[at + i]);
                if (input.size() - at - 4 < length) break;
                if (!Handle(std::string_view(input).substr(at + 4, length), output)) return Close();
                at += 4 + length;
            }
            input.erase(0, at);
            if (!silent) Write(output);
        }
    }

    // False when it is time to cut the link.
    bool Handle(std::string_view body, std::string& output) {
        if (body.size() < 2) {
            output += Frame("\1");
            return true;
        }
        if (!request.ParseFromArray(body.data(), int(body.size())))
            throw std::runtime_error("The client sent no request");
        const std::string call = request.servicename() + "." + request.methodname();
        if (calls.size() < 100000) calls.push_back(call);
        if (cutAfter > 0 && --cutAfter == 0) return false;
        message.Clear();
        message.mutable_rpcresponse()->set_id(request.id());
        if (const auto handler = handlers.find(call); handler != handlers.end()) {
            handler->second(request, *message.mutable_rpcresponse());
        } else if (otherHandler) {
            otherHandler(request, *message.mutable_rpcresponse());
        }
        // A handler that takes the id away answers later, or never.
        if (!message.rpcresponse().id().empty()) output += Frame(message.SerializeAsString());
        return true;
    }

    void Write(const std::string& bytes) {
        for (size_t sent = 0; client >= 0 && sent < bytes.size();) {
            const ssize_t size = send(client, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
            if (size <= 0) return;
            sent += size_t(size);
        }
    }

    void Close() {
        if (client >= 0) shutdown(client, SHUT_RDWR);
    }

    const int listener;
    int port = 0;
    mutable Mutex mutex;
    std::map<std::string, Handler> handlers;
    Handler otherHandler;
    std::vector<std::string> calls;
    std::string received;
    // The messages of the call at hand; kept for their memory.
    Request request;
    // Milliseconds between the helpings of a slow link. With smaller ones the system stalls it for long.
    static constexpr int slowTurn = 16;

    schema::rpc::ResponseMessage message;
    int client = -1;
    int connections = 0;
    int cutAfter = 0;
    int bytesPerMillisecond = 0;
    bool silent = false;
    bool ending = false;
    std::thread thread;
};

}  // namespace game
