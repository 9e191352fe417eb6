#include "core/log/log2.h"

#include <gtest/gtest.h>

#include "core/log/tagged_logger.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/objects/loop.h"
#include "engine/objects/scene.h"

namespace game {
namespace {

class Log2Test : public testing::Test {
protected:
    Client client;
    Client::Scope scope{client};
    CapturedLog log;
};

TEST_F(Log2Test, FailuresOfAnyThreadComeOnePerFrameInOrder) {
    client.RunWorker([] {
        for (const char* name : {"a", "b", "c"})
            Log2::Exception(std::make_exception_ptr(FormatException(name)));
    });
    client.WaitForWorkers();
    EXPECT_EQ(log.Text(), "");
    std::string expected;
    for (const char* name : {"a", "b", "c"}) {
        Loop::Step(0.01f);
        expected += std::string("error FormatException: ") + name + "\n";
        EXPECT_EQ(log.Text(), expected);
    }
    Loop::Step(0.01f);
    EXPECT_EQ(log.Text(), expected);
}

TEST_F(Log2Test, OutlastsScenes) {
    const Ref<Log2> first = Log2::Instance();
    Scenes::SetReader([](const std::string&) { return true; });
    Scenes::Load("next");
    Loop::Step(0.01f);
    EXPECT_TRUE(first);
    EXPECT_EQ(Log2::Instance(), first);
}

TEST_F(Log2Test, ANewLoggerSwitchesTheLogOn) {
    Log::SetEnabled(false);
    EXPECT_FALSE(Log2::LogEnabled());
    Log2::Log("Sale", "unseen");
    const TaggedLogger logger = TaggedLogger::Create<Log2>();
    EXPECT_TRUE(Log2::IsDebugEnabled());
    Log2::Log("Sale", "seen");
    logger.Error("broken", *Log2::Instance());
    logger.Warning("{0} left");
    logger.Warning("{0} left", 3);
    EXPECT_EQ(log.Text(),
              "info [Sale] seen\nerror [Log2] broken @ Log2 (Log2)\n"
              "warning [Log2] {0} left\nwarning [Log2] 3 left\n");
}

}  // namespace
}  // namespace game
