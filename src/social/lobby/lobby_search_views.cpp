/*
 * Swaps parts of the lobby screen: a search hides a list of objects while it is shown and brings
 * them back when it ends. The level view has two images, one for a single level and one for all
 * levels of a mode, and whichever is set turns the other off.
 */
#include "social/lobby/lobby_search_views.h"

#include "core/texts/localized_texts.h"

namespace game {

REGISTER_CLASS(LobbySearchGameView);
REGISTER_CLASS(LobbySelectedLevelView);

void LobbySearchGameView::Show() {
    SearchGameHud::Show();
    for (const Ref<Object>& item : _hideItems) item->SetActive(false);
}

void LobbySearchGameView::Hide() {
    SearchGameHud::Hide();
    // Activates each item whatever it was before Show, so one that was inactive then comes back
    // active.
    for (const Ref<Object>& item : _hideItems) item->SetActive(true);
}

void LobbySearchGameView::VisitFields(FieldVisitor& visit) {
    SearchGameHud::VisitFields(visit);
    visit(FIELD(_hideItems));
}

void LobbySelectedLevelView::SetLevel(const LevelDefinition& level) {
    _image->GetObject().SetActive(false);
    _levelImage->GetObject().SetActive(true);
    _levelImage->SetSprite(level.PreviewImage());
    _text->SetText(level.DisplayName());
}

void LobbySelectedLevelView::ShowAll(const Ref<Sprite>& picture) {
    _image->GetObject().SetActive(true);
    _image->SetSprite(picture);
    _levelImage->GetObject().SetActive(false);
    _text->SetText(LocalizedTexts::Lobby::AllMaps());
}

void LobbySelectedLevelView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_allTdmLevel));
    visit(FIELD(_allDefuseLevel));
    visit(FIELD(_image));
    visit(FIELD(_levelImage));
    visit(FIELD(_text));
}

}  // namespace game
