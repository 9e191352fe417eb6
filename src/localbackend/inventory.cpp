#include "localbackend/inventory.h"

#include "backend/rpc/remote/ads_remote_event_listener.h"
#include "backend/rpc/remote/ads_remote_service.h"
#include "backend/rpc/remote/inventory_remote_service.h"
#include "backend/rpc/rpc_error.h"
#include "engine/base/log.h"
#include "localbackend/content.h"
#include "localbackend/limits.h"

namespace game {

namespace {

using schema::currency::CurrencyAmount;
using schema::inventory::InventoryItemProperties;
using schema::inventory::InventoryItemPropertyDefinitions;

// A player gives up a sticker with this recipe, and sticks it on a weapon afterwards.
constexpr const char* stickRecipe = "DELETE_STICKER";
// The flag of an item that isn't new any more.
constexpr int32_t seen = 2;

// What players may change of their weapons: the count of kills, and the stickers.
constexpr const char* clientProperties[] = {"stattrack_value", "sticker1", "sticker2", "sticker3",
                                            "sticker4"};

// Skins have numbers from 10000 on.
bool IsSkin(int32_t definition) {
    return definition >= 10000;
}

std::map<int32_t, double> ReadAmounts(const Json* amounts) {
    std::map<int32_t, double> read;
    if (!amounts) return read;
    for (const Json& amount : amounts->items) read[std::stoi(amount.name)] = amount.number;
    return read;
}

std::vector<int32_t> ReadIds(const Json* ids) {
    std::vector<int32_t> read;
    if (!ids) return read;
    for (const Json& id : ids->items) read.push_back(int32_t(id.integer));
    return read;
}

void AddTo(google::protobuf::RepeatedPtrField<CurrencyAmount>& amounts, int32_t currency, double value) {
    CurrencyAmount& amount = *amounts.Add();
    amount.set_currencyid(currency);
    amount.set_value(float(value));
}

double PriceIn(const google::protobuf::RepeatedPtrField<CurrencyAmount>& prices, int32_t currency) {
    for (const CurrencyAmount& price : prices) {
        if (price.currencyid() == currency) return price.value();
    }
    throw WrongCurrencyRpcException();
}

void CheckQuantity(int32_t quantity) {
    if (quantity < 1 || quantity > maxQuantity) throw InvalidArgumentRpcException();
}

}  // namespace

InventoryItemProperties ReadProperties(const std::string& stored) {
    try {
        return schema::Decode<InventoryItemProperties>(stored);
    } catch (const FormatException&) {
        Log::Error("BackEnd", "The properties of an item are damaged");
        return {};
    }
}

Inventory::Inventory(BackEnd& backEnd, const std::string& content)
    : backEnd(backEnd), data(backEnd.Data()), random(std::random_device()()) {
    const Json file = ReadContent(content, "items.jsonc");
    ReadDefinitions(Member(file, "items"));
    ReadRecipes(file);
    MakeTables();

    using Remote = InventoryRemoteService;
    backEnd.ForPlayers(&Remote::GetInventoryItemDefinitions, [this](PlayerId) { return definitions; });
    backEnd.ForPlayers(&Remote::GetInventoryItemPropertyDefinitions, [this](PlayerId) {
        std::vector<InventoryItemPropertyDefinitions> all;
        for (const Definition& definition : definitions) {
            if (!IsSkin(definition.id())) continue;
            InventoryItemPropertyDefinitions& properties = all.emplace_back();
            properties.set_itemdefinitionid(definition.id());
            for (const char* name : clientProperties) {
                auto* const entry = properties.add_definitions();
                entry->set_key(name);
                entry->mutable_value()->set_name(name);
                entry->mutable_value()->set_propertytype(schema::inventory::INT);
                entry->mutable_value()->set_saveintrade(true);
                entry->mutable_value()->set_setbytype(schema::inventory::CLIENT);
            }
        }
        return all;
    });
    backEnd.ForPlayers(&Remote::GetPlayerInventory, [this](PlayerId player) { return ReadAll(player); });
    backEnd.ForPlayers(
        &Remote::BuyInventoryItem,
        [this](PlayerId player, int32_t definition, int32_t quantity, int32_t currency, bool toManyItems) {
            return Buy(player, definition, quantity, currency, toManyItems);
        });
    backEnd.ForPlayers(&Remote::SellInventoryItem,
                       [this](PlayerId player, int32_t item, int32_t quantity, int32_t currency) {
                           return Sell(player, item, quantity, currency);
                       });
    backEnd.ForPlayers(
        &Remote::ConsumeInventoryItem,
        [this](PlayerId player, int32_t item, int32_t quantity) { return Take(player, item, quantity); });
    backEnd.ForPlayers(&Remote::TransferInventoryItems,
                       [this](PlayerId player, int32_t from, int32_t to, int32_t quantity) {
                           return Transfer(player, from, to, quantity);
                       });
    backEnd.ForPlayers(&Remote::ExchangeInventoryItems, [this](PlayerId player, const std::string& code,
                                                               const std::vector<CurrencyAmount>& currencies,
                                                               const std::vector<int32_t>& items) {
        Amounts pays;
        for (const CurrencyAmount& amount : currencies) pays[amount.currencyid()] += amount.value();
        return Exchange(player, code, pays, items);
    });
    // Nothing in the protocol asks the other one whether they agree; players trade on the marketplace.
    backEnd.ForPlayers(&Remote::TradeInventoryItems, [](PlayerId, const auto&...) -> std::vector<Item> {
        throw UnconfirmedTransactionRpcException();
    });
    backEnd.ForPlayers(&Remote::SetInventoryItemFlags,
                       [this](PlayerId player, const schema::inventory::ItemFlags& flags) {
                           for (const auto& entry : flags.flags()) {
                               Find(player, entry.key());
                               data.Run("UPDATE item SET flags = ? WHERE id = ?", entry.value(), entry.key());
                           }
                       });
    backEnd.ForPlayers(&Remote::SetInventoryItemsProperties,
                       [this](PlayerId player, const std::vector<InventoryItemProperties>& all) {
                           for (const InventoryItemProperties& changes : all) SetProperties(player, changes);
                       });
    backEnd.ForPlayers(
        &AdsRemoteService::GiveAdReward,
        [this](PlayerId player, const std::string& condition) { GiveAdReward(player, condition); });
}

void Inventory::ReadDefinitions(const Json& items) {
    for (const Json& item : items.items) {
        Definition& definition = definitions.emplace_back();
        definition.set_id(int32_t(Member(item, "id").integer));
        definition.set_displayname(Member(item, "name").text);
        for (const Json& property : Member(item, "properties").items) {
            auto* const entry = definition.add_properties();
            entry->set_key(property.name);
            entry->set_value(property.text);
        }
        definition.set_canbetraded(item.Find("trade") != nullptr);
        for (const auto& [currency, price] : ReadAmounts(item.Find("buy")))
            AddTo(*definition.mutable_buyprice(), currency, price);
        for (const auto& [currency, price] : ReadAmounts(item.Find("sell")))
            AddTo(*definition.mutable_sellprice(), currency, price);
        places[definition.id()] = definitions.size() - 1;
    }
}

void Inventory::ReadRecipes(const Json& file) {
    const auto read = [](const Json& json) {
        Recipe recipe;
        recipe.pays = ReadAmounts(json.Find("pays"));
        recipe.takes = ReadIds(json.Find("takes"));
        recipe.count = json.Find("count")     ? size_t(json.Find("count")->integer)
                       : recipe.takes.empty() ? 0
                                              : 1;
        recipe.currencies = ReadAmounts(json.Find("currencies"));
        recipe.items = ReadIds(json.Find("items"));
        if (const Json* one = json.Find("one")) {
            for (const Json& chance : one->items)
                recipe.one.emplace_back(chance.items.at(0).integer, chance.items.at(1).integer);
        }
        recipe.pause = json.Find("pause") ? json.Find("pause")->integer : 0;
        recipe.once = json.Find("once") != nullptr;
        return recipe;
    };
    for (const Json& recipe : Member(file, "recipes").items) recipes[recipe.name] = read(recipe);
    start = read(Member(file, "start"));
}

void Inventory::MakeTables() {
    // What the game has today: clients can't sign in with requests for anything else.
    data.Run("CREATE TEMP TABLE known_definition (id INTEGER PRIMARY KEY)");
    for (const Definition& definition : definitions)
        data.Run("INSERT INTO known_definition VALUES (?)", definition.id());
    data.MakeTable(R"(CREATE TABLE IF NOT EXISTS wallet (
        player INTEGER NOT NULL REFERENCES player, currency INTEGER NOT NULL, amount REAL NOT NULL, PRIMARY KEY (player, currency)))");
    // The properties are a message, InventoryItemProperties.
    data.MakeTable(R"(CREATE TABLE IF NOT EXISTS item (
        id INTEGER PRIMARY KEY AUTOINCREMENT,
        player INTEGER NOT NULL REFERENCES player,
        definition INTEGER NOT NULL,
        quantity INTEGER NOT NULL,
        flags INTEGER NOT NULL DEFAULT 0,
        date INTEGER NOT NULL,
        properties BLOB NOT NULL))");
    data.Run("CREATE INDEX IF NOT EXISTS item_player ON item (player)");
    // Stickers that were given up and aren't on a weapon yet.
    data.MakeTable(R"(CREATE TABLE IF NOT EXISTS loose_sticker (
        id INTEGER PRIMARY KEY, player INTEGER NOT NULL REFERENCES player, definition INTEGER NOT NULL))");
    // When each player last used a recipe that has a cooldown, or that works only once.
    data.MakeTable(R"(CREATE TABLE IF NOT EXISTS recipe (
        player INTEGER NOT NULL REFERENCES player, code TEXT NOT NULL, date INTEGER NOT NULL, PRIMARY KEY (player, code)))");
}

