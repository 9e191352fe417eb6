#pragma once

#include <deque>
#include <memory>

#include "engine/objects/routine.h"
#include "hud/final/reward_item_view.h"
#include "ui/lists/view_pool.h"

namespace game {

// What everybody was given after the match, one after the other. What comes while it is hidden, also behind
// another tab, waits until it is seen. Show begins anew.
class RewardView : public View {
public:
    using View::Show;
    void Show() override;
    // ArgumentNullException "player" for nobody.
    void AddReward(const RewardMessage& rewardMessage, const RoomPlayer& player);
    // Seconds from one reward to the next.
    float AnimationInvervalSec() const { return _animationInvervalSec; }

    void OnEnabled() override { StartDisplay(); }
    void VisitFields(FieldVisitor& visit) override;

private:
    void StartDisplay();
    Routine DisplayRoutine();
    static void Fill(RewardItemView& row, const RewardMessage& reward, const RoomPlayer& player);
    ViewPool<RewardItemView>& Rows();

    Ref<RewardItemView> _itemPrefab;
    // How many rewards can be seen; later ones aren't shown.
    int32_t _poolSize = 0;
    float _animationInvervalSec = 0;

    std::deque<std::pair<RewardMessage, RoomPlayer>> queue;
    std::unique_ptr<ViewPool<RewardItemView>> rows;
    bool isDisplaying = false;
};

}  // namespace game
