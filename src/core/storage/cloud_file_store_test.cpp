/*
 * Saves and loads a small settings struct through the cloud store, with a fake back end answering,
 * and through the store on the device. Each save is first built as a routine and takes effect only
 * when the host starts it. The last case holds the answer back, to show that no outcome is logged
 * before there is one.
 */
#include "core/storage/cloud_file_store.h"

#include "backend/rpc/connection_error.h"
#include "backend/rpc/remote/storage_remote_service.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/storage/orvex_storage_service.h"
#include "core/backend/test_answers.h"
#include "core/storage/prefs_json_store.h"
#include "engine/assets/local_store.h"
#include "engine/base/log.h"
#include "engine/objects/component.h"
#include "engine/objects/loop.h"

namespace game {
namespace {

struct PlayOptions {
    std::string GameMode = "Defuse";
    int MaxPing = 100;

    // The order of the visits is the order of the fields in the JSON that the tests compare.
    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(GameMode));
        visit(FIELD(MaxPing));
    }
};

class CloudFileStoreTest : public ServiceTest {
protected:
    CloudFileStoreTest() { Add<OrvexStorageService>(); }

    CapturedLog log;
    CloudFileStore store;
    Ref<Component> host = Object::MakeWith<Component>("host");
};

TEST_F(CloudFileStoreTest, ReadsWhatItHasSaved) {
    std::string sent;
    backEnd.Answer(&StorageRemoteService::WriteFile,
                   [&](const std::string& name, const std::vector<uint8_t>& file) {
                       sent = name + " " + std::string(file.begin(), file.end());
                   });
    const PlayOptions stored{"ArmsRace", 60};
    // Nothing has been saved yet, so Load gives back the value that was passed in.
    EXPECT_EQ(store.Load("play_options", stored).MaxPing, 60);

    Routine save = store.Save("play_options", stored);
    // Building the routine has sent nothing; only starting it does.
    EXPECT_TRUE(backEnd.TakeCalls().empty());
    host->StartRoutine(std::move(save));
    ASSERT_TRUE(StepUntilAnswered([&] { return log.Count("successfully saved") == 1; }));
    EXPECT_EQ(sent, "play_options {\"GameMode\":\"ArmsRace\",\"MaxPing\":60}");
    EXPECT_EQ(store.Load("play_options", PlayOptions()).GameMode, "ArmsRace");
}

TEST_F(CloudFileStoreTest, TheDeviceKeepsThemAsText) {
    PrefsJsonStore prefs;
    EXPECT_EQ(prefs.Load("Options", PlayOptions{"Rampage"}).GameMode, "Rampage");
    Routine save = prefs.Save("Options", PlayOptions{"Defuse", 7});
    EXPECT_FALSE(LocalStore::Contains("Options"));
    host->StartRoutine(std::move(save));
    // No loop step is needed: this store's routine writes within StartRoutine.
    EXPECT_EQ(LocalStore::GetText("Options"), "{\"GameMode\":\"Defuse\",\"MaxPing\":7}");
    EXPECT_EQ(prefs.Load("Options", PlayOptions()).MaxPing, 7);
    LocalStore::SetText("Options", "{\"GameMode");
    // Text that is cut off is an error and isn't replaced by the default.
    EXPECT_THROW(prefs.Load("Options", PlayOptions()), FormatException);

    std::string failed;
    prefs.SaveFailed.Add([&](const std::string& key) { failed = key; });
    host->StartRoutine(prefs.Save("Options", PlayOptions()));
    // The save before this one worked, so the event has not been raised.
    EXPECT_EQ(failed, "");
    // /dev/null is a device and not a directory, so no file can be made below it and the next save
    // has to fail.
    LocalStore::SetFile("/dev/null/store.json");
    host->StartRoutine(prefs.Save("Options", PlayOptions()));
    EXPECT_EQ(failed, "Options");
}

TEST_F(CloudFileStoreTest, AFailedWriteIsNeverCalledASuccess) {
    // The call fails long after the routine has begun.
    std::atomic<bool> fails = false;
    // Holds the call until the flag is set. The flag is atomic because the answer is given on
    // another thread while the test keeps stepping.
    backEnd.Answer(&StorageRemoteService::WriteFile, [&](const std::string&, const std::vector<uint8_t>&) {
        while (!fails) std::this_thread::yield();
        throw ConnectionFailedException();
    });
    host->StartRoutine(store.Save("play_options", PlayOptions()));
    for (int i = 0; i < 10; ++i) Loop::Step(0.01f);
    // Both outcome messages begin with "Files", and the one at the start with "Save file", so a
    // count of 0 means that neither outcome has been logged.
    EXPECT_EQ(log.Count("Files"), 0);
    fails = true;
    ASSERT_TRUE(StepUntilAnswered([&] { return log.Count("Files play_options save failed") == 1; }));
    EXPECT_EQ(log.Count("successfully"), 0);
    // A lost connection is logged as information, so the failed save leaves no error.
    EXPECT_EQ(log.Count("error"), 0);
}

}  // namespace
}  // namespace game
