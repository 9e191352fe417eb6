#pragma once

#include <cstdint>

namespace game {

// The numbers by which the clients of a room name the states of a match: the room's "C2". A mode has one
// state of a number at most. Searches tell by them how far a match has come: below 20 it hasn't begun, from
// 200 on it is over.
struct GameStateId {
    static constexpr uint8_t None = 0;  // no state has been entered yet

    static constexpr uint8_t WaitingForPlayers = 10;
    static constexpr uint8_t Warmup = 11;

    static constexpr uint8_t GameStarting = 21;
    static constexpr uint8_t RoundStarting = 22;
    static constexpr uint8_t Playing = 30;
    static constexpr uint8_t RoundRunning = 31;
    static constexpr uint8_t BombPlanted = 40;
    static constexpr uint8_t RoundEnding = 101;

    static constexpr uint8_t Winners = 200;
    static constexpr uint8_t GameFinished = 201;
    static constexpr uint8_t LevelUp = 202;
    static constexpr uint8_t Reward = 203;
    static constexpr uint8_t NextLevelVote = 204;
    static constexpr uint8_t WaitForNextGame = 205;
    static constexpr uint8_t EventFinal = 210;

    static constexpr uint8_t End = 255;  // the state machine stops
};

}  // namespace game
