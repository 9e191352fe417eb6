/*
 * Runs the match HUD in a test room with five players and compares what the boards show with what
 * ann's client knows. The fixture joins the guests, makes ann's client the current one and builds
 * the HUD, the buttons and the controls on one canvas. A test then puts values into the players'
 * local properties with Know, tells the boards through Refresh or lets the room run, and reads the
 * visible texts back with TextsOf. Times given to room.Run are in milliseconds.
 */
#include <gtest/gtest.h>

#include "backend/rpc/orvex_player_api.h"
#include "backend/rpc/remote/inventory_remote_service.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "core/routine_await_bridge.h"
#include "core/world/main_camera.h"
#include "engine/base/task.h"
#include "engine/graphics/screen.h"
#include "engine/render/camera.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/image.h"
#include "engine/widgets/input.h"
#include "engine/widgets/layout_part.h"
#include "engine/widgets/test_touch.h"
#include "engine/widgets/text.h"
#include "hud/alert_state_view.h"
#include "hud/alert_view.h"
#include "hud/boards/personal_game_stats_view.h"
#include "hud/boards/statistics_button.h"
#include "hud/boards/statistics_view.h"
#include "hud/boards/team_game_stats_view.h"
#include "hud/boards/winners_view.h"
#include "hud/game_buttons.h"
#include "hud/game_hud.h"
#include "hud/game_logs_view.h"
#include "hud/game_state_view.h"
#include "hud/kill_log_view.h"
#include "hud/match_state_view.h"
#include "hud/player_controls.h"
#include "hud/radar/radar_view.h"
#include "hud/spectator/spectator_hud.h"
#include "hud/spectator/spectator_players_view.h"
#include "hud/touch/interactable_zone.h"
#include "hud/who_kill_view.h"
#include "inventory/inventory_manager.h"
#include "inventory/item_definitions.h"
#include "matchdata/avatar_support.h"
#include "player/hits/hit_event_args.h"
#include "player/weapons/weapon_asset_names.h"
#include "room/test_room.h"
#include "settings/controls_settings_manager.h"
#include "ui/canvas_utils.h"
#include "weapons/weapon_parameters.h"

namespace game {
namespace {

// Ann sees the boards of a match in which bob, cat, dan and eve are as well.
class BoardsTest : public testing::Test {
protected:
    // The order matters: the guests must be in the room before ann's client can become the current
    // one, and that must be so before the HUD is built, as Find and the boards work on the current
    // client. The room is run until Make has completed, and only then is its task waited for.
    BoardsTest() {
        for (const char* name : {"ann", "bob", "cat", "dan", "eve"}) guests.push_back(&room.AddInRoom(name));
        scope = std::make_unique<Client::Scope>(guests[0]->client);
        log = std::make_unique<CapturedLog>();
        const Ref<Camera> camera = Object::MakeWith<Camera>("Camera");
        camera->GetObject().Add<MainCamera>();
        AvatarSupport::Instance()->Init(10);
        const Task<> made = Make(Ref<Object>(&Object::MakeWith<Canvas>("Canvas")->GetObject()));
        room.Until([&] { return made.IsCompleted(); });
        made.Wait();
    }
    // Takes the canvas by value, so that the coroutine keeps its own copy across each co_await;
    // the constructor passes a temporary that is gone once the call returns. All three parts exist
    // before the first Init runs.
    static Task<> Make(Ref<Object> canvas) {
        co_await GameHud::CreateInstance(canvas, "GameHud");
        co_await GameButtons::CreateInstance(canvas);
        co_await PlayerControls::CreateInstance(canvas);
        co_await GameHud::Instance()->Init();
        co_await GameButtons::Instance()->Init();
    }

    static Task<> MakeSpectatorHud(Ref<Object> canvas) {
        co_await SpectatorHud::CreateInstance(canvas, "SpectatorHud");
    }

