#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <list>
#include <set>
#include <thread>

#include "backend/rpc/orvex_player_api.h"
#include "backend/services/friends/orvex_friends_service.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
#include "backend/services/player/orvex_player_service.h"
#include "backend/services/stats/orvex_player_stats_service.h"
#include "core/assets/scene_names.h"
#include "core/backend/backend_engine_bridge.h"
#include "engine/assets/files.h"
#include "engine/base/log.h"
#include "engine/base/options.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"
#include "engine/widgets/input.h"
#include "engine/widgets/test_touch.h"
#include "engine/widgets/text.h"
#include "localbackend/test_players.h"
#include "match/end/match_result_view.h"
#include "match/game_controller.h"
#include "match/game_manager.h"
#include "match/mode_settings.h"
#include "match/team_select_hud.h"
#include "matchdata/game_state_id.h"
#include "matchdata/room_properties_extensions.h"
#include "net/photon_matchmaker.h"
#include "net/server_registry.h"
#include "play/lobby_data_extensions.h"
#include "play/lobby_operations.h"
#include "player/hits/hits_message.h"
#include "player/hits/player_hit_controller.h"
#include "player/player_controller.h"
#include "player/player_manager.h"
#include "room/local_network.h"
#include "room/room_client.h"
#include "room/room_hub.h"

namespace game {
namespace {

// Players with a whole game each, on one back end and one hub. All that they do, they do with a finger.
class PartyTest : public testing::Test {
protected:
    struct Player {
        std::string name;
        std::unique_ptr<Client> game = nullptr;
        std::unique_ptr<CapturedLog> log = nullptr;
    };

    PartyTest() {
        network.Open("hub", hub);
        // They have had the gift that follows the first match.
        for (const Player* player : {&ann, &bob, &eve, &dan}) {
            TestPlayer(backEnd.Port(), player->name).Do([] {
                return OrvexInventoryService::Instance()->ExchangeInventoryItems("FIRST_START_RECIPE", {},
                                                                                 {});
            });
        }
        for (Player* player : {&ann, &bob, &eve}) Open(*player);
    }

    ~PartyTest() override {
        while (!players.empty()) Close(*players.back());
    }

    // The player starts the game.
    void Open(Player& player) {
        player.game = std::make_unique<Client>();
        players.push_back(&player);
        Client::Scope scope(*player.game);
        player.log = std::make_unique<CapturedLog>();
        RoomClient::Current().SetLocalNetwork(&network, player.name);
        RoomClient::Current().RunInLoop();
        BackendEngineBridge::Address->Port = backEnd.Port();
        Options::Set("token", "secret." + player.name);
        Scenes::Load(SceneNames::MainScene);
    }
    // The player closes the window.
    void Close(Player& player) {
        {
            Client::Scope scope(*player.game);
            Loop::Quit();
            player.log = nullptr;
        }
        player.game = nullptr;
        std::erase(players, &player);
    }

