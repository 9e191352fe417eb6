#include "match/defuse/defuse_round_ending_state.h"

#include <algorithm>
#include <tuple>

#include "core/texts/localized_texts.h"
#include "engine/text/format_text.h"
#include "hud/boards/team_game_stats_view.h"
#include "hud/boards/winners_view.h"
#include "hud/game_hud.h"
#include "match/defuse/defuse_controller.h"
#include "matchdata/current_room.h"
#include "matchdata/game_audio_manager.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "player/bomb/bomb_manager.h"
#include "room/room_client.h"

namespace game {

// Nobody joins a match in which a team has won more rounds than this.
static constexpr int JoinableScore = 5;

uint8_t DefuseRoundEndingState::GetId() const {
    return GameStateId::RoundEnding;
}

void DefuseRoundEndingState::Setup(GameController& gameController) {
    controller = Ref<DefuseController>(&dynamic_cast<DefuseController&>(gameController));
    teamStats = controller->GameHud()->GetView<TeamGameStatsView>();
    winners = controller->GameHud()->GetView<WinnersView>();
}

// --- the decision, by the master ---

int RoundMvpComparer::Compare(const RoomPlayer& x, const RoomPlayer& y) const {
    const auto rank = [&](const RoomPlayer& player) {
        return std::tuple(controller.GetRoundKills(player),
                          PlayerPropertiesExtensions::GetRoundAssists(player), player.Number());
    };
    return (rank(x) > rank(y)) - (rank(x) < rank(y));
}

RoomPlayer DefuseRoundEndingState::GetMvpPlayer(Team team) const {
    const std::vector<RoomPlayer> players =
        RoundMvpComparer(*controller)
            .Order(PlayerPropertiesExtensions::GetByTeam(RoomClient::Current().Players(), team, false));
    return players.empty() ? nullptr : players.front();
}

RoundWinInfo DefuseRoundEndingState::DecideWinner() const {
    const BombManager& bomb = *BombManager::Instance();
    const std::vector<RoomPlayer> players = RoomClient::Current().Players();
    const bool isCtDead = PlayerPropertiesExtensions::IsAllDead(players, Team::Ct);
    const auto byKills = [this](Team team) {
        return RoundWinInfo{team, GetMvpPlayer(team), MvpReason::MostEliminations};
    };
    if (!controller->IsBombPlantedOnTime()) return byKills(isCtDead ? Team::Tr : Team::Ct);
    if (bomb.IsDefused()) return {Team::Ct, bomb.FinalSapper(), MvpReason::DefusingBomb};
    const RoundWinInfo byBomb{Team::Tr, bomb.FinalBomber(), MvpReason::PlantingBomb};
    if (!isCtDead) return byBomb;

    const std::vector<RoomPlayer> defenders = PlayerPropertiesExtensions::GetByTeam(players, Team::Ct, false);
    if (defenders.empty()) return {Team::Tr, nullptr, MvpReason::None};
    const double lastDeath = PlayerProperties::GetDeathTime(
        *std::ranges::max_element(defenders, {}, &PlayerProperties::GetDeathTime));
    return bomb.IsDetonated() && lastDeath > bomb.DetonatedTime() ? byBomb : byKills(Team::Tr);
}

RoomTable DefuseRoundEndingState::Init() {
    RoomTable properties = TimedMatchState::Init();
    const RoundWinInfo info = DecideWinner();
    SetRoundWinner(properties, info.Team, info.MvpPlayer, info.MvpCode);
    return properties;
}

void DefuseRoundEndingState::SetRoundWinner(RoomTable& properties, Team winner, const RoomPlayer& mvp,
                                            MvpReason reason) {
    RoomPropertiesExtensions::AddScore(properties, winner);
    RoomPropertiesExtensions::AddConsecutiveLoss(properties, TeamUtils::GetOpposite(winner));
    RoomPropertiesExtensions::SetWinTeam(properties, {winner, mvp, reason});
    if (mvp) PlayerPropertiesExtensions::AddMvp(mvp);
}

// --- what everybody sees ---

std::string DefuseRoundEndingState::GetMvpText(const RoomPlayer& player, MvpReason reason) {
    if (!player || reason == MvpReason::None) return "";
    switch (reason) {
        case MvpReason::PlantingBomb:
            return FormatText(LocalizedTexts::Defuse::MvpPlantingBomb(), player.Nickname());
        case MvpReason::DefusingBomb:
            return FormatText(LocalizedTexts::Defuse::MvpDefusingBomb(), player.Nickname());
        case MvpReason::MostEliminations:
            return FormatText(LocalizedTexts::Defuse::MvpMostEliminations(), player.Nickname());
        default:
            throw ArgumentOutOfRangeException("mvp");
    }
}

void DefuseRoundEndingState::Enter() {
    TimedMatchState::Enter();
    const RoundWinInfo info = RoomPropertiesExtensions::GetWinTeam(CurrentRoom());
    // First of all: what can't be shown must not cost anybody their money.
    controller->RoundFinished(info.Team, info.MvpPlayer);
    winners->Show(info.Team, info.MvpPlayer, GetMvpText(info.MvpPlayer, info.MvpCode));
    teamStats->SetTimerVisible(false);
    controller->RefreshTeamScores();
}

void DefuseRoundEndingState::OnEnter() {
    const Team team = controller->GetTeam();
    if (team == Team::None) return;
    if (team == RoomPropertiesExtensions::GetWinTeam(CurrentRoom()).Team) {
        GameAudioManager::Instance()->PlayWinner();
    } else {
        GameAudioManager::Instance()->PlayLose();
    }
}

void DefuseRoundEndingState::On5SecondsLeft() {
    if (controller->RoundEndingRoute() == GameStateId::RoundStarting)
        GameAudioManager::Instance()->StopPlaying();
}

// The music of the winners goes on.
void DefuseRoundEndingState::Exit() {
    RoomClient& client = RoomClient::Current();
    client.FetchServerTime();
    const std::shared_ptr<Room> room = client.CurrentRoom();
    const auto score = [&](Team team) { return RoomPropertiesExtensions::GetTeamScore(*room, team); };
    if (roomHidden || !client.IsMaster() || std::max(score(Team::Ct), score(Team::Tr)) <= JoinableScore)
        return;
    room->SetVisible(false);
    roomHidden = true;
}

}  // namespace game
