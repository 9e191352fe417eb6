/*
 * Starts and ends the interface's sounds and music. Each kind of music has its own SoundInstance,
 * which is emptied when the manager lets go of it, so a set one means that this kind is in hand.
 * Music is begun by its event's path, steered through parameters, and then either told to end and
 * left to itself or cut off. PlayMenuMusic and PlayGame load the banks for what follows.
 * PlayGameModeMusic needs an earlier PlayGame, which stores the path it begins.
 */
#include "ui/sound/sound_manager.h"

#include "core/log/tagged_logger.h"

namespace game {

namespace {

constexpr const char* InspectParameter = "inspect";
// What every music is told of itself: its two halves, and its end.
constexpr float FirstHalf = 0;
constexpr float SecondHalf = 1;
constexpr float End = 2;

SoundInstance Begin(const std::string& path) {
    SoundInstance music(path);
    music.Start();
    return music;
}

// Lets go of music, which goes on to its own end.
void Leave(SoundInstance& music) {
    // Empties the handle after the release, as the checks for running music test the handle alone.
    // StopAll passes empty instances here too, so Release has to accept those.
    music.Release();
    music = {};
}

void Cut(SoundInstance& music) {
    music.Stop();
    Leave(music);
}

// Tells the music to end.
void Finish(SoundInstance& music, const char* parameter, float value) {
    // Comes before Leave: once the handle is empty, the music can't be told anything more.
    music.SetParameter(parameter, value);
    Leave(music);
}

}  // namespace

void SoundManager::OnCreate() {
    GetObject().SurviveSceneLoads();
    // The other methods use the loader without a null check, so they rely on this having run.
    loader = GetObject().Add<game::SoundLoader>();
}

void SoundManager::OneShot(const std::string& path) {
    if (path.empty()) return LoggerOf<SoundManager>().Error("EventName is empty");
    SoundEvent(path).PlayOnce();
}

void SoundManager::OneShot3D(const std::string& path, Vector3 position) {
    if (path.empty()) return LoggerOf<SoundManager>().Error("EventName is empty");
    SoundEvent(path).PlayOnceAt({position});
}

void SoundManager::PlayMenuMusic(bool isLively) {
    // Ends the old music first, as assigning over a running instance would lose the handle that
    // can stop it. Going from the lively to the calm half through here therefore logs an error and
    // starts the event anew.
    StopAll();
    loader->LoadMenu();
    menuMusic = Begin(loader->SoundSettings()->MenuMusicEvent());
    // Lively is 0 and calm is 1.
    menuMusic.SetParameter(ControllerParameter, isLively ? FirstHalf : SecondHalf);
}

void SoundManager::StopMenuMusic() {
    // Empties the handle at once, so IsInMenu is false right after this, even while the music
    // still plays out its end.
    Finish(menuMusic, ControllerParameter, End);
}

void SoundManager::StopAll() {
    if (menuMusic) LoggerOf<SoundManager>().Error("Menu music does not stopped, force stopping...");
    if (levelLoadingMusic)
        LoggerOf<SoundManager>().Error("Level loading music does not stopped, force stopping...");
    for (SoundInstance* music : {&menuMusic, &inspectMusic, &levelLoadingMusic, &gameModeMusic, &pauseMusic})
        Cut(*music);
    // Has to follow the cut: left at Running, it would make PlayGameModeMusic refuse to begin.
    gameModeMusicState = GameModeMusicState::Stopped;
}

void SoundManager::PlayGame(const MatchSounds& sounds) {
    if (menuMusic) LoggerOf<SoundManager>().Error("Menu music has not stopped, force stopping...");
    if (levelLoadingMusic) LoggerOf<SoundManager>().Error("You are already in level loading");
    Cut(menuMusic);
    Cut(levelLoadingMusic);
    // Only kept here; PlayGameModeMusic begins it later. An empty path means a mode without music.
    gameModeMusicEvent = sounds.modeMusic;
    loader->LoadGame(sounds.banks);
    if (!sounds.loadingMusic.empty()) levelLoadingMusic = Begin(sounds.loadingMusic);
}

void SoundManager::StopLevelLoading() {
    if (!levelLoadingMusic) return LoggerOf<SoundManager>().Error("Level is not loading!");
    Finish(levelLoadingMusic, ControllerParameter, End);
}

void SoundManager::PlayGameModeMusic() {
    if (!CheckGameBanksLoaded()) return;
    // Running and Final both return, so a second call can't begin the event over itself.
    // PlayFinalMusic recognises a missing event by the state that stays Stopped.
    if (gameModeMusicState != GameModeMusicState::Stopped || gameModeMusicEvent.empty()) return;
    gameModeMusic = Begin(gameModeMusicEvent);
    gameModeMusic.SetParameter(ControllerParameter, FirstHalf);
    gameModeMusicState = GameModeMusicState::Running;
}

// Moves one step a call: from Stopped to Running with the controller at 0, then to Final with it
// at 1. In Final it does nothing.
void SoundManager::PlayFinalMusic() {
    if (gameModeMusicState == GameModeMusicState::Stopped) {
        PlayGameModeMusic();
        if (gameModeMusicState == GameModeMusicState::Stopped)
            LoggerOf<SoundManager>().Error("GameMode sound not set");
    } else if (gameModeMusicState == GameModeMusicState::Running) {
        gameModeMusic.SetParameter(ControllerParameter, SecondHalf);
        gameModeMusicState = GameModeMusicState::Final;
    }
}

void SoundManager::StopGameModeMusic() {
    if (gameModeMusicState == GameModeMusicState::Stopped) return;
    Finish(gameModeMusic, ControllerParameter, End);
    gameModeMusicState = GameModeMusicState::Stopped;
}

void SoundManager::PlayPauseMusic() {
    if (!CheckGameBanksLoaded()) return;
    if (pauseMusic) return LoggerOf<SoundManager>().Error("Pause Music already running");
    pauseMusic = Begin(loader->SoundSettings()->PauseMenuMusicEvent());
}

void SoundManager::StopPauseMusic() {
    if (!pauseMusic) return LoggerOf<SoundManager>().Error("Pause Music does not started");
    Leave(pauseMusic);
}

// While inspect music plays, another request only adds a user and its path is ignored: after
// Inspect, a request for Gold leaves Inspect playing.
void SoundManager::PlayInspectMusic(const std::string& path) {
    if (!CheckInMenu()) return;
    if (inspectMusic) {
        ++inspectMusicUsers;
    } else {
        inspectMusic = Begin(path);
        // Set, not added to, because StopAll cuts the music without touching the count.
        inspectMusicUsers = 1;
        // The menu's own is silent meanwhile.
        menuMusic.SetParameter(InspectParameter, 1);
    }
}

void SoundManager::StopInspectMusic() {
    if (!inspectMusic) return LoggerOf<SoundManager>().Error("Inspect music not started");
    // After two requests the first stop goes from 2 to 1 and returns; the second reaches 0 and
    // ends the music.
    if (--inspectMusicUsers > 0) return;
    Finish(inspectMusic, "stop", 1);
    menuMusic.SetParameter(InspectParameter, 0);
}

bool SoundManager::CheckInMenu() const {
    if (!IsInMenu()) LoggerOf<SoundManager>().Error("You are not in menu?");
    return IsInMenu();
}

bool SoundManager::CheckGameBanksLoaded() const {
    if (!loader->IsGameBanksLoaded())
        LoggerOf<SoundManager>().Error("GameMode banks not loaded, are you in game?");
    return loader->IsGameBanksLoaded();
}

void SoundManager::NoteSearch(const char* operation) const {
    if (CheckInMenu()) LoggerOf<SoundManager>().Info(operation);
}

}  // namespace game
