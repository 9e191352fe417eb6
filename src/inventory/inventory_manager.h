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
    // A collection; missing when there is none.
    Ref<CollectionDefinition> GetCollectionDefinition(CollectionId id);
    void LoadCollectionDefinitions();
    const std::map<WeaponId, Ref<WeaponParameters>>& Weapons() const { return weapons; }

    // Whether the client knows the definition. A warning when it doesn't.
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
    // Whether it can be looked at from all sides.
    bool IsInspectable(int32_t id) const { return skinDefinitions.Has(id); }
    // Whether it counts kills.
    bool IsStatTrack(int32_t id) const;
    bool IsStatTrackSkin(InventoryItemId id) const { return IsStatTrack(int32_t(id)); }
    // The rarity; None for what is no skin.
    SkinValue GetSkinValue(DefinitionId id) const;

    // --- the player's items ---

    OrvexInventoryItems GetInventoryItems() const;
    OrvexInventoryItems GetSkinInventoryItems() const;
    OrvexInventoryItems GetBadgeInventoryItems() const;
    // An item of the player by its own number; null when they have none that the client knows.
    std::shared_ptr<OrvexInventoryItem> GetInventoryItem(int32_t id) const;
    bool HasInventoryItem(InventoryItemId id) const;
    // Whether the player has such an item, also one that the client doesn't know.
    bool HasAnyInventoryItem(InventoryItemId id) const;
    int GetNewItemsCount() const;

    // --- the back end's definitions ---

    // The back end's definition. OrvexInventoryException when there is none.
    std::shared_ptr<const BackEndDefinition> GetInventoryItemDefinition(DefinitionId id) const;
    // All definitions of the back end that the client knows.
    BackEndDefinitions GetInventoryItemDefinitions() const;
    BackEndDefinitions GetCaseItemDefinitions() const;
    // What a case or a box of the collection may hold, the commonest first. A case has only rare skins and
    // better ones, a box no knives. The filter takes the place of the question whether the client knows the
    // skin.
    BackEndDefinitions GetCaseSkinItemDefinitions(
        CollectionId collection, const std::function<bool(const BackEndDefinition&)>& filter = nullptr) const;
    BackEndDefinitions GetBoxSkinItemDefinitions(CollectionId collection) const;
    // Every skin of a collection, also those that count kills.
    BackEndDefinitions GetSkinItemDefinitionsByCollection(CollectionId collection) const;

    // --- exchanges: the task gives what the player got ---

    Exchange OpenCaseAsync(const OrvexInventoryItem& item);
    Exchange OpenGiftAsync(const OrvexInventoryItem& gift);
    // Buys everything of the collection for this much gold.
    Exchange BuyPackAsync(CollectionId collection, float price);
    // Exchanges ten items of one collection and rarity for a rarer one. Another count fails at once.
    Exchange Craft(const OrvexInventoryItems& items);
    Exchange DropOnBonus();
    Exchange DropInGame();
    Exchange DropInGamePro();
    Exchange DropOnGoodGame(int place);
    Exchange DropOnLevelUp();
    Task<> GetNewYear2018Gift();
    // Exchanges GoldExchangeAmount of gold for coins.
    Exchange ExchangeGold();
    // Exchanges whatever the back end knows by this code.
    Exchange ExecuteReceipt(const std::string& recipeCode);
    // Asks for the reward for a watched ad. The reward itself arrives as an event of the service.
    Task<> GiveAdReward();
    Task<OrvexInventoryItems> BuyInventoryItem(const BackEndDefinition& definition, int quantity);

    // --- money ---

    float GetCurrencyAmount(CurrencyType currency) const;
    float GetCoinsAmount() const { return GetCurrencyAmount(CurrencyType::Coins); }
    float GetGoldAmount() const { return GetCurrencyAmount(CurrencyType::Gold); }
    // Whether the player owes gold, and so can't use their items.
    bool IsInventoryBlocked() const;
    bool CanBuyForCoins(const BackEndDefinition& definition) const;
    bool CanBuyForGold(const BackEndDefinition& definition) const;
    // The currency of a price: coins if there is one in them, else gold; Exception when there is neither.
    CurrencyType GetBuyCurrencyId(const BackEndDefinition& definition) const;
    // The price in a currency. KeyNotFoundException without one.
    float GetBuyPrice(const BackEndDefinition& definition, CurrencyType currency, int quantity) const;
    bool IsEnoughFunds(const BackEndDefinition& definition, int quantity) const;

    // --- what is equipped, seen and counted ---

    // Puts an item on or takes it off. Others of its kind go off for it: the skins of the same weapon, or all
    // badges.
    Task<> SetEquippedFlags(const OrvexInventoryItem& item);
    Task<> SetEquippedFlagsFor(const OrvexInventoryItem& item, Team team) {
        return SetFlags(GetEquippedFlagsFor(item, team));
    }
    // The new flags of all items that SetEquippedFlagsFor would change.
    std::map<int32_t, int32_t> GetEquippedFlagsFor(const OrvexInventoryItem& item, Team team) const;
    // Puts a skin on, or takes it off, for each team that may have the weapon.
    Task<> SetEquippedFlagsForBoth(const OrvexInventoryItem& item);
    Task<> SetUnEquippedFlags(const OrvexInventoryItem& item);
    // Notes that the player has seen the item.
    void SetNewFlag(const OrvexInventoryItem& item);

    // The badge that others see; None if the player shows none.
    InventoryItemId GetMainBadgeId() const;
    const Ref<BadgeDefinition>& GetMainBadgeDefinition() const {
        return GetBadgeItemDefinition(GetMainBadgeId());
    }
    EquippedSkins GetEquippedSkins() const;

    // The kills with one weapon. The new count is sent with the service's next UpdateChangedProperties.
    int32_t GetStatTrackProperty(int32_t itemId) const;
    int32_t IncStatTrackProperty(int32_t itemId);

    // --- how items look ---

    // The item's name. "Unsupported" when the client doesn't know it, "Error" when the back end doesn't.
    std::string GetDisplayName(DefinitionId id) const;
    std::string GetDisplayName(const BackEndDefinition& definition) const { return definition.DisplayName; }
    // The item's name with a coloured mark on skins that count kills.
    std::string GetDisplayNameWithTags(const BackEndDefinition& definition) const;
    // The colour of the item's rarity; clear when the client doesn't know it.
    Colour GetItemColor(DefinitionId id) const;
    Colour GetItemColor(const BackEndDefinition& definition) const {
        return GetDefinitionColor(*GetItemDefinition(definition.Id));
    }
    Colour GetSkinValueColor(SkinValue value) const { return settings->GetColor(value); }
    Colour GetStatTrackColor() const { return settings->StatTrackColor(); }
    // The item's picture; missing when there is none.
    const Ref<Texture>& GetPreviewImage(DefinitionId id);
    const Ref<Texture>& GetPreviewImage(const BackEndDefinition& definition) {
        return GetPreviewImage(definition.Id);
    }
    // Makes a counter of kills. It is out of sight below the parent until it is put on a weapon.
    Ref<StatTrackController> CreateStatTrackController(const Ref<Object>& parent) const;

    void OnRemoved() override;

