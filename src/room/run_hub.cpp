#include "room/run_hub.h"

#include <chrono>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "room/room_protocol.h"
#include "room/udp_door.h"

namespace game {

namespace {

// Beyond the limit some more get in, to be told that there is no place.
constexpr int extraConnections = 16;
constexpr std::chrono::milliseconds watchInterval{200};
// Milliseconds that the hub sleeps when nothing arrives: states wait for it, and the library's timers; and
// when nobody is there.
constexpr int longestWait = int(stateWait - RoomHub::stepMs), idleWait = 100;

std::unique_ptr<UdpDoor> OpenDoor(const HubSettings& settings) {
    return std::make_unique<UdpDoor>(settings.address, settings.port,
                                     settings.hub.userLimit + extraConnections);
}

}  // namespace

void RunHub(UdpDoor& door, const HubSettings& settings, const std::atomic<bool>& isEnding) {
    using Clock = std::chrono::steady_clock;
    RoomHub hub(settings.hub);
    Clock::time_point nextWatch;
    Log::Info("RoomHub", "Takes connections at " + settings.address + ":" + std::to_string(door.Port()));
    while (!isEnding) {
        const auto next = Clock::now() + std::chrono::milliseconds(RoomHub::stepMs);
        door.Receive(hub);
        const auto now =
            std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now().time_since_epoch());
        hub.Step(uint32_t(now.count()));
        door.Send();
        if (settings.watch && Clock::now() >= nextWatch) {
            settings.watch(hub);
            nextWatch = Clock::now() + watchInterval;
        }
        // What comes meanwhile is answered together.
        std::this_thread::sleep_until(next);
        door.Wait(hub.UserCount() > 0 ? longestWait : idleWait);
    }
}

void RunHub(const HubSettings& settings, const std::atomic<bool>& isEnding) {
    const std::unique_ptr<UdpDoor> door = OpenDoor(settings);
    RunHub(*door, settings, isEnding);
}

BackgroundHub::BackgroundHub(const HubSettings& settings) {
    std::shared_ptr<UdpDoor> door = OpenDoor(settings);
    port = door->Port();
    thread = std::thread([this, settings, door] { RunHub(*door, settings, isEnding); });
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
