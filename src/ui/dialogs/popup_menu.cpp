/*
 * Keeps a list of choices with a copied row for each, and opens them as a menu beside a point of
 * the screen. While open, the menu is a child of the canvas, above a blocker that takes the taps
 * meant for anything else; Hide() returns it to its first parent. A set _blocker marks the menu as
 * open, and both OnLateFrame() and Hide() go by it. Changes to the rows just set _layoutDirty, and
 * Place() rebuilds the layout at the next Show() or late frame.
 */
#include "ui/dialogs/popup_menu.h"

#include <algorithm>

#include "core/world/component_extensions.h"
#include "engine/graphics/screen.h"
#include "engine/widgets/back_handler.h"
#include "engine/widgets/image.h"
#include "engine/widgets/layout_part.h"
#include "ui/canvas_utils.h"
#include "ui/lists/copy_beside.h"
#include "ui/sound/sound_manager.h"

namespace game {

REGISTER_CLASS(PopupItemView);
REGISTER_CLASS(PopupMenu);

namespace {

// Gives the clicks of the graphic on its object, and the back key, to somebody else.
class BlockerElement : public Component, public PointerClickHandler, public BackHandler {
public:
    Action<> ClickHandler;
    void OnPointerClick(const PointerEvent&) override { ClickHandler(); }
    void OnBack() override { ClickHandler(); }
};

}  // namespace

void PopupItemView::OnCreate() {
    Find<Button>()->Clicked.Add(this, &PopupItemView::OnClick);
}

void PopupItemView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_text));
    visit(FIELD(_splitLine));
}

void PopupMenu::OnCreate() {
    // Remembered because Show() moves the menu to the canvas and Hide() has to put it back.
    _originalParent = GetObject().Parent();
    _rectTransform = GetRequiredComponent<RectPlacement>(*this);
    _itemView->GetObject().SetActive(false);
    _canvasRect = GetRequiredComponent<RectPlacement>(*CanvasUtils::GetCanvas(GetObject()));
}

void PopupMenu::AddItem(const PopupMenuItemRef& item) {
    // The former last row now has a successor and needs its line. After adding three items, rows 0
    // and 1 have a line and row 2 has none. SetItemVisible() doesn't touch the lines.
    if (!itemViews.empty()) itemViews.back()->SplitLine()->SetActive(true);
    const Ref<PopupItemView> view = CopyBeside(_itemView);
    // Captures the item's pointer rather than its text, so choices with equal texts stay distinct.
    view->ClickHandler = [this, item] { Choose(item); };
    view->GetObject().SetActive(true);
    view->GetText()->SetText(item->Text());
    view->SplitLine()->SetActive(false);
    items.push_back(item);
    itemViews.push_back(view);
    _layoutDirty = true;
}

void PopupMenu::Choose(const PopupMenuItemRef& item) {
    // The action runs while the menu is still open, so HideHandler comes after it. The sound
    // belongs to a choice; closing through the blocker goes straight to Hide() and makes none.
    ActionHandler(item);
    Hide();
    SoundManager::Instance()->PlayClickTab();
}

void PopupMenu::SetItemVisible(const PopupMenuItemRef& item, bool visible) {
    // Compares pointers and stops at the first match, so if one item were added twice, just its
    // first row would be reached. The index found is valid for itemViews too, as AddItem() appends
    // to both.
    const auto found = std::find(items.begin(), items.end(), item);
    if (found == items.end()) throw ArgumentOutOfRangeException("item");
    itemViews[found - items.begin()]->SetVisible(visible);
    _layoutDirty = true;
}

void PopupMenu::ShowItems(const std::function<bool(const PopupMenuItemRef&)>& isOffered) {
    bool isAnyVisible = false;
    for (const PopupMenuItemRef& item : items) {
        const bool isVisible = isOffered(item);
        SetItemVisible(item, isVisible);
        isAnyVisible |= isVisible;
    }
    // On a menu that isn't open yet this doesn't call HideHandler, so Show() has to come before
    // ShowItems().
    if (!isAnyVisible) Hide();
}

