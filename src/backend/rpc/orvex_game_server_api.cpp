/*
 * Opens a game server's session, with one instance for each client. Init makes the instance;
 * connecting, blocking or as a task, runs the base class's steps, which call Handshake to present
 * the key, the game id and the version. Auth does nothing here, so each new connection shows the
 * key itself and no ticket is kept.
 */
#include "backend/rpc/orvex_game_server_api.h"

#include "backend/rpc/client_service.h"
#include "backend/rpc/remote/game_server_remote_service.h"

namespace game {

namespace {
constinit ClientLocal<std::unique_ptr<OrvexGameServerApi>> instance;
}

struct OrvexGameServerApi::RemoteServices {
    explicit RemoteServices(RpcClient* client) : gameServer(client) {}
    GameServerRemoteService gameServer;
};

void OrvexGameServerApi::Init(const std::string& gameId, const std::string& gameServerApiKey,
                              const std::string& gameVersion,
                              const std::function<void(OrvexGameServerApi&)>& addServices) {
    if (IsInitialized()) throw OrvexException("OrvexGameServerApi already initialized");
    // The constructor is private, so std::make_unique couldn't call it.
    instance->reset(new OrvexGameServerApi(gameId, gameServerApiKey, gameVersion));
    Client::Current().AtEnd(Destroy);
    // Comes after the instance is set, so that addServices and the services it makes can use
    // Instance().
    if (addServices) addServices(**instance);
}

bool OrvexGameServerApi::IsInitialized() {
    return *instance != nullptr;
}

OrvexGameServerApi& OrvexGameServerApi::Instance() {
    if (!IsInitialized()) throw OrvexException("OrvexGameServerApi is not initialized");
    return **instance;
}

void OrvexGameServerApi::Destroy() {
    if (!IsInitialized()) return;
    // Closed before it is destroyed, as work that is just ending may still use remote.
    Instance().Close();
    instance->reset();
}

OrvexGameServerApi::OrvexGameServerApi(const std::string& gameId, const std::string& gameServerApiKey,
                                       const std::string& gameVersion)
    : OrvexApi(gameId),
      gameServerApiKey(gameServerApiKey),
      gameVersion(gameVersion),
      remote(std::make_unique<RemoteServices>(&ClientService())) {}

OrvexGameServerApi::~OrvexGameServerApi() = default;

Task<> OrvexGameServerApi::ConnectToServerAsync() {
    return Async([this, attempt = BeginAttempt()] { ConnectAndAuthorize(attempt); });
}

void OrvexGameServerApi::ConnectToServer() {
    ConnectAndAuthorize(BeginAttempt());
}

void OrvexGameServerApi::Handshake() {
    schema::gameserver::ServerHandshake handshake;
    handshake.set_apikey(gameServerApiKey);
    handshake.set_gameid(GameId());
    handshake.set_version(gameVersion);
    remote->gameServer.ServerHandshake(handshake);
}

}  // namespace game
