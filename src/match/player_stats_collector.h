#pragma once

#include <memory>
#include <string>

#include "engine/objects/component.h"
#include "player/hits/hit_listener.h"

namespace game {

class MatchRoomInfo;
class OrvexPlayerStats;
class WeaponController;

// Counts what the player does in a match for their statistics. Only guns count, but for deaths.
class PlayerStatsCollector : public Component, public IHitListener {
public:
    void OnHitEvent(const HitEventArgs& hit) override;
    void OnSuicideEvent(const RoomPlayer&) override {}
    void OnCreate() override;

private:
    void OnGameInit(const MatchRoomInfo& info);
    void OnGameExit();
    void OnShoot(const Ref<WeaponController>& weapon);
    void OnPlayerKilled(const HitEventArgs& kill);
    void OnPlayerAssist(const HitEventArgs& kill);
    void OnPlayerWasKilled();

    std::shared_ptr<OrvexPlayerStats> stats;
    std::string gameMode;
};

}  // namespace game
