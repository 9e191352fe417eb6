#pragma once

#include "engine/base/ref.h"

namespace game {

class Image;
class WeaponController;

// The pictures of what somebody carries, in lines or as icons.
struct WeaponImages {
    // Shows a weapon's picture; hides the image when there is no such weapon.
    static void Show(const Ref<Image>& image, const Ref<WeaponController>& weapon, bool line);
};

}  // namespace game
