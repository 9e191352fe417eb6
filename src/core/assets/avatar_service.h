#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string>

#include "backend/services/player/orvex_avatar_service.h"
#include "core/singleton.h"
#include "engine/base/task.h"
#include "engine/graphics/texture.h"

namespace game {

// The avatars of players as textures. The back end's avatar service finds the files.
class AvatarService : public LazySingleton<AvatarService> {
public:
    // Raised for each batch of pictures that was found, by avatar id.
    Event<const std::map<std::string, Ref<Texture>>&> AvatarsLoadedEvent;

    // Returns at once; the event brings the picture.
    void LoadAvatar(const std::shared_ptr<OrvexPlayer>& player, OrvexCacheMode cacheMode);

    // The picture of an avatar, decoded once: lists show the same players again and again. Another thread
    // does it; until then the texture is a clear pixel.
    Ref<Texture> Show(const std::string& avatarId, std::span<const uint8_t> file);
    // The picture in an avatar's file: a single pixel when that can't be read, or is too large for one.
    static Ref<Texture> Decode(std::span<const uint8_t> file);

    void OnQuit() override { Unsubscribe(); }
    void OnRemoved() override;

private:
    static Task<> Fill(Ref<Texture> picture, std::vector<uint8_t> file);
    void OnAvatarsLoaded(const AvatarLoadedEventArgs& args);
    void Unsubscribe();

    std::map<std::string, Ref<Texture>> pictures;
    bool subscribed = false;
};

}  // namespace game
