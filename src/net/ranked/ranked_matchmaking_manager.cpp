#include "net/ranked/ranked_matchmaking_manager.h"

#include "backend/services/player/orvex_player_service.h"
#include "core/log/tagged_logger.h"
#include "modes/level_definitions.h"
#include "net/photon_matchmaker.h"

namespace game {

namespace {

const TaggedLogger logger = TaggedLogger::Create<RankedMatchmakingManager>();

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
        logger.Info("Created succesfully : " + result.RoomName);
    } catch (...) {
        logger.Info("Room create failed : " + DescribeFailure(std::current_exception()));
    }
}

}  // namespace

void RankedMatchmakingManager::OnInit() {
    logger.Info("Initialized");
}

void RankedMatchmakingManager::CreateGame() {
    logger.Info("Trying to connect");
    CreateAndReport();
}

}  // namespace game
