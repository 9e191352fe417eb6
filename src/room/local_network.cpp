#include "room/local_network.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <optional>

#include "room/room_hub.h"

namespace game {

namespace {

// An unreliable packet that is held up comes this much later; a lost reliable one is sent again after as
// much.
constexpr uint32_t holdUp = 80;

struct Packet {
    std::vector<uint8_t> bytes;
    uint32_t due;
    bool reliable;
};

}  // namespace

// What lies between two ends: 0 is the client's, 1 the hub's.
struct LocalNetwork::Wire {
    LocalNetwork& network;
    std::string client;
    bool isAnswered = false;
    uint32_t openTime = 0;
    // Since when nothing gets through any more.
    std::optional<uint32_t> deadSince = {};
    bool isClosed[2] = {false, false};
    uint32_t closeTime = 0;
    // The packets on their way to each end, the next one first.
    std::deque<Packet> packets[2] = {};

    // Since when nothing has got through.
    std::optional<uint32_t> SilentSince() const {
        const auto cut = network.cut.find(client);
        if (deadSince && int32_t(network.now - *deadSince) >= 0) return deadSince;
        return cut != network.cut.end() ? std::optional(cut->second) : std::nullopt;
    }
};

class LocalLink : public RoomLink {
public:
    LocalLink(std::shared_ptr<LocalNetwork::Wire> wire, int end) : wire(std::move(wire)), end(end) {}
    ~LocalLink() override {
        if (!wire->isClosed[1 - end])
            wire->closeTime = wire->network.now + wire->network.Weather(wire->client).latency;
        wire->isClosed[end] = true;
    }

    State GetState() override {
        if (!wire->isAnswered || int32_t(wire->network.now - wire->openTime) < 0) return State::Opening;
        const bool isOver = wire->isClosed[1 - end] && !wire->SilentSince() &&
                            int32_t(wire->network.now - wire->closeTime) >= 0;
        return isOver && wire->packets[end].empty() ? State::Closed : State::Open;
    }

    uint32_t Silence() override {
        if (!wire->isAnswered) return wire->network.now - wire->openTime;
        const std::optional<uint32_t> since = wire->SilentSince();
        return since ? wire->network.now - *since : 0;
    }

    void Send(std::span<const uint8_t> bytes, bool reliable) override {
        LocalNetwork& network = wire->network;
        if (wire->isClosed[1 - end]) return;
        const LinkWeather& weather = network.Weather(wire->client);
        uint32_t due = network.now + weather.latency + uint32_t(float(weather.jitter) * network.Chance());
        std::deque<Packet>& way = wire->packets[1 - end];
        auto place = way.end();
        if (reliable) {
            while (network.Chance() < weather.loss) due += holdUp + 2 * weather.latency;
            // Reliable packets keep their order.
            for (const Packet& packet : way) {
                if (packet.reliable) due = std::max(due, packet.due);
            }
        } else {
            if (network.Chance() < weather.loss || wire->SilentSince()) return;
            if (network.Chance() < weather.reordering) due += holdUp;
        }
        while (place != way.begin() && int32_t(std::prev(place)->due - due) > 0) --place;
        way.insert(place, {{bytes.begin(), bytes.end()}, due, reliable});
    }

    bool Receive(std::vector<uint8_t>& packet, bool& reliable) override {
        std::deque<Packet>& way = wire->packets[end];
        if (wire->SilentSince() || way.empty() || int32_t(wire->network.now - way.front().due) < 0)
            return false;
        packet.swap(way.front().bytes);
        reliable = way.front().reliable;
        way.pop_front();
        return true;
    }

private:
    std::shared_ptr<LocalNetwork::Wire> wire;
    int end;
};

LocalNetwork::LocalNetwork(uint32_t seed) : random(seed) {}
LocalNetwork::~LocalNetwork() = default;

const LinkWeather& LocalNetwork::Weather(const std::string& client) const {
    const auto own = byClient.find(client);
    return own != byClient.end() ? own->second : general;
}

void LocalNetwork::Advance(uint32_t milliseconds) {
    for (; milliseconds > 0; --milliseconds) {
        if (++now % RoomHub::stepMs != 0) continue;
        for (const auto& [name, hub] : hubs) hub->Step(now);
    }
}

std::unique_ptr<RoomLink> LocalNetwork::Connect(const std::string& hub, const std::string& client) {
    const auto found = hubs.find(hub);
    const LinkWeather& weather = Weather(client);
    auto wire = std::make_shared<Wire>(Wire{*this, client});
    wire->isAnswered = found != hubs.end() && !cut.contains(client);
    wire->openTime = now + (wire->isAnswered ? 2 * weather.latency : 0);
    // Lives of equal chance to end at any moment.
    if (weather.life)
        wire->deadSince = wire->openTime + uint32_t(-std::log(1 - Chance()) * float(weather.life));
    if (wire->isAnswered) found->second->Accept(std::make_unique<LocalLink>(wire, 1), client);
    return std::make_unique<LocalLink>(wire, 0);
}

}  // namespace game
