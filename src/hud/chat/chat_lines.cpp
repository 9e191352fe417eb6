#include "hud/chat/chat_lines.h"

#include <algorithm>

#include "core/texts/rich_text_filter.h"
#include "engine/text/format_text.h"
#include "engine/widgets/input_field.h"
#include "matchdata/chat_manager.h"

namespace game {

std::string ChatLines::GetColoured(std::string text, const Colour& colour) {
    std::ranges::replace_if(text, [](char c) { return c == '\n' || c == '\r'; }, ' ');
    return FormatText("<color=#{0}>{1}</color>", colour.ToHexRgba(), RichTextFilter::StripTags(text));
}

std::string ChatLines::GetLine(const std::string& sender, Team team, const std::string& message,
                               bool toAll) const {
    const Colour& side = team == Team::Tr ? tr : team == Team::Ct ? ct : text;
    // The sender stands first whichever way their name runs.
    return "\u200E" + GetColoured(sender, side) + GetColoured(" : ", text) +
           GetColoured(message, toAll ? text : side) + "\r\n";
}

std::string ChatLines::GetHistory(bool toAll) const {
    if (!ChatManager::IsInitialized()) return "";
    const ChatManager& chat = *ChatManager::Instance();
    std::string lines;
    for (const ChatRecord& record : toAll ? chat.AllMessages() : chat.TeammatesMessages())
        lines += GetLine(record.senderName, record.team, record.text, toAll);
    return lines;
}

std::string ChatLines::Append(std::string lines, const std::string& line) {
    lines += line;
    while (std::ranges::count(lines, '\n') > ChatManager::MaxMessages) lines.erase(0, lines.find('\n') + 1);
    return lines;
}

void ChatLines::Send(InputField& field, const std::string& typed, bool toAll) {
    if (typed.empty()) return;
    // The field's own text goes with it.
    const std::string text = typed;
    field.SetText("");
    if (!ChatManager::IsInitialized()) return;
    if (toAll) {
        ChatManager::Instance()->SendToAll(text);
    } else {
        ChatManager::Instance()->SendToTeam(text);
    }
}

}  // namespace game
