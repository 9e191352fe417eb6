/*
 * Checks how lobby options and member badges are read from lobby data and written to it. The
 * reading tests fill a lobby by hand; the writing test signs in a player, captures what reaches
 * the fake back end and asks the change checks about it. Keys and JSON are spelled out as
 * literals, so a change to the stored form that other clients read fails here.
 */
#include "play/lobby_data_extensions.h"

#include "backend/rpc/remote/matchmaking_remote_service.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "engine/base/log.h"

namespace game {
namespace {

using Data = LobbyDataExtensions;

class LobbyDataTest : public ServiceTest {
protected:
    CapturedLog captured;
    OrvexLobby lobby;
};

TEST_F(LobbyDataTest, OptionsThatCantBePlayedCountAsMissing) {
    // Gives the mode and the number of levels, such as "Defuse 2", or "none" for
    // KeyNotFoundException. Another exception isn't caught and fails the test.
    const auto read = [&](const std::string& text) -> std::string {
        lobby.Data = std::map<std::string, std::string>{{"LobbyOptions", text}};
        try {
            const LobbyOptions options = Data::GetLobbyOptions(lobby);
            return options.GameModeName + " " + std::to_string(options.LevelNames.size());
        } catch (const KeyNotFoundException&) {
            return "none";
        }
    };
    EXPECT_EQ(read(R"({"GameModeName":"Defuse","LevelNames":[]})"), "Defuse 0");
    EXPECT_EQ(read(R"({"GameModeName":"Defuse","LevelNames":["Sandstone","Harbour"]})"), "Defuse 2");
    // Text that isn't JSON, an object without a mode, a mode that can't be loaded and an unknown
    // level all have to end like an absent key.
    for (const char* text : {"", "Defuse", "{}", R"({"GameModeName":"../Settings/SoundSettings"})",
                             R"({"GameModeName":"Defuse","LevelNames":["Nowhere"]})"}) {
        EXPECT_EQ(read(text), "none") << text;
    }
}

TEST_F(LobbyDataTest, EachMemberHasABadge) {
    EXPECT_EQ(Data::GetMemberBadgeIdKey("abc"), "MemberBadgeIdabc");
    // Player 3 has a text that is no number, and player 4, asked for below, has no entry at all.
    // Both have to read as 0.
    lobby.Data = std::map<std::string, std::string>{
        {"MemberBadgeId1", "0"}, {"MemberBadgeId2", "101"}, {"MemberBadgeId3", "gold"}};
    const std::pair<const char*, int> badges[] = {{"1", 0}, {"2", 101}, {"3", 0}, {"4", 0}};
    for (const auto& [player, badge] : badges) EXPECT_EQ(int(Data::GetMemberBadgeId(lobby, player)), badge);
}

TEST_F(LobbyDataTest, IsWrittenAsOtherClientsReadIt) {
    Add<OrvexPlayerService>()->Player = std::make_shared<OrvexPlayer>("42", "", "", "");
    const Ref<OrvexMatchmakingService> service = Add<OrvexMatchmakingService>();
    LobbyDataChangedEventArgs sent;
    backEnd.Answer(&MatchmakingRemoteService::SetLobbyData, [&](const schema::common::Dictionary& data) {
        // Each request replaces the one before, so the checks after the badge is written don't see
        // the earlier options.
        sent.LobbyData.clear();
        for (const auto& entry : data.content()) sent.LobbyData[entry.key()] = entry.value();
    });
    Data::SetLobbyOptions(*service, {"Defuse", {}}).Result();
    EXPECT_EQ(sent.LobbyData["LobbyOptions"], R"({"GameModeName":"Defuse","LevelNames":[]})");
    EXPECT_TRUE(Data::IsLobbyOptionsChanged(sent));
    EXPECT_FALSE(Data::IsSomeMemberBadgeIdChanged(sent));

    Data::SetMemberBadgeId(*service, InventoryItemId(101)).Result();
    EXPECT_EQ(sent.LobbyData["MemberBadgeId42"], "101");
    EXPECT_FALSE(Data::IsLobbyOptionsChanged(sent));
    EXPECT_TRUE(Data::IsSomeMemberBadgeIdChanged(sent));
}

}  // namespace
}  // namespace game
