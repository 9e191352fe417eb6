#include "menu/coming_screens.h"

namespace game {

REGISTER_CLASS(ClanController);
REGISTER_CLASS(FriendsController);
REGISTER_CLASS(MessagesController);

}  // namespace game
