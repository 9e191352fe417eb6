#include "profile/event_score_helper.h"

#include "backend/rpc/orvex_player_api.h"
#include "core/log/tagged_logger.h"
#include "core/routine_await_bridge.h"
#include "core/texts/localized_texts.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "net/delay.h"
#include "profile/event_profile_manager.h"
#include "room/room_client.h"

namespace game {

static constexpr int maxAttempts = 3;
static constexpr float attemptPause = 2;

void EventScoreHelper::SaveScore(Action<const std::string&> errorHandler, Action<int> successHandler) {
    if (std::exchange(isCalled, true)) return;
    SaveScoreAsync(std::move(errorHandler), std::move(successHandler));
}

Task<> EventScoreHelper::SaveScoreAsync(Action<const std::string&> errorHandler, Action<int> successHandler) {
    const RoomClient& room = RoomClient::Current();
    const std::string mode = RoomPropertiesExtensions::GetGameModeName(*room.CurrentRoom());
    if (!EventProfileManager::IsEventMode(mode)) co_return;
    const OrvexPlayerApi& api = OrvexPlayerApi::Instance();
    for (int i = 0; i < maxAttempts && !api.IsConnectedAndReady(); ++i) co_await Delay(attemptPause);
    if (IsMissing()) co_return;
    if (!api.IsConnectedAndReady()) co_return errorHandler(LocalizedTexts::Common::ServerConnectionFailed());

    if (!EventProfileManager::IsInitialized()) EventProfileManager::Init();
    const Ref<EventProfileManager> event = EventProfileManager::Instance();
    const RoomPlayer player = room.LocalPlayer();
    if (!event->IsEventActive() || PlayerPropertiesExtensions::IsFromLobby(player)) co_return;
    const int score = event->GetGameModeScore(mode, PlayerPropertiesExtensions::GetScore(player));
    try {
        successHandler(score);
    } catch (...) {
        LoggerOf<EventScoreHelper>().Error(std::current_exception());
    }
    std::string error;
    try {
        co_await event->SaveMatch(mode, score);
        co_return;
    } catch (const std::exception& failure) {
        error = failure.what();
    }
    errorHandler(error);
}

}  // namespace game
