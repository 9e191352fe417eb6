/*
 * Registers the slider class, whose code is in its header.
 */
#include "options/colours/event_aware_slider.h"

namespace game {

REGISTER_CLASS(EventAwareSlider);

}  // namespace game
