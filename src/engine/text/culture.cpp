#include "engine/text/culture.h"

#include "engine/base/client.h"

namespace game {

static constinit ClientLocal<Culture> current;

const Culture& Culture::Current() {
    return *current;
}
void Culture::SetCurrent(Culture culture) {
    *current = std::move(culture);
}

Culture Culture::Find(std::string_view name) {
    // Languages that write 1.234,5 and 1 234,5.
    constexpr std::string_view points = " ca da de el es hr id is it nl pt ro sl sr tr vi ";
    constexpr std::string_view spaces = " be bg cs et fi fr hu kk lt lv nb nn no pl ru sk sv uk uz ";
    Culture culture;
    std::string plain(name.substr(0, name.find('.')));
    for (char& c : plain) c = c == '_' ? '-' : c;
    const std::string language = " " + plain.substr(0, plain.find('-')) + " ";
    const bool hasPoints = points.find(language) != std::string_view::npos;
    const bool hasSpaces = spaces.find(language) != std::string_view::npos;
    if (plain.size() >= 2 && plain[0] >= 'a' && plain[0] <= 'z') culture.name = plain;
    if (hasPoints || hasSpaces) {
        culture.decimalSeparator = ",";
        culture.groupSeparator = hasPoints ? "." : "\u00A0";
    }
    return culture;
}

}  // namespace game
