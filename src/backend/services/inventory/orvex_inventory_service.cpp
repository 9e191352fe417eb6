/*
 * Keeps the signed-in player's items, currencies and definitions, and makes the calls that change
 * them. Load fetches everything and swaps it in; PostLoad then drops pending changes that belong
 * to another player. The operations run as tasks of OrvexPlayerApi: they call the back end first,
 * then collect what follows in an InventoryOps, whose Apply comes back to ApplyOperations to
 * change the data and raise the events. The mutex guards the maps and the definitions, while
 * currencies, item quantities, flags and properties have their own protection.
 */
#include "backend/services/inventory/orvex_inventory_service.h"

#include "backend/rpc/call_together.h"
#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/remote/ads_remote_event_listener.h"
#include "backend/rpc/remote/ads_remote_service.h"
#include "backend/rpc/remote/inventory_remote_service.h"
#include "backend/services/inventory/inventory_mapper.h"
#include "backend/services/player/orvex_player_service.h"

namespace game {

namespace {

// A missing price throws, as a price of 0 would make the deal look free.
float PriceIn(const std::map<int32_t, float>& prices, int32_t currencyId) {
    const auto price = prices.find(currencyId);
    if (price == prices.end()) {
        throw KeyNotFoundException("No price in currency " + std::to_string(currencyId));
    }
    return price->second;
}

// What the service keeps by id.
template <class Map, class Key, class Value>
void AddOnce(Map& map, const Key& id, Value value) {
    // The entry that came first stays in the map when this throws. The id has to be a number for
    // std::to_string.
    if (!map.emplace(id, std::move(value)).second) {
        throw DuplicateKeyException("The id " + std::to_string(id) + " comes twice");
    }
}

}  // namespace

OrvexInventoryService::OrvexInventoryService(RpcClient& client)
    : client(client),
      remote(std::make_unique<InventoryRemoteService>(&client)),
      ads(std::make_unique<AdsRemoteService>(&client)),
      listener(std::make_shared<AdsRemoteEventListener>()) {
    using schema::currency::CurrencyAmount;
    using schema::inventory::InventoryItem;
    // Holds a bare this, so the listener must not be called once the service is gone. UnbindEvents
    // takes it off the client.
    listener->OnAdRewarded = [this](const std::vector<CurrencyAmount>& currencies,
                                    const std::vector<InventoryItem>& items,
                                    const std::vector<InventoryItem>& exchangeItems,
                                    const std::vector<CurrencyAmount>& exchangeCurrencies) {
        const InventoryItemMapper mapper(Definitions());
        AdRewardedEventArgs reward;
        reward.Items = mapper.ToOriginalList(items);
        reward.ExchangeItems = mapper.ToOriginalList(exchangeItems);
        InventoryOps ops = CreateInventoryOps();
        for (const auto& item : reward.Items) ops.Add(item);
        for (const auto& item : reward.ExchangeItems) ops.Add(item);
        // Each amount goes two ways: into the operations for the inventory and into the sums for
        // the event. A currency may come twice here, 5 and 3 add up to 8, whereas
        // CurrencyAmountsMapper would throw.
        const auto addAll = [&](const std::vector<CurrencyAmount>& amounts, OrvexCurrencyAmounts& sums) {
            for (const CurrencyAmount& amount : amounts) {
                ops.AddAmount(amount.currencyid(), amount.value());
                sums.AddAmount(amount.currencyid(), amount.value());
            }
        };
        addAll(currencies, reward.Currencies);
        addAll(exchangeCurrencies, reward.ExchangeCurrencies);
        // Applied before the event, so its handlers find the reward in the inventory already. When
        // it throws, there is no AdRewardedEvent.
        ops.Apply();
        AdRewardedEvent.Invoke(reward);
    };
}

OrvexInventoryService::~OrvexInventoryService() = default;

void OrvexInventoryService::Load() {
    // Set before the calls go out, as UpdateChangedProperties must not confirm changes that the
    // items fetched here may not contain.
    isLoading = true;
    // All three answers are converted into local data first. If a call or a conversion throws, the
    // items, definitions and currencies of before stay in place.
    const auto [definitionProtos, inventory, propertyProtos] =
        CallTogether(remote->GetInventoryItemDefinitions, remote->GetPlayerInventory,
                     remote->GetInventoryItemPropertyDefinitions);

    auto newDefinitions = std::make_shared<OrvexInventoryItemDefinitions>();
    for (const auto& proto : definitionProtos) {
        AddOnce(*newDefinitions, proto.id(), InventoryItemDefinitionMapper().ToOriginal(proto));
    }

    // Takes the new definitions directly, because Definitions() still gives the old ones at this
    // point.
    const InventoryItemMapper mapper(newDefinitions);
    std::map<int32_t, std::shared_ptr<OrvexInventoryItem>> newItems;
    for (const auto& proto : inventory.inventoryitems()) {
        AddOnce(newItems, proto.id(), mapper.ToOriginal(proto));
    }
    const OrvexCurrencyAmounts newCurrencies = CurrencyAmountsMapper::ToOriginal(inventory.currencies());

    std::map<int32_t, std::shared_ptr<const OrvexInventoryItemPropertyDefinitions>> newPropertyDefinitions;
    for (const auto& proto : propertyProtos) {
        auto known = std::make_shared<OrvexInventoryItemPropertyDefinitions>();
        known->DefinitionId = proto.itemdefinitionid();
        for (const auto& entry : proto.definitions()) {
            // A type or setter that isn't known here throws and so fails the whole load.
            known->Definitions[entry.key()] = *ItemPropertyDefinitionMapper().ToOriginal(entry.value());
        }
        newPropertyDefinitions[known->DefinitionId] = known;
    }

    // Held only for the takeover, not during the calls and conversions. Whoever takes the mutex
    // sees the items, definitions and property definitions either all old or all new.
    const Lock lock(mutex);
    // A match may go on while a session begins: its counters count on.
    for (const auto& [id, item] : newItems) {
        const auto old = items.find(id);
        if (old == items.end()) continue;
        // Only pending changes are carried over; the known values come from the answer. If the
        // back end sends 3 kills and 5 are pending, the new item reads 5 and still has them to
        // send.
        for (const auto& [name, value] : old->second->ItemProperties->ChangedProperties()) {
            item->ItemProperties->Change(name, value);
        }
    }
    // The old items end up in newItems, which was declared before the lock and is therefore
    // destroyed after the mutex is released. The same goes for the property definitions.
    items.swap(newItems);
    definitions = newDefinitions;
    propertyDefinitions.swap(newPropertyDefinitions);
    currencies = newCurrencies;
    isLoading = false;
}

void OrvexInventoryService::PostLoad() {
    // Needs the signed-in player, so the player service must have them by now. Load can't tell
    // whose pending changes it carries over; that is settled here, which is why this has to follow
    // it.
    const std::string signedIn = OrvexPlayerService::Instance()->Player.Get()->Id;
    const Lock lock(mutex);
    // The same player again: their pending changes stay for the next UpdateChangedProperties.
    if (signedIn == playerId) return;
    // Ids of items are only unique for one player: what was pending was somebody else's.
    for (const auto& [id, item] : items) item->ItemProperties->ForgetChanges();
    playerId = signedIn;
}

void OrvexInventoryService::BindEvents() {
    client.AddEventListener(listener);
}
void OrvexInventoryService::UnbindEvents() {
    client.RemoveEventListener(listener);
}

OrvexInventoryItems OrvexInventoryService::GetInventoryItems() const {
    const Lock lock(mutex);
    OrvexInventoryItems all;
    all.reserve(items.size());
    // In ascending order of the ids. The list is a copy but the items are shared, so later changes
    // of their quantity, flags and properties show in it.
    for (const auto& [id, item] : items) all.push_back(item);
    return all;
}

// Null when there is none. The pointer keeps the item alive even after it has left the inventory.
std::shared_ptr<OrvexInventoryItem> OrvexInventoryService::FindItem(int32_t id) const {
    const Lock lock(mutex);
    const auto found = items.find(id);
    return found == items.end() ? nullptr : found->second;
}

bool OrvexInventoryService::IsInventoryItemExists(int32_t id) const {
    return FindItem(id) != nullptr;
}

std::shared_ptr<OrvexInventoryItem> OrvexInventoryService::GetInventoryItem(int32_t id) const {
    if (std::shared_ptr<OrvexInventoryItem> item = FindItem(id)) return item;
    throw OrvexInventoryException("InventoryItem with id " + std::to_string(id) + " not found");
}

// Locks only to copy the pointer. The map behind it can be read without the lock, since Load puts
// a new one in its place and doesn't change the old one.
std::shared_ptr<const OrvexInventoryItemDefinitions> OrvexInventoryService::Definitions() const {
    const Lock lock(mutex);
    return definitions;
}

std::vector<std::shared_ptr<const OrvexInventoryItemDefinition>>
OrvexInventoryService::GetInventoryItemDefinitions() const {
    // Kept here: a new sign-in may bring others meanwhile.
    const std::shared_ptr<const OrvexInventoryItemDefinitions> known = Definitions();
    std::vector<std::shared_ptr<const OrvexInventoryItemDefinition>> all;
    all.reserve(known->size());
    for (const auto& [id, definition] : *known) all.push_back(definition);
    return all;
}

std::shared_ptr<const OrvexInventoryItemDefinition> OrvexInventoryService::GetInventoryItemDefinition(
    int32_t id) const {
    const std::shared_ptr<const OrvexInventoryItemDefinitions> known = Definitions();
    const auto found = known->find(id);
    if (found == known->end()) {
        throw OrvexInventoryException("Definition with id " + std::to_string(id) + " not found");
    }
    return found->second;
}

float OrvexInventoryService::GetCurrencyAmount(int32_t id) const {
    try {
        // Without the service's mutex, as the amounts lock themselves. Only the type of the
        // exception is changed, so callers see OrvexInventoryException as for items and
        // definitions.
        return currencies.GetAmount(id);
    } catch (const KeyNotFoundException&) {
        throw OrvexInventoryException("Currency with id " + std::to_string(id) + " not found");
    }
}

std::shared_ptr<const OrvexInventoryItemPropertyDefinitions>
OrvexInventoryService::GetInventoryItemPropertyDefinitions(int32_t definitionId) const {
    const Lock lock(mutex);
    const auto found = propertyDefinitions.find(definitionId);
    // Null for a definition without any, unlike the lookups of items and definitions, which throw.
    return found == propertyDefinitions.end() ? nullptr : found->second;
}

void OrvexInventoryService::SetInventoryItemProperty(int32_t itemId, const std::string& propertyName,
                                                     OrvexInventoryItemProperty value) {
    // Held until the change is made. Otherwise Load could swap the items between the lookup and
    // the change, which would then go to an object that is no longer in the inventory.
    const Lock lock(mutex);
    const auto item = items.find(itemId);
    if (item == items.end()) {
        throw OrvexInventoryException("Item with id " + std::to_string(itemId) + " not found!");
    }
    item->second->ItemProperties->Change(propertyName, std::move(value));
}

Task<> OrvexInventoryService::UpdateChangedProperties() {
    return OrvexPlayerApi::Instance().Async([this] {
        std::vector<schema::inventory::InventoryItemProperties> all;
        std::map<int32_t, OrvexInventoryItemProperties::Map> sent;
        for (const std::shared_ptr<OrvexInventoryItem>& item : GetInventoryItems()) {
            // Each item gets a message, also one without changes; only items with changes are
            // remembered in sent.
            schema::inventory::InventoryItemProperties& properties = all.emplace_back();
            properties.set_id(item->Id);
            // One copy serves for sending and for confirming. Reading the changes again after the
            // call would confirm some that were made meanwhile and never sent.
            OrvexInventoryItemProperties::Map changes = item->ItemProperties->ChangedProperties();
            for (const auto& [name, value] : changes) {
                auto* entry = properties.add_properties();
                entry->set_key(name);
                *entry->mutable_value() = ItemPropertyMapper::ToProto(value);
            }
            if (!changes.empty()) sent.emplace(item->Id, std::move(changes));
        }
        // When this throws, nothing is confirmed and all changes stay pending for the next call.
        remote->SetInventoryItemsProperties(all);
        // The items that a session is about to show may have been read before: the changes still have to
        // count.
        if (isLoading) return;
        for (const auto& [id, changes] : sent) {
            // The item may be gone, or be another object since the last load.
            if (const auto item = FindItem(id)) item->ItemProperties->Confirm(changes);
        }
    });
}

Task<std::shared_ptr<OrvexInventoryItem>> OrvexInventoryService::ConsumeInventoryItems(
    int32_t inventoryItemId, int32_t quantity) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        const InventoryItemMapper mapper(Definitions());
        const auto item = mapper.ToOriginal(remote->ConsumeInventoryItem(inventoryItemId, quantity));
        InventoryOps ops = CreateInventoryOps();
        // The answer is a new object with the same item's new state, so the old one has to go
        // before it can be added.
        ops.Remove(inventoryItemId);
        // Of 5 items with 2 consumed, an answer with 3 takes the old one's place. An answer with 0
        // leaves the item removed, though the caller still gets it.
        if (item->Quantity != 0) ops.Add(item);
        ops.Apply();
        return item;
    });
}

