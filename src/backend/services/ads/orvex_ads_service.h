#pragma once

#include <memory>
#include <string>

#include "backend/rpc/service.h"
#include "engine/base/task.h"

namespace game {

class AdsRemoteService;
class RpcClient;

// Which ads the game shows.
class OrvexAdsService : public OrvexService<OrvexAdsService> {
public:
    explicit OrvexAdsService(RpcClient& client);
    ~OrvexAdsService() override;

    // The definition as the back end holds it, a JSON text. Asked for anew each time.
    Task<std::string> GetAdsDefinition();

    void Load() override {}

private:
    const std::unique_ptr<AdsRemoteService> remote;
};

}  // namespace game
