#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// Localisation: the translated texts of the current client. Each language is a file below assets/Texts, named
// by its code, with a member for each category: {"Common": {"PleaseWait": "Please wait"}}. Nothing that comes
// from here is to be kept: the language may change.
class Localization {
public:
    // The text of a term, "Common/PleaseWait", case-sensitive. In English while there is no translation; none
    // for an empty or unknown term.
    static std::optional<std::string> Find(std::string_view term);

    // "en", "ru": the culture's, if there is a file for it, unless set.
    static const std::string& Language();
    // An unknown one is refused with an error in the log.
    static void SetLanguage(const std::string& language);
    static std::vector<std::string> Languages();

private:
    struct State;
    static State& Get();
};

}  // namespace game
