// The examples of docs/ as they stand there: Docs.ShowCodeThatIsBuilt finds each of them here, line by line.
#include <gtest/gtest.h>

#include <cmath>

#include "core/assets/template_registry.h"
#include "core/pools/poolable.h"
#include "core/rooms/photon_behavior.h"
#include "engine/assets/generated_template.h"
#include "engine/widgets/test_touch.h"
#include "engine/widgets/widgets_sample.h"
#include "inventory/inventory_manager.h"
#include "match/deathmatch/deathmatch_controller.h"
#include "match/game_state_router.h"
#include "match/playing_state.h"
#include "match/warmup_state.h"
#include "matchdata/game_state_id.h"
#include "player/player_controller.h"
#include "player/weaponry_controller.h"
#include "room/test_room.h"
#include "ui/controller.h"
#include "ui/dialogs/backend_action_runner.h"

namespace game {
namespace {

// --- architecture.md ---

class RewardScreen : public UI::Controller {
public:
    void OnInit() override;
    void OnOpen() override;
    void OnClose() override {}
    void VisitFields(FieldVisitor& visit) override;

private:
    void OnTakeClick() { Take(); }
    Task<> Take();

    Ref<Text> _titleText;
    Ref<Button> _takeButton;
};

REGISTER_CLASS(RewardScreen);

void RewardScreen::VisitFields(FieldVisitor& visit) {
    UI::Controller::VisitFields(visit);
    visit(FIELD(_titleText));
    visit(FIELD(_takeButton));
}

void RewardScreen::OnInit() {
    _takeButton->Clicked.Add(this, &RewardScreen::OnTakeClick);
}

void RewardScreen::OnOpen() {
    _titleText->SetText("A prize");
}

Task<> RewardScreen::Take() {
    co_await BackendActionRunner::AsyncComplete(InventoryManager::Instance()->ExecuteReceipt("PRIZE"));
    // The player may have left the screen meanwhile.
    if (!IsMissing()) Close();
}

TEST(DocsExamples, AScreenCanBeTestedBeforeItIsDrawn) {
    Client client;
    Client::Scope scope(client);
    const Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
    const Ref<RewardScreen> screen = GeneratedTemplate::Make<RewardScreen>(Ref<Object>(&canvas->GetObject()));
    screen->Init();
    screen->Open();
    EXPECT_EQ(screen->GetObject().FindDeep("TitleText")->Find<Text>()->GetText(), "A prize");
}

TEST(DocsExamples, AFingerWritesIntoTheChat) {
    Client client;
    Client::Scope scope(client);
    const Ref<ChatSample> chat = ChatSample::Make();
    Tap(chat->_field);
    TypeText("hello");
    Tap(chat->_sendButton);

    // Behind it stands the answer.
    const Ref<Object> line = chat->_lines->Content()->GetObject().Child(chat->LineCount() - 1);
    EXPECT_NE(line->Find<Text>()->GetText().find("hello"), std::string::npos);
}

TEST(DocsExamples, TwoClientsMeet) {
    LocalNetwork network;
    RoomHub hub;
    network.Open("fra", hub);
    Client alice, bob;
    for (Client* client : {&alice, &bob}) {
        Client::Scope scope(*client);
        RoomClient& room = RoomClient::Current();
        room.SetLocalNetwork(&network, client == &alice ? "alice" : "bob");
        room.RunInLoop();
        room.Connect("local:fra", 5055, "", "1.0");
    }
    for (int frame = 0; frame < 600; ++frame) {
        network.Advance(16);
        for (Client* client : {&alice, &bob}) {
            Client::Scope scope(*client);
            Loop::Step(0.016f);
        }
    }

    for (Client* client : {&alice, &bob}) {
        Client::Scope scope(*client);
        EXPECT_EQ(RoomClient::Current().PeerState(), RoomPeerState::Connected);
    }
}

// --- building-blocks.md ---

class Lift : public PhotonBehavior, public IPoolable, public RoomCallTarget, public RoomStreamer {
public:
    const RoomCalls& Calls() const override {
        // Who may send it is judged before it gets here: the rest of RoomSender stands in room_calls.h.
        static const RoomCalls calls{{"StartViaServer", &Lift::StartViaServer, RoomSender::Owner}};
        return calls;
    }
    void Start(int32_t floor) { CallAll(&Lift::StartViaServer, floor); }
    // Here as everywhere, in the one order of the room.
    void StartViaServer(int32_t floor, const RoomMessageInfo& info) { target = floor; }
    void OnRoomStream(RoomStream& stream, const RoomMessageInfo& info) override {
        if (stream.IsWriting()) {
            stream.Write(height);
        } else if (const float value = stream.Read().As<float>(); std::isfinite(value)) {
            height = value;
        }
    }

    // For the pool: once, and for each use.
    void PreInitialize() override {}
    void Initialize() override { height = 0; }
    void OnReturnToPool() override {}

    int32_t target = 0;
    float height = 0;
};

REGISTER_CLASS(Lift);

TEST(DocsExamples, ALiftStartsEverywhere) {
    TestRoom room;
    Guest& ann = room.AddInRoom("ann");
    Guest& bob = room.AddInRoom("bob");
    for (Guest* guest : {&ann, &bob}) {
        guest->Do([](RoomClient& client) {
            const auto registry = std::make_shared<TemplateRegistry>();
            registry->RegisterPool<Lift>(Object::Make("Lifts"), 2);
            client.Objects().SetPool(registry);
        });
    }
    ann.Do([](RoomClient& client) {
        const Ref<Object> made = client.Objects().Instantiate("Lift", {}, {});
        made->Find<Lift>()->Start(3);
        made->Find<Lift>()->height = 1.5f;
    });
    room.Run(1000);
    bob.Do([](RoomClient&) {
        const Ref<Lift> lift = Object::FindByName("Lift")->Find<Lift>();
        EXPECT_EQ(lift->target, 3);
        EXPECT_EQ(lift->height, 1.5f);
    });
}

// --- match.md ---

class DuelController : public DeathmatchController {
protected:
    GameStateRouter CreateStateRouter() override;
    void CreateStates(GameStateMachine& machine) override;
};

REGISTER_CLASS(DuelController);

GameStateRouter DuelController::CreateStateRouter() {
    return GameStateRouter::Create(GameStateId::Warmup, [] { return GameStateId::Playing; })
        .AddRoute(GameStateId::Playing, [] { return GameStateId::End; });
}

void DuelController::CreateStates(GameStateMachine& machine) {
    machine.AddState(std::make_shared<WarmupState>(10));
    machine.AddState(std::make_shared<PlayingState>(RunningDuration()));
}

[[maybe_unused]] void GiveRifle(const Ref<PlayerController>& player) {
    player->WeaponryController()->SetWeapon(WeaponId::M4, WeaponSetMode::SetAndTake);
}

}  // namespace
}  // namespace game
