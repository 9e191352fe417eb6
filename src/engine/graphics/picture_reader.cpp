#include "engine/assets/assets.h"
#include "engine/base/error.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/texture.h"

namespace game {

namespace {

// A picture file is a texture, and a sprite of all of it.
std::vector<Ref<RefTarget>> ReadPicture(const std::string& file) {
    const Ref<Texture> texture = Texture::Open(file);
    if (!texture) throw FormatException("is no picture");
    texture->SetMipMaps(true);
    return {texture, Sprite::Make(texture)};
}

[[maybe_unused]] const bool png =
    Assets::AddReader(".png", {&typeid(Texture), &typeid(Sprite)}, &ReadPicture);
[[maybe_unused]] const bool jpeg =
    Assets::AddReader(".jpg", {&typeid(Texture), &typeid(Sprite)}, &ReadPicture);
[[maybe_unused]] const bool packed =
    Assets::AddReader(".packed", {&typeid(Texture), &typeid(Sprite)}, &ReadPicture);

}  // namespace

}  // namespace game
