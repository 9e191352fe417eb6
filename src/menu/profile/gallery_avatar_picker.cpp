/*
 * Turns a file picked on the device into a texture and hands it to the caller.
 */
#include "menu/profile/gallery_avatar_picker.h"

#include "engine/assets/assets.h"
#include "engine/assets/files.h"

namespace game {

void GalleryAvatarPicker::PickupFromGallery(Action<Ref<Texture>> callback) {
    (*Gallery)("image/*", [callback](const std::string& path) {
        if (path.empty()) return;
        // An unreadable file counts as empty, and a picture that can't be decoded reaches the
        // callback as null.
        const std::string file = Files::Read(path).value_or("");
        const Ref<Texture> picture =
            Texture::Decode({reinterpret_cast<const uint8_t*>(file.data()), file.size()});
        if (picture) picture->SetMipMaps(true);
        callback(picture);
        Assets::UnloadUnused();
    });
}

}  // namespace game
