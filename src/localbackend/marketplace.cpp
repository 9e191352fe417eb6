#include "backend/rpc/remote/marketplace_remote_service.h"
#include "localbackend/inventory.h"
#include "localbackend/services.h"

namespace game {

void AddMarketplace(BackEnd& backEnd, Inventory&) {
    using Remote = MarketplaceRemoteService;
    backEnd.ForPlayers(&Remote::GetMarketplaceSettings, [](PlayerId) {
        schema::marketplace::MarketplaceSettings settings;
        settings.set_commissionpercent(0.1f);
        settings.set_mincommission(0.01f);
        settings.set_currencyid(102);
        return settings;
    });
}

}  // namespace game
