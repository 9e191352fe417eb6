/*
 * Chooses what a RawImage shows for a player: the template's texture when the avatar id is empty,
 * a file that is already there, or else a placeholder while AvatarService loads. The wait is a
 * subscription to AvatarsLoadedEvent, which ends with a matching batch, another SetPlayer, Clear
 * or removal. MaskedAvatarImage hides itself for players without a file and hands the others on to
 * its AvatarImage.
 */
#include "ui/avatar_image.h"

#include "backend/services/player/orvex_player_service.h"
#include "core/assets/avatar_service.h"
#include "core/log/tagged_logger.h"
#include "core/world/component_extensions.h"

namespace game {

REGISTER_CLASS(AvatarImage);
REGISTER_CLASS(MaskedAvatarImage);

const Ref<RawImage>& AvatarImage::GetImage() {
    // The template's texture is remembered before the first SetTexture can replace it.
    if (!image) {
        image = GetRequiredComponent<RawImage>(*this);
        defaultTexture = image->GetTexture();
    }
    return image;
}

void AvatarImage::SetPlayer(const std::shared_ptr<OrvexPlayer>& newPlayer) {
    if (!newPlayer) throw ArgumentNullException("player");
    GetImage();
    player = newPlayer;
    // Ends an earlier wait: the early returns below need no event, and the last path subscribes
    // anew.
    StopListening();
    const std::string avatarId = player->AvatarId.Get();
    if (avatarId.empty()) return image->SetTexture(defaultTexture);

    // The signed-in player's own avatar is newest there.
    const std::shared_ptr<OrvexPlayer> owner =
        player->IsLocal() ? OrvexPlayerService::Instance()->Player.Get() : player;
    if (const auto file = owner->Avatar.Get(); file && !file->empty()) {
        LoggerOf<AvatarImage>().Info("Avatar " + avatarId + " already loaded");
        return image->SetTexture(AvatarService::Instance()->Show(avatarId, *file));
    }
    image->SetTexture(_progressAvatar);
    LoggerOf<AvatarImage>().Info("Request avatar " + avatarId);
    // Subscribes before it asks, so that a batch announced during LoadAvatar isn't missed.
    AvatarService::Instance()->AvatarsLoadedEvent.Add(this, &AvatarImage::OnAvatarsLoaded);
    AvatarService::Instance()->LoadAvatar(player, _cacheMode);
}

void AvatarImage::OnAvatarsLoaded(const std::map<std::string, Ref<Texture>>& textures) {
    // Looks for the current player's id, so a late batch with only an earlier player's avatar
    // changes nothing.
    const auto found = textures.find(player->AvatarId.Get());
    // That batch was for others.
    if (found == textures.end()) return;
    StopListening();
    LoggerOf<AvatarImage>().Info("Avatar " + found->first + " successfully loaded");
    image->SetTexture(found->second);
}

void AvatarImage::StopListening() {
    if (AvatarService::IsInitialized()) {
        AvatarService::Instance()->AvatarsLoadedEvent.Remove(this, &AvatarImage::OnAvatarsLoaded);
    }
}

void AvatarImage::Clear() {
    GetImage()->SetTexture(nullptr);
    player = nullptr;
    StopListening();
}

void AvatarImage::OnRemoved() {
    StopListening();
}

void AvatarImage::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_cacheMode));
    visit(FIELD(_progressAvatar));
}

void MaskedAvatarImage::SetAvatar(const std::shared_ptr<OrvexPlayer>& player) {
    const auto file = player->Avatar.Get();
    const bool hasAvatar = file && !file->empty();
    // Without a file only the frame is switched off; the inner image keeps its last player.
    GetObject().SetActive(hasAvatar);
    if (hasAvatar) _avatarImage->SetPlayer(player);
}

void MaskedAvatarImage::VisitFields(FieldVisitor& visit) {
    Component::VisitFields(visit);
    visit(FIELD(_avatarImage));
}

}  // namespace game
