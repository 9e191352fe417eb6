#include "net/ranked/ranked_matchmaking_manager.h"

#include "backend/services/player/orvex_player_service.h"
#include "core/log/tagged_logger.h"
#include "modes/level_definitions.h"
#include "net/photon_matchmaker.h"

namespace game {

namespace {

Task<> CreateAndReport() {
    try {
        RankedGameFilter filter(GameModeUtils::Load(GameModeNames::Defuse));
        filter.ExpectedPlayers = {"Player1", "playr3121", "blabla2", "lala"};
        filter.Levels = {LevelDefinitions::GetLevel("Rust")};
        const std::shared_ptr<OrvexPlayer> player = OrvexPlayerService::Instance()->Player;
        if (!player) throw InvalidOperationException("Nobody is signed in");
        filter.UserId = player->Id;
        filter.NickName = player->Name;
        const GameSearchResult result = co_await PhotonMatchmaker::CreateRankedGame("test", filter);
        LoggerOf<RankedMatchmakingManager>().Info("Created succesfully : " + result.RoomName);
    } catch (...) {
        LoggerOf<RankedMatchmakingManager>().Info("Room create failed : " +
                                                  DescribeFailure(std::current_exception()));
    }
}

}  // namespace

void RankedMatchmakingManager::OnInit() {
    LoggerOf<RankedMatchmakingManager>().Info("Initialized");
}

void RankedMatchmakingManager::CreateGame() {
    LoggerOf<RankedMatchmakingManager>().Info("Trying to connect");
    CreateAndReport();
}

}  // namespace game
