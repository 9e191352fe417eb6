#pragma once

namespace game {

class WeaponParameters;

// What may be bought in a mode that has no rules of its own: everything.
struct WeaponBuyPolicy {
    static bool CanBuy(const WeaponParameters&) { return true; }
};

}  // namespace game
