#pragma once

#include "engine/widgets/control.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "ui/tabs/tab_controller_interfaces.h"
#include "ui/view.h"

namespace game {

// What the player presses to open a tab.
class TabButton : public View {
public:
    virtual void SetSelected(bool selected) = 0;
    virtual void SetNotificationCount(int count) = 0;
    virtual Ref<Button> GetButton() const = 0;

    // Overrides call their base first.
    virtual void SetTabController(const Ref<ITabController>& controller) { tabController = controller; }
    const Ref<ITabController>& TabController() const { return tabController; }

private:
    Ref<ITabController> tabController;
};

// A tab button with a caption or a picture, or both, and a badge that shows while there are notifications.
class SimpleTabButton : public TabButton {
public:
    void SetSelected(bool selected) override;
    void SetNotificationCount(int count) override;
    // The button on the same object; RequiredComponentException without one.
    Ref<Button> GetButton() const override;
    const Ref<Text>& GetText() const { return _text; }

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Image> _image;
    Colour _selectedImageColor = Colour::White;
    Colour _unselectedImageColor = Colour::White;
    Ref<Text> _text;
    Colour _selectedColor = Colour::White;
    Colour _unselectedColor = Colour::White;
    Ref<Text> _notificationCountText;
};

}  // namespace game
