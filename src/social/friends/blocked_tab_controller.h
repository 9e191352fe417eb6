#pragma once

#include "social/friends/player_list_tab.h"

namespace game {

// The players whom the signed-in one has blocked.
class BlockedTabController : public PlayerListTab<BlockedTabController> {
protected:
    void OnOpen() override { _scrollView->Reload(); }
    Task<Friends> Request(int page, int size) override {
        return OrvexFriendsService::Instance()->GetFriendsByStatus({RelationshipStatus::Blocked}, page, size);
    }
};

}  // namespace game
