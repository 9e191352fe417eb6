#pragma once

#include <string>

namespace game {

// The room server's address wherever no region says otherwise.
struct PhotonServerAddress {
    static constexpr int Port = 5055;
    // All clients of one version meet, unless their servers have a token: then only those that know it. The same
    // for all clients of the process.
    static inline std::string AppId;
    // The default server: this computer, unless the option --room-server names another.
    static std::string Address();
};

}  // namespace game
