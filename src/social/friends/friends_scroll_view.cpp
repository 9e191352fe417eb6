/*
 * Registers the two concrete player lists, whose behaviour comes from the FriendList template.
 */
#include "social/friends/friends_scroll_view.h"

namespace game {

REGISTER_CLASS(FriendsScrollView);
REGISTER_CLASS(FriendsPagingScrollView);

}  // namespace game
