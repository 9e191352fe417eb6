#pragma once

#include "market/actions/marketplace_action_popup_menu.h"
#include "market/requests/closed_request_item_view.h"
#include "ui/lists/paging_slide_view.h"

namespace game {

// The list of deals that were made. A tap offers what can be done with a request.
class ClosedRequestsSlideView : public PagingSlideView<ClosedRequestItemView, ClosedRequestRef> {
public:
    void VisitFields(FieldVisitor& visit) override;

protected:
    void ShowCell(const Ref<ClosedRequestItemView>& view, const ClosedRequestRef& request) override {
        view->SetRequest(*request);
    }
    void OnCellSelected(const Ref<ClosedRequestItemView>&, const ClosedRequestRef& request,
                        const PointerEvent& event) override {
        _popupMenu->Show(request, event.position);
    }

private:
    Ref<MarketplaceActionPopupMenu> _popupMenu;
};

}  // namespace game