Task<> OrvexInventoryService::TransferInventoryItems(int32_t fromItemId, int32_t toItemId, int32_t quantity) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        const InventoryItemMapper mapper(Definitions());
        const auto changed =
            mapper.ToOriginalList(remote->TransferInventoryItems(fromItemId, toItemId, quantity));
        InventoryOps ops = CreateInventoryOps();
        // The source may be missing from the answer, and then it is gone. If it is among the
        // changed items, Set puts it back with its new state.
        ops.Remove(fromItemId);
        for (const auto& item : changed) ops.Set(item);
        ops.Apply();
    });
}

Task<OrvexInventoryItems> OrvexInventoryService::BuyInventoryItems(int32_t definitionId, int32_t quantity,
                                                                   int32_t currencyId, bool toManyItems) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        const InventoryItemMapper mapper(Definitions());
        const auto bought =
            mapper.ToOriginalList(remote->BuyInventoryItem(definitionId, quantity, currencyId, toManyItems));
        const float price = PriceIn(GetInventoryItemDefinition(definitionId)->BuyPrice, currencyId);
        InventoryOps ops = CreateInventoryOps();
        // The definition has the price of one: 4 items at 2.5 take 10 from the currency. The price
        // isn't part of the answer, so it is worked out here.
        ops.RemoveAmount(currencyId, price * float(quantity));
        for (const auto& item : bought) ops.Add(item);
        ops.Apply();
        return bought;
    });
}

