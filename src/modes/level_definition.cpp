/*
 * Hands the fields of a level, and of the radar schema inside it, to a visitor that can read or
 * fill them by name. A field that isn't visited here stays unknown to such a visitor.
 */
#include "modes/level_definition.h"

#include "engine/graphics/sprite.h"
#include "engine/graphics/texture.h"

namespace game {

REGISTER_CLASS(LevelDefinition);

void LevelSchema::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_texture));
    visit(FIELD(_cameraPosition));
    visit(FIELD(_cameraSize));
}

void LevelDefinition::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_displayName));
    visit(FIELD(_previewImage));
    visit(FIELD(_fullScreenImage));
    visit(FIELD(_schema));
    visit(FIELD(_sceneName));
    visit(FIELD(_gameModes));
    visit(FIELD(_ctArms));
    visit(FIELD(_ctCharacters));
    visit(FIELD(_trArms));
    visit(FIELD(_trCharacters));
    visit(FIELD(_soundBank));
    visit(FIELD(_levelLoadingEvent));
}

}  // namespace game
