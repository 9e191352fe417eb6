/*
 * Shows what a container may hold, and either opens the player's own one or leads on to the screen
 * that sells it. Which of the two applies depends on item: one Open sets it, closing clears it,
 * and the button, its text and Container all go by it. The contents follow from the container's
 * collection and kind. An opening runs through RunOpening, while OnReceived and OnResultShown deal
 * with the item that the player got.
 */
#include "items/shop/open_case_controller.h"

#include "inventory/inventory_extension.h"
#include "items/cells/preview_images.h"
#include "items/inspect/inspect_controller.h"
#include "items/shop/buy_case_controller.h"

namespace game {

REGISTER_CLASS(OpenCaseController);

void OpenCaseController::Init() {
    if (IsInitialized()) return;
    OpeningController::Init();
    BindContentCells();
}

void OpenCaseController::Open(const InventoryItemRef& newItem) {
    if (!newItem) throw ArgumentNullException("item");
    item = newItem;
    Controller::Open();
}

void OpenCaseController::Open(const ItemDefinitionRef& itemDefinition) {
    if (!itemDefinition) throw ArgumentNullException("itemDefinition");
    definition = itemDefinition;
    Controller::Open();
}

const OrvexInventoryItemDefinition& OpenCaseController::Container() const {
    // Needs an earlier Open: without an item the definition is dereferenced.
    return item && item->Definition ? *item->Definition : *definition;
}

bool OpenCaseController::IsCaseLike(const OrvexInventoryItemDefinition& container) {
    return InventoryExtension::IsCase(container) || InventoryExtension::IsStickerPack(container);
}

void OpenCaseController::Prepare(const OrvexInventoryItemDefinition& container) {
    // ContentsOf takes whatever is neither a box nor a sticker pack for a case, so other items
    // have to be stopped here.
    if (!IsCaseLike(container) && !InventoryExtension::IsBox(container)) return;
    Ref<Texture> picture;
    // The picture is overwritten on each pass and not used afterwards; the lookup itself is the
    // point.
    for (const ItemDefinitionRef& held : ContentsOf(container))
        PreviewImages::Instance()->Find(held->Id, picture);
}

void OpenCaseController::OnOpen() {
    OpeningController::OnOpen();
    _buttonText->SetText(item ? LocalizedTexts::Inventory::SpinRoulette()
                              : LocalizedTexts::Inventory::PurchaseDialogBuy());
    // The cast gives null when the button's graphic isn't an Image, and its picture is then left
    // alone.
    if (auto* image = dynamic_cast<Image*>(_button->TargetGraphic().OrNull()))
        image->SetSprite(IsCaseLike(Container()) ? _caseButtonSprite : _boxButtonSprite);
    RefreshEmblem();
    _colorGraphics.SetColor(IsCaseLike(Container()));
}

void OpenCaseController::OnClose() {
    // A later Open with just a definition relies on this, because a leftover item would win in
    // Container and on the button.
    item = nullptr;
    OpeningController::OnClose();
}

OpenCaseController::Definitions OpenCaseController::ContentsOf(
    const OrvexInventoryItemDefinition& container) {
    const CollectionId collection = InventoryExtension::GetCollection(container);
    InventoryManager& inventory = *InventoryManager::Instance();
    if (InventoryExtension::IsBox(container)) return inventory.GetBoxSkinItemDefinitions(collection);
    if (!InventoryExtension::IsStickerPack(container))
        return inventory.GetCaseSkinItemDefinitions(collection);
    // Sticker packs share the query for cases, narrowed down to stickers.
    return inventory.GetCaseSkinItemDefinitions(collection, &InventoryExtension::IsSticker);
}

std::vector<int32_t> OpenCaseController::GetValues() const {
    std::vector<int32_t> weights;
    // Goes through GetDefinitions in order, so each weight has the index of its item.
    for (const ItemDefinitionRef& held : GetDefinitions()) weights.push_back(GetRouletteWeight(*held));
    return weights;
}

int OpenCaseController::GetRouletteWeight(const OrvexInventoryItemDefinition& definition) {
    // The weight is the square of the distance to 7: a skin value of 2 gives 5 * 5 = 25, and 6
    // gives 1. A value of 7 would weigh 0, and above that the weights would rise again.
    const int rarity = 7 - int(InventoryExtension::GetSkinValue(definition));
    return rarity * rarity;
}

void OpenCaseController::RefreshEmblem() {
    const Ref<CollectionDefinition> collection =
        InventoryManager::Instance()->GetCollectionDefinition(InventoryExtension::GetCollection(Container()));
    // A collection without a definition clears the emblem, so that the one of an earlier container
    // doesn't stay.
    _collectionEmblemImage->SetSprite(collection ? collection->Image() : nullptr);
}

void OpenCaseController::BindContentCells() {
    // Asks for as many cells as the pool holds, so that each gets its handler once, and hides them
    // again until there is content to show.
    for (const Ref<InventoryItemView>& cell : contentsPool->GetItems(contentsPool->GetPoolSize()))
        cell->ClickHandler =
            Action<const PointerEvent&, const std::any&>(this, &OpenCaseController::OnContentClick);
    contentsPool->HideAll();
}

void OpenCaseController::OnContentClick(const PointerEvent&, const std::any& model) {
    // The cast throws unless the model is exactly an ItemDefinitionRef, so the cells have to be
    // filled with that type.
    if (!IsBusy()) InspectController::Instance()->Open(std::any_cast<ItemDefinitionRef>(model));
}

void OpenCaseController::OnButtonClick() {
    if (item) {
        OpenCase();
    } else {
        OpenBuyScreen();
    }
}

Task<> OpenCaseController::OpenCase() {
    // The lambda holds its own reference to the item, which therefore outlives the clearing in
    // OnClose.
    return RunOpening([item = item] { return InventoryManager::Instance()->OpenCaseAsync(*item); });
}

void OpenCaseController::OpenBuyScreen() {
    BuyCaseController::Instance()->Open(definition);
    Close();
}

void OpenCaseController::OnReceived(const InventoryItemRef& received) {
    // This needs item to be set still; OnResultShown closes the screen, and that clears it.
    AnalyticsEvents::ReportCaseOpened(item->Definition, received->Definition);
    // Without an inspect screen there is nothing to prepare, and the opening goes on.
    if (const Ref<InspectController>& inspect = InspectController::Instance())
        StartRoutine(inspect->Prepare(received->Definition));
}

void OpenCaseController::OnResultShown(const InventoryItemRef& received) {
    InspectController::Instance()->Open(received);
    Close();
}

void OpenCaseController::VisitFields(FieldVisitor& visit) {
    OpeningController::VisitFields(visit);
    visit(FIELD(_collectionEmblemImage));
    visit(FIELD(_colorGraphics));
    visit(FIELD(_caseButtonSprite));
    visit(FIELD(_boxButtonSprite));
}

}  // namespace game