Task<std::shared_ptr<OrvexInventoryItem>> OrvexInventoryService::SellInventoryItems(int32_t inventoryItemId,
                                                                                    int32_t quantity,
                                                                                    int32_t currencyId) {
    return OrvexPlayerApi::Instance().Async([=, this] {
        const InventoryItemMapper mapper(Definitions());
        const auto left = mapper.ToOriginal(remote->SellInventoryItem(inventoryItemId, quantity, currencyId));
        {
            // The sale stands, even when its price isn't known here.
            const Lock lock(mutex);
            // This block ends before Apply because ApplyOperations takes the mutex itself.
            items.erase(inventoryItemId);
            if (left->Quantity != 0) items[inventoryItemId] = left;
        }
        InventoryOps ops = CreateInventoryOps();
        // The map is up to date already. Going through the operations again raises the event for
        // the items, and the removal keeps Add from throwing for the id that was just put in.
        ops.Remove(inventoryItemId);
        if (left->Quantity != 0) ops.Add(left);
        if (!left->Definition) throw OrvexInventoryException("The sold item has no definition");
        // Throws when the item has no price in this currency. Then Apply isn't reached: the
        // amounts stay as they were and no event is raised, but the items above are already
        // changed.
        ops.AddAmount(currencyId, PriceIn(left->Definition->SellPrice, currencyId) * float(quantity));
        ops.Apply();
        return left;
    });
}