const Inventory::Definition& Inventory::FindDefinition(int32_t id) const {
    const auto found = places.find(id);
    if (found == places.end()) throw InventoryItemDefinitionNotFoundRpcException();
    return definitions[found->second];
}

Inventory::Item Inventory::Find(PlayerId owner, int32_t id) {
    const auto row = data.Find<int32_t, int32_t, int32_t, int64_t, std::string>(
        "SELECT definition, quantity, flags, date, properties FROM item WHERE id = ? AND player = ?", id,
        owner);
    if (!row) throw InventoryItemNotFoundRpcException();
    return MakeItem(id, *row);
}

Inventory::Item Inventory::MakeItem(int32_t id, const ItemRow& row) {
    const auto& [definition, quantity, flags, date, properties] = row;
    Item item;
    item.set_id(id);
    item.set_itemdefinitionid(definition);
    item.set_quantity(quantity);
    item.set_flags(flags);
    item.set_date(date);
    CopyProperties(ReadProperties(properties), item);
    return item;
}

schema::inventory::PlayerInventory Inventory::ReadAll(PlayerId player) {
    if (!data.Find<int>("SELECT 1 FROM wallet WHERE player = ?", player)) GiveStart(player);
    schema::inventory::PlayerInventory all;
    for (const auto& [currency, amount] :
         data.All<int32_t, double>("SELECT currency, amount FROM wallet WHERE player = ?", player)) {
        AddTo(*all.mutable_currencies(), currency, amount);
    }
    for (const auto& [id, definition, quantity, flags, date, properties] :
         data.All<int32_t, int32_t, int32_t, int32_t, int64_t, std::string>(
             "SELECT id, definition, quantity, flags, date, properties FROM item WHERE player = ? ORDER BY "
             "id",
             player)) {
        *all.add_inventoryitems() = MakeItem(id, {definition, quantity, flags, date, properties});
    }
    return all;
}

