/*
 * Turns the avatar files that the back end finds into textures and passes them on batch by batch.
 * The first LoadAvatar subscribes to the back end; each good batch then reaches OnAvatarsLoaded,
 * which gets a texture per picture from Show and raises the event at once. Fill decodes on another
 * thread and later fills the same texture.
 */
#include "core/assets/avatar_service.h"

namespace game {

namespace {

// More than twice what players send.
constexpr int longestSide = 512;
// Pictures that are kept decoded: what the longest lists show, and some more.
constexpr size_t keptPictures = 256;

}  // namespace

void AvatarService::LoadAvatar(const std::shared_ptr<OrvexPlayer>& player, OrvexCacheMode cacheMode) {
    const Ref<OrvexAvatarService> files = OrvexAvatarService::Instance();
    // The flag keeps this to one subscription, however many avatars are asked for.
    if (!subscribed) files->AvatarsLoadedEvent.AddListener(this, &AvatarService::OnAvatarsLoaded);
    subscribed = true;
    files->LoadAvatarAsync(player, cacheMode);
}

Ref<Texture> AvatarService::Decode(std::span<const uint8_t> file) {
    Ref<Texture> texture = Texture::Make(1, 1, false);
    texture->Load(file, longestSide);
    return texture;
}

Ref<Texture> AvatarService::Show(const std::string& avatarId, std::span<const uint8_t> file) {
    const auto known = pictures.find(avatarId);
    if (known != pictures.end()) return known->second;
    // A new id that finds 256 kept pictures empties the whole map; there is no order of age to
    // drop by.
    if (pictures.size() >= keptPictures) pictures.clear();
    // Stored before it is decoded, so that a second call for the same id meanwhile gets this
    // texture and starts no second decoding.
    const Ref<Texture> picture = pictures[avatarId] = Texture::Make(1, 1);
    // The bytes are copied because the span may not outlive this call, while the decoding does.
    Fill(picture, {file.begin(), file.end()});
    return picture;
}

Task<> AvatarService::Fill(Ref<Texture> picture, std::vector<uint8_t> file) {
    const auto decoding = Task<Ref<Texture>>::Run([file = std::move(file)] { return Decode(file); });
    const Ref<Texture> decoded = co_await decoding;
    // The picture goes into the texture that listeners already hold, so they need no second event.
    picture->Take(*decoded);
}

void AvatarService::OnAvatarsLoaded(const AvatarLoadedEventArgs& args) {
    if (!args.Success()) return;
    std::map<std::string, Ref<Texture>> textures;
    for (const auto& [id, file] : args.Images()) textures[id] = Show(id, *file);
    AvatarsLoadedEvent(textures);
}

void AvatarService::Unsubscribe() {
    const Ref<OrvexAvatarService> files = OrvexAvatarService::Instance();
    if (subscribed && files) {
        files->AvatarsLoadedEvent.RemoveListener({this, &AvatarService::OnAvatarsLoaded});
    }
    // Cleared so that a later LoadAvatar would subscribe again.
    subscribed = false;
}

void AvatarService::OnRemoved() {
    LazySingleton::OnRemoved();
    Unsubscribe();
}

}  // namespace game
