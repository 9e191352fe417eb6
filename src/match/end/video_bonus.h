#pragma once

#include "core/ads/video_ads_manager.h"
#include "engine/base/task.h"
#include "engine/objects/component.h"
#include "engine/objects/routine.h"

namespace game {

class Button;
class RewardView;

// Offers the player one more reward after a match for watching a video, if there is one.
class VideoBonus : public Component, public IVideoAdsListener {
public:
    // Takes the button, which is hidden until there is an offer.
    void Init(const Ref<Button>& newButton, const Ref<RewardView>& newRewardView);
    // Makes an offer by chance, as often as the back end wants it. A lobby that looks for its next match waits
    // for nobody's video.
    void Offer(bool hasNextSession);
    void Withdraw();
    // True from the start of a video until its reward was shown.
    bool IsWatchingAd() const { return isWatchingAd; }

    void OnVideoAdStarted() override { isWatchingAd = true; }
    void OnVideoAdComplete() override { GrantBonus(); }
    void OnVideoAdIncomplete() override { isWatchingAd = false; }
    void OnAdAvailable() override { Refresh(); }
    void OnAdUnavailable() override {}
    void OnRemoved() override;

private:
    void Refresh();
    void OnGetBonusClicked();
    Task<> GrantBonus();

    Ref<Button> button;
    Ref<RewardView> rewardView;
    bool isOffered = false;
    bool isWatchingAd = false;
};

}  // namespace game
