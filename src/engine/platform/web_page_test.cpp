#include "engine/platform/web_page.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"

namespace game {
namespace {

TEST(WebPage, OpensNothingButPages) {
    Client client;
    Client::Scope scope(client);
    CapturedLog log;
    std::string opened;
    *WebPage::Opener = [&](const std::string& address) { opened += address + " "; };
    for (const char* address :
         {"https://a.example/b?c=d", "http://a.example", "", "file:///etc/passwd", "--help",
          "javascript:alert(1)", "https://a.example/ --more", "https://a.example/\n"}) {
        WebPage::Open(address);
    }
    EXPECT_EQ(opened, "https://a.example/b?c=d http://a.example ");
    EXPECT_EQ(log.Count("Not opened"), 6);
}

}  // namespace
}  // namespace game
