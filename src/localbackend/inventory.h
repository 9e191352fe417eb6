#pragma once

#include <map>
#include <random>
#include <string>
#include <vector>

#include "backend/schema/inventory_message.pb.h"
#include "localbackend/back_end.h"

namespace game {

struct Json;

// What clans and the marketplace are paid in.
constexpr int32_t gold = 102;

// Items, requests to sell them and changes each have a list of properties of their own, all in the same form.
template <class From, class To>
void CopyProperties(const From& from, To& to) {
    for (const auto& entry : from.properties()) {
        auto* const own = to.add_properties();
        own->set_key(entry.key());
        *own->mutable_value() = entry.value();
    }
}

// The properties as the database keeps them. Damaged ones are left out: they keep nobody from signing in.
schema::inventory::InventoryItemProperties ReadProperties(const std::string& stored);

// The players' items and money, by the definitions and recipes of items.jsonc. Every item that somebody gets
// is a new one with an id of its own.
class Inventory {
public:
    using Item = schema::inventory::InventoryItem;
    using Definition = schema::inventory::InventoryItemDefinition;

    // Adds the inventory's methods to the back end as well.
    Inventory(BackEnd& backEnd, const std::string& content);

    // The definition of an item; InventoryItemDefinitionNotFoundRpcException when there is none.
    const Definition& FindDefinition(int32_t id) const;
    // An item of a player; InventoryItemNotFoundRpcException unless it is theirs.
    Item Find(PlayerId owner, int32_t item);

    // Gives a player a new item, with the properties of one that somebody had before.
    Item Give(PlayerId player, int32_t definition, int32_t quantity = 1, const Item& like = {});
    // Takes a number of an item from a player; returns what is left. Throws NotEnoughItemsRpcException.
    Item Take(PlayerId player, int32_t item, int32_t quantity);
    // What every player begins with; nothing that they have then is marked as new. It is given when the
    // inventory is read for the first time, unless the player has money by then.
    void GiveStart(PlayerId player);
    bool CanPay(PlayerId player, int32_t currency, double amount);
    // Takes money from a player, to hundredths. NotEnoughFundsRpcException when they haven't that much.
    void Pay(PlayerId player, int32_t currency, double amount);
    void Earn(PlayerId player, int32_t currency, double amount);

private:
    using Amounts = std::map<int32_t, double>;

    struct Recipe {
        Amounts pays;
        // The recipe takes so many items, each of one of these definitions.
        std::vector<int32_t> takes;
        size_t count = 0;

        Amounts currencies;
        std::vector<int32_t> items;
        // The recipe also gives one of these items, as likely as its weight.
        std::vector<std::pair<int32_t, int>> one;

        // Seconds before the player can do it again.
        int64_t pause = 0;
        bool once = false;
    };

    // A row of the item table, without its id.
    using ItemRow = std::tuple<int32_t, int32_t, int32_t, int64_t, std::string>;
    static Item MakeItem(int32_t id, const ItemRow& row);

    void ReadDefinitions(const Json& file);
    void ReadRecipes(const Json& file);
    void MakeTables();

    schema::inventory::PlayerInventory ReadAll(PlayerId player);
    std::vector<Item> Buy(PlayerId player, int32_t definition, int32_t quantity, int32_t currency,
                          bool toManyItems);
    Item Sell(PlayerId player, int32_t item, int32_t quantity, int32_t currency);
    std::vector<Item> Transfer(PlayerId player, int32_t from, int32_t to, int32_t quantity);
    schema::inventory::ExchangeResult Exchange(PlayerId player, const std::string& code, const Amounts& pays,
                                               const std::vector<int32_t>& items);
    void CheckPause(PlayerId player, const std::string& code, const Recipe& recipe);
    void SetProperties(PlayerId player, const schema::inventory::InventoryItemProperties& changes);
    void GiveAdReward(PlayerId player, const std::string& condition);

    BackEnd& backEnd;
    Database& data;
    std::mt19937_64 random;
    std::vector<Definition> definitions;
    std::map<int32_t, size_t> places;
    std::map<std::string, Recipe> recipes;
    Recipe start;
};

}  // namespace game
