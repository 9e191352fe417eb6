#include "engine/assets/generated_template.h"
#include "ui/avatar_image.h"
#include "ui/close_button.h"
#include "ui/dialogs/popup_menu.h"
#include "ui/fields/radio_button_group.h"
#include "ui/fields/search_field.h"
#include "ui/fields/value_sliders.h"
#include "ui/lists/pagination_layout.h"
#include "ui/lists/scroll_view_row.h"
#include "ui/tabs/tab_button.h"

// How the views of a screen look that has no file of its own yet: as the parts that its file will be made of.

namespace game {

namespace {

void NameTab(Object& made) {
    made.FindDeep("Text")->Find<Text>()->SetText(made.Name());
}

[[maybe_unused]] const bool looks[] = {
    GeneratedTemplate::Substitute<TabButton, SimpleTabButton>(),
    GeneratedTemplate::UsePart<SimpleTabButton>("UI/Parts/Tab", &NameTab),
    GeneratedTemplate::UsePart<CloseButton>("UI/Parts/CloseButton"),
    GeneratedTemplate::UsePart<PopupMenu>("UI/Parts/PopupMenu"),
    GeneratedTemplate::UsePart<SearchField>("UI/Parts/SearchField"),
    GeneratedTemplate::UsePart<FloatSlider>("UI/Parts/FloatSlider"),
    GeneratedTemplate::UsePart<IntSlider>("UI/Parts/IntSlider"),
    GeneratedTemplate::UsePart<BooleanButtonGroup>("UI/Parts/BooleanChoice"),
    GeneratedTemplate::UsePart<RadioButtonGroupTemplate>("UI/Parts/Choice"),
    GeneratedTemplate::UsePart<PaginationLayout>("UI/Parts/Pages"),
    GeneratedTemplate::UsePart<ScrollViewRow>("UI/Parts/Row"),
    GeneratedTemplate::UsePart<AvatarImage>("UI/Parts/Avatar"),
};

}  // namespace

}  // namespace game
