#include "room/run_hub.h"

#include <chrono>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "room/udp_door.h"

namespace game {

namespace {

// Beyond the limit some more get in, to be told that there is no place.
constexpr int extraConnections = 16;
constexpr std::chrono::milliseconds watchInterval{200};

std::unique_ptr<UdpDoor> OpenDoor(const HubSettings& settings) {
    return std::make_unique<UdpDoor>(settings.address, settings.port,
                                     settings.hub.userLimit + extraConnections);
}

void Serve(UdpDoor& door, const HubSettings& settings, const std::atomic<bool>& isEnding) {
    using Clock = std::chrono::steady_clock;
    RoomHub hub(settings.hub);
    Clock::time_point nextWatch;
    Log::Info("RoomHub", "Takes connections at " + settings.address + ":" + std::to_string(door.Port()));
    for (auto next = Clock::now(); !isEnding;) {
        door.Exchange(hub);
        const auto now =
            std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now().time_since_epoch());
        hub.Step(uint32_t(now.count()));
        door.Exchange(hub);
        if (settings.watch && Clock::now() >= nextWatch) {
            settings.watch(hub);
            nextWatch = Clock::now() + watchInterval;
        }
        next = std::max(next + std::chrono::milliseconds(RoomHub::stepMs), Clock::now());
        std::this_thread::sleep_until(next);
    }
}

}  // namespace

void RunHub(const HubSettings& settings, const std::atomic<bool>& isEnding) {
    const std::unique_ptr<UdpDoor> door = OpenDoor(settings);
    Serve(*door, settings, isEnding);
}

BackgroundHub::BackgroundHub(const HubSettings& settings) {
    std::shared_ptr<UdpDoor> door = OpenDoor(settings);
    port = door->Port();
    thread = std::thread([this, settings, door] { Serve(*door, settings, isEnding); });
}

BackgroundHub::~BackgroundHub() {
    isEnding = true;
    thread.join();
}

std::unique_ptr<BackgroundHub> BackgroundHub::TryStart(const HubSettings& settings) {
    try {
        return std::make_unique<BackgroundHub>(settings);
    } catch (const InvalidOperationException& error) {
        Log::Info("RoomHub", error.Message());
        return nullptr;
    }
}

}  // namespace game
