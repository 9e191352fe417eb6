#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <thread>

namespace game {

struct BackEndServer;

struct BackEndSettings {
    // Only this machine, unless told otherwise; "0.0.0.0" is everybody.
    std::string address = "127.0.0.1";
    // 0 takes a free one.
    int port = 2222;
    // Made when it isn't there. Without a name nothing outlives the back end.
    std::string file = {};
    // The game's settings, statistics and items.
    std::string content = "assets/BackEnd";
    // Whether there are other players from the start, and offers on the marketplace.
    bool isPopulated = false;
    // Test sign-in takes tokens that begin with this text; each is a player of its own. Empty: none at all.
    std::string testToken = {};
    // Whether accounts of other services sign in. No proof of theirs can be checked here, so everybody can
    // make any number of them: not for servers that a token keeps among friends.
    bool takesOutsideAccounts = true;
    // What game servers present. Empty: there are none.
    std::string gameServerKey = {};
};

// A back end for this computer: all services of the real one, for developers, tests and games among friends.
// Everything is kept in one file; what was answered isn't lost, however the process ends. It runs on a thread of
// its own, for as long as this exists.
class BackgroundBackEnd {
public:
    // InvalidOperationException when the address, the file or the content can't be had.
    explicit BackgroundBackEnd(const BackEndSettings& settings = {});
    ~BackgroundBackEnd();
    // None when the address can't be had: another program on this machine runs one already, most likely.
    // Fails like the constructor when it is the file or the content.
    static std::unique_ptr<BackgroundBackEnd> TryStart(const BackEndSettings& settings = {});

    int Port() const;
    // The name under which a file that couldn't be read any more was kept. Empty when all is as it was.
    const std::string& KeptAs() const;
    // How many clients are connected.
    int ClientCount() const;

private:
    std::unique_ptr<BackEndServer> server;
    std::atomic<bool> isEnding{false};
    std::thread thread;
};

}  // namespace game
