#include "room/udp_link.h"

#include <chrono>
#include <thread>

#include "engine/base/mutex.h"
#include "room/enet_packets.h"
#include "room/hub_packets.h"

namespace game {

namespace {

// Milliseconds that a closed connection has for its last words.
constexpr uint32_t lastWordsTime = 1000;
// Milliseconds between two looks at the library's own timers when nothing arrives.
constexpr uint32_t linkIdleWait = 20;
// The thread takes over when the game hasn't looked for so many milliseconds, and looks as seldom itself.
// Being woken for each packet would cost a phone more than all else here, and most when it's busy.
constexpr uint32_t gamePause = 100;

// What the link and its thread share. The thread ends by itself some time after the link: looking up a name
// can take long, and nobody shall wait for it.
struct Line {
    Mutex mutex;
    ENetHost* host GUARDED_BY(mutex) = nullptr;
    ENetPeer* peer GUARDED_BY(mutex) = nullptr;
    HubPackets packets GUARDED_BY(mutex);
    RoomLink::State state GUARDED_BY(mutex) = RoomLink::State::Opening;
    // When the link was opened, answered or released.
    uint32_t since GUARDED_BY(mutex) = EnetTime();
    // When the game last looked at the link.
    uint32_t lookedAt GUARDED_BY(mutex) = 0;
    bool isReleased GUARDED_BY(mutex) = false;

    ~Line() {
        if (host) enet_host_destroy(host);
    }

    void Run(const std::string& name, int port) {
        ENetAddress address{};
        const bool isFound = enet_address_set_host(&address, name.c_str()) == 0;
        address.port = uint16_t(port);
        ENetSocket socket = ENET_SOCKET_NULL;
        {
            const Lock lock(mutex);
            if (isFound && !isReleased) host = enet_host_create(nullptr, 1, enetChannels, 0, 0);
            if (host) {
                HubPackets::Prepare(*host);
                socket = host->socket;
                peer = enet_host_connect(host, &address, enetChannels, 0);
            }
            if (!peer) state = RoomLink::State::Closed;
        }
        while (Serve()) {
            if (!IsInUse()) {
                enet_uint32 condition = ENET_SOCKET_WAIT_RECEIVE;
                enet_socket_wait(socket, &condition, linkIdleWait);
                continue;
            }
            do {
                std::this_thread::sleep_for(std::chrono::milliseconds(gamePause));
            } while (IsInUse() && IsGameLooking());
        }
    }

    bool IsInUse() {
        const Lock lock(mutex);
        return !isReleased && state == RoomLink::State::Open;
    }
    bool IsGameLooking() {
        const Lock lock(mutex);
        return EnetTime() - lookedAt < gamePause;
    }

    // Does what is due; false at the end.
    bool Serve() {
        const Lock lock(mutex);
        return ServeLocked();
    }
    bool ServeLocked() REQUIRES(mutex) {
        if (!peer) return false;
        KeepEnetTime();
        if (isReleased && peer->state == ENET_PEER_STATE_CONNECTED) enet_peer_disconnect_later(peer, 0);
        if (isReleased && (state != RoomLink::State::Open || EnetTime() - since > lastWordsTime))
            return false;
        KeepTrying(*peer);
        ENetEvent event;
        while (enet_host_service(host, &event, 0) > 0) {
            if (event.type == ENET_EVENT_TYPE_CONNECT) {
                state = RoomLink::State::Open;
                if (!isReleased) since = EnetTime();
                PreparePeer(*peer);
            } else if (event.type == ENET_EVENT_TYPE_DISCONNECT) {
                state = RoomLink::State::Closed;
                peer = nullptr;
                return false;
            } else if (event.type == ENET_EVENT_TYPE_RECEIVE) {
                packets.Take(event);
            }
        }
        return true;
    }
};

class UdpLink : public RoomLink {
public:
    UdpLink(const std::string& host, int port) : line(std::make_shared<Line>()) {
        std::thread([line = line, host, port] { line->Run(host, port); }).detach();
    }
    ~UdpLink() override { Release(); }
    void Finish() override {
        Release();
        while (line->Serve()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

    State GetState() override {
        const Lock lock(line->mutex);
        return line->state == State::Closed && !line->packets.IsEmpty() ? State::Open : line->state;
    }
    uint32_t Silence() override {
        const Lock lock(line->mutex);
        return line->state == State::Open && line->peer ? SilenceOf(*line->peer, line->since)
                                                        : EnetTime() - line->since;
    }
    void Send(std::span<const uint8_t> bytes, bool reliable) override {
        const Lock lock(line->mutex);
        if (line->peer) line->packets.Send(*line->peer, bytes, reliable);
    }
    void Flush() override {
        const Lock lock(line->mutex);
        if (!line->peer) return;
        line->packets.Finish(*line->peer);
        enet_host_flush(line->host);
    }
    bool Receive(std::vector<uint8_t>& packet, bool& reliable) override {
        const Lock lock(line->mutex);
        // Once in a frame.
        const uint32_t now = EnetTime();
        if (line->packets.IsEmpty() && line->lookedAt != now) {
            line->lookedAt = now;
            line->ServeLocked();
        }
        return line->packets.Next(packet, reliable);
    }

private:
    void Release() {
        const Lock lock(line->mutex);
        if (line->isReleased) return;
        line->isReleased = true;
        line->since = EnetTime();
        line->ServeLocked();
    }

    std::shared_ptr<Line> line;
};

}  // namespace

std::unique_ptr<RoomLink> OpenUdpLink(const std::string& host, int port) {
    StartEnet();
    return std::make_unique<UdpLink>(host, port);
}

}  // namespace game
