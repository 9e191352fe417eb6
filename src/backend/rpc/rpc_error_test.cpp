#include "backend/rpc/rpc_error.h"

#include <gtest/gtest.h>

#include "backend/rpc/log_lines.h"
#include "engine/base/client.h"

namespace game {
namespace {

// The exception, which must be of exactly this class.
template <class E>
E Caught(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const E& caught) {
        EXPECT_EQ(typeid(caught), typeid(E));
        return caught;
    }
}

TEST(RpcErrorTest, TheCodeSelectsTheClass) {
    const auto funds = Caught<NotEnoughFundsRpcException>(RpcException::Make(5, 3303, {{"need", "12"}}));
    EXPECT_EQ(funds.Code(), 3303);
    EXPECT_EQ(funds.Id(), 5);
    EXPECT_EQ(funds.GetIntParameter("need"), 12);
    EXPECT_EQ(Caught<RpcNotFoundException>(RpcException::Make(1, 404, {})).Code(), 404);

    const auto unknown = Caught<RpcException>(RpcException::Make(7, 3308, {}));
    EXPECT_STREQ(unknown.what(), "RpcException (Id: 7, Code: 3308)");
}

TEST(RpcErrorTest, ABanTellsWhatTheServerTold) {
    const auto ban = Caught<PlayerIsBannedRpcException>(
        RpcException::Make(1, 9999, {{"reason", "cheating"}, {"banCode", ""}}));
    EXPECT_EQ(ban.GetReason(), "cheating");
    EXPECT_EQ(ban.GetBanCode(), "");
    EXPECT_EQ(ban.GetUid(), std::nullopt);
}

TEST(RpcErrorTest, ReadsNumbersAndFlagsFromTheDetails) {
    Client client;
    Client::Scope scope(client);
    const auto log = std::make_shared<LogLines>();
    Logger::SetStream(log);

    const struct {
        const char* text;
        int32_t number;
        bool flag;
        size_t unreadable;
    } cases[] = {
        {" +12 ", 12, false, 1}, {"-3", -3, false, 1}, {"2147483648", 0, false, 2}, {"x", 0, false, 2},
        {"", 0, false, 2},       {"+-3", 0, false, 2}, {" True ", 0, true, 1},      {"FALSE", 0, false, 1},
    };
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.text);
        const RpcException error(1, 1, {{"key", expected.text}});
        EXPECT_EQ(error.GetIntParameter("key"), expected.number);
        EXPECT_EQ(error.GetBoolParameter("key"), expected.flag);
        EXPECT_EQ(log->Take().size(), expected.unreadable);
        EXPECT_EQ(error.GetIntParameter("other"), 0);
        EXPECT_FALSE(error.GetBoolParameter("other"));
        EXPECT_EQ(log->Text(), "");
    }
}

}  // namespace
}  // namespace game
