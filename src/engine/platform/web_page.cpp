#include "engine/platform/web_page.h"

#include <SDL.h>

#include <algorithm>

#include "engine/base/log.h"

namespace game {

static bool IsWebAddress(const std::string& address) {
    // Neither spaces nor control characters, whatever the system would make of them.
    const bool isPlain =
        std::all_of(address.begin(), address.end(), [](char c) { return c > ' ' && c != 127; });
    return isPlain && (address.starts_with("https://") || address.starts_with("http://"));
}

void WebPage::Open(const std::string& address) {
    if (!IsWebAddress(address)) return Log::Warning("WebPage", "Not opened: " + address);
    if (*Opener) return (*Opener)(address);
    if (SDL_OpenURL(address.c_str()) != 0)
        Log::Warning("WebPage", std::string("No browser: ") + SDL_GetError());
}

}  // namespace game
