#include "items/shop/open_gift_controller.h"

#include "inventory/inventory_extension.h"
#include "items/inventory_controller.h"

namespace game {

REGISTER_CLASS(OpenGiftController);

void OpenGiftController::Open(const InventoryItemRef& item) {
    if (!item) throw ArgumentNullException("item");
    giftItem = item;
    Controller::Open();
}

void OpenGiftController::OnOpen() {
    OpeningController::OnOpen();
    _buttonText->SetText(LocalizedTexts::Inventory::SpinRoulette());
    _giftIconImage->SetSprite(InventoryManager::Instance()->GetGiftDefinition(Container().Id)->Icon());
}

void OpenGiftController::OnClose() {
    giftItem = nullptr;
    OpeningController::OnClose();
}

OpenGiftController::Definitions OpenGiftController::GetDefinitions() const {
    const InventoryManager& inventory = *InventoryManager::Instance();
    Definitions held;
    for (const int32_t id : InventoryExtension::GetContains(Container())) {
        if (inventory.IsItemDefinitionExists(id)) held.push_back(inventory.GetInventoryItemDefinition(id));
    }
    return held;
}

std::vector<int32_t> OpenGiftController::GetValues() const {
    return InventoryExtension::GetValues(Container());
}

Task<> OpenGiftController::OpenGift() {
    return RunOpening([item = giftItem] { return InventoryManager::Instance()->OpenGiftAsync(*item); });
}

void OpenGiftController::OnReceived(const InventoryItemRef& received) {
    AnalyticsEvents::ReportGiftOpened(giftItem->Definition, received->Definition);
}

void OpenGiftController::OnResultShown(const InventoryItemRef&) {
    Close();
    InventoryController::Instance()->NavigateToInventoryTab();
}

void OpenGiftController::VisitFields(FieldVisitor& visit) {
    OpeningController::VisitFields(visit);
    visit(FIELD(_giftIconImage));
}

}  // namespace game
