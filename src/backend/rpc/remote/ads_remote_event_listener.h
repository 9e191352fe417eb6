/*
 * Receives the pushed notice of a granted ad reward and hands it on as four typed lists.
 */
#pragma once

#include "backend/rpc/remote_event.h"
#include "backend/schema/currency_message.pb.h"
#include "backend/schema/inventory_message.pb.h"

namespace game {

// Events about granted ad rewards.
class AdsRemoteEventListener : public RemoteEventListener {
public:
    AdsRemoteEventListener() : RemoteEventListener("AdsRemoteEventListener") {}

    // The outer two lists are currencies and the inner two are items. Handlers get them by
    // position, so swapping rewardedItems with exchangeItems still compiles.
    RemoteEvent<void(std::vector<schema::currency::CurrencyAmount> rewardedCurrencies,
                     std::vector<schema::inventory::InventoryItem> rewardedItems,
                     std::vector<schema::inventory::InventoryItem> exchangeItems,
                     std::vector<schema::currency::CurrencyAmount> exchangeCurrencies)>
        OnAdRewarded{this, "onAdRewarded"};
};

}  // namespace game
