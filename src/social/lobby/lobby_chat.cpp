/*
 * Keeps the lobby's chat as one text in a single widget, whose first text serves as the format of
 * a line. AddPlayerMessage sorts a message into the fields of a Line, and AddLine formats and
 * appends it. Typed text goes out through SendMessageAction and isn't added to the history here.
 */
#include "social/lobby/lobby_chat.h"

#include "backend/services/friends/orvex_friend.h"
#include "core/texts/localized_texts.h"
#include "core/texts/rich_text_filter.h"
#include "engine/text/format_text.h"

namespace game {

REGISTER_CLASS(LobbyChat);

static constexpr std::string_view errorMark = "#error", lineEnd = "\r\n";
// Bytes: each new line has the whole text laid out again. Beyond them the oldest lines go.
static constexpr size_t maxHistory = 20'000;

void LobbyChat::OnCreate() {
    LineFormat();
    _field->EditEnded.Add(this, &LobbyChat::OnInputEndEdit);
}

const std::string& LobbyChat::LineFormat() {
    // The first caller takes the format and empties the widget. OnCreate, AddLine and Hide all
    // call this, since clearing or appending first would lose the format.
    if (!lineFormat) {
        lineFormat = _messageTemplate->GetText();
        _messageTemplate->SetText("");
    }
    return *lineFormat;
}

void LobbyChat::AddLine(const Line& line) {
    const std::string& format = LineFormat();
    const auto strip = RichTextFilter::StripTags;
    std::string history = _messageTemplate->GetText();
    history += FormatText(format, strip(line.localSender), strip(line.otherSender), strip(line.text),
                          strip(line.warning), strip(line.error));
    history += lineEnd;
    // Whole lines go: at 20,050 bytes the search starts at 50, and a line end found at 60 removes
    // 62 bytes. The line end just added guarantees a find.
    if (history.size() > maxHistory)
        history.erase(0, history.find(lineEnd, history.size() - maxHistory) + lineEnd.size());
    _messageTemplate->SetText(history);
}

void LobbyChat::AddPlayerMessage(const OrvexFriend& sender, const std::string& text) {
    Line line;
    if (sender.IsLocal()) {
        line.localSender = LocalizedTexts::Common::You() + ": ";
    } else {
        line.otherSender = sender.Name.Get() + ": ";
    }
    // "#errorFull" is shown as the error "Full", still with its sender's name.
    if (text.starts_with(errorMark)) {
        line.error = text.substr(errorMark.size());
    } else {
        line.text = text;
    }
    AddLine(line);
}

void LobbyChat::OnInputEndEdit(const std::string& text) {
    if (text.empty()) return;
    // Copied because text may refer to the field's own string, which the next line empties.
    const std::string typed = text;
    _field->SetText("");
    SendMessageAction(typed);
}

void LobbyChat::Hide() {
    View::Hide();
    LineFormat();
    _messageTemplate->SetText("");
}

void LobbyChat::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_messageTemplate));
    visit(FIELD(_field));
}

}  // namespace game
