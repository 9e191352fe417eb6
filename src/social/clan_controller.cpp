#include "social/clan_controller.h"

namespace game {

REGISTER_CLASS(ClanController);

}  // namespace game