Ref<Object> PopupMenu::CreateBlocker(const Ref<RectPlacement>& parent) {
    const Ref<Object> blocker = Object::Make("Blocker", Ref<Object>(&parent->GetObject()));
    RectPlacement::Of(*blocker).FillParent();
    // Fully transparent, yet still a graphic, which the click handler needs in order to be hit.
    blocker->Add<Image>()->SetColour({0, 0, 0, 0});
    blocker->Add<BlockerElement>()->ClickHandler = {this, &PopupMenu::OnBlockerClick};
    return blocker;
}

void PopupMenu::Show(Vector2 position, bool preferRight) {
    ShowHandler();
    View::Show();
    // A second Show() while open keeps the blocker it has and just places the menu again.
    if (!_blocker) _blocker = CreateBlocker(_canvasRect);
    GetObject().SetParent(Ref<Object>(&_canvasRect->GetObject()));
    // Last among the canvas's children, so the menu is drawn above the blocker and gets its own
    // taps.
    GetObject().SetAsLastSibling();
    _position = position;
    _preferRight = preferRight;
    Place();
}

void PopupMenu::OnLateFrame() {
    if (_layoutDirty && _blocker) Place();
}

void PopupMenu::Place() {
    // Must happen before the sizes are read below, or the menu would be placed by its old height.
    if (_layoutDirty) LayoutPart::Rebuild(*_rectTransform);
    _layoutDirty = false;
    const Vector2 canvas = _canvasRect->Size();
    const Vector2 menu = _rectTransform->Size();
    const Vector2 unitsPerPixel{canvas.x / float(Screen::Width()), canvas.y / float(Screen::Height())};
    const Vector2 point{_position.x * unitsPerPixel.x, _position.y * unitsPerPixel.y};

    // Centred on the point as far as the part of the canvas allows that nothing hides.
    const float bottom = Screen::SafeArea().y * canvas.y, top = Screen::SafeArea().Top() * canvas.y;
    // The share of the menu's height that lies below the point. With the top at 720, a point at
    // 715 and a height of 200, it becomes 1 - 5 / 200 = 0.975, and the menu ends at 715 + 0.025 *
    // 200 = 720. If the menu would cross both edges, the top one decides.
    float pivotY = 0.5f;
    if (point.y + 0.5f * menu.y > top) {
        pivotY = 1 - (top - point.y) / menu.y;
    } else if (point.y - 0.5f * menu.y < bottom) {
        pivotY = (point.y - bottom) / menu.y;
    }

    // How far the arrow reaches, in pixels.
    const float reach = _leftArrow->Width() * _leftArrow->Pivot().x / unitsPerPixel.x;
    const bool toTheLeft = _preferRight ? point.x + reach + menu.x > canvas.x : point.x - reach - menu.x > 0;
    _leftArrow->GetObject().SetActive(!toTheLeft);
    _rightArrow->GetObject().SetActive(toTheLeft);
    const Ref<RectPlacement>& arrow = toTheLeft ? _rightArrow : _leftArrow;
    // Anchored at the same height as the pivot, so the arrow stays level with the point even when
    // the menu has been shifted.
    arrow->SetAnchors({0, pivotY}, {0, pivotY});
    _rectTransform->SetPivot({toTheLeft ? 1.0f : 0.0f, pivotY});
    // Takes the position in pixels as it was given, not the converted point.
    GetObject().SetPosition({_position.x + (toTheLeft ? -reach : reach), _position.y, 0});
}

void PopupMenu::Hide() {
    View::Hide();
    // A menu that isn't open has nothing to undo, and HideHandler isn't called again.
    if (!_blocker) return;
    GetObject().SetParent(_originalParent);
    Object::Destroy(_blocker);
    _blocker = nullptr;
    // Comes last, when _blocker is empty again, so a handler that calls Show() opens the menu
    // afresh.
    HideHandler();
}

void PopupMenu::OnRemoved() {
    // The blocker is a sibling of the menu, not a child, and would otherwise outlive it and go on
    // taking taps.
    if (_blocker) Object::Destroy(_blocker);
}

void PopupMenu::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_leftArrow));
    visit(FIELD(_rightArrow));
    visit(FIELD(_itemView));
}

}  // namespace game
