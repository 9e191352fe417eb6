#pragma once

#include "engine/base/event.h"
#include "engine/objects/component.h"

namespace game {

// The base of all widgets of the interface. A view is visible while its object's own active flag is set,
// whatever its parents are.
class View : public Component {
public:
    // Raised with the new visibility, after Show or Hide has changed it. Others who switch the object tell
    // nobody.
    Event<bool> VisibleChanged;

    // Hide and Show do nothing when that is so already. Overrides run in any case.
    virtual void Hide();
    virtual void Show();
    virtual bool IsVisible() const { return GetObject().IsActiveSelf(); }
    // Calls Show or Hide.
    void SetVisible(bool visible);

protected:
    // Overrides call their base, which raises VisibleChanged.
    virtual void OnVisibleChanged(bool visible) { VisibleChanged(visible); }
};

}  // namespace game
