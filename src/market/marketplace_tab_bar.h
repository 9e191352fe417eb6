#pragma once

#include "ui/tabs/tab_bar.h"

namespace game {

class ClosedRequestsTabController;
class OpenRequestsTabController;
class TradesTabController;

// The three screens of the market behind a bar of tabs. The market has buttons of its own for them today.
class MarketplaceTabBar : public TabBar {
public:
    void SetTradesController(const Ref<TradesTabController>& controller);
    void SetOpenRequestsController(const Ref<OpenRequestsTabController>& controller);
    void SetClosedRequestsController(const Ref<ClosedRequestsTabController>& controller);

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<TabButton> _tradesButton;
    Ref<TabButton> _openRequestsButton;
    Ref<TabButton> _closedRequestsButton;
};

}  // namespace game
