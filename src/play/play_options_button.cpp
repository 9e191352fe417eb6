#include "play/play_options_button.h"

#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"
#include "modes/game_mode.h"

namespace game {

REGISTER_CLASS(PlayOptionsButton);

// Empty for a mode that there isn't.
static std::string NameOfMode(const std::string& mode) {
    try {
        return GameModeUtils::Load(mode)->LocalizedName;
    } catch (const std::exception& failure) {
        LoggerOf<PlayOptionsButton>().Warning(failure.what());
        return "";
    }
}

void PlayOptionsButton::OnCreate() {
    _button->Clicked.Add([this] { PlayOptionsHandler(); });
    SetPlayOptions(options);
}

void PlayOptionsButton::SetPlayOptions(std::optional<game::PlayOptions> newOptions) {
    options = std::move(newOptions);
    const std::string mode = options ? NameOfMode(options->GameMode) : "";
    const bool hasLevels = !mode.empty() && !options->Levels.empty();
    _gameModeText->SetText(mode.empty() ? LocalizedTexts::Common::NotSelected() : mode);
    _levelsText->GetObject().SetActive(hasLevels);
    if (!hasLevels) return;
    std::string levels;
    for (const std::string& level : options->Levels) levels += (levels.empty() ? "" : ",") + level;
    _levelsText->SetText(levels);
}

void PlayOptionsButton::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_gameModeText));
    visit(FIELD(_levelsText));
    visit(FIELD(_button));
}

}  // namespace game
