#include "bots/bot_process.h"

#include <malloc.h>
#include <signal.h>
#include <spawn.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <iostream>
#include <sstream>
#include <thread>

#include "bots/bot_crew.h"
#include "engine/assets/assets.h"
#include "engine/base/guarded.h"
#include "engine/base/log.h"
#include "engine/base/options.h"
#include "net/photon_server_address.h"

namespace game {

namespace {

using Clock = std::chrono::steady_clock;

constexpr const char* tag = "BotProcess";
constexpr const char* optionName = "only-bots";
const Option option{optionName, "ADDRESS",
                    "plays by itself, as somebody else tells; what the program starts for its rooms"};
constexpr int lowPriority = 10;
constexpr std::chrono::milliseconds pause{100};
// For another match. Its memory is worth more to others after that.
constexpr std::chrono::seconds keptIdle{60};
// Between two starts, should it end at once each time.
constexpr std::chrono::seconds startInterval{5};
// After that it gives the system back what clients of former matches leave behind: by itself the C library
// does that for one thread only.
constexpr std::chrono::seconds trimInterval{30};

// One line for all rooms.
std::string ToLine(const std::vector<RoomWish>& wishes) {
    std::ostringstream line;
    for (const RoomWish& wish : wishes) line << wish.most << ' ' << wish.isOpen << ' ' << wish.room << ' ';
    return line.str() + '\n';
}

std::vector<RoomWish> FromLine(const std::string& line) {
    std::vector<RoomWish> wishes;
    std::istringstream text(line);
    for (RoomWish wish; text >> wish.most >> wish.isOpen >> wish.room;) wishes.push_back(wish);
    return wishes;
}

}  // namespace

// --- here ---

BotProcess::BotProcess(std::string address, int limit)
    : address(std::move(address)), assets(Assets::Folder()), limit(limit) {}

BotProcess::~BotProcess() {
    End();
}

void BotProcess::Watch(const RoomHub& hub) {
    std::vector<RoomWish> next = GetRoomWishes(hub, limit);
    if (process != 0 && waitpid(process, nullptr, WNOHANG) == process) {
        Log::Warning(tag, "The bots have ended unasked; others will come");
        process = 0;
        End();
    }
    if (std::ranges::any_of(next, [](const RoomWish& wish) { return wish.most > 0; })) {
        lastNeeded = Clock::now();
        // While the player still loads the match and chooses a team.
        if (process == 0 && Clock::now() - lastStart > startInterval) Start();
    } else if (Clock::now() - lastNeeded > keptIdle) {
        return End();
    }
    if (next == wishes) return;
    wishes = std::move(next);
    const std::string line = ToLine(wishes);
    if (process != 0 && send(input, line.data(), line.size(), MSG_NOSIGNAL) < 0) End();
}

void BotProcess::Start() {
    lastStart = Clock::now();
    // A socket, since writing to one whose reader has ended raises no signal.
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) return Log::Warning(tag, "No socket");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDIN_FILENO);
    posix_spawn_file_actions_addclosefrom_np(&actions, STDERR_FILENO + 1);
    std::string program = std::filesystem::read_symlink("/proc/self/exe"),
                argument = std::string("--") + optionName + "=" + address, folder = "--assets=" + assets;
    char* const arguments[] = {program.data(), argument.data(), folder.data(), nullptr};
    // Not by its name: a new build may have taken the place of the file.
    const int failure = posix_spawn(&process, "/proc/self/exe", &actions, nullptr, arguments, environ);
    posix_spawn_file_actions_destroy(&actions);
    close(ends[1]);
    input = ends[0];
    wishes.clear();
    const std::string place = PhotonServerAddress::AppId + "\n";
    if (failure == 0 && send(input, place.data(), place.size(), MSG_NOSIGNAL) > 0) return;
    Log::Warning(tag, "Can't start " + program);
    limit = 0;
    process = 0;
    End();
}

void BotProcess::End() {
    if (input >= 0) close(input);
    if (process != 0) waitpid(process, nullptr, 0);
    input = -1;
    process = 0;
}

// --- there ---

bool BotProcess::IsThis() {
    return Options::IsSet(optionName);
}

void BotProcess::Run() {
    setpriority(PRIO_PROCESS, 0, lowPriority);
    // Lists of processes would call it "exe", after the link by which it was started.
    prctl(PR_SET_NAME, "client");
    // Ctrl+C in a terminal comes to whoever has started it, too, and ends it with them.
    signal(SIGINT, SIG_IGN);
    std::getline(std::cin, PhotonServerAddress::AppId);
    Guarded<std::vector<RoomWish>> wishes;
    std::thread([&wishes] {
        for (std::string line; std::getline(std::cin, line);) wishes = FromLine(line);
        // Whoever has started it is gone, and the rooms with them.
        _exit(0);
    }).detach();
    BotCrew crew(*Options::Find(optionName));
    for (auto lastTrim = Clock::now();; std::this_thread::sleep_for(pause)) {
        crew.Follow(wishes);
        if (Clock::now() - lastTrim < trimInterval) continue;
        lastTrim = Clock::now();
#ifdef __GLIBC__
        malloc_trim(0);
#endif
    }
}

}  // namespace game
