#pragma once

#include "match/deathmatch/deathmatch_controller.h"

namespace game {

// The base of the modes that belong to the two-years event.
class Event2YearsController : public DeathmatchController {};

}  // namespace game
