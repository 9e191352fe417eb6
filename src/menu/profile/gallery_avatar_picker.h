#pragma once

#include <functional>
#include <string>

#include "engine/base/client.h"
#include "engine/base/event.h"
#include "engine/graphics/texture.h"

namespace game {

// Lets the player choose one of their own pictures. The callback doesn't run when they choose none.
class IGalleryAvatarPicker {
public:
    virtual ~IGalleryAvatarPicker() = default;
    virtual void PickupFromGallery(Action<Ref<Texture>> callback) = 0;
};

// Lets the player choose from the gallery of the device.
class GalleryAvatarPicker : public IGalleryAvatarPicker {
public:
    // How the system asks for a file of that kind: it gets the path on the main thread, or nothing. Set where
    // the program starts, on devices that have a gallery.
    using FilePicker = std::function<void(const std::string& kind, std::function<void(std::string)> picked)>;
    static inline ClientLocal<FilePicker> Gallery;

    void PickupFromGallery(Action<Ref<Texture>> callback) override;
};

}  // namespace game
