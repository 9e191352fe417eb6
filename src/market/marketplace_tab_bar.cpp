#include "market/marketplace_tab_bar.h"

#include "market/requests/closed_requests_tab_controller.h"
#include "market/requests/open_requests_tab_controller.h"
#include "market/trades/trades_tab_controller.h"

namespace game {

REGISTER_CLASS(MarketplaceTabBar);

void MarketplaceTabBar::SetTradesController(const Ref<TradesTabController>& controller) {
    Add(_tradesButton, controller);
}

void MarketplaceTabBar::SetOpenRequestsController(const Ref<OpenRequestsTabController>& controller) {
    Add(_openRequestsButton, controller);
}

void MarketplaceTabBar::SetClosedRequestsController(const Ref<ClosedRequestsTabController>& controller) {
    Add(_closedRequestsButton, controller);
}

void MarketplaceTabBar::VisitFields(FieldVisitor& visit) {
    TabBar::VisitFields(visit);
    visit(FIELD(_tradesButton));
    visit(FIELD(_openRequestsButton));
    visit(FIELD(_closedRequestsButton));
}

}  // namespace game
