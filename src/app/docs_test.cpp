#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>
#include <sstream>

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
