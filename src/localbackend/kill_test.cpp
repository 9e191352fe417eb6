#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "backend/rpc/connection_error.h"
#include "backend/services/inventory/orvex_inventory_service.h"
#include "backend/services/storage/orvex_storage_service.h"
#include "localbackend/test_players.h"

namespace game {
namespace {

constexpr int32_t originCase = 301, gold = 102;

// A back end in a process of its own.
class OtherProcess {
public:
    explicit OtherProcess(const std::string& file) {
        int ends[2];
        if (pipe(ends) != 0) throw std::runtime_error("pipe");
        process = fork();
        if (process == 0) {
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            BackEndSettings settings = TestBackEnd();
            settings.file = file;
            const BackgroundBackEnd backEnd(settings);
            const int port = backEnd.Port();
            if (write(ends[1], &port, sizeof(port)) != sizeof(port)) _exit(1);
            for (;;) pause();
        }
        // With this end open, a process that has died before it wrote would be waited for for ever.
        close(ends[1]);
        const bool isStarted = read(ends[0], &port, sizeof(port)) == sizeof(port);
        close(ends[0]);
        if (!isStarted) throw std::runtime_error("The back end hasn't started");
    }
    ~OtherProcess() { Kill(); }

    int Port() const { return port; }
    // Ends the process with no chance to do anything more.
    void Kill() {
        if (process <= 0) return;
        kill(process, SIGKILL);
        waitpid(process, nullptr, 0);
        process = 0;
    }

private:
    pid_t process = 0;
    int port = 0;
};

// Killed at moments that nobody chooses, it has everything that it has answered, and money and goods fit each
// other.
TEST(LocalBackEnd, AKillLosesNothingThatWasAnswered) {
    const std::string file = testing::TempDir() + "/killed.db";
    for (const char* ending : {"", "-wal", "-shm"}) std::filesystem::remove(file + ending);
    int written = 0, bought = 0;
    for (int round = 0; round < 5; ++round) {
        OtherProcess backEnd(file);
        TestPlayer player(backEnd.Port(), "alice");
        const auto inventory = [&] {
            int cases = 0;
            for (const auto& item : OrvexInventoryService::Instance()->GetInventoryItems())
                cases += item->Definition->Id == originCase;
            return std::pair(cases, OrvexInventoryService::Instance()->GetCurrencyAmount(gold));
        };
        const auto [cases, money] = player.Ask(inventory);
        // Everybody begins with one. One more may have been bought whose answer was lost.
        EXPECT_GE(cases, 1 + bought);
        EXPECT_LE(cases, 1 + bought + 1);
        EXPECT_EQ(money, 200 - 60 * (cases - 1));
        bought = cases - 1;
        if (written > 0) {
            const auto content =
                player.Ask([] { return OrvexStorageService::Instance()->ReadFile("count"); });
            ASSERT_TRUE(content);
            EXPECT_GE((*content)[0] + 256 * (*content)[1], written);
        }

        std::thread killer([&] {
            std::this_thread::sleep_for(std::chrono::milliseconds(20 + 17 * round));
            backEnd.Kill();
        });
        try {
            if (round % 2 == 0) {
                player.Do([] {
                    return OrvexInventoryService::Instance()->BuyInventoryItems(originCase, 1, gold, true);
                });
                ++bought;
            }
            for (;;) {
                const int next = written + 1;
                player.Do([&] {
                    return OrvexStorageService::Instance()->WriteFile("count",
                                                                      {uint8_t(next), uint8_t(next / 256)});
                });
                written = next;
            }
        } catch (const ConnectionFailedException&) {
        }
        killer.join();
    }
    EXPECT_GT(written, 0);
}

}  // namespace
}  // namespace game
