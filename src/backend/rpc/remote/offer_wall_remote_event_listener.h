#pragma once

#include "backend/rpc/remote_event.h"
#include "backend/schema/currency_message.pb.h"

namespace game {

// Events of currencies granted by an offer wall.
class OfferWallRemoteEventListener : public RemoteEventListener {
public:
    OfferWallRemoteEventListener() : RemoteEventListener("OfferWallRemoteEventListener") {}

    RemoteEvent<void(std::vector<schema::currency::CurrencyAmount> rewardedCurrencies)> OnOfferWallRewarded{
        this, "onOfferWallRewarded"};
};

}  // namespace game
