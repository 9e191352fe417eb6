#include <gtest/gtest.h>

#include "player/bomb/bomb_controller.h"
#include "player/bomb/defuse_kit_controller.h"
#include "player/drops/weapon_drop_message.h"
#include "player/guns/gun_controller.h"
#include "player/test_players.h"
#include "player/weaponry_controller.h"
#include "player/weapons/weapon_asset_names.h"

namespace game {
namespace {

// Writes down what the bomb tells.
class BombStory : public Component, public IBombListener {
public:
    void OnBombPlantError() override { Add("error"); }
    void OnBombPlanting() override { Add("planting"); }
    void OnBombPlanted(const RoomPlayer& planter, float) override { Add("planted:" + planter.Nickname()); }
    void OnBombBeepSignal() override { ++beeps; }
    void OnDetonated(const RoomPlayer& planter) override { Add("detonated:" + planter.Nickname()); }
    void OnDefusingBomb() override { Add("defusing"); }
    void OnDefused(const RoomPlayer& sapper, float) override { Add("defused:" + sapper.Nickname()); }

    std::string text;
    int beeps = 0;

private:
    void Add(const std::string& word) {
        if (!text.ends_with(word + " ")) text += word + " ";
    }
};

// Ann defends, and Bob has the bomb.
class BombTest : public testing::Test {
protected:
    BombTest() {
        Add("ann", Team::Ct, {1, 0, 1.3f});
        Add("bob", Team::Tr, {0, 0, 1});
        players.As("ann",
                   [&] { players.Find("ann")->WeaponryController()->SetWeapon(WeaponId::DefuseKit, {}); });
        players.As("bob", [] { BombManager::Instance()->SetInitBomberIsMe(); });
        players.Run(0.3f);
    }
    void Add(const std::string& name, Team team, Vector3 place) {
        players.Add(name, team, place);
        players.As(name, [&] {
            const auto weapons = WeaponAssetNames::LoadWeaponParametersByIds({WeaponId::Bomb, WeaponId::G22});
            const Ref<BombStory> story = Object::MakeWith<BombStory>("story");
            stories[name] = story.Get();
            story->StartRoutine(Begin(weapons, story));
        });
        players.Run(0.3f);
        // A life that the manager gets to know of.
        players.As(name, [&] { players.Find(name)->DestroyPlayer(); });
        players.Run(0.3f);
        players.Spawn(name, team, place);
        players.Run(0.3f);
        players.As(name, [&] {
            WeaponDropManager::Instance()->BindPlayer(players.Find(name)->WeaponryController());
        });
    }
    static Routine Begin(std::vector<Ref<WeaponParameters>> weapons, Ref<BombStory> story) {
        co_yield WeaponDropManager::Instantiate(weapons);
        co_yield BombManager::Instantiate();
        BombManager::Instance()->SetBombListener(Ref<IBombListener>(story.Get()));
    }
    template <class F>
    auto Bomb(const std::string& seenBy, F&& question) {
        return players.As(seenBy, [&] { return question(*BombManager::Instance()); });
    }
    bool IsPlanted(const std::string& seenBy) {
        return Bomb(seenBy, [](BombManager& bomb) { return bomb.IsBombPlanted(); });
    }
    bool HasBomb(const std::string& who, const std::string& seenBy) {
        return players.As(seenBy,
                          [&] { return players.Find(who)->WeaponryController()->HasWeapon(WeaponId::Bomb); });
    }
    void Plant() {
        players.inputs["bob"].Fire = true;
        players.room.Until([&] { return !HasBomb("bob", "bob"); });
        players.inputs["bob"] = {};
        players.Run(0.3f);
        ASSERT_TRUE(IsPlanted("ann"));
    }
    int Health(const std::string& name) {
        return players.As("ann", [&] {
            const Ref<PlayerController> player = players.Find(name);
            return player ? player->GetHealth() : 0;
        });
    }

