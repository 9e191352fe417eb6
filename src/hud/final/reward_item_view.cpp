/*
 * Fills the card of one reward: who gets it, what for and what it is. SetCoins and SetGold both go
 * through SetCurrency, which shows the currency panel, while SetInventory hides it. They share the
 * image, the name and the colour, so the last call decides what is shown; player and reward type
 * are set apart from them.
 */
#include "hud/final/reward_item_view.h"

#include "engine/text/format_text.h"
#include "engine/widgets/image.h"
#include "engine/widgets/text.h"
#include "matchdata/avatar_support.h"

namespace game {

REGISTER_CLASS(RewardItemView);

void RewardItemView::SetPlayer(const RoomPlayer& player) {
    _playerNameText->SetText(player.Nickname());
    _playerAvatarImage->SetSprite(AvatarSupport::GetAvatar(player));
    _localPlayerIndicator->SetActive(player.IsLocal());
}

void RewardItemView::SetRewardType(RewardType type) {
    // Sets all three, so a card that is used again loses its former description.
    _levelUpDescription->SetActive(type == RewardType::LevelUp);
    _dropInGameDescription->SetActive(type == RewardType::DropInGame);
    _goodGameDescription->SetActive(type == RewardType::GoodGame);
}

void RewardItemView::SetCoins(int count) {
    SetCurrency("Coins +{0}", count, _coinsColor, {&_coinsPack1, &_coinsPack2, &_coinsPack3});
}

void RewardItemView::SetGold(int count) {
    SetCurrency("Gold +{0}", count, _goldColor, {&_goldPack1, &_goldPack2, &_goldPack3});
}

void RewardItemView::SetCurrency(const char* format, int count, const Colour& colour, const Packs& packs) {
    _nameText->SetText(FormatText(format, count));
    _colorPanel->SetColour(colour);
    _currencyText->SetText(FormatText("+{0}", count));
    // Up to 10 takes the first pack, up to 50 the second and more the third, so 10, 11 and 51 give
    // packs 1, 2 and 3.
    _inventoryImage->SetTexture(*packs[count <= 10 ? 0 : count <= 50 ? 1 : 2]);
    _inventoryImage->SetEnabled(true);
    _currencyPanel->SetActive(true);
}

void RewardItemView::SetInventory(const Ref<Texture>& image, const std::string& name, const Colour& colour) {
    _inventoryImage->SetTexture(image);
    // Without a texture the image is switched off, which is why SetCurrency switches it on again.
    _inventoryImage->SetEnabled(bool(image));
    _nameText->SetText(name);
    _colorPanel->SetColour(colour);
    _currencyPanel->SetActive(false);
}

void RewardItemView::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_inventoryImage));
    visit(FIELD(_currencyPanel));
    visit(FIELD(_currencyText));
    visit(FIELD(_colorPanel));
    visit(FIELD(_nameText));
    visit(FIELD(_playerAvatarImage));
    visit(FIELD(_playerNameText));
    visit(FIELD(_localPlayerIndicator));
    visit(FIELD(_coinsColor));
    visit(FIELD(_goldColor));
    visit(FIELD(_coinsPack1));
    visit(FIELD(_coinsPack2));
    visit(FIELD(_coinsPack3));
    visit(FIELD(_goldPack1));
    visit(FIELD(_goldPack2));
    visit(FIELD(_goldPack3));
    visit(FIELD(_levelUpDescription));
    visit(FIELD(_goodGameDescription));
    visit(FIELD(_dropInGameDescription));
}

}  // namespace game
