#pragma once

#include "backend/rpc/remote_event.h"
#include "backend/schema/marketplace_message.pb.h"

namespace game {

// Events of the signed-in player's requests, and of the trades they have subscribed to.
class MarketplaceRemoteEventListener : public RemoteEventListener {
public:
    MarketplaceRemoteEventListener() : RemoteEventListener("MarketplaceRemoteEventListener") {}

    RemoteEvent<void(schema::marketplace::OnPlayerRequestOpenedEvent openRequestEvent)> OnPlayerRequestOpened{
        this, "onPlayerRequestOpened"};
    RemoteEvent<void(schema::marketplace::OnPlayerRequestClosedEvent closedRequestEvent)>
        OnPlayerRequestClosed{this, "onPlayerRequestClosed"};
    RemoteEvent<void(schema::marketplace::OnTradeUpdatedEvent tradeUpdatedEvent)> OnTradeUpdated{
        this, "onTradeUpdated"};
    RemoteEvent<void(schema::marketplace::OnTradeRequestOpenedEvent openedEvent)> OnTradeRequestOpened{
        this, "onTradeRequestOpened"};
    RemoteEvent<void(schema::marketplace::OnTradeRequestClosedEvent closedEvent)> OnTradeRequestClosed{
        this, "onTradeRequestClosed"};
};

}  // namespace game
