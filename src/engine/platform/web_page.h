#pragma once

#include <functional>
#include <string>

#include "engine/base/client.h"

namespace game {

// Pages that open in the system's browser.
class WebPage {
public:
    // Addresses may come from outside: only http and https ones are opened, others cost a log line.
    static void Open(const std::string& address);

    // Gets the addresses in place of the browser, for tests.
    static inline ClientLocal<std::function<void(const std::string&)>> Opener;
};

}  // namespace game
