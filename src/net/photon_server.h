#pragma once

#include <string>
#include <vector>

#include "engine/objects/fields.h"

namespace game {

// A region's server: where its rooms are. The fields' names are those of the back end's setting.
struct PhotonServer {
    // The host name, which is tried first.
    std::string Dns;
    // The region's code, by which everybody names it: "fra".
    std::string Location;
    // The name of regions without a translated one.
    std::string DisplayName;
    // The address of the same server; tried when the host name leads nowhere.
    std::string Ip;
    bool Online = false;
    bool Enabled = false;

    PhotonServer() = default;
    PhotonServer(std::string location, std::string displayName, std::string dns, std::string ip)
        : Dns(std::move(dns)),
          Location(std::move(location)),
          DisplayName(std::move(displayName)),
          Ip(std::move(ip)) {}

    bool IsValid() const { return !Location.empty() && !DisplayName.empty() && !Dns.empty() && !Ip.empty(); }
    // The server as a text: "Dns: ..., Location: ..., DisplayName: ..., Ip: ..."
    std::string ToString() const;

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(Dns));
        visit(FIELD(Location));
        visit(FIELD(DisplayName));
        visit(FIELD(Ip));
        visit(FIELD(Online));
        visit(FIELD(Enabled));
    }
};

}  // namespace game
