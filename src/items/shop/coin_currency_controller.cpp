/*
 * Offers coins for watching video ads, up to a limit per stretch of time, or in exchange for gold.
 * Init loads the saved count and reads the limits from the settings. While open, the screen is the
 * listener of VideoAdsManager; after an ad ends or fails it redraws the video pack and requests
 * another if none is ready. CanWatchVideo and RegisterWatchedAd share limitState: the first only
 * reads it, the second updates and saves it once a reward was given.
 */
#include "items/shop/coin_currency_controller.h"

#include "backend/services/settings/orvex_settings_service.h"
#include "core/log/tagged_logger.h"
#include "core/texts/date_time_formatter.h"
#include "core/texts/localized_texts.h"
#include "inventory/inventory_manager.h"
#include "items/shop/gold_currency_controller.h"
#include "items/shop/missing_amount.h"
#include "ui/dialogs/backend_action_runner.h"
#include "ui/dialogs/dialogs.h"

namespace game {

REGISTER_CLASS(CoinCurrencyController);

// These two make up what is saved: the start of the current window in Unix seconds, and the ads
// rewarded within it.
void VideoAdsLimitState::VisitFields(FieldVisitor& visit) {
    visit(FIELD(Time));
    visit(FIELD(Count));
}

void CoinCurrencyController::Init() {
    if (IsInitialized()) return;
    TabController::Init();
    LoadLimitState();
    _watchVideoPack->Clicked.Add(this, &CoinCurrencyController::OnWatchVideoClick);
    _exchangePack->Clicked.Add(this, &CoinCurrencyController::OnExchangeClick);
    _closeButton->CloseHandler = [this] { Close(); };
    const Ref<OrvexSettingsService> settings = OrvexSettingsService::Instance();
    // Both limits are read once here, so a later change of the settings doesn't reach a controller
    // that is already initialised.
    videoAdsLimit = settings->GetIntSetting("videoads_limit", DefaultVideoAdsLimit);
    videoAdsInterval = settings->GetIntSetting("videoads_interval", DefaultVideoAdsInterval);
}

void CoinCurrencyController::LoadLimitState() {
    try {
        // If Load throws, the assignment doesn't happen and limitState keeps the value it had.
        limitState = fileStorage.Load(VideoAdsLimitFile, VideoAdsLimitState());
    } catch (const std::exception& failure) {
        // A damaged file must not keep the player out of the shop.
        LoggerOf<CoinCurrencyController>().Error(failure);
    }
}

void CoinCurrencyController::Open(float newRequiredAmount) {
    // Set before opening because OnOpen displays it. OnClose resets it to 0, so that a later plain
    // Open doesn't show an old shortfall.
    requiredAmount = newRequiredAmount;
    Open();
}

void CoinCurrencyController::OnOpen() {
    // Registered before an ad is requested, so that the answer finds its listener.
    VideoAdsManager::Instance()->SetListener(Ref<IVideoAdsListener>(this));
    // The screen may have been closed during an ad; a flag left over from that would make
    // OnWatchVideoClick ignore every click.
    adInProgress = false;
    RequestAdIfNeeded();
    RefreshVideoPack();
    ShowMissingAmount(*_notEnoughFundsText, "C", _coinColor, requiredAmount);
}

void CoinCurrencyController::OnClose() {
    requiredAmount = 0;
    if (VideoAdsManager::IsInitialized()) VideoAdsManager::Instance()->SetListener(nullptr);
}

bool CoinCurrencyController::CanWatchVideo() const {
    const int64_t now = DateTimeFormatter::NowUnixSeconds();
    // Once the window is over the old count no longer matters. It isn't cleared here, as this
    // method is const; RegisterWatchedAd does that.
    if (IsWindowOver(now)) {
        LoggerOf<CoinCurrencyController>().Info(
            FormatText("{0}> {1} + {2}", now, limitState.Time, videoAdsInterval));
        return true;
    }
    LoggerOf<CoinCurrencyController>().Info(FormatText("{0}< {1}", limitState.Count, videoAdsLimit));
    // With a limit of 3, counts 0 to 2 allow another ad and 3 refuses it.
    return limitState.Count < videoAdsLimit;
}

void CoinCurrencyController::RegisterWatchedAd() {
    const int64_t now = DateTimeFormatter::NowUnixSeconds();
    // A new window begins with the first rewarded ad after the old one ended, not at a fixed hour.
    // A state with Count 5 becomes {now, 0} and then counts this ad as 1.
    if (IsWindowOver(now)) limitState = {now, 0};
    ++limitState.Count;
    StartRoutine(fileStorage.Save(VideoAdsLimitFile, limitState));
}

void CoinCurrencyController::RefreshVideoPack() {
    const bool isAvailable = VideoAdsManager::Instance()->IsAdAvailable(), isAllowed = CanWatchVideo();
    static constexpr Term noVideos{"Inventory/CoinsNoVideos"};
    // The limit is tested first, so its message appears even when an ad is ready.
    _watchVideoText->SetText(!isAllowed    ? LocalizedTexts::Inventory::VideoAdsLimitExceeded()
                             : isAvailable ? LocalizedTexts::Inventory::CoinsWatchVideo()
                             : VideoAdsManager::HasVideoAds() ? LocalizedTexts::Inventory::CoinsLoadingAds()
                                                              : noVideos());
    // The two images tell only whether an ad is ready; the button below also needs the limit to
    // allow it.
    _videoAvailableImage->SetActive(isAvailable);
    _videoUnavailableImage->SetActive(!isAvailable);
    _watchVideoPack->SetInteractable(isAvailable && isAllowed);
}

void CoinCurrencyController::RequestAdIfNeeded() {
    if (!VideoAdsManager::Instance()->IsAdAvailable()) VideoAdsManager::Instance()->RequestAd();
}

void CoinCurrencyController::OnWatchVideoClick() {
    // Ignores further clicks until TakeReward, OnVideoAdIncomplete or a new OnOpen clears the
    // flag.
    if (adInProgress) return;
    LoggerOf<CoinCurrencyController>().Info("OnWatchVideo");
    // Availability may have changed since the button was last refreshed.
    if (!VideoAdsManager::Instance()->IsAdAvailable()) return;
    LoggerOf<CoinCurrencyController>().Info("Show");
    VideoAdsManager::Instance()->Show();
    adInProgress = true;
    RefreshVideoPack();
}

Task<> CoinCurrencyController::TakeReward() {
    adInProgress = false;
    // Kept apart from the task that is awaited, because its own outcome decides below whether the
    // ad counts.
    const Task<> reward = InventoryManager::Instance()->GiveAdReward();
    const Task<> taking = BackendActionRunner::AsyncComplete(reward);
    co_await taking;
    if (IsMissing()) co_return;
    // One that wasn't given doesn't count.
    if (!reward.IsFaulted()) {
        RegisterWatchedAd();
        Dialogs::Message(LocalizedTexts::Common::Success(),
                         LocalizedTexts::Inventory::CoinsThanksForWatching(), nullptr);
    }
    // Runs after a failed reward too, so that the pack shows the present state and another ad can
    // be fetched.
    RefreshVideoPack();
    RequestAdIfNeeded();
}

void CoinCurrencyController::OnVideoAdIncomplete() {
    // An ad that wasn't watched to the end brings no reward and isn't added to the count.
    adInProgress = false;
    OnAdUnavailable();
}

void CoinCurrencyController::OnAdUnavailable() {
    RefreshVideoPack();
    RequestAdIfNeeded();
}

Task<> CoinCurrencyController::Exchange() {
    InventoryManager& inventory = *InventoryManager::Instance();
    // If the exchange took 100 gold and the player had 30, missing would be 70, and the gold
    // screen opens with that amount instead of an exchange being started.
    const float missing = float(InventoryManager::GoldExchangeAmount) - inventory.GetGoldAmount();
    if (missing > 0) {
        GoldCurrencyController::Instance()->Open(missing);
        co_return;
    }
    const InventoryManager::Exchange exchange = BackendActionRunner::AsyncComplete(inventory.ExchangeGold());
    co_await exchange;
    if (!IsMissing()) Close();
}

void CoinCurrencyController::VisitFields(FieldVisitor& visit) {
    TabController::VisitFields(visit);
    visit(FIELD(_closeButton));
    visit(FIELD(_watchVideoPack));
    visit(FIELD(_videoAvailableImage));
    visit(FIELD(_videoUnavailableImage));
    visit(FIELD(_watchVideoText));
    visit(FIELD(_exchangePack));
    visit(FIELD(_notEnoughFundsText));
    visit(FIELD(_coinColor));
}

}  // namespace game
