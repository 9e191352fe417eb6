#include <gtest/gtest.h>

#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/player_score_comparer.h"
#include "matchdata/room_properties_extensions.h"
#include "room/test_room.h"

namespace game {
namespace {

using PlayerValues = PlayerPropertiesExtensions;
using RoomValues = RoomPropertiesExtensions;
using Players = std::vector<RoomPlayer>;

std::string Names(const Players& players) {
    std::string names;
    for (const RoomPlayer& player : players) names += player.Nickname();
    return names;
}

std::string MessageOf(const std::function<void()>& work) {
    try {
        work();
    } catch (const Exception& failure) {
        return failure.Message();
    }
    return "";
}

// The master a with b, c, d and e in their room.
class PropertiesTest : public testing::Test {
protected:
    PropertiesTest() {
        test.options.publishUserIds = true;
        for (const char* name : {"a", "b", "c", "d", "e"}) test.AddInRoom(name);
        scope.emplace(test.guests[0]->client);
        room = RoomClient::Current().CurrentRoom();
        players = room->Players();
    }
    // As another client sees it, once it has heard.
    template <class F>
    auto ElsewhereLater(F&& read) {
        test.Run(500);
        return test.guests[1]->Do([&](RoomClient& client) { return read(*client.CurrentRoom()); });
    }

