#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "room/room_value.h"

namespace game {

// Conditions on a room's listed properties, joined by AND:
//
//     key="text"   key=1   key<=19   key IN ('A','B')
//
// Texts have no escapes. This is the whole grammar; nothing of it reaches a database.
class LobbyFilter {
public:
    // None when the text has another form, or too many conditions. An empty text matches everything.
    static std::optional<LobbyFilter> Parse(std::string_view text);
    // What a room lists under a key; null for nothing.
    using Find = std::function<const RoomValue*(std::string_view key)>;
    // False when a property is absent or of another kind.
    bool Matches(const Find& find) const;

private:
    struct Condition {
        std::string key;
        // Any of these; none of them for a number.
        std::vector<std::string> texts;
        int64_t number = 0;
        bool atMost = false;
    };
    std::vector<Condition> conditions;
};

}  // namespace game
