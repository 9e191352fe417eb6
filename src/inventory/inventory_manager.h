#pragma once

#include <functional>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "backend/services/inventory/orvex_inventory_item.h"
#include "core/singleton.h"
#include "engine/base/event.h"
#include "engine/base/task.h"
#include "inventory/currency_type.h"
#include "inventory/definition_table.h"
#include "inventory/equipped_skins.h"
#include "inventory/inventory_settings.h"

namespace game {

class OrvexInventoryService;
class WeaponParameters;

// The number of a definition, by the back end's number or by its name.
struct DefinitionId {
    DefinitionId(int32_t value) : value(value) {}
    DefinitionId(InventoryItemId id) : value(int32_t(id)) {}
    int32_t value;
};

// The player's inventory as the game sees it: the back end's items and prices together with the client's own
// definitions, pictures and weapons. Each scene makes one at its start.
//
// It keeps no items. Each list is made anew from what the back end's service has at that moment, without the
// items that this client doesn't know (with a warning); before there is a player API it is empty. A task that
// fails has changed nothing, but for the flags of items, which keep their new value until the next sign-in.
//
// Before Init has succeeded, lookups fail with "InventoryManager is not initialized".
class InventoryManager : public Singleton<InventoryManager> {
public:
    using BackEndDefinition = OrvexInventoryItemDefinition;
    using BackEndDefinitions = std::vector<std::shared_ptr<const BackEndDefinition>>;
    using Exchange = Task<std::shared_ptr<const OrvexInventoryResult>>;

    static constexpr int GoldExchangeAmount = 10;
    static constexpr int CraftItemsCount = 10;

    Event<> InventoryItemsUpdatedEvent;
    Event<> CurrenciesUpdatedEvent;
    // An item is no longer new. Items that come or go are told by InventoryItemsUpdatedEvent alone.
    Event<> NewItemsCountUpdatedEvent;

    // --- the client's definitions; Exception when there is none of that number ---

    Ref<InventoryItemDefinition> GetItemDefinition(DefinitionId id) const;
    const Ref<SkinDefinition>& GetSkinDefinition(DefinitionId id) const;
    const Ref<StickerDefinition>& GetStickerDefinition(DefinitionId id) const;
    const Ref<CaseDefinition>& GetCaseDefinition(DefinitionId id) const;
    const Ref<GiftDefinition>& GetGiftDefinition(DefinitionId id) const;
    const Ref<BadgeDefinition>& GetBadgeItemDefinition(InventoryItemId id) const;
    const std::vector<Ref<SkinDefinition>>& GetSkinDefinitions() const;
    const std::vector<Ref<StickerDefinition>>& GetStickerDefinitions() const;
    // Missing when there is none.
    Ref<CollectionDefinition> GetCollectionDefinition(CollectionId id);
    void LoadCollectionDefinitions();
    const std::map<WeaponId, Ref<WeaponParameters>>& Weapons() const { return weapons; }

    // With a warning when it doesn't.
    bool IsItemDefinitionExists(DefinitionId id) const;
    bool IsSkinItemDefinition(DefinitionId id) const { return skinDefinitions.Has(id.value); }
    bool IsSkinItemDefinition(const BackEndDefinition& definition) const {
        return skinDefinitions.Has(definition.Id);
    }
    bool IsBadgeItemDefinition(InventoryItemId id) const { return badgeDefinitions.Has(int32_t(id)); }
    bool IsBadgeItemDefinition(const BackEndDefinition& definition) const {
        return badgeDefinitions.Has(definition.Id);
    }
    bool IsCaseItemDefinition(const BackEndDefinition& definition) const {
        return caseDefinitions.Has(definition.Id);
    }
    bool IsStickerDefinition(const BackEndDefinition& definition) const {
        return stickerDefinitions.Has(definition.Id);
    }
    bool IsCaseDefinitionExists(int32_t id) const;
    // It can be looked at from all sides.
    bool IsInspectable(int32_t id) const { return skinDefinitions.Has(id); }
    // It counts kills.
    bool IsStatTrack(int32_t id) const;
    bool IsStatTrackSkin(InventoryItemId id) const { return IsStatTrack(int32_t(id)); }
    // None for what is no skin.
    SkinValue GetSkinValue(DefinitionId id) const;