    // Steps all games until it holds for this one. False when it doesn't happen within minutes of play,
    // however long these take, and once something has failed.
    template <class F>
    bool Until(Player& player, F holds) {
        for (int frame = 0; frame < 10'000 && !HasFatalFailure(); ++frame) {
            if (Client::Scope scope(*player.game); holds()) return true;
            Step();
        }
        return false;
    }
    void Step() {
        network.Advance(17);
        for (Player* each : players) {
            Client::Scope scope(*each->game);
            Loop::Step(1.0f / 60);
        }
        // The back end works meanwhile.
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // Presses what can be seen, by its name or by what is written there.
    void Press(Player& player, const std::string& what) {
        if (HasFatalFailure()) return;
        Ref<Object> target;
        ASSERT_TRUE(Until(player, [&] { return bool(target = Find(what)); }))
            << player.name << " sees no " << what << "\n"
            << Pages();
        // What has just come in takes no finger yet, and what is about to go still does.
        for (int frame = 0; frame < 30; ++frame) Step();
        Client::Scope scope(*player.game);
        target = Find(what);
        ASSERT_TRUE(target) << player.name << " has lost " << what;
        Tap(*target);
    }
    void Write(Player& player, const std::string& field, const std::string& text) {
        Press(player, field);
        Client::Scope scope(*player.game);
        TypeText(text);
        PressKey(Key::Return);
    }
    bool Sees(Player& player, const std::string& text) {
        return Until(player, [&] { return bool(FindText(text)); });
    }
    // All that there is to read, for failures.
    static std::string Page(Player& player) {
        Client::Scope scope(*player.game);
        std::string page = player.name + " reads:";
        for (const Ref<Text>& text : Scenes::FindComponents<Text>()) page += " [" + text->GetText() + "]";
        return page;
    }
    std::string Pages() {
        std::string pages;
        for (Player* player : players) pages += Page(*player) + "\n";
        return pages;
    }
    static Ref<Object> Find(const std::string& what) {
        const Ref<Object> named = Object::FindByName(what);
        return named ? named : FindText(what);
    }
    // The text that says this, else one that has it in it.
    static Ref<Object> FindText(const std::string& wanted) {
        Ref<Object> found;
        for (const Ref<Text>& text : Scenes::FindComponents<Text>()) {
            if (text->GetText() == wanted) return Ref<Object>(&text->GetObject());
            if (!found && text->GetText().find(wanted) != std::string::npos) found = &text->GetObject();
        }
        return found;
    }

    // Waits until the menu takes presses.
    void EnterMenu(Player& player) {
        EXPECT_TRUE(Until(player, [] {
            return Object::FindByName("PlayButton") && !Object::FindByName("Splash");
        })) << Pages();
    }
    // The usual one, but for the address of the rooms.
    static std::string MakeContent() {
        const std::string folder = testing::TempDir() + "party_content" + std::to_string(getpid());
        std::filesystem::remove_all(folder);
        std::filesystem::copy("assets/BackEnd", folder, std::filesystem::copy_options::recursive);
        const std::string file = folder + "/settings.jsonc";
        std::string settings = Files::Read(file).value();
        for (size_t at; (at = settings.find("$address")) != std::string::npos;)
            settings.replace(at, 8, "local:hub");
        Files::Write(file, settings);
        return folder;
    }
    void BecomeFriends(Player& asks, Player& answers) {
        Press(asks, "FriendsButton");
        Press(asks, "FindButton");
        Write(asks, "Field", answers.name);
        Press(asks, "Add friend");
        // Who answers what was taken back asks in their turn.
        EXPECT_TRUE(Sees(answers, "Add friend"));
        Press(asks, "Take back request");
        EXPECT_TRUE(Sees(asks, "Add friend"));
        Press(answers, "Add friend");
        Press(answers, "Take back request");
        Press(asks, "Add friend");
        EXPECT_TRUE(Sees(asks, "Take back request"));
        Press(answers, "Add friend");
        EXPECT_TRUE(Until(asks, [] { return !FindText("Take back request"); }));
        EXPECT_TRUE(Sees(asks, "Send message"));
        // The notification of the answer lies over the tabs.
        EXPECT_TRUE(Until(asks, [] { return !FindText("wants to be your friend"); }));
    }
    // The room of the match that a player is in, or on their way to.
    std::string RoomOf(Player& player) {
        EXPECT_TRUE(Until(player, [] {
            return GameController::Instance() && GameController::Instance()->GetCurrentState();
        })) << Page(player);
        Client::Scope scope(*player.game);
        const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
        return room ? room->Name() : "";
    }
    void FinishMatch(const std::vector<Player*>& players) {
        for (Player* player : players) {
            Client::Scope scope(*player->game);
            GameManager::Instance()->GameFinished();
        }
        for (Player* player : players) {
            EXPECT_TRUE(Until(*player, [] { return !GameController::Instance(); })) << player->name;
        }
    }
    // The members of the lobby; empty outside of one.
    static std::vector<std::string> Members() {
        std::vector<std::string> names;
        const Ref<OrvexMatchmakingService> lobbies = OrvexMatchmakingService::Instance();
        if (!lobbies || !lobbies->IsInLobby()) return names;
        for (const auto& member : lobbies->CurrentLobby()->LobbyMembers.Get()) names.push_back(member->Name);
        return names;
    }

    LocalNetwork network;
    RoomHub hub{{}};
    BackgroundBackEnd backEnd{{.port = 0, .content = MakeContent(), .testToken = "secret"}};
    Player ann{"ann"}, bob{"bob"}, eve{"eve"}, dan{"dan"};
    std::list<Player> bots;
    // The players whose game runs.
    std::vector<Player*> players;
};

TEST_F(PartyTest, FriendsGatherPlayAndComeBack) {
    for (Player* player : {&ann, &bob, &eve}) EnterMenu(*player);
    Press(ann, "FriendsTab");
    // They wait where requests are shown.
    for (Player* player : {&bob, &eve}) {
        Press(*player, "FriendsTab");
        Press(*player, "RequestsButton");
        BecomeFriends(ann, *player);
    }

    // They write to each other.
    Press(ann, "FriendsButton");
    Press(ann, "bob");
    Press(ann, "Send message");
    Write(ann, "Write a message", "Sandstone tonight?");
    Press(bob, "Sandstone tonight?");
    Write(bob, "Write a message", "I'm in");
    EXPECT_TRUE(Sees(ann, "I'm in"));

    // Ann makes a lobby and invites both.
    Press(ann, "FriendsTab");
    Press(ann, "CreateLobby");
    EXPECT_TRUE(Sees(ann, "You are in the lobby"));
    for (int guests = 1; guests <= 2; ++guests) {
        // On the row of the first friend who isn't there, whoever that is.
        Press(ann, "Invite to lobby");
        Player* invited = nullptr;
        ASSERT_TRUE(Until(ann, [&] {
            for (Player* each : {&bob, &eve}) {
                Client::Scope scope(*each->game);
                if (!OrvexMatchmakingService::Instance()->LobbyInvitesIncoming().empty()) invited = each;
            }
            return invited != nullptr;
        }));
        Press(*invited, "Open");
        EXPECT_TRUE(Until(*invited, [&] { return !Members().empty(); }));
    }
    for (Player* player : {&ann, &bob, &eve}) {
        EXPECT_TRUE(Until(*player, [] { return Members().size() == 3; })) << player->name;
        EXPECT_TRUE(Sees(*player, "In Lobby"));
        EXPECT_TRUE(Sees(*player, "3|5")) << Page(*player);
    }
    Write(eve, "Say something to the lobby", "Hi all");
    EXPECT_TRUE(Sees(bob, "eve: </color>Hi all"));

    // The owner takes them into one match.
    Press(ann, "PlayButton");
    std::string room = RoomOf(ann);
    EXPECT_EQ(RoomOf(bob), room);
    EXPECT_EQ(RoomOf(eve), room);

    // Eve stays with the results until the others have gone on. She finds them.
    FinishMatch({&ann, &bob});
    // The button for one player doesn't take her away from the others.
    Press(ann, "PlayTab");
    Press(ann, "PlayButton");
    // Otherwise they would find the first match again.
    Press(ann, "Type");
    Press(ann, "Private");
    EXPECT_TRUE(Sees(ann, "3|10"));
    Press(ann, "PlayButton");
    room = RoomOf(ann);
    EXPECT_EQ(RoomOf(bob), room);
    EXPECT_NE(RoomOf(eve), room);
    FinishMatch({&eve});
    EXPECT_EQ(RoomOf(eve), room);

    // After the match the lobby is as it was, and open again.
    FinishMatch({&eve, &ann, &bob});
    for (Player* player : {&ann, &bob, &eve}) {
        Press(*player, "FriendsTab");
        EXPECT_TRUE(Sees(*player, "In Lobby"));
        EXPECT_TRUE(Until(*player, [] {
            return Members().size() == 3 && OrvexMatchmakingService::Instance()->CurrentLobby()->Joinable;
        }));
    }
    Write(bob, "Say something to the lobby", "Good game");
    EXPECT_TRUE(Sees(ann, "bob: </color>Good game"));

    // Bob has had enough of Eve. Neither reaches the other.
    Press(bob, "eve");
    Press(bob, "Block");
    Press(eve, "bob");
    Press(eve, "Send message");
    Write(eve, "Write a message", "Why?");
    EXPECT_TRUE(Sees(eve, "blocked the other")) << Page(eve);
    Press(bob, "eve");
    Press(bob, "Send message");
    Write(bob, "Write a message", "Because");
    EXPECT_TRUE(Sees(bob, "blocked the other")) << Page(bob);
    Press(eve, "FriendsTab");
    Press(eve, "bob");
    Press(eve, "Add friend");
    EXPECT_TRUE(Sees(eve, "blocked the other")) << Page(eve);
}

// Four friends and players of the computer, from match to match in one team.
class FriendsPlayOn : public PartyTest {
protected:
    FriendsPlayOn() {
        Open(dan);
        for (Player* player : players) {
            EnterMenu(*player);
            ShortenMatches(*player);
        }
        for (Player* asks : {&ann, &bob, &eve}) {
            for (Player* answers : players) {
                if (asks->name < answers->name) Befriend(*asks, *answers);
            }
        }
    }

