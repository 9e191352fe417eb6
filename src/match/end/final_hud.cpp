#include "match/end/final_hud.h"

#include "core/world/main_camera.h"
#include "engine/render/camera.h"
#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "modes/level_definition.h"
#include "ui/tabs/tab_button.h"

namespace game {

REGISTER_CLASS(FinalHud);

void FinalHud::Init() {
    Hud::Init();
    _resultButton->Clicked.Add(this, &FinalHud::ShowResultTab);
    _statisticsButton->Clicked.Add(this, &FinalHud::ShowStatisticsTab);
    _rankButton->Clicked.Add(this, &FinalHud::ShowRanksTab);
    _closeButton->Clicked.Add(this, &FinalHud::OnCloseClicked);
    _rankButton->GetObject().SetActive(false);
    ShowResultTab();
}

void FinalHud::OnOpen() {
    // The picture of the level covers the level itself, which needn't be drawn any more.
    GetMainCamera()->Find<Camera>()->SetEnabled(false);
}

void FinalHud::SetLevel(const LevelDefinition& level) {
    _levelImage->SetTexture(level.FullScreenImage());
}

void FinalHud::Select(const Ref<Object>& tab) {
    const auto show = [&](const Ref<Object>& view, const Ref<SimpleTabButton>& button) {
        view->SetActive(view == tab);
        button->SetSelected(view == tab);
    };
    show(_resultTabView, _resultTabButton);
    show(_statisticsTabView, _statisticsTabButton);
    show(_ranksTabView, _rankTabButton);
}

void FinalHud::VisitFields(FieldVisitor& visit) {
    HudBase::VisitFields(visit);
    visit(FIELD(_levelImage));
    visit(FIELD(_resultButton));
    visit(FIELD(_statisticsButton));
    visit(FIELD(_rankButton));
    visit(FIELD(_closeButton));
    visit(FIELD(_resultTabButton));
    visit(FIELD(_statisticsTabButton));
    visit(FIELD(_rankTabButton));
    visit(FIELD(_resultTabView));
    visit(FIELD(_statisticsTabView));
    visit(FIELD(_ranksTabView));
}

}  // namespace game
