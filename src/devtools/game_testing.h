#pragma once

#include "engine/base/task.h"
#include "engine/objects/component.h"

namespace game {

class GameMode;
class LevelDefinition;

// Goes straight into a match of the region "test", as the menu would, and into the next one when that ends:
//
//     GAME_TEST_TOKEN=... ./run --scene GameTesting
//
// The token is what the back end's test sign-in takes. Without it, that of the program's own servers serves.
class GameTesting : public Component {
public:
    void OnStart() override { Begin(); }
    void VisitFields(FieldVisitor& visit) override;

private:
    Task<> Begin();
    Task<> SignIn();
    Task<> Matchmaking();

    Ref<game::GameMode> GameMode;
    Ref<game::LevelDefinition> LevelDefinition;
    // Whether the player says of themselves that they are a bot.
    bool IsBot = false;
    // Whether they search where everybody of this version does; otherwise in LobbyName.
    bool PublicGame = false;
    std::string LobbyName;
    // Whether they are signed in before.
    bool ConnectToOrvex = false;
};

}  // namespace game
