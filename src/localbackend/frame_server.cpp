#include "localbackend/frame_server.h"

#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <set>
#include <utility>
#include <vector>

#include "localbackend/limits.h"

namespace game {

namespace {

// Clients send a sign of life every 10 s.
constexpr std::chrono::seconds maxSilence{30};
// A client signs in as soon as it is connected.
constexpr std::chrono::seconds maxStrangerTime{5};
// The bytes that a slow line takes in a millisecond.
constexpr size_t slowLine = 60;

Descriptor Listen(const addrinfo& address) {
    Descriptor door(socket(address.ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
    const int on = 1;
    setsockopt(door.Get(), SOL_SOCKET, SO_REUSEADDR, &on, sizeof(on));
    if (bind(door.Get(), address.ai_addr, address.ai_addrlen) || listen(door.Get(), 64)) return Descriptor();
    return door;
}

struct Address {
    std::string host;
    std::string port;
};

// The numeric address of the socket's own end (getsockname) or of the other one (getpeername).
Address AddressOf(const Descriptor& socket, decltype(getsockname)& get) {
    sockaddr_storage address{};
    socklen_t size = sizeof(address);
    get(socket.Get(), reinterpret_cast<sockaddr*>(&address), &size);
    char host[NI_MAXHOST] = "", port[NI_MAXSERV] = "";
    getnameinfo(reinterpret_cast<sockaddr*>(&address), size, host, sizeof(host), port, sizeof(port),
                NI_NUMERICHOST | NI_NUMERICSERV);
    return {host, port};
}

}  // namespace

FrameServer::FrameServer(const std::string& address, int port) {
    addrinfo hints{};
    hints.ai_flags = AI_PASSIVE;
    hints.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    errno = 0;
    if (getaddrinfo(address.c_str(), std::to_string(port).c_str(), &hints, &found) == 0) {
        door = Listen(*found);
        freeaddrinfo(found);
    }
    if (door.Get() < 0) {
        const std::string reason = errno ? std::string(": ") + std::strerror(errno) : "";
        throw AddressTakenException("Can't take connections at " + address + ":" + std::to_string(port) +
                                    reason);
    }
    this->port = std::stoi(AddressOf(door, getsockname).port);
}

void FrameServer::Run(Listener& listener, const std::atomic<bool>& isEnding) {
    while (!isEnding) {
        Wait();
        wake.Clear();
        Accept();
        TakeTurns(listener);
        // What one client did may have been sent to others.
        for (auto each = connections.begin(); each != connections.end();) {
            Flush(each->second);
            if (!each->second.isClosing) {
                ++each;
                continue;
            }
            const ConnectionId id = each->first;
            each = connections.erase(each);
            listener.OnClosed(id);
        }
        connectionCount = int(connections.size());
    }
    for (auto& [id, connection] : connections) Flush(connection);
    connections.clear();
}

void FrameServer::Wait() {
    std::vector<pollfd> all{{door.Get(), POLLIN, 0}, {wake.Get(), POLLIN, 0}};
    // Silence has to be noticed, too.
    int longest = connections.empty() ? -1 : 1000;
    for (const auto& [id, connection] : connections) {
        const auto rest = std::chrono::ceil<std::chrono::milliseconds>(connection.pauseEnd - Clock::now());
        const bool isPaused = rest.count() > 0;
        if (isPaused) longest = std::min(longest, int(rest.count()));
        const int events = (isPaused ? 0 : POLLIN) | (connection.output.empty() ? 0 : POLLOUT);
        if (events != 0) all.push_back({connection.socket.Get(), short(events), 0});
    }
    poll(all.data(), all.size(), isBusy ? 0 : longest);
}

void FrameServer::Accept() {
    for (;;) {
        Descriptor socket(accept4(door.Get(), nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC));
        if (socket.Get() < 0) return;
        const std::string address = AddressOf(socket, getpeername).host;
        if (!MakePlace(address)) continue;
        const int on = 1;
        setsockopt(socket.Get(), IPPROTO_TCP, TCP_NODELAY, &on, sizeof(on));
        Connection& connection = connections[++lastId];
        connection.socket = std::move(socket);
        connection.address = address;
        connection.lastHeard = connection.since = Clock::now();
    }
}

bool FrameServer::MakePlace(const std::string& address) {
    std::map<std::string, size_t> places;
    for (const auto& [id, connection] : connections) places[connection.address] += !connection.isClosing;
    const size_t wanted = ++places[address];
    // Many players can come from one address, behind the same router, but not take all places.
    if (wanted <= maxConnections / 2 && connections.size() < maxConnections) return true;
    Connection& last =
        std::ranges::max_element(connections, {}, [&](const auto& each) {
            const Connection& connection = each.second;
            return std::pair(connection.isClosing ? 0 : places[connection.address], !connection.isKnown);
        })->second;
    // Whoever is known stays, unless their address still has as many without them.
    if (places[last.address] < wanted + last.isKnown) return false;
    last.isClosing = true;
    return true;
}

void FrameServer::TakeTurns(Listener& listener) {
    std::vector<std::pair<const ConnectionId, Connection>*> order;
    for (auto& each : connections) order.push_back(&each);
    std::ranges::sort(order, {}, [](const auto* each) { return each->second.lastHeard; });
    std::set<std::string> answered;
    for (auto* each : order) {
        Connection& connection = each->second;
        if (!answered.contains(connection.address) && TakeTurn(each->first, connection, listener))
            answered.insert(connection.address);
    }
    isBusy = !answered.empty();
}

bool FrameServer::TakeTurn(ConnectionId id, Connection& connection, Listener& listener) {
    if (connection.isClosing || Clock::now() < connection.pauseEnd) return false;
    bool isAnswered = false;
    try {
        std::optional<std::string_view> body = connection.input.Next();
        if (!body) {
            Receive(connection);
            body = connection.input.Next();
        }
        if (body) {
            isAnswered = true;
            connection.lastHeard = Clock::now();
            listener.OnFrame(id, *body);
        } else if (connection.input.Waiting() > maxRequestBytes) {
            connection.isClosing = true;
        }
    } catch (const FormatException&) {
        connection.isClosing = true;
    }
    const Clock::time_point now = Clock::now();
    if (now - connection.lastHeard > maxSilence ||
        (!connection.isKnown && now - connection.since > maxStrangerTime))
        connection.isClosing = true;
    return isAnswered;
}

void FrameServer::Receive(Connection& connection) {
    const FrameReader::Space space = connection.input.FreeSpace();
    const ssize_t received = recv(connection.socket.Get(), space.data, space.size, 0);
    if (received > 0) {
        connection.lastHeard = Clock::now();
        connection.input.Add(size_t(received));
    } else if (received == 0 || (errno != EAGAIN && errno != EINTR)) {
        connection.isClosing = true;
    }
}

std::string FrameServer::LocalAddress(ConnectionId connection) const {
    return AddressOf(connections.at(connection).socket, getsockname).host;
}

void FrameServer::Send(ConnectionId to, std::string_view body) {
    const auto found = connections.find(to);
    if (found == connections.end() || found->second.isClosing) return;
    Connection& connection = found->second;
    AddFrame(body, connection.output);
    // Only then can it be too much for all together.
    if (connection.output.size() > maxOutputBytes / maxConnections) LimitOutput();
}

void FrameServer::LimitOutput() {
    size_t all = 0;
    for (const auto& [id, connection] : connections) all += connection.output.size();
    if (all <= maxOutputBytes) return;
    // Many connections from one address count together: else whoever has them would have others cut off.
    std::map<std::string, size_t> byAddress;
    for (const auto& [id, connection] : connections)
        byAddress[connection.address] += connection.output.size();
    auto& [id, most] = *std::ranges::max_element(connections, {}, [&](const auto& each) {
        return std::pair(byAddress[each.second.address], each.second.output.size());
    });
    most.isClosing = true;
    ForgetOutput(most);
}

bool FrameServer::IsBehind(ConnectionId connection) const {
    const auto found = connections.find(connection);
    return found != connections.end() && found->second.output.size() > maxBacklogBytes;
}

void FrameServer::Pause(ConnectionId connection, size_t bytes) {
    connections.at(connection).pauseEnd = Clock::now() + std::chrono::milliseconds(1 + bytes / slowLine);
}

void FrameServer::SetKnown(ConnectionId connection) {
    const auto found = connections.find(connection);
    if (found != connections.end()) found->second.isKnown = true;
}

void FrameServer::Close(ConnectionId connection) {
    const auto found = connections.find(connection);
    if (found != connections.end()) found->second.isClosing = true;
}

// Frees the output with its memory, which the string would keep.
void FrameServer::ForgetOutput(Connection& connection) {
    std::string().swap(connection.output);
    connection.sent = 0;
}

void FrameServer::Flush(Connection& connection) {
    std::string& output = connection.output;
    size_t& sent = connection.sent;
    while (sent < output.size()) {
        const ssize_t size =
            send(connection.socket.Get(), output.data() + sent, output.size() - sent, MSG_NOSIGNAL);
        if (size > 0) {
            sent += size_t(size);
            continue;
        }
        if (errno != EAGAIN && errno != EINTR) connection.isClosing = true;
        break;
    }
    if (sent == output.size()) return ForgetOutput(connection);
    // Moving the rest every time would keep everybody waiting.
    if (sent > output.size() / 2) output.erase(0, std::exchange(sent, 0));
}

}  // namespace game
