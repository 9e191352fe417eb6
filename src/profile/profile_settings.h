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
    const std::string& Name() const { return _name; }
    void VisitFields(FieldVisitor& visit);

private:
    Ref<Sprite> _icon;
    std::string _name;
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
