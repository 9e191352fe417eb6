#include <gtest/gtest.h>

#include "engine/objects/scene.h"
#include "engine/sound/sound.h"
#include "match/match_sample.h"
#include "matchdata/game_audio_manager.h"
#include "matchdata/game_rpc_helper.h"
#include "matchdata/game_template_pool.h"
#include "matchdata/match_room_info.h"
#include "matchdata/player_attributes.h"
#include "matchdata/spawn_zone_registry.h"
#include "matchdata/winners_podium.h"
#include "room/test_room.h"

namespace game {
namespace {

class MatchPartsTest : public testing::Test {
protected:
    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(MatchPartsTest, EachSideEntersTheShippedTownAtItsOwnEnd) {
    EXPECT_THROW(SpawnZoneRegistry(), InvalidOperationException);
    Scenes::Load("Sandstone");
    Loop::Step(0.02f);
    Loop::Step(0.02f);
    const SpawnZoneRegistry zones;
    for (int i = 0; i < 50; ++i) {
        EXPECT_LT(zones.GetSpawnPoint(Team::Tr).position.z, -15);
        const Vector3 place = zones.GetSpawnPoint(Team::Ct).position;
        EXPECT_GT(place.z, 15);
        EXPECT_NEAR(place.y, 0.06f, 0.02f) << "on the paving";
    }
    EXPECT_THROW(zones.GetSpawnPoint(Team::None), ArgumentException);
}

TEST_F(MatchPartsTest, ChecksWhatMatchesAreToldOf) {
    const RoomPlayer a = RoomPlayer::Detached(1, {}, true);
    const RoomPlayer b = RoomPlayer::Detached(2, {}, false);
    EXPECT_EQ(WinnersPodium(a, nullptr, b).Players().size(), 1u);
    EXPECT_EQ(WinnersPodium(a, b, a).ThirdPlace(), a);
    EXPECT_THROW(WinnersPodium(nullptr, a, b), ArgumentNullException);
    EXPECT_THROW(WinnersPodium({nullptr, a}), ArgumentException);
    EXPECT_THROW(MatchRoomInfo({}, {}, 10), ArgumentNullException);
    EXPECT_THROW(MatchRoomInfo("Defuse", "Sandstone", 0), ArgumentOutOfRangeException);
    EXPECT_TRUE(PlayerAttributes::CreateRandom(true).Nickname.starts_with("BOT_"));
    EXPECT_FALSE(PlayerAttributes::CreateRandom(false).Nickname.starts_with("BOT_"));
    EXPECT_FALSE(PlayerAttributes::CreateRandom(true).Avatar);
}

class Countdown : public TimedMatchState {
public:
    Countdown() : TimedMatchState(10) {}
    uint8_t GetId() const override { return 1; }
    void Setup(GameController&) override {}
    void Update() override {
        TimedMatchState::Update();
        if (GetTimeLeft() <= 5) TickClock();
    }
};

TEST(TimedMatchStateTest, TicksOnceASecondAndEndsOnTime) {
    TestRoom room;
    Guest& ann = room.AddInRoom("ann");
    Countdown countdown;
    for (int visit = 0; visit < 2; ++visit) {
        ann.Do([&](RoomClient& client) {
            client.CurrentRoom()->SetProperties(countdown.Init());
            countdown.Enter();
        });
        std::string ticks;
        for (int step = 1; step <= 50; ++step) {
            room.Run(200);
            ann.Do([&](RoomClient&) {
                EXPECT_EQ(countdown.IsFinished(), GameRpcHelper::GetTimePassed() > 10);
                // The sound is in none of the loaded banks.
                try {
                    countdown.Update();
                } catch (const EventNotFoundException&) {
                    ticks += std::to_string(int(GameRpcHelper::GetTimeLeft(10) + 0.5));
                }
            });
        }
        EXPECT_EQ(ticks, "54321");
    }
}

TEST(TimedMatchStateTest, TimePassesAlsoWhenTheClockBeginsAnew) {
    constexpr double period = 4294967.296;
    TestRoom room;
    room.AddInRoom("ann").Do([&](RoomClient& client) {
        for (const double start : {-5.0, period - 5, -period - 5}) {
            client.CurrentRoom()->SetProperties({{"Time", client.Time() + start}});
            EXPECT_NEAR(GameRpcHelper::GetTimePassed(), 5, 0.001);
            EXPECT_NEAR(GameRpcHelper::GetTimeLeft(30), 25, 0.001);
            EXPECT_EQ(GameRpcHelper::GetTimeLeft(3), 0);
        }
    });
}

TEST_F(MatchPartsTest, SoundsOutliveTheirSceneAndBadBanksAreLeftOut) {
    const Ref<GameAudioManager> sounds = GameAudioManager::Instance();
    sounds->Load({"Common", "Missing", "Common", "Game"});
    EXPECT_EQ(log.Count("Common already loaded, ignored!"), 1);
    EXPECT_TRUE(Sound::IsBankLoaded("Game"));
    sounds->PlayClockTick();
    sounds->PlayWarmupClockTick();
    sounds->PlayWarmupClockTickFinish();
    sounds->PlayRewardTick();
    sounds->Unload({"Common"});
    EXPECT_FALSE(Sound::IsBankLoaded("Common"));
    Scenes::Load("Empty");
    Loop::Step(0.02f);
    EXPECT_EQ(GameAudioManager::Instance(), sounds);
}

TEST_F(MatchPartsTest, PlayersComeFromTheirOwnPool) {
    class Skins : public Component, public IPlayerObjects {
    public:
        std::vector<std::string> GetIds() const override { return {"Tr_Sand", "Ct_Blue"}; }
        Ref<Object> Template() const override { return Ref<Object>(&GetObject()); }
        Ref<Object> GetFromPool(const std::string& id, Vector3, const Quaternion&) override {
            return Object::Make(id);
        }
        void ReturnToPool(const Ref<Object>& object) override { returned += object->Name() + " "; }
        std::string returned;
    };
    const Ref<Skins> skins = Object::MakeWith<Skins>("Player");
    GameTemplatePool pool(skins);
    pool.RegisterTemplate<GameRpcHelper>();
    EXPECT_EQ(RoomClient::Current().Objects().Templates().size(), 3u);
    for (const char* name : {"Ct_Blue", "GameRpcHelper"}) {
        const Ref<Object> object = pool.Instantiate(name, {}, {});
        EXPECT_EQ(object->Name(), name);
        EXPECT_TRUE(object->IsActive());
        pool.Destroy(object);
    }
    EXPECT_EQ(skins->returned, "Ct_Blue ");
}

TEST_F(MatchPartsTest, RewardsReachWhoeverListens) {
    TestRoom room;
    std::string heard;
    std::vector<Guest*> guests;
    for (const char* name : {"ann", "bob"}) {
        Guest& guest = room.AddConnected(name);
        guest.Do([&](RoomClient& client) {
            SampleMatch::Begin();
            client.JoinOrCreateRoom("A", {});
        });
        ASSERT_TRUE(
            room.Until([&] { return guest.Do([](RoomClient&) { return GameRpcHelper::IsInitialized(); }); }));
        guests.push_back(&guest);
    }
    guests[1]->Do([&](RoomClient&) {
        GameRpcHelper::Instance()->OnRewardHandler = [&](const RewardMessage& reward,
                                                         const RoomPlayer& sender) {
            heard += sender.Nickname() + std::to_string(reward.ItemDefinitionId) + "/" +
                     std::to_string(reward.Gold);
        };
    });
    const RewardMessage reward{.ItemDefinitionId = 12, .Gold = 3000, .Type = RewardType::GoodGame};
    EXPECT_EQ(WriteRecord(reward), (std::vector<uint8_t>{12, 0, 0, 0, 0, 249, 2, 200, 3, 0, 0, 0, 0}));
    guests[0]->Do([&](RoomClient&) { GameRpcHelper::Instance()->OnReward(reward); });
    room.Run(500);
    EXPECT_EQ(heard, "ann12/3000");
}

}  // namespace
}  // namespace game
