#pragma once

#include <string>
#include <vector>

#include "engine/assets/asset.h"

namespace game {

// The asset "Settings/GameSoundSettings": the paths of the events that a match's states play.
class GameSoundParameters : public Asset {
public:
    const std::vector<std::string>& GameBanks() const { return _gameBanks; }
    const std::string& ClockTick() const { return _clockTick; }
    const std::string& WarmupClockTick() const { return _warmupClockTick; }
    const std::string& WarmupClockTickFinish() const { return _warmupClockTickFinish; }
    const std::string& RewardItem() const { return _rewardItem; }

    void VisitFields(FieldVisitor& visit) override;

private:
    std::vector<std::string> _gameBanks;
    std::string _clockTick;
    std::string _warmupClockTick;
    std::string _warmupClockTickFinish;
    std::string _rewardItem;
};

}  // namespace game
