#include "market/requests/closed_requests_slide_view.h"

namespace game {

REGISTER_CLASS(ClosedRequestsSlideView);

void ClosedRequestsSlideView::VisitFields(FieldVisitor& visit) {
    PagingSlideView::VisitFields(visit);
    visit(FIELD(_popupMenu));
}

}  // namespace game
