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
