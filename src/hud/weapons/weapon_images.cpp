#include "hud/weapons/weapon_images.h"

#include "engine/widgets/image.h"
#include "player/weapons/weapon_controller.h"
#include "weapons/weapon_parameters.h"

namespace game {

void WeaponImages::Show(const Ref<Image>& image, const Ref<WeaponController>& weapon, bool line) {
    image->GetObject().SetActive(bool(weapon));
    if (!weapon) return;
    const WeaponSprites& sprites = weapon->WeaponParameters()->Sprites();
    image->SetSprite(line ? sprites.Line() : sprites.Icon());
}

}  // namespace game
