/*
 * Keeps one chosen mode and a set of level names in step with the mode buttons and a pool of at
 * most ten level rows. A press of a button goes through Select, which marks the buttons, replaces
 * the set and decides whether the rows are shown; a tick on a row then edits the set directly.
 * Init has to run before Select, which uses the pool that Init creates.
 */
#include "play/game_mode_selection.h"

#include "modes/game_mode.h"
#include "modes/level_definitions.h"

namespace game {

static constexpr int maxLevels = 10;

void GameModeSelection::Init(Action<> modeChanged) {
    levelRows.emplace(_levelSelectItemView, maxLevels);
    modes = {{GameModeNames::RankedGame, _rankedGameButton},
             {GameModeNames::Defuse, _defuseGameButton},
             {GameModeNames::DeathMatch, _deathmatchGameButton},
             {GameModeNames::ArmsRace, _armsraceGameButton},
             {GameModeNames::SniperDuel, _sniperDuelGameButton}};
    // Modes without a button on this screen are dropped, so the loops here and in Select can use
    // each button without a check.
    std::erase_if(modes, [](const Mode& mode) { return !mode.button; });
    for (const Mode& mode : modes) {
        // A press starts with no levels ticked, even on the mode already chosen. The action runs
        // after Select, so it sees the new choice.
        mode.button->SelectedHandler = [this, name = mode.name, modeChanged] {
            Select(name, {});
            modeChanged();
        };
    }
}

void GameModeSelection::Select(const std::string& mode, const std::vector<std::string>& levels) {
    selectedMode = mode;
    for (const Mode& each : modes) each.button->SetSelected(each.name == mode);
    selectedLevels = {levels.begin(), levels.end()};
    // Defuse, for example, shows its levels in a lobby that isn't public but not in a public one.
    // The lobby type is read only here, so SetLobbyType takes effect at the next Select.
    const bool isLevelOpen = mode == GameModeNames::RankedGame || lobbyType != OrvexLobbyType::Public;
    _levelContainer->SetActive(HasMode() && isLevelOpen);
    if (_levelContainer->IsActiveSelf()) {
        ShowLevels();
    } else {
        levelRows->HideAll();
    }
}

void GameModeSelection::ShowLevels() {
    levelRows->Reset();
    for (const Ref<LevelDefinition>& level : LevelDefinitions::GetLevels(selectedMode)) {
        if (!levelRows->HasFree()) break;
        const std::string& name = level->Name();
        levelRows->Get()->SetLevel(level, selectedLevels.contains(name), [this, name](bool selected) {
            if (selected) {
                selectedLevels.insert(name);
            } else {
                selectedLevels.erase(name);
            }
        });
    }
    levelRows->HideUnused();
}

void GameModeSelection::VisitFields(FieldVisitor& visit) {
    visit(FIELD(_levelContainer));
    visit(FIELD(_levelSelectItemView));
    visit(FIELD(_rankedGameButton));
    visit(FIELD(_defuseGameButton));
    visit(FIELD(_deathmatchGameButton));
    visit(FIELD(_armsraceGameButton));
    visit(FIELD(_sniperDuelGameButton));
}

}  // namespace game
