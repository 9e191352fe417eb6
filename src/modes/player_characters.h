#pragma once

#include <string>
#include <vector>

#include "engine/objects/fields.h"

namespace game {

// Who plays on one side of a level: "Characters/" + Character() + "/" + one of the skins.
class PlayerCharacters {
public:
    PlayerCharacters() = default;
    PlayerCharacters(std::string character, std::vector<std::string> skins)
        : character(std::move(character)), skins(std::move(skins)) {}

    const std::string& Character() const { return character; }
    const std::vector<std::string>& Skins() const { return skins; }

    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(character));
        visit(FIELD(skins));
    }

private:
    std::string character;
    std::vector<std::string> skins;
};

}  // namespace game
