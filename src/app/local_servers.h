#pragma once

#include <atomic>
#include <future>
#include <memory>
#include <string>

namespace game {

class BackgroundBackEnd;
class BackgroundHub;
struct BackEndSettings;
struct HubSettings;

// The back end and the hub of the rooms that this program runs by itself, so that there is something to play
// on. They outlive the window for as long as others play on them. When another program of this computer has
// them already, those are used, and this program takes over when it ends.
//
//     ./run                          runs both for itself
//     ./run --player bob             in a second window: another player on the same ones
//     ./run --backend --listen 0.0.0.0 --token TEXT             only them, for other computers
//     ./run --hub                                               only the rooms
//     ./run --server 192.168.1.5 --token TEXT --player bob      plays there
class LocalServers {
public:
    // Takes the program's options, which tell the client where the servers are and how to sign in (--token).
    // The folder keeps all that players have. The servers start in the background.
    explicit LocalServers(const std::string& folder);
    ~LocalServers();
    // Returns when the servers take connections. Fails when one can't start.
    void WaitForStart();
    // The file in which all that players had is kept, if it couldn't be read any more. Called once the
    // servers have started.
    const std::string& KeptData() const { return keptData; }
    // Returns when nobody is left on the servers. Called once the client of this program is gone: others may
    // be in the middle of a match.
    void WaitForOthers();

    // Whether the options ask for servers and no game.
    static bool IsServerOnly();
    // Runs only the servers, until the program is told to end.
    static void Run(const std::string& folder);

private:
    void Start(const std::string& folder, const std::string& token);
    // Prints how friends get here, in the terminal.
    void TellFriends(const BackEndSettings& settings, const HubSettings& rooms) const;
    void Succeed(const BackEndSettings& settings, const HubSettings& rooms);

    std::unique_ptr<BackgroundBackEnd> backEnd;
    std::string keptData;
    // How many people are in the rooms of the hub.
    std::atomic<int> people{0};
    std::unique_ptr<BackgroundHub> hub;
    std::atomic<bool> isEnding{false};
    // Waits for the servers of another program to end, unless this one does.
    std::future<void> successor;
    std::future<void> start;
};

}  // namespace game
