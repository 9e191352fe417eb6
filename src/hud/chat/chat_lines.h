#pragma once

#include <string>

#include "core/world/team.h"
#include "engine/maths/colour.h"

namespace game {

class InputField;

// How a chat is written down, a line for each message: the sender in the colour of their side, then what they
// say. Marks and line breaks of their own don't count.
struct ChatLines {
    Colour ct;
    Colour tr;
    // The colour of all else.
    Colour text;

    // A line of the chat. Only what is said to a team has its colour, too.
    std::string GetLine(const std::string& sender, Team team, const std::string& message, bool toAll) const;
    // All that was said so far; empty while the match has no chat.
    std::string GetHistory(bool toAll) const;
    static std::string GetColoured(std::string text, const Colour& colour);
    // The lines with one more; the oldest ones go once there are more than the chat keeps.
    static std::string Append(std::string lines, const std::string& line);

    // Sends what was typed into the field, unless that is nothing, and empties it.
    static void Send(InputField& field, const std::string& typed, bool toAll);
};

}  // namespace game
