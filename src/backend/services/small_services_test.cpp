/*
 * Runs four thin services over a faked back end: stored files, settings, analytics events and ads.
 * Each test registers answers for the remote calls, adds the service and checks what it returns,
 * keeps or sends. The answers capture local variables by reference, so a test changes those
 * between calls to make the back end fail or reply differently.
 */
#include "backend/rpc/connection_error.h"
#include "backend/rpc/logger.h"
#include "backend/rpc/remote/ads_remote_service.h"
#include "backend/rpc/remote/analytics_remote_service.h"
#include "backend/rpc/remote/game_settings_remote_service.h"
#include "backend/rpc/remote/storage_remote_service.h"
#include "backend/services/ads/orvex_ads_service.h"
#include "backend/services/analytics/orvex_analytics.h"
#include "backend/services/fake_back_end.h"
#include "backend/services/settings/orvex_settings_service.h"
#include "backend/services/storage/orvex_storage_service.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using File = OrvexStorageService::File;
using StorageServiceTest = ServiceTest;
using SettingsServiceTest = ServiceTest;
using AnalyticsTest = ServiceTest;
using AdsServiceTest = ServiceTest;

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

    // Looks at the copy in the middle of the remote call: it still holds the old content, as it
    // changes only after the back end has accepted the write. An empty file stands for a refusal
    // here.
    backEnd.Answer(&StorageRemoteService::WriteFile, [&](const std::string& name, const File& file) {
        EXPECT_EQ(storage->ReadFile("a"), (File{'o', 'l', 'd'}));
        if (file.empty()) throw ConnectionFailedException();
    });
    EXPECT_THROW(storage->WriteFile("a", {}).Result(), ConnectionFailedException);
    EXPECT_EQ(storage->ReadFile("a"), (File{'o', 'l', 'd'}));
    // The refused write before it doesn't hold up this one to the same file.
    storage->WriteFile("a", {1}).Result();
    EXPECT_EQ(storage->ReadFile("a"), File{1});

    backEnd.Answer(&StorageRemoteService::ReadFile, [&](const std::string& name) {
        return name == "b" || name == "a" ? std::optional(File{9}) : std::nullopt;
    });
    // The back end's 9 is returned, but the copy of a file already known stays at 1. An unknown
    // name such as b is added to the copy.
    EXPECT_EQ(storage->ReadFileFromServer("a").Result(), File{9});
    EXPECT_EQ(storage->ReadFile("a"), File{1});
    EXPECT_EQ(storage->ReadFileFromServer("b").Result(), File{9});
    EXPECT_EQ(storage->ReadFile("b"), File{9});
    EXPECT_EQ(storage->ReadFileFromServer("c").Result(), std::nullopt);
    EXPECT_FALSE(storage->IsFileExist("c"));
    storage->DeleteFile("b").Result();
    EXPECT_FALSE(storage->IsFileExist("b"));

    // The answer returns the vector as it is at each call, so the second Load gets two files named
    // a and throws.
    all[1].set_filename("a");
    EXPECT_THROW(storage->Load(), DuplicateKeyException);
    storage->Unload();
    EXPECT_EQ(storage->ReadFile("a"), std::nullopt);
}

