#pragma once

#include <deque>
#include <map>
#include <span>

#include "core/rooms/pun_singleton.h"
#include "engine/assets/asset.h"

namespace game {

class Image;
class Sprite;
class Texture;

// The asset "SceneObjects/AvatarsConfig".
class AvatarConfig : public Asset {
public:
    // The picture of players who have none.
    const Ref<Texture>& EmptyAvatar() const { return _emptyAvatar; }
    void VisitFields(FieldVisitor& visit) override;

private:
    Ref<Texture> _emptyAvatar;
};

// Avatars: the players' pictures, all in one texture. Each player publishes theirs when they enter; it stays
// the one that was seen first.
class AvatarSupport : public PunSingleton<AvatarSupport> {
public:
    static constexpr int AvatarSize = 96;
    static constexpr int Width = 2048;
    static constexpr int PlayerLimit = 18;

    // Publishes the picture of the local player, from a PNG or JPEG file of any size. One that can't be read
    // is logged; the player is then shown without.
    static void SetPlayerAvatar(std::span<const uint8_t> picture);

    // Called once a match. InvalidOperationException when it was called before, ArgumentException for more
    // players than there is room for.
    void Init(int maxPlayers);

    // A player's picture. Never missing after Init.
    static Ref<Sprite> GetAvatar(const RoomPlayer& player) { return Instance()->GetPlayerAvatar(player); }
    Ref<Sprite> GetPlayerAvatar(const RoomPlayer& player) const;

    void OnPlayerEntered(const RoomPlayer& player) override;
    void OnPlayerLeft(const RoomPlayer& player) override;
    void OnPlayerPropertiesChanged(const RoomPlayer& player, const RoomTable& changes) override;

private:
    void InitAvatars(int maxPlayers);
    Ref<Sprite> MakeSlot(int index) const;
    void CreateAvatar(const RoomPlayer& player);
    void Fill(const Sprite& slot, const Texture& picture);

    int maxPlayerCount = 0;
    Ref<AvatarConfig> config;
    Ref<Texture> atlas;
    Ref<Sprite> defaultAvatar;
    std::deque<Ref<Sprite>> freeSlots;
    // The pictures by the players' numbers.
    std::map<int, Ref<Sprite>> avatars;
};

struct PlayerAvatarImages {
    // Shows the player's badge; hides the image when they have none that is known here.
    static void SetBadge(const Ref<Image>& image, const RoomPlayer& player);
};

}  // namespace game
