#pragma once

#include <string>
#include <string_view>

namespace game {

// A locale: how a country writes numbers and turns letters into capitals. Each client has one: the device's,
// unless set.
struct Culture {
    // "de-DE"; the part before the hyphen is the language.
    std::string name = "en-US";
    std::string decimalSeparator = ".";
    std::string groupSeparator = ",";

    std::string_view Language() const { return std::string_view(name).substr(0, name.find('-')); }

    static const Culture& Current();
    static void SetCurrent(Culture culture);
    // A culture by a name such as "de-DE", "de_DE.UTF-8" or "de"; English for what isn't known.
    static Culture Find(std::string_view name);
};

}  // namespace game
