#pragma once

#include <map>
#include <string>

#include "engine/base/event.h"
#include "engine/widgets/input.h"
#include "ui/view.h"

namespace game {

class Button;
class Text;

// A page of a menu: a title, and buttons below each other.
class PauseMenuView : public View {
public:
    void SetTitle(const std::string& title);
    // Adds a button, with a key that does the same when it is released. ArgumentNullException without a text
    // or an action.
    void AddItem(const std::string& text, const Action<>& onClick, Key key = Key::None);

    void OnCreate() override;
    void OnFrame() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Text> _titleText;
    Ref<Button> _itemPrefab;
    // The actions by key; the last one that was added for a key counts.
    std::map<Key, Action<>> keyBindings;
};

// Pages of a menu over the match. The first one is there from the beginning.
class PauseView : public View {
public:
    const Ref<PauseMenuView>& Main() const { return main; }
    // Makes a hidden page.
    Ref<PauseMenuView> CreateMenu(const std::string& title);

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<PauseMenuView> _pauseMenuPrefab;
    Ref<PauseMenuView> main;
};

}  // namespace game