void Inventory::GiveStart(PlayerId player) {
    for (const auto& [currency, amount] : start.currencies) Earn(player, currency, amount);
    for (const int32_t definition : start.items) Give(player, definition);
    data.Run("UPDATE item SET flags = ? WHERE player = ?", seen, player);
}

Inventory::Item Inventory::Give(PlayerId player, int32_t definition, int32_t quantity, const Item& like) {
    FindDefinition(definition);
    InventoryItemProperties properties;
    CopyProperties(like, properties);
    data.Run("INSERT INTO item (player, definition, quantity, date, properties) VALUES (?, ?, ?, ?, ?)",
             player, definition, quantity, BackEnd::Now(), Database::Blob{schema::Encode(properties)});
    return Find(player, int32_t(data.LastId()));
}

Inventory::Item Inventory::Take(PlayerId player, int32_t id, int32_t quantity) {
    Item item = Find(player, id);
    CheckQuantity(quantity);
    if (item.quantity() < quantity) throw NotEnoughItemsRpcException();
    item.set_quantity(item.quantity() - quantity);
    data.Run("UPDATE item SET quantity = ? WHERE id = ?", item.quantity(), id);
    data.Run("DELETE FROM item WHERE id = ? AND quantity = 0", id);
    return item;
}

bool Inventory::CanPay(PlayerId player, int32_t currency, double amount) {
    const auto money =
        data.Find<double>("SELECT amount FROM wallet WHERE player = ? AND currency = ?", player, currency);
    // Amounts come as floats.
    return amount >= 0 && amount <= money.value_or(0) + 0.001;
}

