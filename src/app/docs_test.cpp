#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <sstream>

#include "engine/assets/assets.h"
#include "engine/assets/template_reader.h"
#include "engine/base/client.h"
#include "engine/base/log.h"

namespace game {
namespace {

std::string Read(const std::filesystem::path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

// What the docs show of a file is what stands in it: "`assets/UI/Samples/Note.json`:" and the text below.
TEST(Docs, ShowFilesAsTheyAre) {
    int shown = 0;
    for (const auto& page : std::filesystem::directory_iterator("docs")) {
        const std::string text = Read(page.path());
        const std::regex quote("`(assets/[\\w/.]+)`:\n\n```\\w+\n([^`]*)```");
        for (std::sregex_iterator each(text.begin(), text.end(), quote), end; each != end; ++each) {
            EXPECT_EQ(Read((*each)[1].str()), (*each)[2].str()) << page.path();
            ++shown;
        }
    }
    EXPECT_GT(shown, 0);
}

// All other JSON that they show can be read, with the parts and fields that it names.
TEST(Docs, ShowAssetsThatCanBeRead) {
    TemplateReader::knowsAllClasses = true;
    const std::filesystem::path folder = testing::TempDir() + "docs";
    std::filesystem::remove_all(folder);
    for (const char* used : {"UI/Parts", "Weapons/AKR", "Inventory/PlainSkin.json", "Theme.json"}) {
        std::filesystem::create_directories((folder / used).parent_path());
        std::filesystem::copy(std::filesystem::path("assets") / used, folder / used);
    }
    int shown = 0;
    for (const auto& page : std::filesystem::directory_iterator("docs")) {
        const std::string text = Read(page.path());
        // An object, or lines with a path and an object.
        const std::regex block("```(?:json)?\n(\\S+ )?(\\{[^`]*)```");
        for (std::sregex_iterator each(text.begin(), text.end(), block), end; each != end; ++each) {
            std::ofstream(folder /
                          ("Example" + std::to_string(shown++) + ((*each)[1].matched ? ".list" : ".json")))
                << (*each)[1] << (*each)[2];
        }
    }
    EXPECT_GT(shown, 3);

    Client client;
    Client::Scope scope(client);
    const CapturedLog log;
    Assets::SetFolder(folder);
    EXPECT_GT(Assets::LoadAll<Asset>("").size() + Assets::LoadAll<Object>("").size(), size_t(shown))
        << log.Text();
    // The parts lack some of what they refer to.
    EXPECT_EQ(log.Count("Example"), 0) << log.Text();
    std::filesystem::remove_all(folder);
}

// The lines of a text without their indentation, and without empty ones.
std::string Trimmed(const std::string& text) {
    std::string trimmed = "\n";
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        const size_t start = line.find_first_not_of(' ');
        if (start != line.npos) trimmed += line.substr(start) + "\n";
    }
    return trimmed;
}

// What the docs show of C++ is compiled, and most of it is run, in docs_examples_test.cpp.
TEST(Docs, ShowCodeThatIsBuilt) {
    const std::string examples = Trimmed(Read("src/app/docs_examples_test.cpp"));
    int shown = 0;
    for (const auto& page : std::filesystem::directory_iterator("docs")) {
        const std::string text = Read(page.path());
        const std::regex code("```cpp\n([^`]*)```");
        for (std::sregex_iterator each(text.begin(), text.end(), code), end; each != end; ++each) {
            EXPECT_NE(examples.find(Trimmed((*each)[1].str())), examples.npos)
                << page.path() << " shows what docs_examples_test.cpp hasn't:\n"
                << (*each)[1];
            ++shown;
        }
    }
    EXPECT_GT(shown, 5);
}

// Whoever follows the docs finds the files that they name.
TEST(Docs, NameFilesThatExist) {
    for (const auto& page : std::filesystem::directory_iterator("docs")) {
        const std::string text = Read(page.path());
        const std::regex name("`((?:src|assets|content)/[\\w/]+\\.\\w+)`");
        for (std::sregex_iterator each(text.begin(), text.end(), name), end; each != end; ++each)
            EXPECT_TRUE(std::filesystem::exists((*each)[1].str())) << page.path() << ": " << (*each)[1];
    }
}

}  // namespace
}  // namespace game
