#pragma once

#include "market/trade/trade_log_view.h"
#include "ui/lists/recycling_view_pool.h"

namespace game {

// What happens in a trade while the player looks at it: the last few lines, which go after a while.
class TradeLogsView : public View {
public:
    // Adds a line for a new request. Only sales count.
    void AddLog(const OrvexMarketplaceOpenRequest& request);
    // Adds a line for a closed request. Only sales that were cancelled, and purchases that were made, count.
    void AddLog(const OrvexMarketplaceClosedRequest& request);
    void Clear();

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void ShowEmptyState() { _emptyState->SetActive(true); }

    Ref<TradeLogView> _logView;
    // How long a line is shown, in seconds.
    float _ttl = 30;
    int _count = 3;
    Ref<Object> _emptyState;

    std::unique_ptr<RecyclingViewPool<TradeLogView>> _pool;
};

}  // namespace game
