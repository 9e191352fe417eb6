#pragma once

#include <string>
#include <vector>

#include "engine/assets/asset.h"
#include "inventory/inventory_item_id.h"

namespace game {

class Sprite;

// A reward of the two-years event; one without an item is an empty step.
class EventGiveItem {
public:
    InventoryItemId GiveItem() const { return _giveItem; }
    // The recipe by which the back end gives the reward. What was given is remembered by it.
    const std::string& Receipt() const { return _receipt; }
    const Ref<Sprite>& PreviewImage() const { return _previewImage; }

    void VisitFields(FieldVisitor& visit);

private:
    InventoryItemId _giveItem = InventoryItemId::None;
    std::string _receipt;
    Ref<Sprite> _previewImage;
};

enum class EventGiveItemState : int32_t {
    Closed = 0,
    ReadyForOpen = 1,
    // The player has the reward.
    Opened = 2,
};
ENUM_NAMES(EventGiveItemState, {"Closed", EventGiveItemState::Closed},
           {"ReadyForOpen", EventGiveItemState::ReadyForOpen}, {"Opened", EventGiveItemState::Opened});

// The rules of the event and its two rows of rewards, one for each step. The asset
// "Parameters/Event2YearsParameters".
class Event2YearsParameters : public Asset {
public:
    int AvgScorePerMatch() const { return _avgScorePerMatch; }
    // How much the first step takes, in average matches. Each later one takes one more.
    int MatchCount() const { return _matchCount; }
    const std::vector<EventGiveItem>& FreePass() const { return _freePass; }
    const std::vector<EventGiveItem>& GoldPass() const { return _goldPass; }

    void VisitFields(FieldVisitor& visit) override;

private:
    int32_t _avgScorePerMatch = 0;
    int32_t _matchCount = 0;
    std::vector<EventGiveItem> _freePass;
    std::vector<EventGiveItem> _goldPass;
};

}  // namespace game
