/*
 * Fills a list cell from an item, a definition or a bare definition number and keeps asking for
 * its picture until that has been read. An item goes through SetDefinition first and then adds its
 * stickers. awaitedPreview links the setters with OnFrame: while it isn't 0, the next frame asks
 * PreviewImages again.
 */
#include "items/cells/inventory_item_view.h"

#include "inventory/inventory_extension.h"
#include "inventory/inventory_manager.h"
#include "items/cells/preview_images.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(InventoryItemView);

void InventoryItemView::SetDefinition(const OrvexInventoryItemDefinition& definition) {
    InventoryManager& inventory = *InventoryManager::Instance();
    SetColor(inventory.GetItemColor(definition));
    SetName(definition.DisplayName);
    ShowPreview(definition.Id);
    if (_statTrackMarker) _statTrackMarker->SetActive(inventory.IsStatTrack(definition.Id));
}

void InventoryItemView::SetDefinitionId(int32_t id) {
    InventoryManager& inventory = *InventoryManager::Instance();
    SetColor(inventory.GetItemColor(id));
    SetName(inventory.GetDisplayName(id));
    ShowPreview(id);
    if (_statTrackMarker) _statTrackMarker->SetActive(inventory.IsStatTrack(id));
}

// Until the picture is read the image is switched off, so that a reused cell doesn't show the
// previous item's. A picture that turns out to be missing ends the waiting too, with the image
// left off.
void InventoryItemView::ShowPreview(int32_t id) {
    Ref<Texture> picture;
    awaitedPreview = PreviewImages::Instance()->Find(id, picture) ? 0 : id;
    _image->SetTexture(picture);
    _image->SetEnabled(bool(picture));
}

void InventoryItemView::SetPreview(const Ref<Texture>& picture) {
    // Otherwise the next frame could put the item's own picture over this one.
    awaitedPreview = 0;
    _image->SetTexture(picture);
    _image->SetEnabled(bool(picture));
}

void InventoryItemView::OnFrame() {
    if (awaitedPreview != 0) ShowPreview(awaitedPreview);
}

void InventoryItemView::SetInventoryItem(const InventoryItemRef& item) {
    Item = item;
    SetDefinition(*item->Definition);
    // The pool is made once, at the first item; a cell without a marker to copy shows no stickers.
    if (!stickerMarkers && _stickerMarker)
        stickerMarkers =
            std::make_unique<ViewPool<IconMarker>>(_stickerMarker, InventoryExtension::StickerSlots);
    if (stickerMarkers) ShowStickers(*item->ItemProperties);
}

void InventoryItemView::ShowStickers(const OrvexInventoryItemProperties& properties) {
    stickerMarkers->Reset();
    for (int slot = 1; slot <= InventoryExtension::StickerSlots; ++slot) {
        const int32_t sticker = InventoryExtension::GetSticker(properties, slot);
        // Empty slots take no marker: with stickers in slots 1 and 3 only, two markers are shown
        // and HideUnused hides the rest.
        if (sticker < 1) continue;
        stickerMarkers->Get()->SetIcon(InventoryManager::Instance()->GetStickerDefinition(sticker)->Icon());
    }
    stickerMarkers->HideUnused();
}

void InventoryItemView::OnPointerClick(const PointerEvent& event) {
    ClickHandler(event, Model);
    SoundManager::Instance()->PlayClick();
}

void InventoryItemView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_image));
    visit(FIELD(_colorPanel));
    visit(FIELD(_nameText));
    visit(FIELD(_statTrackMarker));
    visit(FIELD(_stickerMarker));
}

}  // namespace game
