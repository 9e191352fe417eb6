#pragma once

#include "core/singleton.h"
#include "engine/sound/sound_event.h"
#include "ui/sound/sound_loader.h"
#include "ui/sound/sound_settings.h"

namespace game {

// What a match brings along to be heard: its mode's and its level's.
struct MatchSounds {
    std::vector<std::string> banks;
    // Events; empty for none.
    std::string modeMusic;
    std::string loadingMusic;
};

// Plays the interface's sounds, and the music that doesn't follow the states of a match. Lives as long as the
// program. Asking for music at the wrong moment is an error line and no more.
class SoundManager : public LazySingleton<SoundManager> {
public:
    // Parameters of events: the one that steers every music, and one that nothing sets.
    static constexpr const char* ControllerParameter = "controller";
    static constexpr const char* SearchParameter = "search";

    // PlayClick, PlayClose and so on: each plays its event of the settings once.
#define PLAY_SOUND(field, Name, Operation) \
    void Operation() { OneShot(loader->SoundSettings()->Name()); }
    INTERFACE_SOUNDS(PLAY_SOUND)
#undef PLAY_SOUND
    void RankUp() { PlayRankUp(); }

    void OneShot(const std::string& path);
    void OneShot3D(const std::string& path, Vector3 position);

    // --- music ---

    // Begins the menu's music, with its banks; everything else ends. It has a lively and a calm half.
    void PlayMenuMusic(bool isLively);
    // Whether the menu's music plays.
    bool IsInMenu() const { return bool(menuMusic); }
    // Fades the menu's music away. Whoever leaves the menu for a match says so first.
    void StopMenuMusic();
    // Begins the music of loading, with the sounds of a match.
    void PlayGame(const MatchSounds& sounds);
    void StopLevelLoading();
    void PlayGameModeMusic();
    // Begins the second half of the mode's music; the first one when there was none so far.
    void PlayFinalMusic();
    void StopGameModeMusic();
    void PlayPauseMusic();
    // Lets the music play to its end.
    void StopPauseMusic();
    // Plays music in the menus only. It ends when it has been stopped as often as it was asked for.
    void PlayInspectMusic() { PlayInspectMusic(loader->SoundSettings()->InspectMusicEvent()); }
    void PlayBattlePassInspectMusic() {
        PlayInspectMusic(loader->SoundSettings()->BattlePassInspectMusicEvent());
    }
    void StopInspectMusic();
    void StopAll();

    // Loads the banks of play, for a match that isn't begun from the menus.
    void LoadGamePlay() { loader->LoadGamePlay(); }

    // --- the search for a match: so far it can't be heard, only read in the log ---

    void SetGameSearchState() { NoteSearch("SetGameSearchState"); }
    void SetGameSearchCanceled() { NoteSearch("SetGameSearchCanceled"); }
    void SetGameConfirmedState() { NoteSearch("SetGameConfirmedState"); }
    void SetRankedGameFoundState() { CheckInMenu(); }
    void SetRankedGameConfirmed() { NoteSearch("SetRankedGameConfirmed"); }
    void SetRankedGameNotConfirmed() { NoteSearch("SetRankedGameNotConfirmed"); }
    void SetMenuToBackgroundState() { NoteSearch("SetMenuToBackgroundState"); }

    const Ref<game::SoundLoader>& SoundLoader() const { return loader; }

    void OnCreate() override;

private:
    enum class GameModeMusicState { Stopped, Running, Final };

    void PlayInspectMusic(const std::string& path);
    bool CheckInMenu() const;
    bool CheckGameBanksLoaded() const;
    void NoteSearch(const char* operation) const;

    Ref<game::SoundLoader> loader;
    // The music that plays; each is set while it does.
    SoundInstance menuMusic;
    SoundInstance inspectMusic;
    SoundInstance levelLoadingMusic;
    SoundInstance gameModeMusic;
    SoundInstance pauseMusic;
    GameModeMusicState gameModeMusicState = GameModeMusicState::Stopped;
    int inspectMusicUsers = 0;
    std::string gameModeMusicEvent;
};

}  // namespace game
