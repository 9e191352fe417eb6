#include "engine/widgets/safe_area.h"

#include "engine/graphics/screen.h"
#include "engine/widgets/rect_placement.h"

namespace game {

REGISTER_CLASS(SafeArea);

bool SafeArea::Arrange() {
    const Rect area = Screen::SafeArea();
    const Vector2 low{area.x, area.y}, high{area.Right(), area.Top()};
    RectPlacement& own = RectPlacement::Of(*this);
    if (own.AnchorMinimum() == low && own.AnchorMaximum() == high) return false;
    own.SetAnchors(low, high);
    return true;
}

}  // namespace game
