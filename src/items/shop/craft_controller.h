#pragma once

#include "engine/base/task.h"
#include "items/inventory_base_tab_controller.h"
#include "ui/close_button.h"

namespace game {

// A skin that could be given away, and whether the player wants to.
struct CraftCandidate {
    const InventoryItemRef Item;
    bool IsSelected = false;
};
using CraftCandidateRef = std::shared_ptr<CraftCandidate>;

class CraftItemView : public InventoryItemView {
public:
    void SetItem(const CraftCandidate& candidate);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Object> _selectedIndicator;
};

// The player gives ten skins of one rarity, collection and kind for a better one.
class CraftController : public InventoryBaseTabController<CraftController, CraftItemView, CraftCandidateRef> {
public:
    using TabController::Open;
    // Opens the screen with this item selected, beside all that go with it.
    void Open(const InventoryItemRef& item);
    // The items that can be given away together with this one. Whatever is equipped or new is there, too.
    static OrvexInventoryItems GetInventoryItems(const OrvexInventoryItem& item);

    void Init() override;
    bool IsFullScreen() const override { return true; }
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;
    int GetVisibleRowCount() override { return _rowCount; }
    std::vector<CraftCandidateRef> GetItems() override { return candidates; }
    void OnItemClick(const Ref<CraftItemView>& view, const CraftCandidateRef& candidate,
                     const PointerEvent& event) override;
    void SetItem(const Ref<CraftItemView>& view, const CraftCandidateRef& candidate) override;

private:
    OrvexInventoryItems GetSelected() const;
    void RefreshCount();
    void OnCraft() { Craft(); }
    Task<> Craft();

    Ref<Text> _selectedCountText;
    // A text with {0} for their number.
    std::string _pattern = "{0}";
    int _rowCount = 1;
    Ref<Button> _craftButton;
    Ref<CloseButton> _closeButton;

    // The candidates on all pages; none while the screen is closed.
    std::vector<CraftCandidateRef> candidates;
    int selectedCount = 0;
};

}  // namespace game
