/*
 * Invokes one signal with listeners that append to a string, throw, or add another listener in the
 * middle of the call.
 */
#include "core/signal.h"

#include <gtest/gtest.h>

#include "engine/base/client.h"
#include "engine/base/log.h"

namespace game {
namespace {

TEST(Signal, CallsEveryListenerWhateverTheOthersDo) {
    Client client;
    Client::Scope scope(client);
    CapturedLog log;
    Signal<std::string> signal;
    std::string heard;
    const auto hear = [&](const std::string& text) { heard += text; };
    // Without listeners this does nothing.
    signal.Invoke("nobody");
    signal.AddListener(hear);
    signal.AddListener([](const std::string&) { throw InvalidOperationException("busy"); });
    signal.AddListener([&, added = false](const std::string&) mutable {
        if (!std::exchange(added, true)) signal.AddListener([&](const std::string&) { heard += "late "; });
    });
    signal.AddListener(hear);
    signal.Invoke("shot ");
    // In order: the first appends "shot ", the second throws and is logged, the third adds a
    // listener at the end, the fourth appends "shot " again, and the new one "late ".
    EXPECT_EQ(heard, "shot shot late ");
    EXPECT_EQ(log.Count("InvalidOperationException: busy"), 1);
    EXPECT_THROW(signal.AddListener(nullptr), ArgumentNullException);
}

}  // namespace
}  // namespace game
