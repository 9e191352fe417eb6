#pragma once

#include <map>
#include <string>

#include "core/world/team.h"
#include "engine/base/ref.h"

namespace game {

class ArmsMaterial;
class BipedMap;
class PlayerCharacters;
class PlayerController;

// Where the parts of players lie, and what their objects are called: "Ct_Blue".
struct PlayerResources {
    struct Id {
        game::Team Team;
        std::string Skin;
    };
    // The side and the skin in an id. InvalidOperationException for anything else.
    static Id ParseId(const std::string& id);
    static std::string MakeId(Team team, const std::string& skin);

    static Ref<PlayerController> LoadPlayerTemplate();
    static Ref<BipedMap> LoadArms(const std::string& arms);
    // Loads the arms' material in the quality of shaders that the video settings ask for.
    static Ref<ArmsMaterial> LoadArmsMaterial(const std::string& arms);
    // Loads the bodies by skin.
    static std::map<std::string, Ref<BipedMap>> LoadCharacters(const PlayerCharacters& characters);
};

}  // namespace game
