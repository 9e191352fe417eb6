#pragma once

#include <functional>

#include "backend/rpc/orvex_api.h"

namespace game {

// A dedicated game server's session with the back end, which knows it by a key. The game itself never makes
// one.
class OrvexGameServerApi : public OrvexApi {
public:
    // Makes the API, as OrvexPlayerApi::Init does.
    static void Init(const std::string& gameId, const std::string& gameServerApiKey,
                     const std::string& gameVersion,
                     const std::function<void(OrvexGameServerApi&)>& addServices = nullptr);
    static bool IsInitialized();
    static OrvexGameServerApi& Instance();
    static void Destroy();

    Task<> ConnectToServerAsync();
    void ConnectToServer();

    ~OrvexGameServerApi() override;

protected:
    void Auth() override {}
    void Handshake() override;

private:
    struct RemoteServices;

    OrvexGameServerApi(const std::string& gameId, const std::string& gameServerApiKey,
                       const std::string& gameVersion);

    const std::string gameServerApiKey;
    const std::string gameVersion;
    const std::unique_ptr<RemoteServices> remote;
};

}  // namespace game
