/*
 * Runs the command-line reader inside a client made for the test, and checks which arguments it
 * takes, the exact message that refuses each wrong one, and that what was read stays with that
 * client.
 */
#include "engine/base/options.h"

#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/base/error.h"

namespace game {
namespace {

const Option speedOption{"test-speed", "NUMBER", "how fast"};
const Option loudOption{"test-loud", nullptr, "makes noise"};

TEST(OptionsTest, ReadsWhatWasOffered) {
    Client client;
    const Client::Scope scope(client);
    Options::Read({"--test-loud", "--test-speed", "--3"});
    EXPECT_TRUE(Options::IsSet("test-loud"));
    // The word after an option that needs a value is its value, even when it begins with dashes.
    EXPECT_EQ(Options::Find("test-speed"), "--3");
    Options::Read({"--test-speed=a=b"});
    EXPECT_EQ(Options::Find("test-speed"), "a=b");
    EXPECT_NE(Options::Help().find("--test-speed NUMBER"), std::string::npos);

    struct Case {
        std::vector<std::string> arguments;
        const char* message;
    };
    const Case wrong[] = {{{"--test-sped", "3"}, "Unknown option --test-sped"},
                          {{"test-speed"}, "Unknown option test-speed"},
                          {{"--test-speed"}, "Option --test-speed needs NUMBER"},
                          {{"--test-loud=1"}, "Option --test-loud takes no argument"}};
    for (const Case& each : wrong) {
        try {
            Options::Read(each.arguments);
            // Reached only when nothing was thrown; without it a missing refusal would pass
            // unnoticed.
            ADD_FAILURE() << each.message;
        } catch (const ArgumentException& error) {
            EXPECT_EQ(error.Message(), each.message);
        }
    }

    // The inner scope makes another client current, and that one has read nothing.
    Client other;
    const Client::Scope inner(other);
    EXPECT_FALSE(Options::IsSet("test-loud"));
}

}  // namespace
}  // namespace game
