/*
 * Tests SoundManager with banks and settings that the fixture writes as JSON into a temporary
 * folder, to which it then points Assets. Each test calls the manager, steps the loop through
 * Playing and compares the text that HeardSounds gives for the events still heard. Refused or
 * badly timed calls are checked by counting their lines in the captured log.
 */
#include "ui/sound/sound_manager.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/assets/assets.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/sound/heard_sounds.h"
#include "engine/sound/sound.h"

namespace game {
namespace {

// Banks of short tones; music goes on until it is told to end.
class SoundManagerTest : public testing::Test {
protected:
    SoundManagerTest() {
        Write("Tone", R"({"SynthClip": {"_length": 0.1, "_tones": [{"_pitch": 400, "_hold": 1}]}})");
        Write("Sounds/Banks/Common", R"({"SoundBank": {"_events": [
            {"_path": "event:/Click", "_layers": [{"_clips": ["Tone"]}]}]}})");
        Write("Sounds/Banks/Menu", Music("Menu", "Inspect", "Gold"));
        Write("Sounds/Banks/Match", Music("Mode", "Loading", "Pause"));
        // Names no banks of play: the Match bank is loaded only through the MatchSounds that a
        // test hands to PlayGame.
        Write("Settings/SoundSettings", R"({"SoundSettings": {
            "_commonBanks": ["Common"], "_menuBanks": ["Menu"], "_clickEvent": "event:/Click",
            "_menuMusicEvent": "event:/Menu", "_inspectMusicEvent": "event:/Inspect",
            "_battlePassInspectMusicEvent": "event:/Gold", "_pauseMenuMusicEvent": "event:/Pause"}})");
        Assets::SetFolder(folder.string());
    }
    // Later tests in the same process use the same folder name, so none of these files may stay
    // behind.
    ~SoundManagerTest() override { std::filesystem::remove_all(folder); }

    void Write(const std::string& name, const std::string& text) {
        const std::filesystem::path file = folder / (name + ".json");
        // Names such as Sounds/Banks/Menu contain folders, which a file stream doesn't create.
        std::filesystem::create_directories(file.parent_path());
        // The stream is a temporary and closes at the end of the statement, so the text is on disk
        // before anything loads it.
        std::ofstream(file) << text;
    }
    // Builds a bank of three events that loop while the controller is at most 1 and stop is at
    // most 0. Setting the controller to 2, or stop to 1, therefore silences them, which is how the
    // manager ends music.
    static std::string Music(const std::string& a, const std::string& b, const std::string& c) {
        std::string events;
        for (const std::string& name : {a, b, c}) {
            events += (events.empty() ? "" : ",") + (R"({"_path": "event:/)" + name) +
                      R"(", "_parameters": [{"_name": "controller"}, {"_name": "stop"}], "_layers": [
                        {"_clips": ["Tone"], "_loop": true, "_when": [
                          {"_parameter": "controller", "_to": 1}, {"_parameter": "stop", "_to": 0}]}]})";
        }
        return R"({"SoundBank": {"_events": [)" + events + "]}}";
    }
    // Steps time twice by 0.1 before listening, so that music just told to end no longer counts as
    // playing.
    std::string Playing() {
        Loop::Step(0.1f);
        Loop::Step(0.1f);
        return ears.Playing();
    }

    // The process id keeps test programs that run at the same time out of each other's files.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("sound-manager-test-" + std::to_string(getpid()));
    Client client;
    // Declared after the client it refers to: members are destroyed in reverse, so the scope ends
    // first.
    Client::Scope scope{client};
    CapturedLog log;
    HeardSounds ears;
    const MatchSounds match{{"Match"}, "event:/Mode", "event:/Loading"};
};

TEST_F(SoundManagerTest, MenuMusicLivesWithTheMenu) {
    SoundManager& manager = *SoundManager::Instance();
    manager.PlayClick();
    manager.OneShot("");
    EXPECT_EQ(ears.Take(), "Click; ");
    EXPECT_EQ(log.Count("EventName is empty"), 1);
    EXPECT_FALSE(Sound::IsBankLoaded("Menu"));

    manager.PlayMenuMusic(false);
    // The calm half sets the controller to 1. For the lively half below it is 0, which the text
    // leaves out.
    EXPECT_EQ(Playing(), "Menu controller=1; ");
    manager.PlayMenuMusic(true);
    EXPECT_EQ(Playing(), "Menu; ");
    // The second PlayMenuMusic found the first one's music still running.
    EXPECT_EQ(log.Count("Menu music does not stopped, force stopping..."), 1);

    manager.StopMenuMusic();
    EXPECT_FALSE(manager.IsInMenu());
    manager.PlayGame(match);
    EXPECT_EQ(Playing(), "Loading; ");
    EXPECT_TRUE(Sound::IsBankLoaded("Menu"));
    // StopMenuMusic had already emptied the handle, so PlayGame found nothing to complain about.
    EXPECT_EQ(log.Count("Menu music has not stopped"), 0);
    manager.StopLevelLoading();
    EXPECT_EQ(Playing(), "");
    manager.StopLevelLoading();
    EXPECT_EQ(log.Count("Level is not loading!"), 1);
}

TEST_F(SoundManagerTest, InspectMusicEndsWithItsLastUser) {
    SoundManager& manager = *SoundManager::Instance();
    manager.PlayInspectMusic();
    // Refused outside the menu, and not counted as a user either.
    EXPECT_EQ(log.Count("You are not in menu?"), 1);
    manager.PlayMenuMusic(false);
    manager.PlayInspectMusic();
    // Becomes the second user of the music that already plays, so Gold is never heard.
    manager.PlayBattlePassInspectMusic();
    manager.StopInspectMusic();
    // One user is left. The menu's event in this bank has no condition on the inspect parameter,
    // so it is heard as well.
    EXPECT_EQ(Playing(), "Menu controller=1; Inspect; ");
    manager.StopInspectMusic();
    EXPECT_EQ(Playing(), "Menu controller=1; ");
    manager.StopInspectMusic();
    EXPECT_EQ(log.Count("Inspect music not started"), 1);
}

TEST_F(SoundManagerTest, ModesHaveMusicInTwoHalves) {
    SoundManager& manager = *SoundManager::Instance();
    manager.PlayGameModeMusic();
    manager.PlayPauseMusic();
    // One line from each of the two calls.
    EXPECT_EQ(log.Count("GameMode banks not loaded, are you in game?"), 2);
    // The banks are there but the mode has no event, so PlayFinalMusic gets past the bank check
    // and logs that nothing is set.
    manager.PlayGame({match.banks, "", ""});
    manager.PlayFinalMusic();
    EXPECT_EQ(log.Count("GameMode sound not set"), 1);
    EXPECT_EQ(Playing(), "");

    manager.PlayGame({match.banks, match.modeMusic, ""});
    manager.PlayFinalMusic();
    // With nothing playing, the first call only begins the first half; the next one moves the
    // controller to 1.
    EXPECT_EQ(Playing(), "Mode; ");
    manager.PlayFinalMusic();
    // Must not begin it anew over the one that plays.
    manager.PlayGameModeMusic();
    EXPECT_EQ(Playing(), "Mode controller=1; ");
    manager.PlayPauseMusic();
    manager.StopGameModeMusic();
    // Ending the mode's music leaves the pause music alone, as each has its own instance.
    EXPECT_EQ(Playing(), "Pause; ");
    manager.StopAll();
    EXPECT_EQ(Playing(), "");
}

}  // namespace
}  // namespace game
