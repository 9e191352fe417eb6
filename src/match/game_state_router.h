#pragma once

#include <cstdint>
#include <functional>
#include <map>

namespace game {

// Says which state of a match follows which. Only the master asks, at the moment of the change.
//
//     return GameStateRouter::Create(GameStateId::Warmup, [] { return GameStateId::Playing; })
//         .AddRoute(GameStateId::Playing, [] { return GameStateId::End; });
class GameStateRouter {
public:
    using Route = std::function<uint8_t()>;

    // Begins with the first state, and what follows it. ArgumentNullException "router" without a route.
    static GameStateRouter Create(uint8_t firstState, Route route);
    // Adds what follows a state, in place of the route there was.
    GameStateRouter& AddRoute(uint8_t state, Route route);

    // The first state after GameStateId::None.
    uint8_t RouteNext(uint8_t state) const;
    // InvalidOperationException "GameState (<id>) not registered in routing" when nothing follows the state.
    void EnsureRouted(uint8_t state) const;

private:
    explicit GameStateRouter(uint8_t firstState) : firstState(firstState) {}

    uint8_t firstState;
    std::map<uint8_t, Route> routes;
};

}  // namespace game
