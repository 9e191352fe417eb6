#pragma once

#include <string>

namespace game {

// Tells builds and accounts of testers apart.
struct BuildFlavor {
    // The version has "b" or "rc" in it: 1.2.3b, 1.2.3rc1.
    static bool IsTestBuild();
    // The signed-in player stands in the back end's list of testers. Nobody does while there is no list.
    static bool IsTestAccount();
    static bool IsSameVersion(const std::string& a, const std::string& b) { return a == b; }
};

}  // namespace game
