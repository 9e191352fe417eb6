#pragma once

#include <memory>

#include "engine/base/ref.h"

namespace game {

class OrvexLobby;
class PlayButton;

// A screen of the menu from which matches are searched for.
class IPlayScreen {
public:
    virtual ~IPlayScreen() = default;
    virtual Ref<PlayButton> GetPlayButton() const = 0;
    // The lobby for which the button plays; none for a lone player.
    virtual std::shared_ptr<OrvexLobby> GetLobby() const = 0;
};

}  // namespace game
