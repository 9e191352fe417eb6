#include "match/match_sample.h"

#include "core/assets/template_registry.h"
#include "matchdata/game_rpc_helper.h"
#include "matchdata/game_state_id.h"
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

}  // namespace game
