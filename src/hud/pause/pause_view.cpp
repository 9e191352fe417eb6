#include "hud/pause/pause_view.h"

#include "core/log/tagged_logger.h"
#include "core/texts/localized_texts.h"
#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "ui/lists/copy_beside.h"

namespace game {

REGISTER_CLASS(PauseMenuView);
REGISTER_CLASS(PauseView);

void PauseMenuView::OnCreate() {
    _itemPrefab->GetObject().SetActive(false);
    if (!_itemPrefab->GetObject().FindInChildren<Text>(true))
        LoggerOf<PauseMenuView>().Error(
            FormatText("{0} invalid, text component not found", _itemPrefab->GetObject().Name()));
}

void PauseMenuView::SetTitle(const std::string& title) {
    _titleText->SetText(title);
}

void PauseMenuView::AddItem(const std::string& text, const Action<>& onClick, Key key) {
    if (text.empty()) throw ArgumentNullException("text");
    if (!onClick) throw ArgumentNullException("onClick");
    const Ref<Button> item = CopyBeside(_itemPrefab);
    item->GetObject().SetActive(true);
    item->GetObject().FindInChildren<Text>()->SetText(text);
    item->Clicked.Add(onClick);
    if (key != Key::None) keyBindings[key] = onClick;
}

void PauseMenuView::OnFrame() {
    for (const auto& [key, action] : keyBindings) {
        if (Input::WentUp(key)) action();
    }
}

void PauseMenuView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_titleText));
    visit(FIELD(_itemPrefab));
}

void PauseView::OnCreate() {
    _pauseMenuPrefab->GetObject().SetActive(false);
    main = CreateMenu(LocalizedTexts::PauseMenu::Title());
    main->GetObject().SetActive(true);
}

Ref<PauseMenuView> PauseView::CreateMenu(const std::string& title) {
    const Ref<PauseMenuView> menu = CopyBeside(_pauseMenuPrefab);
    menu->SetTitle(title);
    return menu;
}

void PauseView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_pauseMenuPrefab));
}

}  // namespace game
