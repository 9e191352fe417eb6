#pragma once

#include <any>
#include <memory>

#include "engine/widgets/image.h"
#include "engine/widgets/pointer.h"
#include "engine/widgets/text.h"
#include "items/item_refs.h"
#include "ui/icon_marker.h"
#include "ui/lists/view_pool.h"

namespace game {

// A cell that shows an item, or a kind of item, wherever they are listed: picture, name, the colour of its
// rarity, and marks for a counter of kills and for stickers. Derived cells add what their lists tell besides.
//
// An item or a kind that the client doesn't know ends each of the setters with the inventory's exception.
class InventoryItemView : public View, public PointerClickHandler {
public:
    // Called with what the owner has put into Model.
    Action<const PointerEvent&, const std::any&> ClickHandler;
    std::any Model;
    // The item that SetInventoryItem has shown last.
    InventoryItemRef Item;

    // Overrides call their base first.
    virtual void SetInventoryItem(const InventoryItemRef& item);
    virtual void SetDefinition(const OrvexInventoryItemDefinition& definition);
    void SetDefinitionId(int32_t id);

    // Shows a picture in place of the item's own, which comes some frames after the item.
    void SetPreview(const Ref<Texture>& picture);
    const Ref<RawImage>& GetImage() const { return _image; }
    void SetColor(const Colour& value) { _colorPanel->SetColour(value); }
    const Colour& GetColor() const { return _colorPanel->GetColour(); }
    void SetName(const std::string& value) { _nameText->SetText(value); }
    const std::string& GetName() const { return _nameText->GetText(); }

    // Clicks sound, with or without a handler.
    void OnPointerClick(const PointerEvent& event) override;
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void ShowPreview(int32_t id);
    void ShowStickers(const OrvexInventoryItemProperties& properties);

    Ref<RawImage> _image;
    Ref<Image> _colorPanel;
    Ref<Text> _nameText;
    // Marks, which may be missing.
    Ref<Object> _statTrackMarker;
    Ref<IconMarker> _stickerMarker;

    std::unique_ptr<ViewPool<IconMarker>> stickerMarkers;
    // The definition whose picture isn't there yet; 0 for none.
    int32_t awaitedPreview = 0;
};

}  // namespace game