    // --- the player's items ---

    OrvexInventoryItems GetInventoryItems() const;
    OrvexInventoryItems GetSkinInventoryItems() const;
    OrvexInventoryItems GetBadgeInventoryItems() const;
    // By the item's own number; null when they have none that the client knows.
    std::shared_ptr<OrvexInventoryItem> GetInventoryItem(int32_t id) const;
    bool HasInventoryItem(InventoryItemId id) const;
    // Also one that the client doesn't know.
    bool HasAnyInventoryItem(InventoryItemId id) const;
    int GetNewItemsCount() const;

    // --- the back end's definitions ---

    // OrvexInventoryException when there is none.
    std::shared_ptr<const BackEndDefinition> GetInventoryItemDefinition(DefinitionId id) const;
    // Those that the client knows.
    BackEndDefinitions GetInventoryItemDefinitions() const;
    BackEndDefinitions GetCaseItemDefinitions() const;
    // What a case or a box of the collection may hold, the commonest first. A case has only rare skins and
    // better ones, a box no knives. The filter takes the place of the question whether the client knows the
    // skin.
    BackEndDefinitions GetCaseSkinItemDefinitions(
        CollectionId collection, const std::function<bool(const BackEndDefinition&)>& filter = nullptr) const;
    BackEndDefinitions GetBoxSkinItemDefinitions(CollectionId collection) const;
    // All of it, also those that count kills.
    BackEndDefinitions GetSkinItemDefinitionsByCollection(CollectionId collection) const;

    // --- exchanges: the task gives what the player got ---

    Exchange OpenCaseAsync(const OrvexInventoryItem& item);
    Exchange OpenGiftAsync(const OrvexInventoryItem& gift);
    // Everything of the collection for this much gold.
    Exchange BuyPackAsync(CollectionId collection, float price);
    // Ten of one collection and rarity for a rarer one. Another count fails at once.
    Exchange Craft(const OrvexInventoryItems& items);
    Exchange DropOnBonus();
    Exchange DropInGame();
    Exchange DropInGamePro();
    Exchange DropOnGoodGame(int place);
    Exchange DropOnLevelUp();
    Task<> GetNewYear2018Gift();
    // GoldExchangeAmount for coins.
    Exchange ExchangeGold();
    // Whatever the back end knows by this code.
    Exchange ExecuteReceipt(const std::string& recipeCode);
    // For a watched ad. The reward itself arrives as an event of the service.
    Task<> GiveAdReward();
    Task<OrvexInventoryItems> BuyInventoryItem(const BackEndDefinition& definition, int quantity);

    // --- money ---

    float GetCurrencyAmount(CurrencyType currency) const;
    float GetCoinsAmount() const { return GetCurrencyAmount(CurrencyType::Coins); }
    float GetGoldAmount() const { return GetCurrencyAmount(CurrencyType::Gold); }
    // Who owes gold can't use their items.
    bool IsInventoryBlocked() const;
    bool CanBuyForCoins(const BackEndDefinition& definition) const;
    bool CanBuyForGold(const BackEndDefinition& definition) const;
    // Coins if it has a price in them, else gold; Exception when it has neither.
    CurrencyType GetBuyCurrencyId(const BackEndDefinition& definition) const;
    // KeyNotFoundException without a price in that currency.
    float GetBuyPrice(const BackEndDefinition& definition, CurrencyType currency, int quantity) const;
    bool IsEnoughFunds(const BackEndDefinition& definition, int quantity) const;

    // --- what is equipped, seen and counted ---

    // On or off. Others of its kind go off for it: the skins of the same weapon, or all badges.
    Task<> SetEquippedFlags(const OrvexInventoryItem& item);
    Task<> SetEquippedFlagsFor(const OrvexInventoryItem& item, Team team) {
        return SetFlags(GetEquippedFlagsFor(item, team));
    }
    // The same for one team: the new flags of all items that this would change.
    std::map<int32_t, int32_t> GetEquippedFlagsFor(const OrvexInventoryItem& item, Team team) const;
    // For each team that may have the weapon.
    Task<> SetEquippedFlagsForBoth(const OrvexInventoryItem& item);
    Task<> SetUnEquippedFlags(const OrvexInventoryItem& item);
    // The player has seen it.
    void SetNewFlag(const OrvexInventoryItem& item);

