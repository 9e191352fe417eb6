#include "match/game_state_machine.h"

#include "core/log/tagged_logger.h"
#include "engine/base/error.h"
#include "match/null_match_state.h"
#include "matchdata/game_state_id.h"
#include "matchdata/room_properties_extensions.h"
#include "room/room_client.h"

namespace game {

namespace {

// The result of a call, or the default when it fails.
template <class F>
std::invoke_result_t<F> Attempt(F&& call) {
    try {
        return call();
    } catch (...) {
        LoggerOf<GameStateMachine>().Error(std::current_exception());
        return std::invoke_result_t<F>();
    }
}

std::string NameOf(const IGameState* state) {
    return state ? ShortTypeName(typeid(*state)) : "";
}

uint8_t RoomState() {
    const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom();
    return room ? RoomPropertiesExtensions::GetGameState(*room) : GameStateId::None;
}

void Publish(const RoomTable& properties) {
    if (const std::shared_ptr<Room> room = RoomClient::Current().CurrentRoom())
        room->SetProperties(properties);
}

}  // namespace

GameStateMachine::GameStateMachine(GameStateRouter router, Ref<IGameListener> listener)
    : router(std::move(router)), listener(std::move(listener)) {
    if (!this->listener) throw ArgumentNullException("listener");
    states[GameStateId::End] = std::make_shared<NullMatchState>();
}

void GameStateMachine::AddState(std::shared_ptr<IGameState> state) {
    const uint8_t id = state->GetId();
    router.EnsureRouted(id);
    states[id] = std::move(state);
}

void GameStateMachine::Setup(GameController& controller) {
    for (const auto& [id, state] : states) state->Setup(controller);
}

Routine GameStateMachine::Run() {
    isFinished = false;
    while (!Attempt([this] { return TryStart(); })) co_yield nullptr;
    while (!isFinished) {
        const IGameState* before = currentState.get();
        Attempt([this] { Update(); });
        if (isFinished) break;
        Wait pause;
        if (currentState.get() == before)
            pause = Attempt([this] { return currentState->GetUpdateInterval(); });
        co_yield std::move(pause);
    }
}

void GameStateMachine::Update() {
    const RoomClient& client = RoomClient::Current();
    if (isFinished || !currentState || !client.IsInRoom()) return;
    if (!client.IsMaster()) {
        // Without a state the room goes on in another level.
        const uint8_t roomState = RoomState();
        if (roomState != currentState->GetId() && roomState != GameStateId::None) GoTo(roomState);
    }
    if (currentState->GetId() == GameStateId::End) {
        isFinished = true;
        listener->OnGameFinishedState();
        return;
    }
    Attempt([this] { currentState->Update(); });
    TryRouteNext();
}

bool GameStateMachine::TryStart() {
    if (currentState) return true;
    const bool isMaster = RoomClient::Current().IsMaster();
    const uint8_t roomState = RoomState();
    const bool hasFailed = roomState == failedStart, hasBegun = roomState != GameStateId::None;
    // What can't be entered is told once. It may still become another one; a new master begins anew.
    if (isMaster ? hasFailed && !hasBegun : hasFailed || !hasBegun) return false;
    if (hasBegun && !hasFailed) {
        GoTo(roomState);
    } else {
        GoToFirst();
    }
    if (!currentState) {
        failedStart = roomState;
        return false;
    }
    LoggerOf<GameStateMachine>().Info("OnGameInit(" + NameOf(CurrentState()) + ")");
    listener->OnGameInit();
    return true;
}

void GameStateMachine::GoToFirst() {
    const uint8_t first = router.RouteNext(GameStateId::None);
    if (first == GameStateId::None) {
        LoggerOf<GameStateMachine>().Error("First GameState is None?");
    } else {
        GoTo(first);
    }
}

void GameStateMachine::TryRouteNext() {
    if (RoomClient::Current().IsMaster() && Attempt([this] { return currentState->IsFinished(); }))
        RouteNext();
}

void GameStateMachine::RouteNext() {
    if (RoomClient::Current().IsMaster()) {
        GoTo(router.RouteNext(currentState->GetId()));
    } else {
        LoggerOf<GameStateMachine>().Error("RouteNext available only on MasterClient");
    }
}

void GameStateMachine::GoTo(uint8_t stateId) {
    LoggerOf<GameStateMachine>().Info("Get state by Id(" + std::to_string(stateId) + ")");
    if (const auto found = states.find(stateId); found != states.end()) {
        GoTo(found->second);
    } else {
        LoggerOf<GameStateMachine>().Error("Can't change game state to " + std::to_string(stateId) +
                                           ", is not found");
    }
}

void GameStateMachine::GoTo(std::shared_ptr<IGameState> state) {
    if (!state) throw ArgumentNullException("toGameState");
    LoggerOf<GameStateMachine>().Info("GoTo " + NameOf(state.get()));
    ExitState();
    currentState = std::move(state);
    if (RoomClient::Current().IsMaster()) {
        RoomTable properties = Attempt([this] { return currentState->Init(); });
        RoomPropertiesExtensions::SetGameState(properties, currentState->GetId());
        Publish(properties);
    }
    Attempt([this] { currentState->Enter(); });
    Attempt([this] { listener->OnGameStateChanged(*currentState); });
    LoggerOf<GameStateMachine>().Info("State changed to " + NameOf(CurrentState()));
}

void GameStateMachine::ExitState() {
    LoggerOf<GameStateMachine>().Info("ExitState " + NameOf(CurrentState()));
    // A master who was cut off may have ended the match alone, and follows the others again.
    if (!currentState || currentState->GetId() == GameStateId::End) return;
    if (RoomClient::Current().IsMaster())
        Publish(Attempt([this] { return currentState->GetExitProperties(); }));
    Attempt([this] { currentState->Exit(); });
}

}  // namespace game
