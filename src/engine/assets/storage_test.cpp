#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>

#include <array>
#include <atomic>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <random>
#include <thread>

#include "engine/assets/assets.h"
#include "engine/assets/device_info.h"
#include "engine/assets/files.h"
#include "engine/assets/json_record.h"
#include "engine/assets/local_store.h"
#include "engine/assets/localization.h"
#include "engine/base/client.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/text/culture.h"

namespace game {
namespace {

class StorageTest : public testing::Test {
protected:
    StorageTest() {
        char name[] = "/tmp/storage-XXXXXX";
        folder = mkdtemp(name);
    }
    ~StorageTest() override { std::filesystem::remove_all(folder); }

    Client client;
    Client::Scope scope{client};
    CapturedLog log;
    std::string folder;
};

enum class Quality { Disabled = -1, High = 2 };

struct Place {
    float x = 1.5f;
    void VisitFields(FieldVisitor& visit) { visit(FIELD(x)); }
};

struct Record {
    bool IsOn = true;
    Quality Level = Quality::High;
    int64_t Big = 9007199254740993;
    uint8_t Small = 4;
    std::string Name = "a\"b";
    std::vector<std::string> Levels;
    std::vector<Place> Places{{}};
    std::shared_ptr<Place> Custom;
    void VisitFields(FieldVisitor& visit) {
        visit(FIELD(IsOn));
        visit(FIELD(Level));
        visit(FIELD(Big));
        visit(FIELD(Small));
        visit(FIELD(Name));
        visit(FIELD(Levels));
        visit(FIELD(Places));
        visit(FIELD(Custom));
    }
};

TEST_F(StorageTest, RecordsAreCompactJson) {
    Record record;
    record.Level = Quality::Disabled;
    const std::string text = ToJson(record);
    EXPECT_EQ(
        text,
        R"({"IsOn":true,"Level":-1,"Big":9007199254740993,"Small":4,"Name":"a\"b","Levels":[],"Places":[{"x":1.5}],"Custom":{"x":1.5}})");
    EXPECT_FALSE(record.Custom);
    EXPECT_EQ(ToJson(FromJson<Record>(text)), text);

    const Record partly = FromJson<Record>(
        R"({"Small": 300, "Name": 5, "Levels": ["x", null], "Other": {}, "Custom": {"x": 2}, "Big": "9"})");
    EXPECT_EQ(partly.Small, 4);
    EXPECT_EQ(partly.Name, "a\"b");
    EXPECT_EQ(partly.Levels, (std::vector<std::string>{"x", ""}));
    EXPECT_EQ(partly.Custom->x, 2);
    EXPECT_EQ(partly.Big, 9007199254740993);
    EXPECT_EQ(log.Text(), "");
    for (const char* bad : {"", "[]", "{", "5"}) EXPECT_THROW(FromJson<Record>(bad), FormatException) << bad;
}

TEST_F(StorageTest, DamagedRecordsAreReadOrRefused) {
    const std::string whole = ToJson(Record());
    const std::string odd = "\"{}[],:0-9.eE\\u\x80\xF0n ";
    std::minstd_rand random(1);
    int refused = 0;
    for (int i = 0; i < 20000; ++i) {
        std::string text = whole;
        for (int j = 0; j < 3; ++j) text[random() % text.size()] = odd[random() % odd.size()];
        try {
            ToJson(FromJson<Record>(text));
        } catch (const FormatException&) {
            ++refused;
        }
    }
    EXPECT_GT(refused, 1000);
    EXPECT_LT(refused, 20000);
}

TEST_F(StorageTest, TheLocalStoreKeepsWhatWasFlushed) {
    const std::string file = Files::Join(folder, "store.json");
    LocalStore::SetFile(file);
    EXPECT_EQ(LocalStore::GetText("CredentialPovider"), "");
    EXPECT_EQ(LocalStore::GetInt("ads_gdpr_consent", -1), -1);
    LocalStore::SetText("name", "Zoë \n\"x\"");
    LocalStore::SetInt("tutorial", 1);
    LocalStore::SetInt("gone", 1);
    LocalStore::Delete("gone");
    EXPECT_TRUE(LocalStore::Flush());
    LocalStore::SetInt("tutorial", 2);
    EXPECT_EQ(LocalStore::GetInt("tutorial"), 2);

    LocalStore::SetFile(file);
    EXPECT_EQ(LocalStore::GetInt("tutorial"), 1);
    EXPECT_EQ(LocalStore::GetText("name"), "Zoë \n\"x\"");
    EXPECT_FALSE(LocalStore::Contains("gone"));
    EXPECT_EQ(log.Text(), "");

    Client other;
    Client::Scope otherScope(other);
    EXPECT_EQ(LocalStore::GetInt("tutorial"), 0);
}

TEST_F(StorageTest, DamagedFilesLoseLittle) {
    const std::string file = Files::Join(folder, "store.json");
    LocalStore::SetFile(file);
    LocalStore::SetInt("tutorial", 1);
    LocalStore::Flush();
    LocalStore::SetFile(file);
    LocalStore::SetInt("tutorial", 2);
    LocalStore::Flush();
    Files::Write(file, "{\"tutorial\": 2, \"na\0\0");
    LocalStore::SetFile(file);
    EXPECT_EQ(LocalStore::GetInt("tutorial"), 1) << "as it was at the last start";
    EXPECT_TRUE(Files::Exists(file + ".damaged"));
    EXPECT_EQ(log.Count("error"), 1);

    const std::string cached = Files::Join(folder, "light");
    EXPECT_TRUE(Files::WriteCached(cached, "bright"));
    EXPECT_EQ(Files::ReadCached(cached), "bright");
    std::string bytes = *Files::Read(cached);
    bytes[2] ^= 1;
    Files::Write(cached, bytes);
    EXPECT_EQ(Files::ReadCached(cached), std::nullopt);
    Files::Write(cached, "brigh");
    EXPECT_EQ(Files::ReadCached(cached), std::nullopt);
}

TEST_F(StorageTest, FilesAreReplacedAsAWhole) {
    const std::string file = Files::Join(folder, "a/b/c.txt");
    EXPECT_EQ(Files::Read(file), std::nullopt);
    EXPECT_EQ(log.Text(), "");
    EXPECT_FALSE(Files::Write(file, "x"));
    EXPECT_EQ(log.Count("Can't write"), 1);
    EXPECT_TRUE(Files::CreateFolder(Files::Join(folder, "a/b")));
    EXPECT_TRUE(Files::Write(file, std::string("old\0er", 6)));
    // A full disk takes the first bytes.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit space;
    getrlimit(RLIMIT_FSIZE, &space);
    const rlimit little{3, space.rlim_max};
    setrlimit(RLIMIT_FSIZE, &little);
    EXPECT_FALSE(Files::Write(file, "newer"));
    setrlimit(RLIMIT_FSIZE, &space);
    EXPECT_EQ(Files::Read(file), std::string("old\0er", 6));
    EXPECT_TRUE(Files::Write(file, ""));
    EXPECT_EQ(Files::Read(file), "");
    struct stat facts;
    ASSERT_EQ(stat(file.c_str(), &facts), 0);
    EXPECT_EQ(facts.st_mode & 0777, 0600u);
    EXPECT_EQ(Files::Read(folder), std::nullopt);
}

// Two windows may share the folder.
TEST_F(StorageTest, SeveralWriteOneFileAtOnce) {
    const std::string file = Files::Join(folder, "store.json");
    std::atomic<int> written{0};
    {
        std::vector<std::jthread> writers;
        for (const char letter : {'a', 'b', 'c', 'd'})
            writers.emplace_back([&, letter] {
                for (int i = 0; i < 50; ++i) written += Files::Write(file, std::string(50000, letter));
            });
    }
    EXPECT_EQ(written, 200);
    const std::string content = *Files::Read(file);
    EXPECT_EQ(content, std::string(50000, content[0]));
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder), {}), 1)
        << "nothing is left beside it";
}

