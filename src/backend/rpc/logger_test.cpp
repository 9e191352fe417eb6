#include "backend/rpc/logger.h"

#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/base/error.h"

namespace game {
namespace {

struct TextStream : ILogStream {
    std::string text;
    void Debug(const std::string& message) override { text += "debug " + message + "\n"; }
    void Error(const std::string& message) override { text += "error " + message + "\n"; }
    void Exception(const std::exception_ptr& exception) override {
        text += DescribeFailure(exception) + "\n";
    }
};

TEST(LoggerTest, DebugLinesAreWrittenOnlyWhileTheyAreOn) {
    Client client;
    Client::Scope scope(client);
    const auto stream = std::make_shared<TextStream>();
    Logger::SetStream(stream);
    Logger::Debug("unseen");
    Logger::SetLogDebug(true);
    Logger::Debug("seen");
    Logger::Error("wrong");
    Logger::Exception(std::make_exception_ptr(FormatException("bad")));
    EXPECT_EQ(stream->text, "debug seen\nerror wrong\nFormatException: bad\n");
}

}  // namespace
}  // namespace game