    TestRoom test;
    std::optional<Client::Scope> scope;
    Players players;
    std::shared_ptr<Room> room;
};

TEST_F(PropertiesTest, PlayersValuesAddUpAtOnceAndReachTheOthers) {
    const RoomPlayer& player = players[0];
    EXPECT_EQ(PlayerValues::GetTeam(player), Team::None);
    EXPECT_EQ(PlayerValues::GetAvatar(player), std::nullopt);
    EXPECT_EQ(PlayerValues::GetUid(player), "");
    PlayerValues::AddScore(player, 5);
    PlayerValues::AddScore(player, 5);
    PlayerValues::AddKill(player);
    PlayerValues::AddDeath(player);
    PlayerValues::ResetDeaths(player);
    PlayerValues::SetAvatar(player, {1, 2});
    PlayerValues::SetBadgeId(player, 9);
    PlayerValues::SetTeam(player, Team::Ct);
    EXPECT_EQ(PlayerValues::GetScore(player), 10);
    // What changes nothing is told to nobody.
    test.guests[0]->told.clear();
    PlayerValues::SetTeam(player, Team::Ct);
    EXPECT_EQ(test.guests[0]->told, "");

    const RoomTable seen = ElsewhereLater([](const Room& there) { return there.FindPlayer(1).Properties(); });
    EXPECT_EQ(seen, (RoomTable{{"score", 10},
                               {"kills", 1},
                               {"death", 0},
                               {"avatar", RoomBytes{1, 2}},
                               {"badgeId", 9},
                               {"team", uint8_t(2)}}));
    player.SetProperties({{"score", INT32_MAX}});
    PlayerValues::AddScore(player, 5);
    EXPECT_EQ(PlayerValues::GetScore(player), INT32_MAX);
    player.SetProperties({{"kills", "many"}});
    EXPECT_THROW(PlayerValues::GetKills(player), InvalidCastException);
}

TEST_F(PropertiesTest, TheAssistantIsWhoDidLeastOfThoseWhoDidEnough) {
    enum { A, B, C, D, E };
    const struct {
        std::vector<std::pair<int, int>> hits;
        const char* assistant;
    } cases[] = {
        {{{A, 40}, {B, 60}, {C, 41}, {D, 100}}, "c"}, {{{A, 50}, {B, 50}}, "a"}, {{{D, 100}}, ""},
        {{{A, 30}, {B, 60}, {A, 11}}, "a"},           {{{E, 45}, {D, 55}}, "e"},  // they hurt themselves
    };
    const RoomPlayer& victim = players[E];
    for (const auto& [hits, assistant] : cases) {
        for (const auto& [shooter, damage] : hits)
            PlayerValues::AddHitDamage(victim, players[shooter], damage);
        const RoomPlayer found = PlayerValues::GetAssistsPlayer(victim, players[D], 41);
        EXPECT_EQ(found ? found.Nickname() : "", assistant);
        PlayerValues::ClearHitsLog(victim);
        EXPECT_EQ(PlayerValues::GetDamageFrom(victim, players[D]), 0);
    }
    PlayerValues::AddHitDamage(victim, players[B], 50);
    PlayerValues::AddHitDamage(victim, players[B], INT32_MAX);
    EXPECT_EQ(PlayerValues::GetDamageFrom(victim, players[B]), INT32_MAX);
    test.guests[1]->Do([](RoomClient& client) { client.LeaveRoom(false); });
    test.Run(500);
    EXPECT_FALSE(PlayerValues::GetAssistsPlayer(victim, players[D], 41));
}

TEST_F(PropertiesTest, PlayersAreChosenAndRanked) {
    const struct {
        Team team;
        int score, deaths, health;
    } values[] = {{Team::Ct, 10, 3, 0},
                  {Team::Tr, 10, 1, 50},
                  {Team::Ct, 12, 9, 0},
                  {Team::None, 0, 0, 0},
                  {Team::Tr, 10, 3, 0}};
    for (int i = 0; i < 5; ++i) {
        players[i].LocalProperties() = {
            {"team", values[i].team}, {"score", values[i].score}, {"death", values[i].deaths}};
        PlayerProperties::SetHealth(players[i], values[i].health);
    }
    EXPECT_EQ(Names(PlayerValues::OrderByScore(players)), "cbaed");
    EXPECT_EQ(Names(PlayerValues::GetByTeam(players, Team::Ct, false)), "ac");
    EXPECT_EQ(Names(PlayerValues::GetByTeam(players, Team::Ct, true)), "c");
    EXPECT_EQ(Names(PlayerValues::GetWithTeam(players)), "abce");
    EXPECT_TRUE(PlayerValues::IsAllDead(players, Team::Ct));
    EXPECT_FALSE(PlayerValues::IsAllDead(players, Team::Tr));
    EXPECT_TRUE(PlayerValues::IsAllDead({}, Team::Tr));
}

TEST_F(PropertiesTest, HealthIsToldHereOnly) {
    std::string told;
    RoomClient::Current().Callbacks.Add([&](RoomCallback callback, const RoomArguments& arguments) {
        if (callback == RoomCallback::PlayerPropertiesChanged)
            told += RoomValue(std::any_cast<RoomTable>(arguments[1])).ToText();
    });
    const RoomPlayer& player = players[0];
    for (int health : {100, 100, 40, 0}) PlayerProperties::SetHealth(player, health);
    EXPECT_EQ(told, "{health: 100}{isDeath: False}{health: 40}{health: 0}{isDeath: True}");
    EXPECT_FALSE(
        ElsewhereLater([](const Room& there) { return there.FindPlayer(1).Properties().Has("health"); }));

    {
        const CapturedLog log;
        for (const auto& [armor, kept] : {std::pair{-5, 0}, {70, 70}, {101, 100}}) {
            PlayerProperties::SetArmor(player, armor);
            EXPECT_EQ(PlayerProperties::GetArmor(player), kept);
        }
        EXPECT_EQ(log.Count("Armor can't be more than 100"), 1);
    }
    PlayerProperties::SetSpawnTime(player, 20);
    PlayerProperties::SetUntouchableDuration(player, 3);
    EXPECT_FALSE(PlayerProperties::IsUntouchable(player, 21));
    PlayerProperties::SetUntouchable(player, true);
    EXPECT_TRUE(PlayerProperties::IsUntouchable(player, 22.9));
    EXPECT_FALSE(PlayerProperties::IsUntouchable(player, 23));
    PlayerValues::SetMoney(player, 800);
    PlayerProperties::ClearProperties(player);
    EXPECT_TRUE(player.Properties().IsEmpty());
    EXPECT_TRUE(ElsewhereLater([](const Room& there) { return there.FindPlayer(1).Properties().IsEmpty(); }));
}

TEST_F(PropertiesTest, WhatARoomMustHaveIsMissedByName) {
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"GameMode is null", [&] { RoomValues::GetGameModeName(*room); }},
        {"LevelName is null", [&] { RoomValues::GetLevelName(*room); }},
        {"Region is null", [&] { RoomValues::GetRegion(*room); }},
        {"NextRoomName is null", [&] { RoomValues::GetNextRoomId(*room); }},
        {"Time is null", [&] { RoomValues::GetTime(*room); }},
        {"Can't retrive final players, is empty", [&] { RoomValues::GetFinalPlayers(*room); }},
        {"Can't retrive WinPlayers, is empty", [&] { RoomValues::GetWinPlayers(*room); }},
        {"Can't retrive FinalWinTeam, is empty", [&] { RoomValues::GetFinalWinTeam(*room); }},
        {"Can't retrive WinTeam, is empty", [&] { RoomValues::GetWinTeam(*room); }},
    };
    for (const auto& [message, read] : cases) EXPECT_EQ(MessageOf(read), message);
    EXPECT_EQ(RoomValues::GetGameState(*room), 0);
    EXPECT_EQ(RoomValues::GetRound(*room), 0);
    EXPECT_EQ(RoomValues::GetGameType(*room), GameType::Public);
    EXPECT_FALSE(RoomValues::GetMvpPlayer(*room));
}

