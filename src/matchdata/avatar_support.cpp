#include "matchdata/avatar_support.h"

#include <algorithm>

#include "core/assets/resource_loader.h"
#include "core/assets/resource_paths.h"
#include "core/log/tagged_logger.h"
#include "engine/graphics/sprite.h"
#include "engine/widgets/image.h"
#include "inventory/inventory_manager.h"
#include "matchdata/player_properties_extensions.h"
#include "room/room_client.h"

namespace game {

REGISTER_CLASS(AvatarConfig);

static constexpr int atlasHeight = 128;

void AvatarConfig::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_emptyAvatar));
}

void AvatarSupport::SetPlayerAvatar(std::span<const uint8_t> picture) {
    if (picture.empty()) return;
    const Ref<Texture> texture = Texture::Decode(picture);
    if (!texture) return LoggerOf<AvatarSupport>().Error("The player's picture can't be read");
    texture->Rescale(AvatarSize, AvatarSize);
    const std::vector<uint8_t> file = texture->EncodeJpeg();
    texture->Destroy();
    PlayerPropertiesExtensions::SetAvatar(RoomClient::Current().LocalPlayer(),
                                          RoomBytes(file.begin(), file.end()));
}

void AvatarSupport::Init(int maxPlayers) {
    if (config) throw InvalidOperationException("AvatarSupport already initialized");
    if (maxPlayers > PlayerLimit)
        throw ArgumentException("maxPlayers more than " + std::to_string(PlayerLimit));
    config = ResourceLoader::Load<AvatarConfig>(ResourcePaths::AvatarsConfigPath);
    maxPlayerCount = maxPlayers;
    InitAvatars(maxPlayers);
}

void AvatarSupport::InitAvatars(int maxPlayers) {
    atlas = Texture::Make(Width, atlasHeight, false);
    defaultAvatar = MakeSlot(0);
    // One more than there are players: who comes may be there before the one who goes is away.
    for (int i = 1; i <= maxPlayers + 1; ++i) freeSlots.push_back(MakeSlot(i));

    const Texture& picture = *config->EmptyAvatar();
    const Ref<Texture> empty = Texture::Make(picture.Width(), picture.Height(), false);
    empty->SetPixels(0, 0, picture.Width(), picture.Height(),
                     picture.Pixels(0, 0, picture.Width(), picture.Height()));
    empty->Rescale(AvatarSize, AvatarSize);
    Fill(*defaultAvatar, *empty);
    empty->Destroy();
    for (const RoomPlayer& player : RoomClient::Current().Players()) CreateAvatar(player);
}

Ref<Sprite> AvatarSupport::MakeSlot(int index) const {
    return Sprite::Make(atlas, {float(index * AvatarSize), 0, float(AvatarSize), float(AvatarSize)});
}

void AvatarSupport::Fill(const Sprite& slot, const Texture& picture) {
    atlas->SetPixels(int(slot.Area().x), 0, AvatarSize, AvatarSize,
                     picture.Pixels(0, 0, AvatarSize, AvatarSize));
    atlas->UploadRows(0, AvatarSize);
}

void AvatarSupport::CreateAvatar(const RoomPlayer& player) {
    const RoomValue* value = player.Properties().Find("avatar");
    if (!value || !value->Is<RoomBytes>() || avatars.contains(player.Number())) return;
    const RoomBytes file = value->As<RoomBytes>();
    if (file.empty()) return;
    if (freeSlots.empty())
        return LoggerOf<AvatarSupport>().Error("Avatar atlas limit exceeded, maxPlayerCount " +
                                               std::to_string(maxPlayerCount));
    const Ref<Texture> picture = MakeRef<Texture>();
    // The picture comes from another client, and must neither fill the memory nor others' places.
    if (!picture->Load(file, AvatarSize) || picture->Width() != AvatarSize || picture->Height() != AvatarSize)
        return LoggerOf<AvatarSupport>().Error("The picture of player " + std::to_string(player.Number()) +
                                               " is unfit");
    const Ref<Sprite>& slot = avatars[player.Number()] = freeSlots.front();
    freeSlots.pop_front();
    Fill(*slot, *picture);
}

Ref<Sprite> AvatarSupport::GetPlayerAvatar(const RoomPlayer& player) const {
    if (!player) throw ArgumentNullException("player");
    const auto found = avatars.find(player.Number());
    return found == avatars.end() ? defaultAvatar : found->second;
}

void AvatarSupport::OnPlayerEntered(const RoomPlayer& player) {
    if (config) CreateAvatar(player);
}

void AvatarSupport::OnPlayerPropertiesChanged(const RoomPlayer& player, const RoomTable& changes) {
    if (config && changes.Has("avatar")) CreateAvatar(player);
}

void AvatarSupport::OnPlayerLeft(const RoomPlayer& player) {
    const auto found = avatars.find(player.Number());
    if (found == avatars.end()) return;
    freeSlots.push_back(found->second);
    avatars.erase(found);
}

void PlayerAvatarImages::SetBadge(const Ref<Image>& image, const RoomPlayer& player) {
    const InventoryItemId badge = InventoryItemId(PlayerPropertiesExtensions::GetBadgeId(player));
    const bool isKnown = PlayerPropertiesExtensions::HasBadge(player) && InventoryManager::IsInitialized() &&
                         InventoryManager::Instance()->IsBadgeItemDefinition(badge);
    image->SetEnabled(isKnown);
    if (isKnown) image->SetSprite(InventoryManager::Instance()->GetBadgeItemDefinition(badge)->Sprite());
}

}  // namespace game
