#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/asset.h"

namespace game {

// What everybody may know of a mode's match controller before there is a match.
class IGameController {
public:
    virtual ~IGameController() = default;
    // The places of a room, both teams together.
    virtual uint8_t MaxPlayers() const = 0;
};

// A game mode: one way to play. Its name is the room's "C0" and the last part of its path.
class GameMode : public Asset {
public:
    // The name in the language of the moment it was loaded. Without a translation the name stands for itself.
    std::string LocalizedName;
    std::string LocalizedDescription;

    // The template that the match manager makes the match from.
    const Ref<IGameController>& Controller() const { return _controller; }
    virtual uint8_t MaxPlayers() const { return _controller->MaxPlayers(); }
    // The banks of sounds that are loaded with the match.
    const std::vector<std::string>& SoundBanks() const { return _soundBanks; }
    // The mode's music.
    const std::string& SoundEvent() const { return _soundEvent; }

    void VisitFields(FieldVisitor& visit) override;
    void OnLoad() override;

private:
    Ref<IGameController> _controller;
    std::vector<std::string> _soundBanks;
    std::string _soundEvent;
};

struct GameModeNames {
    static constexpr const char* DeathMatch = "DeathMatch";
    static constexpr const char* Defuse = "Defuse";
    static constexpr const char* ArmsRace = "ArmsRace";
    static constexpr const char* RankedGame = "RankedGame";
    static constexpr const char* CaptureTheFlag = "CaptureTheFlag";
    static constexpr const char* SniperDuel = "SniperDuel";
    static constexpr const char* Rampage = "Rampage";
};

struct GameModeUtils {
    // Loads a mode by its name, which may come from another client. ResourceNotFoundException when there is
    // no such mode.
    static Ref<GameMode> Load(std::string_view name);
    // A mode's name in the player's language; empty without a translation.
    static std::string GetLocalizedName(const std::string& name);
    static std::string GetLocalizedDescription(const std::string& name);
};

}  // namespace game
