#pragma once

#include <array>

#include "engine/maths/curve.h"
#include "engine/objects/routine.h"
#include "items/cells/inventory_item_view.h"

namespace game {

// A strip of cells that runs to the left, over a list that begins anew after its end: without an end of its
// own while the back end decides what the player gets, then slower and slower until that lies in the middle.
//
//     _rouletteView->PlayIdle(strip);
//     ... the answer is there ...
//     co_yield _rouletteView->PlayResult(otherStrip, definition);
//
// The result stops in the middle when both lists have the same length.
class RouletteView : public View {
public:
    using Items = std::vector<ItemDefinitionRef>;
    static constexpr int CellCount = 7;
    // The fewest items that leave a place for a result.
    static constexpr int MinimumItems = 4;

    // Draws so many of these, each as often as its weight says; 1 for those behind the last weight. None when
    // there is nothing to draw from.
    static Items Draw(const Items& from, const std::vector<int32_t>& weights, int count);

    // Runs without an end. IndexOutOfRangeException for no items; nothing moves then.
    void PlayIdle(Items items);
    // Runs to the result. Ends when the strip stands still, at once when it did so before. Its first step
    // fails with IndexOutOfRangeException for too few items, and with ArgumentNullException without a result.
    Routine PlayResult(Items items, ItemDefinitionRef result);
    // Empties all cells.
    void Stop();
    bool IsPlaying() const { return isPlaying; }

    void OnCreate() override;
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void Advance();
    // How far the strip moves in this frame.
    float GetStep();
    float TravelledAfter(float seconds) const;
    // The item that a cell shows; below 0 there is nothing yet.
    const ItemDefinitionRef& ItemOf(int index) const { return items[index % int(items.size())]; }
    void RefreshCells();
    // The strip that ends with the result. Begins with what the cells show now, so that nobody sees the
    // change.
    Items BuildResultStrip(const Items& next) const;
    float GetX() const { return _layoutTransform->GetObject().LocalPosition().x; }
    void SetX(float x) { _layoutTransform->GetObject().SetLocalPosition({x, 0, 0}); }

    Ref<RectPlacement> _layoutTransform;
    // The first cell, of which the others are copies.
    Ref<InventoryItemView> _itemPrefab;
    // The share of the way that is still to go, from 1 to 0 over a spin.
    Curve _speedCurve;
    // Left of the end, the strip jumps back by one cell to the start. A result's spin starts right of the
    // border.
    float _startX = 0;
    float _endX = 0;
    float _borderEndX = 0;
    float _cycleMinTime = 5;
    float _cycleMaxTime = 6;

    std::array<Ref<InventoryItemView>, CellCount> cells;
    Colour defaultColor;
    Colour defaultImageColor;
    Items items;
    // The number of the first cell's item; the others follow.
    int firstIndex = 0;
    bool isPlaying = false;
    bool isIdle = false;
    // The way of a result's spin.
    float distance = 0;
    float travelled = 0;
    float elapsed = 0;
    float cycleTime = 3;
};

}  // namespace game
