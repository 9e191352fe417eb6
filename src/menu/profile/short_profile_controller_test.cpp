#include "menu/profile/short_profile_controller.h"

#include "backend/rpc/remote/player_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/player/orvex_player_service.h"
#include "core/texts/localized_texts.h"
#include "engine/assets/assets.h"
#include "menu/menu_test.h"

namespace game {
namespace {

using ShortProfileTest = ServiceTest;

TEST_F(ShortProfileTest, WhatTheBackEndDoesNotAllowIsToldInWords) {
    Add<OrvexPlayerService>()->Player = std::make_shared<OrvexPlayer>();
    const auto card = Assets::Load<Object>("UI/ProfileCard")->Clone()->Find<ShortProfileController>();
    const auto refuse = [&](std::exception_ptr refusal) {
        backEnd.Answer(&PlayerRemoteService::SetPlayerName,
                       [=](const std::string&) { std::rethrow_exception(refusal); });
        backEnd.Answer(&PlayerRemoteService::SetPlayerAvatar,
                       [=](const std::vector<uint8_t>&) -> std::string { std::rethrow_exception(refusal); });
    };
    const std::string error = LocalizedTexts::Common::Error() + ": ";
    refuse(std::make_exception_ptr(ConstraintViolationRpcException()));
    card->SetNameAsync("\u3164");
    EXPECT_EQ(MenuPlayer::PressDialog(), error + Term("Profile/NameRefused")());
    card->SetAvatarAsync({1});
    EXPECT_EQ(MenuPlayer::PressDialog(), error + Term("Profile/PictureRefused")());
    refuse(std::make_exception_ptr(InternalRpcException()));
    card->SetAvatarAsync({1});
    EXPECT_EQ(MenuPlayer::PressDialog(), error + LocalizedTexts::Dialogs::RequestFailed());
}

}  // namespace
}  // namespace game