    // Runs the operation as this player until its task has ended.
    template <class F>
    void Do(Player& player, F operation) {
        const auto task = [&] {
            Client::Scope scope(*player.game);
            return operation();
        }();
        ASSERT_TRUE(Until(player, [&] { return task.IsCompleted(); }));
        EXPECT_FALSE(task.IsFaulted()) << player.name << ": " << DescribeFailure(task.Failure());
    }
    static std::string IdOf(Player& player) {
        Client::Scope scope(*player.game);
        return OrvexPlayerService::Instance()->Player.Get()->Id;
    }
    void Befriend(Player& asks, Player& answers) {
        const std::string from = IdOf(asks), to = IdOf(answers);
        Do(asks, [&] { return OrvexFriendsService::Instance()->SendFriendRequest(to); });
        Do(answers, [&] { return OrvexFriendsService::Instance()->SendFriendRequest(from); });
    }
    void Invite(Player& host, Player& guest) {
        const std::string id = IdOf(guest);
        Do(host, [&] { return OrvexMatchmakingService::Instance()->InviteMemberToLobby(id); });
    }
    void Accept(Player& guest) {
        Press(guest, "Join");
        EXPECT_TRUE(Until(guest, [] { return !Members().empty(); })) << guest.name;
    }

    void ShortenMatches(Player& player) {
        Client::Scope scope(*player.game);
        modes.push_back(GameModeUtils::Load(GameModeNames::DeathMatch));
        ModeSettings::Change(*modes.back(), {{"_warmupDuration", 1},
                                             {"_startingDuration", 1},
                                             {"_untouchableDuration", 0},
                                             {"_winnersDuration", 1},
                                             {"_statisticsDuration", 1},
                                             {"_levelUpDuration", 1},
                                             {"_rewardDuration", 1},
                                             {"_nextLevelVotingDuration", 1},
                                             {"_waitForNextGameTime", 1}});
    }
    // So many seconds long are the matches that begin to load from now on.
    void SetLength(double seconds) {
        for (Player* player : players) {
            Client::Scope scope(*player->game);
            ModeSettings::Change(*GameModeUtils::Load(GameModeNames::DeathMatch),
                                 {{"_deathMatchDuration", seconds}});
        }
    }
    void AddBot(const std::string& room) {
        Player& bot = bots.emplace_back("BOT_" + std::to_string(bots.size()));
        bot.game = std::make_unique<Client>();
        players.push_back(&bot);
        ShortenMatches(bot);
        Do(bot, [&]() -> Task<> {
            RoomClient::Current().SetLocalNetwork(&network, bot.name);
            RoomClient::Current().RunInLoop();
            ServerRegistry::SetServers(
                {std::make_shared<PhotonServer>(region, region, "local:hub", "local:hub")});
            JoinGameOptions options(room);
            options.NickName = options.UserId = bot.name;
            return PhotonMatchmaker::Join(region, options);
        });
        Client::Scope scope(*bot.game);
        GameManager::InitGame({.Nickname = bot.name, .IsBot = true}, [](bool, const std::string&) {});
    }

