/*
 * Checks the inventory service against a scripted back end, without a connection. The fixture
 * registers the answers that loading needs, listens to the update events and signs in; a test then
 * replaces single answers, runs an operation and compares what is owned and which events were
 * heard. Answers that capture the fixture read its fields when they are called, so a test changes
 * the player or the inventory first and signs in again. Reading the heard events also empties the
 * list, so each check covers what happened since the one before.
 */
#include "backend/services/inventory/orvex_inventory_service.h"

#include "backend/rpc/connection_error.h"
#include "backend/rpc/remote/ads_remote_event_listener.h"
#include "backend/rpc/remote/ads_remote_service.h"
#include "backend/rpc/remote/inventory_remote_service.h"
#include "backend/rpc/remote/player_remote_service.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/inventory/inventory_mapper.h"
#include "backend/services/player/orvex_avatar_service.h"
#include "backend/services/player/orvex_player_service.h"

namespace game {
namespace {

using schema::currency::CurrencyAmount;
using schema::inventory::InventoryItem;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::UnorderedElementsAre;

constexpr int Coins = 101, Gold = 102;
constexpr int Skin = 30, Case = 301;

// By default one piece of a skin, without flags or properties, so whatever a test sees of those
// comes from the service and not from the back end.
InventoryItem Item(int id, int quantity = 1, int definitionId = Skin) {
    InventoryItem item;
    item.set_id(id);
    item.set_itemdefinitionid(definitionId);
    item.set_quantity(quantity);
    return item;
}

CurrencyAmount Amount(int currencyId, float value) {
    CurrencyAmount amount;
    amount.set_currencyid(currencyId);
    amount.set_value(value);
    return amount;
}

// An inventory of items 1 (five pieces), 2 and 3 and of 100 coins. A skin costs 10 coins and sells for 4.
class InventoryServiceTest : public ServiceTest {
protected:
    InventoryServiceTest() {
        Add<OrvexAvatarService>(testing::TempDir());
        Add<OrvexPlayerService>();
        inventory = Add<OrvexInventoryService>();
        // The id is read at the time of the call, so that a test can sign in as another player.
        backEnd.Answer(&PlayerRemoteService::GetCurrentPlayer, [this] {
            schema::player::Player me;
            me.set_id(playerId);
            return me;
        });
        backEnd.Answer(&InventoryRemoteService::GetInventoryItemDefinitions, [] {
            std::vector<schema::inventory::InventoryItemDefinition> definitions(2);
            definitions[0].set_id(Skin);
            *definitions[0].add_buyprice() = Amount(Coins, 10);
            *definitions[0].add_sellprice() = Amount(Coins, 4);
            // The case has no prices, which the failing purchase below relies on.
            definitions[1].set_id(Case);
            return definitions;
        });
        backEnd.Answer(&InventoryRemoteService::GetInventoryItemPropertyDefinitions, [] {
            std::vector<schema::inventory::InventoryItemPropertyDefinitions> definitions(1);
            definitions[0].set_itemdefinitionid(Skin);
            auto* entry = definitions[0].add_definitions();
            entry->set_key("stattrack_value");
            entry->mutable_value()->set_propertytype(schema::inventory::INT);
            return definitions;
        });
        *owned.add_inventoryitems() = Item(1, 5);
        *owned.add_inventoryitems() = Item(2);
        *owned.add_inventoryitems() = Item(3, 1, 9999);
        *owned.add_currencies() = Amount(Coins, 100);
        // Returns the current state of the field, so edits made by a test show up at the next
        // load.
        backEnd.Answer(&InventoryRemoteService::GetPlayerInventory, [this] { return owned; });
        // The listeners are there before the first sign-in, so an event raised while loading would
        // be noticed too.
        inventory->InventoryItemsUpdatedEvent.AddListener([this] { heard.push_back("items"); });
        inventory->CurrenciesUpdatedEvent.AddListener([this] { heard.push_back("currencies"); });
        SignIn();
    }

