#pragma once

#include <string>

namespace game {

// The room server's address wherever no region says otherwise.
struct PhotonServerAddress {
    static constexpr int Port = 5055;
    // All clients of one version meet, whatever they call themselves.
    static constexpr const char* AppId = "";
    // The default server: this computer, unless the option --room-server names another.
    static std::string Address();
};

}  // namespace game
