#include "localbackend/layout.h"

#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "backend/rpc/rpc_error.h"
#include "backend/services/friends/orvex_friends_service.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/marketplace/orvex_marketplace_service.h"
#include "backend/services/messages/orvex_messages_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "engine/base/log.h"
#include "localbackend/test_players.h"

namespace game {
namespace {

// The columns that players' files have since layout 1. Nothing here ever changes: a new column comes by a step in
// layout.cpp. Without one everybody would begin anew.
const Sql layout1[] = {
    "CREATE TABLE account (proof, player, type)",
    "CREATE TABLE avatar (id, picture)",
    "CREATE TABLE chat (player, name, read, deleted)",
    "CREATE TABLE chat_group (id INTEGER PRIMARY KEY AUTOINCREMENT, date)",
    "CREATE TABLE chat_group_player (chat_group, player)",
    "CREATE TABLE clan (id, name, tag, type, avatar, date, level)",
    "CREATE TABLE clan_member (id, player, clan, role, date)",
    "CREATE TABLE clan_request (id, clan, player, sender, type, date, closed, reason)",
    "CREATE TABLE closed_request (id, player, type, definition, reason, message)",
    "CREATE TABLE event (category, name, value)",
    "CREATE TABLE file (player, name, bytes)",
    "CREATE TABLE item (id, player, definition, quantity, flags, date, properties)",
    "CREATE TABLE link_ticket (player, hash, date)",
    "CREATE TABLE loose_sticker (id, player, definition)",
    "CREATE TABLE message (id, chat, sender, text, date)",
    "CREATE TABLE player (id, name, avatar, played, registered, left, room)",
    "CREATE TABLE recipe (player, code, date)",
    "CREATE TABLE relationship (player, other, status, date)",
    "CREATE TABLE request (id, player, type, definition, price, quantity, date, properties)",
    "CREATE TABLE setting (name, message)",
    "CREATE TABLE stat (player, name, value)",
    "CREATE TABLE ticket (player, hash, version, type)",
    "CREATE TABLE wallet (player, currency, amount)",
    "PRAGMA user_version = 1"};

class LocalLayoutTest : public testing::Test {
protected:
    LocalLayoutTest() {
        std::filesystem::create_directory(folder);
        settings.file = folder + "/backend.db";
    }
    ~LocalLayoutTest() override { std::filesystem::remove_all(folder); }

    // The id of the player with this token, after a start of the back end.
    std::string IdAfterStart(const std::string& token) {
        const BackgroundBackEnd backEnd(settings);
        keptAs = backEnd.KeptAs();
        TestPlayer player(backEnd.Port(), token);
        return player.Ask([] { return std::string(OrvexPlayerService::Instance()->Player.Get()->Id); });
    }
    size_t CountFiles() { return size_t(std::distance(std::filesystem::directory_iterator(folder), {})); }

