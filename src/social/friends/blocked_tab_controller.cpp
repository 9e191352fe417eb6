/*
 * Registers the tab's class; its own methods are in the header.
 */
#include "social/friends/blocked_tab_controller.h"

namespace game {

REGISTER_CLASS(BlockedTabController);

}  // namespace game
