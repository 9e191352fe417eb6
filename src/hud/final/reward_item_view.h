#pragma once

#include <array>

#include "engine/maths/colour.h"
#include "matchdata/reward_message.h"
#include "room/room_player.h"
#include "ui/view.h"

namespace game {

class Image;
class RawImage;
class Text;
class Texture;

// Something that a player was given, and what for.
class RewardItemView : public View {
public:
    void SetPlayer(const RoomPlayer& player);
    // Says what it is for; no words for None.
    void SetRewardType(RewardType type);
    // Each of these shows one kind of reward.
    void SetCoins(int count);
    void SetGold(int count);
    void SetInventory(const Ref<Texture>& image, const std::string& name, const Colour& colour);

    void VisitFields(FieldVisitor& visit) override;

private:
    // Small, medium, large.
    using Packs = std::array<const Ref<Texture>*, 3>;
    void SetCurrency(const char* format, int count, const Colour& colour, const Packs& packs);

    Ref<RawImage> _inventoryImage;
    Ref<Object> _currencyPanel;
    Ref<Text> _currencyText;
    Ref<Image> _colorPanel;
    Ref<Text> _nameText;
    Ref<Image> _playerAvatarImage;
    Ref<Text> _playerNameText;
    Ref<Object> _localPlayerIndicator;
    Colour _coinsColor = Colour::White;
    Colour _goldColor = Colour::White;
    Ref<Texture> _coinsPack1;
    Ref<Texture> _coinsPack2;
    Ref<Texture> _coinsPack3;
    Ref<Texture> _goldPack1;
    Ref<Texture> _goldPack2;
    Ref<Texture> _goldPack3;
    Ref<Object> _levelUpDescription;
    Ref<Object> _goodGameDescription;
    Ref<Object> _dropInGameDescription;
};

}  // namespace game
