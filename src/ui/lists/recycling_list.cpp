#include "ui/lists/recycling_list.h"

#include "engine/assets/assets.h"
#include "engine/assets/generated_template.h"
#include "engine/widgets/canvas.h"
#include "engine/widgets/layout_group.h"
#include "engine/widgets/scroll_area.h"

namespace game {

void RecyclingListBase::VisitFields(FieldVisitor& visit) {
    View::VisitFields(visit);
    visit(FIELD(_poolSize));
}

// What a list of a generated screen scrolls in. Its content can hold rows as well as cells.
[[maybe_unused]] static const bool look =
    GeneratedTemplate::Dress<RecyclingListBase>([](RecyclingListBase& list) {
        Object& object = list.GetObject();
        const Ref<Object> part = Assets::Load<Object>("UI/Parts/ScrollList");
        if (!part || object.Find<ScrollArea>()) return;
        RectPlacement::Of(object).SetSize(RectPlacement::Of(*part).Size());
        for (const Ref<Object>& child : part->Children()) child->Clone(Ref<Object>(&object));
        object.Add<Mask>();
        GeneratedTemplate::Complete(*object.Add<ScrollArea>());
        const Ref<GridLayout> cells = object.FindChild("Content")->Add<GridLayout>();
        cells->SetEnabled(false);
        cells->SetCellSize({180, 180});
        cells->SetColumns(3);
    });

}  // namespace game