    // All services load before the first PostLoad runs, and events are bound last. The calls made
    // on the way are dropped, so that a test sees just its own.
    void SignIn() {
        for (const Ref<Service>& service : OrvexPlayerApi::Instance().Services()) service->Load();
        for (const Ref<Service>& service : OrvexPlayerApi::Instance().Services()) service->PostLoad();
        inventory->BindEvents();
        backEnd.TakeCalls();
    }
    // Unbinds first, so that no pushed event reaches an inventory that is being unloaded. The
    // service object itself lives on, and with it the pending changes.
    void SignOut() {
        inventory->UnbindEvents();
        inventory->Unload();
    }

    // "id*quantity" of each.
    std::string Owned() const {
        std::string text;
        for (const auto& item : inventory->GetInventoryItems()) {
            text += std::to_string(item->Id) + "*" + std::to_string(item->Quantity) + " ";
        }
        // The coins come last, cut to a whole number: the initial inventory reads "1*5 2*1 3*1
        // 100". Other currencies don't appear, and the lookup throws if there is no entry for
        // coins.
        return text + std::to_string(int(inventory->GetCurrencyAmount(Coins)));
    }

    std::string playerId = "me";
    schema::inventory::PlayerInventory owned;
    Ref<OrvexInventoryService> inventory;
};

TEST_F(InventoryServiceTest, LoadsWhatThePlayerOwns) {
    EXPECT_EQ(Owned(), "1*5 2*1 3*1 100");
    EXPECT_EQ(inventory->GetInventoryItem(1)->Definition, inventory->GetInventoryItemDefinition(Skin));
    // Item 3 names definition 9999, which the back end doesn't list. It is loaded all the same,
    // with a null definition that callers have to expect.
    EXPECT_EQ(inventory->GetInventoryItem(3)->Definition, nullptr);
    EXPECT_EQ(inventory->GetInventoryItemPropertyDefinitions(Skin)->Definitions.at("stattrack_value").Type,
              OrvexItemPropertyDefinitionType::Integer);
    EXPECT_THAT(Heard(), IsEmpty());

    // Gives an empty text when the lookup doesn't throw, so that the comparison fails; an
    // exception of another type ends the test.
    const auto message = [](const std::function<void()>& lookup) {
        try {
            lookup();
        } catch (const OrvexInventoryException& error) {
            return error.Message();
        }
        return std::string();
    };
    EXPECT_EQ(message([&] { inventory->GetInventoryItem(7); }), "InventoryItem with id 7 not found");
    EXPECT_EQ(message([&] { inventory->GetInventoryItemDefinition(7); }), "Definition with id 7 not found");
    EXPECT_EQ(message([&] { inventory->GetCurrencyAmount(7); }), "Currency with id 7 not found");
    // Setting a property has a message of its own, which differs from that of GetInventoryItem.
    EXPECT_EQ(message([&] { inventory->SetInventoryItemProperty(7, "a", 1); }), "Item with id 7 not found!");

    // A failed load leaves the inventory as it was.
    *owned.add_inventoryitems() = Item(4);
    *owned.add_inventoryitems() = Item(4);
    // Two items with id 4 can't both be stored. Not even the first of them may show up afterwards,
    // so the new items must be complete before they replace the old ones.
    EXPECT_THROW(inventory->Load(), DuplicateKeyException);
    EXPECT_EQ(Owned(), "1*5 2*1 3*1 100");
}

TEST_F(InventoryServiceTest, OperationsBringTheInventoryUpToDate) {
    // The answer always counts from five pieces, whatever was consumed before: 5 - 2 leaves 3, and
    // the later call for 5 leaves 0. The service has to take over the quantity it is told.
    backEnd.Answer(&InventoryRemoteService::ConsumeInventoryItem,
                   [](int id, int quantity) { return Item(id, 5 - quantity); });
    EXPECT_EQ(inventory->ConsumeInventoryItems(1, 2).Result()->Quantity, 3);
    EXPECT_EQ(Owned(), "1*3 2*1 3*1 100");
    // The caller still gets the item with quantity 0, while the inventory no longer lists it.
    EXPECT_EQ(inventory->ConsumeInventoryItems(1, 5).Result()->Quantity, 0);
    EXPECT_EQ(Owned(), "2*1 3*1 100");
    EXPECT_THAT(Heard(), ElementsAre("items", "items"));

    backEnd.Answer(&InventoryRemoteService::BuyInventoryItem, [](int definitionId, int quantity, int, bool) {
        return std::vector{Item(10, quantity, definitionId)};
    });
    // The answer holds no currencies, so the service works out the price from the definition: 2
    // skins at 10 coins take 100 down to 80.
    EXPECT_EQ(inventory->BuyInventoryItems(Skin, 2, Coins, false).Result().size(), 1u);
    EXPECT_EQ(Owned(), "2*1 3*1 10*2 80");
    EXPECT_THAT(Heard(), ElementsAre("currencies", "items"));
    // A case has no buy price in coins. The purchase fails, and neither the item nor the currency
    // changes.
    EXPECT_THROW(inventory->BuyInventoryItems(Case, 1, Coins, true).Result(), KeyNotFoundException);
    EXPECT_EQ(Owned(), "2*1 3*1 10*2 80");

    backEnd.Answer(&InventoryRemoteService::TransferInventoryItems,
                   [](int, int to, int) { return std::vector{Item(to, 2)}; });
    // The answer names item 2 alone, and item 10 is gone afterwards although one of its two pieces
    // was to be moved. Subtracting the quantity here would have left "10*1".
    inventory->TransferInventoryItems(10, 2, 1).Wait();
    EXPECT_EQ(Owned(), "2*2 3*1 80");

    // The last piece that is sold takes the item with it.
    backEnd.Answer(&InventoryRemoteService::SellInventoryItem,
                   [](int id, int quantity, int) { return Item(id, 2 - quantity); });
    // One skin sells for 4 coins, so 80 becomes 84.
    inventory->SellInventoryItems(2, 1, Coins).Wait();
    EXPECT_EQ(Owned(), "2*1 3*1 84");
    // The proceeds follow from the quantity asked for: 2 times 4 coins turn 84 into 92, although
    // the inventory showed a single piece. The answer of 2 - 2 pieces removes the item.
    EXPECT_EQ(inventory->SellInventoryItems(2, 2, Coins).Result()->Quantity, 0);
    EXPECT_EQ(Owned(), "3*1 92");
}

TEST_F(InventoryServiceTest, AnExchangeTakesWholeItems) {
    backEnd.Answer(&InventoryRemoteService::ExchangeInventoryItems,
                   [](const std::string& recipe, const std::vector<CurrencyAmount>& currencies,
                      const std::vector<int>& items) {
                       // These checks run inside the call and show that the arguments reach the
                       // back end unchanged, the item ids in the order given.
                       EXPECT_EQ(recipe, "RECIPE_V2_301");
                       EXPECT_EQ(currencies.at(0).value(), 30);
                       EXPECT_THAT(items, ElementsAre(1, 2));
                       schema::inventory::ExchangeResult result;
                       *result.add_currencies() = Amount(Gold, 5);
                       *result.add_inventoryitems() = Item(20);
                       return result;
                   });
    // The answer lists just what is gained, so the service itself takes away what was paid: 30 of
    // 100 coins, item 2, and item 1 with all five pieces.
    const auto result = inventory->ExchangeInventoryItems("RECIPE_V2_301", {Coins, 30}, {1, 2}).Result();
    EXPECT_EQ(result->InventoryItems.at(0)->Id, 20);
    EXPECT_EQ(result->Currencies.GetAmount(Gold), 5);
    EXPECT_EQ(Owned(), "3*1 20*1 70");
    // Gold was not among the currencies before, so the exchange has to create the entry.
    EXPECT_EQ(inventory->GetCurrencies().GetAmount(Gold), 5);
    // Paying and receiving both change the coins, gold and items, yet listeners hear one event of
    // each kind.
    EXPECT_THAT(Heard(), ElementsAre("currencies", "items"));
}

TEST_F(InventoryServiceTest, ARefusedOperationLeavesNoTrace) {
    // The return type is spelled out because a body that just throws would be deduced as void.
    // Both calls below answer with an item, so one lambda serves them.
    const auto refuse = [](auto&&...) -> InventoryItem { throw ConnectionFailedException(); };
    backEnd.Answer(&InventoryRemoteService::ConsumeInventoryItem, refuse);
    backEnd.Answer(&InventoryRemoteService::SellInventoryItem, refuse);
    EXPECT_THROW(inventory->ConsumeInventoryItems(1, 2).Result(), ConnectionFailedException);
    EXPECT_THROW(inventory->SellInventoryItems(1, 2, Coins).Result(), ConnectionFailedException);
    EXPECT_EQ(Owned(), "1*5 2*1 3*1 100");
    // Listeners must not be told of a change that didn't happen.
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(InventoryServiceTest, PendingChangesStayUntilTheyAreSent) {
    using Sent = std::vector<schema::inventory::InventoryItemProperties>;
    Sent sent;
    bool refuse = true;
    // Records every attempt, so the checks further down see the arguments of the latest call.
    backEnd.Answer(&InventoryRemoteService::SetInventoryItemsProperties, [&](const Sent& args) {
        sent = args;
        if (!refuse) return;
        // The next kill comes while the call fails.
        inventory->SetInventoryItemProperty(1, "kills", 8);
        throw ConnectionFailedException();
    });
    // The default of 0 would reveal a lost value, as no test step sets the counter to 0.
    const auto kills = [this] {
        return inventory->GetInventoryItem(1)->ItemProperties->GetIntProperty("kills", 0);
    };
    inventory->SetInventoryItemProperty(1, "kills", 7);
    inventory->SetInventoryItemProperty(1, "sticker", "star");
    inventory->SetInventoryItemProperty(2, "kills", 1);
    // The back end hasn't been asked yet; the pending value is what the item shows.
    EXPECT_EQ(kills(), 7);
    EXPECT_THROW(inventory->UpdateChangedProperties().Result(), ConnectionFailedException);
    // The 8 was set while the 7 was on its way. The failure must not put the older value back over
    // it.
    EXPECT_EQ(kills(), 8);

    // The connection is lost and comes back; item 2 is gone.
    SignOut();
    // Index 1 is item 2, which also has a pending change; that one has no item to return to after
    // the next load.
    owned.mutable_inventoryitems()->DeleteSubrange(1, 1);
    SignIn();
    // The loaded item has no properties, so the 8 can come only from the change that was kept over
    // the sign-out.
    EXPECT_EQ(kills(), 8);
    refuse = false;
    inventory->UpdateChangedProperties().Wait();
    // One entry goes out for each item owned, items 1 and 3, even though item 3 has no changes and
    // its list of properties is empty.
    ASSERT_EQ(sent.size(), 2u);
    ASSERT_EQ(sent[0].properties_size(), 2);
    // The properties come in the order of their names, "kills" before "sticker", and in one entry
    // for the item. The 7 was overwritten and isn't sent.
    EXPECT_EQ(sent[0].properties(0).value().intvalue(), 8);
    EXPECT_EQ(sent[0].properties(1).value().stringvalue(), "star");
    EXPECT_EQ(sent[0].properties(1).value().type(), schema::inventory::STRING);
    EXPECT_EQ(sent[1].properties_size(), 0);
    // What was pending is now a known value of the item, so it must not vanish with the pending
    // change.
    EXPECT_EQ(kills(), 8);
    // Nothing is pending any more: both items are sent again, with empty lists, which shows that a
    // successful call clears the changes.
    inventory->UpdateChangedProperties().Wait();
    EXPECT_EQ(sent.size(), 2u);
    EXPECT_EQ(sent[0].properties_size(), 0);
}

TEST_F(InventoryServiceTest, MatchesGoOnWhileReconnectingFails) {
    const auto kills = [this] {
        return inventory->GetInventoryItem(1)->ItemProperties->GetIntProperty("kills", 0);
    };
    inventory->SetInventoryItemProperty(1, "kills", 7);
    // Just a Load follows, without PostLoad or bound events, as when signing in breaks off
    // halfway.
    SignOut();
    // Another service couldn't load.
    inventory->Load();
    EXPECT_EQ(kills(), 7);
    // Reads the pending 7 and makes it 8, on the items of the unfinished session. The next sign-in
    // has to carry this change over as well.
    inventory->SetInventoryItemProperty(1, "kills", kills() + 1);
    SignIn();
    EXPECT_EQ(kills(), 8);

    // The match ends while a session begins: the inventory was read before the changes arrived.
    backEnd.Answer(&InventoryRemoteService::SetInventoryItemsProperties,
                   [&](const std::vector<schema::inventory::InventoryItemProperties>&) { SignIn(); });
    // A complete sign-in runs inside the call that sends the changes, so the items are replaced
    // before the call returns. The loaded ones don't have the counter, and the success still has
    // to be entered on them.
    inventory->UpdateChangedProperties().Wait();
    EXPECT_EQ(kills(), 8);
    // With nothing pending, the 8 just read is a known value and will not be sent a second time.
    EXPECT_THAT(inventory->GetInventoryItem(1)->ItemProperties->ChangedProperties(), IsEmpty());

    // Changes arrive after the inventory was read, and before it is shown.
    inventory->SetInventoryItemProperty(1, "kills", 9);
    backEnd.Answer(&InventoryRemoteService::SetInventoryItemsProperties, [](const auto&) {});
    // Loading asks for this in its course, which makes it the place to slip in an update that
    // finishes before the load does.
    backEnd.Answer(&InventoryRemoteService::GetInventoryItemPropertyDefinitions, [this] {
        inventory->UpdateChangedProperties().Wait();
        return std::vector<schema::inventory::InventoryItemPropertyDefinitions>();
    });
    SignIn();
    // The inventory that was read lacks the 9, and the update has already cleared the pending
    // change. The load must take the value over from the old items, or it would fall back to 0.
    EXPECT_EQ(kills(), 9);
}

TEST_F(InventoryServiceTest, PendingChangesNeverReachTheItemsOfAnotherPlayer) {
    inventory->SetInventoryItemProperty(1, "kills", 7);
    SignOut();
    // The inventory stays the same, so item 1 exists for both players and the player id alone
    // tells them apart.
    playerId = "somebody else";
    SignIn();
    EXPECT_THAT(inventory->GetInventoryItem(1)->ItemProperties->ChangedProperties(), IsEmpty());
}

TEST_F(InventoryServiceTest, FlagsAreSetBeforeTheyAreSent) {
    std::map<int, int> sent;
    backEnd.Answer(&InventoryRemoteService::SetInventoryItemFlags,
                   [&](const schema::inventory::ItemFlags& flags) {
                       // Notes the flags before the call fails, which proves that both entries
                       // went out together.
                       for (const auto& entry : flags.flags()) sent[entry.key()] = entry.value();
                       throw ConnectionFailedException();
                   });
    EXPECT_THROW(inventory->SetInventoryItemsFlags({{1, 3}, {2, 4}}).Result(), ConnectionFailedException);
    EXPECT_THAT(sent, UnorderedElementsAre(Pair(1, 3), Pair(2, 4)));
    // The new flags stay in spite of the failure, unlike the quantities in a refused operation.
    EXPECT_EQ(inventory->GetInventoryItem(1)->Flags, 3);
    // Drops the calls so far, so that the empty list below proves that the unknown item 77 is
    // found out before the back end is asked.
    backEnd.TakeCalls();
    EXPECT_THROW(inventory->SetInventoryItemFlags(77, 1).Result(), OrvexInventoryException);
    EXPECT_THAT(backEnd.TakeCalls(), IsEmpty());
}

TEST_F(InventoryServiceTest, AdRewardsArriveAsEvents) {
    // Reads the inventory from inside the event: the reward is already part of it, so a listener
    // may look up the new items.
    inventory->AdRewardedEvent.AddListener([this](const AdRewardedEventArgs& reward) {
        heard.push_back("reward " + std::to_string(reward.Items.size()) +
                        std::to_string(reward.ExchangeItems.size()) + " " +
                        std::to_string(int(reward.Currencies.GetAmount(Coins))) +
                        std::to_string(int(reward.ExchangeCurrencies.GetAmount(Coins))) + " of " + Owned());
    });
    const auto push = [this] {
        backEnd.Push(&AdsRemoteEventListener::OnAdRewarded, {Amount(Coins, 1), Amount(Coins, 2)}, {Item(30)},
                     {Item(31), Item(32)}, {Amount(Coins, 5)});
    };
    push();
    // One item and two exchange items give "12". The two amounts of coins add up to 3 and the
    // exchange brings 5, hence "35", and 100 + 3 + 5 make 108. The reward is announced last, after
    // both update events.
    EXPECT_THAT(Heard(),
                ElementsAre("currencies", "items", "reward 12 35 of 1*5 2*1 3*1 30*1 31*1 32*1 108"));
    // The same item ids arrive again, and items 30 to 32 are owned by now.
    EXPECT_THROW(push(), DuplicateKeyException);
    SignOut();
    // After unbinding, the push reaches nobody, so it doesn't throw for the duplicates either.
    push();
    // Nothing has read the events since the first reward, so this covers the failed push too.
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(InventoryServiceTest, ABatchRaisesOneEventOfEachKind) {
    // The cases share one inventory and run in order, each starting from what the one before left.
    // An amount may fall below zero: 100 - 150 gives -50, and adding 150 in the next case gives
    // 100 again.
    struct {
        std::function<void(InventoryOps&)> fill;
        std::string owned;
        std::vector<std::string> events;
    } const cases[] = {
        {[](InventoryOps&) {}, "1*5 2*1 3*1 100", {}},
        {[](InventoryOps& ops) { ops.RemoveAmount(Coins, 150); }, "1*5 2*1 3*1 -50", {"currencies"}},
        {[](InventoryOps& ops) {
             // The item changes first here, yet the currencies are announced first: the order of
             // the events is fixed and doesn't follow the operations.
             ops.Consume(1, 2);
             ops.AddAmount(Coins, 150);
         },
         "1*3 2*1 3*1 100",
         {"currencies", "items"}},
        {[](InventoryOps& ops) {
             // Item 1 has exactly 3 pieces left and item 3 has one. Using up all of them or more
             // removes the item; no negative quantity remains.
             ops.Consume(1, 3);
             ops.Consume(3, 9);
         },
         "2*1 100",
         {"items"}},
        {[](InventoryOps& ops) { ops.Consume(1, 1); }, "2*1 100", {}},
        {[](InventoryOps& ops) { ops.Remove(1); }, "2*1 100", {"items"}},
    };
    // The last two cases name item 1 after it is gone. Consuming it changes nothing and raises
    // nothing, while removing it still raises the event for items.
    for (const auto& [fill, owned, events] : cases) {
        InventoryOps ops = inventory->CreateInventoryOps();
        fill(ops);
        ops.Apply();
        EXPECT_EQ(Owned(), owned);
        EXPECT_EQ(Heard(), events);
    }

    const auto item = std::make_shared<OrvexInventoryItem>();
    item->Id = 2;
    InventoryOps ops = inventory->CreateInventoryOps();
    // Set replaces the item with the same id by this very object. Its quantity is 0, and it stays
    // listed, unlike an item that was consumed down to 0.
    ops.Set(item);
    ops.Apply();
    EXPECT_EQ(inventory->GetInventoryItem(2), item);
    Heard();
    ops.AddAmount(Coins, 1);
    ops.Add(item);
    ops.AddAmount(Coins, 1);
    // Operations take effect one after the other and are not rolled back. The first coin is added,
    // Add fails because item 2 exists, and the second coin is never reached: 101. No event is
    // raised, not even for that coin.
    EXPECT_THROW(ops.Apply(), DuplicateKeyException);
    EXPECT_EQ(Owned(), "2*0 101");
    EXPECT_THAT(Heard(), IsEmpty());
    // A null item is refused when it is added to the batch, not when the batch is applied.
    EXPECT_THROW(ops.Add(nullptr), ArgumentNullException);
}

TEST_F(InventoryServiceTest, TheMainThreadReadsWhileWorkersChangeIt) {
    // Always answers with five pieces, so item 1 is never used up and setting its flags always
    // finds it.
    backEnd.Answer(&InventoryRemoteService::ConsumeInventoryItem, [](int id, int) { return Item(id, 5); });
    std::vector<Task<>> tasks;
    // One worker keeps replacing the whole inventory while the loop below changes and reads single
    // items.
    tasks.push_back(Task<>::Run([this] {
        for (int i = 0; i < 30; i++) {
            inventory->Load();
            inventory->PostLoad();
        }
    }));
    for (int i = 0; i < 30; i++) {
        tasks.push_back(inventory->SetInventoryItemFlags(1, i));
        tasks.push_back(inventory->UpdateChangedProperties());
        tasks.push_back(Task<>::Run([this] { inventory->ConsumeInventoryItems(1, 1).Wait(); }));
        inventory->SetInventoryItemProperty(2, "kills", i);
        for (const auto& item : inventory->GetInventoryItems()) {
            // No value set here is negative, so the sum matters less than the reads, which touch
            // fields that workers are changing.
            EXPECT_GE(item->Flags + item->Quantity + item->ItemProperties->GetIntProperty("kills", 0), 0);
        }
        EXPECT_EQ(inventory->GetCurrencies().Amounts().size(), 1u);
        inventory->GetInventoryItemDefinitions();
    }
    // The tasks use the fixture, so they must end before it is destroyed.
    for (const Task<>& task : tasks) task.Wait();
}

TEST(InventoryMapperTest, PropertiesKeepTheirTypes) {
    OrvexInventoryItemProperties properties({{"a", 3}, {"b", 1.5f}, {"c", "text"}, {"d", true}});
    EXPECT_EQ(properties.GetIntProperty("a", 0), 3);
    EXPECT_EQ(properties.GetFloatProperty("b", 0), 1.5f);
    EXPECT_EQ(properties.GetStringProperty("c", ""), "text");
    EXPECT_EQ(properties.GetBoolValue("d", false), true);
    // A getter doesn't convert: 1.5 is no integer, so the default comes back instead of 1.
    EXPECT_EQ(properties.GetIntProperty("b", -1), -1);
    // A pending change of another type doesn't hide what is known.
    properties.Change("a", "three");
    EXPECT_EQ(properties.GetIntProperty("a", 0), 3);
    EXPECT_EQ(properties.GetStringProperty("a", ""), "three");
    // Each type has to survive the way to the message and back, since changes are sent in one
    // direction and loaded in the other.
    for (const auto& [name, value] : properties.Properties()) {
        EXPECT_EQ(ItemPropertyMapper::ToOriginal(ItemPropertyMapper::ToProto(value)), value) << name;
    }

    // Neither 7 nor -1 is a type the mappers know. They throw instead of falling back on some
    // type, so a value is never read wrongly. The empty definitions don't matter, as an item may
    // lack its definition.
    schema::inventory::InventoryItem unknown;
    unknown.add_properties()->mutable_value()->set_type(schema::inventory::PropertyType(7));
    EXPECT_THROW(InventoryItemMapper(std::make_shared<OrvexInventoryItemDefinitions>()).ToOriginal(unknown),
                 ArgumentOutOfRangeException);
    schema::inventory::InventoryItemPropertyDefinition definition;
    definition.set_propertytype(schema::inventory::PropertyType(-1));
    EXPECT_THROW(ItemPropertyDefinitionMapper().ToOriginal(definition), ArgumentOutOfRangeException);
    // A plain list of amounts must name a currency once, while the amounts of an ad reward are
    // added up.
    EXPECT_THROW(CurrencyAmountsMapper::ToOriginal(std::vector{Amount(1, 1), Amount(1, 2)}),
                 DuplicateKeyException);
}

}  // namespace
}  // namespace game
