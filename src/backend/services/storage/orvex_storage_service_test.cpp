#include "backend/services/storage/orvex_storage_service.h"

#include <thread>

#include "backend/rpc/connection_error.h"
#include "backend/rpc/remote/storage_remote_service.h"
#include "backend/services/fake_back_end.h"

namespace game {
namespace {

using File = OrvexStorageService::File;
using StorageServiceTest = ServiceTest;

TEST_F(StorageServiceTest, TheCopyFollowsTheBackEnd) {
    std::vector<schema::storage::Storage> all(2);
    all[0].set_filename("a");
    all[0].set_file("old");
    all[1].set_filename("empty");
    backEnd.Answer(&StorageRemoteService::ReadAllFiles, [&] { return all; });
    const Ref<OrvexStorageService> storage = Add<OrvexStorageService>();
    EXPECT_FALSE(storage->IsFileExist("a"));
    storage->Load();
    EXPECT_EQ(storage->ReadFile("a"), (File{'o', 'l', 'd'}));
    EXPECT_EQ(storage->ReadFile("empty"), File());
    EXPECT_EQ(storage->ReadFile("b"), std::nullopt);

    backEnd.Answer(&StorageRemoteService::WriteFile, [&](const std::string& name, const File& file) {
        EXPECT_EQ(storage->ReadFile("a"), (File{'o', 'l', 'd'}));
        if (file.empty()) throw ConnectionFailedException();
    });
    EXPECT_THROW(storage->WriteFile("a", {}).Result(), ConnectionFailedException);
    EXPECT_EQ(storage->ReadFile("a"), (File{'o', 'l', 'd'}));
    storage->WriteFile("a", {1}).Result();
    EXPECT_EQ(storage->ReadFile("a"), File{1});

    backEnd.Answer(&StorageRemoteService::ReadFile, [&](const std::string& name) {
        return name == "b" || name == "a" ? std::optional(File{9}) : std::nullopt;
    });
    EXPECT_EQ(storage->ReadFileFromServer("a").Result(), File{9});
    EXPECT_EQ(storage->ReadFile("a"), File{1});
    EXPECT_EQ(storage->ReadFileFromServer("b").Result(), File{9});
    EXPECT_EQ(storage->ReadFile("b"), File{9});
    EXPECT_EQ(storage->ReadFileFromServer("c").Result(), std::nullopt);
    EXPECT_FALSE(storage->IsFileExist("c"));
    storage->DeleteFile("b").Result();
    EXPECT_FALSE(storage->IsFileExist("b"));

    all[1].set_filename("a");
    EXPECT_THROW(storage->Load(), DuplicateKeyException);
    storage->Unload();
    EXPECT_EQ(storage->ReadFile("a"), std::nullopt);
}

TEST_F(StorageServiceTest, TheLastOfSeveralChangesStays) {
    std::vector<int> written;
    backEnd.Answer(&StorageRemoteService::WriteFile, [&](const std::string&, const File& file) {
        // The first one takes longest.
        std::this_thread::sleep_for(std::chrono::milliseconds(10 / file[0]));
        written.push_back(file[0]);
        if (file[0] == 2) throw ConnectionFailedException();
    });
    const Ref<OrvexStorageService> storage = Add<OrvexStorageService>();
    std::vector<Task<>> changes;
    for (const uint8_t text : {1, 2, 3}) changes.push_back(storage->WriteFile("a", {text}));
    EXPECT_THROW(changes[1].Result(), ConnectionFailedException);
    changes[2].Result();
    EXPECT_THAT(written, testing::ElementsAre(1, 2, 3));
    EXPECT_EQ(storage->ReadFile("a"), File{3});
}

}  // namespace
}  // namespace game
