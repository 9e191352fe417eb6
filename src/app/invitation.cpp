#include "app/invitation.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <memory>
#include <vector>

#include "engine/text/format_text.h"
#include "localbackend/local_back_end.h"

namespace game {

namespace {

bool IsLoopback(const std::string& address) {
    return address.starts_with("127.") || address == "localhost";
}

// The addresses of all networks that this computer is in now.
std::vector<std::string> OwnAddresses() {
    std::vector<std::string> addresses;
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0) return addresses;
    const std::unique_ptr<ifaddrs, void (*)(ifaddrs*)> all(first, freeifaddrs);
    for (const ifaddrs* each = first; each; each = each->ifa_next) {
        if (!each->ifa_addr || each->ifa_addr->sa_family != AF_INET || !(each->ifa_flags & IFF_RUNNING))
            continue;
        char text[INET_ADDRSTRLEN];
        inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(each->ifa_addr)->sin_addr, text,
                  sizeof(text));
        if (!IsLoopback(text)) addresses.push_back(text);
    }
    return addresses;
}

}  // namespace

std::string InvitationText(const std::string& listenAddress, int backEndPort, int roomPort) {
    if (IsLoopback(listenAddress)) return "";
    std::vector<std::string> addresses{listenAddress};
    if (listenAddress == "0.0.0.0") addresses = OwnAddresses();
    if (addresses.empty()) return "This computer is in no network: nobody else can play here.\n";
    const std::string port = backEndPort == BackEndSettings().port ? "" : ":" + std::to_string(backEndPort);
    std::string text = "Friends play here with\n";
    for (const std::string& address : addresses)
        text += FormatText("    ./run --server {0}{1} --token SECRET --player NAME\n", address, port);
    return text + FormatText(
                      "SECRET is the token of these servers, NAME a name of their own. "
                      "TCP port {0} and UDP port {1} must be open here.\n",
                      backEndPort, roomPort);
}

}  // namespace game
