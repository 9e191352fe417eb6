#pragma once

#include <memory>
#include <string>

#include "core/singleton.h"
#include "engine/base/task.h"
#include "profile/profile_settings.h"

namespace game {

struct OrvexInventoryItem;

// The player's level, which experience raises. Level ids count from 0. At the last level the player may give
// all of their levels for the next veteran medal.
//
// Each scene makes one at its start. Without a player API the player is at level 0, and earns nothing.
class ProfileManager : public Singleton<ProfileManager> {
public:
    // The level of the signed-in player, and the experience that was gathered since it was reached.
    int GetLevelId() const;
    int GetLevelXp() const;
    bool IsLastLevel() const { return GetLevelId() >= GetMaxLevelId(); }

    int GetMaxLevelId() const { return int(settings->Levels().size()) - 1; }
    // A level by its id; the last one for greater ids.
    const Profile::LevelDefinition& GetLevel(int levelId) const;
    // The experience that it takes to leave the level.
    int GetLevelUpXp(int levelId) const {
        return settings->StartLevelUpXp() + levelId * settings->LevelUpXpK();
    }
    // The text of a level: "LEVEL 1" for the first.
    static std::string GetLevelIdText(int levelId);
    bool IsRankExists() const { return false; }

    // Adds experience that the player has earned. Sent with the statistics, by whoever stores them.
    void AddLevelXp(int xp);

    // --- the veteran medal ---

    // The player's veteran medal; null when they have none.
    static std::shared_ptr<OrvexInventoryItem> GetInventoryVeteranMedal();
    bool CanGetVeteranLevel() const;
    // Takes the next veteran medal: the levels begin anew, and the medal is worn.
    Task<> GetVeteranMedal();

    void OnRemoved() override;

protected:
    void OnInit() override;

private:
    Ref<ProfileSettings> settings;
};

}  // namespace game
