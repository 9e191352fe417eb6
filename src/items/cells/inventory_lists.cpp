/*
 * Registers the list views, whose code is in the header.
 */
#include "items/cells/inventory_lists.h"

namespace game {

REGISTER_CLASS(InventoryScrollView);
REGISTER_CLASS(InventoryDefinitionScrollView);
REGISTER_CLASS(InventorySlideView);

}  // namespace game
