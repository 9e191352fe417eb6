#pragma once

#include "engine/assets/asset.h"

namespace game {

// Who the game is at the back end. One asset, "OrvexSettings".
class OrvexSettings : public Asset {
public:
    // Missing when there is no such asset.
    static const Ref<OrvexSettings>& Instance();

    const std::string& GameId() const { return _gameId; }
    const std::string& GameCode() const { return _gameCode; }

    void VisitFields(FieldVisitor& visit) override;

private:
    std::string _gameId;
    std::string _gameCode;
};

}  // namespace game
