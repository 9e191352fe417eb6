#include "market/requests/open_requests_slide_view.h"

namespace game {

REGISTER_CLASS(OpenRequestsSlideView);

void OpenRequestsSlideView::VisitFields(FieldVisitor& visit) {
    SlideView::VisitFields(visit);
    visit(FIELD(_popupMenu));
}

}  // namespace game
