#pragma once

#include "core/ads/video_ads_manager.h"
#include "core/storage/cloud_file_store.h"
#include "engine/base/task.h"
#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "ui/close_button.h"
#include "ui/tabs/tab_controller.h"

namespace game {

// How many rewarded ads the player has watched since a window of time began. Stored by the back end.
struct VideoAdsLimitState {
    // The beginning of that window, in seconds since 1970.
    int64_t Time = 0;
    int32_t Count = 0;
    void VisitFields(FieldVisitor& visit);
};

// Where the player gets coins: for watching an ad, which they can do so many times an hour, or for gold.
class CoinCurrencyController : public TabController<CoinCurrencyController>, public IVideoAdsListener {
public:
    static constexpr int32_t DefaultVideoAdsLimit = 5;
    static constexpr int32_t DefaultVideoAdsInterval = 3600;
    static constexpr const char* VideoAdsLimitFile = "videoads.limit";

    using TabController::Open;
    // Opens the screen. So many coins are missing for what the player was about to buy.
    void Open(float requiredAmount);

    void Init() override;
    void OnVideoAdStarted() override { adInProgress = true; }
    void OnVideoAdComplete() override { TakeReward(); }
    void OnVideoAdIncomplete() override;
    void OnAdAvailable() override { RefreshVideoPack(); }
    void OnAdUnavailable() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    void OnOpen() override;
    void OnClose() override;

private:
    void OnWatchVideoClick();
    void OnExchangeClick() { Exchange(); }
    Task<> TakeReward();
    Task<> Exchange();
    void RefreshVideoPack();
    static void RequestAdIfNeeded();

    void LoadLimitState();
    bool IsWindowOver(int64_t now) const { return limitState.Time + videoAdsInterval < now; }
    bool CanWatchVideo() const;
    void RegisterWatchedAd();

    Ref<CloseButton> _closeButton;
    Ref<Button> _watchVideoPack;
    Ref<Object> _videoAvailableImage;
    Ref<Object> _videoUnavailableImage;
    Ref<Text> _watchVideoText;
    Ref<Button> _exchangePack;
    Ref<Text> _notEnoughFundsText;
    Colour _coinColor;

    bool adInProgress = false;
    float requiredAmount = 0;
    CloudFileStore fileStorage;
    VideoAdsLimitState limitState;
    int32_t videoAdsLimit = DefaultVideoAdsLimit;
    int32_t videoAdsInterval = DefaultVideoAdsInterval;
};

}  // namespace game