    Client client;
    Client::Scope scope{client};
    const CapturedLog log;
    // The module's tests run as two programs at once.
    const std::string folder = testing::TempDir() + "layout" + std::to_string(getpid());
    BackEndSettings settings = TestBackEnd();
    std::string keptAs;
};

TEST_F(LocalLayoutTest, AFileOfTheFirstLayoutGoesOn) {
    IdAfterStart("alice");
    const std::string bob = IdAfterStart("bob");
    {
        Database data(settings.file);
        for (const Sql back :
             {Sql("ALTER TABLE account DROP COLUMN type"), Sql("ALTER TABLE ticket DROP COLUMN type"),
              Sql("DROP TABLE setting"), Sql("DROP TABLE link_ticket"), Sql("PRAGMA user_version = 0")})
            data.Run(back);
    }
    // Everybody on the computer could read it then.
    std::filesystem::permissions(settings.file, std::filesystem::perms(0644));
    EXPECT_EQ(IdAfterStart("bob"), bob);
    EXPECT_EQ(std::filesystem::status(settings.file).permissions(), std::filesystem::perms(0600));
    EXPECT_EQ(IdAfterStart("bob"), bob);
    EXPECT_EQ(CountFiles(), 1u);
}

TEST_F(LocalLayoutTest, AFileOfLayout1GoesOn) {
    {
        Database data(settings.file);
        for (const Sql& table : layout1) data.Run(table);
    }
    EXPECT_EQ(BackgroundBackEnd(settings).KeptAs(), "") << log.Text();
}

TEST_F(LocalLayoutTest, AnyOtherFileIsKeptUnderAnotherName) {
    Database(settings.file).Run("CREATE TABLE player (something TEXT)");
    IdAfterStart("alice");
    const std::string bob = IdAfterStart("bob");
    Database(settings.file).Run("PRAGMA user_version = 99");
    EXPECT_NE(IdAfterStart("bob"), bob);
    EXPECT_EQ(log.Count("has another layout"), 2);
    EXPECT_EQ(CountFiles(), 3u);
    EXPECT_EQ(Database(settings.file + ".old1").Find<int>("SELECT count(*) FROM player"), 0);
    EXPECT_EQ(Database(settings.file + ".old2").Find<int>("SELECT count(*) FROM player"), 2);
}

TEST_F(LocalLayoutTest, RewardsGoOnAfterTheClockWasSetBack) {
    const auto getPrize = [&] {
        const BackgroundBackEnd backEnd(settings);
        TestPlayer player(backEnd.Port(), "bob");
        player.Do([] { return OrvexInventoryService::Instance()->ExchangeInventoryItems("PRIZE", {}, {}); });
    };
    getPrize();
    EXPECT_THROW(getPrize(), RecipeExecutionIntervalRpcException);
    Database(settings.file).Run("UPDATE recipe SET date = date + 86400000");
    getPrize();
    EXPECT_THROW(getPrize(), RecipeExecutionIntervalRpcException);
}

TEST_F(LocalLayoutTest, ADamagedFileIsKeptAndPlayGoesOn) {
    const std::string bob = IdAfterStart("bob");
    const auto size = std::filesystem::file_size(settings.file);
    // Damages the file's head, and then what only some requests would meet.
    for (const size_t at : {size_t(0), size_t(size / 2)}) {
        std::fstream file(settings.file, std::ios::in | std::ios::out | std::ios::binary);
        file.seekp(std::streamoff(at));
        file << std::string(8192, 'x');
        file.close();
        EXPECT_NE(IdAfterStart("bob"), "");
        EXPECT_TRUE(std::filesystem::exists(keptAs));
    }
    EXPECT_EQ(log.Count("is damaged"), 2);
    EXPECT_EQ(CountFiles(), 3u);
}

TEST_F(LocalLayoutTest, AFileWithADamagedColumnNameIsKeptAndPlayGoesOn) {
    // One is used at the start, the other one when somebody signs in.
    for (const Sql damage :
         {Sql("ALTER TABLE player RENAME room TO rnom"), Sql("ALTER TABLE player RENAME name TO nam")}) {
        IdAfterStart("bob");
        Database(settings.file).Run(damage);
        IdAfterStart("bob");
        EXPECT_TRUE(std::filesystem::exists(keptAs));
    }
    EXPECT_EQ(log.Count("is damaged"), 2);
}

TEST_F(LocalLayoutTest, DamagedRecordsKeepNobodyOut) {
    const std::string alice = IdAfterStart("alice");
    {
        const BackgroundBackEnd backEnd(settings);
        TestPlayer player(backEnd.Port(), "bob");
        player.Do([&] { return OrvexFriendsService::Instance()->SendFriendRequest(alice); });
        player.Do([&] { return OrvexMessagesService::Instance()->SendFriendMsg(alice, "Hello"); });
        player.Do([] {
            const auto definitions = OrvexInventoryService::Instance()->Definitions();
            const auto skin = std::ranges::find_if(
                *definitions, [](const auto& definition) { return definition.second->CanBeTraded; });
            return OrvexMarketplaceService::Instance()->CreatePurchaseRequest(skin->first, 1, 1);
        });
    }
    for (const Sql damage : {Sql("UPDATE relationship SET status = 99"), Sql("UPDATE request SET type = 0"),
                             Sql("UPDATE player SET id = id + 64 WHERE name = 'alice'"),
                             Sql("UPDATE item SET properties = x'FFFF'")}) {
        SCOPED_TRACE(damage.text);
        {
            Database data(settings.file);
            data.Run("PRAGMA foreign_keys = OFF");
            EXPECT_GT(data.Run(damage), 0);
        }
        EXPECT_NO_THROW(IdAfterStart("bob"));
        EXPECT_EQ(keptAs, "");
    }
    EXPECT_EQ(Database(settings.file).Find<int>("SELECT count(*) FROM request"), 1) << "An item may be in it";
}

}  // namespace
}  // namespace game
