#include "hud/game_logs_view.h"

#include "core/coroutine_runner.h"
#include "core/texts/rich_text_filter.h"
#include "core/world/main_camera.h"
#include "engine/render/camera.h"
#include "engine/text/format_text.h"
#include "matchdata/player_properties_extensions.h"

namespace game {

REGISTER_CLASS(GameLogItemView);
REGISTER_CLASS(GameLogsView);

static std::string Coloured(const std::string& text, const Colour& colour) {
    return "<color=#" + colour.ToHexRgba() + ">" + text + "</color>";
}

void GameLogItemView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_text));
    visit(FIELD(_plate));
}

void GameLogItemView::SetText(std::string text) {
    constexpr Vector2 border{24, 6};
    _text->SetText(std::move(text));
    _plate->Placement().SetSize(_text->MeasuredSize(_text->Placement().Size().x) + border);
}

void GameLogsView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_text));
    visit(FIELD(_ctColor));
    visit(FIELD(_trColor));
    visit(FIELD(_pointsColor));
    visit(FIELD(_textColor));
    visit(FIELD(_timeout));
}

void GameLogsView::OnCreate() {
    const bool isWide = MainCamera::Instance()->Find<Camera>()->Aspect() > 1.8f;
    lines = std::make_unique<TimedViewPool<GameLogItemView>>(isWide ? 3 : 5, _text, _timeout,
                                                             CoroutineRunner::Instance());
}

const Colour& GameLogsView::GetPlayerColour(const RoomPlayer& player) const {
    switch (PlayerPropertiesExtensions::GetTeam(player)) {
        case Team::Ct:
            return _ctColor;
        case Team::Tr:
            return _trColor;
        default:
            return _textColor;
    }
}

std::string GameLogsView::GetColouredName(const RoomPlayer& player) const {
    return Coloured(RichTextFilter::StripTags(player.Nickname()), GetPlayerColour(player));
}

void GameLogsView::Log(const RoomPlayer& player, const std::string& message, bool toAll) {
    // The sender stands first whichever way their name runs.
    lines->Get()->SetText(
        "\u200E" + GetColouredName(player) + Coloured(" : ", _textColor) +
        Coloured(RichTextFilter::StripTags(message), toAll ? _textColor : GetPlayerColour(player)));
}

void GameLogsView::Log(const std::string& message) {
    lines->Get()->SetText(Coloured(message, _textColor));
}

void GameLogsView::LogFormat(const std::string& format, const std::string& value) {
    lines->Get()->SetText(FormatText(Coloured(format, _textColor), Coloured(value, _pointsColor)));
}

void GameLogsView::LogFormat(const RoomPlayer& player, const std::string& format) {
    lines->Get()->SetText(Coloured(FormatText(format, GetColouredName(player)), _textColor));
}

}  // namespace game
