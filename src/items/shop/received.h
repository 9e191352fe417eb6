#pragma once

namespace game {

struct OrvexInventoryResult;

// Tells the player what the back end has given them: by name, or how many items when these are more than
// three.
void TellReceived(const OrvexInventoryResult& result);

}  // namespace game
