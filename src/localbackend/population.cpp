#include "localbackend/population.h"

#include "backend/schema/friends_message.pb.h"
#include "localbackend/content.h"
#include "localbackend/inventory.h"
#include "localbackend/marketplace.h"
#include "localbackend/players.h"
#include "localbackend/talk.h"

namespace game {

namespace {

// What those who deal for others can spend.
constexpr double purse = 1e6;

std::vector<PlayerId> MakePeople(BackEnd& backEnd, const Json& file, const std::string& content) {
    std::vector<PlayerId> people;
    for (const Json& person : Member(file, "people").items) {
        const PlayerId id = AddPlayer(backEnd, Member(person, "name").text);
        const std::string picture = ReadBytes(content, Member(person, "picture").text);
        backEnd.Data().Run("UPDATE player SET avatar = ?, played = ?, left = ? WHERE id = ?",
                           AddAvatar(backEnd, {picture.begin(), picture.end()}),
                           int64_t(Member(person, "hours").number * 3600),
                           BackEnd::Now() - int64_t(Member(person, "away").number * 60000), id);
        for (const Json& value : Member(person, "statistics").items)
            backEnd.Data().Run("INSERT INTO stat VALUES (?, ?, ?)", id, value.name, value.integer);
        people.push_back(id);
    }
    return people;
}

void FillMarketplace(Inventory& inventory, Marketplace& marketplace, const Json& file,
                     const std::vector<PlayerId>& people) {
    const auto who = [&](const Json& row, const char* role) {
        return people.at(size_t(Member(row, role).number));
    };
    for (const PlayerId player : people) inventory.Earn(player, gold, purse);
    const auto offer = [&](const Json& row, const char* seller) {
        const PlayerId player = who(row, seller);
        const int32_t item = inventory.Give(player, int32_t(Member(row, "item").number)).id();
        return marketplace.CreateSale(player, item, float(Member(row, "price").number));
    };
    for (const Json& deal : Member(file, "deals").items)
        marketplace.BuySale(who(deal, "buyer"), offer(deal, "seller"));
    for (const Json& sale : Member(file, "offers").items) offer(sale, "seller");
    for (const Json& order : Member(file, "orders").items) {
        marketplace.CreatePurchase(who(order, "buyer"), int32_t(Member(order, "item").number),
                                   float(Member(order, "price").number),
                                   int32_t(Member(order, "quantity").number));
    }
}

}  // namespace

void Populate(BackEnd& backEnd, Inventory& inventory, Marketplace& marketplace, const std::string& content) {
    Database& data = backEnd.Data();
    const Json file = ReadContent(content, "people.jsonc");
    // In one piece, so that it is there whole or not at all.
    if (!data.Find<int>("SELECT 1 FROM player LIMIT 1")) {
        Transaction transaction(data);
        FillMarketplace(inventory, marketplace, file, MakePeople(backEnd, file, content));
        transaction.Commit();
    }

    backEnd.newcomers.push_back([&backEnd, &inventory, newcomer = Member(file, "newcomer")](PlayerId player) {
        using schema::friends::RelationshipStatus;
        Database& data = backEnd.Data();
        const auto find = [&](const char* role) {
            return data.Find<PlayerId>("SELECT id FROM player WHERE name = ? ORDER BY id LIMIT 1",
                                       Member(newcomer, role).text);
        };
        const auto relate = [&](PlayerId one, PlayerId other, RelationshipStatus status) {
            data.Run("INSERT OR REPLACE INTO relationship VALUES (?, ?, ?, ?)", one, other, status,
                     BackEnd::Now());
        };
        if (const std::optional<PlayerId> mate = find("friend")) {
            relate(player, *mate, schema::friends::Friend);
            relate(*mate, player, schema::friends::Friend);
            Talk talk(backEnd, "friends " + std::to_string(*mate) + " " + std::to_string(player));
            talk.Join(player);
            talk.Join(*mate);
            for (const Json& message : Member(newcomer, "messages").items) talk.Say(*mate, message.text);
        }
        if (const std::optional<PlayerId> asks = find("asks")) {
            relate(player, *asks, schema::friends::RequestInitiator);
            relate(*asks, player, schema::friends::RequestRecipient);
        }
        for (const Json& item : Member(newcomer, "items").items)
            inventory.Give(player, int32_t(item.integer));
        // Last, since it marks everything as seen.
        inventory.GiveStart(player);
        for (const Json& amount : Member(newcomer, "purse").items)
            inventory.Earn(player, std::stoi(amount.name), amount.number);
    });
}

}  // namespace game
