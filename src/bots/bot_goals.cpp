#include "bots/bot_goals.h"

#include <limits>

#include "bots/bot_self.h"
#include "bots/bot_senses.h"
#include "bots/walk_grid.h"
#include "core/pools/random_pick.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/physics/physics.h"
#include "match/flags/dropped_flag_controller.h"
#include "match/flags/flag_manager.h"
#include "match/flags/flag_spawn_point.h"
#include "match/game_controller.h"
#include "match/seasonal/santa_clause_manager.h"
#include "matchdata/game_state_id.h"
#include "matchdata/room_properties_extensions.h"
#include "player/bomb/bomb_manager.h"
#include "player/bomb/bomb_site.h"
#include "player/drops/weapon_drop_manager.h"
#include "player/guns/gun_controller.h"
#include "player/player_controller.h"
#include "player/player_inputs.h"
#include "player/player_manager.h"
#include "player/weapons/weaponry_controller.h"

namespace game {

namespace {

// Metres around what they guard, and around what they hide from.
constexpr float guardRadius = 12, coverRadius = 7;
// Metres: ways from there on are worth a detour, and how near they come to its middle.
constexpr float longWay = 30, detourReach = 3;
constexpr float everywhere = std::numeric_limits<float>::max();
// Seconds before the bomb explodes in which everybody runs, and metres that are enough.
constexpr double flight = 7;
constexpr float safeDistance = 22;
// Seconds for which an enemy whom nobody has seen since is worth going there.
constexpr float freshTrace = 6;

using Nodes = std::vector<const WalkGrid::Node*>;

const WalkGrid::Node* PickRandom(const Nodes& nodes) {
    return nodes.empty() ? nullptr : ArrayRandom::GetRandom(nodes);
}

bool IsReloading(const BotSelf& self) {
    const auto* gun =
        dynamic_cast<const GunController*>(self.player.WeaponryController()->CurrentWeapon().OrNull());
    return gun && (gun->CurrentGunState() == GunState::Reloading ||
                   (gun->MagazineCapacity() == 0 && gun->Capacity() > 0));
}

// All of a team go to the same site, another one in each round.
const BombSite& SiteOfRound(const std::vector<Ref<BombSite>>& sites) {
    const int round = RoomPropertiesExtensions::GetRound(*RoomClient::Current().CurrentRoom());
    return *sites[size_t(round * 7 + round / 2) % sites.size()];
}

Vector3 Middle(const BombSite& site) {
    return site.GetObject().Position();
}

}  // namespace

BotGoal BotGoals::Choose(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs) {
    if (const auto goal = ChooseCover(self, senses)) return *goal;
    if (const auto goal = ChooseByBomb(self, senses, inputs)) return *goal;
    if (const auto goal = ChooseByFlags(self)) return *goal;
    if (const auto goal = ChooseByHat()) return *goal;
    return Search(self, senses, self.Place(), everywhere);
}

BotGoal BotGoals::Search(const BotSelf& self, const BotSenses& senses, Vector3 middle, float radius) {
    const float now = Time::Now();
    if (now < searchEnd && BotSelf::FlatDistance(search.place, self.Place()) > 1.5f) return search;
    searchEnd = now + Random::Range(5.0f, 10.0f);
    const bool isTraced = senses.TraceAge() < freshTrace &&
                          BotSelf::FlatDistance(senses.Trace(), self.Place()) > 2 &&
                          BotSelf::FlatDistance(senses.Trace(), middle) < radius;
    if (isTraced) {
        search.place = senses.Trace();
    } else if (const WalkGrid::Node* node = PickRandom(self.grid.Within(middle, radius))) {
        search.place = node->place;
    }
    return search;
}

// Who reloads does so where the enemy doesn't see them.
std::optional<BotGoal> BotGoals::ChooseCover(const BotSelf& self, const BotSenses& senses) {
    if (!IsReloading(self) || senses.TraceAge() > 3) {
        cover.reset();
        coverEnd = 0;
        return {};
    }
    const float now = Time::Now();
    if (now < coverEnd) return cover;
    coverEnd = now + 3;
    cover.reset();
    const Vector3 threat = senses.Trace() + Vector3{0, 1.6f, 0};
    const Nodes nodes = self.grid.Within(self.Place(), coverRadius);
    for (int attempt = 0; attempt < 12; ++attempt) {
        const WalkGrid::Node* node = PickRandom(nodes);
        if (!node) break;
        if (cover && BotSelf::FlatDistance(cover->place, self.Place()) <=
                         BotSelf::FlatDistance(node->place, self.Place()))
            continue;
        if (Physics::CastLine(node->place + Vector3{0, 1.2f, 0}, threat, Layers::MaskOf(Layers::Bullet)))
            cover = BotGoal{.place = node->place, .reach = 0.5f, .isUrgent = true};
    }
    return cover;
}

// --- the bomb ---

std::optional<BotGoal> BotGoals::ChooseByBomb(const BotSelf& self, const BotSenses& senses,
                                              PlayerInputs& inputs) {
    const uint8_t state = self.match.GetCurrentStateId();
    if (!BombManager::IsInitialized() ||
        (state != GameStateId::RoundRunning && state != GameStateId::BombPlanted))
        return {};
    const BombManager& bomb = *BombManager::Instance();
    if (bomb.BombSites().empty() || bomb.IsDone()) return {};
    const bool isAttacker = self.player.GetTeam() == Team::Tr;
    if (bomb.IsBombPlanted()) {
        const Vector3 place = bomb.GetBombPosition();
        if (bomb.TimeLeftBeforeDetonation() < flight && !bomb.IsSapperMe()) return Flee(self, place);
        if (isAttacker) return Search(self, senses, place, guardRadius);
        const bool isThere = BotSelf::FlatDistance(place, self.Place()) < 1.3f;
        // An enemy who has just come into sight is more urgent.
        inputs.Action = isThere && !(senses.IsAware() && senses.AwareFor() < 3);
        return BotGoal{.place = place, .reach = 0.6f, .isUrgent = true, .isBusy = inputs.Action};
    }
    if (isAttacker && bomb.IsBomberMe()) return Plant(self, senses, inputs);
    if (isAttacker && WeaponDropManager::IsInitialized()) {
        for (const auto& [id, drop] : WeaponDropManager::Instance()->GetDroppedWeapons()) {
            if (drop->WeaponId() == WeaponId::Bomb)
                return BotGoal{.place = drop->GetObject().Position(), .reach = 0.3f, .isUrgent = true};
        }
    }
    // Defenders are on both sites.
    const auto& sites = bomb.BombSites();
    const BombSite& site =
        isAttacker ? SiteOfRound(sites) : *sites[size_t(self.match.Player().Number()) % sites.size()];
    return Search(self, senses, Middle(site), guardRadius);
}

BotGoal BotGoals::Flee(const BotSelf& self, Vector3 bomb) {
    if (BotSelf::FlatDistance(search.place, bomb) > safeDistance)
        return {.place = search.place, .isUrgent = true};
    Nodes nodes = self.grid.Within(self.Place(), safeDistance + 8);
    std::erase_if(nodes,
                  [&](const auto* node) { return BotSelf::FlatDistance(node->place, bomb) <= safeDistance; });
    if (const WalkGrid::Node* node = PickRandom(nodes)) search.place = node->place;
    return {.place = search.place, .isUrgent = true};
}

std::optional<BotGoal> BotGoals::Plant(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs) {
    const BombSite& site = SiteOfRound(BombManager::Instance()->BombSites());
    const auto isInside = [&](Vector3 place) { return site.IsInZone(place + Vector3{0, 0.5f, 0}); };
    if (!plantPlace || !isInside(*plantPlace)) {
        Nodes nodes = self.grid.Within(Middle(site), site.Bounds().halfSize.Length());
        std::erase_if(nodes, [&](const auto* node) { return !isInside(node->place) || node->cost > 1.1f; });
        const WalkGrid::Node* node = PickRandom(nodes);
        if (!node) return {};
        plantPlace = node->place;
    }
    BotGoal goal{.place = *plantPlace, .reach = 0.8f};
    if (!isInside(self.Place()) || BotSelf::FlatDistance(self.Place(), *plantPlace) > 1 || senses.Enemy())
        return goal;
    goal.isBusy = true;
    const Ref<WeaponController>& held = self.player.WeaponryController()->CurrentWeapon();
    if (held && held->WeaponId() == WeaponId::Bomb) {
        inputs.Fire = true;
    } else {
        inputs.Slot = WeaponSlot::Equipment;
    }
    return goal;
}

// --- flags ---

static Vector3 FindBase(Team team) {
    for (const Ref<FlagSpawnPoint>& point : Scenes::FindComponents<FlagSpawnPoint>()) {
        if (point->Team() == team) return point->GetObject().Position();
    }
    return {};
}

static Vector3 FindFlag(Team team) {
    const TeamFlagState& state = FlagManager::Instance()->GetFlagState(team);
    if (state.State == TeamFlagState::StateDropped) {
        for (const Ref<DroppedFlagController>& flag : Scenes::FindComponents<DroppedFlagController>()) {
            if (flag->Team() == team) return flag->Transform().Position();
        }
    }
    if (state.State == TeamFlagState::StateTaken) {
        for (const auto& [number, other] : PlayerManager::Instance()->RemotePlayers()) {
            if (other && other->PlayerViewId() == state.PlayerId) return other->Transform().Position();
        }
    }
    return FindBase(team);
}

std::optional<BotGoal> BotGoals::ChooseByFlags(const BotSelf& self) {
    if (!FlagManager::IsInitialized()) return {};
    const Team mine = self.player.GetTeam(), theirs = TeamUtils::GetOpposite(mine);
    const TeamFlagState& wanted = FlagManager::Instance()->GetFlagState(theirs);
    if (wanted.State == TeamFlagState::StateNone) return {};
    const float now = Time::Now();
    // Looked up now and then only.
    if (now < searchEnd) return search;
    searchEnd = now + 0.5f;
    search = {.reach = 0.3f, .isUrgent = true};
    const bool isTaken = wanted.State == TeamFlagState::StateTaken;
    const bool isCarrier = isTaken && wanted.PlayerId == self.player.PlayerViewId();
    // Half of them look after their own. All do while one of them waits with the other flag.
    const bool isGuard = FlagManager::Instance()->GetFlagState(mine).IsAway() &&
                         (isTaken || self.match.Player().Number() % 2 == 0);
    search.place = isCarrier ? FindBase(mine) : FindFlag(isGuard ? mine : theirs);
    if (isCarrier != wasCarrier) detour = PickDetour(self, search.place);
    wasCarrier = isCarrier;
    if (detour && BotSelf::FlatDistance(*detour, self.Place()) < detourReach) detour.reset();
    if (detour) search.place = *detour;
    return search;
}

std::optional<Vector3> BotGoals::PickDetour(const BotSelf& self, Vector3 end) const {
    const float distance = BotSelf::FlatDistance(self.Place(), end);
    if (distance < longWay) return {};
    const Vector3 middle = Vector3::Lerp(self.Place(), end, 0.5f);
    const WalkGrid::Node* node = PickRandom(self.grid.Within(middle, distance / 3));
    return node ? std::optional(node->place) : std::nullopt;
}

// --- the hat ---

std::optional<BotGoal> BotGoals::ChooseByHat() {
    if (!SantaClauseManager::IsInitialized()) return {};
    const SantaClauseManager& santa = *SantaClauseManager::Instance();
    if (!santa.IsHatSpawned() || santa.IsSantaClausExists()) return {};
    const Ref<Object> hat = Object::FindByName(SantaClauseManager::SantaClausHatName);
    if (!hat) return {};
    return BotGoal{.place = hat->Position(), .reach = 0.3f, .isUrgent = true};
}

}  // namespace game
