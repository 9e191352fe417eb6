/*
 * Keeps the list of playable regions for each client and finds servers in it by location code.
 * Init reads the back end's setting, adds the test server for testers and hands the list to
 * SetServers, which checks it before it replaces the old one. The player's choice is stored in the
 * game settings as a code only and is looked up in the current list at each request, so a region
 * that has gone from the list counts as not chosen.
 */
#include "net/server_registry.h"

#include <algorithm>

#include "backend/services/settings/orvex_settings_service.h"
#include "core/build_flavor.h"
#include "core/texts/localized_texts.h"
#include "engine/assets/json_record.h"
#include "engine/base/client.h"
#include "engine/base/options.h"
#include "net/photon_server_address.h"
#include "settings/game_settings_manager.h"

namespace game {

namespace {

const Option roomServerOption{"room-server", "ADDRESS",
                              "the room server that testers choose; this computer unless given"};

// The back end's setting.
struct RegionsSetting {
    std::vector<PhotonServer> Servers;
    void VisitFields(FieldVisitor& visit) { visit(FIELD(Servers)); }
};

using Regions = LocalizedTexts::Regions;
// Codes with a translated name. A server whose code is not listed here shows the display name from
// its own record.
constexpr struct {
    const char* location;
    const Term& name;
} regionNames[] = {{"fra", Regions::Europe},    {"msk", Regions::Russia},     {"nyc", Regions::UsaEast},
                   {"sfo", Regions::UsaWest},   {"mia", Regions::UsaSouth},   {"spa", Regions::Brazil},
                   {"tok", Regions::AsiaEast},  {"alm", Regions::AsiaWest},   {"sgp", Regions::AsiaSouth},
                   {"syd", Regions::Australia}, {"jbg", Regions::AfricaSouth}};

}  // namespace

std::string PhotonServerAddress::Address() {
    return Options::Find("room-server").value_or("127.0.0.1");
}

std::string PhotonServer::ToString() const {
    return "Dns: " + Dns + ", Location: " + Location + ", DisplayName: " + DisplayName + ", Ip: " + Ip;
}

// Starts with the test server as the whole list, so lookups by code work before Init. The flag
// tells this state from a real list that also has one entry.
struct ServerRegistry::State {
    State() {
        const std::string address = PhotonServerAddress::Address();
        testServer = std::make_shared<PhotonServer>("test", "Test", address, address);
        servers = {testServer};
    }
    Server testServer;
    std::vector<Server> servers;
    bool isInitialized = false;
};

ServerRegistry::State& ServerRegistry::Get() {
    static constinit ClientLocal<State> state;
    return *state;
}

void ServerRegistry::Init() {
    // The list is built aside, so a missing or unreadable setting throws before the state is
    // touched.
    std::vector<Server> servers = ParseOrvexSettings();
    // Added before the check for an empty list: testers can play even when the back end has
    // enabled no server.
    if (BuildFlavor::IsTestAccount()) servers.push_back(TestServer());
    SetServers(std::move(servers));
}

void ServerRegistry::SetServers(std::vector<Server> servers) {
    if (servers.empty()) throw Exception("Servers configurations is invalid");
    // All servers are checked before the assignment below; one invalid entry rejects the whole
    // list and the old one stays.
    for (const Server& server : servers) {
        if (!server->IsValid())
            throw Exception("Server (" + server->ToString() + ") configuration is invalid");
    }
    Get().servers = std::move(servers);
    Get().isInitialized = true;
}

bool ServerRegistry::IsInitialized() {
    return Get().isInitialized;
}

std::vector<ServerRegistry::Server> ServerRegistry::GetServers() {
    if (!IsInitialized()) throw Exception("Regions is not initialized");
    // Returns a copy, which a later SetServers does not change.
    return Get().servers;
}

ServerRegistry::Server ServerRegistry::TryGetRegion(std::string_view region) {
    const std::vector<Server>& servers = Get().servers;
    // The comparison is exact, so "FRA" does not find "fra". If a code occurs twice, the first
    // server wins.
    const auto found = std::find_if(servers.begin(), servers.end(),
                                    [&](const Server& server) { return server->Location == region; });
    return found != servers.end() ? *found : nullptr;
}

ServerRegistry::Server ServerRegistry::GetRegion(std::string_view region) {
    if (Server server = TryGetRegion(region)) return server;
    std::string available;
    // Joins the codes with commas, as in "fra,xxx", for the message.
    for (const Server& server : Get().servers) available += (available.empty() ? "" : ",") + server->Location;
    throw Exception("Server with location " + std::string(region) + " not found, available (" + available +
                    ")");
}

ServerRegistry::Server ServerRegistry::GetSelectedServer() {
    const std::vector<Server>& servers = Get().servers;
    // Before Init the list also has just one entry, the test server, which must not pass for the
    // player's choice.
    if (IsInitialized() && servers.size() == 1) return servers.front();
    return TryGetRegion(GameSettingsManager::Instance()->Settings()->Region);
}

// Needs a server, not null. It is taken by value because the routine runs on after the call that
// made it has returned.
Routine ServerRegistry::SaveSelectedServer(Server server) {
    const Ref<GameSettingsManager> manager = GameSettingsManager::Instance();
    const std::shared_ptr<GameSettings> settings = manager->Settings();
    settings->Region = server->Location;
    co_yield manager->Save(settings);
}

std::string ServerRegistry::GetRegionDisplayName(const PhotonServer& server) {
    for (const auto& region : regionNames) {
        if (server.Location == region.location) return region.name();
    }
    return server.DisplayName;
}

const ServerRegistry::Server& ServerRegistry::TestServer() {
    return Get().testServer;
}

std::vector<ServerRegistry::Server> ServerRegistry::ParseOrvexSettings() {
    const std::optional<std::string> setting = OrvexSettingsService::Instance()->GetSetting("regions");
    if (!setting) throw Exception("There is no setting \"regions\"");
    std::vector<Server> servers;
    for (const PhotonServer& server : FromJson<RegionsSetting>(*setting).Servers) {
        // Disabled servers are left out before SetServers checks validity, so an incomplete entry
        // does no harm while it is disabled.
        if (server.Enabled) servers.push_back(std::make_shared<PhotonServer>(server));
    }
    return servers;
}

}  // namespace game