TEST_F(PropertiesTest, AMatchsCourseIsSetByTheMasterAndReadByAll) {
    const double firstLook = ElsewhereLater([](Room& there) { return RoomValues::GetRoundStartTime(there); });
    EXPECT_EQ(ElsewhereLater([](Room& there) { return RoomValues::GetRoundStartTime(there); }), firstLook);
    RoomValues::AddScore(*room, Team::Ct, 3);
    for (int round = 1; round <= 2; ++round) {
        RoomTable batch;
        RoomValues::SetRound(batch, round);
        RoomValues::SetRoundStartTime(batch, 7);
        RoomValues::AddScore(batch, Team::Ct);
        // It counts from what the room has, not from what is about to be sent.
        RoomValues::AddScore(batch, Team::Ct);
        RoomValues::AddConsecutiveLoss(batch, round == 1 ? Team::Ct : Team::Tr);
        RoomValues::SetWinTeam(batch, {Team::Tr, players[2], MvpReason::DefusingBomb});
        room->SetProperties(batch);
    }
    ElsewhereLater([](Room& there) {
        EXPECT_EQ(RoomValues::GetRound(there), 2);
        EXPECT_EQ(RoomValues::GetRoundStartTime(there), 7);
        EXPECT_EQ(there.Properties().Get("CtScore", 0), 5);
        EXPECT_EQ(RoomValues::GetTeamScore(there, Team::Tr), 0);
        EXPECT_EQ(RoomValues::GetConsecutiveLosses(there, Team::Ct), 0);
        EXPECT_EQ(RoomValues::GetConsecutiveLosses(there, Team::Tr), 1);
        const RoundWinInfo info = RoomValues::GetWinTeam(there);
        EXPECT_EQ(info.Team, Team::Tr);
        EXPECT_EQ(info.MvpPlayer.Nickname(), "c");
        EXPECT_EQ(info.MvpCode, MvpReason::DefusingBomb);
    });
}

TEST_F(PropertiesTest, WhatALyingMasterWritesOfAWrongTypeIsGoneForAll) {
    const RoomTable sound{
        {"Time", 7.0},
        {"next_levels", RoomTable{{0, "Harbour"}}},
        {"FinalWinTeam", RoomTable{{"isDraw", true}, {"isGiveUp", false}, {"team", Team::Ct}}},
        {"anything", RoomList{1}}};
    room->SetProperties(sound);
    EXPECT_EQ(ElsewhereLater([](const Room& there) { return there.Properties(); }), sound);
    room->SetProperties({{"Time", "soon"},
                         {"CtScore", 7.0},
                         {"next_levels", RoomTable{{0, "Harbour"}, {1, 2}}},
                         {"FinalPlayers", RoomTable{{1, RoomTable{}}}},
                         {"FinalWinTeam", RoomTable{{"isDraw", true}}}});
    const RoomTable rest{{"anything", RoomList{1}}};
    EXPECT_EQ(ElsewhereLater([](const Room& there) { return there.Properties(); }), rest);
    EXPECT_EQ(
        test.AddInRoom("late").Do([](RoomClient& client) { return client.CurrentRoom()->Properties(); }),
        rest);
}

TEST_F(PropertiesTest, TheEndOfAMatchOutlivesItsPlayers) {
    test.guests[2]->Do([](RoomClient& client) { PlayerValues::AddScore(client.LocalPlayer(), 30); });
    test.Run(500);
    RoomTable batch;
    RoomValues::SetFinalPlayers(batch, players);
    RoomValues::SetWinPlayers(batch, WinnersPodium(players[2], players[1], nullptr));
    RoomValues::SetFinalWinTeam(batch, RoundOutcome::Win(Team::Tr));
    RoomValues::SetMvpPlayer(batch, players[2]);
    room->SetProperties(batch);
    EXPECT_EQ(RoomValues::GetMvpPlayer(*room), players[2]);
    test.guests[2]->Do([](RoomClient& client) { client.LeaveRoom(false); });
    ElsewhereLater([](Room& there) {
        EXPECT_EQ(there.PlayerCount(), 4);
        EXPECT_FALSE(RoomValues::GetMvpPlayer(there));
        EXPECT_EQ(Names(RoomValues::GetFinalPlayers(there)), "abcde");
        const WinnersPodium podium = RoomValues::GetWinPlayers(there);
        EXPECT_EQ(podium.FirstPlace().UserId(), "c-id");
        EXPECT_EQ(PlayerValues::GetScore(podium.FirstPlace()), 30);
        EXPECT_TRUE(podium.SecondPlace().IsLocal());
        EXPECT_FALSE(podium.ThirdPlace());
        const RoundOutcome outcome = RoomValues::GetFinalWinTeam(there);
        EXPECT_EQ(outcome.Team, Team::Tr);
        EXPECT_FALSE(outcome.IsDraw || outcome.IsGiveUp);
    });
    room->SetProperties({{"WinPlayers", RoomInts{77}}});
    EXPECT_THROW(RoomValues::GetWinPlayers(*room), InvalidOperationException);
    RoomValues::SetMvpPlayer(batch, nullptr);
    room->SetProperties(batch);
    EXPECT_FALSE(room->Properties().Has("MvpPlayer"));
}

TEST_F(PropertiesTest, PingsAreKeptUpToDate) {
    Routine pings = PlayerValues::UpdatePingRoutine();
    pings.Step();
    EXPECT_GE(PlayerValues::GetPing(players[0]), 40);
}

}  // namespace
}  // namespace game
