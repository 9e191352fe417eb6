#pragma once

#include <optional>
#include <set>

#include "backend/services/matchmaking/orvex_lobby.h"
#include "play/game_mode_button.h"
#include "play/level_select_item_view.h"
#include "play/play_options.h"
#include "ui/lists/view_pool.h"

namespace game {

// The modes and levels of a screen on which players choose what to play. Levels are offered for the ranked
// mode and outside public lobbies; elsewhere the match decides.
class GameModeSelection {
public:
    // Called once. The action runs after each press of a mode.
    void Init(Action<> modeChanged);
    // Chooses a mode and its levels. An empty mode is none. The levels are chosen even if they aren't shown.
    void Select(const std::string& mode, const std::vector<std::string>& levels);
    void Clear() { Select("", {}); }
    void SetLobbyType(OrvexLobbyType type) { lobbyType = type; }

    bool HasMode() const { return !selectedMode.empty(); }
    PlayOptions Selected() const { return {selectedMode, {selectedLevels.begin(), selectedLevels.end()}}; }

    void VisitFields(FieldVisitor& visit);

private:
    void ShowLevels();

    Ref<Object> _levelContainer;
    Ref<LevelSelectItemView> _levelSelectItemView;
    Ref<GameModeButton> _rankedGameButton;
    Ref<GameModeButton> _defuseGameButton;
    Ref<GameModeButton> _deathmatchGameButton;
    Ref<GameModeButton> _armsraceGameButton;
    // A button that not every screen has.
    Ref<GameModeButton> _sniperDuelGameButton;

    struct Mode {
        const char* name;
        Ref<GameModeButton> button;
    };
    std::vector<Mode> modes;
    std::optional<ViewPool<LevelSelectItemView>> levelRows;
    OrvexLobbyType lobbyType = OrvexLobbyType::Public;
    std::string selectedMode;
    std::set<std::string> selectedLevels;
};

}  // namespace game
