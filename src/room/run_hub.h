#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <string>
#include <thread>

#include "room/room_hub.h"

namespace game {

class UdpDoor;

struct HubSettings {
    // Only this machine, unless told otherwise; "0.0.0.0" is everybody.
    std::string address = "127.0.0.1";
    // 0 takes a free one.
    int port = 5055;
    RoomHubOptions hub = {};
    // Gets the hub several times a second, on the thread that runs it.
    std::function<void(const RoomHub&)> watch;
};

// Runs a hub on this thread until the flag is set. Throws InvalidOperationException when the address can't be
// had.
void RunHub(const HubSettings& settings, const std::atomic<bool>& isEnding);
// Runs a hub behind a door that is open already.
void RunHub(UdpDoor& door, const HubSettings& settings, const std::atomic<bool>& isEnding);

// A hub on a thread of its own, for as long as this exists.
class BackgroundHub {
public:
    explicit BackgroundHub(const HubSettings& settings = {});
    ~BackgroundHub();
    // Starts a hub. None when the address can't be had: another program on this machine runs one already,
    // most likely.
    static std::unique_ptr<BackgroundHub> TryStart(const HubSettings& settings = {});

    int Port() const { return port; }

private:
    std::atomic<bool> isEnding{false};
    int port;
    std::thread thread;
};

}  // namespace game