TEST_F(SettingsServiceTest, ValuesThatDontReadGiveTheDefaultAndALine) {
    // Counts exceptions only, which tells a value that didn't read from other output.
    struct Lines : ILogStream {
        int count = 0;
        void Debug(const std::string&) override {}
        void Error(const std::string&) override {}
        void Exception(const std::exception_ptr&) override { ++count; }
    };
    const auto lines = std::make_shared<Lines>();
    Logger::SetStream(lines);
    std::string text;
    backEnd.Answer(&GameSettingsRemoteService::GetGameSettings, [&] {
        std::vector<schema::game_settings::GameSetting> settings(1);
        settings[0].set_key("a");
        settings[0].set_value(text);
        settings[0].set_intvalue(77);
        return settings;
    });
    const Ref<OrvexSettingsService> settings = Add<OrvexSettingsService>();
    // The lowest int is written as -2147483647 - 1 because 2147483648 doesn't fit an int before
    // the minus is applied.
    const std::pair<std::string, int> numbers[] = {{"5", 5},   {" +7 ", 7}, {"-3\n", -3}, {"abc", -1},         {"", -1},
                                                   {"5x", -1}, {"+-5", -1}, {"1 2", -1},  {"3000000000", -1}, {"-2147483648", -2147483647 - 1}};
    for (const auto& [value, expected] : numbers) {
        text = value;
        lines->count = 0;
        settings->Load();
        EXPECT_EQ(settings->GetIntSetting("a", -1), expected) << value;
        // The comparison gives 1 for texts that must fall back and 0 for the others, which is the
        // number of lines wanted. That works because no readable text here stands for -1.
        EXPECT_EQ(lines->count, expected == -1) << value;
    }
    // 1 and 0 don't read as flags. As the default is true, 0 giving true shows that the default
    // was used.
    const std::pair<std::string, bool> flags[] = {{"True", true}, {" TRUE", true}, {"false", false}, {"1", true}, {"0", true}};
    for (const auto& [value, expected] : flags) {
        text = value;
        settings->Load();
        EXPECT_EQ(settings->GetBoolSetting("a", true), expected) << value;
    }

    const auto held = settings->GetSettings();
    settings->Unload();
    // The flags 1 and 0 have logged lines, so the count starts afresh before the lookups that must
    // log none.
    lines->count = 0;
    EXPECT_EQ(held->size(), 1u);
    EXPECT_FALSE(settings->ContainsSetting("a"));
    EXPECT_EQ(settings->GetSetting("a"), std::nullopt);
    EXPECT_EQ(settings->GetIntSetting("a", 3), 3);
    EXPECT_EQ(lines->count, 0);
}

TEST_F(AnalyticsTest, EventsLeaveInBatchesWhileConnected) {
    std::vector<schema::analytics::UserEvent> sent;
    bool refuse = false;
    backEnd.Answer(&AnalyticsRemoteService::Event, [&](const std::vector<schema::analytics::UserEvent>& events) {
        if (refuse) throw ConnectionFailedException();
        sent = events;
    });
    bool isConnected = false;
    const Ref<OrvexAnalytics> analytics = Add<OrvexAnalytics>([&] { return isConnected; });
    // The values 0 to 44 equal the positions in the queue, so a batch shows which events it took.
    for (int i = 0; i < 44; i++) analytics->SendEventInc("match", "kill", i);
    analytics->SendEventValue("match", "kill", 44);
    analytics->ProcessQueue();
    EXPECT_EQ(analytics->QueuedEvents(), 45);

    isConnected = true;
    analytics->ProcessQueue();
    // A batch takes 21 events, here 0 to 20.
    EXPECT_EQ(sent.size(), 21u);
    EXPECT_EQ(sent[20].value(), 20);
    EXPECT_TRUE(sent[20].increment());
    // A batch that fails is lost; the next one isn't.
    refuse = true;
    // Takes events 21 to 41 out of the queue and loses them, which leaves 42, 43 and 44 for the
    // next call.
    analytics->ProcessQueue();
    refuse = false;
    analytics->ProcessQueue();
    ASSERT_EQ(sent.size(), 3u);
    EXPECT_EQ(sent[2].value(), 44);
    EXPECT_FALSE(sent[2].increment());
    backEnd.TakeCalls();
    analytics->ProcessQueue();
    EXPECT_THAT(backEnd.TakeCalls(), IsEmpty());
}

TEST_F(AdsServiceTest, AsksAnewEachTime) {
    int asked = 0;
    // Returns as many braces as there were calls before, so a cached first answer would show up as
    // an empty second one.
    backEnd.Answer(&AdsRemoteService::GetAdsDefinition, [&] { return std::string(asked++, '{'); });
    const Ref<OrvexAdsService> ads = Add<OrvexAdsService>();
    EXPECT_EQ(ads->GetAdsDefinition().Result(), "");
    EXPECT_EQ(ads->GetAdsDefinition().Result(), "{");
}

}  // namespace
}  // namespace game
