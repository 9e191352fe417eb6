#include "engine/graphics/picture_reader.h"

#include <fstream>
#include <iterator>

#include "engine/assets/assets.h"
#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/texture.h"

namespace game {

namespace {

constinit ClientLocal<bool> leavesOut;

Ref<Texture> ReadTexture(const std::string& file) {
    if (*leavesOut) return Texture::Make(1, 1);
    std::ifstream stream(file, std::ios::binary);
    const std::vector<char> bytes{std::istreambuf_iterator<char>(stream), {}};
    return Texture::Decode({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
}

// A picture file is a texture, and a sprite of all of it.
std::vector<Ref<RefTarget>> ReadPicture(const std::string& file) {
    const Ref<Texture> texture = ReadTexture(file);
    if (!texture) throw FormatException("is no picture");
    texture->SetMipMaps(true);
    return {texture, Sprite::Make(texture)};
}

[[maybe_unused]] const bool png =
    Assets::AddReader(".png", {&typeid(Texture), &typeid(Sprite)}, &ReadPicture);
[[maybe_unused]] const bool jpeg =
    Assets::AddReader(".jpg", {&typeid(Texture), &typeid(Sprite)}, &ReadPicture);

}  // namespace

void PictureReader::LeaveOutPictures() {
    *leavesOut = true;
}

}  // namespace game
