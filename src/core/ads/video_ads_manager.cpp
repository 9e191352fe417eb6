/*
 * Keeps the player's consent answer as one integer in the local store, written through to it by a
 * flush, and logs a start line on mobile devices.
 */
#include "core/ads/video_ads_manager.h"

#include "core/log/tagged_logger.h"
#include "engine/assets/device_info.h"
#include "engine/assets/local_store.h"

namespace game {

void VideoAdsManager::OnInit() {
    if (DeviceInfo::Current().isMobile)
        LoggerOf<VideoAdsManager>().Info("VideoAdsManager initialized successfully");
}

void VideoAdsManager::SetSetGdprConsent(bool consent) {
    LocalStore::SetInt(GdprConsentKey, consent ? ConsentGiven : ConsentRefused);
    LocalStore::Flush();
}

bool VideoAdsManager::IsGdprConsent() {
    return LocalStore::GetInt(GdprConsentKey) == ConsentGiven;
}

bool VideoAdsManager::IsGdprConsentExists() {
    // The default of -1 lies outside the stored 1 and 0, so an unanswered question differs from a
    // refusal.
    return LocalStore::GetInt(GdprConsentKey, ConsentUnknown) != ConsentUnknown;
}

}  // namespace game
