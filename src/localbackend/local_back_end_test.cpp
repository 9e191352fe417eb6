#include "localbackend/local_back_end.h"

#include <signal.h>
#include <sys/resource.h>

#include "backend/rpc/rpc_error.h"
#include "backend/services/matchmaking/orvex_matchmaking_service.h"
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

// While it lives, this process can write to no file, as on a full disk.
class FullDisk {
public:
    FullDisk() {
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &before);
        const rlimit nothing{0, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &nothing);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }

private:
    rlimit before;
};

TEST(LocalBackEnd, WhoIsLostWhileTheDiskIsFullCanPlayWithOthersAfterIt) {
    BackEndSettings settings = TestBackEnd();
    settings.file = testing::TempDir() + "full.db";
    const BackgroundBackEnd backEnd(settings);
    const auto makeLobby = [] {
        return OrvexMatchmakingService::Instance()->CreateLobby("party", OrvexLobbyType::Public, 5, 2);
    };
    TestPlayer player(backEnd.Port(), "alice");
    player.Do(makeLobby);
    {
        const FullDisk full;
        player.Disconnect();
        while (backEnd.ClientCount() > 0) std::this_thread::yield();
        EXPECT_THROW(TestPlayer(backEnd.Port(), "alice"), InternalRpcException);
    }
    TestPlayer again(backEnd.Port(), "alice");
    again.Do(makeLobby);
}

}  // namespace
}  // namespace game