    // The current client's match.
    static bool IsMatchIn(uint8_t state) {
        const Ref<GameController>& match = GameController::Instance();
        return match && match->GetCurrentState() && match->GetCurrentStateId() == state;
    }
    bool IsIn(Player& player, uint8_t state) {
        return Until(player, [&] { return IsMatchIn(state); });
    }
    // Shoots somebody of the other team until that counts.
    void Shoot(Player& shooter, Player& victim) {
        int number = 0;
        {
            Client::Scope scope(*victim.game);
            number = RoomClient::Current().LocalPlayer().Number();
        }
        HitsMessage shot;
        shot.direction = {0, 0, 1};
        shot.weaponId = WeaponId::AKR;
        shot.hits.resize(1);
        shot.hits[0].Damage = 1000;
        int frame = 0;
        ASSERT_TRUE(Until(shooter, [&] {
            const Ref<PlayerController> target = PlayerManager::Instance()->GetController(number);
            const Ref<PlayerController>& self = PlayerManager::Instance()->Controller();
            if (target && self && frame++ % 20 == 0)
                target->HitController()->StrictHit(shot, self->HitController());
            return RoomPropertiesExtensions::GetTeamScore(*RoomClient::Current().CurrentRoom(), Team::Ct) > 0;
        }));
    }
    // What a player reads after the match: who has won, and the points of both teams.
    std::string ResultFor(Player& player) {
        std::string result;
        EXPECT_TRUE(Until(player, [&] {
            const Ref<MatchResultView> view = Scenes::FindComponent<MatchResultView>();
            if (!view) return false;
            const Ref<Object> sides = view->GetObject().FindDeep("Sides");
            for (const char* part : {"Name", "Ct", "Tr"})
                result += sides->FindDeep(part)->Find<Text>()->GetText() + " ";
            return true;
        })) << player.name;
        return result;
    }

