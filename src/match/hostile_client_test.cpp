#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <random>

#include "engine/physics/physics.h"
#include "match/armsrace/arms_race_levels.h"
#include "match/armsrace/arms_race_rpc_helper.h"
#include "match/flags/flag_manager.h"
#include "match/flags/flag_spawn_point.h"
#include "match/seasonal/santa_clause_manager.h"
#include "match/test_match.h"
#include "matchdata/chat_manager.h"
#include "matchdata/game_rpc_helper.h"
#include "matchdata/next_level_vote_rpc_helper.h"
#include "matchdata/player_properties.h"
#include "matchdata/player_properties_extensions.h"
#include "matchdata/room_properties_extensions.h"
#include "net/room_property_keys.h"
#include "player/bomb/bomb_manager.h"
#include "player/bomb/bomb_site.h"
#include "player/drops/weapon_drop_manager.h"
#include "player/grenades/grenade_manager.h"
#include "player/grenades/grenade_messages.h"

namespace game {
namespace {

// How a mode is played here: quickly.
const std::map<std::string, double> settings{
    {"_warmupDuration", 1},  {"_startingDuration", 1},        {"_deathMatchDuration", 400},
    {"_winnersDuration", 1}, {"_statisticsDuration", 1},      {"_levelUpDuration", 1},
    {"_rewardDuration", 1},  {"_nextLevelVotingDuration", 1}, {"_waitForNextGameTime", 1},
    {"_respawnTime", 1},     {"_untouchableDuration", 0.1}};

// Ann and Bob play a match; Mallory's client says whatever it likes.
void Begin(TestMatch& match) {
    match.isAttacked = true;
    match.level = "Harbour";
    for (const char* name : {"ann", "bob", "mallory"}) match.Enter(name);
    match.ChangeTeam("ann", Team::Ct);
    match.ChangeTeam("bob", Team::Tr);
    match.ChangeTeam("mallory", Team::Ct);
}

class HostileClient : public testing::TestWithParam<const char*> {
protected:
    // The room's hub complains as well.
    Client hub;
    Client::Scope scope{hub};
    CapturedLog log;

    // What all must agree on, as somebody knows it. Mallory may do to herself whatever she likes.
    std::string SeenBy(const std::string& observer) {
        return match.As(observer, [&] {
            const Room& room = *RoomClient::Current().CurrentRoom();
            std::string seen = FormatText("state {0}, visible {1}",
                                          RoomPropertiesExtensions::GetGameState(room), room.IsVisible());
            for (const RoomPlayer& player : room.Players()) {
                if (player.Nickname() == "mallory") continue;
                using Get = PlayerPropertiesExtensions;
                seen +=
                    FormatText("; {0} {1} health {2}+{3} {4}:{5}", player.Nickname(), Get::GetTeam(player),
                               PlayerProperties::GetHealth(player), PlayerProperties::GetArmor(player),
                               Get::GetKills(player), Get::GetDeaths(player));
            }
            if (BombManager::IsInitialized()) {
                const BombManager& bomb = *BombManager::Instance();
                for (const RoomPlayer& player : room.Players()) {
                    if (bomb.IsBomberPlayer(player)) seen += "; bomb with " + player.Nickname();
                }
                seen += FormatText("; planted {0}, done {1}", bomb.IsBombPlanted(), bomb.IsDone());
            }
            if (FlagManager::IsInitialized()) {
                for (const Team team : {Team::Ct, Team::Tr}) {
                    const TeamFlagState& flag = FlagManager::Instance()->GetFlagState(team);
                    seen += FormatText("; flag {0} {1} with {2}", team, flag.State, flag.PlayerId);
                }
            }
            if (NextLevelVoteRpcHelper::IsInitialized())
                seen += FormatText("; voting {0}", NextLevelVoteRpcHelper::Instance()->VoteInProgress());
            return seen;
        });
    }
    void TakeFlag(const std::string& name) {
        match.As(name, [] {
            for (const Ref<FlagSpawnPoint>& point : Scenes::FindComponents<FlagSpawnPoint>()) {
                if (FlagManager::IsInitialized() && point->Team() == Team::Tr)
                    GameController::Instance()->PlayerController()->Transform().SetPosition(
                        point->GetObject().Position());
            }
        });
    }
    // The networked objects of the room, as Mallory knows them.
    std::vector<Ref<RoomView>> Views() {
        std::vector<Ref<RoomView>> views;
        for (int id = 1; id < 4000; ++id) {
            if (const Ref<RoomView> view = RoomClient::Current().Objects().Find(id)) views.push_back(view);
        }
        return views;
    }
    // Says it to every object of the room that has such a call.
    void Call(std::string_view name, const RoomList& arguments) {
        match.As("mallory", [&] {
            for (const Ref<RoomView>& view : Views()) {
                for (const Ref<RoomCallTarget>& target : view->GetObject().FindAll<RoomCallTarget>()) {
                    if (target->Calls().Find(name)) view->CallBuffered(name, arguments);
                }
            }
        });
    }
    RoomValue AnyValue() {
        switch (random() % 12) {
            case 0:
                return nullptr;
            case 1:
                return bool(random() % 2);
            case 2:
                return uint8_t(random() % 4);
            case 3:
                return int32_t(random() % 4000);
            case 4:
                return -3e38f;
            case 5:
                return 1e300;
            case 6:
                return std::string(random() % 300, 'x');
            case 7:
                return RoomBytes(random() % 300, uint8_t(random()));
            case 8:
                return Vector3{1e30f, 0, -1e30f};
            case 9:
                return Quaternion();
            case 10:
                return RoomPlayerNumber{int32_t(random() % 4)};
            default:
                return RoomTable{{"x", RoomList{1, 2}}};
        }
    }

