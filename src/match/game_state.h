#pragma once

#include <cstdint>

#include "engine/objects/routine.h"
#include "room/room_value.h"

namespace game {

class GameController;

// A state of a match, such as warmup or play (a phase). It lives as long as the match and may be entered
// again and again. Others may pass it by: a client that hears of two changes at once enters only the last
// state.
class IGameState {
public:
    virtual ~IGameState() = default;
    // The state's number, see GameStateId. Never changes.
    virtual uint8_t GetId() const = 0;
    // Called once, before the match begins.
    virtual void Setup(GameController& controller) = 0;
    // Called on the master, before Enter: what the room shall hold from now on. Everybody gets it together
    // with the state's id.
    virtual RoomTable Init() = 0;
    virtual void Enter() = 0;
    // How long to wait for the next Update.
    virtual Wait GetUpdateInterval() = 0;
    virtual void Update() = 0;
    // Asked on the master, after each Update.
    virtual bool IsFinished() = 0;
    virtual void Exit() = 0;
    // Called on the master, before Exit: what the room shall hold from now on.
    virtual RoomTable GetExitProperties() = 0;
};

// Hears what becomes of a match.
class IGameListener {
public:
    virtual ~IGameListener() = default;
    // Called once, after the first state was entered.
    virtual void OnGameInit() = 0;
    // Called when there is no further state.
    virtual void OnGameFinishedState() = 0;
    // Called after a state's Enter.
    virtual void OnGameStateChanged(IGameState& state) = 0;
};

}  // namespace game
