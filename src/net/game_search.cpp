/*
 * Builds the options for making and finding rooms, and throws during construction when the game
 * mode is missing.
 */
#include "net/game_search.h"

namespace game {

static Ref<GameMode> Required(Ref<GameMode> gameMode) {
    if (!gameMode) throw ArgumentNullException("gameMode");
    return gameMode;
}

CreateGameOptions::CreateGameOptions(Ref<game::GameMode> gameMode)
    : GameMode(Required(std::move(gameMode))) {}

FindGameFilter::FindGameFilter(Ref<game::GameMode> gameMode) : GameMode(Required(std::move(gameMode))) {}

}  // namespace game