    std::mt19937 random{7};
    TestMatch match{GetParam(), settings};
};

TEST_P(HostileClient, ChangesNothingForTheOthers) {
    Begin(match);
    const bool hasRounds = std::string(GetParam()) == GameModeNames::Defuse;
    ASSERT_TRUE(match.Until(
        [&] { return match.AllIn(hasRounds ? GameStateId::RoundRunning : GameStateId::Playing); }));
    ASSERT_TRUE(match.Until([&] { return match.IsAlive("ann") && match.IsAlive("bob"); }));
    match.Run(2500);
    // There is something to take and to heal.
    match.Shoot("bob", "ann", WeaponId::AKR, 150);
    TakeFlag("ann");
    match.Run(1000);
    const std::string before = SeenBy("ann");
    const std::string taken =
        std::string(GetParam()) == "CaptureTheFlag" ? "flag Tr 3 with 1" : "health 50+0";
    if (std::string(GetParam()) != "SantaClaus") EXPECT_NE(before.find(taken), before.npos) << before;
    EXPECT_EQ(SeenBy("bob"), before);
    const auto isAsBefore = [&](const std::string& attack) {
        match.Run(300);
        EXPECT_EQ(SeenBy("ann"), before) << attack;
        EXPECT_EQ(SeenBy("bob"), before) << attack;
        return !HasFailure();
    };

    // What only the others may say, with arguments that would count from them.
    const int annsView =
        match.As("ann", [] { return PlayerManager::Instance()->Controller()->PlayerViewId(); });
    const int bobsView =
        match.As("bob", [] { return PlayerManager::Instance()->Controller()->PlayerViewId(); });
    for (const int view : {annsView, bobsView}) {
        const Vector3 place{1, 1, 1};
        const std::pair<const char*, RoomList> attacks[] = {
            {"InstantiateViaServer", {1000000, 1000000, true, true, 1e9f}},
            {"DieViaServer", {}},
            {"BuryViaServer", {}},
            {"HealthViaServer", {1, 0, 0}},
            {"SetInitBomberIsMeViaServer", {view, place, place}},
            {"PlantBombViaServer", {view, place, 0.0f}},
            {"StartDefuseViaServer", {view, -1, 0.0f}},
            {"FixInactiveBomberViaServer", {view, place, place}},
            {"DoneViaServer", {false, 0, 0.0f}},
            {"InitSpawnViaServer", {}},
            {"PickupFlagViaServer", {Team::Ct, view, place}},
            {"CaptureTheFlagViaServer", {view, Team::Tr}},
            {"ThrowFlagViaServer", {view, Team::Tr, place}},
            {"TryBeSantaViaServer", {view}},
            {"SantaClauseDiedViaServer", {view / 1000, place, Quaternion(), place}},
            {"StopVotingViaServer", {}},
            {"TakeViaServer", {WriteRecord(WeaponTakeMessage{0, view})}},
            {"DropImmediatelyViaServer",
             {WriteRecord(WeaponDropMessage{.weaponId = WeaponId::Bomb, .viewId = view})}},
        };
        for (const auto& [name, arguments] : attacks) {
            Call(name, arguments);
            ASSERT_TRUE(isAsBefore(name));
        }
    }

    // Anything, said to everything that isn't hers.
    std::vector<std::pair<int, std::string_view>> calls;
    match.As("mallory", [&] {
        for (const Ref<RoomView>& view : Views()) {
            if (view->IsMine()) continue;
            for (const Ref<RoomCallTarget>& target : view->GetObject().FindAll<RoomCallTarget>()) {
                for (const RoomCalls::Entry& call : target->Calls().Entries())
                    calls.emplace_back(view->Id(), call.name);
            }
        }
    });
    EXPECT_GT(calls.size(), 10u);
    for (int i = 0; i < 10; ++i) {
        for (const auto& [id, name] : calls) {
            RoomList arguments;
            for (size_t left = random() % 6; left > 0; --left) arguments.push_back(AnyValue());
            match.As("mallory", [&] {
                if (const Ref<RoomView> view = RoomClient::Current().Objects().Find(id))
                    view->Call(name, arguments);
            });
        }
        match.Run(500);
    }
    ASSERT_TRUE(isAsBefore("nonsense"));

    // Things of which the room has one, taken and destroyed; and more players than anybody is.
    match.As("mallory", [&] {
        RoomObjects& objects = RoomClient::Current().Objects();
        objects.SetPool(std::make_shared<ToyPool>());
        for (const char* name :
             {"BombManager", "GameRpcHelper", "ChatManager", "WeaponDropManager", "FlagManager"})
            objects.Destroy(objects.Instantiate(name, {}, {}));
        for (int i = 0; i < 200; ++i) objects.Instantiate("Ct_Blue", {}, {});
    });
    ASSERT_TRUE(isAsBefore("objects"));

    // Properties of other types, and tables in tables, for herself, the others and the room.
    match.As("mallory", [&] {
        RoomValue deep = 1;
        for (int i = 0; i < 6; ++i) deep = RoomTable{{"x", deep}};
        RoomTable wrong{{"deep", deep}};
        for (const char* key : {"team", "score", "kills", "death", "assists", "mvp", "money", "ping", "uid",
                                "avatar", "bot", "badgeId"})
            wrong.Set(key, RoomList{"nonsense"});
        for (const char* key : {"health", "armor"}) wrong.Set(key, 1000000);
        for (const RoomPlayer& player : RoomClient::Current().Players()) player.SetProperties(wrong);
        RoomClient::Current().CurrentRoom()->SetVisible(false);
        // Her own copy of the match ends with it.
        RoomClient::Current().CurrentRoom()->SetProperties({{"Time", 0.0}, {"C2", GameStateId::End}});
    });
    ASSERT_TRUE(isAsBefore("properties"));

    // Whoever comes now sees the same as the others.
    match.Enter("cat");
    EXPECT_TRUE(match.Until([&] { return SeenBy("cat") == SeenBy("ann"); })) << SeenBy("cat") << "\n"
                                                                             << SeenBy("ann");
}

// What Mallory says of herself counts, but only as much as she could do.
class HostileDeeds : public testing::Test {
protected:
    // Until the fight; Mallory is there.
    void Begin(const char* mode, Team mallory = Team::Ct) {
        match = std::make_unique<TestMatch>(mode, settings);
        match->isAttacked = true;
        match->level = "Harbour";
        for (const char* name : {"ann", "bob", "mallory"}) match->Enter(name);
        match->ChangeTeam("ann", Team::Ct);
        match->ChangeTeam("bob", TeamUtils::GetOpposite(mallory));
        match->ChangeTeam("mallory", mallory);
        const bool hasRounds = std::string(mode) == GameModeNames::Defuse;
        ASSERT_TRUE(match->Until(
            [&] { return match->AllIn(hasRounds ? GameStateId::RoundRunning : GameStateId::Playing); }));
        ASSERT_TRUE(match->Until([&] { return match->IsAlive("ann") && match->IsAlive("mallory"); }));
        match->Run(1000);
    }
    // By everybody, and by somebody who comes only now.
    template <class F>
    void ExpectForAll(const char* what, F&& isSo) {
        for (const char* name : {"ann", "bob"})
            EXPECT_TRUE(match->Until([&] { return match->As(name, isSo); })) << name << " " << what;
        const std::string late = "late" + std::to_string(match->names.size());
        match->Enter(late);
        EXPECT_TRUE(match->Until([&] { return match->As(late, isSo); })) << late << " " << what;
    }
    int ViewOf(const char* name) {
        return match->As(name, [] { return PlayerManager::Instance()->Controller()->PlayerViewId(); });
    }

