#include "items/inspect/inspect_controller.h"

namespace game {

REGISTER_CLASS(InspectController);

void InspectController::Open(const ItemDefinitionRef&) {
    Open();
}

void InspectController::Open(const InventoryItemRef& item) {
    Open(item->Definition);
}

void InspectController::Open(const OrvexMarketplaceRequest& request) {
    Open(request.Definition);
}

void InspectController::Open(const InventoryItemRef& item, const InventoryItemRef&) {
    Open(item);
}

void InspectController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
}

}  // namespace game
