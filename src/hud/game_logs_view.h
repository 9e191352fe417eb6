#pragma once

#include <memory>

#include "engine/maths/colour.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "room/room_player.h"
#include "ui/lists/timed_view_pool.h"
#include "ui/view.h"

namespace game {

// A line of the log, on a plate as large as its words.
class GameLogItemView : public View {
public:
    const std::string& GetText() const { return _text->GetText(); }
    void SetText(std::string text);
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _text;
    Ref<Image> _plate;
};

// The log of a match with its chat: what happens among the players, line by line: who comes and goes, and
// what they say. Three lines on long phones, else five; each disappears after a while. Players have the
// colour of their side. What they have written themselves is shown without marks.
class GameLogsView : public View {
public:
    // Adds what a player has said to everybody, or to their own team only.
    void Log(const RoomPlayer& player, const std::string& message, bool toAll);
    void Log(const std::string& message);
    // Adds a line with the value in place of {0}.
    void LogFormat(const std::string& format, const std::string& value);
    // Adds a line with the player's name in place of {0}.
    void LogFormat(const RoomPlayer& player, const std::string& format);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    const Colour& GetPlayerColour(const RoomPlayer& player) const;
    std::string GetColouredName(const RoomPlayer& player) const;

    Ref<GameLogItemView> _text;
    Colour _ctColor = Colour::White;
    Colour _trColor = Colour::White;
    // The colour of values that are put into a line.
    Colour _pointsColor = Colour::White;
    Colour _textColor = Colour::White;
    // How long a line is shown, in seconds.
    float _timeout = 6;
    std::unique_ptr<TimedViewPool<GameLogItemView>> lines;
};

}  // namespace game
