/*
 * Lets the player mark a fixed number of matching skins and trade them in for a new one. Opening
 * with an item builds the list of shared candidates, with that item first and selected. A tap
 * flips the flag inside a candidate, and the count, the craft button and the request are all
 * derived from these flags. Crafting waits for the back end, so the code after the wait has to
 * check that the screen still exists.
 */
#include "items/shop/craft_controller.h"

#include "core/log/analytics_events.h"
#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "items/inspect/inspect_controller.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/dialogs/dialogs.h"

namespace game {

REGISTER_CLASS(CraftItemView);
REGISTER_CLASS(CraftController);

void CraftItemView::SetItem(const CraftCandidate& candidate) {
    SetDefinition(*candidate.Item->Definition);
    _selectedIndicator->SetActive(candidate.IsSelected);
}

void CraftItemView::VisitFields(FieldVisitor& visit) {
    InventoryItemView::VisitFields(visit);
    visit(FIELD(_selectedIndicator));
}

void CraftController::Init() {
    // A second run would add the click handler again.
    if (IsInitialized()) return;
    InventoryBaseTabController::Init();
    _closeButton->CloseHandler = [this] { Close(); };
    _craftButton->Clicked.Add(this, &CraftController::OnCraft);
}

OrvexInventoryItems CraftController::GetInventoryItems(const OrvexInventoryItem& item) {
    using Kind = InventoryExtension;
    const OrvexInventoryItemDefinition& chosen = *item.Definition;
    OrvexInventoryItems partners = InventoryManager::Instance()->GetSkinInventoryItems();
    // The chosen item is left out by its address, not by its id, so the caller has to pass the
    // inventory's own object. Further copies of the same skin stay in.
    std::erase_if(partners, [&](const InventoryItemRef& other) {
        const OrvexInventoryItemDefinition& definition = *other->Definition;
        return other.get() == &item || !Kind::IsCraftable(definition) ||
               Kind::GetSkinValue(definition) != Kind::GetSkinValue(chosen) ||
               Kind::GetCollection(definition) != Kind::GetCollection(chosen) ||
               Kind::IsStatTrack(definition) != Kind::IsStatTrack(chosen);
    });
    return partners;
}

void CraftController::Open(const InventoryItemRef& item) {
    if (!item) throw ArgumentNullException("item");
    // The list has to be complete before Controller::Open, since opening counts the selected
    // candidates.
    candidates = {std::make_shared<CraftCandidate>(item, true)};
    for (const InventoryItemRef& partner : GetInventoryItems(*item))
        candidates.push_back(std::make_shared<CraftCandidate>(partner, false));
    Controller::Open();
}

void CraftController::OnOpen() {
    InventoryBaseTabController::OnOpen();
    RefreshCount();
}

void CraftController::OnClose() {
    InventoryBaseTabController::OnClose();
    // selectedCount keeps its last value here; the next OnOpen counts afresh.
    candidates.clear();
}

void CraftController::SetItem(const Ref<CraftItemView>& view, const CraftCandidateRef& candidate) {
    InventoryBaseTabController::SetItem(view, candidate);
    view->SetItem(*candidate);
}

void CraftController::OnItemClick(const Ref<CraftItemView>& view, const CraftCandidateRef& candidate,
                                  const PointerEvent&) {
    // At the full count a tap on an unselected item is ignored, while a selected one can still be
    // taken out.
    if (!candidate->IsSelected && selectedCount >= InventoryManager::CraftItemsCount) return;
    candidate->IsSelected = !candidate->IsSelected;
    view->SetItem(*candidate);
    RefreshCount();
}

OrvexInventoryItems CraftController::GetSelected() const {
    OrvexInventoryItems selected;
    for (const CraftCandidateRef& candidate : candidates) {
        // The order of the candidates is kept, so the item that the screen was opened with comes
        // first while it is selected.
        if (candidate->IsSelected) selected.push_back(candidate->Item);
    }
    return selected;
}

void CraftController::RefreshCount() {
    selectedCount = int(GetSelected().size());
    _selectedCountText->SetText(LocalizedTexts::Common::Selected() + "  " +
                                FormatText(_pattern, selectedCount));
    // Craft sends whatever is selected, so it is the button that holds it to the exact number.
    _craftButton->SetInteractable(selectedCount == InventoryManager::CraftItemsCount);
}

Task<> CraftController::Craft() {
    std::exception_ptr failure;
    try {
        const InventoryManager::Exchange crafting =
            BackendActionRunner::AsyncWithView(InventoryManager::Instance()->Craft(GetSelected()));
        const std::shared_ptr<const OrvexInventoryResult> result = co_await crafting;
        // The screen may have been destroyed during the wait, and then none of its members may be
        // touched.
        if (IsMissing()) co_return;
        // An empty result takes the same way as a failed request, and front() below needs at least
        // one item.
        if (!result->HasItems()) throw Exception("Nothing came out of it");
        const InventoryItemRef& crafted = result->InventoryItems.front();
        InspectController::Instance()->Open(crafted);
        AnalyticsEvents::ReportCraft(crafted->Definition);
        Close();
        co_return;
    } catch (...) {
        failure = std::current_exception();
    }
    if (!IsMissing()) {
        Dialogs::Message(LocalizedTexts::Inventory::CraftError(), BackendActionRunner::FailureText(failure),
                         nullptr);
        Close();
    }
    // Rethrown even when the screen is gone, so that the task ends as failed and not as done.
    std::rethrow_exception(failure);
}

void CraftController::VisitFields(FieldVisitor& visit) {
    InventoryBaseTabController::VisitFields(visit);
    visit(FIELD(_selectedCountText));
    visit(FIELD(_pattern));
    visit(FIELD(_rowCount));
    visit(FIELD(_craftButton));
    visit(FIELD(_closeButton));
}

}  // namespace game
