#pragma once

#include "engine/base/event.h"

namespace game {

// What the settings screen needs of each of its tabs.
class ISettingsTab {
public:
    virtual ~ISettingsTab() = default;

    // Called for every change, with whether there are changes that are not applied.
    Action<bool> DirtyChangedEvent;

    virtual void Apply() = 0;
    // Shows the defaults, which count once they are applied.
    virtual void ResetDefaults() = 0;
};

// Asks the player what becomes of changes: they are applied, dropped (true), or stay in a tab that isn't left
// (false).
void AskToApplyChanges(Action<> apply, Action<bool> answer);

}  // namespace game