    // The badge that others see; None if they show none.
    InventoryItemId GetMainBadgeId() const;
    const Ref<BadgeDefinition>& GetMainBadgeDefinition() const {
        return GetBadgeItemDefinition(GetMainBadgeId());
    }
    EquippedSkins GetEquippedSkins() const;

    // Kills with one weapon. The new count is sent with the service's next UpdateChangedProperties.
    int32_t GetStatTrackProperty(int32_t itemId) const;
    int32_t IncStatTrackProperty(int32_t itemId);

    // --- how items look ---

    // "Unsupported" when the client doesn't know it, "Error" when the back end doesn't.
    std::string GetDisplayName(DefinitionId id) const;
    std::string GetDisplayName(const BackEndDefinition& definition) const { return definition.DisplayName; }
    // With a coloured mark on skins that count kills.
    std::string GetDisplayNameWithTags(const BackEndDefinition& definition) const;
    // Clear when the client doesn't know it.
    Colour GetItemColor(DefinitionId id) const;
    Colour GetItemColor(const BackEndDefinition& definition) const {
        return GetDefinitionColor(*GetItemDefinition(definition.Id));
    }
    // "Rare", in the player's language.
    static std::string GetSkinValueName(SkinValue value);
    Colour GetSkinValueColor(SkinValue value) const { return settings->GetColor(value); }
    Colour GetStatTrackColor() const { return settings->StatTrackColor(); }
    // Missing when there is no picture.
    const Ref<Texture>& GetPreviewImage(DefinitionId id);
    const Ref<Texture>& GetPreviewImage(const BackEndDefinition& definition) {
        return GetPreviewImage(definition.Id);
    }
    // Out of sight below the parent until it is put on a weapon.
    Ref<StatTrackController> CreateStatTrackController(const Ref<Object>& parent) const;

    void OnRemoved() override;

protected:
    void OnInit() override;
    virtual void OnCurrenciesUpdated() { CurrenciesUpdatedEvent(); }
    virtual void OnNewItemsCountUpdated() { NewItemsCountUpdatedEvent(); }
    virtual void OnInventoryItemsUpdated() { InventoryItemsUpdatedEvent(); }

private:
    static OrvexInventoryService& BackEnd();
    void RequireInitialized() const;
    // Of two classes that have one number the first one remembered counts.
    template <class T>
    void Remember(const DefinitionTable<T>& definitions) {
        for (const Ref<T>& definition : definitions.All()) {
            knownDefinitions.emplace(definition->NumId(), definition.Get());
        }
    }
    InventoryItemDefinition* Find(int32_t id) const;
    // Those that the client knows, and that fit.
    OrvexInventoryItems GetItems(const std::function<bool(const OrvexInventoryItem&)>& fits) const;
    // The commonest first.
    BackEndDefinitions GetDefinitionsByValue(const std::function<bool(const BackEndDefinition&)>& fits) const;
    // Gives one item for what the recipe of its kind yields.
    Exchange Open(const char* recipe, const OrvexInventoryItem& item);
    Task<> SetFlags(const std::map<int32_t, int32_t>& flags);
    Task<> MarkSeen(int32_t itemId, int32_t flags);
    // A hand can't hold both.
    bool ShareSlot(const BackEndDefinition& one, const BackEndDefinition& other) const;
    Colour GetDefinitionColor(const InventoryItemDefinition& definition) const;

    DefinitionTable<BadgeDefinition> badgeDefinitions;
    DefinitionTable<SkinDefinition> skinDefinitions;
    DefinitionTable<CaseDefinition> caseDefinitions;
    DefinitionTable<GiftDefinition> giftDefinitions;
    DefinitionTable<StickerDefinition> stickerDefinitions;
    DefinitionTable<StickerPackDefinition> stickerPackDefinitions;
    // All of them; the tables hold them.
    std::unordered_map<int32_t, InventoryItemDefinition*> knownDefinitions;
    std::map<CollectionId, Ref<CollectionDefinition>> collectionDefinitions;
    Ref<InventorySettings> settings;
    std::map<WeaponId, Ref<WeaponParameters>> weapons;
    // Missing ones as well.
    std::unordered_map<int32_t, Ref<Texture>> previewImages;
};

}  // namespace game
