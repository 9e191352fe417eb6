#pragma once

#include <string>

#include "engine/text/platform.h"

namespace game {

// What the client knows of the device it runs on. The program fills it at its start; each client has its own,
// so that a test can play any device.
struct DeviceInfo {
    // As the build reports it; "b" or "rc" in it marks a test build.
    std::string version = "1.0.0";
    Platform platform = Platform::Unknown;
    // A phone or tablet; a tool of the team's in place of a game.
    bool isMobile = false;
    bool isEditor = false;
    // Stable and unique. Each client that isn't told gets a new one.
    std::string identifier;
    int memoryMegabytes = 4096;
    // What started the application: on Android the text extra "orvex", elsewhere what the program was given.
    // JSON, or empty.
    std::string launchData;

    static DeviceInfo& Current();

    // Fills in what this device tells: what it is, memory and culture, and an identifier that stays in this
    // folder. The culture is the environment's, or else this one, as the system names it.
    static void Detect(const std::string& folder, std::string culture = {});
};

}  // namespace game
