#pragma once

#include <memory>

#include "engine/base/task.h"
#include "engine/objects/component.h"
#include "matchdata/player_score_comparer.h"
#include "matchdata/reward_message.h"

namespace game {

class GameController;
struct OrvexInventoryResult;

// What the player of this client gets for a match that was played to its end: experience, and rewards by the
// back end. Each is given once, however often the player loses the room and comes back, and whichever of the
// last states they are there for.
class MatchEarnings : public Component {
public:
    // The earnings of the match; made when it begins.
    static Ref<MatchEarnings> Of(GameController& controller);
    // Sets the rules for rewards: seconds that the player must have played, and the number of places that are
    // good enough.
    void SetRules(float newMinPlayTime, int newGoodGamePlaces);

    bool IsExperienceAdded() const { return isExperienceAdded; }
    // Gives the experience; the match counts as played with it.
    void AddExperience();
    // Asks the back end for rewards: for a new level; without one for a good place, and for having played
    // long enough. Everybody is told.
    void ClaimRewards();

    // Whether the player has got a new level since the match began.
    bool IsLevelUp() const;
    // The player's place, from 1 on; -1 for none that is rewarded.
    int GetGoodGamePlace() const;
    bool IsDropInGame() const;

    // What the back end has given: the first item, and whole coins and gold.
    static RewardMessage GetReward(const OrvexInventoryResult& result);
    // Tells everybody of it, if it is anything.
    static void SendReward(const OrvexInventoryResult& result, RewardType type);

private:
    // What the back end answers.
    using Grant = Task<std::shared_ptr<const OrvexInventoryResult>>;
    static Grant GrantLevelUpReward();
    static Grant GrantGoodGameReward(int place);
    static Grant GrantDropInGameReward();
    static Task<> ClaimAsync(bool isLevelUp, int goodGamePlace, bool isDropInGame);

    Ref<GameController> controller;
    std::shared_ptr<PlayerScoreComparer> comparer;
    int levelId = 0;
    float minPlayTime = 0;
    int goodGamePlaces = 0;
    bool isExperienceAdded = false;
    bool isClaimed = false;
};

}  // namespace game