Task<std::shared_ptr<const OrvexInventoryResult>> OrvexInventoryService::ExchangeInventoryItems(
    const std::string& recipeCode, const OrvexCurrencyAmounts& currencies,
    const std::vector<int32_t>& inventoryItemIds) {
    return OrvexPlayerApi::Instance().Async([=, this]() -> std::shared_ptr<const OrvexInventoryResult> {
        // Answers with what the exchange gave, not with what it cost; the cost is taken from the
        // arguments below.
        const schema::inventory::ExchangeResult proto = remote->ExchangeInventoryItems(
            recipeCode, CurrencyAmountsMapper::ToProto(currencies), inventoryItemIds);
        const auto result = std::make_shared<OrvexInventoryResult>(
            OrvexInventoryResult{CurrencyAmountsMapper::ToOriginal(proto.currencies()),
                                 InventoryItemMapper(Definitions()).ToOriginalList(proto.inventoryitems())});
        InventoryOps ops = CreateInventoryOps();
        // The parameter, copied into the task, and not the service's member of the same name.
        // Paying 10 of a currency and getting 4 of it back leaves 6 less.
        for (const auto& [id, amount] : currencies.Amounts()) ops.RemoveAmount(id, amount);
        // What was handed in goes before the new items are added, so an item that comes back under
        // the same id doesn't count as a duplicate.
        for (const int32_t id : inventoryItemIds) ops.Remove(id);
        for (const auto& [id, amount] : result->Currencies.Amounts()) ops.AddAmount(id, amount);
        for (const auto& item : result->InventoryItems) ops.Add(item);
        ops.Apply();
        return result;
    });
}