void Inventory::Pay(PlayerId player, int32_t currency, double amount) {
    if (!CanPay(player, currency, amount)) throw NotEnoughFundsRpcException();
    Earn(player, currency, -amount);
}

void Inventory::Earn(PlayerId player, int32_t currency, double amount) {
    data.Run(
        R"(INSERT INTO wallet VALUES (?1, ?2, round(?3, 2)) ON CONFLICT DO UPDATE SET amount = round(amount + ?3, 2))",
        player, currency, amount);
}

std::vector<Inventory::Item> Inventory::Buy(PlayerId player, int32_t definition, int32_t quantity,
                                            int32_t currency, bool toManyItems) {
    CheckQuantity(quantity);
    Pay(player, currency, PriceIn(FindDefinition(definition).buyprice(), currency) * quantity);
    if (!toManyItems) return {Give(player, definition, quantity)};
    std::vector<Item> items;
    for (int32_t i = 0; i < quantity; ++i) items.push_back(Give(player, definition));
    return items;
}

Inventory::Item Inventory::Sell(PlayerId player, int32_t id, int32_t quantity, int32_t currency) {
    Item left = Take(player, id, quantity);
    Earn(player, currency, PriceIn(FindDefinition(left.itemdefinitionid()).sellprice(), currency) * quantity);
    return left;
}

std::vector<Inventory::Item> Inventory::Transfer(PlayerId player, int32_t from, int32_t to,
                                                 int32_t quantity) {
    const int32_t definition = Find(player, from).itemdefinitionid();
    // Each weapon has stickers of its own.
    if (from == to || definition != Find(player, to).itemdefinitionid() || IsSkin(definition))
        throw InvalidArgumentRpcException();
    const Item left = Take(player, from, quantity);
    data.Run("UPDATE item SET quantity = quantity + ? WHERE id = ?", quantity, to);
    std::vector<Item> changed{Find(player, to)};
    if (left.quantity() > 0) changed.push_back(left);
    return changed;
}

