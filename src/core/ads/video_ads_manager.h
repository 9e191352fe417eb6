#pragma once

#include "core/singleton.h"

namespace game {

// Who asked for a video ad hears how it went.
class IVideoAdsListener {
public:
    virtual ~IVideoAdsListener() = default;
    virtual void OnVideoAdStarted() = 0;
    // Watched to the end: the reward is due.
    virtual void OnVideoAdComplete() = 0;
    virtual void OnVideoAdIncomplete() = 0;
    virtual void OnAdAvailable() = 0;
    virtual void OnAdUnavailable() = 0;
};

// Where the screens ask for rewarded video ads. No advertising service is attached: there is never an ad, and
// no listener is ever called.
//
// It also keeps the player's answer to the question whether ads may be chosen by their data. That works
// before Init.
class VideoAdsManager : public Singleton<VideoAdsManager> {
public:
    // Whether an advertising service is attached, so that an ad may come.
    static bool HasVideoAds() { return false; }
    bool IsAdAvailable() const { return false; }
    void RequestAd() {}
    void Show() {}
    void SetListener(const Ref<IVideoAdsListener>&) {}

    // Stored when it returns.
    static void SetSetGdprConsent(bool consent);
    static bool IsGdprConsent();
    // Whether the question has been answered, with yes or no.
    static bool IsGdprConsentExists();

    // The manager serves all scenes.
    void OnCreate() override { GetObject().SurviveSceneLoads(); }

protected:
    void OnInit() override;

private:
    static constexpr const char* GdprConsentKey = "ads_gdpr_consent";
    static constexpr int ConsentGiven = 1;
    static constexpr int ConsentRefused = 0;
    static constexpr int ConsentUnknown = -1;
};

}  // namespace game
