#pragma once

#include <string>
#include <vector>

#include "room/room_player.h"

namespace game {

// A view of the players of a match. GameHud refreshes it while it is visible: when players come or go, and
// when one of the properties that it shows has changed.
class IRefreshableView {
public:
    virtual ~IRefreshableView() = default;
    virtual bool IsVisible() const = 0;
    // The keys of these properties.
    virtual std::vector<std::string> SensitivePlayerProperties() const = 0;
    virtual void Refresh() = 0;
    virtual void Refresh(const RoomPlayer& player, const RoomTable& changes) = 0;
};

}  // namespace game
