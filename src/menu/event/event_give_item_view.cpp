#include "menu/event/event_give_item_view.h"

#include "inventory/inventory_manager.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(EventGiveItemView);

void EventGiveItemView::OnCreate() {
    _getButton->Clicked.Add([this] {
        if (item) GetHandler(*item);
    });
}

void EventGiveItemView::OnPointerClick(const PointerEvent&) {
    if (item) InspectHandler(*item);
    SoundManager::Instance()->PlayClick();
}

void EventGiveItemView::SetItem(const EventGiveItem& newItem, EventGiveItemState state, bool blocked) {
    item = newItem;
    const bool hasItem = item->GiveItem() != InventoryItemId::None;
    _glowImage->GetObject().SetActive(hasItem);
    _previewImage->GetObject().SetActive(hasItem);
    _getButton->GetObject().SetActive(hasItem);
    _openedImage->SetActive(hasItem && state == EventGiveItemState::Opened);
    if (_blockedState) _blockedState->SetActive(hasItem && blocked);
    if (!hasItem) return _titleText->SetText("");

    const InventoryManager& inventory = *InventoryManager::Instance();
    const int id = int(item->GiveItem());
    _titleText->SetText(inventory.GetDisplayName(id));
    Colour colour = inventory.GetItemColor(id);
    colour.a = _titleImage->GetColour().a;
    _titleImage->SetColour(colour);
    _glowImage->SetColour(state == EventGiveItemState::Closed ? _closedGlowColor : _readyForOpenGlowColor);
    _getButton->GetObject().Parent()->SetActive(state == EventGiveItemState::ReadyForOpen && !blocked);
    _previewImage->SetSprite(item->PreviewImage());
    _previewImage->SetNativeSize();
}

void EventGiveItemView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_titleText));
    visit(FIELD(_titleImage));
    visit(FIELD(_glowImage));
    visit(FIELD(_closedGlowColor));
    visit(FIELD(_readyForOpenGlowColor));
    visit(FIELD(_previewImage));
    visit(FIELD(_blockedState));
    visit(FIELD(_getButton));
    visit(FIELD(_openedImage));
}

}  // namespace game