    std::unique_ptr<TestMatch> match;
};

TEST_F(HostileDeeds, DoesntDecideARoundWithTheBomb) {
    Begin(GameModeNames::Defuse, Team::Tr);
    const int self = ViewOf("mallory");
    const Vector3 site =
        match->As("ann", [] { return BombManager::Instance()->BombSites().front()->RandomPosition(); });
    const auto say = [&](const char* name, const RoomList& arguments) {
        match->As("mallory", [&] { BombManager::Instance()->PhotonView()->CallBuffered(name, arguments); });
        match->Run(300);
    };
    const auto isPlanted = [&] {
        return match->As("ann", [] { return BombManager::Instance()->IsBombPlanted(); });
    };
    say("PlantBombViaServer", {self, site + Vector3{0, 500, 0}, 0.0f});
    say("PlantBombViaServer", {self, site + Vector3{40, 0, 0}, 0.0f});
    EXPECT_FALSE(isPlanted());
    say("PlantBombViaServer", {self, site, 0.0f});
    EXPECT_TRUE(isPlanted());

    // Nobody else could defuse it meanwhile.
    say("StartDefuseViaServer", {self, -1, 1e9f});
    match->As("ann", [] { BombManager::Instance()->StartDefuse(1000, 1); });
    EXPECT_TRUE(
        match->Until([&] { return match->As("ann", [] { return BombManager::Instance()->IsSapperMe(); }); }));
    // Whoever comes now can't see in which team she was.
    match->As("mallory", [] { GameManager::Instance()->ExitGame(); });
    match->Run(500);
    ExpectForAll("sees it planted",
                 [] { return BombManager::IsInitialized() && BombManager::Instance()->IsBombPlanted(); });
}

// She begins and breaks off again and again.
TEST_F(HostileDeeds, KeepsNobodyFromDefusing) {
    Begin(GameModeNames::Defuse);
    const int self = ViewOf("mallory"), bob = ViewOf("bob");
    match->As("bob", [&] {
        const BombManager& bomb = *BombManager::Instance();
        bomb.PhotonView()->CallBuffered("PlantBombViaServer",
                                        {bob, bomb.BombSites().front()->RandomPosition(), 0.0f});
    });
    // Her own copy would break off by itself.
    match->As("mallory", [] {
        BombManager::Instance()->UnbindPlayer(PlayerManager::Instance()->Controller()->WeaponryController());
    });
    match->Run(500);
    const auto stutter = [&] {
        match->As("mallory", [&] {
            RoomView& bomb = *BombManager::Instance()->PhotonView();
            bomb.CallBuffered("BreakDefuseViaServer", {self});
            bomb.CallBuffered("StartDefuseViaServer", {self, -1, 0.0f});
        });
    };
    bool isAtIt = false;
    for (int i = 0; i < 200 && !isAtIt; ++i) {
        // As often as the hub lets her.
        if (i % 10 == 0) stutter();
        match->Run(33);
        isAtIt = i > 20 && match->As("ann", [] {
            BombManager::Instance()->StartDefuse(1000, 1);
            return BombManager::Instance()->IsSapperMe();
        });
    }
    EXPECT_TRUE(isAtIt);
}

// Nobody could kill her.
TEST_F(HostileDeeds, LosesARoundWithoutABody) {
    Begin(GameModeNames::Defuse);
    match->As("mallory", [] {
        RoomClient::Current().Objects().Destroy(&PlayerManager::Instance()->Controller()->GetObject());
    });
    match->Run(500);
    ASSERT_TRUE(match->Shoot("bob", "ann"));
    EXPECT_TRUE(match->Until([&] { return match->AllIn(GameStateId::RoundStarting); }));
}

// A shot from behind, as one of them.
TEST_F(HostileDeeds, LeavesHerBodyWithHerTeam) {
    Begin(GameModeNames::DeathMatch);
    const int self = ViewOf("mallory");
    match->As("mallory",
              [] { PlayerPropertiesExtensions::SetTeam(RoomClient::Current().LocalPlayer(), Team::Tr); });
    ExpectForAll("sees no body", [&] {
        const Ref<RoomView> body = RoomClient::Current().Objects().Find(self);
        return !body || !body->Find<PlayerController>()->IsPresent();
    });
}

TEST_F(HostileDeeds, ComesBackWithTheNextRound) {
    Begin(GameModeNames::Defuse);
    match->Enter("cat");
    match->ChangeTeam("cat", Team::Ct);
    ASSERT_TRUE(match->Shoot("bob", "mallory"));
    ASSERT_TRUE(match->Until([&] { return !match->IsAlive("mallory"); }));
    for (int i = 0; i < 5; ++i) {
        match->As("mallory", [] {
            PlayerManager::Instance()->Instantiate(Team::Ct, {}, {}, 100, 100, true, true, 100);
        });
        match->Run(300);
        EXPECT_FALSE(match->IsAlive("mallory"));
    }
    ExpectForAll("sees her dead", [&] { return PlayerProperties::IsDead(match->Find("mallory")); });
    ASSERT_TRUE(match->Shoot("bob", "ann"));
    ASSERT_TRUE(match->Until([&] { return match->AllIn(GameStateId::RoundStarting); }));
    EXPECT_TRUE(match->Until([&] { return match->IsAlive("mallory"); }));
}

TEST_F(HostileDeeds, HasOneBody) {
    Begin(GameModeNames::DeathMatch);
    const auto place = [&] {
        return match->As(
            "ann", [] { return GameController::Instance()->PlayerController()->Transform().Position(); });
    };
    match->As("mallory", [&] {
        RoomObjects& objects = RoomClient::Current().Objects();
        objects.SetPool(std::make_shared<ToyPool>());
        for (int i = 0; i < 15; ++i) {
            const Ref<Object> body = objects.Instantiate("Ct_Blue", place(), {});
            body->Find<RoomView>()->CallBuffered("InstantiateViaServer", {100, 100, true, false, 0.0f});
        }
    });
    match->Run(1000);
    match->As("ann", [&] {
        const auto there = Physics::OverlapSphere(
            GameController::Instance()->PlayerController()->Transform().Position() + Vector3::Up, 0.3f,
            Layers::MaskOf(Layers::Default));
        EXPECT_EQ(there.size(), 1u) << "only her own";
    });
}

TEST_F(HostileDeeds, FreezesNobodyWithGrenades) {
    Begin(GameModeNames::Defuse);
    match->As("mallory", [] {
        GrenadeManager& grenades = *GrenadeManager::Instance();
        for (int i = 0; i < 300; ++i) {
            grenades.ThrowGrenade(WeaponId::GrenadeSmoke, {0, 2, 0}, {}, 0, ThrowType::Near,
                                  InventoryItemId::None);
            GrenadeDetonationMessage detonation{.grenadeIds = {i}, .positions = {{0, 1, 0}}};
            grenades.PhotonView()->CallBuffered("DetonateViaServer", {WriteRecord(detonation)});
        }
    });
    match->Run(500);
    EXPECT_LE(match->As("ann", [] { return GrenadeManager::Instance()->ActiveGrenades().size(); }), 8u);
}

TEST_F(HostileDeeds, ClimbsNoFasterThanOthers) {
    Begin(GameModeNames::ArmsRace);
    match->As("mallory", [] {
        // Her own copy believes it.
        RoomClient::Current().LocalPlayer().SetProperties({{"score", 16}, {"Level", 16}});
        for (int level = 1; level <= 16; ++level)
            ArmsRaceRpcHelper::Instance()->PhotonView()->CallBuffered("LevelUpViaServer", {level});
    });
    match->Run(1000);
    ExpectForAll("sees how far she is",
                 [&] { return ArmsRaceLevels::GetLevel(match->Find("mallory")) == 6; });
    EXPECT_EQ(match->StateOf("ann"), GameStateId::Playing);
}

TEST_F(HostileDeeds, BringsOneFlagHomeAtATime) {
    Begin(GameModeNames::CaptureTheFlag);
    const int self = ViewOf("mallory");
    match->Run(8000);
    match->As("mallory", [&] {
        RoomView& flags = *FlagManager::Instance()->PhotonView();
        for (int i = 0; i < 5; ++i) {
            flags.CallBuffered("PickupFlagViaServer", {Team::Tr, self, Vector3()});
            flags.CallBuffered("CaptureTheFlagViaServer", {self, Team::Tr});
        }
        flags.CallBuffered("PickupFlagViaServer", {Team::Ct, self, Vector3()});
    });
    match->Run(1000);
    ExpectForAll("sees one point, and one flag with her", [&] {
        return FlagManager::IsInitialized() &&
               RoomPropertiesExtensions::GetTeamScore(*RoomClient::Current().CurrentRoom(), Team::Ct) == 1 &&
               FlagManager::Instance()->GetFlagState(Team::Tr).PlayerId == self &&
               FlagManager::Instance()->GetFlagState(Team::Ct).State == TeamFlagState::StateAtBase;
    });
}

// Numbers that are some, but that nothing in a match has.
TEST_F(HostileDeeds, PutsNothingOutOfTheWorld) {
    Begin(GameModeNames::Defuse);
    for (const float far : {1e5f, 1e12f, 3e38f}) {
        const Vector3 places[] = {{0, 2, 0}, {far, far, -far}, {0, -far, 0}};
        match->As("mallory", [&] {
            for (const Vector3 position : places) {
                const WeaponDropMessage gun{.weaponId = WeaponId::AKR,
                                            .position = position,
                                            .rotation = places[1],
                                            .velocity = places[1],
                                            .angularVelocity = places[1]};
                WeaponDropManager::Instance()->PhotonView()->CallBuffered("DropImmediatelyViaServer",
                                                                          {WriteRecord(gun)});
                GrenadeManager::Instance()->ThrowGrenade(WeaponId::GrenadeSmoke, position, places[1], far,
                                                         ThrowType::Far, InventoryItemId::None);
            }
            HitsMessage hits{.position = places[1], .direction = places[1], .weaponId = WeaponId::AKR};
            hits.hits.assign(3, {.Origin = places[1],
                                 .Point = places[1],
                                 .Impulse = far,
                                 .Damage = 1,
                                 .ArmorPenetration = -far,
                                 .Bone = BoneId(200)});
            const Ref<PlayerController> bob =
                PlayerManager::Instance()->GetController(match->Find("bob").Number());
            const Ref<PlayerController>& self = PlayerManager::Instance()->Controller();
            bob->HitController()->StrictHit(hits, self->HitController());
            self->Transform().SetPosition(places[1]);
        });
        match->Run(1000);
    }
    for (const char* name : {"ann", "bob"}) {
        EXPECT_TRUE(match->IsAlive(name));
        match->As(name, [&] {
            const Ref<PlayerController> mallory =
                PlayerManager::Instance()->GetController(match->Find("mallory").Number());
            if (mallory) EXPECT_TRUE(LevelDefinition::Reaches(mallory->Transform().Position()));
            EXPECT_EQ(WeaponDropManager::Instance()->GetDroppedWeapons().size(), 9u);
            for (const auto& [id, weapon] : WeaponDropManager::Instance()->GetDroppedWeapons())
                EXPECT_TRUE(LevelDefinition::Reaches(weapon->GetObject().Position())) << id;
        });
    }
}

// Who isn't there can't be hit, and would keep for ever what they have.
TEST_F(HostileDeeds, KeepsNoFlagWithoutABody) {
    Begin(GameModeNames::CaptureTheFlag);
    const int nobody = ViewOf("mallory") + 7;
    const auto isTaken = [] { return FlagManager::Instance()->GetFlagState(Team::Tr).PlayerId > 0; };
    match->As("mallory", [&] {
        FlagManager::Instance()->PhotonView()->CallBuffered("PickupFlagViaServer",
                                                            {Team::Tr, nobody, Vector3()});
    });
    EXPECT_TRUE(match->Until([&] { return match->As("ann", isTaken); }));
    ExpectForAll("sees it fall", [&] { return FlagManager::IsInitialized() && !isTaken(); });
}

// A master can spoil what they like as long as they are there.
TEST_F(HostileDeeds, LeavesAMatchThatEndsRightly) {
    for (const char* mode : {GameModeNames::DeathMatch, GameModeNames::Defuse}) {
        SCOPED_TRACE(mode);
        match = std::make_unique<TestMatch>(mode, [] {
            std::map<std::string, double> brief = settings;
            brief["_deathMatchDuration"] = brief["_roundRunningTime"] = 30;
            return brief;
        }());
        match->isAttacked = true;
        for (const char* name : {"mallory", "ann", "bob", "cat"}) match->Enter(name);
        for (const char* name : {"mallory", "ann"}) match->ChangeTeam(name, Team::Ct);
        for (const char* name : {"bob", "cat"}) match->ChangeTeam(name, Team::Tr);
        const bool hasRounds = std::string(mode) == GameModeNames::Defuse;
        ASSERT_TRUE(match->Until(
            [&] { return match->AllIn(hasRounds ? GameStateId::RoundRunning : GameStateId::Playing); }));
        ASSERT_TRUE(match->Until([&] { return match->IsAlive("ann") && match->IsAlive("bob"); }));
        match->Run(1000);
        ASSERT_TRUE(match->Shoot("ann", "bob"));
        match->Run(1000);
        const int points = hasRounds ? 0 : 1;
        match->As("mallory", [] {
            RoomObjects& objects = RoomClient::Current().Objects();
            RoomClient::Current().CurrentRoom()->SetProperties(
                {{"Time", RoomClient::Current().Time() + 1e6}, {"CtScore", 900}, {"TrScore", "many"}});
            // One after the other: neither is there.
            for (const RoomValue& level : {RoomValue("Nowhere"), RoomValue()})
                RoomClient::Current().CurrentRoom()->SetProperties({{RoomPropertyKeys::Level, level}});
            for (int id = 1; id < 1000; ++id) {
                if (const Ref<RoomView> view = objects.Find(id)) objects.Destroy(&view->GetObject());
            }
        });
        match->Run(1000);
        match->As("mallory", [] { GameManager::Instance()->ExitGame(); });
        match->Run(1000);
        for (const char* name : {"ann", "bob", "cat"}) {
            match->As(name, [&] {
                const Room& room = *RoomClient::Current().CurrentRoom();
                EXPECT_EQ(RoomPropertiesExtensions::GetTeamScore(room, Team::Ct), points) << name;
                EXPECT_EQ(RoomPropertiesExtensions::GetTeamScore(room, Team::Tr), 0) << name;
                EXPECT_TRUE(ChatManager::IsInitialized() && GameRpcHelper::IsInitialized()) << name;
                EXPECT_EQ(GameController::GetLevelName(), GameController::Instance()->Level()->Name())
                    << name;
            });
        }
        if (hasRounds) {
            // The next round has all that it needs.
            ASSERT_TRUE(match->Until([&] { return match->AllIn(GameStateId::RoundStarting); }));
            ASSERT_TRUE(match->Until([&] { return match->AllIn(GameStateId::RoundRunning); }));
        } else {
            ASSERT_TRUE(match->Until([&] { return match->AllIn(GameStateId::Winners); }));
        }
    }
}

// Guns may be dropped by anybody, and a heap of them would stop everybody. Those of the others stay.
TEST(HostilePlayer, LeavesOnlySoManyGuns) {
    TestMatch match(GameModeNames::Defuse, settings);
    Begin(match);
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::RoundRunning); }));
    const auto drop = [&](const std::string& name, float x) {
        match.As(name, [&] {
            const WeaponDropMessage gun{.weaponId = WeaponId::AKR, .position = {x, 3, 0}};
            WeaponDropManager::Instance()->PhotonView()->CallBuffered("DropImmediatelyViaServer",
                                                                      {WriteRecord(gun)});
        });
    };
    drop("ann", 0);
    match.Run(500);
    for (int i = 0; i < 300; ++i) {
        drop("mallory", float(i % 5));
        if (i % 20 == 0) match.Run(50);
        // Forty in ten seconds.
        if (i % 100 == 99) match.Run(10500);
    }
    const auto ids = [&](const std::string& observer) {
        return match.As(observer, [] {
            std::vector<int> ids;
            for (const auto& [id, weapon] : WeaponDropManager::Instance()->GetDroppedWeapons())
                ids.push_back(id);
            return ids;
        });
    };
    EXPECT_THAT(ids("ann"), testing::ElementsAre(0, 231, 232, 233, 234, 235, 236, 237, 238, 239, 240));
    EXPECT_EQ(ids("bob"), ids("ann"));
    match.Enter("cat");
    EXPECT_TRUE(match.Until([&] { return ids("cat") == ids("ann"); }));
}

