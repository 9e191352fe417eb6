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
    // The name in the player's language: "Recruit II".
    std::string Name() const;
    void VisitFields(FieldVisitor& visit);

private:
    Ref<Sprite> _icon;
    // The name of the rank, by which its text is found.
    std::string _name;
    // The step within the rank; empty for the rank itself.
    std::string _step;
};

}  // namespace Profile

class RankDefinition : public Profile::LevelDefinition {};

// The asset "Settings/ProfileSettings".
class ProfileSettings : public Asset {
public:
    // The experience that it takes to leave level 0, and how much more for each level after it.
    int StartLevelUpXp() const { return _startLevelUpXp; }
    int LevelUpXpK() const { return _levelUpXpK; }
    // The levels by their ids; never empty.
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
