#include "core/log/start_timings.h"

#include <time.h>
#include <unistd.h>

#include <cstdio>
#include <fstream>
#include <set>

#include "engine/base/client.h"
#include "engine/base/options.h"

namespace game {

static const Option timingsOption{"timings", nullptr,
                                  "prints how long the start takes, and frames that take too long"};

// Seconds from the computer's start to that of this process, which is field 22 of its record. 0 where there
// is none.
static double ProcessStart() {
    std::ifstream file("/proc/self/stat");
    std::string field;
    // The second field is the program's name in brackets.
    std::getline(file, field, ')');
    for (int i = 3; i <= 22; ++i) file >> field;
    return file ? std::atof(field.c_str()) / double(sysconf(_SC_CLK_TCK)) : 0;
}

static double Now() {
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

namespace {

struct Steps {
    double begin = ProcessStart();
    std::set<std::string> reached;
};
constinit ClientLocal<Steps> steps;

}  // namespace

void StartTimings::Restart() {
    *steps = {Now(), {}};
}

void StartTimings::Reached(const std::string& step) {
    if (!Options::IsSet("timings") || !steps->reached.insert(step).second) return;
    std::printf("%-18s%.2f s\n", step.c_str(), Now() - steps->begin);
    std::fflush(stdout);
}

}  // namespace game
