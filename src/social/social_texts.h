#pragma once

#include "core/texts/localized_texts.h"

namespace game {

// What only the screens for friends, lobby and messages say.
struct SocialTexts {
    static constexpr Term DeleteMessages{"Social/DeleteMessages"};
    static constexpr Term InLobby{"Social/InLobby"};
    static constexpr Term NewMode{"Social/NewMode"};
    // A text in which {0} is what went wrong.
    static constexpr Term SomethingWentWrong{"Social/SomethingWentWrong"};
};

}  // namespace game
