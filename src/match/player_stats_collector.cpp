#include "match/player_stats_collector.h"

#include "backend/services/stats/orvex_player_stats_service.h"
#include "core/log/tagged_logger.h"
#include "match/game_controller.h"
#include "player/hits/hit_manager.h"
#include "player/weapons/weapon_controller.h"
#include "player/weapons/weapon_manager.h"
#include "profile/player_statistics.h"
#include "weapons/gun_parameters.h"

namespace game {

static bool IsGun(const Ref<WeaponParameters>& weapon) {
    return dynamic_cast<const GunParameters*>(weapon.OrNull());
}

void PlayerStatsCollector::OnCreate() {
    stats = OrvexPlayerStatsService::Instance()->Stats;
    const Ref<GameController>& match = GameController::Instance();
    match->GameInitEvent.AddListener([this](const MatchRoomInfo& info) { OnGameInit(info); });
    match->GameExitEvent.AddListener([this](const GameExitEventArgs&) { OnGameExit(); });
}

void PlayerStatsCollector::OnGameInit(const MatchRoomInfo& info) {
    gameMode = info.GameMode();
    HitManager::Instance()->AddListener(this);
    const Ref<GameController>& match = GameController::Instance();
    match->PlayerAssistEvent.AddListener([this](const HitEventArgs& kill) { OnPlayerAssist(kill); });
    match->PlayerKilledEvent.AddListener([this](const HitEventArgs& kill) { OnPlayerKilled(kill); });
    match->PlayerWasKilledEvent.AddListener([this](const HitEventArgs&) { OnPlayerWasKilled(); });
    WeaponManager::Instance()->ShootEvent.AddListener(
        [this](const Ref<WeaponController>& weapon) { OnShoot(weapon); });
}

void PlayerStatsCollector::OnShoot(const Ref<WeaponController>& weapon) {
    PlayerStatistics::IncrementShots(*stats, gameMode);
    PlayerStatistics::IncrementGunShots(*stats, gameMode, weapon->WeaponParameters()->Id());
}

void PlayerStatsCollector::OnHitEvent(const HitEventArgs& hit) {
    if (!hit.Shooter.IsLocal() || !IsGun(hit.WeaponParameters)) return;
    const WeaponId weapon = hit.WeaponParameters->Id();
    try {
        PlayerStatistics::IncrementHits(*stats, gameMode);
        PlayerStatistics::IncrementGunHits(*stats, gameMode, weapon);
        PlayerStatistics::AddDamage(*stats, gameMode, hit.Damage);
        PlayerStatistics::AddGunDamage(*stats, gameMode, weapon, hit.Damage);
    } catch (const OrvexPlayerStatsException& failure) {
        // The match itself hears of the hit after this.
        LoggerOf<PlayerStatsCollector>().Error(failure);
    }
}

void PlayerStatsCollector::OnPlayerKilled(const HitEventArgs& kill) {
    if (!IsGun(kill.WeaponParameters)) return;
    const WeaponId weapon = kill.WeaponParameters->Id();
    PlayerStatistics::IncrementKills(*stats, gameMode);
    PlayerStatistics::IncrementGunKills(*stats, gameMode, weapon);
    if (!kill.IsHeadshot) return;
    PlayerStatistics::IncrementHeadshots(*stats, gameMode);
    PlayerStatistics::IncrementGunHeadshots(*stats, gameMode, weapon);
}

void PlayerStatsCollector::OnPlayerAssist(const HitEventArgs& kill) {
    if (IsGun(kill.WeaponParameters)) PlayerStatistics::IncrementAssists(*stats, gameMode);
}

void PlayerStatsCollector::OnPlayerWasKilled() {
    PlayerStatistics::IncrementDeaths(*stats, gameMode);
}

void PlayerStatsCollector::OnGameExit() {
    // Left while it was loading.
    if (gameMode.empty()) return;
    PlayerStatistics::IncrementGamesPlayed(*stats, gameMode);
}

}  // namespace game