TEST_F(StorageTest, AFileIsMadeOnceHoweverManyDoSoAtOnce) {
    for (int i = 0; i < 20; ++i) {
        const std::string file = Files::Join(folder, std::to_string(i));
        std::array<std::string, 4> read;
        {
            std::vector<std::jthread> programs;
            for (std::string& each : read)
                programs.emplace_back(
                    [&] { each = Files::ReadOrMake(file, std::to_string(&each - &read[0])); });
        }
        EXPECT_THAT(read, testing::Each(*Files::Read(file)));
    }
}

TEST_F(StorageTest, TextsFollowTheLanguageOfTheMoment) {
    Files::CreateFolder(folder + "/Texts");
    Files::Write(folder + "/Texts/en.json",
                 R"({"Common": {"Yes": "Yes", "Back": "Back"}, "SelectregionDialog": {"Title": "Region"}})");
    Files::Write(folder + "/Texts/de.json", R"({"Common": {"Yes": "Ja"}})");
    Assets::SetFolder(folder);
    Culture::SetCurrent(Culture::Find("de_AT"));
    EXPECT_EQ(Localization::Language(), "de");
    EXPECT_EQ(Localization::Find("Common/Yes"), "Ja");
    EXPECT_EQ(Localization::Find("Common/Back"), "Back");
    Localization::SetLanguage("en");
    Localization::SetLanguage("../en");
    EXPECT_EQ(log.Text(), "error [Localization] There is no language ../en\n");
    EXPECT_EQ(Localization::Find("Common/Yes"), "Yes");
    for (const char* unknown : {"", "Common", "common/Yes", "SelectRegionDialog/Title"})
        EXPECT_EQ(Localization::Find(unknown), std::nullopt);
}

TEST_F(StorageTest, ADeviceKeepsItsIdentifier) {
    const std::string first = DeviceInfo::Current().identifier;
    EXPECT_EQ(first.size(), 36u);
    DeviceInfo::Detect(folder + "/data");
    Client other;
    Client::Scope otherScope(other);
    EXPECT_NE(DeviceInfo::Current().identifier, first);
    DeviceInfo::Detect(folder + "/data");
    EXPECT_EQ(DeviceInfo::Current().identifier, first);
    EXPECT_GT(DeviceInfo::Current().memoryMegabytes, 100);
}

}  // namespace
}  // namespace game