Task<> OrvexInventoryService::SetInventoryItemsFlags(const std::map<int32_t, int32_t>& itemFlags) {
    return OrvexPlayerApi::Instance().Async([this, itemFlags] {
        schema::inventory::ItemFlags proto;
        for (const auto& [id, flags] : itemFlags) {
            auto* entry = proto.add_flags();
            entry->set_key(id);
            entry->set_value(flags);
            // An id that isn't in the inventory throws here, and the back end gets no call.
            GetInventoryItem(id)->Flags = flags;
        }
        remote->SetInventoryItemFlags(proto);
    });
}

// Changes nothing in the inventory itself; rewards are added in OnAdRewarded, when the back end
// reports them.
Task<> OrvexInventoryService::GiveAdReward(const std::string& conditions) {
    return OrvexPlayerApi::Instance().Async([this, conditions] { ads->GiveAdReward(conditions); });
}

void OrvexInventoryService::ApplyOperations(const std::vector<Operation>& operations) {
    bool currenciesChanged = false;
    bool itemsChanged = false;
    {
        // One lock for the whole list, so other threads that take the mutex see the items before
        // all of the changes or after them. The operations run in their order, which Set relies on
        // for its removal and addition.
        const Lock lock(mutex);
        for (const Operation& operation : operations) {
            if (const auto* amount = std::get_if<CurrencyAmountOperation>(&operation)) {
                currencies.AddAmount(amount->CurrencyId, amount->Amount);
                currenciesChanged = true;
            } else if (const auto* add = std::get_if<InventoryItemAddOperation>(&operation)) {
                AddOnce(items, add->Item->Id, add->Item);
                itemsChanged = true;
            } else if (const auto* remove = std::get_if<InventoryItemRemoveOperation>(&operation)) {
                items.erase(remove->InventoryItemId);
                // Set even if there was no such item, so a removal always leads to the event.
                itemsChanged = true;
            } else if (const auto* consume = std::get_if<InventoryItemConsumeOperation>(&operation)) {
                const auto found = items.find(consume->InventoryItemId);
                // Consuming from an absent item is skipped and doesn't count as a change.
                if (found == items.end()) continue;
                // The atomic subtraction gives the new quantity. 5 less 2 leaves 3 and the item
                // stays; 2 less 2, or less 3, is below 1 and removes it. Whoever holds the item
                // sees the new quantity as well.
                if ((found->second->Quantity -= consume->Quantity) < 1) items.erase(found);
                itemsChanged = true;
            }
        }
    }
    // Raised after the lock is released, so handlers can call the getters that take the mutex.
    // Currencies come first, and by then the items have changed too.
    if (currenciesChanged) CurrenciesUpdatedEvent.Invoke();
    if (itemsChanged) InventoryItemsUpdatedEvent.Invoke();
}

}  // namespace game
