#include "hud/level_loading_view.h"

#include "engine/graphics/device.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "modes/game_mode.h"
#include "modes/level_definition.h"

namespace game {

REGISTER_CLASS(LevelLoadingView);

void LevelLoadingView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_levelImage));
    visit(FIELD(_levelNameText));
    visit(FIELD(_levelSchemaImage));
    visit(FIELD(_gameModeText));
    visit(FIELD(_gameModeDescriptionText));
    visit(FIELD(_loadingText));
    visit(FIELD(_progressBar));
}

void LevelLoadingView::Show() {
    View::Show();
    SetProgress(0);
}

void LevelLoadingView::Hide() {
    View::Hide();
    // The largest picture of all, and of no use in a match.
    if (const Ref<Texture>& picture = _levelImage->GetTexture()) Device::Forget(*picture);
}

void LevelLoadingView::SetLevel(const LevelDefinition& level) {
    _levelNameText->SetText(level.DisplayName());
    _levelSchemaImage->SetTexture(level.Schema().Texture());
    _levelImage->SetTexture(level.FullScreenImage());
}

void LevelLoadingView::SetGameMode(const GameMode& mode) {
    _gameModeText->SetText(mode.LocalizedName);
    _gameModeDescriptionText->SetText(mode.LocalizedDescription);
}

void LevelLoadingView::SetProgress(float progress) {
    _progressBar->SetFillAmount(progress);
}

void LevelLoadingView::SetLoadingText(const std::string& text) {
    _loadingText->SetText(text);
}

}  // namespace game
