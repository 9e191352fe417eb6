#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/widgets/control.h"
#include "engine/widgets/text.h"
#include "ui/view.h"

namespace game {

// One choice of a menu. Equal texts are still different choices.
class PopupMenuItem {
public:
    explicit PopupMenuItem(std::string text) : text(std::move(text)) {}
    const std::string& Text() const { return text; }

private:
    std::string text;
};
using PopupMenuItemRef = std::shared_ptr<const PopupMenuItem>;

// The row of one choice.
class PopupItemView : public View {
public:
    Action<> ClickHandler;

    const Ref<Text>& GetText() const { return _text; }
    // The line between this row and the next one.
    const Ref<Object>& SplitLine() const { return _splitLine; }

    void OnCreate() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnClick() { ClickHandler(); }

    Ref<Text> _text;
    Ref<Object> _splitLine;
};

// A menu beside a point of the screen, with an arrow to it. A tap elsewhere closes it, and so does the back
// key. Derived menus add their items when they are created; to open one:
//
//     menu->Show(event.position, true);
//     menu->ShowItems([&](const PopupMenuItemRef& item) { return ...; });
class PopupMenu : public View {
public:
    Action<> ShowHandler;
    // Called with the chosen item, before the menu hides.
    Action<PopupMenuItemRef> ActionHandler;
    // Called after the menu was hidden.
    Action<> HideHandler;

    void AddItem(const PopupMenuItemRef& item);
    // ArgumentOutOfRangeException for one that was not added.
    void SetItemVisible(const PopupMenuItemRef& item, bool visible);
    // Shows the items of which this is true; a menu without any hides again.
    void ShowItems(const std::function<bool(const PopupMenuItemRef&)>& isOffered);
    const std::vector<PopupMenuItemRef>& Items() const { return items; }
    int ItemsCount() const { return GetObject().ChildCount() - 2; }

    using View::Show;
    // Shows the menu at a point in pixels from the lower left corner: to the right of it if wanted and
    // possible; else to the left of it if possible.
    virtual void Show(Vector2 position, bool preferRight);
    void Hide() override;

    // Overrides call this first.
    void OnCreate() override;
    void OnLateFrame() override;
    void OnRemoved() override;
    void VisitFields(FieldVisitor& visit) override;

protected:
    // Makes what lies under the menu and over all else, unseen, and takes the taps.
    virtual Ref<Object> CreateBlocker(const Ref<RectPlacement>& parent);

private:
    void OnBlockerClick() { Hide(); }
    void Choose(const PopupMenuItemRef& item);
    // Puts the menu beside the point, as large as its items need.
    void Place();

    // The arrow that is shown when the menu lies to the right of the point, and the one for the left.
    Ref<RectPlacement> _leftArrow;
    Ref<RectPlacement> _rightArrow;
    Ref<PopupItemView> _itemView;

    Ref<RectPlacement> _rectTransform;
    Ref<RectPlacement> _canvasRect;
    Ref<Object> _originalParent;
    Ref<Object> _blocker;
    // Whether items have come or gone since the menu was placed.
    bool _layoutDirty = false;
    Vector2 _position;
    bool _preferRight = true;
    // The items and their rows, in the same order.
    std::vector<PopupMenuItemRef> items;
    std::vector<Ref<PopupItemView>> itemViews;
};

}  // namespace game