    template <class T>
    static Ref<T> View() {
        return GameHud::Instance()->GetView<T>();
    }
    static RoomPlayer Find(const std::string& name) {
        for (const RoomPlayer& player : RoomClient::Current().Players()) {
            if (player.Nickname() == name) return player;
        }
        // An empty player stands for a name that nobody in the room has.
        return nullptr;
    }
    // What this client knows of them.
    static void Know(const std::string& name, const RoomTable& values) {
        // Merging keeps the values that aren't named and calls no Refresh. A board that waits to
        // be told therefore still shows the old state, which some tests use on purpose.
        Find(name).LocalProperties().Merge(values);
    }
    // The texts below an object that are seen, from one end to the other.
    static std::string TextsOf(const Component& view, const char* path = nullptr) {
        std::string texts;
        const Ref<Object> part = path ? view.GetObject().FindDeep(path) : Ref<Object>(&view.GetObject());
        for (const Ref<Text>& text : part->FindAllInChildren<Text>()) {
            // Each text is followed by a space, so expected strings end with one. Disabled and
            // empty texts leave no trace, not even a space.
            if (text->IsEnabled() && !text->GetText().empty()) texts += text->GetText() + " ";
        }
        return texts;
    }

    // Members are destroyed from the last to the first, so the log and the scope go before the
    // room, whose guests they and the pointers depend on.
    TestRoom room;
    std::vector<Guest*> guests;
    std::unique_ptr<Client::Scope> scope;
    std::unique_ptr<CapturedLog> log;
};

constexpr Team ct = Team::Ct;
constexpr Team tr = Team::Tr;

TEST_F(BoardsTest, TheMiddleOfTheViewStaysFree) {
    const std::string name = "Seventeen_Letters";
    const Ref<WeaponParameters> gun = WeaponAssetNames::LoadWeaponParameters(WeaponId::AKR);
    // A usual wide screen, a very wide one and a nearly square one, as parts that keep apart on
    // one may collide on another.
    for (const Vector2 size : {Vector2{1280, 720}, {2400, 1080}, {1024, 768}}) {
        Screen::SetSize(int(size.x), int(size.y));
        const Ref<GameLogsView> logs = View<GameLogsView>();
        logs->Show();
        for (int i = 0; i < 5; ++i) logs->Log("somebody has joined the counter-terrorists");
        for (int i = 0; i < 3; ++i)
            View<KillLogView>()->LogKill(Find("ann"), nullptr, Find("bob"), *gun, true, true);
        View<AlertView>()->ShowAttention("message");
        // The class has to be written as game::View, because the fixture's own View template hides
        // it here.
        for (const Ref<game::View>& view : std::initializer_list<Ref<game::View>>{
                 View<AlertStateView>(), View<GameStateView>(), View<MatchStateView>(), View<RadarView>(),
                 View<TeamGameStatsView>()})
            view->Show();
        room.Run(50);

        std::vector<Ref<Object>> parts;
        for (const Ref<Object>& child : GameHud::Instance()->GetObject().Children()) {
            if (child->IsActive()) parts.push_back(child);
        }
        // The logs, the kill log and the alert make three, and the five views shown in the loop
        // above make eight.
        EXPECT_EQ(parts.size(), 8u);
        const Ref<Object> buttons(&GameButtons::Instance()->GetObject());
        for (const Ref<Object>& child : buttons->Children()) {
            // This button lies under the radar on purpose and would fail the overlap check. It
            // gets a check of its own below.
            if (child->Name() != "RadarButton") parts.push_back(child);
        }
        EXPECT_EQ(RectPlacement::Of(*buttons->FindChild("RadarButton")).WorldCorners(),
                  RectPlacement::Of(View<RadarView>()->GetObject()).WorldCorners())
            << "the radar covers its button";
        // Corner 0 is the lower left one and corner 2 the upper right one. One unit of slack lets
        // neighbours touch: a part from 0 to 100 and one from 99.5 to 200 don't overlap, because
        // 99.5 is not below 100 - 1.
        const auto overlap = [](const Object& a, const Object& b) {
            const auto first = RectPlacement::FindOn(a)->WorldCorners();
            const auto second = RectPlacement::FindOn(b)->WorldCorners();
            return first[0].x < second[2].x - 1 && second[0].x < first[2].x - 1 &&
                   first[0].y < second[2].y - 1 && second[0].y < first[2].y - 1;
        };
        // It hangs beside the HUD rather than in it, so it is measured on the same canvas without
        // becoming one of the parts.
        const Ref<Object> middle = Object::Make("middle", GameHud::Instance()->GetObject().Parent());
        RectPlacement::Of(*middle).SetSizeDelta({700, 260});
        for (size_t i = 0; i < parts.size(); ++i) {
            const auto corners = RectPlacement::Of(*parts[i]).WorldCorners();
            EXPECT_TRUE(corners[0].x >= 0 && corners[0].y >= 0 && corners[2].x <= size.x + 1 &&
                        corners[2].y <= size.y + 1)
                << parts[i]->Name() << " at " << size.x;
            EXPECT_FALSE(overlap(*parts[i], *middle)) << parts[i]->Name() << " at " << size.x;
            // With k below i each pair is compared once, and no part with itself.
            for (size_t k = 0; k < i; ++k)
                EXPECT_FALSE(overlap(*parts[i], *parts[k])) << parts[i]->Name() << " " << parts[k]->Name();
        }
        // Who taps a button doesn't fire.
        for (const Ref<InteractableZone>& zone :
             PlayerControls::Instance()->GetObject().FindAllInChildren<InteractableZone>(true)) {
            if (zone->layer < 2) continue;
            for (const Ref<Object>& button : buttons->Children()) {
                EXPECT_FALSE(overlap(*button, zone->interactiveZone->GetObject()))
                    << button->Name() << " " << zone->GetObject().Name() << " at " << size.x;
            }
        }
        // Removed at once, so that the next screen size starts without the old rectangle.
        Object::DestroyNow(middle);
    }
    EXPECT_EQ(log->Count("error"), 0) << log->Text();
}

TEST_F(BoardsTest, TheScoreboardFollowsTheRoomUntilTheResultIsKnown) {
    // On the Ct side bob's 5 points beat ann's 2. On the other side dan and cat are level at 1
    // point, and dan comes first, with 0 kills against -1 and 1 death against 3.
    Know("ann", {{"team", ct}, {"score", 2}, {"health", 50}, {"money", 1500}});
    Know("bob", {{"team", ct}, {"score", 5}, {"health", 100}, {"money", 300}, {"mvp", 2}, {"ping", 40}});
    Know("cat", {{"team", tr}, {"score", 1}, {"death", 3}, {"kills", -1}});
    Know("dan", {{"team", tr}, {"score", 1}, {"death", 1}, {"health", 10}, {"money", 900}});
    const Ref<StatisticsView> board = View<StatisticsView>();
    board->Show();
    EXPECT_EQ(TextsOf(*board, "Ct/Players") + TextsOf(*board, "Tr/Players"), "") << "nothing before Init";
    board->Hide();

    // Only teammates show their money; eve is on no side.
    board->Init("Deathmatch", "Harbour");
    board->MoneyEnabled = true;
    board->Show();
    EXPECT_EQ(TextsOf(*board, "Header"), "Deathmatch | Harbour ");
    // After the name and the money, the first number is the kills, the third the deaths, the
    // fourth the score and the last the ping. Dan's 900 is missing from the next line because he
    // is an opponent.
    EXPECT_EQ(TextsOf(*board, "Ct/Players"), "bob $300 0 0 0 5 40 ann $1500 0 0 0 2 0 ");
    EXPECT_EQ(TextsOf(*board, "Tr/Players"), "dan 0 0 1 1 0 cat -1 0 3 1 0 ");

    // It hears only of what it shows.
    const auto change = [&](const std::string& name, const RoomTable& values) {
        Know(name, values);
        GameHud::Instance()->Refresh(Find(name), values);
        return TextsOf(*board, "Ct/Players");
    };
    EXPECT_EQ(change("ann", {{"health", 0}}).substr(0, 3), "bob");
    // Ann now has 6 points to bob's 5, but nobody has told the board. The news of bob's armor
    // doesn't make it sort again, since armor isn't shown; the news of ann's score does.
    Know("ann", {{"score", 6}});
    EXPECT_EQ(change("bob", {{"armor", 7}}).substr(0, 3), "bob");
    EXPECT_EQ(change("ann", {{"score", 6}}).substr(0, 3), "ann");

    // From here on the board keeps to the result. Ann stays ahead with 6 to 5 although bob's score
    // becomes 99, and the other side is empty because neither cat nor dan was handed over.
    board->GameFinished({Find("bob"), Find("ann")});
    EXPECT_EQ(change("bob", {{"score", 99}}).substr(0, 3), "ann");
    EXPECT_EQ(TextsOf(*board, "Tr/Players"), "");
    board->SetCtHighlightText("Winner");
    EXPECT_NE(TextsOf(*board, "Ct/Band").find("Winner"), std::string::npos);
    EXPECT_EQ(TextsOf(*board, "Tr/Band").find("Winner"), std::string::npos);
    // A new Init lifts the freeze, and the 99 points stored meanwhile put bob on top.
    board->Init("Deathmatch", "Harbour");
    GameHud::Instance()->Refresh();
    EXPECT_EQ(TextsOf(*board, "Ct/Players").substr(0, 3), "bob");
}

TEST_F(BoardsTest, TheUpperEdgeTellsWhoLivesAndHowTeammatesFare) {
    Know("ann", {{"team", ct}, {"health", 100}});
    Know("bob", {{"team", ct}, {"health", 100}});
    Know("cat", {{"team", tr}, {"health", 100}});
    const Ref<TeamGameStatsView> bar = View<TeamGameStatsView>();
    bar->Show();
    // "100", "dead", "alive" for one of whom no more is told, "-" for nobody.
    const auto look = [&](const char* players, int index) -> std::string {
        const Ref<Object> icon = bar->GetObject().FindChild(players)->Child(index + 1);
        if (!icon->IsActive()) return "-";
        if (!icon->FindChild("Alive")->IsActive()) return "dead";
        if (!icon->FindDeep("Health")->IsActive()) return "alive";
        return std::to_string(int(icon->FindDeep("Fill")->Find<Image>()->FillAmount() * 100 + 0.5f));
    };
    EXPECT_EQ(look("CtPlayers", 1) + look("TrPlayers", 0) + look("TrPlayers", 1), "100alive-");
    // Each step builds on the ones before. Cat's health of 0 changes nothing, as an opponent's
    // health isn't told; only isDeath marks her icon as dead. For bob, a teammate, health 0 is
    // enough. When he changes sides, his place among the Ct players is left empty.
    const struct {
        const char* who;
        RoomTable changes;
        const char* bobAndTr;
    } steps[] = {
        {"bob", {{"health", 40}}, "40 alive"},   {"cat", {{"health", 0}}, "40 alive"},
        {"cat", {{"isDeath", true}}, "40 dead"}, {"bob", {{"health", 0}}, "dead dead"},
        {"bob", {{"team", tr}}, "- dead"},
    };
    for (const auto& [who, changes, bobAndTr] : steps) {
        Know(who, changes);
        GameHud::Instance()->Refresh(Find(who), changes);
        EXPECT_EQ(look("CtPlayers", 1) + " " + look("TrPlayers", 0), bobAndTr) << who;
    }

    bar->SetTimerVisible(true);
    // 75.4 seconds are 1 minute and 15 whole seconds; the fraction is dropped.
    bar->SetTime(75.4);
    EXPECT_EQ(TextsOf(*bar), "01:15 0 0 ");
    // The bomb's timer takes the place of the clock, so only the two scores are left as text.
    bar->SetBombTimerVisible(true);
    EXPECT_EQ(TextsOf(*bar), "0 0 ");
}

TEST_F(BoardsTest, TheSixBestAreRanked) {
    int score = 0;
    // The values in braces are evaluated from left to right, so the team is chosen before score++
    // takes effect. Ann gets 0 points on Ct, bob 1 on Tr, cat 2 on Ct, dan 3 on Tr and eve 4 on
    // Ct.
    for (const char* name : {"ann", "bob", "cat", "dan", "eve"})
        Know(name, {{"team", score % 2 ? tr : ct}, {"score", score++}, {"health", 100}});
    // Being dead doesn't cost eve her place in the ranking.
    Know("eve", {{"health", 0}});
    const Ref<PersonalGameStatsView> bar = View<PersonalGameStatsView>();
    bar->ScoreVisible = bar->HighlightLeaders = true;
    bar->Show();
    EXPECT_EQ(TextsOf(*bar, "Best"), "4 3 2 1 0 ");
    std::string leaders;
    for (const Ref<Object>& row : bar->GetObject().FindChild("Best")->Children()) {
        if (row->IsActive()) leaders += row->FindChild("Leader")->IsActive() ? "+" : "-";
    }
    // The marks are on eve with 4 points, the best of Ct, and dan with 3, the best of Tr.
    EXPECT_EQ(leaders, "++---");
}

TEST_F(BoardsTest, KillsAreToldForThreeSeconds) {
    const Ref<WeaponParameters> gun = WeaponAssetNames::LoadWeaponParameters(WeaponId::AKR);
    const Ref<KillLogView> kills = View<KillLogView>();
    // The second player is the one who helped, and nullptr stands for nobody.
    kills->LogKill(Find("bob"), Find("ann"), Find("cat"), *gun, true, false);
    room.Run(1000);
    kills->LogKill(Find("cat"), nullptr, Find("dan"), *gun, false, false);
    kills->LogKill(Find("dan"), nullptr, Find("eve"), *gun, false, false);
    room.Run(50);
    EXPECT_EQ(TextsOf(*kills), "bob + ann cat cat dan dan eve ");
    // Ann's client is the current one, so the kill she helped with is marked as her own. She has
    // no part in cat's kill.
    EXPECT_TRUE(kills->GetObject().Child(1)->FindChild("Own")->IsActive()) << "ann has helped";
    EXPECT_FALSE(kills->GetObject().Child(2)->FindChild("Own")->IsActive());

    // A fourth one takes the place of the oldest.
    kills->LogKill(Find("eve"), nullptr, Find("bob"), *gun, false, true);
    EXPECT_EQ(TextsOf(*kills), "cat dan dan eve eve bob ");
    // The last kill came at about 1050, so its three seconds end at about 4050. The log is still
    // there at 3950 and gone at 4250.
    room.Run(2900);
    EXPECT_TRUE(kills->IsVisible());
    room.Run(300);
    EXPECT_FALSE(kills->IsVisible());
    // Only the new kill may appear; the rows that have run out must not come back with it.
    kills->LogKill(Find("bob"), nullptr, Find("cat"), *gun, true, false);
    EXPECT_EQ(TextsOf(*kills), "bob cat ");

    // Also while the pause menu hides them.
    const Ref<Object> hud(&GameHud::Instance()->GetObject());
    hud->SetActive(false);
    // More than three seconds pass while the HUD is inactive, and they must count towards the time
    // of the kill above.
    room.Run(3300);
    hud->SetActive(true);
    EXPECT_FALSE(kills->IsVisible());
}

TEST_F(BoardsTest, WhatPlayersWriteCantChangeTheLook) {
    const Ref<GameLogsView> logs = View<GameLogsView>();
    logs->Show();
    guests[1]->Do([](RoomClient& client) { client.SetNickname("<b>bob</b>"); });
    room.Run(200);
    Know("cat", {{"team", tr}});
    // The size tag must be gone from the shown text, while the colour tags that the log adds
    // itself remain. Cat's name and words get her team's colour.
    logs->Log(Find("cat"), "<size=90>boo", false);
    logs->LogFormat(Find("cat"), "{0} has left");
    // An argument that isn't a player gets a highlight colour of its own.
    logs->LogFormat("{0} left", "3");
    const std::string trColour = "<color=#FFB592FF>";
    const std::string plain = "<color=#F1F4F8FF>";
    const std::string end = "</color>";
    // The first line begins with U+200E, the invisible left-to-right mark, which must be part of
    // the expected text.
    EXPECT_EQ(TextsOf(*logs), "\u200E" + trColour + "cat" + end + plain + " : " + end + trColour + "boo" +
                                  end + " " + plain + trColour + "cat" + end + " has left" + end + " " +
                                  plain + "<color=#FFB224FF>3" + end + " left" + end + " ");
}

TEST_F(BoardsTest, NoticesStayForTheirFullTime) {
    const Ref<AlertView> alert = View<AlertView>();
    alert->ShowAttention("Bomb", "It was planted");
    room.Run(1000);
    alert->ShowAttention("You took a rifle");
    EXPECT_EQ(TextsOf(*alert), "ATTENTION You took a rifle ");
    // This reaches 3900, past the 3000 at which the first notice would have ended. The second one,
    // shown at 1000, lasts until 4000 and is gone at 4100.
    room.Run(2900);
    EXPECT_TRUE(alert->IsVisible());
    room.Run(200);
    EXPECT_FALSE(alert->IsVisible());
}

TEST_F(BoardsTest, WinnersAreATeamOrPlayers) {
    Know("bob", {{"team", ct}});
    const Ref<WinnersView> winners = View<WinnersView>();
    winners->Show(tr, nullptr, "");
    EXPECT_EQ(TextsOf(*winners), "RESULT Terrorists win ");
    winners->ShowDraw();
    EXPECT_EQ(TextsOf(*winners), "RESULT Draw ");
    // With no third player, the line for the third place is left out.
    winners->Show(Find("bob"), Find("cat"), nullptr);
    EXPECT_EQ(TextsOf(*winners), "RESULT 1st place bob 2nd place cat ");
    winners->Show(ct, Find("bob"), "bob was best");
    EXPECT_EQ(TextsOf(*winners), "RESULT Counter-Terrorists win bob was best ");
    // There can't be a ranking without a first player. The call must throw before it changes any
    // text, which the next check confirms.
    EXPECT_THROW(winners->Show(nullptr, Find("bob"), nullptr), ArgumentNullException);
    EXPECT_EQ(TextsOf(*winners), "RESULT Counter-Terrorists win bob was best ");
}

TEST_F(BoardsTest, KillsOfASkinAreShownToTheVictimsOfItsOwner) {
    // A pistol's that counts them.
    constexpr int skinId = 1011002;
    // Answers the three inventory requests locally: an empty inventory, one skin definition and no
    // further properties.
    FakeBackEnd backEnd;
    backEnd.Answer(&InventoryRemoteService::GetPlayerInventory,
                   [] { return schema::inventory::PlayerInventory(); });
    backEnd.Answer(&InventoryRemoteService::GetInventoryItemDefinitions, [] {
        std::vector<schema::inventory::InventoryItemDefinition> definitions(1);
        definitions[0].set_id(skinId);
        definitions[0].set_displayname("Relic");
        return definitions;
    });
    backEnd.Answer(&InventoryRemoteService::GetInventoryItemPropertyDefinitions,
                   [] { return std::vector<schema::inventory::InventoryItemPropertyDefinitions>(); });
    OrvexPlayerApi::Init("game", "1.0", Platform::Android);
    // The service has to be loaded and the manager initialized before GetSkinDefinition can find
    // the skin below.
    OrvexPlayerApi::Instance().AddService<OrvexInventoryService>(backEnd)->Load();
    InventoryManager::Init();
    HitEventArgs kill;
    kill.Shooter = Find("bob");
    kill.WeaponParameters = WeaponAssetNames::LoadWeaponParameters(WeaponId::G22);
    kill.SkinDefinition = InventoryManager::Instance()->GetSkinDefinition(skinId);
    kill.WeaponOwnerId = kill.Shooter.Number();
    // The name of the counter's property ends in the skin's id, and its 12 is what the view shows
    // after "Relic".
    Know("bob", {{"uid", "77"}, {"stattrack_value_1011002", 12}});

    const Ref<WhoKillView> view = View<WhoKillView>();
    view->Show(kill, 100, 40);
    EXPECT_EQ(TextsOf(*view, "Killer"), "bob ID 77 ");
    EXPECT_EQ(TextsOf(*view, "Weapon"), "Relic 12 ");
    EXPECT_EQ(TextsOf(*view, "Taken") + TextsOf(*view, "Given"), "Damage taken 100 Damage dealt 40 ");
    // The weapon now belongs to cat, so bob's counter must not be shown, though he fired it and
    // the skin is the same.
    kill.WeaponOwnerId = Find("cat").Number();
    view->Show(kill, 1, 1);
    EXPECT_EQ(TextsOf(*view, "Weapon"), "Relic ") << "he has picked it up";
    // Without a skin the weapon's own name is shown.
    kill.SkinDefinition = nullptr;
    view->Show(kill, 1, 1);
    EXPECT_EQ(TextsOf(*view, "Weapon"), "G22 ");
    // A bot has no ID line, even though a uid is still stored for it.
    Know("bob", {{"bot", true}});
    view->Show(kill, 1, 1);
    EXPECT_EQ(TextsOf(*view, "Killer"), "bob ");
}

TEST_F(BoardsTest, ATapChoosesWhomToWatch) {
    for (const char* name : {"ann", "bob"}) Know(name, {{"team", ct}, {"health", 100}});
    Know("cat", {{"team", ct}, {"health", 0}});
    Know("dan", {{"team", tr}, {"health", 100}});
    const Task<> made = MakeSpectatorHud(Ref<Object>(&CanvasUtils::GetMainCanvas()->GetObject()));
    room.Until([&] { return made.IsCompleted(); });
    const Ref<SpectatorHud>& hud = SpectatorHud::Instance();
    hud->Init();
    std::string chosen;
    hud->ToSpectateHandler = [&](const RoomPlayer& player) { chosen += player.Nickname() + " "; };
    hud->Open(Find("bob"));
    room.Run(50);
    EXPECT_EQ(TextsOf(*hud, "Player"), "bob 0 0 0 0 100 ");
    // No Refresh follows: unlike the scoreboard, this view picks the new values up by itself while
    // the room runs.
    Know("bob", {{"health", 30}, {"kills", 2}});
    room.Run(600);
    EXPECT_EQ(TextsOf(*hud, "Player"), "bob 2 0 0 0 30 ");
    // Taps each row found, but only ann and bob, who live and are on ann's side, reach the
    // handler.
    for (const Ref<SpectatorPlayerView2>& row : hud->GetObject().FindAllInChildren<SpectatorPlayerView2>())
        Tap(row);
    EXPECT_EQ(chosen, "ann bob ") << "neither enemies nor the dead";
    hud->Close();
    EXPECT_FALSE(hud->IsVisible());
}

TEST_F(BoardsTest, ButtonsStandWhereThePlayerWantsThem) {
    const Ref<StatisticsButton> button = GameButtons::Instance()->GetView<StatisticsButton>();
    button->Show();
    std::string told;
    button->Down = [&] { told += "down "; };
    button->Up = [&] { told += "up "; };
    // The key and the tap must each give one down and one up, in this order.
    PressKey(Key::Tab);
    Tap(button);
    EXPECT_EQ(told, "down up down up ");

    const auto settings = std::make_shared<ControlsSettings>();
    settings->CustomSettings = std::make_shared<ControlsCustomSettings>();
    // The first two numbers are the position and the third is the length of both sides, so 200
    // gives a square of 200 by 200.
    settings->CustomSettings->Buttons = {{"StatisticsButton", {100, 50, 200, 0.5f}}};
    ControlsSettingsManager::Instance()->SettingsChanged(settings);
    EXPECT_EQ(button->GetObject().LocalPosition().XY(), Vector2(100, 50));
    EXPECT_EQ(RectPlacement::Of(*button).Size(), Vector2(200, 200));
    EXPECT_THROW(GameButtons::Instance()->SetControlsSettings(nullptr), ArgumentNullException);
}

}  // namespace
}  // namespace game
