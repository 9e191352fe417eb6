#pragma once

#include <string>
#include <vector>

#include "engine/objects/fields.h"

namespace game {

// Where the rooms of one region are. The fields' names are those of the back end's setting.
struct PhotonServer {
    // Tried first.
    std::string Dns;
    // The region's code, by which everybody names it: "fra".
    std::string Location;
    // For regions without a translated name.
    std::string DisplayName;
    // The same server; tried when the host name leads nowhere.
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
    // "Dns: ..., Location: ..., DisplayName: ..., Ip: ..."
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
