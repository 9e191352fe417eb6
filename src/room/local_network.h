#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <random>
#include <string>
#include <vector>

#include "room/room_link.h"

namespace game {

class RoomHub;

// Network conditions of one client, in both directions: latency, jitter and packet loss. Times are
// milliseconds.
struct LinkWeather {
    uint32_t latency = 20;
    // Up to this much more latency, anew for each packet.
    uint32_t jitter = 0;
    // Share of the packets that get lost, 0 to 1. Reliable ones are sent again, which takes time.
    float loss = 0;
    // Share of the unreliable packets that take so long that others overtake them.
    float reordering = 0;
    // Mean life of a connection, after which it silently goes dead; 0 is for ever.
    uint32_t life = 0;
};

// A simulated network for tests: connects clients and hubs of one process on a virtual clock. The same calls
// with the same seed give the same match, to the last packet.
//
//     LocalNetwork network(7);
//     network.Open("fra", hub);                         // clients connect to "local:fra"
//     room.SetLocalNetwork(&network, "alice");
//     for (;;) network.Advance(16), room.Receive(), room.Send();
//
// It has no thread and lives longer than the clients and links that use it. Nothing here may be called from
// two threads at once.
class LocalNetwork {
public:
    explicit LocalNetwork(uint32_t seed = 1);
    virtual ~LocalNetwork();
    LocalNetwork(const LocalNetwork&) = delete;

    void Open(const std::string& name, RoomHub& hub) { hubs[name] = &hub; }
    // New connections to it get no answer.
    void Close(const std::string& name) { hubs.erase(name); }

    uint32_t Now() const { return now; }
    // Moves the clock on; the hubs work on the way.
    void Advance(uint32_t milliseconds);

    // Sets the weather of all clients that have none of their own.
    void SetWeather(const LinkWeather& weather) { general = weather; }
    void SetWeather(const std::string& client, const LinkWeather& weather) { byClient[client] = weather; }
    // From now on nothing gets through to and from this client, until it is restored. Reliable packets wait.
    void Cut(const std::string& client) { cut[client] = now; }
    void Restore(const std::string& client) { cut.erase(client); }

    // Opens a connection for the room client. An unknown name never answers.
    virtual std::unique_ptr<RoomLink> Connect(const std::string& hub, const std::string& client);

private:
    friend class LocalLink;
    struct Wire;

    const LinkWeather& Weather(const std::string& client) const;
    // 0 to 1.
    float Chance() { return float(random() >> 8) / float(1 << 24); }

    uint32_t now = 100000;
    std::mt19937 random;
    std::map<std::string, RoomHub*> hubs;
    LinkWeather general;
    std::map<std::string, LinkWeather> byClient;
    // Since when a client is cut off.
    std::map<std::string, uint32_t> cut;
};

}  // namespace game
