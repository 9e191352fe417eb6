#pragma once

#include <cmath>
#include <string>
#include <vector>

#include "engine/assets/asset.h"
#include "engine/maths/vector.h"
#include "modes/player_characters.h"

namespace game {

class Sprite;
class Texture;

// A level as the radar shows it.
class LevelSchema {
public:
    // A picture from above; missing when the radar has none.
    const Ref<game::Texture>& Texture() const { return _texture; }
    // The middle of the picture, in the world.
    Vector3 CameraPosition() const { return _cameraPosition; }
    // The width of the picture in metres.
    float CameraSize() const { return _cameraSize; }

    void VisitFields(FieldVisitor& visit);

private:
    Ref<game::Texture> _texture;
    Vector3 _cameraPosition;
    float _cameraSize = 0;
};

// The names of game modes.
struct GameModes {
    std::vector<std::string> value;
    void VisitFields(FieldVisitor& visit) { visit(FIELD(value)); }
};

// A level (map) that can be played. Its name is the room's "C1" and the last part of its path.
class LevelDefinition : public Asset {
public:
    // The lowest height, in metres. Whoever or whatever is below has fallen out of the level: grounds lie at
    // 0 and above.
    static constexpr float Bottom = -5;
    // Metres from the middle within which all levels lie, by far.
    static constexpr float Reach = 1000;
    // Whether something can be there. What other players send may be anywhere, or no place at all.
    static bool Reaches(Vector3 place) {
        return std::abs(place.x) < Reach && std::abs(place.y) < Reach && std::abs(place.z) < Reach;
    }

    const std::string& DisplayName() const { return _displayName; }
    // A picture for lists.
    const Ref<Sprite>& PreviewImage() const { return _previewImage; }
    const Ref<Texture>& FullScreenImage() const { return _fullScreenImage; }
    const LevelSchema& Schema() const { return _schema; }
    // The scene that holds the map; loaded into the match's scene.
    const std::string& SceneName() const { return _sceneName; }
    const std::vector<std::string>& GameModes() const { return _gameModes.value; }
    const std::string& CtArms() const { return _ctArms; }
    const PlayerCharacters& CtCharacters() const { return _ctCharacters; }
    const std::string& TrArms() const { return _trArms; }
    const PlayerCharacters& TrCharacters() const { return _trCharacters; }
    const std::string& SoundBank() const { return _soundBank; }
    // The sound while the match loads; empty for none.
    const std::string& LevelLoadingEvent() const { return _levelLoadingEvent; }

    void VisitFields(FieldVisitor& visit) override;

private:
    std::string _displayName;
    Ref<Sprite> _previewImage;
    Ref<Texture> _fullScreenImage;
    LevelSchema _schema;
    std::string _sceneName;
    game::GameModes _gameModes;
    std::string _ctArms;
    PlayerCharacters _ctCharacters;
    std::string _trArms;
    PlayerCharacters _trCharacters;
    std::string _soundBank;
    std::string _levelLoadingEvent;
};

}  // namespace game
