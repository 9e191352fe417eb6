#pragma once

#include "market/actions/marketplace_action_popup_menu.h"
#include "market/requests/open_request_item_view.h"
#include "ui/lists/slide_view.h"

namespace game {

// The list of open requests. A tap offers what can be done with one.
class OpenRequestsSlideView : public SlideView<OpenRequestItemView, RequestRef> {
public:
    void VisitFields(FieldVisitor& visit) override;

protected:
    void ShowCell(const Ref<OpenRequestItemView>& view, const RequestRef& request) override {
        view->SetRequest(request);
    }
    void OnCellSelected(const Ref<OpenRequestItemView>&, const RequestRef& request,
                        const PointerEvent& event) override {
        _popupMenu->Show(request, event.position);
    }

private:
    Ref<MarketplaceActionPopupMenu> _popupMenu;
};

}  // namespace game
