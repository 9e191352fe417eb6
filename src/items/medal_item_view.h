#pragma once

#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "inventory/inventory_item_id.h"
#include "ui/view.h"

namespace game {

// One step of the ladder of medals, beside a Button.
class MedalItemView : public View {
public:
    // Called with the medal that it stands for.
    Action<InventoryItemId> ClickHandler;

    InventoryItemId Id() const { return _id; }
    // Shows how it stands: an unlocked one can be had next; one that isn't shows a lock.
    void SetState(bool bought, bool unlocked, bool selected);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnClick() { ClickHandler(_id); }

    InventoryItemId _id = InventoryItemId::None;
    Colour _boughtBackgroundColor;
    Colour _boughtLineColor;
    Colour _boughtImageColor;
    Colour _boughtTextColor;
    Colour _normalBackgroundColor;
    Colour _normalLineColor;
    Colour _normalImageColor;
    Colour _normalTextColor;
    Colour _selectedBackgroundColor;
    Colour _selectedLineColor;
    Ref<Image> _backgroundImage;
    Ref<Image> _lineImage;
    Ref<Image> _medalImage;
    Ref<Text> _medalText;
    Ref<Image> _unlockImage;
};

}  // namespace game
