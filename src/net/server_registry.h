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

    // Called once the back end's settings are loaded. What is wrong in them fails it, and leaves everything
    // as it was.
    static void Init();
    // Sets the regions, as Init does; for those who play without the back end.
    static void SetServers(std::vector<Server> servers);
    static bool IsInitialized();

    // All regions. Fails with "Regions is not initialized".
    static std::vector<Server> GetServers();
    // A region by its location code; none when there is no such region.
    static Server TryGetRegion(std::string_view region);
    // A region by its location code; fails with the codes that there are.
    static Server GetRegion(std::string_view region);

    // The region that the player has chosen; where there is only one region, that. None before they have made
    // a choice.
    static Server GetSelectedServer();
    // Stores the player's choice. Ends when it is stored.
    static Routine SaveSelectedServer(Server server);
    // The region's name in the current language.
    static std::string GetRegionDisplayName(const PhotonServer& server);

    // The default server, under the code "test", for accounts of testers.
    static const Server& TestServer();

    // The enabled servers of the setting "regions".
    static std::vector<Server> ParseOrvexSettings();

private:
    struct State;
    static State& Get();
};

}  // namespace game