    // The match of these rooms ends, and everybody waits in the next one. The states between are short.
    void GoOnFrom(const std::set<std::string>& rooms, const std::vector<Player*>& people) {
        for (Player* player : people) {
            ASSERT_TRUE(Until(*player, [&] {
                const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
                return room && !rooms.contains(room->Name()) && IsMatchIn(GameStateId::WaitingForPlayers);
            })) << player->name;
        }
    }
    // All of them choose the same team, and get it.
    void ChooseTeam(const std::vector<Player*>& people) {
        for (Player* player : people) {
            ASSERT_TRUE(Until(*player, [] {
                return TeamSelectHud::Instance() && TeamSelectHud::Instance()->IsVisible();
            })) << player->name;
            Client::Scope scope(*player->game);
            Tap(*TeamSelectHud::Instance()->GetObject().FindDeep("Ct")->FindDeep("Select"));
        }
        for (Player* player : people)
            EXPECT_TRUE(Until(*player, [] { return GameController::Instance()->GetTeam() == Team::Ct; }))
                << player->name;
        // Players of the computer make room, and play against them.
        const std::string name = RoomOf(*people.front());
        for (Player& bot : bots) {
            ASSERT_TRUE(Until(bot, [&] {
                const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
                const Ref<GameController>& match = GameController::Instance();
                return room && room->Name() == name && match && match->GetCurrentState() &&
                       match->GetCurrentStateId() < GameStateId::Winners;
            })) << bot.name;
            Client::Scope scope(*bot.game);
            if (GameController::Instance()->GetTeam() != Team::Tr)
                GameController::Instance()->ChangeTeamTo(Team::Tr);
        }
    }
    std::set<std::string> RoomsOf(const std::vector<Player*>& people) {
        std::set<std::string> rooms;
        for (Player* player : people) rooms.insert(RoomOf(*player));
        return rooms;
    }

