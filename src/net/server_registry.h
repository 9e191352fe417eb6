#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/routine.h"
#include "net/photon_server.h"

namespace game {

// The regions in which one can play, in the back end's order. Before Init there is the test server alone.
class ServerRegistry {
public:
    using Server = std::shared_ptr<const PhotonServer>;

    // Once the back end's settings are loaded. What is wrong in them fails it, and leaves everything as it
    // was.
    static void Init();
    // What Init does with them; for those who play without the back end.
    static void SetServers(std::vector<Server> servers);
    static bool IsInitialized();

    // Fails with "Regions is not initialized".
    static std::vector<Server> GetServers();
    // By its location code; none when there is no such region.
    static Server TryGetRegion(std::string_view region);
    // The same; fails with the codes that there are.
    static Server GetRegion(std::string_view region);

    // The player's choice; where there is only one region, that. None before they have made one.
    static Server GetSelectedServer();
    // Ends when the choice is stored.
    static Routine SaveSelectedServer(Server server);
    // In the current language.
    static std::string GetRegionDisplayName(const PhotonServer& server);

    // For accounts of testers, under the code "test": the default server.
    static const Server& TestServer();

    // The enabled servers of the setting "regions".
    static std::vector<Server> ParseOrvexSettings();

private:
    struct State;
    static State& Get();
};

}  // namespace game
