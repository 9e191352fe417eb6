#include "match/game_state_router.h"

#include <string>

#include "engine/base/error.h"
#include "matchdata/game_state_id.h"

namespace game {

GameStateRouter GameStateRouter::Create(uint8_t firstState, Route route) {
    GameStateRouter router(firstState);
    router.AddRoute(firstState, std::move(route));
    return router;
}

GameStateRouter& GameStateRouter::AddRoute(uint8_t state, Route route) {
    if (!route) throw ArgumentNullException("router");
    routes[state] = std::move(route);
    return *this;
}

uint8_t GameStateRouter::RouteNext(uint8_t state) const {
    if (state == GameStateId::None) return firstState;
    EnsureRouted(state);
    return routes.at(state)();
}

void GameStateRouter::EnsureRouted(uint8_t state) const {
    if (routes.contains(state)) return;
    throw InvalidOperationException("GameState (" + std::to_string(state) + ") not registered in routing");
}

}  // namespace game
