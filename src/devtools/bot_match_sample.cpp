#include <csignal>
#include <cstdio>

#include "bots/bot_match.h"
#include "devtools/play_sample.h"
#include "engine/base/options.h"
#include "engine/objects/loop.h"
#include "engine/text/number_text.h"

namespace game {

namespace {

const Option seedOption{"seed", "NUMBER", "plays another match in the sample \"bot-match\""};
const Option matchesOption{"matches", "COUNT", "so many follow each other in the sample \"bot-match\""};
const Option seedsOption{"seeds", "COUNT",
                         "matches of as many seeds, one by one, and their sum, in the sample \"bot-match\""};
const Option frameOption{"frame-time", "MILLISECONDS",
                         "of a frame in the sample \"bot-match\": 33 unless given; longer ones are quicker"};
const Option lossOption{"loss", "PART", "of all packets gets lost in the sample \"bot-match\": 0.05"};
const Option newcomerOption{"newcomer", nullptr,
                            "the first player of the sample \"bot-match\" plays like a newcomer, among such"};
const Option restlessOption{"restless", nullptr,
                            "players leave, come and lose their lines in the sample \"bot-match\""};

float Read(const char* option, float fallback) {
    return ParseFloatInvariant(Options::Find(option).value_or("")).value_or(fallback);
}

void Show() {
    // All of it happens in one frame of the window, which would hear of them only after that.
    for (const int end : {SIGINT, SIGTERM}) std::signal(end, SIG_DFL);
    BotMatchSettings settings;
    settings.mode = Options::Find("mode").value_or(settings.mode);
    settings.level = Options::Find("level").value_or("");
    settings.players = int(Read("bots", float(settings.players)));
    settings.seed = uint32_t(Read("seed", 1));
    settings.matches = int(Read("matches", 1));
    settings.frame = uint32_t(Read("frame-time", float(settings.frame)));
    settings.changes = PlaySample::ReadSettings();
    if (const float loss = Read("loss", 0); loss > 0)
        settings.weather = {.latency = 60, .jitter = 50, .loss = loss, .reordering = 0.02f};
    settings.hasNewcomer = Options::IsSet("newcomer");
    settings.isRestless = Options::IsSet("restless");
    std::printf("%s\n%s on %s, %d players\n%s\n", MatchFigures::Legend().c_str(), settings.mode.c_str(),
                settings.level.empty() ? "any level" : settings.level.c_str(), settings.players,
                MatchFigures::Titles().c_str());
    MatchFigures all;
    const int seeds = int(Read("seeds", 1));
    for (int i = 0; i < seeds; ++i, ++settings.seed) {
        BotMatch match(settings);
        match.Run();
        std::printf("%s   (%s)\n%s", match.Figures().ToRow(std::to_string(settings.seed)).c_str(),
                    match.Costs().c_str(), match.Faults().c_str());
        std::fflush(stdout);
        all.Add(match.Figures());
    }
    if (seeds > 1) std::printf("%s\n", all.ToRow("all").c_str());
    std::printf("%s", all.StuckPlaces().c_str());
    Loop::Quit();
}

const Sample sample{
    "bot-match", "has bots play whole matches, and prints what these were like and what went wrong", &Show};

}  // namespace

}  // namespace game
