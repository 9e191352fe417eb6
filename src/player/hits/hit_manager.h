#pragma once

#include <functional>
#include <vector>

#include "core/rooms/call_bound.h"
#include "core/singleton.h"
#include "player/hits/hit_listener.h"

namespace game {

// Damage: where a hit takes health and armour. Every client keeps every player's health and armour in its own
// copy of their properties, and applies every hit to that copy by itself; what counts must therefore follow
// from the message and those properties alone.
class HitManager : public LazySingleton<HitManager> {
public:
    // Called once a match; InvalidOperationException when it was called before.
    void Init(bool friendlyFire);
    // Off until Init.
    bool FriendlyFireOn() const { return friendlyFireOn; }

    // Applies a hit if it counts: writes the victim's health, armour and time of death, then tells onHit,
    // then all listeners. It doesn't count when the victim is dead or untouchable at the time (seconds of
    // RoomClient::Time), when the shooter is dead and the weapon no grenade, when the two are on one side,
    // and when nobody knows the weapon.
    void Hit(const RoomPlayer& shooter, const RoomPlayer& victim, double time, HitsMessage hitData,
             const std::function<void(const HitEventArgs&)>& onHit);
    // Counts a player's reports of hits. False for more than anybody can make.
    bool CountReport(const RoomMessageInfo& info) { return reports.Count(info); }
    // Whether the two are on different sides, or friendly fire is on.
    bool CanGiveDamage(const RoomPlayer& shooter, const RoomPlayer& victim) const;
    // Takes all health and armour and tells the listeners.
    void Suicide(const RoomPlayer& player);

    // Adds a listener for the rest of the match. Each is told once, in the order of adding.
    void AddListener(const Ref<IHitListener>& listener);

private:
    bool isInitialized = false;
    bool friendlyFireOn = false;
    // Bounds the reports of one player, so that no cheat hits everybody at once: the fastest gun fires 16
    // times a second, and some bullets go through somebody.
    CallBound reports{300};
    std::vector<Ref<IHitListener>> listeners;
};

}  // namespace game
