#include "bots/bomb_goals.h"

#include <algorithm>

#include "bots/bot_self.h"
#include "bots/bot_senses.h"
#include "bots/walk_grid.h"
#include "core/pools/random_pick.h"
#include "match/game_controller.h"
#include "matchdata/game_state_id.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "player/bomb/bomb_manager.h"
#include "player/bomb/bomb_site.h"
#include "player/drops/weapon_drop_manager.h"
#include "player/player_controller.h"
#include "player/player_inputs.h"
#include "player/player_manager.h"
#include "player/weaponry_controller.h"

namespace game {

namespace {

// Metres around a site or a bomb where they search, around a site in which defenders have their posts, and
// around a teammate whom they follow.
constexpr float guardRadius = 12, postRadius = 8, escortRadius = 7;
// Metres for which defenders leave their post after a noise, unless they are those who stay.
constexpr float defenderLeash = 9;
// Seconds before the bomb explodes in which everybody runs, and metres that are enough.
constexpr double flight = 8;
constexpr float safeDistance = 25;

// How many make noise for a feint, and how many seconds before the others attack.
constexpr int decoys = 2;
constexpr double feint = 10;
// Seconds: until when in a round a person who has the bomb is followed, should they never get to a site, and
// how long after the others the bomb comes.
constexpr double escortEnd = 60, bombDelay = 2;
// Metres around a place where attackers wait.
constexpr float waitRadius = 6;

using Sites = std::vector<Ref<BombSite>>;

Vector3 Middle(const BombSite& site) {
    return site.GetObject().Position();
}

Ref<PlayerController> FindBody(const RoomPlayer& player) {
    return PlayerProperties::IsDead(player) ? nullptr
                                            : PlayerManager::Instance()->GetController(player.Number());
}

// What only one has to do is left to the bot that is there first.
bool IsNearest(const BotSelf& self, Vector3 place) {
    const float distance = BotSelf::FlatDistance(self.Place(), place);
    return std::ranges::none_of(self.Team(), [&](const RoomPlayer& mate) {
        const Ref<PlayerController> body = FindBody(mate);
        return body && !mate.IsLocal() && PlayerPropertiesExtensions::IsBot(mate) &&
               BotSelf::FlatDistance(body->Transform().Position(), place) < distance;
    });
}

// A person of the bot's team who carries the bomb; missing when there is none.
Ref<PlayerController> FindLeader(const BotSelf& self) {
    for (const RoomPlayer& mate : self.Team()) {
        if (PlayerPropertiesExtensions::IsHuman(mate) && BombManager::Instance()->IsBomberPlayer(mate))
            return FindBody(mate);
    }
    return nullptr;
}

double SecondsOfRound() {
    const RoomClient& client = RoomClient::Current();
    return client.Time() - RoomPropertiesExtensions::GetTime(*client.CurrentRoom());
}

}  // namespace

std::optional<BotGoal> BombGoals::Choose(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs) {
    const uint8_t state = self.match.GetCurrentStateId();
    if (!BombManager::IsInitialized() ||
        (state != GameStateId::RoundRunning && state != GameStateId::BombPlanted))
        return {};
    const BombManager& bomb = *BombManager::Instance();
    if (bomb.BombSites().empty() || bomb.IsDone()) return {};
    if (!isPlanned) {
        isPlanned = true;
        const Room& room = *RoomClient::Current().CurrentRoom();
        plan = BombPlan::OfRound(room.Name(), RoomPropertiesExtensions::GetRound(room));
        start = BotSelf::StartOf(self.match.GetTeam());
        enemyStart = BotSelf::StartOf(TeamUtils::GetOpposite(self.match.GetTeam()));
    }
    const bool isAttacker = self.match.GetTeam() == Team::Tr;
    if (!bomb.IsBombPlanted()) return isAttacker ? Attack(self, senses, inputs) : Defend(self, senses);
    const Vector3 place = bomb.GetBombPosition();
    if (bomb.TimeLeftBeforeDetonation() < flight && !bomb.IsSapperMe()) return Flee(self, place);
    return isAttacker ? search.Guard(self, senses, place, guardRadius, enemyStart)
                      : Defuse(self, senses, place, inputs);
}

// --- attackers ---

BotGoal BombGoals::Attack(const BotSelf& self, const BotSenses& senses, PlayerInputs& inputs) {
    const BombManager& bomb = *BombManager::Instance();
    if (!bomb.IsBomberMe() && WeaponDropManager::IsInitialized()) {
        for (const auto& [id, drop] : WeaponDropManager::Instance()->GetDroppedWeapons()) {
            if (drop->WeaponId() != WeaponId::Bomb) continue;
            const Vector3 place = drop->GetObject().Position();
            if (IsNearest(self, place)) return {.place = place, .reach = 0.3f, .isUrgent = true};
            return search.Roam(self, senses, place, guardRadius);
        }
    }
    const double now = SecondsOfRound();
    const Ref<PlayerController> leader = now < escortEnd ? FindLeader(self) : nullptr;
    if (leader) return search.Roam(self, senses, leader->Transform().Position(), escortRadius);

    const Sites& sites = bomb.BombSites();
    const int count = int(sites.size());
    const BombSite& target = *sites[size_t(plan.Target(count))];
    const double attack = plan.AttackBegin() + (bomb.IsBomberMe() ? bombDelay : 0);
    if (now < attack) {
        const int rank = self.match.RankInTeam();
        const bool isDecoy = plan.kind == BombPlan::Kind::Feint && rank < decoys && !bomb.IsBomberMe();
        const BombSite& next = isDecoy ? *sites[size_t(plan.Decoy(count))] : target;
        if (isDecoy && now > attack - feint) return search.Roam(self, senses, Middle(next), guardRadius);
        if (!approach) approach = BombApproach::Find(self.grid, start, Middle(next), plan.number);
        const bool isWide = plan.kind == BombPlan::Kind::Split && rank % 2 != 0;
        return search.Guard(self, senses, isWide ? approach->wide : approach->near, waitRadius, enemyStart);
    }
    if (bomb.IsBomberMe()) return Plant(self, senses, target, inputs);
    return search.Roam(self, senses, Middle(target), guardRadius);
}

BotGoal BombGoals::Plant(const BotSelf& self, const BotSenses& senses, const BombSite& site,
                         PlayerInputs& inputs) {
    const auto isInside = [&](Vector3 place) { return site.IsInZone(place + Vector3{0, 0.5f, 0}); };
    if (!plantPlace) {
        auto nodes = self.grid.Within(Middle(site), site.Bounds().halfSize.Length());
        std::erase_if(nodes, [&](const auto* node) {
            // They may come to a halt a little farther out.
            const Vector3 out = (node->place - Middle(site)).Normalized() * 0.5f;
            return !isInside(node->place + out) || node->cost > 1.1f;
        });
        plantPlace = nodes.empty() ? Middle(site) : ArrayRandom::GetRandom(nodes)->place;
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

// --- defenders ---

int BombGoals::FindLostSite(const BotSelf& self, int count, bool isHalfEnough) const {
    std::vector<int> dead(static_cast<size_t>(count)), living = dead;
    const std::vector<RoomPlayer> team = self.Team();
    for (size_t rank = 0; rank < team.size(); ++rank) {
        if (PlayerPropertiesExtensions::IsHuman(team[rank])) continue;
        const size_t site = size_t(plan.Post(int(rank), count));
        ++(PlayerProperties::IsDead(team[rank]) ? dead : living)[site];
    }
    for (int site = 0; site < count; ++site) {
        const int lost = dead[size_t(site)];
        if (lost > 0 && living[size_t(site)] <= (isHalfEnough ? lost : 0)) return site;
    }
    return -1;
}

BotGoal BombGoals::Defend(const BotSelf& self, const BotSenses& senses) {
    const Sites& sites = BombManager::Instance()->BombSites();
    const int count = int(sites.size()), rank = self.match.RankInTeam(), post = plan.Post(rank, count);
    // Every second one watches the way from the next site, and is the first to help there. While somebody else
    // stays, they also go to see who makes noise.
    const bool looksAside = rank / count % 2 != 0;
    const int lost = FindLostSite(self, count, looksAside);
    if (lost >= 0 && lost != post)
        return search.Roam(self, senses, Middle(*sites[size_t(lost)]), guardRadius);
    return search.Guard(self, senses, Middle(*sites[size_t(post)]), postRadius,
                        looksAside ? Middle(*sites[size_t((post + 1) % count)]) : enemyStart,
                        looksAside && lost < 0 ? defenderLeash : 0);
}

BotGoal BombGoals::Defuse(const BotSelf& self, const BotSenses& senses, Vector3 bomb, PlayerInputs& inputs) {
    if (!BombManager::Instance()->IsSapperMe() && !IsNearest(self, bomb))
        return search.Roam(self, senses, bomb, guardRadius);
    const bool isThere = BotSelf::FlatDistance(bomb, self.Place()) < 1.3f;
    // An enemy who has just come into sight is more urgent.
    inputs.Action = isThere && !(senses.IsAware() && senses.AwareFor() < 3);
    return {.place = bomb, .reach = 0.6f, .isUrgent = true, .isBusy = inputs.Action};
}

// --- both ---

BotGoal BombGoals::Flee(const BotSelf& self, Vector3 bomb) {
    if (!refuge) {
        float best = -1000;
        for (const WalkGrid::Node* node : self.grid.Within(self.Place(), safeDistance + 10)) {
            // Not past the bomb.
            const float distance = BotSelf::FlatDistance(node->place, bomb);
            const float worth =
                std::min(distance, safeDistance) * 3 - BotSelf::FlatDistance(node->place, self.Place());
            if (worth <= best) continue;
            best = worth;
            refuge = node->place;
        }
    }
    return {.place = refuge.value_or(self.Place()), .isUrgent = true};
}

}  // namespace game
