#include "match/match_sample.h"

#include "core/assets/template_registry.h"
#include "engine/base/options.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/text.h"
#include "matchdata/game_rpc_helper.h"
#include "matchdata/game_state_id.h"
#include "net/photon_matchmaker.h"
#include "room/room_client.h"

namespace game {

void SamplePhase::Enter() {
    TimedMatchState::Enter();
    GameRpcHelper::Instance()->ClearRpc();
    story += "+" + std::to_string(id) + " ";
}

bool SamplePhase::IsFinished() {
    if (!TimedMatchState::IsFinished()) return false;
    return id != GameStateId::Playing || GameRpcHelper::Instance()->ServerCallback();
}

void SamplePhase::Exit() {
    TimedMatchState::Exit();
    story += "-" + std::to_string(id) + " ";
}

Ref<SampleMatch> SampleMatch::Begin() {
    const Ref<SampleMatch> match = Object::MakeWith<SampleMatch>("SampleMatch");
    const auto templates = std::make_shared<TemplateRegistry>();
    templates->RegisterTemplate<GameRpcHelper>();
    RoomClient::Current().Objects().SetPool(templates);
    match->StartRoutine(match->Play());
    return match;
}

GameStateRouter SampleMatch::CreateStateRouter() {
    return GameStateRouter::Create(GameStateId::Warmup, [] { return GameStateId::Playing; })
        .AddRoute(GameStateId::Playing, [] { return GameStateId::Winners; })
        .AddRoute(GameStateId::Winners, [] { return GameStateId::End; });
}

void SampleMatch::CreateStates(GameStateMachine& machine) {
    machine.AddState(std::make_shared<SamplePhase>(GameStateId::Warmup, warmupSeconds, story));
    machine.AddState(std::make_shared<SamplePhase>(GameStateId::Playing, playSeconds, story));
    machine.AddState(std::make_shared<SamplePhase>(GameStateId::Winners, winnersSeconds, story));
}

Routine SampleMatch::Play() {
    co_yield GameRpcHelper::Instantiate();
    CreateStateMachine();
    StartStateMachine();
    RoomClient& client = RoomClient::Current();
    for (;;) {
        while (client.IsInRoom()) co_yield nullptr;
        StopStateMachine();
        while (!client.IsInRoom()) {
            client.ReconnectAndRejoin();
            co_yield Wait::Seconds(0.5f);
        }
        StartStateMachine();
    }
}

namespace {

// The mode of the sample. Its rooms are those of the shipped mode of that name, whose levels it plays on.
class SampleMode : public GameMode {
public:
    SampleMode() { SetName(GameModeNames::DeathMatch); }
    uint8_t MaxPlayers() const override { return 4; }
};

// Searches for others and shows how the match goes. Without a window the log tells it.
class SampleMatchView : public Component {
public:
    void OnStart() override { StartRoutine(Play()); }

private:
    Routine Play() {
        const Ref<Canvas> canvas = Object::MakeWith<Canvas>("Canvas");
        const Ref<Text> text = Object::MakeWith<Text>("Text", Ref<Object>(&canvas->GetObject()));
        text->Placement().FillParent();
        text->SetAlignment(Alignment::Centre);
        text->SetFontSize(48);
        text->SetText("...");
        RoomClient::Current().RunInLoop();
        FindGameFilter filter(MakeRef<SampleMode>());
        filter.NickName = Options::Find("player").value_or("Player");
        const Task<GameSearchResult> search = PhotonMatchmaker::Find("test", filter);
        co_yield Wait::For(search);
        search.Result();
        const Ref<SampleMatch> match = SampleMatch::Begin();
        RoomClient::Current().SetQueueRunning(true);
        for (;;) {
            text->SetText(Describe(*match));
            co_yield nullptr;
        }
    }
    static std::string Describe(const SampleMatch& match) {
        const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
        if (!room) return "...";
        std::string lines = match.story;
        for (const RoomPlayer& player : room->Players()) {
            lines += "\n" + std::to_string(player.Number()) + " " + player.Nickname();
            if (player == room->Master()) lines += " *";
            if (player.IsInactive()) lines += " (...)";
        }
        return lines;
    }
};

const Sample sample{"match",
                    "finds others who show it (--player NAME) and plays a short match of states with them",
                    [] { Object::MakeWith<SampleMatchView>("SampleMatchView"); }};

}  // namespace
}  // namespace game
