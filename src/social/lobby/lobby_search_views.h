#pragma once

#include <vector>

#include "engine/widgets/image.h"
#include "modes/level_definition.h"
#include "net/search/search_game_hud.h"

namespace game {

// How the search for the lobby's match goes on, in place of what can't be used meanwhile.
class LobbySearchGameView : public SearchGameHud {
public:
    // Shows the cancel button to the owner alone.
    void SetIsLobbyOwner(bool isLobbyOwner) { _cancelButton->GetObject().SetActive(isLobbyOwner); }

    void Show() override;
    void Hide() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    std::vector<Ref<Object>> _hideItems;
};

// Where the lobby will play: one level, or any level of a kind of match.
class LobbySelectedLevelView : public View {
public:
    void SetLevel(const LevelDefinition& level);
    void SetIsAllTdmLevel() { ShowAll(_allTdmLevel); }
    void SetIsAllDefuseLevel() { ShowAll(_allDefuseLevel); }

    void VisitFields(FieldVisitor& visit) override;

private:
    void ShowAll(const Ref<Sprite>& picture);

    Ref<Sprite> _allTdmLevel;
    Ref<Sprite> _allDefuseLevel;
    Ref<Image> _image;
    Ref<Image> _levelImage;
    Ref<Text> _text;
};

}  // namespace game
