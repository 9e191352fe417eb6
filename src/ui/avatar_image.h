#pragma once

#include <map>
#include <memory>
#include <string>

#include "backend/services/player/orvex_avatar_service.h"
#include "engine/widgets/image.h"

namespace game {

// Shows a player's avatar on the raw image beside it: the picture that the template has there for players
// without one, and a placeholder while the avatar is loaded.
class AvatarImage : public Component {
public:
    // ArgumentNullException for no player.
    void SetPlayer(const std::shared_ptr<OrvexPlayer>& player);
    // Shows no picture at all.
    void Clear();

    Colour GetColour() { return GetImage()->GetColour(); }
    void SetColour(const Colour& colour) { GetImage()->SetColour(colour); }

    void OnCreate() override { GetImage(); }
    void OnRemoved() override;
    void VisitFields(FieldVisitor& visit) override;

private:
    // Found on first use.
    const Ref<RawImage>& GetImage();
    void StopListening();
    void OnAvatarsLoaded(const std::map<std::string, Ref<Texture>>& textures);

    OrvexCacheMode _cacheMode = OrvexCacheMode::ByPass;
    Ref<Texture> _progressAvatar;

    Ref<RawImage> image;
    Ref<Texture> defaultTexture;
    std::shared_ptr<OrvexPlayer> player;
};

// An avatar in a frame, which only players with a loaded avatar have.
class MaskedAvatarImage : public Component {
public:
    void SetAvatar(const std::shared_ptr<OrvexPlayer>& player);

    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<AvatarImage> _avatarImage;
};

}  // namespace game
