#include "devtools/game_testing.h"

#include <cstdlib>

#include "backend/rpc/credential.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/services/player/orvex_player_service.h"
#include "core/backend/backend_engine_bridge.h"
#include "core/log/tagged_logger.h"
#include "engine/base/options.h"
#include "engine/maths/random.h"
#include "engine/objects/scene.h"
#include "match/game_manager.h"
#include "matchdata/player_attributes.h"
#include "modes/game_mode.h"
#include "modes/level_definition.h"
#include "net/photon_matchmaker.h"
#include "profile/event_profile_manager.h"

namespace game {

REGISTER_CLASS(GameTesting);

static std::string GetToken() {
    const char* given = std::getenv("GAME_TEST_TOKEN");
    const std::string token = given ? given : Options::Find("token").value_or("");
    if (token.empty())
        throw InvalidOperationException("GAME_TEST_TOKEN is not set: there is no test sign-in");
    return token;
}

static bool IsSignedIn() {
    return OrvexPlayerApi::IsInitialized() && OrvexPlayerApi::Instance().IsConnectedAndReady();
}

Task<> GameTesting::Begin() {
    if (ConnectToOrvex) co_await SignIn();
    co_await Matchmaking();
}

Task<> GameTesting::SignIn() {
    LoggerOf<GameTesting>().Info("Connecting to orvex");
    try {
        if (!OrvexPlayerApi::IsInitialized()) BackendEngineBridge::Init();
        if (!IsSignedIn())
            co_await OrvexPlayerApi::Instance().SignInAsync(std::make_shared<TokenCredential>(GetToken()));
        if (!EventProfileManager::IsInitialized()) EventProfileManager::Init();
    } catch (const std::exception& failure) {
        LoggerOf<GameTesting>().Error(failure);
        throw;
    }
    LoggerOf<GameTesting>().Info("Connected successfully");
}

Task<> GameTesting::Matchmaking() {
    const PlayerAttributes attributes = PlayerAttributes::CreateRandom(IsBot);
    FindGameFilter filter(GameMode);
    const std::shared_ptr<OrvexPlayer> player =
        IsSignedIn() ? OrvexPlayerService::Instance()->Player.Get() : nullptr;
    filter.UserId = player ? player->Id : "Unknown" + std::to_string(Random::Range(0, 10000));
    filter.NickName = attributes.Nickname;
    filter.SkipWaitForPlayers = true;
    filter.Levels = {LevelDefinition};
    filter.SandboxFilter = SandboxFilter::False;
    if (!PublicGame) filter.LobbyName = LobbyName;
    co_await PhotonMatchmaker::Find("test", filter);
    GameManager::InitGame(attributes, [](bool, const std::string& error) {
        if (!error.empty()) LoggerOf<GameTesting>().Error(error);
        Scenes::Load("GameTesting");
    });
}

void GameTesting::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(GameMode));
    visit(FIELD(LevelDefinition));
    visit(FIELD(IsBot));
    visit(FIELD(PublicGame));
    visit(FIELD(LobbyName));
    visit(FIELD(ConnectToOrvex));
}

}  // namespace game
