/*
 * Checks that each request for the ads definition reaches the back end, played by a fake.
 */
#include "backend/services/ads/orvex_ads_service.h"

#include "backend/rpc/remote/ads_remote_service.h"
#include "backend/services/fake_back_end.h"

namespace game {
namespace {

using AdsServiceTest = ServiceTest;

TEST_F(AdsServiceTest, AsksAnewEachTime) {
    int asked = 0;
    // Answers with one brace for each earlier call, so a remembered answer would show as "" twice.
    backEnd.Answer(&AdsRemoteService::GetAdsDefinition, [&] { return std::string(asked++, '{'); });
    const Ref<OrvexAdsService> ads = Add<OrvexAdsService>();
    EXPECT_EQ(ads->GetAdsDefinition().Result(), "");
    EXPECT_EQ(ads->GetAdsDefinition().Result(), "{");
}

}  // namespace
}  // namespace game
