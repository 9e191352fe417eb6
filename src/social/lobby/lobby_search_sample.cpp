/*
 * Shows the lobby's search and level views with fixed values, so that both can be tried by hand.
 * One button starts the search view, for an owner or a member as the toggle says, and the other
 * button steps through the levels. An owner ends the search with the view's cancel button, while
 * for a member a routine hides the view after a delay.
 */
#include "social/lobby/lobby_search_sample.h"

#include "engine/assets/assets.h"
#include "engine/base/options.h"
#include "engine/widgets/canvas.h"
#include "modes/level_definitions.h"

namespace game {

REGISTER_CLASS(LobbySearchSample);

namespace {

const Sample sample{
    "lobby-search", "what a lobby will play, and the search for it", [] {
        const Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
        Assets::Load<Object>("UI/Samples/LobbySearch")->Clone(Ref<Object>(&canvas->GetObject()));
    }};

// After which the owner gives up, for members, who can't.
constexpr float searchSeconds = 5;

}  // namespace

void LobbySearchSample::OnCreate() {
    _playButton->Clicked.Add(this, &LobbySearchSample::Search);
    _levelButton->Clicked.Add(this, &LobbySearchSample::ShowNextLevel);
    _searchView->CancelHandler = [this] { _searchView->Hide(); };
    ShowNextLevel();
}

void LobbySearchSample::Search() {
    const bool isOwner = _ownerToggle->IsOn();
    _searchView->Show();
    _searchView->SetIsLobbyOwner(isOwner);
    _searchView->SetRegion("Europe");
    _searchView->SetOnline(1234);
    _searchView->SetPing(42);
    if (!isOwner) StartRoutine(GiveUp());
}

Routine LobbySearchSample::GiveUp() {
    co_yield Wait::Seconds(searchSeconds);
    _searchView->Hide();
}

// All levels, and after them any level of the two modes.
void LobbySearchSample::ShowNextLevel() {
    const std::vector<Ref<LevelDefinition>> levels = LevelDefinitions::GetLevels();
    // With three levels the index runs from 0 to 4 and starts again: 0 to 2 are the levels, 3 and
    // 4 the two modes. The added 2 also keeps the divisor above zero when there are no levels.
    const size_t shown = nextLevel++ % (levels.size() + 2);
    if (shown < levels.size()) {
        _levelView->SetLevel(*levels[shown]);
    } else if (shown == levels.size()) {
        _levelView->SetIsAllTdmLevel();
    } else {
        _levelView->SetIsAllDefuseLevel();
    }
}

void LobbySearchSample::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_searchView));
    visit(FIELD(_levelView));
    visit(FIELD(_playButton));
    visit(FIELD(_levelButton));
    visit(FIELD(_ownerToggle));
}

}  // namespace game