// Nothing that a player says of themselves keeps the others from their winner, their rewards and the next
// match.
TEST(HostilePlayer, DoesntSpoilTheEnd) {
    std::map<std::string, double> brief = settings;
    brief["_deathMatchDuration"] = 20;
    TestMatch match(GameModeNames::DeathMatch, brief);
    Begin(match);
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Playing); }));
    match.As("mallory", [] {
        RoomValue deep = 1;
        for (int i = 0; i < 6; ++i) deep = RoomTable{{"x", deep}};
        // Her own copy of the game would not get over it.
        const RoomPlayer self = RoomClient::Current().LocalPlayer();
        const RoomTable before = self.Properties();
        self.SetProperties({{"deep", deep}});
        self.SetProperties({{"team", "Ct"}, {"score", "9"}, {"death", RoomList{}}});
        self.LocalProperties() = before;
    });
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::Winners); }));
    for (const char* name : {"ann", "bob"}) {
        match.As(name, [] {
            EXPECT_EQ(RoomPropertiesExtensions::GetFinalPlayers(*RoomClient::Current().CurrentRoom()).size(),
                      3u);
        });
    }
    ASSERT_TRUE(match.Until([&] { return match.AllIn(GameStateId::WaitForNextGame); }));
    EXPECT_TRUE(match.Until([&] { return match.AllIn(GameStateId::WaitingForPlayers); }));
    EXPECT_TRUE(match.exits.empty());
}

TEST(HostilePlayer, IsLastWithTheLowestLevel) {
    const RoomPlayer low = RoomPlayer::Detached(1, {{"Level", INT32_MIN}}, false);
    const RoomPlayer high = RoomPlayer::Detached(2, {{"Level", 4}}, false);
    EXPECT_LT(ArmsRacePlayerComparer().Compare(low, high), 0);
    EXPECT_GT(ArmsRacePlayerComparer().Compare(high, low), 0);
}

INSTANTIATE_TEST_SUITE_P(Modes, HostileClient,
                         testing::Values("DeathMatch", "Defuse", "CaptureTheFlag", "SantaClaus", "ArmsRace"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
}  // namespace game
