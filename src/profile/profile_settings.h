#pragma once

#include <string>
#include <vector>

#include "engine/assets/asset.h"

namespace game {

class Sprite;

namespace Profile {

// A level that players reach.
class LevelDefinition {
public:
    const Ref<Sprite>& Icon() const { return _icon; }
    // In the player's language: "Recruit II".
    std::string Name() const;
    void VisitFields(FieldVisitor& visit);

private:
    Ref<Sprite> _icon;
    // Of the rank, whose text it finds.
    std::string _name;
    // Of the levels with this rank; empty for the rank itself.
    std::string _step;
};

}  // namespace Profile

class RankDefinition : public Profile::LevelDefinition {};

// The asset "Settings/ProfileSettings".
class ProfileSettings : public Asset {
public:
    // What it takes to leave level 0, and how much more for each level after it.
    int StartLevelUpXp() const { return _startLevelUpXp; }
    int LevelUpXpK() const { return _levelUpXpK; }
    // By their ids; never empty.
    const std::vector<Profile::LevelDefinition>& Levels() const { return _levels; }
    const std::vector<RankDefinition>& Ranks() const { return _ranks; }

    void VisitFields(FieldVisitor& visit) override;

private:
    int32_t _startLevelUpXp = 3000;
    int32_t _levelUpXpK = 100;
    std::vector<Profile::LevelDefinition> _levels;
    std::vector<RankDefinition> _ranks;
};

}  // namespace game