    std::string region;
    std::vector<Ref<GameMode>> modes;
};

TEST_F(FriendsPlayOn, TheOwnerFindsTheNextMatchAfterTheLastInARow) {
    for (Player* player : players) {
        Client::Scope scope(*player->game);
        ModeSettings::Change(*GameModeUtils::Load(GameModeNames::DeathMatch), {{"_maxSessionId", 0}});
    }
    Do(ann, [] { return LobbyOperations::CreateLobby(); });
    Do(ann, [] {
        return LobbyDataExtensions::SetLobbyOptions(*OrvexMatchmakingService::Instance(),
                                                    {GameModeNames::DeathMatch, {}});
    });
    for (Player* guest : {&bob, &eve}) Invite(ann, *guest);
    for (Player* guest : {&bob, &eve}) Accept(*guest);
    SetLength(3);
    Press(ann, "PlayButton");
    const std::vector<Player*> people{&ann, &bob, &eve};
    const std::set<std::string> rooms = RoomsOf(people);
    ASSERT_EQ(rooms.size(), 1u);
    {
        Client::Scope scope(*ann.game);
        region = RoomPropertiesExtensions::GetRegion(*RoomClient::Current().CurrentRoom());
    }
    // They need nobody else for that, also once they have heard of the first one's choice.
    ChooseTeam({&ann});
    for (int frame = 0; frame < 60; ++frame) Step();
    ChooseTeam({&bob, &eve});
    AddBot(*rooms.begin());
    // One answers a call while the others go on.
    ASSERT_TRUE(IsIn(eve, GameStateId::Reward)) << Pages();
    std::erase(players, &eve);
    ASSERT_TRUE(Until(bob, [&] {
        const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
        return room && !rooms.contains(room->Name());
    }));
    players.push_back(&eve);
    GoOnFrom(rooms, people);
    const std::set<std::string> next = RoomsOf(people);
    EXPECT_EQ(next.size(), 1u);
    // The owner has had enough and closes the game, and the others stay together.
    Close(bots.front());
    bots.clear();
    AddBot(*next.begin());
    ChooseTeam(people);
    for (Player* player : people) ASSERT_TRUE(IsIn(*player, GameStateId::Reward)) << player->name;
    FinishMatch({&ann});
    Close(ann);
    GoOnFrom(next, {&bob, &eve});
    EXPECT_EQ(RoomsOf({&bob, &eve}).size(), 1u);
    // Nobody is taken back into the match that they come from.
    FinishMatch({&bob});
    for (int frame = 0; frame < 600; ++frame) Step();
    {
        Client::Scope scope(*bob.game);
        EXPECT_FALSE(GameController::Instance());
    }

    // Who signs in elsewhere leaves the match here, which is no error.
    Player elsewhere{"eve"};
    Open(elsewhere);
    EXPECT_TRUE(Sees(eve, "Somebody has signed in with this account")) << Page(eve);
    for (int frame = 0; frame < 60; ++frame) Step();
    EXPECT_EQ(eve.log->Count("Unauthorized"), 0) << eve.log->Text();
    Close(elsewhere);
}

TEST_F(FriendsPlayOn, WhateverHappensToOneOfThem) {
    Do(ann, [] { return LobbyOperations::CreateLobby(); });
    Do(ann, [] {
        return LobbyDataExtensions::SetLobbyOptions(*OrvexMatchmakingService::Instance(),
                                                    {GameModeNames::DeathMatch, {}});
    });
    Invite(ann, bob);
    Accept(bob);
    SetLength(3);
    Press(ann, "PlayButton");
    // One comes only once the others play. The notice of the invitation doesn't wait for long.
    RoomOf(ann);
    Invite(ann, eve);
    Accept(eve);
    std::vector<Player*> people{&ann, &bob, &eve};
    std::set<std::string> rooms = RoomsOf(people);
    ASSERT_EQ(rooms.size(), 1u);
    {
        Client::Scope scope(*ann.game);
        region = RoomPropertiesExtensions::GetRegion(*RoomClient::Current().CurrentRoom());
    }
    for (int i = 0; i < 3; ++i) AddBot(*rooms.begin());
    ChooseTeam(people);

    // She leads the match and owns the lobby.
    ASSERT_TRUE(IsIn(ann, GameStateId::Playing));
    SetLength(20);
    Close(ann);
    people = {&bob, &eve};
    GoOnFrom(rooms, people);
    std::set<std::string> next = RoomsOf(people);
    EXPECT_EQ(next.size(), 1u);
    ChooseTeam(people);

    // One loses the line for ten seconds, another one comes late.
    ASSERT_TRUE(IsIn(eve, GameStateId::Playing)) << Pages();
    SetLength(3);
    Shoot(bob, bots.front());
    network.Cut(eve.name);
    {
        Client::Scope scope(*eve.game);
        OrvexPlayerApi::Instance().DisconnectImmediate();
        EXPECT_TRUE(Members().empty());
    }
    for (int frame = 0; frame < 600; ++frame) Step();
    network.Restore(eve.name);
    EXPECT_TRUE(Until(eve, [] { return Members().size() == 2; })) << "She isn't in the lobby any more";
    Press(dan, "FriendsTab");
    Press(dan, "Join");
    people.push_back(&dan);
    EXPECT_EQ(RoomsOf(people), next);
    ChooseTeam({&dan});
    for (Player* player : people) EXPECT_EQ(ResultFor(*player), "Counter-Terrorists win 1 0 ");
    GoOnFrom(next, people);
    EXPECT_EQ(RoomsOf(people).size(), 1u);
    ChooseTeam(people);

    // One has enough before the end.
    ASSERT_TRUE(IsIn(eve, GameStateId::Playing));
    {
        Client::Scope scope(*eve.game);
        GameManager::Instance()->ExitGame();
    }
    for (Player* player : {&bob, &dan}) ASSERT_TRUE(IsIn(*player, GameStateId::Reward)) << player->name;
    FinishMatch({&bob, &dan});

    // All meet in the lobby again. Who has closed the window is asked back without anybody's doing.
    Press(bob, "FriendsTab");
    Open(ann);
    Press(ann, "Accept");
    for (Player* player : {&eve, &dan}) {
        Invite(bob, *player);
        Accept(*player);
    }
    for (Player* player : {&ann, &bob, &eve, &dan})
        EXPECT_TRUE(Until(*player, [] { return Members().size() == 4; })) << Page(*player);
    // What she had done until then counts.
    Client::Scope scope(*ann.game);
    EXPECT_EQ(OrvexPlayerStatsService::Instance()->GetIntStat("deathmatch_games_played"), 1);
}

}  // namespace
}  // namespace game
