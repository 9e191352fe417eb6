#include "bots/flag_goals.h"

#include "bots/bot_self.h"
#include "bots/bot_senses.h"
#include "bots/walk_grid.h"
#include "core/pools/random_pick.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "match/flags/dropped_flag_controller.h"
#include "match/flags/flag_manager.h"
#include "match/flags/flag_spawn_point.h"
#include "match/game_controller.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "room/room_view.h"

namespace game {

namespace {

// Metres: ways from there on are worth a detour, and how near they come to its middle.
constexpr float longWay = 30, detourReach = 3;
// Around their own stand, for who stays there, and around the enemies' one, where they look for a thief.
constexpr float keeperRadius = 10, huntRadius = 15;

Vector3 FindBase(Team team) {
    for (const Ref<FlagSpawnPoint>& point : Scenes::FindComponents<FlagSpawnPoint>()) {
        if (point->Team() == team) return point->GetObject().Position();
    }
    return {};
}

// Where a flag is; nothing while an enemy has it whom the bot doesn't see.
std::optional<Vector3> FindFlag(const BotSelf& self, const BotSenses& senses, Team team) {
    const TeamFlagState& state = FlagManager::Instance()->GetFlagState(team);
    if (state.State == TeamFlagState::StateDropped) {
        for (const Ref<DroppedFlagController>& flag : Scenes::FindComponents<DroppedFlagController>()) {
            if (flag->Team() == team) return flag->Transform().Position();
        }
    }
    if (state.State != TeamFlagState::StateTaken) return FindBase(team);
    const Ref<PlayerController> carrier =
        PlayerManager::Instance()->GetController(RoomView::OwnerOf(state.PlayerId));
    const bool isKnown = carrier && (team != self.match.GetTeam() || carrier == senses.Enemy());
    return isKnown ? std::optional(carrier->Transform().Position()) : std::nullopt;
}

}  // namespace

std::optional<BotGoal> FlagGoals::Choose(const BotSelf& self, const BotSenses& senses) {
    if (!FlagManager::IsInitialized()) return {};
    const Team mine = self.match.GetTeam(), theirs = TeamUtils::GetOpposite(mine);
    const TeamFlagState& wanted = FlagManager::Instance()->GetFlagState(theirs);
    if (wanted.State == TeamFlagState::StateNone) return {};
    const float now = Time::Now();
    // Looked up now and then only.
    if (now < nextLook) return goal;
    nextLook = now + 0.5f;
    const bool isTaken = wanted.State == TeamFlagState::StateTaken;
    const bool isCarrier = isTaken && wanted.PlayerId == self.player.PlayerViewId();
    // Two of five stay with their own flag. All go after it while one of them waits with the other.
    const bool isAway = FlagManager::Instance()->GetFlagState(mine).IsAway(),
               isKeeper = self.match.RankInTeam() % 2 != 0;
    // Nobody scores before their own flag is back: a carrier waits for it beside its stand.
    const bool isWaiting =
        isCarrier && isAway && BotSelf::FlatDistance(self.Place(), FindBase(mine)) < keeperRadius;
    if (isWaiting || (isKeeper && !isAway && !isCarrier)) {
        goal = search.Guard(self, senses, FindBase(mine), keeperRadius, FindBase(theirs));
        return goal;
    }
    const bool isGuard = isAway && (isTaken || isKeeper);
    const std::optional<Vector3> aim =
        isCarrier ? FindBase(mine) : FindFlag(self, senses, isGuard ? mine : theirs);
    // A thief takes it to their own stand.
    goal = aim ? BotGoal{.place = *aim, .reach = 0.3f, .isUrgent = true}
               : search.Roam(self, senses, FindBase(theirs), huntRadius);
    if (isCarrier != wasCarrier) detour = PickDetour(self, goal.place);
    wasCarrier = isCarrier;
    if (detour && BotSelf::FlatDistance(*detour, self.Place()) < detourReach) detour.reset();
    if (detour) goal.place = *detour;
    return goal;
}

std::optional<Vector3> FlagGoals::PickDetour(const BotSelf& self, Vector3 end) const {
    const float distance = BotSelf::FlatDistance(self.Place(), end);
    if (distance < longWay) return {};
    const Vector3 middle = Vector3::Lerp(self.Place(), end, 0.5f);
    const auto nodes = self.grid.Within(middle, distance / 3);
    return nodes.empty() ? std::nullopt : std::optional(ArrayRandom::GetRandom(nodes)->place);
}

}  // namespace game
