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
    // Of the player who is signed in. The experience is what was gathered since the level was reached.
    int GetLevelId() const;
    int GetLevelXp() const;
    bool IsLastLevel() const { return GetLevelId() >= GetMaxLevelId(); }

    int GetMaxLevelId() const { return int(settings->Levels().size()) - 1; }
    // The last one for greater ids.
    const Profile::LevelDefinition& GetLevel(int levelId) const;
    // What it takes to leave the level.
    int GetLevelUpXp(int levelId) const {
        return settings->StartLevelUpXp() + levelId * settings->LevelUpXpK();
    }
    // "LEVEL 1" for the first.
    static std::string GetLevelIdText(int levelId);
    bool IsRankExists() const { return false; }

    // The player has earned it. Sent with the statistics, by whoever stores them.
    void AddLevelXp(int xp);

    // --- the veteran medal ---

    // Null when the player has none.
    static std::shared_ptr<OrvexInventoryItem> GetInventoryVeteranMedal();
    bool CanGetVeteranLevel() const;
    // The levels begin anew, and the medal is worn.
    Task<> GetVeteranMedal();

    void OnRemoved() override;

protected:
    void OnInit() override;

private:
    Ref<ProfileSettings> settings;
};

}  // namespace game
