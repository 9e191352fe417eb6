#include "core/assets/avatar_service.h"

namespace game {

namespace {

// Far more than any player's avatar has; they come from other players.
constexpr int longestSide = 2048;

}  // namespace

void AvatarService::LoadAvatar(const std::shared_ptr<OrvexPlayer>& player, OrvexCacheMode cacheMode) {
    const Ref<OrvexAvatarService> files = OrvexAvatarService::Instance();
    if (!subscribed) files->AvatarsLoadedEvent.AddListener(this, &AvatarService::OnAvatarsLoaded);
    subscribed = true;
    files->LoadAvatarAsync(player, cacheMode);
}

Ref<Texture> AvatarService::Decode(std::span<const uint8_t> file) {
    Ref<Texture> texture = Texture::Make(1, 1, false);
    texture->Load(file, longestSide);
    return texture;
}

void AvatarService::OnAvatarsLoaded(const AvatarLoadedEventArgs& args) {
    if (!args.Success()) return;
    std::map<std::string, Ref<Texture>> textures;
    for (const auto& [id, file] : args.Images()) textures[id] = Decode(*file);
    AvatarsLoadedEvent(textures);
}

void AvatarService::Unsubscribe() {
    const Ref<OrvexAvatarService> files = OrvexAvatarService::Instance();
    if (subscribed && files) {
        files->AvatarsLoadedEvent.RemoveListener({this, &AvatarService::OnAvatarsLoaded});
    }
    subscribed = false;
}

void AvatarService::OnRemoved() {
    LazySingleton::OnRemoved();
    Unsubscribe();
}

}  // namespace game