schema::inventory::ExchangeResult Inventory::Exchange(PlayerId player, const std::string& code,
                                                      const Amounts& pays,
                                                      const std::vector<int32_t>& items) {
    const auto found = recipes.find(code);
    if (found == recipes.end()) throw ExchangeRecipeNotFoundRpcException();
    const Recipe& recipe = found->second;
    if (pays != recipe.pays) throw WrongRecipeComponentsRpcException();
    if (items.size() < recipe.count) throw NotEnoughRecipeComponentsRpcException();
    if (items.size() > recipe.count) throw TooManyRecipeComponentsRpcException();
    CheckPause(player, code, recipe);

    for (const auto& [currency, amount] : pays) Pay(player, currency, amount);
    for (const int32_t id : items) {
        // One that is named twice is gone by then.
        const Item item = Find(player, id);
        if (std::find(recipe.takes.begin(), recipe.takes.end(), item.itemdefinitionid()) ==
            recipe.takes.end()) {
            throw WrongRecipeComponentsRpcException();
        }
        // The player loses whole stacks here.
        Take(player, id, item.quantity());
        if (code == stickRecipe) {
            data.Run("INSERT INTO loose_sticker (player, definition) VALUES (?, ?)", player,
                     item.itemdefinitionid());
        }
    }

    schema::inventory::ExchangeResult result;
    for (const auto& [currency, amount] : recipe.currencies) {
        Earn(player, currency, amount);
        AddTo(*result.mutable_currencies(), currency, amount);
    }
    for (const int32_t definition : recipe.items) *result.add_inventoryitems() = Give(player, definition);
    if (!recipe.one.empty()) {
        std::vector<int> weights;
        for (const auto& [definition, weight] : recipe.one) weights.push_back(weight);
        const size_t drawn = std::discrete_distribution<size_t>(weights.begin(), weights.end())(random);
        *result.add_inventoryitems() = Give(player, recipe.one[drawn].first);
    }
    return result;
}

void Inventory::CheckPause(PlayerId player, const std::string& code, const Recipe& recipe) {
    if (!recipe.once && !recipe.pause) return;
    const int64_t now = BackEnd::Now();
    const auto last =
        data.Find<int64_t>("SELECT date FROM recipe WHERE player = ? AND code = ?", player, code);
    // A date to come is from before the clock was set back: nobody waits until it returns.
    const bool isTooSoon = last && now >= *last && now - *last < recipe.pause * 1000;
    if (isTooSoon || (last && recipe.once)) throw RecipeExecutionIntervalRpcException();
    data.Run("INSERT OR REPLACE INTO recipe VALUES (?, ?, ?)", player, code, now);
}

void Inventory::SetProperties(PlayerId player, const InventoryItemProperties& changes) {
    // Clients name every item that they have, the unchanged ones as well.
    if (changes.properties().empty()) return;
    const Item item = Find(player, changes.id());
    InventoryItemProperties properties;
    CopyProperties(item, properties);
    for (const auto& change : changes.properties()) {
        const bool isKnown = std::find(std::begin(clientProperties), std::end(clientProperties),
                                       change.key()) != std::end(clientProperties);
        if (!IsSkin(item.itemdefinitionid()) || !isKnown || change.value().type() != schema::inventory::INT) {
            throw InvalidArgumentRpcException();
        }
        auto& all = *properties.mutable_properties();
        const auto same = std::find_if(all.begin(), all.end(),
                                       [&](const auto& entry) { return entry.key() == change.key(); });
        const int32_t value = change.value().intvalue();
        const int32_t was = same == all.end() ? 0 : same->value().intvalue();
        // One that they haven't given up stays off; what else they have changed counts all the same.
        if (change.key().starts_with("sticker") && value != 0 && value != was &&
            data.Run(
                "DELETE FROM loose_sticker WHERE id = (SELECT id FROM loose_sticker WHERE player = ? AND "
                "definition = ?)",
                player, value) == 0) {
            continue;
        }
        auto& own = same == all.end() ? *all.Add() : *same;
        own.set_key(change.key());
        // Nothing else that came with it: whoever sees the item gets it.
        own.mutable_value()->set_intvalue(value);
    }
    data.Run("UPDATE item SET properties = ? WHERE id = ?", Database::Blob{schema::Encode(properties)},
             changes.id());
}

void Inventory::GiveAdReward(PlayerId player, const std::string& condition) {
    if (condition != "PRIZE") throw AdRewardInvalidRecipeRpcException();
    const schema::inventory::ExchangeResult reward = Exchange(player, condition, {}, {});
    backEnd.Push(player, &AdsRemoteEventListener::OnAdRewarded,
                 {reward.currencies().begin(), reward.currencies().end()},
                 {reward.inventoryitems().begin(), reward.inventoryitems().end()}, {}, {});
}

}  // namespace game
