#include "bots/bot_goals.h"

#include "bots/bot_self.h"
#include "bots/bot_senses.h"
#include "bots/walk_grid.h"
#include "core/pools/random_pick.h"
#include "engine/objects/loop.h"
#include "match/game_controller.h"
#include "match/seasonal/santa_clause_manager.h"
#include "matchdata/game_rpc_helper.h"
#include "matchdata/game_state_id.h"
#include "player/drops/weapon_drop_manager.h"
#include "player/drops/weapon_pickup_controller.h"
#include "player/guns/gun_controller.h"
#include "player/player_controller.h"
#include "player/player_inputs.h"
#include "player/weaponry_controller.h"

namespace game {

namespace {

// Metres around a bot: where it looks for cover, how far it goes for a gun, and how far beyond its weapon's
// reach an enemy may be whom it goes for.
constexpr float coverRadius = 7, gunRadius = 20, attackRange = 12;
// Health below which it gets out of sight.
constexpr int badlyHurt = 40;
// Metres around the place where enemies begin, and seconds for which it goes there when the warm-up or the fight
// begins.
constexpr float startRadius = 10;
constexpr double opening = 15;

bool IsReloading(const BotSelf& self) {
    const GunController* gun = self.Gun();
    return gun && (gun->CurrentGunState() == GunState::Reloading ||
                   (gun->MagazineCapacity() == 0 && gun->Capacity() > 0));
}

}  // namespace

BotGoal BotGoals::Choose(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs) {
    if (const auto goal = ChooseCover(self, senses)) return *goal;
    std::optional<BotGoal> goal = bomb.Choose(self, senses, inputs);
    if (!goal) goal = flags.Choose(self, senses);
    if (!goal) goal = ChooseHat();
    if (!goal) goal = ChooseOpening(self, senses);
    if (goal && (goal->isUrgent || goal->isBusy)) return *goal;
    if (const auto attack = ChooseAttack(self, senses)) return *attack;
    if (const auto gun = ChooseGun(self, inputs)) return *gun;
    return goal ? *goal : search.Patrol(self, senses);
}

std::optional<BotGoal> BotGoals::ChooseCover(const BotSelf& self, const BotSenses& senses) {
    const float now = Time::Now();
    // Nobody has time for that while the bomb ticks.
    if (retreatEnd == 0 && senses.IsAware() && self.player.GetHealth() < badlyHurt &&
        self.match.GetCurrentStateId() != GameStateId::BombPlanted)
        retreatEnd = now + Random::Range(3.0f, 6.0f);
    if ((!IsReloading(self) && now >= retreatEnd) || senses.TraceAge() > 3) {
        cover.reset();
        coverEnd = 0;
        return {};
    }
    if (now < coverEnd) return cover;
    coverEnd = now + 3;
    cover.reset();
    const auto nodes = self.grid.Within(self.Place(), coverRadius);
    for (int attempt = 0; attempt < 12 && !nodes.empty(); ++attempt) {
        const Vector3 place = ArrayRandom::GetRandom(nodes)->place;
        const bool isFarther = cover && BotSelf::FlatDistance(cover->place, self.Place()) <=
                                            BotSelf::FlatDistance(place, self.Place());
        if (!isFarther && !BotSelf::IsFree(senses.Trace(), place))
            cover = BotGoal{.place = place, .reach = 0.5f, .isUrgent = true};
    }
    return cover;
}

std::optional<BotGoal> BotGoals::ChooseAttack(const BotSelf& self, const BotSenses& senses) {
    if (!senses.IsAware()) return {};
    const Vector3 enemy = senses.Enemy()->Transform().Position();
    const float distance = Vector3::Distance(enemy, self.Place()), reach = self.Reach();
    if (distance <= reach || distance > reach + attackRange) return {};
    return BotGoal{.place = enemy, .reach = 0.5f};
}

std::optional<BotGoal> BotGoals::ChooseGun(const BotSelf& self, PlayerInputs& inputs) {
    if (!WeaponDropManager::IsInitialized() || self.LoadedGun(WeaponSlot::LargeGun)) return {};
    const WeaponryController& weaponry = *self.player.WeaponryController();
    const Ref<WeaponPickupController>& pickup = weaponry.WeaponPickupController();
    inputs.Pickup = pickup && pickup->CanTakeNearbyWeapon() &&
                    WeaponIdExtensions::GetSlot(pickup->NearbyPickupWeapon()->Id()) == WeaponSlot::LargeGun;
    const float now = Time::Now();
    if (now < nextGunLook) return gun;
    nextGunLook = now + 0.5f;
    gun.reset();
    float nearest = gunRadius;
    for (const auto& [id, drop] : WeaponDropManager::Instance()->GetDroppedWeapons()) {
        const Vector3 place = drop->GetObject().Position();
        const float distance = Vector3::Distance(place, self.Place());
        // Not the one that it has thrown away itself.
        if (drop->SlotIndex() != WeaponSlot::LargeGun || distance >= nearest ||
            drop->DropData().viewId == self.player.PlayerViewId() || !self.Sees(place + Vector3{0, 0.3f, 0}))
            continue;
        nearest = distance;
        gun = BotGoal{.place = place, .reach = 0.3f};
    }
    return gun;
}

std::optional<BotGoal> BotGoals::ChooseHat() {
    if (!SantaClauseManager::IsInitialized()) return {};
    const SantaClauseManager& santa = *SantaClauseManager::Instance();
    if (!santa.IsHatSpawned() || santa.IsSantaClausExists()) return {};
    const Ref<Object> hat = Object::FindByName(SantaClauseManager::SantaClausHatName);
    if (!hat) return {};
    return BotGoal{.place = hat->Position(), .reach = 0.3f, .isUrgent = true};
}

std::optional<BotGoal> BotGoals::ChooseOpening(const BotSelf& self, const BotSenses& senses) {
    const bool isWaiting = self.match.GetCurrentStateId() == GameStateId::WaitingForPlayers;
    if (isWaiting || GameRpcHelper::GetTimePassed() > opening) return {};
    if (!enemyStart) enemyStart = BotSelf::StartOf(TeamUtils::GetOpposite(self.match.GetTeam()));
    return search.Roam(self, senses, *enemyStart, startRadius);
}

}  // namespace game