    TestPlayers players;
    std::map<std::string, BombStory*> stories;
};

TEST_F(BombTest, IsPlantedByHoldingFireLongEnoughInASite) {
    players.As("bob", [&] {
        EXPECT_EQ(players.Find("bob")->WeaponryController()->CurrentWeapon()->WeaponId(), WeaponId::Bomb);
    });
    EXPECT_TRUE(Bomb("ann", [&](BombManager& bomb) {
        return bomb.IsBomberPlayer(players.Find("bob")->Player()) && !bomb.IsBomberMe();
    }));
    // Let go too early, they begin anew.
    players.Run(1);
    players.inputs["bob"].Fire = true;
    players.Run(2.8f);
    EXPECT_EQ(players.As("bob",
                         [&] {
                             return dynamic_cast<BombController&>(
                                        *players.Find("bob")->WeaponryController()->CurrentWeapon())
                                 .State();
                         }),
              BombState::Planting);
    players.inputs["bob"] = {};
    players.Run(1);
    EXPECT_FALSE(IsPlanted("bob"));

    Plant();
    EXPECT_EQ(stories["ann"]->text, "planted:bob ");
    EXPECT_EQ(stories["bob"]->text, "planting planted:bob ");
    players.Run(1);
    EXPECT_GE(stories["ann"]->beeps, 1);
    EXPECT_FALSE(HasBomb("bob", "ann"));
    EXPECT_LT(Bomb("ann", [](BombManager& bomb) { return std::abs(bomb.GetBombPosition().y); }), 0.2f);

    // A new round knows nothing of it.
    players.As("ann", [] { BombManager::Instance()->ReCreate(); });
    players.Run(0.3f);
    EXPECT_FALSE(IsPlanted("ann") || IsPlanted("bob"));
    EXPECT_FALSE(Bomb("bob", [](BombManager& bomb) { return bomb.IsBomberInitialized(); }));
    EXPECT_EQ(players.complaints, "");
}

TEST_F(BombTest, WhoeverHoldsFireAfterPlantingShootsWithTheNextPress) {
    const auto rounds = [&] {
        return players.As("bob", [&] {
            const WeaponryController& weaponry = *players.Find("bob")->WeaponryController();
            return dynamic_cast<GunController&>(*weaponry.CurrentWeapon()).MagazineCapacity();
        });
    };
    players.As("bob", [&] {
        players.Find("bob")->WeaponryController()->SetWeapon(WeaponId::G22, WeaponSetMode::OnlySet);
    });
    players.inputs["bob"].Fire = true;
    players.room.Until([&] { return !HasBomb("bob", "bob"); });
    const int before = rounds();
    players.Run(2);
    EXPECT_EQ(rounds(), before);
    players.inputs["bob"].Fire = false;
    players.Run(0.1f);
    players.inputs["bob"].Fire = true;
    players.Run(0.1f);
    EXPECT_LT(rounds(), before);
}

TEST_F(BombTest, IsDefusedByWhoeverHoldsOnNearIt) {
    Plant();
    players.inputs["ann"].Action = true;
    players.Run(3);
    players.As("ann", [&] {
        const auto& kit =
            dynamic_cast<DefuseKitController&>(*players.Find("ann")->WeaponryController()->CurrentKit());
        EXPECT_TRUE(kit.IsMovementLocked());
        EXPECT_NEAR(kit.GetProgress(), 1 - 3 / 7.0f, 0.06f);
        EXPECT_NEAR(kit.GetProgressTime(), 4, 0.4f);
    });
    // Others see it.
    players.As("bob", [&] {
        const auto& kit =
            dynamic_cast<DefuseKitController&>(*players.Find("ann")->WeaponryController()->CurrentKit());
        EXPECT_EQ(kit.State(), DefuseKitState::Defusing);
    });
    // Let go, all is to do again.
    players.inputs["ann"] = {};
    players.Run(5);
    EXPECT_FALSE(Bomb("bob", [](BombManager& bomb) { return bomb.IsDone(); }));
    players.inputs["ann"].Action = true;
    players.Run(6.5f);
    EXPECT_FALSE(Bomb("bob", [](BombManager& bomb) { return bomb.IsDone(); }));
    players.Run(1.2f);
    EXPECT_TRUE(Bomb("bob", [](BombManager& bomb) { return bomb.IsDefused(); }));
    EXPECT_EQ(stories["ann"]->text, "planted:bob defusing defused:ann ");
    // Who comes later finds the same.
    Add("cat", Team::Ct, {5, 0, 5});
    EXPECT_TRUE(Bomb("cat", [](BombManager& bomb) { return bomb.IsDefused(); }));
    EXPECT_EQ(players.complaints, "");
}

TEST_F(BombTest, GoesOffAndHurtsWhoIsNear) {
    Add("cat", Team::Ct, {0, 0, 18});
    Add("dan", Team::Ct, {0, 0, 27});
    Plant();
    players.Run(38);
    EXPECT_EQ(Health("ann"), 100);
    players.Run(3);
    EXPECT_TRUE(Bomb("cat", [](BombManager& bomb) { return bomb.IsDetonated(); }));
    // By the clock: frames that come late take none of them away.
    EXPECT_EQ(stories["cat"]->beeps, 75);
    EXPECT_EQ(Health("ann"), 0);
    EXPECT_EQ(Health("bob"), 0);
    EXPECT_GT(Health("cat"), 0);
    EXPECT_LT(Health("cat"), 100);
    EXPECT_EQ(Health("dan"), 100);
    EXPECT_EQ(players.complaints, "");
}

TEST_F(BombTest, FallsWithItsCarrierAndGoesToWhoTakesIt) {
    players.As("ann", [] { WeaponDropManager::Instance()->TakeRule = [](WeaponId) { return false; }; });
    players.As("bob", [&] { players.Find("bob")->Die(); });
    players.Run(1);
    const auto isFree = [](BombManager& bomb) { return bomb.IsBomberInitialized() && !bomb.IsBomberMe(); };
    EXPECT_TRUE(Bomb("bob", isFree));
    const Vector3 bomb = players.As("ann", [] {
        const auto& lying = WeaponDropManager::Instance()->GetDroppedWeapons();
        EXPECT_EQ(lying.size(), 1u);
        return lying.begin()->second->GetObject().Position();
    });
    EXPECT_LT(Vector3::Distance(bomb, {0, 0, 1}), 3);
    // They come by.
    players.Spawn("bob", Team::Tr, {bomb.x, 0, bomb.z});
    players.Run(0.3f);
    players.As("bob",
               [&] { WeaponDropManager::Instance()->BindPlayer(players.Find("bob")->WeaponryController()); });
    players.Run(0.5f);
    EXPECT_TRUE(Bomb("bob", [](BombManager& bomb) { return bomb.IsBomberMe(); }));
    EXPECT_TRUE(
        Bomb("ann", [&](BombManager& bomb) { return bomb.IsBomberPlayer(players.Find("bob")->Player()); }));
}

// The bomb lies there, and she may not take it.
TEST_F(BombTest, LeavesGunsBesideItToDefenders) {
    players.As("ann", [] {
        WeaponDropManager::Instance()->TakeRule = [](WeaponId id) { return id != WeaponId::Bomb; };
    });
    players.As("bob", [&] { players.Find("bob")->Die(); });
    players.Run(0.5f);
    players.As("ann", [&] {
        WeaponDropMessage gun;
        gun.weaponId = WeaponId::G22;
        gun.position = players.Find("ann")->Transform().Position() + Vector3::Up * 0.2f;
        WeaponDropManager::Instance()->DropImmediately(gun);
    });
    players.Run(1);
    players.As("ann", [&] {
        EXPECT_TRUE(players.Find("ann")->WeaponryController()->HasWeapon(WeaponId::G22));
        EXPECT_EQ(WeaponDropManager::Instance()->GetDroppedWeapons().size(), 1u);
    });
}

TEST_F(BombTest, FallsAgainWhenWhoReachesForItDies) {
    players.As("ann", [] { WeaponDropManager::Instance()->TakeRule = [](WeaponId) { return false; }; });
    players.As("bob", [&] { players.Find("bob")->Die(); });
    players.Run(0.3f);
    Add("cat", Team::Tr, {30, 0, 0});
    players.As("cat", [&] {
        players.Find("cat")->Die();
        WeaponDropManager::Instance()->Take(
            WeaponDropManager::Instance()->GetDroppedWeapons().begin()->first);
    });
    players.Run(1);
    for (const char* name : {"ann", "bob", "cat"}) {
        players.As(name, [] {
            const auto& lying = WeaponDropManager::Instance()->GetDroppedWeapons();
            ASSERT_EQ(lying.size(), 1u);
            EXPECT_LT(Vector3::Distance(lying.begin()->second->GetObject().Position(), {0, 0, 1}), 3);
        });
    }
}

TEST_F(BombTest, FallsWhereItsCarrierWasWhenTheyLeave) {
    players.As("ann", [] { WeaponDropManager::Instance()->TakeRule = [](WeaponId) { return false; }; });
    players.As("bob", [] { RoomClient::Current().LeaveRoom(false); });
    players.Run(1);
    players.As("ann", [] {
        const auto& lying = WeaponDropManager::Instance()->GetDroppedWeapons();
        ASSERT_EQ(lying.size(), 1u);
        EXPECT_LT(Vector3::Distance(lying.begin()->second->GetObject().Position(), {0, 0, 1}), 2);
    });
}

// Another client can send anything. The order matters: each call would work if it came from who it names.
TEST_F(BombTest, NobodyPlantsOrDefusesForAnother) {
    const auto send = [&](const char* name, auto... arguments) {
        players.As("ann", [&] { BombManager::Instance()->PhotonView()->CallBuffered(name, {arguments...}); });
        players.Run(0.3f);
    };
    const auto idOf = [&](const char* name) {
        return players.As("ann", [&] { return players.Find(name)->PlayerViewId(); });
    };
    send("DoneViaServer", false, 0, 0.0f);
    send("PlantBombViaServer", idOf("bob"), Vector3(), 0.0f);
    EXPECT_FALSE(IsPlanted("bob"));
    Plant();
    // In no time, too early, and for somebody else.
    players.inputs.erase("ann");
    send("StartDefuseViaServer", idOf("ann"), -1, 0.0f);
    players.Run(0.5f);
    const int ann = players.As("ann", [] { return RoomClient::Current().LocalPlayer().Number(); });
    send("DoneViaServer", true, ann, 30.0f);
    send("DoneViaServer", false, 0, 0.0f);
    EXPECT_FALSE(Bomb("bob", [](BombManager& bomb) { return bomb.IsDone(); }));
    send("BreakDefuseViaServer", idOf("bob"));
    players.Run(6.5f);
    EXPECT_TRUE(Bomb("bob", [](BombManager& bomb) { return bomb.IsDefused(); }));
}

TEST(DefuseKitSnapshotTest, TravelsAsTwoNumbersOfFourBytes) {
    DefuseKitSnapshot snapshot;
    snapshot.state = DefuseKitState::Defusing;
    snapshot.progress = 0.5f;
    RecordStream stream;
    snapshot.Serialize(stream);
    EXPECT_EQ(stream.Bytes(), (std::vector<uint8_t>{1, 0, 0, 0, 0, 0, 0, 0x3F}));
}

}  // namespace
}  // namespace game
