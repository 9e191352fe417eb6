#pragma once

#include "engine/objects/component.h"

namespace game {

struct HitEventArgs;

// Counts the player's kills on those of their skins that keep a count.
class WeaponStatTrackCollector : public Component {
public:
    void OnCreate() override;

private:
    static void OnPlayerKilled(const HitEventArgs& kill);
};

}  // namespace game