protected:
    void OnInit() override;
    virtual void OnCurrenciesUpdated() { CurrenciesUpdatedEvent(); }
    virtual void OnNewItemsCountUpdated() { NewItemsCountUpdatedEvent(); }
    virtual void OnInventoryItemsUpdated() { InventoryItemsUpdatedEvent(); }

private:
    static OrvexInventoryService& BackEnd();
    // Bots have no back end that would tell them of other players' skins: that is no failure.
    static void LogFailure(const std::exception& failure);
    void RequireInitialized() const;
    // Adds definitions to the known ones. Of two classes that have one number the first one counts.
    template <class T>
    void Remember(const DefinitionTable<T>& definitions) {
        for (const Ref<T>& definition : definitions.All()) {
            knownDefinitions.emplace(definition->NumId(), definition.Get());
        }
    }
    InventoryItemDefinition* Find(int32_t id) const;
    // The player's items that the client knows, and that fit.
    OrvexInventoryItems GetItems(const std::function<bool(const OrvexInventoryItem&)>& fits) const;
    // The definitions that fit, the commonest first.
    BackEndDefinitions GetDefinitionsByValue(const std::function<bool(const BackEndDefinition&)>& fits) const;
    // Gives one item for what the recipe of its kind yields.
    Exchange Open(const char* recipe, const OrvexInventoryItem& item);
    Task<> SetFlags(const std::map<int32_t, int32_t>& flags);
    Task<> MarkSeen(int32_t itemId, int32_t flags);
    // Whether two skins are for the same place: a hand can't hold both.
    bool ShareSlot(const BackEndDefinition& one, const BackEndDefinition& other) const;
    Colour GetDefinitionColor(const InventoryItemDefinition& definition) const;

    DefinitionTable<BadgeDefinition> badgeDefinitions;
    DefinitionTable<SkinDefinition> skinDefinitions;
    DefinitionTable<CaseDefinition> caseDefinitions;
    DefinitionTable<GiftDefinition> giftDefinitions;
    DefinitionTable<StickerDefinition> stickerDefinitions;
    DefinitionTable<StickerPackDefinition> stickerPackDefinitions;
    // All definitions; the tables hold them.
    std::unordered_map<int32_t, InventoryItemDefinition*> knownDefinitions;
    std::map<CollectionId, Ref<CollectionDefinition>> collectionDefinitions;
    Ref<InventorySettings> settings;
    std::map<WeaponId, Ref<WeaponParameters>> weapons;
    // The pictures that were looked for, missing ones as well.
    std::unordered_map<int32_t, Ref<Texture>> previewImages;
};

}  // namespace game
