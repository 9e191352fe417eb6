#include "localbackend/local_back_end.h"

#include "localbackend/database.h"
#include "localbackend/test_players.h"

namespace game {
namespace {

TEST(LocalBackEnd, OnlyATakenAddressMeansThatAnotherOneRuns) {
    BackEndSettings settings = TestBackEnd();
    settings.file = testing::TempDir() + "taken.db";
    const BackgroundBackEnd first(settings);
    settings.port = first.Port();
    EXPECT_EQ(BackgroundBackEnd::TryStart(settings), nullptr);

    settings.port = 0;
    for (const char* file : {"taken.db", "no folder/backend.db"}) {
        settings.file = testing::TempDir() + file;
        EXPECT_THAT([&] { BackgroundBackEnd::TryStart(settings); },
                    testing::ThrowsMessage<StorageException>(testing::HasSubstr(settings.file)));
    }
}

}  // namespace
}  // namespace game
