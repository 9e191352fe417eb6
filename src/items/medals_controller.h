#pragma once

#include "items/medal_item_view.h"
#include "ui/tabs/popup_tab_controller.h"

namespace game {

// The five medals for those who help the game, from bronze to brilliant. Who has one has all below it.
class MedalsController : public PopupTabController<MedalsController> {
public:
    // Shows this medal, and whether the player has it, can have it next, or not yet.
    void SelectMedal(InventoryItemId id);

    // The player's highest medal; None if they have none.
    static InventoryItemId GetExistsAssistanceBadgeId();
    // The name of a medal. ArgumentOutOfRangeException for anything but the five.
    static std::string GetMedalName(InventoryItemId id);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override {}

private:
    void Refresh();

    Ref<MedalItemView> _bronzeView;
    Ref<MedalItemView> _silverView;
    Ref<MedalItemView> _goldView;
    Ref<MedalItemView> _platinumView;
    Ref<MedalItemView> _brilliantView;
    Ref<Object> _bronzeModel;
    Ref<Object> _silverModel;
    Ref<Object> _goldModel;
    Ref<Object> _platinumModel;
    Ref<Object> _brilliantModel;
    Ref<Object> _buyPanel;
    Ref<Text> _unavailableText;
    Ref<Object> _boughtPanel;

    InventoryItemId selectedMedalId = InventoryItemId::None;
    // The medal that can be had next; None for who has them all.
    InventoryItemId nextMedalId = InventoryItemId::None;
};

}  // namespace game
