#include "localbackend/local_back_end.h"

#include <fstream>

#include "engine/base/error.h"
#include "localbackend/test_players.h"

namespace game {
namespace {

TEST(LocalBackEnd, OnlyATakenAddressMeansThatAnotherOneRuns) {
    BackEndSettings settings = TestBackEnd();
    const BackgroundBackEnd first(settings);
    settings.port = first.Port();
    EXPECT_EQ(BackgroundBackEnd::TryStart(settings), nullptr);

    settings.port = 0;
    settings.file = testing::TempDir() + "no_database";
    std::ofstream(settings.file) << std::string(4096, 'x');
    EXPECT_THROW(BackgroundBackEnd::TryStart(settings), InvalidOperationException);
}

}  // namespace
}  // namespace game
