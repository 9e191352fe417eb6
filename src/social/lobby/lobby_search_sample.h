#pragma once

#include "engine/widgets/toggle.h"
#include "social/lobby/lobby_search_views.h"

namespace game {

// The sample "lobby-search": what a lobby will play, and how the search for it goes on, for its owner and for
// its members.
class LobbySearchSample : public Component {
public:
    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void Search();
    Routine GiveUp();
    void ShowNextLevel();

    Ref<LobbySearchGameView> _searchView;
    Ref<LobbySelectedLevelView> _levelView;
    Ref<Button> _playButton;
    Ref<Button> _levelButton;
    Ref<Toggle> _ownerToggle;
    size_t nextLevel = 0;
};

}  // namespace game
